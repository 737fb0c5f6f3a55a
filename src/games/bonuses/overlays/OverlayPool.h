#pragma once

#include "Overlay.h"

namespace Games::Shared {

// Lends overlays of one kind, and takes each back when it has left its symbol.
class OverlayPool : public Component {
 public:
  void Describe(Fields& fields) override;

  // The one that has rested longest. There is always one more.
  virtual Overlay& GetOverlay();

  Ref<Overlay> overlayToClone;
  int maxOverlays = 0;                  // how many are made in advance; there may be more later
  bool reparentOnRemovalStart = false;  // they leave where they were, while their symbols scroll on

 protected:
  void OnStarted() override;

 private:
  void AddNewInstanceToPool();
  void OnRemovalStart(Overlay& overlay);
  void OnRemovalComplete(Overlay& overlay);

  std::vector<Ref<Overlay>> overlaysToPlaceOnReels;
  std::vector<Ref<Overlay>> leavingOverlays;  // that play their way out
};

}  // namespace Games::Shared
