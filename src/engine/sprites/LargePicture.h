#pragma once

#include "Texture.h"

namespace Engine {

// A picture that is too large to share a texture has its own. Clearing the memory holds up a frame, so any thread may
// make it. Nullptr for smaller pictures.
std::shared_ptr<Texture> OwnTextureFor(glm::ivec2 size);
// Fills it with the picture.
std::shared_ptr<const Patch> MakeOnOwn(std::shared_ptr<Texture> texture, const Pixel* pixels);

}  // namespace Engine
