#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// Tells when its scene object is switched on and off.
class IEnabled {
 public:
  virtual ~IEnabled() = default;
  virtual bool Enabled() const = 0;
  Event<bool> EnabledChanged;
};

// Makes that known of any object on which it stands.
class ObjectEnabledChanged : public Component, public virtual IEnabled {
 public:
  bool Enabled() const override { return SwitchedOn() && Owner().ActiveInScene(); }

 protected:
  virtual void FireEnabledChanged(bool newEnabledStatus) { EnabledChanged(newEnabledStatus); }
  void OnEnabled() override { FireEnabledChanged(true); }
  void OnDisabled() override { FireEnabledChanged(false); }
};

}  // namespace Games::Shared
