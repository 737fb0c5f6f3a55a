#include "IOffer.h"

namespace Games::Shared {

SceneObject* IOffer::WhatToTouch() const {
  const auto* const component = dynamic_cast<const Component*>(this);
  return component ? &component->Owner() : nullptr;
}

std::vector<IOffer*> IOffer::AllWaiting() {
  auto offers = World::Instance().Root().AllBelow<IOffer>();
  std::erase_if(offers, [](const IOffer* offer) { return !offer->WaitsForThePlayer(); });
  return offers;
}

}  // namespace Games::Shared
