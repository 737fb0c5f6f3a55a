/*
 * Answers a request for pick data once something has been picked: forwards it all if the cycle
 * resolves, else asks the server, unless already waiting.
 */
#include "TVLPARPickDataHolder.h"

namespace Games::TorveLissaPAR {

static const Registered<TVLPARPickDataHolder> registeredTVLPARPickDataHolder;

void TVLPARPickDataHolder::RequestPickData() {
  const auto data = CurrentCycleData();
  if (!data || data->PreviouslyPickedIndices.empty()) return;
  const bool resolved = Resolve(currentCycle);
  SetPasses(resolved);
  if (resolved) return ForwardAllData();
  if (!waitingForPickData) SendPickRequest();
}

}  // namespace Games::TorveLissaPAR
