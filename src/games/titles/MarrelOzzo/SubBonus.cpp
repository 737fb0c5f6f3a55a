/*
 * Saves and restores the picks made among the animals, plays a reaction to the last pick, and
 * shows what the bonus had won before the current result. The data holder works on the one record
 * in MarrelOzzoPowerHitDataController, so the lake's fields survive while only those of the sub
 * bonus and the location are rewritten. The reaction step depends on the pick values and picked
 * indices that its listeners have received before it performs.
 */
#include "SubBonus.h"

#include "games/core/data/DataForwarderUtility.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::MarrelOzzo {

using namespace DataForwarderUtility;

static const Registered<BobberSubBonusPickDataHolder> registeredBobberSubBonusPickDataHolder;
static const Registered<BobberSubBonusPickReactionController> registeredBobberSubBonusPickReactionController;
static const Registered<FishingSubBonusWinMeterDisplay> registeredFishingSubBonusWinMeterDisplay;

using Controller = MarrelOzzoPowerHitDataController;

void BobberSubBonusPickDataHolder::Describe(Fields& fields) {
  PickDataHolder::Describe(fields);
  fields(NAMED(location, mainBonusLocation));
}

PickDataHolder::Items BobberSubBonusPickDataHolder::GeneratePowerHitData(bool startSummary) const {
  MarrelOzzoPowerHitData& record = Controller::DataOrNew();
  // The list is gathered anew from all cycles on each call; without clearing it, every save would
  // add the same picks again.
  record.SubBonusPickedIndices.clear();
  for (const auto& cycle : pickCycleData) {
    const auto& picked = cycle->PreviouslyPickedIndices;
    record.SubBonusPickedIndices.insert(record.SubBonusPickedIndices.end(), picked.begin(), picked.end());
  }
  if (pickCycleData.empty()) {
    record.Location = record.NextLocation = location;
    record.StartSummary = false;
  } else {
    SetLocationViaCycleData(record, *pickCycleData.back(), startSummary);
  }
  return record.NetworkData();
}

void BobberSubBonusPickDataHolder::SetLocationViaCycleData(MarrelOzzoPowerHitData& record, const IPickCycleData& cycle,
                                                           bool) const {
  record.Location = location;
  // When no picks remain, the summary is due and the player goes on to mainBonusLocation. With one
  // or more left, both locations stay here.
  record.StartSummary = cycle.PicksRemaining() == 0;
  record.NextLocation = record.StartSummary ? mainBonusLocation : location;
}

bool BobberSubBonusPickDataHolder::ParsePowerhitData(const INetworkData& gameData) {
  Controller::Data = MakeCounted<MarrelOzzoPowerHitData>(gameData);
  // This is a copy, so the checks below see what was loaded even if the calls in between change
  // the shared record.
  const MarrelOzzoPowerHitData record = *Controller::Data;
  if (const auto cycle = GetCycleData(0)) {
    cycle->PreviouslyPickedIndices = record.SubBonusPickedIndices;
    SetPasses(Resolve(0));
  }
  // False only when the player was last at the main bonus and wasn't on the way to this location.
  Controller::PowerhitInSubBonus = record.Location != mainBonusLocation || record.NextLocation == location;
  if (dataSender) dataSender->ForwardPowerHitStateData(record.StartSummary);
  return true;
}

// Reactions

// As the dash has it: replies with the bet may have come while this scene was hidden.
std::int64_t BobberSubBonusPickReactionController::CurrentWin() const {
  if (!betForwarder) return LastValue();
  const auto dash = Integration::CabinetInterface::ICabinetManager::Instance()->GetCurrentDashConfiguration();
  // The divisor is at least 1, so a wager of 0 can't divide by zero. A win of 500 at 5 a line
  // counts as 100.
  return LastValue() / std::max<std::int64_t>(1, dash.WagerPerLine);
}

std::int64_t BobberSubBonusPickReactionController::LastValue() const {
  const auto found = std::ranges::find(values, lastPick, &Picks::value_type::first);
  // A pick without a known value counts as 0, as does the state before the first pick.
  return found == values.end() ? 0 : found->second;
}

void BobberSubBonusPickReactionController::Perform() {
  // Ends a reaction that is still running, without its callback, so that it can't finish this new
  // run.
  Rest();
  const auto* reached = Reached(reactionThresholds, static_cast<float>(CurrentWin()));
  reaction = reached ? reached->delay : DelayObject();
  // A temporary copy is performed, because ReactionOver empties the member and may be called
  // before PerformDelayAction returns. When no threshold is reached, the delay is empty and the
  // step finishes at once.
  DelayObject(reaction)->PerformDelayAction({this, &BobberSubBonusPickReactionController::ReactionOver});
}

void BobberSubBonusPickReactionController::ReactionOver(IDelayElement&) {
  // Emptied before Finish, so that a later Rest has no ended reaction to interrupt.
  reaction = {};
  Finish();
}

// The lake's win

void FishingSubBonusWinMeterDisplay::Write(std::int64_t win) const {
  if (totalWinText) totalWinText->text = FormatNumber(win, "n0");
}

void FishingSubBonusWinMeterDisplay::ForwardData(const INetworkData& result) {
  const INetworkData parameters = Find(result, "PickBonusParameters", DataType::Object);
  // A result without this total leaves the text as it is.
  if (!Find(parameters, "TotalPickBonusWin", DataType::Int)) return;
  // The total already includes the current result, which is taken off again: 900 with 300 just won
  // leaves 600, and 2 initiations show 300 each.
  const std::int64_t before = LongAt(parameters, "TotalPickBonusWin") - LongAt(result, "Winnings\\Total");
  Write(before / NumInitiationsIn(parameters));
}

}  // namespace Games::MarrelOzzo
