#pragma once

#include <glm/gtc/quaternion.hpp>

#include "engine/Engine.h"
#include "engine/bodies/Body.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// A die on a table that the player sees from above. It rolls for as long as nobody knows how it falls. Then it is
// turned in passing, a little more the slower it gets, so that it comes to rest on the side that the server has chosen.
//
// Lengths are those of the table, wherever that stands and however large the screen is.
class FLGDDie : public Component {
 public:
  enum class DieState { IDLE, PENDING_ROLL, ROLLING_FOREVER, ROLLING, STOPPED };

  void Describe(Fields& fields) override;
  void FixedUpdate() override;
  void LateUpdate() override;

  void ResetDie();
  void PreThrowActivation();                          // the player has taken it up
  void ThrowDie(glm::vec3 velocity);                  // without one it goes anywhere
  void SetLandingIndex(int landingIndex, bool snap);  // from 1 to 6
  void LandAsItLies();
  void ProcessMouseClick(glm::vec3 worldClickLocation);
  void FlipDieSide();
  void ApplyDragRotation(glm::vec3 dragTiltVector);  // in degrees
  void SlamDie(bool stopDie);
  void DisableCollision();
  void EnableCollider(bool enable);
  void FinishedRolling();
  glm::quat GetEndingRotation() const;  // the chosen side looks at the player
  DieState State() const { return dieState; }

  Event<> DieStopped;

  float minimumThrowForce = 100, maximumThrowForce = 500;
  float DiceStopSpeed = 250;
  float DiceStopAlignment = 0.98f;
  float freeRotationAtAlignment = 0.05f;
  float normalDrag = 0.9f;
  Ref<SceneObject> particleParent;  // goes along with it
  DelayObject dieCollisionDelay, wallCollisionDelay, diceFlipDelay;
  // Its sides, which lie around it. Only those are seen that the player can see, in the light from above.
  std::vector<Ref<SpriteRenderer>> faces;

 protected:
  void OnCreated() override;
  void OnStarted() override;

 private:
  void Touched(Body& other);
  void UpdateDiceRotation();
  void Roll() const;
  void TurnUpright(float share);
  glm::quat WayUpright() const;
  Routine EnsureDiceSleeping();
  float Scale() const;  // of the table

  Body& Rigid() const;

  mutable Ref<Body> rigidBody;
  DieState dieState = DieState::IDLE;
  int chosenSide = 1;
  float constantSpeedRollForever = -1;
  float animationUprightPct = 1;  // how far it was turned in this step; 1 when it lies flat
  bool flipDie = false;
  int currentDiceShowingIndex = 5;
};

}  // namespace Games::Shared
