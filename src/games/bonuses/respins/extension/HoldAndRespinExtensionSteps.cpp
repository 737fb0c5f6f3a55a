/*
 * Steps and conditions for flows: a prompt arrow, a coin meter, a meter of the turns left,
 * questions about cells, and the showing of jackpots. A step works in Perform and reports with
 * Finish, either at once or later from a routine or callback. What they need to know of the cells
 * they read from the HoldAndRespinDataForwarder. Two things are remembered in between: the running
 * total that the coin meters share, and the number of turns noted when the first reel starts.
 * Jackpot steps raise events on the blueprint, while the presentation listens to those of the
 * builder.
 */
#include "HoldAndRespinExtensionSteps.h"

#include "games/core/media/animation/AnimationExtensions.h"
#include "platform/Log.h"

namespace Games::Shared {

using namespace AnimationExtensions;

static const Registered<HoldAndRespinPromptArrowDelay> registeredHoldAndRespinPromptArrowDelay;
static const Registered<DelayedIncrementCustomMeter> registeredDelayedIncrementCustomMeter;
static const Registered<GamesRemainingMeterHandler> registeredGamesRemainingMeterHandler;
static const Registered<DelayedUpdateGamesRemainingMeter> registeredDelayedUpdateGamesRemainingMeter;
static const Registered<HRGamesRemainingCondition> registeredHRGamesRemainingCondition;
static const Registered<HRSymbolHasProgressiveCondition> registeredHRSymbolHasProgressiveCondition;
static const Registered<HRSymbolOnReelCondition> registeredHRSymbolOnReelCondition;
static const Registered<HoldAndRespinProgressivePresentationEvents>
    registeredHoldAndRespinProgressivePresentationEvents;
static const Registered<HoldAndRespinProgressivePresentation> registeredHoldAndRespinProgressivePresentation;

// The arrow at the spin button

void HoldAndRespinPromptArrowDelay::Perform() {
  // Without an intro there is nothing to point with, so the flow goes on at once.
  if (!introDelay) return Finish();
  introDelay->PerformDelayAction({this, &HoldAndRespinPromptArrowDelay::IntroFinished});
}

void HoldAndRespinPromptArrowDelay::IntroFinished(IDelayElement&) {
  if (!idleDelay) return Finish();
  // No callback is given, so the end of the idle part finishes nothing: the step stays open until
  // InterruptReset.
  idleDelay->PerformDelayAction({});
}

void HoldAndRespinPromptArrowDelay::InterruptReset(bool callDelayFinished) {
  introDelay->InterruptReset(false);  // else it would end later, and point again
  idleDelay->InterruptReset(callDelayFinished);
  // The outro runs on by itself; the reset of the step below doesn't wait for it.
  outroDelay->PerformDelayAction({});
  Step::InterruptReset(callDelayFinished);
}

// Coins that are counted

void DelayedIncrementCustomMeter::Describe(Fields& fields) {
  fields(NAMED(rollupMeter, dataForwarder, symbolIndex, rollupDuration, progressiveRollupDuration, snapRollup,
               perserveProgressiveRollupDuration, customRollupAmountForwarder, customRollupAmountName));
}

void DelayedIncrementCustomMeter::Write(const std::string& text) {
  if (rollupMeter) rollupMeter->text = text;
}

// Moves the shared total along with the text, so the next meter counts on from the number last
// shown.
void DelayedIncrementCustomMeter::Show(std::int64_t coins) {
  currentMeterValue = coins;
  Write(FormatNumber(coins, "n0"));
}

// Clears its own label, but the total of all meters of this kind: whichever counts next begins at
// 0.
void DelayedIncrementCustomMeter::Cleanup() {
  currentMeterValue = 0;
  Write("");
}

void DelayedIncrementCustomMeter::Perform() {
  // A custom amount is a total to arrive at, not something to add. A missing value counts as 0.
  if (customRollupAmountForwarder) {
    const ForwarderData& data = customRollupAmountForwarder->LastData();
    return CountTo(data.FetchData<std::int64_t>(customRollupAmountName).value_or(0), progressiveRollupDuration);
  }
  const std::vector<std::int64_t> values =
      dataForwarder ? dataForwarder->GetSymbolValues() : std::vector<std::int64_t>();
  // A cell that has no value leaves both the total and the label as they are.
  if (symbolIndex < 0 || symbolIndex >= static_cast<int>(values.size())) return Finish();
  const bool isJackpot = dataForwarder->GetProgressiveLevel(symbolIndex) >= 1;
  // With a total of 500 and a cell worth 200 it counts to 700, for 1.5 seconds by default, or 2.5
  // if the cell holds a jackpot.
  CountTo(currentMeterValue + values[symbolIndex], isJackpot ? progressiveRollupDuration : rollupDuration);
}

// On both ways the total ends at the same number and the step finishes; they differ in whether the
// counting is seen.
void DelayedIncrementCustomMeter::CountTo(std::int64_t end, float duration) {
  if (Owner().ActiveInScene()) {
    StartRoutine(Rollup(end, duration));
  } else {  // no time passes there
    Show(end);
    Finish();
  }
}

Routine DelayedIncrementCustomMeter::Rollup(std::int64_t end, float duration) {
  const std::int64_t delta = end - currentMeterValue;
  std::int64_t amount = currentMeterValue;
  // With snapRollup, or a duration of 0, the loop is skipped, so nothing is divided by 0 below.
  for (float elapsed = 0; !snapRollup && elapsed < duration;) {
    elapsed += Clock::FrameTime();
    // Fractions of a coin are cut off in each frame. 100 coins in 1.5 seconds, with frames of
    // 0.25, give 16 a frame: six frames reach 96, and Show(end) brings the last 4.
    amount += static_cast<std::int64_t>(static_cast<double>(delta) * Clock::FrameTime() / duration);
    // Also leaves in the first frame if there is nothing to add, or if the end lies below the
    // present total.
    if (amount >= end) break;
    Show(amount);
    co_await NextFrame();
  }
  Show(end);
  // Jackpots are told by their duration, not by the cell. A custom amount is given the same
  // duration, so it waits here too.
  const bool takesItsTime = snapRollup && perserveProgressiveRollupDuration && duration == progressiveRollupDuration;
  if (takesItsTime) co_await Seconds(duration);
  Finish();
}

// Turns that are left

void GamesRemainingMeterHandler::Describe(Fields& fields) {
  fields(NAMED(dataForwarder, reelContainer, remainingSpinsResetValue, gamesRemainingAnimations, gamesRemainingText));
}

void GamesRemainingMeterHandler::OnEnabled() {
  if (reelContainer) reelContainer->FirstReelStarted.AddUnique(this, &GamesRemainingMeterHandler::FirstReelStarted);
}

void GamesRemainingMeterHandler::OnDisabled() {
  if (reelContainer) reelContainer->FirstReelStarted.Remove(this, &GamesRemainingMeterHandler::FirstReelStarted);
}

using GamesRemainingAnimation = GamesRemainingMeterHandler::GamesRemainingAnimation;

static const GamesRemainingAnimation* FirstOf(const std::vector<GamesRemainingAnimation>& animations, auto&& fits) {
  const auto found = std::ranges::find_if(animations, fits);
  return found == animations.end() ? nullptr : &*found;
}

void GamesRemainingMeterHandler::Write(int left) const {
  const std::string number = std::to_string(std::max(left, 0));
  // The text is replaced in any case; the comparison with the old one only decides whether the
  // label's clip plays. Writing the same number twice plays it once.
  if (!gamesRemainingText || std::exchange(gamesRemainingText->text, number) == number) return;
  if (ClipPlayer* const clips = gamesRemainingText->Get<ClipPlayer>()) clips->Play();
}

// Shows the number one below what the forwarder says: at 3 it writes 2 and looks for the clip that
// leads from 3 to 2.
void GamesRemainingMeterHandler::DecrementMeter(const Event<>& callback) {
  const int left = dataForwarder->RemainingSpins();
  Write(left - 1);
  Animate(
      FirstOf(gamesRemainingAnimations,
              [&](const auto& each) { return each.previousGamesRemaining == left && each.gamesRemaining == left - 1; }),
      callback);
}

// Shows what the forwarder says now. If it said 3 when the first reel started, 2 was noted as the
// previous number; if it says 3 again, the clip from 2 to 3 plays.
void GamesRemainingMeterHandler::IncrementMeter(const Event<>& callback) {
  const int left = dataForwarder->RemainingSpins();
  Write(left);
  // Numbers in between get no clip here, and the caller goes on at once.
  if (left != 0 && left != remainingSpinsResetValue) return callback();
  Animate(FirstOf(gamesRemainingAnimations,
                  [&](const auto& each) {
                    return each.previousGamesRemaining == previousGamesRemaining && each.gamesRemaining == left;
                  }),
          callback);
}

// The callback is called on each way out, with or without a clip, since a step may be waiting for
// it to finish.
void GamesRemainingMeterHandler::Animate(const GamesRemainingAnimation* transition, const Event<>& callback) {
  if (!transition) return callback();
  // Bound by position, so the order of the fields in the struct matters.
  const auto& [from, to, component, clip] = *transition;
  if (!component || !clip) {
    const auto exists = [](bool yes) { return yes ? "True" : "False"; };
    Platform::Log::Error(std::string("Hold and Respin - Null reference. anim -True anim.animationComponent - ") +
                         exists(bool(component)) + " anim.animationClip - " + exists(bool(clip)) +
                         " previousGamesRemaining - " + std::to_string(previousGamesRemaining) +
                         " dataForwarder.RemainingSpins - " + std::to_string(dataForwarder->RemainingSpins()));
    return callback();
  }
  // Even if the clip can't be played, the callback below still comes after the clip's length.
  if (EnsureClip(component, clip)) component->Play(clip->name);
  if (!callback) return;
  if (!Owner().ActiveInScene()) return callback();  // no time passes there
  StartRoutine(TellAfter(clip->length, callback));
}

Routine GamesRemainingMeterHandler::TellAfter(float seconds, Event<> callback) {
  co_await Seconds(seconds);
  callback();
}

void GamesRemainingMeterHandler::SnapMeter(const GamesRemainingAnimation& transition) {
  if (!EnsureClip(transition.animationComponent, transition.animationClip)) return;
  SampleAnimationWithoutPlaying(transition.animationComponent, transition.animationClip);
}

void GamesRemainingMeterHandler::PowerHit() {
  Write(dataForwarder->RemainingSpins());
  // Two poses, one over the other: first that of a clip that ends at 3, then that of one that ends
  // at the present number. The order matters, as the later pose must win. Where a clip starts from
  // is not asked, so the first in the list with that end is taken.
  for (const int left : {3, dataForwarder->RemainingSpins()}) {
    const auto* const transition =
        FirstOf(gamesRemainingAnimations, [&](const auto& each) { return each.gamesRemaining == left; });
    if (transition) SnapMeter(*transition);
  }
}

void GamesRemainingMeterHandler::Perform() {
  PowerHit();
  Finish();
}

void DelayedUpdateGamesRemainingMeter::Perform() {
  // An increment holds up the flow until its clip is over; a decrement runs alongside the steps
  // that follow.
  if (meterHandler && action == MeterAction::Increment) {
    return meterHandler->IncrementMeter({this, [this] { Finish(); }});
  }
  if (meterHandler) meterHandler->DecrementMeter({});
  Finish();
}

// Questions

void HRGamesRemainingCondition::OnEnabled() {
  if (dataForwarder) dataForwarder->DataReceivedEvent.AddUnique(this, &HRGamesRemainingCondition::DataReceived);
}

void HRGamesRemainingCondition::OnDisabled() {
  if (dataForwarder) dataForwarder->DataReceivedEvent.Remove(this, &HRGamesRemainingCondition::DataReceived);
}

bool HRSymbolCondition::Passes() const {
  const bool now = dataForwarder && IsSo();
  // The new answer is stored before the event goes out, so a listener that asks again and gets the
  // same answer sets off no second event. Changes are noticed when somebody asks, not when data
  // arrives.
  if (std::exchange(passes, now) != now) ConditionChangedEvent(now);
  return now;
}

bool HRSymbolHasProgressiveCondition::IsSo() const {
  const int level = dataForwarder->GetProgressiveLevel(reelIndexToCheck);
  // A level of -1 means no jackpot in the cell, while -1 in progLevelToCheck accepts any. A cell
  // of level 2 passes for -1 and 2, but not for 1.
  return level != -1 && (progLevelToCheck == -1 || level == progLevelToCheck);
}

// Jackpots

void HoldAndRespinProgressivePresentationEvents::Perform() {
  int level = progressiveLevelOverride;
  // An override from 1 on wins over the cell. If neither gives a level of at least 1, no event is
  // raised and the flow just goes on.
  if (level < 1 && dataForwarder) level = dataForwarder->GetProgressiveLevel(reelIndex);
  if (level >= 1 && blueprint) {
    (startPresentation ? blueprint->ProgressivePresentationStarted : blueprint->ProgressivePresentationEnded)(level);
  }
  Finish();
}

void HoldAndRespinProgressivePresentation::OnEnabled() {
  if (!dynamicExtensionBuilder) return;
  dynamicExtensionBuilder->ProgressivePresentationStarted.AddUnique(this,
                                                                    &HoldAndRespinProgressivePresentation::Started);
  dynamicExtensionBuilder->ProgressivePresentationEnded.AddUnique(this, &HoldAndRespinProgressivePresentation::Ended);
}

void HoldAndRespinProgressivePresentation::OnDisabled() {
  if (!dynamicExtensionBuilder) return;
  dynamicExtensionBuilder->ProgressivePresentationStarted.Remove(this, &HoldAndRespinProgressivePresentation::Started);
  dynamicExtensionBuilder->ProgressivePresentationEnded.Remove(this, &HoldAndRespinProgressivePresentation::Ended);
}

// The first element of that level, or null. A level without an element lights up nothing.
const HoldAndRespinProgressivePresentation::ProgressivePresentation* HoldAndRespinProgressivePresentation::ElementFor(
    int level) const {
  const auto found = std::ranges::find(presentationElements, level, &ProgressivePresentation::progLevel);
  return found == presentationElements.end() ? nullptr : &*found;
}

void HoldAndRespinProgressivePresentation::Started(int level) {
  const auto* const element = ElementFor(level);
  if (element && EnsureClip(element->animationComponent, element->animationClip)) {
    element->animationComponent->Play(element->animationClip->name);
  }
}

void HoldAndRespinProgressivePresentation::Ended(int level) {
  const auto* const element = ElementFor(level);
  if (element && EnsureClip(element->animationComponent, element->animationClip)) {
    // Sets the pose of the clip without running it, so the display doesn't light up again at the
    // end.
    SampleAnimationWithoutPlaying(element->animationComponent, element->animationClip);
  }
}

}  // namespace Games::Shared
