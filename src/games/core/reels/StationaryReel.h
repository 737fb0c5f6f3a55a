#pragma once

#include "Reel.h"

namespace Games::Shared {

// Shows its symbols without ever scrolling: it "spins" for its time and then changes them at once.
class StationaryReel : public Reel {
 protected:
  void Update() override;
  void PlayWindAnimation() override;
  void PlayBounce(float startTime) override;

 private:
  Routine StopNextFrame();
};

}  // namespace Games::Shared
