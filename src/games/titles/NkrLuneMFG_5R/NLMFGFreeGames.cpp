#include "NLMFGFreeGames.h"

#include "foundation/formats/NumberAbbreviationUtility.h"
#include "games/core/WriteInto.h"

namespace Games::NkrLuneMFG_5R {

static const Registered<NLMFGFreeGamesMeterController> registeredNLMFGFreeGamesMeterController;
static const Registered<NLMFGFreeGamesDelayedMeterRollup> registeredNLMFGFreeGamesDelayedMeterRollup;
static const Registered<NLMFGSummaryScreenController> registeredNLMFGSummaryScreenController;
static const Registered<NLMFGUpdateGamesRemaining> registeredNLMFGUpdateGamesRemaining;

static constexpr float countingTime = 1.5f;

float NLMFGFreeGamesMeterController::GetVariableRollupTiming() const {
  return countingTime / float(std::max<std::int64_t>(freeGamesData ? freeGamesData->FreeGamesAwarded : 0, 1));
}

// However the scene has picked it.
static std::int64_t WholeNumber(const std::any& value) {
  if (const auto fraction = std::any_cast<float>(&value)) return static_cast<std::int64_t>(*fraction);
  if (const auto fraction = std::any_cast<double>(&value)) return static_cast<std::int64_t>(*fraction);
  return std::atoll(TextOf(value).value_or("").c_str());
}

// Games won again

void NLMFGFreeGamesDelayedMeterRollup::Describe(Fields& fields) {
  fields(NAMED(valuesToRollup, incrementAudio, freeGamesParametersForwarder, retriggerMeterSetup, gamesRemainingMeter));
}

void NLMFGFreeGamesDelayedMeterRollup::UpdateData(const ForwarderData& data) {
  told.AdditionalFreeGamesAwarded = static_cast<int>(WholeNumber(data["AdditionalFreeGamesAwarded"]));
  told.FreeGamesRemaining = WholeNumber(data["FreeGamesRemaining"]);
}

void NLMFGFreeGamesDelayedMeterRollup::Write(std::int64_t games) const {
  WriteInto(valuesToRollup, FormatNumber(games, "n0"));
}

void NLMFGFreeGamesDelayedMeterRollup::Perform() {
  if (retriggerMeterSetup || Games().AdditionalFreeGamesAwarded <= 0) return Finish();
  TimedStep::Perform();
}

Routine NLMFGFreeGamesDelayedMeterRollup::DelayForTime() {
  const std::int64_t left = Games().FreeGamesRemaining, added = Games().AdditionalFreeGamesAwarded;
  for (std::int64_t games = left - added; games < left; ++games) {
    Write(games);
    if (incrementAudio) {
      incrementAudio->Stop(false);
      incrementAudio->Play();
    }
    co_await Seconds(countingTime / float(added));
  }
}

void NLMFGFreeGamesDelayedMeterRollup::Rest() {
  TimedStep::Rest();
  const std::int64_t left = Games().FreeGamesRemaining;
  Write(left);
  if (retriggerMeterSetup && gamesRemainingMeter) {
    gamesRemainingMeter->text = FormatNumber(std::max<std::int64_t>(left - 1, 0), "n0");
  }
}

// The summary

void NLMFGSummaryScreenController::Describe(Fields& fields) {
  SummaryScreenController::Describe(fields);
  total.Describe(fields);
}

std::int64_t NLMFGSummaryScreenController::GetWinAmount() const {
  return WholeNumber(total.dataForwarder->LastData()[total.genericDataName]);
}

void NLMFGSummaryScreenController::PerformDelayAction(const DelayCallback& delayFinished) {
  total.OBSOLETE_textComponent = totalWinText;
  SummaryScreenController::PerformDelayAction(delayFinished);
  total.SetText();
}

// The games that are left

void NLMFGUpdateGamesRemaining::TextAndValue::SetText() const {
  static const std::string remaining = "FreeGamesRemaining";
  if (genericDataName != remaining) return DelayedSetValues::TextAndValue::SetText();
  const ForwarderData& data = dataForwarder->LastData();
  const std::optional<std::string> known = TextOf(data[remaining]);
  const std::optional<std::string> games = known ? known : TextOf(data["NumAvailableSpins"]);
  if (!games) return;
  const std::int64_t left = std::atoll(games->c_str()) - 1;
  const std::string number = abbreviateDigitThreshold < 0
                                 ? FormatNumber(left, "n0")
                                 : Integration::NumberAbbreviationUtility::GetAbbreviatedNumber(
                                       left, abbreviateDigitThreshold, true, "0.#", false, false);
  const std::string text = preFixString + number + postFixString;
  if (OBSOLETE_textComponent) OBSOLETE_textComponent->text = text;
  WriteInto(textComponents, text);
}

void NLMFGUpdateGamesRemaining::Perform() {
  for (const TextAndValue& each : textAndValues) Guard(*this, "SetText", [&] { each.SetText(); });
  Finish();
}

}  // namespace Games::NkrLuneMFG_5R
