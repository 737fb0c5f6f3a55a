#pragma once

#include "engine/Engine.h"

namespace Games::SharedBonuses::QVX {

// Starts the film of an object, which is a flip-book. Clips and steps call "Play", and say whether it begins again at
// its end.
class VideoPlayerUtility : public Component {
 public:
  void Describe(Fields& fields) override { fields("Play", &VideoPlayerUtility::PlayOwn); }

  // Nothing happens where there is none.
  static void Play(SceneObject& objectToPlay, bool loop);

 private:
  void PlayOwn(bool loop) { Play(Owner(), loop); }
};

}  // namespace Games::SharedBonuses::QVX
