#pragma once

#include "UnitTest.h"
#include "UnitTestUtility.h"
#include "integration/cabinet/DashButtonType.h"
#include "platform/Log.h"

namespace Vorq::Cabinet {
class DashController;
}

namespace Games::Shared::UnitTesting {

class DefaultSpinTest;
class GameLoadTest;
class GameUnloadTest;

// Opens one game after another, has its tests played, and leaves again. The log has a report of each, and in the end of
// all. Whatever goes wrong in the app's log meanwhile fails the test that is running. Everything goes faster, and
// nothing takes for ever.
//
//   next game → load → its tests, one by one → unload → next game
class GameTestingManager final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(popupButtons)); }

  static constexpr float TEST_SPEED = 5;

  static Ref<GameTestingManager> Instance() { return instance; }

  // Without any games, it is those of the lobby.
  void BeginTesting(TestingMode mode, float testSpeed, const std::vector<std::string>& gameList);
  // Those of the last time, at the usual speed.
  void BeginTesting() { BeginTesting(currentTestingMode, TEST_SPEED, gamesToTest); }
  // For the cabinet's EnablingControlEvent: begins once the dash is free.
  void OnEnableControlEvent(Integration::CabinetInterface::DashButtonType);
  void StopTestingAfterNextTest() { forceStopped = TestingRunning(); }
  bool TestingRunning() const { return testingRunning; }

  // For the tests: how the spins of this machine may end, by name, and which of them lead to a bonus.
  const std::map<std::string, int>& CheatIndexMap() const { return cheatIndexMap; }
  const UnitTestUtility::CheatList& CheatsToBonuses() const { return cheatsToBonuses; }
  void RegisterGameMap(UnitTestMapping& testMap);
  // Tells the tests of it.
  void HearServer(const INetworkData& message);
  // Real seconds, after which what is under way has failed.
  void RestartTimeout(float seconds);

  const std::vector<GameTestReport>& Reports() const { return completedTestReports; }
  Event<> TestingComplete;

  static std::vector<std::string> GamesInLobby();

 protected:
  void OnCreated() override;
  void LateUpdate() override;
  void OnDestroyed() override { EndTesting(); }

 private:
  enum class TestingState { Loading, GameTests, Unloading };
  using Step = void (GameTestingManager::*)();

  void NextGame();
  void StartGame();
  void LoadComplete(const TestResult& result);
  void NextTest();
  void TestComplete(const TestResult& result);
  void UnloadGame();
  void UnloadComplete(const TestResult& result);
  void MappingDestroyed(UnitTestMapping& testMap);
  void FinishReport();
  void EndTesting();
  std::string Summary() const;

  // True when popups are in the way. The step comes again when they have gone.
  bool WaitsForPopups(Step step);
  void StopWaitingForPopups();
  Routine WaitForSpin();
  Routine Timeout(double end);
  void TimedOut();
  void HearServerError(const INetworkData& error);
  void HearLog(Platform::LogLevel level, const std::string& text);
  Ref<IUnitTest> RunningTest() const;
  bool CanSpin() const;

  static inline Ref<GameTestingManager> instance;

  // With which popups go that bring or cost nothing.
  std::vector<std::string> popupButtons = {"Button_X_Close", "Button_OpenLater"};
  std::vector<std::string> gamesToTest;
  size_t currentGameIndex = 0;  // one behind, as it is counted on when a game begins
  TestingState state = TestingState::Loading;
  TestingMode currentTestingMode = TestingMode::Short;
  Ref<GameLoadTest> gameLoadTest;
  Ref<GameUnloadTest> gameUnloadTest;
  Ref<UnitTestMapping> gameMap;
  Ref<DefaultSpinTest> tempGameCycleTest;
  std::optional<GameTestReport> activeReport;
  std::vector<GameTestReport> completedTestReports;
  std::map<std::string, int> cheatIndexMap;
  UnitTestUtility::CheatList cheatsToBonuses;
  std::optional<Platform::Log::Listener> logListener;
  RoutineHandle timeout, spinWait;
  int unloadsInVain = 0;
  bool testingRunning = false, forceStopped = false;
};

}  // namespace Games::Shared::UnitTesting
