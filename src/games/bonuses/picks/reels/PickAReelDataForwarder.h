#pragma once

#include <array>

#include "games/core/data/IDataForwarder.h"
#include "games/core/data/IDataReceived.h"

namespace Games::Shared {

// What the player may hope for.
namespace PickAReelConstants {
inline constexpr char PICK_A_REEL_BIG_WIN[] = "BigWin";
inline constexpr char PICK_A_REEL_PROGRESSIVE[] = "Progressive";
inline constexpr char PICK_A_REEL_BONUS_INITIATION[] = "BonusInitiation";
}  // namespace PickAReelConstants

// What one of the three reels shows that come up for a reel which does not stop.
struct PickAReelIndividualPickInfo {
  bool GoodPick = false;
  bool Overlay = false;
  int ReelStop = 0;           // on the strip of the reel that does not stop
  int AssignedPickIndex = 0;  // which of the three shows it, once they have stopped
};

// The reels of a spin that do not stop by themselves, from the left. Whatever the player picks, he gets the first info.
struct PickAReelInfo {
  struct Reel {
    int ReelIndex = 0;
    std::array<PickAReelIndividualPickInfo, 3> Info;
  };

  bool IsActive() const { return !Reels.empty(); }
  // How many of them come before the reel with that index. As many as there are when it is none of them.
  int PlaceOf(int reelIndex) const;
  bool Contains(int reelIndex) const { return PlaceOf(reelIndex) < static_cast<int>(Reels.size()); }
  // The first of them from that index on, -1 when there is none.
  int Next(int reelIndex) const;

  std::string TypeOfPickAReel;
  std::vector<Reel> Reels;
};

// Reads them from the reply to a spin. All who listen share what it tells, and see where the infos are shown.
class PickAReelDataForwarder : public Component,
                               public virtual IDataForwarder,
                               public virtual IFailableDataForwarder,
                               public virtual IDataReceived<Counted<PickAReelInfo>> {
 public:
  void ForwardData(const INetworkData& networkData) override;
  // A spin without any ends what the last one has brought.
  void OnDataPathFailed(const std::string& command) override;

  const Counted<PickAReelInfo>& Info() const { return info; }

 private:
  void Tell(PickAReelInfo newInfo);

  Counted<PickAReelInfo> info = MakeCounted<PickAReelInfo>();
};

}  // namespace Games::Shared
