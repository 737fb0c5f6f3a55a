#pragma once

#include "TakeValue.h"
#include "platform/Log.h"

namespace Integration {

// Reads the members or elements one by one. What is damaged is left out, with a line in the log, so that one wrong
// value does not cost the player the rest.
//
//   ReadEach(carousel["rooms"], [&](const INetworkData& room) { rooms.push_back(MakeRoom(room)); });
template <class Read>
void ReadEach(const INetworkData& list, Read&& read) {
  const auto attempt = [](auto&& code) {
    try {
      code();
    } catch (const std::exception& damage) {
      Platform::Log::Error(std::string("A part of a message is left out. ") + damage.what());
    }
  };
  attempt([&] {
    for (const INetworkData& child : ChildrenOf(list)) attempt([&] { read(child); });
  });
}

}  // namespace Integration
