#pragma once

#include "SimpleTextFieldCharPool.h"
#include "engine/ui/LayoutGroup.h"

namespace Vorq::Casino {

enum class HAlign { Left, Center, Right };
enum class VAlign { Top, Middle, Bottom };
enum class TextCache { NoCache, Cache };

// A text made of pictures, one for each letter, that fits itself into its rectangle or wraps there. <color=#FFD700>
// tags colour parts of it. Sizes are those of the pictures.
class SimpleTextFieldPro : public Component {
 public:
  void Describe(Fields& fields) override;

  const std::string& Text() const { return text; }
  void SetText(const std::string& value);
  Engine::Color Color() const { return textColor; }
  void SetColor(Engine::Color value);
  // Keeps letters for values like this one from now on.
  void PrecacheDynamicValue(const std::string& value);

 protected:
  void OnEnabled() override;
  void OnRectChanged() override { Arrange(); }
  void OnAnimated() override { SetColor(textColor); }

 private:
  struct Letter {
    Ref<SceneObject> picture;
    glm::vec2 size;
  };
  // Letters that stay together, or a blank.
  struct Word {
    std::vector<Letter> letters;
    float width = 0;
    int breaksBefore = 0;
    bool isSpace = false;
  };
  struct Line {
    std::vector<const Word*> words;
    float width = 0;
  };

  void Init();
  void Parse();
  void ParseTag(std::string_view tag);
  void AddLetter(Word& word, char32_t character);
  std::vector<Line> BreakLines(float room) const;
  float FitSize(glm::vec2 block, glm::vec2 room) const;
  void Arrange();
  void Place(const Line& line, glm::vec2 corner, float size) const;

  std::string glyphs;
  std::vector<Ref<SceneObject>> definitions;  // one for each of the glyphs
  std::string previewText;                    // until there is another
  Engine::Color textColor;
  float kerning = 0;
  float textScale = 1;
  float minimumFontSize = 0, maximumFontSize = 1;
  bool overrideMaxSize = false;  // fits short texts as if they filled this box, so that they all have one size
  float overrideMaxWidth = 0, overrideMaxHeight = 0;
  int overrideMaxCharacters = 0;
  bool autoSize = true;
  float textSize = 1;  // without autoSize
  bool multiline = false;
  float lineHeight = 0;  // between the lines
  LayoutGroup::Padding padding;
  HAlign horizontalAlignment = HAlign::Left;
  VAlign verticalAlignment = VAlign::Top;
  TextCache textCache = TextCache::NoCache;

  SimpleTextFieldCharPool pool;
  bool initialized = false;
  bool precacheSet = false;
  std::string text;
  std::vector<Word> words;
  std::optional<Engine::Color> tagColor;
  Engine::Color shownColor;
  float tallest = 0;  // of all pictures
};

}  // namespace Vorq::Casino
