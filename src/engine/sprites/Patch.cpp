#include <algorithm>

#include "Texture.h"
#include "engine/routines/Clock.h"

namespace Engine {

// Small pictures share pages. They stand on shelves, the way books do: each shelf is as high as its first one.
class Page {
 public:
  static constexpr int side = 2048;

  struct Place {
    glm::ivec2 corner, extent;
    long freeSince;
  };

  // A place that nobody has used in this frame, or a new one on a shelf.
  bool Find(glm::ivec2 extent, Place& found) {
    const auto fits = [&](const Place& place) {
      return place.freeSince < Clock::Frame() && place.extent.x >= extent.x && place.extent.y >= extent.y &&
             place.extent.x * place.extent.y <= extent.x * extent.y * 3 / 2;
    };
    const auto old = std::find_if(freed.begin(), freed.end(), fits);
    if (old != freed.end()) {
      found = *old;
      freed.erase(old);
      return true;
    }
    return FindOnShelf(extent, found);
  }
  void Free(Place place) {
    place.freeSince = Clock::Frame();
    freed.push_back(place);
  }

  const std::shared_ptr<Texture> texture = std::make_shared<Texture>(glm::ivec2(side));

 private:
  struct Shelf {
    int bottom, height, used;
  };

  bool FindOnShelf(glm::ivec2 extent, Place& found) {
    const auto fits = [&](const Shelf& shelf) {
      return shelf.height >= extent.y && shelf.height <= extent.y * 5 / 4 + 4 && side - shelf.used >= extent.x;
    };
    auto shelf = std::find_if(shelves.begin(), shelves.end(), fits);
    if (shelf == shelves.end()) {
      const int bottom = shelves.empty() ? 0 : shelves.back().bottom + shelves.back().height;
      if (bottom + extent.y > side) return false;
      shelf = shelves.insert(shelf, {bottom, extent.y, 0});
    }
    found = {{shelf->used, shelf->bottom}, {extent.x, shelf->height}, 0};
    shelf->used += extent.x;
    return true;
  }

  std::vector<Shelf> shelves;
  std::vector<Place> freed;
};

static std::vector<std::weak_ptr<Page>> pages;

static std::shared_ptr<const Patch> PatchIn(std::shared_ptr<const Texture> texture, glm::ivec2 corner,
                                            glm::ivec2 size) {
  const glm::vec2 whole = texture->Size();
  const glm::vec2 min(corner), max(corner + size);
  return std::make_shared<Patch>(std::move(texture),
                                 Rect{glm::vec2(min.x, max.y) / whole, glm::vec2(max.x, min.y) / whole});
}

// Repeats the outermost pixels around a picture, so that smooth scaling takes nothing from its neighbours.
static std::vector<Pixel> WithRim(glm::ivec2 size, const Pixel* pixels) {
  std::vector<Pixel> wider;
  wider.reserve(static_cast<size_t>(size.x + 2) * (size.y + 2));
  for (int y = -1; y <= size.y; ++y) {
    const Pixel* row = pixels + static_cast<size_t>(std::clamp(y, 0, size.y - 1)) * size.x;
    wider.push_back(row[0]);
    wider.insert(wider.end(), row, row + size.x);
    wider.push_back(row[size.x - 1]);
  }
  return wider;
}

std::shared_ptr<const Patch> Patch::Make(glm::ivec2 size, const Pixel* pixels) {
  if (std::max(size.x, size.y) > Page::side / 2) {
    const auto own = std::make_shared<Texture>(size);
    own->Write({{0, 0}, size}, pixels);
    return PatchIn(own, {0, 0}, size);
  }
  std::erase_if(pages, [](const auto& page) { return page.expired(); });
  const glm::ivec2 extent = size + 2;
  std::shared_ptr<Page> page;
  Page::Place place;
  for (size_t i = 0; i < pages.size() && !page; ++i) {
    page = pages[i].lock();
    if (!page->Find(extent, place)) page = nullptr;
  }
  if (!page) {
    page = std::make_shared<Page>();
    pages.push_back(page);
    page->Find(extent, place);
  }
  page->texture->Write({place.corner, extent}, WithRim(size, pixels).data());
  const auto patch = PatchIn(page->texture, place.corner + 1, size);
  return {patch.get(), [patch, page, place](const Patch*) { page->Free(place); }};
}

const Patch& Patch::White() {
  static const Pixel pixel(255, 255, 255, 255);
  static const std::shared_ptr<const Patch> patch = Make({1, 1}, &pixel);
  static const Patch white{patch->texture, {patch->area.Center(), patch->area.Center()}};
  return white;
}

}  // namespace Engine
