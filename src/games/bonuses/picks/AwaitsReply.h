#pragma once

#include "games/core/flow/GameController.h"

namespace Games::Shared {

// A game asks one thing at a time. On a slow line the player may pick before the server has taken the report of what
// came before: then his pick has to wait.
inline bool AwaitsReply() { return GameController::Instance()->RequestManager().PendingServerResponse; }

}  // namespace Games::Shared
