/*
 * Keeps a stock of letter objects for each character, copied from templates and placed under one
 * owner. Init ties the characters to their templates and has to come first, since the copies need
 * the parent it stores. FetchChar moves a copy from idle to shown, making one if none is idle, and
 * ReturnChars empties shown again, into idle or by destroying.
 */
#include "SimpleTextFieldCharPool.h"

#include <stdexcept>

#include "engine/text/Characters.h"
#include "platform/Log.h"

namespace Vorq::Casino {

// The app writes no other digits.
static bool IsDigit(char32_t character) { return character >= U'0' && character <= U'9'; }

size_t CountDigits(std::string_view text) {
  return static_cast<size_t>(std::count_if(text.begin(), text.end(), [](char letter) { return IsDigit(letter); }));
}

void Tint(const Ref<SceneObject>& letter, Color color) {
  if (!letter) return;
  if (const auto graphic = letter->Get<Graphic>()) graphic->color = color;
  if (const auto renderer = letter->Get<Renderer>()) renderer->color = color;
}

void SimpleTextFieldCharPool::Init(SceneObject& owner, const std::string& glyphs,
                                   const std::vector<Ref<SceneObject>>& definitions) {
  const std::u32string characters = AllCharacters(glyphs);
  if (characters.size() != definitions.size()) {
    throw std::invalid_argument("Simple Text Field: Glyphs and Definitions arrays must be equal in size.");
  }
  parent = &owner;
  for (size_t i = 0; i < characters.size(); ++i) {
    // For a repeated character the first template is kept, and the remaining ones are still read.
    if (letters.try_emplace(characters[i], Letter{definitions[i], {}, {}}).second) continue;
    std::string letter;
    AppendCharacter(letter, characters[i]);
    Platform::Log::Error("Duplicate character found " + letter + " in " + owner.name);
  }
}

SceneObject* SimpleTextFieldCharPool::FetchChar(char32_t character) {
  const auto found = letters.find(character);
  if (found == letters.end() || !found->second.definition) return nullptr;
  auto& [definition, shown, idle] = found->second;
  if (idle.empty()) idle.push_back(&definition->Copy(*parent));
  shown.push_back(idle.back());
  idle.pop_back();
  shown.back()->SetActive(true);
  return shown.back().Get();
}

void SimpleTextFieldCharPool::ReturnChars() {
  for (auto& [character, letter] : letters) {
    // The list is emptied before the loop, and letters whose object is gone are dropped here.
    for (const Ref<SceneObject>& glyph : std::exchange(letter.shown, {})) {
      if (!glyph) continue;
      glyph->SetActive(false);
      if (IsCacheOn) {
        letter.idle.push_back(glyph);
      } else {
        glyph->Destroy();
      }
    }
  }
}

// Any digit may fill every place, as in 777, so each digit with a template gets the full number.
// With digits at 3, one shown and none idle, two hidden copies are added.
void SimpleTextFieldCharPool::AddDigits(size_t digits) {
  for (auto& [character, letter] : letters) {
    while (IsDigit(character) && letter.definition && letter.shown.size() + letter.idle.size() < digits) {
      letter.idle.push_back(&letter.definition->Copy(*parent));
      letter.idle.back()->SetActive(false);
    }
  }
}

}  // namespace Vorq::Casino
