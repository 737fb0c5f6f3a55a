/*
 * Keeps actions until the game has loaded or has control, and tells whether an object belongs to
 * the first scene. Both kinds of action wait in one permanent object, which checks the state anew
 * at each registration and at each layer event. Unloading empties both lists.
 */
#include "GameLoadUtility.h"

#include "games/core/flow/GameController.h"
#include "integration/games/IGameLayer.h"

namespace Games::Shared::GameLoadUtility {

using Integration::IGameLayer;

namespace {

class WaitingActions : public Object {
 public:
  static WaitingActions& Instance() {
    if (!instance) instance = &World::Instance().MakePermanent<WaitingActions>();
    return *instance;
  }

  void Run() {
    // The actions are taken out of the event, so the next Run doesn't call them again. Until the
    // state is reached they stay where they are.
    if (GameLoaded()) OnGameLoaded.Take()();
    if (GameHasControl()) OnGameTakesControl.Take()();
  }

  Event<> OnGameLoaded;
  Event<> OnGameTakesControl;

 protected:
  void OnCreated() override {
    const auto layer = IGameLayer::Instance();
    layer->FinishedLoading.Add(this, &WaitingActions::GameFinishedLoading);
    layer->GameReceivedControl.Add(this, &WaitingActions::GameReceivedControl);
    layer->FinishedUnloading.Add(this, &WaitingActions::GameFinishedUnloading);
  }

 private:
  void GameFinishedLoading(const std::string& game) { Run(); }
  void GameReceivedControl(const std::string& game, bool firstControlled) { Run(); }
  void GameFinishedUnloading(const std::string& game) {
    OnGameLoaded = {};
    OnGameTakesControl = {};
  }

  static inline Ref<WaitingActions> instance;
};

}  // namespace

bool GameLoaded() { return IGameLayer::Instance()->HasFinishedLoading(); }
bool GameHasControl() { return IGameLayer::Instance()->GameHasControl(); }

bool IsInFirstScene(const SceneObject& object) {
  const auto game = GameController::Instance();
  // Without a controller or its scene the loop below doesn't run, and the answer is true.
  const auto first = game ? game->loadedScenesManager->GameControllerScene().As<Component>() : nullptr;
  const SceneObject* above = &object;
  while (first && above && above != &first->Owner()) above = above->Parent();
  return above;
}

void RunAfterGameLoaded(const Event<>& action) {
  WaitingActions::Instance().OnGameLoaded.Add(action);
  // Run comes after Add, so an action registered when the game has already loaded is called at
  // once instead of waiting for an event that has passed.
  WaitingActions::Instance().Run();
}

void RunAfterGameReceivesControl(const Event<>& action) {
  WaitingActions::Instance().OnGameTakesControl.Add(action);
  WaitingActions::Instance().Run();
}

}  // namespace Games::Shared::GameLoadUtility
