#pragma once

#include "casino/model/IEventData.h"

// What an event has to wait for before it can be presented, in the casino's queue as in that of a popup.
namespace Vorq::Casino::EventBundles {

// Those that are still to be loaded. Nobody waits for one that does not exist.
std::vector<std::string> Missing(const IEventData& event);

// Whether it is one of them. An event whose bundle cannot be loaded is passed over, so that the others get their turn.
bool Needs(const IEventData& event, const std::string& bundle);

}  // namespace Vorq::Casino::EventBundles
