/*
 * Turns the server's account of the multipliers into one list for each bet, and answers questions
 * by searching these lists. ForwardData sets the old list of the bet aside before it keeps the new
 * one, so that the two can be compared. AllDataForwarded does so afterwards: it works out whether
 * a multiplier has become active, and then fires the event. The answers are pointers into the kept
 * lists, or nullptr where nothing fits.
 */
#include "QodMultiplierDataForwarder.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::QmblDrr_5R {

using namespace DataForwarderUtility;

static const Registered<QodMultiplierDataForwarder> registeredQodMultiplierDataForwarder;

void QodMultiplierDataForwarder::Describe(Fields& fields) {
  KeptForEachBet::Describe(fields);
  fields(NAMED(stateName));
}

// What the server says

static MultiplierData Parse(const INetworkData& node, bool isActive) {
  // A number that the server leaves out becomes -1, so the tests for 1 further down fail for it.
  const auto number = [&](const char* name) { return static_cast<int>(LongAt(node, name, -1)); };
  const INetworkData applied = Find(node, "Applied", DataType::Bool);
  return {.currentMultiplier = number("CurrentMult"),
          .startingMultiplier = number("InitMult"),
          .spinsActive = number("NumSpinsPresent"),
          .spinsRemaining = number("CT"),
          .active = isActive,
          .applied = applied && applied.GetBoolData(),
          .id = number("ID")};
}

static MultiplierList ParseAll(const INetworkData& state) {
  MultiplierList list;
  if (const INetworkData active = Find(state, "ActiveMultiplier", DataType::Object))
    list.push_back(Parse(active, true));
  const INetworkData waiting = Find(state, "FutureMultipliers");
  // Both an object with a child for each multiplier and an array will do. The keys of the object
  // are not read, as Parse takes the id from inside. With anything else the list holds the active
  // one at most.
  if (!Is(waiting, DataType::Object) && !Is(waiting, DataType::ObjectArray)) return list;
  for (const INetworkData& each : waiting.ChildData()) list.push_back(Parse(each, false));
  return list;
}

std::optional<MultiplierList> QodMultiplierDataForwarder::ReadState(const INetworkData& savedState) const {
  // Without this node the answer is nullopt; with a node that names no multipliers it is an empty
  // list.
  const INetworkData state = Find(savedState, stateName + "\\FutureMultState", DataType::Object);
  return state ? std::optional(ParseAll(state)) : std::nullopt;
}

void QodMultiplierDataForwarder::ForwardData(const INetworkData& state) {
  const int bet = BetOr(-1);
  // The copy has to come before Keep, which puts the new list in the place of the old one.
  if (const MultiplierList* const last = StateAt(bet)) previousMultipliers[bet] = *last;
  Keep(bet, ParseAll(state));
  NewFutureMultiplierAdded = NewFutureMultiplier(bet);
  dataReceived = true;
}

void QodMultiplierDataForwarder::AllDataForwarded(const std::string& command) {
  // The exchange clears the mark, so a later command that brings no multipliers fires nothing.
  if (command == ServerCommands::GetMachineInfo || !std::exchange(dataReceived, false)) return;
  MultiplierActivatedOnSpin = MultiplierActivated();
  MultiplierDataReceivedEvent();
}

// One that has not paid yet has only stayed.
bool QodMultiplierDataForwarder::MultiplierActivated() const {
  const MultiplierData* const before = PreviousActiveMultiplier();
  // If 7 was active and has paid, whichever is active now counts as new. If 7 was active with
  // "applied" false, it doesn't. With none active before, an active one is new.
  return IsMultiplierActive() && (!before || before->applied);
}

void QodMultiplierDataForwarder::Forget() {
  KeptForEachBet::Forget();
  // If the old lists stayed, the first reply after this would be compared with them, and an unpaid
  // multiplier from back then would hide a new activation.
  previousMultipliers.clear();
}

// Questions

static bool IsActive(const MultiplierData& data) { return data.active; }

const MultiplierList* QodMultiplierDataForwarder::PreviousMultipliers(int betIndex) const {
  const auto found = previousMultipliers.find(BetOr(betIndex));
  return found == previousMultipliers.end() ? nullptr : &found->second;
}

const MultiplierData* QodMultiplierDataForwarder::ActiveMultiplier(int betIndex) const {
  return FirstOf(Multipliers(betIndex), IsActive);
}

const MultiplierData* QodMultiplierDataForwarder::PreviousActiveMultiplier(int betIndex) const {
  return FirstOf(PreviousMultipliers(betIndex), IsActive);
}

const MultiplierData* QodMultiplierDataForwarder::AppliedMultiplier(int betIndex) const {
  return FirstOf(Multipliers(betIndex), [](const MultiplierData& data) { return data.applied; });
}

int QodMultiplierDataForwarder::NumFutureMultipliers(int betIndex) const {
  const MultiplierList* const all = Multipliers(betIndex);
  // One active and two waiting give 2.
  return all ? static_cast<int>(all->size() - std::ranges::count_if(*all, IsActive)) : 0;
}

const MultiplierData* QodMultiplierDataForwarder::NewFutureMultiplier(int betIndex) const {
  return FirstOf(Multipliers(betIndex),
                 [](const MultiplierData& data) { return !data.active && data.spinsActive == 1; });
}

bool QodMultiplierDataForwarder::MultiplierActivatesNextSpin(int betIndex) const {
  // While one is active the answer is false, even if a waiting one has 1 spin left.
  return !IsMultiplierActive(betIndex) &&
         FirstOf(Multipliers(betIndex), [](const MultiplierData& data) { return data.spinsRemaining == 1; });
}

const MultiplierData* QodMultiplierDataForwarder::GetMultiplierData(int betIndex, int id) const {
  return FirstOf(Multipliers(betIndex), [id](const MultiplierData& data) { return data.id == id; });
}

}  // namespace Games::QmblDrr_5R
