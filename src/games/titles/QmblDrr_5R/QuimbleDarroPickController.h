#pragma once

#include "QuimbleDarroAwards.h"
#include "games/bonuses/picks/cycles/PickDataHolder.h"
#include "games/bonuses/picks/rounds/PickControllerBase.h"
#include "games/core/dash/slams/ISlamInputDetector.h"
#include "games/core/media/GameLayerAudioPlayer.h"

namespace Games::QmblDrr_5R {

// Thirty grabs at money that flies past. The server has said in which order it is found; where the player grabs is up
// to him. There may be further grabs and jackpots among it.
//
//   "PicksMade": [ { "Type": "Credit", "Value": 400 }, { "Type": "ExtraPicks", "Value": 2 }, … ]
class QuimbleDarroPickController final : public PickControllerBase, public virtual IDelayElement {
 public:
  static constexpr int STARTING_PICK_COUNT = 30;

  void Describe(Fields& fields) override;

  INetworkData PowerhitData() const override;
  bool HasRequiredData() const override { return !pickValues.empty(); }
  bool FinalPickSelected() const override { return HasRequiredData() && picksMade >= pickValues.size(); }
  void HandleServerData(const INetworkData& data) override;
  void HandlePowerhitData(const INetworkData& data) override;
  void Initialize() override;
  void Cleanup() override;
  void Play() override;
  void OnActivePowerhitLoad() override;
  void OnActivePowerhitControl() override;

  // Everything as it is now.
  void PerformDelayAction(const DelayCallback& callback) override;
  void InterruptReset(bool callDelayFinished) override;

  Ref<AudioClip> cashPickedAudio;
  Ref<AudioHolder> additionalPicksVoiceOver, jackpotVoiceOver;
  Ref<QuimbleDarroWinMeter> winMeter;
  Ref<QuimbleDarroAwardPool> awardPool;
  std::vector<Ref<QuimbleDarroPickButton>> pickButtons;
  std::vector<Ref<Camera>> sceneCameras;  // the last one that is on; else the main one
  Ref<ISlamInputDetector> slamInput;      // for the celebration of a jackpot
  DelayObject showSlamButtonFlow, hideSlamButtonFlow;
  Ref<Label> picksMadeDisplay, totalPicksDisplay;
  float timeBeforeIdle = 5;  // in seconds
  DelayObject startIdleDelay, stopIdleDelay;
  Ref<Label> totalWinText;
  float jackpotRollupDuration = 5;
  Ref<SceneObject> jackpotPresentationObject;
  Ref<AudioHolder> jackpotRollupAudio, jackpotRollupTerminator;
  DelayObject jackpotPreRollup, jackpotRollup, jackpotPostRollup, jackpotCleanupFlow;
  std::vector<Ref<Label>> quattrixJackpotDisplay, richesJackpotDisplay;
  Ref<SceneObject> quattrixPresentationObject, richesPresentationObject;
  Ref<AudioHolder> boostedJackpotAudio;

 protected:
  void OnIntroComplete() override;
  void PlayOutro() override;

 private:
  void CalculateBonusState();
  void UpdatePickCounter();
  void GoOn();
  void EnableButtons(bool enable);
  void OnPickMade(glm::vec2 position);
  void OnAwardPresentationComplete(const QuimbleDarroPickValue& pick, bool slammed);
  void OnAllActiveAwardsComplete(bool) { CheckForTheEnd(); }
  void OnRollupComplete(std::int64_t value);
  void CheckForTheEnd();

  void StartJackpotPresentation(const QuimbleDarroPickValue& pick);
  void OnJackpotIntroComplete(IDelayElement&);
  void OnJackpotOutroComplete(IDelayElement&);
  void CleanupjackpotPresentation();
  void EnableSlamming();
  void DisableSlamming();
  void OnSlamInput();

  void StartIdleTimer();
  void StopIdle();
  Routine Idle();

  size_t picksMade = 0;
  int currentPickCount = STARTING_PICK_COUNT;  // that the player has in all
  std::vector<QuimbleDarroPickValue> pickValues;
  bool Initialized = false, isPlaying = false, isOver = false;
  bool performingJackpotPresentation = false, slammingEnabled = false;
  bool isIdling = false;
  RoutineHandle idleMonitor;
  GameLayerAudioPlayer cashPicked;
};

// The one pick that decides how the game goes on. All of a message is about it, and the server needs to know no more
// than what was picked.
class QODPickDataHolder final : public PickDataHolder {
 public:
  void ForwardData(const INetworkData& resultData) override;

 protected:
  void ParseCyclePickData(int cycle, const INetworkData& data) override;
  void SavePowerHitData(bool) override {}
  void SendPickRequest() override;
};

}  // namespace Games::QmblDrr_5R
