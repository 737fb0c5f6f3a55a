/*
 * Turns what the server says of the free games into spin results, and saves the player's picks so
 * that a game left midway can go on. Forwarded data is only held until a command has delivered
 * everything; it is then read once, if the game is in the free games or on its way there, and the
 * result before it becomes the last one. After a reload the saved picks have to be restored before
 * that reading, because they decide which float each entry belongs to. Multiplier, stack and extra
 * games are then worked out from the picked floats alone.
 */
#include "MRZ2BonusData.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"

namespace Games::MarrOzzo_5R_720W {

using namespace Integration;
using namespace DataForwarderUtility;

static const Registered<MRZ2BonusData> registeredMRZ2BonusData;
static const Registered<MRZ2FeatureNameDataForwarder> registeredMRZ2FeatureNameDataForwarder;

static constexpr char FREE_GAMES[] = "FreeGames";
static constexpr char BONUS_STARTED[] = "BonusStarted";
static constexpr char REVEAL_COMPLETE[] = "BobberRevealComplete";

// One free game

static MRZ2TotalBobberValue ReadBobber(int index, const INetworkData& bobber) {
  // The credit value goes in unconditionally and first, so a float has at least one value whatever
  // else it brings.
  MRZ2TotalBobberValue::Values values = {MakeCounted<MRZ2LongPickValue>(index, LongAt(bobber, "Credits"))};
  if (const std::string symbol = TextAt(bobber, "KingStacksSymbol"); !symbol.empty()) {
    values.push_back(MakeCounted<MRZ2KingStackPickValue>(index, symbol));
  }
  const auto number = [&](MRZ2PickValueType type, std::int64_t value) {
    values.push_back(MakeCounted<MRZ2IntPickValue>(index, type, static_cast<int>(value)));
  };
  if (const INetworkData games = Find(bobber, "FreeSpins", DataType::Int)) {
    number(MRZ2PickValueType::FreeSpins, games.GetIntData());
  }
  const std::string modifier = TextAt(bobber, "ReelModifier");
  // The reel is asked for with -1 as its fallback, which is no valid index; whoever uses it has to
  // check the range.
  const auto reel = static_cast<int>(LongAt(bobber, "ReelIndex", -1));
  if (modifier == "3x") number(MRZ2PickValueType::Multiplier, 3);
  if (modifier == "5x") number(MRZ2PickValueType::Multiplier, 5);
  if (modifier == "WildStack") number(MRZ2PickValueType::WildStack, reel);
  if (modifier == "SingleWild") {
    values.push_back(
        MakeCounted<MRZ2SingleWildPickValue>(index, reel, static_cast<int>(LongAt(bobber, "RowIndex", -1))));
  }
  return {index, std::move(values)};
}

MRZ2SpinResult::MRZ2SpinResult(const std::vector<int>& picks, int spinIndex, const INetworkData& bobberPicks)
    : SpinIndex(spinIndex) {
  // Anything but an array of objects leaves the result without floats, and PicksTriggered() is
  // then false.
  if (!Is(bobberPicks, DataType::ObjectArray)) return;
  const std::vector<INetworkData> bobbers = bobberPicks.ChildData();
  // Rebuilds the server's order: the picks first, then the remaining floats by index. With picks 3
  // and 1 out of five floats it is 3, 1, 0, 2, 4, so the server's third entry belongs to float 0.
  std::vector<int> order = picks;
  for (int i = 0; i < static_cast<int>(bobbers.size()); ++i) {
    if (std::ranges::count(picks, i) == 0) order.push_back(i);
  }
  // A repeated pick makes the order longer than the server's list, so the shorter of the two sets
  // the end. Only entries within the picks count for HasWilds.
  for (size_t i = 0; i < std::min(bobbers.size(), order.size()); ++i) {
    BobberValues.push_back(ReadBobber(order[i], bobbers[i]));
    HasWilds |= i < picks.size() && BobberValues.back().HasWilds();
  }
}

std::span<const MRZ2TotalBobberValue> MRZ2SpinResult::Picked(int pickCount) const {
  // The count is held between 0 and the number of floats: -1, as ClearData() leaves it, gives an
  // empty span instead of a huge size.
  return std::span(BobberValues).first(std::min(BobberValues.size(), static_cast<size_t>(std::max(0, pickCount))));
}

int MultiplierOf(std::span<const MRZ2TotalBobberValue> bobbers) {
  // The order of the floats decides, not the size: a 3x ahead of a 5x gives 3.
  for (const auto& bobber : bobbers) {
    if (bobber.Multiplier == 5 || bobber.Multiplier == 3) return bobber.Multiplier;
  }
  return 1;
}

std::string KingStackOf(std::span<const MRZ2TotalBobberValue> bobbers) {
  for (const auto& bobber : bobbers) {
    if (!bobber.KingStack.empty()) return bobber.KingStack;
  }
  return "";
}

// All of them

void MRZ2BonusData::Describe(Fields& fields) { fields("ClearData", &MRZ2BonusData::ClearData); }

std::vector<DataForwardingSetting> MRZ2BonusData::ForwarderSettings() const {
  return SpinOutcomeSettings("SpinResult\\FreeGamesParameters");
}

void MRZ2BonusData::AllDataForwarded(const std::string& command) {
  const auto locations = GameLocationManager::Instance();
  // After the machine info the data stays held and unread. OnPowerHitGameLoaded() reads it once
  // the saved picks are known.
  if (command == ServerCommands::GetMachineInfo || !locations || !locations->Data()) return;
  const GameLocationData& place = *locations->Data();
  if (place.CurrentLocation == FREE_GAMES || place.NextLocation == FREE_GAMES) ParsePickData();
}

void MRZ2BonusData::ParsePickData() {
  // Taking the data out makes sure it is read once. A second reading would push the current spin
  // into LastSpin and lose the real one before.
  const INetworkData data = std::exchange(latestServerData, {});
  if (!data) return;
  SpinsRemaining = static_cast<int>(LongAt(data, "FreeGamesRemaining"));
  PickCount = static_cast<int>(LongAt(data, "PicksMade"));
  // Has to come before the new result is built, which replaces CurrentSpin.
  LastSpin = std::move(CurrentSpin);
  CurrentSpin.emplace(PickIndices, static_cast<int>(LongAt(data, "FreeGamesUsed")), Find(data, "BobberBonusPicks"));
  TotalWin = LongAt(data, "TotalBonusWin");
}

void MRZ2BonusData::ClearData() {
  // With -1 AllSpinsComplete() is true, and no float counts as picked until new data comes.
  SpinsRemaining = PickCount = -1;
  CurrentSpin.reset();
  LastSpin.reset();
  PickIndices.clear();
}

std::span<const MRZ2TotalBobberValue> MRZ2BonusData::PickedOf(const std::optional<MRZ2SpinResult>& spin) const {
  return spin ? spin->Picked(PickCount) : std::span<const MRZ2TotalBobberValue>();
}

int MRZ2BonusData::AdditionalSpins() const {
  int games = 0;
  for (const auto& bobber : Current()) games += bobber.ExtraSpins;
  return games;
}

// For who comes back

void MRZ2BonusData::OnPowerHitGameLoaded(const std::string&, const INetworkData& powerhitData, const INetworkData&) {
  // Cleared even if nothing was saved, so that picks from before the load cannot be matched with
  // the new data.
  PickIndices.clear();
  const INetworkData picks = Find(powerhitData, "GameData\\SpinData\\SavedPickIndices", DataType::IntArray);
  if (picks) PickIndices = picks.GetIntArrayData();
  ParsePickData();
}

INetworkData MRZ2BonusData::BonusStartedPowerhit() { return BoolData(BONUS_STARTED, true); }
INetworkData MRZ2BonusData::PickRevealCompletePowerhit() { return BoolData(REVEAL_COMPLETE, true); }

INetworkData MRZ2BonusData::PowerhitData() const {
  std::vector<INetworkData> items = {IntArrayData("SavedPickIndices", PickIndices)};
  const int multiplier = MultiplierOf(Current());
  // A multiplier of 1 and an empty stack mean that there is none, and such entries are not
  // written.
  if (multiplier > 1) items.push_back(IntData("MultReelModifierData", multiplier));
  const std::string stack = KingStackOf(Current());
  if (!stack.empty()) items.push_back(StringData("KSReelModifierData", stack));
  return ObjectData("SpinData", items);
}

void MRZ2BonusData::HandlePickSelectionStarting() { PowerHitFlows::Save({BonusStartedPowerhit()}); }

bool MRZ2BonusData::HandleBobberPicked(int bobberIndex) {
  // The pick is added before saving, so that what is saved already contains it. With a PickCount
  // of 3 the third call returns true.
  PickIndices.push_back(bobberIndex);
  PowerHitFlows::Save({BonusStartedPowerhit(), PowerhitData()});
  return static_cast<int>(PickIndices.size()) >= PickCount;
}

void MRZ2FeatureNameDataForwarder::DeterminePowerHitLocation(const INetworkData& powerHitData,
                                                             std::string& currentLocation, std::string& nextLocation) {
  // The flag counts only on the way to the free games. With it, or without any saved data, the
  // game opens at the next place; otherwise both places stay as they are.
  const bool hasStarted = nextLocation == FREE_GAMES && Find(powerHitData, std::string("GameData\\") + BONUS_STARTED);
  if (!powerHitData || hasStarted) currentLocation = nextLocation;
}

}  // namespace Games::MarrOzzo_5R_720W
