/*
 * Drives the bingo screen as a chain of events around one ball at a time. A press on the dash
 * fires RedeemBall, and the answer arrives in SetRedeemedBingoBall, which queues the square and
 * starts the hopper. The hopper's event then either sends the dauber to that square or goes
 * straight to GoOn, which asks for another ball or hands the turn back. A full pattern leads to
 * the celebration and the pick bonus instead. queuedSquareToStamp links these steps, and the dash
 * stays disabled while a ball is on its way.
 */
#include "BingoPopup.h"

#include "casino/buttons/BackKey.h"

// The way of a ball: out of the hopper, onto the card, and on to the next one.
namespace Vorq::Casino {

using Foundation::IVisualComponent;
using enum Foundation::ISpinButton::SpinButtonSkin;

static const Registered<BingoPopup> registeredBingoPopup;

// The longest that CelebrateFullPattern waits for the bonus state before it gives the turn back.
static constexpr double secondsForPresents = 15;

void BingoPopup::Describe(Fields& fields) {
  PopupComponent::Describe(fields);
  fields(NAMED(adRewardPopup));
  fields("BackgroundContainer, BingoCardContainer, DauberContainer", backgroundContainer, bingoCardContainer,
         dauberContainer);
  fields("CurrentLevelText, LevelText, JackpotTooltipPowerUpText", currentLevelText, levelText,
         jackpotTooltipPowerUpText);
  fields("CurrentPattern, ProgressPanel, ActiveCountdownClock, BingoDash, BingoHopper", currentPattern, progressPanel,
         activeCountdownClock, bingoDash, bingoHopper);
  fields("SaleButton, SaleToolTip, WelcomeAudioClip", saleButton, saleToolTip, welcomeAudio.clip);
  fields("BingoCardAnimator, CardCompleteCelebrationAnimation, HitCelebrationAnimation, CardOutlineAnimation",
         bingoCardAnimator, cardCompleteCelebrationAnimation, hitCelebrationAnimation, cardOutlineAnimation);
  fields("CelebrationPurchaseBingoBallsAnimation, LevelCelebrationAnimation", celebrationPurchaseBingoBallsAnimation,
         levelCelebrationAnimation);
  fields("ContributingTooltip, ContributingTooltipBackground", contributingTooltip, contributingTooltipBackground);
  fields("ContributingTooltipAcceptButton, ContributingTooltipCheckbox", contributingTooltipAcceptButton,
         contributingTooltipCheckbox);
}

void BingoPopup::OnCreated() {
  PopupComponent::OnCreated();
  bingoCardAnimator->ComponentShowingEvent.Add(this, &BingoPopup::BingoCardAnimatorOnComponentShowingEvent);
  bingoCardAnimator->ComponentShownEvent.Add(this, &BingoPopup::BingoCardAnimatorOnComponentShownEvent);
  bingoDash->AddTime.Add(this, &BingoPopup::AddTimeHandler);
  bingoDash->AutoPlay.Add(this, &BingoPopup::BingoDashOnAutoPlay);
  bingoDash->OpenInfoPopup.Add(this, &BingoPopup::InfoHandler);
  bingoDash->OpenStore.Add(this, &BingoPopup::StoreHandler);
  bingoDash->Play.Add(this, &BingoPopup::BingoDashOnPlay);
  bingoHopper->EnableInteraction.Add(this, &BingoPopup::BingoHopperOnEnableInteraction);
  bingoHopper->HopperBallShown.Add(this, &BingoPopup::BingoHopperOnHopperBallShown);
  // The parts tested for null from here on are optional. The card animator, dash and hopper above
  // are used without a test and have to be set.
  if (const auto purchase = celebrationPurchaseBingoBallsAnimation) {
    purchase->AnimationCompleteEvent.Add(this, &BingoPopup::PurchaseCelebrationHandler);
    purchase->UpdateBingoBallsCount.Add(this, &BingoPopup::PurchaseCountHandler);
  }
  if (cardCompleteCelebrationAnimation) {
    cardCompleteCelebrationAnimation->AnimationCompleteEvent.Add(
        this, &BingoPopup::CardCompleteCelebrationAnimationOnAnimationCompleteEvent);
  }
  if (contributingTooltipAcceptButton) {
    contributingTooltipAcceptButton->ClickEvent.Add(this, &BingoPopup::ContributingTooltipAcceptHandler);
  }
  if (hitCelebrationAnimation) {
    hitCelebrationAnimation->AnimationCompleteEvent.Add(this, &BingoPopup::HitCelebrationHandler);
  }
  if (saleButton) saleButton->ClickEvent.Add(this, &BingoPopup::SaleButtonHandler);
}

void BingoPopup::OnEnabled() {
  PopupComponent::OnEnabled();
  bingoCardAnimator->Show();
  // The dash stays closed while the card comes in. BingoCardAnimatorOnComponentShownEvent opens
  // it.
  bingoDash->DisableDash();
  UpdateView();
  ShowWatchAd(true);
}

void BingoPopup::OnDestroyed() {
  // Handlers such as RefreshHighlights and OnApplicationFocus test for a null model and do nothing
  // once it is gone.
  model = nullptr;
  welcomeAudio.Unload();
  PopupComponent::OnDestroyed();
}

void BingoPopup::Show(bool autoHide) {
  PopupComponent::Show(autoHide);
  bingoCardAnimator->Show();
}

void BingoPopup::Hide() {
  PopupComponent::Hide();
  bingoCardAnimator->Hide();
  StopWelcome();
}

void BingoPopup::ComponentShown() {
  PopupComponent::ComponentShown();
  if (dauber) dauber->Owner().localScale = dauberScale;
}

void BingoPopup::ComponentHiding() {
  PopupComponent::ComponentHiding();
  Switch(levelCelebrationAnimation, false);
}

// Nobody plays by himself while he looks elsewhere.
void BingoPopup::OnApplicationFocus(bool focused) {
  PopupComponent::OnApplicationFocus(focused);
  // Goes on only when focus is lost during auto play. Fast play is left to run.
  if (focused || !model || !bingoDash->AutoPlayActive() || model->IsFastPlay()) return;
  LetPlay();
}

void BingoPopup::SetData(const Ref<IBingoModel>& bingoModel) {
  // The first model is kept and the dash is initialised with it once. Later calls only refresh the
  // view.
  if (!model) {
    model = bingoModel;
    bingoDash->Init(model);
  }
  UpdateView();
}

// The dash

void BingoPopup::EnableDash(bool enable) {
  // The sale button follows the dash only here. The handlers below switch the dash alone and leave
  // that button as it is.
  if (enable) {
    bingoDash->EnableDash();
    if (saleButton) saleButton->Enable();
  } else {
    bingoDash->DisableDash();
    if (saleButton) saleButton->Disable();
  }
}

void BingoPopup::LetPlay() {
  bingoDash->SetPlayButtonSkin(Spin, false);
  bingoDash->EnableDash();
}

void BingoPopup::BingoDashOnPlay() {
  // Closed before the event, so that no second press can ask for another ball meanwhile. The order
  // also matters if a listener refuses at once: EndPlay opens the dash again, and closing it
  // afterwards would leave the player stuck.
  bingoDash->DisableDash();
  RedeemBall();
}

void BingoPopup::AddTimeHandler() {
  bingoDash->DisableDash();
  AddTime();
}

void BingoPopup::InfoHandler() {
  bingoDash->DisableDash();
  OpenBingoInfoPopup();
}

void BingoPopup::StoreHandler() {
  // The dash comes back through ClosePurchasePopup(true) or, after a purchase, through
  // BingoBallStoreShown or the end of its celebration.
  bingoDash->DisableDash();
  OpenBingoBallStore();
}

void BingoPopup::StartFastPlay() {
  if (model && model->IsFastPlay() && !model->IsCompleted()) BingoDashOnPlay();
}

// A ball

void BingoPopup::SetRedeemedBingoBall(int bingoBallCount, const BingoBallData& ball,
                                      const std::optional<BingoSquareData>& stampedSquare) {
  StopWelcome();
  bingoDash->SetBingoBallCount(bingoBallCount, false, false);
  const bool isHit = stampedSquare && stampedSquare->PatternEligible;
  // The tooltip explains a square that is on the card but does not count, in the base game only
  // and until the player has opted out. A ball without a square is neither a hit nor explained.
  const bool explains = !isHit && stampedSquare && !model->HideContributingBingoTooltip() &&
                        model->CurrentState() == BingoState::BaseGame;
  // Stored before the hopper starts, because BingoHopperOnEnableInteraction reads it to choose
  // between the dauber and GoOn.
  queuedSquareToStamp = stampedSquare;
  // The second argument is false when the tooltip opens. The game then goes on from
  // ContributingTooltipAcceptHandler, which hides the ball and calls GoOn itself.
  bingoHopper->PlayBingoBallRedeemedAnimation(ball, !explains);
  bingoDash->ShowMessage(ball.DisplayName, isHit);
  if (isHit) Switch(hitCelebrationAnimation, true);
  if (!explains) return;
  if (bingoCard) bingoCard->ShowNonContributingTooltipHighlight(stampedSquare->Column, stampedSquare->Row);
  bingoDash->DisableDash();
  if (contributingTooltip) contributingTooltip->Show();
  if (contributingTooltipBackground) contributingTooltipBackground->Show();
}

void BingoPopup::BingoHopperOnHopperBallShown() {
  Switch(hitCelebrationAnimation, false);
  bingoDash->HideMessage();
}

// What counts gets its stamp first. Everything else needs no more attention.
void BingoPopup::BingoHopperOnEnableInteraction() {
  if (queuedSquareToStamp && queuedSquareToStamp->PatternEligible && bingoCard && dauber) {
    const glm::vec3 square = bingoCard->GetSquareGlobalPosition(queuedSquareToStamp->Column, queuedSquareToStamp->Row);
    // The square's position is in world space, while localPosition needs the container's space.
    // Only x and y are taken over, and z stays 0.
    const glm::vec3 place = dauberContainer->ToLocal(square);
    dauber->Owner().localPosition = {place.x, place.y, 0};
    dauber->Play();
  } else {
    GoOn();
  }
  // When the dauber is on its way, the refresh is left to DauberOnCompleteEvent, so that the
  // lights change after the stamp.
  if (!queuedSquareToStamp) RefreshHighlights();
}

// The next ball comes by itself, or the player has his turn.
void BingoPopup::GoOn() {
  const bool hasBalls = model->BingoBallCount() > 0, isFastPlay = model->IsFastPlay();
  // With a full card and balls left, fast play stops here: no ball is asked for and the dash is
  // left as it is. Without balls this test fails, and the next one gives the turn back.
  if (hasBalls && isFastPlay && model->IsCompleted()) return;
  if (!hasBalls || model->IsCompleted() || !(isFastPlay || bingoDash->AutoPlayActive())) {
    LetPlay();
    if (TooltipIsOpen()) bingoDash->DisableDash();  // the player reads first
    return;
  }
  // Nothing is lost by leaving here, as the tooltip's accept handler calls GoOn again. With 3
  // balls, auto play on, an unfinished card and no tooltip, control reaches BingoDashOnPlay below.
  if (TooltipIsOpen()) return;
  if (isFastPlay) bingoDash->SetPlayButtonSkin(AutoSpin, true);
  BingoDashOnPlay();
}

void BingoPopup::DauberOnStampCardEvent() {
  // The queued square is only read, not cleared. It stays until the next ball overwrites it.
  if (queuedSquareToStamp) bingoCard->StampBingoSquare(queuedSquareToStamp->Column, queuedSquareToStamp->Row);
}

void BingoPopup::DauberOnCompleteEvent(TrackEntry&) {
  RefreshHighlights();
  if (model->CurrentState() == BingoState::Intermission) return;
  // The card can be full before the state has changed to BonusGame. AwaitsPresents catches that
  // gap, so that GoOn does not hand out another turn in between.
  if (model->CurrentState() == BingoState::BonusGame || AwaitsPresents()) {
    StartRoutine(CelebrateFullPattern());
  } else {
    GoOn();
  }
}

// The server tells of the presents after the ball. That may take a while, or get lost with the line.
Routine BingoPopup::CelebrateFullPattern() {
  bingoDash->DisableDash();
  const double end = Clock::RealNow() + secondsForPresents;
  while (AwaitsPresents() && Clock::RealNow() < end) co_await NextFrame();
  // Reached when the time is up or the state has changed. Anything but BonusGame means there are
  // no presents to show, so the player gets the dash back.
  if (model->CurrentState() != BingoState::BonusGame) {
    LetPlay();
    co_return;
  }
  if (const auto card = model->CurrentCardData()) {
    bingoCard->ShowWinningHighlights(*card);
    currentPattern->ShowWinningHighlights(*card);
  }
  Switch(cardOutlineAnimation, true);
  Switch(cardCompleteCelebrationAnimation, true);
}

void BingoPopup::CardCompleteCelebrationAnimationOnAnimationCompleteEvent() {
  Switch(cardOutlineAnimation, false);
  Switch(cardCompleteCelebrationAnimation, false);
  // Fired after both effects are switched off, so the bonus does not start underneath them.
  CreatePickBonusAfterCardCompleteCelebration();
}

void BingoPopup::HandleBackKey() {
  if (TooltipIsOpen()) {
    // The back key takes the way of the accept button, so the highlight, the ball and the checkbox
    // are dealt with as after a click, and the popup stays open.
    ClickByBackKey(contributingTooltipAcceptButton);
  } else {
    PopupComponent::HandleBackKey();
  }
}

void BingoPopup::ContributingTooltipAcceptHandler(Button&) {
  if (bingoCard) bingoCard->HideNonContributingTooltipHighlights();
  bingoHopper->HideCurrentBingoBall();
  // Has to come before GoOn, which asks TooltipIsOpen and would hold the game back while the
  // tooltip shows.
  contributingTooltip->Hide();
  if (contributingTooltipBackground) contributingTooltipBackground->Hide();
  if (contributingTooltipCheckbox && contributingTooltipCheckbox->CheckedState()) {
    ContributingTooltipAcceptButtonClick();
  }
  GoOn();  // the ball is gone, and does not say any more that the game may
}

void BingoPopup::RefreshHighlights() {
  const auto card = model ? model->CurrentCardData() : std::nullopt;
  if (card && bingoCard) bingoCard->ShowHighlights(*card);
}

void BingoPopup::ShowHighlights(const BingoPatternData& pattern) {
  if (bingoCard) bingoCard->ShowHighlights(pattern);
}

// The next card

void BingoPopup::ShowNextBingoCard() {
  if (model->CurrentState() == BingoState::BlackoutBonusGame) return ForceCloseBingoPopup();
  if (model->CurrentState() != BingoState::BaseGame) return;
  // Added before Hide, so the event cannot be missed if hiding ends at once. AddUnique keeps a
  // repeated call from changing the card twice.
  bingoCardAnimator->ComponentHiddenEvent.AddUnique(this, &BingoPopup::BingoCardAnimatorOnComponentHiddenEvent);
  bingoCardAnimator->Hide();
  Switch(hitCelebrationAnimation, false);
  bingoDash->HideMessage();
  AdjustComponentMusicVolume(1, 0.5f);
}

void BingoPopup::BingoCardAnimatorOnComponentHiddenEvent(IVisualComponent&) {
  // The popup's own Hide also hides the card animator. Without this removal, a later closing would
  // bring the card back in.
  bingoCardAnimator->ComponentHiddenEvent.Remove(this, &BingoPopup::BingoCardAnimatorOnComponentHiddenEvent);
  ClearHighlight();
  UpdateView();
  bingoCardAnimator->Show();
  LetPlay();
}

void BingoPopup::BingoCardAnimatorOnComponentShowingEvent(IVisualComponent&) {
  // Clears the old card's marks as the animator starts to show, before the shown event refreshes
  // the view.
  if (bingoCard) bingoCard->ClearPattern();
}

void BingoPopup::BingoCardAnimatorOnComponentShownEvent(IVisualComponent&) {
  UpdateView();
  // During the bonus the dash stays closed and no level celebration starts.
  if (!model || model->CurrentState() == BingoState::BonusGame) return;
  bingoDash->EnableDash();
  const auto card = model->CurrentCardData();
  if (levelText && card) levelText->SetText(std::to_string(card->Level));
  ShowLevelCelebration(true);
}

void BingoPopup::ShowLevelCelebration(bool show) { Switch(levelCelebrationAnimation, show); }

// Leaving, and buying

void BingoPopup::ClosePopup(bool showExtraChanceOffer) {
  // The popup stays open under the offer with its dash closed, until ExtraChanceOfferCloseClick
  // opens it again.
  if (showExtraChanceOffer) return bingoDash->DisableDash();
  // Balls that are bought but still pending are settled before the popup closes, since their
  // celebration may not get to finish.
  if (model && model->BingoBallsPending() > 0) CompletePurchaseSequence();
  DispatchCloseClickEvent();
  Hide();
}

void BingoPopup::ExtraChanceOfferCloseClick(bool returnToLobby) {
  if (returnToLobby) ShowExtraChanceOffer();
  bingoDash->EnableDash();
}

void BingoPopup::ClosePurchasePopup(bool enable) {
  if (enable) {
    bingoDash->EnableDash();
  } else {
    // False means that a purchase is to be celebrated. The flag waits for BingoBallStoreShown, and
    // the dash is not opened here.
    playCelebrationPurchaseBingoBalls = true;
  }
}

void BingoPopup::BingoBallStoreShown() {
  // Read and cleared in one step, so each purchase is celebrated at most once.
  const bool celebrates = std::exchange(playCelebrationPurchaseBingoBalls, false);
  if (!celebrates || !celebrationPurchaseBingoBallsAnimation) return bingoDash->EnableDash();
  celebrationPurchaseBingoBallsAnimation->SetBallAmount(model->BingoBallsPending());
  Switch(celebrationPurchaseBingoBallsAnimation, true);
}

void BingoPopup::PurchaseCountHandler() {
  // Pending balls are not yet part of the model's count, so both are added: 5 left and 20 pending
  // show as 25.
  bingoDash->SetBingoBallCount(model->BingoBallsPending() + model->BingoBallCount(), true, true);
}

void BingoPopup::PurchaseCelebrationHandler() {
  Switch(celebrationPurchaseBingoBallsAnimation, false);
  bingoDash->EnableDash();
  // Comes before the count is read again, so that whatever its listeners change in the model shows
  // on the dash.
  CelebrationPurchaseBingoBallsAnimationComplete();
  bingoDash->SetBingoBallCount(model->BingoBallCount(), false, false);  // the card may have come in the meantime
}

}  // namespace Vorq::Casino
