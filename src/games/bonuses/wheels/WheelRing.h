#pragma once

#include "WheelRotationController.h"

namespace Games::Shared {

// One wedge of a wheel. It has two animations: WedgeGrow for the one that has won, WedgeColorDim for the others.
class WheelSegment : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(wedgeParent, wedgeIndividualCanvas, wedgeGroupCanvas)); }

  virtual void DisplayGeometry(bool enable) { wedgeParent->SetActive(enable); }
  // Wheels whose values change write them here.
  virtual void DisplayValue(const std::string& /*value*/, bool /*enable*/, bool /*displayInstantly*/,
                            std::int64_t /*numericValue*/) {}
  virtual void PlayWedgeGrow() { Play("WedgeGrow"); }
  virtual void PlayDimAnimation() { Play("WedgeColorDim"); }
  // As it looks when it has grown.
  virtual void SnapWedgeGrow();
  // Takes it out of the picture that it shares with the others.
  virtual void EnableWedgeCanvas();

  Ref<SceneObject> wedgeParent;
  Ref<SceneObject> wedgeIndividualCanvas;
  Ref<SceneObject> wedgeGroupCanvas;

 private:
  void Play(const char* clip) const;
};

// A wedge with a number on it. Beside that it may say what it brings; one without a number keeps its text.
class NumberedWheelSegment : public WheelSegment {
 public:
  void Describe(Fields& fields) override;
  void DisplayValue(const std::string& value, bool enable, bool displayInstantly, std::int64_t numericValue) override;

  Ref<Label> number;
};

// A ring of wedges that turns. It has also what wheels with several rings need.
class WheelRing : public Component, public virtual IWheel {
 public:
  void Describe(Fields& fields) override;

  virtual void DisplayGeometry(bool enable);
  // Writes the values on the wedges one after another, and says how long that takes. Without values it clears them.
  virtual float DisplayValues(const std::vector<std::int64_t>& values, bool enable, bool outerRing);
  virtual void DisplayValuesInstantly(const std::vector<std::int64_t>& values, bool enable, bool outerRing);

  virtual void LoadAudio() { wheelRotationController->LoadAudio(); }
  virtual void UnloadAudio() { wheelRotationController->UnloadAudio(); }

  // To the wedge at SegmentOffset.
  virtual void SpinWheel(float initialSpeed, WheelRotation rotation, bool enableTeasing);
  void SpinWheelForever(float initialSpeed, WheelRotation rotation);
  virtual void SlamWheel() { wheelRotationController->Slam(true); }
  // Puts it there at once.
  virtual void SnapWheel();
  virtual void RotateWheel(float angle) { pivotPoint->SetLocalAngles({0, 0, angle}); }
  virtual void ResetWheelRotation() {
    if (pivotResetRotation) pivotPoint->localRotation = *pivotResetRotation;
  }

  virtual bool PerformSegmentAtPointerEffects(bool /*dingOnly*/) { return false; }
  // Whether the wedge is worth holding one's breath for.
  virtual bool CheckAudioAnticipation(std::int64_t segmentValue);
  bool IsTeasing() const { return wheelRotationController->IsTeasing(); }

  int SegmentOffset = 0;

  Ref<SceneObject> pivotPoint;
  Ref<WheelRotationController> wheelRotationController;
  std::vector<Ref<SceneObject>> borderObjects;
  std::vector<Ref<WheelSegment>> wheelSegments;
  float secondsBetweenValuesActivating = 0.08334f;

 protected:
  void OnCreated() override;
  void OnStarted() override;

  virtual Routine DisplayValuesCoroutine(std::vector<std::int64_t> values, bool outerRing);
  // What stands on a segment.
  virtual std::string ValueText(size_t /*segment*/, std::int64_t value) const { return FormatNumber(value); }
  bool IsOuterWheel();

  std::vector<std::int64_t> sortedWheelValues;  // the best first

 private:
  std::optional<glm::quat> pivotResetRotation;  // as soon as the ring is there
  std::optional<bool> isOuterWheel;
};

}  // namespace Games::Shared
