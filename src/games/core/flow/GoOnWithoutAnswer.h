#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// A bonus has asked the server, and the reply has nothing where that part of it listens: it would wait forever. The log
// says where. When the reply leads elsewhere, the bonus ends. Otherwise the reply is as good as refused: the player may
// open the game again, where the server stands.
//
//   if (isAnswer && !HasRequiredData()) StartRoutine(GoOnWithoutAnswer(*this, {this, &Presents::End}));
Routine GoOnWithoutAnswer(const Component& listener, Event<> end);

}  // namespace Games::Shared
