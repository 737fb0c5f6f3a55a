#include "DrawingSettings.h"

#include <algorithm>

#include "engine/assets/Bundle.h"

namespace Engine {

static const RegisteredData<DrawingSettings> registeredDrawingSettings;

void DrawingSettings::Describe(Fields& fields) { fields(NAMED(sortingLayers, referenceSize, qualityLevels, font)); }

const DrawingSettings& DrawingSettings::Current() {
  static const DrawingSettings plain;
  static Ref<DrawingSettings> current;
  if (!current) {
    if (const Bundle* settings = Bundle::Loaded("settings")) current = settings->Get<DrawingSettings>("Drawing");
  }
  return current ? *current : plain;
}

int DrawingSettings::RankOf(const std::string& sortingLayer) const {
  if (sortingLayer.empty()) return 0;
  const auto found = std::find(sortingLayers.begin(), sortingLayers.end(), sortingLayer);
  return static_cast<int>(found - sortingLayers.begin()) + 1;
}

float Quality::Particles() {
  const auto& levels = DrawingSettings::Current().qualityLevels;
  return level >= 0 && level < static_cast<int>(levels.size()) ? levels[level].particles : 1;
}

}  // namespace Engine
