#pragma once

#include "games/core/data/IDataForwarder.h"
#include "games/core/media/animation/ProgramaticAnimation.h"
#include "games/core/reels/ReelContainerBase.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/TimedStep.h"

namespace Games::NkrLuneMFG_5R {

using namespace Shared;

// Mousetraps have landed on the reels, and the mouse can't leave their cheese alone. She hops from one to the next,
// reel by reel, and each piece is worth more than the last, until a trap snaps. How many she gets says the server.
class MouseAmongTraps : public TimedStep, public virtual IDataForwarder, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void ForwardData(const INetworkData& spinResult) override;
  void Cleanup() override;

  Ref<ReelContainerBase> reelContainer;
  std::string trap = "MT";                                           // the symbol
  std::string cheeseTaken = "CheeseTaken", trapSnaps = "TrapSnaps";  // its clips
  Ref<SceneObject> home;                                             // she stands there otherwise
  // They move her, and all of them the same object.
  Ref<ProgramaticArcAnimation> leaves, hops, returns;
  float hopHeight = 150;
  std::vector<Ref<Label>> prices;  // one for each trap
  float secondsPerPiece = 0.3f;
  DelayObject setsOff, takes, snaps, hasAll;

 protected:
  Routine DelayForTime() override;
  void Rest() override;

 private:
  std::vector<Ref<Symbol>> Traps() const;
  Routine Hop(Ref<ProgramaticArcAnimation> hop, Ref<SceneObject> from, Ref<SceneObject> to);
  void Visit(size_t index);
  void ShowAtHome(bool isAtHome) const;

  std::vector<std::int64_t> pieces;  // what she gets, in coins
  std::vector<Ref<Symbol>> traps;
  size_t visited = 0;
};

}  // namespace Games::NkrLuneMFG_5R
