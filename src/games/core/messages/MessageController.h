#pragma once

#include "games/core/media/animation/ClipSteps.h"

namespace Games::Shared {

// Messages that are single clips: one at the beginning, some that take turns, and some that follow each other, such as
// one for each free game. Games say which ones are due; performed, it plays those that have changed since the last
// time.
class MessageController : public DelayedAnimations {
 public:
  void Describe(Fields& fields) override;

  // Shows at once how things stand.
  void ForceDisplayCurrentMessages();
  // The next message comes after the first one again.
  virtual void Reset();

  // -1 while there is none.
  std::int64_t CyclicalMessageIndex() const { return cyclicalMessageIndex; }
  virtual void SetCyclicalMessageIndex(std::int64_t index) { cyclicalMessageIndex = index; }
  virtual void NextCyclicalMessage() { SetCyclicalMessageIndex(Round(cyclicalMessageIndex + 1)); }
  virtual void PreviousCyclicalMessage() { SetCyclicalMessageIndex(Round(cyclicalMessageIndex - 1)); }
  std::int64_t SequentialMessageIndex() const { return sequentialMessageIndex; }
  virtual void SetSequentialMessageIndex(std::int64_t index) { sequentialMessageIndex = index; }
  virtual void NextSequentialMessage() { SetSequentialMessageIndex(sequentialMessageIndex + 1); }
  virtual void PreviousSequentialMessage() { SetSequentialMessageIndex(sequentialMessageIndex - 1); }

  AnimationPairing introMessage;
  std::vector<AnimationPairing> cyclicalMessages;
  std::vector<AnimationPairing> sequentialMessages;

 protected:
  void OnCreated() override;
  void OnStarted() override;
  void OnDisabled() override { Reset(); }
  void Perform() override;
  void Rest() override;

 private:
  std::int64_t Round(std::int64_t index) const;
  // The messages that have changed. From now on they count as shown.
  std::vector<AnimationPairing> TakeChanges();

  bool introMessageDisplayed = false;
  std::int64_t cyclicalMessageIndex = -1;
  std::int64_t sequentialMessageIndex = -1;
  std::int64_t displayedCyclicalMessage = -1;
  std::int64_t displayedSequentialMessage = -1;
};

}  // namespace Games::Shared
