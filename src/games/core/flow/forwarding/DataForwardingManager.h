#pragma once

#include "AllDataForwardedListenersHolder.h"
#include "DataForwardingManagerBase.h"
#include "games/core/data/IDataForwarderPathSettings.h"
#include "games/core/data/holders/PreDataForwardedListenersHolder.h"

namespace Games::Shared {

// The manager that scenes use: a list of forwarders, or holders of some, each of which says what it wants.
class DataForwardingManager : public DataForwardingManagerBase {
 public:
  void Describe(Fields& fields) override;

  bool debug = false;  // log what becomes of each part of a reply
  Ref<PreDataForwardedListenersHolder> preDataForwardedListeners;
  Ref<AllDataForwardedListenersHolder> allDataForwardedListeners;
  // In the order in which they hear. [ "Dogs", "*" ] puts one before all others.
  std::vector<Ref<IDataForwarderPathSettings>> dataForwarderHolders;

 protected:
  bool ValidataCommand(const std::string& command) const override;
  std::vector<Ref<IPreDataForwardedListener>> PreDataForwardedListeners() const override;
  std::vector<Ref<IAllDataForwardedListener>> AllDataForwardedListeners() const override;
  std::vector<Ref<IDataParsingConditional>> ParsingConditions() const override;
  void UpdateForwarders(const std::string& command, const INetworkData& message) override;
  void AllManagersForwarded(const std::string& command) override;

 private:
  struct Holder {
    Ref<IDataForwarderPathSettings> forwarder;
    std::vector<DataForwardingSetting> settings;
  };
  const std::vector<Holder>& Holders() const;
  void Forward(const Holder& holder, const std::string& command, const INetworkData& message);
  void Note(const Holder& holder, const char* outcome, const std::string& details) const;

  mutable std::vector<Holder> holders;  // made at the first reply
};

}  // namespace Games::Shared
