#pragma once

#include "engine/Engine.h"
#include "integration/casino/ProgressivePanelType.h"

namespace Vorq::Casino {

// The emblem of the jackpot that is played for: one of the casino's, or that of the open game.
class ProgressiveIcon final : public Component {
 public:
  void Describe(Fields& fields) override;

  void UpdateProgressiveIcon(Integration::ProgressivePanelType type, const std::string& casinoTriggeredProgressiveId);
  // Where animations aim that fly to it.
  SceneObject& CurrentIconTransform() const { return currentIcon ? *currentIcon : Owner(); }

 private:
  Ref<SceneObject> IconOf(const std::string& id) const;

  std::vector<std::string> gameIds, casinoIds;
  std::vector<Ref<SceneObject>> gameIcons, casinoIcons;  // in the order of their ids
  Ref<SceneObject> currentIcon;
};

}  // namespace Vorq::Casino
