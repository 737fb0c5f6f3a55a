#pragma once

#include "WinCyclePresentation.h"
#include "games/core/data/wins/IManualUpdateWinsListener.h"
#include "games/core/data/wins/IWinsListModifier.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/steps/IDelayElement.h"

namespace Games::Shared {

// Shows the wins of the last spin with all its elements: lines, boxes, symbols that move, sounds. It draws nothing
// itself.
class WinCycleStepBase : public Component, public virtual IDelayElement, public virtual IManualUpdateWinsListener {
 public:
  void Describe(Fields& fields) override;

  // The wins that the next presentation shows.
  const WinList& Wins() const { return wins; }
  void UpdateWinsList(const WinList& newWins) override { wins = newWins; }
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  // What an element has yet to report.
  struct Presenting {
    Ref<IWinCyclePresentationElement> element;
    Counted<IWinData> win;
  };
  const std::vector<Presenting>& PresentingElements() const { return presentingElements; }

  bool waitForComplete = true;  // else the flow goes on while the wins are shown
  Ref<WinsForwarder> winsForwarder;
  Ref<IWinsListModifier> winsListModifier;
  std::vector<Ref<IWinCyclePresentationElement>> presentationElements;

 protected:
  void OnStarted() override;
  virtual void OnWinDataReceived(const WinList& newWins) { wins = newWins; }

  // Shows presentedWins and stops them again.
  virtual Routine ShowWins() = 0;

  // The elements that show a win. Games may have others for wins of another kind.
  virtual std::vector<Ref<IWinCyclePresentationElement>> PresentationElements(const Counted<IWinData>& /*win*/) const {
    return presentationElements;
  }
  virtual void PlayPresentationElements(const Counted<IWinData>& win);
  virtual void StopPresentationElements(const Counted<IWinData>& win);
  virtual void StopAllWins();
  // What each element reports to.
  void PresentationElementCompleteHandler(IWinCyclePresentationElement& element, const Counted<IWinData>& win);
  // Waits until what is shown now has been seen.
  Routine WaitForPresentation(float minimumTime);
  // Whether it has been seen: long enough, and by all elements. Asked every frame, so a game may say so earlier.
  virtual bool WinPresentationComplete() const;

  std::vector<Presenting> presentingElements;
  bool minDisplayTimeComplete = false;
  WinList presentedWins;  // of the presentation that runs, whatever comes for the next one
  DelayCallback delayComplete;

 private:
  Routine Present();

  WinList wins;
};

// One win after another, once through the list.
class CycleWinsStep : public WinCycleStepBase {
 public:
  void Describe(Fields& fields) override;

  float minWinDisplayTime = 2, timeBetweenWins = 0.5f;  // seconds

 protected:
  Routine ShowWins() override;
  virtual void PlayCurrentWin();
  virtual void StopCurrentWin();

  size_t currentWinIndex = 0;  // of the presented ones
};

// All wins at the same time.
class AllWinsStep : public WinCycleStepBase {
 public:
  void Describe(Fields& fields) override;

  float minDisplayTime = -1;  // seconds

 protected:
  Routine ShowWins() override;
  // False when there is nothing to show.
  virtual bool TryPerformWins();
  virtual void OnAllPresentationComplete() { StopAllWins(); }
};

}  // namespace Games::Shared
