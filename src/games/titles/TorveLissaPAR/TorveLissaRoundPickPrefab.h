#pragma once

#include "games/bonuses/picks/buttons/PickButton.h"
#include "games/bonuses/picks/rounds/PickControllerDisplays.h"
#include "games/core/flow/powerhit/PowerhitRNG.h"

// The rooms of the temple.
namespace Games::TorveLissaPAR {

using namespace Shared;

// One way in which blocks wall up a room.
struct TorveLissaBlockPickButtonSetup {
  void Describe(Fields& fields) { fields(NAMED(pickButtonContainer, ContainerParent)); }

  Ref<IPickButtonContainer> pickButtonContainer;
  Ref<SceneObject> ContainerParent;
};

class TorveLissaDoorPickButton : public PickButtonPresentation {
 public:
  void Describe(Fields& fields) override;
  Ref<Collider2D> TVLCollider() const { return Collider(); }
};

// How many blocks the player may break behind each door. It is told whose doors they are when the room is built.
class TorveLissaPickValueDisplay : public BasicPickValueDisplay {
 public:
  void SetPickController(const Ref<IPickController>& controller);
};

// Who guards the room: jaguars or boas. The player finds the same ones when he comes back.
class TorveLissaPickGrid : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(jaguarObjects, boaObjects, powerhitRng)); }

  std::vector<Ref<SceneObject>> jaguarObjects, boaObjects;
  Ref<PowerhitRNG> powerhitRng;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
};

// A room of the temple, with blocks to break and, behind them, the doors to the next rooms. Whoever builds the temple
// copies it for each round.
class TorveLissaRoundPickPrefab : public Component {
 public:
  void Describe(Fields& fields) override;

  // Of a round, counted from 0. The deeper the room, the larger the pile.
  void ShowCoinPile(int round);
  void HideCoinPiles();

  std::vector<TorveLissaBlockPickButtonSetup> pickButtonSetups;
  Ref<IPickButtonContainer> pickButtonContainer;            // the doors
  std::vector<Ref<SceneObject>> interiorTempleMountPoints;  // behind each of them
  Ref<ClipPlayer> cameraAnimation;
  std::vector<Ref<ClipPlayer>> doorAnimations;
  Ref<ClipPlayer> summaryScreenAnimation;
  Ref<Label> summaryScreenValue;
  Ref<TorveLissaPickValueDisplay> pickValueDisplay;
  Ref<ClipPlayer> blockPickMessagesAnimation;
  Ref<SceneObject> blockPickCreditMessage, blockPickAdditionalKeyMessage, blockPickKeyMessage;
  Ref<ClipPlayer> bigDoorAnimation, narrowHallwayAnimation, wideHallwayAnimation, doorPickRoomAnimation;
  std::vector<Ref<SceneObject>> coinPileObjects;
  Ref<Camera> interiorCamera;
  Ref<ClipPlayer> blockPickRoomAnimation;

 protected:
  void OnEnabled() override;
};

}  // namespace Games::TorveLissaPAR
