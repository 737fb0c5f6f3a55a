#pragma once

#include <map>
#include <memory>

#include "ScreenChanges.h"
#include "engine/drawing/Picture.h"

struct SDL_Renderer;
struct SDL_Texture;
struct SDL_Window;

namespace Engine {

// Paints draw lists into a window: with the graphics card or, where there is none, through a picture in memory.
class WindowPainter {
 public:
  explicit WindowPainter(SDL_Window& window);
  ~WindowPainter();

  // In pixels, which a window may have more of than points.
  glm::ivec2 Size() const;
  // What looks like the last time is not painted again.
  void Paint(const DrawList& list);
  // Shows what is new. Waits for the display where that can tell.
  void Present();
  // What was painted since the last Present.
  Picture Read() const;
  // The window may have lost its picture.
  void Forget() { changes.Forget(); }

 private:
  // A texture as the graphics card has it.
  struct Copy {
    std::weak_ptr<const Texture> original;
    size_t writes;
    std::shared_ptr<SDL_Texture> texture;
  };

  void PaintWithCard(const DrawList& list);
  void Clear(std::uint8_t opacity);
  void PaintBatches(const DrawList& list);
  std::shared_ptr<SDL_Texture> PaintMasked(const DrawList::Masked& masked);
  std::shared_ptr<SDL_Texture> NewTexture(int access, glm::ivec2 size) const;
  SDL_Texture* CopyOf(const std::shared_ptr<const Texture>& texture);

  SDL_Window& window;
  SDL_Renderer* card = nullptr;
  bool hasRefused = false;
  std::map<const Texture*, Copy> copies;
  ScreenChanges changes;
  std::vector<Rect> unshown;
  Picture picture{{1, 1}};  // without a card
};

}  // namespace Engine
