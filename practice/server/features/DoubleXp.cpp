#include "base/ServerCommands.h"
#include "practice/server/Feature.h"

namespace Practice {

// Experience counts double for a while: with the first spin of every day, and as long as a product says that brings it.
class DoubleXp : public Feature {
 public:
  void SignedIn(Player& player) override { SayEnd(player); }

  void SpinPlayed(Player& player, const Json&) override {
    const std::int64_t today = server->Today();
    Json& day = player["doubleXp"]["day"];
    if (std::exchange(day, Json(today)) != Json(today)) Prolong(player, table["minutesADay"].Long() * 60 * 1000);
  }
  void Received(Player& player, const std::string& kind, std::int64_t amount) override {
    if (kind == "DoubleXpZandorTime") Prolong(player, amount);
  }

 private:
  void Prolong(Player& player, std::int64_t duration) {
    Json& until = player["doubleXp"]["until"];
    until = std::max(until.Long(), server->Now()) + duration;
    SayEnd(player);
  }
  void SayEnd(Player& player) {
    const Json until = player["doubleXp"]["until"];
    if (until.Long() <= server->Now()) return;
    player.Update(ServerCommands::DoubleXpZandorProgressUpdate, {{"accountId", player["id"]}, {"endTime", until}});
  }
};

static const NewFeature<DoubleXp> doubleXp("doubleXp");

}  // namespace Practice
