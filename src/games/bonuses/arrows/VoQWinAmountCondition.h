/*
 * Listens to a forwarder of wins and sets the condition anew from each list it sends. Without a
 * forwarder it hears of none.
 */
#pragma once

#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/wins/WinsForwarder.h"

namespace Games::Shared {

// Whether the spin has paid anything.
class VoQWinAmountCondition : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(winsForwarder)); }

  Ref<WinsForwarder> winsForwarder;

 protected:
  void OnCreated() override;

 private:
  void ProcessWins(const WinList& winList);
};

}  // namespace Games::Shared
