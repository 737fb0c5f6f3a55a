#pragma once

#include "CasinoStorePopup.h"
#include "casino/model/IEventData.h"

namespace Vorq::Casino {

// Serves a section of the store in which there is more to do than to sell packs. It stands on the section's object.
class StoreKeeper : public Component {
 public:
  // Before a page is shown. Without an id the section chooses the pet for which the player buys.
  virtual void OpenSection(CasinoStorePopup& store, const std::string& petId) = 0;
  // Over the shelves the player has seen all that these events are about.
  virtual void EventsPresented(const std::vector<Counted<IEventData>>& events) = 0;
};

}  // namespace Vorq::Casino
