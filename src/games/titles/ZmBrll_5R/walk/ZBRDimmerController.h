#pragma once

#include "games/core/steps/TimedStep.h"
#include "games/core/wins/WinCyclePresentation.h"

namespace Games::ZmBrll_5R {

using namespace Games::Shared;

// Darkens the cells that a win doesn't need: those around three cockroaches or three piñatas, and on the walk all but
// what the last step has won.
class ZBRDimmerController final : public Component, public virtual IWinCyclePresentationElement {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dimmers, fadeInClip, fadeOutClip)); }

  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;

  // Returns how many seconds it takes.
  float FadeDimmers(bool fadeIn);
  void EnableAllDimmers(bool enable);
  void FadeInNonWinDimmers(const IWinData& win);
  void EnableWinDimmers(const IWinData& win, bool enable);

  std::vector<Ref<ClipPlayer>> dimmers;  // reel by reel
  Ref<Clip> fadeInClip, fadeOutClip;

 protected:
  void OnCreated() override;

 private:
  bool IsIn(const IWinData& win, size_t dimmer) const;
};

// Darkens all cells, or none.
class ZBRDelayedFadeXandorDimmers final : public TimedStep {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dimmerController, fadeIn, snap)); }

  Ref<ZBRDimmerController> dimmerController;
  bool fadeIn = true;
  bool snap = false;

 protected:
  void Perform() override;
  Routine DelayForTime() override;
  void Rest() override;
};

}  // namespace Games::ZmBrll_5R
