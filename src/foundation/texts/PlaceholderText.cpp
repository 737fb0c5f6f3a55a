/*
 * Puts values in place of tokens in authored texts and passes the result to a text field.
 * PlaceholderText replaces within what the field shows at the moment, so tokens can be filled one
 * after the other once Init has restored initialText. PlaceholderNumberText and DynamicTextImage
 * start from an authored text at each call, so a new value simply takes the place of the last.
 */
#include "PlaceholderText.h"

#include <stdexcept>

#include "foundation/formats/CoinUtils.h"
#include "foundation/formats/NumberAbbreviationUtility.h"

namespace Vorq::Casino {

using Integration::CoinUtils;
using Integration::NumberAbbreviationUtility;

static const Registered<PlaceholderText> registeredPlaceholderText;
static const Registered<PlaceholderNumberText> registeredPlaceholderNumberText;
static const Registered<DynamicTextImage> registeredDynamicTextImage;

void PlaceholderBaseText::Describe(Fields& fields) { fields(NAMED(textfield, initialText)); }

void PlaceholderBaseText::Init() {
  initialized = true;
  if (textfield) textfield->SetText(initialText);
}

void PlaceholderBaseText::InitializeText(bool initialize) {
  if (initialize) Init();
  // Init sets the flag even without a text field, so a missing field is passed over silently,
  // while a missing first call throws.
  if (!initialized) throw std::logic_error("Must call Init() before calling SetText()");
}

void PlaceholderBaseText::Write(const std::string& text, const std::string& token, const std::string& value) {
  // A backslash followed by an n becomes a real line break. This comes after the token is
  // replaced, so it holds for the value too.
  if (textfield) textfield->SetText(ReplaceAll(ReplaceAll(text, token, value), "\\n", "\n"));
}

void PlaceholderText::SetText(const std::string& placeholderString, const std::string& value, bool initialize) {
  InitializeText(initialize);
  // A token that has been filled is gone from the field; giving it another value needs initialize,
  // which brings back all the tokens.
  if (textfield) Write(textfield->GetText(), placeholderString, value);
}

void PlaceholderNumberText::Describe(Fields& fields) {
  PlaceholderBaseText::Describe(fields);
  fields(NAMED(formatString, minimumDigitThreshold, shortenedIdentifier, returnFormat, round, keepZeroes));
  fields(NAMED(textWithoutNumber));
}

std::string PlaceholderNumberText::Format(std::int64_t value) const {
  if (formatString == FormatString::None) return std::to_string(value);
  if (formatString == FormatString::ConvertToCoinString) return CoinUtils::ConvertNumberToCoinString(value);
  return NumberAbbreviationUtility::GetAbbreviatedNumber(value, minimumDigitThreshold, shortenedIdentifier,
                                                         returnFormat, round, keepZeroes);
}

void PlaceholderNumberText::SetText(const std::string& placeholderString, std::int64_t value, bool initialize) {
  InitializeText(initialize);
  Write(value > 0 || textWithoutNumber.empty() ? initialText : textWithoutNumber, placeholderString, Format(value));
}

void DynamicTextImage::Describe(Fields& fields) {
  fields("Textfield, InitialTextString, TextWithoutNumber", textfield, initialTextString, textWithoutNumber);
}

void DynamicTextImage::SetText(const std::string& value) {
  // The comparison is with the text "0" alone: "00" or an empty value still uses
  // initialTextString.
  const std::string& text = value != "0" || textWithoutNumber.empty() ? initialTextString : textWithoutNumber;
  if (textfield) textfield->SetText(ReplaceAll(text, "%DT%", value));
}

}  // namespace Vorq::Casino
