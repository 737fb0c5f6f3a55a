#pragma once

#include <string>
#include <vector>

#include "Texture.h"

namespace Engine {

// An SVG, PNG or JPEG file, to be turned into as many pixels as are needed.
class PictureFile {
 public:
  // Throws when the bytes are none of them, or claim a size that the device cannot draw.
  explicit PictureFile(std::string bytes);

  glm::vec2 Size() const { return size; }
  const std::string& Bytes() const { return bytes; }
  // How many pixels it takes to be drawn that large. An SVG has just as many; other pictures are halved for as long as
  // enough are left.
  glm::ivec2 PixelsFor(glm::vec2 drawnSize) const;

  struct Pixels {
    glm::ivec2 size;
    std::vector<Pixel> pixels;
  };
  // Throws when the picture is damaged.
  Pixels Load(glm::ivec2 pixels) const;

 private:
  std::string bytes;
  bool isVector = false;
  glm::vec2 size;
};

}  // namespace Engine
