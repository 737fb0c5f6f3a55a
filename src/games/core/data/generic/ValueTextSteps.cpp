/*
 * Turns numbers from replies into label texts for two steps. DelayedSetValues looks its values up
 * when it is performed, formats each one and writes it at once. DelayedSetWinValue works in two
 * stages: its sender's event prepares the text when a win arrives, and Rest writes it to the
 * labels later.
 */
#include "ValueTextSteps.h"

#include <charconv>

#include "foundation/formats/NumberAbbreviationUtility.h"
#include "games/core/TellEach.h"

namespace Games::Shared {

using Integration::NumberAbbreviationUtility;

static const Registered<DelayedSetValues> registeredDelayedSetValues;
static const Registered<DelayedSetWinValue> registeredDelayedSetWinValue;

void DelayedSetValues::TextAndValue::Describe(Fields& fields) {
  fields(NAMED(OBSOLETE_textComponent, abbreviateDigitThreshold, dataForwarder, genericDataName, textComponents,
               preFixString, postFixString));
}

// Gives a number only when the whole text is one: "12" gives 12, while "12a", an empty text or a
// number too large for 64 bits gives none.
static std::optional<std::int64_t> WholeNumber(const std::string& text) {
  std::int64_t number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

void DelayedSetValues::TextAndValue::SetText() const {
  const std::any value = dataForwarder->LastData()[genericDataName];
  std::optional<std::string> text = TextOf(value);
  // The pointer form of any_cast gives null for another type instead of throwing, so each line
  // acts only on its own type. The fraction is cut off, not rounded: 12.9 becomes 12.
  if (const auto fraction = std::any_cast<float>(&value)) text = FormatNumber(static_cast<std::int64_t>(*fraction));
  if (const auto fraction = std::any_cast<double>(&value)) text = FormatNumber(static_cast<std::int64_t>(*fraction));
  if (!text) return;
  // Only whole numbers are formatted again; other text goes to the labels as it is, between prefix
  // and postfix.
  if (const auto number = WholeNumber(*text)) {
    text = abbreviateDigitThreshold < 0 ? FormatNumber(*number, "n0")
                                        : NumberAbbreviationUtility::GetAbbreviatedNumber(
                                              *number, abbreviateDigitThreshold, true, "0.#", false, false);
  }
  const std::string shown = preFixString + *text + postFixString;
  if (OBSOLETE_textComponent) OBSOLETE_textComponent->text = shown;
  TellEach(textComponents, "text", [&](Label& label) { label.text = shown; });
}

void DelayedSetValues::Perform() {
  // Each entry runs in a Guard of its own, and Finish follows once all have had their turn.
  for (const TextAndValue& each : textAndValues) Guard(*this, "SetText", [&] { each.SetText(); });
  Finish();
}

void DelayedSetWinValue::Describe(Fields& fields) {
  fields(NAMED(_winSender, numberFormat, textFormat, abbreviate, shortenIdentifier, round, textComponents));
}

void DelayedSetWinValue::OnCreated() {
  if (_winSender) _winSender->DataReceived.Add(this, &DelayedSetWinValue::WinReceived);
}

// Only prepares the text. A second win before Rest replaces the first.
void DelayedSetWinValue::WinReceived(std::int64_t win) {
  winText = Format(textFormat, abbreviate ? NumberAbbreviationUtility::GetAbbreviatedNumber(win, 4, shortenIdentifier,
                                                                                            numberFormat, round, false)
                                          : FormatNumber(win, numberFormat));
}

// After Cleanup and before another win the text is empty, and the labels are then emptied too.
void DelayedSetWinValue::Rest() {
  TellEach(textComponents, "text", [this](Label& label) { label.text = winText; });
}

}  // namespace Games::Shared
