/*
 * Runs the ball that comes out of the hopper and the dauber that stamps the card. A ball is a copy
 * of its column's template: it is shown, reports back through its events, and is destroyed once it
 * is hidden. Play() switches the dauber's object on, and the end of its animation switches it off
 * again.
 */
#include "BingoHopper.h"

namespace Vorq::Casino {

using Foundation::IVisualComponent;

static const Registered<HopperBingoBall> registeredHopperBingoBall;
static const Registered<BingoHopper> registeredBingoHopper;
static const Registered<BingoDauber> registeredBingoDauber;

void HopperBingoBall::Describe(Fields& fields) {
  AnimatedComponent::Describe(fields);
  fields("NumberText", numberText);
  fields("EnableInteraction", &HopperBingoBall::EnableInteraction);
}

void BingoHopper::Describe(Fields& fields) {
  fields(NAMED(bingoBallContainer, bingoBalls, hopperBackground, hopperMask));
}

void BingoHopper::PlayBingoBallRedeemedAnimation(const BingoBallData& ball, bool autoHide) {
  HideCurrentBingoBall();
  autoHideCurrentBingoBall = autoHide;
  // Column 0 takes the first template. at() throws for a column that has none.
  const Ref<HopperBingoBall> look = bingoBalls.at(static_cast<size_t>(ball.Column));
  currentBingoBall = look->Owner().Copy(*bingoBallContainer).Get<HopperBingoBall>();
  currentBingoBall->SetNumber(ball.NumberValue);
  // The handlers are joined before Show(), so that no event of the ball is missed.
  currentBingoBall->ComponentShownEvent.Add(this, &BingoHopper::BallShownHandler);
  currentBingoBall->ComponentHiddenEvent.Add(this, &BingoHopper::BallHiddenHandler);
  currentBingoBall->EnableInteractionEvent.Add(this, &BingoHopper::BallInteractionHandler);
  currentBingoBall->Show();
}

void BingoHopper::BallShownHandler(IVisualComponent& ball) {
  if (autoHideCurrentBingoBall) ball.Hide();
  HopperBallShown();
}

void BingoHopper::BallHiddenHandler(IVisualComponent& ball) {
  auto& hidden = dynamic_cast<HopperBingoBall&>(ball);
  // The ball before may still be hiding when the next one is out. The comparison keeps its end
  // from clearing the ref to the new one.
  if (currentBingoBall.Get() == &hidden) currentBingoBall = nullptr;
  hidden.Owner().Destroy();
}

void BingoHopper::OnEnabled() { StartRoutine(ScaleHopperMask()); }

void BingoHopper::OnRectChanged() {
  if (Running()) StartRoutine(ScaleHopperMask());
}

// The mask covers the hopper, whatever shape the screen gives it.
Routine BingoHopper::ScaleHopperMask() {
  co_await NextFrame();
  if (!hopperMask || !hopperMask->sprite || !hopperBackground) co_return;
  const glm::vec2 mask = hopperMask->Bounds().Size(), hopper = hopperBackground->EnsureRect().Size();
  // The larger ratio covers both sides: a mask of 100 by 100 for a hopper of 300 by 200 gives 3
  // and 2, so it grows by 3 to 300 by 300.
  const float scale = std::max(hopper.x / mask.x, hopper.y / mask.y);
  hopperMask->Owner().localScale = {scale, scale, 1};
}

void BingoDauber::Describe(Fields& fields) {
  RandomSpineAnimatedComponent::Describe(fields);
  fields(NAMED(cardHighlight, patternHighlight, hitStamp, missStamp));
}

void BingoDauber::Play() {
  // AnimationCompleteHandler() leaves the object inactive after each run.
  Owner().SetActive(true);
  RandomSpineAnimatedComponent::Play();
}

void BingoDauber::AnimationEventHandler(TrackEntry&, const ClipEvent& event) {
  if (event.operation == "DauberHit") StampCardEvent();
}

void BingoDauber::AnimationCompleteHandler(TrackEntry& entry) {
  RandomSpineAnimatedComponent::AnimationCompleteHandler(entry);
  Owner().SetActive(false);
}

}  // namespace Vorq::Casino
