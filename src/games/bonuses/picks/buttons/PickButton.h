#pragma once

#include "IPickButton.h"
#include "engine/input/Collider2D.h"
#include "engine/input/IColliderHandler.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// One that a collider gives its shape. What games show when it is picked stands in what is derived from it.
class PickButton : public Component, public virtual IPickButton, public virtual IColliderHandler {
 public:
  void Describe(Fields& fields) override;

  int PickIndex() const override { return std::max(pickIndex, 0); }
  bool Picked() const override { return picked; }
  void SetPicked(bool value) override { picked = value; }
  SceneObject& GameObject() const override { return Owner(); }
  bool Enabled() const override;
  void Enable(bool enable) override;
  void EnterIdle() override {}
  void ExitIdle() override {}
  void Cleanup() override;
  void PlayPowerhitPickedFlow() override {}
  void PlayUnpickedRevealFlow() override {}

  void OnColliderClick() override;

  bool allowDeselect = false;  // another touch takes the pick back
  int pickIndex = -1;          // its place in the container, when nothing is set
  Ref<Collider2D> collider;    // the object's own, when there is none

 protected:
  // Each ends by telling that it is over.
  virtual void PerformSelectionFlow() { InvokeSelectionFlowComplete(); }
  virtual void PerformDeSelectionFlow() { InvokeDeselectionFlowComplete(); }
  void InvokeSelectionFlowComplete() { OnPickSelectedFlowComplete(*this); }
  void InvokeDeselectionFlowComplete() { OnPickDeselectedFlowComplete(*this); }
  void InvokeUnpickedRevealComplete() { OnUnpickedRevealFlowComplete(*this); }
  Ref<Collider2D> Collider() const { return collider ? collider : Get<Collider2D>(); }

  bool picked = false;
};

// Plays a flow for whatever happens to it.
class PickButtonPresentation : public PickButton {
 public:
  void Describe(Fields& fields) override;

  void Enable(bool enable) override;
  void EnterIdle() override { idleFlow->PerformDelayAction({}); }
  void ExitIdle() override { idleCleanupFlow->PerformDelayAction({}); }
  void Cleanup() override;
  void PlayPowerhitPickedFlow() override { powerhitSelectedFlow->PerformDelayAction({}); }
  void PlayUnpickedRevealFlow() override;

  DelayObject enabledFlow, disableFlow;
  DelayObject idleFlow, idleCleanupFlow;
  DelayObject selectedFlow, deselectedFlow;
  DelayObject resetFlow;
  DelayObject powerhitSelectedFlow;
  DelayObject unpickedRevealFlow;

 protected:
  void PerformSelectionFlow() override;
  void PerformDeSelectionFlow() override;

 private:
  void SelectionShown(IDelayElement&) { InvokeSelectionFlowComplete(); }
  void DeselectionShown(IDelayElement&) { InvokeDeselectionFlowComplete(); }
  void RevealShown(IDelayElement&) { InvokeUnpickedRevealComplete(); }
};

// Passes on what its buttons tell.
class PickButtonContainerBase : public Component, public virtual IPickButtonContainer {
 protected:
  void Hear(IPickButton& button);
  void HearNoMore(IPickButton& button);

 private:
  void PickSelected(IPickButton& button) { OnPickSelected(button); }
  void PickDeSelected(IPickButton& button) { OnPickDeSelected(button); }
  void PickSelectedFlowComplete(IPickButton& button) { OnPickSelectedFlowComplete(button); }
  void PickDeselectedFlowComplete(IPickButton& button) { OnPickDeselectedFlowComplete(button); }
};

// The buttons that a scene lists.
class PickButtonContainer : public PickButtonContainerBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(pickButtons)); }

  const Buttons& PickButtons() const override;
  void CleanupAll();

  Buttons pickButtons;

 protected:
  void OnCreated() override;

 private:
  void GivePlaces() const;

  mutable bool havePlaces = false;
};

}  // namespace Games::Shared
