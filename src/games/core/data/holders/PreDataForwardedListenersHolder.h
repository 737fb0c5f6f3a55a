#pragma once

#include "engine/Engine.h"
#include "games/core/data/IDataForwardedListener.h"

namespace Games::Shared {

// Whom a manager tells of a reply before it forwards it: everything on the listed objects that listens.
class PreDataForwardedListenersHolder : public Component {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<IPreDataForwardedListener>> Listeners() const;

  std::vector<Ref<SceneObject>> listeners;
};

}  // namespace Games::Shared
