#pragma once

namespace Games::Shared {

// Something that the player may decide on in a game: a present, a wheel, a prize to take or leave. He may think about
// it for as long as he likes.
class IOffer {
 public:
  virtual ~IOffer() = default;
  virtual bool WaitsForThePlayer() const = 0;
};

}  // namespace Games::Shared
