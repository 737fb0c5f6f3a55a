#include "Seat.h"

namespace Practice {

// Those that machines share are kept by the name of what they share.
Json& Seat::KeptFor(const std::string& jackpot) const {
  return shared && IsShared(jackpot) ? (*shared)[machine["module"]["name"].Text()] : kept;
}

// Kept is what each would hold without having grown.
std::int64_t Seat::GrownSince(const std::string& jackpot, int betStop) const {
  const Json& growth = machine["jackpots"][jackpot]["growsPerHour"];
  return growth ? growth[betStop].Long() * (now - KeptFor(jackpot)["jackpotsSince"].Long()) / (60 * 60 * 1000) : 0;
}

Json Seat::Jackpots() const {
  Json jackpots;
  for (const auto& [name, jackpot] : machine["jackpots"].Members()) {
    Json& holds = jackpots[name] = KeptFor(name)["jackpots"][name];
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
  Json triggers;
  const Json jackpots = Jackpots();
  for (const auto& [name, holds] : jackpots.Members()) {
    const Json& growth = machine["jackpots"][name]["growsPerHour"];
    triggers[TriggerOf(name)]["levels"][name] = {
        {"type", TypeOf(name)},
        {"mechanism", "Standard"},
        {"amountByBetStop", holds},
        {"growthPerHourByBetStop", growth ? growth : Json(std::vector<int>(holds.Items().size()))}};
  }
  return triggers;
}

Json Seat::EmptyJackpot(const std::string& name, int betStop) {
  const Json amount = Jackpots()[name][betStop];
  KeptFor(name)["jackpots"][name][betStop] =
      machine["jackpots"][name]["starts"][betStop].Long() - GrownSince(name, betStop);
  return {{"type", TypeOf(name)}, {"amount", amount}, {"betStopResets", Jackpots()[name]}};
}

void Seat::LetOthersWin() {
  const Json jackpots = Jackpots();
  for (const auto& [name, holds] : jackpots.Members()) {
    const Json& starts = machine["jackpots"][name]["starts"];
    if (!machine["jackpots"][name]["growsPerHour"]) continue;
    for (int stop = 0; stop < static_cast<int>(holds.Items().size()); ++stop) {
      // At one and a half times as much some machines would soon pay back more than they take.
      const std::int64_t start = starts[stop].Long(), grown = holds[stop].Long() - start, most = start / 2;
      if (most == 0 || grown < most) continue;
      KeptFor(name)["jackpots"][name][stop] = start + grown % most - GrownSince(name, stop);
    }
  }
}

}  // namespace Practice
