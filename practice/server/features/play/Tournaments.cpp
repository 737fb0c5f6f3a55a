/*
 * Keeps one room per tournament type in the player's own data, scores his spins there, and pays
 * him once when the round is over. A room holds little more than its start time and his score. Its
 * phase is worked out from the server clock at each look, and the board is built anew whenever it
 * is needed. Sitting down or changing sets the current type and goes through Enter, spins go
 * through Score, and the clock drives TimePassed. A finished room has to pass through Settle
 * before NewRoom overwrites it, as his score is kept nowhere else.
 */
#include "base/commands/play/Tournaments.h"

#include "base/commands/play/Pets.h"
#include "engine/math/Random.h"
#include "practice/server/Feature.h"

namespace Practice {

using namespace ServerCommands;

// Rooms of players who spin for points in the same games. The others are made up: how many points they have by now
// follows from the clock, so they play on while he is away. When he comes back in time, he finds his own points again.
class Tournaments : public Feature {
 public:
  Tournaments() {
    On(ExitTournament, &Tournaments::Exit);
    On(ChangeTournament, &Tournaments::Change);
  }

  // The tiles of the lobby come with the answer, and need the rules.
  void SigningIn(Player& player, Json&) override {
    Json& own = player["tournaments"];
    own["current"] = {};
    // The first time, his present level becomes the mark, so types that are already open to him
    // are not announced as new.
    if (!own["toldAtLevel"]) own["toldAtLevel"] = player.Has("PlayerLevel");
    SayRules(player);
  }
  void SignedIn(Player& player) override { SayEntries(player); }
  // He hears of a new one when he has time for it, unless he has found it himself.
  void InLobby(Player& player, Json&) override {
    Json& own = player["tournaments"];
    own["current"] = {};
    for (const auto& [type, tournament] : table["types"].Members()) {
      const std::int64_t unlockLevel = tournament["config"]["unlockLevel"].Long();
      // The mark climbs inside the loop, so the types have to stand in rising order of level. From
      // mark 3 at level 25, types at 5 and then 20 are both told; with 20 first, the one at 5
      // would be passed over.
      if (unlockLevel <= own["toldAtLevel"].Long() || unlockLevel > player.Has("PlayerLevel")) continue;
      own["toldAtLevel"] = unlockLevel;
      // A const lookup, since a mere look is not meant to put a room there. The mark has already
      // moved, so a type he found himself is not considered again.
      if (std::as_const(own)["rooms"][type]) continue;
      player.HasFound(TournamentUnlocked);  // an older one, which he sees beside it
      player.TellLater(TournamentUnlocked,
                       {{"tournament", type}, {"room", "brim_volt"}, {"assetId", tournament["news"]}});
    }
  }
  void SatDown(Player& player, const Json& place) override {
    player["tournaments"]["current"] = place["tournamentId"];
    Enter(player);
  }
  // He may have missed how it went on. Whoever comes back in the pause still sees his place.
  void CameBack(Player& player) override {
    // An emptied mark matches no phase that PhaseOf returns, so TimePassed takes even an unchanged
    // phase for news and sends it again.
    if (Json* const room = RoomOf(player)) (*room)["told"] = {};
    TimePassed(player);
  }

  void SpinPlayed(Player& player, const Json& spin) override {
    const double bet = spin["BetInformation"]["TotalWager"].Double();
    Score(player, PointsFor(spin["SpinResult"]["Winnings"]["Total"].Double() / bet));
  }
  void WonInBonus(Player& player, std::int64_t coins, std::int64_t bet) override {
    // Taking PointsFor(0) away leaves out the fixed points for a spin, so a bonus adds only what
    // its win is worth.
    Score(player, PointsFor(static_cast<double>(coins) / static_cast<double>(bet)) - PointsFor(0));
  }

  void TimePassed(Player& player) override {
    // Rooms he has left are settled here too. This comes before the renewal below, which would
    // wipe a score not yet paid.
    for (auto& [type, room] : player["tournaments"]["rooms"].Members()) Settle(player, type, room);
    Json* const room = RoomOf(player);
    if (!room) return;
    if (server->Now() >= NextStart(*room)) *room = NewRoom(NextStart(*room));
    const Phase phase = PhaseOf(*room);
    const bool isNews = (*room)["told"].Int() != static_cast<int>(phase);
    // Keeps the board moving without sending it at each call: at 4500 the division gives 4 and it
    // is sent, at 5200 it gives 5 and it is not.
    const bool othersHavePlayed = phase == Phase::Active && server->Now() / 1000 % 2 == 0;
    if (isNews || othersHavePlayed) Tell(player, *room);
  }

  void Received(Player& player, const std::string& kind, std::int64_t) override {
    if (kind == "PlayerLevel") SayRules(player);  // another one may be open now
  }

 private:
  // None is never the phase of a room. The others are stored as numbers in "told", so their order
  // matters to saved rooms.
  enum class Phase { None, Active, Judging, Pause };

  std::int64_t EndOf(const Json& room) const { return room["start"].Long() + table["length"].Long(); }
  std::int64_t NextStart(const Json& room) const {
    return EndOf(room) + table["judging"].Long() + table["pause"].Long();
  }
  Phase PhaseOf(const Json& room) const {
    const std::int64_t late = server->Now() - EndOf(room);
    // Pause has no upper end: a room from long ago still counts as paused, and so can still be
    // settled. With judging at 30, 29 after the end is Judging and 30 is Pause.
    return late < 0 ? Phase::Active : late < table["judging"].Long() ? Phase::Judging : Phase::Pause;
  }
  // After a long time away the next one begins now.
  Json NewRoom(std::int64_t start) const {
    // With a length of 100 and a start of 1000, at 1050 the room keeps 1000 and is half over; at
    // 1100 that round would be finished already, so it starts at 1100.
    const bool isLongAgo = server->Now() >= start + table["length"].Long();
    return {{"start", isLongAgo ? server->Now() : start}, {"score", 0}};
  }
  // That in which he plays now; nullptr when there is none.
  Json* RoomOf(Player& player) {
    Json& own = player["tournaments"];
    const std::string type = own["current"].Text();
    // The lookup yields a place in his own data that callers write through, also for a type he has
    // not played before.
    return type.empty() ? nullptr : &own["rooms"][type];
  }

  // With what his pet adds.
  void Score(Player& player, std::int64_t points) {
    // Read and cleared in one step, ahead of the checks, so the raise counts for a single call and
    // is used up even if no room takes the points.
    const std::int64_t percent = std::exchange(player["tournaments"]["raisedBy"], {}).Long();
    Json* const room = RoomOf(player);
    if (!room || PhaseOf(*room) != Phase::Active) return;
    // Whole points only: 25 points at 10 percent give 2 more, and 9 points give none, so no pet
    // event is sent.
    const std::int64_t fromPet = points * percent / 100;
    (*room)["score"] += points + fromPet;
    if (fromPet > 0) {
      player.Event(TriggerPetPowerUpContribute,
                   {{"powerUsed", "IncreasedTournamentPoints"}, {"amountEarned", fromPet}});
    }
    Tell(player, *room);
  }

  void Enter(Player& player) {
    const Json& tournament = table["types"][player["tournaments"]["current"].Text()];
    const bool isOpen = tournament && tournament["config"]["unlockLevel"].Long() <= player.Has("PlayerLevel");
    // Also covers a place without a tournament: the current type is emptied, RoomOf finds nothing,
    // and the rest is skipped.
    if (!isOpen) player["tournaments"]["current"] = {};
    Json* const room = RoomOf(player);
    if (!room) return;
    player.HasFound(TournamentUnlocked, {{"tournament", player["tournaments"]["current"]}});
    // Pays the last round before the next line may replace it. In Active or Judging the room
    // stays, and with it his score.
    Settle(player, player["tournaments"]["current"].Text(), *room);
    if (PhaseOf(*room) == Phase::Pause) *room = NewRoom(server->Now());
    SayEntries(player);
    Tell(player, *room);
  }
  void Exit(Player& player, const Json&) {
    // Cleared before SayEntries, which tells from the current type whether he is out. The room
    // itself stays, so he can return to it and TimePassed can still settle it.
    player["tournaments"]["current"] = {};
    player.Answer();
    SayEntries(player);
  }
  void Change(Player& player, const Json& request) {
    const Json& tournament = table["types"][request["tournamentId"].Text()];
    // Both refusals come before anything is changed, so a refused request leaves him where he was.
    if (!tournament) throw Refusal("UnknownTournament");
    if (tournament["config"]["unlockLevel"].Long() > player.Has("PlayerLevel")) throw Refusal("TournamentIsLocked");
    player["tournaments"]["current"] = request["tournamentId"];
    player.Answer();
    Enter(player);
  }

  void SayRules(Player& player) {
    // He is the one added to the rivals, so 49 of them make a room of 50.
    const size_t players = table["rivals"].Items().size() + 1, paid = table["shares"].Items().size();
    Json rules = table["config"];
    rules.Lay({{"roomSize", players}, {"roomThreshold", players}});
    rules.Lay({{"numPlacings", paid}, {"minNumPlacings", paid}, {"maxNumPlacings", paid}});
    Json byType = Json::Object();
    for (const auto& [type, tournament] : table["types"].Members()) {
      byType[type] = rules;
      // Laid last, so that what a type sets for itself wins over the common rules.
      byType[type].Lay(tournament["config"]);
    }
    player.Update(TournamentConfig, {{"byType", byType}});
  }
  // To which of them he may come back.
  void SayEntries(Player& player) {
    Json byType = Json::Object();
    for (const auto& [type, room] : player["tournaments"]["rooms"].Members()) {
      if (room["score"].Long() > 0) byType[type] = {{"expiryTime", EndOf(room)}};
    }
    player.Update(TournamentsActive, {{"byType", byType}, {"exitedTournaments", RoomOf(player) == nullptr}});
  }

  std::int64_t PointsFor(double betsWon) const {
    // The part for the win is cut to whole points: with 10 per spin and 5 per bet, a win of 2.5
    // bets gives 10 + 12 = 22.
    return table["points"]["spin"].Long() + static_cast<std::int64_t>(table["points"]["perBet"].Double() * betsWon);
  }
  // The same whenever it is asked for. They were there a little earlier, and win as much as he does.
  std::int64_t PointsOf(const Json& rival, std::int64_t start, std::int64_t now) const {
    const std::int64_t pace = rival["pace"].Long();
    // Seeded by start and pace alone, so each call replays the same spins from the first one.
    // Another draw anywhere in the loop would change the scores of rounds under way.
    Engine::Random luck(static_cast<std::uint64_t>(start + pace));
    std::int64_t points = 0;
    // The pace has to be above zero, or the loop would not end. With start 100 and pace 10, at 125
    // the spins fall at 60, 70 and so on up to 120, seven in all.
    for (std::int64_t spin = start - 4 * pace; spin <= now; spin += pace) {
      const int fortune = luck.Range(0, 100);
      // A fortune of 60 wins nothing, 80 draws a small win, 97 a larger one, and 99 wins 25 bets.
      points += PointsFor(fortune < 74 ? 0 : fortune < 94 ? luck.Range(1, 3) : fortune < 99 ? luck.Range(4, 10) : 25);
    }
    return points;
  }

  // Everybody in the room, the best first.
  Json::List Board(const Json& room) const {
    // Time stops at the end of the round, so the rivals stand still while it is judged, and Settle
    // finds the final board however late it runs.
    const std::int64_t start = room["start"].Long(), now = std::min(server->Now(), EndOf(room));
    Json::List board = {
        {{"currentPlayer", true}, {"name", "You"}, {"type", "Player"}, {"score", room["score"].Long()}}};
    for (const Json& rival : table["rivals"].Items()) {
      board.push_back({{"name", rival["name"]},
                       {"type", "Bot"},
                       {"avatarUrl", server->PictureOf(rival["picture"].Text())},
                       {"vipLevel", rival["vipLevel"]},
                       {"score", PointsOf(rival, start, now)}});
    }
    // He was put in first and the sort is stable, so he stands above a rival with the same score.
    std::ranges::stable_sort(board, std::greater(), [](const Json& player) { return player["score"].Long(); });
    for (size_t place = 0; place < board.size(); ++place) board[place]["rank"] = place + 1;
    return board;
  }
  // Counts from 0 on a sorted board, as PrizeFor expects, while the ranks shown count from 1.
  static int PlaceIn(const Json::List& board) {
    const auto isHe = [](const Json& player) { return player["currentPlayer"].Bool(); };
    return static_cast<int>(std::ranges::find_if(board, isHe) - board.begin());
  }
  std::int64_t PrizeFor(const std::string& type, int place) const {
    const Json::List& shares = table["shares"].Items();
    const size_t index = static_cast<size_t>(place);
    const double pool = table["types"][type]["pool"].Double();
    // Places beyond the shares get 0. A pool of 1000 with a share of 0.25 pays 250.
    return index < shares.size() ? static_cast<std::int64_t>(pool * shares[index].Double()) : 0;
  }

  // The room has to be that of the current type, since the type is read from the player and not
  // from the room.
  void Tell(Player& player, Json& room) {
    const std::string type = player["tournaments"]["current"].Text();
    const Json& tournament = table["types"][type];
    const Phase phase = PhaseOf(room);
    room["told"] = static_cast<int>(phase);
    player["tournaments"]["isRunning"] = phase == Phase::Active;
    // In the pause the id is already that of the coming round.
    const std::int64_t id = phase == Phase::Pause ? NextStart(room) : room["start"].Long();
    Json data = {{"id", type + "-" + std::to_string(id)},
                 {"type", type},
                 {"tournamentPanelAssetId", tournament["panel"]},
                 {"infoPopupAssetId", tournament["rules"]}};
    if (phase != Phase::Active) {
      data["state"] = phase == Phase::Judging ? "Judging" : "Intermission";
      data["startTime"] = NextStart(room);
      return player.Update(TournamentUpdate, data);
    }
    const Json::List board = Board(room);
    const int place = PlaceIn(board), count = static_cast<int>(board.size());
    // Four rows above him and four below: at place 7 the rows run from 3 to 11. Near the top the
    // window starts at 0, so he is no longer in its middle.
    const int around = std::max(0, place - 4);
    const bool isPaid = room["score"].Long() > 0 && PrizeFor(type, place) > 0;
    // The change is told only when he crosses the line, in either direction. A new room has no
    // mark, so this begins afresh each round.
    if (isPaid != room["isPaid"].Bool()) {
      room["isPaid"] = isPaid;
      player.Update(TournamentPositionChanged, {{"inPayingPosition", isPaid}});
    }
    data.Lay({{"state", "Active"},
              {"endTime", EndOf(room)},
              {"numPlayers", count},
              {"prizePool", tournament["pool"]},
              {"currentPrizePools", Json::List()},
              {"topX", Json::List(board.begin(), board.begin() + std::min(5, count))},
              {"nearby", Json::List(board.begin() + around, board.begin() + std::min(count, around + 9))}});
    // Ends at the first place that pays nothing, be it past the shares or rounded down to 0.
    for (int paid = 0; PrizeFor(type, paid) > 0; ++paid) {
      data["currentPrizePools"].Add({{"ranks", std::to_string(paid + 1)}, {"amount", PrizeFor(type, paid)}});
    }
    player.Update(TournamentUpdate, data);
  }

  // The judges are done. Whoever has not spun hears nothing.
  void Settle(Player& player, const std::string& type, Json& room) {
    if (PhaseOf(room) != Phase::Pause || room["isSettled"].Bool()) return;
    // Marked before anything is paid, so later calls in the same pause give nothing more. NewRoom
    // drops the mark along with the old score.
    room["isSettled"] = true;
    if (room["score"].Long() == 0) return;
    const int place = PlaceIn(Board(room));
    const std::int64_t prize = PrizeFor(type, place);
    Json data = {{"id", type + "-" + std::to_string(room["start"].Long())},
                 {"type", type},
                 {"playerResult", {{"rank", place + 1}, {"score", room["score"]}, {"reward", prize}}}};
    const bool hasLeft = player["tournaments"]["current"] != Json(type);  // else he sees his place where he plays
    if (prize > 0) {
      data.Lay({{"assetId", "casino_toasts/Toast_Tournament_Win"}, {"shareUrl", table["shareUrl"]}});
    } else if (hasLeft) {
      data["assetId"] = "casino_toasts/Toast_Tournament_Place";
    }
    player.Give({{"Coins", {{"amount", prize}}}});
    player.Notify(TournamentComplete, data);
  }
};

static const NewFeature<Tournaments> tournaments("tournaments");

}  // namespace Practice
