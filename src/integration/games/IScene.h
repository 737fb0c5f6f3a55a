#pragma once

#include "engine/Engine.h"

namespace Integration {

// One of the scenes that a game consists of.
class IScene {
 public:
  virtual ~IScene() = default;

  virtual std::string SceneName() const = 0;
  virtual void ShowScene() = 0;
  virtual void HideScene() = 0;
};

}  // namespace Integration
