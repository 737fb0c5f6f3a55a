#include "CabinetManager.h"

#include "base/TakeValue.h"
#include "base/commands/play/Machines.h"
#include "integration/INetworkManager.h"
#include "integration/casino/ICasinoManager.h"
#include "integration/games/IGameLayer.h"

namespace Vorq::Cabinet {

using namespace Integration;
using enum DashButtonType;
using DashState = DashController::DashState;

static const std::vector<std::string> cabinetCoreAssetBundles = {"cabinet_core_content", "cabinet_core_audio"};

void CabinetManager::Init() {
  panelLayoutManager->Init();
  gamePanelManager->Init();
  const auto gameServer = INetworkManager::Instance()->SelectProxy(ServerProxy::RGS);
  gameServer->ServerMessageEvent.AddUnique(this, &CabinetManager::ServerMessageHandler);
  IAssetBundleManager::Instance()->LoadAssetBundleGroup("CabinetCore", cabinetCoreAssetBundles,
                                                        {this, &CabinetManager::CoreBundlesLoadedHandler});
}

void CabinetManager::CoreBundlesLoadedHandler(const std::string&, bool success) {
  if (!success) return InitFailed();
  configurationManager->PrefabLoaded.AddUnique(this, &CabinetManager::PrefabLoadedHandler);
  configurationManager->PrefabLoadFailed.AddUnique(this, &CabinetManager::PrefabLoadFailedHandler);
  if (!configurationManager->SetConfiguration("default")) InitFailed();
}

void CabinetManager::PrefabLoadedHandler(ConfigurationManager::PrefabType type, const Ref<SceneObject>& prefab) {
  using enum ConfigurationManager::PrefabType;
  if (type == CabinetLayout) panelLayoutManager->SwitchPanelLayouts(*prefab);
  if (type == GamePanel) gamePanelManager->SetGamePanel(*prefab);
  if (type == Dash && !SetupDash(*prefab)) return InitFailed();
  if (dash && configurationManager->UninitializedPrefabTypes() == 0 && !isInitialized) PostInit();
}

void CabinetManager::InitFailed() {
  configurationManager->PrefabLoaded.Remove(this, &CabinetManager::PrefabLoadedHandler);
  configurationManager->PrefabLoadFailed.Remove(this, &CabinetManager::PrefabLoadFailedHandler);
  CabinetManagerInitializationFailedEvent();
}

// False when what was published is damaged.
bool CabinetManager::SetupDash(const SceneObject& dashTemplate) {
  if (dash) return true;
  SceneObject& copy = dashTemplate.Copy(World::Instance().Root());
  dash = copy.Get<DashController>();
  const bool isWhole = Guard(*this, "dash", [&] {
    dash->Init();
    dash->BetChangedEvent.Add(this, &CabinetManager::DashBetChangedHandler);
    dash->ComponentShownEvent.Add(this, &CabinetManager::DashShownHandler);
    dash->IncrementButtonChangedEvent.Add(this, &CabinetManager::DashIncrementButtonChangedHandler);
    dash->InfoButtonClickedEvent.Add(this, &CabinetManager::DashInfoButtonClickedHandler);
    dash->SpinButtonClickedEvent.Add(this, &CabinetManager::DashSpinButtonClickedHandler);
    dash->SpinButtonIdleAnimationStartedEvent.Add(this, &CabinetManager::DashSpinButtonIdleAnimationStartedHandler);
    dash->winMeter->RollupStartedEvent.Add(this, &CabinetManager::DashWinRollupStartedHandler);
    dash->winMeter->RollupCompleteEvent.Add(this, &CabinetManager::DashWinRollupCompleteHandler);
    dash->MaxBetButtonClickedEvent.Add(this, &CabinetManager::DashMaxBetButtonClickedHandler);
  });
  if (!isWhole) copy.Destroy();
  return isWhole;
}

void CabinetManager::PostInit() {
  const auto gameServer = INetworkManager::Instance()->SelectProxy(ServerProxy::RGS);
  gameServer->ServerErrorEvent.Add(this, &CabinetManager::ServerErrorHandler);
  const auto games = IGameLayer::Instance();
  games->FinishedUnloading.Add(this, &CabinetManager::GameFinishedUnloadingHandler);
  games->GameReceivedControl.Add(this, &CabinetManager::GameReceivedControlHandler);
  ICasinoManager::Instance()->PopupOpenedEvent.Add(this, &CabinetManager::PopupOpenedHandler);
  isInitialized = true;
  for (const INetworkData& message : std::exchange(earlyMessages, {})) {
    Guard(*this, "early message", [&] { ServerMessageHandler(message); });
  }
  CabinetManagerInitializedEvent();
}

void CabinetManager::ShowCabinet() {
  dash->Show();
  gamePanelManager->QueuePanel();
}

void CabinetManager::HideCabinet() {
  dash->Hide();
  gamePanelManager->DequeuePanel();
}

void CabinetManager::ClearDashController() {
  nextAutoSpin.Stop();
  if (WinAnimationPlaying()) SlamRollup();
  dash->ClearCurrentGameID();
}

DashConfiguration CabinetManager::GetCurrentDashConfiguration() const {
  return {.AutoPlayEnabled = dash->AutoPlayEnabled(),
          .BaseBet = dash->baseBet,
          .BetIndex = dash->CurrentBetIndex(),
          .FreePlay = dash->FreePlay(),
          .IsMaxBet = dash->IsMaxBet(),
          .NumLines = dash->numLines,
          .ServerBetIndex = dash->CurrentBetStop().ServerIndex,
          .TotalWager = dash->GetCurrentTotalWager(),
          .WagerPerLine = dash->CurrentBetStop().AmountPerLine};
}

void CabinetManager::SetRollupAmount(std::int64_t spinWinnings, std::int64_t totalWinnings) {
  Meter().currentSpin.SpinWinnings = static_cast<double>(spinWinnings);
  Meter().currentSpin.TotalWinnings = static_cast<double>(totalWinnings);
}

// Starting a spin

// Whoever opens or closes the dash decides anew whether auto-play goes on.
void CabinetManager::SetDashState(DashState state) {
  nextAutoSpin.Stop();
  dash->UpdateDashState(state);
}

// Who asks too early keeps his button, and nothing is bet.
void CabinetManager::StartSpin() {
  if (Integration::IGameLayer::Instance()->AwaitsPlay()) StartSpinEvent();
}

// The player's auto-play rests while the game has another use for the button. What the game plays itself goes on.
bool CabinetManager::CanAutoSpin() const {
  const bool isTaken = dash->UserAutoPlays() && !dash->ButtonIsAvailable(Spin);
  return dash->AutoPlayEnabled() && !WinAnimationPlaying() && !isTaken;
}

void CabinetManager::GoOnWithAutoPlay() {
  if (dash->State() == DashState::Enabled && CanAutoSpin()) StartNextAutoSpin();
}

// An open dash is closed until then: nobody else spins.
void CabinetManager::StartNextAutoSpin() {
  const bool isOpen = dash->State() == DashState::Enabled;
  nextAutoSpin.Stop();
  if (isOpen) dash->UpdateDashState(DashState::Disabled);
  nextAutoSpin = StartRoutine(AutoSpin(isOpen));
}

// Whoever gives the dash back is seldom the last to act in his frame: a win is counted after him, or the scene is left.
Routine CabinetManager::AutoSpin(bool wasOpen) {
  co_await NextFrame();
  while (dash->UserAutoPlays() && dash->AwaitsTap()) co_await NextFrame();  // he may want no further spin
  if (wasOpen) dash->UpdateDashState(DashState::Enabled);
  const bool awaitsPlay = Integration::IGameLayer::Instance()->AwaitsPlay();
  if (awaitsPlay && CanAutoSpin()) co_return StartSpinEvent();
  // Dice give the dash back while its button still says STOP.
  const bool isIdle = awaitsPlay || dash->State() == DashState::Enabled || dash->State() == DashState::Disabled;
  if (isIdle) EnableDash(false);
}

void CabinetManager::EnableDash(bool allowSpinStart) {
  dash->CheckForAvailableBetStopChangeOnLastSpin();
  EnablingControlEvent(Spin);
  if (allowSpinStart && CanAutoSpin() && dash->ButtonIsAvailable(Spin)) {
    StartNextAutoSpin();
  } else {
    SetDashState(DashState::Enabled);
  }
}

void CabinetManager::DashSpinButtonClickedHandler() {
  if (!dash->ButtonIsAvailable(Spin)) return GameControlInvokedEvent(Spin);
  if (dash->State() == DashState::Enabled) return StartSpin();
  if (dash->State() != DashState::Stopping) return;
  dash->UpdateDashState(DashState::Slamming);
  SlamSpinEvent();
}

// At the maximum bet the button spins.
void CabinetManager::DashMaxBetButtonClickedHandler() {
  if (!dash->ButtonIsAvailable(MaxBet)) return GameControlInvokedEvent(MaxBet);
  if (dash->IsMaxBet()) return StartSpin();
  dash->SetBetAsMax();
}

void CabinetManager::DashWinRollupCompleteHandler(bool interrupted) {
  WinRollupCompleteEvent(interrupted);
  GoOnWithAutoPlay();
}

// It lies over the spin button. A finger that is down there was about to end auto-play.
void CabinetManager::PopupOpenedHandler() {
  if (dash->UserAutoPlays() && dash->AwaitsTap()) StopAutoPlay();
}

// What a game takes over

void CabinetManager::SetGameControlledAutoPlay(std::optional<bool> enable, bool performSpinImmediately) {
  dash->SetGameControlledAutoPlay(enable);
  const bool isShown = dash->VisualState() == Foundation::ComponentState::Shown;
  if (performSpinImmediately && isShown) GoOnWithAutoPlay();
  GameControlledAutoPlayEvent(enable.value_or(false));
}

void CabinetManager::SetGameControlledBehavior(ControlCategory category, DashButtonType controlType,
                                               std::optional<bool> activeState) {
  if (activeState) return dash->dashButtonManager->ControlButton(category, controlType, *activeState);
  dash->dashButtonManager->ReleaseButton(category, controlType);
  dash->SetCustomButtonSkin(category, controlType, std::nullopt);
}

void CabinetManager::SetGameControlledSkin(ControlCategory category, DashButtonType controlType,
                                           const std::vector<MediaContainer>& media) {
  dash->SetCustomButtonSkin(category, controlType,
                            media.empty() ? std::nullopt : std::optional(ConvertMediaContainersToButtonSkin(media)));
}

// A game may be left in the middle of a feature. What that wanted of the dash is not for the next game.
void CabinetManager::GameFinishedUnloadingHandler(const std::string&) {
  Meter().ResetWinAnimation();
  Meter().Flash(false, 0, 0);
  Meter().rollupDisabled = Meter().incrementScore = Meter().useMultiplierInWinMeter = false;
  SetTransitioning(false);
  SetForceSpinButtonTextureName("");
  MuteRollupSounds(false);
  ClearCustomRollupSounds();
}

void CabinetManager::GameReceivedControlHandler(const std::string&, bool firstControlled) {
  if (firstControlled) dash->ShowTooltipsOnGameControl();
}

// The game server

void CabinetManager::ServerMessageHandler(const INetworkData& message) {
  const INetworkData data = message["data"];
  if (!data) return;
  if (!isInitialized) return earlyMessages.push_back(message);
  dash->UpdateData(message);
  const std::string command = TextOf(message["command"]);
  if (command == ServerCommands::GetMachineInfo) {
    gamePanelManager->SetCurrentGame(TextOf(data["machineId"]));
  } else if (Integration::IsSpin(command)) {
    const INetworkData freeGames = data["spinResult"]["SpinResult"]["FreeGamesParameters"];
    if (ValueOr(freeGames["BrokkaLendeButtonActive"], false)) dash->ShowSuperBetDuringSpin(false);
  } else if (command == ServerCommands::PresentationComplete) {
    dash->ShowSuperBetDuringSpin(true);
  }
}

void CabinetManager::ServerErrorHandler(const INetworkData& message) {
  const std::string command = TextOf(message["command"]);
  if (!Integration::IsSpin(command)) return;
  dash->StopAutoPlay();
  SetDashState(DashState::Enabled);
  dash->HandleSpinError();
}

}  // namespace Vorq::Cabinet
