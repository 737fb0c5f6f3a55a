#include "TextInput.h"

#include <SDL_keyboard.h>

#include "Characters.h"
#include "engine/input/Input.h"
#include "engine/scenes/SceneObject.h"

namespace Engine {

static const Registered<TextInput> registeredTextInput;

static Ref<TextInput> focused;

void TextInput::Describe(Fields& fields) {
  fields(NAMED(text, interactable, keyboard, label, placeholder, characterLimit, isPassword));
}

bool TextInput::HasFocus() const { return focused.Get() == this; }

// Phones show their keyboard meanwhile.
void TextInput::Focus() {
  if (!interactable || !Running()) return;
  wasTapped = true;
  if (HasFocus()) return;
  if (focused) focused->EndFocus();
  focused = this;
  SDL_StartTextInput();
  Show();
}

void TextInput::EndFocus() {
  if (!HasFocus()) return;
  focused = nullptr;
  SDL_StopTextInput();
  Show();
}

void TextInput::SetText(const std::string& value) {
  if (text == value) return;
  text = value;
  Show();
  TextChanged(text);
}

void TextInput::Update() {
  if (!HasFocus()) return;
  const bool isTappedElsewhere = Input::Released() && !wasTapped;
  wasTapped = false;
  SetText(Typed());
  if (isTappedElsewhere || Input::TypedText().find('\n') != std::string::npos) EndFocus();
}

// The text with all that was typed in this frame.
std::string TextInput::Typed() const {
  std::string typed = text;
  for (const char32_t letter : AllCharacters(Input::TypedText())) {
    const bool isFull = characterLimit > 0 && Utf16Length(typed) >= static_cast<size_t>(characterLimit);
    if (letter == U'\b') {
      typed = Utf16Prefix(typed, std::max<size_t>(Utf16Length(typed), 1) - 1);
    } else if (letter >= U' ' && !isFull && (keyboard == Keyboard::Letters || (letter >= U'0' && letter <= U'9'))) {
      AppendCharacter(typed, letter);
    }
  }
  return typed;
}

// The end of it, when it is wider than its place.
void TextInput::Show() const {
  if (placeholder) placeholder->SetActive(text.empty() && !HasFocus());
  if (!label) return;
  std::string shown = text;
  if (isPassword) {
    shown.clear();
    for (size_t i = 0; i < Utf16Length(text); ++i) shown += "•";
  }
  if (HasFocus()) shown += "|";
  label->hasTags = label->wraps = false;
  label->text = shown;
  std::string_view rest = shown;
  while (rest.size() > 1 && label->TextBounds().Size().x > label->Area().Size().x) {
    TakeCharacter(rest);
    label->text = rest;
  }
}

}  // namespace Engine
