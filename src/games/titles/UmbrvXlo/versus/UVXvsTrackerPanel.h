#pragma once

#include "UVXVSFeatureForwarders.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"

namespace Games::UmbrvXlo {

class UVXCoinPotController;

// How the last versus features have ended, the newest first. The server keeps that, together with the coins in the pot.
class UVXvsTrackerPanel : public Component, public virtual IPowerhitListener, public virtual IAllDataForwardedListener {
 public:
  // Below 0 while the feature goes on.
  struct TrackerData {
    std::int64_t ZoziduWin = -1;
    std::int64_t DuvodWin = -1;
    bool IsKnown() const { return ZoziduWin >= 0 && DuvodWin >= 0; }
  };
  struct TrackerColors {
    Color winColor, loseColor, drawColor;
    void Describe(Fields& fields) { fields(NAMED(winColor, loseColor, drawColor)); }
  };
  // One row.
  struct TrackerDisplay {
    std::vector<Ref<Label>> zoziduWinDisplays, duvodWinDisplays;
    void Describe(Fields& fields) { fields(NAMED(zoziduWinDisplays, duvodWinDisplays)); }
    void SetDisplays(const TrackerData& entry, const TrackerColors& colors) const;
    void EnableDisplays(bool enable) const;
  };

  static constexpr const char* TRACKER_DATA_NAME = "TrackerValues";

  void Describe(Fields& fields) override;

  // A feature begins. The oldest one makes way.
  void AddEntry();
  // What the server keeps.
  INetworkData PowerhitData() const;
  bool Initialized() const { return initialized; }

  void AllDataForwarded(const std::string& command) override;
  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  Event<UVXvsTrackerPanel&> OnInitialized;
  Event<UVXvsTrackerPanel&> OnDataUpdated;

  Ref<UVXVSFeatureWinsForwarder> zoziduWinsForwarder, duvodWinsForwarder;
  TrackerColors colors;
  std::vector<TrackerDisplay> displays;
  std::vector<Ref<Label>> titleDisplays;
  Ref<UVXCoinPotController> coinPotController;  // else the one that another scene has made known

 protected:
  void OnStarted() override;

 private:
  void ZoziduWinDataReceived(const WinList& wins) { storedZoziduWin = UVXVSFeatureWinsForwarder::TotalOf(wins); }
  void DuvodWinDataReceived(const WinList& wins) { storedDuvodWin = UVXVSFeatureWinsForwarder::TotalOf(wins); }
  bool UpdateData();
  void SaveData();
  void SetDisplays() const;

  std::vector<TrackerData> data;
  std::int64_t storedZoziduWin = -1, storedDuvodWin = -1;  // of the last spin, until they have been written down
  bool initialized = false;
};

}  // namespace Games::UmbrvXlo
