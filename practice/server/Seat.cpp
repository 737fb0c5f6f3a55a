#include "Seat.h"

#include <fmt/format.h>

namespace Practice {

Seat::Seat(const Machine& machine) : machine(machine) {
  if (!machine.Jackpots()) return;
  for (const INetworkData& jackpot : machine.Jackpots().ChildData()) {
    jackpots[jackpot.Name()] = jackpot["holds"].GetLongArrayData();
  }
}

void Seat::Begin(const INetworkData& chosenOutcome, const Bet& newBet) {
  outcome = chosenOutcome;
  bet = newBet;
  spins = 0;
  featureWin = 0;
  CompletePresentation();
}

static void SetLocation(Message& spin, const std::string& key, const std::string& feature) {
  spin.Set(key + "/Game", feature.empty() ? "Base" : feature);
  spin.Set(key + "/Scene", feature.empty() ? "BaseGame" : feature);
}

Seat::Result Seat::Spin() {
  const INetworkData shown = spins == 0 ? outcome : outcome["then"][spins - 1];
  const std::string feature = outcome["feature"] ? outcome["feature"].GetStringData() : "";
  Message& spin = lastSpin.emplace();
  SetLocation(spin, "Location", spins == 0 ? "" : feature);
  ++spins;
  SetLocation(spin, "NextLocation", IsInFeature() ? feature : "");
  spin.Set("NextLocation/UseSameBet", IsInFeature());
  spin.Set("BetInformation/LinesPlayed", machine.Info()["NumLines"]);
  spin.Set("BetInformation/CreditsPerLine", bet.perLine);
  spin.Set("BetInformation/TotalWager", bet.total);
  spin.Set("BetInformation/BetStopIndex", bet.stop);

  Result result;
  if (shown["pays"]) result.win = CoinsFor(shown["pays"].GetDoubleData());
  if (shown["stops"]) ShowReels(shown, result);
  spin.Set("SpinResult/Winnings/Total", result.win);
  if (spins > 1) featureWin += result.win;
  isPresentationComplete = isPresentationComplete && !outcome["then"];
  ShowFeature(shown);
  for (auto& [name, holds] : jackpots) {
    const bool isHit = name == result.jackpot;
    spin.Set("Progressives/GameTriggered/" + name + "/Amount", isHit ? result.jackpotAmount : 0);
    spin.Set("Progressives/GameTriggered/" + name + "/Triggered", isHit);
    if (isHit) holds[bet.stop] = machine.Jackpots()[name]["starts"][bet.stop].GetLongData();
  }
  return result;
}

void Seat::ShowReels(const INetworkData& shown, Result& result) {
  const auto stops = shown["stops"].GetIntArrayData();
  const Machine::Window window = machine.WindowAt(stops);
  lastSpin->Set("SpinResult/ReelStops", stops);
  for (size_t reel = 0; reel < window.size(); ++reel) {
    lastSpin->Set(fmt::format("SpinResult/SymbolWindow/{}", reel), window[reel]);
  }
  int scatters = 0;
  for (Win& win : machine.WinsIn(window, bet)) {
    if (win.type == Win::Trigger) Trigger(win);
    result.win += win.amount;
    if (!win.jackpot.empty()) {
      result.jackpot = win.jackpot;
      result.jackpotAmount = win.amount;
    }
    lastSpin->Set(win.type == Win::Line ? fmt::format("SpinResult/Winnings/PaylineWins/{}", win.line)
                                        : fmt::format("SpinResult/Winnings/ScatterWins/{}", scatters++),
                  Describe(win));
  }
}

void Seat::Trigger(Win& win) const {
  if (outcome["jackpot"]) {
    win.type = Win::Scatter;
    win.name = "Jackpot";
    win.jackpot = outcome["jackpot"].GetStringData();
    win.amount = jackpots.at(win.jackpot).at(bet.stop);
  } else {
    win.name = outcome["feature"].GetStringData();
  }
}

Message Seat::Describe(const Win& win) {
  Message entry;
  entry.Set("WinType", static_cast<int>(win.type));
  entry.Set("WinName", win.name);
  entry.Set("Amount", win.amount);
  entry.Set("BasePay", win.amount);
  entry.Set("Mult", 1);
  if (!win.jackpot.empty()) entry.Set("ProgressiveLevelName", win.jackpot);
  entry.Set("Locations", win.places);
  return entry;
}

// What a feature adds to the outcome: as it stands in the table, but for the amounts, which are times the bet.
void Seat::ShowFeature(const INetworkData& shown) {
  if (shown["result"]) {
    for (const INetworkData& part : shown["result"].ChildData()) lastSpin->Set("SpinResult/" + part.Name(), part);
  }
  if (shown["amounts"]) {
    for (const INetworkData& amount : shown["amounts"].ChildData()) {
      const std::string path = "SpinResult/" + amount.Name();
      if (amount.ChildCount() == 0) {
        lastSpin->Set(path, CoinsFor(amount.GetDoubleData()));
      } else {
        std::vector<std::int64_t> coins;
        for (const double bets : amount.GetDoubleArrayData()) coins.push_back(CoinsFor(bets));
        lastSpin->Set(path, coins);
      }
    }
  }
  if (outcome["feature"] && outcome["feature"].GetStringData() == "FreeGames") {
    lastSpin->Set("SpinResult/FreeGamesParameters/FreeGamesAwarded", FeatureSpins());
    lastSpin->Set("SpinResult/FreeGamesParameters/FreeGamesUsed", spins - 1);
    lastSpin->Set("SpinResult/FreeGamesParameters/FreeGamesRemaining", FeatureSpins() - spins + 1);
    lastSpin->Set("SpinResult/FreeGamesParameters/AdditionalFreeGamesAwarded", 0);
    lastSpin->Set("SpinResult/FreeGamesParameters/TotalBaseGameWin", 0);
    lastSpin->Set("SpinResult/FreeGamesParameters/TotalFreeGamesWin", featureWin);
  }
}

std::int64_t Seat::CoinsFor(double bets) const { return std::llround(bets * static_cast<double>(bet.total)); }

void Seat::Describe(Message& data) const {
  data.Set("machineInfo", machine.Info());
  if (powerHitData) data.Set("machineInfo/PowerHitData", powerHitData);
  if (persistentData) data.Set("machineInfo/PersistentData", persistentData);
  if (lastSpin) data.Set("lastSpin", *lastSpin);
  data.Set("wasPresentationCompleteCalled", isPresentationComplete);
  data.Set("casinoProgressiveActive", false);
}

void Seat::Save(const INetworkData& params) {
  if (const INetworkData data = params["PowerHitData"]) {
    if (data["Clear"].GetBoolData()) {
      powerHitData = {};
    } else if (data["ID"].GetIntData() >= 0) {  // otherwise it is only something random for the spin
      powerHitData = data;
    }
  }
  if (const INetworkData data = params["PersistentData"]) persistentData = data;
}

void Seat::CompletePresentation() {
  isPresentationComplete = true;
  powerHitData = {};
}

}  // namespace Practice
