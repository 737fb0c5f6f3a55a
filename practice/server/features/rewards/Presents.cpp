#include "base/commands/rewards/Presents.h"

#include <algorithm>

#include "base/commands/offers/Store.h"
#include "practice/server/Feature.h"

namespace Practice {

// For those who stay: something for the first level, and with some later ones a message that brings more.
class Presents : public Feature {
 public:
  Presents() { On(ServerCommands::CollectReward, &Presents::Collect); }

  void SigningIn(Player& player, Json&) override { player["presents"]["toldUpTo"] = {}; }

  // One that he has closed already would keep all news from him for ever.
  Turn TurnFor(Player& player) override {
    const std::int64_t before = player["presents"]["level"].Long(), now = player.Has("PlayerLevel");
    const bool isNew = std::ranges::any_of(table["presents"].Items(), [&](const Json& present) {
      return present["level"].Long() > before && present["level"].Long() <= now;
    });
    return isNew ? Turn::Gift : Turn::News;
  }
  // What a message brings waits until it is taken: whoever has closed it finds it again on his next visit.
  // New ones first: whoever closes the others each time would never get them.
  void SettledInLobby(Player& player) override {
    if (TellNext(player, true)) TellNext(player, false);
  }

 private:
  // False when he has heard enough.
  bool TellNext(Player& player, bool isNew) const {
    Json& own = player["presents"];
    for (const Json& present : table["presents"].Items()) {
      const std::int64_t level = present["level"].Long();
      const bool isDue = player.Has("PlayerLevel") >= level && own["toldUpTo"].Long() < level;
      // By then everybody has it.
      const bool isLate = present["belowLevel"] && player.Has("PlayerLevel") >= present["belowLevel"].Long();
      if (!isDue || isLate || isNew != (own["level"].Long() < level)) continue;
      own["toldUpTo"] = level;
      if (isNew) own["level"] = level;
      const bool isTold = isNew ? Bring(player, present) : Offer(player, present);
      if (isTold && !player.MayHearMore()) return false;
    }
    return true;
  }
  static bool Bring(Player& player, const Json& present) {
    if (present["message"]) {
      player["presents"]["open"].Lay(present["rewards"]);
      return Offer(player, present);
    }
    player.Give(present["rewards"]);
    if (present["welcome"]) player.Event(ServerCommands::WelcomeBonusPromo, present["welcome"]);
    if (present["firstDiamonds"]) player.Event(ServerCommands::TriggerDiamondOnboarding, present["firstDiamonds"]);
    return true;
  }
  // False when he has taken all of it.
  static bool Offer(Player& player, const Json& present) {
    if (!present["message"]) return false;
    const Json& open = player["presents"]["open"];
    Json message = present["message"], rewards;
    for (const auto& [kind, reward] : present["rewards"].Members()) {
      const Json look = reward["picture"] ? reward["picture"] : Json(kind);
      if (open[kind]) rewards.Add({{"rewardType", kind}, {"value", look}, {"amount", reward["amount"]}});
    }
    if (!rewards) return false;
    message["playerRewardData"] = {{"rewards", rewards}, {"actionType", "Promo"}};
    player.Event(ServerCommands::TriggerUserMessagePopup, message);
    return true;
  }
  // Once. Its message has shown him what it is: a celebration of each thing would keep him from the game that he
  // reaches for.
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
  }
};

static const NewFeature<Presents> presents("presents");

}  // namespace Practice
