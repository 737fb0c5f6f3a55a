#pragma once

#include "Asset.h"
#include "platform/sound/Sound.h"

namespace Engine {

// A sound of the content, such as "click.ogg": a click, a fanfare, the music of the lobby. The audio manager plays it.
class AudioClip final : public Asset, public Platform::Sound {
 public:
  // The file must stay as long as the clip.
  using Sound::Sound;
};

}  // namespace Engine
