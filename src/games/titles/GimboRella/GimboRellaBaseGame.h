#pragma once

#include "engine/animation/Skeleton.h"
#include "engine/input/IColliderHandler.h"
#include "games/bonuses/picks/cycles/PickListeners.h"
#include "games/core/flow/scenes/OlderWinPresentations.h"
#include "games/core/media/sprites/SpriteSequencePlayer.h"
#include "games/core/reels/symbols/Symbol.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

// What moves around the reels.
namespace Games::GimboRella {

using namespace Shared;

// The board with the dishes of the day. While the reels stand it turns over and over.
class GimboRellaMessageCycle final : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(messageCycleDirector)); }
  void InterruptReset(bool callDelayFinished) override;
  void Cleanup() override { InterruptReset(true); }

  Ref<ClipPlayer> messageCycleDirector;

 protected:
  void Perform() override;
};

// The symbols of the game are flip-books. How long they play depends on how many win.
class GimboRellaSymbolAnimationController final : public Component, public virtual ISymbolAnimationController {
 public:
  struct AnimationDuration {
    std::string SymbolName;
    int symbolCount = -1;  // -1 means any
    float Duration = 0;    // in seconds
  };

  void Describe(Fields& fields) override { fields(NAMED(symbolList)); }

  void SetSymbolWindow(const SymbolWindow& window) override { symbolWindow = window; }
  void AnimateSymbols(const std::vector<SymbolLocation>& symbolsToAnimate, const std::string& winName) override;
  void StopAnimations(bool clearAnimations) override;
  float GetSymbolAnimationDuration(const std::string& symbolName, int symbolCount,
                                   const std::string& winName) const override;

  Ref<SceneObject> symbolList;  // its children have the names and the flip-books of the symbols

 protected:
  void OnCreated() override;
  void OnDisabled() override { StopAnimations(false); }

 private:
  Routine PlayLoopAfterIntro(Ref<SpriteSequencePlayer> player);

  SymbolWindow symbolWindow;
  std::vector<Ref<SpriteSequencePlayer>> playingSymbols;
  std::vector<AnimationDuration> SymbolAnimationDurations;
};

// What lies under the lids: a picture for each number of buckets.
class DelayedBucketBonusPickAward final : public Component, public virtual IPickValueDataListener<std::int64_t> {
 public:
  struct BucketPickSprites {
    void Describe(Fields& fields) { fields(NAMED(sprite, value)); }
    Ref<Sprite> sprite;
    int value = 0;
  };
  struct BucketPickRenderers {
    void Describe(Fields& fields) { fields(NAMED(litSpriteRenderer, dimSpriteRenderer, pickIndex)); }
    Ref<SpriteRenderer> litSpriteRenderer, dimSpriteRenderer;
    int pickIndex = 0;
  };

  void Describe(Fields& fields) override { fields(NAMED(bucketPickSprites, bucketPickRenderers)); }
  void UpdatePickValueData(const Picks& picksData) override;

  std::vector<BucketPickSprites> bucketPickSprites;
  std::vector<BucketPickRenderers> bucketPickRenderers;
};

// Tulisse dances beside the reels. She likes to be noticed.
class TulisseTouchReaction final : public Component, public virtual IColliderHandler {
 public:
  void Describe(Fields& fields) override { fields(NAMED(playableDirector, ambientSequence, tulissePokeSequences)); }
  void OnColliderClick() override;

  Ref<Skeleton> playableDirector;
  Ref<Clip> ambientSequence;
  std::vector<Ref<Clip>> tulissePokeSequences;

 protected:
  void OnCreated() override;
  void OnEnabled() override { Dance(); }

 private:
  void Dance();
  void Reacted(TrackEntry& reaction);
};

}  // namespace Games::GimboRella
