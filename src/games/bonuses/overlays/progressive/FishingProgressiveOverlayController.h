#pragma once

#include <map>

#include "FishingOverlaySymbol.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/reels/ISymbolWindowForwarder.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/TimedStep.h"

namespace Games::Shared {

// Badges of a jackpot, which is won by three or more on neighbouring reels. The server says which reels get one. It
// comes as its reel lands, on the best symbol there.
//
// A place of the window is counted reel by reel, from the top: the second row of the second reel is 4 where each has
// three.
class FishingProgressiveOverlayController : public Component,
                                            public virtual IDataForwarder,
                                            public virtual IAllDataForwardedListener {
 public:
  struct SymbolPriority {
    void Describe(Fields& fields) { fields(NAMED(symbol, priority)); }

    std::string symbol;
    int priority = 0;  // the highest wins
  };

  void Describe(Fields& fields) override;

  void ForwardData(const INetworkData& node) override;
  void AllDataForwarded(const std::string& command) override;

  void PlaceOverlayOnReel(int reel, bool animate);
  // All at once, and in silence.
  void PlaceOverlaysOnReels();
  // Returns how many seconds the slowest needs to go.
  float HideAllOverlays(bool animate);
  void PlayWinAnimation();
  void StopWinAnimation();

  bool IsReelPartOfWin(int reel) const { return std::ranges::count(winningProgressiveReels, reel) > 0; }
  bool CanShowProgressiveWin() const;
  const std::vector<int>& OverlayPositions() const { return overlayPositions; }  // by reel; -1 for one without
  const std::vector<int>& WinningOverlayPositions() const { return winningOverlayPositions; }

  Ref<IReelContainer> reelContainerObject;
  Ref<ISymbolWindowForwarder> symbolWindowForwarderObject;
  DelayObject showProgressiveDelay;                       // enough of them have landed
  std::vector<Ref<IOverlaySymbol>> overlaySymbolObjects;  // one for each place
  std::vector<SymbolPriority> symbolPriorities;
  std::vector<Ref<AudioHolder>> smartSounds;  // for the third in a row, the fourth …

 protected:
  void OnCreated() override;
  void OnDisabled() override { StopWinAnimation(); }

  // Decides where they lie.
  virtual void SetupOverlayPositions();
  virtual int RowFor(int reel) const;

  // -1 for all reels at once.
  virtual void Slammed(int reel);
  void PlaySmartSound(int reel);

  SymbolNames symbolWindow;
  std::map<std::string, int> priorityDictionary;
  bool reelSlammed = false;  // its badge is heard even if none lies beside it

 private:
  void WindowChanged(const SymbolNames& window, bool) { symbolWindow = window; }
  void ReelBounced(int reel);
  bool HasLanded(int reel) const;
  void FillWinningReels();
  void PlaySound(int number) const;
  Ref<IOverlaySymbol> OverlayOn(int reel) const;

  std::vector<int> overlayPositions, winningProgressiveReels, winningOverlayPositions;
  bool newDataReceived = false;
  bool slammed = false;
  int overlayReelsStopped = 0;
  int currentOverlaySmartIndex = 0;
};

// They go, as the next spin begins.
class HideOverlaysDelay : public TimedStep {
 public:
  void Describe(Fields& fields) override { fields(NAMED(overlayController, dontWaitForAnim)); }

  Ref<FishingProgressiveOverlayController> overlayController;
  bool dontWaitForAnim = false;  // they are gone at once

 protected:
  void Perform() override { dontWaitForAnim ? Finish() : TimedStep::Perform(); }
  Routine DelayForTime() override;
  void Rest() override;
};

// Those that have won begin to dance, and go on while the game does.
class MarrelOzzoOverlayWinDelay : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(progressiveController)); }

  Ref<FishingProgressiveOverlayController> progressiveController;

 protected:
  void Perform() override { Finish(); }
  void Rest() override;
};

// They have danced enough.
class MarrelOzzoStopOverlayAnimationDelay : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override { fields(NAMED(overlayController)); }

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool) override {}

  Ref<FishingProgressiveOverlayController> overlayController;
};

}  // namespace Games::Shared
