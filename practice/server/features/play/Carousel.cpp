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

  void InLobby(Player& player, Json&) override { Refresh(player); }
  // Who has been here for a while is shown the other rooms, unless he has gone to one himself.
  void SettledInLobby(Player& player) override {
    const bool isNew = player.Has("PlayerLevel") < table["tutorialLevel"].Long();
    if (!isNew && player["carousel"]["room"].Text() == "lobby" && !player["seen"]["Tutorial"]["rooms"].Bool())
      player.Event(ServerCommands::TriggerCarouselRoomsTutorial);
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
        if (!opens(tile["data"])) continue;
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
        if (!data["isNews"].Bool() || data["unlockLevel"].Long() != player.Has("PlayerLevel") + 1) continue;
        rewards["completionMachineUnlocked"].Add({{"machineId", tile["id"]}});
      }
    }
  }

 private:
  // Whoever was given this need not wait for the level of any game.
  static constexpr char everyGame[] = "GameUnlock";

  void Refresh(Player& player) const {
    const Json& told = player["carousel"]["offers"];
    if (told && told != OffersFor(player)) player.Update(ServerCommands::CarouselUpdate, RoomsFor(player));
  }
  void ChangeRoom(Player& player, const Json& request) {
    player["carousel"]["room"] = request["roomId"];
    server->Tell([&](Feature& feature) { feature.RoomChanged(player); });
  }
  void RefreshPromo(Player& player, const Json& request) {
    const std::string name = request["promoId"].Text();
    server->Tell([&](Feature& feature) { feature.PromotionOver(player, name); });
    player.Answer({{"promoId", name}});
  }

  // Some promotions last until midnight.
  void SetEnds(Json& promotions) const {
    for (Json& promotion : promotions.Items()) {
      const bool endsToday = std::as_const(promotion)["data"]["endsToday"].Bool();
      if (endsToday) promotion["data"]["expiryTime"] = server->Midnight();
    }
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
    return offers;
  }

  // A new game is everybody's once its first day is over. VIPs and those who have watched a film need not wait.
  bool HasAccess(Player& player, Json& tile) const {
    const Json& newGame = player["openToAll"];
    const bool isForAll = newGame["offerUntil"] && newGame["offerUntil"].Long() <= server->Now();
    const bool mayPlay = newGame["mayPlay"].Bool();
    tile["sash"] = isForAll ? "OpenToAll" : mayPlay ? "EarlyAccess" : "EarlyAccessLocked";
    if (!isForAll && !mayPlay) tile["vipLevel"] = tile["earlyFor"];
    return isForAll || mayPlay;
  }

  // Others are only there while their feature is.
  void LeaveOutOthers(Player& player, Json& promotions) const {
    const Json& offers = player["carousel"]["offers"];
    std::erase_if(promotions.Items(), [&](Json& promotion) {
      if (const Json& feature = std::as_const(promotion)["data"]["offerOf"]) {
        promotion["data"]["expiryTime"] = offers[feature.Text()];
        if (const Json& product = player[feature.Text()]["product"]) promotion["data"]["product"] = product;
        return !offers[feature.Text()];
      }
      const Json& feature = std::as_const(promotion)["data"]["whileOn"];
      return feature && !server->IsOn(feature.Text(), player);
    });
  }

  // Of a game, or of a tournament.
  void SetState(Player& player, Json& tile) const {
    const std::string type = tile["type"].Text();
    Json& state = tile["data"]["state"];
    if ((type != "Slot" && type != "TournamentSlot") || state.Text() == "UnderMaintenance") return;
    const bool needsNoLevel = type == "Slot" && player.Has(everyGame) > 0;
    bool isOpen = needsNoLevel || tile["data"]["unlockLevel"].Long() <= player.Has("PlayerLevel");
    if (isOpen && std::as_const(tile)["data"]["earlyFor"]) isOpen = HasAccess(player, tile["data"]);
    const Json& promotion = std::as_const(tile)["data"]["openWhile"];
    if (!isOpen && promotion && server->IsOn(promotion.Text(), player)) {
      isOpen = true;
      tile["data"]["sash"] = "OpenToAll";
    }
    const bool isThere = type == "TournamentSlot" || server->machines.contains(tile["id"].Text());
    state = !isOpen ? "Locked" : isThere ? "Playable" : "UnderMaintenance";
  }

  // Games of which the table says nothing come behind those that it names.
  void AddOtherGames(Json::List& tiles, const std::string& view) const {
    const auto isOf = [](const std::string& id) { return [&id](const Json& tile) { return tile["id"] == id; }; };
    const auto isGame = [](const Json& tile) { return tile["type"].Text() == "Slot"; };
    auto place = std::find_if(tiles.rbegin(), tiles.rend(), isGame).base();
    for (const auto& [id, machine] : server->machines) {
      if (std::ranges::any_of(tiles, isOf(id))) continue;
      const std::string bundle = "casino_games_" + Platform::LowerCase(id);
      place = 1 + tiles.insert(place, Json{{"type", "Slot"},
                                           {"id", id},
                                           {"assetId", bundle + "/" + view + id},
                                           {"iconSize", "Default"},
                                           {"data", {{"state", "Playable"}, {"unlockLevel", 1}}}});
    }
  }

  Json RoomsFor(Player& player) const {
    player["carousel"]["offers"] = OffersFor(player);
    Json rooms = table;
    for (Json& room : rooms["rooms"].Items()) {
      const std::string hasAllGames = std::as_const(room)["hasAllGames"].Text();
      if (hasAllGames == "slots") AddOtherGames(room["slots"].Items(), "Carousel_Game_");
      if (hasAllGames == "entries") AddOtherGames(room["entries"].Items(), "Carousel_TournamentGame_");
      for (Json& tile : room["slots"].Items()) {
        if (tile["type"].Text() == "PromoPanel") {
          LeaveOutOthers(player, tile["data"]["promos"]);
          SetEnds(tile["data"]["promos"]);
        }
        SetState(player, tile);
      }
      for (Json& game : room["entries"].Items()) SetState(player, game);
    }
    return rooms;
  }
};

static const NewFeature<Carousel> carousel("carousel");

}  // namespace Practice
