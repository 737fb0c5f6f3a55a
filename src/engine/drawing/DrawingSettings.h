#pragma once

#include <glm/vec2.hpp>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/text/Font.h"

namespace Engine {

// How much a device is asked to draw.
struct QualityLevel {
  std::string name;
  float particles = 1;  // how many of them are thrown out, as a share
  void Describe(Fields& fields) { fields(NAMED(name, particles)); }
};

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
  std::vector<QualityLevel> qualityLevels;
  // Of texts that name none.
  Ref<Font> font;

  int RankOf(const std::string& sortingLayer) const;
};

// The level at which everything is drawn now, by its place in the settings. To begin with nothing is left out.
class Quality {
 public:
  static int Level() { return level; }
  static void SetLevel(int value) { level = value; }
  static float Particles();

 private:
  static inline int level = -1;
};

}  // namespace Engine
