#include "PlayerModel.h"

#include "base/ErrorLogger.h"
#include "base/NewRequests.h"
#include "base/commands/Session.h"
#include "base/commands/play/Carousel.h"
#include "base/commands/players/Account.h"
#include "base/commands/players/Referrals.h"
#include "casino/services/IExternalServicesManager.h"
#include "integration/INetworkManager.h"
#include "network/bundles/CasinoAssetBundles.h"
#include "network/requests/account/UpdateProfileRequest.h"
#include "network/requests/game/CasinoPowerHitRequest.h"

namespace Vorq::Casino {

using Integration::INetworkManager;
using Integration::NewRequests;

static const ModelFor<IPlayerModel, PlayerModel> player;

void PlayerModel::OnStarted() {
  const auto services = IExternalServicesManager::Instance();
  if (!services) return;
  services->FacebookLoggedInEvent.Add(this, &PlayerModel::FacebookLoggedInHandler);
  services->FacebookLoggedOutEvent.Add(this, &PlayerModel::FacebookLoggedOutHandler);
}

void PlayerModel::UpdateData(const INetworkData& message) {
  const INetworkData data = message["data"];
  TakeFlags(data);
  const std::string command = TextOf(message["command"]);
  // Whoever has just come back may speak to another server, whose clock is another one.
  const bool isSignIn = Integration::IsLogin(command) || command == ServerCommands::AuthenticateUser;
  if (isSignIn) lastUpdate = 0;
  const INetworkData player = data["player"];
  bool playerIsNew = false;
  Guard(*this, "player", [&] {
    // What somebody has asked for may be answered when another one plays.
    const bool isAnswer = TextOf(message["type"]) == "RESPONSE" && !isSignIn && !accountId.empty();
    const bool isForAnother = isAnswer && ValueOr(player["accountId"], accountId) != accountId;
    const bool isNews = NewRequests::Contain(TextOf(message["requestId"]));
    playerIsNew = player && !isForAnother && TakePlayer(player, isNews);
  });
  const bool changedByCommand = TakeCommand(command, data);
  if (!playerIsNew && !changedByCommand) return;
  TellLogger();
  DispatchDataUpdateEvent();
}

void PlayerModel::TakeFlags(const INetworkData& data) {
  TakeValue(data["isNewPlayer"], firstSession);
  TakeValue(data["numLoginsToday"], dailySessionCount);
  const INetworkData flags = data["flags"];
  if (!flags) return;
  isReferralAvailable = ValueOr(flags["isReferralAvailable"], false);
  if (const INetworkData client = flags["clientFlags"]) {
    accountFlags.CoinStoreLevelTooltipShown = ValueOr(client["coinStoreLevelTooltipShown"], false);
  }
  if (const INetworkData daily = flags["dailySessionFlags"]) {
    dailySessionFlags.StickerCardTooltipShown = ValueOr(daily["stickerCardTooltipShown"], false);
  }
}

bool PlayerModel::TakePlayer(const INetworkData& player, bool isNews) {
  // Messages overtake one another, and an answer that got lost in a long tunnel is sent again after the newest balance.
  // What seems still older comes from a clock that was set anew, and so does what was asked for only after that
  // balance.
  static constexpr double longestDelay = 30 * 60'000;  // milliseconds
  const double updated = ValueOr(player["updatedTime"], lastUpdate);
  if (!isNews && updated < lastUpdate && updated > lastUpdate - longestDelay) return false;
  lastUpdate = updated;
  NewRequests::Clear();
  const std::string before = accountId;
  const bool isAnother = TakeValue(player["accountId"], accountId) && accountId != before && !before.empty();
  if (isAnother) AccountChangedEvent();
  TakeValue(player["alreadyMerged"], accountMerged);
  if (const std::int64_t coins = ValueOr(player["coins"], coinBalance); coins >= 0) coinBalance = coins;
  TakeValue(player["level"], level);
  TakeValue(player["levelProgress"], levelProgress);
  TakeValue(player["name"], userName);
  TakeValue(player["shareFlag"], shareEnabled);
  TakeValue(player["vipXP"], vipExperience);
  TakeValue(player["emailVerified"], emailVerified);
  if (const INetworkData tier = player["vipLevel"]) vipLevel = FromServerText(TextOf(tier), VipLevel::Bronze);
  if (const INetworkData extension = player["extension"]) TakeExtension(extension);
  if (const INetworkData nextLevel = player["nextLevel"]) TakeNextLevel(nextLevel);
  return true;
}

void PlayerModel::ForgetAccount() {
  profile = {};
  accountMerged = appleConnected = appleRewardClaimed = facebookRewardClaimed = false;
  emailVerified = smsAdded = smsOptIn = false;
}

void PlayerModel::TakeExtension(const INetworkData& extension) {
  diamondBalance = ValueOr(extension["diamonds"], std::int64_t{0});
  TakeValue(extension["apple"]["appleConnected"], appleConnected);
  TakeValue(extension["apple"]["appleRewardClaimed"], appleRewardClaimed);
  TakeValue(extension["facebook"]["facebookRewardClaimed"], facebookRewardClaimed);
  if (const INetworkData sms = extension["sms"]) {
    smsAdded = !TextOf(sms["smsNumber"]).empty();
    smsOptIn = ValueOr(sms["sendPromotions"], false);
  }
  const INetworkData told = extension["profile"];
  TakeValue(told["firstName"], profile.FirstName);
  TakeValue(told["lastName"], profile.LastName);
  const INetworkData address = told["address"];
  TakeValue(address["addressLine1"], profile.Address.AddressLine1);
  TakeValue(address["addressLine2"], profile.Address.AddressLine2);
  TakeValue(address["state"], profile.Address.State);
  TakeValue(address["country"], profile.Address.Country);
  TakeValue(address["zipCode"], profile.Address.ZipCode);
  const INetworkData birthday = told["birthday"];
  TakeValue(birthday["year"], profile.Birthday.Year);
  TakeValue(birthday["month"], profile.Birthday.Month);
  TakeValue(birthday["day"], profile.Birthday.Day);
}

void PlayerModel::TakeNextLevel(const INetworkData& nextLevel) {
  nextLevelRewardsData = nextLevel;
  nextLevelRewardsFrame = Clock::Frame();
  nextLevelRewards = {};
  TakeValue(nextLevel["completionCoinReward"], nextLevelRewards.CoinsAwarded);
  TakeValue(nextLevel["completionVIPReward"], nextLevelRewards.VipExperienceAwarded);
  TakeValue(nextLevel["completionBetStopHighLimit"], nextLevelRewards.NewBetStopUnlockedIsHighLimit);
  TakeValue(nextLevel["inviteBonus"], inviteBonus);
  std::int64_t betStop;
  if (TakeValue(nextLevel["completionBetStopUnlocked"], betStop)) nextLevelRewards.NewBetStopUnlocked = betStop;
  for (const INetworkData& slot : ChildrenOf(nextLevel["completionMachineUnlocked"])) {
    static constexpr char comingSoon[] = "ComingSoon";
    const bool isPromise = TextOf(slot["type"]) == comingSoon;
    const std::string machineId = isPromise ? comingSoon : TextOf(slot["machineId"]);
    const std::string bundle =
        isPromise ? "casino_tophud" : Network::CasinoAssetBundles::GetGameLobbyBundleId(machineId);
    nextLevelRewards.SlotUnlocks.push_back({{bundle, "LevelUpItem_GameBadge_" + machineId}, machineId});
  }
}

bool PlayerModel::TakeCommand(const std::string& command, const INetworkData& data) {
  if (Integration::IsLogin(command)) {
    TakeLogin(data);
    return true;
  }
  if (command == ServerCommands::AuthenticateUser) UserAuthenticatedEvent();
  if (command == ServerCommands::AddEmail) return TakeValue(data["email"], emailAddress);
  // A number that has yet to be confirmed is not the player's.
  if (command == ServerCommands::VerifySms || (command == ServerCommands::AddSms && !data["nextStep"])) {
    return smsAdded = true;
  }
  if (command == ServerCommands::EmailVerified && TextOf(data["type"]) == "Verified") return emailVerified = true;
  if (command == ServerCommands::ReferralRewardClaimed) {
    isReferralAvailable = false;
    return true;
  }
  if (command == ServerCommands::SelfExclude || command == ServerCommands::PlayerSelfExcluded) {
    selfExclusionExpirationTime = ValueOr(data["excludedUntil"], std::int64_t{-1});
  }
  if (command == ServerCommands::DeleteAccount) accountDeleted = true;
  if (command == ServerCommands::RefreshPromo && TextOf(data["promoId"]) == "StickerCard")
    UpdateDailySessionFlags({}, false);
  if (command == ServerCommands::AccountConfigUpdate) return TakeAccountConfig(data);
  return command == ServerCommands::UpdateProfile;
}

void PlayerModel::TakeLogin(const INetworkData& data) {
  emailAddress = TextOf(data["player"]["loginEmail"]);
  if (const INetworkData dialog = data["showDialog"]; dialog && ShowDialogEvent) {
    ShowDialogEvent(TextOf(dialog));
  } else {
    UserLoggedInEvent();
  }
}

bool PlayerModel::TakeAccountConfig(const INetworkData& data) {
  deleteAccountEnabled = ValueOr(data["deleteAccountEnabled"], false);
  TakeValue(data["levelForInviterRewards"], inviteMinimumLevelRequirement);
  TakeValue(data["userProfileButton"], myProfileFeatureEnabled);
  TakeValue(data["maybeLaterDelayMs"], showPromptDelay);
  TakeValue(data["smsVerificationReward"], smsVerificationReward);
  if (const INetworkData types = data["enabledLoginTypes"]) {
    enabledLoginTypes.clear();
    for (const INetworkData& type : ChildrenOf(types)) {
      enabledLoginTypes.push_back(FromServerText(TextOf(type), LoginType::None));
    }
  }
  if (const INetworkData periods = data["selfExclusionPeriods"]) {
    selfExclusionDurations.clear();
    for (const INetworkData& period : ChildrenOf(periods)) {
      selfExclusionDurations.emplace_back(TextOf(period["periodName"]),
                                          ValueOr(period["periodDuration"], std::int64_t{-1}));
    }
  }
  return TakeValue(data["accountMergeReward"], accountMergeReward);
}

void PlayerModel::TellLogger() const {
  const auto services = IExternalServicesManager::Instance();
  Integration::ErrorLogger::Instance().SetPlayerProperties(
      accountId, coinBalance, services && services->FacebookLoggedIn(), firstSession, level, levelProgress, userName,
      std::string(NameOf(vipLevel)));
}

void PlayerModel::UpdateAccountFlags(const Casino::AccountFlags& flags, bool writeToServer) {
  accountFlags = flags;
  if (writeToServer) {
    INetworkManager::Send(Integration::CasinoPowerHitAccountFlagsRequest(flags));
  }
}

void PlayerModel::UpdateDailySessionFlags(const PlayerDailySessionFlags& flags, bool writeToServer) {
  dailySessionFlags = flags;
  if (writeToServer) {
    INetworkManager::Send(Integration::CasinoPowerHitPlayerDailySessionFlagsRequest(flags));
  }
}

void PlayerModel::UpdateProfile(const Casino::Profile& newProfile, bool writeToServer) {
  profile = newProfile;
  if (writeToServer) INetworkManager::Send(Integration::UpdateProfileRequest(profile));
}

}  // namespace Vorq::Casino
