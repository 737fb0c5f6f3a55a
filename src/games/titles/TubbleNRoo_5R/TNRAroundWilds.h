#pragma once

#include "games/bonuses/respins/BaseGameOrbs.h"
#include "games/bonuses/wilds/crashing/CrashingWilds.h"
#include "games/core/effects/SymbolTouchController.h"
#include "games/core/steps/TimedStep.h"
#include "games/core/wins/DrawnPaylines.h"
#include "games/core/wins/WinCyclePresentation.h"

// What else makes room for the single wild, or has it make room.
namespace Games::TubbleNRoo_5R {

using namespace Shared;

// The wild's number shrinks while an orb that stays lies on it.
class TNRShrinkWildController : public TimedStep, public virtual ICleanup, public virtual IWinCyclePresentationElement {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;
  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;

  Ref<ClipPlayer> wildMultiplierAnimation;
  Ref<Clip> growAnimationClip, shrinkAnimationClip, idleAnimationClip, resetAnimationClip;
  Ref<CrashingWildsForwarder> crashingWildsForwarder;
  Ref<HoldAndRespinDataForwarder> gvrDataForwarder;

 protected:
  void OnStarted() override;
  Routine DelayForTime() override;
  void Rest() override;

 private:
  void DataReceived(const ICrashingWildParameters& data) { wildLocation = data.LastNamedLocation(); }
  bool IsSeen() const { return wildMultiplierAnimation && wildMultiplierAnimation->Owner().ActiveInScene(); }
  bool IsCovered() const;
  bool IsOrbWinOnWild(const IWinData& win) const;

  SymbolLocation wildLocation = ICrashingWildParameters::nowhere;
};

// Lines end before the single wild, and go on behind it.
class TNRPaylineContainer : public DrawnPaylines {
 public:
  void Describe(Fields& fields) override;
  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  using DrawnPaylines::ShowPayline;
  bool ShowPayline(int paylineNumber, const std::vector<SymbolLocation>& symbolLocations);
  bool HidePayline(int paylineNumber) override;

  Ref<QRLCollidingWildObjectContainer> crashingWildsContainer;

 protected:
  // Piece by piece, each from one reel to the next.
  void Draw(Payline& payline, const std::vector<glm::vec2>& points) const override;

 private:
  static const std::vector<std::unique_ptr<SceneObject>>& PiecesOf(const Payline& line) {
    return line.Owner().Children();
  }
};

// Orbs lie over the reels, except for the one on the single wild. If it stays, it counts, and has to be seen.
class TNRDelayedSetGVRLayerOrder : public Step {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(reelContainer, container, grandaVeloRespinsDataForwarder, newOrderInLayer, gvrDataForwarder,
                 depthInFrontOfWild));
  }

  Ref<ReelContainer> reelContainer;
  Ref<QRLCollidingWildObjectContainer> container;
  Ref<OverlayDataForwarderBase> grandaVeloRespinsDataForwarder;
  int newOrderInLayer = DEFAULTLAYER;
  Ref<HoldAndRespinDataForwarder> gvrDataForwarder;
  float depthInFrontOfWild = 0;  // on its symbol

 protected:
  void OnStarted() override;
  void Perform() override;

 private:
  static constexpr int DEFAULTLAYER = 25;  // where the other pictures of the reels are

  void DataReceived(const Counted<IOverlayDataParameters>& data) { overlayData = data; }
  Ref<GrandaVeloRespinsOverlay> PictureOf(const IOverlaySymbolInfo& orb) const;
  void SetOrderInLayer(const IOverlaySymbolInfo& orb, int order) const;

  Counted<IOverlayDataParameters> overlayData;
};

// Symbols answer when they are touched. Who goes on after they have said all annoys them for a while.
class TNRSymbolTouchAudio : public SymbolTouchEffectBase {
 public:
  void Describe(Fields& fields) override;
  float Perform(Symbol& symbol) override;
  void Cleanup() override;

  std::vector<Ref<AudioHolder>> touchSounds;
  Ref<AudioHolder> annoyedSound;
  float annoyedTimer = 10;

 private:
  void BeAnnoyed();
  Routine CalmDown();

  size_t touchIndex = 0;
  bool playAnnoyed = false;
  RoutineHandle calming;
};

}  // namespace Games::TubbleNRoo_5R
