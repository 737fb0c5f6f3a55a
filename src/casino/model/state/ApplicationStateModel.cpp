#include "ApplicationStateModel.h"

#include "base/ErrorLogger.h"
#include "base/commands/Session.h"
#include "base/commands/offers/CrashOut.h"
#include "base/commands/offers/Store.h"
#include "base/commands/play/Carousel.h"
#include "base/commands/play/Jackpots.h"
#include "base/commands/play/Levels.h"
#include "casino/model/IAnimationOverlayController.h"
#include "casino/model/ICasinoModel.h"
#include "casino/model/IDialogController.h"
#include "integration/INetworkManager.h"
#include "integration/games/IGameLayer.h"
#include "network/requests/game/ReturnToLobby.h"

namespace Vorq::Casino {

using Integration::IGameLayer;
using Integration::INetworkManager;

static constexpr double secondsUntilAskedAgain = 3;
static constexpr int mostRequestsToLeave = 5;

static const ModelFor<IApplicationStateModel, ApplicationStateModel> applicationState;

void ApplicationStateModel::OnCreated() {
  DataUpdateModel::OnCreated();
  TellLogger();
  const auto games = IGameLayer::Instance();
  if (!games) return;
  games->FinishedTransition.Add(this, &ApplicationStateModel::GameFinishedTransitionHandler);
  games->FinishedUnloading.Add(this, &ApplicationStateModel::GameFinishedUnloadingHandler);
}

void ApplicationStateModel::SetCurrentScene(ApplicationScene scene) {
  currentScene = scene;
  TellLogger();
}

void ApplicationStateModel::TellLogger() const {
  Integration::ErrorLogger::Instance().SetCurrentGameId(CurrentGameId());
  Integration::ErrorLogger::Instance().SetCurrentScene(std::string(NameOf(currentScene)));
}

std::string ApplicationStateModel::CurrentGameId() const {
  const auto games = IGameLayer::Instance();
  return games ? games->GameName() : "";
}

std::int64_t ApplicationStateModel::CoinsFromActiveAnimationOverlays() const {
  const auto overlay = animationOverlayController;
  return overlay ? overlay->GetActiveStreamsValue(AnimationOverlayType::CoinStream) : 0;
}

bool ApplicationStateModel::DialogShowing() const { return dialogController && dialogController->DialogShown(); }

void ApplicationStateModel::SetBlockingAnimationPlayingFlag(bool playing) {
  blockingAnimationPlaying = playing;
  if (!playing) BlockingAnimationFinishedEvent();
}

void ApplicationStateModel::SendReturnToLobbyNetworkRequest() {
  returnToLobbyRequestOutbound = true;
  leaving.Stop();
  leaving = StartRoutine(AskToLeave());
}

// What the server says to whoever leaves: nothing stands beside the lobby, and he is there.
static void TakeForLetOut() {
  using namespace Integration;
  const auto server = INetworkManager::Instance()->SelectProxy(ServerProxy::RGS);
  const INetworkData data = ObjectData("data", {BoolData("forLobby", false)});
  for (const char* command : {ServerCommands::WidgetUpdate, ServerCommands::ReturnToLobby}) {
    server->ServerMessageEvent(ObjectData("", {StringData("command", command), data}));
  }
}

// The line may break before the server hears of it, or its answer be damaged on the way. When none ever comes, the
// player is let out all the same: he can touch nothing in the game any more.
Routine ApplicationStateModel::AskToLeave() {
  const INetworkData request = Integration::ReturnToLobby();
  for (int requests = 0; returnToLobbyRequestOutbound && requests < mostRequestsToLeave; ++requests) {
    INetworkManager::Send(request);
    co_await RealSeconds(secondsUntilAskedAgain);
  }
  if (returnToLobbyRequestOutbound) TakeForLetOut();
}

static GameScene SceneNamed(const std::string& location) {
  return location == "Base" || location == "BaseGame" ? GameScene::BaseGame : GameScene::BonusGame;
}

// Whoever is sent nowhere stays with the reels, and may leave.
static GameScene SceneAt(const INetworkData& location) {
  const INetworkData scene = location["Scene"];
  const std::string name = TextOf(scene ? scene : location["Game"]);
  return name.empty() ? GameScene::BaseGame : SceneNamed(name);
}

// The last reply leads nowhere any more once the player is back from there. A bonus may have had none of its own.
void ApplicationStateModel::GameFinishedTransitionHandler(const std::string& scene) {
  currentGameState.CurrentScene = SceneNamed(scene);
  const auto game = IGameLayer::Instance()->GameController();
  if (game && game->LeadsHome()) currentGameState.NextScene = GameScene::BaseGame;
  TellLogger();
}

// Whoever is sent away in the middle of a feature never hears that he has left it.
void ApplicationStateModel::GameFinishedUnloadingHandler(const std::string& gameId) {
  previousGameId = gameId;
  ForgetGame();
}

// The device warns many times in a row.
void ApplicationStateModel::LowMemoryHandler() {
  const double now = Clock::RealNow();
  const bool isNewWarning = !lastLowMemory || now - *lastLowMemory > 60;
  lastLowMemory = now;
  if (isNewWarning && currentScene != ApplicationScene::Login && !lowMemoryLogged) StartRoutine(ReportLowMemory());
}

// Assets that nobody uses are gone by themselves, so there is nothing to release.
Routine ApplicationStateModel::ReportLowMemory() {
  lowMemoryLogged = true;
  co_await Until([this] { return !SpinActive() && !(IGameLayer::Instance() && IGameLayer::Instance()->Loading()); });
  const auto memory = Platform::Device::MemoryOfApp();
  Platform::Log::Error("Low memory conditions detected. " + std::to_string(memory.used >> 20) + "MB of " +
                       std::to_string(memory.reserved >> 20) + "MB used.");
}

void ApplicationStateModel::UpdateData(const INetworkData& message) {
  const std::string command = TextOf(message["command"]);
  const INetworkData data = message["data"];
  if (command == ServerCommands::GetMachineInfo) return TakeMachineInfo(data);
  if (Integration::IsSpin(command)) {
    // An answer may come twice, and its win is counted up once.
    const std::string id = TextOf(message["requestId"]);
    if (id.empty() || id != std::exchange(lastSpin, id)) TakeSpinResult(data);
    return;
  }
  if (command == ServerCommands::ReturnToLobby) return LeaveGame();
  if (command == ServerCommands::LevelUp) return LevelUp();
  if (command == ServerCommands::PurchaseValidationSuccess) return PurchaseAnswered(message, true);
  if (command == ServerCommands::PurchaseValidationFailure) return PurchaseAnswered(message, false);
  if (command == ServerCommands::InGamePurchase) return PurchaseAnswered(message, ValueOr(message["success"], false));
  if (command == ServerCommands::ForcedToLobby) return ForcedToLobbyEvent();
  if (command == ServerCommands::ConcurrencyError) return ConcurrencyErrorEvent();
  if (command == ServerCommands::IdleError) return IdleErrorEvent();
  if (command == ServerCommands::BatchedProductDelivery) AcknowledgePassThrough(message);
}

void ApplicationStateModel::TakeMachineInfo(const INetworkData& data) {
  SetCurrentScene(ApplicationScene::Game);
  taken.wager = 0;  // the balance that comes along knows what was bet before
  MachineState& game = currentGameState;
  TakeValue(data["casinoProgressiveActive"], game.CasinoProgressiveActive);
  if (const INetworkData modules = data["moduleList"]; modules && game.CasinoProgressiveActive) {
    const std::vector<std::string> names = modules.GetStringArrayData();
    const auto own = std::find_if(names.begin(), names.end(), [](const auto& name) { return name != "GameTriggered"; });
    if (own != names.end()) casinoTriggeredProgressive = *own;
  }
  if (const INetworkData lastSpin = data["lastSpin"]) {
    game.CurrentScene = SceneAt(lastSpin["Location"]);
  } else {
    game.CurrentScene = game.NextScene = GameScene::BaseGame;
  }
  if (const INetworkData module = data["casinoModuleMachineInfo"]; module && game.CasinoProgressiveActive) {
    game.CasinoProgressiveTiers.clear();
    for (const INetworkData& tier : ChildrenOf(module["Levels"])) {
      game.CasinoProgressiveTiers.push_back({TextOf(tier), tier.Name()});
    }
    TakeValue(module["UnlockLevel"], game.CasinoProgressiveUnlockLevel);
    game.CasinoProgressiveUnlocked =
        ICasinoModel::Instance()->PlayerModel()->Level() >= game.CasinoProgressiveUnlockLevel;
  }
  DispatchDataUpdateEvent();
}

void ApplicationStateModel::TakeSpinResult(const INetworkData& data) {
  taken.wager = 0;
  const INetworkData result = data["spinResult"];
  currentGameState.CurrentScene = SceneAt(result["Location"]);
  currentGameState.NextScene = SceneAt(result["NextLocation"]);
  const INetworkData winnings = result["SpinResult"]["Winnings"];
  std::int64_t win = ValueOr(winnings["AdjustedTotal"], ValueOr(winnings["Total"], std::int64_t{0}));
  for (const auto& event : ICasinoModel::Instance()->EventQueueModel()->EventQueue()) {
    const bool hasItsOwnAward =
        event->Type() == ServerCommands::BigWin || event->Type() == ServerCommands::ProgressiveJackpotHit;
    if (hasItsOwnAward) win -= event->TotalCoinsAwarded();
  }
  if (!CurrentGameId().empty()) {
    taken.win = std::max<std::int64_t>(0, win);  // what waits need not have been won by this spin
  } else {
    // The player has left. Nobody counts the win up any more, and nothing celebrates it.
    taken.win = 0;
    ICasinoModel::Instance()->EventQueueModel()->ClearEvents(ApplicationScene::Game);
  }
  DispatchDataUpdateEvent();
  TellLogger();
}

void ApplicationStateModel::LeaveGame() {
  const bool isThere = currentScene == ApplicationScene::Lobby && !returnToLobbyRequestOutbound;
  returnToLobbyRequestOutbound = false;
  SetCurrentScene(ApplicationScene::Lobby);
  ForgetGame();
  if (!isThere) ReturnToLobbyEvent();  // a second answer must not end the game that the player is opening meanwhile
  DispatchDataUpdateEvent();
}

void ApplicationStateModel::ForgetGame() {
  casinoTriggeredProgressive.clear();
  currentGameState.CasinoProgressiveActive = false;
  currentGameState.CasinoProgressiveTiers.clear();
  currentGameState.CurrentScene.reset();
  currentGameState.NextScene.reset();
}

void ApplicationStateModel::LevelUp() {
  if (!currentGameState.CasinoProgressiveActive) return;
  const int level = ICasinoModel::Instance()->PlayerModel()->Level();
  currentGameState.CasinoProgressiveUnlocked = level >= currentGameState.CasinoProgressiveUnlockLevel;
  if (level == currentGameState.CasinoProgressiveUnlockLevel) DispatchDataUpdateEvent();
}

void ApplicationStateModel::PurchaseAnswered(const INetworkData& message, bool success) {
  if (success) {
    for (const char* offer :
         {"TriggerCasinoStorePopup", ServerCommands::TriggerCrashoutPopup, "TriggerCurrentDealPopup",
          "TriggerGiftingPopup", ServerCommands::TriggerDiamondCrashout}) {
      ICasinoModel::Instance()->EventQueueModel()->RemoveEventsOfType(offer);
    }
  }
  AcknowledgePassThrough(message);
  const bool isPaidInGame = TextOf(message["command"]) == ServerCommands::InGamePurchase;
  const auto currency = isPaidInGame ? ProductCurrencyType::Diamonds : ProductCurrencyType::USD;
  (success ? PurchaseSuccessEvent : PurchaseFailedEvent)(currency);
}

}  // namespace Vorq::Casino
