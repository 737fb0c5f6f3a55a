/*
 * Holds the tests that hardly depend on the game: loading and unloading it, looking for objects
 * that scenes want by name, raising the bet to its limit, and leafing through the rules. Each
 * Perform first opens the result through the base class. The check of the objects ends within that
 * call; the others, once under way, end later from an event or a routine, through
 * InvokeTestComplete. Cleanup runs when a test is stopped and again when it is destroyed, so it
 * must bear being called twice.
 */
#include "BasicTests.h"

#include "cabinet/dash/DashButton.h"
#include "casino/events/ClientEvents.h"
#include "casino/model/ICasinoModel.h"
#include "engine/input/PointerDispatcher.h"
#include "games/core/flow/StaticObjectManager.h"
#include "games/core/flow/statics/StaticObjectConditions.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/games/IGameLayer.h"
#include "tools/qa/testing/UnitTestUtility.h"

namespace Games::Shared::UnitTesting {

using Integration::IGameLayer;
using Integration::CabinetInterface::ICabinetManager;
using namespace Vorq;

static const Registered<StaticObjectTest> registeredStaticObjectTest;
static const Registered<MaxBetTest> registeredMaxBetTest;
static const Registered<GameRulesTest> registeredGameRulesTest;

// Into a game

void GameLoadTest::Perform(const std::string& newGameID) {
  UnitTestBase::Perform();
  gameID = newGameID;
  const auto layer = IGameLayer::Instance();
  // The listeners are there before the event is queued, so that no answer can come too early.
  // AddUnique and the removal in Cleanup keep a repeated run from hearing things twice.
  layer->ErrorLoading.AddUnique(this, &GameLoadTest::ErrorLoading);
  layer->FinishedLoading.AddUnique(this, &GameLoadTest::FinishedLoading);
  layer->GameReceivedControl.AddUnique(this, &GameLoadTest::GameReceivedControl);
  Note("Load Started");
  const auto casino = Casino::ICasinoModel::Instance();
  const auto wish = MakeCounted<Casino::LaunchGameEvent>(gameID);
  wish->SetAccountId(casino->PlayerModel()->AccountId());
  casino->EventQueueModel()->AddClientEventToQueue(wish, true);
}

void GameLoadTest::ErrorLoading(const std::string&) {
  // The complaint has to come before the end, because a message without an open result is dropped.
  // It sets TestFail, and the next line raises that to GameFail.
  Complain("Game Failed To Load");
  InvokeTestComplete(TestFailLevel::GameFail);
}

void GameLoadTest::FinishedLoading(const std::string& game) {
  // The wrong game does not end the test. It runs on until a game takes control, and then ends as
  // failed because of the error noted here.
  game == gameID ? Note("Game Loaded") : Complain("Loaded wrong game: " + game + " instead of " + gameID);
}

void GameLoadTest::GameReceivedControl(const std::string&, bool) {
  Note("Game took control");
  InvokeTestComplete();
}

void GameLoadTest::Cleanup() {
  // StopTest calls this before it tells the listeners, so they can no longer ask for the ID.
  gameID.clear();
  const auto layer = IGameLayer::Instance();
  // Cleanup also runs on destruction, when the layer may be gone already.
  if (!layer) return;
  layer->ErrorLoading.Remove(this, &GameLoadTest::ErrorLoading);
  layer->FinishedLoading.Remove(this, &GameLoadTest::FinishedLoading);
  layer->GameReceivedControl.Remove(this, &GameLoadTest::GameReceivedControl);
}

// And out of it

void GameUnloadTest::Perform(const std::string& newGameID) {
  UnitTestBase::Perform();
  gameID = newGameID;
  // Listens before the request goes out, for the same reason as in loading.
  IGameLayer::Instance()->FinishedUnloading.AddUnique(this, &GameUnloadTest::FinishedUnloading);
  Note("Unload Started");
  Casino::ICasinoModel::Instance()->ApplicationStateModel()->SendReturnToLobbyNetworkRequest();
}

void GameUnloadTest::FinishedUnloading(const std::string& game) {
  game == gameID ? Note("Game Unloaded") : Complain("Unloaded wrong game: " + game + " instead of " + gameID);
  // Ends the test for the wrong game too. The complaint above has then already made it a failure.
  InvokeTestComplete();
}

void GameUnloadTest::Cleanup() {
  gameID.clear();
  if (const auto layer = IGameLayer::Instance()) {
    layer->FinishedUnloading.Remove(this, &GameUnloadTest::FinishedUnloading);
  }
}

// What scenes want of each other

void StaticObjectTest::Describe(Fields& fields) {
  UnitTestBase::Describe(fields);
  fields(NAMED(namesToIgnore));
}

void StaticObjectTest::Perform() {
  UnitTestBase::Perform();
  for (const auto* user : UnitTestUtility::FindObjectsInScenes<IStaticObjectUser>()) {
    for (const std::string& name : user->GetUsedObjectNames()) {
      // Part of a name is enough: "Coin" in the list also leaves out "CoinPanel".
      const bool isIgnored =
          std::ranges::any_of(namesToIgnore, [&](const std::string& each) { return name.find(each) != name.npos; });
      if (name.empty() || isIgnored || StaticObjectManager::GetObject(name)) continue;
      // The complaint needs the owner and the scene, which are reached through the component. As a
      // cast to a reference it throws if the user is no Component.
      const auto& component = dynamic_cast<const Component&>(*user);
      // The search goes on after a complaint, so one run lists all that is missing.
      Complain("Could not find '" + name + "'. Used by " + component.Owner().name + " in " +
               UnitTestUtility::SceneOf(component).name);
    }
  }
  InvokeTestComplete();
}

// The bet

void MaxBetTest::Describe(Fields& fields) {
  UnitTestBase::Describe(fields);
  fields(NAMED(plusButtonName));
}

void MaxBetTest::Perform() {
  UnitTestBase::Perform();
  // Forgets the button of an earlier run, so that a missing one is noticed. If several have the
  // name, the last one found is used.
  plusButton = nullptr;
  for (auto* each : UnitTestUtility::FindObjectsInScenes<Cabinet::IncrementBetButton>()) {
    if (each->Owner().name == plusButtonName) plusButton = each;
  }
  if (plusButton) {
    // Has to be read before the first press, as Cleanup puts this bet back. Without a button it
    // stays empty, and Cleanup leaves the bet alone.
    betBefore = ICabinetManager::Instance()->GetCurrentDashConfiguration().BetIndex;
    StartRoutine(Raise());
  } else {
    Complain("Bet Increment Plus Button not found.");
    InvokeTestComplete();
  }
}

void MaxBetTest::Cleanup() {
  // Stops the presses first, or Raise could change the bet again after it was put back.
  StopRoutines();
  // Emptied as it is read, so that a second Cleanup, on destruction, does not set an old bet over
  // a newer one.
  const auto bet = std::exchange(betBefore, {});
  if (const auto cabinet = ICabinetManager::Instance(); cabinet && bet) cabinet->SetBetIndex(*bet, false, false);
}

Routine MaxBetTest::Raise() {
  using Skin = Cabinet::IncrementBetButton::IncrementBetButtonSkin;
  co_await NextFrame();
  // The skin tells whether the bet can still go up. The frame after each press gives the button
  // time to change it, and the button is checked anew because it may vanish meanwhile.
  while (plusButton && plusButton->GetButtonSkin() == Skin::Active) {
    PointerDispatcher::Touch(&plusButton->Owner());
    Note("Bet Up Pressed");
    co_await NextFrame();
  }
  Note("Max Bet Reached");
  // Stays the last statement, since it leads to Cleanup, which stops this very routine.
  InvokeTestComplete();
}

// The rules

void GameRulesTest::Describe(Fields& fields) {
  UnitTestBase::Describe(fields);
  fields(NAMED(gameRulesController));
}

void GameRulesTest::Perform() {
  UnitTestBase::Perform();
  if (!gameRulesController) {
    Complain("Game Rules Controller Not Found");
    return InvokeTestComplete();
  }
  closeButton = gameRulesController->closeButton;
  nextButton = gameRulesController->nextButton;
  backButton = gameRulesController->backButton;
  // Leaf uses all three without checking them, so a missing one ends the test before the rules
  // open.
  if (!closeButton || !nextButton || !backButton) {
    Complain("Missing game rules button");
    return InvokeTestComplete();
  }
  // Listens before the rules are shown, in case Opened comes during that call.
  gameRulesController->Opened.AddUnique(this, &GameRulesTest::Opened);
  gameRulesController->Closed.AddUnique(this, &GameRulesTest::Closed);
  gameRulesController->ShowGameRules();
}

void GameRulesTest::Opened() {
  Note("Game rules opened");
  StartRoutine(Leaf());
}

// Rules with a single page have neither of the two arrows.
Routine GameRulesTest::Leaf() {
  static constexpr float forEachPage = 0.5f;  // seconds, in which it has come
  co_await Seconds(forEachPage);
  // Suppose there are three pages and each arrow hides where it leads no further. Then next is
  // touched twice and back twice, which with the first wait makes 2.5 seconds before the rules are
  // closed. An arrow that never hides keeps the loop going until the test is stopped from outside.
  while (nextButton->Owner().ActiveInScene()) {
    PointerDispatcher::Touch(&nextButton->Owner());
    co_await Seconds(forEachPage);
  }
  Note("Navigated To Last Page");
  while (backButton->Owner().ActiveInScene()) {
    PointerDispatcher::Touch(&backButton->Owner());
    co_await Seconds(forEachPage);
  }
  Note("Navigated To First Page");
  // Noted before the touch, because Closed may come during it and end the test, after which notes
  // are dropped. The routine does not end the test itself; that is left to Closed.
  Note("Close button pressed");
  PointerDispatcher::Touch(&closeButton->Owner());
}

void GameRulesTest::Closed() {
  Note("Game rules closed");
  InvokeTestComplete();
}

void GameRulesTest::Cleanup() {
  // Comes before the check, so that Leaf is stopped even when the controller has gone.
  StopRoutines();
  if (!gameRulesController) return;
  gameRulesController->Opened.Remove(this, &GameRulesTest::Opened);
  gameRulesController->Closed.Remove(this, &GameRulesTest::Closed);
}

}  // namespace Games::Shared::UnitTesting
