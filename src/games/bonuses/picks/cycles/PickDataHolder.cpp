/*
 * Takes a pick bonus from the picks to their values. SavePickedIndex records a pick;
 * RequestPickData tries to resolve it with the values already known and otherwise sends a request.
 * ForwardData reads the reply, and AllDataForwarded finishes it: it resolves, tells the listeners,
 * then passes, asks for the next pick or goes on without an answer. waitingForPickData keeps a
 * second request from starting, and picksAskedFor counts the picks of the current cycle that are
 * covered. RequestPowerhitData restores saved picks, for which the cycles must have been read
 * first.
 */
#include "PickDataHolder.h"

#include "base/commands/play/Machines.h"
#include "games/bonuses/picks/AwaitsReply.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GoOnWithoutAnswer.h"
#include "integration/games/IGameLayer.h"

namespace Games::Shared {

using namespace DataForwarderUtility;
using namespace Integration;

static const Registered<PickDataHolder> registeredPickDataHolder;
static const Registered<PowerhitRNGPickDataHolder> registeredPowerhitRNGPickDataHolder;

void PickDataHolder::Describe(Fields& fields) {
  fields(NAMED(pickValueDataHolder, dataSender, pickCountName, isSinglePick, featureName, sendExpectedGameData,
               sendPickIndex));
}

// The new value is stored before the event goes out, so a listener that calls Passes sees it.
// Setting the same value again raises nothing.
void PickDataHolder::SetPasses(bool value) {
  if (std::exchange(passes, value) != value) ConditionChangedEvent(value);
}

// The cycles

Counted<IPickCycleData> PickDataHolder::GetCycleData(int cycle) {
  // Asking is enough to create: cycle 2 on an empty list makes cycles 0, 1 and 2. Code that must
  // not add a cycle therefore compares with the size of the list first.
  if (cycle < 0) return {};
  while (static_cast<int>(pickCycleData.size()) <= cycle) {
    pickCycleData.push_back(CreateNewCycleData());
    if (defaultAvailablePickIndices) pickCycleData.back()->AvailablePickIndices = *defaultAvailablePickIndices;
  }
  return pickCycleData[static_cast<size_t>(cycle)];
}

void PickDataHolder::SetAvailablePickIndices(const std::vector<int>& pickIndices, int cycle) {
  if (const auto data = GetCycleData(cycle)) {
    data->AvailablePickIndices = pickIndices;
    return;
  }
  // A negative cycle means all of them. The list is also kept for cycles that GetCycleData makes
  // later.
  for (const auto& data : pickCycleData) data->AvailablePickIndices = pickIndices;
  defaultAvailablePickIndices = pickIndices;
}

// No value means that the cycle is unknown or unfinished, or that fewer buttons are available than
// picked. An empty list means that no button is left over. With 0, 1, 2, 3 available and 2 picked
// as the last pick, the result is 0, 1, 3.
std::optional<std::vector<int>> PickDataHolder::GenerateNonPickedIndicesList(int cycle) const {
  if (cycle < 0 || cycle >= static_cast<int>(pickCycleData.size())) return {};
  const IPickCycleData& data = *pickCycleData[static_cast<size_t>(cycle)];
  const auto& picked = data.PreviouslyPickedIndices;
  if (data.PicksRemaining() != 0 || data.AvailablePickIndices.size() < picked.size()) return {};
  std::vector<int> others;
  std::copy_if(data.AvailablePickIndices.begin(), data.AvailablePickIndices.end(), std::back_inserter(others),
               [&](int index) { return std::count(picked.begin(), picked.end(), index) == 0; });
  return others;
}

// The cycle must not be negative, because data is used here without a check. Without a
// pickValueDataHolder nothing ever resolves.
bool PickDataHolder::Resolve(int cycle) {
  const auto data = GetCycleData(cycle);
  const bool resolved =
      pickValueDataHolder && pickValueDataHolder->RequestDataForPicks(cycle, data->PreviouslyPickedIndices,
                                                                      GenerateNonPickedIndicesList(cycle));
  if (resolved) data->SetWin(pickValueDataHolder->CalculateCycleWin(cycle));
  // Picks resolved from known values count as asked for, so AllDataForwarded sends no request for
  // them.
  if (resolved && cycle == currentCycle) picksAskedFor = data->PreviouslyPickedIndices.size();
  return resolved;
}

void PickDataHolder::SetCurrentCycleValue(int cycle) {
  currentCycle = cycle;
  picksAskedFor = 0;
}

void PickDataHolder::ResetData() {
  pickCycleData.clear();
  SetCurrentCycleValue(0);
  if (pickValueDataHolder) pickValueDataHolder->ResetData();
}

// Replies

void PickDataHolder::ForwardData(const INetworkData& resultData) {
  // A bare number describes a bonus of one cycle and replaces what was there. The object forms
  // below go through BeginReading, which may keep the picks already made.
  if (Is(resultData, DataType::Int)) {
    ResetData();
    GetCycleData(0)->PicksPerCycle = isSinglePick ? 1 : resultData.GetIntData();
    newPickDataReceived = true;
  } else if (const INetworkData rounds = Find(resultData, "Rounds", DataType::Object)) {
    BeginReading();
    int cycle = 0;
    for (const INetworkData& round : rounds.ChildData()) ParseCyclePickData(cycle++, round);
  } else if (isSinglePick && Is(resultData, DataType::Object)) {
    BeginReading();
    ParseCyclePickData(0, resultData);
  }
}

// The game may have been opened with the values of the last bonus. In the middle of one, a reply to something else may
// tell of it, too.
void PickDataHolder::BeginReading() {
  // The flag is set here and cleared in AllDataForwarded, so just the first part of a reply can
  // clear the data; later parts add to it.
  const bool isFirst = !std::exchange(newPickDataReceived, true);
  const bool hasPicks = std::ranges::any_of(
      pickCycleData, [](const Counted<IPickCycleData>& cycle) { return !cycle->PreviouslyPickedIndices.empty(); });
  if (isFirst && !waitingForPickData && !hasPicks) ResetData();
}

void PickDataHolder::ParseCyclePickData(int cycle, const INetworkData& data) {
  if (!data) return;
  int& picks = GetCycleData(cycle)->PicksPerCycle;
  picks = isSinglePick ? 1 : static_cast<int>(LongAt(data, pickCountName, picks));
  if (pickValueDataHolder) pickValueDataHolder->ParseCycleData(cycle, data);
}

void PickDataHolder::AllDataForwarded(const std::string& command) {
  // Cleared for each command, so that data read with one reply is not taken for part of the next.
  const bool received = std::exchange(newPickDataReceived, false);
  if (command == ServerCommands::GetMachineInfo) {
    // Otherwise whoever takes the bonus up tells all of it. Whoever comes back to the free game that has won the bonus
    // goes there without.
    const bool hasValues = pickValueDataHolder && pickValueDataHolder->HasData();
    if (received) hasValues ? ForwardPicksMadeData() : ForwardAllData();
  } else if (IsSpin(command)) {
    const bool isAnswer = std::exchange(waitingForPickData, false);
    // The size is checked before Resolve, which would otherwise create the missing cycle.
    const bool isOpen = received && !passes && currentCycle < static_cast<int>(pickCycleData.size());
    const bool resolved = isOpen && Resolve(currentCycle);
    // Resolve has run by now, so the listeners get the new wins, and they get them before
    // SetPasses lets the flow go on.
    received ? ForwardAllData() : ResetData();
    if (resolved) return SetPasses(true);
    // Picks made while the request was under way are asked for here, one with each reply. With 3
    // picked and 1 asked for, two more requests follow unless a reply resolves them all.
    if (isOpen && picksAskedFor < CurrentCycleData()->PreviouslyPickedIndices.size()) return SendPickRequest();
    const bool isChoice = !pickValueDataHolder;  // it needs only where the reply leads
    const bool isTakenBack = isOpen && CurrentCycleData()->PreviouslyPickedIndices.empty();
    if (isAnswer && !passes && !isChoice && !isTakenBack) StartRoutine(GoOnWithoutAnswer(*this, NothingCame));
  }
}

// Picks

void PickDataHolder::SavePickedIndex(int pickIndex) {
  const auto data = CurrentCycleData();
  if (!data) return;
  // The order of the picks is kept, as requests and LastPickedPickCondition depend on it. A
  // repeated index is not refused here.
  data->PreviouslyPickedIndices.push_back(pickIndex);
  ForwardPicksMadeData();
}

void PickDataHolder::DeSelectPickIndex(int pickIndex) {
  const auto data = CurrentCycleData();
  if (!data) return;
  auto& picked = data->PreviouslyPickedIndices;
  const auto place = std::find(picked.begin(), picked.end(), pickIndex);
  if (place == picked.end()) return;
  picked.erase(place);
  // With 2 picked and 2 asked for, taking one back lowers the count to 1. Left at 2, it would make
  // AllDataForwarded treat the next pick as already asked for.
  picksAskedFor = std::min(picksAskedFor, picked.size());
  ForwardPicksMadeData();
  SavePowerHitData(false);
}

// One request at a time. What is picked meanwhile is resolved with its reply, or asked for then.
void PickDataHolder::RequestPickData() {
  const auto data = CurrentCycleData();
  if (!data || data->PreviouslyPickedIndices.empty()) return;
  const bool resolved = Resolve(currentCycle);
  // Set when false, too: the pass of an earlier cycle still stands, and with it AllDataForwarded
  // would not treat this cycle as open.
  SetPasses(resolved);
  if (resolved) ForwardAllData();
  // No request goes out on this path, so the picks are saved separately. SendPickRequest carries
  // them along through PickState.
  if (resolved || waitingForPickData) return SavePowerHitData(false);
  if (!AwaitsReply()) return SendPickRequest();
  // Set before the wait, so that another pick meanwhile ends at the check above instead of
  // starting a second routine.
  waitingForPickData = true;
  StartRoutine(AskLater());
}

// The player may have taken the pick back meanwhile.
Routine PickDataHolder::AskLater() {
  co_await Until([&] { return !AwaitsReply(); });
  // The flag has to be down before the call, or RequestPickData would take the request as already
  // sent. If a spin reply has cleared it meanwhile, nothing is asked here.
  if (std::exchange(waitingForPickData, false)) PickDataHolder::RequestPickData();
}

// Needs at least one pick, as the size minus 1 would wrap around otherwise; both callers see to
// that. With picks 5, 2 and one asked for, it sends 2 and raises the count to 2. If all are asked
// for already, the last one is sent again.
void PickDataHolder::SendPickRequest() {
  const auto& picked = CurrentCycleData()->PreviouslyPickedIndices;
  const size_t next = std::min(picksAskedFor, picked.size() - 1);
  picksAskedFor = next + 1;
  waitingForPickData = true;
  const INetworkData machine = StringData("machineId", IGameLayer::Instance()->GameName());
  const INetworkData expected = StringData("ExpectedGame", featureName);
  const INetworkData pick = ObjectData("ClientResponse", {StringData("pick", std::to_string(picked[next]))});
  Items items = {machine};
  if (sendPickIndex && !sendExpectedGameData) items.push_back(pick);
  if (const INetworkData state = PickState()) items.push_back(state);
  if (sendExpectedGameData) items.push_back(expected);
  if (sendPickIndex && sendExpectedGameData) items.push_back(pick);
  GameController::Instance()->RequestManager().SendGameRequest(GamePickRequest(std::move(items)));
}

bool PickDataHolder::StartNextCycle() {
  const auto data = CurrentCycleData();
  const bool goesOn = data && data->PicksRemaining() <= 0 && currentCycle + 1 < static_cast<int>(pickCycleData.size());
  if (goesOn) {
    // Moves on before forwarding and saving, so that both use the new cycle. This also sets
    // picksAskedFor back to 0.
    SetCurrentCycleValue(currentCycle + 1);
    ForwardAllData();
  }
  SavePowerHitData(!goesOn);
  return goesOn;
}

// What is kept for a player who leaves

PickDataHolder::Items PickDataHolder::GeneratePowerHitData(bool startSummary) const {
  Items picks;
  for (const auto& cycle : pickCycleData) {
    // Stops at the first cycle without picks, so the names run from 0 without gaps: picks 3, 1
    // then 4 then none are saved as "0" and "1".
    if (cycle->PreviouslyPickedIndices.empty()) break;
    picks.push_back(IntArrayData(std::to_string(picks.size()), cycle->PreviouslyPickedIndices));
  }
  if (pickCycleData.empty()) picks.push_back(IntArrayData("0", {}));
  return {IntData("CurrentCycle", pickCycleData.empty() ? 0 : currentCycle), BoolData("StartSummary", startSummary),
          ObjectData("PickedIndices", std::move(picks))};
}

void PickDataHolder::RequestPowerhitData(const INetworkData& powerhitData) {
  const bool isThere = Is(powerhitData, DataType::Object) && !pickCycleData.empty();
  if (isThere && ParsePowerhitData(powerhitData["GameData"])) {
    ForwardAllData();
  } else {
    ForwardResetData();
  }
}

bool PickDataHolder::ParsePowerhitData(const INetworkData& gameData) {
  const auto cycles = static_cast<std::int64_t>(pickCycleData.size());
  // The upper limit is one past the last cycle: with 3 cycles, a saved 7 becomes 3. No picks are
  // restored then.
  SetCurrentCycleValue(static_cast<int>(std::clamp<std::int64_t>(LongAt(gameData, "CurrentCycle"), 0, cycles)));
  const INetworkData summary = Find(gameData, "StartSummary", DataType::Bool);
  if (dataSender) dataSender->ForwardPowerHitStateData(summary && summary.GetBoolData());
  const INetworkData picks = Find(gameData, "PickedIndices", DataType::Object);
  if (!picks) return false;
  if (currentCycle >= static_cast<int>(pickCycleData.size())) return true;
  int cycle = 0;
  for (const INetworkData& each : picks.ChildData()) {
    const std::vector<int> picked = Is(each, DataType::IntArray) ? each.GetIntArrayData() : std::vector<int>();
    // Skipped without counting, so the lists fill the cycles by their order and not by their
    // names.
    if (picked.empty()) continue;
    const auto data = GetCycleData(cycle);
    data->PreviouslyPickedIndices = picked;
    // A saved list longer than the count loses its last picks. A negative count must not reach
    // resize, where it would become a huge size.
    if (data->PicksPerCycle >= 0 && data->PicksRemaining() < 0) {
      data->PreviouslyPickedIndices.resize(static_cast<size_t>(data->PicksPerCycle));
    }
    const bool resolved = Resolve(cycle);
    if (cycle == currentCycle) SetPasses(resolved);
    ++cycle;
  }
  return true;
}

// To those who listen

void PickDataHolder::ForwardAllData() {
  if (dataSender) dataSender->ForwardAllData(currentCycle, pickCycleData);
}

void PickDataHolder::ForwardResetData() {
  if (!dataSender) return;
  // CurrentCycleData makes a cycle if there is none, so the listeners get a count even for an
  // empty bonus.
  dataSender->ForwardPicksPerCycleData(CurrentCycleData());
  dataSender->ForwardPicksRemainingData(CurrentCycleData());
  dataSender->ForwardCurrentCycleIndexData(currentCycle);
  dataSender->ForwardTotalPickWinData();
  dataSender->ForwardAllPickDataUpdated();
}

void PickDataHolder::ForwardPicksMadeData() {
  // Sent after each change of the picks, before their values are known. It leaves out
  // AllPickdataUpdated, so conditions that wait for that call keep their result.
  if (!dataSender) return;
  dataSender->ForwardPicksRemainingData(CurrentCycleData());
  dataSender->ForwardPickedIndicesData(CurrentCycleData());
}

// With random choices

void PowerhitRNGPickDataHolder::Describe(Fields& fields) {
  PickDataHolder::Describe(fields);
  fields(NAMED(rng));
}

PickDataHolder::Items PowerhitRNGPickDataHolder::GeneratePowerHitData(bool startSummary) const {
  Items items = PickDataHolder::GeneratePowerHitData(startSummary);
  if (!rng) return items;
  // Seeded now if it was not yet, so that the choices saved are those the presentation goes on to
  // use.
  if (!rng->Initialized()) rng->SetSeed();
  items.push_back(rng->PowerhitData());
  return items;
}

bool PowerhitRNGPickDataHolder::ParsePowerhitData(const INetworkData& gameData) {
  // Comes before the base, which already calls listeners while it restores the picks; their random
  // choices then follow the saved data.
  if (rng) rng->SetSeed(gameData);
  return PickDataHolder::ParsePowerhitData(gameData);
}

void PowerhitRNGPickDataHolder::ResetData() {
  if (rng) rng->Cleanup();
  PickDataHolder::ResetData();
}

}  // namespace Games::Shared
