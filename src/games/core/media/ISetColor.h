#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// Takes on a colour, whatever it is made of: the frame around a winning symbol, a lamp.
class ISetColor {
 public:
  virtual ~ISetColor() = default;
  virtual void SetColor(Color color) = 0;
};

}  // namespace Games::Shared
