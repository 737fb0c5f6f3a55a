#pragma once

#include "HoldAndRespinExtensionData.h"
#include "games/bonuses/respins/HoldAndRespinAnticipationController.h"
#include "games/core/media/sprites/SpriteSequencePlayer.h"

namespace Games::Shared::DynamicExtension {

// Over the reels of another scene. What lands shakes them, and dances.
class HoldAndRespinAnticipationController : public OrbAnticipation {
 public:
  // Cells that have one sound together.
  struct ReelGrouping {
    void Describe(Fields& fields) { fields(NAMED(reelIndices)); }

    std::vector<int> reelIndices;
    bool smartSoundPlayed = false;  // in this turn
  };

  void Describe(Fields& fields) override;

  Ref<HoldAndRespinDataForwarder> dataForwarder;
  Ref<Clip> anticStartAnim, anticStopAnim;
  Ref<AudioHolder> anticAudioHolder;
  Ref<SpriteSequence> symbolSmartAnimation, symbolLoopAnimation;
  std::vector<ReelGrouping> reelGroups;
  std::vector<Ref<ClipPlayer>> reelShakeAnimations;
  Ref<Clip> reelShakeClip;
  std::vector<Ref<ClipPlayer>> symbolAnticipationAnimations;  // by cell

 protected:
  void OnStarted() override;
  void OnEnabled() override;
  void OnDisabled() override;

  virtual void ReelOnSpinStarted(int reelIndex);
  virtual void ReelOnSpinStopped(int reelIndex);
  virtual void PlaySmartSound(int reelIndex);
  virtual void PlayReelShakeAnimation();
  virtual void PlaySmartAnimation(int reelIndex);
  virtual void PlayLoopAnimation();

 private:
  Routine Shake();
  void PlayOn(int reelIndex, const Ref<Clip>& clip) const;

  int currentSmartIndex = 0;
  std::map<int, float> usualSpinDurations;  // of the cells that turn longer
  int stopCount = 0;
  bool shakePlaying = false;
  std::vector<Ref<SpriteSequencePlayer>> playingSymbolSmarts;
};

}  // namespace Games::Shared::DynamicExtension
