/*
 * Plays an object's sprite sequence, then writes the loop flag into the sequence that is current
 * after Play, skipping whichever of the two is missing.
 */
#include "VideoPlayerUtility.h"

#include "games/core/media/sprites/SpriteSequencePlayer.h"

namespace Games::SharedBonuses::QVX {

static const Registered<VideoPlayerUtility> registeredVideoPlayerUtility;

void VideoPlayerUtility::Play(SceneObject& objectToPlay, bool loop) {
  const auto player = objectToPlay.Get<Shared::SpriteSequencePlayer>();
  if (!player) return;
  player->Play();
  if (player->currentSequence) player->currentSequence->loop = loop;
}

}  // namespace Games::SharedBonuses::QVX
