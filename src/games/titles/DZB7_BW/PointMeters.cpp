/*
 * Carries a point from each bonus symbol to the clock and lets the meters count along. Data sets
 * the counts to how they stood before the spin; SetOff prepares the PointFlight, which moves,
 * scales and fades the flying object frame by frame, and Arrive adds the point. Rest puts the
 * points meter at its total without waiting for flights. DelayedSetPointerMeters sets such meters
 * directly, with no flight.
 */
#include "PointMeters.h"

#include "games/core/reels/symbols/Symbol.h"

namespace Games::DZB7_BW {

static const Registered<PointFlight> registeredPointFlight;
static const Registered<AdditionalPointersDelay> registeredAdditionalPointersDelay{
    "Games.DZB7_BW.Shared.Control.Controllers.AdditionalPointersDelay"};
static const Registered<DelayedSetPointerMeters> registeredDelayedSetPointerMeters{
    "Games.DZB7_BW.Shared.Control.Controllers.DelayedSetPointerMeters"};

// A length of 0 must not be divided by: the change then counts as done from time 0 on, and as not
// begun before.
static float Share(float time, float all) { return all > 0 ? std::clamp(time / all, 0.0f, 1.0f) : time >= 0; }

// On the way

Color SymbolFade::At(float time) const {
  return Color::Mix(startColor, finalColor, Share(time - fadeStartTime, fadeLength));
}

float SymbolScales::FlowLength() const {
  float sum = 0;
  for (const SymbolScale& each : symbolScales) sum += each.scaleDuration;
  return sum;
}

glm::vec2 SymbolScales::At(float time, glm::vec2 start) const {
  for (const SymbolScale& each : symbolScales) {
    // Each size starts from the one before it, and time is what is left after the earlier ones.
    // Starting at 1, with a second to 2 and a second to 0.5, 1.5 seconds lie halfway from 2 to
    // 0.5, at 1.25. A size with no duration is taken at once.
    if (time < each.scaleDuration) return glm::mix(start, each.scale, Share(time, each.scaleDuration));
    time -= each.scaleDuration;
    start = each.scale;
  }
  return start;
}

Routine PointFlight::AnimateObject() {
  for (elapsed = 0;; elapsed += Clock::FrameTime()) {
    objectToAnimate->SetWorldPosition(glm::mix(position.start, position.end, Share(elapsed, Duration())));
    objectToAnimate->localScale = glm::vec3(scaleAnimations.At(elapsed, startScale), 1);
    if (sprite) sprite->color = fadeAnimation.At(elapsed);
    // Tested after drawing, so the last pass leaves the object at its end, even with a duration of
    // 0.
    if (elapsed >= Duration()) break;
    co_await NextFrame();
  }
  Finish();
}

// The points

void AdditionalPointersDelay::Describe(Fields& fields) {
  fields(NAMED(reelContainer, wheelPointerData, totalPointsMeter, totalPointersMeter, symbolRendererParentTransform,
               symbolRenderer, finalSymbolLocation, fadeAnimation, scaleAnimations));
  fields("symbolToAnimate", symbolName);
  fields("onAnimationIterationFinishedMono", arrivalFlow);
}

void AdditionalPointersDelay::OnCreated() {
  ListenTo(wheelPointerData, this, &AdditionalPointersDelay::OnWheelPointerDataReceived);
  if (!symbolRendererParentTransform) return;
  pointFlight = &Owner().Add<PointFlight>();
  pointFlight->SetObjectToAnimate(symbolRendererParentTransform);
  pointFlight->animateScale = false;
  pointFlight->sprite = symbolRenderer;
  pointFlight->fadeAnimation = fadeAnimation;
  pointFlight->scaleAnimations = scaleAnimations;
  flight = pointFlight;
  // A sibling of what flies, so finalSymbolLocation is read in the same space and does not move
  // along with the flight.
  destination = &symbolRendererParentTransform->Parent()->AddChild("PointsGoHere");
  destination->localPosition = finalSymbolLocation;
}

void AdditionalPointersDelay::OnWheelPointerDataReceived(const ForwarderData& data) {
  clock.Read(data);
  displayingPoints = clock.PointsBefore();
  displayingPointers = clock.PointersBefore();
}

void AdditionalPointersDelay::SetOff(const Shared::Symbol& symbol) const {
  // Set before the base class takes over, as the first frame of the flight already reads it.
  pointFlight->startScale = symbol.Owner().localScale;
  SymbolFlights::SetOff(symbol);
}

void AdditionalPointersDelay::Arrive(const DelayCallback& done) {
  BonusSymbolAnimationComplete();
  arrivalFlow->PerformDelayAction({});
  done(*this);
}

void AdditionalPointersDelay::BonusSymbolAnimationComplete() {
  const int before = displayingPoints;
  displayingPoints += POINTS_PER_BONUS_SYMBOL;
  if (totalPointsMeter) totalPointsMeter->SetValue(displayingPoints);
  // A pointer is full when the points reach a multiple: at four to a pointer, going from 3 to 4
  // counts one, from 4 to 5 does not. The next line keeps the count within totalPointers.
  const bool isFull = displayingPoints / ClockPoints::POINTS_PER_POINTER > before / ClockPoints::POINTS_PER_POINTER;
  if (!isFull || displayingPointers >= clock.totalPointers) return;
  ++displayingPointers;
  if (totalPointersMeter) totalPointersMeter->SetValue(displayingPointers);
}

void AdditionalPointersDelay::Rest() {
  SymbolFlights::Rest();
  if (totalPointsMeter) totalPointsMeter->SetValue(clock.totalPoints);
  arrivalFlow->InterruptReset(false);
}

// The meters

void DelayedSetPointerMeters::Describe(Fields& fields) {
  fields(NAMED(dataForwarder, pointersMeter, totalPointsMeter, addSpinPointsOnDelay));
}

void DelayedSetPointerMeters::OnDataReceived(const ForwarderData& data) {
  // Only triggeringSymbols outlives the reset; the rest of clock is back at its defaults before
  // Read fills it.
  ResetData();
  clock.Read(data);
  DisplayMeters(false);
}

void DelayedSetPointerMeters::DisplayMeters(bool addPointsFromSpin) {
  if (pointersMeter) pointersMeter->SetValue(addPointsFromSpin ? clock.totalPointers : clock.PointersBefore());
  if (totalPointsMeter) totalPointsMeter->SetValue(addPointsFromSpin ? clock.totalPoints : clock.PointsBefore());
}

void DelayedSetPointerMeters::Perform() {
  DisplayMeters(addSpinPointsOnDelay);
  Finish();
}

}  // namespace Games::DZB7_BW
