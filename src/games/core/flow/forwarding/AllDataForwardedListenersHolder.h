#pragma once

#include "engine/Engine.h"
#include "games/core/data/IDataForwardedListener.h"

namespace Games::Shared {

// Whom a manager tells of a reply once all of it has been forwarded: everything on the listed objects that listens. The
// scene's own controller comes last, when the reels and all others know what to do.
class AllDataForwardedListenersHolder : public Component {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<IAllDataForwardedListener>> Listeners() const;  // without the scene's controller
  Ref<IAllDataForwardedListener> SceneController() const;

  std::vector<Ref<SceneObject>> listeners;
  Ref<IAllDataForwardedListener> sceneController;  // when none of the listeners is one
};

}  // namespace Games::Shared
