#include "Paytable.h"

#include <algorithm>
#include <cctype>

namespace Practice {

// The symbols that lead somewhere, and where.
static Json FeaturesBySymbol(const Machine& machine) {
  Json features;
  for (const Json& outcome : machine["outcomes"].Items()) {
    const bool symbolsWinJackpot = outcome["jackpot"] && !outcome["marks"];
    if (!(outcome["feature"] || symbolsWinJackpot)) continue;
    const std::string feature = outcome["feature"] ? outcome["feature"].Text() : "Jackpot";
    for (const auto& [symbol, count] : outcome["stops"].Members()) {
      const bool isSymbol = !std::islower(static_cast<unsigned char>(symbol[0]));
      if (isSymbol && (count.IsList() || count.Long() > 0)) features[symbol] = feature;
    }
    if (!outcome["stops"].IsList()) continue;
    const Machine::Window window = machine.WindowAt(machine.SceneOf("Base"), outcome["stops"].ListOf<int>());
    for (const Win& win : machine.WinsIn(window, machine.BetAt(0))) {
      if (win.type == Win::Trigger) features[win.name] = feature;
    }
  }
  return features;
}

Json PaytableOf(const Machine& machine) {
  const std::string scene = machine.SceneOf("Base");
  const std::vector<int> stops(machine.ReelsIn(scene)["Strips"].Members().size());
  const size_t fewest = static_cast<size_t>(machine["fewestAlike"].Int());
  const size_t most = machine.StripsAt(scene, stops, {}).size() / std::max<size_t>(1, machine.Sections().size());
  Json symbols;
  for (const char* word : {"linePays", "scatterPays"}) {
    for (const auto& [symbol, pays] : machine[word].Members()) {
      for (size_t alike = fewest; alike <= most && machine.PayFor(pays, alike) > 0; ++alike) {
        symbols[symbol][word].Add(machine.PayFor(pays, alike));
      }
    }
  }
  if (const std::string& wild = machine["wild"].Text(); !wild.empty()) symbols[wild]["isWild"] = true;
  const Json features = FeaturesBySymbol(machine);
  for (const auto& [symbol, feature] : features.Members()) symbols[symbol]["feature"] = feature;

  Json::List pays;
  for (const auto& [symbol, words] : symbols.Members()) {
    pays.push_back({{"symbol", symbol}});
    pays.back().Lay(words);
  }
  const Json rules = {{"fewestAlike", fewest}, {"pays", pays}};
  return {{"components", Json::List{{{"Games.Shared.GameRulesPaytable", rules}}}}};
}

std::filesystem::path PaytableFile(const std::string& id) {
  std::string bundle = "game_" + id;
  std::ranges::transform(bundle, bundle.begin(), [](unsigned char each) { return char(std::tolower(each)); });
  return std::filesystem::path("practice/content/games") / id / bundle / "Paytable.prefab.json";
}

}  // namespace Practice
