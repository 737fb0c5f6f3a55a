/*
 * Presents the prize once the bonus is decided: a flash with strike sounds, an animated value,
 * label texts and a closing panel that fades. The classes read the prize index or the amounts from
 * their data forwarder when they need them, and OfPrize turns the index into the matching list
 * entry. The three steps share a pattern: Perform starts a routine or a request, the routine calls
 * Finish, and Rest stops routines and puts the visuals in their resting state. The text controller
 * is no step and acts on the forwarder's event.
 */
#include "BZB7Summary.h"

#include "engine/text/Format.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::BZB7 {

using Shared::GameLayerAudio;
using namespace Shared::AnimationExtensions;

static const Registered<BZB7SummaryButtonFlashAnimation> registeredBZB7SummaryButtonFlashAnimation{
    "Assets.Games.BonusZB7s.Bonus.Control.BZB7SummaryButtonFlashAnimation"};
static const Registered<BZB7SummaryWinAnimation> registeredBZB7SummaryWinAnimation{
    "Assets.Games.BonusZB7s.Bonus.Control.BZB7SummaryWinAnimation"};
static const Registered<BZB7SummaryTextController> registeredBZB7SummaryTextController{
    "Assets.Games.BonusZB7s.Bonus.Control.BZB7SummaryTextController"};
static const Registered<BZB7BonusSummaryFadeOut> registeredBZB7BonusSummaryFadeOut{
    "Games.BZB7.BaseGame.Control.BZB7BonusSummaryFadeOut"};

// What a list has for the prize, if anything.
template <class T>
static Ref<T> OfPrize(const std::vector<Ref<T>>& list, const Ref<BZB7DataForwarder>& dataForwarder) {
  // An index outside the list gives null, as does a missing forwarder by way of -1: prize 3 in a
  // list of three entries finds nothing.
  const int prize = dataForwarder ? dataForwarder->PrizeIndex : -1;
  return prize >= 0 && prize < std::ssize(list) ? list[static_cast<size_t>(prize)] : nullptr;
}

// The flash

void BZB7SummaryButtonFlashAnimation::Describe(Fields& fields) {
  fields(NAMED(dataForwarder, dimAnimation, flashAnimation, progressiveFlashAnimation, strikeSound, strikeSoundVolume,
               strikeJackpotSound, strikeJackpotSoundVolume, numberOfStrikeSounds, strikeSoundRepeatDelay,
               valueButtons));
}

void BZB7SummaryButtonFlashAnimation::OnEnabled() {
  sounds.Hold(strikeSound);
  sounds.Hold(strikeJackpotSound);
}

Ref<ClipPlayer> BZB7SummaryButtonFlashAnimation::PrizeButton() const { return OfPrize(valueButtons, dataForwarder); }

float BZB7SummaryButtonFlashAnimation::BurstTime() const {
  // Counts the strikes as if end to end, a missing sound as 0. Three strikes of 0.5 seconds make
  // 0.5 * 2 + 0.5 = 1.5; with a jackpot sound of 2 seconds it is 0.5 * 2 + 2 = 3.
  const float strike = strikeSound ? strikeSound->Length() : 0;
  const float last = !IsJackpot() ? strike : strikeJackpotSound ? strikeJackpotSound->Length() : 0;
  return strike * static_cast<float>(numberOfStrikeSounds - 1) + last;
}

Routine BZB7SummaryButtonFlashAnimation::PlayAnimationsAndSounds() {
  const Ref<ClipPlayer> button = PrizeButton();
  // A button found also proves that dataForwarder is set, which IsJackpot relies on below without
  // a check.
  if (!button) {
    Finish();
    co_return;
  }
  if (EnsureClip(button, dimAnimation)) {
    button->Play(dimAnimation->name);
    co_await Seconds(dimAnimation->length);
  }
  const Ref<Clip> flash = IsJackpot() ? progressiveFlashAnimation : flashAnimation;
  if (EnsureClip(button, flash)) {
    button->Stop();
    button->Play(flash->name);
  }
  // Runs alongside and is not awaited. The wait below takes the longer of flashAnimation and the
  // burst, so a flash of 2 seconds outlasts a burst of 1.5.
  StartRoutine(PlaySounds());
  co_await Seconds(std::max(flashAnimation ? flashAnimation->length : 0, BurstTime()));
  Finish();
}

Routine BZB7SummaryButtonFlashAnimation::PlaySounds() {
  for (int i = 0; i < numberOfStrikeSounds; ++i) {
    // True only for the jackpot: with three strikes, i = 2 gets strikeJackpotSound, while another
    // prize has strikeSound three times.
    const bool isLast = IsJackpot() && i + 1 == numberOfStrikeSounds;
    const Ref<AudioClip> sound = isLast ? strikeJackpotSound : strikeSound;
    const float volume = isLast ? strikeJackpotSoundVolume : strikeSoundVolume;
    if (sound) playback = {sound->SoundId(), GameLayerAudio::Grouping().PlayClip(sound->SoundId(), {.volume = volume})};
    co_await Seconds(strikeSoundRepeatDelay);
  }
}

void BZB7SummaryButtonFlashAnimation::Rest() {
  StopRoutines();
  if (const auto button = PrizeButton()) button->Stop();
  // Cleared as it is read, so a second Rest has no playback to stop.
  const auto [sound, last] = std::exchange(playback, {-1, -1});
  if (last != -1) GameLayerAudio::Grouping().StopPlayback(sound, last);
}

// The value

void BZB7SummaryWinAnimation::Describe(Fields& fields) {
  fields(NAMED(dataForwarder, valueAnimator, PlayLastFrameOnly, winValueAnimationClips));
}

Ref<Clip> BZB7SummaryWinAnimation::PrizeClip() const { return OfPrize(winValueAnimationClips, dataForwarder); }

void BZB7SummaryWinAnimation::Perform() {
  if (valueAnimator) valueAnimator->Owner().SetActive(true);
  StartRoutine(PlayValueAnimation());
}

Routine BZB7SummaryWinAnimation::PlayValueAnimation() {
  const Ref<Clip> clip = PrizeClip();
  // With PlayLastFrameOnly, or when EnsureClip fails, the step finishes without playing and leaves
  // the pose to Rest.
  if (!PlayLastFrameOnly && EnsureClip(valueAnimator, clip)) {
    valueAnimator->Play(clip->name);
    co_await Seconds(clip->length);
  }
  Finish();
}

void BZB7SummaryWinAnimation::Rest() {
  StopRoutines();
  // Sampled even after the clip has played through, so that a finished and an interrupted step
  // leave the value in the same pose.
  if (EnsureClip(valueAnimator, PrizeClip())) SampleAnimationWithoutPlaying(valueAnimator, PrizeClip());
}

void BZB7SummaryWinAnimation::Cleanup() {
  StopRoutines();
  if (!valueAnimator) return;
  valueAnimator->Stop();
  valueAnimator->Owner().SetActive(false);
}

// The texts

static void Write(const Ref<Label>& label, std::int64_t number, const char* unit = "") {
  if (label) label->text = FormatNumber(number, "n0") + unit;
}

void BZB7SummaryTextController::Describe(Fields& fields) {
  fields(NAMED(dataForwarder, bonusAwardAmount, progressiveAwardAmount, lineBetAmount, totalWinAmount));
}

void BZB7SummaryTextController::OnStarted() {
  if (!dataForwarder) return;
  dataForwarder->BonusParametersReceivedEvent.Add(this, &BZB7SummaryTextController::UpdateTextValues);
}

void BZB7SummaryTextController::UpdateTextValues() {
  if (!dataForwarder) return;
  // Both award labels get the same figure, whichever prize it is: 25 reads as 25X in the first and
  // as 25 in the second.
  Write(bonusAwardAmount, dataForwarder->PrizeValue, "X");
  Write(progressiveAwardAmount, dataForwarder->PrizeValue);
  Write(lineBetAmount, dataForwarder->BetMultiplier);
  Write(totalWinAmount, dataForwarder->TotalBonusWin);
}

// The end

void BZB7BonusSummaryFadeOut::MultiplierSummaryFields::Describe(Fields& fields) {
  fields(NAMED(fadeOutAnimationClip, awardLabel, awardValue, lineBetLabel, lineBetValue, totalWinValue));
}

void BZB7BonusSummaryFadeOut::ProgressiveSummaryFields::Describe(Fields& fields) {
  fields(NAMED(fadeOutAnimationClip, bonusBrisqelLabel, youWonText, progressiveAwardValue, jackpotLabel));
}

void BZB7BonusSummaryFadeOut::Describe(Fields& fields) {
  fields(NAMED(dataForwarder, animationComponent, presentationCompleteRequest, musicTerminator, fadeOutBonusMusic,
               cleanupMusic, multiplierSummaryFields, progressiveSummaryFields, buttons));
}

const Ref<Clip>& BZB7BonusSummaryFadeOut::FadeOutClip() const {
  return ProgressiveWon() ? progressiveSummaryFields.fadeOutAnimationClip
                          : multiplierSummaryFields.fadeOutAnimationClip;
}

void BZB7BonusSummaryFadeOut::Perform() {
  if (fadeOutBonusMusic) fadeOutBonusMusic->PerformDelayAction({});
  if (musicTerminator) musicTerminator->PerformDelayAction({});
  EnableSummaryObjects(true);
  if (!presentationCompleteRequest) {
    StartRoutine(PlayAnimation());
    return;
  }
  // Holds the fade at its start while the request is out; RequestAnswered then starts
  // PlayAnimation.
  if (EnsureClip(animationComponent, FadeOutClip()))
    SampleAnimationWithoutPlaying(animationComponent, FadeOutClip(), 0);
  presentationCompleteRequest->PerformDelayAction({this, &BZB7BonusSummaryFadeOut::RequestAnswered});
}

Routine BZB7BonusSummaryFadeOut::PlayAnimation() {
  const Ref<Clip> clip = FadeOutClip();
  const bool fades = EnsureClip(animationComponent, clip);
  if (fades) animationComponent->Play(clip->name);
  // Without a clip the wait is zero and the step still finishes.
  co_await Seconds(fades ? clip->length : 0);
  Finish();
}

// Whoever interrupts it leaves nothing behind.
void BZB7BonusSummaryFadeOut::Rest() {
  StopRoutines();
  // Labels are switched off once per showing, and a step that has shown nothing leaves them alone.
  if (std::exchange(isShown, false)) EnableSummaryObjects(false);
  cleanupMusic->PerformDelayAction({});
  if (presentationCompleteRequest) presentationCompleteRequest->InterruptReset(false);
}

void BZB7BonusSummaryFadeOut::EnableSummaryObjects(bool enable) {
  isShown = enable;
  const auto show = [enable](const Ref<Label>& label) {
    if (label) label->Owner().SetActive(enable);
  };
  const auto showAll = [&](const std::vector<Ref<Label>>& labels) { std::ranges::for_each(labels, show); };
  // The button here and the panel below are chosen anew on each call, so hiding reaches what was
  // shown only while PrizeIndex has not changed in between.
  if (const auto button = OfPrize(buttons, dataForwarder)) button->SetActive(enable);
  if (ProgressiveWon()) {
    const ProgressiveSummaryFields& panel = progressiveSummaryFields;
    // Written before the label is switched on, so no earlier amount is seen. ProgressiveWon has
    // already checked dataForwarder.
    if (enable) Write(panel.progressiveAwardValue, dataForwarder->PrizeValue);
    showAll(panel.bonusBrisqelLabel);
    showAll(panel.youWonText);
    show(panel.progressiveAwardValue);
    showAll(panel.jackpotLabel);
    return;
  }
  const MultiplierSummaryFields& panel = multiplierSummaryFields;
  // This branch also runs without a dataForwarder, and then the labels appear with the text they
  // have.
  if (enable && dataForwarder) {
    Write(panel.awardValue, dataForwarder->PrizeValue, "X");
    Write(panel.lineBetValue, dataForwarder->BetMultiplier);
    Write(panel.totalWinValue, dataForwarder->TotalBonusWin);
  }
  showAll(panel.awardLabel);
  show(panel.awardValue);
  showAll(panel.lineBetLabel);
  show(panel.lineBetValue);
  show(panel.totalWinValue);
}

}  // namespace Games::BZB7
