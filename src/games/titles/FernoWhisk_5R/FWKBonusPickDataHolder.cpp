/*
 * Takes the server's answers to the player's picks, keeps the picks cycle by cycle and decides
 * whether a pick can be settled here or must be asked of the server. ForwardData fills the cycle
 * at once, except for the boxes of the wheel, which wait in savedData until ParseSavedCycleData is
 * told to open those of the current round. RequestPickData then settles, saves or sends what was
 * picked. Gems, boxes and wheel share one static list of records, so a save from one of them
 * carries the latest records of the others too. That list outlives a single holder's picks and is
 * emptied when a holder is destroyed.
 */
#include "FWKBonusPickDataHolder.h"

#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GameController.h"

namespace Games::FernoWhisk_5R {

using namespace DataForwarderUtility;
using namespace Integration;

static const Registered<FWKBonusPickDataHolder> registeredFWKBonusPickDataHolder;
static const Registered<FWKLongPickValueDataHolder> registeredFWKLongPickValueDataHolder;

// SetPowerHitData looks for saved records under these names. SavePowerHitData writes under the
// name of the holder's owner, so the owner must bear the matching name for its picks to be found
// again.
static constexpr char gemPicks[] = "GemPickDataHolder", subBonusPicks[] = "SubBonusPickDataHolder",
                      wheelParameters[] = "WheelParameters";

void FWKBonusPickDataHolder::Describe(Fields& fields) {
  PickDataHolder::Describe(fields);
  fields(
      NAMED(makePickRequest, roundsWheelParametersForwarder, wheelPointerController, bonusPickType, sendPowerHitData));
}

// What the server says

// Gems that no spin pays for are not the player's.
static INetworkData CountPaidGems(const INetworkData& gemAwards) {
  // Counting stops at the first gem without spins, so a paid gem behind an unpaid one does not
  // count: spins of [3], [1], [] and [2] give 2. The result is wrapped as an int array because
  // ParseCyclePickData reads the number of gem picks from the front of such an array.
  int paid = 0;
  for (const INetworkData& gem : gemAwards.GetObjectArrayData()) {
    const INetworkData spins = Find(gem, "Spins", DataType::IntArray);
    if (!spins || spins.GetIntArrayData().empty()) break;
    ++paid;
  }
  return IntArrayData("0", {paid});
}

void FWKBonusPickDataHolder::ForwardData(const INetworkData& resultData) {
  // A bare number opens a fresh cycle with one pick, whatever the number is. An object is read
  // according to the type of pick.
  if (Is(resultData, DataType::Int)) {
    ResetData();
    GetCycleData(0)->PicksPerCycle = 1;
    newPickDataReceived = true;
  } else if (Is(resultData, DataType::Object)) {
    newPickDataReceived = true;
    switch (bonusPickType) {
      case BonusPickType::BonusChoice:
      case BonusPickType::FreeGamesChoice:
        return ParseCyclePickData(0, resultData["ChoiceAwards"]);
      case BonusPickType::WheelBonusChoice:
      case BonusPickType::GemPick: {
        const INetworkData picks = resultData["AvailablePicks"];
        const INetworkData gems = Find(resultData, "GemAwards", DataType::ObjectArray);
        // The server's own AvailablePicks goes first. The gem awards are counted only where it is
        // absent, and with neither of them ParseCyclePickData gets nothing and leaves the cycle as
        // it was.
        return ParseCyclePickData(0, !picks && gems ? CountPaidGems(gems) : picks);
      }
      case BonusPickType::WheelSubBonus:
        // Nothing is shown yet: the boxes belong to spins that the player may not have reached.
        // ParseSavedCycleData picks out the right entry by the round.
        savedData = InOrderOfTheirNumbers(resultData);
    }
  }
}

void FWKBonusPickDataHolder::ParseCyclePickData(int cycle, const INetworkData& data) {
  const Counted<IPickCycleData> picks = data ? GetCycleData(cycle) : nullptr;
  if (!picks) return;
  picks->PicksPerCycle = 1;
  // Only gems may allow more than one pick. An array of [3] gives three, while an empty array or
  // data of another type leaves the one set above. The sender is told afterwards, so that it
  // passes on the final number.
  if (bonusPickType == BonusPickType::GemPick) {
    const std::vector<int> count = Is(data, DataType::IntArray) ? data.GetIntArrayData() : std::vector<int>();
    if (!count.empty()) picks->PicksPerCycle = count.front();
    if (dataSender) dataSender->ForwardPicksRemainingData(picks);
  }
  if (pickValueDataHolder) pickValueDataHolder->ParseCycleData(cycle, data);
}

void FWKBonusPickDataHolder::ParseSavedCycleData(bool isPowerHit) {
  // Without a forwarder the spin is -1 and nothing happens. The check for negative numbers must
  // come before the cast to size_t, which would turn -1 into a huge index.
  const int spin = roundsWheelParametersForwarder ? roundsWheelParametersForwarder->CurrentRound() : -1;
  if (spin < 0 || spin >= static_cast<int>(savedData.size())) return;
  // The old picks go even when the wedge turns out to have no boxes, so those of an earlier spin
  // do not linger.
  ResetData();
  const INetworkData wedges = Find(savedData[static_cast<size_t>(spin)], "LandedWedges", DataType::ObjectArray);
  if (!wedges || wedges.ChildCount() == 0) return;
  // Only the first landed wedge is asked for boxes.
  ParseCyclePickData(0, Find(wedges.GetObjectArrayData().front(), "BoxBonusParameters\\AvailablePicks"));
  if (isPowerHit) RequestPickData();
}

// Whoever picks anew waits for nothing more.
void FWKBonusPickDataHolder::ResetData() {
  PickDataHolder::ResetData();
  waitingForPickData = false;
}

// Picks

void FWKBonusPickDataHolder::RequestPickData() {
  const Counted<IPickCycleData> data = CurrentCycleData();
  if (!data || data->PreviouslyPickedIndices.empty()) return;
  // A pick is resolved when the value holder knows its values, or when no request is to be made
  // and the pick counts at once. Without a value holder it is never resolved here.
  const bool isKnown =
      pickValueDataHolder && pickValueDataHolder->RequestDataForPicks(currentCycle, data->PreviouslyPickedIndices,
                                                                      GenerateNonPickedIndicesList(currentCycle));
  const bool resolved = pickValueDataHolder && (isKnown || !makePickRequest);
  SetPasses(resolved);
  if (resolved) {
    data->SetWin(pickValueDataHolder->CalculateCycleWin(currentCycle));
    ForwardAllData();
  }
  // While an answer is still awaited, a further pick is saved but not sent, so that one request is
  // under way at a time.
  if (resolved || waitingForPickData) {
    SavePowerHitData(false);
  } else {
    SendPickRequest();
  }
  GivePicksToPointer();
  if (bonusPickType == BonusPickType::WheelBonusChoice) PowerHitFlows::Forget();
}

void FWKBonusPickDataHolder::GivePicksToPointer() {
  const Counted<IPickCycleData> data = CurrentCycleData();
  // The pointer gets the gems once none remain to be picked. Both a live pick and a restored game
  // come through here.
  const bool hasAll = bonusPickType == BonusPickType::GemPick && data && data->PicksRemaining() == 0;
  if (hasAll && wheelPointerController) wheelPointerController->SetGemPicks(data);
}

void FWKBonusPickDataHolder::SendPickRequest() {
  if (!makePickRequest) return;
  // RequestPickData has already turned back when there is no cycle or no pick, and back() relies
  // on that.
  const std::vector<int>& picked = CurrentCycleData()->PreviouslyPickedIndices;
  picksAskedFor = picked.size();
  // The flag is set before the request goes out, so that it already holds if an answer comes
  // during the call. The server gets the newest index alone: after picks 4 and 1 it is sent "1".
  waitingForPickData = true;
  GameController::Instance()->RequestManager().SendPick(
      std::to_string(picked.back()), sendPowerHitData ? PowerHitFlows::WithNextId(GeneratePowerHitData(false))
                                                      : PowerHitServerRequestData::ClearPowerHitData());
}

// What is kept for a player who leaves

FWKBonusPickDataHolder::Items FWKBonusPickDataHolder::GeneratePowerHitData(bool startSummary) const {
  // The names stand in the order of BonusPickType, whose value is the index here. A new type needs
  // its name at the same place.
  static constexpr const char* names[] = {"BonusChoice", "FreeGamesChoice", "WheelBonusChoice", "GemPick",
                                          "WheelSubBonus"};
  Items items = PickDataHolder::GeneratePowerHitData(startSummary);
  if (!pickCycleData.empty()) items.push_back(StringData("PickType", names[static_cast<size_t>(bonusPickType)]));
  return items;
}

void FWKBonusPickDataHolder::SavePowerHitData(bool startSummary) {
  if (!sendPowerHitData) return;
  // Parts of the wheel renew their own record and then save the whole list. Other picks are saved
  // alone by the base class.
  if (!IsPartOfTheWheel()) return PickDataHolder::SavePowerHitData(startSummary);
  AddPowerhitData(Owner().name, GeneratePowerHitData(startSummary));
  PowerHitFlows::Save(GenerateCombinedPowerHitData());
}

void FWKBonusPickDataHolder::RequestPowerhitData(const INetworkData& powerhitData) {
  const bool isThere = Is(powerhitData, DataType::Object) && !pickCycleData.empty();
  // A part of the wheel is handed its own record, while other picks find theirs under GameData. If
  // there is no cycle or the record cannot be parsed, listeners are told to reset instead.
  const INetworkData record = IsPartOfTheWheel() ? powerhitData : powerhitData["GameData"];
  if (!isThere || !ParsePowerhitData(record)) return ForwardResetData();
  if (!makePickRequest) SetPasses(true);
  ForwardAllData();
  GivePicksToPointer();
}

// Gems, boxes and the wheel together

void FWKBonusPickDataHolder::AddPowerhitData(const std::string& name, Items nodes) {
  // A known name keeps its place and gets new nodes, so no name is listed twice.
  const auto known = std::ranges::find(powerhitNetworkData, name, &std::pair<std::string, Items>::first);
  if (known == powerhitNetworkData.end()) {
    powerhitNetworkData.emplace_back(name, std::move(nodes));
  } else {
    known->second = std::move(nodes);
  }
}

void FWKBonusPickDataHolder::SetPowerHitData(const INetworkData& gameData) {
  for (const char* const name : {wheelParameters, subBonusPicks, gemPicks}) {
    if (const INetworkData saved = Find(gameData, name, DataType::Object)) AddPowerhitData(name, saved.ChildData());
  }
}

FWKBonusPickDataHolder::Items FWKBonusPickDataHolder::GenerateCombinedPowerHitData() {
  Items all;
  for (const auto& [name, nodes] : powerhitNetworkData) all.push_back(ObjectData(name, nodes));
  return all;
}

void FWKBonusPickDataHolder::SendRazazeWheelPowerHitRequest(int wheelSpin, bool subBonusPlayed) {
  AddPowerhitData(wheelParameters,
                  {IntData("CurrentWheelSpin", wheelSpin), BoolData("SubBonusComplete", subBonusPlayed)});
  // The boxes are dropped before saving, so the record of this wheel spin does not carry boxes
  // picked on an earlier one.
  std::erase_if(powerhitNetworkData, [](const auto& entry) { return entry.first == subBonusPicks; });
  PowerHitFlows::Save(GenerateCombinedPowerHitData());
}

void FWKLongPickValueDataHolder::ParseCycleData(int cycle, const INetworkData& cycleData) {
  // A negative cycle or data that is no int array leaves the values as they are.
  if (cycle >= 0 && Is(cycleData, DataType::IntArray)) GetCycleData(cycle).PickValues = cycleData.GetLongArrayData();
}

}  // namespace Games::FernoWhisk_5R
