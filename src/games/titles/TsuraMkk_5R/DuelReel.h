#pragma once

#include "games/bonuses/kingstacks/progressives/StackReel.h"

namespace Games::TsuraMkk_5R {

using namespace Shared;

// The last reel. While it runs on, because four reels are full of one fencer, nobody but him comes by: eight times
// alone, then crossing blades with his double.
class TsuraProgressiveAnticipationReel : public DrvProgKingStackReel {
 public:
  using DrvProgKingStackReel::SpawnSymbol;

  void Describe(Fields& fields) override;

  Ref<KingStackController> kingStackController;
  std::vector<std::string> validProgressiveSymbols = {"M1", "D1", "M2", "D2", "M3", "D3", "M4", "D4", "M5", "D5"};

 protected:
  void OnStarted() override;
  void StartReelSplice() override;
  void SpawnSymbol(MountedSymbol& mount, const std::string& symbolName) override;

 private:
  void KingStacksUpdated(KingStackController& controller, const KingStackInfo& info);
  const std::string& NextInTheDuel();

  std::string overlaySymbol;
  int replacedSymbolsInARow = 0;
};

}  // namespace Games::TsuraMkk_5R
