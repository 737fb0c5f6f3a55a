#include "BetStops.h"

#include "base/TakeValue.h"
#include "integration/cabinet/BetPremium.h"

namespace Vorq::Cabinet {

using Integration::ChildrenOf;
using Integration::TakeValue;
using Integration::TextOf;
using Integration::ValueOr;

void BetStops::SetStops(const INetworkData& betStops) {
  stops.clear();
  for (const INetworkData& stop : ChildrenOf(betStops)) {
    BetStop& added = stops.emplace_back();
    TakeValue(stop["perLine"], added.AmountPerLine);
    TakeValue(stop["level"], added.UnlockLevel);
    TakeValue(stop["serverIndex"], added.ServerIndex);
    TakeValue(stop["totalWager"], added.TotalWager);
    TakeValue(stop["isHighLimit"], added.IsHighLimit);
  }
  UpdateUnlocked();
}

void BetStops::SetMachine(const std::string& openMachine, const INetworkData& data) {
  machineId = openMachine;
  machineHasProgressive = ValueOr(data["casinoProgressiveActive"], false);
  const INetworkData module = data["casinoModuleMachineInfo"];
  const bool takesPremium = machineHasProgressive && module;
  progressiveUnlockLevel = takesPremium ? ValueOr(module["UnlockLevel"], 0) : 0;
  progressivePremium = takesPremium ? ValueOr(data["machineInfo"]["bonusBetPremium"], 1.0f) : 1;
  defaultStop = ValueOr(data["machineInfo"]["DefaultBetStop"], 0);
  unlockedCount = 0;
  lastCardChance.reset();  // each machine says it once more
  SetStops(data["machineInfo"]["BetStops"]);
  UpdateQualifyingIndex();
}

void BetStops::CloseMachine() {
  machineId.clear();
  machineHasProgressive = false;
  progressiveUnlockLevel = 0;
  UpdateQualifyingIndex();
}

bool BetStops::SetPlayer(const INetworkData& player) {
  TakeValue(player["level"], playerLevel);
  const std::string account = TextOf(player["accountId"]);
  const bool isAnother = !account.empty() && std::exchange(accountId, account) != account;
  if (const INetworkData next = player["nextBetStopUnlocked"]) {
    announcedNextBet = {ValueOr(next["level"], 0), ValueOr(next["totalWager"], std::int64_t{0}),
                        ValueOr(next["isHighLimit"], false)};
  }
  return isAnother;
}

void BetStops::SetMaxBetStop(const INetworkData& data) {
  TakeValue(data["index"], maxBetStopIndex);
  for (const INetworkData& machine : ChildrenOf(data["casinoMinBetIndices"])) {
    progressiveQualifyingBets[machine.Name()] = ValueOr(machine, 0);
  }
  UpdateUnlocked();
  UpdateQualifyingIndex();
}

void BetStops::SetBingoChances(const INetworkData& data) {
  const INetworkData chances = data["bingoMinBetIndices"];
  const int count = chances ? chances.ChildCount() : 0;
  for (int i = 0; i < count; ++i) {
    if (ValueOr(chances[std::to_string(i)]["chance"], 0.0f) <= 0) continue;
    bingoQualifyingIndex = i;
    return;
  }
}

void BetStops::SetUnlockLevels(const INetworkData& data) {
  TakeValue(data["tazzleBingoUnlockLevel"], bingoUnlockLevel);
  TakeValue(data["cardCollectUnlockLevel"], cardCollectUnlockLevel);
}

// The lowest bet is open to everybody. That it is the highest as well does not take back others of the same machine.
void BetStops::UpdateUnlocked() {
  if (maxBetStopIndex >= 1 || unlockedCount == 0) unlockedCount = std::min(maxBetStopIndex, int(stops.size()) - 1) + 1;
}

void BetStops::UpdateQualifyingIndex() {
  const auto found = progressiveQualifyingBets.find(machineId);
  const bool isActive = machineHasProgressive && found != progressiveQualifyingBets.end();
  qualifyingIndex = isActive ? std::optional(found->second) : std::nullopt;
}

const BetStop& BetStops::At(int index) const {
  static const BetStop none;
  return index >= 0 && index < int(stops.size()) ? stops[static_cast<size_t>(index)] : none;
}

std::optional<int> BetStops::IndexOf(int serverIndex) const {
  for (int i = 0; i < unlockedCount; ++i) {
    if (At(i).ServerIndex == serverIndex) return i;
  }
  return std::nullopt;
}

std::int64_t BetStops::WagerAt(int index) const {
  const std::int64_t wager = At(index).TotalWager;
  return IsProgressive(index) ? Integration::CabinetInterface::WithBetPremium(wager, progressivePremium) : wager;
}

int BetStops::DefaultIndex(bool freePlay) const {
  const bool startsLow = !freePlay && qualifyingIndex && *qualifyingIndex < unlockedCount;
  return startsLow ? 0 : defaultStop;  // the player finds the way up to the jackpot himself
}

std::optional<NextBetUnlockTooltip::NextBet> BetStops::NextBetUnlock() const {
  if (announcedNextBet && announcedNextBet->level > playerLevel) return announcedNextBet;
  for (int i = 0; i < int(stops.size()); ++i) {
    if (At(i).UnlockLevel > playerLevel) return {{At(i).UnlockLevel, WagerAt(i), At(i).IsHighLimit}};
  }
  return std::nullopt;
}

static std::optional<bool> Crossed(int threshold, int oldIndex, int newIndex) {
  const bool isQualified = newIndex >= threshold;
  return isQualified != (oldIndex >= threshold) ? std::optional(isQualified) : std::nullopt;
}

DashNotification::Qualification BetStops::Compare(int oldIndex, int newIndex) {
  DashNotification::Qualification changes;
  if (qualifyingIndex) changes.progressive = Crossed(*qualifyingIndex, oldIndex, newIndex);
  if (bingoUnlockLevel >= 0 && playerLevel >= bingoUnlockLevel) {
    changes.bingo = Crossed(bingoQualifyingIndex, oldIndex, newIndex);
  }
  std::optional<bool> cardChance;
  if (cardCollectUnlockLevel >= 0 && playerLevel >= cardCollectUnlockLevel) cardChance = newIndex >= maxBetStopIndex;
  const bool isCardNews = std::exchange(lastCardChance, cardChance) != cardChance;
  if (isCardNews) changes.bestCardChance = cardChance;
  // Of two at once with no news about cards, the jackpot is the greater one.
  if (cardChance && !isCardNews && changes.progressive) changes.bingo.reset();
  return changes;
}

}  // namespace Vorq::Cabinet
