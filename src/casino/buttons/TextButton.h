#pragma once

#include "engine/input/IPointerHandler.h"
#include "foundation/audio/Sound.h"
#include "network/analytics/ClickAnalytic.h"

namespace Vorq::Casino {

// A text that the player can tap, such as a link to the terms of service. It answers to the touch, not to the release.
class TextButton final : public Component, public virtual IPointerHandler {
 public:
  void Describe(Fields& fields) override;

  std::string Text() { return Find() ? buttonText->text : ""; }
  void SetText(const std::string& text) {
    if (Find()) buttonText->text = text;
  }
  void Enable() { enabledState = true; }
  void Disable() { enabledState = false; }
  bool EnabledState() const { return enabledState; }
  bool HoveredState() const { return hoveredState; }
  Ref<Integration::ClickAnalytic> ClickAnalytic() const { return Get<Integration::ClickAnalytic>(); }

  Event<TextButton&> ClickEvent;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnPointerDown(const PointerEvent&) override;
  void OnPointerClick(const PointerEvent&) override;
  void OnPointerEnter(const PointerEvent&) override;
  void OnPointerExit(const PointerEvent&) override { hoveredState = false; }

 private:
  // The text on its own object, when content names no other.
  bool Find();

  Ref<Label> buttonText;
  Foundation::Sound audioDown, audioOver;
  bool enabledState = true, hoveredState = false;
};

}  // namespace Vorq::Casino
