#pragma once

#include "IReelInfo.h"
#include "games/core/data/IDataForwarder.h"
#include "games/core/data/IDataReceived.h"

namespace Games::Shared {

// Tells which symbols the reels will show, as soon as the server has said so.
class ISymbolWindowForwarder : public virtual IDataForwarder, public virtual IDataReceived<SymbolNames> {
 public:
  // The window, and whether the strips are new too. Comes before DataReceived.
  Event<const SymbolNames&, bool> SymbolWindowChanged;
};

}  // namespace Games::Shared
