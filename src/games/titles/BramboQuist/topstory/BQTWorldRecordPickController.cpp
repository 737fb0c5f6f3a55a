/*
 * Runs a record attempt over several rounds, each with its own controller, and keeps the running
 * total and the picks made so far. Server data gives each played round its total and hands the
 * remaining rounds to the controllers after them. During play a pick is saved at once through
 * InvokePreviousRoundPickSave, and the end of a round leads to the next one or to the outro.
 * PowerhitData and HandlePowerhitData write and read the same structure, from which finished
 * rounds are rebuilt. Most steps depend on currentRoundIndex, so it must be set before a round is
 * looked up.
 */
#include "BQTWorldRecordPickController.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::BramboQuist {

using namespace DataForwarderUtility;
using Integration::IntData;
using Integration::ObjectData;

static const Registered<BQTWorldRecordPickController> registeredBQTWorldRecordPickController;

// The button that was picked. Saved games know it by this name.
constexpr char ROUND_PICKINDEX[] = "GlobalMultiplier";

void BQTWorldRecordPickController::Describe(Fields& fields) {
  MultiRoundPickController::Describe(fields);
  fields(NAMED(roundTotalWinText, finalCreditsText, powerhitRoundControllers, postRoundControllerInterfaces,
               roundRevealControllers, DimButtonsFlow, waitBetweenRollups));
}

Ref<IPickController> BQTWorldRecordPickController::SingleRoundController() const {
  // The list leaves out the first round, so round 1 is at index 0. Round 0 asks for index -1,
  // finds nothing and falls back to singleRoundController.
  const auto later = At(postRoundControllerInterfaces, currentRoundIndex - 1);
  return later ? later : singleRoundController;
}

BQTWorldRecordSingleRoundController* BQTWorldRecordPickController::RoundController(int round) const {
  const auto object = At(powerhitRoundControllers, round);
  return object ? object->Get<BQTWorldRecordSingleRoundController>() : nullptr;
}

void BQTWorldRecordPickController::TellRecord(int round) const {
  if (const auto* const controller = RoundController(round))
    Write(roundTotalWinText, CoinsWon(controller->totalRoundWin));
}

void BQTWorldRecordPickController::Play() {
  // A second call does nothing until Cleanup resets the flag. HandlePowerhitData sets it too, so a
  // Play after a restore can't throw away the restored rounds.
  if (std::exchange(isPlaying, true)) return;
  currentRoundIndex = 0;
  previousRoundsData.clear();
  previousPicks.clear();
  HearRound(*SingleRoundController());
  MultiRoundPickController::Play();
}

void BQTWorldRecordPickController::HandleServerData(const INetworkData& node) {
  if (!node) return;
  std::int64_t total = 0;
  const INetworkData rounds = Find(node, "Rounds");
  const int played = rounds ? rounds.ChildCount() : 0;
  for (int round = 0; round < played; ++round) {
    const INetworkData picks = Find(rounds[std::to_string(round)], "AvailablePicks", DataType::ObjectArray);
    // The first entry is the one the player gets, and the total runs on from round to round: finds
    // of 100, 250 and 0 leave 100, 350 and 350 in totalRoundWin.
    if (picks && picks.ChildCount() > 0) total += LongAt(picks[0], "PickValue");
    if (auto* const controller = RoundController(round)) controller->totalRoundWin = total;
  }
  Write(finalCreditsText, ShortCoins(StoryAwardForEachLine(node)));
  MultiRoundPickController::HandleServerData(node);
  // The rounds that were never played follow the played ones: after 3 played rounds, the first
  // remaining one goes to controller 3. This fills the PickTypes that a summary reveal shows once
  // the cow has come.
  int next = played;
  const INetworkData remaining = Find(node, "RemainingRounds");
  for (const INetworkData& round : remaining&& played > 0 ? remaining.ChildData() : std::vector<INetworkData>()) {
    if (auto* const controller = RoundController(next++)) controller->HandleServerData(round);
  }
}

// The rounds

void BQTWorldRecordPickController::InvokePreviousRoundPickSave(IPickController& pickController) {
  const auto* const multiplier = dynamic_cast<IPickControllerMultiplier*>(&pickController);
  // Both lists grow together here, since PowerhitData reads them with the same index.
  previousRoundsData.push_back({pickController.TotalPickSum(), multiplier ? multiplier->GlobalMultiplier() : 1});
  const auto reveal = At(roundRevealControllers, currentRoundIndex);
  // The round has already stored its pick in the reveal flow when it calls this. A round without a
  // flow is saved as -1, which a restore skips.
  previousPicks.push_back(reveal ? reveal->pickedIndex : -1);
}

void BQTWorldRecordPickController::OnSubPresentationComplete(IPickController& pickController) {
  pickController.Cleanup();
  // Must use the index of the round that has just ended, so it comes before the increment below.
  // SingleRoundController gives the next round only after that increment.
  TellRecord(currentRoundIndex);
  IgnoreRound(pickController);
  if (++currentRoundIndex >= static_cast<int>(serverData.size())) return PlayOutro();
  HearRound(*SingleRoundController());
  StartRound();
}

void BQTWorldRecordPickController::SummaryRevealAnimation(int revealIndex) const {
  if (const auto reveal = At(roundRevealControllers, revealIndex)) reveal->PlaySummaryRevealAnimations();
}

// The player comes back

INetworkData BQTWorldRecordPickController::PowerhitData() const {
  std::vector<INetworkData> rounds;
  for (size_t i = 0; i < previousRoundsData.size(); ++i) {
    rounds.push_back(ObjectData(
        std::to_string(i),
        {Integration::LongData("TotalPickSum", previousRoundsData[i].TotalWin),
         IntData("Multiplier", previousRoundsData[i].GlobalMultiplier), IntData(ROUND_PICKINDEX, previousPicks[i])}));
  }
  return ObjectData(featureName, {IntData("CurrentRoundIndex", currentRoundIndex),
                                  Integration::ObjectArrayData("PreviousRounds", std::move(rounds)),
                                  SingleRoundController()->PowerhitData()});
}

void BQTWorldRecordPickController::HandlePowerhitData(const INetworkData& node) {
  startedOnPowerhit = isPlaying = true;
  // Read first, because SingleRoundController and everything that follows go by this index.
  currentRoundIndex = static_cast<int>(LongAt(node, "CurrentRoundIndex", currentRoundIndex));
  if (const INetworkData rounds = Find(node, "PreviousRounds", DataType::ObjectArray)) {
    previousRoundsData.clear();
    previousPicks.clear();
    for (const INetworkData& round : rounds.GetObjectArrayData()) {
      previousRoundsData.push_back({LongAt(round, "TotalPickSum"), static_cast<int>(LongAt(round, "Multiplier", 1))});
      // A round saved without a button becomes -1 and isn't rebuilt below.
      previousPicks.push_back(static_cast<int>(LongAt(round, ROUND_PICKINDEX, -1)));
    }
  }
  for (int round = 0; round < static_cast<int>(powerhitRoundControllers.size()); ++round) {
    if (auto* const controller = RoundController(round)) controller->pickButtons->EnableAll(false);
  }
  const auto current = SingleRoundController();
  HearRound(*current);
  current->Initialize();
  // Without server data there is nothing to rebuild the rounds from, so that part is left out and
  // marked as pending.
  pendingServerData = !HasRequiredData();
  if (!pendingServerData) {
    current->HandleServerData(RoundNode(currentRoundIndex));
    DimButtonsFlow->PerformDelayAction({});
    // The record stands at what the last finished round reached: on return to round 2, the total
    // of round 1 is written.
    if (currentRoundIndex > 0) TellRecord(currentRoundIndex - 1);
    // The current round is included because a pick is saved as soon as it is made, before its
    // round has ended. If it hasn't been picked yet, previousPicks is shorter and ends the loop
    // first.
    for (int round = 0; round <= currentRoundIndex && round < static_cast<int>(previousPicks.size()); ++round) {
      const int picked = previousPicks[static_cast<size_t>(round)];
      auto* const controller = RoundController(round);
      if (picked == -1 || !controller) continue;
      // UpdateAfterPowerhit takes the pick from the reveal flow, so it has to be set beforehand.
      controller->revealFlowController->pickedIndex = picked;
      controller->UpdateAfterPowerhit(RoundNode(round));
    }
  }
  current->HandlePowerhitData(Find(node, current->FeatureName(), DataType::Object));
  UpdateAward();
}

// Goes straight to PickControllerBase, past any handling in MultiRoundPickController.
void BQTWorldRecordPickController::OnActivePowerhitLoad() { PickControllerBase::OnActivePowerhitLoad(); }

void BQTWorldRecordPickController::Cleanup() {
  MultiRoundPickController::Cleanup();
  for (const Ref<IPickController>& round : postRoundControllerInterfaces) {
    if (round) IgnoreRound(*round);
  }
  // Goes through all rounds, not just the played ones, since the remaining rounds have been filled
  // with server data as well.
  for (int round = 0; round < static_cast<int>(powerhitRoundControllers.size()); ++round) {
    if (auto* const controller = RoundController(round)) {
      controller->Cleanup();
      controller->revealFlowController->Cleanup();
    }
  }
  previousPicks.clear();
  isPlaying = false;
}

}  // namespace Games::BramboQuist
