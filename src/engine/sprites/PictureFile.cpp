#include "PictureFile.h"

#include <fmt/format.h>
#include <png.h>
#include <turbojpeg.h>
#include <unistd.h>

#include <algorithm>
#include <fstream>
#include <glm/common.hpp>
#include <glm/vector_relational.hpp>
#include <memory>
#include <stdexcept>
#include <utility>

#include "DrawnPictures.h"
#include "Svg.h"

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
    if (Scans() > mostScans) throw std::runtime_error("the picture has too many scans");
    int subsampling = 0, colors = 0;
    Check(tjDecompressHeader3(reader.get(), Start(file), file.size(), &size.x, &size.y, &subsampling, &colors));
  }

  glm::ivec2 Size() const { return size; }
  Pixels Unpack() const {
    Pixels picture = Empty(size);
    auto* const to = reinterpret_cast<unsigned char*>(picture.pixels.data());
    Check(tjDecompress2(reader.get(), Start(file), file.size(), to, size.x, 0, size.y, TJPF_RGBA, 0));
    return picture;
  }

 private:
  // Each goes over all pixels again, even if it says next to nothing. Photographs have about ten.
  static constexpr int mostScans = 30;
  int Scans() const {
    int scans = 0;
    for (size_t at = 0; (at = file.find("\xFF\xDA", at)) != file.npos; at += 2) ++scans;
    return scans;
  }
  // One that breaks off is shown as far as it goes.
  void Check(int result) const {
    if (result == 0 || tjGetErrorCode(reader.get()) == TJERR_WARNING) return;
    throw std::runtime_error(tjGetErrorStr2(reader.get()));
  }

  const std::string& file;
  std::unique_ptr<void, int (*)(tjhandle)> reader{tjInitDecompress(), &tjDestroy};
  glm::ivec2 size{0};
};

Pixels DrawOnce(const std::string& file, glm::ivec2 size) {
  if (DrawnPictures::folder.empty()) return SvgDrawing(file).Draw(size);
  const auto path = DrawnPictures::folder / fmt::format("{:x}-{}x{}", std::hash<std::string>()(file), size.x, size.y);
  Pixels picture = Empty(size);
  const auto length = static_cast<std::streamsize>(picture.pixels.size() * sizeof(Pixel));
  if (std::ifstream(path, std::ios::binary).read(reinterpret_cast<char*>(picture.pixels.data()), length)) {
    return picture;
  }
  picture = SvgDrawing(file).Draw(size);
  // Others may draw the same just now.
  const std::filesystem::path own = fmt::format("{}.{}.{}", path.string(), getpid(), fmt::ptr(&picture));
  std::ofstream(own, std::ios::binary).write(reinterpret_cast<const char*>(picture.pixels.data()), length);
  std::error_code ignored;
  std::filesystem::rename(own, path, ignored);
  return picture;
}

// Each pixel becomes the mean of four, until there are no more than asked for.
Pixels Halved(Pixels picture, glm::ivec2 size) {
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
int LargestSide() { return Texture::largestSide - 2; }

}  // namespace

PictureFile::PictureFile(std::string file) : bytes(std::move(file)) {
  if (IsPng(bytes)) {
    size = Png(bytes).Size();
  } else if (bytes.starts_with("\xFF\xD8")) {
    size = Jpeg(bytes).Size();
  } else {
    isVector = true;
    size = SvgDrawing(bytes).Size();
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
  if (isVector) {
    return glm::round(glm::clamp(drawnSize, 1.0f, std::min(largestVector, static_cast<float>(largest))));
  }
  glm::ivec2 pixels(size);
  while (std::max(pixels.x, pixels.y) > largest && std::min(pixels.x, pixels.y) > 1) pixels /= 2;
  while (glm::all(glm::greaterThanEqual(glm::vec2(pixels / 2), glm::max(drawnSize, 1.0f)))) pixels /= 2;
  return pixels;
}

PictureFile::Pixels PictureFile::Load(glm::ivec2 pixels) const {
  if (isVector) return DrawOnce(bytes, pixels);
  return Halved(IsPng(bytes) ? Png(bytes).Unpack() : Jpeg(bytes).Unpack(), pixels);
}
}  // namespace Engine
