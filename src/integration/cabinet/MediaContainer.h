#pragma once

#include "engine/Engine.h"

namespace Integration::CabinetInterface {

enum class MediaContainerType { Empty, Sprite, Audio, Font, FontSprite };

// A picture, sound or font that a game hands to the dash, with what it is meant for.
struct MediaContainer {
  std::string MediaName;
  MediaContainerType MediaType = MediaContainerType::Empty;
  Ref<Asset> MediaAsset;
};

}  // namespace Integration::CabinetInterface
