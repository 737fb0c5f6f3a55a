#include "base/commands/rewards/Retention.h"

#include "practice/server/Feature.h"

namespace Practice {

// A calendar for those who come back: on seven days each brings a greater present. Whoever has missed some goes on
// where he was, and after the seventh it is over for good.
class Retention : public Feature {
 public:
  void SigningIn(Player& player, Json&) override {
    Json& own = player["retention"];
    if (!own["since"]) own["since"] = server->Today();
    own["invited"] = {};  // he may have been cut off before he could collect
    BeginDay(player);
  }
  void SignedIn(Player& player) override {
    if (IsOn(player)) SayCalendar(player);
  }
  void CameBack(Player& player) override { SignedIn(player); }
  // The invitation may have been lost.
  void Reconnected(Player& player, const Json&) override { player["retention"]["invited"] = {}; }
  // Its button tells when there is more. What is still to be had comes by itself.
  void InLobby(Player& player, Json& panels) override {
    if (IsOn(player) && IsCollected(player)) panels["lobbyFooter"].Add(table["button"]);
  }
  // After the wheel of the day.
  void TimePassed(Player& player) override {
    // Whoever leaves the app open over his first night doesn't sign in, and has no calendar yet that asks for the day.
    if (!std::as_const(player["retention"])["day"]) {
      BeginDay(player);
      SignedIn(player);
    }
    if (HasTurnedTheWheel(player) && !player["machines"]["open"]) Invite(player);
  }
  Turn TurnFor(Player&) override { return Turn::First; }
  void SettledInLobby(Player& player) override {
    if (HasTurnedTheWheel(player)) Invite(player);
  }
  // The next day has begun while he is here.
  void PromotionOver(Player& player, const std::string& name) override {
    if (name != reason) return;
    BeginDay(player);
    if (!IsOn(player)) return;
    SayCalendar(player);
    if (!player["machines"]["open"]) Invite(player);  // he has watched the clock
  }

  bool Collecting(Player& player, const std::string& name) override {
    if (name != reason) return false;
    if (!IsOn(player) || IsCollected(player)) throw Refusal("NothingToCollect");
    Json& own = player["retention"];
    own["collected"] = server->Today();
    const Json& present = table["days"][own["day"].Int() - 1];
    player.Give(present);
    player.Celebrate(present);
    player.Answer();
    server->Tell([&](Feature& feature) { feature.PanelsChanged(player); });
    return true;
  }

 private:
  static constexpr char reason[] = "Retention";

  // Until the last present is his.
  bool IsOn(Player& player) const {
    const Json& own = std::as_const(player["retention"]);
    const std::int64_t day = own["day"].Long();
    return day > 0 && (day < LastDay() || own["collected"].Long() < own["seen"].Long());
  }
  bool HasTurnedTheWheel(Player& player) const { return player["dailyBonus"]["day"] == Json(server->Today()); }
  bool IsCollected(Player& player) const { return player["retention"]["collected"] == Json(server->Today()); }
  std::int64_t LastDay() const { return static_cast<std::int64_t>(table["days"].Items().size()); }

  void Invite(Player& player) {
    const Json today = server->Today();
    if (!IsOn(player) || IsCollected(player) || player["retention"]["invited"] == today) return;
    player["retention"]["invited"] = today;
    player.Event(ServerCommands::TriggerRetentionIncentivePopup);
  }

  void BeginDay(Player& player) const {
    Json& own = player["retention"];
    const std::int64_t today = server->Today();
    if (own["since"] == Json(today) || own["seen"].Long() == today) return;
    own["isNew"] = !own["day"];
    // One that he has left there waits for him. He may also have collected it on the day after he saw it.
    const bool hasLeftOne = own["collected"].Long() < own["seen"].Long();
    const std::int64_t next = own["day"].Long() + (hasLeftOne ? 0 : 1);
    own["seen"] = today;
    own["isOver"] = own["isOver"].Bool() || next > LastDay();
    own["day"] = own["isOver"].Bool() ? 0 : next;
  }

  void SayCalendar(Player& player) {
    const Json& own = player["retention"];
    Json days;
    for (const Json& day : table["days"].Items()) {
      Json rewards;
      for (const auto& [kind, reward] : day.Members()) {
        rewards.Add({{"rewardType", kind}, {"amount", reward["amount"]}});
      }
      days.Add({{"actionType", reason}, {"rewards", rewards}});
    }
    player.Update(ServerCommands::RetentionIncentiveUpdate, {{"consecutiveDay", own["day"]},
                                                             {"nextCollectTime", server->EndOfToday()},
                                                             {"isNewPlayer", own["isNew"]},
                                                             {"playerRewardData", days}});
  }
};

static const NewFeature<Retention> retention("retention");

}  // namespace Practice
