#pragma once

#include "casino/events/ClientEvents.h"

// The ways out that the server offers to players who cannot pay for any bet.
namespace Vorq::Casino {

class StartSpinAtMinimumBetEvent : public ClientEvent {
 public:
  std::string Type() const override { return "TriggerStartSpinAtMinimumBet"; }
};

class SwitchGameAtCrashOutEvent : public ClientEvent {
 public:
  std::string Type() const override { return "TriggerSwitchGameAtCrashOut"; }
};

}  // namespace Vorq::Casino
