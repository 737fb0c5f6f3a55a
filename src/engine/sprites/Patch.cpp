#include <algorithm>
#include <map>

#include "Texture.h"
#include "engine/routines/Clock.h"

namespace Engine {

// Small pictures share pages. They stand on shelves, the way books do: each shelf is as high as its first one. Where
// neighbours have gone there is one large gap, and empty shelves that lie side by side are one. So a page that
// something holds for good, such as a letter, is filled again and again.
class Page {
 public:
  static constexpr int side = 2048;

  struct Place {
    glm::ivec2 corner, extent;
  };

  // Room that nobody has used in this frame. A new shelf is begun only when there is none on the others.
  bool Find(glm::ivec2 extent, Place& found) { return Find(extent, found, false) || Find(extent, found, true); }

  void Free(const Place& place) {
    const auto shelf = shelves.find(place.corner.y);
    std::vector<Gap>& gaps = shelf->second.gaps;
    const auto right = std::ranges::lower_bound(gaps, place.corner.x, {}, &Gap::left);
    const auto gap = gaps.insert(right, Gap{place.corner.x, place.extent.x, Clock::Frame()});
    if (gap + 1 != gaps.end() && gap->left + gap->width == (gap + 1)->left) Join(gaps, gap);
    if (gap != gaps.begin() && (gap - 1)->left + (gap - 1)->width == gap->left) Join(gaps, gap - 1);
    if (!shelf->second.IsEmpty()) return;
    if (const auto next = std::next(shelf); next != shelves.end() && next->second.IsEmpty()) Join(shelf, next);
    if (shelf != shelves.begin() && std::prev(shelf)->second.IsEmpty()) Join(std::prev(shelf), shelf);
  }

  const std::shared_ptr<Texture> texture = std::make_shared<Texture>(glm::ivec2(side));

 private:
  struct Gap {
    int left, width;
    long since;  // the last frame in which something of it was used
  };
  struct Shelf {
    int height;
    std::vector<Gap> gaps;  // from the left

    bool IsEmpty() const { return !gaps.empty() && gaps[0].width == side; }
  };
  using Shelves = std::map<int, Shelf>;  // by their bottoms

  bool Find(glm::ivec2 extent, Place& found, bool onEmptyShelf) {
    for (auto& [bottom, shelf] : shelves) {
      const int highest = onEmptyShelf ? side : extent.y * 5 / 4 + 4;
      if (shelf.IsEmpty() != onEmptyShelf || shelf.height < extent.y || shelf.height > highest) continue;
      const auto fits = [&](const Gap& gap) { return gap.width >= extent.x && gap.since < Clock::Frame(); };
      const auto gap = std::ranges::find_if(shelf.gaps, fits);
      if (gap == shelf.gaps.end()) continue;
      if (onEmptyShelf && shelf.height > extent.y) {
        shelves[bottom + extent.y] = {shelf.height - extent.y, shelf.gaps};
        shelf.height = extent.y;
      }
      found = {{gap->left, bottom}, {extent.x, shelf.height}};
      gap->left += extent.x;
      gap->width -= extent.x;
      if (gap->width == 0) shelf.gaps.erase(gap);
      return true;
    }
    return false;
  }

  static void Join(std::vector<Gap>& gaps, std::vector<Gap>::iterator gap) {
    gap->width += (gap + 1)->width;
    gap->since = std::max(gap->since, (gap + 1)->since);
    gaps.erase(gap + 1);
  }
  void Join(Shelves::iterator lower, Shelves::iterator upper) {
    long& since = lower->second.gaps[0].since;
    since = std::max(since, upper->second.gaps[0].since);
    lower->second.height += upper->second.height;
    shelves.erase(upper);
  }

  Shelves shelves = {{0, {side, {{0, side, -1}}}}};
};

static std::vector<std::weak_ptr<Page>> pages;

static std::shared_ptr<const Patch> PatchIn(std::shared_ptr<const Texture> texture, glm::ivec2 corner,
                                            glm::ivec2 size) {
  const glm::vec2 whole = texture->Size();
  const glm::vec2 min(corner), max(corner + size);
  return std::make_shared<Patch>(std::move(texture),
                                 Rect{glm::vec2(min.x, max.y) / whole, glm::vec2(max.x, min.y) / whole});
}

bool Patch::IsAlone(glm::ivec2 size) { return std::max(size.x, size.y) > Page::side / 2; }

std::shared_ptr<const Patch> Patch::Make(glm::ivec2 size, const Pixel* pixels) {
  const glm::ivec2 extent = size + 2;
  if (IsAlone(size)) {
    const auto own = std::make_shared<Texture>(extent);
    own->Write({{0, 0}, extent}, pixels);
    return PatchIn(own, {1, 1}, size);
  }
  std::erase_if(pages, [](const auto& page) { return page.expired(); });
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
  page->texture->Write({place.corner, extent}, pixels);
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
