#pragma once

#include "games/core/flow/IOffer.h"

namespace Games::Shared {

// Something that the player may pick: a chest, a card, a symbol on the reels. Server and game know it by its index.
class IPickButton : public virtual IOffer {
 public:
  virtual int PickIndex() const = 0;
  virtual bool Picked() const = 0;
  virtual void SetPicked(bool picked) = 0;
  virtual SceneObject& GameObject() const = 0;
  // Whether a touch picks it now. One that is picked stays closed to touches.
  virtual bool Enabled() const = 0;
  bool WaitsForThePlayer() const override { return Enabled() && !Picked(); }
  SceneObject* WhatToTouch() const override { return &GameObject(); }
  virtual void Enable(bool enable) = 0;

  // The player is free to pick, and may be tempted.
  virtual void EnterIdle() = 0;
  virtual void ExitIdle() = 0;
  virtual void Cleanup() = 0;
  // Shows it as it was left: picked before the app was closed.
  virtual void PlayPowerhitPickedFlow() = 0;
  // Shows what the player has missed.
  virtual void PlayUnpickedRevealFlow() = 0;

  // Whoever hears of a pick may refuse it: it is none once Picked reads false again.
  Event<IPickButton&> OnPickSelected;
  Event<IPickButton&> OnPickSelectedFlowComplete;
  Event<IPickButton&> OnPickDeSelected;
  Event<IPickButton&> OnPickDeselectedFlowComplete;
  Event<IPickButton&> OnUnpickedRevealFlowComplete;
};

// The buttons of one bonus, in order. Its events are those of all of them.
class IPickButtonContainer {
 public:
  using Buttons = std::vector<Ref<IPickButton>>;

  virtual ~IPickButtonContainer() = default;

  virtual const Buttons& PickButtons() const = 0;
  Buttons PickedButtons() const { return With(true); }
  Buttons AvailablePickButtons() const { return With(false); }
  // Empty when no button has that index.
  Ref<IPickButton> Item(int pickIndex) const;
  void EnableAll(bool enable);

  Event<IPickButton&> OnPickSelected;
  Event<IPickButton&> OnPickDeSelected;
  Event<IPickButton&> OnPickSelectedFlowComplete;
  Event<IPickButton&> OnPickDeselectedFlowComplete;

 private:
  Buttons With(bool picked) const;
};

}  // namespace Games::Shared
