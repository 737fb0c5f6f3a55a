/*
 * Brings the value of each ring down to a meter and shows what they come to. The falling numbers
 * pulse and drop as labels, and UpdateMeterValue then writes the result after that ring. For the
 * Build type the rings give the ones, tens and hundreds of a text that replaces dashes; for other
 * types a number rolls up. ActivateWinMeter should come first, as it finds the meter size by which
 * the drop and resize clips are chosen.
 */
#include "QVXWinMeter.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::SharedBonuses::QVX {

using AnimationExtensions::EnsureClip;
using AnimationExtensions::SampleAnimationWithoutPlaying;

static const Registered<QVXDropNumbers> registeredQVXDropNumbers;
static const Registered<QVXRollupMeter> registeredQVXRollupMeter;
static const Registered<QVXWinMeterGlow> registeredQVXWinMeterGlow;
static const Registered<QVXWinMeterController> registeredQVXWinMeterController;

static constexpr WheelRingValues rings[] = {WheelRingValues::OuterWheelRing, WheelRingValues::MiddleWheelRing,
                                            WheelRingValues::InnerWheelRing};

// The falling numbers

void QVXDropNumbers::Describe(Fields& fields) {
  fields(NAMED(wheel, qvxParametersForwarder));
  // The order here must be that of WheelRingValues, because the other methods use the ring as an
  // index into numbers.
  auto& [inner, middle, outer] = numbers;
  // The names in the string pair up in order with the arguments after it, so a change to one list
  // needs the same change in the other.
  fields(
      "innerValue, innerValueDropAnimationBuild3, innerValueDropAnimationBuild4, innerValueDropAnimationAdd3, "
      "innerValueDropAnimationAdd4, innerValuePulseAnimation",
      inner.text, inner.dropBuild3, inner.dropBuild4, inner.dropAdd3, inner.dropAdd4, inner.pulse);
  fields(
      "middleValue, middleValueDropAnimationBuild3, middleValueDropAnimationBuild4, middleValueDropAnimationAdd3, "
      "middleValueDropAnimationAdd4, middleValuePulseAnimation",
      middle.text, middle.dropBuild3, middle.dropBuild4, middle.dropAdd3, middle.dropAdd4, middle.pulse);
  fields(
      "outerValue, outerValueDropAnimationBuild3, outerValueDropAnimationBuild4, outerValueDropAnimationAdd3, "
      "outerValueDropAnimationAdd4, outerValuePulseAnimation",
      outer.text, outer.dropBuild3, outer.dropBuild4, outer.dropAdd3, outer.dropAdd4, outer.pulse);
}

void QVXDropNumbers::OnStarted() {
  for (const WheelRingValues ring : rings) {
    const Ref<Label>& text = numbers[static_cast<size_t>(ring)].text;
    // Play and Deactivate both rely on this component, and DeactivateAll below already uses it.
    if (!text->Get<ClipPlayer>())
      throw std::logic_error(text->Owner().name + " must have an Animation component to function properly.");
  }
  DeactivateAll();
}

void QVXDropNumbers::Activate(WheelRingValues ring) {
  const IQVXParameters& parameters = qvxParametersForwarder->CurrentData();
  const Number& number = numbers[static_cast<size_t>(ring)];
  const int stop = parameters[ring].StopIndex;
  // A negative stop means that there is none yet. It must not reach the cast, which would turn it
  // into a huge index.
  number.text->text = stop < 0 ? "" : parameters.TextOf(ring, static_cast<size_t>(stop));
  number.text->Owner().SetActive(true);
}

void QVXDropNumbers::Deactivate(WheelRingValues ring) {
  const Number& number = numbers[static_cast<size_t>(ring)];
  // A drop leaves the label wherever its clip ended, so it is wound back to the start of a clip
  // before it is hidden.
  SampleAnimationWithoutPlaying(number.text->Get<ClipPlayer>(), number.dropBuild3, 0);
  number.text->Owner().SetActive(false);
}

void QVXDropNumbers::DeactivateAll() {
  // The routines end first, so that none is left to act on a label after it is hidden.
  StopRoutines();
  for (const WheelRingValues ring : rings) Deactivate(ring);
}

Ref<Clip> QVXDropNumbers::DropClip(WheelRingValues ring) const {
  const Number& number = numbers[static_cast<size_t>(ring)];
  const bool builds = qvxParametersForwarder->CurrentData().WheelType == WheelType::Build;
  // A type other than Build takes the Add clips, and a size other than 3 takes those for 4.
  return builds           ? meterSize == 3 ? number.dropBuild3 : number.dropBuild4
         : meterSize == 3 ? number.dropAdd3
                          : number.dropAdd4;
}

float QVXDropNumbers::PlayPulseAnimation(WheelRingValues ring) {
  Number& number = numbers[static_cast<size_t>(ring)];
  // The handle is kept so that a drop can cut the pulse short. The length is returned for the
  // caller to wait by, and is 0 without a clip.
  number.showing = StartRoutine(Pulse(ring));
  return number.pulse ? number.pulse->length : 0;
}

float QVXDropNumbers::PlayDropAnimation(WheelRingValues ring) {
  const Ref<Clip> clip = DropClip(ring);
  RoutineHandle& showing = numbers[static_cast<size_t>(ring)].showing;
  showing.Stop();  // it may be in its last frame
  // A pulse that was cut short has not brought the value back to the ring, so this does it.
  wheel->SetWheelSegmentValueActive(true, ring);
  showing = StartRoutine(Play(ring, clip));
  return clip ? clip->length : 0;
}

// The value leaves the ring for as long.
Routine QVXDropNumbers::Pulse(WheelRingValues ring) {
  wheel->SetWheelSegmentValueActive(false, ring);
  co_await Play(ring, numbers[static_cast<size_t>(ring)].pulse);
  wheel->SetWheelSegmentValueActive(true, ring);
}

Routine QVXDropNumbers::Play(WheelRingValues ring, Ref<Clip> clip) {
  Activate(ring);
  const auto player = numbers[static_cast<size_t>(ring)].text->Get<ClipPlayer>();
  // Without a clip to play there is no wait, and the label goes away again at once.
  if (EnsureClip(player, clip)) {
    player->Play(clip->name);
    co_await Seconds(clip->length);
  }
  Deactivate(ring);
}

// The sum

void QVXRollupMeter::Describe(Fields& fields) {
  TextRollupMeter::Describe(fields);
  fields(NAMED(rollupSettings));
}

float QVXRollupMeter::RollupToChangedValue() { return RollupToChangedValue(GetRollupDuration(DeltaRollup())); }

float QVXRollupMeter::GetRollupDuration(std::int64_t rollupAmount) const {
  const RollupSetting* narrowest = nullptr;
  for (const RollupSetting& each : rollupSettings) {
    // The narrowest range that still holds the amount wins, in whatever order they are listed.
    // With ranges of 10, 50 and 100, an amount of 30 takes the one of 50, while 200 fits none and
    // takes rollupTime. Of two equal ranges the first is used.
    if (each.range >= rollupAmount && (!narrowest || each.range < narrowest->range)) narrowest = &each;
  }
  return narrowest ? narrowest->duration : rollupTime;
}

// The light

void QVXWinMeterGlow::Describe(Fields& fields) {
  fields("staticOnMono, stageOneMono, stageTwoMono, stageThreeMono, resetMono", staticOnAnimation, stageOneAnimation,
         stageTwoAnimation, stageThreeAnimation, resetAnimation);
}

void QVXWinMeterGlow::ActivateStage(WheelRingValues ring) {
  // Indexed by ring, so the inner ring lights stage one and the outer stage three.
  const DelayObject stages[] = {stageOneAnimation, stageTwoAnimation, stageThreeAnimation};
  stages[static_cast<size_t>(ring)]->PerformDelayAction({});
}

void QVXWinMeterGlow::DeactivateMeterGlow() {
  if (Running()) resetAnimation->PerformDelayAction({});
}

// The places of the digits

// 10 still counts as one.
static int SizeFor(std::int64_t value) {
  int size = 1;
  for (; value > 10; value /= 10) ++size;
  return size;
}

void QVXWinMeterController::MeterResizeAnimations::Reset(int startingSize) {
  EnableAllDashes(false);
  currentSize = startingSize;
  // The first frame of a clip that shrinks the meter shows it at full width, so that frame sets
  // the starting size. At 4 either clip would do, and the one to 3 is preferred if it is there.
  // Other sizes have no clip.
  const Ref<Clip> clip = startingSize == 3   ? resize3To2
                         : startingSize != 4 ? nullptr
                         : resize4To3        ? resize4To3
                                             : resize4To2;
  if (EnsureClip(animationComponent, clip)) SampleAnimationWithoutPlaying(animationComponent, clip, 0);
}

float QVXWinMeterController::MeterResizeAnimations::Resize(std::int64_t value) {
  // The meter only ever narrows: from 4 places, a value of 45 needs 2 and plays resize4To2. Where
  // no clip fits, the result is 0 and there is nothing to wait for.
  const int size = SizeFor(value);
  const Ref<Clip> clip = currentSize == 4 && size == 3   ? resize4To3
                         : currentSize == 4 && size == 2 ? resize4To2
                         : currentSize == 3 && size == 2 ? resize3To2
                                                         : nullptr;
  if (!EnsureClip(animationComponent, clip)) return 0;
  animationComponent->Owner().SetActive(true);
  animationComponent->Play(clip->name);
  return clip->length;
}

void QVXWinMeterController::MeterResizeAnimations::EnableAllDashes(bool enable) {
  // Dashes beyond the current size are switched off even when the others are switched on.
  for (int i = 0; i < std::ssize(buildMeterDashes); ++i)
    buildMeterDashes[static_cast<size_t>(i)]->Owner().SetActive(enable && i < currentSize);
}

void QVXWinMeterController::MeterResizeAnimations::EnableDigitDash(int digit, bool enable) {
  // Digits count from 1 at the ones, against the order of the list. In a meter of 3, digit 1 is at
  // index 2 and digit 3 at index 0. Digits that fall outside the list are ignored.
  const int place = currentSize - digit;
  if (place >= 0 && place < std::ssize(buildMeterDashes))
    buildMeterDashes[static_cast<size_t>(place)]->Owner().SetActive(enable);
}

// The meter

void QVXWinMeterController::Describe(Fields& fields) {
  fields(NAMED(dropNumbers, meterBackground, winMeterResize, meterValueScaleAnimation, rollupMeter, buildValueTextField,
               winMeterGlow, betInfoForwarder, qvxParametersForwarder));
}

void QVXWinMeterController::OnCreated() {
  if (betInfoForwarder)
    betInfoForwarder->ForwardBetInfo.Add(this, &QVXWinMeterController::BetInfoForwarder_ForwardBetInfo);
}

std::int64_t QVXWinMeterController::FinalMeterValue() const {
  // The meter counts in units of creditsPerLine: a win of 1500 at 50 shows as 30, and a remainder
  // is dropped. Until creditsPerLine is positive the result is 0, which also avoids a division by
  // zero.
  return creditsPerLine > 0 ? Parameters().TotalBonusWin / creditsPerLine : 0;
}

void QVXWinMeterController::ShowFaces(bool rollup, bool build) {
  rollupMeter->Owner().SetActive(rollup);
  // Both faces are emptied, shown or not, so that an old sum does not come back with them.
  rollupMeter->SetValue(0);
  buildValueTextField->Owner().SetActive(build);
  buildValueTextField->text.clear();
}

// Wide enough for all that the rings may bring.
std::int64_t QVXWinMeterController::LargestValue() const {
  const IQVXParameters& parameters = Parameters();
  std::int64_t best[3] = {}, times = 0;
  for (const WheelRingValues ring : rings) {
    const auto& values = parameters[ring].Values;
    for (size_t i = 0; i < values.size(); ++i) {
      // Multipliers of the outer ring are kept apart, because they are not added to the sum. The
      // evaluation types are read for that ring alone and need an entry for each of its values.
      const bool multiplies = ring == WheelRingValues::OuterWheelRing &&
                              parameters.OuterWheelSegmentEvaluationTypes.at(i) == SegmentEvaluationType::Multiply;
      std::int64_t& most = multiplies ? times : best[static_cast<size_t>(ring)];
      most = std::max(most, values[i]);
    }
  }
  const auto [inner, middle, outer] = best;
  // Best digits of 9, 9 and 9 give 999 here. For the other types, 50, 40 and 30 with a best
  // multiplier of 5 give the greater of 120 and 450.
  if (Builds()) return inner + 10 * middle + 100 * outer;
  return std::max(inner + middle + outer, times * (inner + middle));
}

void QVXWinMeterController::ActivateWinMeter() {
  // Without values the size cannot be worked out, and the earlier one stays.
  if (!Parameters()[WheelRingValues::InnerWheelRing].Values.empty()) {
    winMeterResize.Reset(SizeFor(LargestValue()));
    // The falling numbers must know the same size, or they would choose clips for another width.
    dropNumbers->meterSize = winMeterResize.currentSize;
  }
  // For Build neither face is shown yet. The dashes stand there until UpdateMeterValue brings the
  // first digit.
  ShowFaces(!Builds(), false);
  meterBackground->SetActive(true);  // the glow is a part of it
  if (Builds()) {
    winMeterResize.EnableAllDashes(true);
  } else {
    winMeterGlow->ActivateStaticOn();
  }
}

void QVXWinMeterController::DeactivateWinMeter() {
  ShowFaces(false, false);
  winMeterResize.EnableAllDashes(false);
  meterBackground->SetActive(false);
  winMeterGlow->DeactivateMeterGlow();
}

float QVXWinMeterController::ResizeMeterDown() { return Builds() ? winMeterResize.Resize(FinalMeterValue()) : 0; }

std::int64_t QVXWinMeterController::ValueAfter(WheelRingValues ring) const {
  const IQVXParameters& parameters = Parameters();
  const std::int64_t inner = parameters.ValueOf(WheelRingValues::InnerWheelRing);
  if (ring == WheelRingValues::InnerWheelRing) return inner;
  // The last figure comes from the total win and not from the rings, so the meter ends on what the
  // win says.
  if (ring == WheelRingValues::OuterWheelRing) return FinalMeterValue();
  // An inner 5 and a middle 3 make 35 for Build and 8 otherwise.
  return inner + (Builds() ? 10 : 1) * parameters.ValueOf(WheelRingValues::MiddleWheelRing);
}

void QVXWinMeterController::UpdateMeterValue(WheelRingValues ring) {
  if (Builds()) {
    PlayAudio(AudioType::BuildMeterScaleUp);
    winMeterResize.EnableDigitDash(static_cast<int>(ring) + 1, false);
    // A meter of 4 places has one more dash than there are rings, so the last ring clears whatever
    // is left.
    if (ring == WheelRingValues::OuterWheelRing) winMeterResize.EnableAllDashes(false);
    buildValueTextField->Owner().SetActive(true);
    buildValueTextField->text = std::to_string(ValueAfter(ring));
    winMeterGlow->ActivateStage(ring);
  } else {
    // The new value must be set first, since the length of the rollup depends on how far it has to
    // go.
    rollupMeter->ChangeValue(ValueAfter(ring));
    rollupMeter->RollupToChangedValue();
    const bool multiplies = dropNumbers->TextOf(ring).find('x') != std::string::npos;
    PlayAudio(multiplies ? AudioType::MeterPulse : AudioType::MeterRollup);
  }
  if (meterValueScaleAnimation) meterValueScaleAnimation->Play();
}

void QVXWinMeterController::Update() {
  // The exchange stores the new state before the second test reads it, so this goes on only in the
  // frame in which a rollup ends. For rolling, rolling, still, still that is the third frame.
  if (!std::exchange(rollingUpLastFrame, RollingUp()) || rollingUpLastFrame || !AudioPlayer) return;
  // Which of the two sounds was started is not remembered, so both are faded.
  for (const AudioType type : {AudioType::MeterRollup, AudioType::MeterPulse}) AudioPlayer->FadeAudio(type, 0.5f);
}

}  // namespace Games::SharedBonuses::QVX
