#pragma once

#include "casino/model/IEventData.h"

namespace Vorq::Casino {

// What all events have in common. An event class says its type, its priority and what it does with a second event of
// its type; the rest only where it differs.
class EventData : public virtual IEventData {
 public:
  std::string Id() const override { return id; }
  void SetId(const std::string& value) override { id = value; }
  std::string AccountId() const override { return accountId; }
  void SetAccountId(const std::string& value) override { accountId = value; }
  bool CameUnasked() const override { return cameUnasked; }
  void SetCameUnasked(bool value) override { cameUnasked = value; }

  bool IsPopup() const override { return true; }
  bool ExitScene() const override { return false; }
  bool ShowInGame() const override { return showInGame; }
  void SetShowInGame(bool value) { showInGame = value; }
  bool ShowInLobby() const override { return true; }
  std::int64_t TotalCoinsAwarded() const override { return 0; }

  std::optional<Integration::AssetData> AssetData() const override { return assetData; }
  std::vector<std::string> AssetBundleDependencies() const override { return assetBundleDependencies; }
  void AddSecondaryAssetBundle(const std::string& assetBundleId) override;

  std::vector<INetworkData> ServerCallbackObjects() const override { return serverCallbackObjects; }
  std::vector<std::string> ServerCallbackStrings() const override { return serverCallbackStrings; }
  void AddServerCallback(const INetworkData& callbackData) override { serverCallbackObjects.push_back(callbackData); }
  void AddServerCallback(const std::string& callbackString) override {
    serverCallbackStrings.push_back(callbackString);
  }
  void ClearServerCallbacks() override;

  // Takes the view that the server names as "assetId".
  void ParseData(const INetworkData& data) override;

 protected:
  std::optional<Integration::AssetData> assetData;

 private:
  std::string id, accountId;
  bool cameUnasked = false, showInGame = true;
  std::vector<std::string> assetBundleDependencies;
  std::vector<INetworkData> serverCallbackObjects;
  std::vector<std::string> serverCallbackStrings;
};

// Lets an event of the app have its turn among those that wait. The newest of a type takes the place of an older one.
void Queue(const Counted<IEventData>& event);

// What tells the server that the event is being presented, so that it need not say it again.
std::vector<INetworkData> AcknowledgementsOf(const IEventData& event);

}  // namespace Vorq::Casino
