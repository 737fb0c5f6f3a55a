#include "base/commands/rewards/Presents.h"

#include "practice/server/Feature.h"

namespace Practice {

// For those who stay: something for the first level, and with some later ones a message that brings more.
class Presents : public Feature {
 public:
  Presents() { On(ServerCommands::CollectReward, &Presents::Collect); }

  void SettledInLobby(Player& player) override {
    Json& own = player["presents"];
    for (const Json& present : table["presents"].Items()) {
      const std::int64_t level = present["level"].Long();
      if (player.Has("PlayerLevel") < level || own["level"].Long() >= level) continue;
      own["level"] = level;
      if (present["welcome"]) {
        player.Give(present["rewards"]);
        player.Event(ServerCommands::WelcomeBonusPromo, present["welcome"]);
      } else {
        own["open"].Lay(present["rewards"]);
        player.Event(ServerCommands::TriggerUserMessagePopup, Message(present));
      }
    }
  }

 private:
  static Json Message(const Json& present) {
    Json message = present["message"];
    for (const auto& [kind, reward] : present["rewards"].Members()) {
      message["playerRewardData"]["rewards"].Add({{"rewardType", kind}, {"value", kind}, {"amount", reward["amount"]}});
    }
    message["playerRewardData"]["actionType"] = "Promo";
    return message;
  }
  // Once. Whoever closes the message has none of it.
  void Collect(Player& player, const Json& request) {
    bool isCollected = false;
    server->Tell([&](Feature& feature) {
      isCollected = isCollected || feature.Collecting(player, request["actionType"].Text());
    });
    if (isCollected) return;
    Json& open = player["presents"]["open"];
    const std::string& kind = request["rewardType"].Text();
    const Json reward = std::as_const(open)[kind];
    if (!reward) throw Refusal("UnknownReward");
    open[kind] = {};
    player.Give({{kind, reward}});
    player.Answer();
    player.Celebrate({{kind, reward}});
  }
};

static const NewFeature<Presents> presents("presents");

}  // namespace Practice
