#pragma once

#include "engine/input/Collider2D.h"
#include "engine/input/IColliderHandler.h"
#include "games/core/conditions/ConditionObject.h"
#include "games/core/media/steps/WaitSteps.h"
#include "games/core/messages/MessageCycleManager.h"
#include "games/core/reels/ReelContainerBase.h"

namespace Games::GabbloWirth {

using namespace Shared;

// The crow on the wire above the reels. It sits there while the game says certain things, does something else each time
// it is poked, and now and then flies away as the reels begin to turn.
class GabbloWirthCrowController : public Component, public virtual IColliderHandler {
 public:
  void Describe(Fields& fields) override;

  void OnColliderDown() override;

  // How many spins pass before it flies, both included.
  glm::vec2 randomSpinFlyRange{0};
  Ref<MessageCycleManager> messageCycleManager;
  Ref<DelayedTime> messageWaitDelay;  // the message stays for who plays with it
  Ref<ReelContainerBase> reelContainer;
  ConditionObject allowPokeCondition;
  std::vector<int> crowMessageIndices;
  DelayObject flyingFlow;
  ConditionObject crowFlyingCondition;
  std::vector<DelayObject> pokedFlow;  // in turn

 protected:
  void OnCreated() override;

  bool MessageShowing() const;
  // Counts the spins.
  virtual bool ShouldFly();

 private:
  // A crow without the condition never flies.
  bool IsFlying() const { return crowFlyingCondition && crowFlyingCondition.Passes(); }
  int DrawSpinsUntilFly() const;
  void EnableCollider(bool enable);
  void ReelContainer_AllReelsStarted();
  void ReelContainer_AllReelsStopped() { EnableCollider(MessageShowing()); }
  void PokeFlowComplete(IDelayElement&);

  int pokedFlowIndex = -1;
  bool playingPokeFlow = false;
  int spinsUntilFly = -1;
  Ref<Collider2D> colliderReference;
};

}  // namespace Games::GabbloWirth
