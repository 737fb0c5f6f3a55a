#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// Something that may lie on a place of the reels for one spin. What returns a number says how many seconds it takes.
class IOverlaySymbol {
 public:
  virtual ~IOverlaySymbol() = default;

  virtual bool Displaying() const = 0;
  virtual float DisplayOverlay(bool animate) = 0;
  virtual float HideOverlay(bool animate) = 0;
  // 0 for a clip that goes on and on, and while it plays already.
  virtual float PlayWinAnimation() = 0;
  virtual void StopWinAnimation() = 0;
};

// One that comes, wins and goes with clips.
class FishingOverlaySymbol : public Component, public virtual IOverlaySymbol {
 public:
  void Describe(Fields& fields) override { fields(NAMED(introAnimation, outroAnimation, winLoopAnimation)); }

  bool Displaying() const override { return displaying; }
  float DisplayOverlay(bool animate) override;
  float HideOverlay(bool animate) override;
  float PlayWinAnimation() override;
  void StopWinAnimation() override;

  Ref<Clip> introAnimation, outroAnimation, winLoopAnimation;

 protected:
  void OnEnabled() override;

 private:
  float Show(const Ref<Clip>& clip, bool animate) const;

  bool displaying = false;
  bool playingWin = false;
  bool sampleOnEnable = false;  // it was laid down while nobody saw it
};

}  // namespace Games::Shared
