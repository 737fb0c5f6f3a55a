#pragma once

#include "games/bonuses/overlays/OverlayController.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/data/reels/ISymbolWindowForwarder.h"
#include "games/core/steps/DelayObject.h"

namespace Games::TarnWisk7s {

using namespace Shared;

// The wilds of the free games. They hover over the reels, on places of their own, and come while the reels turn below
// them. As a step it lets the first ones out of the sevens that have led to the free games.
class TW7WildsOverlayController : public OverlayController,
                                  public virtual IDelayElement,
                                  public virtual ICleanup,
                                  public virtual IPreDataForwardedListener {
 public:
  // The places over one reel.
  struct TW7WildOverlaySymbolHolder {
    std::vector<Ref<OverlaySymbol>> overlaySymbols;
    void Describe(Fields& fields) { fields(NAMED(overlaySymbols)); }
  };

  void Describe(Fields& fields) override;

  void PreDataForwarded(const std::string& command) override;
  void AllDataForwarded(const std::string& command) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;
  void Cleanup() override;

  using OverlayController::PlaceOverlayOnReel;
  Ref<Overlay> PlaceOverlayOnReel(int reel, int row, const std::string& overlayName, bool instant,
                                  bool slammed) override;
  using OverlayController::AddOverlaysToReels;
  // With their sound.
  void AddOverlaysToReels(bool instant, bool slammed);
  // Sends all of them away, and tells who plays that.
  std::vector<Ref<ClipPlayer>> RemoveOverlays(bool instant);
  // Takes the places that are found below the parents.
  void FindOverlayAnimations();
  // Empty where there is none.
  Ref<OverlaySymbol> PlaceAt(int reel, int row) const;

  Ref<ISymbolWindowForwarder> baseGameSymbolWindowForwarder;  // what the spin has shown that led to the free games
  Ref<SetableCondition> hasWildsCondition;
  Ref<SetableCondition> wildsPlayingOutroCondition;
  std::vector<Ref<SceneObject>> reelParents;
  float waitBetweenOverlays = 0.25f;
  std::vector<TW7WildOverlaySymbolHolder> reelOverlayHolders;  // without any, those below the parents
  DelayObject wildInAudioDelay, wildOutAudioDelay;
  Ref<SetableCondition> wildInAudioPlayingCondition;
  Ref<Clip> wildIntroAnimation;

 protected:
  void OnStarted() override;
  void ReelContainerSpinStart() override;
  void ReelContainerOnSlammed(int reelIndex) override;
  void ReelContainerOnReelBounce(int) override {}
  void ReelContainerOnReelStopped(int) override {}

 private:
  void OnCabinetSpinStarted() { dataReceived = false; }
  void OnSymbolWindowChanged(const SymbolNames& window, bool) { initiatingSymbolWindow = window; }
  void OnWildIntroAudioComplete(IDelayElement&);
  void PlayWildInAudio();
  void SetDown();
  void LetOutOfSevens(const SymbolNames& window, bool instant);
  Routine AddWhenDue(bool slammed);
  Routine EndIntro();

  SymbolNames initiatingSymbolWindow;  // until the intro has used it
  bool dataReceived = false;           // of this spin
  RoutineHandle adding, intro;
  DelayCallback delayComplete;
};

// A step that sends the wilds away before the next spin. The spin soon goes on, while they are still on their way.
class TW7DelayedRemoveOverlays : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  float waitBeforeSpinStarts = 0.5f;
  Ref<SetableCondition> wildsPlayingOutroCondition;
  Ref<TW7WildsOverlayController> overlayController;
  Ref<Clip> wildOutAnimation;
  Ref<Clip> wildResetAnimation;  // for those that are interrupted

 private:
  Routine Outro();

  std::vector<Ref<ClipPlayer>> activeOverlays;  // that are on their way out
  DelayCallback delayComplete;
};

}  // namespace Games::TarnWisk7s
