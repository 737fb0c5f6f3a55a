#pragma once

#include "BingoPopup.h"
#include "casino/model/IAnimationOverlayController.h"
#include "casino/toasts/ToastBase.h"

namespace Vorq::Casino {

// What the player of a blackout card is told: how many plays are left for the jackpot, and what comes after them.
class BlackoutBonusMessages final : public Component {
 public:
  enum class BlackoutBonusMessage {
    BonusPrizeWinner,
    CompleteThePattern,
    PlayUntilYouWin,
    ProgressiveWinner,
    TooManySpaces
  };
  enum class CompleteThePatternColor { White, Yellow, Red };

  void Describe(Fields& fields) override;

  void ShowMessage(BlackoutBonusMessage message);
  void HideMessage();
  void ShowCompleteThePatternMessage(int plays, CompleteThePatternColor color);

  Event<bool> TooManySpaces;  // whether that message is over; if not, the player may answer it now

 private:
  void AnimationComplete() { TooManySpaces(true); }
  void PlayButtonReady() { TooManySpaces(false); }

  Ref<Animator> messageAnimator;
  Ref<Foundation::TextFieldWrapper> playCountRedText, playCountWhiteText, playCountYellowText;
  std::optional<BlackoutBonusMessage> currentMessage;
};

// The hall with its lights out: a card that has to be filled to its last square. Within some plays that wins the
// jackpot, and after them a prize that every ball makes larger which is left at the end.
class BlackoutBonusPopup final : public BingoPopup {
 public:
  using BlackoutBonusMessage = BlackoutBonusMessages::BlackoutBonusMessage;
  using CompleteThePatternColor = BlackoutBonusMessages::CompleteThePatternColor;

  void Describe(Fields& fields) override;

  void SetData(const Ref<IBingoModel>& model) override;
  void UpdateView() override;
  void SetRedeemedBingoBall(int bingoBallCount, const BingoBallData& ball,
                            const std::optional<BingoSquareData>& stampedSquare) override;
  void BingoCardExpired() override;
  using BingoPopup::Show;
  void Show(bool autoHide) override;

  Event<> PowerUpSequenceComplete;

 protected:
  void OnCreated() override;
  void OnDisabled() override;
  void OnDestroyed() override;
  void OnApplicationFocus(bool focused) override;
  void ComponentShown() override;

  void BingoCardAnimatorOnComponentShownEvent(Foundation::IVisualComponent&) override;
  void BingoDashOnPlay() override;
  void BingoHopperOnEnableInteraction() override;
  void CardCompleteCelebrationAnimationOnAnimationCompleteEvent() override;
  void DauberOnCompleteEvent(TrackEntry& entry) override;

 private:
  // BlackoutBonusPopup.cpp: the card and its prizes
  void ShowBlackoutBonusMessage();
  void ShowPlaysLeft(int plays);
  void CelebrateFullCard(bool isJackpot);
  bool HasToTellOfUsedPlays() const;
  void TellOfUsedPlays();
  bool IsWaitingForPlay() const;
  void BlackoutBonusMessagesOnTooManySpaces(bool complete);
  bool HasAnsweredMessage();
  void WritePrize(std::int64_t coins);
  void ShowDisplay(bool isJackpot);
  std::int64_t PrizeWithout(int balls) const;

  // BlackoutBonusSequences.cpp: what flies and slides in before and after it
  void ShowIntroScreen();
  void IntroClickedHandler() { introScreen->Hide(); }
  void IntroHiddenHandler(Foundation::IVisualComponent&) { StartPoweringUp(); }
  void StartPoweringUp();
  Routine PowerUp();
  void StreamAnimationEndPointReachedHandler(AnimationOverlayType type, std::optional<UIAnimationPoint>);
  void BallHasArrived();
  void StartLeftoverBalls();
  void PrizeHasGrownHandler();
  Routine ShowResult(float delay);
  void ResultClickHandler(PopupCTAComponent& screen);
  Routine LeaveWithNextCard(Ref<PopupCTAComponent> screen);
  void BlackoutJackpotWonHandler(const Counted<ProgressiveJackpotWinnerToastData>& winner,
                                 const Integration::AssetData& view);

  Ref<BlackoutBonusMessages> blackoutBonusMessages;
  Ref<BingoClickToAdvanceScreen> introScreen;
  Ref<PopupCTAComponent> blackoutWinnerResultsScreen, bonusWinnerResultsScreen;
  Ref<SimpleAnimatedComponent> bonusPrizeCelebrationAnimation, bonusPrizeContainer;
  Ref<SceneObject> playsRemainingCountBounds, jackpotValueBounds;
  Ref<SceneObject> progressiveJackpotContainer;
  Ref<Label> progressiveJackpotText;  // its meter writes there, too
  std::string jackpotOfCard;
  Ref<Foundation::TextFieldWrapper> bonusPrizeText;
  Ref<SceneObject> toastContainer;

  bool allowExit = false;  // the next card has come
  double nextCardDue = 0;  // after that the player may leave without it
  int blackoutBonusBallCount = 0;
  bool pauseFastPlay = false;        // the player reads that the plays are used up
  bool playTooManySpaces = false;    // he is still to be told
  bool resumeBonusSequence = false;  // his next press says that he has read it
  Ref<ToastBase> blackoutWinnerToast;
  RoutineHandle poweringUp, leaving;
};

}  // namespace Vorq::Casino
