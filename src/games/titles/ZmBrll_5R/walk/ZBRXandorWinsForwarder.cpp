/*
 * Reads the walk from a spin's result and sends it on as one event with an entry for each cell; a
 * result without a walk sends nothing.
 */
#include "ZBRXandorWinsForwarder.h"

#include <fmt/format.h>

#include "games/core/data/DataForwarderUtility.h"
#include "integration/cabinet/WonSoFar.h"

namespace Games::ZmBrll_5R {

using namespace DataForwarderUtility;
using Integration::CabinetInterface::WonSoFar;

static const Registered<ZBRXandorWinsForwarder> registeredZBRXandorWinsForwarder;

void ZBRXandorWinsForwarder::ForwardData(const INetworkData& resultData) {
  const INetworkData walk = Find(resultData, "QuixandorBonusParameters");
  if (!walk) return;
  XandorBonusData bonus{LongAt(walk, "TotalQuiXandorWin"), WonSoFar(resultData).before, {}};
  for (int reel = 0; reel < 5; ++reel) {
    for (int row = 0; row < 3; ++row) {
      const std::string cell = fmt::format("Wild_X_{}Y_{}", reel, row);
      XandorWinData win{0, reel, row, {}};
      if (const INetworkData winnings = Find(walk, cell + "\\QuiXandorWinnings", DataType::Object)) {
        win.totalWin = LongAt(winnings, cell + "Total");
        ParseWinTypes(winnings, win.winEntries);
      }
      // Added even without winnings, so that an entry's place tells its cell: reel 2, row 1 is
      // entry 2 * 3 + 1 = 7.
      bonus.xandorWins.push_back(std::move(win));
    }
  }
  ForwardXandorWins(bonus);
}

}  // namespace Games::ZmBrll_5R
