#include "Sprite.h"

#include <algorithm>
#include <glm/vector_relational.hpp>

#include "engine/routines/Clock.h"
#include "platform/Log.h"

namespace Engine {

static std::unique_ptr<Asset> ReadSprite(const AssetFile& file) {
  try {
    return std::make_unique<Sprite>(std::string(file.bytes));
  } catch (const std::exception& failure) {
    Platform::Log::Error(file.name + " cannot be read: " + failure.what());
    return std::make_unique<Sprite>();
  }
}
static const AssetClass svgFiles(".svg", &ReadSprite);
static const AssetClass pngFiles(".png", &ReadSprite);

// The same picture with more or fewer pixels.
struct Sprite::Version {
  glm::ivec2 pixels;
  long firstAsked, lastAsked;  // in which frames, without a pause
  std::shared_ptr<const Patch> patch = nullptr;
};

Sprite::Sprite() = default;

Sprite::Sprite(std::string bytes) : file(std::move(bytes)), size(file->Size()) {}

Sprite::~Sprite() = default;

Sprite& Sprite::Placeholder() {
  static Sprite placeholder;
  return placeholder;
}

Sprite::Version& Sprite::Ask(glm::ivec2 pixels) {
  const long frame = Clock::Frame();
  auto found = std::find_if(versions.begin(), versions.end(), [&](const Version& v) { return v.pixels == pixels; });
  if (found == versions.end()) {
    std::erase_if(versions, [&](const Version& v) { return v.lastAsked < frame - (v.patch ? 600 : 1); });
    found = versions.insert(versions.end(), {pixels, frame, frame});
  }
  if (found->lastAsked < frame - 1) found->firstAsked = frame;
  found->lastAsked = frame;
  return *found;
}

const Patch& Sprite::PatchFor(glm::vec2 drawnSize) {
  static constexpr int framesToSettle = 3;
  const glm::ivec2 pixels = file ? file->PixelsFor(drawnSize) : glm::ivec2(1);
  Version& asked = Ask(pixels);
  if (asked.patch) return *asked.patch;
  const Version* similar = nullptr;
  for (const Version& other : versions) {
    const bool isEnough = other.patch && glm::all(glm::greaterThanEqual(other.pixels * 2, pixels));
    if (isEnough && (!similar || other.pixels.x < similar->pixels.x)) similar = &other;
  }
  if (similar && asked.lastAsked - asked.firstAsked < framesToSettle) return *similar->patch;
  asked.patch = Load(pixels);
  return *asked.patch;
}

std::shared_ptr<const Patch> Sprite::Load(glm::ivec2 pixels) {
  try {
    if (file) {
      const PictureFile::Pixels loaded = file->Load(pixels);
      return Patch::Make(loaded.size, loaded.pixels.data());
    }
  } catch (const std::exception& failure) {
    Platform::Log::Error(name + " cannot be drawn: " + failure.what());
    file.reset();
  }
  const Pixel grey(90, 90, 90, 180);
  return Patch::Make({1, 1}, &grey);
}

}  // namespace Engine
