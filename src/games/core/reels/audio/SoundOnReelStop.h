#pragma once

#include "games/core/media/HeldClips.h"
#include "games/core/reels/IReelContainer.h"

namespace Games::Shared {

// Counts the scatters of a spin for the ear: the first that lands plays the first clip, the next one the second.
class SoundOnReelStop : public Component {
 public:
  struct SoundGrouping {
    std::vector<std::string> applicableSymbols;
    std::vector<Ref<AudioClip>> clipsToPlayInOrder;  // the last one is repeated
    void Describe(Fields& fields) { fields(NAMED(applicableSymbols, clipsToPlayInOrder)); }
  };

  void Describe(Fields& fields) override;

  Ref<SceneObject> reelContainer;
  bool playSoundOnBounce = true;  // when a reel lands; else when it rests
  std::vector<SoundGrouping> soundGroupings;

 protected:
  void OnStarted() override;
  void OnDestroyed() override;

 private:
  void ReelsStarted() { soundsPlayed = 0; }
  void HandleAction(int reelIndex);

  Ref<IReelContainer> reels;
  HeldClips heldClips;
  size_t soundsPlayed = 0;  // in this spin, of all groupings
};

}  // namespace Games::Shared
