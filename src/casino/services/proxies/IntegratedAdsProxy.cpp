#include "IntegratedAdsProxy.h"

#include "base/AppSettings.h"
#include "base/TakeValue.h"
#include "base/commands/Session.h"
#include "base/commands/offers/Adverts.h"
#include "engine/input/Input.h"
#include "foundation/audio/AudioManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/games/IGameLayer.h"
#include "platform/Log.h"
#include "platform/storage/Settings.h"

namespace Vorq::Casino {

using namespace Integration;

static const Registered<IntegratedAdsProxy> registeredIntegratedAdsProxy;

static constexpr double availabilityCheckPace = 10;  // seconds
static constexpr double adCloseTime = 0.75;          // in which the film's last picture goes away
static constexpr double longestAdOpening = 10;       // in which an impatient player may still touch the app

void IntegratedAdsProxy::Init() {
  if (!AppSettings::AdsSupported()) return;
  ads = Platform::RewardedAds::Make();
  ads->SetMetaData("AdMob_TFCD", "false");
  ads->SetMetaData("AdMob_TFUA", "false");
  ads->onShowFailed = [this](int code, const std::string& description) { ShowFailed(code, description); };
  ads->onRewarded = [this](const std::string&) {
    isWatched = true;
    if (!isPlaying) TellWhetherWatched();  // some services say so only afterwards
  };
  ads->onClosed = [this] { closing = StartRoutine(CloseAfterAWhile()); };
  ads->onAvailabilityChanged = [this](bool) { AdAvailabilityChanged(); };
  ads->Start(AppSettings::deployment.AdKey);
}

// What the server says

void IntegratedAdsProxy::UpdateData(const INetworkData& message) {
  if (!ads) return;
  const std::string command = TextOf(message["command"]);
  const INetworkData data = message["data"];
  if (command == ServerCommands::AdAvailability) TakeOffers(data["buttonDetails"]);
  if (IsLogin(command)) TakeLogin(data);
  if (command == ServerCommands::IntegratedAdReward) TakeReward(data);
}

void IntegratedAdsProxy::TakeOffers(const INetworkData& buttonDetails) {
  for (const INetworkData& button : ChildrenOf(buttonDetails)) {
    const auto type = IntegratedAdsUtils::TryGetAdType(button);
    if (!type) continue;
    LocalAdPlacement& offer = localAdPlacements[*type];
    offer.Available = ValueOr(button["active"], false);
    if (type == AdType::DailyChallenge) {
      offer.Reward = 1;
    } else if (type == AdType::GiftCollect) {
      offer.Reward = ValueOr(button["multiplier"], 1);
    } else {
      offer.Reward = ValueOr(button[type == AdType::GameUnlock ? "duration" : "reward"], -1);
    }
  }
  UpdateAvailability();
}

// A film pays whom the service has heard of last. That must not be somebody who has played before.
void IntegratedAdsProxy::TakeLogin(const INetworkData& data) {
  const std::string accountId = TextOf(data["player"]["accountId"]);
  if (accountId.empty()) return;
  if (ValueOr(data["flags"]["ironSourceAvailable"], false)) ads->SetUser(viewer = accountId);
  const bool maySee = viewer == accountId;
  if (std::exchange(isInitialized, maySee) != maySee) UpdateAvailability();
}

static bool IsGameOpen() {
  const auto games = IGameLayer::Instance();
  return games && games->Loaded();
}

// Only what a film has taken: when other news of adverts come, the player may be in the middle of a bonus.
void IntegratedAdsProxy::GiveDashBack() {
  if (std::exchange(hasDash, false) && IsGameOpen()) CabinetInterface::ICabinetManager::Instance()->EnableDash(true);
}

void IntegratedAdsProxy::TakeReward(const INetworkData& data) {
  const std::string state = TextOf(data["state"]);
  if (const auto type = IntegratedAdsUtils::TryGetAdType(data)) lastPlayed = *type;
  if (lastPlayed == AdType::GameUnlock) GiveDashBack();
  if (state == "Granted") {
    requestParams.clear();
    ads->SetServerParameters({});
  } else if (state != "GrantedPendingCollect") {
    AdFailed();
  }
}

// Where there is something to watch

bool IntegratedAdsProxy::CheckLocalAvailability(AdType adType) const {
  if (!isInitialized || isPlaying) return false;
  const auto offer = localAdPlacements.find(adType);
  return offer == localAdPlacements.end() ? adType == AdType::DailyChallenge : offer->second.Available;
}

bool IntegratedAdsProxy::CheckAvailability(AdType adType) const {
  return CheckLocalAvailability(adType) && ads->IsReady() && !ads->IsCapped(IntegratedAdsUtils::AdTypeToString(adType));
}

int IntegratedAdsProxy::GetAdRewardAmount(AdType adType) const {
  const auto offer = localAdPlacements.find(adType);
  return offer == localAdPlacements.end() ? -1 : offer->second.Reward;
}

void IntegratedAdsProxy::Update() {
  if (ads && Clock::RealNow() - lastCheck > availabilityCheckPace) UpdateAvailability();
  // Some devices forget to say that a film has been left. Where the app can be touched, none lies over it any more.
  const bool isForgotten = isPlaying && !closing && Clock::RealNow() > filmStart + longestAdOpening;
  if (isForgotten && Input::Pressed()) Closed();
}

void IntegratedAdsProxy::UpdateAvailability() {
  lastCheck = Clock::RealNow();
  bool hasChanged = false;
  for (const AdType type : IntegratedAdsUtils::ALL_AD_TYPES) {
    const bool isAvailable = CheckAvailability(type);
    const auto [stored, isNew] = storedAvailability.try_emplace(type, isAvailable);
    hasChanged |= std::exchange(stored->second, isAvailable) != isAvailable;
  }
  if (hasChanged) AdAvailabilityChanged();
}

// A film

void IntegratedAdsProxy::ShowRewardAd(AdType adType, const std::map<std::string, std::string>& extraParams) {
  requestParams = extraParams;
  Show(adType);
}

void IntegratedAdsProxy::Show(AdType adType) {
  lastPlayed = adType;
  if (CheckAvailability(adType)) {
    isPlaying = true;
    filmStart = Clock::RealNow();
    closing.Stop();
    Foundation::AudioManager::SetMasterVolume(0);
    AdOpened();
    hasDash = adType == AdType::GameUnlock && IsGameOpen();
    if (hasDash) CabinetInterface::ICabinetManager::Instance()->DisableDash();
    ads->SetServerParameters(requestParams);
    ads->Show(IntegratedAdsUtils::AdTypeToString(adType));
  } else {
    AdFailed();
  }
  UpdateAvailability();
}

static std::string NameOfFault(int code) {
  static const std::map<int, std::string> names = {
      {508, "InitFailure"},  {509, "NoAdsAvailable"},      {520, "NoInternetConnection"}, {524, "PlacementLimit"},
      {526, "DailyCap"},     {1007, "InvalidRequestInfo"}, {1022, "AlreadyPlaying"},      {1023, "RvNotAvailable"},
      {1055, "LoadTimeout"}, {1056, "AlreadyLoaded"}};
  const auto name = names.find(code);
  return name == names.end() ? "Other" : name->second;
}

void IntegratedAdsProxy::ShowFailed(int code, const std::string& description) {
  Platform::Log::Error("Ad Failed Event (" + NameOfFault(code) + "): " + description);
  AdFailed();
  Closed();
}

Routine IntegratedAdsProxy::CloseAfterAWhile() {
  co_await RealSeconds(adCloseTime);
  Closed();
}

void IntegratedAdsProxy::Closed() {
  isPlaying = false;
  Foundation::AudioManager::SetMasterVolume(Platform::Settings::GetFloat("appVolume", 1));
  // The server has nothing to say to a film that was not watched to its end.
  GiveDashBack();
  AdClosed();
  TellWhetherWatched();
  UpdateAvailability();
}

void IntegratedAdsProxy::TellWhetherWatched() {
  if (std::exchange(isWatched, false)) AdWatched();
}

// The device

void IntegratedAdsProxy::OnApplicationPause(bool paused) {
  if (ads) ads->SetAppPaused(paused);
}

void IntegratedAdsProxy::SetAdvertiserTracking(bool enabled) {
  personalizationOptOut = !enabled;
  if (!ads) return;
  ads->SetConsent(enabled);
  ads->SetMetaData("do_not_sell", enabled ? "False" : "True");
}

}  // namespace Vorq::Casino
