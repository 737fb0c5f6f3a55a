#pragma once

#include <glm/vec2.hpp>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/text/Font.h"

namespace Engine {

// What the whole project agrees on. Content has it as "Drawing" in the bundle "settings".
class DrawingSettings final : public DataAsset {
 public:
  void Describe(Fields& fields) override;
  // Those of the content, or plain ones where it has none.
  static const DrawingSettings& Current();

  // From the farthest to the nearest. What names no layer lies behind them all, an unknown one in front.
  std::vector<std::string> sortingLayers;
  // The screen that layouts are made for.
  glm::vec2 referenceSize{1334, 750};
  // Of texts that name none.
  Ref<Font> font;

  int RankOf(const std::string& sortingLayer) const;
};

}  // namespace Engine
