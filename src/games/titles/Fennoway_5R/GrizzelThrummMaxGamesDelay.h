#pragma once

#include "GrizzelThrummMoveDelay.h"
#include "games/bonuses/freegames/FreeGamesParametersForwarder.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"

namespace Games::Fennoway_5R {

// After the last free game that there can be, whoever is still out walks home, straight to the barn. The cells that she
// leaves show what the reels have brought there.
class GrizzelThrummMaxGamesDelay : public Step {
 public:
  void Describe(Fields& fields) override;

  Ref<GrizzelThrummController> grizzelThrummController;
  Ref<ReelContainerBase> reelContainer;
  Ref<FreeGamesParametersForwarder> freeGamesParameters;
  Ref<SymbolWindowForwarder> symbolWindowForwarder;
  float moveDuration = 0.6f;
  float moveDelay = 0.4f;
  Ref<SpriteSequence> leftSequence, rightSequence, upSequence, downSequence;
  DelayObject outroDelay;
  std::vector<Ref<SceneObject>> grizzelThrumms;  // the cow of each cell

 protected:
  void OnCreated() override;
  void OnStarted() override;
  void Perform() override;
  void Rest() override;

 private:
  struct Walker {
    Ref<SceneObject> cow;
    glm::vec3 from;
  };

  void OnFreeGamesParameters(const IFreeGamesParameters& parameters) {
    isMaxFreeGames = parameters.FreeGamesUsed == parameters.FreeGamesAwarded;
  }
  Routine WalkBack(glm::vec3 target);
  Walker SetOut(int reel, bool isWx);
  void OutroFinished(IDelayElement&);
  Ref<SpriteSequence> GetMovementSequence(int reel, const Ref<SpriteSequencePlayer>& player) const;
  void SnapThrumm(int reel);
  void UnSwapSymbol(int reel);

  std::vector<Ref<SpriteSequencePlayer>> grizzelThrummPlayers;
  std::vector<glm::vec3> startPositions;  // beside each other, as the machine may grow meanwhile
  bool isMaxFreeGames = false;
  DelayObject subDelay;
};

}  // namespace Games::Fennoway_5R
