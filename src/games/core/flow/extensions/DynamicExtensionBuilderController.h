#pragma once

#include "IDynamicExtensionBuilder.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/IDataForwarderPathSettings.h"
#include "games/core/flow/LoadedScenesManager.h"
#include "games/core/flow/forwarding/DataForwardingManagerBase.h"

namespace Games::Shared {

// Hears from the server which extensions a scene is to have.
class DynamicExtensionsDataForwarder : public Component,
                                       public virtual IDataForwarder,
                                       public virtual IDataForwarderPathSettings {
 public:
  void Describe(Fields& fields) override { fields(NAMED(sceneName)); }

  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& machineInfo) override;

  Event<const std::vector<std::string>&> DataReceived;  // their names

  std::string sceneName;
};

// Builds the extensions of a scene as soon as the machine has been described: those that the server names or, when it
// names none, all. It may itself stand among the extensions of another one.
class DynamicExtensionBuilderController : public Component,
                                          public virtual IDynamicExtensionBuilderController,
                                          public virtual IAllDataForwardedListener {
 public:
  using Builders = std::vector<Ref<IDynamicExtensionBuilder>>;

  void Describe(Fields& fields) override;

  std::string BlueprintName() const override { return "DynamicExtensionBuilderController"; }
  std::string ScenePath() const override { return ""; }
  std::string SceneName() const override { return ""; }
  std::string AssetsAssetBundleName() const override { return ""; }
  IDelayElement& GetDelay(const std::string&) override;

  void AllDataForwarded(const std::string& command) override;
  void Initialize(const INetworkData& machineInfo) override;
  void Cleanup() override;
  bool Initialized() const override { return initialized; }

  Ref<DynamicExtensionsDataForwarder> dataForwarder;
  Ref<DataForwardingManagerBase> gameDataForwardingManager;
  Ref<LoadedScenesManager> loadedScenesManager;
  Builders extensionBuilders;

 protected:
  void OnCreated() override;

 private:
  void OnDynamicExtensionListReceived(const std::vector<std::string>& names);
  void InitializeDynamicExtensionBuilders(const Builders& builders, const INetworkData& machineInfo);
  void OnDynamicExtensionInitialized(IDynamicExtensionBuilder& builder);

  std::optional<std::vector<std::string>> chosenByServer;
  Builders activeExtensions;
  Builders waiting;  // those that have not reported yet
  bool initialized = false;
};

}  // namespace Games::Shared
