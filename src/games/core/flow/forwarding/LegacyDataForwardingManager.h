#pragma once

#include "DataForwardingManagerBase.h"
#include "games/core/conditions/ConditionObject.h"

namespace Games::Shared {

// Parts of a reply and the forwarders that all get each of them.
struct DataForwarderGrouping {
  void Describe(Fields& fields);
  void ForwardData(const INetworkData& message) const;

  std::vector<std::string> topDataPaths;  // none: the whole message
  std::vector<Ref<IDataForwarder>> dataForwarders;
  ConditionObject operatingCondition;
  bool operateIfInactive = true;  // also to forwarders that are switched off
};

struct DataForwarderGroupingsWithCommand {
  void Describe(Fields& fields);
  bool ValidateCommand(const std::string& command) const;

  std::vector<std::string> validDataCommands;
  std::vector<DataForwarderGrouping> dataForwarderGroups;
};

// The manager of older scenes, which list their forwarders by command and by part of the reply. Their scene controllers
// are listeners like all others.
class LegacyDataForwardingManager : public DataForwardingManagerBase {
 public:
  LegacyDataForwardingManager();

  void Describe(Fields& fields) override;

  std::vector<DataForwarderGroupingsWithCommand> forwardersByCommand;
  std::vector<Ref<SceneObject>> preDataForwardedListeners;
  std::vector<Ref<SceneObject>> allDataForwardedListeners;

 protected:
  bool ValidataCommand(const std::string& command) const override;
  std::vector<Ref<IPreDataForwardedListener>> PreDataForwardedListeners() const override;
  std::vector<Ref<IAllDataForwardedListener>> AllDataForwardedListeners() const override;
  std::vector<Ref<IDataParsingConditional>> ParsingConditions() const override;
  void UpdateForwarders(const std::string& command, const INetworkData& message) override;
};

}  // namespace Games::Shared
