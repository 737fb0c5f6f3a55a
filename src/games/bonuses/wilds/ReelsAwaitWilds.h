#pragma once

#include "games/core/reels/ReelController.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// Lets all reels turn until the wilds have arrived. The step that brings them begins when every reel turns and the
// reply is there; as it ends, the reels land. Until then no reel can be stopped by itself. A player who slams them ends
// the step: it then puts everything in place at once, in its InterruptReset.
class ReelsAwaitWilds : public ReelController {
 public:
  void Describe(Fields& fields) override;

  void Spin() override;
  bool Slam() override;
  void CancelSpin() override;
  // Reels of some games can be touched one by one.
  void PreventIndividualReelSlam(bool prevent) override;
  void AllDataForwarded(const std::string& command) override;

  DelayObject arrival;

 protected:
  void OnStarted() override;
  // Whether this spin brings any. Otherwise the reels land as usual.
  virtual bool WildsArrive() const { return true; }

 private:
  enum class Wilds { Awaited, Arriving, There };

  void AllReelsStarted();
  void GoOn();
  void Arrived(IDelayElement&) { Release(); }
  void Release();
  void EndArrival();

  bool allReelsStarted = false;
  bool stopsAreKnown = false;
  Wilds wilds = Wilds::There;
};

}  // namespace Games::Shared
