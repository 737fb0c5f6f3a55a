#pragma once

#include "games/core/data/generic/GenericDataForwarder.h"

namespace Games::Shared {

// The win that a flow has counted, where it is not that of the spin: a value of the last reply.
class WinFromReply {
 public:
  // Hands it to the win meter. Without a forwarder the meter keeps what it has.
  void HandOver();

  Ref<GenericDataForwarderBase> dataForwarder;
  std::string winDataName;

 private:
  double win = 0;  // the last that there was
};

// Has the win meter count these coins next.
void SetWinToCount(double coins);

}  // namespace Games::Shared
