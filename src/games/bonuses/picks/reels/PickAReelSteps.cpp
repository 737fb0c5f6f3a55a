#include "PickAReelSteps.h"

namespace Games::Shared {

static const Registered<PickAReelSpinReelsDelay> registeredPickAReelSpinReelsDelay;
static const Registered<PickAReelStopReelsDelay> registeredPickAReelStopReelsDelay;
static const Registered<PickAReelPresentPickResultDelay> registeredPickAReelPresentPickResultDelay;
static const Registered<IndexPickedDelayElement> registeredIndexPickedDelayElement;

void PickAReelSpinReelsDelay::Rest() {
  for (const auto& reel : pickAReelController->GetReels()) {
    reel->PrepareSpin();
    reel->StartSpinProcess();
  }
}

void PickAReelStopReelsDelay::Rest() {
  const auto picks = PickAReelReelController::Instance();
  if (!picks || picks->PickedIndex() < 0) return;
  picks->AssignPicks();
  for (const auto& reel : picks->GetReels()) {
    const auto* const pick = picks->PickAt(reel->ReelIndex());
    if (!pick) continue;
    reel->SetReelStop(pick->ReelStop);
    reel->SlamSpin(true, true, true);
  }
}

void PickAReelPresentPickResultDelay::Rest() {
  const auto picks = PickAReelReelController::Instance();
  const auto* const pick = picks ? picks->PickAt(pickIndex) : nullptr;
  if (!pick) return;
  const bool isPicked = picks->PickedIndex() == pickIndex;
  const Ref<SceneObject> mark = pick->GoodPick ? (isPicked ? litCheck : dimCheck) : (isPicked ? litX : dimX);
  if (mark) mark->SetActive(true);
}

DelayObject IndexPickedDelayElement::Picked() const {
  const auto& data = dataForwarder->Data();
  const int pick = data ? data->CurrentPick() : -1;
  return pick >= 0 && pick < static_cast<int>(indexedDelays.size()) ? indexedDelays[static_cast<size_t>(pick)]
                                                                    : DelayObject();
}

}  // namespace Games::Shared
