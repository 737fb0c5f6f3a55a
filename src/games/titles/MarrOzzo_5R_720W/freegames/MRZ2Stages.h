#pragma once

#include "../bobbers/BobberPickDisplay.h"
#include "MRZ2FreeGamesRevealController.h"
#include "MRZ2FreeGamesScene.h"
#include "MRZ2WildFishController.h"
#include "games/bonuses/picks/buttons/PickButton.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/reels/ReelController.h"

// What a free game is made of.
namespace Games::MarrOzzo_5R_720W {

// The player picks the floats that are his for all free games.
class MRZ2PickSelection final : public MRZ2BonusStage {
 public:
  void Describe(Fields& fields) override;

  void HandlePowerhitLoad(const INetworkData& powerhitData, const Ref<MRZ2BonusStage>& currentStage) override;
  void PrepareLoad(bool isPowerhit) override;
  void Perform(bool isPowerhit) override;
  void Cleanup() override;

  Ref<PickButtonContainer> buttons;
  std::vector<Ref<BobberPickDisplay>> bobbers;  // by pick index
  DelayObject introFlow, outroFlow, idleFlow, stopIdleFlow, pickSelectedAudioFlow;
  Ref<SceneObject> counterObject;
  std::vector<Ref<Label>> counterText;

 protected:
  void OnStarted() override;

 private:
  bool IsPicked(int index) const { return std::ranges::count(data->PickIndices, index) > 0; }
  int PicksLeft() const { return data->PickCount - static_cast<int>(data->PickIndices.size()); }
  void UpdateCounter();
  void EnterIdle();
  void IntroComplete(IDelayElement&) { EnterIdle(); }
  void PickSelected(IPickButton& button);
  void OutroComplete(IDelayElement&) { InvokeComplete(); }
};

// Tells which symbol fills whole reels, in this game or in the next one.
class MRZ2KingStacksMessage final : public Component {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(introAnimation, loopAnimation, resetAnimation, canvasAnimator, symbols));
  }

  void Show(const std::string& symbol);
  void PlayIntro() { Play(introAnimation); }
  void PlayLoop() { Play(loopAnimation); }
  void StopLoop();
  void Hide(bool playReset);

  Ref<Clip> introAnimation, loopAnimation, resetAnimation;
  Ref<ClipPlayer> canvasAnimator;
  std::vector<MRZ2SymbolObject> symbols;

 private:
  void Play(const Ref<Clip>& clip);
};

// What the stages with reels share: how many games there are, and what has been won for them.
class MRZ2ReelState : public MRZ2BonusStage {
 public:
  void Describe(Fields& fields) override;

  void ShowNextKingStack();

  Ref<Label> gamesPlayedText, gamesRemainingText;
  Ref<MRZ2WildFishController> wildFish;
  DelayObject mult3xLoop, mult5xLoop;
  Ref<MRZ2KingStacksMessage> nextGameMessage, currentGameMessage;

 protected:
  void ShowCounters(int played, int remaining);
  // False for 1x.
  bool ShowMultiplier(int multiplier);
  int GamesPlayed() const { return data->CurrentSpin ? data->CurrentSpin->SpinIndex : 0; }
};

// The reels turn. What has bitten before is in force now: pike swim onto them, and who expects more has to wait longer.
class MRZ2Spin final : public MRZ2ReelState, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override;

  void HandlePowerhitLoad(const INetworkData& powerhitData, const Ref<MRZ2BonusStage>& currentStage) override;
  void PrepareLoad(bool isPowerhit) override;
  void Perform(bool isPowerhit) override;
  void Cleanup() override;
  void AllDataForwarded(const std::string& command) override;

  Ref<ReelController> reels;
  Ref<PowerhitRNG> rng;
  Ref<ISlamInputDetector> slamButton;
  DelayObject multResetDelay, pickInitiationFlow;
  Ref<ClipPlayer> reelGlowAnimation;
  Ref<Clip> yellowGlowClip, pinkGlowClip, greenGlowClip, orangeGlowClip, resetGlowClip;
  float reelExtendTime = 3;
  Ref<AudioHolder> drumRoll, drumRollTerm, wildPikeOutro;

 protected:
  void OnStarted() override;

 private:
  Ref<Clip> Glow() const;
  Routine Anticipate();
  void ReleaseReels();
  void FishComplete();
  void ReelStopped(int reel);
  void SpinComplete();
  void EnableSlam(bool enable);
  void Slam();
  void InitiationShown(IDelayElement&) { InvokeComplete(); }

  bool waitingForSpinResponse = false;
  bool isSpinning = false;
  bool wildFishComplete = true;
  bool anticipationComplete = true;
};

// What has bitten comes up.
class MRZ2PickReveal final : public MRZ2BonusStage {
 public:
  void Describe(Fields& fields) override;

  void HandlePowerhitLoad(const INetworkData&, const Ref<MRZ2BonusStage>&) override {}
  void PrepareLoad(bool isPowerhit) override;
  void Perform(bool isPowerhit) override;
  void Cleanup() override { bobberReveal->Cleanup(); }

  Ref<MRZ2BobberRevealController> bobberReveal;
  Ref<WinsForwarder> winsForwarder;

 protected:
  void OnStarted() override;

 private:
  void WinsReceived(const WinList& wins);
  void RevealsComplete() { InvokeComplete(); }

  std::int64_t currentWin = 0;  // of the reels
};

// The wins are counted, and the player sees what he has for the next game.
class MRZ2WinCycle final : public MRZ2ReelState {
 public:
  void Describe(Fields& fields) override;

  void HandlePowerhitLoad(const INetworkData& powerhitData, const Ref<MRZ2BonusStage>& currentStage) override;
  void PrepareLoad(bool isPowerhit) override;
  void Perform(bool isPowerhit) override;

  DelayObject winCycleDelay;
  std::vector<Ref<Label>> totalWinText;
  DelayObject multiplierFlow3X, multiplierFlow5X;
  Ref<AudioHolder> freeGamesIncrementSound;
  float incrementTime = 0;  // seconds for all extra games

 private:
  void ShowTotal();
  void MultiplierShown(IDelayElement&) { StartRoutine(CountGames()); }
  Routine CountGames();
  void WinsShown(IDelayElement&);
};

}  // namespace Games::MarrOzzo_5R_720W
