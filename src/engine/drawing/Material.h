#pragma once

#include "engine/assets/Asset.h"
#include "engine/math/Color.h"

namespace Engine {

// How the surface of a thing looks, apart from its picture: gold, glowing, faded.
//
//   Glowing.data.json: { "Engine.Material": { "color": "#FFD700", "shines": true } }
class Material final : public DataAsset {
 public:
  void Describe(Fields& fields) override { fields(NAMED(color, shines)); }

  Color color;          // tints what is drawn
  bool shines = false;  // adds light to what lies behind, instead of covering it
};

}  // namespace Engine
