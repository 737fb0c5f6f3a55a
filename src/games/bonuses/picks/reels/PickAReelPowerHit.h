#pragma once

#include "PickAReelDataForwarder.h"
#include "games/core/dash/DashDataUpdater.h"
#include "games/core/flow/locations/FeatureNameDataForwarder.h"
#include "games/core/flow/powerhit/PowerhitDelayElement.h"
#include "games/core/steps/Step.h"

// The player may leave while a reel waits for his pick. The server keeps how many he has made, and the game opens there
// again.
namespace Games::Shared {

namespace PickAReelPicks {
// What is saved of a spin. -1 when nothing is.
int Performed(const INetworkData& powerhitData);
INetworkData Item(int performed);
// The reel that waits for the next one, -1 when none does.
int WaitingReel(const PickAReelInfo& info, const INetworkData& powerhitData);
}  // namespace PickAReelPicks

// Opens a game where the player has yet to pick, and not where the spin has led.
class PickAReelFeatureNameDataForwarder : public FeatureNameDataForwarder {
 public:
  void Describe(Fields& fields) override;
  void ForwardData(const INetworkData& message) override;

  // Those that know themselves how they go on.
  std::vector<std::string> forcePowerHitLocations{"FreeGames"};

 protected:
  void DeterminePowerHitLocation(const INetworkData& powerHitData, std::string& currentLocation,
                                 std::string& nextLocation) override;

 private:
  int numOfPickAReels = 0;
};

// The meter shows what was won before the spin whose reel waits, and counts that one in the end. What it has won is the
// custom data "SpinWin". It comes after the scene among those who hear where a game opens.
class PickAReelDashDataUpdater : public DashDataUpdater {
 public:
  void Describe(Fields& fields) override;
  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;

  Ref<PickAReelDataForwarder> pickAReelDataForwarder;
};

// Plays steps when a game opens while a reel waits, and one more whenever it opens.
class PickAReelPowerHitDelay : public PowerhitDelayElement {
 public:
  void Describe(Fields& fields) override;
  void OnPowerHitGameReceivedControl(const std::string& featureName, const INetworkData& powerhitData,
                                     const INetworkData& persistentData) override;

  Ref<PickAReelDataForwarder> pickAReelDataForwarder;
  DelayObject setPowerhitToTrueDelay;
};

// Steps that begin some music and don't wait for it. Common to the two below.
class PickAReelMusicDelay : public Step, public virtual IPowerhitListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dataForwarder)); }
  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  Ref<PickAReelDataForwarder> dataForwarder;

 protected:
  void Perform() override;
  virtual DelayObject Music() const = 0;
  int Picks() const { return dataForwarder ? static_cast<int>(dataForwarder->Info()->Reels.size()) : 0; }

  int numOfPickAReelsPerfomed = -1;  // when the game opened
};

// For who comes back to a reel that waits.
class PickAReelPlayPickAReelMusicPowerhitDelay : public PickAReelMusicDelay {
 public:
  void Describe(Fields& fields) override;

  DelayObject pickAReelMusicDelay;

 protected:
  DelayObject Music() const override;
};

// For free games, unless one of them waits for a pick.
class PlayPickAReelOrBonusMusicDelay : public PickAReelMusicDelay {
 public:
  void Describe(Fields& fields) override;

  DelayObject bonusMusicDelay;

 protected:
  DelayObject Music() const override;
};

}  // namespace Games::Shared
