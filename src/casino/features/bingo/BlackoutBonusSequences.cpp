/*
 * Runs the animated start and end of a blackout bonus round. At the start a coroutine streams the
 * power-up balls into the play counter, waits for the last particle, then enables the dash and
 * starts fast play if the card has no expiry time yet. At the end the celebration picks a results
 * screen; without a jackpot it lets the prize grow, streams leftover balls into it and shows the
 * screen after a pause. Both streams report to one handler, which tells them apart by overlay
 * type. A tap on the results screen waits for permission to exit or for a deadline, and then the
 * popup closes.
 */
#include "BlackoutBonusPopup.h"
#include "base/commands/play/Jackpots.h"
#include "casino/toasts/ToastKinds.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "integration/progressives/IProgressiveManager.h"

// Before the first ball and after the last: the power-up balls become plays, and the balls that are left become coins.
namespace Vorq::Casino {

using enum AnimationOverlayType;

static Ref<IAnimationOverlayController> Overlay() { return IAnimationOverlayController::Instance(); }

void BlackoutBonusPopup::OnCreated() {
  BingoPopup::OnCreated();
  bingoDash->DisableDash();
  Overlay()->StreamAnimationEndPointReachedEvent.Add(this, &BlackoutBonusPopup::StreamAnimationEndPointReachedHandler);
  blackoutBonusMessages->TooManySpaces.Add(this, &BlackoutBonusPopup::BlackoutBonusMessagesOnTooManySpaces);
  blackoutWinnerResultsScreen->CTAClickEvent.Add(this, &BlackoutBonusPopup::ResultClickHandler);
  bonusWinnerResultsScreen->CTAClickEvent.Add(this, &BlackoutBonusPopup::ResultClickHandler);
  introScreen->ComponentHiddenEvent.Add(this, &BlackoutBonusPopup::IntroHiddenHandler);
  introScreen->ScreenClickedEvent.Add(this, &BlackoutBonusPopup::IntroClickedHandler);
}

// A jackpot that was won here may begin anew.
void BlackoutBonusPopup::OnDisabled() {
  if (const auto jackpots = Integration::ProgressiveInterface::IProgressiveManager::Instance()) {
    jackpots->ProcessResets();
  }
  BingoPopup::OnDisabled();
}

void BlackoutBonusPopup::OnDestroyed() {
  // The coroutine works on members of this popup, so it is stopped before the base class handles
  // the destruction.
  poweringUp.Stop();
  BingoPopup::OnDestroyed();
}

// Before the first ball

void BlackoutBonusPopup::ShowIntroScreen() {
  if (model->ExpiryTime()) return StartPoweringUp();
  introScreen->AllowClickToAdvance();
  introScreen->Show();
}

void BlackoutBonusPopup::StartPoweringUp() {
  blackoutBonusMessages->ShowCompleteThePatternMessage(model->PowerUpBallCount(), CompleteThePatternColor::White);
  poweringUp.Stop();
  poweringUp = StartRoutine(PowerUp());
}

Routine BlackoutBonusPopup::PowerUp() {
  const bool hasBegun = model->ExpiryTime() || model->IsFastPlay();  // what has come since is for the next card
  // With no balls the stream, the wait and CompletePoweringUpSequence are skipped, but the rest
  // still runs, so the dash is enabled and the message shown either way.
  const int balls = hasBegun ? 0 : model->PowerUpBallCount();
  bingoDash->DisableDash();
  bingoDash->PlayPowerUpsSequence(true);
  blackoutBonusMessages->ShowCompleteThePatternMessage(model->BlackoutSpinsLeftForJackpot().value_or(0),
                                                       CompleteThePatternColor::Yellow);
  bingoDash->SetPowerUpBallCount(balls);
  if (balls > 0) {
    bingoDash->ShowMessage(BingoMessagingArea::PoweringUpAssetId);
    AnimationProperties stream;
    // One particle stands for one ball, which lets the particles still in flight serve as the
    // number of balls left on the dash.
    stream.ParticleCount = balls;
    stream.StartBounds = bingoDash->PowerUpBallIconBounds();
    stream.EndBounds = playsRemainingCountBounds->EnsureRect().WorldRect();
    Overlay()->CreateAndPlayStreamAnimation(BingoPowerUpBallStreamBlackoutPopup, stream);
    while (Overlay()->GetRemainingPrefabStreamParticles(BingoPowerUpBallStreamBlackoutPopup) > 0) co_await NextFrame();
    CompletePoweringUpSequence();
  }
  poweringUp = {};
  bingoDash->HideMessage();
  bingoDash->PlayPowerUpsSequence(false);
  bingoDash->EnableDash();
  ShowBlackoutBonusMessage();
  PowerUpSequenceComplete();
  if (!model->ExpiryTime()) StartFastPlay();
}

void BlackoutBonusPopup::StreamAnimationEndPointReachedHandler(AnimationOverlayType type,
                                                               std::optional<UIAnimationPoint>) {
  if (type == BingoBallStreamBlackoutPopup) return BallHasArrived();
  if (type != BingoPowerUpBallStreamBlackoutPopup) return;
  const int remaining = Overlay()->GetRemainingPrefabStreamParticles(type);
  // The balls that have landed are added to the plays. With 20 plays, 5 power-up balls and 3 still
  // flying this gives 20 + 5 - 3 = 22, and 25 once the last has landed.
  const int plays = model->BlackoutSpinsLeftForJackpot().value_or(0) + model->PowerUpBallCount() - remaining;
  blackoutBonusMessages->ShowCompleteThePatternMessage(plays, CompleteThePatternColor::Yellow);
  bingoDash->SetPowerUpBallCount(remaining);
}

// After the last one

void BlackoutBonusPopup::CardCompleteCelebrationAnimationOnAnimationCompleteEvent() {
  Switch(cardCompleteCelebrationAnimation, false);
  // The presence of a value decides, not its size, so zero plays left still counts as a jackpot.
  const bool isJackpot = model->BlackoutSpinsLeftForJackpot().has_value();
  PopupCTAComponent& screen = isJackpot ? *blackoutWinnerResultsScreen : *bonusWinnerResultsScreen;
  screen.SetShareUrl(model->BlackoutShareUrl());
  screen.SetCoinAwardAmount(model->BlackoutJackpot());
  if (isJackpot) {
    screen.Show();
  } else if (Animator* const prize = bonusPrizeContainer ? bonusPrizeContainer->Get<Animator>() : nullptr) {
    Switch(cardOutlineAnimation, false);
    bonusPrizeContainer->AnimationCompleteEvent.AddUnique(this, &BlackoutBonusPopup::PrizeHasGrownHandler);
    prize->Play("Scale");
  } else if (blackoutBonusBallCount < 1) {
    screen.Show();
  } else {
    StartLeftoverBalls();
  }
  // The latest moment, by the real clock, until which a tap on the results screen waits for
  // allowExit.
  nextCardDue = Clock::RealNow() + 10;
  BonusGameComplete();
}

void BlackoutBonusPopup::PrizeHasGrownHandler() {
  // The prize plays "Bounce" later on. If that raised this event again with the handler still
  // registered, the balls or the result would start a second time.
  bonusPrizeContainer->AnimationCompleteEvent.Remove(this, &BlackoutBonusPopup::PrizeHasGrownHandler);
  if (blackoutBonusBallCount >= 1) return StartLeftoverBalls();
  StartRoutine(ShowResult(3));
}

void BlackoutBonusPopup::StartLeftoverBalls() {
  AnimationProperties stream;
  stream.ParticleCount = blackoutBonusBallCount;
  stream.StartBounds = bingoDash->BingoBallIconBounds();
  stream.EndBounds = jackpotValueBounds->EnsureRect().WorldRect();
  Overlay()->CreateAndPlayStreamAnimation(BingoBallStreamBlackoutPopup, stream);
}

void BlackoutBonusPopup::BallHasArrived() {
  const int remaining = Overlay()->GetRemainingPrefabStreamParticles(BingoBallStreamBlackoutPopup);
  bingoDash->SetBingoBallCount(remaining, false, false);
  WritePrize(PrizeWithout(remaining));
  // Landings before the last only update the ball count and the prize; the bounce and the result
  // wait until no particle is left.
  if (remaining > 0) return;
  if (Animator* const prize = bonusPrizeContainer ? bonusPrizeContainer->Get<Animator>() : nullptr) {
    prize->Play("Bounce");
  }
  StartRoutine(ShowResult(3));
}

Routine BlackoutBonusPopup::ShowResult(float delay) {
  co_await Seconds(delay);
  bonusWinnerResultsScreen->Show();
}

void BlackoutBonusPopup::ResultClickHandler(PopupCTAComponent& screen) {
  // The handle of the running coroutine is kept here, so further taps on either screen start
  // nothing.
  if (!leaving) leaving = StartRoutine(LeaveWithNextCard(&screen));
}

// The button takes one tap only, so that one counts though the next card may still be on its way.
Routine BlackoutBonusPopup::LeaveWithNextCard(Ref<PopupCTAComponent> screen) {
  co_await Until([this] { return allowExit || Clock::RealNow() >= nextCardDue; });
  ClearHighlight();
  SetCollectRect(screen->CTAButtonBounds());
  // If the deadline ended the wait, allowExit is still false and CoinsCollected is skipped; the
  // popup closes all the same.
  if (allowExit) CoinsCollected();  // they come with the next card
  ForceCloseBingoPopup();
}

// Somebody else has won the jackpot.
void BlackoutBonusPopup::BlackoutJackpotWonHandler(const Counted<ProgressiveJackpotWinnerToastData>& winner,
                                                   const Integration::AssetData& view) {
  if (introScreen->ShownOrShowing()) return;
  // The toast is copied once and then reused, so a later winner only brings new data. If the
  // prefab fails to load, the pointer stays empty and the next winner tries again.
  if (!blackoutWinnerToast && toastContainer) {
    const auto original = Integration::ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle<ToastBase>(view);
    if (original) blackoutWinnerToast = original->Owner().Copy(*toastContainer).Get<ToastBase>();
  }
  if (!blackoutWinnerToast) return;
  blackoutWinnerToast->SetDataModel({{}, winner, ServerCommands::ProgressiveJackpotWinner});
  blackoutWinnerToast->Show(true);
}

}  // namespace Vorq::Casino
