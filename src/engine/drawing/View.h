#pragma once

#include <cstdint>
#include <glm/mat3x2.hpp>
#include <vector>

#include "Drawable.h"

namespace Engine {

class DrawList;
class SceneObject;

// All that a camera sees, in the order in which it is drawn: the last lies in front. What the player touches is found
// in it as well.
class View {
 public:
  struct Thing {
    const Drawable* drawable;
    glm::mat3x2 toScreen;  // from its object's space to pixels, counted from the lower left corner
    Rect clip;
    const SpriteMask* mask;

    glm::vec2 ToScreen(glm::vec2 point) const { return toScreen * glm::vec3(point, 1); }
    glm::vec2 ToLocal(glm::vec2 screenPoint) const;
    // What an area covers on the screen.
    Rect ToScreen(const Rect& area) const;
  };

  explicit View(const Camera& camera);
  size_t Size() const { return places.size(); }
  const Thing& operator[](size_t index) const { return things[places[index].thing]; }

  void Draw(DrawList& list) const;
  // What all cameras see together.
  static void DrawAll(DrawList& list);

 private:
  struct Place {
    std::uint64_t key;  // layer, order and nearness in one number
    std::uint32_t sequence;
    std::uint32_t thing;
  };

  void Visit(const SceneObject& object, const Scope& above);
  void Show(const SceneObject& object, const Scope& scope);
  void Unite(size_t first, const DrawOrder& order);
  void Draw(DrawList& list, size_t first, size_t end) const;

  const Camera& camera;

  std::vector<Thing> things;
  std::vector<Place> places;
};

}  // namespace Engine
