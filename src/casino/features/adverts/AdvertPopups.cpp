/*
 * Offers adverts to the player and shows what a watched advert has brought. Each popup takes its
 * event in SetData and switches the parts of one shared view on or off by the kind of advert. The
 * routes then do what follows from the button: leave the game, let coins fly, or ask the server
 * for an opened game. What a route needs to know later must be kept by the popup in SetData, since
 * the route gets the popup and not the event.
 */
#include "AdvertEvents.h"
#include "casino/events/ClientEvents.h"
#include "casino/features/Feature.h"
#include "casino/hud/ITopHudController.h"
#include "casino/lobby/CarouselTiles.h"
#include "casino/lobby/ICarouselModel.h"
#include "casino/model/IAnimationOverlayController.h"
#include "casino/services/proxies/IIntegratedAdsProxy.h"
#include "casino/views/Switch.h"
#include "foundation/formats/CoinUtils.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "integration/INetworkManager.h"
#include "network/bundles/CasinoPrefabs.h"
#include "network/requests/rewards/GameUnlockRewardCollectRequest.h"

namespace Vorq::Casino {

// The server may leave out for how long a game opens.
static void ShowMinutes(const Ref<PlaceholderText>& text, std::int64_t milliseconds) {
  // Whole minutes, rounded down: 150000 gives 2. Anything below 60000 would read 0, so the text's
  // owner is hidden instead, which also covers a time that was left out.
  if (!text) return;
  text->SetText(std::to_string(milliseconds / 60000));
  text->Owner().SetActive(milliseconds >= 60000);
}
static bool IsInGame() {
  return ICasinoModel::Instance()->ApplicationStateModel()->CurrentScene() == ApplicationScene::Game;
}

// The small tile of the game, only to be looked at. Where there is none, the one that it has in the lobby.
static void ShowPicture(const std::string& gameId, const Ref<SceneObject>& parent) {
  const auto game = ICasinoModel::Instance()->CarouselModel()->FindGame(gameId);
  if (!game || !parent) return;
  // A copy, so that the changes below do not reach the carousel's own entry for the game.
  const auto picture = MakeCounted<CarouselSlotItemData>(*game);
  picture->State = CarouselSlotItemData::StatePlayable;
  // A tile in a popup carries no sash and no mark of the last game played, whatever the lobby
  // shows at the moment.
  picture->PromoSashType.clear();
  picture->LastPlayed = false;
  // Bound by reference: giving view a new value changes the asset of the copy, which the tile is
  // then made from.
  auto& [bundle, view] = picture->AssetData;
  // The loop does not stop at a match, so when the bundle has both prefabs the second name wins.
  // When it has neither, view keeps the lobby's tile.
  for (const std::string& small :
       {Network::CasinoPrefabs::GetTournamentCarouselGameId(gameId), "Carousel_TournamentGame_" + gameId}) {
    if (Integration::ICasinoAssetBundleManager::Instance()->CheckBundleForPrefabPresence(bundle, small)) view = small;
  }
  if (const auto tile = CreateCarouselItem(picture, *parent, "")) tile->Deactivate();
}

// Offers an advert that opens a game for a while, or that goes on with one whose time is up.
class IntegratedAdWatchPopup final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields(NAMED(gameUnlockedParent, noThanksButton, gameUnlockText, gameUnlockIconParent));
    fields(NAMED(watchToCollect, watchToContinue, timeExpiredNoAds));
  }

  // Two questions decide what is seen: whether an advert of this kind is on offer, and whether the
  // player's time is up.
  void SetData(const Counted<IEventData>& eventData) override {
    PopupCTAComponent::SetData(eventData);
    const auto offer = eventData.As<TriggerIntegratedAdsWatchPopupEvent>();
    if (!offer) return;
    const bool isAvailable = IIntegratedAdsProxy::Offers(offer->AdType);
    const bool isGame = offer->AdType == AdType::GameUnlock && isAvailable;
    Switch(gameUnlockedParent, isGame);
    // When the time is up there must be a way out. With an advert on offer that is the no-thanks
    // button beside the advert, and without one it is the main button. The two conditions exclude
    // each other, and while time is left neither button is shown.
    Switch(noThanksButton, isAvailable && offer->Expired);
    Switch(CTAButton, !isAvailable && offer->Expired);
    // Exactly one of these three is on: no advert at all, or an advert with the wording for the
    // lobby or for the game.
    Switch(watchToCollect, isAvailable && !IsInGame());
    Switch(watchToContinue, isAvailable && IsInGame());
    Switch(timeExpiredNoAds, !isAvailable);
    ShowMinutes(gameUnlockText, offer->UnlockTime);
    if (isGame) ShowPicture(offer->GameId, gameUnlockIconParent);
    SetWatchAdMachineId(offer->GameId);
    ShowWatchAd(isAvailable);
  }

 protected:
  void OnCreated() override {
    PopupCTAComponent::OnCreated();
    // Takes the same path as the main button, so that declining and confirming the end of the time
    // have the same result.
    if (noThanksButton) noThanksButton->ClickEvent.Add(this, &IntegratedAdWatchPopup::CTAClickHandler);
  }

 private:
  Ref<SceneObject> gameUnlockedParent, gameUnlockIconParent, watchToCollect, watchToContinue, timeExpiredNoAds;
  Ref<Foundation::AnalyticButton> noThanksButton;
  Ref<PlaceholderText> gameUnlockText;
};
static const Registered<IntegratedAdWatchPopup> registeredIntegratedAdWatchPopup;

// Without an advert the game is closed again.
static const PopupRoute noThanks(PopupLayerComponentType::IntegratedAdWatch, [](CasinoHub&) {
  // In the lobby there is no game to leave, so nothing happens.
  if (IsInGame()) ITopHudController::Instance()->ReturnToLobbyEvent();
});

// What an advert has brought.
class IntegratedAdRewardSuccessPopup final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields(NAMED(coinRewardParent, bingoRewardParent, earlyAccessParent, gameUnlockedParent));
    fields(NAMED(coinsAwardedText, bingoBallText, gameUnlockText, earlyAccessText));
    fields(NAMED(gameUnlockIconParent, earlyAccessIconParent));
  }

  // Sorts the kinds of advert into balls, coins, early access and an opened game, and shows the
  // part that belongs to it. A kind outside these groups leaves all four parts switched off.
  void SetData(const Counted<IEventData>& eventData) override {
    using enum AdType;
    PopupCTAComponent::SetData(eventData);
    const auto reward = eventData.As<IntegratedAdRewardEvent>();
    if (!reward) return;
    const AdType type = reward->AdType;
    const bool isGame = type == GameUnlock, isEarly = type == GameEarlyAccess;
    const bool isBalls = type == BingoPlay || type == BingoStore;
    // Kept in the popup because the route asks for it when the button is pressed.
    awardsCoins = type == CrashOut || type == GiftCollect || type == PeriodicBonus;
    Switch(bingoRewardParent, isBalls);
    Switch(coinRewardParent, awardsCoins);
    Switch(earlyAccessParent, isEarly);
    Switch(gameUnlockedParent, isGame);
    const std::int64_t amount = reward->AdReward;  // 0 where the server doesn't tell it: then there are only pictures
    // Five balls read B5, and an unknown number leaves just the B.
    if (isBalls && bingoBallText) bingoBallText->SetText(amount > 0 ? "B" + std::to_string(amount) : "B");
    if (awardsCoins && coinsAwardedText)
      coinsAwardedText->SetText(amount > 0 ? "*" + Integration::CoinUtils::ConvertNumberToCoinString(amount) : "");
    if (isEarly && earlyAccessText) earlyAccessText->Init();
    if (isEarly) ShowPicture(reward->GameId, earlyAccessIconParent);
    // What follows is for an opened game alone. The reward's id is therefore kept for no other
    // kind, and the route takes an id that is not empty as the sign to collect.
    if (!isGame) return;
    rewardId = reward->RewardId;
    Switch(closeButton, false);  // the button opens the game
    // The event carries no duration, so it is asked of the adverts service. Without the service
    // the text stays as the view has it.
    if (const auto adverts = IIntegratedAdsProxy::Instance())
      ShowMinutes(gameUnlockText, adverts->GetAdRewardAmount(GameUnlock));
    ShowPicture(reward->GameId, gameUnlockIconParent);
  }
  bool AwardsCoins() const { return awardsCoins; }
  const std::string& RewardId() const { return rewardId; }

 private:
  Ref<SceneObject> coinRewardParent, bingoRewardParent, earlyAccessParent, gameUnlockedParent;
  Ref<Foundation::TextFieldWrapper> coinsAwardedText, bingoBallText;
  Ref<PlaceholderText> gameUnlockText, earlyAccessText;
  Ref<SceneObject> gameUnlockIconParent, earlyAccessIconParent;
  std::string rewardId;
  bool awardsCoins = false;
};
static const Registered<IntegratedAdRewardSuccessPopup> registeredIntegratedAdRewardSuccessPopup;

// Coins and the request are tested separately. A coin reward brings coins and leaves the id empty,
// so it ends before the request; an opened game skips the coins and sends its id.
static const PopupRoute collect(PopupLayerComponentType::IntegratedAdRewardSuccess, [](CasinoHub&,
                                                                                       PopupCTAComponent& popup) {
  const auto news = dynamic_cast<IntegratedAdRewardSuccessPopup*>(&popup);
  if (!news) return;
  if (news->AwardsCoins()) IAnimationOverlayController::Instance()->BringCoins(popup.CTAButtonBounds());
  if (news->RewardId().empty()) return;
  Integration::INetworkManager::Send(Integration::GameUnlockRewardCollectRequest(news->RewardId()));
});

}  // namespace Vorq::Casino
