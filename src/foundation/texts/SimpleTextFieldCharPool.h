#pragma once

#include "engine/Engine.h"

namespace Vorq::Casino {

// The letters of a glyph text, each a copy of an authored picture.
class SimpleTextFieldCharPool {
 public:
  // Letters that are no longer shown are hidden and used again, so that a number that changes all the time costs
  // nothing. Otherwise they are destroyed.
  bool IsCacheOn = false;

  // One template for each of the glyphs.
  void Init(SceneObject& owner, const std::string& glyphs, const std::vector<Ref<SceneObject>>& definitions);

  // Nullptr when there is no picture of that character.
  SceneObject* FetchChar(char32_t character);
  // Takes back all that are shown.
  void ReturnChars();
  // Makes ready so many of each digit.
  void AddDigits(size_t digits);

 private:
  struct Letter {
    Ref<SceneObject> definition;
    std::vector<Ref<SceneObject>> shown, idle;
  };

  Ref<SceneObject> parent;
  std::map<char32_t, Letter> letters;
};

size_t CountDigits(std::string_view text);
void Tint(const Ref<SceneObject>& letter, Color color);

}  // namespace Vorq::Casino
