#include "Seat.h"

namespace Practice {

// Kept is what each would hold without having grown.
std::int64_t Seat::GrownSince(const std::string& jackpot, int betStop) const {
  const Json& growth = machine["jackpots"][jackpot]["growsPerHour"];
  return growth ? growth[betStop].Long() * (now - kept["jackpotsSince"].Long()) / (60 * 60 * 1000) : 0;
}

Json Seat::Jackpots() const {
  Json jackpots = kept["jackpots"];
  for (auto& [name, holds] : jackpots.Members()) {
    for (int stop = 0; stop < static_cast<int>(holds.Items().size()); ++stop) {
      holds[stop] = holds[stop].Long() + GrownSince(name, stop);
    }
  }
  return jackpots;
}

// What grows belongs to all players.
const char* Seat::TypeOf(const std::string& jackpot) const {
  return machine["jackpots"][jackpot]["growsPerHour"] ? "Linked" : "Personal";
}

Json Seat::DescribeJackpots() const {
  Json levels;
  const Json jackpots = Jackpots();
  for (const auto& [name, holds] : jackpots.Members()) {
    const Json& growth = machine["jackpots"][name]["growsPerHour"];
    levels[name] = {{"type", TypeOf(name)},
                    {"mechanism", "Standard"},
                    {"amountByBetStop", holds},
                    {"growthPerHourByBetStop", growth ? growth : Json(std::vector<int>(holds.Items().size()))}};
  }
  return levels;
}

Json Seat::EmptyJackpot(const std::string& name, int betStop) {
  const Json amount = Jackpots()[name][betStop];
  kept["jackpots"][name][betStop] = machine["jackpots"][name]["starts"][betStop].Long() - GrownSince(name, betStop);
  return {{"type", TypeOf(name)}, {"amount", amount}, {"betStopResets", Jackpots()[name]}};
}

void Seat::LetOthersWin() {
  const Json jackpots = Jackpots();
  for (const auto& [name, holds] : jackpots.Members()) {
    const Json& starts = machine["jackpots"][name]["starts"];
    if (!machine["jackpots"][name]["growsPerHour"]) continue;
    for (int stop = 0; stop < static_cast<int>(holds.Items().size()); ++stop) {
      const std::int64_t start = starts[stop].Long(), grown = holds[stop].Long() - start;
      if (grown < start) continue;  // at twice as much it would be greater than that of the next bet
      kept["jackpots"][name][stop] = start + grown % start - GrownSince(name, stop);
    }
  }
}

}  // namespace Practice
