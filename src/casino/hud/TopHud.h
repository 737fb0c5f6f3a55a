#pragma once

#include "HudButtons.h"
#include "ITopHudController.h"
#include "LevelUpRewardsDropdown.h"
#include "casino/icons/VipIcon.h"
#include "casino/views/BaseProgressBar.h"
#include "foundation/texts/TallyMeter.h"
#include "foundation/views/SelfClosingAnimatedComponent.h"
#include "integration/casino/CasinoStorePages.h"

namespace Vorq::Casino {

// The bar itself. It keeps up with the store, the deal and the piggy bank; the numbers it is told. What its template
// leaves out is passed over, and a button comes when the server has told of what is behind it.
class TopHud : public Foundation::AnimatedComponent {
 public:
  void Describe(Fields& fields) override;

  void SetBalance(std::int64_t balance, float duration, bool playSounds);
  void SetDiamondBalance(std::int64_t balance, float duration, bool playSounds);
  void SetLevel(int level);
  void SetLevelProgress(float progress, float duration);

  void SetLobbyState() { SetInGame(false); }
  void SetInGameState() { SetInGame(true); }
  void EnableButtons(const std::vector<TopHudButtonType>& types, bool enable);
  void EnableAllButtons(bool enable);

  void ShowDiamondTooltip(const Event<>& closed);
  void PiggyBankPlayAddAnimation();
  void PlayPetVipPowerUpAnimation();
  // False when they are not on the screen.
  bool HideNextLevelRewards();

  // Empty where there is no such thing.
  Ref<RectTransform> GetCoinBalancePosition() const { return RectOf(tallyMeter); }
  Ref<RectTransform> GetDiamondBalancePosition() const { return RectOf(diamondMeter); }
  Ref<RectTransform> LevelUpButtonPosition() const { return RectOf(levelUpButton); }
  Ref<RectTransform> VipButtonPosition() const { return RectOf(vipButton); }

  Event<> DealClickEvent;
  Event<CasinoStoreSection> LaunchCasinoStoreEvent;
  Event<> LobbyClickEvent;
  Event<> PiggyBankClickEvent;
  Event<> SettingsClickEvent;
  Event<> VipClickEvent;

 protected:
  void OnCreated() override;
  void OnEnabled() override;

 private:
  using Button = Ref<Foundation::AnalyticButton>;
  static Ref<RectTransform> RectOf(const Ref<Component>& view) { return view ? view->Owner().Rect() : nullptr; }

  void SetInGame(bool inGame);
  std::vector<Button> ButtonsOf(TopHudButtonType type) const;
  void ShowDeal(bool isRunning);
  void ShowNextLevelRewards();
  void ShowVip();

  void StoreModelUpdateHandler();
  void DealModelUpdateHandler();
  void PiggyBankModelUpdateHandler();
  void PlayerModelUpdateHandler();
  void CoinStoreClickHandler(Foundation::IAnalyticButton&) { LaunchCasinoStoreEvent(CasinoStoreSection::CoinStore); }
  void DiamondStoreClickHandler(Foundation::IAnalyticButton&) {
    LaunchCasinoStoreEvent(CasinoStoreSection::DiamondStore);
  }
  void LevelUpClickHandler(Foundation::IAnalyticButton&);
  void DealExpiredHandler() { ShowDeal(false); }
  void DiamondTooltipHiddenHandler(Foundation::IVisualComponent&) { diamondTooltipClosed.Take()(); }

  Button lobbyButton, settingsButton, vipButton, levelUpButton, coinBalanceButton, diamondBalanceButton;
  Button levelUpDoubleXpZandorButton;                // the same while experience counts double
  Ref<BuyCoinsButton> storeButton, dealStoreButton;  // the second one beside the deal
  Ref<DealButton> dealButton;
  Ref<PiggyBankButton> piggyBankButton;
  Ref<TallyMeter> tallyMeter, diamondMeter;
  Ref<Foundation::AnimatedComponent> diamondTooltip;
  Event<> diamondTooltipClosed;
  Ref<BaseProgressBar> experienceBar, doubleXpZandorExperienceBar;
  Ref<LevelUpRewardsDropdown> levelUpRewardsDropdown;
  Ref<VipIcon> vipIcon;
  Ref<Animator> vipPetPowerUpAnimator;
  bool isInGame = false;
};

}  // namespace Vorq::Casino
