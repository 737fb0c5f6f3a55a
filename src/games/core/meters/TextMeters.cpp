#include "TextMeters.h"

#include "engine/Contains.h"
#include "games/core/media/VerticalText.h"

namespace Games::Shared {

static const Registered<RichTextRollupMeter> registeredRichTextRollupMeter;
static const Registered<PlainTextRollupMeter> registeredPlainTextRollupMeter{"Games._WrenfoldVIP.FreeGamesRollupMeter"};
static const Registered<RichTextBasicMeter> registeredRichTextBasicMeter;
static const Registered<PlainTextBasicMeter> registeredPlainTextBasicMeter;
static const Registered<RichTextIncrementalRollupMeter> registeredRichTextIncrementalRollupMeter;

static void SetText(const Ref<Label>& label, const std::string& text) {
  if (label) TextAreaUtility::SetText(label, text);
}

void TextRollupMeter::Describe(Fields& fields) {
  RollupMeterBase::Describe(fields);
  fields(NAMED(textComponents, updateRollupValuesInSet));
  fields.Formerly("OBSOLETE_textComponent", textComponents);
  fields.Formerly("text", textComponents);
}

void TextRollupMeter::OnCreated() {
  if (textComponents.empty()) textComponents.emplace_back(Get<Label>());
}

void TextRollupMeter::SetValue(std::int64_t value) {
  StopRoutines();
  if (updateRollupValuesInSet) displayStartValue = displayEndValue = value;
  SetCurrentDisplayValue(value);
  UpdateTextValue(value, false);
}

void TextRollupMeter::ValueChanged(std::int64_t newMeterValue) {
  SetCurrentDisplayValue(newMeterValue);
  UpdateTextValue(newMeterValue, keepZerosDuringRollup);
}

void TextRollupMeter::UpdateTextValue(std::int64_t value, bool keepZeros) {
  const std::string text = GetFormattedText(value, keepZeros);
  for (const auto& label : textComponents) SetText(label, text);
}

void PlainTextRollupMeter::OnCreated() {
  const Ref<Label> own = Get<Label>();
  if (own && !Contains(textComponents, own)) textComponents.push_back(own);
}

void TextBasicMeter::Describe(Fields& fields) {
  MeterBase::Describe(fields);
  fields(NAMED(textComponent));
}

void TextBasicMeter::OnCreated() {
  if (!textComponent) textComponent = Get<Label>();
}

void TextBasicMeter::SetValue(std::int64_t value) {
  SetCurrentDisplayValue(value);
  if (Running()) SetText(textComponent, Write(value));
}

void RichTextIncrementalRollupMeter::Describe(Fields& fields) {
  IncrementalRollupMeterBase::Describe(fields);
  fields(NAMED(textComponent, fixedIncrementAmount));
}

void RichTextIncrementalRollupMeter::OnCreated() {
  if (!textComponent) textComponent = Get<Label>();
}

void RichTextIncrementalRollupMeter::SetValue(std::int64_t value) {
  StopRoutines();
  displayStartValue = displayEndValue = value;
  Show(value, false);
}

void RichTextIncrementalRollupMeter::ValueChanged(std::int64_t newMeterValue) {
  Show(newMeterValue, keepZerosDuringRollup);
}

void RichTextIncrementalRollupMeter::Show(std::int64_t value, bool keepZeros) {
  SetCurrentDisplayValue(value);
  SetText(textComponent, GetFormattedText(value, keepZeros));
}

}  // namespace Games::Shared
