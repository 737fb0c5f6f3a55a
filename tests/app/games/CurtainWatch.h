#pragma once

#include "detours/Standing.h"
#include "games/core/flow/scenes/SceneBase.h"
#include "games/core/flow/transitions/TransitionScene.h"

// Watches the curtain over a player who comes home from free games or a bonus, and notes what comes or goes on the
// reels only when it has risen: whatever is there from the start should stand behind it.
class CurtainWatch {
 public:
  explicit CurtainWatch(const SceneObject& game) {
    for (auto* scene : game.AllBelow<Games::Shared::SceneBase>(true)) {
      const SceneObject* const machine = scene->Owner().name == "BaseGame" ? scene->Owner().Child("Machine") : nullptr;
      if (machine) window = machine->Child("Window");
    }
    for (const auto* scene : game.AllBelow<Games::Shared::TransitionScene>(true)) {
      for (const auto& way : scene->transitionElements) {
        for (const auto& content : way->Content()) curtains.push_back(content);
      }
    }
  }

  // In each frame.
  void Watch() {
    const bool isHome = window && window->ActiveInScene();
    const bool wasDown = std::exchange(isDown, std::ranges::any_of(curtains, IsShown));
    if (isDown) {
      if (!wasDown) {
        Compare();
        isLeaving = isHome;
      }
      if (isHome && !isLeaving) rising.LookAt(*window);
      since = 0;
    } else if (rising.Looks() > 0 && isHome) {
      since += Clock::FrameTime();
      if (since > 0.8f) later.LookAt(*window);
      if (since > 1.3f) Compare();
    }
  }
  // For a little longer than a second.
  bool IsLooking() const { return rising.Looks() > 0; }
  // Since the last time.
  std::string Take() {
    Compare();
    return std::exchange(found, "");
  }

 private:
  static bool IsShown(const Ref<SceneObject>& curtain) { return curtain && curtain->ActiveInScene(); }
  // What has won moves again.
  void Compare() {
    const Standing before = std::exchange(rising, Standing()), after = std::exchange(later, Standing());
    if (before.Looks() > 5 && after.Looks() > 5) found += after.ComparedTo(before, 5, after.Looks() + 1);
  }

  Ref<SceneObject> window;  // with all that lies on the reels
  std::vector<Ref<SceneObject>> curtains;
  Standing rising, later;
  bool isDown = false, isLeaving = false;
  float since = 0;  // it has risen
  std::string found;
};
