/*
 * Passes the state of a pick bonus on to its listeners, one kind of data to one kind of listener.
 * ForwardAllData sends the whole set for one cycle; the other methods send a single part, which
 * PickDataHolder also uses alone, as after a pick. Parts without data or with a negative index are
 * left out silently.
 */
#include "PickDataSender.h"

namespace Games::Shared {

static const Registered<PickDataSender> registeredPickDataSender;

void PickDataSender::Describe(Fields& fields) {
  PickDataSenderBase::Describe(fields);
  fields(NAMED(pickValueDataHolder));
}

void PickDataSender::ForwardAllData(int cycle, const Cycles& data) {
  const int cycles = static_cast<int>(data.size());
  // Covers an empty list as well. The listeners then hear nothing, not even AllPickdataUpdated.
  if (cycle < 0 || cycle >= cycles) return;
  const Cycles all = data;  // a listener may reset the bonus
  const Counted<IPickCycleData>& current = all[static_cast<size_t>(cycle)];
  // The button values go first and AllPickdataUpdated last, so a listener that combines several
  // parts can store them and work out its result at the end.
  ForwardValueData(cycle);
  ForwardPickedIndicesData(current);
  ForwardPicksPerCycleData(current);
  ForwardPicksRemainingData(current);
  ForwardCycleWinsData(current);
  ForwardTotalPickWinData();
  ForwardCurrentCycleIndexData(cycle);
  ForwardRoundsRemainingData(cycle, cycles);
  ForwardCycleWinAmounts(all);
  ForwardAllPickDataUpdated();
}

void PickDataSender::ForwardValueData(int cycle) {
  if (pickValueDataHolder) pickValueDataHolder->ForwardPickValueData(cycle, allListeners);
}

void PickDataSender::ForwardPickedIndicesData(const Counted<IPickCycleData>& data) {
  if (!data) return;
  // Copied because a listener may pick, take back or reset during the call, which would change the
  // list under the others.
  const std::vector<int> picked = data->PreviouslyPickedIndices;
  Tell("UpdatedPickedIndices", &IPickedIndicesListener::UpdatedPickedIndices, picked);
}

void PickDataSender::ForwardPicksPerCycleData(const Counted<IPickCycleData>& data) {
  if (data) Tell("UpdatePicksPerCycle", &IPicksPerCycleListener::UpdatePicksPerCycle, data->PicksPerCycle);
}

void PickDataSender::ForwardPicksRemainingData(const Counted<IPickCycleData>& data) {
  if (data) Tell("UpdatePicksRemaining", &IPicksRemainingListener::UpdatePicksRemaining, data->PicksRemaining());
}

void PickDataSender::ForwardCycleWinsData(const Counted<IPickCycleData>& data) {
  if (data) Tell("UpdatePickCycleWin", &IPickCycleWinDataListener::UpdatePickCycleWin, data->Win());
}

void PickDataSender::ForwardTotalPickWinData() {
  // Without a value holder the total is not sent at all, rather than as 0.
  if (!pickValueDataHolder) return;
  Tell("UpdateTotalPickWin", &ITotalPickWinDataListener::UpdateTotalPickWin, pickValueDataHolder->CalculateTotalWin());
}

void PickDataSender::ForwardCurrentCycleIndexData(int cycle) {
  if (cycle < 0) return;
  Tell("UpdataCurrentCycleIndex", &ICurrentPickCycleIndexDataListener::UpdataCurrentCycleIndex, cycle);
}

void PickDataSender::ForwardRoundsRemainingData(int cycle, int totalRounds) {
  if (cycle < 0 || totalRounds < 0) return;
  // Counts the cycles after this one: of 3, cycle 0 leaves 2 and cycle 2 leaves 0.
  Tell("UpdateRoundsRemaining", &IRoundsRemainingListener::UpdateRoundsRemaining, totalRounds - cycle - 1);
}

void PickDataSender::ForwardCycleWinAmounts(const Cycles& data) {
  // One entry for each cycle, in order, so the position in the list is the index of the cycle.
  std::vector<std::int64_t> wins;
  for (const Counted<IPickCycleData>& cycle : data) wins.push_back(cycle->Win());
  Tell("UpdatePickCycleWinAmount", &IPickCycleWinAmountListener::UpdatePickCycleWinAmount, wins);
}

void PickDataSender::ForwardAllPickDataUpdated() {
  Tell("AllPickdataUpdated", &IAllPickDataUpdatedListener::AllPickdataUpdated);
}

void PickDataSender::ForwardPowerHitStateData(bool playSummary) {
  Tell("UpdatePowerHitState", &IPickPowerHitStateListener::UpdatePowerHitState, playSummary);
}

}  // namespace Games::Shared
