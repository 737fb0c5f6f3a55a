#pragma once

#include "TextFieldWrapper.h"

namespace Vorq::Casino {

// An authored text with tokens for what only the server knows: "Win %DT% coins in %DT2% minutes!".
class PlaceholderBaseText : public Component {
 public:
  void Describe(Fields& fields) override;

  // Shows the authored text again, with all its tokens.
  void Init();

 protected:
  void InitializeText(bool initialize);
  // Shows a text with a value in place of the token.
  void Write(const std::string& text, const std::string& token, const std::string& value);

  Ref<Foundation::TextFieldWrapper> textfield;
  std::string initialText;

 private:
  bool initialized = false;
};

// Fills one token after the other; the first call begins anew:
//
//   prize->SetText("%DT%", "VIP", true);
//   prize->SetText("%DT2%", "30");
class PlaceholderText final : public PlaceholderBaseText {
 public:
  void SetText(const std::string& value) { SetText("%DT%", value, true); }
  void SetText(const std::string& placeholderString, const std::string& value, bool initialize = false);
};

// Shows one number. Where 0 or less is nothing, there may be a text without: "WATCH A VIDEO: +%DT%", "WATCH A VIDEO".
class PlaceholderNumberText final : public PlaceholderBaseText {
 public:
  void Describe(Fields& fields) override;

  void SetText(std::int64_t value) { SetText("%DT%", value, true); }
  void SetText(const std::string& placeholderString, std::int64_t value, bool initialize = false);

 private:
  enum class FormatString { None, ConvertToCoinString, GetAbbreviatedNumber };

  std::string Format(std::int64_t value) const;

  FormatString formatString = FormatString::None;
  std::int64_t minimumDigitThreshold = 7;  // and the others, for GetAbbreviatedNumber
  bool shortenedIdentifier = false;
  std::string returnFormat = "0.#";
  bool round = true;
  bool keepZeroes = false;
  std::string textWithoutNumber;
};

// Shows its text with a value in place of "%DT%". There may be another one for 0: "ADD EMAIL +%DT%", "ADD EMAIL".
class DynamicTextImage final : public Component {
 public:
  void Describe(Fields& fields) override;
  void SetText(const std::string& value);

 private:
  Ref<Foundation::TextFieldWrapper> textfield;
  std::string initialTextString, textWithoutNumber;
};

}  // namespace Vorq::Casino
