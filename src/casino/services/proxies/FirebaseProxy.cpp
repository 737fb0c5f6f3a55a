#include "FirebaseProxy.h"

#include "base/TakeValue.h"
#include "base/commands/Session.h"
#include "base/commands/offers/Store.h"
#include "base/commands/play/Bingo.h"
#include "base/commands/play/Jackpots.h"
#include "base/commands/play/Levels.h"
#include "base/commands/play/Machines.h"
#include "base/commands/play/Tournaments.h"
#include "base/commands/rewards/DailyBonus.h"
#include "base/commands/rewards/PeriodicBonus.h"
#include "base/commands/rewards/Vip.h"
#include "platform/Log.h"

namespace Vorq::Casino {

using namespace Integration;

// The groups that the service knows.
static constexpr int payerGroup = 1, oneTimePayerGroup = 2, repeatPayerGroup = 3, bingoUnlockedGroup = 4;

void FirebaseProxy::Init() {
  crashReports = Platform::CrashReports::Make();
  analytics = Platform::Analytics::Make();
  analytics->Start([this](const std::string& fault) { Started(fault); });
}

void FirebaseProxy::Started(const std::string& fault) {
  initialized = true;
  available = fault.empty();
  const auto queued = std::exchange(queuedNetworkData, {});
  if (!available) return Platform::Log::Error("Could not resolve all Firebase dependencies: " + fault);
  if (suppressAnalytics) analytics->SetCollection(false);
  for (const INetworkData& message : queued) UpdateData(message);
}

void FirebaseProxy::UpdateData(const INetworkData& message) {
  const std::string command = TextOf(message["command"]);
  const INetworkData data = message["data"];
  if (IsLogin(command)) CheckWhetherAllowed(data["player"]["extension"]);
  if (!initialized) return queuedNetworkData.push_back(message);
  if (available && !suppressAnalytics) Tell(command, data);
}

void FirebaseProxy::CheckWhetherAllowed(const INetworkData& extension) {
  if (!ValueOr(extension["marketingOptOut"], false) && !ValueOr(extension["isInternal"], false)) return;
  suppressAnalytics = true;
  if (available) analytics->SetCollection(false);
}

void FirebaseProxy::Tell(const std::string& command, const INetworkData& data) {
  if (IsLogin(command)) return TellLogin(command.substr(command.rfind('/') + 1), data);
  if (command == ServerCommands::GetMachineInfo) return TellGameOpened(data);
  if (command == ServerCommands::ReturnToLobby) return crashReports->SetKey("currentGameId", "");
  if (command == ServerCommands::GetSpinResult) {
    const INetworkData bet = data["spinResult"]["BetInformation"];
    if (ValueOr(bet["IsFreeSpin"], true)) return;
    return Log("spend_virtual_currency", {{"virtual_currency_name", "coins"},
                                          {"value", ValueOr(bet["TotalWager"], std::int64_t{0})},
                                          {"item_name", currentGameId}});
  }
  const bool isBingo = command == ServerCommands::BingoBallRedeem;
  if (isBingo || command == ServerCommands::BingoBlackoutBallRedeem) {
    return Log("spend_virtual_currency", {{"virtual_currency_name", isBingo ? "bingoballs" : "powerupballs"},
                                          {"value", std::int64_t{1}},
                                          {"item_name", "TazzleBingo"}});
  }
  if (command == ServerCommands::HourlyBonusCollect) return LogCoinsEarned("PeriodicBonus", data["delivered"]["coins"]);
  if (command == ServerCommands::DailyBonusCollect) return TellDailyBonus(data);
  if (command == ServerCommands::TournamentComplete)
    return LogCoinsEarned("TournamentWin", data["playerResult"]["reward"]);
  if (command == ServerCommands::ProgressiveJackpotHit) return LogCoinsEarned("ProgressiveJackpot", data["totalWin"]);
  if (command == ServerCommands::AccountConfigUpdate) TakeValue(data["tazzleBingoUnlockLevel"], bingoUnlockLevel);
  if (command == ServerCommands::LevelUp) {
    const int level = ValueOr(data["player"]["level"], 0);
    Log("level_up", {{"character", TextOf(data["player"]["vipLevel"])}, {"level", std::int64_t{level}}});
    if (level == bingoUnlockLevel) JoinGroup(bingoUnlockedGroup);
  }
  if (command == ServerCommands::VIPLevelUp) return TellVipLevel(TextOf(data["player"]["vipLevel"]));
  if (command == ServerCommands::PurchaseValidationSuccess) {
    const int purchases = ValueOr(data["numPurchases"], 0);
    if (purchases == 1) {
      JoinGroup(payerGroup);
      JoinGroup(oneTimePayerGroup);
    } else if (purchases == 2) {
      JoinGroup(repeatPayerGroup);
    }
  }
}

void FirebaseProxy::TellLogin(const std::string& way, const INetworkData& data) {
  static const std::map<std::string, std::string> methods = {
      {"facebook", "FB"}, {"apple", "Apple"}, {"email", "Email"}, {"guest", "Guest"}, {"auto", "Auto"}};
  const auto method = methods.find(way);
  if (method == methods.end()) return;
  firstSession |= ValueOr(data["isNewPlayer"], false);
  const bool isGuest = way == "guest", hasAccount = !isGuest && way != "auto";
  const Parameters parameters = {{"method", method->second}};
  if (hasAccount && (firstSession || ValueOr(data["wasMerged"], false))) Log("sign_up", parameters);
  Log("login", parameters);
  if (isGuest && firstSession) Log("sign_up", parameters);
  if (way != "auto" && firstSession) Log("tutorial_begin");
  if (const std::string accountId = TextOf(data["player"]["accountId"]); !accountId.empty()) {
    crashReports->SetKey("userId", accountId);
    crashReports->SetUser(accountId);
  }
}

void FirebaseProxy::TellGameOpened(const INetworkData& data) {
  static const std::map<std::string, std::string> rooms = {
      {"classic", "Classic"}, {"high_roller", "HighRoller"}, {"lobby", "Lobby"}, {"brim_volt", "Tournament"}};
  const std::string room = TextOf(data["player"]["defaultRoom"]);
  const auto label = rooms.find(room);
  currentGameId = TextOf(data["machineId"]);
  Log("select_content", {{"content_type", label == rooms.end() ? room : label->second}, {"item_id", currentGameId}});
  crashReports->SetKey("currentGameId", currentGameId);
}

void FirebaseProxy::TellDailyBonus(const INetworkData& data) {
  if (std::exchange(firstSession, false)) Log("tutorial_complete");
  LogCoinsEarned("DailyBonus", data["delivered"]["total"]);
}

void FirebaseProxy::TellVipLevel(const std::string& level) {
  static const std::map<std::string, int> groups = {{"Silver", 5},   {"Gold", 6},    {"Platinum", 7},
                                                    {"Sapphire", 8}, {"Diamond", 9}, {"BlackDiamond", 10}};
  Log("unlock_achievement", {{"achievement_id", level}});
  const auto group = groups.find(level);
  if (group != groups.end()) JoinGroup(group->second);
}

void FirebaseProxy::SendCheckoutEvent(const std::string& productId, const std::string& storeId) {
  Log("begin_checkout", {{"item_id", productId}, {"price", storeId}});
}

void FirebaseProxy::SendShareEvent(const std::string& shareUrl) {
  Log("share", {{"content_type", "Facebook"}, {"content", shareUrl}, {"item_id", currentGameId}});
}

void FirebaseProxy::Log(const std::string& event, const Parameters& parameters) {
  if (available && !suppressAnalytics) analytics->Log(event, parameters);
}

void FirebaseProxy::LogCoinsEarned(const std::string& method, const INetworkData& coins) {
  Log("earn_virtual_currency", {{"method", method}, {"value", ValueOr(coins, std::int64_t{0})}});
}

void FirebaseProxy::JoinGroup(int id) { Log("join_group", {{"group_id", std::to_string(id)}}); }

}  // namespace Vorq::Casino
