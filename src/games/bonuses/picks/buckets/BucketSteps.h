#pragma once

#include "Bucket.h"
#include "ShrimpPiles.h"
#include "games/bonuses/picks/reveals/DelayedForEach.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/TimedStep.h"

// How the flows of a bonus rule its buckets, and what lies on the table.
namespace Games::Shared {

enum class BucketActions {
  ShowPicked,
  ShowIdleFlash,
  HideIdleFlash,
  ShowRevealFlash,
  HideRevealFlash,
  ShowDim,
  ShowPowerHitDisplay,
  ShowSubBonusDisplay,
  Cleanup,
  SetSummaryDisplay,
  ShowShrimpContents,
  ShowSubBonusText,
  ShowPowerHitWithCurrentDisplay
};

// All of them do the same, or those that the player has picked, or the one that is tossed out right now.
class DelayedBucketControl final : public DelayedForEach<Bucket>,
                                   public PresentingPickListener,
                                   public virtual IPickedIndicesListener,
                                   public virtual ICleanup {
 public:
  enum class ControlBucketOptions { AllBuckets, CurrentBucket, UnpickedBuckets, PickedBuckets };

  void Describe(Fields& fields) override { fields(NAMED(performInterrupt, bucketsToControl, action, buckets)); }
  void UpdatedPickedIndices(const std::vector<int>& indices) override { pickedIndices = indices; }
  void Cleanup() override;

  bool performInterrupt = false;  // whatever interrupts the flow does it, too
  ControlBucketOptions bucketsToControl = ControlBucketOptions::AllBuckets;
  BucketActions action = BucketActions::ShowPicked;
  std::vector<Ref<Bucket>> buckets;

 protected:
  std::vector<Ref<Bucket>> Chosen() const override;
  void Begin(Bucket& bucket, const DelayCallback& finished) override;
  void End(Bucket& bucket) override;

 private:
  void Act(Bucket& bucket) const;

  std::vector<int> pickedIndices;
};

class DelayedBucketPick final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(bucket)); }
  Ref<Bucket> bucket;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void Picked();
};

// The player takes a pick back.
class DelayedBucketDeselect final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(bucket)); }
  Ref<Bucket> bucket;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void Deselected();
};

// Shows what the player has missed, bucket by bucket.
class DelayedUnpickedBucketsReveal final : public TimedStep,
                                           public virtual IPickedIndicesListener,
                                           public virtual IPickValueDataListener<BucketBonusPickValueData>,
                                           public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(revealStagger, unpickedRevealAudio, bucketComponents)); }
  void UpdatedPickedIndices(const std::vector<int>& indices) override { picksSelected = indices; }
  void UpdatePickValueData(const Picks& picksData) override { pickvalues = picksData; }
  void Cleanup() override;

  float revealStagger = 0.1f;  // in seconds
  Ref<AudioHolder> unpickedRevealAudio;
  std::vector<Ref<Bucket>> bucketComponents;

 protected:
  void Perform() override;
  Routine DelayForTime() override;
  void Rest() override;

 private:
  std::vector<int> picksSelected;
  Picks pickvalues;
  std::vector<Ref<Bucket>> componentsToPlay;  // that are still closed
};

// The pile of what comes out of the bucket appears, or is cleared away.
class DelayedShrimpPileAnimations final : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(showShrimpPile, shrimpPileController)); }
  void Cleanup() override;

  bool showShrimpPile = false;
  Ref<ShrimpPileController> shrimpPileController;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void PileDone(IDelayElement&) { Finish(); }
};

// Stands in a flow where the pile might answer. It does nothing, and is over at once.
class DelayedShrimpPileReaction final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(shrimpPileController)); }

  Ref<ShrimpPileController> shrimpPileController;

 protected:
  void Perform() override { Finish(); }
};

// A pile splashes onto the table.
class DelayedShrimpPileIntroComponents final : public TimedStep {
 public:
  void Describe(Fields& fields) override;

  Ref<SceneObject> parentObject, shrimpPileObject;
  Ref<ClipPlayer> shrimpPileAnimationPlayer;
  Ref<Clip> shrimpPileAnimationClip;
  Ref<ParticleSystem> shrimpParticles;
  float delayBeforSplashAudio = 0;  // in seconds
  Ref<AudioHolder> splashAudioHolder;

 protected:
  void OnCreated() override;
  void Perform() override;
  Routine DelayForTime() override;
  void Rest() override;

 private:
  void ShowPile() const;
};

}  // namespace Games::Shared
