#pragma once

#include "ReelArea.h"

namespace Games::Shared {

// Four reels that stop where the test says. At 0 and 6 they show an A, at 2 they don't.
class SpinningReels : public ReelArea {
 protected:
  SpinningReels() {
    reels.symbolPool = &pool;
    reels.allowSlamQueue = true;
    for (int i = 0; i < 4; ++i) reels.reels.push_back(&AddReel(i));
  }

  // From then on the reels can spin, and what is listening to them does.
  void Begin(const std::vector<int>& stops = {0, 0, 0, 0}) {
    reels.Owner().SetActive(true);
    parts.SetActive(true);
    Frames(1);
    reels.Initialize(3, {strip, strip, strip, strip}, {}, stops);
  }
  void StartSpin() {
    reels.PrepareSpin();
    reels.Spin();
    Frames(1);
  }
  void Spin(const std::vector<int>& stops) {
    StartSpin();
    reels.SetReelStops(stops);
    WaitForAll();
  }
  void WaitForAll() {
    while (reels.State() != ReelState::Stopped) Frames(1);
  }
  Reel& ReelAt(int index) { return *reels.reels[index]; }

  ReelContainer& reels = stage.AddChild("Reels", false).Add<ReelContainer>();
  SceneObject& parts = stage.AddChild("Parts", false);
};

}  // namespace Games::Shared
