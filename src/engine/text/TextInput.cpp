#include "TextInput.h"

#include <SDL_keyboard.h>
#include <SDL_video.h>

#include <algorithm>

#include "Characters.h"
#include "engine/input/Input.h"
#include "engine/input/LineKeys.h"
#include "engine/routines/Clock.h"
#include "engine/scenes/SceneObject.h"
#include "engine/screen/Screen.h"
#include "engine/ui/CanvasPoint.h"

namespace Engine {

static const Registered<TextInput> registeredTextInput;

static Ref<TextInput> focused;
static size_t cursor = 0;    // how much of its text stands before it
static size_t seenFrom = 0;  // where the part of it begins for which there is room

void TextInput::Describe(Fields& fields) {
  fields(NAMED(text, interactable, keyboard, label, placeholder, characterLimit, isPassword));
}

bool TextInput::HasFocus() const { return focused.Get() == this; }

// Phones move the picture up when their keyboard would cover the line.
static void TellPlace(const SceneObject& line) {
  Canvas* const canvas = Canvas::Above(line);
  Camera* const camera = canvas ? canvas->ViewCamera() : nullptr;
  SDL_Window* const window = SDL_GetKeyboardFocus();
  if (!camera || !window || !line.Rect()) return;
  glm::ivec2 points;
  SDL_GetWindowSize(window, &points.x, &points.y);
  const Rect place = line.Rect()->WorldRect();
  const glm::vec2 scale = glm::vec2(points) / Screen::Size();
  const glm::ivec2 min = glm::vec2(camera->WorldToScreen({place.min, 0})) * scale;
  const glm::ivec2 max = glm::vec2(camera->WorldToScreen({place.max, 0})) * scale;
  const SDL_Rect rect{min.x, points.y - max.y, max.x - min.x, max.y - min.y};
  SDL_SetTextInputRect(&rect);
}

// Whether the player takes both for one letter: accents stand behind theirs, and an emoji may be made of several.
static bool Belongs(char32_t character, char32_t before) {
  const auto isIn = [&](char32_t first, char32_t last) { return character >= first && character <= last; };
  static constexpr char32_t joiner = 0x200D;
  return character == joiner || before == joiner || isIn(0x300, 0x36F) || isIn(0x20D0, 0x20FF) ||
         isIn(0xFE00, 0xFE0F) || isIn(0x1F3FB, 0x1F3FF);
}

// Where the cursor can stand.
static std::vector<size_t> Places(std::string_view text) {
  std::vector<size_t> places{0};
  char32_t before = 0;
  for (std::string_view rest = text; !rest.empty();) {
    const size_t place = text.size() - rest.size();
    const char32_t character = TakeCharacter(rest);
    if (place > 0 && !Belongs(character, before)) places.push_back(place);
    before = character;
  }
  if (!text.empty()) places.push_back(text.size());
  return places;
}

// Between the two letters that lie around it.
static size_t PlaceAt(float x, Label& label, std::string_view text) {
  const float left = label.TextBounds().min.x;
  const auto places = Places(text);
  return *std::ranges::min_element(places, {}, [&](size_t place) {
    label.text = std::string(text.substr(0, place)) + "|";  // a blank at the end has no width
    return std::abs(left + label.TextBounds().Size().x - x);
  });
}

// Phones show their keyboard meanwhile. A second tap puts the cursor where it is.
void TextInput::Focus() {
  if (!interactable || !Running()) return;
  if (HasFocus() && label && !isPassword && Input::Released()) {
    cursor = seenFrom + PlaceAt(FromScreen(Input::Position(), label->Owner()).x, *label, text.substr(seenFrom));
    Show();
  }
  wasTapped = true;
  if (HasFocus()) return;
  if (focused) focused->EndFocus();
  focused = this;
  cursor = text.size();
  TellPlace(Owner());
  SDL_StartTextInput();
  Show();
}

void TextInput::EndFocus() {
  if (!HasFocus()) return;
  focused = nullptr;
  SDL_StopTextInput();
  text = Text();
  Show();
}

// Return and tab lead to the next line beside it.
static bool FocusNext(const SceneObject& line) {
  const auto& beside = line.Parent()->Children();
  auto next = std::ranges::find(beside, &line, [](const auto& each) { return each.get(); });
  while (++next != beside.end()) {
    const auto input = (*next)->Get<TextInput>();
    if (input) input->Focus();
    if (input && input->HasFocus()) return true;
  }
  return false;
}

std::string TextInput::Text() const {
  if (isPassword) return text;
  const size_t begin = text.find_first_not_of(' ');
  return begin == text.npos ? "" : text.substr(begin, text.find_last_not_of(' ') + 1 - begin);
}

void TextInput::SetText(const std::string& value) {
  if (text == value) return;
  text = value;
  Show();
  TextChanged(Text());
}

void TextInput::Update() {
  static long lastTyped = 0;  // what one line has taken is not for the next
  if (!HasFocus() || std::exchange(lastTyped, Clock::Frame()) == Clock::Frame()) return;
  const bool isTappedElsewhere = Input::Released() && !wasTapped;
  wasTapped = false;
  if (!Input::TypedText().empty()) {
    SetText(Typed());
    Show();
  }
  const bool isDone = Input::TypedText().find_first_of("\n\t") != std::string::npos;
  if (isTappedElsewhere || (isDone && !FocusNext(Owner()))) EndFocus();
}

// Marks that only say how a text runs come along with what is copied, and an address with one of them is another.
static bool CanBeSeen(char32_t character) {
  const auto isIn = [&](char32_t first, char32_t last) { return character >= first && character <= last; };
  return character >= U' ' && !isIn(0x7F, 0x9F) && character != 0xAD && character != 0x200B && !isIn(0x200E, 0x200F) &&
         !isIn(0x2028, 0x202E) && !isIn(0x2060, 0x206F) && character != 0xFEFF;
}

// The text with all that was typed in this frame.
std::string TextInput::Typed() const {
  std::string typed = text;
  for (const char32_t key : AllCharacters(Input::TypedText())) {
    const auto places = Places(typed);
    const size_t before = *std::prev(std::max(std::ranges::lower_bound(places, cursor), places.begin() + 1));
    const size_t after = *std::min(std::ranges::upper_bound(places, cursor), places.end() - 1);
    const bool isFull = characterLimit > 0 && Utf16Length(typed) >= static_cast<size_t>(characterLimit);
    if (key == U'\b') {
      typed.erase(before, cursor - before);
      cursor = before;
    } else if (key == LineKeys::remove) {
      typed.erase(cursor, after - cursor);
    } else if (key == LineKeys::left || key == LineKeys::right) {
      cursor = key == LineKeys::left ? before : after;
    } else if (key == LineKeys::home || key == LineKeys::end) {
      cursor = key == LineKeys::home ? 0 : typed.size();
    } else if (CanBeSeen(key) && !isFull && (keyboard == Keyboard::Letters || (key >= U'0' && key <= U'9'))) {
      std::string letter;
      AppendCharacter(letter, key);
      typed.insert(cursor, letter);
      cursor += letter.size();
    }
  }
  return typed;
}

// When it is wider than its place, as much of it as fits around the cursor. Others show their beginning.
void TextInput::Show() const {
  if (placeholder) placeholder->SetActive(text.empty() && !HasFocus());
  const auto places = Places(text);
  if (HasFocus()) cursor = *std::min(std::ranges::lower_bound(places, cursor), places.end() - 1);  // not in a letter
  if (!label) return;
  label->hasTags = label->wraps = false;
  const size_t middle = HasFocus() ? cursor : 0;
  const auto fits = [&](size_t begin, size_t end) {
    const auto seen = [&](size_t from, size_t to) {
      const std::string part = text.substr(from, to - from);
      if (!isPassword) return part;
      std::string dots;
      for (size_t i = 0; i < Utf16Length(part); ++i) dots += "•";
      return dots;
    };
    label->text = seen(begin, middle) + (HasFocus() ? "|" : "") + seen(middle, end);
    return label->TextBounds().Size().x <= label->Area().Size().x;
  };
  auto begin = places.begin(), end = places.end() - 1;
  while (*begin < middle && !fits(*begin, middle)) ++begin;
  while (!fits(*begin, *end) && *end > middle) --end;
  if (HasFocus()) seenFrom = *begin;
}

}  // namespace Engine
