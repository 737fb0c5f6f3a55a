#pragma once

#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

// What a button of the testers' menu does: it asks the server to run a command, opens a link, or opens another page.
enum class DebugMenuNodeType { Command, Data, Menu };

// An entry of the testers' menu. All its copies show the same page.
struct DebugMenuNodeData {
  Counted<std::vector<DebugMenuNodeData>> Children;  // none for a link
  std::string Id;                                    // of the page; the command; the link
  std::string Label;
  DebugMenuNodeType Type = DebugMenuNodeType::Menu;
};

// The testers' menu as the server offers it, and the figures beside it.
class IDebugInfoModel : public virtual IDataUpdateModel {
 public:
  virtual std::string AssetResolution() const { return {}; }
  virtual std::int64_t AllocatedMemory() const { return 0; }  // in megabytes, with what is kept in reserve
  virtual std::string ClientBuild() const { return {}; }
  virtual std::string ClientVersion() const { return {}; }
  virtual std::string CompressionSettings() const { return {}; }
  virtual std::string Environment() const { return {}; }
  // Since it was last asked for. Right for whoever asks every 30 frames.
  virtual int FrameRate() { return 0; }
  virtual DebugMenuNodeData RootDebugMenuData() const { return {}; }
  virtual std::string ServerVersion() const { return {}; }
  virtual std::int64_t TotalUsedMemory() const { return 0; }  // in megabytes
  // The entry whose children make that page. Throws when there is none.
  virtual DebugMenuNodeData GetDebugMenuPage(const std::string& id) const { return {}; }
};

}  // namespace Vorq::Casino
