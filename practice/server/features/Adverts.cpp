#include "practice/server/Feature.h"

namespace Practice {

// Films that pay. Each place where one is offered has its own reward.
class Adverts : public Feature {
 public:
  void SignedIn(Player& player) override { player.Update("IntegratedAdButton", table); }

  void AdWatched(Player& player, const std::string& placement) override {
    for (const Json& offer : table["buttonDetails"].Items()) {
      if (offer["advertisementId"].Text() != placement) continue;
      player.Give({{"Coins", {{"amount", offer["reward"]}}}});
      return player.Event("IntegratedAdReward",
                          {{"advertisementId", placement}, {"state", "Granted"}, {"amount", offer["reward"]}});
    }
    player.Event("IntegratedAdReward", {{"advertisementId", placement}, {"state", "Failed"}});
  }
};

static const NewFeature<Adverts> adverts("adverts");

}  // namespace Practice
