#include "base/commands/play/Cards.h"

#include <utility>

#include "practice/server/Feature.h"

namespace Practice {

// Cards to collect. They come out of packs, which spins and purchases bring. Seasons follow each other, each with an
// album of its own.
class Cards : public Feature {
 public:
  Cards() {
    On(ServerCommands::CardCollectOpenBoosterPack, &Cards::OpenPack);
    On(ServerCommands::CardCollectUseWildcard, &Cards::UseWildcard);
    On(ServerCommands::CardCollectClearNewCards, &Cards::ClearNewCards);
    On(ServerCommands::CardCollectTradeDuplicates, &Cards::TradeDuplicates);
    On(ServerCommands::CardCollectSetCollect, &Cards::CollectSet);
    On(ServerCommands::CardCollectAlbumCollect, &Cards::CollectAlbum);
    On(ServerCommands::CardCollectExpiredAlbumCollect, &Cards::CollectConsolation);
  }

  void SignedIn(Player& player) override {
    Json& own = player["cards"];
    if (!own["until"]) {
      own = table["newPlayer"];
      own["until"] = server->Now() + SeasonLength();
    }
    SayCollection(player);
    if (own["until"].Long() <= server->Now()) {
      BeginSeason(player);  // who was away finds another album
    } else if (own["consolation"].Long() > 0 || own["endIsNews"].Bool()) {
      TellOfEndedSeason(player);  // the news got lost with the line, or was put off
    }
    // It still runs, and has been presented to him already.
    if (PaysDouble(player)) player.Update(ServerCommands::CardCollectPromoActivatedEvent, PromotionFor(player));
    TellOfRewards(player);
  }
  void Reconnected(Player& player, const Json&) override {
    if (IsOpen(player)) TellOfRewards(player);
  }
  void CameBack(Player& player) override {
    if (IsOpen(player)) SayCollection(player);  // the last news may have got lost
  }

  void InLobby(Player& player, Json& panels) override {
    panels["lobbyFooter"].Add(table["button"]);
    Welcome(player);  // if he had the level before the first packs came with it
  }
  void InGame(Player& player, const std::string&, Json& panels) override {
    panels["sidePanel"].Add(table["besideGames"]);
    if (PaysDouble(player)) panels["sidePanel"].Add(table["doublePrize"]["besideGames"]);
  }

  Turn TurnFor(Player&) override { return Turn::Won; }
  void SettledInLobby(Player& player) override {
    if (player["cards"]["endIsNews"].Bool()) TellOfEndedSeason(player);
  }
  void SpinPlayed(Player& player, const Json& spin) override {
    Json& own = player["cards"];
    if (std::exchange(own["day"], server->Today()) != Json(server->Today())) own["packsToday"] = 0;
    own["staked"] += spin["BetInformation"]["TotalWager"].Long();
    if (!IsOpen(player) || own["staked"].Long() < StakeForPack(player)) return;
    own["staked"] = 0;
    own["packsToday"] += 1;
    player.Give(table["packForSpins"]);  // it waits in the album; who plays goes on playing
  }
  // The first packs come with the album. Without them it is empty, and only the store has some.
  void Received(Player& player, const std::string& kind, std::int64_t) override {
    if (kind == "PlayerLevel") Welcome(player);
    if (table["packs"][kind] || kind == wildcard) SayCollection(player);
  }
  void PromotionOver(Player& player, const std::string& name) override {
    if (name == "CardCollect" && player["cards"]["until"].Long() <= server->Now()) BeginSeason(player);
    if (name == "CardRewards") SayCollection(player);
  }

 private:
  static constexpr char wildcard[] = "CardCollectWildCard";

  std::int64_t SeasonLength() const { return table["days"].Long() * GameServer::day; }
  bool IsOpen(Player& player) const {
    return player.Has("PlayerLevel") >= server->UnlockLevel("cardCollectUnlockLevel");
  }
  void Welcome(Player& player) {
    Json& own = player["cards"];
    if (!IsOpen(player) || std::exchange(own["isWelcome"], true).Bool()) return;
    if (!std::exchange(own["hasFirstPacks"], true).Bool()) player.Give(table["welcome"]);
    if (own["opened"].Long() > 0) return;
    player.TellLater(ServerCommands::TriggerCardCollectFeatureUnlockedPopup, {{"accountId", player["id"]}});
  }

  // Whoever has risen bets more, and some play all evening. An album is to last nevertheless.
  std::int64_t StakeForPack(Player& player) const {
    const Machine& machine = server->machines.begin()->second;
    const int highest = machine.HighestBetStop(static_cast<int>(player.Has("PlayerLevel")));
    return (table["betsForPack"].Long() << player["cards"]["packsToday"].Int()) * machine.BetAt(highest).total;
  }

  // Albums. What the player has of one stands below its name: how many of each card, by "set.card", and what was paid.

  const Json& Album(Player& player) const { return table["albums"][player["cards"]["season"].Int()]; }
  static std::string Name(int cardSet, int card) { return std::to_string(cardSet) + "." + std::to_string(card); }
  Json& Owned(Player& player, const Json& album) const { return player["cards"]["albums"][album["id"].Text()]; }
  Json& Owned(Player& player) const { return Owned(player, Album(player)); }
  std::int64_t Count(Player& player, int cardSet, int card) const {
    return std::as_const(Owned(player))["cards"][Name(cardSet, card)].Long();
  }

  template <class Visit>
  void ForCards(Player& player, Visit visit) const {
    const Json::List& sets = Album(player)["cardSets"].Items();
    for (int i = 0; i < std::ssize(sets); ++i) {
      const Json::List& cards = sets[static_cast<size_t>(i)]["cards"].Items();
      for (int j = 0; j < std::ssize(cards); ++j) visit(i, j, cards[static_cast<size_t>(j)]);
    }
  }

  // The album as the client reads it.
  Json Describe(Player& player, const Json& original) const {
    Json album = original;
    const Json& owned = Owned(player, original);
    album["state"] = original == Album(player) ? "active" : "archived";
    album["numCollected"] = owned["paid"].Long();
    for (int i = 0; i < std::ssize(album["cardSets"].Items()); ++i) {
      Json& cardSet = album["cardSets"][i];
      const std::int64_t bonus = cardSet["bonusAward"].Long();
      const bool paysDouble = PaysDouble(player) || owned["promisedDouble"][std::to_string(i)].Bool();
      cardSet["bonusAward"] = bonus + (paysDouble ? cardSet["coinAward"].Long() + bonus : 0);
      cardSet["numCollected"] = owned["paidSets"][std::to_string(i)].Long();
      for (int j = 0; j < std::ssize(cardSet["cards"].Items()); ++j) {
        cardSet["cards"][j]["numCollected"] = owned["cards"][Name(i, j)].Long();
        cardSet["cards"][j]["newlyCollected"] = owned["new"][Name(i, j)].Bool();
      }
    }
    return album;
  }
  void SayCollection(Player& player) {
    PromiseWhatIsDue(player);
    std::vector<Json> albums;
    for (const Json& album : table["albums"].Items()) albums.push_back(Describe(player, album));
    Json inventory = {{wildcard, player.Has(wildcard)}};
    for (const auto& [size, pack] : table["packs"].Members()) inventory[size] = player.Has(size);
    player.Update(ServerCommands::CardCollectUpdate, {{"albums", albums},
                                                      {"tradeInTime", player["cards"]["nextTrade"].Long()},
                                                      {"inventory", inventory},
                                                      {"expirationTime", player["cards"]["until"]}});
  }

  // Packs

  void AddCard(Player& player, int cardSet, int card) {
    const std::string name = Name(cardSet, card);
    Owned(player)["new"][name] = (Owned(player)["cards"][name] += 1).Long() == 1;
  }
  // The rarer, the less often. A card that the player lacks is twice as likely.
  Json DrawCard(Player& player) {
    std::vector<int> weights;
    std::vector<Json> cards;
    ForCards(player, [&](int i, int j, const Json& card) {
      weights.push_back(table["weights"][card["rarity"].Int() - 1].Int() * (Count(player, i, j) > 0 ? 1 : 2));
      cards.push_back({{"setIndex", i}, {"cardIndex", j}});
    });
    return cards.at(server->random.Weighted(weights));
  }
  // No card comes twice: of neither could be said that it is new. The first packs of a player hold what makes a good
  // beginning. He may have bought a larger one before.
  std::vector<Json> ContentOf(Player& player, const std::string& size) {
    Json& opened = player["cards"]["opened"];
    const Json::List& first = table["firstPacks"].Items();
    std::vector<Json> cards;
    if (opened.Long() < std::ssize(first)) cards = first[static_cast<size_t>((opened += 1).Long() - 1)].Items();
    const bool isDrawn = cards.empty();
    while (std::ssize(cards) < table["packs"][size]["cards"].Long()) {
      Json card = DrawCard(player);
      if (std::ranges::count(cards, card) == 0) cards.push_back(std::move(card));
    }
    const bool hasWildcard = isDrawn && server->random.Value() < table["packs"][size]["wildcards"].Double();
    if (hasWildcard) cards.back() = Json::Object();
    return cards;
  }

  void OpenPack(Player& player, const Json& request) {
    const std::string& size = request["inventoryId"].Text();
    if (!table["packs"][size]) throw Refusal("UnknownPack");
    player.Take(size, 1);
    player.HasFound(ServerCommands::TriggerCardCollectFeatureUnlockedPopup);
    std::vector<Json> cards = ContentOf(player, size);
    for (Json& card : cards) {
      if (card["setIndex"]) {
        AddCard(player, card["setIndex"].Int(), card["cardIndex"].Int());
      } else {
        card = {{"setIndex", -1}, {"cardIndex", -1}, {"extraTag", "CardCollectWildCard"}};
        player.Give({{wildcard, {{"amount", 1}}}});
      }
    }
    SayCollection(player);
    for (const Json& card : cards) TellOfCompleteSet(player, card["setIndex"].Int());
    player.Answer({{"cards", cards}});
  }

  void UseWildcard(Player& player, const Json& request) {
    const int cardSet = request["setIndex"].Int(), card = request["cardIndex"].Int();
    bool exists = false;
    ForCards(player, [&](int i, int j, const Json&) { exists |= i == cardSet && j == card; });
    if (!exists) throw Refusal("UnknownCard");
    if (Count(player, cardSet, card) > 0) throw Refusal("CardIsThere");
    player.Take(wildcard, 1);
    AddCard(player, cardSet, card);
    SayCollection(player);
    TellOfCompleteSet(player, cardSet);
    player.Answer({{"cards", std::vector<Json>{{{"setIndex", cardSet}, {"cardIndex", card}}}}});
  }

  void ClearNewCards(Player& player, const Json& request) {
    const std::string cardSet = std::to_string(request["setIndex"].Int()) + ".";
    Json& album = player["cards"]["albums"][request["albumId"].Text()];  // he may look at an old one
    for (auto& [card, isNew] : album["new"].Members()) {
      if (card.starts_with(cardSet)) isNew = false;
    }
    SayCollection(player);
    player.Answer();
  }

  std::int64_t WorthOfSpare(const Json& card) const {
    return table["coinsForDuplicate"][card["rarity"].Int() - 1].Long();
  }
  // Now and then all spare cards can be traded for coins.
  void TradeDuplicates(Player& player, const Json&) {
    Json& nextTrade = player["cards"]["nextTrade"];
    if (nextTrade.Long() > server->Now()) throw Refusal("TradeIsClosed");
    std::int64_t coins = 0;
    std::vector<Json> traded;
    ForCards(player, [&](int i, int j, const Json& card) {
      const std::int64_t spare = Count(player, i, j) - 1;
      if (spare < 1) return;
      coins += spare * WorthOfSpare(card);
      traded.push_back({{"setIndex", i}, {"cardIndex", j}, {"cardCount", spare}});
      Owned(player)["cards"][Name(i, j)] = 1;
    });
    if (traded.empty()) throw Refusal("NoDuplicates");
    nextTrade = server->Now() + table["hoursBetweenTrades"].Long() * 60 * 60 * 1000;
    player.Give({{"Coins", {{"amount", coins}}}});
    player.Event(ServerCommands::TriggerCardCollectDuplicateCardRewardsPopup,
                 {{"cards", traded}, {"coinReward", coins}});
    SayCollection(player);
  }

  // Rewards. The coins come when the player collects them, once.

  bool IsComplete(Player& player, int cardSet) const {
    int cards = 0, owned = 0;
    ForCards(player, [&](int i, int j, const Json&) {
      cards += i == cardSet;
      owned += i == cardSet && Count(player, i, j) > 0;
    });
    return cards > 0 && cards == owned;
  }
  Json& PaidSets(Player& player, int cardSet) const { return Owned(player)["paidSets"][std::to_string(cardSet)]; }
  bool AllSetsPaid(Player& player) const {
    for (int i = 0; i < std::ssize(Album(player)["cardSets"].Items()); ++i) {
      if (PaidSets(player, i).Long() == 0) return false;
    }
    return true;
  }
  void TellOfCompleteSet(Player& player, int cardSet) {
    if (cardSet < 0 || PaidSets(player, cardSet).Long() > 0 || !IsComplete(player, cardSet)) return;
    player.Event(ServerCommands::CardCollectPendingSetReward,
                 {{"albumId", Album(player)["id"]}, {"setIndex", cardSet}, {"coinAward", 0}});
  }
  void TellOfCompleteAlbum(Player& player) {
    if (Owned(player)["paid"].Long() > 0 || !AllSetsPaid(player)) return;
    player.Event(ServerCommands::CardCollectPendingAlbumReward, {{"albumId", Album(player)["id"]}, {"coinAward", 0}});
  }

  void TellOfRewards(Player& player) {
    for (int i = 0; i < std::ssize(Album(player)["cardSets"].Items()); ++i) TellOfCompleteSet(player, i);
    TellOfCompleteAlbum(player);
  }

  void Pay(Player& player, std::int64_t coins, const Json& answer) {
    const Json reward = {{"Coins", {{"amount", coins}}}};
    player.Give(reward);
    SayCollection(player);
    player.Answer(answer);
    player.Celebrate(reward);
  }
  void CollectSet(Player& player, const Json& request) {
    const Json album = Describe(player, Album(player));
    const int cardSet = request["setIndex"].Int();
    const bool isDue = request["albumId"] == album["id"] && IsComplete(player, cardSet);
    if (!isDue || PaidSets(player, cardSet).Long() > 0) throw Refusal("NothingToCollect");
    PaidSets(player, cardSet) = 1;
    Owned(player)["promisedDouble"][std::to_string(cardSet)] = false;
    const Json& reward = album["cardSets"][cardSet];
    Pay(player, reward["coinAward"].Long() + reward["bonusAward"].Long(),
        {{"albumId", album["id"]}, {"setIndex", cardSet}});
    TellOfCompleteAlbum(player);
    Json& offerUntil = player["cards"]["offerUntil"];
    if (offerUntil) return;
    offerUntil = server->Now() + table["doublePrize"]["minutes"].Long() * 60 * 1000;
    SayCollection(player);
    player.Event(ServerCommands::CardCollectPromoActivatedEvent, PromotionFor(player));
  }

  // After a player's first set the others pay twice as much for a while.
  bool PaysDouble(Player& player) const { return player["cards"]["offerUntil"].Long() > server->Now(); }
  // Whoever has completed one in that time is shown so, and may collect it later.
  void PromiseWhatIsDue(Player& player) const {
    for (int i = 0; PaysDouble(player) && i < std::ssize(Album(player)["cardSets"].Items()); ++i) {
      const bool isDue = IsComplete(player, i) && PaidSets(player, i).Long() == 0;
      if (isDue) Owned(player)["promisedDouble"][std::to_string(i)] = true;
    }
  }
  Json PromotionFor(Player& player) const {
    Json news = table["doublePrize"]["news"];
    news["accountId"] = player["id"];
    news["expiryTime"] = player["cards"]["offerUntil"];
    return news;
  }
  void CollectAlbum(Player& player, const Json& request) {
    const Json& album = Album(player);
    const bool isDue = request["albumId"] == album["id"] && AllSetsPaid(player);
    if (!isDue || Owned(player)["paid"].Long() > 0) throw Refusal("NothingToCollect");
    Owned(player)["paid"] = 1;
    Pay(player, album["coinAward"].Long(), {{"albumId", album["id"]}});
  }

  // Seasons

  // What he has completed, and nobody could tell him of it any more.
  std::int64_t PrizesLeft(Player& player) const {
    const Json album = Describe(player, Album(player));
    const int sets = static_cast<int>(album["cardSets"].Items().size());
    std::int64_t coins = 0;
    int complete = 0;
    for (int i = 0; i < sets; ++i) {
      const Json& cardSet = album["cardSets"][i];
      if (!IsComplete(player, i)) continue;
      ++complete;
      if (PaidSets(player, i).Long() == 0) coins += cardSet["coinAward"].Long() + cardSet["bonusAward"].Long();
    }
    if (complete == sets && album["numCollected"].Long() == 0) coins += album["coinAward"].Long();
    return coins;
  }
  // A spare card brings what it would have brought before: nobody loses by trading, nor by forgetting to.
  std::int64_t WorthOfCards(Player& player) const {
    std::int64_t coins = 0;
    ForCards(player, [&](int i, int j, const Json& card) {
      const std::int64_t count = Count(player, i, j);
      if (count > 0) coins += table["consolation"].Long() + (count - 1) * WorthOfSpare(card);
    });
    return coins;
  }
  // Whoever plays hears of it when he comes home.
  void BeginSeason(Player& player) {
    Json& own = player["cards"];
    const std::int64_t notYetHis = own["endIsNews"].Bool() ? own["consolation"].Long() : 0;
    own["endIsNews"] = IsOpen(player);
    own["consolation"] = IsOpen(player) ? notYetHis + WorthOfCards(player) + PrizesLeft(player) : 0;
    own["ended"] = Album(player)["id"];
    own["season"] = (own["season"].Int() + 1) % static_cast<int>(table["albums"].Items().size());
    own["until"] = server->Now() + SeasonLength();
    Owned(player) = Json::Object();
    SayCollection(player);
    if (IsOpen(player) && !player["machines"]["open"]) TellOfEndedSeason(player);
  }
  // What the old cards are worth is his with the news of it, and he sees it when he collects it.
  void TellOfEndedSeason(Player& player) {
    Json& own = player["cards"];
    if (std::exchange(own["endIsNews"], {}).Bool()) player.Give({{"Coins", {{"amount", own["consolation"]}}}});
    player.Event(ServerCommands::TriggerCardCollectExpirationPopup, {{"accountId", player["id"]},
                                                                     {"albumId", own["ended"]},
                                                                     {"nextAlbumId", Album(player)["id"]},
                                                                     {"coinReward", own["consolation"]}});
  }
  void CollectConsolation(Player& player, const Json&) {
    Json& own = player["cards"];
    const std::int64_t coins = own["consolation"].Long();
    if (coins == 0) throw Refusal("NothingToCollect");
    own["consolation"] = 0;
    player.Answer({{"albumId", own["ended"]}});
    player.Celebrate({{"Coins", {{"amount", coins}}}});
  }
};

static const NewFeature<Cards> cards("cards");

}  // namespace Practice
