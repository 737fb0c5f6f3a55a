/*
 * Turns server values into wins, for one pick or for a chain of rounds. SinglePickController reads
 * the values on offer, and its one pick yields either coins or a multiplier.
 * MultiRoundPickController drives another controller round by round: it hands over the round's
 * data, listens to its events, keeps each result in previousRoundsData and combines them into one
 * award. A round may be due before its data is there; pendingServerData marks that wait, and
 * startedOnPowerhit decides how to go on when the reply comes.
 */
#include "SinglePickController.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using namespace DataForwarderUtility;
using Integration::IntData;
using Integration::ObjectData;

static const Registered<SinglePickController> registeredSinglePickController;
static const Registered<MultiRoundPickController> registeredMultiRoundPickController;

void SinglePickController::Describe(Fields& fields) {
  PickControllerWithIdleButtonsBase::Describe(fields);
  fields(NAMED(pickType));
}

INetworkData SinglePickController::PowerhitData() const {
  // -1 stands for no pick, and HandlePowerhitData passes over it.
  return ObjectData(featureName, {IntData("PickedIndex", pickedIndices.empty() ? -1 : pickedIndices.front())});
}

void SinglePickController::HandleServerData(const INetworkData& data) {
  // A plain list takes its kind from pickType, where Mixed counts as coins. A list of objects
  // names the kind of each value. A reply with neither keeps the values already held.
  if (const INetworkData numbers = Find(data, "PickValues", DataType::IntArray)) {
    availablePicks.clear();
    // The order matters, as picks take values from the front. With 500, 200 and 1000, a pick of
    // button 2 gets 500, and the available buttons then get 200 and 1000 in their own order.
    for (const std::int64_t number : numbers.GetLongArrayData()) {
      availablePicks.push_back(MakeCounted<BasicPickValue>(number, pickType == PickType::Multiplier));
    }
  } else if (const INetworkData picks = Find(data, "PickValues", DataType::ObjectArray)) {
    availablePicks.clear();
    for (const INetworkData& pick : picks.GetObjectArrayData()) {
      const INetworkData value = Find(pick, "PickValue", DataType::Int);
      // Leaves no gap, so the values after it move up one place.
      if (!value) continue;
      availablePicks.push_back(
          MakeCounted<BasicPickValue>(value.GetLongData(), TextAt(pick, "PickType") == "Multiplier"));
    }
  }
  // Comes last, because the base class enables waiting buttons only if HasRequiredData finds
  // values.
  PickControllerWithIdleButtonsBase::HandleServerData(data);
}

void SinglePickController::HandlePowerhitData(const INetworkData& data) {
  const int picked = static_cast<int>(LongAt(data, "PickedIndex", -1));
  // Set before the base call, which marks the picked button and assigns its value from this list.
  if (picked >= 0) pickedIndices = {picked};
  PickControllerWithIdleButtonsBase::HandlePowerhitData(data);
  InvokeAwardUpdated();
}

void SinglePickController::Cleanup() {
  // availablePicks is left alone, so values that came before a Cleanup can still be played.
  // OnOutroComplete clears them.
  PickControllerWithIdleButtonsBase::Cleanup();
  SetGlobalMultiplier(1);
}

void SinglePickController::CalculateWin() {
  // 500 coins give a sum of 500 and a multiplier of 1; a multiplier of 3 gives a sum of 0 and a
  // multiplier of 3. A pick without a value gives 0 and 1.
  const auto value = pickedIndices.empty() ? nullptr : GetPickValue(pickedIndices.front());
  SetTotalPickSum(value && !value->IsMultiplier ? value->Value : 0);
  SetGlobalMultiplier(value && value->IsMultiplier ? static_cast<int>(value->Value) : 1);
}

// Several rounds

void MultiRoundPickController::Describe(Fields& fields) {
  PickControllerBase::Describe(fields);
  fields(NAMED(singleRoundController, betweenRoundFlow, powerhitRNG));
}

void MultiRoundPickController::Initialize() {
  currentRoundIndex = 0;
  previousRoundsData.clear();
  // Only listens to the round. StartRound initializes it, once there is data for it.
  HearRound(*SingleRoundController());
}

void MultiRoundPickController::HearRound(IPickController& round) {
  round.OnPowerhitDataChanged.AddUnique(this, &MultiRoundPickController::RoundDataChanged);
  round.OnPresentationComplete.AddUnique(this, &MultiRoundPickController::OnSubPresentationComplete);
  round.OnAwardUpdated.AddUnique(this, &MultiRoundPickController::RoundAwardUpdated);
}

void MultiRoundPickController::IgnoreRound(IPickController& round) {
  round.OnPowerhitDataChanged.Remove(this, &MultiRoundPickController::RoundDataChanged);
  round.OnPresentationComplete.Remove(this, &MultiRoundPickController::OnSubPresentationComplete);
  round.OnAwardUpdated.Remove(this, &MultiRoundPickController::RoundAwardUpdated);
}

void MultiRoundPickController::Cleanup() {
  if (const auto round = SingleRoundController()) IgnoreRound(*round);
  currentRoundIndex = 0;
  previousRoundsData.clear();
  if (allowServerRequests) serverData.clear();  // else it came with the reply that led here
  globalMultiplier = 1;
  SetTotalPickSum(0);
  // Otherwise late data in the next bonus would be taken for that of a restored round.
  startedOnPowerhit = false;
}

bool MultiRoundPickController::IsActiveOnFeature(const std::string& feature) const {
  return PickControllerBase::IsActiveOnFeature(feature) || SingleRoundController()->IsActiveOnFeature(feature);
}

bool MultiRoundPickController::FinalPickSelected() const {
  // With 3 rounds this needs index 2 and the last pick of that round. Without server data it is
  // false, since 0 + 1 is not 0.
  return currentRoundIndex + 1 == static_cast<int>(serverData.size()) && SingleRoundController()->FinalPickSelected();
}

INetworkData MultiRoundPickController::CurrentRoundData() const {
  const bool exists = currentRoundIndex >= 0 && currentRoundIndex < static_cast<int>(serverData.size());
  return exists ? serverData[static_cast<size_t>(currentRoundIndex)] : INetworkData();
}

void MultiRoundPickController::StartRound() {
  if (powerhitRNG) powerhitRNG->SetSeed();
  // Without data the start is put off, and HandleServerData calls this method again.
  pendingServerData = !HasRequiredData();
  if (pendingServerData) return;
  // Reports the new index and the finished rounds before the next round begins. The first round
  // has no finished one to report.
  if (currentRoundIndex > 0) InvokePowerhitDataChanged();
  const auto round = SingleRoundController();
  round->Initialize();
  // Handed over between Initialize and Play, so that the round has its values before it begins.
  round->HandleServerData(CurrentRoundData());
  round->Play();
}

void MultiRoundPickController::HandleServerData(const INetworkData& data) {
  if (!data) return;
  const INetworkData rounds = Find(data, "Rounds");
  const bool areRounds = Is(rounds, DataType::ObjectArray) || Is(rounds, DataType::Object);
  if (areRounds) serverData = rounds.ChildData();
  // Unless a round is waiting, the data is just kept for the next StartRound.
  if (!pendingServerData) return;
  if (!startedOnPowerhit) return StartRound();
  // HandlePowerhitData has already initialized this round and given it the stored pick, so only
  // the steps that needed data are made up here. StartRound would play the round from its
  // beginning.
  SingleRoundController()->HandleServerData(CurrentRoundData());
  SingleRoundController()->OnActivePowerhitLoad();
  OnActivePowerhitControl();
}

void MultiRoundPickController::OnSubPresentationComplete(IPickController& round) {
  const auto multiplier = dynamic_cast<IPickControllerMultiplier*>(&round);
  // Read before Cleanup, which puts a SinglePickController back to a sum of 0 and a multiplier of
  // 1. From then on the finished round counts only through this list.
  previousRoundsData.push_back({round.TotalPickSum(), multiplier ? multiplier->GlobalMultiplier() : 1});
  round.Cleanup();
  // With 3 rounds, the new index 1 or 2 leads to another round and 3 to the outro.
  if (++currentRoundIndex >= static_cast<int>(serverData.size())) return PlayOutro();
  betweenRoundFlow->PerformDelayAction({this, &MultiRoundPickController::BetweenRoundsShown});
}

void MultiRoundPickController::UpdateAward() {
  const auto round = SingleRoundController();
  const auto multiplier = round.As<IPickControllerMultiplier>();
  std::int64_t sum = round->TotalPickSum();
  globalMultiplier = multiplier ? multiplier->GlobalMultiplier() : 1;
  // Finished rounds of 500 coins and of a multiplier of 3, with 200 coins in the current one, give
  // a sum of 700 and a multiplier of 3. The sum is stored unmultiplied; PickBonusTotalTextDisplay
  // does that step and shows 2100.
  for (const RoundData& previous : previousRoundsData) {
    sum += previous.TotalWin;
    globalMultiplier *= previous.GlobalMultiplier;
  }
  SetTotalPickSum(sum);
  InvokeAwardUpdated();
}

// The player comes back

INetworkData MultiRoundPickController::PowerhitData() const {
  std::vector<INetworkData> rounds;
  for (const RoundData& round : previousRoundsData) {
    // Each entry is named by its place in the list, from 0.
    rounds.push_back(ObjectData(std::to_string(rounds.size()), {Integration::LongData("TotalPickSum", round.TotalWin),
                                                                IntData("GlobalMultiplier", round.GlobalMultiplier)}));
  }
  // The round's own data is nested here as it comes, and HandlePowerhitData finds it again by the
  // round's feature name.
  return ObjectData(featureName, {IntData("CurrentRoundIndex", currentRoundIndex),
                                  Integration::ObjectArrayData("PreviousRounds", std::move(rounds)),
                                  SingleRoundController()->PowerhitData()});
}

void MultiRoundPickController::HandlePowerhitData(const INetworkData& data) {
  startedOnPowerhit = true;
  // Restored first, because CurrentRoundData depends on it, and an override of
  // SingleRoundController may too.
  currentRoundIndex = static_cast<int>(LongAt(data, "CurrentRoundIndex", currentRoundIndex));
  if (const INetworkData rounds = Find(data, "PreviousRounds", DataType::ObjectArray)) {
    previousRoundsData.clear();
    for (const INetworkData& round : rounds.GetObjectArrayData()) {
      previousRoundsData.push_back(
          {LongAt(round, "TotalPickSum"), static_cast<int>(LongAt(round, "GlobalMultiplier", 1))});
    }
  }
  const auto round = SingleRoundController();
  round->Initialize();
  if (HasRequiredData()) {
    // Given before the stored pick, so that there are values to assign to it.
    round->HandleServerData(CurrentRoundData());
  } else {
    pendingServerData = true;
  }
  round->HandlePowerhitData(Find(data, round->FeatureName(), DataType::Object));
  UpdateAward();
}

void MultiRoundPickController::OnActivePowerhitLoad() {
  PickControllerBase::OnActivePowerhitLoad();
  // If the data is still missing, HandleServerData makes this call for the round later.
  if (HasRequiredData()) SingleRoundController()->OnActivePowerhitLoad();
}

void MultiRoundPickController::OnActivePowerhitControl() {
  // pendingServerData stays set on this way out, so HandleServerData comes back here with the
  // reply.
  if (!HasRequiredData()) return;
  pendingServerData = false;
  PickControllerBase::OnActivePowerhitControl();
  SingleRoundController()->OnActivePowerhitControl();
}

}  // namespace Games::Shared
