#pragma once

#include "games/core/flow/locations/FeatureNameDataForwarder.h"

namespace Games::Shared {

// Opens a game where an unfinished feature was saved, as long as that fits what the server says of the last spin.
class PowerHitLocationFeatureNameDataForwarder : public FeatureNameDataForwarder {
 public:
  struct GameLocation {
    std::string currentLocation;
    std::string nextLocation;

    void Describe(Fields& fields) { fields(NAMED(currentLocation, nextLocation)); }
    friend bool operator==(const GameLocation&, const GameLocation&) = default;
  };
  // Where a game may be saved after a spin that led to the server's location.
  struct PowerhitLocationValidator {
    GameLocation serverLocation;
    // An empty name means any. The first one is taken in place of one that is not valid; without any, what was saved
    // never counts there.
    std::vector<GameLocation> validGameLocations = std::vector<GameLocation>(1);

    void Describe(Fields& fields) { fields(NAMED(serverLocation, validGameLocations)); }
    bool Validate(const GameLocation& saved) const;
  };

  void Describe(Fields& fields) override;

  std::vector<DataForwardingSetting> ForwarderSettings() const override;

  // In what was saved.
  std::string powerHitCurrentLocationDataPath = "GameData\\Location";
  std::string powerHitCurrentNextLocationDataPath = "GameData\\NextLocation";
  bool forwardSpinResultLocations = false;  // else it only reads where the game opens
  std::vector<PowerhitLocationValidator> powerhitLocationValidators;

 protected:
  void DeterminePowerHitLocation(const INetworkData& powerHitData, std::string& currentLocation,
                                 std::string& nextLocation) override;
};

}  // namespace Games::Shared
