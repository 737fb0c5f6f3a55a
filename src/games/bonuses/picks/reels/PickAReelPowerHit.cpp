/*
 * Brings a player back to the pick that he left open. All of it rests on one saved number, the
 * count of picks made, which PickAReelReelController saves with each pick and Performed reads
 * again. Compared with the reels of the spin, it decides in which location the game opens, what
 * the meter shows first, which steps run and which music begins. The music steps note the count
 * when the game is loaded, and use it once they are performed.
 */
#include "PickAReelPowerHit.h"

#include "base/TakeValue.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/locations/GameLocationManager.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<PickAReelFeatureNameDataForwarder> registeredPickAReelFeatureNameDataForwarder;
static const Registered<PickAReelDashDataUpdater> registeredPickAReelDashDataUpdater;
static const Registered<PickAReelPowerHitDelay> registeredPickAReelPowerHitDelay;
static const Registered<PickAReelPlayPickAReelMusicPowerhitDelay> registeredPickAReelPlayPickAReelMusicPowerhitDelay;
static const Registered<PlayPickAReelOrBonusMusicDelay> registeredPlayPickAReelOrBonusMusicDelay;

int PickAReelPicks::Performed(const INetworkData& powerhitData) {
  return static_cast<int>(LongAt(powerhitData, "GameData\\PickAReelsPerformed", -1));
}

INetworkData PickAReelPicks::Item(int performed) { return Integration::IntData("PickAReelsPerformed", performed); }

// The count is also the place of the next reel in the list. With reels 2 and 4, a count of 0 gives
// 2, a count of 1 gives 4, and a count of 2 gives -1, as does -1 when nothing is saved.
int PickAReelPicks::WaitingReel(const PickAReelInfo& info, const INetworkData& powerhitData) {
  const int performed = Performed(powerhitData);
  return performed >= 0 && performed < static_cast<int>(info.Reels.size())
             ? info.Reels[static_cast<size_t>(performed)].ReelIndex
             : -1;
}

// Where a game opens

void PickAReelFeatureNameDataForwarder::Describe(Fields& fields) {
  FeatureNameDataForwarder::Describe(fields);
  fields(NAMED(forcePowerHitLocations));
}

void PickAReelFeatureNameDataForwarder::ForwardData(const INetworkData& message) {
  const INetworkData picks = Find(message, "data\\lastSpin\\SpinEffects\\PickAReel");
  // Counted before the base class reads the message, so that DeterminePowerHitLocation compares
  // with the reels of this reply and not with those of an earlier one.
  numOfPickAReels = static_cast<int>(Integration::ChildrenOf(Find(picks, "Reels")).size());
  FeatureNameDataForwarder::ForwardData(message);
}

void PickAReelFeatureNameDataForwarder::DeterminePowerHitLocation(const INetworkData& powerHitData,
                                                                  std::string& currentLocation,
                                                                  std::string& nextLocation) {
  const int performed = PickAReelPicks::Performed(powerHitData);
  // In one of the forced locations any saved data is enough to stay. Elsewhere a pick has to be
  // open: with 2 reels, counts of 0 and 1 stay, while 2 or -1 moves on to nextLocation.
  const bool staysHere = std::ranges::count(forcePowerHitLocations, currentLocation) > 0
                             ? bool(powerHitData)
                             : performed >= 0 && performed < numOfPickAReels;
  if (!staysHere) currentLocation = nextLocation;
}

// The meter

void PickAReelDashDataUpdater::Describe(Fields& fields) {
  DashDataUpdater::Describe(fields);
  fields(NAMED(pickAReelDataForwarder));
}

void PickAReelDashDataUpdater::OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                                                    const INetworkData& persistentData) {
  DashDataUpdater::OnPowerHitGameLoaded(featureName, powerhitData, persistentData);
  const bool isWaiting = PickAReelPicks::WaitingReel(*pickAReelDataForwarder->Info(), powerhitData) >= 0;
  if (!CanUpdate() || (!isWaiting && !freePlay)) return;
  // With a total of 500 and a "SpinWin" of 120, the first pass sets both values to 380, and the
  // second sets 500 in all and 120 for the spin. In free play without a waiting reel notSeen is 0,
  // so the first pass already has the whole total.
  const double total = currentSpin.TotalWinnings, notSeen = isWaiting ? CustomTotal("SpinWin") : 0;
  currentSpin.TotalWinnings = currentSpin.SpinWinnings = total - notSeen;
  SetInstanceValues(false);
  // Ends the rollup of the first pass before the second one sets its values.
  Integration::CabinetInterface::ICabinetManager::Instance()->SlamRollup();
  currentSpin.TotalWinnings = total;
  currentSpin.SpinWinnings = notSeen;
  SetInstanceValues(false);
}

// What happens then

void PickAReelPowerHitDelay::Describe(Fields& fields) {
  PowerhitDelayElement::Describe(fields);
  fields(NAMED(pickAReelDataForwarder, setPowerhitToTrueDelay));
}

void PickAReelPowerHitDelay::OnPowerHitGameReceivedControl(const std::string& featureName,
                                                           const INetworkData& powerhitData,
                                                           const INetworkData& persistentData) {
  // A count of 0 passes, as it means that a spin was saved before its first pick; only -1 stands
  // for nothing saved.
  if (PickAReelPicks::Performed(powerhitData) >= 0 && pickAReelDataForwarder->Info()->IsActive()) {
    PowerhitDelayElement::OnPowerHitGameReceivedControl(featureName, powerhitData, persistentData);
  }
  setPowerhitToTrueDelay->PerformDelayAction({});
}

void PickAReelMusicDelay::OnPowerHitGameLoaded(const std::string&, const INetworkData& powerhitData,
                                               const INetworkData&) {
  // Kept as it was when the game opened; picks made later do not change it.
  numOfPickAReelsPerfomed = PickAReelPicks::Performed(powerhitData);
}

void PickAReelMusicDelay::Perform() {
  Music()->PerformDelayAction({});
  Finish();
}

void PickAReelPlayPickAReelMusicPowerhitDelay::Describe(Fields& fields) {
  PickAReelMusicDelay::Describe(fields);
  fields(NAMED(pickAReelMusicDelay));
}

DelayObject PickAReelPlayPickAReelMusicPowerhitDelay::Music() const {
  // With 2 reels, a count of 2 gives no music, because every pick has been made; a lower one does.
  return Picks() > 0 && numOfPickAReelsPerfomed < Picks() ? pickAReelMusicDelay : DelayObject();
}

void PlayPickAReelOrBonusMusicDelay::Describe(Fields& fields) {
  PickAReelMusicDelay::Describe(fields);
  fields(NAMED(bonusMusicDelay));
}

DelayObject PlayPickAReelOrBonusMusicDelay::Music() const {
  const auto locations = GameLocationManager::Instance();
  const std::string before = locations && locations->Data() ? locations->Data()->PreviousLocation : "";
  // Coming from "FreeGames" with 2 reels and a count of 1, a pick is still open and the bonus
  // music is left out; with a count of 2 it begins. Without a location manager or its data, before
  // is empty, and only a spin without picks gives the bonus music.
  const bool isForGames =
      Picks() == 0 || before == "Base" || (before == "FreeGames" && Picks() == numOfPickAReelsPerfomed);
  return isForGames ? bonusMusicDelay : DelayObject();
}

}  // namespace Games::Shared
