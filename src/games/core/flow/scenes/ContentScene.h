#pragma once

#include "IGameScene.h"
#include "SceneBase.h"
#include "games/core/data/IDataForwardedListener.h"

namespace Games::Shared {

// A scene that only shows something: a background, a panel.
class ContentScene : public SceneBase {};

// One that is not ready before the machine has been described.
class ContentSceneWithData : public ContentScene,
                             public virtual IServerInitializedScene,
                             public virtual IAllDataForwardedListener {
 public:
  void AllDataForwarded(const std::string& command) override;
};

}  // namespace Games::Shared
