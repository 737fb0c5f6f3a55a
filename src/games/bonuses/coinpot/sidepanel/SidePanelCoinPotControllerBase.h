#pragma once

#include "SidePanelCoins.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/SortingGroup.h"
#include "games/bonuses/coinpot/CoinPotController.h"
#include "games/bonuses/overlays/OverlaySymbol.h"
#include "games/core/conditions/ConditionObject.h"
#include "games/core/media/ObjectEnabledChanged.h"
#include "games/core/media/animation/ProgramaticAnimation.h"
#include "integration/cabinet/CrossLayerAnimation.h"
#include "integration/cabinet/GamePanel.h"
#include "integration/casino/ProgressivePanelType.h"

namespace Games::Shared {

// A pot of coins in the casino's panel beside the game. Whatever lies on the symbols of the pot's own kind sends a coin
// there as it lands. While the player has another panel open, coins fly to the small button that leads to the pot. The
// server keeps their number, so that the pot is as full when the player comes back.
//
// The pot belongs to the game and moves into the panel as soon as that is there.
class SidePanelCoinPotControllerBase : public Component, public virtual IPowerhitListener {
 public:
  using AnimationEntry = CoinPotController::AnimationEntry;

  void Describe(Fields& fields) override;

  // SidePanelCoinPotControllerBase.cpp: its coins

  bool AreCoinsAnimating() const { return !coinsAnimating.empty(); }
  int CoinCount() const { return coinList ? coinList->CoinCount() : 0; }  // that have landed
  // With the next spin, or at once.
  void SaveCoinCount(int numCoins);
  void SendPersistentDataRequest(int numCoins, bool resetId);
  void ClearCoinsInPot();
  void FadeOutCoins(bool slam);
  void DisableCoinPhysics();
  // The pot is about to open: it is to look full enough for that.
  void AddCelebrationCoins();

  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) final {}

  // SidePanelPotDisplay.cpp: how it stands in the panel

  // Whether the pot is a picture in its panel, or in front of everything, as when it flies out of there.
  void SwapRenderTexture(bool enableTexture);
  // Wakes what is only there while something moves in the picture, such as steam.
  void EnablePotCamera(bool enable);

  // The jackpot is won: the pot leaves the panel, celebrates and goes back. The targets stand in the game.
  DelayObject GetJackpotIntroFlow(const Ref<SceneObject>& celebrationTarget, const Ref<SceneObject>& midPointTarget,
                                  const Ref<Camera>& activeCamera);
  DelayObject GetJackpotLoopFlow() const { return celebrationLoopFlow; }
  DelayObject GetJackpotOutroFlow(const Ref<SceneObject>& midPointTarget, const Ref<Camera>& activeCamera);
  void CleanupJackpot();

  // The first that shows something; the main one when the game has none of its own.
  static Ref<Camera> FirstActive(const std::vector<Ref<Camera>>& cameras);

  ConditionObject jackpotAvailableCondition;  // whether coins are sent at all
  int defaultStartingCoins = 20;
  Ref<SceneObject> coinPileTemplate;  // has a Match3CoinPotList
  Ref<SceneObject> coinTemplate;      // has a Match3Coin and a body
  Ref<SceneObject> coinListParent;    // all that moves into the panel
  Ref<SceneObject> coinPotParent;     // of the heap
  Ref<SpriteRenderer> coinPotRenderer;
  Ref<Match3CoinDropLocations> dropLocations;
  Ref<SceneObject> panelGameLayer;  // fills the pot's place in the panel
  Ref<SortingGroup> potImage;       // the picture there
  Ref<SceneObject> coinPotCamera;   // what EnablePotCamera wakes
  Ref<ClipPlayer> coinPotShakeAnimation;
  Ref<Clip> coinPotShakeAnimationClip;
  std::vector<AnimationEntry> animationEntries;
  std::vector<AnimationEntry> miniIconPanelEntries;    // towards the small button; the same when there are none
  float miniIconZOffset = 100;                         // how far before the button they arrive
  std::vector<float> coinArcDistances = {0.6666667f};  // for each reel how far along its way a coin bends
  float extraCoinHideTime = 0.2f;                      // seconds, for what falls into a full pot
  std::vector<Ref<AudioHolder>> coinDropSounds;
  Ref<AudioHolder> coinMoveSound;
  DelayObject celebrationIntroFlow, celebrationLoopFlow, celebrationOutroFlow, celebrationResetFlow;
  Ref<IProgramaticAnimation> potIntroAnim, potOutroAnim;
  Integration::ProgressivePanelType sidePanelType = Integration::ProgressivePanelType::Shared;
  bool playCoinDropOnMiniIcon = false;

 protected:
  void OnStarted() override;
  void OnEnabled() override { SetUpPanel(); }
  void OnDisabled() override;
  void OnDestroyed() override;

  // The game's own reels, and the camera that shows them now.
  virtual std::vector<Ref<IReelContainer>> ReelContainers() const = 0;
  virtual Ref<Camera> ActiveCamera() const = 0;
  virtual Integration::CabinetInterface::CrossLayerAnimationId PanelId() const = 0;
  virtual std::string PersistentDataPath() const { return "CoinsInSidePot"; }
  virtual std::string PersistentDataKey() const { return "SidePanelCoinPot"; }
  // What of the pot's kind lies on a symbol.
  virtual Ref<Overlay> TryGetOverlay(const OverlaySymbol& overlaySymbol) const = 0;
  virtual int MinCelebrationCoins() const = 0;
  // Coins that the bonus has found on the reels, when the game opens in it. They were not saved with the others.
  virtual int CoinsOfBonus() const = 0;
  virtual int GetPowerhitCoins(const std::string& featureName, const INetworkData& persistentData);
  virtual void CallSidePanelAnimationFinished();

  void RegisterReelContainers(const std::vector<Ref<IReelContainer>>& reelContainers);
  std::vector<Ref<Overlay>> OverlaysOn(const IReelContainer& reels, int reelIndex) const;

 private:
  struct FlyingCoin {
    int number;
    Ref<SceneObject> coin;  // empty when it has landed on the small button, which still flashes
  };
  // Where coins fly to.
  struct Goal {
    Ref<SceneObject> place;
    bool isPot = false;  // else the small button
    float before = 0;    // so much nearer to the player
    glm::vec3 Position() const { return place->WorldPosition() - glm::vec3(0, 0, before); }
  };

  Ref<Match3CoinPotList> Pile();
  int Cap() const { return dropLocations ? dropLocations->MaxCoinThreshold() : 0; }
  void AddRestingCoins(int count);
  void ReelStoppedHandler(const IReelContainer& reels, int reelIndex);
  void AllReelsStoppedHandler();
  void SendCoinsToPot(glm::vec3 startPosition, int reelIndex);
  Routine Fly(glm::vec3 startPosition, int reelIndex, float delay);
  Goal FindGoal();
  SceneObject& SpawnCoin(const Goal& goal) const;
  Routine FlashIcon(Ref<SceneObject> icon);
  void EndStream();
  void DropCoinInPot(SceneObject& coin, glm::vec3 velocity);
  Routine AwaitRest(Ref<SceneObject> coin);
  Routine DropThrough(Ref<SceneObject> coin);
  void PlayDropSound() const;
  void StopAnimations();

  void SetUpPanel();
  bool IsInPanel() const { return !needsSetup && coinListParent; }
  void TransformRegisteredHandler(Integration::CabinetInterface::CrossLayerAnimationId, const Ref<RectTransform>&) {
    SetUpPanel();
  }
  void DisplayModeChangedHandler(Integration::CabinetInterface::GamePanelDisplayMode,
                                 Integration::CabinetInterface::DisplayModeChangeBehavior) {
    SetUpPanel();
  }
  void PanelEnabledHandler(bool isEnabled);
  // A point of the game as it stands behind the panel.
  glm::vec3 InPanel(glm::vec3 point, const Ref<Camera>& activeCamera) const;
  void Aim(const Ref<IProgramaticAnimation>& animation, glm::vec3 end, const Ref<SceneObject>& midPointTarget,
           const Ref<Camera>& activeCamera) const;

  Ref<Match3CoinPotList> coinList;
  std::vector<FlyingCoin> coinsAnimating;
  std::vector<Ref<SceneObject>> extraCoins;  // that fall through a full pot
  std::vector<Ref<IReelContainer>> registeredReelContainers;
  Ref<SceneObject> currentAnimationTarget;  // of the coins that are on their way
  float coinDelayTime = 0;                  // seconds, by which the next coin arrives later
  int coins = 0;                            // in the pot and on their way there, as the server keeps them
  bool hasUnsavedCoins = false;             // which it would hear of with the next spin
  int sentCoins = 0, droppedCoins = 0;      // so far
  bool needsSetup = true;
  bool renderTextureEnabled = true;
  Ref<Camera> sidePanelCamera;
  Ref<IEnabled> panelContent;
  bool isCelebrating = false;        // and may be away from
  glm::vec3 celebrationStartPos{0};  // its place in the panel
};

}  // namespace Games::Shared
