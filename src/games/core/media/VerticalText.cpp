#include "VerticalText.h"

namespace Games::Shared {

static const Registered<VerticalText> registeredVerticalText;

void VerticalText::SetText(const std::string& text) {
  value = text;
  if (!textArea) textArea = Get<Label>();
  textArea->text = ParseText(text);
}

// Letters of other scripts have several bytes.
static std::vector<std::string> SplitCharacters(const std::string& text) {
  std::vector<std::string> characters;
  for (const char byte : text) {
    const bool goesOn = (byte & 0xC0) == 0x80;
    if (goesOn && !characters.empty()) {
      characters.back() += byte;
    } else {
      characters.emplace_back(1, byte);
    }
  }
  return characters;
}

// From the last character to the first: a line height begins above the character that asks for it, on the nearest line
// that has a size.
std::string VerticalText::ParseText(const std::string& text) const {
  if (fontSizes.empty() && characterSettings.empty()) return text;
  const std::vector<std::string> characters = SplitCharacters(text);
  std::string parsed, pendingLineHeight;
  for (size_t i = characters.size(); i-- > 0;) {
    std::string before, after;
    const std::string size = fontSizes.empty() ? "" : fontSizes[std::min(i, fontSizes.size() - 1)];
    if (!size.empty()) {
      before = "<size=" + size + ">";
      if (!pendingLineHeight.empty()) before += "<line-height=" + std::exchange(pendingLineHeight, "") + ">";
    }
    for (const CharacterSettings& settings : characterSettings) {
      if (settings.character != characters[i]) continue;
      if (!settings.lineHeight.empty()) {
        after = "</line-height>";
        pendingLineHeight = settings.lineHeight;
      } else {
        if (!settings.spaceAbove.empty()) before = "<size=" + settings.spaceAbove + ">\n" + before;
        if (!settings.spaceBelow.empty() && !parsed.empty()) after = "\n<size=" + settings.spaceBelow + ">";
      }
      break;
    }
    if (!parsed.empty()) after += "\n";
    parsed = before + characters[i] + after + parsed;
  }
  return parsed;
}

void TextAreaUtility::SetText(const Ref<Label>& textArea, const std::string& text) {
  if (VerticalText* vertical = textArea->Get<VerticalText>()) {
    vertical->SetText(text);
  } else {
    textArea->text = text;
  }
}

}  // namespace Games::Shared
