#pragma once

#include "engine/Engine.h"
#include "platform/device/Device.h"

namespace Vorq::Casino {

// Shows the player the casino's page in the social network: in the network's own app, or on the web when he has none.
class FacebookUtils : public Component {
 public:
  static FacebookUtils& Instance();

  void OpenFanPage();

 private:
  Routine OpenPage();

  Platform::Notice<bool>::Listener hearsPause{Platform::Device::Paused, [this](bool) { openedInApp = true; }};
  bool openedInApp = false;
  RoutineHandle opening;
};

}  // namespace Vorq::Casino
