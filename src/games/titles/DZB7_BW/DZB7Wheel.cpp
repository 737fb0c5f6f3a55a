/*
 * Works out which wedges the pointers hit and runs what the player sees from the stop of the wheel
 * to the end of the summary. The server's pointer count and wedge values come in through a
 * forwarder; together with the stop index they give the wedge indices. When the wheel has stopped,
 * HandleWheelSummary shows the wedges, starts the summary, waits as long as that says it takes,
 * and only then lets the dash count up. A slam cuts this short, and hasCounted tells it whether
 * the count has already begun.
 */
#include "DZB7Wheel.h"

#include "engine/input/Collider2D.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::DZB7_BW {

using Integration::CabinetInterface::ICabinetManager;

static const Registered<DZB7Wheel> registeredDZB7Wheel{"Games.DZB7_BW.WheelBonus.Control.DZB7Wheel"};
static const Registered<DZB7WheelPresentationElements> registeredDZB7WheelPresentationElements{
    "Games.DZB7_BW.WheelBonus.Control.DZB7WheelPresentationElements"};
static const Registered<DZB7WheelSceneController> registeredDZB7WheelSceneController{
    "Assets.Games.DZB7_BW.WheelBonus.Control.DZB7WheelSceneController"};
static const Registered<RotationCopier> registeredRotationCopier{"Games.DZB7_BW.WheelBonus.Control.RotationCopier"};

// The wedges

int DZB7WheelUtilities::SafeWheelIndex(int startingIndex, int wheelSize) {
  if (startingIndex < 0) return startingIndex + wheelSize;
  return wheelSize > 0 ? startingIndex % wheelSize : startingIndex;
}

// The pointer index must lie within POINTER_OFFSETS, as at() throws otherwise.
int DZB7WheelUtilities::GetWedgeIndex(int wheelStopIndex, int pointerIndex, int wheelSize) {
  return SafeWheelIndex(wheelStopIndex + POINTER_OFFSETS.at(static_cast<size_t>(pointerIndex)), wheelSize);
}

// Three pointers on 12 wedges with the wheel stopped at 11 give 11, 1 and 9: 11 + 0, 13 wrapped
// round, and 11 - 2.
std::vector<int> DZB7WheelUtilities::GetWedgeIndices(int wheelStopIndex, int pointers, int wheelSize) {
  std::vector<int> wedges;
  for (int i = 0; i < pointers; ++i) wedges.push_back(GetWedgeIndex(wheelStopIndex, i, wheelSize));
  return wedges;
}

// The wheel

void DZB7Wheel::Describe(Fields& fields) {
  Wheel::Describe(fields);
  fields(NAMED(sumaryComponents));
  // The key differs from the member's name, so it is written out instead of going through NAMED.
  fields("onWheelSpinCompleteDelayMono", onWheelSpinCompleteDelay);
}

void DZB7Wheel::ResetWheelElements() {
  Wheel::ResetWheelElements();
  if (sumaryComponents) sumaryComponents->StopSummary();
}

void DZB7Wheel::WheelRing_WheelSpinComplete() {
  onWheelSpinCompleteDelay->PerformDelayAction({});
  Wheel::WheelRing_WheelSpinComplete();
}

// With skipWedgeDisplay the music, the growing wedges and the glow delay are left out, but the
// summary still runs in full. The presentation elements are optional throughout.
Routine DZB7Wheel::HandleWheelSummary(bool skipWedgeDisplay) {
  const auto elements = wheelBonusPresentationElements;
  hasCounted = false;
  if (elements) elements->EnableWedgeCanvas(wheelRing->wheelSegments);
  if (!skipWedgeDisplay) {
    PlayWedgeLandedMusic();
    if (elements) {
      // AddUnique, since this routine can run again with the same elements and one slam must not
      // be handled twice.
      elements->WedgeSlammedEvent.AddUnique(this, &DZB7Wheel::WheelBonusPresentationElements_WedgeSlammedEvent);
      elements->DisplayWedgeGrow(wheelRing->wheelSegments);
    }
    co_await Seconds(glowDelayTime);
  }
  if (Collider2D* face = wheelParentObject->Get<Collider2D>()) face->SwitchOn(false);
  if (elements) {
    elements->ToggleTouchDragText(false);
    elements->SummarySlammedEvent.AddUnique(this, &DZB7Wheel::WheelBonusPresentationElements_SummarySlammedEvent);
    elements->EnableSummarySlam();
  }
  // StartSummary returns its length in seconds, 0 if there is nothing to show, and the dash waits
  // until that time is over.
  co_await Seconds(sumaryComponents ? sumaryComponents->StartSummary() : 0);
  hasCounted = true;
  ICabinetManager::Instance()->PlayWinRollupAnimation();
  CrossfadeBonusAndSummaryMusic();
  co_await Seconds(summaryScreenDuration);
  if (elements) elements->SetSlamState(Shared::WheelBonusSlam::Unavailable);
  StopBonusMusic();
  FireSummaryComplete();
}

void DZB7Wheel::WheelBonusPresentationElements_SummarySlammedEvent() {
  if (sumaryComponents) sumaryComponents->SlamSummary();
  // A slam before the routine has started the count starts it here, so that SlamRollup has
  // something to end. The exchange keeps a later slam from starting it once more.
  if (!std::exchange(hasCounted, true)) ICabinetManager::Instance()->PlayWinRollupAnimation();
  ICabinetManager::Instance()->SlamRollup();
  Wheel::WheelBonusPresentationElements_SummarySlammedEvent();
}

// What is shown around it

void DZB7WheelPresentationElements::Describe(Fields& fields) {
  WheelBonusPresentationElementsWithProgressives::Describe(fields);
  fields(NAMED(dzb7WheelBonusData, onWheelSpinStarted, wedgeTexts));
}

void DZB7WheelPresentationElements::OnStarted() {
  WheelBonusPresentationElementsWithProgressives::OnStarted();
  ListenTo(dzb7WheelBonusData, this, &DZB7WheelPresentationElements::Dzb7WheelBonusData_onDataReceived);
  // A slam on the wedges also breaks off the flow that PlayWheelZoom has started.
  WedgeSlammedEvent.Add(this, &DZB7WheelPresentationElements::OnSlam);
}

// A key that is missing leaves the earlier value in place. Both values must be stored before the
// indices are worked out, since these depend on the pointer count and on the number of wedges.
void DZB7WheelPresentationElements::Dzb7WheelBonusData_onDataReceived(const ForwarderData& data) {
  pointerCount = data.FetchData<int>(DZB7WheelBonusData::WheelPointers).value_or(pointerCount);
  wheelStopValues = data.FetchData<std::vector<std::string>>(DZB7WheelBonusData::WheelValues).value_or(wheelStopValues);
  SaveWheelStopIndices();
  WriteWedges();
}

void DZB7WheelPresentationElements::WriteWedges() const {
  for (size_t i = 0; i < std::min(wedgeTexts.size(), wheelStopValues.size()); ++i) {
    std::string value = wheelStopValues[i];
    // The letter is taken as unsigned char because toupper is undefined for negative values.
    std::ranges::transform(value, value.begin(), [](unsigned char letter) { return std::toupper(letter); });
    if (wedgeTexts[i]) wedgeTexts[i]->text = value;
  }
}

void DZB7WheelPresentationElements::SaveWheelStopIndices() {
  // Cleared first, so that without wheel data or values no indices of an earlier stop remain.
  wheelStopIndices.clear();
  if (!wheelData || wheelStopValues.empty()) return;
  wheelStopIndices = DZB7WheelUtilities::GetWedgeIndices(wheelData->WheelStopIndex, pointerCount,
                                                         static_cast<int>(wheelStopValues.size()));
}

void DZB7WheelPresentationElements::SnapWedgeGrow(const std::vector<Ref<Shared::WheelSegment>>& segments,
                                                  const std::vector<int>& segmentIndicesToSnap) {
  for (const int index : segmentIndicesToSnap) {
    // Indices that don't fit the segments are skipped; the wheel size they were worked out with is
    // the number of values, not of segments.
    if (index >= 0 && index < std::ssize(segments)) segments[static_cast<size_t>(index)]->SnapWedgeGrow();
  }
}

// Only a stop has an effect: it switches the touch and drag text on, which HandleWheelSummary
// switches off again.
void DZB7WheelPresentationElements::ToggleTouchAndDragAnimation(bool play) {
  if (!play) ToggleTouchDragText(true);
}

// The scene

void DZB7WheelSceneController::Describe(Fields& fields) {
  WheelSceneController::Describe(fields);
  fields(NAMED(pointerPowerhitFlow, idlePromptPowerhitFlow));
}

void DZB7WheelSceneController::OnPowerHitGameLoaded(const std::string& featureName,
                                                    const Shared::INetworkData& powerhitData,
                                                    const Shared::INetworkData& persistentData) {
  // For another feature nothing happens at all; the base class isn't told either.
  if (featureName != sceneName) return;
  pointerPowerhitFlow->PerformDelayAction({});
  // The idle prompt plays only if there is no saved data for the feature, the pointers in both
  // cases.
  if (!powerhitData) idlePromptPowerhitFlow->PerformDelayAction({});
  WheelSceneController::OnPowerHitGameLoaded(featureName, powerhitData, persistentData);
}

void RotationCopier::LateUpdate() {
  if (!transformToCopy) return;
  for (const auto& each : applicableTransforms) {
    if (!each) continue;
    // A local rotation is relative to each object's own parent, so objects under differently
    // turned parents end up at different angles; the world rotation makes them all face the same
    // way.
    if (copyLocalRotation) {
      each->localRotation = transformToCopy->localRotation;
    } else {
      each->SetWorldRotation(transformToCopy->WorldRotation());
    }
  }
}

}  // namespace Games::DZB7_BW
