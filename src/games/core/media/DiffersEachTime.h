#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// Says of a part of a scene that it looks different each time, with all that is below it, such as chips that make way
// for one win after another. In the game it does nothing: tests play everything several times, with and without
// detours, and expect that the player sees the same in the end, but not of such a part.
class DiffersEachTime final : public Component {
 public:
  // Who can say when it differs is still tested at all other times.
  enum class When {
    Always,
    AfterOtherSpins,  // a tally tells of those before
    ComingBack,       // from the rules, or the next day: the suns have gone to sleep meanwhile
    OfferedOnce       // whoever closes the app there has what he was to pick, and isn't asked again
  };

  void Describe(Fields& fields) override { fields(NAMED(when)); }

  When when = When::Always;
};

}  // namespace Games::Shared
