#include "PictureFile.h"

#include <SDL_image.h>
#include <fmt/format.h>
#include <png.h>
#include <turbojpeg.h>

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>
#include <glm/vector_relational.hpp>
#include <memory>
#include <optional>
#include <stdexcept>

#include "SvgLayers.h"
#include "SvgText.h"

namespace Engine {

namespace {

using Pixels = PictureFile::Pixels;

Pixels Empty(glm::ivec2 size) { return {size, std::vector<Pixel>(static_cast<size_t>(size.x) * size.y)}; }

bool IsPng(const std::string& file) { return file.starts_with("\x89PNG"); }

const unsigned char* Start(const std::string& file) { return reinterpret_cast<const unsigned char*>(file.data()); }

// Anybody may send a file that lies. So each class below has a library read the size before there is room for pixels,
// and the same library then fills just that room.
class Png {
 public:
  explicit Png(const std::string& file) {
    image.version = PNG_IMAGE_VERSION;
    Check(png_image_begin_read_from_memory(&image, file.data(), file.size()));
    image.format = PNG_FORMAT_RGBA;
  }
  ~Png() { png_image_free(&image); }
  Png(const Png&) = delete;
  Png& operator=(const Png&) = delete;

  glm::ivec2 Size() const { return {image.width, image.height}; }
  Pixels Unpack() {
    Pixels picture = Empty(Size());
    Check(png_image_finish_read(&image, nullptr, picture.pixels.data(), 0, nullptr));
    for (Pixel& pixel : picture.pixels) {
      const auto carry = [&](int color) { return static_cast<std::uint8_t>((color * pixel.a + 127) / 255); };
      pixel = Pixel(carry(pixel.r), carry(pixel.g), carry(pixel.b), pixel.a);
    }
    return picture;
  }

 private:
  void Check(int isDone) const {
    if (!isDone) throw std::runtime_error(image.message);
  }

  png_image image{};
};

class Jpeg {
 public:
  explicit Jpeg(const std::string& file) : file(file) {
    int subsampling = 0, colors = 0;
    Check(tjDecompressHeader3(reader.get(), Start(file), file.size(), &size.x, &size.y, &subsampling, &colors));
  }

  glm::ivec2 Size() const { return size; }
  Pixels Unpack() const {
    Pixels picture = Empty(size);
    auto* const to = reinterpret_cast<unsigned char*>(picture.pixels.data());
    Check(tjDecompress2(reader.get(), Start(file), file.size(), to, size.x, 0, size.y, TJPF_RGBA, TJFLAG_LIMITSCANS));
    return picture;
  }

 private:
  // One that breaks off is shown as far as it goes.
  void Check(int result) const {
    if (result == 0 || tjGetErrorCode(reader.get()) == TJERR_WARNING) return;
    throw std::runtime_error(tjGetErrorStr2(reader.get()));
  }

  const std::string& file;
  std::unique_ptr<void, int (*)(tjhandle)> reader{tjInitDecompress(), &tjDestroy};
  glm::ivec2 size{0};
};

}  // namespace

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

// The library writes past its memory when sizes or gradients run out of what a float can hold. Letters before a number
// belong to a name or colour, unless they draw a path.
static double LargestNumber(std::string_view file) {
  static constexpr std::string_view pathLetters = "MmLlHhVvCcSsQqTtAaZz", inNumbers = "+-.0123456789";
  const auto is = [&](size_t at, std::string_view letters) {
    return at < file.size() && letters.find(file[at]) != letters.npos;
  };
  const auto isInName = [&](size_t at) {
    return at < file.size() && (std::isalnum(static_cast<unsigned char>(file[at])) || is(at, "#_-"));
  };
  double largest = 0;
  for (size_t at = 0; at < file.size();) {
    if (is(at, inNumbers)) {
      double number = 0;
      const auto [end, error] = std::from_chars(&file[at], file.data() + file.size(), number);
      if (error == std::errc::result_out_of_range) return std::numeric_limits<double>::infinity();
      largest = std::max(largest, std::abs(number));
      at = std::max(at + 1, static_cast<size_t>(end - file.data()));
    } else if (is(at, pathLetters) && is(at + 1, inNumbers)) {
      ++at;
    } else {
      do ++at;
      while (isInName(at - 1) && isInName(at));
    }
  }
  return largest;
}

// The library cuts a line into its dashes one by one, however many there are.
static bool HasEndlessDashes(std::string_view file, double longestLine) {
  static constexpr std::string_view name = "stroke-dasharray";
  static constexpr double most = 10'000;
  for (size_t at = file.find(name); at != file.npos; at = file.find(name, at + 1)) {
    const size_t begin = std::min(file.find_first_not_of("=:\"' ", at + name.size()), file.size());
    const double dash = LargestNumber(file.substr(begin, file.find_first_of("\"';", begin) - begin));
    if (dash > 0 && longestLine > most * dash) return true;
  }
  return false;
}

// The library is told the format. Left to guess, it takes many more.
static Pixels Draw(const std::string& file) {
  const auto free = [](SDL_Surface* surface) { SDL_FreeSurface(surface); };
  using Surface = std::unique_ptr<SDL_Surface, decltype(free)>;
  SDL_RWops* bytes = SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()));
  Surface surface(IMG_LoadSVG_RW(bytes));
  SDL_RWclose(bytes);
  if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32) {
    surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
  }
  if (!surface) throw std::runtime_error(SDL_GetError());

  Pixels picture{{surface->w, surface->h}, std::vector<Pixel>(static_cast<size_t>(surface->w) * surface->h)};
  Pixel* to = picture.pixels.data();
  for (int y = 0; y < surface->h; ++y) {
    const auto* row =
        static_cast<const std::uint8_t*>(surface->pixels) + static_cast<std::ptrdiff_t>(y) * surface->pitch;
    for (const std::uint8_t* part = row; part < row + surface->w * 4; part += 4) {
      const auto carry = [&](int color) { return static_cast<std::uint8_t>((color * part[3] + 127) / 255); };
      *to++ = Pixel(carry(part[0]), carry(part[1]), carry(part[2]), part[3]);
    }
  }
  return picture;
}

// Gradients may give their places in shares of what they fill. SDL_image takes only percentages for that.
static std::string WithPercentages(const std::string& file) {
  std::string changed;
  size_t done = 0;
  for (size_t begin; (begin = file.find("Gradient ", done)) != file.npos;) {
    std::string tag = file.substr(begin, file.find('>', begin) - begin);
    changed.append(file, done, begin - done);
    done = begin + tag.size();
    for (const std::string_view name : {" x1=\"", " y1=\"", " x2=\"", " y2=\"", " cx=\"", " cy=\"", " r=\""}) {
      const size_t value = tag.find(name);
      if (value == tag.npos || tag.find("userSpaceOnUse") != tag.npos) continue;
      const size_t end = tag.find('"', value + name.size());
      if (end != tag.npos && tag[end - 1] != '%') tag.insert(end, "e2%");
    }
    changed += tag;
  }
  return changed.append(file, done);
}

// Colours may say how opaque they are: fill="#00000055" is a soft shadow. SDL_image takes that for black, and reads an
// attribute of its own instead.
static std::string WithOpacities(const std::string& file) {
  static constexpr size_t opaqueDigits = 6, digits = 8;
  std::string changed;
  size_t done = 0;
  for (size_t begin; (begin = file.find("=\"#", done)) != file.npos;) {
    const size_t color = begin + 3, end = std::min(file.find('"', color), file.size());
    const size_t name = file.find_last_of(" \t\n\r", begin) + 1;
    int opacity = 0;
    const char* const last = file.data() + end;
    const bool isGiven =
        end - color == digits && std::from_chars(last - digits + opaqueDigits, last, opacity, 16).ptr == last;
    changed.append(file, done, (isGiven ? color + opaqueDigits : end) - done);
    done = end;
    if (!isGiven) continue;
    const std::string_view part = std::string_view(file).substr(name, begin - name);
    changed += fmt::format(R"(" {}-opacity="{:.3f})", part == "stop-color" ? "stop" : part, opacity / 255.0);
  }
  return changed.append(file, done);
}

// Has an SVG fill just so many pixels. Of several attributes of one name the last counts.
static std::string Resized(std::string file, glm::vec2 size, glm::ivec2 pixels) {
  const size_t end = file.find('>', file.find("<svg"));
  const bool hasBox = file.substr(0, end).find(" viewBox=") != file.npos;
  const std::string box = hasBox ? "" : fmt::format(R"( viewBox="0 0 {} {}")", size.x, size.y);
  return file.insert(end,
                     fmt::format(R"({} width="{}" height="{}" preserveAspectRatio="none")", box, pixels.x, pixels.y));
}

static Pixel Share(Pixel pixel, int share) {
  const auto part = [&](int value) { return static_cast<std::uint8_t>((value * share + 127) / 255); };
  return Pixel(part(pixel.r), part(pixel.g), part(pixel.b), part(pixel.a));
}

static void Lay(Pixels& below, const Pixels& above) {
  for (size_t i = 0; i < std::min(below.pixels.size(), above.pixels.size()); ++i) {
    const Pixel over = above.pixels[i], under = Share(below.pixels[i], 255 - over.a);
    const auto sum = [&](std::uint8_t Pixel::*part) { return static_cast<std::uint8_t>(over.*part + under.*part); };
    below.pixels[i] = Pixel(sum(&Pixel::r), sum(&Pixel::g), sum(&Pixel::b), sum(&Pixel::a));
  }
}

static void Cut(Pixels& picture, const Pixels& shape) {
  for (size_t i = 0; i < std::min(picture.pixels.size(), shape.pixels.size()); ++i) {
    picture.pixels[i] = Share(picture.pixels[i], shape.pixels[i].a);
  }
}

// Each pixel becomes the mean of four, until there are no more than asked for.
static Pixels Halved(Pixels picture, glm::ivec2 size) {
  while (picture.size.x > size.x) {
    Pixels half{picture.size / 2, {}};
    half.pixels.reserve(static_cast<size_t>(half.size.x) * half.size.y);
    for (int y = 0; y < half.size.y; ++y) {
      for (int x = 0; x < half.size.x; ++x) {
        const Pixel* upper = &picture.pixels[static_cast<size_t>(2 * y) * picture.size.x + 2 * x];
        const Pixel* lower = upper + picture.size.x;
        const auto mean = [&](std::uint8_t Pixel::*part) {
          return static_cast<std::uint8_t>((upper[0].*part + upper[1].*part + lower[0].*part + lower[1].*part + 2) / 4);
        };
        half.pixels.emplace_back(mean(&Pixel::r), mean(&Pixel::g), mean(&Pixel::b), mean(&Pixel::a));
      }
    }
    picture = std::move(half);
  }
  return picture;
}

// Of a picture that gets a rim and then fits into a texture.
static int LargestSide() { return Texture::largestSide - 2; }

PictureFile::PictureFile(std::string file) : bytes(std::move(file)) {
  if (IsPng(bytes)) {
    size = Png(bytes).Size();
  } else if (bytes.starts_with("\xFF\xD8")) {
    size = Jpeg(bytes).Size();
  } else {
    isVector = true;
    size = SizeOfSvg(bytes);
    const double largest = LargestNumber(bytes);
    if (largest > 1e6) throw std::runtime_error("an SVG with numbers beyond a million");
    if (HasEndlessDashes(bytes, largest)) throw std::runtime_error("an SVG with dashes too short for its lines");
    bytes = WithOpacities(WithPercentages(bytes));
  }
  static constexpr float mostPixels = 4096 * 4096;  // 64 MB
  const bool hasSize = size.x > 0 && size.y > 0 && size.x * size.y <= mostPixels;
  if (!hasSize || std::max(PixelsFor(size).x, PixelsFor(size).y) > LargestSide()) {
    throw std::runtime_error(fmt::format("{} x {} pixels cannot be drawn", size.x, size.y));
  }
}

glm::ivec2 PictureFile::PixelsFor(glm::vec2 drawnSize) const {
  static constexpr float largestVector = 4096;  // what is drawn larger is hardly seen as a whole
  const int largest = LargestSide();
  if (isVector) return glm::round(glm::clamp(drawnSize, 1.0f, std::min(largestVector, static_cast<float>(largest))));
  glm::ivec2 pixels(size);
  while (std::max(pixels.x, pixels.y) > largest && std::min(pixels.x, pixels.y) > 1) pixels /= 2;
  while (glm::all(glm::greaterThanEqual(glm::vec2(pixels / 2), glm::max(drawnSize, 1.0f)))) pixels /= 2;
  return pixels;
}

PictureFile::Pixels PictureFile::Load(glm::ivec2 pixels) const {
  if (!isVector) return Halved(IsPng(bytes) ? Png(bytes).Unpack() : Jpeg(bytes).Unpack(), pixels);
  const auto draw = [&](const std::string& svg) { return Draw(Resized(svg, size, pixels)); };
  std::optional<Pixels> picture;
  for (const SvgLayer& layer : SvgLayers(bytes)) {
    Pixels drawn = draw(layer.svg);
    if (!layer.shape.empty()) Cut(drawn, draw(layer.shape));
    picture ? Lay(*picture, drawn) : void(picture = std::move(drawn));
  }
  return *std::move(picture);
}

}  // namespace Engine
