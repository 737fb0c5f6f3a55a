#pragma once

#include "casino/model/DataUpdateModel.h"
#include "casino/model/features/IDebugInfoModel.h"

namespace Vorq::Casino::Debug {

// Keeps the testers' menu as a tree of pages:
//
//   Commands      what the server does for testers; a label "Coins.1000 more" makes a page "Coins"
//   Data          the server's own records of its messages, by their commands
//   Session Log   which the panel shows in its own way
class DebugInfoModel final : public DataUpdateModel, public virtual IDebugInfoModel {
 public:
  std::string AssetResolution() const override { return assetResolution; }
  std::int64_t AllocatedMemory() const override { return CalculateAllocatedMemory(); }
  std::string ClientBuild() const override;
  std::string ClientVersion() const override;
  std::string CompressionSettings() const override { return "Best"; }
  std::string Environment() const override;
  int FrameRate() override;
  DebugMenuNodeData RootDebugMenuData() const override { return root; }
  std::string ServerVersion() const override;
  std::int64_t TotalUsedMemory() const override { return CalculateTotalUsedMemory(); }
  DebugMenuNodeData GetDebugMenuPage(const std::string& id) const override { return debugMenuPageLookup.at(id); }

  void UpdateData(const INetworkData& message) override;
  // What the panel does itself. It stands among the server's commands.
  void AddOwnCommand(const std::string& label, const std::string& command);

  // Any other text is a menu.
  static DebugMenuNodeType ConvertDebugMenuStringToDebugMenuNodeType(std::string_view text);
  static std::int64_t CalculateAllocatedMemory();
  static std::int64_t CalculateTotalUsedMemory();

 protected:
  void OnCreated() override;
  void Update() override;

 private:
  using Page = Counted<std::vector<DebugMenuNodeData>>;

  void UpdateMenu(const INetworkData& data);
  void AddCommand(const std::string& label, const std::string& command);
  void AddLink(const std::string& command, const std::string& link);
  // The page of the entry with that id, which is added where there is none.
  Page Open(const Page& page, const std::string& id, const std::string& label, DebugMenuNodeType type);

  std::string assetResolution;
  DebugMenuNodeData root;
  Page commands, links;
  std::map<std::string, DebugMenuNodeData> debugMenuPageLookup;
  std::vector<std::pair<std::string, std::string>> ownCommands;  // with their labels
  std::vector<std::string> commandPages;                         // those that the last menu has brought
  float frameTime = 0, lastFrameTime = 0;
  int frameRate = 0;
};

}  // namespace Vorq::Casino::Debug
