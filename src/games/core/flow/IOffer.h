#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// Something that the player may decide on in a game: a present, a wheel, a prize to take or leave. He may think about
// it for as long as he likes. Whoever plays by himself, in a test for example, touches what it names, and so comes home
// from every game.
class IOffer {
 public:
  virtual ~IOffer() = default;

  virtual bool WaitsForThePlayer() const = 0;
  // What he touches to take it: the object that it stands on, unless it says otherwise. Nullptr where there is nothing
  // to touch now.
  virtual SceneObject* WhatToTouch() const;

  // All that wait for him now.
  static std::vector<IOffer*> AllWaiting();
};

}  // namespace Games::Shared
