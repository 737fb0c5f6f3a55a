#include "base/commands/rewards/Presents.h"

#include "base/commands/offers/Store.h"
#include "base/commands/play/Carousel.h"
#include "practice/server/Feature.h"

namespace Practice {

// For those who stay: something for the first level, and with some later ones a message that brings more.
class Presents : public Feature {
 public:
  Presents() { On(ServerCommands::CollectReward, &Presents::Collect); }

  // Once he has heard of all that he has not taken, it begins anew.
  void SigningIn(Player& player, Json&) override {
    if (!NextMessage(player)) player["presents"]["toldUpTo"] = {};
  }

  void InLobby(Player& player, Json&) override {
    Json& own = player["presents"];
    for (const Json& present : table["presents"].Items()) {
      const std::int64_t level = present["level"].Long();
      if (level <= own["level"].Long() || level > player.Has("PlayerLevel")) continue;
      own["level"] = level;
      Bring(player, present);
    }
  }
  // What a message brings is only his once he takes it, and so it goes before all that waits. Whoever has closed it
  // finds it again on his next visits, but it doesn't keep everything else from him.
  Turn TurnFor(Player& player) override {
    if (!player["presents"]["coming"].Items().empty()) return Turn::Won;
    const Json* const present = NextMessage(player);
    const bool isTime = server->Today() >= player["presents"]["toldOn"].Long() + 4;
    return present && (isTime || IsNew(player, *present)) ? Turn::Won : Turn::News;
  }
  void SettledInLobby(Player& player) override {
    Json& own = player["presents"];
    if (Json::List& coming = own["coming"].Items(); !coming.empty()) {
      const Json present = coming.front();
      coming.erase(coming.begin());
      player.Give(present["rewards"]);
      if (present["welcome"]) player.EventUntilSeen(ServerCommands::WelcomeBonusPromo, present["welcome"]);
      if (present["firstDiamonds"])
        player.EventUntilSeen(ServerCommands::TriggerDiamondOnboarding, present["firstDiamonds"]);
      return;
    }
    const Json* const present = NextMessage(player);
    if (!present) return;
    own["toldUpTo"] = (*present)["level"];
    own["knows"] = std::max(own["knows"].Long(), own["toldUpTo"].Long());
    own["toldOn"] = server->Today();
    player.Event(ServerCommands::TriggerUserMessagePopup, MessageOf(player, *present));
  }

 private:
  static bool IsNew(Player& player, const Json& present) {
    return present["level"].Long() > player["presents"]["knows"].Long();
  }
  // A new one comes before those that he has closed.
  const Json* NextMessage(Player& player) const {
    const Json& own = std::as_const(player["presents"]);
    const Json* next = nullptr;
    for (const Json& present : table["presents"].Items()) {
      const std::int64_t level = present["level"].Long();
      const bool isOpen = level > own["toldUpTo"].Long() && level <= own["level"].Long() && !IsLate(player, present);
      if (isOpen && MessageOf(player, present) && (!next || IsNew(player, present) > IsNew(player, *next)))
        next = &present;
    }
    return next;
  }
  // By then everybody has it.
  static bool IsLate(const Player& player, const Json& present) {
    return present["belowLevel"] && player.Has("PlayerLevel") >= present["belowLevel"].Long();
  }
  static void Bring(Player& player, const Json& present) {
    if (present["message"]) return player["presents"]["open"].Lay(present["rewards"]);
    player["presents"]["coming"].Add(present);  // he sees it come, as later he would look for it in vain
  }
  // Empty when it has none, or he has taken all that it brings.
  static Json MessageOf(Player& player, const Json& present) {
    const Json& open = std::as_const(player["presents"])["open"];
    Json message = present["message"], rewards;
    for (const auto& [kind, reward] : present["rewards"].Members()) {
      const Json look = reward["picture"] ? reward["picture"] : Json(kind);
      if (open[kind]) rewards.Add({{"rewardType", kind}, {"value", look}, {"amount", reward["amount"]}});
    }
    if (!present["message"] || !rewards) return {};
    message["playerRewardData"] = {{"rewards", rewards}, {"actionType", "Promo"}};
    return message;
  }
  // Once. Its message has shown him what it is: a celebration of each thing would keep him from the game that he
  // reaches for. One that he gets opens at once, as its tile may stand on any page.
  void Collect(Player& player, const Json& request) {
    bool isCollected = false;
    server->Tell([&](Feature& feature) {
      isCollected = isCollected || feature.Collecting(player, request["actionType"].Text());
    });
    if (isCollected) return;
    if (request["rewardId"]) throw Refusal("UnknownReward");  // these have none
    Json& open = player["presents"]["open"];
    const std::string& kind = request["rewardType"].Text();
    const Json reward = std::as_const(open)[kind];
    if (!reward) throw Refusal("UnknownReward");
    open[kind] = {};
    player.Give({{kind, reward}});
    player.Answer();
    if (kind != "GameUnlock") return;
    player.Event(ServerCommands::DeeplinkIntoLocation, {{"action", "LaunchGame"}, {"machineId", reward["id"]}});
  }
};

static const NewFeature<Presents> presents("presents");

}  // namespace Practice
