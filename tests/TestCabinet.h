#pragma once

#include "integration/cabinet/ICabinetManager.h"

namespace Integration::CabinetInterface {

// The window of a game without a cabinet.
class TestGamePanel : public Object, public virtual IGamePanelManager {
 public:
  bool FauxBackgroundVisible() const override { return fauxBackgroundVisible; }
  void SetFauxBackgroundVisible(bool visible) override { fauxBackgroundVisible = visible; }
  std::string CurrentGame() const override { return {}; }
  void SetCurrentGame(const std::string&) override {}
  GamePanelDisplayMode DisplayMode() const override { return displayMode; }
  DisplayModeChangeBehavior DisplayModeChangedBehavior() const override { return {}; }
  void ChangeDisplayMode(GamePanelDisplayMode mode, DisplayModeChangeBehavior behavior) override {
    displayMode = mode;
    DisplayModeChanged(mode, behavior);
  }
  bool PanelVisible() const override { return true; }
  bool QueuePanel() override { return true; }
  bool DequeuePanel() override { return true; }

  bool fauxBackgroundVisible = false;
  GamePanelDisplayMode displayMode = GamePanelDisplayMode::Default;
};

// A cabinet that shows nothing. It remembers how the dash stands, for a game that is tested on its own.
class TestCabinet : public Object, public virtual ICabinetManager {
 public:
  TestCabinet() { BetIndexChangedEvent.Add(this, &TestCabinet::Told); }

  void EnableDash(bool allowSpinStart) override { dash = allowSpinStart ? "spin" : "enabled"; }
  void DisableDash() override { dash = "disabled"; }
  bool IsDashEnabled() const override { return dash != "disabled"; }
  void SetGameControlledAutoPlay(std::optional<bool> enable, bool performSpinImmediately) override {
    autoPlay = !enable ? "" : !*enable ? "off" : performSpinImmediately ? "spin" : "on";
  }

  void Init() override {}
  bool IsInitialized() const override { return true; }
  Ref<IDashButtonManager> DashButtons() const override { return {}; }
  Ref<IPanelLayoutManager> PanelLayoutManager() const override { return {}; }
  Ref<IGamePanelManager> GamePanelManager() const override { return const_cast<TestGamePanel*>(&panel); }
  void ShowCabinet() override {}
  void HideCabinet() override {}
  void DisableNonSpinButtons() override {}
  void EnablePopups() override {}
  void DisablePopups() override {}
  void ClearDashController() override {}
  bool Transitioning() const override { return {}; }
  void SetTransitioning(bool) override {}
  void SetFreePlay(bool) override {}
  void ShowOnboardingAnimation() override {}
  void SetDashFont(DashTextField, const MediaContainer&) override {}
  Ref<SceneObject> ExternalModuleContainer() const override { return {}; }
  void ShowExternalModule(bool) override {}
  void HideExternalModule(bool) override {}
  DashConfiguration GetCurrentDashConfiguration() const override { return {.BetIndex = toldBet}; }
  std::int64_t GetCurrentTotalWager() const override { return {}; }
  void SetBetIndex(int index, bool, bool) override { betIndex = index; }
  void SetBetIndexToPlayableAmount(std::int64_t) override {}
  void SetDashJackpotConfigData(const INetworkData&) override {}
  void ShowSuperBet(bool) override {}
  void UpdateIncrementButtonSkin() override {}
  void UpdateDecrementButtonSkin() override {}
  void SpinSequenceStarted() override {}
  void AllDataReceived() override {}
  void StopAutoPlay() override {}
  void SetGameControlledBehavior(ControlCategory, DashButtonType, std::optional<bool>) override {}
  void SetGameControlledSkin(ControlCategory, DashButtonType, const std::vector<MediaContainer>&) override {}
  void SetDashButtonSkin(ControlCategory, DashButtonType, const std::string&) override {}
  void SetForceSpinButtonTextureName(const std::string&) override {}
  void SetSpinResult(const SpinResult&) override {}
  void SetRollupAmount(std::int64_t, std::int64_t) override {}
  float PlayWinRollupAnimation() override { return {}; }
  void SlamRollup() override {}
  void StopWinRollupAnimation() override {}
  void ResetWinAnimation() override {}
  bool WinAnimationPlaying() const override { return {}; }
  void SetRollupEnabled(bool) override {}
  void SetIncrementScore(bool) override {}
  void SetFadeOutWinOnNewSpin(bool) override {}
  void SetUseMultiplierInWinMeter(bool) override {}
  void ClearWinMeter() override {}
  void FadeOutWinMeter() override {}
  void FlashWinMeter(bool, float, float) override {}
  Rect DashWinMeterBounds() const override { return {}; }
  void MuteRollupSounds(bool) override {}
  void SetCustomRollupSounds(Ref<AudioClip>, Ref<AudioClip>) override {}
  void ClearCustomRollupSounds() override {}
  void AddCustomRollupSound(const Counted<CustomRollup>&) override {}
  void RemoveCustomRollupSound(const Counted<CustomRollup>&) override {}
  void AddWinThresholds(Ref<WinThresholds>) override {}
  void RemoveWinThresholds(Ref<WinThresholds>) override {}

  void Told(int bet, bool) { toldBet = bet; }

  std::string dash;
  int toldBet = 0;  // by the last event
  std::optional<int> betIndex;
  std::string autoPlay;
  TestGamePanel panel;
};

}  // namespace Integration::CabinetInterface
