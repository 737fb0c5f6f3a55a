#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// Hears of a reply before anything of it has been forwarded, for instance to forget the last spin's values.
class IPreDataForwardedListener {
 public:
  virtual ~IPreDataForwardedListener() = default;
  virtual void PreDataForwarded(const std::string& command) = 0;
};

// Hears of a reply when every forwarder of the game has had its part of it: the time to act on several values at once.
class IAllDataForwardedListener {
 public:
  virtual ~IAllDataForwardedListener() = default;
  virtual void AllDataForwarded(const std::string& command) = 0;
};

// Scenes list the objects that listen; everything on them does.
template <class Listener>
std::vector<Ref<Listener>> ListenersOn(const std::vector<Ref<SceneObject>>& objects) {
  std::vector<Ref<Listener>> found;
  for (const Ref<SceneObject>& object : objects) {
    if (!object) continue;
    for (const auto& component : object->Components()) {
      if (const auto listener = dynamic_cast<Listener*>(component.get())) found.push_back(listener);
    }
  }
  return found;
}

}  // namespace Games::Shared
