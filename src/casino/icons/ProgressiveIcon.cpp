#include "ProgressiveIcon.h"

#include "integration/games/IGameLayer.h"

namespace Vorq::Casino {

using Integration::ProgressivePanelType;

static const Registered<ProgressiveIcon> registeredProgressiveIcon;

void ProgressiveIcon::Describe(Fields& fields) { fields(NAMED(gameIds, gameIcons, casinoIds, casinoIcons)); }

Ref<SceneObject> ProgressiveIcon::IconOf(const std::string& id) const {
  for (size_t i = 0; i < std::min(gameIds.size(), gameIcons.size()); ++i) {
    if (gameIds[i] == id) return gameIcons[i];
  }
  for (size_t i = 0; i < std::min(casinoIds.size(), casinoIcons.size()); ++i) {
    if (casinoIds[i] == id) return casinoIcons[i];
  }
  return {};
}

void ProgressiveIcon::UpdateProgressiveIcon(ProgressivePanelType type,
                                            const std::string& casinoTriggeredProgressiveId) {
  for (const auto* icons : {&gameIcons, &casinoIcons}) {
    for (const auto& icon : *icons) {
      if (icon) icon->SetActive(false);
    }
  }
  currentIcon = IconOf(type == ProgressivePanelType::Shared ? casinoTriggeredProgressiveId
                                                            : Integration::IGameLayer::Instance()->GameName());
  if (currentIcon) currentIcon->SetActive(true);
}

}  // namespace Vorq::Casino
