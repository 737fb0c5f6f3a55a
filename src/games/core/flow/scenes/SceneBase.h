#pragma once

#include "engine/Engine.h"
#include "integration/games/IScene.h"

namespace Games::Shared {

using Integration::IScene;

// Stands at the top of each scene of a game and reports it to the game layer. The scene shows and hides with its
// object. Behind the rules of the game it only stands still, and then goes on as if nothing had been.
class SceneBase : public Component, public virtual IScene {
 public:
  void Describe(Fields& fields) override;

  std::string SceneName() const override { return sceneName; }
  void ShowScene() override { Owner().SetActive(true); }
  void HideScene() override;

  std::string sceneName;  // that of the loaded scene

 protected:
  void OnStarted() override;
};

}  // namespace Games::Shared
