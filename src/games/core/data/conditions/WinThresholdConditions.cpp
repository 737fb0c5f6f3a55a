/*
 * Compares a win with its bet as a ratio, where the two arrive in separate events.
 * WinThresholdCondition stores both through Set, which raises the change event when the answer
 * flips. GenericWinThresholdCondition works out its answer on either event and keeps it with
 * SetPasses. BonusWinThresholdCondition keeps only the wager and reads the win from its forwarder
 * when asked, so it raises no event.
 */
#include "WinThresholdConditions.h"

namespace Games::Shared {

static const Registered<WinThresholdCondition> registeredWinThresholdCondition;
static const Registered<GenericWinThresholdCondition> registeredGenericWinThresholdCondition;
static const Registered<BonusWinThresholdCondition> registeredBonusWinThresholdCondition;

void WinAgainstBetCondition::OnCreated() {
  if (betForwarder) betForwarder->ForwardBetInfo.Add(this, &WinAgainstBetCondition::OnBetInfoReceived);
}

bool WinAgainstBetCondition::Passes() const {
  // Fails before a bet has come, which also keeps the division below away from 0.
  if (betAmount < 1) return false;
  float limit = float(threshold);
  // The premium raises the limit as a share: threshold 10 with premium 0.5 asks for 15 bets.
  if (bonusBetPremium > 0 && bonusBetActiveCondition.Passes()) limit += limit * bonusBetPremium;
  return ComparisonTypeUtils::Compare(comparison, double(winAmount) / double(betAmount), double(limit));
}

void WinAgainstBetCondition::Set(std::int64_t& amount, std::int64_t value) {
  // The old answer has to be taken before the amount is overwritten, since Passes reads it.
  const bool before = Passes();
  amount = value;
  if (Passes() != before) InvokeConditionChangedEvent();
}

void WinThresholdCondition::Describe(Fields& fields) {
  fields(NAMED(thresholdType, comparison, winsForwarder, winReceivedObject, betForwarder, threshold, bonusBetPremium,
               bonusBetActiveCondition));
}

void WinThresholdCondition::OnCreated() {
  WinAgainstBetCondition::OnCreated();
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &WinThresholdCondition::OnWinDataReceived);
  if (winReceivedObject) winReceivedObject->DataReceived.Add(this, &WinThresholdCondition::OnWinReceived);
}

void WinThresholdCondition::OnWinDataReceived(const WinList& wins) {
  std::int64_t win = 0;
  for (const auto& each : wins) {
    // Wins of 50 and 30 make 80 for TotalWin and 50 otherwise; OnBetInfoReceived picks the
    // matching bet by the same type.
    win = thresholdType == ThresholdType::TotalWin ? win + each->AwardValue : std::max(win, each->AwardValue);
  }
  Set(winAmount, win);
}

void WinThresholdCondition::OnBetInfoReceived(const IBetInfo& betInfo) {
  Set(betAmount, thresholdType == ThresholdType::TotalWin ? betInfo.TotalWager : betInfo.CreditsPerLine);
}

void GenericWinThresholdCondition::Describe(Fields& fields) {
  fields(NAMED(comparisonType, thresholdValue, genericWinForwarder, dataName, betForwarder, bonusBetPremium,
               bonusBetActiveCondition));
}

void GenericWinThresholdCondition::OnCreated() {
  if (genericWinForwarder) {
    genericWinForwarder->onDataReceived.Add(this, &GenericWinThresholdCondition::TotalWinValueReceived);
  }
  if (betForwarder) betForwarder->ForwardBetInfo.Add(this, &GenericWinThresholdCondition::BetInfoReceived);
}

void GenericWinThresholdCondition::Cleanup() {
  // The bet stays, so the next win can be judged without a new one.
  totalWinValue = 0;
  SetPasses(false);
}

void GenericWinThresholdCondition::TotalWinValueReceived(const ForwarderData& data) {
  // A number that is missing, or stored with another type, leaves the earlier win in place.
  totalWinValue = data.FetchData<std::int64_t>(dataName).value_or(totalWinValue);
  CheckPasses();
}

void GenericWinThresholdCondition::BetInfoReceived(const IBetInfo& betInfo) {
  betValue = betInfo.TotalWager;
  // Asked when the bet arrives, so a later change of the bonus counts from the next bet on. Here
  // the premium multiplies the bet: 100 with 1.5 becomes 150.
  if (bonusBetPremium > 0 && bonusBetActiveCondition.Passes()) {
    betValue = std::int64_t(bonusBetPremium * float(betValue));
  }
  CheckPasses();
}

// Equal means exactly so many bets.
void GenericWinThresholdCondition::CheckPasses() {
  const double ratio = double(totalWinValue) / double(betValue);
  const double limit = thresholdValue;
  switch (comparisonType) {
    case ComparisonTypes::Equal:
      return SetPasses(ratio == limit);
    case ComparisonTypes::NotEqual:
      return SetPasses(ratio != limit);
    default:
      return SetPasses(ComparisonTypeUtils::Compare(comparisonType, ratio, limit));
  }
}

void BonusWinThresholdCondition::Describe(Fields& fields) {
  fields(NAMED(winThreshold, betInfoForwarder, winData, winDataName));
}

void BonusWinThresholdCondition::OnStarted() {
  if (betInfoForwarder) betInfoForwarder->ForwardBetInfo.Add(this, &BonusWinThresholdCondition::BetInfoReceived);
}

bool BonusWinThresholdCondition::Passes() const {
  if (!winData || totalWager == 0) return false;
  const double win = winData->LastData().FetchData<double>(winDataName).value_or(-1);
  // Integer division drops the part of a bet: at wager 100 and threshold 10, a win of 1099 gives
  // 10 and fails, 1100 gives 11 and passes.
  return std::int64_t(win) / totalWager > winThreshold;
}

}  // namespace Games::Shared
