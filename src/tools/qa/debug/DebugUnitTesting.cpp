/*
 * Runs the testers' page for testing games. Init finds or adds the testing manager and connects
 * the buttons, so clicks have no effect before it. The tests button unfolds the start buttons,
 * which hand the mode, the speed and the ticked games to the manager. The ticks are kept in the
 * checkboxes themselves, which are made when the list is first opened or a run begins.
 */
#include "DebugUnitTesting.h"

namespace Vorq::Casino::Debug {

static const Registered<DebugUnitTesting> registeredDebugUnitTesting;

void DebugUnitTesting::Describe(Fields& fields) {
  fields(NAMED(testingButton, shortTestingButton, fullTestingButton, testSpeedToggle, gameListButton, gameScrollView,
               dummyGameEntry, speedButtonFormat, currentGames, availableSpeeds));
}

void DebugUnitTesting::Init() {
  using Page = DebugUnitTesting;
  SceneObject& root = World::Instance().Root();
  testingManager = root.GetBelow<GameTestingManager>(true);
  // A manager that is already below the root is used again, so a new page does not add a second
  // one.
  if (!testingManager) testingManager = &root.AddChild("GameTesting").Add<GameTestingManager>();
  testingButton->ClickEvent.Add(this, &Page::TestingButtonOnClickEvent);
  shortTestingButton->ClickEvent.Add(this, &Page::ShortTestingButtonOnClickEvent);
  fullTestingButton->ClickEvent.Add(this, &Page::FullTestingButtonOnClickEvent);
  gameListButton->ClickEvent.Add(this, &Page::GameListButtonOnClickEvent);
  testSpeedToggle->ClickEvent.Add(this, &Page::TestSpeedToggleOnClickEvent);
}

void DebugUnitTesting::OnStarted() { ShowSpeed(); }

// A run

void DebugUnitTesting::TestingButtonOnClickEvent(IAnalyticButton&) {
  if (testingManager->TestingRunning()) {
    // The label goes back at once, without waiting for the manager to report that it is done.
    TestingManagerOnTestingComplete();
    return testingManager->StopTestingAfterNextTest();
  }
  StartButtons().SetActive(!StartButtons().Active());
  if (!StartButtons().Active()) gameScrollView->Owner().SetActive(false);
}

void DebugUnitTesting::BeginTesting(TestingMode mode) {
  StartButtons().SetActive(false);
  gameScrollView->Owner().SetActive(false);
  testingButton->SetData("Stop Testing", "Tests");
  // This happens at each start, so a plain Add would pile up handlers.
  testingManager->TestingComplete.AddUnique(this, &DebugUnitTesting::TestingManagerOnTestingComplete);
  // EnabledGames reads the checkboxes, so they have to exist even if the tester has never opened
  // the list.
  MakeGameToggles();
  testingManager->BeginTesting(mode, testSpeed, EnabledGames());
}

void DebugUnitTesting::TestSpeedToggleOnClickEvent(IAnalyticButton&) {
  if (availableSpeeds.empty()) return;
  const auto now = std::ranges::find(availableSpeeds, testSpeed);
  // With 5, 2 and 1 the clicks go 5, 2, 1 and back to 5. A speed that is not in the list is
  // followed by the first one.
  const bool isLast = now == availableSpeeds.end() || std::next(now) == availableSpeeds.end();
  testSpeed = isLast ? availableSpeeds.front() : *std::next(now);
  ShowSpeed();
}

void DebugUnitTesting::ShowSpeed() { testSpeedToggle->SetData(Format(speedButtonFormat, testSpeed), "Speed Toggle"); }

// The games

void DebugUnitTesting::GameListButtonOnClickEvent(IAnalyticButton&) {
  SceneObject& list = gameScrollView->Owner();
  list.SetActive(!list.Active());
  if (list.Active()) MakeGameToggles();
}

void DebugUnitTesting::MakeGameToggles() {
  // The checkboxes are kept once made, so closing and opening the list does not lose the tester's
  // ticks.
  if (!gameToggles.empty()) return;
  allGamesToggle = AddToggle("ToggleAll", "All", currentGames.empty());
  allGamesToggle->ChangeCheckboxState.Add(this, &DebugUnitTesting::ToggleAll);
  for (const std::string& game : GameTestingManager::GamesInLobby()) {
    const bool isOn = currentGames.empty() || std::ranges::count(currentGames, game) > 0;
    gameToggles.push_back(AddToggle(game, game, isOn));
    gameToggles.back()->ChangeCheckboxState.Add(this, &DebugUnitTesting::ToggleGame);
  }
  gameScrollView->ResetMenuPosition();
}

Ref<Checkbox> DebugUnitTesting::AddToggle(const std::string& name, const std::string& label, bool isOn) {
  const auto list = gameScrollView->Owner().GetBelow<LayoutGroup>(true);
  SceneObject& entry = dummyGameEntry->Owner().Copy(list ? list->Owner() : *dummyGameEntry->Owner().Parent());
  // EnabledGames returns this name to the manager, so it must stay the game's own; the label is
  // just for show.
  entry.name = name;
  entry.SetActive(true);
  if (const auto text = entry.GetBelow<Label>(true)) text->text = label;
  const Ref<Checkbox> toggle = entry.Get<Checkbox>();
  toggle->SetCheckedState(isOn);
  return toggle;
}

void DebugUnitTesting::ToggleAll(bool isOn) {
  for (const Ref<Checkbox>& game : gameToggles) game->SetCheckedState(isOn);
}

void DebugUnitTesting::ToggleGame(bool) {
  // Unticking one game unticks "All" as well, and ticking the last missing one ticks it again.
  allGamesToggle->SetCheckedState(
      std::ranges::all_of(gameToggles, [](const Ref<Checkbox>& game) { return game->CheckedState(); }));
}

std::vector<std::string> DebugUnitTesting::EnabledGames() const {
  std::vector<std::string> games;
  for (const Ref<Checkbox>& game : gameToggles) {
    if (game->CheckedState()) games.push_back(game->Owner().name);
  }
  return games;
}

}  // namespace Vorq::Casino::Debug
