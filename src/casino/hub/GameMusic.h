#pragma once

#include "foundation/audio/MusicPlayer.h"

namespace Vorq::Casino {

// The music that accompanies every game. It steps back while the reels turn and while a popup is open.
class GameMusic : public Component {
 public:
  static constexpr float fullVolume = 0.4f;

  void Describe(Fields& fields) override { fields(NAMED(audioGameMusic)); }

  // As a share of the full volume.
  void Play(float share) {
    if (!audioGameMusic || (share == 0 && !player->IsPlaying())) return;
    player->Play(audioGameMusic, share * fullVolume);
  }

 protected:
  void OnCreated() override { player = &Owner().Ensure<Foundation::MusicPlayer>(); }

 private:
  Ref<AudioClip> audioGameMusic;
  Ref<Foundation::MusicPlayer> player;
};

}  // namespace Vorq::Casino
