/*
 * Plays spins that lead away from the base game or win a jackpot, on top of the single spin that
 * GameCycleTest drives. The tests find their parts and hook their events before the spin, and
 * GetCheat settles the outcome to ask for. HandleSpinResult keeps what the reply said in members,
 * and later events, such as forwarded wins or the jackpot popup, are held against it.
 */
#include "BonusTests.h"

#include "base/TakeValue.h"
#include "base/commands/play/Jackpots.h"
#include "engine/input/PointerDispatcher.h"
#include "tools/qa/testing/GameTestingManager.h"
#include "tools/qa/testing/UnitTestUtility.h"

namespace Games::Shared::UnitTesting {

using Integration::ChildrenOf;
using Integration::TextOf;
using Integration::ValueOr;

static const Registered<BonusSpinTest> registeredBonusSpinTest;
static const Registered<FeatureSpinTest> registeredFeatureSpinTest;
static const Registered<BonusTestWithPickScreen> registeredBonusTestWithPickScreen;
static const Registered<ProgressiveWinTest> registeredProgressiveWinTest;
static const Registered<Match3JackpotTest> registeredMatch3JackpotTest;

// Away and back

void BonusSpinTest::Describe(Fields& fields) {
  GameCycleTest::Describe(fields);
  fields(NAMED(bonusCheatIndex, baseSceneName, checkBaseGameNextLocation, transitionController));
  fields("bonusCheatName", cheatName);
  fields.Formerly("_inputSimulator", _inputHelper);
}

// The first component of that kind in those given, when the test has none.
template <class T>
static void Complete(Ref<T>& part, const std::vector<T*>& all) {
  // An empty list leaves the part null, so callers test it again.
  if (!part && !all.empty()) part = all.front();
}

bool BonusSpinTest::ValidateComponents() {
  Complete(transitionController, UnitTestUtility::FindObjectsInScenes<TransitionController>());
  if (!transitionController) Complain("Transition Controller Not Found");
  // The base is asked even without a controller, so one run tells of both lacks. On false Perform
  // ends the test before any spin.
  if (!GameCycleTest::ValidateComponents() || !transitionController) return false;
  transitionController->FinishedTransition.AddUnique(this, &BonusSpinTest::FinishedTransition);
  return true;
}

void BonusSpinTest::Cleanup() {
  GameCycleTest::Cleanup();
  if (transitionController) transitionController->FinishedTransition.Remove(this, &BonusSpinTest::FinishedTransition);
}

// Tries the number, then the name, then the first listed bonus that IsMeant accepts. Something is
// returned in every case, so these tests don't spin without a cheat.
std::optional<std::string> BonusSpinTest::GetCheat() const {
  const auto manager = GameTestingManager::Instance();
  for (const auto& [name, code] : manager->CheatIndexMap()) {
    if (code == bonusCheatIndex) return name;
  }
  if (bonusCheatIndex >= 0) return "number " + std::to_string(bonusCheatIndex);  // which the machine doesn't list
  if (!cheatName.empty()) return cheatName;
  for (const auto& [name, feature] : manager->CheatsToBonuses()) {
    if (IsMeant(feature)) return name;
  }
  // Perform looks this word up like any cheat name and, when the machine lacks it, ends the test
  // there.
  return Destination();
}

void BonusSpinTest::HandleSpinResult(const INetworkData& spin) {
  // Read before the base call, which sets spinDataReceived. Later replies, such as the last of a
  // bonus, may rightly lead to the base game.
  const bool isFirst = !spinDataReceived;
  GameCycleTest::HandleSpinResult(spin);
  // Whole names are compared, unlike in LeadsToBase: "Base.TrapPick" gets past this, "BaseGame"
  // ends the test.
  if (!isFirst || !checkBaseGameNextLocation || (nextLocation != "Base" && nextLocation != "BaseGame")) return;
  Complain("Next location was not " + Destination() + ".");
  InvokeTestComplete();
}

void BonusSpinTest::FinishedTransition(const std::string& sceneName) {
  RestartTimeout();
  if (sceneName == baseSceneName) Note("Returned to " + sceneName);
}

// A feature inside a scene

void FeatureSpinTest::Describe(Fields& fields) {
  BonusSpinTest::Describe(fields);
  fields(NAMED(featureController));
  // Fills two inherited members, so GetCheat works here unchanged.
  fields("featureCheatIndex, featureCheatName", bonusCheatIndex, cheatName);
}

bool FeatureSpinTest::ValidateComponents() {
  Complete(featureController, UnitTestUtility::FindObjectsInScene<FeatureController>(UnitTestUtility::SceneOf(*this)));
  if (!featureController) Miss("FeatureController Not Found");
  // Passes over BonusSpinTest, since a feature needs no TransitionController. A missing
  // featureController has to end the test here, because IsMeant uses it when GetCheat runs.
  if (!GameCycleTest::ValidateComponents() || !featureController) return false;
  featureController->AllFeaturesComplete.AddUnique(this, &FeatureSpinTest::AllFeaturesComplete);
  return true;
}

void FeatureSpinTest::Cleanup() {
  BonusSpinTest::Cleanup();
  if (featureController) featureController->AllFeaturesComplete.Remove(this, &FeatureSpinTest::AllFeaturesComplete);
}

// RollupCompleted asks this, so a win counted while a feature is running doesn't end the test.
bool FeatureSpinTest::IsHome() const {
  return BonusSpinTest::IsHome() && featureController && !featureController->CurrentFeature();
}

// A certain pick

void BonusTestWithPickScreen::Describe(Fields& fields) {
  BonusSpinTest::Describe(fields);
  fields(NAMED(pickScreenSceneName, pickButtonName));
  fields("bonusCheat", bonusCheatIndex);
}

bool BonusTestWithPickScreen::ValidateComponents() {
  // A second run must not start with the wait or the button of the last.
  waitingForPickButton = false;
  pickButton = nullptr;
  for (IPickButton* each : UnitTestUtility::FindObjectsInScenes<IPickButton>()) {
    if (!pickButton && each->GameObject().name == pickButtonName) pickButton = each;
  }
  if (!pickButton) Miss("Could not find the " + pickButtonName + " Pick Button");
  return BonusSpinTest::ValidateComponents() && pickButton;
}

void BonusTestWithPickScreen::FinishedTransition(const std::string& sceneName) {
  BonusSpinTest::FinishedTransition(sceneName);
  // Or-ed, not assigned: when another scene follows before the press, the press stays due.
  waitingForPickButton |= sceneName == pickScreenSceneName;
}

// Ordinary input goes on until the wanted button is enabled. The flag drops before the touch, so
// one arrival at the screen gives one press.
void BonusTestWithPickScreen::SimulateInput() {
  if (!waitingForPickButton) return BonusSpinTest::SimulateInput();
  if (!pickButton || !pickButton->Enabled()) return BonusSpinTest::SimulateInput();
  RestartTimeout();
  waitingForPickButton = false;
  Note("Simulating " + pickButtonName + " Pick Button Press");
  PointerDispatcher::Touch(&pickButton->GameObject());
}

// Jackpots

void ProgressiveWinTest::Describe(Fields& fields) {
  GameCycleTest::Describe(fields);
  fields(NAMED(winsForwarder, progressiveLevelName));
}

void ProgressiveWinTest::Perform() {
  // The base Perform presses spin, so the listener has to be on before it.
  if (winsForwarder) winsForwarder->ForwardWins.AddUnique(this, &ProgressiveWinTest::ForwardWins);
  GameCycleTest::Perform();
}

void ProgressiveWinTest::Cleanup() {
  GameCycleTest::Cleanup();
  triggeredProgressives.clear();
  if (winsForwarder) winsForwarder->ForwardWins.Remove(this, &ProgressiveWinTest::ForwardWins);
}

void ProgressiveWinTest::CollectLevels(const INetworkData& levels, const std::string& what) {
  for (const INetworkData& each : ChildrenOf(levels)) {
    if (!ValueOr(each["Triggered"], false)) continue;
    Note("Triggered " + what + ": " + each.Name());
    triggeredProgressives.push_back({ValueOr<std::int64_t>(each["Amount"], 0), each.Name()});
  }
}

void ProgressiveWinTest::HandleSpinResult(const INetworkData& spin) {
  GameCycleTest::HandleSpinResult(spin);
  // A run can bring several replies; the levels kept are those of the latest.
  triggeredProgressives.clear();
  for (const INetworkData& group : ChildrenOf(spin["Progressives"]))
    CollectLevels(group, group.Name() + " progressive");
  for (const INetworkData& module : ChildrenOf(spin["Modules"])) {
    CollectLevels(module["Progressives"], "module progressive");
  }
  // With a forwarder the comparison waits for ForwardWins.
  if (!winsForwarder && !triggeredProgressives.empty()) CheckWinnings(spin["SpinResult"]["Winnings"]);
}

void ProgressiveWinTest::Compare(const std::string& level, std::int64_t amount) {
  const auto triggered = std::ranges::find(triggeredProgressives, level, &ProgressiveWin::Level);
  if (triggered == triggeredProgressives.end() || triggered->WinAmount != amount) {
    Complain("Awarded value does not match progressive amount!");
  }
}

void ProgressiveWinTest::CheckWinnings(const INetworkData& winnings) {
  for (const INetworkData& kind : ChildrenOf(winnings)) {
    if (kind.DataType() != Integration::DataType::Object) continue;
    for (const INetworkData& win : kind.ChildData()) {
      const std::string level = TextOf(win["ProgressiveLevelName"]);
      const bool isTriggered = std::ranges::count(triggeredProgressives, level, &ProgressiveWin::Level) > 0;
      // The first win of a triggered level decides. A missing amount becomes -1, unlike the 0 of
      // CollectLevels, so two gaps don't pass as equal.
      if (isTriggered) return Compare(level, ValueOr<std::int64_t>(win["Amount"], -1));
    }
  }
  Complain("No matching progressive win found!");
}

void ProgressiveWinTest::ForwardWins(const WinList& wins) {
  const auto win =
      std::ranges::find_if(wins, [&](const auto& each) { return each->ProgressiveLevelName == progressiveLevelName; });
  win == wins.end() ? Complain("No matching progressive win found!")
                    : Compare(progressiveLevelName, (*win)->AwardValue);
}

// Three alike

// "Level3" is 3. What ends in no digit is none.
static int LevelIn(const std::string& name) {
  // The cast is needed because isdigit can be undefined for negative char values.
  return !name.empty() && std::isdigit(static_cast<unsigned char>(name.back())) ? name.back() - '0' : -1;
}

static int TriggeredLevel(const INetworkData& spin) {
  for (const INetworkData& each : ChildrenOf(spin["Modules"]["PT"]["Progressives"])) {
    if (ValueOr(each["Triggered"], false)) return LevelIn(each.Name());
  }
  return -1;
}

// The first thing that has been picked three times, counted from 1.
static int PickedLevel(const INetworkData& spin) {
  std::map<int, int> times;
  const INetworkData picks = spin["SpinResult"]["PickThreeBonusParameters"]["Picks"];
  if (!picks) return -1;
  for (const int pick : picks.GetIntArrayData()) {
    // Picks count from 0, levels from 1. For 2, 0, 2, 1, 2 the third 2 comes last and gives level
    // 3.
    if (++times[pick] == 3) return pick + 1;
  }
  return -1;
}

void Match3JackpotTest::Perform() {
  match3Win = 0;
  jackpotEventHit = false;
  BonusSpinTest::Perform();
}

void Match3JackpotTest::HandleSpinResult(const INetworkData& spin) {
  BonusSpinTest::HandleSpinResult(spin);
  // Replies from other places are passed over and leave match3Win as it was.
  if (PlaceIn(spin, "Location") != "PickThreeBonus") return;
  const auto wins = ChildrenOf(spin["SpinResult"]["Winnings"]["OverlayWins"]);
  const int paid = wins.empty() ? -1 : LevelIn(TextOf(wins.front()["ProgressiveLevelName"]));
  if (!wins.empty()) match3Win = ValueOr<std::int64_t>(wins.front()["Amount"], 0);
  // Leaves on -1; otherwise three missing levels would compare as equal.
  if (paid == -1) return Complain("Progressive level not found!");
  if (TriggeredLevel(spin) != paid || PickedLevel(spin) != paid) Complain("Progressive levels did not match!");
}

void Match3JackpotTest::OnServerMessageEvent(const std::string& command, const INetworkData& data) {
  BonusSpinTest::OnServerMessageEvent(command, data);
  if (command != ServerCommands::ProgressiveJackpotHit) return;
  Note("Jackpot popup event received.");
  jackpotEventHit = true;
  // Counts on the reply having been handled before the popup message, as match3Win is 0 until
  // then.
  if (ValueOr<std::int64_t>(data["data"]["topAwardWin"], 0) != match3Win) {
    Complain("Jackpot popup win didn't match spin response win!");
  }
}

// Runs when a win has been counted at home, so the popup has to have come by then.
void Match3JackpotTest::Check() {
  if (!jackpotEventHit) Complain("Jackpot hit event did not occur.");
}

}  // namespace Games::Shared::UnitTesting
