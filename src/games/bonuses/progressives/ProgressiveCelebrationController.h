#pragma once

#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/media/HeldClips.h"
#include "games/core/reels/IReelContainer.h"

namespace Games::Shared {

// A jackpot on the reels lets it rain, from their stop until WIN has counted up.
class ProgressiveCelebrationController : public Component {
 public:
  void Describe(Fields& fields) override;

  virtual void PlayCelebration();
  virtual void StopCelebration();

  Ref<WinsForwarder> winsForwarder;
  Ref<IReelContainer> reelContainer;
  std::vector<Ref<ParticleSystem>> systemsToPlay;
  Ref<AudioClip> clipToPlay;
  // What bounces meanwhile, when there is something.
  Ref<ClipPlayer> progressiveBounceAnimation;
  Ref<Clip> progressiveBounce;

 protected:
  void OnCreated() override;
  void OnEnabled() override { heldClips.Hold(clipToPlay); }
  void OnDisabled() override;

 private:
  void ProcessWins(const WinList& winList);
  void Casino_RollupComplete(bool) { StopCelebration(); }

  HeldClips heldClips;
  bool progressiveFound = false;
  bool celebrationPlaying = false;
  int playbackInstance = -1;
};

}  // namespace Games::Shared
