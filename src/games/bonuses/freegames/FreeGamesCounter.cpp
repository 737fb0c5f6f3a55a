#include "FreeGamesCounter.h"

#include "games/core/WriteInto.h"
#include "games/core/data/generic/NumberOf.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "platform/Log.h"

namespace Games::Shared {

using Integration::CabinetInterface::ICabinetManager;

static const Registered<FreeGamesCounter> registeredFreeGamesCounter;
static const Registered<ToldFreeGamesCounter> registeredToldFreeGamesCounter{
    "Games.PemberQuin.PemberQuinFreeGamesMeter", "Games.VelMora.BaseGame.Control.VMRFreeGamesMetersController"};
static const Registered<DelayedFreeGamesCounterAction> registeredDelayedFreeGamesCounterAction{
    "Games.NkrLuneMFG_5R.NLMFGDelayedFreeGamesMeterController", "Games.PemberQuin.DelayedPemberQuinFreeGamesMeter",
    "Games.VelMora.BaseGame.Control.VMRDelayedFreeGamesMeter"};

void FreeGamesCounter::Describe(Fields& fields) {
  fields(NAMED(rollupWithWinMeter, dontExceedRollupTiming, useVariableRollupTimings, freeGamesForwarder, incrementAudio,
               incrementAudioDelay, rollupSetting, incrementAmount, rollupTiming, variableRollupTimings,
               totalGamesStartValue, totalGamesAwardedText, gamesRemainingText, gamesUsedText));
}

void FreeGamesCounter::OnStarted() {
  if (freeGamesForwarder) {
    freeGamesForwarder->DataReceived.Add(this, &FreeGamesCounter::FreeGamesForwarder_DataReceived);
  }
}

void FreeGamesCounter::OnEnabled() {
  if (rollupWithWinMeter) {
    ICabinetManager::Instance()->WinRollupStartedEvent.AddUnique(this, &FreeGamesCounter::WinRollupStarted);
  }
}

void FreeGamesCounter::OnDisabled() {
  rollingUp = false;
  if (const auto cabinet = ICabinetManager::Instance()) {
    cabinet->WinRollupStartedEvent.Remove(this, &FreeGamesCounter::WinRollupStarted);
  }
}

// What it shows

void FreeGamesCounter::Write(const std::vector<Ref<Label>>& texts, std::int64_t amount) {
  WriteInto(texts, FormatNumber(amount));
}

void FreeGamesCounter::SetTotalGamesAwardedText(std::int64_t amount) {
  totalGamesAwardedDisplayed = amount;
  Write(totalGamesAwardedText, amount);
}

void FreeGamesCounter::MatchData() {
  if (!freeGamesData) return;
  SetTotalGamesAwardedText(freeGamesData->FreeGamesAwarded);
  SetGamesRemainingText(freeGamesData->FreeGamesRemaining);
  SetGamesUsedText(freeGamesData->FreeGamesUsed);
}

void FreeGamesCounter::IncrementGamesPlayed() {
  if (!freeGamesData) {
    const auto locations = GameLocationManager::Instance();
    const GameLocationData place = locations ? locations->Data().value_or(GameLocationData()) : GameLocationData();
    Platform::Log::Error(locations ? "FreeGamesData is null.  CurrentLocation: " + place.CurrentLocation +
                                         " NextLocation: " + place.NextLocation +
                                         " PreviousLocation: " + place.PreviousLocation
                                   : "FreeGamesData is null.  Cannot display game location because "
                                     "GameLocationManager.Instance is null");
    return;
  }
  SetGamesRemainingText(freeGamesData->FreeGamesRemaining - 1);
  SetGamesUsedText(freeGamesData->FreeGamesUsed + 1);
}

void FreeGamesCounter::ResetText() {
  SetTotalGamesAwardedText(totalGamesStartValue);
  SetGamesUsedText(0);
  SetGamesRemainingText(0);
}

// The count

float FreeGamesCounter::GetVariableRollupTiming() const {
  const FreeGamesRollupTiming* best = nullptr;
  for (const FreeGamesRollupTiming& each : variableRollupTimings) {
    const bool holds = freeGamesData && each.minFreeGames < freeGamesData->FreeGamesAwarded;
    if (holds && each.minFreeGames > (best ? best->minFreeGames : -1)) best = &each;
  }
  return best ? best->rollupTime : rollupTiming;
}

void FreeGamesCounter::RollupTotalGamesText(const Event<>& complete) {
  const float timing = useVariableRollupTimings ? GetVariableRollupTiming() : rollupTiming;
  if (rollupSetting == RollupTimeSettings::Duration) {
    RollupTotalGamesText_TimeBased(timing, complete);
  } else {
    StartRollup(timing, complete);
  }
}

void FreeGamesCounter::RollupTotalGamesText_TimeBased(float duration, const Event<>& complete) {
  const std::int64_t missing = std::max<std::int64_t>(Awarded() - totalGamesAwardedDisplayed, 1);
  StartRollup(duration / float(missing), complete);
}

// Where nobody sees it, it is over at once.
void FreeGamesCounter::StartRollup(float incrementTime, const Event<>& complete) {
  StopRoutines();
  rollupCallback.Add(complete);
  if (Running()) {
    StartRoutine(PerformTotalGamesTextRollup(incrementTime));
  } else {
    const Event<> waiting = rollupCallback.Take();
    SnapTotalGamesText();
    waiting();
  }
}

Routine FreeGamesCounter::PerformTotalGamesTextRollup(float incrementTime) {
  rollingUp = true;
  static constexpr std::int64_t mostCounted = 100;  // of more, the last ones: the player waits for the end
  const int step = std::max(incrementAmount, 1);
  int counted = 0;
  const std::int64_t shown = std::max(totalGamesAwardedDisplayed, Awarded() - mostCounted * step);
  for (std::int64_t next = shown + step; next <= Awarded(); next += step) {
    SetTotalGamesAwardedText(next);
    PlayIncrementAudio(++counted);
    incrementAudioDelay->PerformDelayAction({});
    if (next < Awarded()) co_await Seconds(incrementTime);
  }
  rollingUp = false;
  const Event<> waiting = rollupCallback.Take();  // who hears that it is complete may end the count
  RollupComplete();
  PlayCompleteAudio(counted);
  waiting();
}

void FreeGamesCounter::PlayIncrementAudio(int) {
  if (!incrementAudio) return;
  incrementAudio->Stop(true);
  incrementAudio->Play();
}

void FreeGamesCounter::SnapTotalGamesText() {
  StopRoutines();
  rollingUp = false;
  rollupCallback = {};
  SetTotalGamesAwardedText(Awarded());
}

void FreeGamesCounter::WinRollupStarted(float duration) {
  if (totalGamesAwardedDisplayed >= Awarded()) return;
  if (duration > 0 && (!dontExceedRollupTiming || duration < rollupTiming)) {
    RollupTotalGamesText_TimeBased(duration);
  } else {
    RollupTotalGamesText();
  }
}

// The one that is told

ToldFreeGamesCounter::ToldFreeGamesCounter() {
  freeGamesData.emplace();
  rollupTiming = 0.5f;
}

void ToldFreeGamesCounter::Describe(Fields& fields) {
  FreeGamesCounter::Describe(fields);
  fields(NAMED(totalGamesAwardedDataName, gamesRemainingDataName, gamesUsedDataName));
  fields.Formerly("rollupAudio", incrementAudio);
  fields.Formerly("rollupSpeed", rollupTiming);
}

void ToldFreeGamesCounter::UpdateData(const ForwarderData& data) {
  const auto take = [&](const std::string& name, auto& number) {
    if (const auto value = NumberOf(data[name])) {
      number = static_cast<std::remove_reference_t<decltype(number)>>(*value);
    }
  };
  take(totalGamesAwardedDataName, freeGamesData->FreeGamesAwarded);
  take(gamesUsedDataName, freeGamesData->FreeGamesUsed);
  freeGamesData->FreeGamesRemaining = freeGamesData->FreeGamesAwarded - freeGamesData->FreeGamesUsed;  // if nobody says
  take(gamesRemainingDataName, freeGamesData->FreeGamesRemaining);
}

// The step

void DelayedFreeGamesCounterAction::Perform() {
  if (!freeGamesMeters) return Finish();
  switch (action) {
    case AvailableActions::MatchData:
      freeGamesMeters->MatchData();
      return Finish();
    case AvailableActions::IncrementGamesPlayed:
      freeGamesMeters->IncrementGamesPlayed();
      return Finish();
    case AvailableActions::Reset:
      freeGamesMeters->ResetText();
      return Finish();
    case AvailableActions::RollupTotalGamesText:
      return freeGamesMeters->RollupTotalGamesText({this, &DelayedFreeGamesCounterAction::RollupFinished});
    case AvailableActions::WaitRollupComplete:
      if (!freeGamesMeters->RollingUp()) return Finish();
      freeGamesMeters->RollupComplete.AddUnique(this, &DelayedFreeGamesCounterAction::RollupFinished);
  }
}

void DelayedFreeGamesCounterAction::Rest() {
  if (!freeGamesMeters) return;
  freeGamesMeters->RollupComplete.Remove(this, &DelayedFreeGamesCounterAction::RollupFinished);
  const bool counts =
      action == AvailableActions::RollupTotalGamesText || action == AvailableActions::WaitRollupComplete;
  if (counts) freeGamesMeters->SnapTotalGamesText();
}

}  // namespace Games::Shared
