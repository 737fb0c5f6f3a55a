/*
 * Moves the wheel between its orb and the middle, lets it tick while the hand turns it, and raises
 * hope for the jackpots. The movement step takes the orb's place from the scene's presenting reel.
 * The anticipation gives its angles to the wheel once and then lives on events: a known stop
 * starts its waiting time, each angle reached may start or end a sound or a light, and the end of
 * the spin resets them. Its two flags hold back the sounds and the faster light until that time
 * has passed.
 */
#include "SkdWheelController.h"

// What goes with the wheel of an orb: how it comes and goes, ticks and shines.
namespace Games::Shared {

static const Registered<SkdWheelSymbolMovementDelay> registeredSkdWheelSymbolMovementDelay;
static const Registered<SkdWheelSpinAngleEventDelay> registeredSkdWheelSpinAngleEventDelay;
static const Registered<SkdWheelAnticipationController> registeredSkdWheelAnticipationController;

// The way

void SkdWheelSymbolMovementDelay::Describe(Fields& fields) {
  fields(NAMED(reelContainer, sceneController, wheel, zoomClip, direction, centerPosition, waitTime, delayTime));
}

glm::vec3 SkdWheelSymbolMovementDelay::OrbPosition() const {
  const int cell = sceneController->PresentingReel();
  const glm::vec3 here = wheel->WorldPosition();
  // Without a valid cell the wheel stays where it is.
  if (cell < 0 || cell >= reelContainer->ReelCount()) return here;
  // Only x and y come from the reel; the wheel keeps its own depth.
  return {glm::vec2(reelContainer->reels[cell]->Owner().WorldPosition()), here.z};
}

glm::vec3 SkdWheelSymbolMovementDelay::Center() const {
  // The middle is given in the space of the wheel's parent, so it has to be turned into a place in
  // the world.
  const glm::vec3 center(centerPosition, wheel->localPosition.z);
  return wheel->Parent() ? wheel->Parent()->ToWorld(center) : center;
}

void SkdWheelSymbolMovementDelay::Perform() {
  const float duration = zoomClip ? zoomClip->length : delayTime;
  const bool isIntro = direction == MovementDirection::Intro;
  // The intro takes its wait out of the clip's length: 2 seconds with a wait of 0.5 leave 1.5 for
  // the way. The outro keeps its full length and waits in addition.
  StartRoutine(Move(isIntro ? duration - waitTime : duration));
}

// In a bow around the middle of the scene, as if something swung it.
static glm::vec3 OnTheWay(glm::vec3 from, glm::vec3 to, float share) {
  const glm::vec2 a(from), b(to);
  const float lengthA = glm::length(a), lengthB = glm::length(b);
  const float z = std::lerp(from.z, to.z, share);
  // So near the origin a direction means little, so the way is straight.
  if (lengthA < 1 || lengthB < 1) return {glm::mix(a, b, share), z};
  // Cross and dot product give the signed angle between both places, at most half a turn, so the
  // bow takes the shorter side. Angle and distance change separately: halfway from (100, 0) to (0,
  // 200) is 45 degrees at 150, about (106, 106).
  const float turn = std::atan2(a.x * b.y - a.y * b.x, glm::dot(a, b)) * share, angle = std::atan2(a.y, a.x) + turn;
  return {glm::vec2(std::cos(angle), std::sin(angle)) * std::lerp(lengthA, lengthB, share), z};
}

Routine SkdWheelSymbolMovementDelay::Move(float duration) {
  const bool isIntro = direction == MovementDirection::Intro;
  // Both ends are read once, before the wait; a reel that moves later is not followed.
  const glm::vec3 start = isIntro ? OrbPosition() : wheel->WorldPosition();
  const glm::vec3 end = isIntro ? Center() : OrbPosition();
  // Puts the wheel on its orb before the wait begins, so that the intro does not show it elsewhere
  // first.
  wheel->SetWorldPosition(start);
  if (waitTime > 0) co_await Seconds(waitTime);
  // The share stays below 1, so the exact end is not set here but in Rest. A duration of zero or
  // less skips the loop and with it the division.
  for (float elapsed = 0; elapsed < duration; elapsed += Clock::FrameTime()) {
    wheel->SetWorldPosition(OnTheWay(start, end, elapsed / duration));
    co_await NextFrame();
  }
  Finish();
}

void SkdWheelSymbolMovementDelay::Rest() {
  // Stopped first, or the movement could go on and overwrite the final place.
  StopRoutines();
  wheel->SetWorldPosition(direction == MovementDirection::Intro ? Center() : OrbPosition());
}

// The ticks

void SkdWheelSpinAngleEventDelay::Describe(Fields& fields) {
  fields(NAMED(spinController, delay, eventAngles));
  // The data calls this field spinButton, unlike the member, so NAMED cannot be used for it.
  fields("spinButton", hand);
}

void SkdWheelSpinAngleEventDelay::OnCreated() {
  WheelSpinAngleEventDelay::OnCreated();
  // The base class is set up first. Without angles there is nothing to tick at, so the hand is not
  // listened to.
  if (hand && !eventAngles.empty()) hand->ButtonRotatedEvent.Add(this, &SkdWheelSpinAngleEventDelay::HandTurned);
}

// The jackpots

void SkdWheelAnticipationController::Describe(Fields& fields) {
  fields(NAMED(jackpotWedgeStartAngles, jackpotWedgeStopAngles, jackpotWedgeCCStartAngles, jackpotWedgeCCStopAngles,
               minorWedgeAngles, miniWedgeAngles, majorWedgeAngles, grandWedgeAngles, miniWedgeCCAngles,
               majorWedgeCCAngles, grandWedgeCCAngles, minorWedgeCCAngles));
  fields(NAMED(minorWedgeAnglesRate2, miniWedgeAnglesRate2, majorWedgeAnglesRate2, grandWedgeAnglesRate2,
               miniWedgeCCAnglesRate2, majorWedgeCCAnglesRate2, grandWedgeCCAnglesRate2, minorWedgeCCAnglesRate2));
  fields(NAMED(wheel, wheelController, anticipationA, anticipationB, anticipationVolume, grandWedge, majorWedge,
               minorWedge, miniWedge, rate1Clip, rate2Clip));
}

std::vector<SkdWheelAnticipationController::Wedge> SkdWheelAnticipationController::Wedges() const {
  // Each entry refers to the angle lists of this component and does not copy them, so it must not
  // outlive the component. The order is that of the fields in Wedge: player, rate1, rate1CC,
  // rate2, rate2CC.
  return {{grandWedge, grandWedgeAngles, grandWedgeCCAngles, grandWedgeAnglesRate2, grandWedgeCCAnglesRate2},
          {majorWedge, majorWedgeAngles, majorWedgeCCAngles, majorWedgeAnglesRate2, majorWedgeCCAnglesRate2},
          {minorWedge, minorWedgeAngles, minorWedgeCCAngles, minorWedgeAnglesRate2, minorWedgeCCAnglesRate2},
          {miniWedge, miniWedgeAngles, miniWedgeCCAngles, miniWedgeAnglesRate2, miniWedgeCCAnglesRate2}};
}

void SkdWheelAnticipationController::OnCreated() {
  // The wheel is given all angles that Sound and Shine compare with; a new list has to be added
  // here as well.
  for (const Angles* const angles :
       {&jackpotWedgeStartAngles, &jackpotWedgeStopAngles, &jackpotWedgeCCStartAngles, &jackpotWedgeCCStopAngles}) {
    wheel->AddEventAngles(*angles);
  }
  for (const Wedge& wedge : Wedges()) {
    for (const Angles* const angles : {&wedge.rate1, &wedge.rate1CC, &wedge.rate2, &wedge.rate2CC}) {
      wheel->AddEventAngles(*angles);
    }
  }
  wheel->AngleReached.Add(this, &SkdWheelAnticipationController::AngleReached);
  wheel->WheelSpinComplete.Add(this, &SkdWheelAnticipationController::SpinComplete);
  wheelController->WheelSpunWithResponse.Add(this, &SkdWheelAnticipationController::StopIsKnown);
}

void SkdWheelAnticipationController::StopIsKnown() {
  // A waiting time left from an earlier wheel could otherwise raise the flags too soon.
  StopRoutines();
  canAnticipate = canAnticipateRate2 = false;
  StartRoutine(Hope());
}

Routine SkdWheelAnticipationController::Hope() {
  // Sounds are allowed 2 seconds after the stop is known, the faster light after 3.
  co_await Seconds(2);
  canAnticipate = true;
  co_await Seconds(1);
  canAnticipateRate2 = true;
}

static bool IsAmong(const std::vector<float>& angles, float angle) {
  // Angles are floats, so a hundredth of a degree of difference still counts as equal.
  return std::ranges::any_of(angles, [angle](float each) { return std::abs(each - angle) < 0.01f; });
}

void SkdWheelAnticipationController::Sound(float angle, bool clockwise) {
  const bool aPlays = anticipationA && anticipationA->isPlaying, bPlays = anticipationB && anticipationB->isPlaying;
  // Fades whichever sound plays, A before B, over half a second. If neither plays, the angle may
  // still count as a start below.
  if (IsAmong(clockwise ? jackpotWedgeStopAngles : jackpotWedgeCCStopAngles, angle) && (aPlays || bPlays)) {
    (aPlays ? anticipationA : anticipationB)->StartFade(0, 0.5f, {this, [](AudioHolder& sound) { sound.Stop(false); }});
  } else if (IsAmong(clockwise ? jackpotWedgeStartAngles : jackpotWedgeCCStartAngles, angle)) {
    // While A still sounds or fades, B takes over, so that the new rise does not cut off the old
    // one.
    if (const auto& sound = aPlays ? anticipationB : anticipationA) sound->Play(anticipationVolume);
  }
}

void SkdWheelAnticipationController::Shine(const Ref<ClipPlayer>& wedge, const Angles& angles, float angle,
                                           const Ref<Clip>& clip) {
  // The first angle starts the clip and the second puts it back to its beginning, so both are
  // needed. Clockwise, the minor wedge starts at 168.75 and rests at 270.
  if (!wedge || !clip || angles.size() < 2) return;
  if (IsAmong({angles[0]}, angle)) wedge->Play(clip->name);
  if (IsAmong({angles[1]}, angle)) wedge->Pose(clip->name, 0);
}

void SkdWheelAnticipationController::AngleReached(float angle) {
  // An inverted wheel swaps the two directions, and with them the lists that are used.
  const bool clockwise = wheel->Clockwise() != wheel->DirectionInverted();
  if (canAnticipate) Sound(angle, clockwise);
  for (const Wedge& wedge : Wedges()) {
    // The slower light needs no flag and can shine before the stop is known.
    Shine(wedge.player, clockwise ? wedge.rate1 : wedge.rate1CC, angle, rate1Clip);
    if (canAnticipateRate2) Shine(wedge.player, clockwise ? wedge.rate2 : wedge.rate2CC, angle, rate2Clip);
  }
}

// The wedge on which it has stopped shines on.
void SkdWheelAnticipationController::SpinComplete(Wheel_Gen2&) {
  // A slam can end the spin before the waiting time is over; without this the flags would go up
  // after it.
  StopRoutines();
  canAnticipate = canAnticipateRate2 = false;
  for (const auto& sound : {anticipationA, anticipationB}) {
    if (sound) sound->Stop(false);
  }
  for (const Wedge& wedge : Wedges()) {
    // The second angle is where the wedge itself stands. Only the jackpot wedge at the wheel's
    // final angle is left as it is; the others go back to the start of the fast clip.
    const bool stands = wedge.rate1.size() > 1 && IsAmong({wedge.rate1[1]}, wheel->CurrentAngle());
    if (!stands && wedge.player && rate2Clip) wedge.player->Pose(rate2Clip->name, 0);
  }
}

}  // namespace Games::Shared
