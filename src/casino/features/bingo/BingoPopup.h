#pragma once

#include "BingoDash.h"
#include "BingoHopper.h"
#include "BingoPattern.h"
#include "casino/popups/PopupCTAComponent.h"
#include "casino/views/Switch.h"

namespace Vorq::Casino {

// The bingo hall. Each play asks for one ball; what the server has drawn is shown step by step: the ball rolls out of
// the hopper, the dauber flies to its square and stamps it, and the next one may come.
class BingoPopup : public PopupComponent {
 public:
  using SpinButtonSkin = BingoDash::SpinButtonSkin;

  void Describe(Fields& fields) override;

  virtual void SetData(const Ref<IBingoModel>& model);
  virtual void UpdateView();
  virtual void SetRedeemedBingoBall(int bingoBallCount, const BingoBallData& ball,
                                    const std::optional<BingoSquareData>& stampedSquare);
  virtual void BingoCardExpired() {}
  // After the presents for the last one.
  void ShowNextBingoCard();
  void ShowHighlights(const BingoPatternData& pattern);
  void ShowLevelCelebration(bool show);
  void EnableDash(bool enable);
  // The ball was refused. The player may go on.
  void EndPlay() { LetPlay(); }
  // Stays open below the offer.
  void ClosePopup(bool showExtraChanceOffer);
  void ExtraChanceOfferCloseClick(bool returnToLobby);
  void StartFastPlay();

  // While the player buys balls, and when he comes back from the store.
  void ClosePurchasePopup(bool enable);
  void BingoBallStoreShown();
  void BingoPopupSkinChangedHandler();

  using PopupComponent::Show;
  void Show(bool autoHide) override;
  void Hide() override;
  void HandleBackKey() override;

  const Ref<PopupCTAComponent>& AdRewardPopup() const { return adRewardPopup; }
  // From where collected coins fly. In the world.
  const Rect& CollectRect() const { return collectRect; }
  void SetCollectRect(const Rect& rect) { collectRect = rect; }
  // The card can be seen: no presents are opened.
  bool IsBonusActive() const { return isBonusActive; }
  void SetIsBonusActive(bool active) { isBonusActive = active; }

  Event<> RedeemBall;
  Event<> AddTime, OpenBingoInfoPopup, OpenBingoBallStore;
  Event<> ShowExtraChanceOffer;  // the player wants to leave
  Event<> CompletePurchaseSequence, CelebrationPurchaseBingoBallsAnimationComplete;
  Event<> ContributingTooltipAcceptButtonClick;  // never again
  Event<> CreatePickBonusAfterCardCompleteCelebration, BonusGameComplete;
  Event<> ClearHighlight, HighlightRemainingSquares;
  Event<> ForceCloseBingoPopup, CoinsCollected, CompletePoweringUpSequence;
  Event<> PlayWelcomeAudio, SaleToolTipShown, ShowSale;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDestroyed() override;
  void OnApplicationFocus(bool focused) override;
  void ComponentShown() override;
  void ComponentHiding() override;
  void CloseClickHandler(Foundation::IAnalyticButton&) override { ShowExtraChanceOffer(); }

  virtual void BingoCardAnimatorOnComponentShownEvent(Foundation::IVisualComponent&);
  virtual void BingoDashOnPlay();
  virtual void BingoDashOnAutoPlay() { BingoDashOnPlay(); }
  virtual void BingoHopperOnEnableInteraction();
  virtual void CardCompleteCelebrationAnimationOnAnimationCompleteEvent();
  virtual void DauberOnCompleteEvent(TrackEntry&);

  // The player has his turn.
  void LetPlay();
  void RefreshHighlights();

  Ref<IBingoModel> model;
  Ref<BingoDash> bingoDash;
  std::optional<BingoSquareData> queuedSquareToStamp;
  Ref<SimpleAnimatedComponent> cardCompleteCelebrationAnimation;
  Ref<SceneObject> cardOutlineAnimation;

 private:
  using Button = Foundation::IAnalyticButton;

  // BingoHall.cpp: what stands in the hall
  void BuildHall();
  void ShowCard(const BingoPatternData& card);
  void ShowSaleButton();
  void WelcomePlayer();
  void WelcomeClipLoadedHandler(int clip, bool loaded);
  void StopWelcome() { welcomeAudio.Stop(); }

  void GoOn();
  bool AwaitsPresents() const { return model->CurrentState() == BingoState::BaseGame && model->IsCompleted(); }
  Routine CelebrateFullPattern();
  void DauberOnStampCardEvent();
  void BingoHopperOnHopperBallShown();
  void BingoCardAnimatorOnComponentShowingEvent(Foundation::IVisualComponent&);
  void BingoCardAnimatorOnComponentHiddenEvent(Foundation::IVisualComponent&);
  void AddTimeHandler();
  void InfoHandler();
  void StoreHandler();
  void SaleButtonHandler(Button&) { ShowSale(); }
  void HitCelebrationHandler() { Switch(hitCelebrationAnimation, false); }
  void PurchaseCountHandler();
  void PurchaseCelebrationHandler();
  void ContributingTooltipAcceptHandler(Button&);
  bool TooltipIsOpen() const { return contributingTooltip && contributingTooltip->ShownOrShowing(); }

  Ref<PopupCTAComponent> adRewardPopup;
  Ref<SceneObject> backgroundContainer, bingoCardContainer, dauberContainer;
  Ref<PlaceholderText> currentLevelText, levelText, jackpotTooltipPowerUpText;
  Ref<BingoPattern> currentPattern;
  Ref<BingoProgressPanel> progressPanel;
  Ref<CountdownClock> activeCountdownClock;
  Ref<BingoHopper> bingoHopper;
  Ref<Foundation::AnalyticButton> saleButton;
  Ref<Foundation::SelfClosingAnimatedComponent> saleToolTip;
  Foundation::Sound welcomeAudio;
  Ref<Foundation::AnimatedComponent> bingoCardAnimator;
  Ref<SimpleAnimatedComponent> hitCelebrationAnimation;
  Ref<CelebrationPurchaseBingoBalls> celebrationPurchaseBingoBallsAnimation;
  Ref<CelebrationLevel> levelCelebrationAnimation;
  Ref<Foundation::AnimatedComponent> contributingTooltip;
  Ref<ScreenDim> contributingTooltipBackground;
  Ref<Foundation::AnalyticButton> contributingTooltipAcceptButton;
  Ref<Checkbox> contributingTooltipCheckbox;

  Ref<SceneObject> background;
  Ref<BingoCard> bingoCard;
  Ref<BingoDauber> dauber;
  glm::vec3 dauberScale{1};  // until the hall can be seen, there is none
  Rect collectRect;
  bool isBonusActive = false;
  bool playCelebrationPurchaseBingoBalls = false;
  bool hasWelcomed = false;
};

}  // namespace Vorq::Casino
