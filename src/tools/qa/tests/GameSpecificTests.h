#pragma once

#include "BonusTests.h"

// The same tests for games that are built in another way.
namespace Games::Shared::UnitTesting {

// Two sets of reels turn side by side, and the reply has to be there when the second one stops.
template <class Test>
class TwoReelSetsTest : public Test {
 public:
  void Describe(Fields& fields) override {
    Test::Describe(fields);
    fields(NAMED(xloReelContainer));
  }

 protected:
  bool ValidateComponents() override {
    if (!xloReelContainer) this->Complain("Xlo reel Container Not Found");
    if (!Test::ValidateComponents() || !xloReelContainer) return false;
    xloReelContainer->AllReelsStopped.AddUnique(this, &TwoReelSetsTest::XloReelsStopped);
    return true;
  }
  void Cleanup() override {
    Test::Cleanup();
    if (xloReelContainer) xloReelContainer->AllReelsStopped.Remove(this, &TwoReelSetsTest::XloReelsStopped);
  }
  void ReelContainerOnAllReelsStarted() override {
    otherReelContainerStopped = false;
    this->Note("Both Reel spins started");
  }
  void ReelContainerOnAllReelsStopped() override { Stopped("Umbr"); }

 private:
  void XloReelsStopped() { Stopped("Xlo"); }
  void Stopped(const std::string& reels) {
    if (std::exchange(otherReelContainerStopped, true) && !this->spinDataReceived) {
      this->Complain("Response never received");
    }
    this->Note(reels + " Reel spin stopped");
  }

  Ref<IReelContainer> xloReelContainer;
  bool otherReelContainerStopped = false;
};

class UVXBonusSpinTest final : public TwoReelSetsTest<BonusSpinTest> {};
class UVXGameCycleTest final : public TwoReelSetsTest<GameCycleTest> {};
class UVXProgressiveWinTest final : public TwoReelSetsTest<ProgressiveWinTest> {};

// Dice instead of reels.
class RollaVeenGameCycleTest final : public GameCycleTest {
 public:
  RollaVeenGameCycleTest() { needsReels = false; }
};

// The things to pick come only with the pick screen: while there is hardly anything to press, he looks again.
class TorveLissaTestInputHelper final : public TestInputHelper {
 protected:
  void ExecuteRandomGameCollider() override;

 private:
  float timeSinceLastCheck = 0;
};

// He presses the button of the cabinet that skips a bonus, too.
class VIPInputHelper final : public TestInputHelper {
 protected:
  bool IsValidCollider(const Component& collider) const override;
};

// A test with such a hand.
template <class Test, class InputHelper>
class TestWithHand : public Test {
 protected:
  Owned<TestInputHelper> CreateInputHelper() const override { return Make<InputHelper>(); }
};

class TorveLissaBonusTestWithPickScreen final
    : public TestWithHand<BonusTestWithPickScreen, TorveLissaTestInputHelper> {};
class TorveLissaGameCycleTest final : public TestWithHand<GameCycleTest, TorveLissaTestInputHelper> {};
class VIPBonusSpinTest final : public TestWithHand<BonusSpinTest, VIPInputHelper> {};
class VIPGameCycleTest final : public TestWithHand<GameCycleTest, VIPInputHelper> {};

}  // namespace Games::Shared::UnitTesting
