#include "WindowPainter.h"

#include <SDL.h>
#include <SDL_opengl.h>

#include <algorithm>
#include <filesystem>
#include <string>

#include "platform/Log.h"
#include "platform/device/Device.h"

namespace Engine {

// The colours carry their opacity already.
static SDL_BlendMode Covering() {
  return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                    SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

// Looking for a card that isn't there would load a driver with a compiler in it: time and 50 MB for nothing.
static bool MayHaveCard() {
#ifdef __linux__
  const auto exists = [](const char* device) { return std::filesystem::exists(device); };
  return exists("/dev/dri") || exists("/dev/nvidia0") || exists("/dev/dxg");
#else
  return true;
#endif
}

static std::string CardName() {
  const auto getString = reinterpret_cast<const GLubyte*(APIENTRY*)(GLenum)>(SDL_GL_GetProcAddress("glGetString"));
  const GLubyte* name = getString ? getString(GL_RENDERER) : nullptr;
  return name ? reinterpret_cast<const char*>(name) : "";
}

// Where there is no card, drivers may play one, slower than a Picture is painted.
static bool IsPlayed() {
  const std::string card = CardName();
  return card.find("llvmpipe") != card.npos || card.find("softpipe") != card.npos || card.find("Swift") != card.npos;
}

// In megabytes; 0 when the driver doesn't tell.
static int CardMemory() {
  static constexpr GLenum wholeMemory = 0x9047;  // in kilobytes
  const auto getInteger = reinterpret_cast<void(APIENTRY*)(GLenum, GLint*)>(SDL_GL_GetProcAddress("glGetIntegerv"));
  GLint size = 0;
  if (getInteger && SDL_GL_ExtensionSupported("GL_NVX_gpu_memory_info")) getInteger(wholeMemory, &size);
  return size / 1024;
}

WindowPainter::WindowPainter(SDL_Window& window) : window(window) {
  const bool isAskedFor = SDL_GetHint(SDL_HINT_RENDER_DRIVER);
  if (isAskedFor || MayHaveCard()) {
    card = SDL_CreateRenderer(&window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC);
  }
  if (card && ((!isAskedFor && IsPlayed()) || SDL_SetRenderDrawBlendMode(card, Covering()) != 0)) {
    SDL_DestroyRenderer(card);
    card = nullptr;
  }
  if (!card) SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
  SDL_RendererInfo info;
  if (card && SDL_GetRendererInfo(card, &info) == 0 && info.max_texture_width > 0) {
    Texture::largestSide = std::min(info.max_texture_width, info.max_texture_height);
  }
  // By these the server may choose in which size it sends pictures.
  Platform::DeviceFacts& device = Platform::Device::About();
  device.graphicsDevice = card ? CardName() : "";
  if (device.graphicsDevice.empty()) device.graphicsDevice = "Software";
  device.graphicsMemory = card ? CardMemory() : 0;
  if (device.graphicsMemory <= 0) device.graphicsMemory = device.systemMemory / 4;  // it takes from the system's
  device.largestTexture = Texture::largestSide;
}

WindowPainter::~WindowPainter() {
  copies.clear();
  if (card) SDL_DestroyRenderer(card);
}

glm::ivec2 WindowPainter::Size() const {
  glm::ivec2 size;
  if (card) {
    SDL_GetRendererOutputSize(card, &size.x, &size.y);
  } else {
    SDL_GetWindowSize(&window, &size.x, &size.y);
  }
  return glm::max(size, 1);
}

std::shared_ptr<SDL_Texture> WindowPainter::NewTexture(int access, glm::ivec2 size) const {
  return {SDL_CreateTexture(card, SDL_PIXELFORMAT_RGBA32, access, size.x, size.y),
          [](SDL_Texture* each) { SDL_DestroyTexture(each); }};
}

SDL_Texture* WindowPainter::CopyOf(const std::shared_ptr<const Texture>& texture) {
  Copy& copy = copies[texture.get()];
  const auto write = [&](const Texture::Area& area) {
    const SDL_Rect place{area.corner.x, area.corner.y, area.extent.x, area.extent.y};
    SDL_UpdateTexture(copy.texture.get(), &place, texture->At(area.corner), texture->Size().x * 4);
  };
  if (!copy.texture) {
    copy.original = texture;
    copy.texture = NewTexture(SDL_TEXTUREACCESS_STATIC, texture->Size());
    SDL_SetTextureBlendMode(copy.texture.get(), Covering());
    SDL_SetTextureScaleMode(copy.texture.get(), SDL_ScaleModeLinear);
  }
  for (size_t i = copy.writes; i < texture->Writes().size(); ++i) write(texture->Writes()[i]);
  copy.writes = texture->Writes().size();
  return copy.texture.get();
}

void WindowPainter::Paint(const DrawList& list) {
  if (!card && picture.Size() != Size()) {
    picture = Picture(Size());
    unshown.clear();
    Forget();
  }
  const std::vector<Rect> areas = changes.Find(list, Size());
  unshown.insert(unshown.end(), areas.begin(), areas.end());
  if (card && !areas.empty()) return PaintWithCard(list);
  for (const Rect& area : areas) {
    picture.Clear(area);
    picture.Paint(list, area);
  }
}

void WindowPainter::PaintWithCard(const DrawList& list) {
  std::erase_if(copies, [](const auto& each) { return each.second.original.expired(); });
  SDL_ClearError();
  Clear(255);
  PaintBatches(list);
  const std::string fault = SDL_GetError();
  if (fault.empty() || std::exchange(hasRefused, true)) return;  // it would say so again in each frame
  Platform::Log::Error("The graphics card leaves something out: " + fault);
}

void WindowPainter::Clear(std::uint8_t opacity) {
  SDL_RenderSetClipRect(card, nullptr);
  SDL_SetRenderDrawColor(card, 0, 0, 0, opacity);
  SDL_RenderClear(card);
}

void WindowPainter::PaintBatches(const DrawList& list) {
  for (const DrawList::Batch& batch : list.batches) {
    const glm::ivec2 corner(batch.clip.min), extent(batch.clip.Size());
    const SDL_Rect clip{corner.x, corner.y, extent.x, extent.y};
    const auto masked = batch.masked ? PaintMasked(*batch.masked) : nullptr;
    SDL_RenderSetClipRect(card, &clip);
    if (masked) {
      SDL_RenderCopy(card, masked.get(), nullptr, nullptr);
      continue;
    }
    const DrawList::Vertex* vertices = &list.vertices[batch.firstVertex];
    SDL_RenderGeometryRaw(card, CopyOf(batch.texture), &vertices->position.x, sizeof(DrawList::Vertex),
                          reinterpret_cast<const SDL_Color*>(&vertices->color), sizeof(DrawList::Vertex),
                          &vertices->area.x, sizeof(DrawList::Vertex), batch.vertexCount,
                          &list.indices[batch.firstIndex], batch.indexCount, sizeof(int));
  }
}

// The content, made as transparent as the mask is.
std::shared_ptr<SDL_Texture> WindowPainter::PaintMasked(const DrawList::Masked& masked) {
  static const SDL_BlendMode thinning =
      SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                 SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
  SDL_Texture* shown = SDL_GetRenderTarget(card);
  const auto paint = [&](const DrawList& list, SDL_BlendMode use) {
    const auto layer = NewTexture(SDL_TEXTUREACCESS_TARGET, Size());
    SDL_SetTextureBlendMode(layer.get(), use);
    SDL_SetRenderTarget(card, layer.get());
    Clear(0);
    PaintBatches(list);
    return layer;
  };
  const auto mask = paint(masked.mask, thinning), content = paint(masked.content, Covering());
  SDL_RenderSetClipRect(card, nullptr);
  SDL_RenderCopy(card, mask.get(), nullptr, nullptr);
  SDL_SetRenderTarget(card, shown);
  return content;
}

void WindowPainter::Present() {
  if (unshown.empty()) return;
  if (card) {
    unshown.clear();
    return SDL_RenderPresent(card);
  }
  SDL_Surface* surface = SDL_GetWindowSurface(&window);
  if (!surface) return;
  std::vector<SDL_Rect> places;
  for (const Rect& area : unshown) {
    const glm::ivec2 corner(area.min), extent = glm::min(glm::ivec2(area.max), {surface->w, surface->h}) - corner;
    if (extent.x <= 0 || extent.y <= 0) continue;
    std::uint8_t* to = static_cast<std::uint8_t*>(surface->pixels) + corner.y * surface->pitch +
                       corner.x * surface->format->BytesPerPixel;
    SDL_ConvertPixels(extent.x, extent.y, SDL_PIXELFORMAT_RGBA32, picture.Row(corner.y) + corner.x,
                      picture.Size().x * 4, surface->format->format, to, surface->pitch);
    places.push_back({corner.x, corner.y, extent.x, extent.y});
  }
  SDL_UpdateWindowSurfaceRects(&window, places.data(), static_cast<int>(places.size()));
  unshown.clear();
}

Picture WindowPainter::Read() const {
  if (!card) return picture;
  Picture read(Size());
  SDL_RenderSetClipRect(card, nullptr);
  SDL_RenderReadPixels(card, nullptr, SDL_PIXELFORMAT_RGBA32, read.Row(0), read.Size().x * 4);
  return read;
}

}  // namespace Engine
