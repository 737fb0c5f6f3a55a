#pragma once

#include "UVXvsTrackerPanel.h"
#include "games/bonuses/coinpot/CoinPotController.h"

namespace Games::UmbrvXlo {

// The pot of this game. The server keeps its coins together with the results of the versus features, so neither may be
// written before both are known.
class UVXCoinPotController : public CoinPotController {
 public:
  static constexpr const char* PERSISTENT_DATA_KEY = "UVXvsCoinPotController";

  void Describe(Fields& fields) override;
  std::string PersistentDataKey() const override { return PERSISTENT_DATA_KEY; }

  Ref<UVXvsTrackerPanel> trackerPanel;  // else the one that another scene has made known

 protected:
  void OnStarted() override;
  void SaveCoinCount(int numCoins, bool resetId) override;
  std::vector<INetworkData> PersistentItems(int numCoins) const override;

 private:
  void HearTrackerPanel();
  void OnStaticObjectAdded(const std::string& name, SceneObject& object);
  void AppendSaveDataToSpin(UVXvsTrackerPanel&) { AppendSaveDataToSpin(); }
  void AppendSaveDataToSpin();
};

}  // namespace Games::UmbrvXlo
