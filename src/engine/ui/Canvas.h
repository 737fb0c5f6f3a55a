#pragma once

#include <string>

#include "engine/drawing/Camera.h"
#include "engine/drawing/Drawable.h"

namespace Engine {

// Carries pictures and texts that are laid out in rectangles, and draws them in the order of the tree, later ones in
// front. The topmost canvas, the root canvas, fills the view of its camera and is measured in pixels. One below another
// goes along with it, unless it overrides the sorting.
class Canvas final : public Drawable {
 public:
  void Describe(Fields& fields) override;

  // Of a root canvas; the main camera when there is none.
  Ref<Engine::Camera> camera;
  std::string sortingLayer;
  int sortingOrder = 0;
  bool overrideSorting = false;
  // A root canvas that stands somewhere in the world, with a size of its own, instead of filling the view.
  bool inWorld = false;

  // The nearest canvas of an object or above it, or nullptr.
  static Canvas* Above(const SceneObject& object) { return object.GetAbove<Canvas>(); }
  Canvas* Root();
  // The camera that draws it; nullptr when there is none.
  Engine::Camera* ViewCamera();
  // The part of the screen that the root canvas fills.
  Rect PixelRect();

  bool Enter(Scope& scope) const override;

  // Fits the root canvases to their cameras. Part of the frame, before the layout.
  static void FitAll();

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnParentChanged() override { Fit(); }

 private:
  void Fit();
};

}  // namespace Engine
