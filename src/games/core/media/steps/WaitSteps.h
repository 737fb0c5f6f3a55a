#pragma once

#include "games/core/steps/IParameterizedDelayElement.h"
#include "games/core/steps/TimedStep.h"

namespace Games::Shared {

// A pause, in seconds. With requireGameControl it holds its breath while a popup is open or the line is down.
class PauseStep : public TimedStep {
 public:
  void Describe(Fields& fields) override { fields(NAMED(requireGameControl)); }

  bool requireGameControl = false;

 protected:
  void Perform() override { Begin(requireGameControl ? GameControlledTimer() : DelayForTime()); }

  virtual float Length() const = 0;
  Routine DelayForTime() override;
  // Follows the length when that changes.
  virtual Routine GameControlledTimer();
};

// A pause of a fixed length.
class DelayedTime : public PauseStep, public virtual IParameterizedDelayElement<float> {
 public:
  void Describe(Fields& fields) override;

  void SetParameter(float value) override { delayTime = value; }
  // False when a pause goes on that keeps its old length.
  virtual bool ChangeDelayTime(float newDelayTime, bool restartActiveDelay);
  // Whether there was one to start anew.
  virtual bool RestartWaitTime();

  float delayTime = 0;

 protected:
  float Length() const override { return delayTime; }
};

// Another length each time.
class DelayedRandomTime final : public DelayedTime {
 public:
  void Describe(Fields& fields) override;

  float timeMin = 0;
  float timeMax = 0;

 protected:
  void Perform() override;
};

// As long as all that it lists takes together, less what it subtracts.
class DelayedWaitForItems : public PauseStep {
 public:
  struct DurationItems {
    Ref<Clip> animationTime;
    Ref<AudioClip> audioTime;
    float time = 0;

    void Describe(Fields& fields) { fields(NAMED(animationTime, audioTime, time)); }
    float GetTime() const;
  };

  void Describe(Fields& fields) override;

  std::vector<DurationItems> addItems;
  std::vector<DurationItems> subtractItems;
  float DelayTime = 0;  // computed from them once

 protected:
  void OnCreated() override;
  float Length() const override { return DelayTime; }
};

// As long as a clip, and a bit more or less.
class DelayedAnimationTimeOffset : public TimedStep {
 public:
  void Describe(Fields& fields) override { fields(NAMED(animation, offset)); }

  Ref<Clip> animation;
  float offset = 0;

 protected:
  Routine DelayForTime() override;

 private:
  std::optional<float> waitTime;  // as it was at the first time
};

// Lets the player see the result before the next automatic spin.
class DelayedAutoPlayPause : public TimedStep {
 protected:
  Routine DelayForTime() override;
};

// Until the frame has been drawn.
class DelayedWaitForEndOfFrame : public TimedStep {
 protected:
  Routine DelayForTime() override;
};

// Until no popup is open, no scene changes and the line stands.
class DelayedEnsureGameControl final : public Step {
 protected:
  void Perform() override;
};

// Shakes the phone, unless the player has switched the sound off.
class DelayedVibrate : public Step {
 protected:
  void Perform() override;
};

// Calls back later. Any component may put one on its object.
class DelayProxy final : public Component {
 public:
  void DelayCallback(float delay, const Event<>& callback) { StartRoutine(CallLater(delay, callback)); }

 private:
  Routine CallLater(float delay, Event<> callback);
};

}  // namespace Games::Shared
