#include "base/commands/players/Gifts.h"

#include <algorithm>

#include "base/commands/Session.h"
#include "base/commands/offers/Adverts.h"
#include "base/commands/players/Referrals.h"
#include "practice/server/Feature.h"

namespace Practice {

using namespace ServerCommands;

// Friends who play, too. They send something every day, need help now and then, and answer after a while. One of them
// never does. Whoever has not connected with them, or has left them again, hears nothing of theirs; it waits for him.
class Gifts : public Feature {
 public:
  Gifts() {
    On(CollectGifts, &Gifts::Collect);
    On(SendGifts, &Gifts::Send);
    On(AskForHelp, &Gifts::Ask);
    On(SendHelp, &Gifts::AnswerHelp);
    On(SendInvite, &Gifts::Invite);
    On(LogoutFacebook, &Gifts::LeaveFriends);
  }

  void SigningIn(Player& player, Json& answer) override {
    BeginDay(player);
    player["gifts"]["friends"] = table["friends"].Items().size();
    answer["gifting"] = Describe(player);
  }
  void InLobby(Player&, Json& panels) override { panels["lobbyFooter"].Add(table["button"]); }
  // What he was told when he connected with his friends may have been lost.
  void CameBack(Player& player) override { SayGifts(player); }

  void TimePassed(Player& player) override {
    if (BeginDay(player)) SayGifts(player);
    // He has shown a win to everybody today. Somebody follows the link.
    const Json today = server->Today();
    const bool hasShared = player["referrals"]["sharedOn"] == today;
    if (hasShared && std::exchange(player["gifts"]["followedOn"], today) != today) {
      Promise(player, "ReferralRewardAccepted", table["newcomer"]);
    }
    Json::List& coming = player["gifts"]["coming"].Items();
    const auto due = std::ranges::find_if(coming, [&](const Json& each) { return each["at"].Long() <= server->Now(); });
    if (due == coming.end()) return;
    const Json gift = std::as_const(*due)["gift"];
    coming.erase(due);
    player["gifts"]["inbox"].Add(gift);
    if (!Sees(player, gift)) return;
    const std::string& type = gift["type"].Text();
    player.Notify(type == "HelpRequest"              ? HelpRequestReceived
                  : type == "InviteAccepted"         ? InviteRewardReceived
                  : type == "ReferralRewardAccepted" ? ReferralRewardReceived
                                                     : GiftReceived,
                  WithPortrait(gift));
  }

  // A gift with a film is worth more.
  void AdWatched(Player& player, const std::string& placement, const std::string& giftId) override {
    if (placement != "Gifts") return;
    const std::int64_t coins = Take(player, giftId) * table["advertFactor"].Long();
    if (coins > 0) player.Give({{"Coins", {{"amount", coins}}}});
    player.Event(IntegratedAdReward, {{"advertisementId", placement},
                                      {"state", coins > 0 ? "Granted" : "Failed"},
                                      {"item", giftId},
                                      {"amount", coins}});
  }

 private:
  static bool Has(const Json& list, const std::string& id) {
    return std::ranges::any_of(list.Items(), [&](const Json& each) { return each.Text() == id; });
  }

  static bool Sees(Player& player, const Json& gift) {
    const std::string& type = gift["type"].Text();
    return player.IsAmongFriends() || (type != "Gift" && type != "HelpGift" && type != "HelpRequest");
  }
  void LeaveFriends(Player& player, const Json&) {
    player["account"]["isAmongFriends"] = false;
    SayGifts(player);
    server->Disconnect(player);
  }

  Json Gift(Player& player, const std::string& type, const Json& from) const {
    Json& lastId = player["gifts"]["lastId"];
    lastId += 1;
    Json gift = {{"id", "gift-" + std::to_string(lastId.Long())},
                 {"type", type},
                 {"fromName", from["name"]},
                 {"fromFbId", from["fbId"]},
                 {"level", from["level"]},
                 {"vipLevel", from["vipLevel"]}};
    const bool isForNewcomer = type == "InviteAccepted" || type == "ReferralRewardAccepted";
    const char* const benefit = isForNewcomer ? "invitePercentExtra" : "friendGiftBonus";
    if (const Json& coins = table["coins"][type]) gift["coins"] = player.WithVipBonus(coins.Long(), benefit);
    return gift;
  }
  // Its address is another one when the server starts again.
  Json WithPortrait(Json gift) const {
    if (gift["fromFbId"]) gift["fromAvatarUrl"] = server->PictureOf(gift["fromFbId"].Text());
    return gift;
  }
  void Promise(Player& player, const std::string& type, const Json& from) const {
    player["gifts"]["coming"].Add(
        {{"at", server->Now() + from["answersAfter"].Long() * 1000}, {"gift", Gift(player, type, from)}});
  }

  // What friends have sent stays until the player takes it. The casino's own gift is that of the day, and so is a call
  // for help.
  bool BeginDay(Player& player) const {
    Json& own = player["gifts"];
    if (own["day"] == Json(server->Today())) return false;
    own["day"] = server->Today();
    own["collected"] = 0;
    own["sent"] = own["asked"] = own["taken"] = Json::List();
    std::erase_if(own["inbox"].Items(), [this](const Json& gift) {
      const std::string& type = gift["type"].Text();
      const bool isLate = gift["expiryTime"] && gift["expiryTime"].Long() <= server->Now();
      return type == "CasinoGift" || type == "HelpRequest" || isLate;
    });
    own["inbox"].Add(Gift(player, "CasinoGift", table["casinoItself"]));
    for (const Json& each : table["friends"].Items()) {
      const std::string& type = each["everyDay"].Text();
      const bool isWaiting = std::ranges::any_of(own["inbox"].Items(), [&](const Json& gift) {
        return gift["fromFbId"] == each["fbId"] && gift["type"].Text() == type;
      });
      const bool sends = !type.empty() && (player.IsAmongFriends() || !isWaiting);
      if (sends) own["inbox"].Add(Gift(player, type, each));
    }
    return true;
  }

  // What comes every day has a limit. A reward or a present of its own hasn't.
  static bool IsLimited(const Json& gift) {
    const std::string& type = gift["type"].Text();
    return type == "CasinoGift" || type == "Gift" || type == "HelpGift";
  }
  std::int64_t Allowed(Player& player) const { return table["mostADay"].Long() - player["gifts"]["collected"].Long(); }
  void SayGifts(Player& player) const { player.Update("GiftingUpdate", {{"gifting", Describe(player)}}); }
  Json Describe(Player& player) const {
    const Json& own = std::as_const(player["gifts"]);
    Json friends = Json::List();
    for (Json each : player.IsAmongFriends() ? table["friends"].Items() : Json::List()) {
      each["avatarUrl"] = server->PictureOf(each["fbId"].Text());
      each["canGift"] = !Has(own["sent"], each["fbId"].Text());
      each["canAskForHelp"] = !Has(own["asked"], each["fbId"].Text());
      friends.Add(each);
    }
    Json inbox = Json::List();
    for (const Json& gift : own["inbox"].Items()) {
      if (Sees(player, gift)) inbox.Add(WithPortrait(gift));
    }
    const auto casinoGifts = std::ranges::count_if(
        own["inbox"].Items(), [](const Json& gift) { return gift["type"].Text() == "CasinoGift"; });
    return {{"maxCollectsPerDay", table["mostADay"]},
            {"numAllowedToCollect", Allowed(player)},
            {"playingFriends", friends},
            {"gifts", inbox},
            {"numCasinoGifts", casinoGifts},
            {"pendingInvites", own["invited"]}};
  }

  // Its coins. Whoever asks again for what he has got already is told that he has it, and gets nothing.
  std::int64_t Take(Player& player, const std::string& id) const {
    Json& own = player["gifts"];
    Json::List& inbox = own["inbox"].Items();
    const auto gift =
        std::ranges::find_if(inbox, [&](const Json& each) { return each["id"].Text() == id && Sees(player, each); });
    if (gift == inbox.end()) return Has(own["taken"], id) ? 0 : -1;
    const bool isLimited = IsLimited(*gift);
    const bool isFull = isLimited && Allowed(player) <= 0;
    if (isFull || std::as_const(*gift)["collectTime"].Long() > server->Now()) return -1;
    const std::int64_t coins = std::as_const(*gift)["coins"].Long();
    inbox.erase(gift);
    own["taken"].Add(id);
    if (isLimited) own["collected"] += 1;
    return coins;
  }

  void Collect(Player& player, const Json& request) {
    Json results = Json::List();
    std::int64_t coins = 0;
    for (const Json& id : request["ids"].Items()) {
      const std::int64_t brought = Take(player, id.Text());
      coins += std::max<std::int64_t>(0, brought);
      results.Add({{"giftId", id}, {"success", brought >= 0}});
    }
    if (coins > 0) player.Give({{"Coins", {{"amount", coins}}}});
    player.Answer({{"numAllowedToCollect", Allowed(player)}, {"results", results}});
  }

  // Once a day for each friend. Most of them are glad, and show it.
  void ToFriends(Player& player, const Json& request, const char* list, const std::string& answer) {
    Json results = Json::List();
    for (const Json& id : request["ids"].Items()) {
      const auto& friends = table["friends"].Items();
      const auto each = std::ranges::find_if(friends, [&](const Json& one) { return one["fbId"] == id; });
      const bool success = each != friends.end() && !Has(player["gifts"][list], id.Text());
      results.Add({{"fbId", id}, {"success", success}});
      if (!success) continue;
      player["gifts"][list].Add(id);
      if ((*each)["answersAfter"]) Promise(player, answer, *each);
    }
    player.Answer({{"results", results}});
  }
  void Send(Player& player, const Json& request) { ToFriends(player, request, "sent", "Gift"); }
  void Ask(Player& player, const Json& request) { ToFriends(player, request, "asked", "HelpGift"); }

  void AnswerHelp(Player& player, const Json& request) {
    Json results = Json::List();
    for (const Json& id : request["ids"].Items()) {
      std::erase_if(player["gifts"]["inbox"].Items(), [&](const Json& gift) { return gift["id"] == id; });
      results.Add({{"giftId", id}, {"success", true}});
    }
    player.Answer({{"results", results}});
  }

  void Invite(Player& player, const Json& request) {
    for (const Json& id : request["ids"].Items()) {
      if (Has(player["gifts"]["invited"], id.Text())) continue;
      player["gifts"]["invited"].Add(id);
      Promise(player, "InviteAccepted", table["newcomer"]);
    }
    player.Answer();
  }
};

static const NewFeature<Gifts> gifts("gifts");

}  // namespace Practice
