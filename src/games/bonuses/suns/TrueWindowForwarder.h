#pragma once

#include "SunFeatureData.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"

namespace Games::Shared {

// The symbols on the reels with what arrows have become. Where the server does not tell such a window, it is the landed
// one, changed as the suns have decided.
class TrueWindowForwarder : public SymbolWindowForwarder {
 public:
  TrueWindowForwarder() { retreivalType = RetrievalType::Parsed; }
  void Describe(Fields& fields) override;

  void ForwardData(const INetworkData& reply) override;

  Ref<QTAArrowFeatureForwarder> suns;  // nobody else tells it anything

 protected:
  SymbolNames ExtractSymbolWindow(const INetworkData& window) const override;
};

}  // namespace Games::Shared
