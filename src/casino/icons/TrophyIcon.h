#pragma once

#include "engine/ui/Image.h"

namespace Vorq::Casino {

// The trophy beside the first three of a tournament, on the image of its own object.
class TrophyIcon final : public Component {
 public:
  void Describe(Fields& fields) override;
  // From 1. There is none for the fourth.
  void SetRank(int rank);

 protected:
  void OnCreated() override { SetRank(currentRank); }

 private:
  struct Sprites {
    Ref<Sprite> First, Second, Third;
    void Describe(Fields& fields) { fields(NAMED(First, Second, Third)); }
  };
  Sprites iconSprites;
  int currentRank = 0;
};

}  // namespace Vorq::Casino
