#pragma once

namespace Games::Shared {

// Whoever listens to replies is told of them, and lists only say who is first. This one is an exception.
class IToldOnlyWhenNamed {
 public:
  virtual ~IToldOnlyWhenNamed() = default;
};

}  // namespace Games::Shared
