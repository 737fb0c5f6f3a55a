#pragma once

#include "BaseGameOrbs.h"
#include "games/core/steps/TimedStep.h"
#include "games/core/wins/WinCyclePresentation.h"
#include "games/core/wins/modifiers/WinFilters.h"

// Orbs make room for the symbols beneath them.
namespace Games::Shared {

// What both steps know of the orbs on the reels.
class BaseGameOrbStep : public TimedStep {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(WaitForAnimation, holdAndRespinDataForwarder, holdAndRespinSymbolValuesForwarder));
  }

  bool WaitForAnimation = false;
  Ref<HoldAndRespinDataForwarder> holdAndRespinDataForwarder;
  Ref<HoldAndRespinSymbolValuesForwarder> holdAndRespinSymbolValuesForwarder;

 protected:
  void Perform() override;
  // Begins what there is to see, and says how many seconds that takes.
  virtual float MoveOrbs() = 0;
  Routine DelayForTime() override;

  bool HoldsLockedOrb(const SymbolLocation& place) const;
  bool HoldsOrb(const SymbolLocation& place) const;
  static std::vector<SymbolLocation> PlacesOf(const Ref<IReelContainer>& reels);
  static void AddEachOnce(std::vector<SymbolLocation>& places, const std::vector<SymbolLocation>& others);

 private:
  float duration = 0;
};

// Lets orbs fade, shrink, play or rest: all of them, those on some reels, or those that lie over a win.
class DelayedFadeGrandaVeloRespinsOrbs : public BaseGameOrbStep {
 public:
  enum class Type { Fade, Shrink, Idle, Reset };
  enum class FadeBehavior { All, Reels, Wins };
  enum class FadeDirection { In, Out };

  void Describe(Fields& fields) override;

  Type animationType = Type::Fade;
  FadeBehavior Behavior = FadeBehavior::All;
  FadeDirection Fade = FadeDirection::Out;
  bool Snap = false;
  Ref<IReelContainer> reelContainer;
  std::vector<int> reelsToFadeOn;
  Ref<WinsForwarder> winsForwarder;
  Ref<WinFilterBase> winsFilter;
  bool fadeOnKingStackReels = false;
  Ref<KingStackController> kingStackController;

 protected:
  void OnStarted() override;
  float MoveOrbs() override;
  virtual float FadeBehaviors();
  virtual std::vector<SymbolLocation> GetUniqueLocationsFromWins() const;
  virtual void OnWinDataReceived(const WinList& wins) { Wins = wins; }

  WinList Wins;

 private:
  float FadeWinsBehavior();
  float Fades(const SymbolLocation& place);
  void WinsReceived(const WinList& wins) { OnWinDataReceived(wins); }
  void OnKingStacksUpdated(KingStackController&, const KingStackInfo& info);
};

// Orbs over a win shrink while it is shown, and grow again for their own.
class DelayedShrinkOverlayOrbsForWinCycle : public BaseGameOrbStep,
                                            public virtual ICleanup,
                                            public virtual IWinCyclePresentationElement {
 public:
  void Describe(Fields& fields) override;

  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;
  void Cleanup() override;

  Ref<HoldAndRespinBaseGameObjectContainer> baseGameObjects;
  std::string OrbWinName = "BORB";
  Ref<IWinsListModifier> winsListModifier;
  bool playIdleOnNonWinningOrbs = false;
  // What the orbs lie in front of while their win is shown, and afterwards; -1 leaves it.
  int winOrderInLayer = -1;
  int winOrderInLayerReset = -1;

 protected:
  void OnStarted() override;
  float MoveOrbs() override;
  virtual std::vector<SymbolLocation> GetListOfWinsSymbolLocations();
  Ref<IReelContainer> Reels() const { return baseGameObjects ? baseGameObjects->BaseGameReelContainer : nullptr; }

  WinList winsData;

 private:
  void WinsReceived(const WinList& wins) { winsData = wins; }
  float ShrinkOrbOverlay(HoldAndRespinOverlaySymbol& orb, bool symbolInWin) const;
  void ChangeOrderInLayer(HoldAndRespinOverlaySymbol& orb, bool reset) const;
};

}  // namespace Games::Shared
