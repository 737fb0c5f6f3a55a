/*
 * Takes a test from Perform to its result and hands out a game's tests in order. Perform opens a
 * result, messages go into it while it is there, and StopTest closes it, cleans up and may tell
 * the listeners. The open result is also what makes a test active. The mapping registers itself
 * with the GameTestingManager and passes machine info and frames on to the tests that take them.
 */
#include "UnitTest.h"

#include "GameTestingManager.h"

namespace Games::Shared::UnitTesting {

static const Registered<UnitTestMapping> registeredUnitTestMapping;

static float Now() { return static_cast<float>(Clock::Now()); }

void UnitTestBase::Perform() {
  result.emplace(*this, Now());
  RestartTimeout();
}

void UnitTestBase::RestartTimeout() {
  if (const auto manager = GameTestingManager::Instance()) manager->RestartTimeout(testTimeout);
}

void UnitTestBase::AppendMessage(TestMessageType type, const std::string& message) {
  if (result) result->AppendMessage({type, Now(), message});
}

TestResult UnitTestBase::StopTest(TestFailLevel failLevel, bool fireTestComplete) {
  // The result is taken out before Cleanup and the event, so a listener already finds the test
  // inactive, and a second InvokeTestComplete does nothing. A test that was not running gets a
  // fresh result that lasts 0 seconds.
  TestResult finished = result ? *std::exchange(result, {}) : TestResult(*this, Now());
  finished.SetTestEnd(Now(), failLevel);
  Cleanup();
  if (fireTestComplete) OnTestComplete(finished);
  return finished;
}

// Whatever ends it first.
void UnitTestBase::InvokeTestComplete(TestFailLevel failLevel) {
  if (result) StopTest(failLevel, true);
}

// The tests of a game

void UnitTestMapping::OnCreated() {
  const auto manager = GameTestingManager::Instance();
  if (!manager || !manager->TestingRunning()) Owner().SetActive(false);
}

void UnitTestMapping::OnStarted() {
  fullUnitTests = TestsOn(fullTestObjects);
  shortUnitTests = TestsOn(shortTestObjects);
  GameTestingManager::Instance()->RegisterGameMap(*this);
}

UnitTestMapping::TestList UnitTestMapping::TestsOn(const std::vector<Ref<SceneObject>>& objects) {
  TestList tests;
  for (const Ref<SceneObject>& object : objects) {
    if (const auto test = object ? object->Get<IUnitTest>() : nullptr) tests.emplace_back(test);
  }
  return tests;
}

Ref<IUnitTest> UnitTestMapping::CurrentTest() const {
  const bool isThere = currentTestIndex >= 0 && currentTestIndex < Count();
  return isThere ? Tests()[static_cast<size_t>(currentTestIndex)] : nullptr;
}

Ref<IUnitTest> UnitTestMapping::GetNextTest() {
  // The index starts at -1, so there is no current test before the first call. After the last one
  // it stays where it is, and CurrentTest goes on giving that last test.
  if (!HasMoreTests()) return nullptr;
  ++currentTestIndex;
  return CurrentTest();
}

void UnitTestMapping::OnMachineInfo(const INetworkData& data) const {
  for (const Ref<IUnitTest>& each : Tests()) {
    if (const auto test = each.As<IServerMessageUnitTest>()) test->OnServerMessageEvent("machine/info", data);
  }
}

void UnitTestMapping::LateUpdate() {
  const Ref<IUnitTest> test = CurrentTest();
  const auto player = test && test->IsActive() ? test.As<ISimulatedInputUnitTest>() : nullptr;
  if (player) player->SimulateInput();
}

}  // namespace Games::Shared::UnitTesting
