#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// Calls one object after another. One that fails is reported, and the others have their turn all the same.
//
//   TellEach(listeners, "AllDataForwarded", [&](auto& listener) { listener.AllDataForwarded(command); });
template <class Reference, class Call>
void TellEach(std::vector<Reference> objects, const char* what, Call&& call) {
  for (const Reference& object : objects) {
    if (object) Guard(dynamic_cast<const Object&>(*object), what, [&] { call(*object); });
  }
}

}  // namespace Games::Shared
