/*
 * Joins the bar's views to the casino's models. OnCreated wires taps and model updates once, and
 * OnEnabled shows what the models already hold. Each update handler fetches its model again and
 * sets the buttons from it, while balances and levels are pushed in from outside through the
 * setters. Store and deal are settled together in ShowDeal, because they decide between them which
 * store button is seen. Views are optional, so they are checked before use.
 */
#include "TopHud.h"

#include "casino/model/ICasinoModel.h"
#include "casino/model/features/ICasinoStoreModel.h"
#include "casino/model/features/IDealModel.h"
#include "casino/model/features/IPiggyBankModel.h"
#include "casino/model/features/IVipRewardsModel.h"
#include "casino/views/Switch.h"
#include "network/analytics/ClickAnalytic.h"

namespace Vorq::Casino {

using Foundation::IAnalyticButton;
using DealButtonSkin = DealButton::DealButtonSkin;
using BuyCoinsButtonSkin = BuyCoinsButton::BuyCoinsButtonSkin;

static const Registered<TopHud> registeredTopHud;

void TopHud::Describe(Fields& fields) {
  AnimatedComponent::Describe(fields);
  fields(NAMED(lobbyButton, settingsButton, vipButton, levelUpButton, coinBalanceButton, diamondBalanceButton));
  fields(NAMED(storeButton, dealStoreButton, dealButton, piggyBankButton, tallyMeter, diamondMeter, diamondTooltip));
  fields(NAMED(experienceBar, levelUpDoubleXpZandorButton, levelUpRewardsDropdown, vipIcon, vipPetPowerUpAnimator));
  fields(NAMED(doubleXpZandorExperienceBar));
}

// A button's tap is an event of the bar.
static void PassOn(const Ref<Foundation::AnalyticButton>& button, TopHud& hud, Event<> TopHud::*event) {
  // The event is named by member pointer and raised on the bar at the time of the tap, so handlers
  // added to it after OnCreated are reached as well.
  if (button) button->ClickEvent.Add({&hud, [&hud, event](IAnalyticButton&) { (hud.*event)(); }});
}

template <class Model>
static void Follow(const Ref<Model>& model, TopHud& hud, Event<>::Method<TopHud> handler) {
  // Without the model there is nothing to follow, and its handler is not called by updates.
  if (model) model->DataUpdateEvent.Add(&hud, handler);
}

void TopHud::OnCreated() {
  AnimatedComponent::OnCreated();
  PassOn(lobbyButton, *this, &TopHud::LobbyClickEvent);
  PassOn(settingsButton, *this, &TopHud::SettingsClickEvent);
  PassOn(vipButton, *this, &TopHud::VipClickEvent);
  PassOn(dealButton, *this, &TopHud::DealClickEvent);
  PassOn(piggyBankButton, *this, &TopHud::PiggyBankClickEvent);
  // The coin balance and both store buttons lead to the same store. The conversions to Button give
  // the list one element type, which the loop needs.
  for (const Button& button : {coinBalanceButton, Button(storeButton), Button(dealStoreButton)}) {
    if (button) button->ClickEvent.Add(this, &TopHud::CoinStoreClickHandler);
  }
  if (diamondBalanceButton) diamondBalanceButton->ClickEvent.Add(this, &TopHud::DiamondStoreClickHandler);
  for (const Button& button : {levelUpButton, levelUpDoubleXpZandorButton}) {
    if (button) button->ClickEvent.Add(this, &TopHud::LevelUpClickHandler);
  }
  if (dealButton) dealButton->DealExpiredEvent.Add(this, &TopHud::DealExpiredHandler);
  if (diamondTooltip) diamondTooltip->ComponentHiddenEvent.Add(this, &TopHud::DiamondTooltipHiddenHandler);

  const auto casino = ICasinoModel::Instance();
  // Models are followed from here only, so one that appears after the bar was created sends it no
  // updates.
  Follow(casino->CasinoStoreModel(), *this, &TopHud::StoreModelUpdateHandler);
  Follow(casino->DealModel(), *this, &TopHud::DealModelUpdateHandler);
  Follow(casino->PiggyBankModel(), *this, &TopHud::PiggyBankModelUpdateHandler);
  Follow(casino->PlayerModel(), *this, &TopHud::PlayerModelUpdateHandler);
  Follow(casino->VipRewardsModel(), *this, &TopHud::ShowVip);
}

void TopHud::OnEnabled() {
  AnimatedComponent::OnEnabled();
  // This one goes on to the deal when there is a store, so the deal needs no call of its own here.
  StoreModelUpdateHandler();
  PiggyBankModelUpdateHandler();
  PlayerModelUpdateHandler();
  ShowNextLevelRewards();  // they may have come before there was a bar
}

// What it shows

void TopHud::SetBalance(std::int64_t balance, float duration, bool playSounds) {
  if (!tallyMeter) return;
  // The time goes in before the balance, so that a count started by the next line can use it. With
  // 0 the balance is set with false for its second argument.
  tallyMeter->SetTallyDuration(duration);
  tallyMeter->SetBalance(balance, duration > 0, playSounds);
}

void TopHud::SetDiamondBalance(std::int64_t balance, float duration, bool playSounds) {
  if (!diamondMeter) return;
  diamondMeter->SetTallyDuration(duration);
  diamondMeter->SetBalance(balance, duration > 0, playSounds);
}

void TopHud::SetLevel(int level) {
  for (const auto& bar : {experienceBar, doubleXpZandorExperienceBar}) {
    if (bar) bar->SetProgressText(std::to_string(level));
  }
  // The bars show the level reached, the dropdown the one to come: 7 there, 8 here.
  if (levelUpRewardsDropdown) levelUpRewardsDropdown->SetNextLevel(level + 1);
}

void TopHud::SetLevelProgress(float progress, float duration) {
  for (const auto& bar : {experienceBar, doubleXpZandorExperienceBar}) {
    // Both bars are kept up to date, so the change between usual and double experience needs no
    // catching up.
    if (bar) bar->SetProgressBar(progress, duration, true);
  }
  if (levelUpRewardsDropdown) levelUpRewardsDropdown->SetPercentage(progress);
}

void TopHud::StoreModelUpdateHandler() {
  const auto store = ICasinoModel::Instance()->CasinoStoreModel();
  if (!store) return;
  const CasinoStoreSectionData coins = store->GetCasinoStoreSectionData(CasinoStoreSection::CoinStore);
  for (const Ref<BuyCoinsButton>& button : {storeButton, dealStoreButton}) {
    if (!button) continue;
    button->SetButtonSkin(coins.SaleActive ? BuyCoinsButtonSkin::Sale : BuyCoinsButtonSkin::BuyCoins);
    // A running sale that names no end leaves the button's earlier end alone. Without a sale the
    // store's value is passed on even when empty, which clears an old end.
    if (!coins.SaleActive || coins.SaleExpirationTime) button->SetSaleExpirationTime(coins.SaleExpirationTime);
  }
  DealModelUpdateHandler();  // where there is a store, its button stands beside the deal
}

void TopHud::DealModelUpdateHandler() {
  const auto deal = ICasinoModel::Instance()->DealModel();
  if (!deal) return;
  const std::optional<std::int64_t> end = deal->ExpiryTime();
  // A deal without an end does not count as running. One that ends at exactly the server's time
  // still does.
  const bool isRunning = end && *end >= ICasinoModel::Instance()->ServerTime();
  if (isRunning && dealButton) {
    // End and skin are set before ShowDeal switches the button on, because its OnEnabled starts
    // the countdown.
    dealButton->SetCountdownExpiration(*end);
    dealButton->SetButtonSkin(DealButtonSkin::Timed);
  }
  ShowDeal(isRunning);
}

// Also called with false when the countdown runs out, without waiting for the model. With a coin
// store, a running deal shows the deal and the store button beside it; no deal shows the plain
// store button. Without a coin store only a running deal is seen.
void TopHud::ShowDeal(bool isRunning) {
  const bool hasStore = ICasinoModel::Instance()->CasinoStoreModel()->HasSection(CasinoStoreSection::CoinStore);
  Switch(dealButton, isRunning);
  Switch(dealStoreButton, hasStore && isRunning);
  Switch(storeButton, hasStore && !isRunning);
}

void TopHud::PiggyBankModelUpdateHandler() {
  const auto bank = ICasinoModel::Instance()->PiggyBankModel();
  if (!bank || !piggyBankButton) return;
  piggyBankButton->SetActive(bank->AssetData().has_value());
  // Told even while the button is off: it keeps the state and shows it when it is enabled.
  piggyBankButton->SetPiggyBankFull(bank->Capped());
}

void TopHud::PlayerModelUpdateHandler() {
  const auto player = ICasinoModel::Instance()->PlayerModel();
  if (player && vipIcon) vipIcon->SetVipLevel(player->VipLevel());
  // Other player updates leave the dropdown alone, since SetData would rebuild all its rows.
  if (player && player->NextLevelRewardsAvailable()) ShowNextLevelRewards();
}

void TopHud::ShowNextLevelRewards() {
  const auto player = ICasinoModel::Instance()->PlayerModel();
  if (!player || !levelUpRewardsDropdown || !player->NextLevelRewardsData()) return;
  levelUpRewardsDropdown->SetData(player->NextLevelRewards());
}

void TopHud::ShowDiamondTooltip(const Event<>& closed) {
  if (diamondTooltip) diamondTooltip->Show();
  // Asked after Show, so this covers both a missing tooltip and one that did not come up. The
  // caller hears at once, as no hiding would follow to tell it.
  if (!diamondTooltip || diamondTooltip->HiddenOrHiding()) return closed();
  // Held until DiamondTooltipHiddenHandler takes it.
  diamondTooltipClosed = closed;
}

void TopHud::PiggyBankPlayAddAnimation() {
  if (piggyBankButton) piggyBankButton->PlayAddAnimation();
}

void TopHud::PlayPetVipPowerUpAnimation() {
  if (!Running() || !vipPetPowerUpAnimator) return;
  vipPetPowerUpAnimator->Play("Button_Vip_Glow");
  // Moves the state just started on by one frame's time at once, rather than leaving that to the
  // next update.
  vipPetPowerUpAnimator->Advance(Clock::FrameTime());
}

// Its buttons

void TopHud::SetInGame(bool inGame) {
  // Kept because ShowVip also runs when the VIP model changes, and must then know where the player
  // is.
  isInGame = inGame;
  Switch(lobbyButton, inGame);
  ShowVip();
}

void TopHud::ShowVip() {
  const auto tiers = ICasinoModel::Instance()->VipRewardsModel();
  // Only in the lobby, and only once there are tiers: an empty list hides the button just as a
  // missing model does.
  Switch(vipButton, !isInGame && tiers && !tiers->VipLevelData().empty());
}

// One type can stand for two buttons, of which the template may have one or none. Empty references
// are handed back too, so callers check each.
std::vector<TopHud::Button> TopHud::ButtonsOf(TopHudButtonType type) const {
  switch (type) {
    case TopHudButtonType::CoinBalance:
      return {coinBalanceButton};
    case TopHudButtonType::Deal:
      return {dealButton};
    case TopHudButtonType::DiamondBalance:
      return {diamondBalanceButton};
    case TopHudButtonType::Home:
      return {lobbyButton};
    case TopHudButtonType::LevelUp:
      return {levelUpButton, levelUpDoubleXpZandorButton};
    case TopHudButtonType::PiggyBank:
      return {piggyBankButton};
    case TopHudButtonType::Settings:
      return {settingsButton};
    case TopHudButtonType::Store:
      return {storeButton, dealStoreButton};
    case TopHudButtonType::Vip:
      return {vipButton};
  }
  return {};
}

void TopHud::EnableButtons(const std::vector<TopHudButtonType>& types, bool enable) {
  for (const TopHudButtonType type : types) {
    for (const Button& button : ButtonsOf(type)) {
      if (!button) continue;
      const auto analytic = button->Get<Integration::ClickAnalytic>();
      if (type == TopHudButtonType::Home && enable && analytic) {
        // The game is read when Home is enabled, not when it is tapped. After a change of game the
        // button has to be enabled again for its analytics to name the new one.
        analytic->parameters.Description = ICasinoModel::Instance()->ApplicationStateModel()->CurrentGameId();
      }
      Allow(button, enable);
    }
  }
}

void TopHud::EnableAllButtons(bool enable) {
  using enum TopHudButtonType;
  // A new button type has to be added here as well as in ButtonsOf, or switching all of them
  // passes it over.
  EnableButtons({CoinBalance, Deal, DiamondBalance, Home, LevelUp, PiggyBank, Settings, Store, Vip}, enable);
}

void TopHud::LevelUpClickHandler(IAnalyticButton&) {
  // A tap while the dropdown is open or opening does not start it again.
  if (levelUpRewardsDropdown && levelUpRewardsDropdown->HiddenOrHiding()) levelUpRewardsDropdown->Show(true);
}

bool TopHud::HideNextLevelRewards() {
  // A dropdown already on its way out counts as gone and gives false, so a caller can tell whether
  // this call closed something.
  if (!levelUpRewardsDropdown || !levelUpRewardsDropdown->ShownOrShowing()) return false;
  levelUpRewardsDropdown->Hide();
  return true;
}

}  // namespace Vorq::Casino
