#pragma once

#include "ISlamInputDetector.h"

namespace Games::Shared {

// What a tap does now: it shows the end of whatever is being shown. Only one thing listens at a time, and the button is
// given back in between.
class SlamInput {
 public:
  void Listen(const Event<>& slammed) {
    Ignore();
    if (!detector) return;
    listener = slammed;
    detector->SlamInputReceived.Add(listener);
    detector->Initialize();
    detector->Enable(true);
  }
  void Ignore() {
    const Event<> before = listener.Take();
    if (!before || !detector) return;
    detector->SlamInputReceived.Remove(before);
    detector->Enable(false);
    detector->Cleanup();
  }

  Ref<ISlamInputDetector> detector;

 private:
  Event<> listener;
};

}  // namespace Games::Shared
