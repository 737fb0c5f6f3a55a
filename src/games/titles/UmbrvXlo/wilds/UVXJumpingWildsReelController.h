#pragma once

#include "../coins/UVXOverlaySymbol.h"
#include "UVXJumpingWildsController.h"
#include "games/core/reels/ReelController.h"

namespace Games::UmbrvXlo {

// The reels of one section. A wild that has jumped there hides the symbol beneath it until the reels turn again.
class UVXJumpingWildsReelController : public ReelController {
 public:
  void Describe(Fields& fields) override;

  void Spin() override;

  UVXConstants::ReelSection reelSection = UVXConstants::ReelSection::ZOZIDU;

 protected:
  void Initialize(std::optional<int> reelHeight, const SymbolNames& reelStrips, const PaylinePatterns& paylinePatterns,
                  std::vector<int> coldReelStops) override;

 private:
  void OnJumpingWildLanded(int reel, int row, UVXConstants::ReelSection section);

  std::vector<Ref<UVXOverlaySymbol>> symbolsWhereJumpingWildsLanded;
};

}  // namespace Games::UmbrvXlo
