/*
 * Takes a list of games through loading, testing and unloading, one after the other, and reports
 * on each. No loop drives this: a step starts a test or a wait, and its completion event calls the
 * next step, from StartGame over LoadComplete, NextTest and TestComplete to UnloadGame and
 * UnloadComplete, then back to NextGame. The methods share activeReport, which is empty between
 * games, as well as state and gameMap. When an awaited event does not come, the timeout calls
 * TimedOut, which gets the run moving again.
 */
#include "GameTestingManager.h"

#include "base/TakeValue.h"
#include "base/commands/play/Machines.h"
#include "cabinet/dash/DashController.h"
#include "casino/lobby/ICarouselModel.h"
#include "casino/model/ICasinoModel.h"
#include "games/core/flow/GameController.h"
#include "integration/INetworkManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"
#include "integration/games/IGameLayer.h"
#include "platform/MainThread.h"
#include "tools/qa/tests/BasicTests.h"
#include "tools/qa/tests/GameCycleTest.h"

namespace Games::Shared::UnitTesting {

using namespace Integration;
using Platform::LogLevel;
using Vorq::Casino::ICasinoModel;

static const Registered<GameTestingManager> registeredGameTestingManager;

static constexpr float spinPatience = 90, popupPatience = 60;  // real seconds

void GameTestingManager::OnCreated() { instance = this; }

static Ref<IServerProxy> GameServer() { return INetworkManager::Instance()->SelectProxy(ServerProxy::RGS); }

// The run

void GameTestingManager::BeginTesting(TestingMode mode, float testSpeed, const std::vector<std::string>& gameList) {
  if (testingRunning) return;
  testingRunning = true;
  currentTestingMode = mode;
  gamesToTest = gameList.empty() ? GamesInLobby() : gameList;
  currentGameIndex = 0;
  completedTestReports.clear();
  activeReport.reset();
  gameLoadTest = &Owner().Ensure<GameLoadTest>();
  gameUnloadTest = &Owner().Ensure<GameUnloadTest>();
  // EndTesting leaves these two listeners in place, so AddUnique is needed to keep a second run
  // from handling each result twice.
  gameLoadTest->OnTestComplete.AddUnique(this, &GameTestingManager::LoadComplete);
  gameUnloadTest->OnTestComplete.AddUnique(this, &GameTestingManager::UnloadComplete);
  GameServer()->ServerMessageEvent.AddUnique(this, &GameTestingManager::HearServer);
  GameServer()->ServerErrorEvent.AddUnique(this, &GameTestingManager::HearServerError);
  logListener.emplace(Platform::Log::Written,
                      [this](LogLevel level, const std::string& text) { HearLog(level, text); });
  Clock::SetTimeScale(testSpeed);
  NextGame();
}

void GameTestingManager::OnEnableControlEvent(CabinetInterface::DashButtonType) {
  const auto cabinet = CabinetInterface::ICabinetManager::Instance();
  // Removed first, so that only one enabling starts a run.
  cabinet->EnablingControlEvent.Remove(this, &GameTestingManager::OnEnableControlEvent);
  BeginTesting();
}

// Needs a casino model, which is not checked here. Tiles that are coming soon or under maintenance
// are left out, and a game that stands in several places is taken once, where it comes first.
std::vector<std::string> GameTestingManager::GamesInLobby() {
  using namespace Vorq::Casino;
  std::vector<std::string> games;
  const auto add = [&](const CarouselSlotItemData& tile) {
    const bool isOpen = tile.Type != CarouselItemType::ComingSoon && tile.State != tile.StateUnderMaintenance;
    if (isOpen && std::ranges::count(games, tile.Id) == 0) games.push_back(tile.Id);
  };
  for (const CarouselRoomData& room : ICasinoModel::Instance()->CarouselModel()->Rooms()) {
    for (const auto& tile : room.RoomItems) {
      if (const auto game = tile.As<CarouselSlotItemData>()) add(*game);
      const auto several = tile.As<CarouselSlotCollectionItemData>();
      // A collection brings its own slots. Any other tile leads to the SubItems of the room, which
      // are walked again for each such tile; add drops the repeats.
      for (const auto& game : several ? several->SlotItems : room.SubItems) add(*game);
    }
  }
  return games;
}

void GameTestingManager::EndTesting() {
  // A second call does nothing, so the summary is written once for a run.
  if (!std::exchange(testingRunning, false)) return;
  forceStopped = false;
  Clock::SetTimeScale(1);
  timeout.Stop();
  spinWait.Stop();
  logListener.reset();
  StopWaitingForPopups();
  // GameServer needs the network manager, which may already be gone when the run ends.
  if (const auto network = INetworkManager::Instance()) {
    GameServer()->ServerMessageEvent.Remove(this, &GameTestingManager::HearServer);
    GameServer()->ServerErrorEvent.Remove(this, &GameTestingManager::HearServerError);
  }
  Platform::Log::Write(LogLevel::Log, Summary());
  TestingComplete();
}

std::string GameTestingManager::Summary() const {
  int passed = 0, failed = 0;
  std::string games;
  for (const GameTestReport& each : completedTestReports) {
    ++(each.FailedTestCount < 1 ? passed : failed);
    games += Format("{0}: {1} PASSED | {2} {3}\n", each.GameName, each.PassedTestCount, each.FailedTestCount,
                    ApplyFailedColor("FAILED", each.FailedTestCount > 0));
  }
  // The last report is enough to look at, because StartGame begins no other game after an app
  // fail.
  const bool isCutShort =
      !completedTestReports.empty() && completedTestReports.back().FailLevel() == TestFailLevel::AppFail;
  return Format("<TEST RESULT>TESTING COMPLETE - {0} GAMES TESTED{1}\nTOTALS: {2} PASSED | {3} {4}\n\n{5}",
                completedTestReports.size(), isCutShort ? "\nTESTING INTERRUPTED DUE TO APP FAIL" : "", passed, failed,
                ApplyFailedColor("FAILED", failed > 0), games);
}

// What is in the way

bool GameTestingManager::WaitsForPopups(Step step) {
  const auto casino = ICasinoManager::Instance();
  // The event calls the same step again, which comes back here. Taking it off first keeps it from
  // being registered twice, and leaves nothing behind when the way is free.
  casino->PopupQueueFinishedEvent.Remove(this, step);
  if (!casino->PopupActive() && !casino->PopupQueued()) return false;
  casino->PopupQueueFinishedEvent.Add(this, step);
  RestartTimeout(popupPatience);
  // The caller has to return now; the step runs again when the popups have finished, or TimedOut
  // takes over.
  return true;
}

void GameTestingManager::StopWaitingForPopups() {
  const auto casino = ICasinoManager::Instance();
  if (!casino) return;
  // Must name every step that is given to WaitsForPopups, or a late popup could call one after the
  // run has moved on.
  for (const Step step :
       {&GameTestingManager::NextGame, &GameTestingManager::NextTest, &GameTestingManager::UnloadGame}) {
    casino->PopupQueueFinishedEvent.Remove(this, step);
  }
}

void GameTestingManager::LateUpdate() {
  if (!testingRunning) return;
  UnitTestUtility::PutPopupAside(popupButtons);
  if (tempGameCycleTest && tempGameCycleTest->IsActive()) tempGameCycleTest->SimulateInput();
}

bool GameTestingManager::CanSpin() const {
  using DashController = Vorq::Cabinet::DashController;
  const auto dashes = UnitTestUtility::FindObjectsInScenes<DashController>();
  return !ICasinoModel::Instance()->ApplicationStateModel()->SpinActive() && !dashes.empty() &&
         dashes.front()->State() == DashController::DashState::Enabled && IGameLayer::Instance()->GameHasControl() &&
         IGameLayer::Instance()->AllowGameExit();
}

Routine GameTestingManager::WaitForSpin() {
  RestartTimeout(spinPatience);
  const auto hand = Make<TestInputHelper>();
  hand->Initialize();
  while (testingRunning && !CanSpin()) {
    const bool isInBonus = ICasinoModel::Instance()->ApplicationStateModel()->CurrentGameState().IsInBonus();
    // A bonus holds the spin back until somebody plays it, so the input is simulated until it is
    // over.
    if (isInBonus) hand->SimulateInput();
    co_await NextFrame();
  }
  // The run may have ended while this waited.
  if (testingRunning) NextTest();
}

// There is one timeout at a time, and a new one replaces the old. It goes by real time, so a
// faster testSpeed does not shorten it.
void GameTestingManager::RestartTimeout(float seconds) {
  timeout.Stop();
  if (testingRunning) timeout = StartRoutine(Timeout(Clock::RealNow() + seconds));
}

Routine GameTestingManager::Timeout(double end) {
  while (Clock::RealNow() < end) co_await NextFrame();
  TimedOut();
}

void GameTestingManager::TimedOut() {
  static constexpr int mostUnloads = 3;
  spinWait.Stop();
  if (!activeReport) {  // a popup holds up the next game
    StopWaitingForPopups();
    return StartGame();
  }
  const Ref<IUnitTest> test = RunningTest();
  // Counts only while unloading. When the first unload hangs, two timeouts lead to another try and
  // the third gives up.
  if (state == TestingState::Unloading && ++unloadsInVain >= mostUnloads) return gameUnloadTest->GiveUp();
  // A running test ends with an error, and the next step is left to the handler of its
  // OnTestComplete.
  if (test && state != TestingState::Unloading) {
    test->AppendMessage(TestMessageType::Error, "Test timed out.");
    test->ForceStopTest(true);
    return;
  }
  activeReport->AppendToLastResult(TestMessageType::Warning, "Testing timed out before next test started.");
  // Whatever still lies over it.
  StopWaitingForPopups();
  // At least 1, so that UnloadGame does not wait for popups again. After a timeout between tests
  // the count starts here, and the second hanging unload gives up.
  unloadsInVain = std::max(unloadsInVain, 1);
  if (IGameLayer::Instance()->Loaded()) return UnloadGame();
  FinishReport();
  StartGame();
}

// One game

void GameTestingManager::NextGame() {
  if (!WaitsForPopups(&GameTestingManager::NextGame)) StartGame();
}

void GameTestingManager::StartGame() {
  const bool isAppBroken =
      !completedTestReports.empty() && completedTestReports.back().FailLevel() == TestFailLevel::AppFail;
  // The index already points to the next game while one is tested, which is why UnloadGame
  // subtracts 1.
  if (isAppBroken || forceStopped || currentGameIndex == gamesToTest.size()) return EndTesting();
  const std::string& game = gamesToTest[currentGameIndex++];
  activeReport.emplace(game, 2);
  state = TestingState::Loading;
  // Retries and cheats belong to one game; leftover cheats would let tests run that the new game
  // cannot serve.
  unloadsInVain = 0;
  cheatIndexMap.clear();
  gameLoadTest->Perform(game);
}

void GameTestingManager::RegisterGameMap(UnitTestMapping& testMap) {
  // Only a pointer is kept, so the map has to announce its end through OnMappingDestroyed.
  gameMap = &testMap;
  testMap.TestingMode = currentTestingMode;
  if (activeReport) activeReport->IncrementTestCount(testMap.Count());
  testMap.OnMappingDestroyed.AddUnique(this, &GameTestingManager::MappingDestroyed);
}

void GameTestingManager::LoadComplete(const TestResult& result) {
  timeout.Stop();
  activeReport->AddTestResult(result);
  const auto game = GameController::Instance();
  const bool isThere = game && result.FailLevel < TestFailLevel::GameFail;
  // A game that failed to load, or whose map has no tests, goes straight to unloading. One without
  // a map gets a single default spin test below.
  if (!isThere || (gameMap && gameMap->Count() == 0)) return UnloadGame();
  if (gameMap) return NextTest();
  tempGameCycleTest = &game->Owner().AddChild("TempGameCycleTest").Add<DefaultSpinTest>();
  activeReport->IncrementTestCount(1);
  tempGameCycleTest->OnTestComplete.AddUnique(this, &GameTestingManager::TestComplete);
  tempGameCycleTest->Perform();
}

void GameTestingManager::NextTest() {
  // Popups first, then a game that is ready to spin; both waits come back to this method, and
  // everything is checked again.
  if (WaitsForPopups(&GameTestingManager::NextTest)) return;
  spinWait.Stop();
  if (!CanSpin()) {
    spinWait = StartRoutine(WaitForSpin());
    return;
  }
  state = TestingState::GameTests;
  Ref<IUnitTest> test = gameMap ? gameMap->GetNextTest() : nullptr;
  // Without cheats from the server these tests cannot run. Each one skipped is taken off the
  // expected count: 5 planned with 2 skipped leaves 3.
  while (test && test->RequiresCheats() && cheatIndexMap.empty()) {
    activeReport->IncrementTestCount(-1);
    test = gameMap->GetNextTest();
  }
  if (!test) return UnloadGame();
  test->OnTestComplete.AddUnique(this, &GameTestingManager::TestComplete);
  test->Perform();
}

void GameTestingManager::TestComplete(const TestResult& result) {
  timeout.Stop();
  spinWait.Stop();
  activeReport->AddTestResult(result);
  // Anything worse than a failed test skips the rest of the game. The default spin test has no
  // map, so unloading follows it directly.
  const bool goesOn =
      result.FailLevel <= TestFailLevel::TestFail && !forceStopped && gameMap && gameMap->HasMoreTests();
  goesOn ? NextTest() : UnloadGame();
}

// A game that has not come needs not go.
void GameTestingManager::UnloadGame() {
  if (unloadsInVain == 0 && WaitsForPopups(&GameTestingManager::UnloadGame)) return;
  state = TestingState::Unloading;
  const auto games = IGameLayer::Instance();
  // A game still loading has to be unloaded too. If there is neither, the report closes without an
  // unload result.
  if (games->Loaded() || games->Loading()) return gameUnloadTest->Perform(gamesToTest[currentGameIndex - 1]);
  FinishReport();
  NextGame();
}

void GameTestingManager::UnloadComplete(const TestResult& result) {
  timeout.Stop();
  // Its scenes may go when the next game is on its way.
  if (gameMap) gameMap->OnMappingDestroyed.Remove(this, &GameTestingManager::MappingDestroyed);
  gameMap = nullptr;
  activeReport->AddTestResult(result);
  FinishReport();
  NextGame();
}

void GameTestingManager::FinishReport() {
  // Needs an active report and leaves it empty, by which TimedOut knows that the run is between
  // games.
  completedTestReports.push_back(*std::exchange(activeReport, {}));
  Platform::Log::Write(LogLevel::Log, completedTestReports.back().ToString());
}

// The game has gone in the middle of its tests.
void GameTestingManager::MappingDestroyed(UnitTestMapping& testMap) {
  const Ref<IUnitTest> test = testMap.CurrentTest();
  gameMap = nullptr;
  // While unloading this is expected. The state stays so until StartGame, so a map that goes
  // between two games does not end the run.
  if (!testingRunning || state == TestingState::Unloading) return;
  if (test && test->IsActive()) activeReport->AddTestResult(test->ForceStopTest(false));
  FinishReport();
  EndTesting();
  // EndTesting has dropped the log listener by now, so this reaches the log but no report.
  Platform::Log::Error("Test Map Destroyed At Invalid Time");
}

// What the tests hear

Ref<IUnitTest> GameTestingManager::RunningTest() const {
  Ref<IUnitTest> test = gameMap ? gameMap->CurrentTest() : Ref<IUnitTest>(tempGameCycleTest);
  // Later lines take precedence: an active load test comes before all others, and an unload before
  // the tests of the game.
  if (state == TestingState::Unloading) test = gameUnloadTest;
  if (gameLoadTest && gameLoadTest->IsActive()) test = gameLoadTest;
  return test && test->IsActive() ? test : nullptr;
}

void GameTestingManager::HearServer(const INetworkData& message) {
  const std::string command = TextOf(message["command"]);
  // Kept here even when no map has registered yet, as NextTest needs the cheats later. The running
  // test does not hear this message.
  if (command == ServerCommands::GetMachineInfo) {
    cheatIndexMap = UnitTestUtility::ParseCheats(message);
    cheatsToBonuses = UnitTestUtility::CheatsToBonuses(message);
    if (gameMap) gameMap->OnMachineInfo(message);
    return;
  }
  const Ref<IUnitTest> test = RunningTest();
  const auto hearer = test.As<IServerMessageUnitTest>();
  if (!hearer) return;
  const bool goesOn =
      IsSpin(command) || command == ServerCommands::PresentationComplete || command == ServerCommands::SetPowerHitData;
  // Only these commands show that play moves on; others are passed on without more time. It has to
  // come before the hearer, because a test that completes there stops the timeout, and a later
  // restart would leave one running.
  if (goesOn) RestartTimeout(test->TimeoutDuration());
  hearer->OnServerMessageEvent(command, message);
}

void GameTestingManager::HearServerError(const INetworkData& error) {
  if (const auto hearer = RunningTest().As<IServerMessageUnitTest>()) hearer->OnServerErrorEvent(error);
}

// What the app only warns of, such as a missing picture, stands in the report and fails nothing.
void GameTestingManager::HearLog(LogLevel level, const std::string& text) {
  // This also keeps out the reports that the manager itself writes.
  if (level == LogLevel::Log) return;
  if (!Platform::IsMainThread()) {
    return Platform::PostToMainThread([level, text] {
      // The manager may be gone by the time the main thread gets to this.
      if (instance) instance->HearLog(level, text);
    });
  }
  const TestMessageType type = level == LogLevel::Warning ? TestMessageType::Warning : TestMessageType::Error;
  if (const Ref<IUnitTest> test = RunningTest()) test->AppendMessage(type, text);
}

}  // namespace Games::Shared::UnitTesting
