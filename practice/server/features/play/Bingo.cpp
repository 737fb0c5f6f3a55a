#include "base/commands/play/Bingo.h"

#include <algorithm>
#include <set>

#include "base/commands/offers/Store.h"
#include "base/commands/play/Jackpots.h"
#include "practice/server/Feature.h"

namespace Practice {

// Spins bring balls, and each ball stamps a square, if it is on the card. A full pattern brings presents and the next
// card. After the last one the lights go out.
class Bingo : public Feature {
 public:
  Bingo() {
    On(ServerCommands::BingoBallRedeem, &Bingo::Draw);
    On(ServerCommands::BingoBlackoutBallRedeem, &Bingo::Draw);
  }

  void SignedIn(Player& player) override;
  // What he was given meanwhile, for a film for example.
  void CameBack(Player& player) override {
    const Json& own = std::as_const(player["bingo"]);
    if (own["card"] && !own["blackout"]) SayBalls(player, 0, 0, true);
    SayBonus(player);
  }
  void InLobby(Player& player, Json& panels) override {
    panels["lobbyFooter"].Add(table["button"]);
    GivePresent(player);
  }
  void InGame(Player& player, const std::string&, Json& panels) override {
    panels["sidePanel"].Add(table["besideGames"]);
    if (IsOpen(player)) SayOdds(player);
  }
  // Else his time would be up, and the hall be open without a word.
  Turn TurnFor(Player& player) override { return AsksForMoreTime(player["bingo"]) ? Turn::Won : Turn::News; }
  void SettledInLobby(Player& player) override;
  void SpinPlayed(Player& player, const Json& spin) override;
  void Received(Player& player, const std::string& kind, std::int64_t amount) override;
  void Purchased(Player& player, const Json& product) override;
  void ScreenSeen(Player& player, const std::string& feature, const std::string& screen) override;
  void TimePassed(Player& player) override;

 private:
  static constexpr int size = 5, numbersInColumn = 15, freeNumber = 0;
  static constexpr std::int64_t minute = 60'000;
  using Pattern = std::string;  // a letter for each square, row by row

  std::int64_t UnlockLevel() const { return server->UnlockLevel("tazzleBingoUnlockLevel"); }
  bool IsOpen(const Player& player) const { return player.Has("PlayerLevel") >= UnlockLevel(); }

  // The card
  void DealCard(Json& own);
  void Prepare(Player& player, const Json& outcome);
  std::vector<Pattern> Patterns(const Json& own) const;
  static int NumberAt(const Json& own, size_t place) {
    return own["card"][static_cast<int>(place % size)][static_cast<int>(place / size)].Int();
  }
  static bool IsStamped(const Json& own, size_t place) {
    const Json number = NumberAt(own, place);
    return number == Json(freeNumber) || std::ranges::count(own["drawn"].Items(), number) > 0;
  }
  static std::vector<size_t> OpenPlaces(const Json& own, const Pattern& pattern);
  Pattern NearestPattern(const Json& own) const;
  Pattern Highlights(const Json& own) const;
  Json DescribeCard(const Json& own) const;
  bool IsOver(const Json& own) const;
  bool AsksForMoreTime(const Json& own) const { return own["card"] && IsOver(own); }
  std::int64_t EndOfNewCard() const { return server->Now() + table["hours"].Long() * 60 * minute; }
  bool RenewTime(Json& own) const;

  // Balls
  // The higher the bet, the better. Among the high limits every bet is one of the highest.
  Json::List Odds(const Player& player) const {
    const Json::List& odds = table["odds"].Items();
    return player.IsInHighLimit() ? Json::List{odds.back()} : odds;
  }
  void Draw(Player& player, const Json& request);
  int ChooseNumber(const Json& own);
  void GivePresent(Player& player);
  void FillBonus(Json& own);
  void PassLevel(Player& player, std::int64_t coins);

  // Talking
  void SayOdds(Player& player);
  void SayStore(Player& player);
  void SayCard(Player& player);
  void SayBonus(Player& player);
  void SayBalls(Player& player, int balls, int powerUpBalls, bool areQuiet);
};

static const NewFeature<Bingo> bingo("bingo");

// The card

void Bingo::DealCard(Json& own) {
  Json columns = Json::List();
  for (int column = 0; column < size; ++column) {
    std::vector<int> numbers(numbersInColumn);
    for (int i = 0; i < numbersInColumn; ++i) numbers[static_cast<size_t>(i)] = column * numbersInColumn + i + 1;
    for (size_t i = 0; i < size; ++i)
      std::swap(numbers[i], numbers[static_cast<size_t>(server->random.Range(static_cast<int>(i), numbersInColumn))]);
    numbers.resize(size);
    if (column == size / 2) numbers[size / 2] = freeNumber;
    columns.Add(numbers);
  }
  own["card"] = columns;
  own["drawn"] = Json::List();
  own["until"] = EndOfNewCard();
  const int levels = static_cast<int>(table["levels"].Items().size());
  const bool isDark = own["level"].Int() % levels == 1 && own["level"].Int() / levels > own["blackouts"].Int();
  own["blackout"] =
      isDark ? Json{{"balls", table["blackout"]["balls"]}, {"plays", table["blackout"]["plays"]}} : Json();
  if (isDark) own["until"] = {};  // it begins when the player is ready
}

// As somebody wants to find it.
void Bingo::Prepare(Player& player, const Json& outcome) {
  if (!IsOpen(player)) player.Give({{"PlayerLevel", {{"amount", UnlockLevel() - player.Has("PlayerLevel")}}}});
  Json& own = player["bingo"];
  own = {{"level", std::max(outcome["level"].Int(), 1)},
         {"day", server->Today()},
         {"blackouts", 0},
         {"balls", outcome["balls"]},
         {"powerUpBalls", outcome["powerUpBalls"].Int()}};
  DealCard(own);
  if (outcome["plays"]) own["blackout"]["plays"] = outcome["plays"];
  if (outcome["minutes"]) {
    own["until"] = server->Now() + static_cast<std::int64_t>(outcome["minutes"].Double() * minute);
  }
  std::vector<size_t> open = OpenPlaces(own, NearestPattern(own));
  if (!outcome["open"]) return;
  for (size_t i = static_cast<size_t>(outcome["open"].Int()); i < open.size(); ++i) {
    own["drawn"].Add(NumberAt(own, open[i]));
  }
}

std::vector<Bingo::Pattern> Bingo::Patterns(const Json& own) const {
  if (own["blackout"]) return {Pattern(size * size, '1')};
  const int levels = static_cast<int>(table["levels"].Items().size());
  return table["levels"][(own["level"].Int() - 1) % levels]["patterns"].ListOf<std::string>();
}

std::vector<size_t> Bingo::OpenPlaces(const Json& own, const Pattern& pattern) {
  std::vector<size_t> open;
  for (size_t place = 0; place < pattern.size(); ++place) {
    if (pattern[place] == '1' && !IsStamped(own, place)) open.push_back(place);
  }
  return open;
}

Bingo::Pattern Bingo::NearestPattern(const Json& own) const {
  const std::vector<Pattern> patterns = Patterns(own);
  return *std::ranges::min_element(patterns, {},
                                   [&](const Pattern& pattern) { return OpenPlaces(own, pattern).size(); });
}

// The pattern that is full, or the squares that lack only one ball to that.
Bingo::Pattern Bingo::Highlights(const Json& own) const {
  Pattern lit(size * size, '0');
  for (const Pattern& pattern : Patterns(own)) {
    const std::vector<size_t> open = OpenPlaces(own, pattern);
    if (open.empty()) return pattern;
    if (open.size() == 1) lit[open[0]] = '1';
  }
  return lit;
}

Json Bingo::DescribeCard(const Json& own) const {
  const std::vector<Pattern> patterns = Patterns(own);
  const Pattern lit = Highlights(own);
  Json columns = Json::List();
  for (size_t column = 0; column < size; ++column) {
    Json squares = Json::List();
    for (size_t row = 0; row < size; ++row) {
      const size_t place = row * size + column;
      const int number = NumberAt(own, place);
      squares.Add({{"displayName", number == freeNumber ? "F" : std::to_string(number)},
                   {"numberValue", number},
                   {"stamped", IsStamped(own, place)},
                   {"highlight", lit[place] == '1'},
                   {"patternEligible", std::ranges::any_of(patterns, [&](auto& each) { return each[place] == '1'; })}});
    }
    columns.Add(squares);
  }
  const int levels = static_cast<int>(table["levels"].Items().size());
  const Json& level = table["levels"][(own["level"].Int() - 1) % levels];
  return {{"bingoSquares", columns},
          {"level", own["level"]},
          {"patternName", own["blackout"] ? Json("Blackout") : level["name"]}};
}

// Balls

void Bingo::SpinPlayed(Player& player, const Json& spin) {
  if (!IsOpen(player)) return;
  const auto stop = static_cast<size_t>(spin["BetInformation"]["BetStopIndex"].Int());
  const Json::List odds = Odds(player);
  const int chance = odds[std::min(stop, odds.size() - 1)]["chance"].Int();
  Json& own = player["bingo"];
  own["takesNone"] = chance == 0 || own["balls"].Int() >= table["holds"].Int();
  if (server->random.Range(0, 100) >= chance) return;
  const bool isPowerUp = server->random.Range(0, 100) < table["powerUpPercent"].Int() && !own["blackout"];
  const char* const kind = isPowerUp ? "powerUpBalls" : "balls";
  const int room = table["holds"].Int() - own[kind].Int();
  const int balls = std::min(isPowerUp ? 1 : server->random.Range(1, 4), room);
  if (balls <= 0) return;
  own[kind] += balls;
  SayBalls(player, isPowerUp ? 0 : balls, isPowerUp ? balls : 0, false);
}

// Every day has a present, but the one on which bingo opened. Whoever has let his time run out says first whether he
// goes on: else he would lose the present as well.
void Bingo::GivePresent(Player& player) {
  Json& own = player["bingo"];
  if (!own["card"] || AsksForMoreTime(own) || own["day"] == Json(server->Today())) return;
  own["day"] = server->Today();
  for (const auto& [kind, added] : {std::pair{"balls", "bingoBallsAdded"}, {"powerUpBalls", "powerUpBallsAdded"}}) {
    own[kind] += table["present"][added].Long();
    own["untold"][added] += table["present"][added].Long();
  }
  SayBalls(player, 0, 0, true);
}
void Bingo::SettledInLobby(Player& player) {
  Json& own = player["bingo"];
  if (AsksForMoreTime(own)) return player.Event(ServerCommands::TriggerTazzleBingoExtraChancePopup);
  const Json added = std::exchange(own["untold"], {});
  if (!added) return;
  Json news = table["present"];
  news.Lay(added);
  news.Lay({{"bingoBalls", own["balls"]}, {"powerUpBalls", own["powerUpBalls"]}, {"bingoUnlocked", true}});
  player.Event(ServerCommands::TriggerTazzleBingoBallsAddedPopup, news);
}

// What is bought or given always fits in.
void Bingo::Received(Player& player, const std::string& kind, std::int64_t amount) {
  Json& own = player["bingo"];
  if (kind == "BingoBalls" || kind == "BingoPowerUpBalls") {
    own[kind == "BingoBalls" ? "balls" : "powerUpBalls"] += amount;
    if (own["card"]) SayBalls(player, 0, 0, true);
  } else if (kind == "BingoTime" && own["card"]) {
    own["until"] = std::max(own["until"].Long(), server->Now()) + amount;
    SayCard(player);
  } else if (kind == "PlayerLevel" && IsOpen(player) && !own["card"]) {
    own["level"] = 1;
    own["day"] = server->Today();
    own["balls"] += table["startsWith"].Long();
    DealCard(own);
    SayOdds(player);
    SayStore(player);
    SayCard(player);
    player.EventAtHome(ServerCommands::TriggerTazzleBingoUnlocked, table["welcome"]);
  }
}

// Balls go with a card whose time is up. So those that cost money bring it all of its time again.
void Bingo::Purchased(Player& player, const Json& product) {
  const Json& balls = product["deliverables"]["BingoBalls"];
  if (!balls) return;
  player.Update(ServerCommands::PurchaseBingo, {{"delivered", {{"balls", balls["amount"]}}}});
  Json& own = player["bingo"];
  if (Dollars(product) <= 0 || !own["card"] || own["blackout"] || own["bonus"]) return;
  own["until"] = std::max(own["until"].Long(), EndOfNewCard());
  SayCard(player);
}

// Each number leaves the hopper once.
int Bingo::ChooseNumber(const Json& own) {
  const std::vector<size_t> open = OpenPlaces(own, NearestPattern(own));
  std::vector<int> wanted, beside, others;
  for (const size_t place : open) wanted.push_back(NumberAt(own, place));
  std::set<int> known(wanted.begin(), wanted.end());
  for (size_t place = 0; place < size * size; ++place) {
    if (!IsStamped(own, place) && known.insert(NumberAt(own, place)).second) beside.push_back(NumberAt(own, place));
  }
  for (const Json& drawn : own["drawn"].Items()) known.insert(drawn.Int());
  for (int number = 1; number <= size * numbersInColumn; ++number) {
    if (!known.contains(number)) others.push_back(number);
  }

  std::string outcome;
  if (!server->nextOutcomes.empty()) {
    outcome = server->nextOutcomes.front();
    server->nextOutcomes.pop_front();
  }
  const int luck = (own["blackout"] ? table["blackout"]["luck"] : table["luck"]).Int();
  const bool isHit = outcome.empty() ? server->random.Range(0, 100) < luck : outcome == "hit";
  std::vector<int> balls = isHit ? wanted : outcome == "beside" ? beside : others;
  if (outcome.empty() && !isHit) balls.insert(balls.end(), beside.begin(), beside.end());
  if (balls.empty()) balls = wanted;
  return balls[static_cast<size_t>(server->random.Range(0, static_cast<int>(balls.size())))];
}

void Bingo::Draw(Player& player, const Json&) {
  Json& own = player["bingo"];
  const bool isDark = bool(own["blackout"]);
  if (!own["card"] || own["bonus"] || std::as_const(own)["blackout"]["won"]) throw Refusal("NoCard");
  Json& balls = isDark ? own["blackout"]["balls"] : own["balls"];
  if (balls.Int() < 1) throw Refusal("NoBalls");
  const int number = ChooseNumber(own);
  balls += -1;
  own["drawn"].Add(number);
  player.HasFound(ServerCommands::TriggerTazzleBingoUnlocked);
  own["untold"] = {};
  const int column = (number - 1) / numbersInColumn;
  const bool isFull = OpenPlaces(own, NearestPattern(own)).empty();
  Json delivered = {{"patternComplete", isFull},
                    {"bingoBalls", balls},
                    {"powerUpBalls", own["powerUpBalls"].Int()},
                    {"highlights", Highlights(own)},
                    {"currentBingoBall",
                     {{"column", column}, {"displayName", std::string(1, "BINGO"[column])}, {"numberValue", number}}}};
  for (size_t place = 0; place < size * size; ++place) {
    if (NumberAt(own, place) != number) continue;
    delivered["stampedSquare"] = {{"column", place % size}, {"row", place / size}};
  }
  if (isDark) {
    const Json& rules = table["blackout"];
    Json& dark = own["blackout"];
    const bool hadPlays = bool(dark["plays"]);
    if (hadPlays) dark["plays"] += -1;
    if (isFull) {
      dark["won"] =
          hadPlays ? rules["jackpot"].Long() : rules["prize"].Long() + balls.Long() * rules["forEachBall"].Long();
    } else if (dark["plays"].Int() < 1) {
      dark["plays"] = {};
    }
    const Json& prize = isFull ? dark["won"] : rules[dark["plays"] ? "jackpot" : "prize"];
    delivered["blackoutInfo"] = {{"blackoutPrizeAmount", prize}};
    if (dark["plays"]) delivered["blackoutInfo"]["spinsLeftForJackpot"] = dark["plays"];
  }
  if (isFull && !isDark) FillBonus(own);
  player.Answer({{"delivered", delivered}});
  SayBonus(player);
}

// What comes of a full card

void Bingo::FillBonus(Json& own) {
  const Json& rules = table["bonus"];
  const int percent = 100 + (own["level"].Int() - 1) * rules["percentMoreByLevel"].Int();
  std::vector<std::int64_t> values;
  for (const Json& value : rules["values"].Items()) values.push_back(value.Long() * percent / 100);
  server->random.Shuffle(values);
  const std::vector<std::int64_t> found(values.begin(), values.begin() + rules["picks"].Int());
  std::int64_t coins = 0;
  for (const std::int64_t value : found) coins += value;
  own["bonus"] = {{"assetId", rules["assetId"]}, {"backupAssetIds", rules["backupAssetIds"]},
                  {"alreadyPicked", found},      {"availablePicks", values},
                  {"coinsAwarded", coins},       {"shareUrl", rules["shareUrl"]}};
}

void Bingo::PassLevel(Player& player, std::int64_t coins) {
  player.Give({{"Coins", {{"amount", coins}}}});
  DealCard(player["bingo"]);
  SayCard(player);
}

void Bingo::ScreenSeen(Player& player, const std::string& feature, const std::string& screen) {
  Json& own = player["bingo"];
  const Json won = std::as_const(own)["blackout"]["won"];
  if (!own["card"]) return;
  if (feature == "TazzleBingoBonus" && own["bonus"]) {
    const std::int64_t coins = own["bonus"]["coinsAwarded"].Long();
    own["bonus"] = player["powerHitData"][feature] = {};
    own["level"] += 1;
    PassLevel(player, coins);
  } else if (feature == "TazzleBingoBlackout" && screen == "ResultScreen" && won) {
    own["blackouts"] += 1;
    PassLevel(player, won.Long());
  } else if (feature == "TazzleBingoBlackout" && screen == "IntroScreen" && own["blackout"] && !own["until"]) {
    own["until"] = server->Now() + table["blackout"]["minutes"].Long() * minute;
    own["blackout"]["plays"] += own["powerUpBalls"].Long();
    own["powerUpBalls"] = 0;
    SayCard(player);
  } else if (feature == "TazzleBingoGame" && !own["blackout"] && !own["bonus"] &&
             own["until"].Long() <= server->Now()) {
    const int level = own["level"].Int(), levels = static_cast<int>(table["levels"].Items().size());
    own["level"] = level % levels == 1 ? level : level - 1;
    own["balls"] = 0;
    own["untold"] = {};  // they were among them
    DealCard(own);
    SayCard(player);
  }
}

// Talking

void Bingo::SignedIn(Player& player) {
  if (const Json outcome = std::as_const(table)["outcomes"][server->usualOutcome]) {
    Prepare(player, outcome);
    server->usualOutcome.clear();  // the machines know nothing of it
  }
  if (!IsOpen(player)) return;
  if (!player["bingo"]["card"]) return Received(player, "PlayerLevel", 0);
  Json& own = player["bingo"];
  RenewTime(own);
  SayOdds(player);
  SayStore(player);
  SayCard(player);
}

// The card's time.
bool Bingo::IsOver(const Json& own) const {
  return own["until"] && own["until"].Long() <= server->Now() && !own["blackout"] && !own["bonus"];
}

// A card without a stamp gets its time anew before more of it is offered: he would pay, or lose his balls, for nothing.
// Every hour, because an app that has slept over the end offers it before it hears anything.
bool Bingo::RenewTime(Json& own) const {
  const auto hasNoStamp = [&] { return OpenPlaces(own, Pattern(size * size, '1')).size() == size * size - 1; };
  const bool isUntouched = own["card"] && own["until"] && !own["blackout"] && hasNoStamp();
  const std::int64_t end = EndOfNewCard();
  if (!isUntouched || end < own["until"].Long() + 60 * minute) return false;
  own["until"] = end;
  return true;
}

// In percent of the best that there is.
void Bingo::SayOdds(Player& player) {
  const std::int64_t best = table["odds"].Items().back()["chance"].Long();
  Json stops = Json::Object();
  for (Json odds : Odds(player)) {
    odds["chance"] = odds["chance"].Long() * 100 / best;
    stops[std::to_string(stops.Members().size())] = odds;
  }
  player.Update(ServerCommands::BingoBetStopUpdate, {{"bingoMinBetIndices", stops}});
}

void Bingo::SayStore(Player& player) {
  std::vector<Json> balls;
  for (const std::string& id : table["store"].ListOf<std::string>()) balls.push_back(server->Product(id));
  player.Update(
      ServerCommands::StoreInventory,
      {{"bingoData", {{"product", server->Product("bingo_time")}}},
       {"bingoStore",
        {{"defaultTab", "BingoTab1"}, {"tabs", {{"BingoTab1", {{"tab", "BingoTab1"}, {"inventory", balls}}}}}}}});
}

void Bingo::SayBalls(Player& player, int balls, int powerUpBalls, bool areQuiet) {
  const Json& own = player["bingo"];
  player.Update(ServerCommands::BingoBallsAdded, {{"bingoBalls", own["balls"].Int()},
                                                  {"powerUpBalls", own["powerUpBalls"].Int()},
                                                  {"bingoBallsAdded", balls},
                                                  {"powerUpBallsAdded", powerUpBalls},
                                                  {"debug", areQuiet}});
}

void Bingo::SayCard(Player& player) {
  const Json& own = player["bingo"];
  const Json& dark = own["blackout"];
  const std::int64_t time = dark ? table["blackout"]["minutes"].Long() : table["hours"].Long() * 60;
  Json data = {{"duration", time * minute},
               {"extraChanceOfferThreshold", dark ? 0 : table["offerMinutes"].Long() * minute},
               {"blackoutCount", own["blackouts"].Int()},
               {"bingoBalls", (dark ? dark["balls"] : own["balls"]).Int()},
               {"powerUpBalls", own["powerUpBalls"].Int()},
               {"minPowerUpBalls", table["blackout"]["plays"]},
               {"currentPattern", DescribeCard(own)},
               {"patternList", Patterns(own)},
               {"assets", table["assets"]},
               {"hideContributingBingoTooltip", player["settings"]["hideContributingBingoTooltip"].Bool()}};
  if (own["until"]) data["expiryTime"] = own["until"];
  if (dark) {
    const Json& rules = table["blackout"];
    data["shareUrl"] = rules["shareUrl"];
    data["blackoutInfo"] = {
        {"isBlackout", true},
        {"blackoutPrizeAmount", dark["won"] ? dark["won"] : rules[dark["plays"] ? "jackpot" : "prize"]},
        {"squaresRemaining", OpenPlaces(own, Patterns(own)[0]).size()}};
    if (dark["plays"]) data["blackoutInfo"]["spinsLeftForJackpot"] = dark["plays"];
    const Json jackpot = {{"type", "Linked"},
                          {"mechanism", "Standard"},
                          {"amountByBetStop", std::vector<Json>{rules["jackpot"]}},
                          {"growthPerHourByBetStop", std::vector<int>{0}}};
    player.Update(ServerCommands::ProgressiveJackpotUpdate,
                  {{"currentState", {{"TB_Black_Out", {{"CasinoTriggered", {{"levels", {{"Blackout", jackpot}}}}}}}}}});
  }
  player.Update(ServerCommands::BingoCardUpdate, data);
  SayBonus(player);
}

// With what he has opened already.
void Bingo::SayBonus(Player& player) {
  Json bonus = player["bingo"]["bonus"];
  if (!bonus) return;
  bonus["powerHitData"] = player["powerHitData"]["TazzleBingoBonus"];
  player.Update(ServerCommands::BingoCardBonusUpdate, bonus);
}

// While the player is in the dark, somebody else wins now and then.
void Bingo::TimePassed(Player& player) {
  Json& own = player["bingo"];
  if (RenewTime(own)) SayCard(player);
  if (!own["blackout"] || own["until"].Long() <= server->Now()) return;
  Json& nextWinAt = own["blackout"]["nextWinAt"];
  if (!nextWinAt) nextWinAt = server->Now() + minute;
  if (server->Now() < nextWinAt.Long()) return;
  nextWinAt = server->Now() + 5 * minute;
  const Json& jackpot = table["blackout"]["jackpot"];
  Json win = table["blackout"]["winOfOthers"];
  win["machineId"] = "TB_Black_Out";
  win["byTrigger"]["CasinoTriggered"]["Blackout"] = {
      {"type", "Linked"}, {"amount", jackpot}, {"betStopResets", std::vector<Json>{jackpot}}};
  player.Notify(ServerCommands::ProgressiveJackpotWinner, win);
}

}  // namespace Practice
