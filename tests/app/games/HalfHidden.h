#pragma once

#include <fmt/format.h>

#include <set>

#include "engine/Engine.h"
#include "engine/drawing/Picture.h"
#include "games/bonuses/jackpotmarks/JackpotMark.h"
#include "games/bonuses/overlays/Overlay.h"
#include "games/bonuses/overlays/progressive/FishingOverlaySymbol.h"
#include "games/core/reels/IReel.h"
#include "games/core/reels/symbols/Symbol.h"

// Looks at reels that rest, and notes the symbols that stick out behind something that lies on them. That either hides
// them, with a tile in the colour of the reel, or is a badge that leaves most of them in view.
class HalfHidden {
 public:
  explicit HalfHidden(const SceneObject& game) : game(game) {}

  void Look() {
    std::vector<Pair> pairs = NewPairs();
    if (pairs.empty()) return;
    const Picture all = Picture::OfScreen();
    for (const Pair& pair : pairs) pair.Place(true, false);
    const Picture withoutSymbols = Picture::OfScreen();
    for (const Pair& pair : pairs) pair.Place(false, false);
    const Picture withoutBoth = Picture::OfScreen();
    for (const Pair& pair : pairs) pair.Place(false, true);
    const Picture withoutCovers = Picture::OfScreen();
    for (const Pair& pair : pairs) pair.Restore();
    for (const Pair& pair : pairs) {
      const Rect place = PlaceOf(*pair.symbol);
      const int whole = Differences(withoutCovers, withoutBoth, place), seen = Differences(all, withoutSymbols, place);
      const int share = whole > 300 ? seen * 100 / whole : 0;
      if (share > 8 && share < 30) {
        found += fmt::format("{} % of {} stick out behind {}\n", share, pair.symbol->name, pair.cover->name);
      }
    }
  }
  // Since the last time.
  std::string Take() { return std::exchange(found, ""); }

 private:
  struct Pair {
    Pair(SceneObject& symbol, SceneObject& cover) : symbol(&symbol), cover(&cover) {}

    // What isn't shown lies far away. The cover may be a part of the symbol.
    void Place(bool showsCover, bool showsSymbol) const {
      static constexpr glm::vec3 away(5000, 0, 0);
      symbol->localPosition = symbolAt + (showsSymbol ? glm::vec3(0) : away);
      cover->SetWorldPosition(coverInWorld + (showsCover ? glm::vec3(0) : away));
    }
    void Restore() const {
      symbol->localPosition = symbolAt;
      cover->localPosition = coverAt;
    }

    SceneObject *symbol, *cover;
    glm::vec3 symbolAt = symbol->localPosition, coverAt = cover->localPosition, coverInWorld = cover->WorldPosition();
  };

  std::vector<SceneObject*> Covers() const {
    std::vector<SceneObject*> covers;
    for (const auto* each : game.AllBelow<Games::Shared::Overlay>()) covers.push_back(&each->Owner());
    for (const auto* each : game.AllBelow<Games::Shared::JackpotMark>()) covers.push_back(&each->Owner());
    for (const auto* each : game.AllBelow<Games::Shared::FishingOverlaySymbol>()) {
      if (each->Displaying()) covers.push_back(&each->Owner());
    }
    return covers;
  }
  // One of each kind is enough.
  std::vector<Pair> NewPairs() {
    std::vector<Pair> pairs;
    const std::vector<SceneObject*> covers = Covers();
    if (covers.empty()) return pairs;
    for (const auto* reel : game.AllBelow<Games::Shared::IReel>()) {
      for (const auto& symbol : reel->DisplayingSymbols()) {
        const glm::vec3 middle = symbol->Owner().WorldPosition();
        for (SceneObject* cover : covers) {
          const glm::vec3 apart = glm::abs(cover->WorldPosition() - middle);
          if (apart.x > 70 || apart.y > 60 || !known.emplace(symbol->symbolName, cover->name).second) continue;
          pairs.emplace_back(symbol->Owner(), *cover);
          break;
        }
      }
    }
    return pairs;
  }

  // On the screen, counted from its upper left corner as pictures are.
  static Rect PlaceOf(const SceneObject& symbol) {
    const auto corner = [&](glm::vec3 from) {
      const glm::vec3 point = Camera::Main()->WorldToScreen(symbol.ToWorld(from));
      return glm::vec2(point.x, Screen::Size().y - point.y);
    };
    return {corner({-84, 74, 0}), corner({84, -74, 0})};
  }
  static int Differences(const Picture& one, const Picture& other, const Rect& place) {
    int count = 0;
    const glm::ivec2 from = glm::max(glm::ivec2(place.min), glm::ivec2(0)),
                     to = glm::min(glm::ivec2(place.max), one.Size());
    for (int y = from.y; y < to.y; ++y) {
      for (int x = from.x; x < to.x; ++x) {
        const Pixel a = one.At({x, y}), b = other.At({x, y});
        count += std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b) > 60;
      }
    }
    return count;
  }

  const SceneObject& game;
  std::set<std::pair<std::string, std::string>> known;  // which symbols beneath what
  std::string found;
};
