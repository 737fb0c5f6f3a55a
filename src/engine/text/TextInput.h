#pragma once

#include "Label.h"
#include "engine/input/IPointerHandler.h"

namespace Engine {

// A line that the player types: a name, an e-mail address, a password. A tap on it begins, and one beside it ends that.
class TextInput final : public Component, public virtual IPointerHandler {
 public:
  void Describe(Fields& fields) override;

  // Without the blanks around it, which nobody sees: an address with one is wrong. In a password they count.
  std::string Text() const;
  void SetText(const std::string& value);
  Event<const std::string&> TextChanged;

  bool interactable = true;
  enum class Keyboard { Letters, Digits };
  Keyboard keyboard = Keyboard::Letters;

  // As if the player had tapped it.
  void Focus();
  bool HasFocus() const;

 protected:
  void OnEnabled() override { Show(); }
  void OnDisabled() override { EndFocus(); }
  void Update() override;
  void OnPointerClick(const PointerEvent&) override { Focus(); }

 private:
  void EndFocus();
  std::string Typed() const;
  void Show() const;

  std::string text;
  Ref<Label> label;
  Ref<SceneObject> placeholder;  // seen while there is no text
  int characterLimit = 0;        // 0 is none
  bool isPassword = false;
  bool wasTapped = false;  // in this frame
};

}  // namespace Engine
