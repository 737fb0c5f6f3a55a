#pragma once

#include "games/bonuses/freegames/FreeGamesPowerHitScene.h"
#include "games/core/dash/Button.h"
#include "games/core/data/generic/GenericDataForwarder.h"

namespace Games::NkrLuneMFG_5R {

using namespace Shared;

// A base game that goes on to the choice of a bonus as soon as it is back, when the server has said so. No popup comes
// in between.
template <class Scene>
class BonusChoiceScene : public Scene, public virtual IDataListener<ForwarderData> {
 public:
  // Where the server leads next.
  void UpdateData(const ForwarderData& location) override;
  void TakeControl(const std::vector<GameControlReason>& reasons) override;

  bool AnotherBonus() const { return currentGameName == "BonusChoice"; }

 private:
  std::string currentGameName;
};

class NLMFGReelSceneController : public BonusChoiceScene<ReelSceneController> {};
class NLMFGReelSceneControllerWithFeatures : public BonusChoiceScene<ReelsceneControllerWithFeatures> {};

// Free games that the player may give back, for a bonus of the server's choice. He presses a button, and the next play
// asks for it instead of turning the reels.
class NLMFGFreeGamesReelSceneController : public FreeGamesPowerHitScene {
 public:
  void Describe(Fields& fields) override;

  bool PerformPlay() override;
  void HideScene() override;
  void TakeControl(const std::vector<GameControlReason>& reasons) override;
  void AllDataForwarded(const std::string& command) override;

  Ref<ButtonBase> brokkaLendeButton;
  Ref<SceneObject> BKLPressedGraphic;
  DelayObject pickButtonPressedDelay;
  Ref<SceneObject> offer;  // seen while there are games to give back

 protected:
  void OnStarted() override;
  void PrepareSpin() override;
  void PreSpinDelayFinished(IDelayElement& step) override;
  void OnFreeGamesParametersreceived(const IFreeGamesParameters& parameters) override;

 private:
  void PickButtonPressed(const std::string&);
  void HearButton(bool hear);
  void ShowPressed(bool pressed);

  std::int64_t freeGamesUsed = -1;
  bool brokkaLendePressed = false;
};

}  // namespace Games::NkrLuneMFG_5R
