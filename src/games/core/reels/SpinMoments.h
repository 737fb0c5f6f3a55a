#pragma once

#include "IReelContainer.h"

namespace Games::Shared {

// When the things that lie over the reels change: those of the last spin go, and those of the reply come. The reply is
// often there before all reels have started, and a slammed reel may land before that, too. So whoever lays something
// there keeps what a reply says, and waits for the moment to show it:
//
//   spin->Follow(*reelContainer);
//   spin->LastSpinEnds.Add(this, &Beetles::FlyAway);
//   spin->ReplyIsDue.Add(this, &Beetles::Land);
//
//   void Beetles::PlacesReceived(const Places& places) { next = places, spin->TakeReply(); }
class SpinMoments : public Object {
 public:
  void Follow(IReelContainer& reels);
  // A reply that comes while the reels are hidden is about those of another scene.
  void TakeReply();
  // For who sees the new spin by something that the reels do not tell of.
  void EndLastSpin();

  Event<> LastSpinEnds;  // all reels have started, or one of them lands already
  Event<> ReplyIsDue;    // that, and the reply is there

 private:
  void Begin();
  void ReelLands(int) { EndLastSpin(); }
  void CheckReply();

  Ref<Component> followed;
  bool lastSpinRemains = false;
  bool awaitsReply = false;
  bool hasReply = false;
};

}  // namespace Games::Shared
