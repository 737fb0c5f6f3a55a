#pragma once

#include "engine/Engine.h"

namespace Foundation {

// Keeps the camera beside it off rounded corners and camera holes, and to shapes that the layouts are made for. What
// lies outside stays black.
class CameraViewportRestricter final : public Component {
 public:
  void Describe(Fields& fields) override;

  // The screen has another size or safe area, or the app wants it to stand or lie. Whoever comes later is told at once.
  static void AddScreenResolutionChanged(const Event<>& handler);
  static void RemoveScreenResolutionChanged(const Event<>& handler) { resolutionChanged.Remove(handler); }

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void Update() override;

 private:
  void Restrict();

  bool restrictToSafeArea = true;
  glm::vec2 minimumAspectRatio{4, 3};
  glm::vec2 maximumAspectRatio{18.5f, 9};

  static inline Event<> resolutionChanged;
  static inline Rect safeArea;  // as everybody was told last
  static inline glm::vec2 resolution{0};
  static inline bool isUpright = false;  // then the player may still have made the window wide
};

}  // namespace Foundation
