#pragma once

#include <array>

#include "games/bonuses/jackpotmarks/LiesOver.h"
#include "games/bonuses/jackpotmarks/MarkFade.h"
#include "games/bonuses/overlays/OverlayDataForwarder.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "games/core/media/scenes/SpriteColors.h"
#include "games/core/media/sprites/SpriteSequencePlayer.h"
#include "games/core/reels/ReelContainerBase.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"

namespace Games::Shared {

// Burning dice on the reels: up to two of them, on three reels. Two that lie side by side open a table on which the
// player throws them, as long as the bet is high enough. Otherwise they are dim, and don't burn.
//
// As a step it celebrates two neighbours.
class FLGDOverlayController : public Step,
                              public virtual ICleanup,
                              public virtual IPowerhitListener,
                              public virtual IPreDataForwardedListener {
 public:
  // One of the two dice.
  struct FLPOverlay {
    void Describe(Fields& fields) { fields(NAMED(overlayAnim, fireSequencePlayer, dimScripts)); }
    void SetDim(bool dim);
    void SetFire(bool enabled) const;

    Ref<ClipPlayer> overlayAnim;
    Ref<SpriteSequencePlayer> fireSequencePlayer;
    std::vector<Ref<SpriteDimEffect>> dimScripts;
    bool dimmed = false;
    Ref<SceneObject> place;  // it stays there while the reel still bounces
    LiesOver placement;
  };
  // Where they lie in this spin. The numbers are those of the reels; -1 for none.
  struct FLGDOverlayData {
    std::vector<int> overlayPresence;
    int firstReelOverlayIndex = -1;
    int secondReelOverlayIndex = -1;
    bool triggered = false;
    void Clear() { *this = {}; }
  };
  struct ReelStopsByReel {
    std::vector<Ref<SceneObject>> reelRows;
    void Describe(Fields& fields) { fields(NAMED(reelRows)); }
  };
  struct SymbolPriorityTier {
    std::vector<std::string> symbolNames;  // all as good
    void Describe(Fields& fields) { fields(NAMED(symbolNames)); }
  };

  void Describe(Fields& fields) override;
  void Cleanup() override { ResetOverlays(false); }
  void OnPowerHitGameLoaded(const std::string&, const INetworkData&, const INetworkData&) override { PutBack(); }
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}
  void PreDataForwarded(const std::string&) override { gameSpecificOverlaySymbols.clear(); }
  void LateUpdate() override;

  // The reel's place among those that carry dice, or -1.
  int GetObjectIndex(int reelIndex) const;
  void ResetOverlays(bool turnOffOverlays);
  virtual int GetSymbolRowOnPriority(int reelIndex) const;
  // Empty when there is none. It may be on its way down: with snapToEndOfSmart it has arrived.
  Ref<ClipPlayer> GetOverlayOnIndex(int reelIndex, bool snapToEndOfSmart) const;
  const FLGDOverlayData& OverlayData() const { return overlayData; }

  Ref<GenericDataForwarder> FLGDDataForwarder;  // "FLGDOverlays": 1 for each of these reels that gets one
  Ref<ReelContainerBase> reelContainer;
  std::string emptySymbolName;
  Ref<ConditionalBase> progressiveAvailableCondition;
  std::vector<int> eligibleOverlayReels{1, 2, 3};
  std::vector<SymbolPriorityTier> symbolPriorities;  // the best first
  FLPOverlay overlay1, overlay2;
  std::vector<Ref<ClipPlayer>> reelFX;           // for each of these reels
  std::vector<ReelStopsByReel> reelColumnStops;  // likewise
  float reelFXLoopTime = 3;
  Ref<Clip> overlaySmart, overlaySparkleBounce, overlayLoop;
  Ref<Clip> reelFXIntro, reelFXIdle, reelFXOutro;
  DelayObject playOverlaySmart1, playOverlaySmart2;  // how the first and the second one sound
  DelayObject featureMusicStart;
  Ref<OverlayDataForwarderBase> gameSpecificOverlayDataForwarder;  // what else lies on symbols

 protected:
  void OnEnabled() override;
  void OnStarted() override;
  void Perform() override;
  virtual Routine PlayWinCycle(Ref<ClipPlayer> reelFX1, Ref<ClipPlayer> reelFX2);
  // By what the game itself lays on symbols.
  bool IsTaken(int reelIndex, int row) const;

 private:
  void FlgdDataForwarderOnOnDataReceived(const ForwarderData& data);
  void ReelContainerFirstReelStarted();
  void ReelContainerOnReelBounced(int reelIndex);
  void ProgressiveAvailabilityChanged(bool passes);
  void OnOverlayPositionsCalculated(const Counted<IOverlayDataParameters>& data);
  Routine SetFLPOverlayState();
  void PutBack();
  void Place(FLPOverlay& overlay, int reelIndex);
  void PlayLandingSound(bool isSecond);
  bool IsAvailable() const { return !progressiveAvailableCondition || progressiveAvailableCondition->Passes(); }

  FLGDOverlayData overlayData;
  int smartSoundIncrement = 0;  // how many have sounded in this spin
  std::vector<Counted<IOverlaySymbolInfo>> gameSpecificOverlaySymbols;
};

// Takes the light off the dice while something else is to be seen, or only their fire.
class FLPOverlayLight : public Step {
 public:
  void Describe(Fields& fields) override;

  Ref<SpriteDimEffect> overlay1, overlay2;
  Ref<SceneObject> overlayFlame1, overlayFlame2;
  Ref<ConditionalBase> progressiveAvailableCondition;  // else they are dim anyway

 protected:
  void Darken(bool pictures, bool flames) const;
  void Brighten(bool pictures, bool flames) const;

 private:
  bool IsAvailable() const { return !progressiveAvailableCondition || progressiveAvailableCondition->Passes(); }
  void ForPictures(void (SpriteDimEffect::*what)()) const;
};

class FLGDOverlayDim : public FLPOverlayLight, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override { Brighten(true, true); }

  bool DimOverlays = false, StopFlames = false;

 protected:
  void Perform() override;
};

class DelayedDimFLPOverlays : public FLPOverlayLight {
 public:
  void Describe(Fields& fields) override;

  bool dim = false;  // else they burn again

 protected:
  void Perform() override;
  virtual bool ConcernsPictures() const { return false; }
};

// Fades the dice on some reels, or brings them back.
class FLGDOverlayFade : public MarkFade {
 public:
  enum class OverlayFadeType { FADE_OUT, FADE_IN, SNAP_ON, SNAP_OFF };

  void Describe(Fields& fields) override;

  OverlayFadeType fadeType = OverlayFadeType::FADE_OUT;
  Ref<FLGDOverlayController> overlayController;
  Ref<Clip> fadeInAnimation, fadeOutAnimation;

 protected:
  float Fade(int reel) override;
  void Rest() override;

 private:
  const Ref<Clip>& FadeClip() const;

  std::vector<Ref<ClipPlayer>> overlayAnimationsPlaying;
};

}  // namespace Games::Shared
