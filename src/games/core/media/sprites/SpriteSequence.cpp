#include "SpriteSequence.h"

namespace Games::Shared {

static const Registered<SpriteSequence> registeredSpriteSequence;

void SpriteSequence::Describe(Fields& fields) {
  fields(NAMED(sequenceName, loop, frameRate, endOnFirstFrame, sprites));
}

float SpriteSequence::Duration() const {
  return frameRate == 0 ? 0 : static_cast<float>(Count()) / std::abs(frameRate);
}

int SpriteSequence::Wrap(int frame) const {
  const int within = frame % Count();
  return within < 0 ? within + Count() : within;
}

}  // namespace Games::Shared
