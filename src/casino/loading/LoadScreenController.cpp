#include "LoadScreenController.h"

#include "base/AppSettings.h"
#include "base/TakeValue.h"
#include "casino/events/server/MessageEvents.h"
#include "casino/manager/CasinoManager.h"
#include "casino/model/ICasinoModel.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "network/analytics/AnalyticsManager.h"
#include "platform/device/Device.h"

namespace Vorq::Casino {

using Foundation::AnimatedComponent;
using Integration::ICasinoAssetBundleManager;
using Integration::TextOf;

static const Registered<LoadScreenController> registeredLoadScreenController;

static constexpr double trackLoadProgressInterval = 5;  // seconds

void LoadScreenController::Describe(Fields& fields) {
  fields(NAMED(root, loadBarContainer, themedSkinContainer, transitionContainer, statusText, popupBackground,
               assetsFailedPopup, userMessagePopup, appUpgradePopup, marketingMessageInterval));
  fields("MusicPlayer", musicPlayer);
  fields("AudioMusic", audioMusic);
  fields("MusicVolume", musicVolume);
}

void LoadScreenController::OnStarted() {
  const auto bar = ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle({"application", "LoadingBar"});
  if (bar && loadBarContainer) loadingBar = bar->Copy(*loadBarContainer).Get<AnimatedProgressBar>();
  if (loadingBar) loadingBar->ProgressBarFilledEvent.Add(this, &LoadScreenController::ProgressBarFilledHandler);
  if (statusText) statusText->Owner().SetActive(false);
  if (!musicPlayer && audioMusic) musicPlayer = &Owner().Add<Foundation::MusicPlayer>();
  if (musicPlayer) musicPlayer->Play(audioMusic, musicVolume);
  CasinoManager::Instance().RegisterController(*this);
}

void LoadScreenController::SetState(CasinoLoadingState state) {
  using enum CasinoLoadingState;
  if (state == AppAssetsFailedToLoad) return ShowAssetsFailedPopup();
  if (state == LoadingAssetManifests) return;
  if (statusText) {
    statusText->Owner().SetActive(state != Login);
    if (state == NetworkConnecting) statusText->text = "Connecting to Game Server...";
    messageCycle.Stop();
    if (state == LoadingAssets) messageCycle = StartRoutine(CycleMarketingTexts());
  }
  if (!loadingBar || state != LoadingAssets) return;
  loadingBar->ResumeProgress();  // also when it was paused before it was there
  if (loadingBar->HiddenOrHiding()) loadingBar->Show();
}

void LoadScreenController::SetMarketingTexts(const INetworkData& receivedData) {
  marketingMessages.clear();
  for (const INetworkData& text : Integration::ChildrenOf(receivedData["data"]["texts"])) {
    marketingMessages.push_back(TextOf(text));
  }
}

Routine LoadScreenController::CycleMarketingTexts() {
  for (size_t next = 0; statusText->Owner().ActiveInScene(); ++next) {
    if (!marketingMessages.empty()) statusText->text = marketingMessages[next % marketingMessages.size()];
    co_await Seconds(marketingMessageInterval);
  }
}

void LoadScreenController::SetThemedSkinAssetId(const std::string& assetId) {
  if (!assetId.empty()) themedSkinAssetData = Integration::AssetData::FromId(assetId);
}

void LoadScreenController::ShowThemedSkin() {
  if (themedSkin || !themedSkinAssetData) return;
  const auto skin = ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle(*themedSkinAssetData);
  if (!skin || !themedSkinContainer) return;
  themedSkin = skin->Copy(*themedSkinContainer).Get<AnimatedComponent>();
  if (themedSkin) themedSkin->Show();
}

void LoadScreenController::ShowAssetsFailedPopup() {
  if (popupBackground) popupBackground->Show();
  assetsFailedPopup->Show();
  assetsFailedPopup->CTAClickEvent.AddUnique(this, &LoadScreenController::AppAssetsFailedPopupOKHandler);
  assetsFailedPopup->ComponentHiddenEvent.AddUnique(this, &LoadScreenController::AppAssetsFailedPopupHidden);
  if (loadingBar) loadingBar->PauseProgress();
}

void LoadScreenController::AppAssetsFailedPopupOKHandler(PopupCTAComponent&) {
  if (popupBackground) popupBackground->Hide();
  assetsFailedPopup->Hide();
  AssetsFailedPopupConfirm();
}

void LoadScreenController::AppAssetsFailedPopupHidden(Foundation::IVisualComponent&) { AssetsFailedPopupHidden(); }

// The server names the template of the one that is not about a new version.
void LoadScreenController::SetForcedUpdatePopup(const INetworkData& receivedData) {
  if (popupBackground) popupBackground->Show();
  const auto message = MakeCounted<TriggerUserMessageEvent>();
  message->ParseData(receivedData["data"]);
  // The only way on, whatever kind of news it is.
  if (message->ActionUrl.empty()) message->ActionUrl = Integration::AppSettings::StorePage();
  forcedUpdateAddress = message->ActionUrl;
  const auto view = message->AssetData();
  const bool isUserMessage = view && userMessagePopup && view->PrefabName == userMessagePopup->Owner().name;
  const auto popup = isUserMessage || !appUpgradePopup ? userMessagePopup : appUpgradePopup;
  popup->SetText("Message", message->CustomMessageText);
  popup->SetText("Button", message->ButtonText.empty() ? "OK" : message->ButtonText);
  popup->SetData(message);
  popup->CTAClickEvent.AddUnique(this, &LoadScreenController::ForcedUpdateHandler);
  popup->Show();
}

// The popup stays: this version of the app has nowhere to go.
void LoadScreenController::ForcedUpdateHandler(PopupCTAComponent&) { Platform::Device::OpenLink(forcedUpdateAddress); }

void LoadScreenController::StartAnalytics() {
  progressReport.Stop();
  progressReport = StartRoutine(ReportProgress());
}

void LoadScreenController::StopAnalytics() { progressReport.Stop(); }

Routine LoadScreenController::ReportProgress() {
  for (int interval = 1;; ++interval) {
    co_await Seconds(trackLoadProgressInterval);
    Integration::AnalyticsManager::SendLoadIntervalEvent("assets", interval);
  }
}

void LoadScreenController::Hide() {
  executeTransitionOnLoadBarFull = true;
  // A popup that comes first opens behind the bar, with the music of the lobby.
  if (musicPlayer && ICasinoModel::Instance()->EventQueueModel()->NextEventIsPopup()) musicPlayer->FadeOut();
  if (loadBarFull || !loadingBar) {
    HideLoadingScreen();
  } else {
    loadingBar->FillLoadingBar(1);
  }
}

// The bar fills again and again, until the casino is there.
void LoadScreenController::ProgressBarFilledHandler() {
  loadBarFull = true;
  if (executeTransitionOnLoadBarFull) {
    HideLoadingScreen();
  } else {
    loadingBar->RestartProgress();
  }
}

void LoadScreenController::HideLoadingScreen() {
  if (loadingTransition) return;
  const auto bundles = ICasinoAssetBundleManager::Instance();
  const Integration::AssetData transition{"casino_shared_prefabs", "LoadingSlate_Transition"};
  const auto prefab =
      transitionContainer && bundles->CheckBundleForPrefabPresence(transition.BundleId, transition.PrefabName)
          ? bundles->LoadPrefabFromBundle(transition)
          : Ref<SceneObject>();
  if (prefab) loadingTransition = prefab->Copy(*transitionContainer).Get<FullscreenTransition>();
  if (!loadingTransition) return LoadScreenHiddenEvent();
  loadingTransition->ScreenObscuredEvent.Add(this, &LoadScreenController::TransitionScreenHidingHandler);
  loadingTransition->ComponentHiddenEvent.Add(this, &LoadScreenController::TransitionScreenHiddenHandler);
  loadingTransition->Show();
}

void LoadScreenController::TransitionScreenHidingHandler() {
  if (root) root->SetActive(false);
  if (musicPlayer) musicPlayer->FadeOut();
}

}  // namespace Vorq::Casino
