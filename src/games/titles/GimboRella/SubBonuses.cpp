/*
 * Feeds the pick data of a bonus inside a bucket to its listeners, and takes that bonus up again
 * when a player returns to it. The holder looks its data up in the main holder by bonus, and the
 * sender turns it into one call per kind of listener. For the return,
 * UpdatePowerHitPresentationIndex must have noted the bonus before BucketBonusPickPresentation
 * finishes loading and calls InitializeOnPowerHit.
 */
#include "SubBonuses.h"

namespace Games::GimboRella {

static const Registered<GimboRellaSubBonusDataSender> registeredGimboRellaSubBonusDataSender;
static const Registered<GimboRellaSubBonusDataHolder> registeredGimboRellaSubBonusDataHolder;
static const Registered<GimboRellaSubBonusPickPresentation> registeredGimboRellaSubBonusPickPresentation;
static const Registered<BucketBonusPickPresentation> registeredBucketBonusPickPresentation;

// Its picks

void GimboRellaSubBonusDataSender::ForwardAllData(const std::optional<SubBonusData>& subBonus,
                                                  const std::vector<int>& availablePickIndices) const {
  // Without data no listener is told anything, so they keep what they had.
  if (!subBonus || !subBonus->PickData) return;
  const SubBonusPickData& picks = *subBonus->PickData;
  const std::int64_t win = picks.GetPresentingWin();
  ForwardValueData(picks, availablePickIndices);
  Tell("UpdatedPickedIndices", &IPickedIndicesListener::UpdatedPickedIndices, picks.PicksMade);
  Tell("UpdatePicksPerCycle", &IPicksPerCycleListener::UpdatePicksPerCycle, picks.PicksToMake);
  Tell("UpdatePicksRemaining", &IPicksRemainingListener::UpdatePicksRemaining,
       picks.PicksToMake - picks.PicksPresented);
  Tell("UpdatePickCycleWin", &IPickCycleWinDataListener::UpdatePickCycleWin, win);
  Tell("UpdateTotalPickWin", &ITotalPickWinDataListener::UpdateTotalPickWin, win);
  // There is one cycle and no further round, hence the zeros.
  Tell("UpdataCurrentCycleIndex", &ICurrentPickCycleIndexDataListener::UpdataCurrentCycleIndex, 0);
  Tell("UpdateRoundsRemaining", &IRoundsRemainingListener::UpdateRoundsRemaining, 0);
  // Comes last, so whoever waits for it has been sent the other values before.
  Tell("AllPickdataUpdated", &IAllPickDataUpdatedListener::AllPickdataUpdated);
}

// What the player misses follows when he has made his picks.
void GimboRellaSubBonusDataSender::ForwardValueData(const SubBonusPickData& picks,
                                                    const std::vector<int>& availablePickIndices) const {
  std::vector<int> indices = picks.PicksMade;
  // Each pick made needs a value, or no values go out.
  if (indices.empty() || picks.PickValues.size() < indices.size()) return;
  // Values are matched by position, picks made first. With pick 2 out of {0, 1, 2} and values {50,
  // 10, 20}, listeners get (2, 50) at first, and (0, 10) and (1, 20) as well once all picks are
  // presented.
  if (picks.PicksPresented >= picks.PicksToMake) {
    std::ranges::copy_if(availablePickIndices, std::back_inserter(indices),
                         [&](int index) { return std::ranges::count(picks.PicksMade, index) == 0; });
  }
  IPickValueDataListener<std::int64_t>::Picks values;
  for (size_t i = 0; i < std::min(indices.size(), picks.PickValues.size()); ++i) {
    values.emplace_back(indices[i], picks.PickValues[i]);
  }
  Tell("UpdatePickValueData", &IPickValueDataListener<std::int64_t>::UpdatePickValueData, values);
}

void GimboRellaSubBonusDataHolder::SavePickedIndex(int pickIndex) {
  if (mainDataHolder) mainDataHolder->SaveSubBonusPickedIndices(bonus, pickIndex);
}

void GimboRellaSubBonusDataHolder::RequestPickData() {
  if (!mainDataHolder || !dataSender) return;
  dataSender->ForwardAllData(mainDataHolder->FindSubBonusData(bonus), availablePickIndices);
  // The data of this bonus is out by now; the totals need the main sender.
  if (!mainDataSender) return;
  mainDataSender->ForwardTotalPickWinData();
  mainDataSender->ForwardTotalPickMultiplier(mainDataHolder->CalculateTotalMultiplier());
}

// The player comes back

void GimboRellaSubBonusPickPresentation::UpdatePowerHitPresentationIndex(int index, bool completed,
                                                                         std::optional<BucketSubBonus> subBonus) {
  // A completed bonus is noted as none, which matches no entry in InitializeOnPowerHit, so nothing
  // is started again.
  powerHittingSubBonus = completed ? std::nullopt : subBonus;
  powerhitIndex = index;
  powerhitPresentationCompleted = completed;
}

void GimboRellaSubBonusPickPresentation::UpdatePickPresentationOrder(const std::vector<PresentingPick>& picks) {
  if (picks.empty()) powerhitPresentationCompleted = false;  // a new round, of which he has seen nothing
  if (!powerhitIntoSummary) return;
  // Passes when all picks are behind him: three picks with index 3 and completed pass, with index
  // 2 they do not.
  powerhitIntoSummary->SetPasses(!picks.empty() && std::ssize(picks) == powerhitIndex && powerhitPresentationCompleted);
}

void GimboRellaSubBonusPickPresentation::InitializeOnPowerHit() {
  for (const SubBonusPresentation& each : pickPresentations) {
    if (each.subBonus != powerHittingSubBonus || !each.subBonusPresentation) continue;
    each.subBonusPresentation->Initialize();
    each.subBonusPresentation->HandlePowerHitData({});
    each.subBonusPresentation->LoadOnPowerHit();
  }
}

void BucketBonusPickPresentation::Describe(Fields& fields) {
  SimultaneousPickBonusPresentation::Describe(fields);
  fields(NAMED(subBonusPickPresentation));
}

void BucketBonusPickPresentation::OnPowerhitLoadFlowComplete(IDelayElement& delay) {
  // The base flow for the buckets goes first; the bonus inside one of them follows.
  SimultaneousPickBonusPresentation::OnPowerhitLoadFlowComplete(delay);
  if (subBonusPickPresentation) subBonusPickPresentation->InitializeOnPowerHit();
}

}  // namespace Games::GimboRella
