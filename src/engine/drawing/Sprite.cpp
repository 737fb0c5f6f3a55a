#include "Sprite.h"

#include <SDL_image.h>

#include <algorithm>
#include <charconv>
#include <glm/vector_relational.hpp>
#include <stdexcept>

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

static int BigEndian(std::string_view bytes, size_t at, size_t count) {
  int value = 0;
  for (size_t i = at; i < at + count; ++i) value = value << 8 | static_cast<unsigned char>(bytes.at(i));
  return value;
}

// The size that a file claims, read before anything is unpacked.
static glm::ivec2 SizeOfPng(std::string_view file) { return {BigEndian(file, 16, 4), BigEndian(file, 20, 4)}; }

static glm::ivec2 SizeOfJpeg(std::string_view file) {
  for (size_t at = 2;; at += 2 + static_cast<size_t>(BigEndian(file, at + 2, 2))) {
    const int kind = BigEndian(file, at, 2);
    const bool isFrame = kind >= 0xFFC0 && kind <= 0xFFCF && kind != 0xFFC4 && kind != 0xFFC8 && kind != 0xFFCC;
    if (isFrame) return {BigEndian(file, at + 7, 2), BigEndian(file, at + 5, 2)};
    if (kind < 0xFF00) throw std::runtime_error("damaged JPEG");
  }
}

static float NumberAt(std::string_view& text) {
  text.remove_prefix(std::min(text.size(), text.find_first_of("-.0123456789")));
  float number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  text.remove_prefix(static_cast<size_t>(end - text.data()));
  return number;
}

static std::string_view Attribute(std::string_view tag, std::string_view name) {
  const size_t start = tag.find(name);
  if (start == tag.npos) return {};
  const std::string_view value = tag.substr(start + name.size());
  return value.substr(0, value.find_first_of("\"'"));
}

static glm::vec2 SizeOfSvg(std::string_view file) {
  const size_t start = file.find("<svg");
  if (start == file.npos) throw std::runtime_error("no picture");
  const std::string_view tag = file.substr(start, file.find('>', start) - start);
  std::string_view width = Attribute(tag, " width=\""), height = Attribute(tag, " height=\"");
  if (!width.empty() && !height.empty() && !width.ends_with('%')) return {NumberAt(width), NumberAt(height)};
  std::string_view box = Attribute(tag, " viewBox=\"");
  NumberAt(box);
  NumberAt(box);
  const float boxWidth = NumberAt(box);
  return {boxWidth, NumberAt(box)};
}

struct Sprite::Version {
  glm::ivec2 pixels;
  std::shared_ptr<const Patch> patch;
};

Sprite::Sprite() = default;

Sprite::Sprite(std::string file) : file(std::move(file)) {
  const std::string& bytes = this->file;
  isVector = false;
  if (bytes.starts_with("\x89PNG")) {
    size = glm::vec2(SizeOfPng(bytes));
  } else if (bytes.starts_with("\xFF\xD8")) {
    size = SizeOfJpeg(bytes);
  } else {
    size = SizeOfSvg(bytes);
    isVector = true;
  }
  const auto largest = static_cast<float>(Texture::largestSide);
  if (!(size.x > 0 && size.y > 0 && size.x <= largest && size.y <= largest)) {
    throw std::runtime_error("its size is not possible");
  }
}

Sprite::~Sprite() = default;

Sprite& Sprite::Placeholder() {
  static Sprite placeholder;
  return placeholder;
}

// An SVG has exactly the pixels that are asked for. Other pictures are halved until they have hardly more.
glm::ivec2 Sprite::PixelsFor(glm::vec2 drawnSize) const {
  if (isVector) return glm::clamp(glm::ivec2(glm::round(drawnSize)), glm::ivec2(1), glm::ivec2(Texture::largestSide));
  glm::ivec2 pixels(size);
  while (glm::all(glm::greaterThanEqual(glm::vec2(pixels / 2), glm::max(drawnSize, 1.0f)))) pixels /= 2;
  return pixels;
}

const Patch& Sprite::PatchFor(glm::vec2 drawnSize) const {
  const glm::ivec2 pixels = PixelsFor(drawnSize);
  const auto found =
      std::find_if(versions.begin(), versions.end(), [&](const Version& v) { return v.pixels == pixels; });
  if (found != versions.end()) return *found->patch;
  versions.push_back({pixels, Load(pixels)});
  return *versions.back().patch;
}

std::shared_ptr<const Patch> Sprite::Load(glm::ivec2 pixels) const {
  if (file.empty()) {
    static const std::vector<Pixel> grey(16 * 16, Pixel(90, 90, 90, 180));
    return Patch::Make({16, 16}, grey.data());
  }
  SDL_RWops* bytes = SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()));
  SDL_Surface* surface = isVector ? IMG_LoadSizedSVG_RW(bytes, pixels.x, pixels.y) : IMG_Load_RW(bytes, 0);
  SDL_RWclose(bytes);
  SDL_Surface* converted = surface ? SDL_ConvertSurfaceFormat(surface, SDL_PIXELFORMAT_RGBA32, 0) : nullptr;
  SDL_FreeSurface(surface);
  if (!converted) {
    Platform::Log::Error(name + " cannot be drawn: " + SDL_GetError());
    static const std::vector<Pixel> grey(16 * 16, Pixel(90, 90, 90, 180));
    return Patch::Make({16, 16}, grey.data());
  }
  SDL_PremultiplyAlpha(converted->w, converted->h, SDL_PIXELFORMAT_RGBA32, converted->pixels, converted->pitch,
                       SDL_PIXELFORMAT_RGBA32, converted->pixels, converted->pitch);
  const auto patch = Patch::Make({converted->w, converted->h}, static_cast<const Pixel*>(converted->pixels));
  SDL_FreeSurface(converted);
  return patch;
}

}  // namespace Engine
