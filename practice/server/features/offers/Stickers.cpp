#include "base/commands/offers/Stickers.h"

#include "practice/server/Feature.h"

namespace Practice {

// Purchases bring stickers. A full card of them is worth coins; what did not fit is on the next one. A card that is not
// full in time is lost.
class Stickers : public Feature {
 public:
  // The app sees that the time of a card was up meanwhile, asks for the next one, and tells the player.
  void SignedIn(Player& player) override {
    const Json& last = player["stickers"];
    player.Update(ServerCommands::StickerCardUpdate, Describe(last["count"].Long() > 0 ? last : Card(player)));
  }
  Turn TurnFor(Player&) override { return Turn::Won; }
  // He was gone before he could collect its coins.
  void SettledInLobby(Player& player) override {
    if (IsFull(player["stickers"])) ShowCard(player);
  }
  void CameBack(Player& player) override {
    if (Card(player)["count"].Long() > 0) SayCard(player);
  }

  // Its time may run out while he pays.
  void Selling(Player& player, const Json&) override {
    const Json count = Card(player)["count"];
    player["stickers"]["promised"] = count;
  }
  void Purchased(Player& player, const Json& product) override {
    const double dollars = Dollars(product);
    if (dollars <= 0) return;
    Json& card = Card(player);
    Json& count = card["count"];
    count = std::max(count.Long(), std::exchange(card["promised"], {}).Long());
    if (count.Long() == 0) card["until"] = server->Now() + Duration();  // its time begins with the first one
    for (const Json& least : table["dollarsForStickers"].Items()) {
      if (dollars >= least.Double()) count += 1;
    }
    SayCard(player);
    if (IsFull(card)) ShowCard(player);
  }

  bool Collecting(Player& player, const std::string& reason) override {
    if (reason != "StickerCard") return false;
    Json& card = Card(player);
    if (!IsFull(card)) throw Refusal("CardIsNotFull");
    card["count"] += -table["places"].Long();
    card["promised"] = {};
    card["until"] = server->Now() + Duration();
    player.Give(table["reward"]);
    SayCard(player);
    player.Answer({{"actionType", reason}});
    player.Celebrate(table["reward"]);
    return true;
  }
  void PromotionOver(Player& player, const std::string& name) override {
    if (name == "StickerCard") SayCard(player);
  }

 private:
  std::int64_t Duration() const {
    return table["casino"]["updates"]["GenericAccountConfig"]["stickerCardDuration"].Long();
  }
  bool IsFull(const Json& card) const { return card["count"].Long() >= table["places"].Long(); }
  // With a new one in the place of a card that is lost.
  Json& Card(Player& player) const {
    Json& card = player["stickers"];
    if (!IsFull(card) && card["until"].Long() <= server->Now()) {
      card["count"] = 0;
      card["until"] = server->Now() + Duration();
    }
    return card;
  }
  // A full one has no end.
  Json Describe(const Json& card) const {
    return {{"themeId", table["theme"]},
            {"coinsAmount", table["reward"]["Coins"]["amount"]},
            {"expiryTime", IsFull(card) ? 0 : card["until"].Long()},
            {"total", table["places"]},
            {"count", card["count"]}};
  }
  void SayCard(Player& player) { player.Update(ServerCommands::StickerCardUpdate, Describe(Card(player))); }
  void ShowCard(Player& player) { player.Event(ServerCommands::TriggerStickerCardPopup, Describe(Card(player))); }
};

static const NewFeature<Stickers> stickers("stickers");

}  // namespace Practice
