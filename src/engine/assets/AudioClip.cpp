#include "AudioClip.h"

namespace Engine {

static const AssetClass ogg(".ogg", [](const AssetFile& file) -> std::unique_ptr<Asset> {
  return std::make_unique<AudioClip>(file.bytes);
});

}  // namespace Engine
