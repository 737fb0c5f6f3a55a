#pragma once

#include <memory>
#include <string>

#include "Texture.h"
#include "engine/assets/Asset.h"

namespace Engine {

// A picture from an SVG or PNG file, or from a download. An SVG is turned into pixels at the size in which it is drawn.
// One that cannot be read shows a plain box instead.
class Sprite final : public Asset {
 public:
  // A plain box.
  Sprite();
  // What an SVG, PNG or JPEG file holds. Throws when it is none, or larger than the device can draw.
  explicit Sprite(std::string file);
  ~Sprite() override;

  // What stands in for a picture that is missing.
  static Sprite& Placeholder();

  // In units: the pixels of a PNG, and what an SVG says of itself.
  glm::vec2 Size() const { return size; }
  // Its pixels for being drawn that large on the screen.
  const Patch& PatchFor(glm::vec2 drawnSize) const;

 private:
  struct Version;

  glm::ivec2 PixelsFor(glm::vec2 drawnSize) const;
  std::shared_ptr<const Patch> Load(glm::ivec2 pixels) const;

  std::string file;
  bool isVector = false;
  glm::vec2 size{100};
  mutable std::vector<Version> versions;
};

}  // namespace Engine
