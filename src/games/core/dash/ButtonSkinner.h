#pragma once

#include "Button.h"
#include "games/core/steps/ICleanup.h"

namespace Games::Shared {

// Shows by its picture how the button beside it stands. The pictures may have alternatives, by name.
class ButtonSkinnerBase : public Component, public virtual ICleanup {
 public:
  struct ButtonSkin {
    std::string name;
    Ref<Sprite> enabledSprite, disabledSprite, downSprite, overSprite;
    void Describe(Fields& fields) { fields(NAMED(name, enabledSprite, disabledSprite, downSprite, overSprite)); }
  };

  void Describe(Fields& fields) override;

  void HandleMouseDown();
  void HandleMouseUp();
  void HandleMouseEnter() { Refresh(); }
  void HandleMouseExit() { Refresh(); }
  void UpdateButtonImage(bool enabledStatus);
  void SetDisabledSprite() { Show(Skin().disabledSprite); }
  void AllowDisplayingDisabled(bool allow);
  // The button's own skin for an empty or unknown name.
  void SwapSkin(const std::string& skinName);
  void Cleanup() override { SwapSkin(""); }

  const ButtonSkin& Skin() const { return currentSkin < skins.size() ? skins[currentSkin] : ownSkin; }

  ButtonSkin ownSkin;
  std::vector<ButtonSkin> skins;
  bool allowDisabledDisplay = true;
  bool allowImageUpdateIfButtonDisabled = true;  // it still shows that it is pressed

 protected:
  void OnCreated() override;
  void OnEnabled() override { UpdateButtonImage(ButtonEnabled()); }
  void OnDisabled() override;

  virtual void SlamButton_EnabledChanged(bool newEnabledStatus) { UpdateButtonImage(newEnabledStatus); }

 private:
  void EnabledChangedHandler(bool newEnabledStatus) { SlamButton_EnabledChanged(newEnabledStatus); }
  bool ButtonEnabled() const { return slamButton && slamButton->Enabled(); }
  void Refresh();
  Ref<Sprite>* Picture() const;
  void Show(const Ref<Sprite>& sprite);

  Ref<ButtonBase> slamButton;
  size_t currentSkin = SIZE_MAX;
  bool mouseDown = false;
};

class ButtonSkinner : public ButtonSkinnerBase, public virtual IColliderHandler {
 public:
  void OnColliderDown() override { HandleMouseDown(); }
  void OnColliderUp() override { HandleMouseUp(); }
  void OnColliderEnter() override { HandleMouseEnter(); }
  void OnColliderExit() override { HandleMouseExit(); }
};

class CanvasButtonSkinner : public ButtonSkinnerBase, public virtual IPointerHandler {
 public:
  void OnPointerDown(const PointerEvent&) override { HandleMouseDown(); }
  void OnPointerUp(const PointerEvent&) override { HandleMouseUp(); }
  void OnPointerEnter(const PointerEvent&) override { HandleMouseEnter(); }
  void OnPointerExit(const PointerEvent&) override { HandleMouseExit(); }
};

// Shows that a button is being held: a ring that closes, a glow that grows.
class ButtonLongPressAnimator : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(button, buttonAnimation, longPressAnimation)); }

  Ref<ButtonBase> button;  // the one beside it, when there is none
  Ref<ClipPlayer> buttonAnimation;
  Ref<Clip> longPressAnimation;

 protected:
  void OnStarted() override;

 private:
  void LongPressStartedHandler(const std::string&);
  void LongPressEndedHandler(const std::string&, bool completed);
};

}  // namespace Games::Shared
