#include "DashController.h"
#include "engine/input/PointerDispatcher.h"
#include "engine/input/Touch.h"
#include "integration/casino/ICasinoManager.h"

// The spin: what the buttons do while the reels turn, and auto-play.
namespace Vorq::Cabinet {

using Integration::ICasinoManager;
using enum DashButtonType;

void DashController::Enable(const ButtonTypes& types) {
  dashButtonManager->EnableButtons<Integration::CabinetLayerCategory>(types);
}

void DashController::Disable(const ButtonTypes& types) {
  dashButtonManager->DisableButtons<Integration::CabinetLayerCategory>(types);
}

bool DashController::ButtonIsAvailable(DashButtonType type) const {
  return dashButtonManager->ButtonIsAvailable(typeid(Integration::CabinetLayerCategory), std::string(NameOf(type)));
}

// While a spin runs, a win is counted or a popup is on its way, the bet stays as it is.
void DashController::EnableBetButtons() {
  if (state != DashState::Enabled || UserAutoPlays() || FreePlay()) return;
  if (winMeter->WinAnimationActive() || ICasinoManager::Instance()->PopupQueued()) return;
  Enable({Info, MaxBet});
  if (currentBetIndex > 0) Enable({DecreaseBet});
  if (!IsMaxBet()) Enable({IncreaseBet});
  if (superBet) superBet->Enable();
}

void DashController::DisableNonSpinButtons() { Disable({DecreaseBet, IncreaseBet, Info, MaxBet, NextBetUnlock}); }

void DashController::DisableBetButtons() {
  DisableNonSpinButtons();
  if (superBet) superBet->Disable();
}

// Auto-play is stopped with it as well.
bool DashController::SpinButtonHasUse() const {
  return UserAutoPlays() || state == DashState::Enabled || state == DashState::Stopping;
}

// Not for who has all bets, unless it tells how the lines pay as well.
bool DashController::NextBetButtonHasUse() const {
  return nextBetUnlockTooltip && (nextBetUnlockTooltip->KnowsLines() || nextBetUnlockTooltip->HasNextBetUnlock());
}

void DashController::UpdateDashState(DashState newState) {
  if (!IsMachineOpen()) {
    const bool isRemembered = newState != DashState::Disabled;
    dashStateSetDuringLoad = isRemembered ? std::optional(newState) : std::nullopt;
    if (isRemembered) return;
  }
  if (newState == DashState::Enabled && state != newState) touchBefore = Touch::Current();
  state = newState;
  if (state == DashState::Spinning) {
    winMeter->InterruptRollup();
    spinFadesOutWin = fadeOutWinOnNewSpin;
    if (spinFadesOutWin) winMeter->FadeOut();
  }
  if (state == DashState::Slamming && spinFadesOutWin) winMeter->Clear();

  DisableBetButtons();
  if (SpinButtonHasUse()) {
    Enable({Spin});
  } else {
    Disable({Spin});
  }
  if (state == DashState::Enabled && !UserAutoPlays()) {
    if (!FreePlay() && NextBetButtonHasUse()) Enable({NextBetUnlock});
    EnableBetButtons();
    ResumeBetUpMessage();
  } else {
    if (UserAutoPlays()) HideTooltips();
    if (betUpMessage) betUpMessage->Pause();
  }
  UpdateSpinButtonSkin();
}

void DashController::AllDataReceived() {
  if (state == DashState::Spinning) return UpdateDashState(DashState::Stopping);
  if (state != DashState::Enabled || Owner().Active()) return;
  if (fadeOutWinOnNewSpin) {
    winMeter->Clear();
  } else {
    winMeter->ShowWinnings();
  }
}

// Whoever presses STOP may let go when it is SPIN already. He wants no further spin.
bool DashController::IsMeantForSpin() const { return touchBefore == 0 || touchBefore != Touch::Current(); }

void DashController::StartSpinHandler() {
  winMeter->ignoreNextRollup = false;
  if (FreePlay()) return;
  winMeter->BeginBet();
  leftBonus.reset();
}

void DashController::SpinButtonClickHandler(Foundation::IAnalyticButton&) {
  if (ButtonIsAvailable(Spin)) {
    HideSpinNowAnimation();
    if (UserAutoPlays()) {
      StopAutoPlay();
      if (state == DashState::Enabled) ICabinetManager::Instance()->EnableDash(false);
      return;
    }
    if (state == DashState::Enabled && !IsMeantForSpin()) return;
    if (state == DashState::Stopping && Touch::IsUsed()) return;  // it has stopped something as it began
    if (state == DashState::Enabled) winMeter->InterruptRollup();
    if (betUpMessage) betUpMessage->Pause();
  } else if (UserAutoPlays()) {
    EndAutoPlayIfAsked();
  }
  SpinButtonClickedEvent();
}

// Whoever taps AUTO or STOP wants no further spin, whatever use the game has for the tap. A wheel to be spun says
// something else, and STOP in free games that play by themselves is for those alone.
void DashController::EndAutoPlayIfAsked() {
  const bool spinRuns = state == DashState::Stopping || state == DashState::Slamming;
  for (const auto& button : dashButtonManager->Buttons<SpinButton>(Spin)) {
    if (!button->SaysAuto() && !(spinRuns && button->SaysStop())) continue;
    StopAutoPlay();
    button->SetButtonSkin(SpinButton::SpinButtonSkin::Stop);  // the game holds it, and it would go on saying AUTO
  }
}

void DashController::MaxBetButtonClickHandler(Foundation::IAnalyticButton&) {
  if (IsMeantForSpin()) MaxBetButtonClickedEvent();
}

void DashController::SpinButtonLongPressHandler(LongPressImageButton&) {
  const bool popupComes = ICasinoManager::Instance()->PopupQueued();
  if (popupComes && !userAutoPlayActive && state != DashState::Stopping) return;
  if (!ButtonIsAvailable(Spin)) return;
  if (!gameAutoPlayActive) {
    userAutoPlayActive = true;
    HideSpinNowAnimation();
    UpdateSpinButtonSkin();
  }
  if (betUpMessage) betUpMessage->Pause();
  SpinButtonClickedEvent();
}

void DashController::StopAutoPlay() {
  if (std::exchange(userAutoPlayActive, false)) {  // whoever taps to end it wants no further spin
    for (const auto& button : dashButtonManager->Buttons(Spin)) PointerDispatcher::Renew(button);
  }
  TakeSpinButtonBack();
}

bool DashController::AwaitsTap() const {
  return std::ranges::any_of(dashButtonManager->Buttons<SpinButton>(Spin),
                             [](const auto& button) { return button->AwaitsTap(); });
}

void DashController::SetGameControlledAutoPlay(std::optional<bool> enable) {
  gameAutoPlayActive = enable;
  UpdateDashState(state);
}

void DashController::RollupStartedHandler(float) {
  if (!winMeter->WinAnimationActive()) return;
  Disable({Info, DecreaseBet, IncreaseBet, MaxBet});
  if (superBet) superBet->Disable();
}

// The looks of the buttons

void DashController::UpdateSpinButtonSkin() {
  if (!ButtonIsAvailable(Spin)) return;
  using Skin = SpinButton::SpinButtonSkin;
  const bool isTurning = state == DashState::Spinning || state == DashState::Stopping;
  for (const auto& button : dashButtonManager->Buttons<SpinButton>(Spin)) {
    if (UserAutoPlays()) {
      button->SetButtonSkin(Skin::AutoSpin);
    } else if (!forcedSpinButtonTextureName.empty()) {
      button->SetSkinByName(forcedSpinButtonTextureName);
    } else {
      button->SetButtonSkin(isTurning ? Skin::Stop : Skin::Spin);
      if (state == DashState::Slamming) button->HideAutoSpin();
    }
  }
}

void DashController::SetForceSpinButtonTextureName(const std::string& name) {
  forcedSpinButtonTextureName = name;
  if (!name.empty()) return;
  for (const auto& button : dashButtonManager->Buttons(Spin)) button->SetSkin(std::nullopt);
  UpdateSpinButtonSkin();
}

void DashController::SetCustomButtonSkin(ControlCategory category, DashButtonType type,
                                         const std::optional<Foundation::SkinnableButton::ButtonSkin>& skin) {
  if (!dashButtonManager->ButtonIsAvailable(category, std::string(NameOf(type)))) return;
  for (const auto& button : dashButtonManager->Buttons(type)) button->SetSkin(skin);
  if (type == Spin && !skin) UpdateSpinButtonSkin();
}

void DashController::SetDashButtonSkin(ControlCategory category, DashButtonType type, const std::string& skinName) {
  if (skinName.empty()) return SetCustomButtonSkin(category, type, std::nullopt);
  if (!dashButtonManager->ButtonIsAvailable(category, std::string(NameOf(type)))) return;
  for (const auto& button : dashButtonManager->Buttons(type)) button->SetSkinByName(skinName);
}

// A game gives it back lit, or auto-play ends, before the player can spin again.
void DashController::TakeSpinButtonBack() {
  if (!SpinButtonHasUse()) Disable({Spin});
  UpdateSpinButtonSkin();
}

void DashController::DefaultBehaviorRestoredHandler(const std::string& buttonName) {
  if (buttonName != NameOf(Spin)) return;
  touchBefore = Touch::Current();
  TakeSpinButtonBack();
}

void DashController::DefaultBehaviorRemovedHandler(const std::string& buttonName) {
  if (buttonName != NameOf(Spin)) return;
  for (const auto& button : dashButtonManager->Buttons<SpinButton>(Spin)) button->StopIdleAnimation();
}

// A new player is shown where to press.
void DashController::PlaySpinNowAnimation() {
  if (!spinNowAnimation) return;
  spinNowAnimationQueued = true;
  if (VisualState() == Foundation::ComponentState::Shown) spinNowAnimation->SetActive(true);
}

void DashController::HideSpinNowAnimation() {
  spinNowAnimationQueued = false;
  if (spinNowAnimation) spinNowAnimation->SetActive(false);
}

}  // namespace Vorq::Cabinet
