#include "base/commands/rewards/Vip.h"

#include <cmath>

#include "base/commands/offers/Store.h"
#include "practice/server/Feature.h"

namespace Practice {

// Playing and buying bring experience, which leads from one tier of the VIP programme to the next. With each tier much
// is worth more.
class Vip : public Feature {
 public:
  void SigningIn(Player& player, Json& answer) override {
    FindTier(player);
    answer["player"]["vipLevel"] = player["vip"]["tier"];
    answer["vipRewards"] = {{"levelDetails", table["tiers"]}};
  }

  void Received(Player& player, const std::string& kind, std::int64_t amount) override {
    if (kind != "VIPXP") return;
    const Json before = player["vip"]["tier"];
    FindTier(player);
    if (player["vip"]["tier"] == before) return;
    Json news = {{"startLevel", before}, {"endLevel", player["vip"]["tier"]}, {"player", player.Summary()}};
    news["startXP"] = player.Has(kind) - amount;
    news["endXP"] = player.Has(kind);
    player.HasFound(ServerCommands::VIPLevelUp);  // a lower tier is no news any more
    const bool isBought = server->Command() == ServerCommands::ValidatePurchaseReceipt;
    if (isBought) return player.Event(ServerCommands::VIPLevelUp, news);  // also in a game, where he has stopped to pay
    player.EventAtHome(ServerCommands::VIPLevelUp, news);
  }

  // Packs bring more than they say.
  void Purchased(Player& player, const Json& product) override {
    const auto give = [&](const char* kind, const char* benefit, std::int64_t usual = 0) {
      const std::int64_t said = Player::AmountOf(product["deliverables"][kind]);
      const Json extra = {{kind, {{"amount", player.WithVipBonus(said > 0 ? said : usual, benefit) - said}}}};
      if (extra[kind]["amount"].Long() == 0) return;
      player.Give(extra);
      player.Celebrate(extra);
    };
    give("Coins", "coinPackagePercentExtra");
    give("VIPXP", "vipXPPercentExtra", std::llround(Dollars(product)) * table["pointsPerDollar"].Long());
  }

 private:
  // The highest for which he has enough.
  void FindTier(Player& player) const {
    for (const auto& [tier, benefits] : table["tiers"].Members()) {
      if (benefits["vipXPRequired"].Long() > player.Has("VIPXP")) continue;
      player["vip"]["tier"] = tier;
      player["vip"]["reached"][tier] = true;
      player["vip"]["benefits"] = benefits;
    }
  }
};

static const NewFeature<Vip> vip("vip");

}  // namespace Practice
