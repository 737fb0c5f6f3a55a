#pragma once

#include "games/core/conditions/ConditionObject.h"
#include "games/core/data/wins/IWinsListModifier.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/wins/WinCyclePresentation.h"

// Elements that any game puts together with those that draw and sound.
namespace Games::Shared {

// Holds each win for a while.
class WaitTimePresentationElement : public Component, public virtual IWinCyclePresentationElement {
 public:
  void Describe(Fields& fields) override { fields(NAMED(presentationTime)); }
  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  // Holds none of them any longer.
  void Stop(const Counted<IWinData>&) override { StopRoutines(); }

  float presentationTime = 0;

 private:
  Routine Hold(Counted<IWinData> win, WinCyclePresentationCallback complete);
};

// Shows wins with another element while a condition passes.
class ConditionalPresentationElement : public Component, public virtual IWinCyclePresentationElement {
 public:
  void Describe(Fields& fields) override { fields(NAMED(condition, presentationElement)); }
  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;

  ConditionObject condition;
  Ref<IWinCyclePresentationElement> presentationElement;
};

// Shows wins with an element of another scene, known there by this name.
class StaticPresentationElement : public Component, public virtual IWinCyclePresentationElement {
 public:
  void Describe(Fields& fields) override { fields(NAMED(staticObjectName)); }
  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;

  std::string staticObjectName;

 private:
  const Ref<IWinCyclePresentationElement>& PresentationElement();

  Ref<IWinCyclePresentationElement> presentationElement;
};

// Performs a step when a win comes, and another one when it goes.
class WinCycleDelayElement : public Component, public virtual IWinCyclePresentationElement {
 public:
  void Describe(Fields& fields) override { fields(NAMED(displayDelay, stopDelay, waitForDelay, winsFilter)); }
  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;

  DelayObject displayDelay, stopDelay;
  bool waitForDelay = true;           // the win is held until the first step has finished
  Ref<IWinsListModifier> winsFilter;  // which wins count

 private:
  bool IsValidWin(const Counted<IWinData>& win) const;
};

// The same for wins that touch one reel: a light above it comes on, and goes out. It shows them until they are stopped.
class PerReelElement : public Component, public virtual IWinCyclePresentationElement, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;
  void Cleanup() override;

  int associatedReel = 0;
  DelayObject introDelay, outroDelay;
  bool autoInterruptIntro = false;  // else it may play on beside the outro

 private:
  bool IsOnReel(const IWinData& win) const;

  bool introDisplayed = false;
};

}  // namespace Games::Shared
