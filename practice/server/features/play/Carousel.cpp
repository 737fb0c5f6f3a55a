#include "base/commands/play/Carousel.h"

#include "base/commands/play/Levels.h"
#include "platform/LowerCase.h"
#include "practice/server/Feature.h"

namespace Practice {

// The rooms and their tiles, open or locked as the player's level has it.
class Carousel : public Feature {
 public:
  Carousel() {
    On(ServerCommands::ChangeRoom, &Carousel::ChangeRoom);
    On(ServerCommands::RefreshPromo, &Carousel::RefreshPromo);
  }

  void SigningIn(Player& player, Json& answer) override {
    answer["carouselData"] = RoomsFor(player);
    player["carousel"]["room"] = answer["player"]["defaultRoom"];
  }
  void SignedIn(Player& player) override { player.Update(ServerCommands::CarouselUpdate, RoomsFor(player)); }
  // What has opened or closed meanwhile, nobody could tell him.
  void CameBack(Player& player) override { SignedIn(player); }
  // An offer has come or gone. Who plays sees the lobby later.
  void TimePassed(Player& player) override {
    if (!player["machines"]["open"]) Refresh(player);
  }

  void InLobby(Player& player, Json&) override {
    Refresh(player);
    if (std::exchange(player["carousel"]["hasPlayed"], {}).Bool()) {
      player.Update(ServerCommands::CarouselZeroPositionUpdate, {{"room", "lobby"}, {"slot", LastPlayed(player)}});
    }
  }
  void SatDown(Player& player, const Json&) override {
    Json::List& played = player["carousel"]["played"].Items();
    const Json id = player["machines"]["open"];
    player["carousel"]["known"][id.Text()] = true;
    if (!played.empty() && played.front() == id) return;
    std::erase(played, id);
    played.insert(played.begin(), id);
    played.resize(std::min<size_t>(played.size(), static_cast<size_t>(table["sharedTiles"]["games"].Int())));
    player["carousel"]["hasPlayed"] = true;
  }
  // Whoever has played for a while is shown the other rooms, unless he has found them himself. Some days later he knows
  // his way.
  void SettledInLobby(Player& player) override {
    const bool isNew = player.Has("PlayerLevel") < table["tutorialLevel"].Long();
    const bool isAtHome = server->Now() >= player["since"].Long() + table["tutorialDays"].Long() * GameServer::day;
    if (isNew || isAtHome || player["seen"]["Tutorial"]["rooms"].Bool()) return;
    if (player["carousel"]["room"].Text() == "lobby") player.Event(ServerCommands::TriggerCarouselRoomsTutorial);
  }

  void Received(Player& player, const std::string& kind, std::int64_t amount) override {
    if (kind == everyGame) player.Update(ServerCommands::CarouselUpdate, RoomsFor(player));
    if (kind != "PlayerLevel") return;
    const std::int64_t level = player.Has(kind);
    const auto opens = [&](const Json& place) {
      const std::int64_t unlockLevel = place["unlockLevel"].Long();
      return unlockLevel <= level && unlockLevel > level - amount;
    };
    bool opensTile = false;
    for (const Json& room : table["rooms"].Items()) {
      for (const Json& tile : room["slots"].Items()) {
        if (!opens(tile["data"]) || player.Has(tile["id"].Text()) > 0) continue;
        opensTile = true;
        if (tile["data"]["isNews"].Bool()) {
          player.EventAtHome(ServerCommands::GameUnlocked, {{"machineId", tile["id"]}});
        }
      }
      if (opens(room)) player.EventAtHome(ServerCommands::RoomUnlocked, {{"room", room["type"]}});
    }
    if (opensTile) player.Update(ServerCommands::CarouselUpdate, RoomsFor(player));
  }
  // The games whose news he will hear then.
  void LevelAhead(const Player& player, Json& rewards) override {
    for (const Json& room : table["rooms"].Items()) {
      for (const Json& tile : room["slots"].Items()) {
        const Json& data = tile["data"];
        const bool isNews = data["isNews"].Bool() && player.Has(tile["id"].Text()) == 0;
        if (!isNews || data["unlockLevel"].Long() != player.Has("PlayerLevel") + 1) continue;
        rewards["completionMachineUnlocked"].Add({{"machineId", tile["id"]}});
      }
    }
  }

 private:
  // Whoever was given this need not wait for the level of any game, and who was given a game not for that one.
  static constexpr char everyGame[] = "GameUnlock";
  static constexpr char lobbyTile[] = "Carousel_Game_";

  void Refresh(Player& player) const {
    const Json& told = player["carousel"]["offers"];
    if (told && told != OffersFor(player)) player.Update(ServerCommands::CarouselUpdate, RoomsFor(player));
  }
  void ChangeRoom(Player& player, const Json& request) {
    player["carousel"]["room"] = request["roomId"];
    player.HasFound(ServerCommands::RoomUnlocked, {{"room", request["roomId"]}});
    if (request["roomId"].Text() != "lobby") player["seen"]["Tutorial"]["rooms"] = true;
    server->Tell([&](Feature& feature) { feature.RoomChanged(player); });
  }
  void RefreshPromo(Player& player, const Json& request) {
    const std::string name = request["promoId"].Text();
    server->Tell([&](Feature& feature) { feature.PromotionOver(player, name); });
    player.Answer({{"promoId", name}});
  }

  // Some promotions last until the day ends, and some praise another game each week.
  void BringUpToDate(Json& promotions) const {
    for (Json& promotion : promotions.Items()) {
      const bool endsToday = std::as_const(promotion)["data"]["endsToday"].Bool();
      if (endsToday) promotion["data"]["expiryTime"] = server->EndOfToday();
      const Json::List others = std::as_const(promotion)["otherWeeks"].Items();
      const size_t week = static_cast<size_t>(server->Today() / 7) % (others.size() + 1);
      if (week > 0) promotion.Lay(others[week - 1]);
    }
  }

  // The one that is praised to him this week.
  static bool KnowsNewGame(Player& player) {
    const Json& own = std::as_const(player["carousel"]);
    return own["known"][own["newGame"].Text()].Bool();
  }

  // Some are offers that a feature makes for a short time: it keeps their end as "offerUntil", and what it sells as
  // "product".
  Json OffersFor(Player& player) const {
    Json offers = Json::Object();
    for (const Json& feature : table["offers"].Items()) {
      const std::int64_t end = player[feature.Text()]["offerUntil"].Long();
      if (end > server->Now()) offers[feature.Text()] = end;
    }
    offers["mayPlay"] = player["openToAll"]["mayPlay"];
    offers["day"] = server->Today();
    offers["knowsNewGame"] = KnowsNewGame(player);
    return offers;
  }

  // A new game is everybody's once its first day is over, and new for a week. VIPs and those who have watched a film
  // need not wait.
  bool HasAccess(Player& player, Json& tile) const {
    const Json& newGame = player["openToAll"];
    const bool isForAll = newGame["offerUntil"] && newGame["offerUntil"].Long() <= server->Now();
    const bool mayPlay = newGame["mayPlay"].Bool();
    tile["sash"] = isForAll ? "OpenToAll" : mayPlay ? "EarlyAccess" : "EarlyAccessLocked";
    if (isForAll && server->Now() >= newGame["offerUntil"].Long() + 7 * GameServer::day) tile["sash"] = {};
    if (!isForAll && !mayPlay) tile["vipLevel"] = tile["earlyFor"];
    return isForAll || mayPlay;
  }

  // Others are only there while their feature is, and no game is brand new to who has played it.
  void LeaveOutOthers(Player& player, Json& promotions) const {
    const Json& offers = player["carousel"]["offers"];
    std::erase_if(promotions.Items(), [&](Json& promotion) {
      if (std::as_const(promotion)["data"]["newGame"].Bool()) {
        player["carousel"]["newGame"] = promotion["id"];
        return KnowsNewGame(player);
      }
      if (promotion["type"].Text() == "PromoBeSocialFreeCoins") return player["account"]["isConnected"].Bool();
      if (const Json& feature = std::as_const(promotion)["data"]["offerOf"]) {
        promotion["data"]["expiryTime"] = offers[feature.Text()];
        if (const Json& product = player[feature.Text()]["product"]) promotion["data"]["product"] = product;
        return !offers[feature.Text()];
      }
      const Json& feature = std::as_const(promotion)["data"]["whileOn"];
      return feature && !server->IsOn(feature.Text(), player);
    });
    // What a tap buys takes no turns with what a tap plays.
    const auto isForSale = [](const Json& promotion) { return promotion["type"].Text() == "PromoDiscountPurchase"; };
    if (std::ranges::any_of(promotions.Items(), isForSale)) std::erase_if(promotions.Items(), std::not_fn(isForSale));
  }

  // Of a game, or of a tournament. His seats are those in the tile's room.
  void SetState(Player& player, const Json& seats, Json& tile) const {
    const std::string type = tile["type"].Text();
    Json& state = tile["data"]["state"];
    if ((type != "Slot" && type != "TournamentSlot") || state.Text() == "UnderMaintenance") return;
    const bool needsNoLevel = type == "Slot" && player.Has(everyGame) + player.Has(tile["id"].Text()) > 0;
    bool isOpen = needsNoLevel || tile["data"]["unlockLevel"].Long() <= player.Has("PlayerLevel");
    if (isOpen && std::as_const(tile)["data"]["earlyFor"]) isOpen = HasAccess(player, tile["data"]);
    const Json& promotion = std::as_const(tile)["data"]["openWhile"];
    if (!isOpen && promotion && server->IsOn(promotion.Text(), player)) {
      isOpen = true;
      tile["data"]["sash"] = "OpenToAll";
    }
    // Free games that he has left there are his, whatever had opened the game.
    isOpen |= seats[tile["id"].Text()]["lastSpin"]["NextLocation"]["UseSameBet"].Bool();
    const bool isThere = type == "TournamentSlot" || server->machines.contains(tile["id"].Text());
    state = !isOpen ? "Locked" : isThere ? "Playable" : "UnderMaintenance";
  }

  // Games of which the table says nothing come behind those that it names. Nobody looks through dozens of pages: many
  // share their tiles.
  void AddOtherGames(Json::List& tiles, const std::string& view) const {
    Json::List others;
    for (const auto& [id, machine] : server->machines) {
      if (std::ranges::any_of(tiles, [&](const Json& tile) { return tile["id"] == id; })) continue;
      others.push_back(TileOf(id, view));
    }
    const bool areMany = view == lobbyTile && std::ssize(others) > table["sharedTiles"]["from"].Int();
    if (areMany) others = Share(others);
    const auto isGame = [](const Json& tile) { return tile["type"].Text() == "Slot"; };
    const auto lastGame = std::find_if(tiles.rbegin(), tiles.rend(), isGame);
    tiles.insert(lastGame.base(), others.begin(), others.end());
  }
  static Json TileOf(const std::string& id, const std::string& view) {
    return {{"type", "Slot"},
            {"id", id},
            {"assetId", "casino_games_" + Platform::LowerCase(id) + "/" + view + id},
            {"iconSize", "Default"},
            {"data", {{"state", "Playable"}, {"unlockLevel", 1}}}};
  }
  // The games that he has come from lately stand before all others, as soon as there are two.
  Json LastPlayed(Player& player) const {
    Json::List games, places;
    for (const Json& id : player["carousel"]["played"].Items()) {
      if (!server->machines.contains(id.Text())) continue;
      Json& game = games.emplace_back(TileOf(id.Text(), lobbyTile));
      for (const Json& tile : table["rooms"][0]["slots"].Items()) {
        for (const char* key : {"unlockLevel", "openWhile"}) {
          if (tile["id"] == id) game["data"][key] = tile["data"][key];
        }
      }
      SetState(player, std::as_const(player["machines"])["seats"], game);
    }
    if (games.size() > 1) {
      games.front()["data"]["zeroSash"] = "LastPlayed";
      places.push_back(table["lastPlayed"]);
      places.back()["data"] = games;
    }
    return {{"type", "ZeroHole"}, {"data", {{"entries", places}}}};
  }
  Json::List Share(const Json::List& games) const {
    Json::List tiles;
    for (const Json& game : games) {
      const bool isFull =
          tiles.empty() || std::ssize(tiles.back()["data"].Items()) == table["sharedTiles"]["games"].Int();
      if (isFull) {
        tiles.push_back(table["sharedTiles"]["tile"]);
        tiles.back()["id"] = "Games" + std::to_string(tiles.size());
      }
      tiles.back()["data"].Add(game);
    }
    return tiles;
  }

  Json RoomsFor(Player& player) const {
    player["carousel"]["offers"] = OffersFor(player);
    Json rooms = table;
    for (Json& room : rooms["rooms"].Items()) {
      const std::string hasAllGames = std::as_const(room)["hasAllGames"].Text();
      const bool isHighLimit = room["type"].Text() == "high_roller";
      const Json& seats = std::as_const(player["machines"])[isHighLimit ? "highLimitSeats" : "seats"];
      if (hasAllGames == "slots") {
        AddOtherGames(room["slots"].Items(), lobbyTile);
        room["slots"].Items().insert(room["slots"].Items().begin(), LastPlayed(player));
      }
      if (hasAllGames == "entries") AddOtherGames(room["entries"].Items(), "Carousel_TournamentGame_");
      for (Json& tile : room["slots"].Items()) {
        if (tile["type"].Text() == "PromoPanel") {
          BringUpToDate(tile["data"]["promos"]);
          LeaveOutOthers(player, tile["data"]["promos"]);
        }
        const bool isShared = tile["type"].Text() == "SlotCollection";
        if (!isShared) SetState(player, seats, tile);
        for (size_t i = 0; isShared && i < tile["data"].Items().size(); ++i) {
          SetState(player, seats, tile["data"].Items()[i]);
        }
      }
      for (Json& game : room["entries"].Items()) SetState(player, seats, game);
    }
    return rooms;
  }
};

static const NewFeature<Carousel> carousel("carousel");

}  // namespace Practice
