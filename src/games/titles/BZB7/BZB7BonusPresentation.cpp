/*
 * Runs the bonus from its intro to the prize. After the intro the button is enabled; a press
 * starts Chase and then asks for the spin. Chase keeps ticking at the first speed until Setup has
 * stored endingPosition and the tick counts, then works through the phases and calls Finish, which
 * raises onPresentationComplete. isPlaying and an endingPosition below 0 together mean that the
 * light runs without a known prize, and the handlers for replies, refusals and button presses
 * depend on that pair.
 */
#include "BZB7BonusPresentation.h"

#include "games/core/flow/GameController.h"
#include "games/core/flow/transitions/TransitionController.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::BZB7 {

using Shared::GameLayerAudio;
using namespace Shared::AnimationExtensions;

static const Registered<BZB7BonusStop> registeredBZB7BonusStop{"Assets.Games.BonusZB7s.Bonus.Control.BZB7BonusStop"};
static const Registered<BZB7BonusPresentation> registeredBZB7BonusPresentation{
    "Assets.Games.BonusZB7s.Bonus.Control.BZB7BonusPresentation"};

// The stops

void BZB7BonusStop::LightComponent(bool lit) {
  StopAnimations();
  SampleAnimationWithoutPlaying(Get<ClipPlayer>(), outAnimation, lit ? 0 : -1);
}

void BZB7BonusStop::StopAnimations() {
  if (const auto player = Get<ClipPlayer>()) player->Stop();
}

float BZB7BonusStop::PlayFlashAnimation(float speed, FlashAnimationType presentationType) {
  const Ref<Clip>& clip = presentationType == FlashAnimationType::In ? inAnimation : outAnimation;
  const auto player = Get<ClipPlayer>();
  const Ref<ClipState> state = player && clip ? player->State(clip->name) : nullptr;
  // Nothing plays without a player, a clip or a positive speed, and the check also keeps the
  // division below from dividing by zero. A clip of 0.5 seconds at speed 2 returns 0.25.
  if (!state || speed <= 0) return 0;
  state->speed = speed;
  player->Stop();
  player->Play(clip->name);
  return state->Length() / speed;
}

// The ring

void BZB7BonusPresentation::Describe(Fields& fields) {
  fields(NAMED(startingPosition, spinButton, dataForwarder, powerhitController, speedSettings, bonusElements,
               BonusIntroAnimationObject, BonusIntroAnimationClip, IdleTextAnimationObject, IdleTextAnimationClip,
               IdleTextAnimationDelay, DimBackgroundAnimationObject, DimBackgroundAnimationClip));
  fields("BonusIntroSound", BonusIntroAudioData.clip);
}

void BZB7BonusPresentation::OnEnabled() {
  if (spinButton) spinButton->buttonPressed.AddUnique(this, &BZB7BonusPresentation::OnSpinButtonPressed);
  if (dataForwarder) {
    dataForwarder->BonusParametersReceivedEvent.AddUnique(this, &BZB7BonusPresentation::OnBonusDataReceived);
  }
  // The tick sounds are held for as long as the component is enabled, and OnDisabled releases
  // them.
  for (const BZB7BonusSpeedSetting& phase : speedSettings) tickSounds.Hold(phase.audio.clip);
  BonusIntroAudioData.Load();
}

void BZB7BonusPresentation::OnDisabled() {
  if (spinButton) spinButton->buttonPressed.Remove(this, &BZB7BonusPresentation::OnSpinButtonPressed);
  if (dataForwarder) {
    dataForwarder->BonusParametersReceivedEvent.Remove(this, &BZB7BonusPresentation::OnBonusDataReceived);
  }
  // A run that is cut off here does not reach Finish. isPlaying must be cleared by hand, or
  // PlayWithoutStop would start no new Chase after the next press.
  StopRoutines();
  isPlaying = false;
  if (BonusIntroAnimationObject) BonusIntroAnimationObject->Stop();
  tickSounds.ReleaseAll();
  BonusIntroAudioData.Unload();
  SetButton(BZB7ButtonStates::NA);
}

int BZB7BonusPresentation::FindStopIndex(int startIndex, int moveCount) const {
  // Steps through the ring one by one and wraps at its end: on 12 stops, five moves from 10 lead
  // to 3.
  for (int i = 0; i < moveCount; ++i) startIndex = GetNextIndex(startIndex);
  return startIndex;
}

int BZB7BonusPresentation::TicksToStop(int stoppingIndex, int currentStop) const {
  const std::int64_t ticks = std::int64_t{stoppingIndex} - currentStop, cycle = CycleCount();
  // The light only moves forward, so a stop behind it is reached by going around. On 12 stops,
  // from 9 to 2 is -7, which becomes 5. An empty ring has no cycle to divide by and gives the
  // plain difference.
  return static_cast<int>(ticks < 0 && cycle > 0 ? (ticks % cycle + cycle) % cycle : ticks);
}

// An index outside the ring, such as -1, leaves all stops dark.
void BZB7BonusPresentation::Light(int stop) {
  for (int i = 0; i < CycleCount(); ++i) {
    if (const auto& each = bonusElements[static_cast<size_t>(i)]) each->LightComponent(i == stop);
  }
  currentPosition = stop;
}

void BZB7BonusPresentation::SetButton(BZB7ButtonStates state) const {
  if (spinButton) spinButton->SetButtonState(state);
}

// Until the player presses the button

void BZB7BonusPresentation::ResetBonus() {
  StopRoutines();
  isPlaying = false;
  ShowPrizes();
  Light(startingPosition);
  StopIdleText();
  SampleAnimationWithoutPlaying(DimBackgroundAnimationObject, DimBackgroundAnimationClip, 0);
}

// The server knows what they pay. The jackpot has its name.
void BZB7BonusPresentation::ShowPrizes() const {
  if (!dataForwarder) return;
  const std::vector<int>& prizes = dataForwarder->PickList;
  for (std::size_t i = 0; i < std::min(bonusElements.size(), prizes.size()); ++i) {
    // A prize below 1 leaves the label's text alone, as does the jackpot's place.
    if (i == BZB7BonusProgressiveHitCondition::PROGRESSIVE_WIN_INDEX || prizes[i] < 1) continue;
    const auto& stop = bonusElements[i];
    if (stop && stop->value) stop->value->text = std::to_string(prizes[i]) + "X";
  }
}

void BZB7BonusPresentation::BeginBonusIntro() { StartRoutine(Intro()); }

// Whether the scene is still behind its curtain.
static bool IsComing() {
  const auto game = Shared::GameController::Instance();
  return game && game->transitionController && game->transitionController->TransitionInProgress();
}

Routine BZB7BonusPresentation::Intro() {
  SetButton(BZB7ButtonStates::SpinDisabled);
  if (EnsureClip(BonusIntroAnimationObject, BonusIntroAnimationClip)) {
    BonusIntroAnimationObject->Play(BonusIntroAnimationClip->name);
  }
  BonusIntroAudioData.LoadAndPlay();
  co_await Seconds(std::max(0.0f, BonusIntroAudioData.Duration()));
  // The intro sound may be over before the transition is. The button waits for both.
  co_await Until([&] { return !IsComing(); });
  WaitForThePlayer();
}

void BZB7BonusPresentation::WaitForThePlayer() {
  SetButton(BZB7ButtonStates::SpinEnabled);
  idleText = StartRoutine(IdleText());
}

Routine BZB7BonusPresentation::IdleText() {
  co_await Seconds(IdleTextAnimationDelay);
  if (!EnsureClip(IdleTextAnimationObject, IdleTextAnimationClip)) co_return;
  IdleTextAnimationObject->State(IdleTextAnimationClip->name)->loops = true;
  IdleTextAnimationObject->Play(IdleTextAnimationClip->name);
}

void BZB7BonusPresentation::StopIdleText() {
  // Stopping the routine covers a press during the delay, when the text has yet to appear.
  // Sampling at 0 then puts the text back to its first frame.
  idleText.Stop();
  SampleAnimationWithoutPlaying(IdleTextAnimationObject, IdleTextAnimationClip, 0);
}

void BZB7BonusPresentation::OnSpinButtonPressed(BZB7ButtonStates buttonState) {
  if (buttonState == BZB7ButtonStates::FastForwardEnabled && isPlaying) return Slam();
  if (buttonState != BZB7ButtonStates::SpinEnabled) return;
  StopIdleText();
  if (EnsureClip(DimBackgroundAnimationObject, DimBackgroundAnimationClip)) {
    DimBackgroundAnimationObject->Play(DimBackgroundAnimationClip->name);
  }
  // Must come before the request. It sets endingPosition to -1, and would wipe out an answer that
  // arrived during the request, leaving the light to run on without a goal.
  PlayWithoutStop();
  if (powerhitController) powerhitController->RequestPowerhitTolerantSpin();
}

void BZB7BonusPresentation::SpinRefused() {
  // Once a prize is known the run is left to end by itself.
  if (!isPlaying || endingPosition >= 0) return;
  ResetBonus();
  WaitForThePlayer();
}

void BZB7BonusPresentation::ReplyForwarded() {
  // With no prize, Slam leaves the ring dark, but the completion event is still raised, so the
  // scene can go on.
  if (isPlaying && endingPosition < 0) Slam();
}

// The run

void BZB7BonusPresentation::PlayWithoutStop() {
  endingPosition = -1;
  SetButton(BZB7ButtonStates::FastForwardDisabled);
  // The exchange makes sure that a second call does not start another Chase beside the first.
  if (!std::exchange(isPlaying, true)) StartRoutine(Chase());
}

void BZB7BonusPresentation::OnBonusDataReceived() {
  Setup(dataForwarder->PrizeIndex);
  if (isPlaying && endingPosition >= 0) SetButton(BZB7ButtonStates::FastForwardEnabled);
}

// Draws a length for each phase, then adds what is missing to the marked phase, or to the last if
// none is marked. On 12 stops from 0, a draw of 30 ticks ends on 6. For prize 4 another 10 are
// added, and 40 ticks end on 4.
void BZB7BonusPresentation::Setup(int stoppingIndex) {
  endingPosition = stoppingIndex;
  if (bonusElements.empty() || speedSettings.empty()) return;
  int ticks = 0;
  for (BZB7BonusSpeedSetting& phase : speedSettings) {
    // The upper bound of Range is exclusive, hence the + 1 that lets maxTicks itself be drawn.
    ticks += phase.Count = Random::Shared().Range(phase.minTicks, phase.maxTicks + 1);
  }
  const auto corrected = std::ranges::find_if(speedSettings, &BZB7BonusSpeedSetting::applyCorrectionOffset);
  BZB7BonusSpeedSetting& last = corrected == speedSettings.end() ? speedSettings.back() : *corrected;
  last.Count += TicksToStop(stoppingIndex, FindStopIndex(startingPosition, ticks));
}

// The light has been on its way already. After a slow answer it only finishes its round.
void BZB7BonusPresentation::CorrectForWaiting(int ticks) {
  int& count = speedSettings.front().Count;
  count -= ticks;
  // With 20 ticks planned and 25 already run, -5 becomes 7 on a ring of 12. That makes 32 in all,
  // one full round more than planned, so the light still ends on the same stop. Chase has checked
  // that the ring isn't empty.
  if (count < 0) count = (count % CycleCount() + CycleCount()) % CycleCount();
}

float BZB7BonusPresentation::PlayItem(int itemIndex, const BZB7BonusSpeedSetting& phase,
                                      FlashAnimationType presentationType) const {
  if (itemIndex < 0 || itemIndex >= CycleCount()) return 0;
  const auto& stop = bonusElements[static_cast<size_t>(itemIndex)];
  return stop ? stop->PlayFlashAnimation(phase.speed, presentationType) : 0;
}

// The old stop fades while the new one lights up. Only the time of the new one is returned, and
// that sets the pace of Chase.
float BZB7BonusPresentation::Tick(const BZB7BonusSpeedSetting& phase) {
  PlayItem(currentPosition, phase, FlashAnimationType::Out);
  currentPosition = GetNextIndex(currentPosition);
  if (phase.audio.clip) {
    GameLayerAudio::Grouping().PlayClip(phase.audio.clip->SoundId(), {.volume = phase.audio.defaultVolume});
  }
  return PlayItem(currentPosition, phase, FlashAnimationType::In);
}

Routine BZB7BonusPresentation::Chase() {
  if (!bonusElements.empty() && !speedSettings.empty()) {
    Light(startingPosition);
    int waited = 0;
    // These ticks use the first phase's speed and are counted, as Setup has planned the run from
    // startingPosition and knows nothing of them.
    for (; endingPosition < 0; ++waited) co_await Seconds(Tick(speedSettings.front()));
    CorrectForWaiting(waited);
    for (size_t i = 0; i < speedSettings.size(); ++i) {
      for (int tick = 0; tick < speedSettings[i].Count; ++tick) co_await Seconds(Tick(speedSettings[i]));
    }
  }
  Finish();
}

void BZB7BonusPresentation::Slam() {
  // Chase has to be stopped first, or it would go on ticking and call Finish a second time.
  StopRoutines();
  Finish();
}

void BZB7BonusPresentation::Finish() {
  isPlaying = false;
  Light(endingPosition);
  SetButton(BZB7ButtonStates::NA);
  // Raised last, so that listeners find the light on its stop, the button off and isPlaying
  // cleared.
  onPresentationComplete();
}

}  // namespace Games::BZB7
