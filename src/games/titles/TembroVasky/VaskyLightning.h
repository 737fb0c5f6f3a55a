#pragma once

#include "VaskyAnticipation.h"
#include "games/core/data/IDataForwarder.h"
#include "games/core/data/IDataReceived.h"
#include "games/core/reels/ReelContainer.h"
#include "games/core/reels/SpinMoments.h"
#include "games/core/steps/Step.h"

// Lightning strikes the middle reel, once for each time that its wilds pay.
namespace Games::TembroVasky {

constexpr int FEATURE_REEL_IDX = 2;

// What the server says of it. The reel lands with these symbols, and each becomes a wild.
struct ILightningFeatureParameters {
  int Multiplier = 0;  // 0: no lightning
  std::vector<int> SymbolLocations;
  std::vector<std::string> SymbolNames;

  // "W3" when the wilds pay three times; "WB3X" where a bonus symbol lies beneath.
  std::string GetUpgradedSymbolName(int currentMult, int symbolIdx) const;
  void ShowWild(const ReelContainer& reels, int currentMult, int row) const;
  void ShowAllWilds(const ReelContainer& reels) const;
};

class VaskyLightningFeatureDataForwarder : public Component,
                                           public virtual IDataForwarder,
                                           public virtual IDataReceived<ILightningFeatureParameters> {
 public:
  void ForwardData(const INetworkData& networkData) override;

 protected:
  virtual std::optional<ILightningFeatureParameters> ExtractData(const INetworkData& networkData) const;
  virtual void InvokeForwardLightingFeatureData(const ILightningFeatureParameters& data) { DataReceived(data); }
};

// The reels behind the struck one turn until the storm is over, and only then the game looks how near a bonus is. A
// player who can't wait has the last wilds at once.
class VaskyBonusAnticipationPresentationWithFeature : public VaskyBonusAnticipationPresentation {
 public:
  void Describe(Fields& fields) override;
  bool Perform(int stoppedReel, bool allReelsSlammed, bool lastReel) override;
  void Cleanup() override;

  Ref<VaskyLightningFeatureDataForwarder> lightningFeatureDataForwarder;
  // These two come and go with what they stand in.
  Ref<ClipPlayer> lightningAnimationObject, CloudAnimationObject;
  Ref<ClipPlayer> lightningExpandingObject;  // for clips of the scene
  Ref<ClipPlayer> TouchdownAnimationObject;
  Ref<AudioHolder> wwCloudAudio, wwLightningAudio;
  std::vector<Ref<AudioHolder>> wwInAudios;  // of the four wilds, from below

 protected:
  void OnCreated() override;
  void OnDisabled() override;
  void PerformNextReelAnticipation(int reelToAnticipate, const Ref<IAnticipationPattern>& pattern) override;
  void HoldForAnticipation(bool hold) override;

  virtual void LightningFeatureDataForwarder_DataReceived(const ILightningFeatureParameters& data);
  virtual void GoodContainer_AllReelsStarted();
  virtual void GoodContainer_ReelStopped(int reelIdx);
  virtual void GoodContainer_Slammed(int reelIdx);
  virtual void GoodContainer_AllReelsStopped();

 private:
  void SpinBegins() { early.reset(); }
  void Take(const ILightningFeatureParameters& data);
  void StartFeature();
  Routine UpgradeSymbolsWithLightning(float waitTime);
  void StopIdleRoutines();
  void HoldReelsBehind(bool hold) const;
  void ShowStorm(bool show) const;

  const Owned<SpinMoments> spin = Make<SpinMoments>();
  Ref<ReelContainer> goodContainer;
  RoutineHandle lightning, extension;
  ILightningFeatureParameters feature;
  std::optional<ILightningFeatureParameters> early;  // the reply was there before all reels had started
  bool isUnderWay = false;                           // from there on until all have stopped
  bool featureTriggered = false;                     // lightning strikes in this spin
  bool featurePerforming = false;                    // and holds the reels
  bool pendingReel3Perform = false;  // the struck reel has landed, and nobody has looked yet how near a bonus is
  bool dataRecieved = false;
  bool pendingFeature = false;  // the player has stopped that reel before the reply was there
  bool landsAtOnce = false;     // he has stopped all
};

// Whoever comes back in the middle of the free games finds the wilds of the last one.
class VaskyDelayedPowerHitWildController : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(lightningFeatureDataForwarder, reelContainer)); }

  Ref<VaskyLightningFeatureDataForwarder> lightningFeatureDataForwarder;
  Ref<ReelContainer> reelContainer;

 protected:
  void OnCreated() override;
  void Perform() override;

 private:
  void LightningFeatureDataForwarder_DataReceived(const ILightningFeatureParameters& data) { feature = data; }

  ILightningFeatureParameters feature;
};

}  // namespace Games::TembroVasky
