#pragma once

#include "engine/Engine.h"
#include "engine/scenes/RectTransform.h"

namespace Foundation {

// Lays a view out in units of its own and scales it to fill the screen: with a reference height of 1080 it is always
// 1080 units high, and as wide as the shape of the screen demands.
class RectTransformScaler : public Component {
 public:
  float ReferenceSize() const { return referenceSize; }
  void SetReferenceSize(float size) { referenceSize = size; }
  // What fills the width of a very long screen would be cut off above and below. So the view becomes no less high.
  void SetLeastHeight(float height) { leastHeight = height; }
  // How many pixels a unit of the view measures.
  float ScaleFactor() const { return Owner().localScale.x; }
  void ApplyScale();

  Event<float> ScaleFactorUpdated;

 protected:
  explicit RectTransformScaler(int axis) : referenceAxis(axis) {}

  void OnCreated() override;
  void OnEnabled() override { ApplyScale(); }
  void OnParentChanged() override { ApplyScale(); }
  void OnRectChanged() override { ApplyScale(); }

  float referenceSize = 0, leastHeight = 0;
  int referenceAxis;  // 0 the width, 1 the height
};

class RectTransformWidthScaler : public RectTransformScaler {
 public:
  RectTransformWidthScaler() : RectTransformScaler(0) {}
  void Describe(Fields& fields) override { fields("referenceWidth", referenceSize); }
};

class RectTransformHeightScaler : public RectTransformScaler {
 public:
  RectTransformHeightScaler() : RectTransformScaler(1) {}
  void Describe(Fields& fields) override { fields("referenceHeight", referenceSize); }
};

// Scales particles along with the screen and leaves them where they are.
class ParticleSystemRectTransformScaler : public RectTransformScaler {
 public:
  ParticleSystemRectTransformScaler() : RectTransformScaler(1) {}
  void Describe(Fields& fields) override { fields(NAMED(referenceAxis, referenceSize)); }

 protected:
  void OnCreated() override { Owner().EnsureRect(); }
};

}  // namespace Foundation
