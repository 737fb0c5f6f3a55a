/*
 * Keeps the outcomes of the open machine as a tree of folders with ticks, and beside it a queue of
 * codes that the spins take one by one. HearServer fills the tree when another machine opens,
 * ticks on the screen change the queue, and ChooseOutcome takes its front and keeps it in asked
 * until the spin's result comes. The ticks say what is wanted and the queue in which order, so a
 * change to one has to reach the other. What is on the screen is thrown away and built anew from
 * the tree whenever a folder is drawn.
 */
#include "AutomationCheatSelection.h"

#include "base/TakeValue.h"
#include "base/commands/play/Machines.h"
#include "tools/qa/LabelPath.h"
#include "tools/qa/testing/UnitTestUtility.h"

namespace Vorq::Casino::Debug {

using Integration::TextOf;

static const Registered<AutomationCheatSelection> registeredAutomationCheatSelection;

void AutomationCheatSelection::Describe(Fields& fields) {
  fields(NAMED(disableAllButton, enableAllButton, disableFolderButton, enabledFolderButton, shuffleToggle, repeatToggle,
               allowCheatsToggle, windowSize, spacing, templateFolderButton, templateCheatToggle));
}

void AutomationCheatSelection::Init() {
  using Selection = AutomationCheatSelection;
  disableAllButton->ClickEvent.Add(this, &Selection::HandleDisableAll);
  enableAllButton->ClickEvent.Add(this, &Selection::HandleEnableAll);
  disableFolderButton->ClickEvent.Add(this, &Selection::HandleDisableFolder);
  enabledFolderButton->ClickEvent.Add(this, &Selection::HandleEnableFolder);
  shuffleToggle->SetCheckedState(false);
  repeatToggle->SetCheckedState(false);
  allowCheatsToggle->SetCheckedState(true);
  shuffleToggle->ChangeCheckboxState.Add(this, &Selection::HandleShuffle);
}

// The outcomes of the machine

void AutomationCheatSelection::HearServer(const INetworkData& message) {
  ParseAvailableCheats(message);
  if (TextOf(message["command"]) != ServerCommands::GetCheatSpinResult) return;
  // Each result settles the question, so that a later one cannot bring the same outcome back. If 7
  // was asked for and the result names no cheat, 7 returns to the front of the queue and is ticked
  // again.
  const std::optional<int> cheat = std::exchange(asked, {});
  // The spin was refused, or belonged to a bonus, whose end is known already.
  if (cheat && !message["data"]["spinResult"]["CheatName"]) PlayNext(*cheat);
}

// Nothing is chosen yet.
void AutomationCheatSelection::ParseAvailableCheats(const INetworkData& data) {
  if (TextOf(data["command"]) != ServerCommands::GetMachineInfo) return;
  const std::string machine = TextOf(data["data"]["machineId"]);
  if (machine.empty() || machine == currentGame) return;
  // The buttons go first, for they point to folders of the old tree. displayFolder has to let go
  // of it for the same reason.
  Clear();
  rootFolder = {.FolderName = "root"};
  currentGame = machine;
  displayFolder = nullptr;
  cheatIndexMap = Games::Shared::UnitTesting::UnitTestUtility::ParseCheats(data);
  // Turned round so that the tree follows the codes and not the alphabet. Of two names with one
  // code the first by alphabet stays, and NameOf finds that same one.
  std::map<int, std::string> inOrder;
  for (const auto& [name, code] : cheatIndexMap) inOrder.emplace(code, name);
  for (const auto& [code, name] : inOrder) AddCheat(name);
  // AddCheat ticks what it adds while cheats are allowed, so the ticks come off again here. The
  // queue made from them is empty, which drops the codes of the machine before.
  SetAll(rootFolder, false);
  GenerateQueue();
  if (!Owner().Active()) return;
  displayFolder = &rootFolder;
  DrawFolder();
}

void AutomationCheatSelection::AddCheat(const std::string& cheatName) {
  // A '>' anywhere makes dots part of the names: "Wheels>wheel 2.5" gives the folder "Wheels" and
  // the outcome "wheel 2.5".
  const char separator = cheatName.find('>') == cheatName.npos ? '.' : '>';
  std::vector<std::string> names = NamesIn(cheatName, separator);
  const std::string name = names.back();
  names.pop_back();
  CheatFolder* folder = &rootFolder;
  for (const std::string& each : names) {
    const auto known = std::ranges::find(folder->SubFolders, each, &CheatFolder::FolderName);
    // SubFolders is a list, so folders added later leave this pointer, and each ParentFolder taken
    // from it, valid.
    folder = known != folder->SubFolders.end() ? &*known : &folder->SubFolders.emplace_back(CheatFolder{each, folder});
  }
  folder->Cheats.push_back({cheatName, name, allowCheatsToggle->CheckedState()});
}

// What comes next

void AutomationCheatSelection::GenerateQueue() {
  std::vector<std::string> paths;
  CollectEnabled(rootFolder, paths);
  if (shuffleToggle->CheckedState()) Random::Shared().Shuffle(paths);
  queuedCheats.clear();
  for (const std::string& path : paths) {
    if (const auto known = cheatIndexMap.find(path); known != cheatIndexMap.end())
      queuedCheats.push_back(known->second);
  }
}

void AutomationCheatSelection::CollectEnabled(const CheatFolder& folder, std::vector<std::string>& paths) {
  for (const Cheat& each : folder.Cheats) {
    if (each.Enabled) paths.push_back(each.Path);
  }
  for (const CheatFolder& each : folder.SubFolders) CollectEnabled(each, paths);
}

bool AutomationCheatSelection::GetNextCheat(int& cheatIndex) {
  if (!allowCheatsToggle->CheckedState()) return false;
  // Ticks outlive their spins while repeating, so a new round can be built from them: with 3 and 7
  // ticked the spins get 3, 7, 3, 7. Shuffling draws a new order for each round.
  if (queuedCheats.empty() && repeatToggle->CheckedState()) GenerateQueue();
  if (queuedCheats.empty()) return false;
  cheatIndex = queuedCheats.front();
  queuedCheats.pop_front();
  return true;
}

void AutomationCheatSelection::PlayNext(int cheatIndex) {
  queuedCheats.push_front(cheatIndex);
  if (Cheat* const cheat = Find(rootFolder, NameOf(cheatIndex))) cheat->Enabled = true;
}

std::string AutomationCheatSelection::NextCheat() const {
  if (!allowCheatsToggle->CheckedState()) return "";
  if (!queuedCheats.empty()) return NameOf(queuedCheats.front());
  std::vector<std::string> again;
  if (repeatToggle->CheckedState()) CollectEnabled(rootFolder, again);
  return again.empty() ? "" : again.front();
}

std::string AutomationCheatSelection::NameOf(int cheatIndex) const {
  const auto known = std::ranges::find_if(cheatIndexMap, [&](const auto& each) { return each.second == cheatIndex; });
  return known == cheatIndexMap.end() ? "" : known->first;
}

std::optional<int> AutomationCheatSelection::ChooseOutcome() {
  int next = 0;
  if (!GetNextCheat(next)) return {};
  Cheat* const cheat = Find(rootFolder, NameOf(next));
  // The tick goes together with the queue entry. Otherwise the next GenerateQueue, as after a
  // change of shuffling, would bring the outcome again.
  if (cheat && !repeatToggle->CheckedState()) cheat->Enabled = false;
  Owner().SetActive(false);
  return asked = next;
}

// What the tester chooses

void AutomationCheatSelection::ToggleDisplay() {
  Owner().SetActive(!Owner().Active());
  if (!Owner().Active()) return;
  if (!displayFolder) displayFolder = &rootFolder;
  // Spins take ticks away while the panel is hidden, so the folder is drawn anew at each opening.
  DrawFolder();
}

AutomationCheatSelection::Cheat* AutomationCheatSelection::Find(CheatFolder& folder, const std::string& path) {
  const auto own = std::ranges::find(folder.Cheats, path, &Cheat::Path);
  if (own != folder.Cheats.end()) return &*own;
  for (CheatFolder& each : folder.SubFolders) {
    if (Cheat* const found = Find(each, path)) return found;
  }
  return nullptr;
}

void AutomationCheatSelection::SetAll(CheatFolder& folder, bool enabled) {
  for (Cheat& each : folder.Cheats) each.Enabled = enabled;
  for (CheatFolder& each : folder.SubFolders) SetAll(each, enabled);
}

// Other folders keep their ticks, yet the whole queue is built anew, so an order made by single
// ticks is lost.
void AutomationCheatSelection::Set(CheatFolder* folder, bool enabled) {
  if (!folder) return;
  SetAll(*folder, enabled);
  GenerateQueue();
  DrawFolder();
}

void AutomationCheatSelection::OnFolderButtonPressed(IAnalyticButton& button) {
  const auto pressed = std::ranges::find_if(folderButtons, [&](const auto& each) {
    return each.first && static_cast<IAnalyticButton*>(&*each.first) == &button;
  });
  if (pressed == folderButtons.end()) return;
  // Taken before drawing, since DrawFolder empties folderButtons and pressed is no longer valid
  // then.
  displayFolder = pressed->second;
  DrawFolder();
}

// One more comes after those that are chosen already.
void AutomationCheatSelection::OnCheatTogglePressed(bool) {
  if (!displayFolder) return;
  // The event does not tell which toggle it was, so each one drawn is compared with its cheat. A
  // full window leaves some cheats without a toggle, hence the smaller count.
  for (size_t i = 0; i < std::min(displayFolder->Cheats.size(), cheatToggles.size()); ++i) {
    Cheat& cheat = displayFolder->Cheats[i];
    const bool isOn = cheatToggles[i]->CheckedState();
    if (std::exchange(cheat.Enabled, isOn) == isOn || !cheatIndexMap.contains(cheat.Path)) continue;
    const int code = cheatIndexMap[cheat.Path];
    // Erased in either case, so that ticking cannot queue a code twice. With 3, 7 queued, ticking
    // 5 gives 3, 7, 5, and unticking 3 then leaves 7, 5.
    std::erase(queuedCheats, code);
    if (isOn) queuedCheats.push_back(code);
  }
}

// What is on the screen

void AutomationCheatSelection::DrawFolder() {
  Clear();
  if (!displayFolder) return;
  glm::vec2 place(0);
  // Fills column by column. With a windowSize of 2 by 3 the places run (0,0), (0,1), (0,2), (1,0),
  // (1,1), (1,2); the next would be (2,0), where drawing ends and the rest is left out.
  const auto goOn = [&] {
    if (++place.y >= windowSize.y) place = {place.x + 1, 0};
    return place.x < windowSize.x;
  };
  if (displayFolder->ParentFolder) {
    DrawFolderButton("<", *displayFolder->ParentFolder, place);
    place.y = 1;
  }
  for (CheatFolder& each : displayFolder->SubFolders) {
    DrawFolderButton(each.FolderName, each, place);
    if (!goOn()) return;
  }
  for (const Cheat& each : displayFolder->Cheats) {
    DrawCheat(each, place);
    if (!goOn()) return;
  }
}

SceneObject& AutomationCheatSelection::CopyTo(glm::vec2 place, const SceneObject& pattern) const {
  SceneObject& copy = pattern.Copy(*pattern.Parent());
  // Rows count downwards while y grows upwards, hence the -1: with a spacing of (200, 50) the
  // place (1, 2) lands at (200, -100).
  copy.EnsureRect().SetAnchoredPosition(spacing * place * glm::vec2(1, -1));
  copy.SetActive(true);
  return copy;
}

void AutomationCheatSelection::DrawFolderButton(const std::string& name, CheatFolder& folder, glm::vec2 place) {
  const Ref<DebugButton> button = CopyTo(place, templateFolderButton->Owner()).Get<DebugButton>();
  button->SetData(name, name);
  button->ClickEvent.Add(this, &AutomationCheatSelection::OnFolderButtonPressed);
  folderButtons.emplace_back(button, &folder);
}

void AutomationCheatSelection::DrawCheat(const Cheat& cheat, glm::vec2 place) {
  const Ref<Checkbox> toggle = CopyTo(place, templateCheatToggle->Owner()).Get<Checkbox>();
  toggle->Owner().name = cheat.Display;
  toggle->SetCheckedState(cheat.Enabled);
  toggle->ChangeCheckboxState.Add(this, &AutomationCheatSelection::OnCheatTogglePressed);
  if (const auto label = toggle->Owner().GetBelow<Label>(true)) label->text = cheat.Display;
  // OnCheatTogglePressed finds the cheat by this index, so toggles are added in the order of
  // Cheats and none may be skipped.
  cheatToggles.push_back(toggle);
}

void AutomationCheatSelection::Clear() {
  for (const auto& [button, folder] : std::exchange(folderButtons, {})) {
    if (button) button->Owner().Destroy();
  }
  for (const Ref<Checkbox>& toggle : std::exchange(cheatToggles, {})) {
    if (toggle) toggle->Owner().Destroy();
  }
}

}  // namespace Vorq::Casino::Debug
