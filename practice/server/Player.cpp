#include "Player.h"

#include <algorithm>
#include <set>

#include "Feature.h"
#include "base/commands/rewards/Presents.h"
#include "integration/casino/ProductTypes.h"

namespace Practice {

void Player::Give(const Json& deliverables) {
  for (const auto& [kind, reward] : deliverables.Members()) {
    // It reports those that no client knows.
    Vorq::Casino::ProductDeliverableTypes::ConvertTypeStringToEnum(kind);
    const std::int64_t amount = AmountOf(reward);
    const bool isOneGame = kind == "GameUnlock" && reward["id"];  // otherwise it is all of them
    account["has"][isOneGame ? reward["id"].Text() : kind] += amount;
    server.Tell([&, &kind = kind](Feature& feature) { feature.Received(*this, kind, amount); });
  }
}

void Player::Take(const std::string& kind, std::int64_t amount) {
  if (amount > Has(kind)) throw Refusal("NotEnough" + kind);
  account["has"][kind] += -amount;
}

std::int64_t Player::WithVipBonus(std::int64_t amount, std::string_view benefit) const {
  return amount + amount * account["vip"]["benefits"][benefit].Long() / 100;
}

static constexpr std::int64_t aWhile = 10 * 60 * 1000;

void Player::BeginVisit(bool hasJustSignedIn) {
  events = 0;
  isWayHome = !hasJustSignedIn;
  mostEvents = server.isTalkative ? 2 : server.Now() < account["stoppedAt"].Long() + aWhile ? 0 : 1;
}
bool Player::MayHearMore(bool isHis) const {
  const bool isTryingOut = !server.isTalkative && server.Now() < account["since"].Long() + aWhile;
  return events < mostEvents && (isHis || !isTryingOut);
}

bool Player::IsNew() const { return account["firstDay"] == Json(server.Today()); }

bool Player::IsAmongFriends() const {
  const Json& own = account["account"];
  return (own["isAmongFriends"] ? own["isAmongFriends"] : own["isConnected"]).Bool();
}

// Each kind of goods has a celebration of its own.
void Player::Celebrate(const Json& deliverables, void (Player::*event)(const std::string&, const Json&)) {
  static const std::set<std::string, std::less<>> celebratedElsewhere = {
      "PiggyBank", "DailyBonus", "DailyCountdown", "BingoTime", "ChallengesSkip", "ChallengesStreak"};
  for (const auto& [kind, reward] : deliverables.Members()) {
    if (celebratedElsewhere.contains(kind)) continue;
    Json goods = reward;
    goods["type"] = kind;
    (this->*event)(
        ServerCommands::TriggerAwardSequencePresentationEvent,
        {{"accountId", account["id"]}, {"actionType", "Generic"}, {"deliverables", std::vector<Json>{goods}}});
  }
}

static bool IsAward(const std::string& command) {
  return command == ServerCommands::TriggerAwardSequencePresentationEvent;
}
bool Player::TellsOfPrize(const std::string& command, const Json& data) {
  return IsAward(command) || data["coinReward"].Long() > 0;
}

void Player::Event(const std::string& command, const Json& data, const Json& extra) {
  // He may read his mail with the app closed, and would find more coins than he had.
  if (client == GameServer::nobody && TellsOfPrize(command, data)) return TellLater(command, data);
  if (!data["suppressPopup"].Bool() && !IsAward(command)) {
    ++events;
    if (isWayHome && !std::as_const(account)["machines"]["open"]) account["stoppedAt"] = server.Now();
  }
  Say("EVENT", command, data, extra);
}
void Player::EventUntilSeen(const std::string& command, const Json& data) {
  const std::string id = server.NextId();
  account["machines"]["unseen"][id] = {{"command", command}, {"data", data}, {"isHis", true}};
  Event(command, data, {{"passThrough", id}});
}

void Player::EventAtHome(const std::string& command, const Json& data) {
  const bool isFree = !std::as_const(account)["machines"]["open"] && (events < 2 || TellsOfPrize(command, data));
  if (isFree) return Event(command, data);
  TellLater(command, data);
}
// By the time he hears of it, a newer game or room has opened, and he has seen the others.
void Player::TellLater(const std::string& command, const Json& data) {
  Json& waiting = account["machines"]["news"];
  const auto same = std::ranges::find_if(waiting.Items(), [&](const Json& news) {
    return news["command"].Text() == command && news["data"]["assetId"] == data["assetId"];
  });
  if (same == waiting.Items().end() || IsAward(command)) {
    waiting.Add({{"command", command}, {"data", data}});
  } else {
    (*same)["data"] = data;
  }
}
void Player::HasFound(const std::string& command, const Json& data) {
  std::erase_if(account["machines"]["news"].Items(), [&](const Json& news) {
    const Json& told = news["data"];
    return news["command"].Text() == command &&
           std::ranges::all_of(data.Members(), [&](const auto& each) { return told[each.first] == each.second; });
  });
}

Json Player::Summary() const {
  return {{"accountId", account["id"]},
          {"coins", Has("Coins")},
          {"level", Has("PlayerLevel")},
          {"levelProgress", account["levels"]["progress"]},
          {"vipXP", Has("VIPXP")},
          {"vipLevel", account["vip"]["tier"]},
          {"extension", {{"diamonds", Has("Diamonds")}}}};
}

void Player::Answer(const Json& data) {
  server.isAnswered = true;
  Say("RESPONSE", server.asked.command, data, {{"requestId", server.asked.id}, {"success", true}});
}

void Player::Say(const std::string& type, const std::string& command, Json data, const Json& extra) {
  const Json summary = Summary();
  if (!data["player"] && summary != told) data["player"] = summary;
  if (data["player"]) {
    data["player"]["updatedTime"] = server.Now();
    told = summary;
  }
  server.Say(client, type, command, server.NextId(), data, extra);
}

}  // namespace Practice
