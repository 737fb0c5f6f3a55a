#pragma once

#include <deque>
#include <list>

#include "base/INetworkData.h"
#include "casino/buttons/Checkbox.h"
#include "engine/Engine.h"
#include "foundation/buttons/DebugButton.h"
#include "integration/games/IOutcomeChooser.h"

namespace Vorq::Casino::Debug {

using Foundation::DebugButton;
using Foundation::IAnalyticButton;
using Integration::INetworkData;

// How the next spins of the open game end. The panel lists the outcomes of its machine; what is ticked comes with the
// next spins, one after another. Each tick goes with its spin, and then the server draws again. "Wheels.wheel 3" stands
// in a folder "Wheels".
class AutomationCheatSelection final : public Component, public virtual Integration::IOutcomeChooser {
 public:
  struct Cheat {
    std::string Path;     // its whole name
    std::string Display;  // without the folders
    bool Enabled = false;
  };
  struct CheatFolder {
    std::string FolderName;
    CheatFolder* ParentFolder = nullptr;  // none for the first
    std::list<CheatFolder> SubFolders = {};
    std::vector<Cheat> Cheats = {};
  };

  void Describe(Fields& fields) override;

  void Init();
  void ToggleDisplay();
  // Another machine has other outcomes. Takes those of a "machine/info", and passes over everything else.
  void ParseAvailableCheats(const INetworkData& data);
  void AddCheat(const std::string& cheatName);
  // The code of the next outcome. False when the server may draw.
  bool GetNextCheat(int& cheatIndex);
  // The same for a single spin, before all others.
  void PlayNext(int cheatIndex) override;

  // What the server says of machines and spins.
  void HearServer(const INetworkData& message);
  // The panel makes room for what is asked for.
  std::optional<int> ChooseOutcome() override;

  bool HasChosen() const override { return !NextCheat().empty(); }

  const CheatFolder& RootFolder() const { return rootFolder; }
  // The name of what comes next; empty when the server may draw.
  std::string NextCheat() const;
  std::string NameOf(int cheatIndex) const;

 protected:
  void OnDestroyed() override { Clear(); }

 private:
  // Changes whatever stands in the folder, and below it.
  static void SetAll(CheatFolder& folder, bool enabled);
  static Cheat* Find(CheatFolder& folder, const std::string& path);
  static void CollectEnabled(const CheatFolder& folder, std::vector<std::string>& paths);

  void HandleDisableAll(IAnalyticButton&) { Set(&rootFolder, false); }
  void HandleEnableAll(IAnalyticButton&) { Set(&rootFolder, true); }
  void HandleDisableFolder(IAnalyticButton&) { Set(displayFolder, false); }
  void HandleEnableFolder(IAnalyticButton&) { Set(displayFolder, true); }
  void Set(CheatFolder* folder, bool enabled);
  void OnFolderButtonPressed(IAnalyticButton& button);
  void OnCheatTogglePressed(bool);
  void HandleShuffle(bool) { GenerateQueue(); }

  void DrawFolder();
  void DrawFolderButton(const std::string& name, CheatFolder& folder, glm::vec2 place);
  void DrawCheat(const Cheat& cheat, glm::vec2 place);
  SceneObject& CopyTo(glm::vec2 place, const SceneObject& pattern) const;
  void Clear();
  void GenerateQueue();

  Ref<DebugButton> disableAllButton, enableAllButton, disableFolderButton, enabledFolderButton;
  Ref<Checkbox> shuffleToggle, repeatToggle, allowCheatsToggle;
  glm::vec2 windowSize{1, 1};  // columns and rows
  glm::vec2 spacing{};
  Ref<DebugButton> templateFolderButton;
  Ref<Checkbox> templateCheatToggle;

  std::string currentGame;
  std::deque<int> queuedCheats;
  CheatFolder rootFolder{.FolderName = "root"};
  CheatFolder* displayFolder = nullptr;
  std::vector<std::pair<Ref<DebugButton>, CheatFolder*>> folderButtons;
  std::map<std::string, int> cheatIndexMap;
  std::vector<Ref<Checkbox>> cheatToggles;  // as the folder lists its cheats
  std::optional<int> asked;                 // by the spin that is under way
};

}  // namespace Vorq::Casino::Debug
