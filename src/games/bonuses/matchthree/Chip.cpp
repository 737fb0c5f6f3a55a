/*
 * Moves a chip between large and small, lit and dim, and tells callers when a change is over. A
 * request goes to an override component first, if there is one. If that declines, the chip chooses
 * a flow by IsShrunk and JackpotAvailable and hands it to its OneStepAtATime, which ends the step
 * before it, so that flows played there don't overlap. OnSpawn sets the state by which the later
 * calls choose, and OnRemoval and OnDisabled answer whoever still waits.
 */
#include "Chip.h"

namespace Games::Shared {

static const Registered<Match3OverlayChip> registeredMatch3OverlayChip;

// Its steps

void OneStepAtATime::Play(const DelayObject& next, const DelayCallback& done) {
  // The former step ends first, so that its caller is answered before waiting is overwritten. Both
  // fields are set before the flow starts, because it may finish within that call.
  End();
  current = next;
  waiting = done;
  next->PerformDelayAction({this, &OneStepAtATime::StepFinished});
}

void OneStepAtATime::Snap(const DelayObject& next) {
  End();
  next->InterruptReset(false);
}

void OneStepAtATime::End() {
  // current is emptied before the interruption, so that a call back into End finds no step to
  // interrupt a second time.
  if (const DelayObject step = std::exchange(current, {})) step->InterruptReset(false);
  waiting.Take()(NoDelay::Instance());
}

void OneStepAtATime::StepFinished(IDelayElement&) {
  // Cleared before the answer, since the caller may start the next step from there; clearing
  // afterwards would lose track of that one.
  current = {};
  waiting.Take()(NoDelay::Instance());
}

// The chip

void Match3OverlayChip::Describe(Fields& fields) {
  Overlay::Describe(fields);
  fields(NAMED(jackpotAvailability, shrinkDelay, growDelay, growDimDelay, dimDelay, litDelay, shrinkDimDelay,
               reelLayerDelay, fadeInDelay, fadeOutDelay, fadeInSmallDelay, fadeOutSmallDelay));
}

void Match3OverlayChip::OnSpawn(SceneObject& symbol, const std::string& overlayName, bool instant, bool slammed) {
  IsShrunk = false;
  if (jackpotAvailability) {
    jackpotAvailability->ConditionChangedEvent.AddUnique(this, &Match3OverlayChip::AvailabilityHandler);
  }
  // The override looks at the symbol before the availability is applied, because LightOverlay and
  // DimOverlay already depend on what it found.
  if (const auto other = Override()) other->OnSpawn(*this, symbol);
  AvailabilityHandler(JackpotAvailable());  // before the chip arrives: it would stop that
  Overlay::OnSpawn(symbol, overlayName, instant, slammed);
}

void Match3OverlayChip::OnRemoval(bool instant) {
  if (jackpotAvailability) {
    jackpotAvailability->ConditionChangedEvent.Remove(this, &Match3OverlayChip::AvailabilityHandler);
  }
  steps->End();
  IsShrunk = false;
  Overlay::OnRemoval(instant);
}

void Match3OverlayChip::OnDisabled() {
  IsShrunk = false;
  steps->End();  // nobody waits for what isn't seen
  Overlay::OnDisabled();
}

void Match3OverlayChip::ShrinkChip(const DelayCallback& shrinkFinished) {
  // IsShrunk changes when the move begins, not when it ends. A second call during the move is
  // therefore answered at once, while the first still runs.
  if (std::exchange(IsShrunk, true)) return shrinkFinished(NoDelay::Instance());
  const auto other = Override();
  if (other && other->ShrinkChip(shrinkFinished, *this)) return;
  steps->Play(JackpotAvailable() ? shrinkDelay : shrinkDimDelay, shrinkFinished);
}

void Match3OverlayChip::GrowChip(const DelayCallback& growFinished) {
  if (!std::exchange(IsShrunk, false)) return growFinished(NoDelay::Instance());
  const auto other = Override();
  if (other && other->GrowChip(growFinished, *this)) return;
  steps->Play(JackpotAvailable() ? growDelay : growDimDelay, growFinished);
}

void Match3OverlayChip::Fade(const DelayObject& full, const DelayObject& small, const DelayCallback& done, bool snap) {
  // A snapped fade doesn't call done, so a caller that has to wait must not snap.
  const DelayObject& fade = IsShrunk ? small : full;
  snap ? steps->Snap(fade) : steps->Play(fade, done);
}

void Match3OverlayChip::LayerChip() {
  steps->End();
  reelLayerDelay->PerformDelayAction({});
}

void Match3OverlayChip::LayerChipWin() { steps->Snap(JackpotAvailable() ? growDelay : growDimDelay); }

void Match3OverlayChip::LightChip() {
  const auto other = Override();
  // A small chip is lit by jumping to the end of shrinkDelay, as litDelay is for the large one;
  // IsShrunk itself stays as it is.
  if (!other || !other->LightOverlay(*this, IsShrunk)) steps->Snap(IsShrunk ? shrinkDelay : litDelay);
}

void Match3OverlayChip::DimChip() {
  const auto other = Override();
  if (!other || !other->DimOverlay(*this, IsShrunk)) steps->Snap(IsShrunk ? shrinkDimDelay : dimDelay);
}

void Match3OverlayChip::ResetChip() {
  IsShrunk = false;
  steps->Snap(onSpawnInstantFlow);
}

// On a symbol that multiplies

void Match3MultiplierOverride::Describe(Fields& fields) {
  fields(NAMED(multiplierShrinkFlow, multiplierGrowFlow, multiplierShrinkDimFlow, multiplierGrowDimFlow));
}

bool Match3MultiplierOverride::Play(const DelayObject& flow, const DelayCallback& done) {
  if (!isMultiplierSymbol) return false;
  // Ends the override's own flow even where no other follows, because the chip then plays its own.
  // Without a multiplierShrinkDimFlow, for example, this returns false and a dim chip uses
  // shrinkDimDelay.
  steps->End();
  if (flow) steps->Play(flow, done);
  return bool(flow);
}

bool Match3MultiplierOverride::Snap(const DelayObject& flow) {
  if (!isMultiplierSymbol) return false;
  steps->End();
  if (flow) steps->Snap(flow);
  return bool(flow);
}

bool Match3MultiplierOverride::ShrinkChip(const DelayCallback& shrinkFinished, Match3OverlayChip& overlay) {
  return Play(overlay.JackpotAvailable() ? multiplierShrinkFlow : multiplierShrinkDimFlow, shrinkFinished);
}

bool Match3MultiplierOverride::GrowChip(const DelayCallback& growFinished, Match3OverlayChip& overlay) {
  return Play(overlay.JackpotAvailable() ? multiplierGrowFlow : multiplierGrowDimFlow, growFinished);
}

bool Match3MultiplierOverride::LightOverlay(Match3OverlayChip&, bool isShrunk) {
  return Snap(isShrunk ? multiplierShrinkFlow : multiplierGrowFlow);
}

bool Match3MultiplierOverride::DimOverlay(Match3OverlayChip&, bool isShrunk) {
  return Snap(isShrunk ? multiplierShrinkDimFlow : multiplierGrowDimFlow);
}

}  // namespace Games::Shared
