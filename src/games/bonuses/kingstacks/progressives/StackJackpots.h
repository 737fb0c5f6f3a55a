#pragma once

#include "games/bonuses/overlays/OverlayWinForwarders.h"
#include "games/core/dash/rollups/CustomRollupHelpers.h"
#include "games/core/media/GameLayerAudio.h"

// Games whose king stacks win jackpots: one for each high symbol. The number with which the names of both end says
// which belong together: five reels of "M3" win "Herd3".
namespace Games::Shared {

// 0 for "M1" or "Herd1"; -1 for a name without a number.
int JackpotIndexOf(char number);

// Reads jackpots as well, which stand in a list of their own, before what overlays have won.
template <class Forwarder>
class WithProgressiveWins : public Forwarder {
 protected:
  void ParseWinTypes(const INetworkData& winnings, WinList& winEntries) override;
};

class DrvProgWinsForwarder : public WithProgressiveWins<WinsForwarder> {};
class DrvProgOverlayWinsForwarder : public WithProgressiveWins<OverlayWinForwarder> {};

// Remembers which jackpot the spin has won: the first one that the server names.
class DrvProgProgressiveDataController : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(winsForwarder)); }

  void ResetProgressiveInfo();

  Ref<WinsForwarder> winsForwarder;
  std::string ProgressiveLevelName;
  std::int64_t ProgressiveAmount = -1;
  int ProgressiveIndex = -1;

 protected:
  void OnCreated() override;
  virtual void WinsForwarder_ForwardWins(const WinList& wins);
};

// Coins that count up sound by the jackpot that brings them.
class DrvProgProgressiveRollupHelper : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(progressiveRollups, progressiveDataController)); }
  void Cleanup() override;

  std::vector<CustomRollupHelper::Rollup> progressiveRollups;
  Ref<DrvProgProgressiveDataController> progressiveDataController;

 protected:
  void OnDestroyed() override { Cleanup(); }
  void Perform() override;

 private:
  Counted<Integration::CabinetInterface::CustomRollup> currentProgressiveRollup;  // that the dash has
};

// Shows what the jackpot has paid, and the character to which it belongs, until the next spin.
class DrvProgProgressiveWinCelebrationController : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  std::vector<Ref<Label>> progressiveTextMeters;
  std::vector<Ref<SceneObject>> jackpotCharacterObjects;
  Ref<DrvProgProgressiveDataController> progressiveDataController;

 protected:
  void Perform() override;
  virtual void SetupProgressive();
};

}  // namespace Games::Shared
