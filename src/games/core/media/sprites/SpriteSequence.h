#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// A flip-book: pictures that are shown one after another. Players find it by its name.
class SpriteSequence : public Component {
 public:
  void Describe(Fields& fields) override;

  int Count() const { return static_cast<int>(sprites.size()); }
  float Duration() const;  // in seconds, once through
  // The place of a frame in the list, which goes on in rounds: -1 is the last one.
  int Wrap(int frame) const;
  const Ref<Sprite>& operator[](int frame) const { return sprites[Wrap(frame)]; }

  std::string sequenceName;
  bool loop = false;
  float frameRate = 24;          // below 0 it runs backwards
  bool endOnFirstFrame = false;  // instead of the last
  std::vector<Ref<Sprite>> sprites;
};

}  // namespace Games::Shared
