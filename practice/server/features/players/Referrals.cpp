#include "base/commands/players/Referrals.h"

#include <algorithm>

#include "base/commands/rewards/Presents.h"
#include "practice/server/Feature.h"

namespace Practice {

// Players invite friends with a code, for example when they share a win. Both get something when a friend types it.
class Referrals : public Feature {
 public:
  Referrals() {
    On(ServerCommands::ReferralCode, &Referrals::Invite);
    On(ServerCommands::ReferralRedeem, &Referrals::Redeem);
    On(ServerCommands::ReferralCodeNone, &Referrals::TakeNote);
  }

  // Who did not have the code at hand types it among his gifts. It may have come in a letter, of which nobody hears
  // here: each that a player begins in the app carries his own.
  void SigningIn(Player& player, Json& answer) override {
    Json& own = player["referrals"];
    own["isAsked"] = false;
    answer["flags"]["isReferralAvailable"] = !IsNew(player) && server->Players().size() > 1 && !own["redeemed"].Bool();
    for (const char* letter : {"emailReferralLink", "smsReferralLink"}) {
      answer["player"][letter] = table["link"].Text() + "?code=" + CodeOf(player);
    }
  }

  Turn TurnFor(Player& player) override { return HasEarned(player) ? Turn::Won : Turn::News; }
  // Whoever comes when somebody has invited is asked, and on his next visits again: he may have been cut off before he
  // could answer. Not for ever, for clients do not tell when he closes it and has no code.
  void SettledInLobby(Player& player) override {
    if (HasEarned(player)) return ThankForFriend(player);
    Json& own = player["referrals"];
    const bool isSettled =
        own["redeemed"].Bool() || own["hasNone"].Bool() || own["timesAsked"].Long() >= table["mostTimesAsked"].Long();
    if (isSettled || own["isAsked"].Bool() || IsNew(player)) return;
    const bool isInvited = std::ranges::any_of(
        server->Players(), [&](auto& each) { return &each.second != &player && each.second["referrals"]["code"]; });
    if (!isInvited) return;
    own["isAsked"] = true;
    own["timesAsked"] += 1;
    player.Event(ServerCommands::TriggerReferralCodePopup);
  }

 private:
  static bool HasEarned(Player& player) { return player["referrals"]["earned"].Long() > 0; }
  // He can't know that a friend has typed his code, so the coins come with the word of it.
  void ThankForFriend(Player& player) const {
    const Json earned = std::exchange(player["referrals"]["earned"], {});
    player.Give({{"Coins", {{"amount", earned}}}});
    player.EventUntilSeen(ServerCommands::WelcomeBonusPromo, {{"assetId", table["thanks"]}, {"coins", earned}});
  }
  bool IsNew(const Player& player) const {
    return player.Has("PlayerLevel") < server->UnlockLevel("levelForInviterRewards");
  }
  static std::string CodeOf(Player& player) {
    const std::string& id = player["id"].Text();
    std::string own = id.substr(id.size() - 4);
    std::ranges::transform(own, own.begin(),
                           [](unsigned char letter) { return std::toupper(letter); });  // as it is typed
    return "QUEN" + own;
  }

  void TakeNote(Player& player, const Json&) { player["referrals"]["hasNone"] = true; }

  void Invite(Player& player, const Json& request) {
    const Json code = player["referrals"]["code"] = CodeOf(player);
    player["referrals"]["sharedOn"] = server->Today();
    player.Answer(
        {{"code", code}, {"link", table["link"]}, {"reward", table["reward"]}, {"shareUrl", request["shareUrl"]}});
  }
  void Redeem(Player& player, const Json& request) {
    Json& isRedeemed = player["referrals"]["redeemed"];
    if (isRedeemed.Bool()) throw Refusal("UnknownCode");
    const Json coins = {{"Coins", {{"amount", table["reward"]}}}};
    for (auto& [device, friendOfHis] : server->Players()) {
      if (&friendOfHis == &player || CodeOf(friendOfHis) != request["referralCode"].Text()) continue;
      isRedeemed = true;
      const std::int64_t reward = friendOfHis.WithVipBonus(table["reward"].Long(), "invitePercentExtra");
      friendOfHis["referrals"]["earned"] += reward;  // he gets it when he comes by
      player.Answer();
      player.Give(coins);  // which come with the news of it
      return player.Event(ServerCommands::ReferralRewardClaimed, {{"amount", table["reward"]}});
    }
    throw Refusal("UnknownCode");
  }
};

static const NewFeature<Referrals> referrals("referrals");

}  // namespace Practice
