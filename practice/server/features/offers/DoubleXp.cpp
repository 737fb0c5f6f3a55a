#include "base/commands/offers/DoubleXp.h"

#include "practice/server/Feature.h"

namespace Practice {

// Experience counts double for a while: with the first spin of a new player, every few days when he comes back, and as
// long as a product says that brings it. On some days every pack of coins does.
class DoubleXp : public Feature {
 public:
  void SignedIn(Player& player) override {
    const bool isNew = !player["doubleXp"]["day"];
    if (isNew || !BeginDay(player)) return SayEnd(player);
    // After some times he knows it, and sees it beside his level.
    Json& own = player["doubleXp"];
    own["isNews"] = own["told"].Long() < table["timesToTell"].Long();
  }
  void CameBack(Player& player) override { SayEnd(player); }
  void SpinPlayed(Player& player, const Json&) override { BeginDay(player); }
  void Received(Player& player, const std::string& kind, std::int64_t amount) override {
    if (kind == "DoubleXpZandorTime") Prolong(player, amount);
  }
  Turn TurnFor(Player& player) override { return player["doubleXp"]["isNews"].Bool() ? Turn::News : Turn::Offer; }
  void SettledInLobby(Player& player) override {
    Json& own = player["doubleXp"];
    static constexpr std::int64_t minute = 60 * 1000;
    const std::int64_t minutesLeft = (own["until"].Long() - server->Now() + minute - 1) / minute;
    if (std::exchange(own["isNews"], {}).Bool() && minutesLeft > 0) {
      own["told"] += 1;
      return SayBegin(player, minutesLeft * minute);
    }
    const Json today = server->Today();
    if (!IsOn(player) || std::exchange(player["doubleXp"]["toldOfSale"], today) == today) return;
    Json news = table["sale"]["news"];
    news["upToMax"] = TimeOfSale();
    news["expiryTime"] = server->EndOfToday();
    player.Event(ServerCommands::TriggerDoubleXpZandorSaleInfoPopup, news);
  }
  // The day may end while he pays.
  void Selling(Player& player, const Json&) override { player["doubleXp"]["isPromised"] = IsOn(player); }
  void Purchased(Player& player, const Json& product) override {
    const bool isPromised = std::exchange(player["doubleXp"]["isPromised"], {}).Bool() || IsOn(player);
    if (!isPromised || !product["deliverables"]["Coins"]) return;
    Prolong(player, TimeOfSale());
    SayBegin(player, TimeOfSale());
  }

 private:
  std::int64_t TimeOfSale() const { return table["sale"]["minutes"].Long() * 60 * 1000; }
  void SayBegin(Player& player, std::int64_t duration) const {
    player.Event(ServerCommands::TriggerDoubleXpZandorActivatedPopup,
                 {{"assetId", table["popup"]}, {"duration", duration}});
  }
  // False when it is too early for more.
  bool BeginDay(Player& player) {
    Json& last = player["doubleXp"]["day"];
    if (last && server->Today() < last.Long() + table["daysApart"].Long()) return false;
    last = server->Today();
    Prolong(player, table["minutes"].Long() * 60 * 1000);
    return true;
  }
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
