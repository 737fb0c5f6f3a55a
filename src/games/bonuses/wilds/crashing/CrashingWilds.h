#pragma once

#include "engine/scenes/Switch.h"
#include "games/core/data/IDataForwarder.h"
#include "games/core/data/IDataReceived.h"
#include "games/core/data/wins/IWinData.h"
#include "games/core/media/AudioHolder.h"

// Somebody runs down a reel and leaves it full of wilds. If a single wild stands in the way, the two crash: it is
// knocked to another cell, and multiplies from there.
namespace Games::Shared {

// What the server says of it. Places that it doesn't name are -1.
struct ICrashingWildParameters {
  static constexpr SymbolLocation nowhere{-1, -1};

  bool Triggered = false;
  int Multiplier = -1;
  int FullReelIndex = -1;
  SymbolLocation SingleWildLocation = nowhere;
  SymbolLocation PostCrashSingleWildLocation = nowhere;

  bool Crashed() const { return Triggered && FullReelIndex == SingleWildLocation.reel; }
  // Where the single wild stands in the end.
  SymbolLocation FinalLocation() const { return Crashed() ? PostCrashSingleWildLocation : SingleWildLocation; }
  // The same for those who go by what the server has named.
  SymbolLocation LastNamedLocation() const {
    return PostCrashSingleWildLocation.reel >= 0 ? PostCrashSingleWildLocation : SingleWildLocation;
  }
};

// Tells it on with every reply: one without it has none.
class CrashingWildsForwarder : public Component,
                               public virtual IDataForwarder,
                               public virtual IDataReceived<ICrashingWildParameters> {
 public:
  void ForwardData(const INetworkData& networkData) override {
    InvokeForwardCrashingWildParameters(ExtractData(networkData));
  }

 protected:
  virtual ICrashingWildParameters ExtractData(const INetworkData& spinData) const;
  virtual void InvokeForwardCrashingWildParameters(const ICrashingWildParameters& data) { DataReceived(data); }
};

// One who runs down a reel, and the wilds that stay there. Some of them may be bonus symbols or scatters as well.
class QRLCollidingWildReel : public Component {
 public:
  void Describe(Fields& fields) override;

  // Whoever is seen by a taller camera has a clip that puts things back afterwards.
  void PlayBuffaloRun(bool cameraTall, const Ref<Clip>& runningClip, const Ref<Clip>& resetAnimation = {});
  void ReelSlammed();  // the wilds are there at once, and nobody is told
  void PlayWinCycle();
  void SlamWinCycle();
  void DeactivateReel();

  Event<> BuffaloRunFinished;

  Ref<ClipPlayer> buffaloRunAnimationComponent, buffaloRun43AnimationComponent;
  Ref<SceneObject> stackedWildStaticObject;
  Ref<ClipPlayer> stackedWildLandAnimation;
  Ref<Clip> stackedWildLandedAnimationClip;
  // Row by row.
  std::vector<Ref<SceneObject>> bonusOverlaysOrdered, scatterOverlaysOrdered;
  std::vector<Ref<ClipPlayer>> bonusOverlayAnimationsOrdered, scatterOverlayAnimationsOrdered;

 protected:
  virtual void EndRun();

 private:
  Routine Run(float seconds);
  void ShowStack(float time);
  void ResetTallRun();

  Ref<Clip> runningClipSaved, resetClipSaved;
};

// All that the scene has for it: pictures, clips and sounds, and what the server has said last.
class QRLCollidingWildObjectContainer : public Component {
 public:
  // The wilds that are something else, too, as the window calls them.
  struct WildNames {
    std::string singleWildBonusSymbolName = "BW", singleWildScatterSymbolName = "SW";
    std::string stackedWildBonusSymbolName = "FBW", stackedWildScatterSymbolName = "FSW";
    void Describe(Fields& fields);
  };
  struct WildStackAssets {
    Ref<Clip> buffaloRunAnimationClip, FG_4_3_BuffaloRunClip, FG_4_3_BuffaloRunClipReset;
    Ref<Clip> scatterOverlayAnimationClip, scatterOverlayResetClip;
    Ref<Clip> bonusSmartOverlayAnimationClip, bonusIntroOverlayAnimationClip, bonusLoopOverlayAnimationClip,
        bonusCompleteOverlayAnimationClip;
    std::vector<Ref<QRLCollidingWildReel>> reelsOrdered;
    void Describe(Fields& fields);
    const Ref<Clip>& ScatterAtRest() const {
      return scatterOverlayResetClip ? scatterOverlayResetClip : scatterOverlayAnimationClip;
    }
  };
  struct wildLocations {
    std::vector<Ref<SceneObject>> reelLocation;  // row by row
    void Describe(Fields& fields) { fields(NAMED(reelLocation)); }
  };
  struct SingleWildAssets {
    std::vector<Ref<Clip>> singleWildIntroClipsOrdered;  // reel by reel
    std::vector<wildLocations> wildLocationReels;
    std::vector<Ref<ClipPlayer>> hybridScatterObjects, bonusInitiatedObjects;
    Ref<SceneObject> wildTextRegularObject;
    Ref<ClipPlayer> energyBallAnimation;
    Ref<Clip> energyBallFadeInAnimation, energyBallFadeOutAnimation, energyBallLoopAnimation;
    Ref<Clip> bonusOnlyScaleInAnimation, mulitplierScaleInAnimation, bonusWithMultiplierScaleInAnimation,
        scatterOnlyScaleInAnimationClip, scatterWithMultiplierScaleInAnimationClip;
    Ref<Clip> bonusCompleteAnimationClip, bonusCompleteAnimationClipWithWin, bonusCompleteMultiplierAnimationClip,
        bonusCompleteMultiplierWithWinAnimationClip;
    Ref<Clip> scatterWinAnimationClip, scatterResetAnimationClip;
    Ref<Clip> bonusIntroOverlayAnimationClip, bonusOverlayAnimationClip;
    std::vector<Ref<SceneObject>> objectsToDeactivateOnReset;
    void Describe(Fields& fields);
  };
  struct WinCycleAssets {
    Ref<SceneObject> multiplierTextParentObject;
    std::vector<Ref<ClipPlayer>> multiplierTextsOrdered;  // 2x, 3x …, each in an object of its own
    Ref<Clip> multiplierFlashIntroAnimationClip, wildTextLoopAnimationClip, wildParentWinLoopAnimationClip;
    void Describe(Fields& fields);
  };
  struct RetriggerAssets {
    Ref<ClipPlayer> parentAnimationObject;
    std::vector<Ref<Clip>> reelInClipsOrdered, reelOutClipsOrdered;
    void Describe(Fields& fields) { fields(NAMED(parentAnimationObject, reelInClipsOrdered, reelOutClipsOrdered)); }
  };
  struct Audio {
    Ref<AudioHolder> crashingWildStart, multiplierReveal, multiplierSmart, buffaloRun, buffaloCollide;
    void Describe(Fields& fields);
  };

  void Describe(Fields& fields) override;

  // Empty where there is none.
  Ref<QRLCollidingWildReel> FullReel() const;
  Ref<SceneObject> AnchorOf(const SymbolLocation& location) const;
  Ref<ClipPlayer> MultiplierText() const;
  Ref<Clip> IntroClipOn(int reel) const;

  void ShowWild(bool show = true) const;
  void PutWildOn(const SymbolLocation& location) const;
  // Only that of the multiplier is seen.
  void ShowMultiplierText() const;

  Ref<CrashingWildsForwarder> crashingWildsForwarder;
  Ref<ClipPlayer> parentAnimationComponent;  // the single wild
  WildNames symbolNames;
  WildStackAssets wildStackAssets;
  SingleWildAssets singleWildAssets;
  WinCycleAssets winCycleAssets;
  RetriggerAssets retriggerAssets;
  Audio audioAssets;
  Ref<ClipPlayer> reelShakeAnimationParent;
  Ref<Clip> reelShakeAnimationClip;

  ICrashingWildParameters crashingWildParameters;

 protected:
  void OnCreated() override;

 private:
  void DataReceived(const ICrashingWildParameters& data) { crashingWildParameters = data; }
};

// What scenes do with things that may be missing.
namespace CrashingWildClips {

// Says how long it takes, which is no time where nobody sees it.
float Play(const Ref<ClipPlayer>& player, const Ref<Clip>& clip);
void PlayAll(const std::vector<Ref<ClipPlayer>>& players, const Ref<Clip>& clip);  // on those that are seen
void Pose(const Ref<ClipPlayer>& player, const Ref<Clip>& clip, float time = -1);
void Play(const Ref<AudioHolder>& sound);
void Stop(const Ref<AudioHolder>& sound);
template <class T>
T At(const std::vector<T>& list, int index) {
  return index >= 0 && index < static_cast<int>(list.size()) ? list[static_cast<size_t>(index)] : T();
}

}  // namespace CrashingWildClips

}  // namespace Games::Shared
