/*
 * Plays the looks of one cell of growing wilds as steps of the scene, and tells by events when
 * they are over. The landing, the growth and the arrow go through Run, which keeps each running
 * step in a slot; when it ends, a handler empties the slot and, except for the arrow, raises an
 * event. The Slam methods for these interrupt what the slot holds. The arrow's direction is kept
 * until the next growth, which fades it out.
 */
#include "Dew.h"

#include "engine/scenes/Switch.h"

namespace Games::Shared {

static const Registered<Dew> registeredDew{"Games.HathRn_5R.Dew"};

void Dew::Describe(Fields& fields) {
  fields(NAMED(overlayParent, expandPartsUp, expandPartsDown, postExpansionMoonGlow, upArrow, downArrow, activateWy,
               activateWz, fadeOut, slamFadeOut, wxLand, wyLand, wzLand, slamLand, fadeInUpArrow, fadeOutUpArrow,
               fadeInDownArrow, fadeOutDownArrow, expandUp, expandDown, expandUpCrossing, expandDownCrossing,
               expandUpOverlapping, expandDownOverlapping, finishExpandWx, finishExpandWy, finishExpandWz, slamExpand,
               sideParticlesOn, sideParticlesOff));
}

// The match is exact, and any other name, the empty one included, gives an empty step.
static DelayObject ByName(const std::string& symbol, const DelayObject& wx, const DelayObject& wy,
                          const DelayObject& wz) {
  return symbol == "WX" ? wx : symbol == "WY" ? wy : symbol == "WZ" ? wz : DelayObject();
}

// The step may end before this returns.
void Dew::Run(DelayObject& running, const DelayObject& step, void (Dew::*ended)(IDelayElement&)) {
  // The slot is filled first: a step that ends at once has its handler empty it, and filling it
  // afterwards would leave an ended step there as if it were running.
  running = step;
  step->PerformDelayAction({this, ended});
}

void Dew::Slam(const DelayObject& running, const DelayObject& slammed) {
  // The parameter refers to a slot that the handlers empty, so a copy holds the step during the
  // interruption. The slammed step is played even if nothing was running.
  const DelayObject step = running;
  if (step) step->InterruptReset(true);
  slammed->PerformDelayAction({});
}

// The cover

void Dew::ActivateOverlay(const std::string& symbol) {
  Switch(overlayParent);
  ByName(symbol, {}, activateWy, activateWz)->PerformDelayAction({});
}

void Dew::DeactivateOverlay() { Switch(overlayParent, false); }

void Dew::FadeOut() { fadeOut->PerformDelayAction({}); }

void Dew::SlamFadeOut() {
  fadeOut->InterruptReset(false);
  slamFadeOut->PerformDelayAction({});
}

// The arrow, and what shines beside the cell

void Dew::ActivateArrow(ExpandDirection arrowDirection) {
  Switch(arrowDirection == ExpandDirection::Down ? downArrow : upArrow);
  // Starts the fade and cuts it short at once, so that currentArrowDirection is set just as for an
  // arrow that comes slowly.
  FadeInArrow(arrowDirection);
  SlamArrowFadeIn();
}

void Dew::FadeInArrow(ExpandDirection expandDirection) {
  currentArrowDirection = expandDirection;
  const bool isDown = expandDirection == ExpandDirection::Down;
  Run(fadingInArrowDelay, isDown ? fadeInDownArrow : fadeInUpArrow, &Dew::ArrowIsSeen);
}

void Dew::SlamArrowFadeIn() {
  const DelayObject step = fadingInArrowDelay;
  if (step) step->InterruptReset(true);
}

void Dew::ActivateMoon() { Switch(postExpansionMoonGlow); }

void Dew::ActivateSideParticles() { sideParticlesOn->PerformDelayAction({}); }

void Dew::StopSideParticles() { sideParticlesOff->PerformDelayAction({this, &Dew::ParticlesAreDead}); }

// A new wild

void Dew::Cover() {
  Switch(overlayParent);
  ActivateSideParticles();
}

void Dew::Land(const std::string& symbol, ExpandDirection firstExpandDirection) {
  Cover();
  FadeInArrow(firstExpandDirection);
  Run(executingLandDelay, ByName(symbol, wxLand, wyLand, wzLand), &Dew::Landed);
}

void Dew::Landed(IDelayElement&) {
  // Emptied before the event, so that a listener that slams or lands again meets no old step.
  executingLandDelay = {};
  LandComplete(*this);
}

void Dew::SlamLand() { Slam(executingLandDelay, slamLand); }

// The growth

void Dew::ExpandOutwards(ExpandDirection expandDirection, ExpandTypes expandType) {
  // The exchange forgets the arrow, so it is faded out once. Its own direction counts here, not
  // that of the growth.
  if (const auto arrow = std::exchange(currentArrowDirection, std::nullopt)) {
    (*arrow == ExpandDirection::Down ? fadeOutDownArrow : fadeOutUpArrow)->PerformDelayAction({});
  }
  const bool isDown = expandDirection == ExpandDirection::Down;
  Switch(isDown ? expandPartsDown : expandPartsUp);
  // Rows follow the order of ExpandTypes, and the column is 0 for up and 1 for down: Crossing and
  // Down give steps[1][1], which is expandDownCrossing.
  const DelayObject* const steps[3][2] = {{&expandUp, &expandDown},
                                          {&expandUpCrossing, &expandDownCrossing},
                                          {&expandUpOverlapping, &expandDownOverlapping}};
  Run(executingExpandOutwardDelay, *steps[static_cast<int>(expandType)][isDown], &Dew::ExpandedOutward);
}

void Dew::ExpandedOutward(IDelayElement&) {
  executingExpandOutwardDelay = {};
  ExpandedOutwardComplete(*this);
}

void Dew::SlamExpandingOutward() { Slam(executingExpandOutwardDelay, slamExpand); }

void Dew::DataReceivedAfterExpandOutward() {
  Switch(expandPartsUp, false);
  Switch(expandPartsDown, false);
  ActivateMoon();
}

void Dew::ExpandedIn(const std::string& symbol) {
  Cover();
  Run(executingExpandedInDelay, ByName(symbol, finishExpandWx, finishExpandWy, finishExpandWz), &Dew::HasExpandedIn);
}

void Dew::HasExpandedIn(IDelayElement&) {
  executingExpandedInDelay = {};
  ExpandedInComplete(*this);
}

void Dew::SlamExpandedIn() { Slam(executingExpandedInDelay, slamExpand); }

}  // namespace Games::Shared
