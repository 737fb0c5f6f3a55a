#include "CasinoApp.h"

#include "base/AppSettings.h"
#include "base/ErrorLogger.h"
#include "cabinet/CabinetManager.h"
#include "cabinet/hosting/GameLayer.h"
#include "casino/dialogs/DialogController.h"
#include "casino/events/ClientEvents.h"
#include "casino/features/tournaments/TournamentPanelController.h"
#include "casino/hub/CasinoModel.h"
#include "casino/hud/TopHudController.h"
#include "casino/icons/ProfileImageManager.h"
#include "casino/lobby/CarouselController.h"
#include "casino/manager/CasinoManager.h"
#include "casino/overlay/AnimationOverlayController.h"
#include "casino/services/ExternalServicesManager.h"
#include "casino/toasts/ToastController.h"
#include "casino/widgets/CasinoWidgetPanelController.h"
#include "casino/widgets/FooterController.h"
#include "games/bonuses/progressives/ProgressiveManager.h"
#include "network/NetworkManager.h"
#include "network/WebSocketServerProxy.h"
#include "network/bundles/AssetBundleManager.h"
#include "network/bundles/CasinoAssetBundleManager.h"
#include "network/games/AvailableGames.h"
#include "platform/Log.h"
#include "platform/bundles/BundleArchive.h"
#include "platform/device/Device.h"
#include "platform/services/local/LocalPurchases.h"
#include "platform/services/local/LocalShareSheet.h"
#include "platform/storage/Folders.h"
#include "platform/storage/Settings.h"

namespace App {

using namespace Integration;
using namespace Vorq;

static void ChooseClasses() {
  INetworkManager::Use<Network::NetworkManager>();
  IAssetBundleManager::Use<Network::AssetBundleManager>();
  ICasinoAssetBundleManager::Use<Network::CasinoAssetBundleManager>();
  IAvailableGames::Use<Network::AvailableGames>();

  CabinetInterface::ICabinetManager::Use<Cabinet::CabinetManager>();
  IGameLayer::Use<Cabinet::GameLayer>();
  ProgressiveInterface::IProgressiveManager::Use<Progressives::ProgressiveManager>();

  ICasinoManager::Use<Casino::CasinoManager>();
  Casino::ICasinoModel::Use<Casino::CasinoModel>();
  IFacebookSession::Use<Casino::FacebookProxy>();
  Casino::IExternalServicesManager::Use<Casino::ExternalServicesManager>();
  Casino::IAnimationOverlayController::Use<Casino::AnimationOverlayController>();
  Casino::IDialogController::Use<Casino::DialogController>();
  Casino::IProfileImageManager::Use<Casino::ProfileImageManager>();
  Casino::ITopHudController::Use<Casino::TopHudController>();
  Casino::ICarouselController::Use<Casino::CarouselController>();
  Casino::IFooterController::Use<Casino::FooterController>();
  Casino::ICasinoWidgetController::Use<Casino::CasinoWidgetPanelController>();
  Casino::IToastController::Use<Casino::ToastController>();
  Casino::ITournamentPanelController::Use<Casino::TournamentPanelController>();
}

CasinoApp::CasinoApp(const Options& options) : game(options.game), hasDebugPanel(options.hasDebugPanel) {
  if (!options.data.empty()) {
    Platform::Folders::data = options.data;
    Platform::Folders::cache = options.data / "cache";
  }
  Platform::Settings::Load();
  AppSettings::deployment.GameServer = options.gameServer;
  Network::WebSocketServerProxy::isLogged = options.hasDebugPanel;
  Platform::Device::appLinks = {AppSettings::StorePage(), AppSettings::deployment.AppFanPageUrl};
  Platform::LocalShareSheet::tellPlayer = [this] { Tell("Copied", "Paste it into a message to your friends."); };
  Platform::LocalPurchases::askPlayer = nullptr;
  if (options.asksForPayment) Platform::LocalPurchases::askPlayer = std::bind_front(&CasinoApp::AskForPayment, this);
  const std::filesystem::path content = std::filesystem::path(options.practice) / "content";
  settings = OpenBundle(content, "settings");
  application = OpenBundle(content, "application");
  ChooseClasses();
}

CasinoApp::~CasinoApp() = default;

std::unique_ptr<Bundle> CasinoApp::OpenBundle(const std::filesystem::path& content, const std::string& name) {
  const auto files = Platform::BundleArchive::Load(content / name);
  return std::make_unique<Bundle>(name, files->Contents(), files);
}

void CasinoApp::Start() {
  ErrorLogger::Instance();
  if (hasDebugPanel) application->Template("DebugPanel")->Copy(World::Instance().Root());
  Scenes::Instance().Load("Start");
  if (!game.empty()) OpenGameAfterSignIn();
}

// As if its tile had been touched.
void CasinoApp::OpenGameAfterSignIn() {
  const auto launch = [this] {
    const auto games = IAvailableGames::Instance();
    if (!games->IsSupported(game)) {
      std::string names;
      for (const AvailableGame& each : games->AllGames()) names += (names.empty() ? "" : ", ") + each.WorkingName;
      Platform::Log::Error("There is no game \"" + game + "\", only " + names);
    }
    const auto model = Casino::ICasinoModel::Instance();
    const auto wish = MakeCounted<Casino::LaunchGameEvent>(game);
    wish->SetAccountId(model->PlayerModel()->AccountId());  // those of others are forgotten with the sign-in
    Casino::Queue(wish);
  };
  Casino::ICasinoModel::Instance()->PlayerModel()->UserLoggedInEvent.Add({&World::Instance().Root(), launch});
}

void CasinoApp::Tell(const std::string& title, const std::string& text, std::function<void()> read) {
  SceneObject& note = application->Template("Note")->Copy(World::Instance().Root());
  const auto labels = note.AllBelow<Label>();
  labels[0]->text = title;
  labels[1]->text = text;
  note.GetBelow<Foundation::AnalyticButton>()->ClickEvent.Add(
      {&note, [&note, read = std::move(read)](Foundation::IAnalyticButton&) {
         note.Destroy();
         if (read) read();
       }});
}

void CasinoApp::AskForPayment(const std::string& storeId, std::function<void(bool pays)> answer) {
  if (!paymentSheet) {
    paymentSheet = application->Template("PaymentSheet")->Copy(World::Instance().Root()).GetBelow<PaymentSheet>(true);
  }
  paymentSheet->Ask(storeId, std::move(answer));
}

}  // namespace App
