#pragma once

#include "engine/input/IColliderHandler.h"
#include "engine/input/IPointerHandler.h"
#include "foundation/audio/Sound.h"

namespace Foundation {

// A button as others see it: they hear its clicks and switch it on and off.
class IAnalyticButton {
 public:
  virtual ~IAnalyticButton() = default;

  virtual void Enable() = 0;
  virtual void Disable() = 0;
  virtual void SetActive(bool active) = 0;

  Event<IAnalyticButton&> DownEvent;
  Event<IAnalyticButton&> ClickEvent;
};

// What all buttons of the casino have in common: they sound, and with a ClickAnalytic beside them the server hears of
// their clicks. One that has nothing else to show that it is pressed gets darker.
class AnalyticButton : public Component,
                       public virtual IAnalyticButton,
                       public virtual IPointerHandler,
                       public virtual IColliderHandler {
 public:
  void Describe(Fields& fields) override;

  void Enable() override { enabledState = true; }
  void Disable() override { enabledState = false; }
  void SetActive(bool active) override { Owner().SetActive(active); }
  bool EnabledState() const { return enabledState; }

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

  void OnPointerClick(const PointerEvent&) override;
  void OnPointerEnter(const PointerEvent&) override;
  void OnPointerExit(const PointerEvent&) override;
  void OnPointerDown(const PointerEvent&) override;
  void OnPointerUp(const PointerEvent&) override;
  void OnColliderClick() override;
  void OnColliderExit() override;
  void OnColliderDown() override;
  void OnColliderUp() override;

  // An override calls its base.
  virtual void OnInputClick();
  virtual void OnInputEnter() {}
  virtual void OnInputExit() { hoveredState = false; }
  virtual void OnInputDown();
  virtual void OnInputUp();
  // Whether it has a picture or a movement for being pressed.
  virtual bool ShowsPress() const { return false; }

  Sound audioDown, audioOver;
  bool useCollider = false;  // buttons in the scenes of games are pressed through the collider beside them
  bool downState = false;
  bool enabledState = true;
  bool hoveredState = false;

 private:
  void Darken();
  void Lighten();

  Ref<Graphic> darkened;
  Color lightColor;
};

}  // namespace Foundation
