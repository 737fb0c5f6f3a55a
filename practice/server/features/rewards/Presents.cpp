#include "base/commands/rewards/Presents.h"

#include "base/commands/offers/Store.h"
#include "practice/server/Feature.h"

namespace Practice {

// For those who stay: something for the first level, and with some later ones a message that brings more.
class Presents : public Feature {
 public:
  Presents() { On(ServerCommands::CollectReward, &Presents::Collect); }

  void SigningIn(Player& player, Json&) override { player["presents"]["isReminded"] = false; }

  // What a message brings waits until it is taken: whoever has closed it finds it again on his next visit.
  void SettledInLobby(Player& player) override {
    Json& own = player["presents"];
    const bool isReminded = own["isReminded"].Bool();
    own["isReminded"] = true;
    for (const Json& present : table["presents"].Items()) {
      const std::int64_t level = present["level"].Long();
      if (player.Has("PlayerLevel") < level) continue;
      const bool isNew = own["level"].Long() < level;
      if (isNew) own["level"] = level;
      if (present["message"]) {
        if (isNew) own["open"].Lay(present["rewards"]);
        if (isNew || !isReminded) Offer(player, present);
      } else if (isNew) {
        player.Give(present["rewards"]);
        if (present["welcome"]) player.Event(ServerCommands::WelcomeBonusPromo, present["welcome"]);
        if (present["firstDiamonds"]) player.Event(ServerCommands::TriggerDiamondOnboarding, present["firstDiamonds"]);
      }
    }
  }

 private:
  static void Offer(Player& player, const Json& present) {
    const Json& open = player["presents"]["open"];
    Json message = present["message"], rewards;
    for (const auto& [kind, reward] : present["rewards"].Members()) {
      const Json look = reward["picture"] ? reward["picture"] : Json(kind);
      if (open[kind]) rewards.Add({{"rewardType", kind}, {"value", look}, {"amount", reward["amount"]}});
    }
    if (!rewards) return;
    message["playerRewardData"] = {{"rewards", rewards}, {"actionType", "Promo"}};
    player.Event(ServerCommands::TriggerUserMessagePopup, message);
  }
  // Once.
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
    player.Celebrate({{kind, reward}});
  }
};

static const NewFeature<Presents> presents("presents");

}  // namespace Practice
