#include "PreviousDataForwarderListHolder.h"

namespace Games::Shared {

static const Registered<PreviousDataForwarderListHolder> registeredPreviousDataForwarderListHolder;

// With replies A, B and C, A forwards nothing, B forwards A and C forwards B. The new reply is
// stored before the old one goes out.
void PreviousDataForwarderListHolder::ForwardData(const INetworkData& data) {
  if (const INetworkData previous = std::exchange(previousData, data)) DataForwarderListHolder::ForwardData(previous);
}

}  // namespace Games::Shared
