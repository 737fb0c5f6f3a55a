/*
 * Turns the wheel's part of the server's replies into wedges, spin results and texts. The
 * forwarder sorts the nodes it gets: a list of wheels becomes the wedge values, while the
 * parameters of a bonus become the spin data, whose jackpots are filled in before listeners hear
 * of it. The text controller keeps the latest wedges and bet, and writes them out once all data of
 * a reply has been forwarded. A missing field doesn't stop the reading; several are logged.
 */
#include "MarrelOzzoWheelData.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/data/ShortCoins.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "platform/Log.h"

namespace Games::MarrOzzo_5R_720W {

using namespace DataForwarderUtility;
using Platform::Log;
using WedgeType = MarrelOzzoWheelWedgeType;

static const Registered<MarrelOzzoWheelDataForwarder> registeredMarrelOzzoWheelDataForwarder;
static const Registered<MarrelOzzoWheelTextController> registeredMarrelOzzoWheelTextController;

// A wedge

void MarrelOzzoWedgeData::ReadType(const std::string& name) {
  static const std::map<std::string, WedgeType> types = {{"Bonus", WedgeType::BobberInitiation},
                                                         {"ExtraSpins", WedgeType::AdditionalSpins},
                                                         {"Credits", WedgeType::Credits},
                                                         {"Prog", WedgeType::Progressive}};
  // A name that isn't in the map is logged and leaves the type as it was, which in both
  // constructors is the initial BobberInitiation.
  const auto found = types.find(name);
  if (found != types.end()) {
    type = found->second;
  } else if (name.empty()) {
    Log::Error("MarrelOzzoWedgeData - Unable to Parse Wedge Type From Machine Info: WedgeType");
  } else {
    Log::Error("MarrelOzzoWedgeData - No Corresponding Wedge Type For Server Response Value: " + name);
  }
}

// The stop is the wedge's position in the server's list, counted by ReadWedges, and not a field of
// the wedge itself.
MarrelOzzoWedgeData::MarrelOzzoWedgeData(int stopIndex, const INetworkData& wedge)
    : stopIndex(stopIndex), award(LongAt(wedge, "Value")) {
  ReadType(TextAt(wedge, "Type"));
}

MarrelOzzoWedgeData::MarrelOzzoWedgeData(const INetworkData& spin) {
  // Both checks only log. The values are read below in any case, so a spin with a gap still takes
  // its place in the list and the indices of later spins don't shift.
  if (!Find(spin, "WedgeStop", DataType::Int)) {
    Log::Error("MarrelOzzoWedgeData - Unable to Parse Stop Index From Spin Response: WedgeStop");
  }
  if (!Find(spin, "WedgeBaseValue", DataType::Int)) {
    Log::Error("MarrelOzzoWedgeData - Unable to Parse Base Award From Machine Info: WedgeBaseValue");
  }
  stopIndex = static_cast<int>(LongAt(spin, "WedgeStop"));
  award = LongAt(spin, "WedgeBaseValue");
  ReadType(TextAt(spin, "WedgeType"));
}

// A bonus

MarrelOzzoWheelData::MarrelOzzoWheelData(const INetworkData& parameters)
    : TotalSpinCount(static_cast<int>(LongAt(parameters, "BonusInitiationValue"))),
      TotalBaseGameWin(LongAt(parameters, "TotalBaseGameWin")),
      TotalWheelAward(LongAt(parameters, "TotalBonusWin")),
      betMultiplier(LongAt(parameters, "BetMultiplier", 1)) {
  if (!Find(parameters, "TotalBaseGameWin", DataType::Int)) {
    Log::Error("MarrelOzzoWheelData - Unable to Parse Base Game Win From Spin Response: TotalBaseGameWin");
  }
  if (!Find(parameters, "TotalBonusWin", DataType::Int)) {
    Log::Error("MarrelOzzoWheelData - Unable to Parse Total Wheel Win From Spin Response: TotalBonusWin");
  }
  // Each round becomes one spin, in the server's order, so that a spin index can be used directly
  // on the vector.
  if (const INetworkData rounds = Find(parameters, "Rounds")) {
    for (const INetworkData& spin : rounds.ChildData()) spins.emplace_back(spin);
  }
  // With results, the number of rounds replaces the announced count, and so includes spins that
  // wedges have added. GameToReturnTo is read only without results, so bobberInitiatedInBase stays
  // false once the rounds are there.
  if (HasSpins()) {
    TotalSpinCount = static_cast<int>(spins.size());
  } else {
    bobberInitiatedInBase = TextAt(parameters, "GameToReturnTo") == "BonusChoice";
  }
}

const MarrelOzzoWedgeData* MarrelOzzoWheelData::GetSpinData(int spinIndex) const {
  return spinIndex >= 0 && spinIndex < static_cast<int>(spins.size()) ? &spins[spinIndex] : nullptr;
}

// Adds up the first completedSpins awards. Wedge awards are multiplied by the bet, but a jackpot
// is in coins already: with a multiplier of 20, a wedge of 5 and a jackpot of 1000 give 5 * 20 +
// 1000 = 1100. An index without a spin is logged and adds nothing.
std::int64_t MarrelOzzoWheelData::GetPartialWin(int completedSpins) const {
  std::int64_t win = 0;
  for (int i = 0; i < completedSpins; ++i) {
    if (const auto* spin = GetSpinData(i)) {
      win += spin->Award() * (spin->Type() == WedgeType::Progressive ? 1 : betMultiplier);
    } else {
      Log::Error("MarrelOzzoWheelData - Trying to get win amount of a spin that does not exists (index out of bounds)");
    }
  }
  return win;
}

// Starts at 1 if the floats were won before the wheel, then adds 1 for each such wedge. A count
// beyond the last spin is cut to the number of spins.
int MarrelOzzoWheelData::GetBobberInitiations(int completedSpins) const {
  int initiations = bobberInitiatedInBase;
  for (int i = 0; i < std::min(completedSpins, static_cast<int>(spins.size())); ++i) {
    initiations += spins[i].Type() == WedgeType::BobberInitiation;
  }
  return initiations;
}

// Until now the award of a jackpot is the index of its level. Awards 0, 1, 0 read Level1\Amount,
// Level2\Amount and Level1\Reset, since the second hit of a level finds its flag set. The order of
// the spins therefore matters.
void MarrelOzzoWheelData::FillJackpots(const INetworkData& jackpots) {
  static constexpr std::array levels = {"Level1", "Level2"};
  std::array<bool, levels.size()> isHit{};
  for (MarrelOzzoWedgeData& spin : spins) {
    // A negative award becomes a huge unsigned number, so the one comparison with the size turns
    // away both ends of the range.
    const auto level = static_cast<size_t>(spin.Award());
    if (spin.Type() != WedgeType::Progressive || level >= levels.size()) continue;
    const char* const holds = std::exchange(isHit[level], true) ? "Reset" : "Amount";
    spin.SetAward(LongAt(jackpots, std::string(levels[level]) + "\\" + holds, spin.Award()));
  }
}

// The replies

std::vector<DataForwardingSetting> MarrelOzzoWheelDataForwarder::ForwarderSettings() const {
  std::vector<DataForwardingSetting> settings = SpinOutcomeSettings();
  settings.insert(settings.begin(), {ServerCommands::GetMachineInfo, "data\\machineInfo\\WheelBonus"});
  return settings;
}

// Wedges and results are told apart by what the node holds. Spin data is stored and its jackpots
// converted before the event, so a listener that asks SpinData() sees the same finished values as
// the ones it is handed.
void MarrelOzzoWheelDataForwarder::ForwardData(const INetworkData& node) {
  if (const INetworkData wheels = Find(node, "Wheels")) return ReadWedges(wheels);
  const INetworkData parameters = Find(node, "SpinResult\\WheelBonusParameters");
  if (!parameters) return;
  spinData.emplace(parameters);
  spinData->FillJackpots(Find(node, "Progressives\\GameTriggered"));
  DataReceived(MarrelOzzoWheelData(*spinData));
}

// Replaces the old wedges. The event is raised even when the format was wrong, and listeners then
// get an empty list.
void MarrelOzzoWheelDataForwarder::ReadWedges(const INetworkData& wheels) {
  wedgeValues.clear();
  if (Is(wheels, DataType::ObjectArray) || Is(wheels, DataType::Array)) {
    int index = 0;
    for (const INetworkData& wedge : wheels.ChildData()) {
      if (Is(wedge, DataType::Object)) {
        wedgeValues.push_back(MakeCounted<MarrelOzzoWedgeData>(index, wedge));
      } else {
        Log::Error("MarrelOzzoWedgeData - Machine Info Wedge Data Was Not Expected Format @ Index " +
                   std::to_string(index) + ".");
      }
      // Counts entries that were skipped, too. If entry 1 is unusable, the others keep stops 0 and
      // 2 and still match their texts.
      ++index;
    }
  } else {
    Log::Error("MarrelOzzoWedgeData - Machine Info Wedge Data Was Not Expected Format.");
  }
  WedgeValuesReceived(Wedges(wedgeValues));
}

static const Registered<BobbersToComeCondition> registeredBobbersToComeCondition;

void BobbersToComeCondition::Describe(Fields& fields) {
  ConditionalBase::Describe(fields);
  fields(NAMED(wheelForwarder));
}

// False before any reply, and false again once a reply with rounds has replaced the announcement.
bool BobbersToComeCondition::Passes() const {
  return wheelForwarder->SpinData() && wheelForwarder->SpinData()->bobberInitiatedInBase;
}

// The wheel's texts

void MarrelOzzoWheelTextController::OnStarted() {
  wheelDataForwarder->WedgeValuesReceived.Add(this, &MarrelOzzoWheelTextController::WedgesReceived);
  betInfoForwarder->ForwardBetInfo.Add(this, &MarrelOzzoWheelTextController::BetReceived);
}

void MarrelOzzoWheelTextController::AllDataForwarded(const std::string& command) {
  const auto locations = GameLocationManager::Instance();
  const GameLocationData place = locations ? locations->Data().value_or(GameLocationData()) : GameLocationData();
  const bool isHere = place.CurrentLocation == "WheelBonus" || place.NextLocation == "WheelBonus";
  // Machine info is written wherever the player is. Other replies count only when the wheel is the
  // current or the next location.
  if (command != ServerCommands::GetMachineInfo && !isHere) return;
  for (const auto& wedge : wedges) {
    const auto stop = static_cast<size_t>(wedge->StopIndex());
    // Only credit wedges are written. The stop is also the index into texts, and stops without a
    // text are passed over.
    if (wedge->Type() != WedgeType::Credits || stop >= texts.size() || !texts[stop]) continue;
    texts[stop]->SetText(ShortCoins(wedge->Award() * betMultiplier));
  }
}

}  // namespace Games::MarrOzzo_5R_720W
