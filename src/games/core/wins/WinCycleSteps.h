#pragma once

#include "WinCyclePresentation.h"
#include "games/core/data/wins/IWinsListModifier.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/steps/IDelayElement.h"

namespace Games::Shared {

// Shows the wins of the last spin with all its elements.
class WinCycleStepBase : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override;

  // In place of those that the server has sent.
  void UpdateWinsList(const WinList& newWins) { wins = newWins; }
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

 protected:
  void OnStarted() override;

  // Plays all wins and stops them again.
  virtual Routine ShowWins() = 0;

  // Asks every element to show the win. Those that are not done yet stand in presentingElements.
  void Display(const Counted<IWinData>& win);
  void Stop(const Counted<IWinData>& win);

  WinList wins;
  struct Presenting {
    Ref<IWinCyclePresentationElement> element;
    Counted<IWinData> win;
  };
  std::vector<Presenting> presentingElements;

 private:
  Routine Present();
  void ElementCompleteHandler(IWinCyclePresentationElement& element, const Counted<IWinData>& win);

  bool waitForComplete = true;
  Ref<WinsForwarder> winsForwarder;
  Ref<IWinsListModifier> winsListModifier;
  std::vector<Ref<IWinCyclePresentationElement>> presentationElements;
  DelayCallback delayComplete;
};

// One win after another, once through the list.
class CycleWinsStep : public WinCycleStepBase {
 public:
  void Describe(Fields& fields) override;

 protected:
  Routine ShowWins() override;

 private:
  float minWinDisplayTime = 2, timeBetweenWins = 0.5f;  // seconds
};

// All wins at the same time.
class AllWinsStep : public WinCycleStepBase {
 public:
  void Describe(Fields& fields) override;

 protected:
  Routine ShowWins() override;

 private:
  float minDisplayTime = -1;  // seconds
};

}  // namespace Games::Shared
