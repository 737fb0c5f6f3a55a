#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// Writes its text from top to bottom, one character a line.
class VerticalText final : public Component {
 public:
  // Room around a character that needs more or less of it than others, as the tags of a label write sizes: 36 or 80%.
  struct CharacterSettings {
    std::string character;
    std::string spaceAbove;
    std::string spaceBelow;
    std::string lineHeight;  // in place of both
    void Describe(Fields& fields) { fields(NAMED(character, spaceAbove, spaceBelow, lineHeight)); }
  };

  void Describe(Fields& fields) override { fields(NAMED(textArea, fontSizes, characterSettings)); }

  void SetText(const std::string& text);
  std::string ParseText(const std::string& text) const;

  std::string value;    // the text set last
  Ref<Label> textArea;  // else the one beside it
  // Of the first character, the second and so on. The last one serves all that follow.
  std::vector<std::string> fontSizes;
  std::vector<CharacterSettings> characterSettings;
};

namespace TextAreaUtility {

// Writes from top to bottom where the label has a VerticalText.
void SetText(const Ref<Label>& textArea, const std::string& text);

}  // namespace TextAreaUtility

}  // namespace Games::Shared
