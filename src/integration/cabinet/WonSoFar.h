#pragma once

#include <algorithm>
#include <optional>

#include "base/TakeValue.h"

namespace Integration::CabinetInterface {

// What a bet has won before the bonus to which it has led, and in all. Each bonus tells of that among its own numbers,
// under its own name. Where none does, it is what the paid spin has won, which a machine that opens still has.
struct WonSoFar {
  std::int64_t before = 0, inAll = 0;
  // The bonus that tells of most coins, and of how many. It may pay them only in the end.
  std::string bonusName;
  std::int64_t bonusWin = 0;

  // A bonus that leads to another counts its coins first: what it has won is not yet before the other. One that cannot
  // be read is passed over, as the machine has to open.
  explicit WonSoFar(const INetworkData& spin, const INetworkData& paidSpin = {}) {
    std::vector<INetworkData> bonuses = ChildrenOf(spin["SpinResult"]);
    for (const INetworkData& each : ChildrenOf(spin)) bonuses.push_back(each);
    std::optional<std::int64_t> least;
    int told = 0;
    bool hasTotal = false;
    for (const INetworkData& bonus : bonuses) {
      std::int64_t first = 0, won = 0;
      if (bonus.DataType() != DataType::Object || !Take(bonus["TotalBaseGameWin"], first)) continue;
      least = std::min(first, least.value_or(first));
      ++told;
      for (const char* total : {"TotalBonusWin", "TotalFreeGamesWin", "TotalWheelBonusWin", "TotalPickBonusWin",
                                "TotalQVXWin", "TotalHoldAndRespinWin"}) {
        if (!Take(bonus[total], won)) continue;
        hasTotal = true;
        break;
      }
      if (won > bonusWin) bonusName = bonus.Name(), bonusWin = won;
      inAll = std::max(inAll, first + won);
    }
    before = least.value_or(0);
    if (told == 1) before -= PaidOnTheWay(spin);
    const std::int64_t win = WinOf(spin);
    const bool isBonus = ValueOr<std::string>(spin["Location"]["Game"], "Base") != "Base";
    // What the paid spin has won besides the wins on its reels is a prize that the player has yet to see.
    if (told == 0) before = isBonus ? WinOf(paidSpin) : win == OnTheReels(spin["SpinResult"]["Winnings"]) ? win : 0;
    // A bonus that leads to another may be among what that one counts as won before.
    inAll = std::max(inAll, isBonus && !hasTotal ? before + win : win);
  }

  // Each kind of win has its own list, and so may each part of the reels.
  static std::int64_t OnTheReels(const INetworkData& wins) {
    std::int64_t coins = 0;
    if (!wins || wins.DataType() != DataType::Object || Take(wins["Amount"], coins)) return coins;
    for (const INetworkData& each : ChildrenOf(wins)) coins += OnTheReels(each);
    return coins;
  }

 private:
  static std::int64_t WinOf(const INetworkData& spin) {
    std::int64_t win = 0;
    Take(spin["SpinResult"]["Winnings"]["Total"], win);
    return win;
  }

  // Where only the free games to come tell of it, the coins of the bonus that has led to them are already among those.
  std::int64_t PaidOnTheWay(const INetworkData& spin) const {
    const INetworkData result = spin["SpinResult"], games = result["FreeGamesParameters"];
    std::int64_t used = 0, paid = 0;
    const bool areToCome = games["TotalBaseGameWin"] && Take(games["FreeGamesUsed"], used) && used == 0;
    if (!areToCome || ValueOr<std::string>(spin["Location"]["Game"], "Base") == "Base") return 0;
    return Take(result["Winnings"]["Total"], paid) ? std::min(paid, before) : 0;
  }

  static bool Take(const INetworkData& number, std::int64_t& value) {
    try {
      return TakeValue(number, value);
    } catch (const NetworkDataError&) {
      return false;
    }
  }
};

}  // namespace Integration::CabinetInterface
