#pragma once

#include "AmbelLithDeluxeData.h"
#include "games/bonuses/kingstacks/KingStackController.h"
#include "games/bonuses/overlays/OverlayController.h"
#include "games/bonuses/wheels/profiles/WheelSpinButton_Gen2.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"

namespace Games::AmblLth_5R {

// The fitting: a wheel comes up beside a king stack that has won. It lets the stack out, to the left, to the right or
// to both sides, which may happen twice, and in the end it says how many times the stack pays. The reels landed before
// that, while the reply shows them as they are afterwards.
class AmbelLithDeluxeKSDelay : public Component,
                               public virtual IDelayElement,
                               public virtual IAllDataForwardedListener,
                               public virtual IPowerhitListener {
 public:
  // What stands over the reels while a symbol's stack is fitted.
  struct KingStackObject {
    std::string symbolName;
    Ref<SceneObject> stackParentObject;
    DelayObject symbolAnimationDelay;  // its celebration
    void Describe(Fields& fields) { fields(NAMED(symbolName, stackParentObject, symbolAnimationDelay)); }
  };
  // Which face the wheel has for a pattern of reels, and how far the stack may go there to each side.
  struct KingStackWheelSetup {
    Counted<WheelWedgeInfo> wedgeInfo;
    int expandLeftOptions = 0, expandRightOptions = 0;
  };
  // For each reel "KS" where the stack covers it, "WW" where a wild fills it, else nothing.
  using Pattern = std::array<std::string, 5>;

  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  // Nothing ends it before the server knows that the player has spun for the last time.
  void InterruptReset(bool callDelayFinished) override;
  void AllDataForwarded(const std::string& command) override;
  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  // The names of what is played for the spin that is being shown: the stack as it stands, and how it grows.
  std::string StillName(const KingStackInfo& info) const;
  std::string AnticipationName(KingStackDeluxeData::ExpandDirections side) const;
  std::string TransitionName() const;

  Ref<IReelContainer> reelContainer;
  Ref<KingStackController> kingStackController;
  Ref<OverlayController> overlayController;
  Ref<AmbelLithDeluxeDataForwarder> wheelDataForwarder;
  Ref<WinsForwarder> winsForwarder;
  Ref<ISlamInputDetector> _slamInputDetector;

  WheelWedgeInfo Wheel_6WedgeInfo, Wheel_7WedgeInfo, Wheel_8WedgeInfo, Wheel_9WedgeInfo;
  std::vector<KingStackObject> kingStackObjects;
  // Where the wheel comes up: beside a stack on the left, of three or four reels, over one in the middle, …
  DelayObject wheelSetupFlow_Left, wheelSetupFlow_Left_4Stack, wheelSetupFlow_Mid, wheelSetupFlow_Right,
      wheelSetupFlow_Right_4Stack;
  DelayObject wheelIdleFlow;  // until the player spins it
  DelayObject spinStartFlow;
  DelayObject wheelOutroFlow;
  DelayObject wheelOutroNoWinFlow;  // after 1x
  float spinSpeed = 1000;           // in degrees a second
  float spinDuration = 2, fullExpandSpinDuration = 1.5f, fullSpeedDuration = 0.75f;
  Ref<Wheel_Gen2> wheelSpinScript;
  Ref<WheelSpinButton_Gen2> spinButton;

  Ref<ClipPlayer> wheelAwardAnimation;
  std::vector<Ref<Clip>> wheelAwardAnimationClips;  // how stacks of 3, 4 and 5 reels are multiplied, and one is let out
  Ref<Clip> multiplierIntroClip;
  std::vector<Ref<Clip>> multiplierFadeClips;              // for 3, 4 and 5 reels
  std::vector<Ref<SceneObject>> multiplierObjectsOrdered;  // 2x to 5x, 10x, the same of wilds, and that it is let out

  Ref<ClipPlayer> kingStackAnimationComponent;
  std::string kingStackString = "{0}_{1}Stack{2}";
  DelayObject fadeKingStackInDelay, fadeKingStackOutDelay, kingStackMovieFinishedDelay;

  DelayObject startFeatureMusic, endFeatureMusic, playWheelSpinAudio;
  DelayObject playWheelWinAudio_A, playWheelWinAudio_B, playWheelWinAudio_C;  // it is multiplied, let out, 10x

  Ref<SceneObject> expandingReelAnticipationParent;
  Ref<ClipPlayer> expandLeftAnimationComponent, expandRightAnimationComponent, expandTransitionAnimationComponent;
  std::string ExpandAnimationString = "Anticipation_Expand_{0}_Over{1}_{2}";
  std::string ExpandTransitionAnimationString = "Kingstack_Expand_{0}";
  DelayObject playSingleAnticipation, playExpandTransition;

  // What the reels say of it until the next spin.
  std::vector<Ref<SpriteRenderer>> reelMultiplierSpriteRenderers;
  std::vector<Ref<SpriteMask>> reelMutliplierMasks;
  std::vector<Ref<Sprite>> reelMultiplierSprites;       // 2x to 5x, 10x
  std::vector<Ref<SceneObject>> reelMultiplierObjects;  // over the last three reels

 protected:
  static constexpr char stack[] = "KS";  // in patterns
  static constexpr char wild[] = "WW", multipliedWild[] = "WX";

  void OnCreated() override;
  void OnStarted() override;

  // How the stack stands before each spin. Nothing here decides anything: the reply has.
  void CreateWheelInfoMap();
  void SetupFeatureData();
  void PopulateCustomKSInfo();
  void FindStack(const Pattern& reels, int& startIndex, int& endIndex) const;
  KingStackInfo StackIn(const Pattern& reels, const std::string& symbol) const;
  void Expand(Pattern& reels, int spin) const;
  void SetupWheelInfos();
  const KingStackWheelSetup* GetWheelInfoForReels(const Pattern& stackedSymbols) const;
  const Counted<WheelWedgeInfo>& CurrentWheelInfo() const;
  bool IsMultiplierSpin() const { return currentSpinIndex >= featureData.numSpins - 1; }
  bool IsFullExpand(const WheelWedgeInfo& info) const;
  DelayObject GetWheelSetupFlow() const;
  // All wedges that the wheel may stop at.
  std::vector<int> StopWedges(int spin) const;
  // False when the reply says something that no wheel can show.
  bool CanBeShown();

  KingStackDeluxeData featureData;
  std::array<Pattern, KingStackDeluxeData::maxSpins> stackedReels;
  std::array<KingStackInfo, KingStackDeluxeData::maxSpins> customKingstackInfo;
  KingStackInfo kingStackExpandedInfo;  // after the last spin
  std::map<std::string, KingStackWheelSetup> wheelInfoMap;
  std::optional<KingStackObject> currentKingStackObject;
  int currentSpinIndex = -1;

 private:
  void WheelDataForwarderOnOnDataReceived(const KingStackDeluxeData& data) { featureData.CopyData(data); }
  void WinsForwarderOnForwardWins(const WinList& wins);
  bool WinsWithStack() const;

  void ShowKingStackStill(bool beforeExpand);
  void KingStackFadeInFinished(IDelayElement&) { SetupWheel(); }
  void SetupWheel();
  void WheelSetupCompleted(IDelayElement&);
  void SpinButtonOnButtonPressEvent(const SpinButtonPressedEventArgs& e);
  void StartWheelSpin(WheelRotation direction);
  Owned<WheelSpinProfile> GetSpinForeverProfile(WheelRotation direction) const;
  Owned<WheelSpinProfile> GetSpinToStopProfile(WheelRotation direction) const;
  void EnableSlam(bool enable, void (AmbelLithDeluxeKSDelay::*slammedEvent)());
  void WheelSpinSlammed();
  void WheelSpinComplete(Wheel_Gen2&);
  Routine WaitForWheelAwardClip(Ref<Clip> clipToPlay, bool isMultiplier);
  void WheelAwardedAnimationFinished();
  void WheelOutroFinished(IDelayElement&);
  DelayObject Celebration() const;
  void KingStackMovieSlammed();
  void KingStackMovieFinished(IDelayElement&);
  void KingStackMovieFadeOutFinished(IDelayElement&);
  void ReportPresentation();
  void ServerRefused(const INetworkData& error);
  void ReelsStart();

  void PlayExpansionAnimations();
  Routine WaitForExpandAnimation(float animationTime, std::string expandAnimationName, DelayObject audioDelay);
  void SwapSymbolsForExpansion(bool powerhit);
  void SwapReel(int reel, const std::string& swapSymbol);
  void SwapWildStackWithMultiplier(int multiplierReelIndex, int spinIndex);
  int MultiplierReel() const;
  void EnableMultipliersForReel(int multiplierReel);
  // As the reels stand when all has been seen.
  void ShowFinishedFeature();

  const std::string& StackedSymbol() const { return kingStackExpandedInfo.stackedSymbol; }

  DelayCallback DelayFinished;
  Owned<WheelSpinProfile> spinForeverProfile, spinToStopProfile;
  bool kingStackOutroSlammed = false;
  bool presentationComplete = false;  // the server knows that the player has spun for the last time
  bool wasPowerhit = false;           // he has come back, and goes on where he was
  bool wheelSpinComplete = false;
  bool hasLineWins = false;
};

}  // namespace Games::AmblLth_5R
