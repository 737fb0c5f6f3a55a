#include "CountdownClock.h"

#include "casino/model/ICasinoModel.h"
#include "foundation/formats/CasinoUtils.h"
#include "platform/Log.h"

namespace Vorq::Casino {

static const Registered<CountdownClock> registeredCountdownClock;

void CountdownClock::Describe(Fields& fields) {
  fields("CountdownText, ClockTextPrefix, CountdownEnabled, CountdownThreshold, CountdownTextColor", countdownText,
         clockTextPrefix, countdownEnabled, countdownThreshold, countdownTextColor);
  fields("CountdownAudio, CompleteAudio, RemovePadding, ThresholdNotifications", countdownAudio.clip,
         completeAudio.clip, removePadding, thresholdNotifications);
  fields("AbbreviateTime, UseSingleLetterAbbreviation, LabelTimeIsUp", abbreviateTime, useSingleLetterAbbreviation,
         labelTimeIsUp);
}

// Others may use the clock before it is created.
void CountdownClock::Init() {
  if (state != ClockState::Unintialized) return;
  state = ClockState::Stopped;
  if (!countdownText) countdownText = Get<Foundation::TextFieldWrapper>();
  if (!countdownText) return Platform::Log::Error(Identify(*this) + " needs a text field wrapper on its object");
  defaultTextColor = countdownText->GetTextColor();
  countdownText->SetText("");
}

void CountdownClock::OnEnabled() {
  countdownAudio.Load();
  completeAudio.Load();
}

void CountdownClock::OnDisabled() {
  countdownAudio.Unload();
  completeAudio.Unload();
}

void CountdownClock::SetText(const std::string& text) {
  Init();
  if (countdownText) countdownText->SetText(text);
}

void CountdownClock::SetTextColor(Color color) {
  Init();
  if (countdownText) countdownText->SetTextColor(color);
}

void CountdownClock::SetDefaultTextColor(Color color) {
  Init();
  defaultTextColor = color;
}

void CountdownClock::StartCountdown() {
  Init();
  state = ClockState::Running;
}

void CountdownClock::StopCountdown() {
  Init();
  state = ClockState::Stopped;
}

std::string CountdownClock::GetCountdownString(double remaining, bool calculateOnly) {
  const bool isOver = remaining <= 0;
  const auto seconds = isOver ? 0 : static_cast<std::int64_t>(remaining);
  const std::int64_t days = seconds / 86400, hours = seconds / 3600 % 24;
  hasDays |= days > 0;
  hasHours |= hours > 0;
  if (abbreviateTime && !calculateOnly && !isOver) {
    return clockTextPrefix + CasinoUtils::AbbreviateTime(remaining, useSingleLetterAbbreviation, removePadding);
  }
  // In the end the zeros are as many as there have been digits.
  const bool showsDays = isOver ? hasDays : days > 0;
  const bool showsHours = isOver ? hasDays || hasHours : days > 0 || hours > 0;
  std::string text = clockTextPrefix;
  if (showsDays) text += FormatNumber(days, removePadding ? "0:" : "00:");
  if (showsHours) text += FormatNumber(hours, removePadding && !hasDays ? "0:" : "00:");
  text += FormatNumber(seconds / 60 % 60, removePadding && !hasDays && !hasHours ? "0:" : "00:");
  return text + FormatNumber(seconds % 60, "00");
}

void CountdownClock::RenderClockText(double remaining) {
  const bool isUp = remaining <= 0 && !labelTimeIsUp.empty();
  SetText(isUp ? labelTimeIsUp : GetCountdownString(remaining, false));
}

void CountdownClock::SetStartingTime(std::int64_t seconds) {
  Init();
  const auto remaining = static_cast<double>(seconds);
  if (countdownText) countdownText->PrecacheDynamicValue(GetCountdownString(remaining, true));
  RenderClockText(remaining);
}

void CountdownClock::Clear() {
  StopCountdown();
  expirationTime = 0;
  SetText("");
}

static double SecondsUntil(std::int64_t time) {
  const auto model = ICasinoModel::Instance();
  return static_cast<double>(time - (model ? model->ServerTime() : 0)) / 1000;
}

bool CountdownClock::IsInLastSeconds(double remaining) const {
  return countdownEnabled && std::trunc(remaining) <= countdownThreshold;
}

void CountdownClock::SetExpirationTime(std::int64_t timestamp) {
  Init();
  if (std::exchange(expirationTime, timestamp) != timestamp) leastRemaining.reset();
  hasDays = hasHours = false;
  rendered.reset();
  comingNotifications.clear();
  const double remaining = std::trunc(SecondsUntil(timestamp));
  const std::string digits = GetCountdownString(remaining, true);
  if (countdownText) countdownText->PrecacheDynamicValue(digits);
  if (!IsInLastSeconds(remaining)) return SetTextColor(defaultTextColor);
  SetTextColor(countdownTextColor);
  std::copy_if(thresholdNotifications.begin(), thresholdNotifications.end(), std::back_inserter(comingNotifications),
               [&](int mark) { return mark < remaining; });
}

// Every message sets the server's clock a little forward or back. Nobody sees that here.
double CountdownClock::WithoutGoingBack(double remaining) {
  const bool isJitter = leastRemaining && remaining > *leastRemaining && remaining < *leastRemaining + 2;
  if (!isJitter) leastRemaining = remaining;
  return *leastRemaining;
}

void CountdownClock::Update() {
  if (state != ClockState::Running || !ICasinoModel::Instance()) return;
  secondsRemaining = WithoutGoingBack(SecondsUntil(expirationTime));
  if (std::exchange(rendered, secondsRemaining) == secondsRemaining) return;
  if (secondsRemaining <= 0) state = ClockState::Expired;
  RenderClockText(secondsRemaining);
  if (state == ClockState::Expired) {
    SetTextColor(defaultTextColor);
    completeAudio.Play();
  } else if (IsInLastSeconds(secondsRemaining)) {
    SetTextColor(countdownTextColor);
    const int tick = static_cast<int>(secondsRemaining);
    if (std::exchange(lastTick, tick) != tick) countdownAudio.Play();
  }
  TellThresholds();
  if (state == ClockState::Expired) TimeExpiredEvent();
}

void CountdownClock::TellThresholds() {
  const auto isComing = [this](int mark) { return mark < secondsRemaining; };
  const auto due = std::stable_partition(comingNotifications.begin(), comingNotifications.end(), isComing);
  const std::vector<int> marks(due, comingNotifications.end());
  comingNotifications.erase(due, comingNotifications.end());
  for (const int mark : marks) OnThreshold(mark);
}

void CountDown(const Ref<CountdownClock>& clock, std::optional<std::int64_t> end) {
  if (!clock) return;
  if (!end) return clock->Clear();
  clock->SetExpirationTime(*end);
  clock->StartCountdown();
}

}  // namespace Vorq::Casino
