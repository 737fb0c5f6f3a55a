#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// Hears that the player wants to see the end of what is being shown, wherever he says so: with the spin button, with a
// button of the game, with a tap. Who listens initializes it, enables it when it counts, and cleans it up afterwards.
class ISlamInputDetector {
 public:
  virtual ~ISlamInputDetector() = default;

  virtual void Initialize() = 0;
  // Gives back what it has taken.
  virtual void Cleanup() = 0;
  virtual void Enable(bool enable) = 0;

  Event<> SlamInputReceived;
};

// Marks an object that lies over such an area. A tap on it is meant for it alone.
class ISlamInputBlocker {
 public:
  virtual ~ISlamInputBlocker() = default;
};

}  // namespace Games::Shared
