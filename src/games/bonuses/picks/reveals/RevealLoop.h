#pragma once

#include "games/core/dash/slams/ISlamInputDetector.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// The player has picked, and now sees what it has brought: one after another, until he has seen all or is in a hurry.
// It is a part of whatever knows what there is to see:
//
//   void Bonus::OnCreated() { loop.Showing.Add(this, &Bonus::Show); loop.Complete.Add(this, &Bonus::ShowTotal); }
//   void Bonus::PlayOutro() { loop.Start(catches.Count(), seenBefore); }
//   void Bonus::Show(int index) { meter->ChangeValue(catches[index].total); }  // which then rolls in the step
class RevealLoop final : public Object {
 public:
  // Content has several names for the detector, what comes before the first one, and the step that shows one.
  void Describe(Fields& fields, std::string_view names) { fields(names, slamDetector, introDelay, revealDelay); }

  // Goes on with the first one that the player has not seen.
  void Start(int count, int seen = 0);
  // Ends it where it is. Nobody hears of that.
  void Stop();
  void GoOn() {
    if (isRunning) ShowNext();
  }
  int Seen() const { return seen; }

  Event<int> Showing;  // its index, before the step begins
  Event<int> HasSeen;  // so many of them: the time to save that
  Event<> Slammed;     // before the rest counts as seen
  Event<> MayNotSlam;  // the player has tried to while something is shown that nobody may miss
  Event<> Complete;
  Event<> Pausing;  // between two of them. Whoever hears it says when to GoOn

  Ref<ISlamInputDetector> slamDetector;
  DelayObject introDelay;
  DelayObject revealDelay;
  std::optional<int> slamsTo;  // something that nobody may miss: a slam goes on with it

 private:
  void ShowNext();
  void IntroOver(IDelayElement&) { ShowNext(); }
  void RevealOver(IDelayElement&);
  void Slam();
  void InterruptSteps();

  int count = 0;
  int seen = 0;
  bool isRunning = false;
};

}  // namespace Games::Shared
