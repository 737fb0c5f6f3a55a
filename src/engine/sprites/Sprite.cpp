#include "Sprite.h"

#include <algorithm>
#include <glm/vector_relational.hpp>

#include "Figure.h"
#include "NewPictures.h"
#include "engine/routines/Clock.h"
#include "platform/Log.h"
#include "platform/MainThread.h"
#include "platform/Workers.h"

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

  bool IsEnoughFor(glm::ivec2 wanted) const { return glm::all(glm::greaterThanEqual(pixels * 2, wanted)); }
};

Sprite::Sprite() = default;

Sprite::Sprite(std::string bytes) : file(std::make_shared<PictureFile>(std::move(bytes))), size(file->Size()) {}

Sprite::~Sprite() = default;

Sprite& Sprite::Placeholder() {
  static Sprite placeholder;
  return placeholder;
}

const Figure* Sprite::Parts() {
  if (!figure && file) {
    try {
      figure = std::make_shared<const Figure>(*file);
    } catch (const std::exception&) {  // a PNG has none
    }
  }
  return figure && !figure->parts.empty() ? figure.get() : nullptr;
}

static const Patch& PlainBox() {
  static const Pixel grey(90, 90, 90, 180);
  static const std::shared_ptr<const Patch> box = Patch::Make({1, 1}, &grey);
  return *box;
}

// What is drawn tiny most likely pops up, and gets enough pixels to grow.
static glm::vec2 Grown(glm::vec2 drawnSize, glm::vec2 size) { return glm::max(drawnSize, size / 2.0f); }

const Patch& Sprite::PatchFor(glm::vec2 drawnSize) {
  static constexpr int framesToSettle = 3;
  if (!file) return PlainBox();
  const glm::ivec2 pixels = file->PixelsFor(drawnSize);
  const Version& asked = Ask(pixels);
  if (asked.patch) return *asked.patch;
  const bool hasSettled = asked.lastAsked - asked.firstAsked >= framesToSettle;
  const Version* nearest = Nearest(pixels);
  if (!nearest && sketch) {
    if (!isLoading) LoadAside(file->PixelsFor(Grown(drawnSize, size)));
    return *sketch;
  }
  if (!nearest) nearest = LoadAtOnce(drawnSize);
  if (!nearest) return PlainBox();
  if (!isLoading && (hasSettled || !nearest->IsEnoughFor(pixels))) LoadAside(pixels);
  return *nearest->patch;
}

bool Sprite::IsSeenSince(long frame) const {
  return std::ranges::any_of(versions, [&](const Version& v) { return v.lastAsked >= frame; });
}

// Where nothing else is there to be shown, a sketch stays.
void Sprite::Forget(long frame) {
  const Version* const best = Nearest(glm::ivec2(Texture::largestSide));
  if (!best || isLoading) return;
  if (!IsSeenSince(frame)) return LoadAside(file->PixelsFor(glm::vec2(best->pixels) / 3.0f), true);
  const auto isOld = [&](const Version& v) { return v.lastAsked < frame; };
  const bool hasNewer = std::ranges::any_of(versions, [&](const Version& v) { return v.patch && !isOld(v); });
  if (hasNewer) std::erase_if(versions, isOld);
}

Sprite::Version& Sprite::Ask(glm::ivec2 pixels) {
  const long frame = Clock::Frame();
  auto found = std::find_if(versions.begin(), versions.end(), [&](const Version& v) { return v.pixels == pixels; });
  if (found == versions.end()) {
    const Version* const shown = Nearest(pixels);  // serves until then, however long ago it was drawn
    std::erase_if(versions, [&](const Version& v) { return &v != shown && v.lastAsked < frame - (v.patch ? 600 : 1); });
    found = versions.insert(versions.end(), {pixels, frame, frame});
  }
  if (found->lastAsked < frame - 1) found->firstAsked = frame;
  found->lastAsked = frame;
  return *found;
}

// The one with the fewest pixels that are enough, or else with the most.
const Sprite::Version* Sprite::Nearest(glm::ivec2 pixels) const {
  const Version* nearest = nullptr;
  for (const Version& each : versions) {
    if (!each.patch) continue;
    if (!nearest) nearest = &each;
    const bool isSmaller = each.pixels.x < nearest->pixels.x;
    if (nearest->IsEnoughFor(pixels) ? isSmaller && each.IsEnoughFor(pixels) : !isSmaller) nearest = &each;
  }
  return nearest;
}

// A large picture begins with as many pixels as can be made within a frame. Nullptr when it is damaged, or waits for
// the others of this frame.
const Sprite::Version* Sprite::LoadAtOnce(glm::vec2 drawnSize) {
  static constexpr float most = 512 * 512;
  drawnSize = Grown(drawnSize, size);
  const float share = std::min(1.0f, std::sqrt(most / (drawnSize.x * drawnSize.y)));
  NewPictures::Pixels pixels{file, file->PixelsFor(drawnSize * share)};
  NewPictures* const others = NewPictures::current;
  if (others && !others->areMade) {
    others->all.emplace(file.get(), std::move(pixels));
    return nullptr;
  }
  const auto made = others ? others->all.find(file.get()) : decltype(others->all.end())();
  if (others && made != others->all.end()) {
    pixels = std::move(made->second);
    others->all.erase(made);
  } else {
    pixels.Make();
  }
  if (!pixels.fault.empty()) {
    Platform::Log::Error(name + " cannot be drawn: " + pixels.fault);
    file.reset();
    return nullptr;
  }
  Version& version = Ask(pixels.wanted);
  version.patch = Patch::Make(pixels.made.size, pixels.made.pixels.data());
  return &version;
}

void Sprite::Prepare() {
  if (file && versions.empty() && !isLoading) LoadAside(file->PixelsFor(size));
}

void Sprite::LoadAside(glm::ivec2 pixels, bool isSketch) {
  isLoading = true;
  Platform::Workers::Run([=, self = Ref<Sprite>(this), file = file, begin = Clock::Frame()] {
    const auto loaded = std::make_shared<const PictureFile::Pixels>(file->Load(pixels));
    const auto make = [loaded] { return Patch::Make(loaded->size, loaded->pixels.data()); };
    Platform::PostToMainThread([=, alone = Patch::IsAlone(loaded->size) ? make() : nullptr] {
      if (!self) return;
      self->isLoading = false;
      const auto patch = alone ? alone : make();
      if (!isSketch) {
        self->Ask(pixels).patch = patch;
        self->sketch = nullptr;
      } else if (!self->IsSeenSince(begin)) {
        self->sketch = patch;
        self->versions.clear();
      }
    });
  });
}

}  // namespace Engine
