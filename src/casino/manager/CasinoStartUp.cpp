#include "CasinoStartUp.h"

#include "base/TakeValue.h"
#include "base/commands/Session.h"
#include "base/commands/play/Carousel.h"
#include "base/commands/rewards/Presents.h"
#include "casino/services/IExternalServicesManager.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "integration/INetworkManager.h"
#include "integration/bundles/IAssetBundleManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/games/IAvailableGames.h"
#include "integration/games/IGameLayer.h"
#include "network/analytics/AnalyticsManager.h"

namespace Vorq::Casino {

using namespace Integration;
using Integration::AnalyticsManager;
using Integration::CabinetInterface::ICabinetManager;
using Network::CasinoAssetBundles;

static const Registered<CasinoStartUp> registeredCasinoStartUp;

static constexpr char coreAssets[] = "CoreCasinoAssetsBundles";
static constexpr char initialGames[] = "InitialGamesAssetBundles";
static constexpr char promotions[] = "PromotionAssetsBundles";
static constexpr char splashScreen[] = "SplashScreenAssetsBundles";
static constexpr double secondsForTheFirstWords = 20;
static constexpr double secondsOfFailures = 12;  // of which the player need not know

void CasinoStartUp::Begin(Ref<ICasinoLoader> loadingScreen) {
  loader = loadingScreen;
  loader->AssetsFailedPopupConfirm.Add(this, &CasinoStartUp::TryAgainConfirmedHandler);
  loader->AssetsFailedPopupHidden.Add(this, &CasinoStartUp::TryAgainHandler);
  loads[coreAssets].bundles = CasinoAssetBundles::CoreAssetBundleIds;
  loads[initialGames];
  loads[promotions];

  const auto services = IExternalServicesManager::Instance();
  services->AutoLoginAttemptedEvent.Add(this, &CasinoStartUp::AutoLoginAttemptedHandler);
  services->FacebookLoginFailedEvent.Add(this, &CasinoStartUp::LoginAsGuest);
  const auto cabinet = ICabinetManager::Instance();
  cabinet->CabinetManagerInitializedEvent.Add(this, &CasinoStartUp::CabinetReadyHandler);
  cabinet->CabinetManagerInitializationFailedEvent.Add(this, &CasinoStartUp::CabinetFailedHandler);
  const auto gameLayer = IGameLayer::Instance();
  gameLayer->FinishedLoading.Add(this, &CasinoStartUp::GameLoadedHandler);
  gameLayer->ErrorLoading.Add(this, &CasinoStartUp::GameFailedHandler);
  const auto games = IAvailableGames::Instance();
  games->Error.Add(this, &CasinoStartUp::AvailableGamesErrorHandler);
  games->Init({this, &CasinoStartUp::StartWhatCan});
  IAssetBundleManager::Instance()->AssetMapLoadError.Add(this, &CasinoStartUp::AssetMapErrorHandler);
  StartRoutine(AskForWhatIsMissing());
}

// The server says some things unasked: that the player may sign in, and after that what there is in the lobby. When
// they were lost on their way, a new login brings them. The answer to the first one may be lost, too.
Routine CasinoStartUp::AskForWhatIsMissing() {
  for (;;) {
    co_await RealSeconds(secondsForTheFirstWords);
    if (isOver) co_return;
    const bool isConnected = INetworkManager::Instance()->SelectProxy(ServerProxy::RGS)->Is(ServerProxyState::Ready);
    if (isConnected && !isLoggedIn && !nextLogin) LoginAndLoadCoreAssets();
    if (isLoggedIn && !hasCarousel) IExternalServicesManager::Instance()->AttemptAutoLogin();
  }
}

void CasinoStartUp::MessageReceived(const INetworkData& message) {
  if (isOver) return;
  const std::string command = TextOf(message["command"]);
  const INetworkData data = message["data"];
  if (command == ServerCommands::TriggerUserMessagePopup && ValueOr(data["terminate"], false)) {
    isOver = true;
    loader->SetForcedUpdatePopup(message);
    return TerminatedEvent(message);
  }
  if (command == ServerCommands::IdleError || command == ServerCommands::ConcurrencyError) {
    // The player has only just come, and wants to play here.
    return INetworkManager::Instance()->SelectProxy(ServerProxy::RGS)->Connect();
  }
  if (!data) return;
  heldMessages.push_back(message);
  if (command == ServerCommands::SplashScreenEvent) {
    TakeSplashScreen(data);
  } else if (command == ServerCommands::PreloadAssets) {
    for (const INetworkData& bundle : ChildrenOf(data["assetIds"])) loads[promotions].bundles.push_back(TextOf(bundle));
  } else if (command == ServerCommands::CarouselUpdate) {
    TakeCarousel(data);
  } else if (command == ServerCommands::GameLoading) {
    loader->SetMarketingTexts(message);
  } else if (Integration::IsLogin(command)) {
    TakeLoginReply(data);
  }
}

// After a lost connection the server says it again, which repairs a login that was lost with it.
void CasinoStartUp::TakeSplashScreen(const INetworkData& data) {
  std::string assetId;
  Guard(*this, "assetId", [&] { assetId = TextOf(data["assetId"]); });
  if (assetId.empty()) return LoginAndLoadCoreAssets();
  loader->SetThemedSkinAssetId(assetId);
  loads[splashScreen].bundles = {assetId.substr(0, assetId.rfind('/'))};
  Start(splashScreen);
}

void CasinoStartUp::LoginAndLoadCoreAssets() {
  if (!isLoggedIn) IExternalServicesManager::Instance()->AttemptAutoLogin();
  if (loads[coreAssets].state == Load::Wanted) Start(coreAssets);
}

void CasinoStartUp::AutoLoginAttemptedHandler(bool autoLoggedIn) {
  loader->SetState(CasinoLoadingState::LoadingAssets);
  if (!autoLoggedIn) LoginAsGuest();
}

void CasinoStartUp::RequestFailed(const INetworkData& message) {
  const std::string command = TextOf(message["command"]);
  if (isOver) return;
  if (command == ServerCommands::AuthenticateUser) {
    // The line was lost, and the server no longer knows the player who is back.
    isLoggedIn = false;
    return LoginAndLoadCoreAssets();
  }
  if (isLoggedIn || !Integration::IsLogin(command)) return;
  NoteFailure();
  // The first failure is that of a session the server no longer knows. After that the server gets a rest.
  loginPause.Failed();
  nextLogin.Stop();
  nextLogin = StartRoutine(LoginAfterThePause(command == ServerCommands::LoginFacebook));
}

// Whom the social network no longer vouches for, the server still knows by his last session.
Routine CasinoStartUp::LoginAfterThePause(bool hasSession) {
  co_await Until([this] { return loginPause.IsOver(); });
  if (!hasSession) co_return LoginAsGuest();
  loginPause.BeginAttempt();
  IExternalServicesManager::Instance()->AttemptAutoLogin();
}

void CasinoStartUp::LoginAsGuest() {
  if (isLoggedIn) return;
  loader->SetState(CasinoLoadingState::LoadingAssets);
  loginPause.BeginAttempt();
  IExternalServicesManager::Instance()->GuestLogin(true);
}

void CasinoStartUp::TakeLoginReply(const INetworkData& data) {
  if (std::exchange(isLoggedIn, true)) return;
  loginPause.Succeeded();
  AnalyticsManager::SendLoadIntervalEvent("login_response_received", 100);
  for (const auto& [name, load] : loads) {
    if (load.state == Load::Loaded) AnalyticsManager::SendLoadIntervalEvent("asset_bundle_group_loaded_" + name, 100);
  }
  loader->StartAnalytics();
  Guard(*this, "preloadIds", [&] {
    const auto preloadIds = ChildrenOf(data["preloadIds"]);
    if (!preloadIds.empty()) loads[TextOf(preloadIds[0])].isGame = true;
  });
  if (const INetworkData carousel = data["carouselData"]) TakeCarousel(carousel);
  if (loads[promotions].bundles.empty()) {
    loads[promotions].state = Load::Loaded;
  } else {
    Start(promotions);
  }
  StartWhatCan();
}

void CasinoStartUp::TakeCarousel(const INetworkData& carouselData) {
  Guard(*this, "carouselData", [&] { CasinoAssetBundles::AddGamesOf(carouselData, gameBundles); });
  hasCarousel = true;
  StartWhatCan();
}

// The first games and the preloaded one need the list of games, which may come before or after them.
void CasinoStartUp::StartWhatCan() {
  const auto games = IAvailableGames::Instance();
  if (games->IsReady()) {
    if (hasCarousel && loads[initialGames].state == Load::Wanted) {
      loads[initialGames].bundles = gameBundles.initial;
      Start(initialGames);
    }
    for (auto& [name, load] : loads) {
      if (!load.isGame || load.state != Load::Wanted) continue;
      if (games->IsSupported(name)) {
        Start(name);
      } else {
        load.state = Load::Loaded;  // this app does not have it
      }
    }
  }
  Check();
}

void CasinoStartUp::Start(const std::string& name) {
  Load& load = loads[name];
  if (load.state == Load::Loading) return;
  load.state = Load::Loading;
  if (load.isGame) {
    const bool isFetched = IGameLayer::Instance()->Preload(name);
    // After a second sign-in another one may still be on its way. This one comes when the player opens it.
    if (!isFetched && load.state == Load::Loading) load.state = Load::Loaded;
  } else {
    IAssetBundleManager::Instance()->LoadAssetBundleGroup(name, load.bundles,
                                                          {this, &CasinoStartUp::GroupLoadedHandler});
  }
}

void CasinoStartUp::Ended(const std::string& name, bool success) {
  const auto load = loads.find(name);
  if (isOver || load == loads.end() || load->second.state != Load::Loading) return;
  // The casino opens without its decoration, and without a tile or an offer that cannot be had.
  const bool isDecoration = name == splashScreen;
  const bool isNeeded = name == coreAssets || !(isDecoration || load->second.isTriedAgain);
  load->second.state = success || !isNeeded ? Load::Loaded : Load::Failed;
  if (isLoggedIn || !success) {
    const char* const report = load->second.isGame
                                   ? (success ? "game_preloaded_" : "game_preload_failed")
                                   : (success ? "asset_bundle_group_loaded_" : "asset_bundle_group_failed_");
    AnalyticsManager::SendLoadIntervalEvent(report + name, success ? 100 : 0);
  }
  if (!isDecoration) return Check();
  if (success) loader->ShowThemedSkin();
  LoginAndLoadCoreAssets();
}

void CasinoStartUp::Check() {
  failingSince.reset();  // something has come
  if (isOver || isAsking || !isLoggedIn) return;
  const auto any = [this](Load::State state) {
    return std::any_of(loads.begin(), loads.end(), [&](const auto& load) {
      return load.first != splashScreen && load.second.state == state;  // nobody waits for the decoration
    });
  };
  if (any(Load::Loading)) return;
  if (any(Load::Failed)) return AskToTryAgain();
  if (any(Load::Wanted)) return;
  if (!ICabinetManager::Instance()->IsInitialized()) return;
  isOver = true;
  for (const std::string& bundle : gameBundles.background) {
    ICasinoAssetBundleManager::Instance()->AddAssetBundleToBackgroundLoadQueue(bundle);
  }
  CompletedEvent();
}

// What nothing goes on without is tried again by itself. After a while the player hears of it.
void CasinoStartUp::NoteFailure() {
  if (isOver || isAsking) return;
  if (!failingSince) failingSince = Clock::RealNow();
  if (Clock::RealNow() >= *failingSince + secondsOfFailures) AskToTryAgain();
}

void CasinoStartUp::AskToTryAgain() {
  isAsking = true;
  loader->SetState(CasinoLoadingState::AppAssetsFailedToLoad);
}

void CasinoStartUp::TryAgainConfirmedHandler() { loader->SetState(CasinoLoadingState::LoadingAssets); }

void CasinoStartUp::TryAgainHandler() {
  isAsking = false;
  failingSince.reset();
  AnalyticsManager::SendLoadIntervalEvent("retry_asset_bundle_load", 0);
  Platform::RetryPause::EndAll();
  if (!ICabinetManager::Instance()->IsInitialized()) ICabinetManager::Instance()->Init();
  std::vector<std::string> failed;
  for (const auto& [name, load] : loads) {
    if (load.state == Load::Failed) failed.push_back(name);
  }
  for (const std::string& name : failed) {
    loads[name].isTriedAgain = true;
    Start(name);
  }
  Check();
}

void CasinoStartUp::AssetMapErrorHandler(const std::string&) { NoteFailure(); }

void CasinoStartUp::AvailableGamesErrorHandler() {
  NoteFailure();
  IAvailableGames::Instance()->Error.AddUnique(this, &CasinoStartUp::AvailableGamesErrorHandler);
  StartRoutine(LoadAvailableGamesAgain());
}

Routine CasinoStartUp::LoadAvailableGamesAgain() {
  co_await RealSeconds(1);
  IAvailableGames::Instance()->Init({this, &CasinoStartUp::StartWhatCan});
}

void CasinoStartUp::CabinetReadyHandler() {
  AnalyticsManager::SendLoadIntervalEvent("cabinet_manager_initialized", 100);
  Check();
}

void CasinoStartUp::CabinetFailedHandler() {
  AnalyticsManager::SendLoadIntervalEvent("cabinet_manager_initialization_failed", 0);
  NoteFailure();
  if (!isOver && !isAsking) StartRoutine(InitCabinetAgain());
}

Routine CasinoStartUp::InitCabinetAgain() {
  co_await RealSeconds(1);
  if (!ICabinetManager::Instance()->IsInitialized()) ICabinetManager::Instance()->Init();
}

}  // namespace Vorq::Casino
