#pragma once

#include "games/bonuses/picks/cycles/PickDataHolder.h"

namespace Games::TorveLissaPAR {

// The player picks once, and sees at once what that was. There is nothing to keep for one who leaves.
class TVLPARPickDataHolder : public Shared::PickDataHolder {
 public:
  void RequestPickData() override;

 protected:
  Shared::INetworkData PickState() const override { return {}; }
};

}  // namespace Games::TorveLissaPAR
