#pragma once

#include "GameLocationData.h"
#include "games/core/data/IDataForwarderPathSettings.h"
#include "games/core/data/IDataReceived.h"

namespace Games::Shared {

// Where a game opens that was left on the way from one place to another, with something saved of it.
struct ResumedWay {
  void Describe(Fields& fields) { fields(NAMED(from, to, opensIn, isSettled)); }

  std::string from;
  std::string to;
  std::string opensIn;
  bool isSettled = false;  // the spin has paid all of it, and no further reply leads home
};

// Reads from each reply where the spin was played and where the next one will be, and tells when that changes. A game
// that is opened goes straight on to where its last spin led.
class FeatureNameDataForwarder : public Component,
                                 public virtual IDataForwarder,
                                 public virtual IDataReceived<GameLocationData>,
                                 public virtual IDataForwarderPathSettings {
 public:
  void Describe(Fields& fields) override;

  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& message) override;

  // The place that a spin names as its "Location" or "NextLocation".
  std::string PlaceIn(const INetworkData& spin, const char* field) const;

  // Empty before the first reply.
  std::string PreviousLocation() const { return data ? data->PreviousLocation : ""; }
  std::string CurrentLocation() const { return data ? data->CurrentLocation : ""; }
  std::string NextLocation() const { return data ? data->NextLocation : ""; }
  void OnGameLocationChanged(const GameLocationData& location);

  std::string defaultFeature = "Base";  // where a machine starts that was never played
  bool parseSceneName = false;          // the reply's names of scenes count, not those of locations
  std::vector<ResumedWay> resumedWays;  // on others, a game with something saved opens where they begin

 protected:
  void OnStarted() override;

  // Where a game opens, given what it saved of an unfinished feature.
  virtual void DeterminePowerHitLocation(const INetworkData& powerHitData, std::string& currentLocation,
                                         std::string& nextLocation);

 private:
  std::optional<GameLocationData> data;
};

}  // namespace Games::Shared
