#pragma once

#include "games/core/legacyreels/LegacyReel.h"

namespace Games::Shared {

// A reel that has landed, and then slips: a few symbols further, or back.
class NudgeReel : public LegacyReel {
 public:
  // By so many places of its strip: below 0 the symbols go down. The speed is that of the clip that turns the reel.
  virtual void PlayNudge(int nudgeDistance, float speed);
  // It is there at once.
  virtual void SlamNudge();

  int ReelStripLength() const { return static_cast<int>(reelStrip.size()); }

  Event<int> ReelNudgeComplete;  // which reel; once for each nudge

 protected:
  void Update() override;
  virtual void InvokeReelNudgeComplete() { ReelNudgeComplete(reelIndex); }
  virtual Routine MonitorReelNudge(float nudgeTime);

 private:
  bool isNudging = false;
};

}  // namespace Games::Shared
