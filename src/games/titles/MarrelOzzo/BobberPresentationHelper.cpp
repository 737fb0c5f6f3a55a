/*
 * Adds up what the bobbers and the visit have won, for the meters and texts of the lake. The sums
 * go by currentPick, so they grow as the catches are presented, while GetFinalWinForBobber gives
 * the end result. ForwardData stores the server's totals, and AllPickdataUpdated completes the
 * display once the picks are known. SetFishValueDelay and the two conditions at the end bring the
 * current catch into the flows.
 */
#include "BobberPresentationHelper.h"

#include "games/core/WriteInto.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::MarrelOzzo {

using namespace DataForwarderUtility;

static const Registered<BobberPresentationHelper> registeredBobberPresentationHelper;
static const Registered<SetFishValueDelay> registeredSetFishValueDelay;
static const Registered<BobberHasTrophyCondition> registeredBobberHasTrophyCondition;
static const Registered<PresentingPickBonusCondition> registeredPresentingPickBonusCondition;

void BobberPresentationHelper::Describe(Fields& fields) {
  fields(NAMED(returnedFromBonusCondition, totalWinMeter, totalBonusWinTextAreas, preMultiplyWinText,
               initiationsTextArea));
}

static std::int64_t SumOf(const std::vector<std::int64_t>& coins) {
  // The start value sets the type of the sum, so it must be 64 bits wide.
  return std::accumulate(coins.begin(), coins.end(), std::int64_t(0));
}

std::int64_t BobberPresentationHelper::GetFinalWinForBobber(int bobber) const {
  const auto found = pickData.find(bobber);
  if (found == pickData.end()) return 0;
  std::int64_t win = SumOf(found->second.PickValues);
  for (const PresentingBobberPick& pick : presentingPicks) {
    // The trophy's amount is added to the bobber's own values: 30 and 20 with a trophy of 200 make
    // 250. Other catches are passed over, as they are in those values already.
    if (pick.HasTrophy && pick.holder == bobber) win += pick.amount;
  }
  return win;
}

std::int64_t BobberPresentationHelper::GetTotalWinForBobber(int bobber, bool includeCurrentWin) const {
  std::int64_t win = 0;
  // With currentPick 2, catches 0 and 1 count, and catch 2 as well if the current win is included.
  // The loop is bounded by the list, because currentPick may stand past its end.
  const int end = currentPick + (includeCurrentWin ? 1 : 0);
  for (int i = 0; i < std::min(end, static_cast<int>(presentingPicks.size())); ++i) {
    if (presentingPicks[i].holder == bobber) win += presentingPicks[i].amount;
  }
  return win;
}

bool BobberPresentationHelper::BobberHasTrophy(int bobber, bool respectPickOrder) const {
  // With the order respected, the answer is no until the last catch has been passed, so the trophy
  // isn't given away early.
  const bool isKnown = !respectPickOrder || currentPick >= std::ssize(presentingPicks);
  const auto found = pickData.find(bobber);
  return isKnown && found != pickData.end() && found->second.HasTrophy;
}

std::int64_t BobberPresentationHelper::TotalWin() const {
  const bool trophyCounts = returnedFromBonusCondition.Passes();
  std::int64_t win = 0;
  // The size is made signed before 1 is taken off: an empty list then ends at -1 and gives 0,
  // where an unsigned size would wrap.
  for (int i = 0; i <= std::min(currentPick, static_cast<int>(presentingPicks.size()) - 1); ++i) {
    // The trophy is worth something to the player just after his return from the animals. Until
    // then its amount stays out of the sum.
    if (trophyCounts || !presentingPicks[i].HasTrophy) win += presentingPicks[i].amount;
  }
  return win;
}

void BobberPresentationHelper::ForwardData(const INetworkData& result) {
  INetworkData parameters = Find(result, "PickBonusParameters", DataType::Object);
  // Without parameters of the main bonus, the result is read as one from the animals.
  inEagleBonus = !parameters;
  if (inEagleBonus) parameters = Find(result, "SubBonusParameters", DataType::Object);
  if (!parameters) return;
  numInitiations = NumInitiationsIn(parameters);
  pickWin = totalBonusWin = LongAt(parameters, "TotalPickBonusWin", totalBonusWin);
  if (inEagleBonus || !Find(result, "Winnings", DataType::Object)) return;
  // Leaves what was won apart from these winnings, for one way: a total of 900, winnings of 300
  // and 3 initiations give 200. In the eagle bonus the method has returned by now, and pickWin is
  // still the sum for all ways.
  pickWin = (pickWin - LongAt(result, "Winnings\\Total")) / numInitiations;
  if (totalWinMeter) totalWinMeter->SetValue(pickWin);
}

void BobberPresentationHelper::AllPickdataUpdated() {
  if (inEagleBonus && !pickedBobberIndices.empty() && !pickData.empty() && totalWinMeter) {
    std::int64_t shown = 0;
    for (const int bobber : pickedBobberIndices) shown += GetFinalWinForBobber(bobber);
    // Takes the picked bobbers out again, as their wins are counted separately. With pickWin 900,
    // 3 initiations and bobbers worth 120 and 80, the meter shows 300 - 200 = 100.
    totalWinMeter->SetValue(pickWin / numInitiations - shown);
  }
  // For a single initiation these two texts are left untouched, as there is no multiplication to
  // explain.
  if (numInitiations > 1) {
    if (initiationsTextArea) initiationsTextArea->text = std::to_string(numInitiations);
    if (preMultiplyWinText) preMultiplyWinText->text = InShort(totalBonusWin / numInitiations);
  }
  WriteInto(totalBonusWinTextAreas, InShort(totalBonusWin));
}

void SetFishValueDelay::Describe(Fields& fields) {
  fields(NAMED(bobberHelper, fishMeter, totalCoinText, shortIdentifer, abbreviate));
}

void SetFishValueDelay::Perform() {
  const auto* pick = bobberHelper ? bobberHelper->Presenting() : nullptr;
  // Without a catch being presented, the meter keeps its last value.
  if (pick && fishMeter) fishMeter->SetValue(pick->amount);
  if (bobberHelper && totalCoinText) {  // also when all has come up
    const std::int64_t total = bobberHelper->TotalWin();
    // In full, the label says how it is written.
    abbreviate ? totalCoinText->SetText(InShortCapitals(total, shortIdentifer)) : totalCoinText->SetText(total);
  }
  // Setting the values takes no time, so the step ends at once, also when there was nothing to
  // show.
  Finish();
}

void PresentingPickBonusCondition::UpdatePresentingPick(int index) {
  // The base must take the index first, since CurrentPick depends on it. An index without a catch
  // makes the condition fail.
  PresentingPickListener::UpdatePresentingPick(index);
  const auto* pick = CurrentPick();
  SetPasses(pick && pick->HasTrophy);
}

}  // namespace Games::MarrelOzzo
