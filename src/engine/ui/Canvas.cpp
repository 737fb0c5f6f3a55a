/*
 * Makes root canvases fill the view of their camera and gives what is drawn below them its sorting
 * order. Enabled canvases are kept in one list, which FitAll goes through; Fit passes over those
 * that are nested or in the world. Camera and pixels are asked of the root, so nested canvases
 * share its view.
 */
#include "Canvas.h"

#include "CanvasScaler.h"
#include "engine/drawing/DrawingSettings.h"
#include "engine/scenes/World.h"
#include "engine/screen/Screen.h"

namespace Engine {

static const Registered<Canvas> registeredCanvas;

static std::vector<Ref<Canvas>> canvases;  // that are switched on

void Canvas::Describe(Fields& fields) { fields(NAMED(camera, sortingLayer, sortingOrder, overrideSorting, inWorld)); }

void Canvas::OnCreated() { Owner().EnsureRect(); }

void Canvas::OnEnabled() {
  canvases.push_back(this);
  Fit();
}

void Canvas::OnDisabled() { std::erase(canvases, Ref<Canvas>(this)); }

Canvas* Canvas::Root() {
  Canvas* root = this;
  // Starts at the parent, since Above also finds a canvas on the object itself and the loop would
  // not end.
  while (const SceneObject* parent = root->Owner().Parent()) {
    Canvas* above = Above(*parent);
    if (!above) break;
    root = above;
  }
  return root;
}

Engine::Camera* Canvas::ViewCamera() { return Root()->camera ? Root()->camera.Get() : Camera::Main(); }

Rect Canvas::PixelRect() {
  const Engine::Camera* view = ViewCamera();
  return view ? view->PixelRect() : Rect{{0, 0}, Screen::Size()};
}

void Canvas::FitAll() {
  for (size_t i = 0; i < canvases.size(); ++i) {
    if (canvases[i]) canvases[i]->Fit();
  }
}

void Canvas::Fit() {
  if (!Running() || inWorld || Root() != this) return;
  const Engine::Camera* view = ViewCamera();
  const glm::vec2 pixels = PixelRect().Size();
  const auto scaler = Get<CanvasScaler>();
  const float factor = scaler ? scaler->FactorFor(pixels) : 1;
  // With 1920 pixels, a factor of 2 and 100 pixels per unit, the canvas is 960 wide at scale 0.02,
  // which is the 19.2 units in view.
  Owner().localScale = glm::vec3(view ? factor / view->PixelsPerUnit() : factor);
  Owner().EnsureRect().SetPivot(glm::vec2(0.5f));
  Owner().Rect()->SetSize(pixels / factor);
  const glm::vec3 middle = view ? view->Owner().WorldPosition() : glm::vec3(pixels / 2.0f, 0);
  Owner().SetWorldPosition({middle.x, middle.y, Owner().WorldPosition().z});
}

bool Canvas::Enter(Scope& scope) const {
  const bool isRoot = !scope.canvas;
  if (isRoot && !inWorld && &scope.camera != (camera ? camera.Get() : Camera::Main())) return false;
  scope.canvas = this;
  // A nested canvas that does not override keeps the order already in the scope.
  if (isRoot || overrideSorting) {
    scope.order = {DrawingSettings::Current().RankOf(sortingLayer), sortingOrder, scope.toScreen[3].z};
  }
  return true;
}

}  // namespace Engine
