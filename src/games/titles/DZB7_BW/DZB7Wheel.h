#pragma once

#include "DZB7WheelSummary.h"
#include "games/bonuses/wheels/WheelSceneController.h"

namespace Games::DZB7_BW {

// Which wedges the pointers show when the wheel stops.
struct DZB7WheelUtilities {
  // From the fixed one, to both sides in turn.
  static inline const std::vector<int> POINTER_OFFSETS = {0, 2, -2, 4, -4};

  static std::vector<int> GetWedgeIndices(int wheelStopIndex, int pointers, int wheelSize);
  static int GetWedgeIndex(int wheelStopIndex, int pointerIndex, int wheelSize);
  static int SafeWheelIndex(int startingIndex, int wheelSize);
};

// The clock as a wheel: each pointer wins the wedge before it.
class DZB7Wheel : public Shared::Wheel {
 public:
  void Describe(Fields& fields) override;

  void ResetWheelElements() override;

  Ref<DZB7WheelSummary> sumaryComponents;
  Shared::DelayObject onWheelSpinCompleteDelay;

 protected:
  void WheelRing_WheelSpinComplete() override;
  Routine HandleWheelSummary(bool skipWedgeDisplay) override;
  void WheelBonusPresentationElements_SummarySlammedEvent() override;

 private:
  bool hasCounted = false;  // the winnings, on the dash
};

class DZB7WheelPresentationElements : public Shared::WheelBonusPresentationElementsWithProgressives {
 public:
  void Describe(Fields& fields) override;

  using WheelBonusPresentationElements::SnapWedgeGrow;
  void SnapWedgeGrow(const std::vector<Ref<Shared::WheelSegment>>& segments,
                     const std::vector<int>& segmentIndicesToSnap) override;
  void PlayWinScreenSummary() override { ToggleProgressiveBackground(); }
  void PlayWheelZoom() override { onWheelSpinStarted->PerformDelayAction({}); }
  void ToggleTouchAndDragAnimation(bool play) override;

  Ref<GenericDataForwarderBase> dzb7WheelBonusData;
  Shared::DelayObject onWheelSpinStarted;
  std::vector<Ref<Label>> wedgeTexts;  // what each wedge pays, as the server says it

 protected:
  void OnStarted() override;
  void SaveWheelStopIndices() override;

  virtual void OnSlam() { onWheelSpinStarted->InterruptReset(false); }
  virtual void Dzb7WheelBonusData_onDataReceived(const ForwarderData& data);

 private:
  void WriteWedges() const;

  int pointerCount = 0;
  std::vector<std::string> wheelStopValues;
};

// A player who left before he spun the wheel finds its pointers again.
class DZB7WheelSceneController : public Shared::WheelSceneController {
 public:
  void Describe(Fields& fields) override;

  void OnPowerHitGameLoaded(const std::string& featureName, const Shared::INetworkData& powerhitData,
                            const Shared::INetworkData& persistentData) override;

  Shared::DelayObject pointerPowerhitFlow, idlePromptPowerhitFlow;
};

// Lets things turn along with another one, such as the other pointers with the one that the pegs touch.
class RotationCopier : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(copyLocalRotation, transformToCopy, applicableTransforms)); }

  bool copyLocalRotation = true;
  Ref<SceneObject> transformToCopy;
  std::vector<Ref<SceneObject>> applicableTransforms;

 protected:
  void LateUpdate() override;
};

}  // namespace Games::DZB7_BW
