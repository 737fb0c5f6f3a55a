#include "AllDataForwardedListenersHolder.h"

#include "games/core/flow/scenes/IGameScene.h"

namespace Games::Shared {

static const Registered<AllDataForwardedListenersHolder> registeredAllDataForwardedListenersHolder;

void AllDataForwardedListenersHolder::Describe(Fields& fields) { fields(NAMED(listeners, sceneController)); }

static bool IsScene(const Ref<IAllDataForwardedListener>& listener) {
  return bool(listener.As<IServerInitializedScene>());
}

std::vector<Ref<IAllDataForwardedListener>> AllDataForwardedListenersHolder::Listeners() const {
  auto all = ListenersOn<IAllDataForwardedListener>(listeners);
  const auto scene = std::find_if(all.begin(), all.end(), IsScene);
  if (scene != all.end()) all.erase(scene);
  return all;
}

Ref<IAllDataForwardedListener> AllDataForwardedListenersHolder::SceneController() const {
  const auto all = ListenersOn<IAllDataForwardedListener>(listeners);
  const auto scene = std::find_if(all.begin(), all.end(), IsScene);
  return scene != all.end() ? *scene : sceneController;
}

}  // namespace Games::Shared
