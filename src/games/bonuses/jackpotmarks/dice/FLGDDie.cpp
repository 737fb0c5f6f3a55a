/*
 * Rolls one die over the table and brings it to rest on a side that it is told. ThrowDie pushes
 * it, and FixedUpdate then leads it by dieState: it keeps its speed in ROLLING_FOREVER until
 * SetLandingIndex makes it ROLLING, and from there UpdateDiceRotation brakes it and turns it a
 * little in each step. FinishedRolling ends this with STOPPED and DieStopped. The body works in
 * world units, so the table's lengths are multiplied by Scale() on the way in and divided by it on
 * the way out.
 */
#include "FLGDDie.h"

namespace Games::Shared {

static const Registered<FLGDDie> registeredFLGDDie;

static constexpr glm::vec3 forward{0, 0, 1}, up{0, 1, 0}, right{1, 0, 0};  // away from the player is forward
// By side. The first lie below it, when that side looks at the player; the others are where its front has to turn.
static constexpr std::array<glm::vec3, 6> DiceUpSideVectors{-forward, right, up, -up, -right, forward};
static constexpr std::array<glm::vec3, 6> DiceUpOrientationVectors{-forward, -right, -up, up, right, forward};
// How it lies in the player's hand, one side after another.
static constexpr std::array<glm::vec3, 6> landingPositionsVector3{
    {{180, 0, 0}, {90, 0, 90}, {90, 0, 0}, {90, 0, 180}, {90, 90, 0}, {0, 0, 0}}};
static constexpr float sleepVel = 5, DiceUprightRigidityMultiplier = 2;
static constexpr float torque = 1000;

// A half turn may go about any axis: it keeps the die upright.
static glm::quat TurnBetween(glm::vec3 from, glm::vec3 to) {
  // For opposite vectors both 1 + dot and the cross product below are 0, and there would be
  // nothing to normalize. So the axis is made from up, or from right when the vector is nearly
  // vertical, less whatever runs along it.
  if (glm::dot(from, to) < -0.9999f) {
    const glm::vec3 beside = std::abs(from.y) < 0.9f ? up : right;
    return glm::angleAxis(glm::pi<float>(), glm::normalize(beside - from * glm::dot(from, beside)));
  }
  // Both vectors must have length 1. At a right angle this is 1 and an axis of length 1,
  // normalized to 0.71 each: the half angle of 45 degrees.
  return glm::normalize(glm::quat(1 + glm::dot(from, to), glm::cross(from, to)));
}

void FLGDDie::Describe(Fields& fields) {
  fields(NAMED(minimumThrowForce, maximumThrowForce, DiceStopSpeed, DiceStopAlignment, freeRotationAtAlignment,
               normalDrag, particleParent, dieCollisionDelay, wallCollisionDelay, diceFlipDelay, faces));
}

// The table may still be hidden when the dice are laid out.
Body& FLGDDie::Rigid() const {
  if (!rigidBody) rigidBody = Get<Body>();
  return *rigidBody;
}

void FLGDDie::OnCreated() { Rigid().Touched.Add(this, &FLGDDie::Touched); }

// Unless it has been laid out for a player who comes back.
void FLGDDie::OnStarted() {
  if (dieState == DieState::IDLE) ResetDie();
}

float FLGDDie::Scale() const { return glm::length(glm::vec3(Owner().Parent()->WorldMatrix()[0])); }

void FLGDDie::ResetDie() {
  // Else EnsureDiceSleeping could still slam a die that is back in the hand.
  StopRoutines();
  dieState = DieState::IDLE;
  Rigid().isHeld = true;
  Rigid().isSolid = true;
  Rigid().canTurn = true;
  Rigid().velocity = Rigid().spin = {};
  Rigid().drag = normalDrag;
  Owner().localPosition = {};
  Owner().localRotation = {1, 0, 0, 0};
  // Entry 5 of landingPositionsVector3 is {0, 0, 0}, which fits the rotation just set.
  currentDiceShowingIndex = 5;
  flipDie = false;
}

// In the player's hand

void FLGDDie::ProcessMouseClick(glm::vec3 worldClickLocation) {
  const glm::vec3 half = Rigid().size * Scale() / 2.0f, away = worldClickLocation - Owner().WorldPosition();
  if (std::abs(away.x) < half.x && std::abs(away.y) < half.y) flipDie = true;
}

void FLGDDie::FlipDieSide() {
  currentDiceShowingIndex = (currentDiceShowingIndex + 1) % 6;
  Owner().SetLocalAngles(landingPositionsVector3[currentDiceShowingIndex]);
  Owner().localPosition = {};
  diceFlipDelay->PerformDelayAction({});
}

void FLGDDie::PreThrowActivation() {
  Rigid().isHeld = Rigid().isSolid = true;
  Rigid().velocity = Rigid().spin = {};
}

void FLGDDie::ApplyDragRotation(glm::vec3 dragTiltVector) {
  Owner().SetLocalAngles(dragTiltVector + landingPositionsVector3[currentDiceShowingIndex]);
}

// On the table

void FLGDDie::EnableCollider(bool enable) { Rigid().isSolid = enable; }

void FLGDDie::DisableCollision() { Rigid().isSolid = false; }

void FLGDDie::ThrowDie(glm::vec3 velocity) {
  Rigid().isHeld = false;
  Rigid().isSolid = Rigid().canTurn = true;
  Rigid().velocity = Rigid().spin = {};
  while (velocity == glm::vec3(0)) velocity = {Random::Shared().Range(10, 30), Random::Shared().Range(-10, 10), 0};
  // Gentle throws are raised and hard ones cut: with the defaults 20 becomes 100 and 800 becomes
  // 500. The length has to be taken before the next line makes it 1.
  const float force = std::clamp(glm::length(velocity), minimumThrowForce, maximumThrowForce);
  velocity = glm::normalize(velocity);
  Rigid().Push(velocity * force * Scale());
  // The axis lies on the table, square to the way: a throw to the right, (1, 0), spins it about
  // (0, -1).
  Rigid().Twist(glm::vec3(velocity.y, -velocity.x, 0) * torque * Scale() * Scale());
  dieState = DieState::PENDING_ROLL;
}

// As a wheel does in the direction in which it runs.
void FLGDDie::Roll() const {
  const glm::vec3 way = Rigid().velocity;
  if (!Rigid().canTurn || way == glm::vec3(0)) return;
  Rigid().Twist(glm::normalize(glm::vec3(way.y, -way.x, 0)) * torque * Scale() * Scale());
}

void FLGDDie::Touched(Body& other) {
  if (dieState == DieState::IDLE || dieState == DieState::STOPPED) return;
  Roll();
  const std::string& name = other.Owner().name;
  if (name.find("Die_") != name.npos) dieCollisionDelay->PerformDelayAction({});
  if (name.find("Wall") != name.npos) wallCollisionDelay->PerformDelayAction({});
}

// It stays on the table, however the other one hits it.
void FLGDDie::FixedUpdate() {
  Owner().localPosition.z = Rigid().velocity.z = 0;
  const float speed = glm::length(Rigid().velocity);
  if (dieState == DieState::IDLE) {
    if (std::exchange(flipDie, false)) FlipDieSide();
  } else if (dieState == DieState::PENDING_ROLL && speed > 0) {
    dieState = DieState::ROLLING_FOREVER;
    constantSpeedRollForever = speed;
  } else if (dieState == DieState::ROLLING_FOREVER && speed > 0) {
    // The direction stays as the last bounce left it, but the speed is restored: slowed from 300
    // to 240, it is multiplied by 1.25.
    Rigid().velocity *= constantSpeedRollForever / speed;
  } else if (dieState == DieState::ROLLING) {
    UpdateDiceRotation();
  }
}

void FLGDDie::SetLandingIndex(int landingIndex, bool snap) {
  chosenSide = std::clamp(landingIndex, 1, 6);
  // With snap the die is not moved and DieStopped is not raised.
  dieState = snap ? DieState::STOPPED : DieState::ROLLING;
}

void FLGDDie::LandAsItLies() {
  const auto depthOf = [&](glm::vec3 below) { return (Owner().WorldRotation() * below).z; };
  const auto found = std::ranges::max_element(DiceUpSideVectors, {}, depthOf);
  // An unturned die has forward deepest, the last entry, so 5 + 1 makes it side 6.
  SetLandingIndex(static_cast<int>(found - DiceUpSideVectors.begin()) + 1, false);
}

// For side 2 it turns forward to -right, which carries right, the vector of that side, to forward.
glm::quat FLGDDie::GetEndingRotation() const { return TurnBetween(forward, DiceUpOrientationVectors[chosenSide - 1]); }

glm::quat FLGDDie::WayUpright() const {
  return TurnBetween(glm::normalize(Owner().WorldRotation() * DiceUpSideVectors[chosenSide - 1]), forward);
}

void FLGDDie::TurnUpright(float share) {
  const glm::quat now = Owner().WorldRotation();
  // The share is of the angle still left: at 0.1 a tilt of 90 degrees loses 9, then 8.1.
  Owner().SetWorldRotation(glm::normalize(glm::slerp(now, WayUpright() * now, share)));
}

void FLGDDie::UpdateDiceRotation() {
  animationUprightPct = 2;
  const glm::vec3 velocity = Rigid().velocity / Scale(), spin = Rigid().spin;
  const float speed = glm::length(velocity);
  if (speed > 0) Rigid().Push(-velocity / speed * Rigid().friction * Scale());
  const float threshold = sleepVel * sleepVel * DiceUprightRigidityMultiplier;
  const float energy = glm::dot(velocity, velocity) + glm::dot(spin, spin);
  // Up to an energy of 50 (5 * 5 * 2) the share is 1, above that it falls: a speed of 30 without
  // spin gives 50 / 900, about 0.056. That is already over the default freeRotationAtAlignment, so
  // canTurn goes off and Roll adds no more spin.
  const float share = threshold / std::max(threshold, energy);
  animationUprightPct = std::min(animationUprightPct, share);
  TurnUpright(share);
  if (animationUprightPct > freeRotationAtAlignment) Rigid().canTurn = false;
  const bool isSlow = std::max(speed, glm::length(spin)) <= DiceStopSpeed;
  const float alignment = (Owner().WorldRotation() * DiceUpSideVectors[chosenSide - 1]).z;
  // Slow enough and within some 11 degrees of its side (a cosine of 0.98), it is set upright at
  // once. It finishes in a step where the share is 1, as it is when speed and spin are gone.
  if (energy > 0 && isSlow && alignment >= DiceStopAlignment) {
    SlamDie(false);
    animationUprightPct = std::min(share, 1.0f);
  }
  if (animationUprightPct >= 1) FinishedRolling();
}

void FLGDDie::FinishedRolling() {
  // Set before the event, so that whoever hears it finds State() at STOPPED.
  dieState = DieState::STOPPED;
  DieStopped();
}

void FLGDDie::SlamDie(bool stopDie) {
  Rigid().isHeld = true;
  Rigid().spin = {};
  if (stopDie || Rigid().velocity == glm::vec3(0)) {
    Rigid().velocity = {};
  } else {
    Rigid().velocity = glm::normalize(Rigid().velocity);
    StartRoutine(EnsureDiceSleeping());
  }
  TurnUpright(1);
}

Routine FLGDDie::EnsureDiceSleeping() {
  co_await NextFrame();
  SlamDie(true);
}

// What the player sees of it

void FLGDDie::LateUpdate() {
  if (particleParent) particleParent->SetWorldPosition(Owner().WorldPosition());
  for (const auto& face : faces) {
    if (!face) continue;
    const glm::vec3 normal = Owner().WorldRotation() * glm::normalize(face->Owner().localPosition);
    face->Owner().SetActive(normal.z < -0.01f);
    // A side that looks straight at the player gets 0.62 + 0.38 = 1, one tilted 45 degrees
    // downwards about 0.78.
    const float light = std::clamp(0.62f - 0.38f * normal.z + 0.16f * normal.y, 0.0f, 1.0f);
    face->color = {light, light, light, 1};
  }
}

}  // namespace Games::Shared
