#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// A bonus has asked the server, and the reply has nothing where that part of it listens: it would wait forever. The log
// says where. True when the reply leads elsewhere, and the bonus has only to end. Otherwise the reply is as good as
// refused: the player may open the game again, where the server stands.
bool GoesOnWithout(const Component& listener);

}  // namespace Games::Shared
