#pragma once

#include <memory>
#include <string>

#include "PictureFile.h"
#include "PixelKeeper.h"
#include "engine/assets/Asset.h"

namespace Engine {

class Figure;

// A picture from an SVG or PNG file, or from a download. An SVG is turned into pixels at the size in which it is drawn.
// One that cannot be read shows a plain box.
class Sprite final : public Asset, private PixelKeeper {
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
  // Where its middle lies as seen from the object that shows it: the parts of a figure hang on their joints.
  glm::vec2 middle{0};
  // The parts of an SVG whose groups have names. Nullptr for other pictures.
  const Figure* Parts();
  // Its pixels for being drawn that large on the screen. Those at hand are stretched while the size changes, and until
  // others are ready.
  const Patch& PatchFor(glm::vec2 drawnSize);
  // Has its pixels made aside before the player scrolls to it. Otherwise the frame that first shows it waits for them.
  void Prepare();

 private:
  struct Version;

  bool IsSeenSince(long frame) const;
  void Forget(long frame) override;
  Version& Ask(glm::ivec2 pixels);
  const Version* Nearest(glm::ivec2 pixels) const;
  const Version* LoadAtOnce(glm::vec2 drawnSize);
  void LoadAside(glm::ivec2 pixels, bool isSketch = false);

  std::shared_ptr<const PictureFile> file;  // none when it cannot be read
  glm::vec2 size{100};
  std::vector<Version> versions;
  // A few pixels, once nobody has seen it for a while. They are stretched until all are made again: a lobby that comes
  // back has a hundred pictures to show, and the player doesn't wait for them.
  std::shared_ptr<const Patch> sketch;
  std::shared_ptr<const Figure> figure;  // once somebody has asked
  bool isLoading = false;
};

}  // namespace Engine
