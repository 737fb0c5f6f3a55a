#include <fmt/format.h>

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <thread>

#include "Paytable.h"
#include "Temper.h"

// ./play --temper [ID...]: what it is like to play a slot machine. It is played for some thousand spins with all that
// they lead to, so whoever writes its table sees at once what a change does. Without a name all are, side by side.
// ./play --paytables: writes for all games what their machines pay, where their rules look for it.

namespace Practice {

namespace {

constexpr int spins = 4000;

std::set<std::string> AllMachines(const std::filesystem::path& tables) {
  std::set<std::string> ids;
  for (const auto& table : std::filesystem::directory_iterator(tables)) {
    if (table.path().extension() == ".json") ids.insert(table.path().stem());
  }
  return ids;
}

void WritePaytables(const std::set<std::string>& ids, const std::filesystem::path& tables) {
  for (const std::string& id : ids) {
    std::ofstream file(PaytableFile(id));  // nothing comes of it while there is only the machine
    file << "// What the machine pays, for the rules. After a change of its table: ./play --paytables\n"
         << PaytableOf(Machine(tables / (id + ".json"))).Write();
  }
}

std::map<std::string, Temper> Play(const std::set<std::string>& ids, const std::filesystem::path& tables) {
  std::map<std::string, Temper> tempers;
  for (const std::string& id : ids) tempers[id];
  std::vector<std::thread> players;
  std::atomic<int> next = 0;
  const auto play = [&] {
    for (size_t own; (own = static_cast<size_t>(next++)) < tempers.size();) {
      auto& [id, temper] = *std::next(tempers.begin(), static_cast<std::ptrdiff_t>(own));
      try {
        temper = Temper::Of(Machine(tables / (id + ".json")), spins);
      } catch (const std::exception& fault) {
        temper.fault = fault.what();
      }
    }
  };
  for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i) players.emplace_back(play);
  for (std::thread& player : players) player.join();
  return tempers;
}

void Tell(const std::string& id, const Temper& temper) {
  const auto in100 = [&](int count) { return 100.0 * count / temper.spins; };
  fmt::print("  {:<22}", id);
  if (!temper.fault.empty()) return fmt::print("{}\n", temper.fault);
  fmt::print("{:6.1f}{:9.1f}{:8.1f}{:8.1f}{:9.1f}{:10.1f}{:9}{:10.0f}%\n", in100(temper.wins),
             in100(temper.worthTheBet), in100(temper.good), in100(temper.nearWins), in100(temper.bonuses),
             temper.longest, temper.dullest, 100 * temper.paidBack);
}

// What a table wants may be impossible on its reels.
void TellWhatIsMissed(const std::map<std::string, Temper>& tempers) {
  bool isFirst = true;
  for (const auto& [id, temper] : tempers) {
    for (const Temper::Share& share : temper.shares) {
      if (share.missed == 0) continue;
      if (std::exchange(isFirst, false)) fmt::print("\nNo stops for what these outcomes want, only near ones:\n");
      fmt::print("  {:<22}{:<36}{:4} of {:4} spins, up to {:.1f} bets off\n", id, share.name, share.missed, share.plays,
                 share.missedBy);
    }
  }
}

void TellOfOutcomes(const std::string& id, const Temper& temper) {
  fmt::print("\n{:<38}in 100 spins   bets each   paid back\n", id);
  for (const Temper::Share& share : temper.shares) {
    if (share.plays == 0) continue;
    fmt::print("  {:<36}{:12.2f}{:12.1f}{:11.1f}%\n", share.name, 100 * share.often, share.BetsEach(),
               100 * share.paidBack);
  }
  fmt::print("  {:<60}{:11.1f}%, give or take {:.1f}\n", "all", 100 * temper.paidBack, 100 * temper.error);
}

}  // namespace

}  // namespace Practice

int main(int count, char** arguments) {
  using namespace Practice;
  const std::set<std::string> all = AllMachines(arguments[1]), named(arguments + 2, arguments + std::max(2, count));
  if (named.contains("--paytables")) {
    WritePaytables(all, arguments[1]);
    return EXIT_SUCCESS;
  }
  for (const std::string& id : named) {
    if (all.contains(id)) continue;
    fmt::print(stderr, "No machine is called {}\n", id);
    return EXIT_FAILURE;
  }
  const std::map<std::string, Temper> tempers = Play(named.empty() ? all : named, arguments[1]);
  fmt::print("{:<24}{:>6}{:>9}{:>8}{:>8}{:>9}{:>10}{:>9}{:>11}\n", "In 100 spins:", "wins", "worth", "good", "near",
             "bonuses", "longest", "most", "paid back");
  fmt::print("{:<24}{:>6}{:>9}{:>8}{:>8}{:>9}{:>10}{:>9}\n", "", "", "the bet", "(4x)", "wins", "", "without", "dull");
  std::vector<std::pair<std::string, Temper>> byWins(tempers.begin(), tempers.end());
  std::ranges::stable_sort(byWins, std::greater(), [](const auto& each) { return each.second.wins; });
  for (const auto& [id, temper] : byWins) Tell(id, temper);
  TellWhatIsMissed(tempers);
  for (const std::string& id : named) {
    if (tempers.at(id).fault.empty()) TellOfOutcomes(id, tempers.at(id));
  }
  const auto isWhole = [](const auto& each) { return each.second.fault.empty(); };
  return std::ranges::all_of(tempers, isWhole) ? EXIT_SUCCESS : EXIT_FAILURE;
}
