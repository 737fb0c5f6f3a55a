#pragma once

#include "BetStops.h"
#include "BetUpMessages.h"
#include "DashButtonManager.h"
#include "DashCustomContent.h"
#include "DashWinMeter.h"
#include "SpinButton.h"
#include "foundation/layout/RectTransformScaler.h"
#include "integration/cabinet/WonSoFar.h"

namespace Vorq::Cabinet {

using namespace Integration::CabinetInterface;

// The strip below every game: the bet with its buttons, the spin button and the win meter. The cabinet manager drives
// it and decides what follows from a click.
class DashController : public Foundation::AnimatedComponent {
 public:
  // The state machine from the click on spin to the end of what the game shows: Spinning until the result is there,
  // then Stopping, in which the button stops the reels, and Slamming once it was pressed.
  enum class DashState { Enabled, Disabled, Spinning, Stopping, Slamming };

  void Describe(Fields& fields) override;
  // Takes its place in the layout of the screen, as soon as it exists.
  void Init();

  // Takes from each message of the game server what concerns the dash.
  void UpdateData(const INetworkData& message);

  // The bet

  int CurrentBetIndex() const { return currentBetIndex; }
  const BetStop& CurrentBetStop() const { return bets.At(currentBetIndex); }
  // What the next spin costs.
  std::int64_t GetCurrentTotalWager() const { return IsMachineOpen() ? bets.WagerAt(currentBetIndex) : 0; }
  bool IsMaxBet() const { return bets.AreUnlocked() && currentBetIndex == bets.Last(); }
  void SetBetIndex(int index, bool showQualifying, bool onlySetCurrentIndex);
  void SetBetAsMax();
  void SetBetIndexToPlayableAmount(std::int64_t balance);
  void SetProgressiveBetData(const INetworkData& data);
  // New stops of the server hold from the next spin on.
  void CheckForAvailableBetStopChangeOnLastSpin();
  void ShowSuperBet(bool show);
  void ShowSuperBetDuringSpin(bool show);
  void UpdateIncrementButtonSkin();
  void UpdateDecrementButtonSkin();

  // The spin

  DashState State() const { return state; }
  void UpdateDashState(DashState newState);
  void DisableNonSpinButtons();
  void AllDataReceived();
  void HandleSpinError() { winMeter->currentSpin.SpinWinnings = 0; }
  bool AutoPlayEnabled() const { return gameAutoPlayActive.value_or(userAutoPlayActive); }
  // The player, not the game.
  bool UserAutoPlays() const { return userAutoPlayActive && !gameAutoPlayActive; }
  void StopAutoPlay();
  // A finger rests on the spin button, and may be about to end auto-play.
  bool AwaitsTap() const;
  void SetGameControlledAutoPlay(std::optional<bool> enable);
  bool FreePlay() const { return winMeter->currentSpin.FreePlay; }
  void SetFreePlay(bool freePlay) { winMeter->currentSpin.FreePlay = freePlay; }
  bool ButtonIsAvailable(DashButtonType type) const;
  void SetForceSpinButtonTextureName(const std::string& name);
  void SetCustomButtonSkin(ControlCategory category, DashButtonType type,
                           const std::optional<Foundation::SkinnableButton::ButtonSkin>& skin);
  void SetDashButtonSkin(ControlCategory category, DashButtonType type, const std::string& skinName);
  void PlaySpinNowAnimation();
  // The player leaves the machine.
  void ClearCurrentGameID();

  // The view

  using AnimatedComponent::Show;
  void Show(bool autoHide) override;
  void Hide() override;
  void EnablePopups();
  void DisablePopups();
  void ShowTooltipsOnGameControl();
  void SetDashFont(DashTextField field, const MediaContainer& media);
  void ShowExternalModule(bool show, bool animate);

  int baseBet = 0, numLines = 0;
  bool transitioning = false;
  bool fadeOutWinOnNewSpin = true;  // a reply says it of the next one
  Ref<DashWinMeter> winMeter;
  Ref<DashButtonManager> dashButtonManager;
  Ref<SceneObject> externalModuleContainer;
  Ref<DashCustomContent> dashCustomContent;

  Event<int, bool> BetChangedEvent;         // the index, and whether it is the maximum bet
  Event<bool> IncrementButtonChangedEvent;  // whether it stands for the maximum bet now
  Event<> InfoButtonClickedEvent, MaxBetButtonClickedEvent, SpinButtonClickedEvent, SpinButtonIdleAnimationStartedEvent;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void ComponentShown() override;
  void ComponentHiding() override;
  void ComponentHidden() override;

 private:
  using ButtonTypes = std::vector<DashButtonType>;

  bool IsMachineOpen() const { return !currentGameId.empty(); }
  void ChangeBetStops(const INetworkData& stops);
  struct PreviousBet {
    int index, serverIndex;
  };
  void KeepBet(const PreviousBet& bet);
  void OpenMachine(const INetworkData& data);
  void ReopenLastSpin(const INetworkData& data);
  void ReadBetUpMessages(const INetworkData& data);
  void BetsChangedHandler();
  void ShowWager();

  // The player's own wishes
  void ChangeBet(int index);
  void DecreaseBetButtonClickHandler(Foundation::IAnalyticButton&) { ChangeBet(currentBetIndex - 1); }
  void IncreaseBetButtonClickHandler(Foundation::IAnalyticButton&) { ChangeBet(currentBetIndex + 1); }
  void DecreaseBetButtonDownHandler(Foundation::IAnalyticButton&) { PlayBetSound(currentBetIndex - 1); }
  void IncreaseBetButtonDownHandler(Foundation::IAnalyticButton&) { PlayBetSound(currentBetIndex + 1); }
  void MaxBetButtonClickHandler(Foundation::IAnalyticButton&);
  void MaxBetButtonDownHandler(Foundation::IAnalyticButton&) { (IsMaxBet() ? repeatBetAudio : maxBetAudio).Play(); }
  void InfoButtonClickHandler(Foundation::IAnalyticButton&);
  void NextBetUnlockButtonClickHandler(Foundation::IAnalyticButton&);
  void SpinButtonClickHandler(Foundation::IAnalyticButton&);
  void SpinButtonLongPressHandler(LongPressImageButton&);
  void EndAutoPlayIfAsked();
  void PlayBetSound(int newIndex);

  void Enable(const ButtonTypes& types);
  void Disable(const ButtonTypes& types);
  bool SpinButtonHasUse() const;
  bool IsMeantForSpin() const;
  bool NextBetButtonHasUse() const;
  void TakeSpinButtonBack();
  void EnableBetButtons();
  void DisableBetButtons();
  void UpdateSpinButtonSkin();
  void HideSpinNowAnimation();
  void StartSpinHandler();
  void RollupStartedHandler(float duration);
  void RollupCompleteHandler(bool) { EnableBetButtons(); }
  void DefaultBehaviorRestoredHandler(const std::string& buttonName);
  void DefaultBehaviorRemovedHandler(const std::string& buttonName);
  void SpinButtonIdleAnimationStartedHandler() { SpinButtonIdleAnimationStartedEvent(); }

  void ShowPaylines();
  void HideTooltips();
  void ResumeBetUpMessage();
  void TooltipHiddenHandler(Foundation::IVisualComponent&) { ResumeBetUpMessage(); }
  void BetUpMessagePlayedHandler();

  void MakeMissingParts();
  void TakePanel();
  void PanelPoweredOnHandler();
  void DisplayModeChangedHandler(GamePanelDisplayMode mode, DisplayModeChangeBehavior behavior);
  void ScaleFactorUpdatedHandler(float) { AdjustPanel(); }
  void AdjustPanel();

  // Made with the dash
  std::string dashLayoutPanelName = "UI_Bottom";
  float dashReferenceWidth = 1920;
  UnbindBehavior hideBehavior = UnbindBehavior::FloatInFront;
  Foundation::Sound changeBetAudio, maxBetAudio, repeatBetAudio;
  Ref<Animator> betMeterAnimator, externalModuleAnimator;
  Ref<Label> wagerText;
  Ref<MaxBetTooltip> maxBetTooltip, maxSuperBetTooltip;
  Ref<NextBetUnlockTooltip> nextBetUnlockTooltip;
  Ref<DashNotification> notification;
  Ref<BetUpMessageController> betUpMessage;
  Ref<SuperBet> superBet;
  Ref<SceneObject> spinNowAnimation;
  // What a dash may name in place of a winMeter and a notification.
  Ref<Label> winText;
  Ref<WinMeterAnimator> winMeterAnimator;
  Ref<WinThresholds> defaultWinThresholds;
  Ref<SceneObject> winMeterContainer, notificationContainer;

  BetStops bets;
  int currentBetIndex = 0;
  std::optional<PreviousBet> previousBet;  // before the server changed the stops
  std::string currentGameId;
  std::optional<WonSoFar> leftBonus;   // in which the game has opened, until it pays: what it had told of before
  bool suppressNotifications = false;  // until the player changes the bet

  DashState state = DashState::Enabled;
  bool spinFadesOutWin = true;  // the one that runs
  std::optional<DashState> dashStateSetDuringLoad;
  int touchBefore = 0;  // which was there already when SPIN was lit
  bool userAutoPlayActive = false;
  std::optional<bool> gameAutoPlayActive;
  std::string forcedSpinButtonTextureName;
  bool spinNowAnimationQueued = false;

  bool showPopups = false, showPaylineTooltip = false;
  bool superBetActive = false, superBetHiddenDuringSpin = false;
  bool externalModuleShown = false;
  bool autoHideOnceShown = false;
  Ref<Foundation::RectTransformWidthScaler> dashScaler;
  GamePanelDisplayMode displayMode = GamePanelDisplayMode::Default;
  Ref<IPanelRemote> dashRemote;
};

}  // namespace Vorq::Cabinet
