#pragma once

#include "CustomRollup.h"
#include "DashButtonType.h"
#include "GamePanel.h"
#include "IDashButtonManager.h"
#include "MediaContainer.h"
#include "PanelRemotes.h"
#include "WinThresholds.h"
#include "base/INetworkData.h"

namespace Integration::CabinetInterface {

// The bet as it stands on the dash, for the spin request.
struct DashConfiguration {
  bool AutoPlayEnabled = false;
  int BaseBet = 0;
  int BetIndex = 0;  // of the dash
  bool FreePlay = false;
  bool IsMaxBet = false;
  int NumLines = 0;
  int ServerBetIndex = 0;  // the same bet as the server counts
  std::int64_t TotalWager = 0;
  std::int64_t WagerPerLine = 0;
};

// What a game tells the dash after a spin.
struct SpinResult {
  double TotalWinnings = 0;
  double SpinWinnings = 0;
  bool FreePlay = false;
  int WinThreshold = 0;
};

// The cabinet that stands around every game: the dash with bet, spin and win meter, the layout of the screen's panels,
// and the game's window. Casino and games reach all of it here.
class ICabinetManager : public Single<ICabinetManager> {
 public:
  virtual ~ICabinetManager() = default;

  // Loads the cabinet. The events tell when it stands or could not be loaded; it may then be asked again.
  virtual void Init() = 0;
  virtual bool IsInitialized() const = 0;
  Event<> CabinetManagerInitializedEvent;
  Event<> CabinetManagerInitializationFailedEvent;

  virtual Ref<IDashButtonManager> DashButtons() const = 0;
  virtual Ref<IPanelLayoutManager> PanelLayoutManager() const = 0;
  virtual Ref<IGamePanelManager> GamePanelManager() const = 0;

  // The dash

  virtual void ShowCabinet() = 0;
  virtual void HideCabinet() = 0;
  virtual void EnableDash(bool allowSpinStart) = 0;
  virtual void DisableDash() = 0;
  virtual void DisableNonSpinButtons() = 0;
  virtual void EnablePopups() = 0;
  virtual void DisablePopups() = 0;
  // Forgets the closed game.
  virtual void ClearDashController() = 0;
  virtual bool Transitioning() const = 0;
  virtual void SetTransitioning(bool transitioning) = 0;
  virtual void SetFreePlay(bool freePlay) = 0;
  virtual void ShowOnboardingAnimation() = 0;
  virtual void SetDashFont(DashTextField field, const MediaContainer& media) = 0;
  // A place on the dash for something of the game's own.
  virtual Ref<SceneObject> ExternalModuleContainer() const = 0;
  virtual void ShowExternalModule(bool animate) = 0;
  virtual void HideExternalModule(bool animate) = 0;

  Event<> ShowGameInfoEvent;
  Event<> SpinButtonIdleAnimationStartedEvent;
  Event<> DisablePopupsEvent;

  // The bet

  virtual DashConfiguration GetCurrentDashConfiguration() const = 0;
  virtual std::int64_t GetCurrentTotalWager() const = 0;
  virtual void SetBetIndex(int betIndex, bool showQualifying, bool onlySetCurrentIndex) = 0;
  virtual void SetBetIndexToPlayableAmount(std::int64_t balance) = 0;
  virtual void SetDashJackpotConfigData(const INetworkData& data) = 0;
  virtual void ShowSuperBet(bool show) = 0;
  virtual void UpdateIncrementButtonSkin() = 0;
  virtual void UpdateDecrementButtonSkin() = 0;

  Event<int, bool> BetIndexChangedEvent;    // the index, and whether it is the maximum bet
  Event<bool> IncrementButtonChangedEvent;  // whether it stands for the maximum bet now

  // The spin

  virtual void SpinSequenceStarted() = 0;
  virtual void AllDataReceived() = 0;
  virtual void StopAutoPlay() = 0;

  Event<> StartSpinEvent;
  Event<> SlamSpinEvent;

  // What a game takes over

  virtual void SetGameControlledAutoPlay(std::optional<bool> enable, bool performSpinImmediately) = 0;
  // Claims the button and switches it on or off; without a state it is given back.
  virtual void SetGameControlledBehavior(ControlCategory category, DashButtonType controlType,
                                         std::optional<bool> activeState) = 0;
  // Gives the button pictures of the game's own; without any it goes back to its own.
  virtual void SetGameControlledSkin(ControlCategory category, DashButtonType controlType,
                                     const std::vector<MediaContainer>& media) = 0;
  virtual void SetDashButtonSkin(ControlCategory category, DashButtonType type, const std::string& skinName) = 0;
  virtual void SetForceSpinButtonTextureName(const std::string& name) = 0;

  Event<DashButtonType> GameControlInvokedEvent;  // a click on a button that the game holds
  Event<bool> GameControlledAutoPlayEvent;
  Event<DashButtonType> EnablingControlEvent;

  // The win meter

  virtual void SetSpinResult(const SpinResult& spinResult) = 0;
  virtual void SetRollupAmount(std::int64_t spinWinnings, std::int64_t totalWinnings) = 0;
  // Counts the win up, and says how many seconds that takes.
  virtual float PlayWinRollupAnimation() = 0;
  virtual void SlamRollup() = 0;
  virtual void StopWinRollupAnimation() = 0;
  virtual void ResetWinAnimation() = 0;
  virtual bool WinAnimationPlaying() const = 0;
  virtual void SetRollupEnabled(bool rollupEnabled) = 0;
  virtual void SetIncrementScore(bool incrementScore) = 0;
  virtual void SetFadeOutWinOnNewSpin(bool fadeOutWinOnNewSpin) = 0;
  virtual void SetUseMultiplierInWinMeter(bool useMultiplier) = 0;
  virtual void ClearWinMeter() = 0;
  virtual void FadeOutWinMeter() = 0;
  virtual void FlashWinMeter(bool flash, float interval, float flashDuration) = 0;
  virtual Rect DashWinMeterBounds() const = 0;
  virtual void MuteRollupSounds(bool muteRollup) = 0;
  virtual void SetCustomRollupSounds(Ref<AudioClip> rollup, Ref<AudioClip> terminator) = 0;
  virtual void ClearCustomRollupSounds() = 0;
  virtual void AddCustomRollupSound(const Counted<CustomRollup>& rollupToAdd) = 0;
  virtual void RemoveCustomRollupSound(const Counted<CustomRollup>& rollupToRemove) = 0;
  virtual void AddWinThresholds(Ref<WinThresholds> newWinThresholds) = 0;
  virtual void RemoveWinThresholds(Ref<WinThresholds> winThresholdsToRemove) = 0;

  Event<float> WinRollupStartedEvent;  // how many seconds it takes
  Event<bool> WinRollupCompleteEvent;  // whether it was cut short
};

}  // namespace Integration::CabinetInterface
