#pragma once

#include "foundation/audio/Sound.h"
#include "foundation/texts/TextFieldWrapper.h"

namespace Vorq::Casino {

// Counts down to the moment when an offer, a bonus or an event runs out, by the server's clock: "01:02:05". In the last
// seconds it may change its colour and tick.
class CountdownClock : public Component {
 public:
  void Describe(Fields& fields) override;

  // In milliseconds of the server's clock. It takes effect at once, but does not start the clock.
  void SetExpirationTime(std::int64_t timestamp);
  void StartCountdown();
  void StopCountdown();
  // Shows a time that stands still.
  void SetStartingTime(std::int64_t secondsRemaining);
  // Shows no time, and stands still.
  void Clear();
  void SetTimePrefix(const std::string& prefix) { clockTextPrefix = prefix; }
  void SetDefaultTextColor(Color color);

  enum class ClockState { Unintialized, Expired, Running, Stopped };
  ClockState CurrentState() const { return state; }
  std::int64_t ExpirationTime() const { return expirationTime; }
  double SecondsRemaining() const { return secondsRemaining; }

  Event<int /*seconds*/> OnThreshold;  // one of the thresholdNotifications is reached
  Event<> TimeExpiredEvent;

 protected:
  void OnCreated() override { Init(); }
  void OnEnabled() override;
  void OnDisabled() override;
  void Update() override;

  void Init();
  // The digits that it shows, or, unless it only calculates, the words of abbreviateTime.
  std::string GetCountdownString(double remaining, bool calculateOnly);
  virtual void RenderClockText(double remaining);
  virtual void SetText(const std::string& text);
  virtual void SetTextColor(Color color);

  std::string labelTimeIsUp;  // in place of the zeros

 private:
  bool IsInLastSeconds(double remaining) const;
  double WithoutGoingBack(double remaining);
  void TellThresholds();

  Ref<Foundation::TextFieldWrapper> countdownText;  // the one on its own object, when there is none
  std::string clockTextPrefix;
  bool countdownEnabled = false;  // the last seconds are special
  int countdownThreshold = 0;     // in seconds
  Color countdownTextColor;
  Foundation::Sound countdownAudio;  // once a second
  Foundation::Sound completeAudio;
  bool removePadding = false;  // "1:05" in place of "01:05"
  std::vector<int> thresholdNotifications;
  bool abbreviateTime = false;  // "3 hrs 25 mins"
  bool useSingleLetterAbbreviation = false;

  ClockState state = ClockState::Unintialized;
  std::int64_t expirationTime = 0;
  double secondsRemaining = 0;
  std::optional<double> leastRemaining;  // until that time
  std::optional<double> rendered;
  Color defaultTextColor;
  int lastTick = -1;
  bool hasDays = false, hasHours = false;  // since the time was set, so that the text does not jump
  std::vector<int> comingNotifications;
};

// Runs the clock until then. Some features have no end, which leaves it empty, and some templates no clock.
void CountDown(const Ref<CountdownClock>& clock, std::optional<std::int64_t> end);

}  // namespace Vorq::Casino
