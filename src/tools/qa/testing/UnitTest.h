#pragma once

#include "TestReport.h"
#include "base/INetworkData.h"

namespace Games::Shared::UnitTesting {

using Integration::INetworkData;

// Something that can be tried out in a game on the device itself, such as a spin or its rules.
class IUnitTest {
 public:
  virtual ~IUnitTest() = default;

  virtual bool IsActive() const = 0;
  // Whether it wants spins that end in a certain way.
  virtual bool RequiresCheats() const = 0;
  virtual float TimeoutDuration() const = 0;
  virtual std::string Name() const = 0;
  virtual void Perform() = 0;
  virtual void AppendMessage(TestMessageType type, const std::string& message) = 0;
  // The game has failed it.
  virtual TestResult ForceStopTest(bool fireTestComplete) = 0;

  Event<const TestResult&> OnTestComplete;
};

// One that hears what the game server says meanwhile.
class IServerMessageUnitTest {
 public:
  virtual ~IServerMessageUnitTest() = default;
  virtual void OnServerMessageEvent(const std::string& command, const INetworkData& data) = 0;
  virtual void OnServerErrorEvent(const INetworkData& errorData) = 0;
};

// One that plays, a frame at a time.
class ISimulatedInputUnitTest {
 public:
  virtual ~ISimulatedInputUnitTest() = default;
  virtual void SimulateInput() = 0;
};

// What all tests have in common. Each says what it does in Perform, notes what it sees, and ends itself.
class UnitTestBase : public Component, public virtual IUnitTest {
 public:
  void Describe(Fields& fields) override { fields(NAMED(testTimeout)); }

  bool IsActive() const override { return result.has_value(); }
  bool RequiresCheats() const override { return false; }
  float TimeoutDuration() const override { return testTimeout; }
  void Perform() override;
  void AppendMessage(TestMessageType type, const std::string& message) override;
  TestResult ForceStopTest(bool fireTestComplete) override {
    return StopTest(TestFailLevel::GameFail, fireTestComplete);
  }

 protected:
  void OnDestroyed() override { Cleanup(); }

  // Lets go of all that the test has listened to.
  virtual void Cleanup() {}
  void RestartTimeout();
  TestResult StopTest(TestFailLevel failLevel, bool fireTestComplete);
  void InvokeTestComplete(TestFailLevel failLevel = TestFailLevel::Pass);
  void Note(const std::string& message) { AppendMessage(TestMessageType::Log, message); }
  void Complain(const std::string& message) { AppendMessage(TestMessageType::Error, message); }

  float testTimeout = 30;  // real seconds

 private:
  std::optional<TestResult> result;  // while it runs
};

enum class TestingMode { Short, Full };

// The tests of a game, in their order. They are there only while the tester has games tested.
class UnitTestMapping final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(fullTestObjects, shortTestObjects)); }

  int Count() const { return static_cast<int>(Tests().size()); }
  bool HasMoreTests() const { return currentTestIndex < Count() - 1; }
  Ref<IUnitTest> CurrentTest() const;
  // Empty when all have had their turn.
  Ref<IUnitTest> GetNextTest();
  void OnMachineInfo(const INetworkData& data) const;

  Shared::UnitTesting::TestingMode TestingMode = Shared::UnitTesting::TestingMode::Short;
  Event<UnitTestMapping&> OnMappingDestroyed;

 protected:
  void OnCreated() override;
  void OnStarted() override;
  void LateUpdate() override;
  void OnDestroyed() override { OnMappingDestroyed(*this); }

 private:
  using TestList = std::vector<Ref<IUnitTest>>;
  static TestList TestsOn(const std::vector<Ref<SceneObject>>& objects);
  const TestList& Tests() const {
    return TestingMode == Shared::UnitTesting::TestingMode::Full ? fullUnitTests : shortUnitTests;
  }

  std::vector<Ref<SceneObject>> fullTestObjects, shortTestObjects;
  TestList fullUnitTests, shortUnitTests;
  int currentTestIndex = -1;
};

}  // namespace Games::Shared::UnitTesting
