#pragma once

#include "ConfigurationManager.h"
#include "GamePanelManager.h"
#include "dash/DashController.h"
#include "panels/PanelLayoutManager.h"

namespace Vorq::Cabinet {

// Builds the cabinet and decides what follows from a click on the dash. All else it hands on to the parts that know.
class CabinetManager : public Component, public virtual ICabinetManager {
 public:
  void Init() override;
  bool IsInitialized() const override { return isInitialized; }

  Ref<IDashButtonManager> DashButtons() const override { return dash->dashButtonManager; }
  Ref<IPanelLayoutManager> PanelLayoutManager() const override { return panelLayoutManager.get(); }
  Ref<IGamePanelManager> GamePanelManager() const override { return gamePanelManager.get(); }

  void ShowCabinet() override;
  void HideCabinet() override;
  void EnableDash(bool allowSpinStart) override;
  void DisableDash() override { SetDashState(DashController::DashState::Disabled); }
  bool IsDashEnabled() const override { return dash && dash->State() == DashController::DashState::Enabled; }
  void DisableNonSpinButtons() override { dash->DisableNonSpinButtons(); }
  void EnablePopups() override { dash->EnablePopups(); }
  void DisablePopups() override { DisablePopupsEvent(); }
  void ClearDashController() override;
  bool Transitioning() const override { return dash->transitioning; }
  void SetTransitioning(bool transitioning) override { dash->transitioning = transitioning; }
  void SetFreePlay(bool freePlay) override { dash->SetFreePlay(freePlay); }
  void ShowOnboardingAnimation() override { dash->PlaySpinNowAnimation(); }
  void SetDashFont(DashTextField field, const MediaContainer& media) override { dash->SetDashFont(field, media); }
  Ref<SceneObject> ExternalModuleContainer() const override { return dash->externalModuleContainer; }
  void ShowExternalModule(bool animate) override { dash->ShowExternalModule(true, animate); }
  void HideExternalModule(bool animate) override { dash->ShowExternalModule(false, animate); }

  DashConfiguration GetCurrentDashConfiguration() const override;
  std::int64_t GetCurrentTotalWager() const override { return dash->CurrentBetStop().TotalWager; }
  void SetBetIndex(int betIndex, bool showQualifying, bool onlySetCurrentIndex) override {
    dash->SetBetIndex(betIndex, showQualifying, onlySetCurrentIndex);
  }
  void SetBetIndexToPlayableAmount(std::int64_t balance) override { dash->SetBetIndexToPlayableAmount(balance); }
  void SetDashJackpotConfigData(const INetworkData& data) override { dash->SetProgressiveBetData(data); }
  void ShowSuperBet(bool show) override { dash->ShowSuperBet(show); }
  void UpdateIncrementButtonSkin() override { dash->UpdateIncrementButtonSkin(); }
  void UpdateDecrementButtonSkin() override { dash->UpdateDecrementButtonSkin(); }

  void SpinSequenceStarted() override { SetDashState(DashController::DashState::Spinning); }
  void AllDataReceived() override { dash->AllDataReceived(); }
  void StopAutoPlay() override { dash->StopAutoPlay(); }

  void SetGameControlledAutoPlay(std::optional<bool> enable, bool performSpinImmediately) override;
  void SetGameControlledBehavior(ControlCategory category, DashButtonType controlType,
                                 std::optional<bool> activeState) override;
  void SetGameControlledSkin(ControlCategory category, DashButtonType controlType,
                             const std::vector<MediaContainer>& media) override;
  void SetDashButtonSkin(ControlCategory category, DashButtonType type, const std::string& skinName) override {
    dash->SetDashButtonSkin(category, type, skinName);
  }
  void SetForceSpinButtonTextureName(const std::string& name) override { dash->SetForceSpinButtonTextureName(name); }

  void SetSpinResult(const SpinResult& spinResult) override { Meter().currentSpin = spinResult; }
  void SetRollupAmount(std::int64_t spinWinnings, std::int64_t totalWinnings) override;
  float PlayWinRollupAnimation() override { return Meter().PlayWinAnimation(dash->GetCurrentTotalWager()); }
  void SlamRollup() override { Meter().SlamRollup(); }
  void StopWinRollupAnimation() override {
    if (Meter().winMeterAnimator) Meter().winMeterAnimator->StopWinAnimation();
  }
  void ResetWinAnimation() override { Meter().ResetWinAnimation(); }
  bool WinAnimationPlaying() const override { return dash && Meter().WinAnimationActive(); }
  void SetRollupEnabled(bool rollupEnabled) override { Meter().rollupDisabled = !rollupEnabled; }
  void SetIncrementScore(bool incrementScore) override { Meter().incrementScore = incrementScore; }
  void SetFadeOutWinOnNewSpin(bool fadeOut) override { dash->fadeOutWinOnNewSpin = fadeOut; }
  void SetUseMultiplierInWinMeter(bool useMultiplier) override { Meter().useMultiplierInWinMeter = useMultiplier; }
  void ClearWinMeter() override { Meter().Clear(); }
  void FadeOutWinMeter() override { Meter().FadeOut(); }
  void FlashWinMeter(bool flash, float interval, float duration) override { Meter().Flash(flash, interval, duration); }
  Rect DashWinMeterBounds() const override { return Meter().Bounds(); }
  void MuteRollupSounds(bool mute) override {
    if (Meter().winMeterAnimator) Meter().winMeterAnimator->ToggleMuteRollupSounds(mute);
  }
  void SetCustomRollupSounds(Ref<AudioClip> rollup, Ref<AudioClip> terminator) override {
    if (Meter().winMeterAnimator) Meter().winMeterAnimator->SetCustomRollupSounds(rollup, terminator);
  }
  void ClearCustomRollupSounds() override { SetCustomRollupSounds(nullptr, nullptr); }
  void AddCustomRollupSound(const Counted<CustomRollup>& rollup) override {
    if (Meter().winMeterAnimator) Meter().winMeterAnimator->AddCustomRollupSound(rollup);
  }
  void RemoveCustomRollupSound(const Counted<CustomRollup>& rollup) override {
    if (Meter().winMeterAnimator) Meter().winMeterAnimator->RemoveCustomRollupSound(rollup);
  }
  void AddWinThresholds(Ref<WinThresholds> thresholds) override { Meter().AddWinThresholds(thresholds); }
  void RemoveWinThresholds(Ref<WinThresholds> thresholds) override { Meter().RemoveWinThresholds(thresholds); }

 private:
  DashWinMeter& Meter() const { return *dash->winMeter; }
  void SetDashState(DashController::DashState state);
  void StartSpin();
  bool CanAutoSpin() const;
  void GoOnWithAutoPlay();
  void StartNextAutoSpin();
  Routine AutoSpin(bool wasOpen);

  // Setting up
  void CoreBundlesLoadedHandler(const std::string& groupName, bool success);
  void PrefabLoadedHandler(ConfigurationManager::PrefabType type, const Ref<SceneObject>& prefab);
  void PrefabLoadFailedHandler(ConfigurationManager::PrefabType, const std::string&) { InitFailed(); }
  void InitFailed();
  bool SetupDash(const SceneObject& dashTemplate);
  void PostInit();

  // The dash
  void DashBetChangedHandler(int index, bool maxBet) { BetIndexChangedEvent(index, maxBet); }
  void DashIncrementButtonChangedHandler(bool isMaxBet) { IncrementButtonChangedEvent(isMaxBet); }
  void DashInfoButtonClickedHandler() { ShowGameInfoEvent(); }
  void DashSpinButtonIdleAnimationStartedHandler() { SpinButtonIdleAnimationStartedEvent(); }
  void DashWinRollupStartedHandler(float duration) { WinRollupStartedEvent(duration); }
  void DashWinRollupCompleteHandler(bool interrupted);
  void DashSpinButtonClickedHandler();
  void DashMaxBetButtonClickedHandler();
  void DashShownHandler(Foundation::IVisualComponent&) { GoOnWithAutoPlay(); }
  void PopupOpenedHandler();

  // Server and games
  void ServerMessageHandler(const INetworkData& message);
  void ServerErrorHandler(const INetworkData& message);
  void GameFinishedUnloadingHandler(const std::string& gameId);
  void GameReceivedControlHandler(const std::string& gameId, bool firstControlled);

  const Owned<Cabinet::ConfigurationManager> configurationManager = Make<Cabinet::ConfigurationManager>();
  const Owned<Cabinet::PanelLayoutManager> panelLayoutManager = Make<Cabinet::PanelLayoutManager>();
  const Owned<Cabinet::GamePanelManager> gamePanelManager = Make<Cabinet::GamePanelManager>();
  Ref<DashController> dash;
  RoutineHandle nextAutoSpin;
  bool isInitialized = false;
  std::vector<INetworkData> earlyMessages;  // on a slow line the player is signed in before the dash is there
};

}  // namespace Vorq::Cabinet
