/*
 * Registers the adapted game tests and defines where two input helpers depart from the common one:
 * one searches for colliders again while a pick screen has hardly any, the other accepts one more
 * button.
 */
#include "GameSpecificTests.h"

#include "games/core/flow/locations/GameLocationManager.h"

namespace Games::Shared::UnitTesting {

static const Registered<UVXBonusSpinTest> registeredUVXBonusSpinTest;
static const Registered<UVXGameCycleTest> registeredUVXGameCycleTest;
static const Registered<UVXProgressiveWinTest> registeredUVXProgressiveWinTest;
static const Registered<RollaVeenGameCycleTest> registeredRollaVeenGameCycleTest;
static const Registered<TorveLissaBonusTestWithPickScreen> registeredTorveLissaBonusTestWithPickScreen;
static const Registered<TorveLissaGameCycleTest> registeredTorveLissaGameCycleTest;
static const Registered<VIPBonusSpinTest> registeredVIPBonusSpinTest;
static const Registered<VIPGameCycleTest> registeredVIPGameCycleTest;

void TorveLissaTestInputHelper::ExecuteRandomGameCollider() {
  const auto locations = GameLocationManager::Instance();
  const bool isPicking = locations && locations->Data() && locations->Data()->CurrentLocation == "PickBonus";
  // Time adds up only while the pick bonus has fewer than two active colliders; in other frames it
  // goes back to 0. At 60 frames a second the search is repeated after about 61 such frames, not
  // in each one.
  timeSinceLastCheck = isPicking && ActiveColliders().size() < 2 ? timeSinceLastCheck + Clock::FrameTime() : 0;
  if (timeSinceLastCheck > 1) {
    FindColliders();
    timeSinceLastCheck = 0;
  }
  TestInputHelper::ExecuteRandomGameCollider();
}

bool VIPInputHelper::IsValidCollider(const Component& collider) const {
  return collider.Owner().name == "BonusSlamButton" || TestInputHelper::IsValidCollider(collider);
}

}  // namespace Games::Shared::UnitTesting
