#pragma once

#include "games/core/data/wins/WinsForwarder.h"

namespace Games::ZmBrll_5R {

using namespace Games::Shared;

// What the cockroach wins on its walk: it is a wild on each of the fifteen cells in turn, and each pays by itself.
class ZBRXandorWinsForwarder final : public WinsForwarder {
 public:
  struct XandorWinData {
    std::int64_t totalWin = 0;
    int reelIndex = 0;
    int rowIndex = 0;
    WinList winEntries;
  };
  // All cells, reel by reel. One that the server doesn't tell of pays nothing.
  struct XandorBonusData {
    std::int64_t totalBonusWin = 0;
    std::int64_t wonBefore = 0;  // on the lines of the same spin
    std::vector<XandorWinData> xandorWins;
  };

  void ForwardData(const INetworkData& resultData) override;

  Event<const XandorBonusData&> ForwardXandorWins;
};

}  // namespace Games::ZmBrll_5R
