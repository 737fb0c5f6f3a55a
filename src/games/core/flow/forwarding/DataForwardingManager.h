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
  // Who is told, and in which order.
  Ref<PreDataForwardedListenersHolder> preDataForwardedListeners;
  Ref<AllDataForwardedListenersHolder> allDataForwardedListeners;
  // In the order in which they hear. [ "Dogs", "*" ] puts one before all others.
  std::vector<Ref<IDataForwarderPathSettings>> dataForwarderHolders;
  // All others that listen in the scene are told after those whom the lists name.
  bool tellsUnnamed = false;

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
  // What the message says of spins in this scene, the last one at the end.
  std::vector<INetworkData> OutcomesHere(const INetworkData& message) const;
  void Note(const Holder& holder, const char* outcome, const std::string& details) const;
  // The others of the scene.
  template <class Listener>
  std::vector<Ref<Listener>> Unnamed(const std::vector<Ref<Listener>>& named) const;

  // Made at the first reply.
  mutable std::vector<Holder> holders;
  mutable std::optional<std::vector<Ref<IPreDataForwardedListener>>> unnamedPreListeners;
  mutable std::optional<std::vector<Ref<IAllDataForwardedListener>>> unnamedAllListeners;
};

}  // namespace Games::Shared
