#pragma once

#include "PickAReelReelContainer.h"
#include "games/core/messages/MessageCycleManager.h"

namespace Games::Shared {

// The messages of a game in which the player picks a reel. They make way for him.
class PickAReelMessageCycleManager : public MessageCycleManager {
 public:
  virtual void HideMessageCycle();
  virtual void ShowMessageCycle();
};

// Stands beside the reels of a scene of which some do not stop. As soon as the one before has landed, the player picks
// one of three reels for it, and it lands as he has picked.
class PickAReelController : public Component {
 public:
  void Describe(Fields& fields) override;

  // Whether the player has yet to pick.
  bool IsPickAReelActive() const;

  Ref<PickAReelReelContainer> reelContainer;
  Ref<PickAReelDataForwarder> pickAReelDataForwarder;
  bool isFreeGames = false;
  Ref<PickAReelMessageCycleManager> messageCycleManager;

  // For a player who comes back: what he has picked before is as good as landed. -1 when he has seen no spin before.
  int powerHitReelToPerformPickAReel = -1;

 protected:
  void OnStarted() override;

 private:
  void ReelBounced(int reelIndex);
  void ReelStopped(int reelIndex);
  void PickAReelFinished(int reelIndex);
  void LetPick(int reelIndex);

  int pickedReel = -1;  // that lands now
};

}  // namespace Games::Shared
