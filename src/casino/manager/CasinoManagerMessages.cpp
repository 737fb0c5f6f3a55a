#include "CasinoManager.h"
#include "base/TakeValue.h"
#include "base/commands/Session.h"
#include "base/commands/offers/Store.h"
#include "base/commands/play/Machines.h"
#include "casino/model/ICasinoModel.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "platform/Log.h"

// The server's messages on their way to the models, and the hand-over from the loading screen to the casino.
namespace Vorq::Casino {

using namespace Integration;
using namespace Integration::CabinetInterface;

static constexpr float longestHold = 10;  // seconds

void CasinoManager::NetworkDataReceivedHandler(const INetworkData& message) {
  const INetworkData data = message["data"];
  Guard(*this, "serverTime", [&] {
    std::int64_t time;
    if (TakeValue(data["serverTime"], time)) ICasinoModel::Instance()->UpdateServerTime(time);
  });
  if (startUp) return startUp->MessageReceived(message);
  if (TextOf(message["command"]) == ServerCommands::PreloadAssets) PreloadAssets(message);
  if (openPreloads.empty()) {
    HandOn(message);
  } else {
    heldMessages.push_back(message);
  }
}

void CasinoManager::HandOn(const INetworkData& message) {
  Guard(*this, "HandOn", [&] { ICasinoModel::Instance()->NetworkDataReceivedHandler(message); });
}

void CasinoManager::ReleaseHeldMessages() {
  openPreloads.clear();
  patience.Stop();
  if (heldMessages.empty()) return;
  for (const INetworkData& message : std::exchange(heldMessages, {})) HandOn(message);
  const auto state = ICasinoModel::Instance()->ApplicationStateModel();
  if (state->SpinActive()) return;
  state->SetCoinsFromActiveSpin(0);  // the game has counted them up meanwhile
  casinoController->UpdateCoinBalance(0);
}

void CasinoManager::NetworkErrorHandler(const INetworkData& message) {
  if (startUp) {
    startUp->RequestFailed(message);
  } else {
    ICasinoModel::Instance()->NetworkErrorReceivedHandler(message);
  }
}

void CasinoManager::NetworkDisconnectedHandler() {
  if (IsCasinoOpen()) casinoController->ShowConnectingDialog();
}

// Bundles that the next messages are about. After "immediateLoad": false those messages wait for them.
void CasinoManager::PreloadAssets(const INetworkData& message) {
  const std::string group = "PreloadAssets_" + TextOf(message["requestId"]);
  std::vector<std::string> bundles;
  for (const INetworkData& bundle : ChildrenOf(message["data"]["assetIds"])) bundles.push_back(TextOf(bundle));
  if (!ValueOr(message["data"]["immediateLoad"], true)) {
    if (openPreloads.empty()) patience = StartRoutine(HaveEnoughOfWaiting());
    openPreloads[group] = bundles;
  }
  IAssetBundleManager::Instance()->LoadAssetBundleGroup(group, bundles, {this, &CasinoManager::PreloadFinishedHandler});
}

void CasinoManager::PreloadFinishedHandler(const std::string& groupName, bool success) {
  if (!openPreloads.contains(groupName)) return;
  if (!success) {
    StartRoutine(PreloadAgain(groupName));
    return;
  }
  openPreloads.erase(groupName);
  if (openPreloads.empty()) ReleaseHeldMessages();
}

// Players are not kept from their coins and out of the lobby by a bundle that cannot be had.
Routine CasinoManager::HaveEnoughOfWaiting() {
  co_await RealSeconds(longestHold);
  for (const auto& [group, bundles] : openPreloads) {
    for (const std::string& bundle : bundles) {
      Platform::Log::Error("The server's messages wait no longer for " + bundle + " or what comes with it.");
    }
  }
  ReleaseHeldMessages();
}

Routine CasinoManager::PreloadAgain(std::string groupName) {
  co_await RealSeconds(1);
  if (!openPreloads.contains(groupName)) co_return;
  IAssetBundleManager::Instance()->LoadAssetBundleGroup(groupName, openPreloads[groupName],
                                                        {this, &CasinoManager::PreloadFinishedHandler});
}

void CasinoManager::StartUpCompletedHandler() {
  HandOverDashFonts();
  const auto messages = startUp->TakeHeldMessages();
  startUp->Owner().Destroy();
  startUp = nullptr;
  for (const INetworkData& message : messages) {
    const std::string command = TextOf(message["command"]);
    if (command == ServerCommands::PurchaseValidationSuccess || command == ServerCommands::PurchaseValidationFailure) {
      heldMessages.push_back(message);  // for a player who can see what has become of his last payment
      continue;
    }
    HandOn(message);
    if (command != ServerCommands::MaxBetStopUpdate) continue;
    Guard(*this, "MaxBetStopUpdate", [&] { cabinet->SetDashJackpotConfigData(message["data"]); });
  }
  ListenToController();
  casinoController->Init();
  ICasinoAssetBundleManager::Instance()->StartBackgroundLoadQueue();
  LeaveLoadingScreen();
}

void CasinoManager::HandOverDashFonts() const {
  const auto fonts = IAssetBundleManager::Instance()->FetchAssetBundle("casino_shared_fonts");
  if (!fonts) return;
  const auto hand = [&](DashTextField field, MediaContainerType type, const char* name) {
    if (const auto asset = fonts->Get<Asset>(name)) cabinet->SetDashFont(field, {"", type, asset});
  };
  for (const auto field : {DashTextField::NextBetStopTooltipDescription, DashTextField::MaxBetTooltipDescription,
                           DashTextField::PaylineTooltipPlayingLines}) {
    hand(field, MediaContainerType::Font, "Lato-Heavy SDF.asset");
  }
  for (const auto field : {DashTextField::NextBetStopTooltipCoinAmount, DashTextField::MaxBetTooltipCoinAmount,
                           DashTextField::PaylineTooltipCoinAmount}) {
    hand(field, MediaContainerType::Font, "Prompt-SemiBold SDF.asset");
    const bool showsCoin = field != DashTextField::PaylineTooltipCoinAmount;
    if (showsCoin) hand(field, MediaContainerType::FontSprite, "TextSprite_Coin.asset");
  }
}

void CasinoManager::StartUpTerminatedHandler(const INetworkData& message) {
  HandOn(message);
  gameServer->ServerMessageEvent.Remove(this, &CasinoManager::NetworkDataReceivedHandler);
}

void CasinoManager::LeaveLoadingScreen() {
  loadingScreenController->StopAnalytics();
  loadingScreenController->LoadScreenHiddenEvent.Add(this, &CasinoManager::LoadingScreenHiddenHandler);
  loadingScreenController->Hide();
  const auto model = ICasinoModel::Instance();
  if (model->EventQueueModel()->NextEventIsPopup()) casinoController->TransitionFromLoadingScreenToCasino();
  const auto state = model->ApplicationStateModel();
  if (state->CurrentScene() == ApplicationScene::Login) state->SetCurrentScene(ApplicationScene::Lobby);
}

void CasinoManager::LoadingScreenHiddenHandler() {
  if (loadingScreenController) {
    loadingScreenController->SetActive(false);
    loadingScreenController->Destroy();
    loadingScreenController = nullptr;
  }
  casinoController->TransitionFromLoadingScreenToCasino();
  if (openPreloads.empty()) ReleaseHeldMessages();
}

}  // namespace Vorq::Casino
