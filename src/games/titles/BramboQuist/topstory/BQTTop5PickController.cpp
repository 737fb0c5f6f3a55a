/*
 * Carries what the top stories share: HandleServerData takes in the server's node and lets
 * ParseBonusData fill the picks, while the player's choices are held in pickedIndices.
 * PowerhitData saves that list, HandlePowerhitData restores it, and FinalPickSelected measures it
 * against pickCount. Cleanup stops running routines and drops the picks, so nothing of one story
 * reaches the next.
 */
#include "BQTTop5PickController.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::BramboQuist {

using namespace DataForwarderUtility;

constexpr char PICKED_INDICES_NAME[] = "PickedIndices";

std::int64_t CurrentStoryAward(const INetworkData& node) {
  const INetworkData awards = Find(node, "TopStoryAwardValues", DataType::IntArray);
  std::int64_t current = 0;
  // Entries are read in the order they were sent and the first 0 ends the search, so 500, 1200, 0,
  // 0 gives 1200. A missing array gives 0.
  for (const std::int64_t award : awards ? awards.GetLongArrayData() : std::vector<std::int64_t>()) {
    if (award == 0) break;
    current = award;
  }
  return current;
}

std::int64_t StoryAwardForEachLine(const INetworkData& node) {
  const std::int64_t lines = LongAt(node, "Initiations");
  // Integer division drops the remainder: 1000 over 3 lines is 333. Without the check, a count of
  // 0 would divide by zero.
  return lines == 0 ? 0 : CurrentStoryAward(node) / lines;
}

void BQTTop5PickController::Describe(Fields& fields) {
  PickControllerWithIdleButtonsBase::Describe(fields);
  fields(NAMED(isFinalPickCondition, pickCount));
  fields("dashButtonController", dashButtons.detector);
}

INetworkData BQTTop5PickController::PowerhitData() const {
  return Integration::ObjectData(featureName, {Integration::IntArrayData(PICKED_INDICES_NAME, pickedIndices)});
}

void BQTTop5PickController::HandleServerData(const INetworkData& node) {
  if (!node) return;
  bonusInitiations = static_cast<int>(LongAt(node, "Initiations"));
  bonusTotalValue = StoryAwardForEachLine(node);
  // HasRequiredData goes by availablePicks, so the old picks must be gone before ParseBonusData
  // adds new ones. The base handler runs last and finds them in place.
  availablePicks.clear();
  ParseBonusData(node);
  PickControllerWithIdleButtonsBase::HandleServerData(node);
}

void BQTTop5PickController::HandlePowerhitData(const INetworkData& node) {
  if (const INetworkData picked = Find(node, PICKED_INDICES_NAME, DataType::IntArray)) {
    pickedIndices = picked.GetIntArrayData();
  }
  PickControllerWithIdleButtonsBase::HandlePowerhitData(node);
  InvokeAwardUpdated();
}

void BQTTop5PickController::OnPickSelected(IPickButton& button) {
  PickControllerWithIdleButtonsBase::OnPickSelected(button);
  Tell(isFinalPickCondition, FinalPickSelected());
}

void BQTTop5PickController::Cleanup() {
  StopRoutines();
  UnregisterSlamButton();
  PickControllerWithIdleButtonsBase::Cleanup();
  availablePicks.clear();
  assignedPicks.clear();
  Tell(isFinalPickCondition, false);
}

Ref<ClipPlayer> BQTTop5PickController::ButtonAnimation(int pickIndex) const {
  const Ref<IPickButton> button = pickButtons->Item(pickIndex);
  return button ? button->GameObject().Get<ClipPlayer>() : nullptr;
}

void BQTTop5PickController::PlayOnAvailable(const Ref<Clip>& clip) const {
  for (const Ref<IPickButton>& button : pickButtons->AvailablePickButtons()) {
    PlayFromStart(button->GameObject().Get<ClipPlayer>(), clip);
  }
}

void BQTTop5PickController::PlayOnAll(const Ref<Clip>& clip) const {
  for (const Ref<IPickButton>& button : pickButtons->PickButtons()) {
    if (button) PlayFromStart(button->GameObject().Get<ClipPlayer>(), clip);
  }
}

}  // namespace Games::BramboQuist
