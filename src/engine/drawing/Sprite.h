#pragma once

#include <memory>
#include <optional>
#include <string>

#include "PictureFile.h"
#include "engine/assets/Asset.h"

namespace Engine {

// A picture from an SVG or PNG file, or from a download. An SVG is turned into pixels at the size in which it is drawn.
// One that cannot be read shows a plain box.
class Sprite final : public Asset {
 public:
  // The plain box.
  Sprite();
  // What an SVG, PNG or JPEG file holds. Throws when it is none, or larger than the device can draw.
  explicit Sprite(std::string bytes);
  ~Sprite() override;

  // Stands in for a picture that is missing.
  static Sprite& Placeholder();

  // In units: the pixels of a PNG, and what an SVG says of itself.
  glm::vec2 Size() const { return size; }
  // Its pixels for being drawn that large on the screen. While it changes its size, those at hand are stretched.
  const Patch& PatchFor(glm::vec2 drawnSize);

 private:
  struct Version;

  Version& Ask(glm::ivec2 pixels);
  std::shared_ptr<const Patch> Load(glm::ivec2 pixels);

  std::optional<PictureFile> file;
  glm::vec2 size{100};
  std::vector<Version> versions;
};

}  // namespace Engine
