#pragma once

#include "games/bonuses/wilds/ReelsAwaitWilds.h"
#include "games/core/data/IDataForwarder.h"
#include "games/core/media/sprites/SpriteSequencePlayer.h"
#include "games/core/reels/ReelContainer.h"
#include "games/core/steps/TimedStep.h"

namespace Games::VandroQuessel {

using namespace Shared;

// In some spins the reels run away. A mole comes up beneath each that has a target, and nails it there; the others land
// when all of these hold still. It is what a ReelsAwaitWilds waits for. A slam has all arrows in place at once.
class HoldStill : public TimedStep, public virtual IDataForwarder {
 public:
  void Describe(Fields& fields) override;
  // Whether they run away in this spin.
  void ForwardData(const INetworkData& reply) override;

  Ref<ReelContainer> reelContainer;
  Ref<ReelStopsDataForwarder> reelStopsForwarder;
  // By reel. An arrow stays in its target until that reel turns again.
  std::vector<Ref<ClipPlayer>> moles;
  std::vector<Ref<SpriteSequencePlayer>> bows;
  std::vector<Ref<ClipPlayer>> arrows;
  DelayObject shout, draw;
  std::vector<DelayObject> hits;  // for the first arrow, the second …

 protected:
  void OnStarted() override;
  void Perform() override;
  Routine DelayForTime() override;
  void Rest() override;

 private:
  struct Target {
    int reel = 0;
    glm::vec2 eye;  // as the arrows see it
  };

  std::vector<Target> Targets() const;
  void Run(float speed) const;
  void Aim(const Target& target) const;
  void Hit(const Target& target) const;
  void ReelStarted(int reel);

  bool runAway = false;      // in the spin that the last reply was for
  bool runs = false;         // they do
  std::vector<Target> left;  // still to be hit
};

}  // namespace Games::VandroQuessel
