#pragma once

#include "games/core/wins/WinCyclePresentation.h"

namespace Games::Shared {

// Lets other elements flash: they show the win, stop, and show it again, until the win is stopped.
class WinCycleFlashElement : public Component, public virtual IWinCyclePresentationElement {
 public:
  void Describe(Fields& fields) override;

  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;

  std::vector<Ref<IWinCyclePresentationElement>> elementsToFlash;
  float minDisplayTime = 0.5f, timeToHide = 0.5f;  // seconds
  int numberOfCyclesBeforeCallback = -1;           // -1: nobody has to wait
  bool displayAfterIterationsReached = true;       // else it stays hidden then

 private:
  struct InstanceData {
    Counted<IWinData> win;
    RoutineHandle routine;
    std::vector<Ref<IWinCyclePresentationElement>> activeElements;  // that have yet to report
  };

  Routine Flash(Counted<IWinData> win, WinCyclePresentationCallback complete);
  void ShowElements(const Counted<IWinData>& win);
  void StopElements(const Counted<IWinData>& win);
  void ElementComplete(IWinCyclePresentationElement& element, const Counted<IWinData>& win);
  bool AllComplete(const Counted<IWinData>& win);
  // Nullptr when the win doesn't flash.
  InstanceData* Find(const Counted<IWinData>& win);

  std::vector<InstanceData> activeInstances;
};

}  // namespace Games::Shared
