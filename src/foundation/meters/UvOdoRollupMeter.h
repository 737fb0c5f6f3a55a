#pragma once

#include "RollingMeter.h"
#include "UvOdoTextController.h"
#include "engine/drawing/MeshRenderer.h"

namespace Integration::ProgressiveInterface {

// An odometer that is drawn in one go, from a picture of its numerals. It costs the least, so that a lobby can have
// many.
class UvOdoRollupMeter : public RollingMeter {
 public:
  void Describe(Fields& fields) override;

 protected:
  void OnCreated() override;
  bool CanShow() override { return mesh && digitObjectTemplate; }
  float Room() const override { return meterDimensions.x; }
  // Every wheel is as high as the meter.
  float WheelWidth() const override { return NaturalScale() * digitObjectTemplate->MaxWidth(); }
  float SeparatorWidth() const override { return NaturalScale() * separatorDimensions.x; }
  void PlaceWheels() override;
  void ShowWheels() override { UpdateDigitUVs(); }
  // Turns the wheels of the mesh.
  virtual void UpdateDigitUVs();

  glm::vec2 meterDimensions{0};
  Ref<MeshRenderer> mesh;  // beside the meter

 private:
  float NaturalScale() const { return meterDimensions.y / digitObjectTemplate->MaxHeight(); }
  void AddQuad(const Rect& area);

  glm::vec2 separatorDimensions{20, 19};
  Rect separatorUvs{{0.71f, 0.04f}, {0.785f, 0.059f}};
  float separatorVerticalOffset = 0;  // above the lower edge of the wheels
  Ref<UvOdoTextController> digitObjectTemplate;
};

}  // namespace Integration::ProgressiveInterface
