/*
 * Drives one spin by events. Perform finds the parts, hooks the reels, the cabinet and the game,
 * asks for a cheat and presses spin; from then on messages and rollups move the test along.
 * Replies set nextLocation, rollups set rollingUp, and IsHome weighs the shared flags. A rollup
 * that completes while IsHome holds runs Check and ends the test.
 */
#include "GameCycleTest.h"

#include "base/TakeValue.h"
#include "base/commands/play/Machines.h"
#include "games/core/reels/Reel.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/games/IGameLayer.h"
#include "tools/qa/testing/GameTestingManager.h"
#include "tools/qa/testing/UnitTestUtility.h"

namespace Games::Shared::UnitTesting {

using Integration::IGameLayer;
using Integration::TextOf;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<GameCycleTest> registeredGameCycleTest;
static const Registered<DefaultSpinTest> registeredDefaultSpinTest;
static const Registered<ReelSpinTest> registeredReelSpinTest;
static const Registered<SymbolWindowTest> registeredSymbolWindowTest;

void GameCycleTest::Describe(Fields& fields) {
  UnitTestBase::Describe(fields);
  fields(
      NAMED(reelContainer, _inputHelper, cheatName, onlyWhereOffered, ignoreMissingPresentationComplete, needsReels));
}

// The start

void GameCycleTest::Perform() {
  UnitTestBase::Perform();
  if (!ValidateComponents()) return InvokeTestComplete();
  // A hand made by the derived test comes first, then that of the scene, then a plain one.
  // ownInputHelper keeps a made one alive; inputHelper merely refers to it.
  ownInputHelper = CreateInputHelper();
  const auto brought = _inputHelper && !ownInputHelper ? _inputHelper->Get<ITestInputHelper>() : nullptr;
  if (!brought && !ownInputHelper) ownInputHelper = Make<TestInputHelper>();
  inputHelper = brought ? Ref<ITestInputHelper>(brought) : Ref<ITestInputHelper>(ownInputHelper.get());
  inputHelper->Initialize();
  rollingUp = spinDataReceived = false;
  // A spin that stays in the base game need not wait for the message, so this starts true;
  // HandleSpinResult lowers it when a reply leads elsewhere.
  presentationCompleteReceived = true;
  HearReels(true);
  const auto cabinet = ICabinetManager::Instance();
  cabinet->WinRollupStartedEvent.AddUnique(this, &GameCycleTest::RollupStarted);
  cabinet->WinRollupCompleteEvent.AddUnique(this, &GameCycleTest::RollupCompleted);
  IGameLayer::Instance()->AllPlayElementsFinished.AddUnique(this, &GameCycleTest::AllPlayElementsFinished);

  const auto& cheats = GameTestingManager::Instance()->CheatIndexMap();
  // The cheat has to be in before the spin is pressed. One that the machine lacks ends the test,
  // without a complaint when onlyWhereOffered is set.
  if (const auto cheat = GetCheat()) {
    const auto known = cheats.find(*cheat);
    if (known == cheats.end()) {
      Miss("Cheat name was not found");
      return InvokeTestComplete();
    }
    Note("Using cheat: '" + *cheat + "'");
    UnitTestUtility::HandleCheat(known->second);
  }
  if (UnitTestUtility::HandleSpin()) return;
  Complain("Unable to find spin button to start spin.");
  InvokeTestComplete();
}

// True doesn't promise a container: with onlyWhereOffered set or needsReels off it may stay null,
// so its users test for that.
bool GameCycleTest::ValidateComponents() {
  if (!needsReels || reelContainer) return true;
  const auto reels = UnitTestUtility::FindObjectsInScene<IReelContainer>(UnitTestUtility::SceneOf(*this));
  if (!reels.empty()) reelContainer = reels.front();
  if (reelContainer || onlyWhereOffered) return true;
  Complain("Reel Container Not Found");
  return false;
}

// Any of them, or none.
std::optional<std::string> GameCycleTest::GetCheat() const {
  if (!cheatName.empty()) return cheatName;
  const auto& cheats = GameTestingManager::Instance()->CheatIndexMap();
  // With 3 cheats the draw is 0 to 3, the upper bound being left out, and 3 means no cheat.
  const int chosen = Random::Shared().Range(0, static_cast<int>(cheats.size()) + 1);
  if (chosen == static_cast<int>(cheats.size())) return {};
  return std::next(cheats.begin(), chosen)->first;
}

void GameCycleTest::HearReels(bool listen) {
  if (!reelContainer) return;
  // Removing first keeps a repeated call from adding a second listener.
  reelContainer->AllReelsStarted.Remove(this, &GameCycleTest::ReelContainerOnAllReelsStarted);
  reelContainer->AllReelsStopped.Remove(this, &GameCycleTest::ReelContainerOnAllReelsStopped);
  if (!listen) return;
  reelContainer->AllReelsStarted.Add(this, &GameCycleTest::ReelContainerOnAllReelsStarted);
  reelContainer->AllReelsStopped.Add(this, &GameCycleTest::ReelContainerOnAllReelsStopped);
}

void GameCycleTest::Cleanup() {
  // A GuardRollup left running would complain after the test is over.
  StopRoutines();
  HearReels(false);
  if (const auto game = IGameLayer::Instance()) {
    game->AllPlayElementsFinished.Remove(this, &GameCycleTest::AllPlayElementsFinished);
  }
  const auto cabinet = ICabinetManager::Instance();
  if (!cabinet) return;
  cabinet->WinRollupStartedEvent.Remove(this, &GameCycleTest::RollupStarted);
  cabinet->WinRollupCompleteEvent.Remove(this, &GameCycleTest::RollupCompleted);
}

// The spin

void GameCycleTest::SimulateInput() {
  if (!rollingUp && inputHelper) inputHelper->SimulateInput();
}

void GameCycleTest::OnServerMessageEvent(const std::string& command, const INetworkData& data) {
  if (!IsActive()) return;
  if (Integration::IsSpin(command)) HandleSpinResult(data["data"]["spinResult"]);
  if (command != ServerCommands::PresentationComplete) return;
  presentationCompleteReceived = true;
  Note("Presentation Complete Received");
}

void GameCycleTest::OnServerErrorEvent(const INetworkData& errorData) {
  const std::string text = TextOf(errorData["errorMessage"]);
  Complain(text.empty() ? "Response error received" : text);
  InvokeTestComplete(TestFailLevel::GameFail);
}

std::string GameCycleTest::PlaceIn(const INetworkData& spin, const char* where) {
  const std::string game = TextOf(spin[where]["Game"]);
  return game.empty() ? TextOf(spin[where]["Scene"]) : game;
}

void GameCycleTest::HandleSpinResult(const INetworkData& spin) {
  spinDataReceived = true;
  nextLocation = PlaceIn(spin, "NextLocation");
  // Lowered here but not raised: after a reply to "FreeGames", one that leads back to "BaseGame"
  // still waits for the Presentation Complete message.
  if (!LeadsToBase()) presentationCompleteReceived = false;
  Note("Spin Data Received - Location: " + PlaceIn(spin, "Location"));
}

void GameCycleTest::ReelContainerOnAllReelsStopped() {
  if (!spinDataReceived) Complain("Response never received");
  Note("Reel spin stopped");
}

// The win

bool GameCycleTest::IsHome() const {
  // "Base.TrapPick" begins over the reels when their own win has been counted.
  const bool leadsToFeature = nextLocation.find('.') != nextLocation.npos;
  // "FreeGames" fails LeadsToBase; "Base.TrapPick" passes it but has the dot; "BaseGame" passes
  // both.
  return spinDataReceived && (presentationCompleteReceived || ignoreMissingPresentationComplete) && LeadsToBase() &&
         !leadsToFeature;
}

// It says what it has waited for.
TestResult GameCycleTest::ForceStopTest(bool fireTestComplete) {
  if (spinDataReceived && LeadsToBase() && !IsHome()) Complain("Presentation Complete was not received");
  return UnitTestBase::ForceStopTest(fireTestComplete);
}

void GameCycleTest::RollupStarted(float duration) {
  Note("Rollup Started");
  rollingUp = duration > 0;
  // Away from home no guard is needed, as a completion there doesn't end the test.
  if (!rollingUp || !IsHome()) return;
  rollupGuard.Stop();
  rollupGuard = StartRoutine(GuardRollup(duration));
}

Routine GameCycleTest::GuardRollup(float duration) {
  // A rollup announced with 3 seconds is given up after 6, unless RollupCompleted stops this
  // routine first.
  co_await Seconds(2 * duration);
  rollingUp = false;
  Complain("Rollup never completed");
  InvokeTestComplete();
}

void GameCycleTest::RollupCompleted(bool) {
  Note("Rollup Completed");
  rollupGuard.Stop();
  rollingUp = false;
  // Wins counted on the way, say in free games, don't end the test.
  if (!IsHome()) return;
  Check();
  InvokeTestComplete();
}

// What the reels show

void SymbolWindowTest::Describe(Fields& fields) {
  GameCycleTest::Describe(fields);
  fields(NAMED(symbolWindowForwarder));
}

void SymbolWindowTest::HandleSpinResult(const INetworkData& spin) {
  GameCycleTest::HandleSpinResult(spin);
  const INetworkData window = spin["SpinResult"]["SymbolWindow"];  // several sets of reels have none in common
  // Each reply replaces the last. Without a window the names are empty, and Check has nothing to
  // compare unless there is a forwarder.
  symbolWindow = window ? ReadSymbolNames(window) : SymbolNames();
}

// Wilds that fly, run or grow over the reels are on no strip. The server names them, or what lies beneath.
void SymbolWindowTest::Check() {
  if (!reelContainer) return;
  const SymbolNames& told = symbolWindowForwarder ? symbolWindowForwarder->SymbolWindow() : symbolWindow;
  const auto shown = reelContainer->DisplayingSymbols();
  std::set<std::string> onStrips;
  for (int i = 0; i < reelContainer->ReelCount(); ++i) {
    const auto reel = reelContainer->Reel(i).As<Reel>();
    if (reel) onStrips.insert(reel->ReelStrip().begin(), reel->ReelStrip().end());
  }
  // A name on no strip is taken to lie over the reels. With strips of "A" and "K" and "K" told, a
  // shown "Wild" passes and a shown "A" fails. When no strips are known, names have to be equal.
  const auto liesOver = [&](const std::string& name) { return !onStrips.empty() && !onStrips.contains(name); };
  const auto isShown = [&](size_t reel, size_t row) {
    // Too few reels or rows, or an empty place, is a mismatch.
    if (reel >= shown.size() || row >= shown[reel].size() || !shown[reel][row]) return false;
    const std::string& name = shown[reel][row]->symbolName;
    return name == told[reel][row] || liesOver(name) || liesOver(told[reel][row]);
  };
  // Goes by what was told: further rows on display are ignored, and the first mismatch ends the
  // check.
  for (size_t reel = 0; reel < told.size(); ++reel) {
    for (size_t row = 0; row < told[reel].size(); ++row) {
      if (!isShown(reel, row)) return Complain("Symbol window doesn't match!");
    }
  }
}

}  // namespace Games::Shared::UnitTesting
