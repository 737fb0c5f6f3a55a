#include "Machine.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>
#include <stdexcept>

#include "Mechanism.h"
#include "Reckon.h"
#include "engine/content/IsSlip.h"

namespace Practice {

// Symbols begin with a capital letter. Any other word that nobody knows would be taken for one that never comes.
static void CheckStops(const Json& piece, const std::string& where) {
  for (const auto& [word, value] : piece.Members()) {
    for (const auto& [wish, amount] : word == "stops" ? value.Members() : Json::Object()) {
      const bool isKnown = wish == "pays" || wish == "hits" || Mechanism::Words().contains(wish);
      if (isKnown || !std::islower(static_cast<unsigned char>(wish[0]))) continue;
      throw std::runtime_error(fmt::format("{}: \"{}\" means nothing among the \"stops\"", where, wish));
    }
    CheckStops(value, where);
  }
  for (const Json& each : piece.Items()) CheckStops(each, where);
}

// Where the steps say everything, the feature needs no entry. So only what is nearly the name of another is a slip.
static void CheckFeature(const std::string& feature, const Json& features, const std::string& where) {
  if (feature.empty() || features[feature]) return;
  bool isSlip = false;
  std::string known;
  for (const auto& [name, rules] : features.Members()) {
    if (name == "Base") continue;
    isSlip |= Engine::IsSlip(feature, name);
    known += (known.empty() ? "" : ", ") + name;
  }
  if (isSlip) throw std::runtime_error(fmt::format("{}: no feature {}; there are {}", where, feature, known));
}

// What has a slip in its "weight" never comes, so nobody would hear of it.
static void CheckWords(const Json& step, const Json& features, const std::string& where) {
  if (const std::string word = UnknownWord(step); !word.empty()) {
    throw std::runtime_error(fmt::format("{}: \"{}\" means nothing", where, word));
  }
  CheckFeature(step["feature"].Text(), features, where);
  for (const Json& next : step["then"].Items()) CheckWords(next, features, where);
  for (const auto& [answer, branch] : step["answers"].Members()) CheckWords(branch, features, where);
}

static Json Checked(Json table, const std::string& machine) {
  const Json& read = table;
  const auto check = [&](const Json& piece, const std::string& name) {
    CheckWords(piece, read["features"], machine + ", " + name);
    CheckStops(piece, machine + ", " + name);
  };
  for (const Json& outcome : read["outcomes"].Items()) check(outcome, outcome["name"].Text());
  for (const auto& [name, feature] : read["features"].Members()) check(feature, name);
  return table;
}

const Json& Machine::Table() const {
  if (table) return table;
  table = Checked(ReadTable(file), Name());
  if (isHighLimit) RaiseBets();
  CompleteReels();
  for (const auto& [name, mechanism] : Mechanism::All()) mechanism->Complete(table);
  for (const auto& [line, rows] : Info()["Paylines"]["Patterns"].Members()) lines.push_back(rows.ListOf<int>());
  for (const auto& [symbol, pays] : table["linePays"].Members()) linePays[symbol] = pays.ListOf<std::int64_t>();
  for (const auto& [symbol, times] : table["wilds"].Members()) wilds[symbol] = times.Long();
  wilds.emplace(table["wild"].Text(), 1);
  JoinSections();
  return table;
}

void Machine::RaiseBets() const {
  for (Json& stop : table["machineInfo"]["BetStops"].Items()) {
    for (const char* amount : {"perLine", "totalWager"}) {
      stop[amount] = stop[amount].Long() * table["highLimitTimes"].Long();
    }
    stop["isHighLimit"] = true;
  }
  for (auto& [name, jackpot] : table["jackpots"].Members()) {
    for (auto& [word, amounts] : jackpot.Members()) {
      if (!amounts.IsList()) continue;
      for (Json& amount : amounts.Items()) amount = amount.Long() * table["highLimitTimes"].Long();
    }
  }
}

// A part with reels of its own says only how they differ from the others.
void Machine::CompleteReels() const {
  for (auto& [part, info] : table["machineInfo"].Members()) {
    if (!std::as_const(info)["Reels"]) continue;
    Json reels = Info()["Reels"];
    reels.Lay(info["Reels"]);
    info["Reels"] = std::move(reels);
  }
}

void Machine::JoinSections() const {
  int reel = 0;
  for (const std::string& section : Sections()) {
    const Json& reels = Info()[section]["Reels"];
    joinedReels["Rows"] = reels["Rows"];
    for (const auto& [name, strip] : reels["Strips"].Members()) joinedReels["Strips"][std::to_string(reel++)] = strip;
  }
}

// A table says only what it does not share with the one that it extends; all extend data/machines.json.
Json Machine::ReadTable(const std::filesystem::path& file) {
  Json own = Json::Read(file);
  if (file.filename() == "machines.json") return own;
  const Json& extends = std::as_const(own)["extends"];
  const std::string base = extends ? extends.Text() : "../machines";
  Json table = ReadTable(file.parent_path() / (base + ".json"));
  if (const std::string module = std::as_const(own)["module"].Text(); !module.empty()) {
    table.Lay(Json::Read(file.parent_path() / ".." / (module + ".json")));
    own["module"] = table["module"];
  }
  const Json::List common = table["outcomes"].Items();
  table.Lay(own);
  Json::List& outcomes = table["outcomes"].Items();
  if (!outcomes.empty() && outcomes.front().Text() == "...") {
    outcomes.erase(outcomes.begin());
    outcomes.insert(outcomes.begin(), common.begin(), common.end());
  }
  return table;
}

Bet Machine::BetAt(int stop) const {
  const Json& entry = Info()["BetStops"][stop];
  return {stop, entry["perLine"].Long(), entry["totalWager"].Long()};
}

int Machine::HighestBetStop(int level) const {
  int highest = -1;
  for (const Json& stop : Info()["BetStops"].Items()) highest += stop["level"].Int() <= level;
  return highest;
}

const Json& Machine::Outcome(const std::string& name) const {
  std::string names;
  for (const Json& outcome : Table()["outcomes"].Items()) {
    if (outcome["name"].Text() == name) return outcome;
    names += (names.empty() ? ", only " : ", ") + outcome["name"].Text();
  }
  throw std::runtime_error(fmt::format("{} has no outcome \"{}\"{}", Name(), name, names));
}

// The jackpot that it hits, maybe only in the bonus to which it leads.
static const Json& JackpotOf(const Json& outcome) {
  const Json::List& steps = outcome["then"].Items();
  return outcome["jackpot"] || steps.empty() ? outcome["jackpot"] : steps.front()["jackpot"];
}

// Nobody picks in vain for a jackpot that he can't win.
bool Machine::IsBeyondBet(const Json& outcome, int betStop) const {
  const Json& jackpot = JackpotOf(outcome);
  const bool isShared = Table()["jackpots"][jackpot.Text()]["isShared"].Bool();
  const bool isAboutOne = jackpot || outcome["picksReel"]["for"].Text() == "Progressive";
  return isAboutOne && betStop < (isShared ? LowestSharedJackpotBet() : LowestJackpotBet());
}

// Whoever plays with less than the jackpots ask for loses less often instead, and has as much of his bets.
double Machine::LossesAt(int betStop) const {
  constexpr double paidBack = 0.87;  // about what machines do
  double losses = 0, saved = 0;
  for (const Json& outcome : Table()["outcomes"].Items()) {
    if (outcome["isDue"]) continue;
    const double weight = outcome["weight"].Double();
    if (!IsBeyondBet(outcome, betStop)) {
      if (outcome["name"].Text().starts_with("loss")) losses += weight;
      continue;
    }
    const Json& jackpot = JackpotOf(outcome);  // none where a pick for one is in vain
    double holds = 0;
    for (const Json& name : jackpot.Text().empty() ? jackpot.Items() : Json::List{jackpot}) {
      holds += Table()["jackpots"][name.Text()]["starts"][betStop].Double();
    }
    saved += weight * (holds / static_cast<double>(BetAt(betStop).total) / paidBack - 1);
  }
  return saved > 0 ? std::max(0.0, 1 - saved / losses) : 1;
}

double Machine::WeightAt(const Json& outcome, int betStop) const {
  if (outcome["isDue"] || IsBeyondBet(outcome, betStop)) return 0;
  const double weight = outcome["weight"].Double();
  if (!outcome["name"].Text().starts_with("loss")) return weight;
  const auto known = lossesAt.find(betStop);
  return weight * (known != lossesAt.end() ? known->second : lossesAt[betStop] = LossesAt(betStop));
}

const Json& Machine::DrawOutcome(Engine::Random& random, int betStop, Luck luck) const {
  const auto weightOf = [&](const Json& outcome) {
    const bool isBonus{outcome["feature"]};
    const Json::List& pays = outcome["stops"]["pays"].Items();
    const bool isWin = !isBonus && !pays.empty() && pays.front().Double() >= 1;
    const bool mayCome = luck == Luck::Any || (luck == Luck::Bonus ? isBonus : isWin);
    return mayCome ? WeightAt(outcome, betStop) : 0;
  };
  const Json::List& outcomes = Table()["outcomes"].Items();
  // The rarest jackpots weigh less than 1: they are drawn as if it were 1, and then often put back.
  std::vector<int> lots;
  for (const Json& outcome : outcomes) lots.push_back(static_cast<int>(std::ceil(weightOf(outcome))));
  if (luck != Luck::Any && std::ranges::count(lots, 0) == std::ssize(lots)) return DrawOutcome(random, betStop);
  for (;;) {
    const size_t drawn = random.Weighted(lots);
    const double share = weightOf(outcomes.at(drawn)) / lots[drawn];
    if (share == 1 || random.Value() < share) return outcomes[drawn];
  }
}

std::string Machine::SceneOf(const std::string& part) const {
  const std::string& scene = Table()["features"][part]["scene"].Text();
  return scene.empty() ? part : scene;
}

const Json& Machine::ReelsIn(const std::string& scene) const {
  if (Table()["sections"]) return joinedReels;
  return Info()[scene]["Reels"] ? Info()[scene]["Reels"] : Info()["Reels"];
}

Machine::Window Machine::StripsAt(const std::string& scene, const std::vector<int>& stops, const Json& step) const {
  const Json& reels = ReelsIn(scene);
  const size_t cells = reels["SingleCells"] ? reels["Rows"].Int() : 1;  // that are a reel each
  Window window(stops.size() / cells);
  for (size_t reel = 0; reel < stops.size(); ++reel) {
    const Json::List* strip = &reels["Strips"][std::to_string(reel)].Items();
    Json::List stacked;
    for (const Json& stack : step["SpinEffects"]["KingStacks"][std::to_string(reel)].Items()) {
      if (stacked.empty()) stacked = *strip;
      stacked.insert(stacked.begin() + stack["Index"].Int(), static_cast<size_t>(stack["Amount"].Int()),
                     stack["Symbol"]);
      strip = &stacked;
    }
    if (strip->empty()) {
      throw std::runtime_error(fmt::format("{} stops reel {}, which it does not have", Name(), reel));
    }
    const int shown = cells > 1 ? 1 : RowsOf(static_cast<int>(reel), scene, step);
    for (int row = 0; row < shown; ++row) {
      window[reel / cells].push_back(strip->at((stops[reel] + row) % strip->size()).Text());
    }
  }
  return window;
}

bool Machine::CountsBeneath(const Json& step, const char* what) const {
  return std::ranges::count(Table()["features"][step["part"].Text()]["beneath"].Items(), Json(what)) > 0;
}

int Machine::RowsOf(int column, const std::string& scene, const Json& step) const {
  const Json& rows = step["heights"] ? step["heights"] : ReelsIn(scene)["Rows"];
  return rows.IsList() ? rows[column].Int() : rows.Int();
}

Machine::Window Machine::WindowAt(const std::string& scene, const std::vector<int>& stops, const Json& step) const {
  Window window = StripsAt(scene, stops, step);
  for (const auto& [name, mechanism] : Mechanism::All()) mechanism->Show(*this, step, stops, window);
  for (const Json& put : step["puts"].Items()) window.at(put[0].Int()).at(put[1].Int()) = put[2].Text();
  return window;
}

// How far the window is from what is wished of it: so many of a symbol, all that is put there in a win, and what all
// wins together pay, in whole bets.
double Machine::MissedBy(const Json& wish, const std::vector<int>& stops, const std::string& scene,
                         const Json& step) const {
  const Bet bet = BetAt(0);
  const Window window = WindowAt(scene, stops, step);
  const std::vector<Win> wins = WinsIn(window, bet, step, stops);
  const Window strips = CountsBeneath(step, "scatters") ? StripsAt(scene, stops, step) : window;
  double missed = 0, paid = 0;
  for (const Win& win : wins) {
    if (win.type == Win::Trigger && !wish[win.name]) missed += 1000;
    paid += static_cast<double>(win.amount * win.times) / static_cast<double>(bet.total);
  }
  for (const auto& [name, mechanism] : Mechanism::All())
    missed += mechanism->MissedBy(*this, wish, step, stops, window, wins);
  for (const auto& [symbol, count] : wish.Members()) {
    if (symbol == "pays" || symbol == "hits" || Mechanism::Words().contains(symbol)) continue;
    int seen = 0;
    for (const auto& reel : Table()["scatterPays"][symbol] ? strips : window)
      seen += static_cast<int>(std::count(reel.begin(), reel.end(), symbol));
    missed += 1000 * std::abs(seen - count.Int());
  }
  for (const Json& put : wish["hits"].Bool() ? step["puts"].Items() : Json::List()) {
    const std::vector<int> place = {put[0].Int(), put[1].Int()};
    const auto holds = [&](const Win& win) { return std::count(win.places.begin(), win.places.end(), place) > 0; };
    if (std::none_of(wins.begin(), wins.end(), holds)) missed += 10;
  }
  const Json& pays = wish["pays"];
  if (!pays) return missed;
  const double off = std::max(pays[0].Double() - paid, paid - pays[1].Double());
  return missed + (off > 1e-9 ? off : 0);  // ten lines that pay 0.8 are a little less than 8
}

Json Machine::ChoosePlaces(const std::string& scene, const Json& puts, const Json& step, const Json& before,
                           Engine::Random& random, bool oneOnEachReel) const {
  const Json& reels = ReelsIn(scene);
  const int strips = static_cast<int>(reels["Strips"].Members().size());
  const int columns = reels["SingleCells"] ? strips / reels["Rows"].Int() : strips;
  int cells = 0;
  for (int column = 0; column < columns; ++column) cells += RowsOf(column, scene, step);
  Json::List chosen, last = before.Items();
  const auto isFree = [&](int reel, int row) {
    return std::none_of(chosen.begin(), chosen.end(),
                        [&](const Json& each) { return each[0] == reel && (each[1] == row || oneOnEachReel); });
  };
  random.Shuffle(last);
  const auto room = static_cast<size_t>(oneOnEachReel ? columns : cells);
  for (const auto& [symbol, count] : puts.Members()) {
    for (int i = 0; i < count.Int(); ++i) {
      if (chosen.size() == room) {
        throw std::runtime_error(fmt::format("{} puts more than {} symbols on its reels", Name(), room));
      }
      int reel, row;
      do {
        const bool stays = !last.empty() && random.Range(0, 2) == 0;
        reel = stays ? last.back()[0].Int() : random.Range(0, columns);
        row = stays ? last.back()[1].Int() : random.Range(0, RowsOf(reel, scene, step));
        if (stays) last.pop_back();
      } while (!isFree(reel, row));
      chosen.push_back(Json::List{reel, row, symbol});
    }
  }
  return chosen;
}

double Machine::Settle(const std::string& scene, Json& step, const Json& before, Engine::Random& random) const {
  const Json puts = step["puts"], wish = step["stops"];
  if (!wish.Text().empty() && wish.Text() != "losing") {
    throw std::runtime_error("the machine's table stops at \"" + wish.Text() + "\", which means nothing");
  }
  constexpr double aSymbol = 1000;  // too many or too few
  Json nearest;
  double missed = aSymbol;
  // There may be no way to stop around some places. What reels keep stays in the way, and the player is waiting.
  const int attempts = step["keeps"] ? 3 : 20;
  for (int attempt = 0; attempt < attempts; ++attempt) {
    for (const auto& [name, mechanism] : Mechanism::All()) mechanism->Draw(*this, step, random);
    if (puts.IsObject()) step["puts"] = ChoosePlaces(scene, puts, step, before, random);
    if (!wish || wish.IsList()) return 0;
    for (size_t reel = 0; reel < step["stacks"].Items().size(); ++reel) {
      const std::string name = std::to_string(reel);
      const Json stack = step["stacks"].Items()[reel];
      if (!stack) continue;
      int index = random.Range(0, static_cast<int>(ReelsIn(scene)["Strips"][name].Items().size()));
      Json::List inserted;
      for (const Json& symbol : stack.IsList() ? stack.Items() : Json::List{stack}) {
        const int amount = stack.IsList() ? 1 : RowsOf(static_cast<int>(reel), scene, step);
        inserted.push_back(Json{{"Symbol", symbol}, {"Index", index++}, {"Amount", amount}});
      }
      step["SpinEffects"]["KingStacks"][name] = inserted;
    }
    const Landing landing = TurnReels(scene, step, random);
    if (landing.missed >= aSymbol || landing.missed > missed) continue;
    missed = landing.missed;
    nearest = step;
    nearest["stops"] = landing.stops;
    if (missed > 0) continue;
    // A near win is exciting as long as it is rare, and could have come true.
    const bool isFree = step["part"] && step["part"].Text() != "Base";
    const bool isRare = attempt >= 10 || wish.Text() != "losing" || random.Range(0, 3) == 0;
    const Window window = WindowAt(scene, landing.stops, step);
    if (isFree ? !IsNearWin(window, true) : isRare || !IsNearWin(window)) break;
  }
  if (!nearest) throw std::runtime_error(fmt::format("{} has no stops for {}", Name(), Json{{"stops", wish}}.Write()));
  step = std::move(nearest);
  return missed;
}

// Turns one reel after another, and leaves it there unless that is further from the wish. Stacks stay in view, and so
// does what a reel keeps.
Machine::Landing Machine::TurnReels(const std::string& scene, const Json& step, Engine::Random& random) const {
  static const Json nothing = {{"pays", std::vector<int>{0, 0}}};
  const Json& wish = step["stops"].Text() == "losing" ? nothing : step["stops"];
  const Json& strips = ReelsIn(scene)["Strips"];
  std::vector<int> stops(strips.Members().size());
  const auto isStacked = [&](int reel) {
    return reel < static_cast<int>(step["stacks"].Items().size()) && step["stacks"][reel];
  };
  const auto turn = [&](int reel) {
    if (step["keeps"] && step["keeps"][reel].Int() >= 0) return step["keeps"][reel].Int();
    const std::string name = std::to_string(reel);
    const Json::List& stacks = step["SpinEffects"]["KingStacks"][name].Items();
    return isStacked(reel) ? stacks[0]["Index"].Int() : random.Range(0, static_cast<int>(strips[name].Items().size()));
  };
  int free = 0;
  for (size_t reel = 0; reel < stops.size(); ++reel) free += !isStacked(static_cast<int>(reel));
  const int most = free > 0 ? 3000 : 1;  // stacks on all reels leave nothing to turn
  double missed = 1;
  Landing nearest;
  for (int turns = 0; turns < most && missed > 0; ++turns) {
    if (turns % 500 == 0) {  // at first, and when it is stuck
      if (turns > 0 && (nearest.stops.empty() || missed < nearest.missed)) nearest = {stops, missed};
      for (size_t reel = 0; reel < stops.size(); ++reel) stops[reel] = turn(static_cast<int>(reel));
      missed = MissedBy(wish, stops, scene, step);
      continue;
    }
    const int reel = random.Range(0, static_cast<int>(stops.size()));
    const int last = std::exchange(stops[reel], turn(reel));
    const double now = MissedBy(wish, stops, scene, step);
    if (now > missed) {
      stops[reel] = last;
    } else {
      missed = now;
    }
  }
  return nearest.stops.empty() || missed <= nearest.missed ? Landing{stops, missed} : nearest;
}

// Symbols that some step of a bonus asks for.
static void CollectWishes(const Json& node, bool isInBonus, std::set<std::string>& symbols) {
  if (node.IsList()) {
    for (const Json& each : node.Items()) CollectWishes(each, isInBonus, symbols);
  } else if (node.IsObject()) {
    for (const auto& [name, each] : node.Members()) {
      if (isInBonus && name == "stops" && each.IsObject()) {
        for (const auto& [symbol, count] : each.Members()) symbols.insert(symbol);
      }
      CollectWishes(each, isInBonus || name == "then", symbols);
    }
  }
}

bool Machine::IsNearWin(const Window& window, bool isFree) const {
  std::set<std::string> mayCome;
  if (isFree) CollectWishes(Table()["outcomes"], false, mayCome);
  return std::ranges::any_of(Table()["scatterPays"].Members(), [&](const auto& scatter) {
    if (isFree && (mayCome.contains(scatter.first) || scatter.second.IsList() || scatter.second.Double() > 0)) {
      return false;
    }
    const auto shows = [&](const auto& reel) { return std::ranges::count(reel, scatter.first) > 0; };
    return static_cast<size_t>(std::ranges::count_if(window, shows)) + 1 == Fewest();
  });
}

std::int64_t Machine::TimesOf(const std::string& symbol) const {
  const auto found = wilds.find(symbol);
  return found == wilds.end() ? 0 : found->second;
}

// A list pays for the fewest that count, for one more, and so on; a number for any of them.
std::int64_t Machine::PayFor(const Json& pays, size_t alike) const {
  if (alike < Fewest()) return 0;
  if (!pays.IsList()) return pays.Long();
  return pays.Items().at(std::min(alike - Fewest(), pays.Items().size() - 1)).Long();
}

Win Machine::WinOn(int line, const Window& window, const Bet& bet) const {
  const std::vector<int>& rows = lines[static_cast<size_t>(line)];
  const auto at = [&](size_t reel) -> const std::string& {
    if (reel < rows.size() && static_cast<size_t>(rows[reel]) < window[reel].size()) return window[reel][rows[reel]];
    throw std::runtime_error(fmt::format("line {} of {} leaves the window on reel {}", line, Name(), reel));
  };
  const std::string* symbol = &at(0);
  Win win{Win::Line, line};
  int alike = 0;
  for (; alike < static_cast<int>(window.size()); ++alike) {
    const std::string& here = at(alike);
    const std::int64_t times = TimesOf(here);
    if (times == 0 && !linePays.contains(here)) break;  // a scatter behind wilds leaves them their win
    if (IsWild(*symbol)) symbol = &here;
    if (times == 0 && here != *symbol) break;
    win.times *= std::max<std::int64_t>(1, times);
  }
  // Nothing but wilds stands for the best.
  const auto byBest = [](const auto& a, const auto& b) { return a.second.back() < b.second.back(); };
  const auto pays = IsWild(*symbol) ? std::ranges::max_element(linePays, byBest) : linePays.find(*symbol);
  if (static_cast<size_t>(alike) < Fewest() || pays == linePays.end()) return win;
  win.name = pays->first;
  win.amount = bet.perLine * pays->second.at(std::min(alike - Fewest(), pays->second.size() - 1));
  for (int reel = 0; reel < alike && win.amount > 0; ++reel) win.places.push_back({reel, rows[reel]});
  return win;
}

// Every way from the left through neighbouring reels that shows the symbol pays.
Win Machine::WinOf(const std::string& symbol, const Window& window, const Bet& bet) const {
  Win win{Win::Ways, 0, symbol};
  // A wild that pays three times is like three.
  const auto waysAt = [&](const std::string& place) { return place == symbol ? 1 : TimesOf(place); };
  std::int64_t ways = 1;
  size_t alike = 0;
  for (; alike < window.size(); ++alike) {
    std::int64_t waysHere = 0;
    for (const std::string& place : window[alike]) waysHere += waysAt(place);
    if (waysHere == 0) break;
    ways *= waysHere;
  }
  if (alike < Fewest()) return win;
  win.amount = bet.perLine * ways * PayFor(Table()["linePays"][symbol], alike);
  for (int reel = 0; reel < static_cast<int>(alike); ++reel) {
    for (int row = 0; row < static_cast<int>(window[reel].size()); ++row) {
      if (waysAt(window[reel][row]) > 0) win.places.push_back({reel, row});
    }
  }
  return win;
}

std::vector<Win> Machine::WinsIn(const Window& window, const Bet& bet, const Json& step,
                                 const std::vector<int>& stops) const {
  std::vector<Win> wins = WinsInSections(window, bet);
  for (const auto& [name, mechanism] : Mechanism::All()) mechanism->Judge(*this, step, stops, bet, window, wins);
  return wins;
}

std::vector<Win> Machine::WinsInSections(const Window& window, const Bet& bet) const {
  const size_t sections = std::max<size_t>(1, Table()["sections"].Items().size()), width = window.size() / sections;
  if (sections == 1) return WinsInSection(window, bet);
  std::vector<Win> all;
  for (auto first = window.begin(); first != window.end(); first += static_cast<std::ptrdiff_t>(width)) {
    for (Win& win : WinsInSection({first, first + static_cast<std::ptrdiff_t>(width)}, bet)) {
      for (auto& place : win.places) place[0] += static_cast<int>(first - window.begin());
      all.push_back(std::move(win));
    }
  }
  return all;
}

std::vector<Win> Machine::WinsInSection(const Window& window, const Bet& bet) const {
  std::vector<Win> wins;
  const auto add = [&wins](Win win) {
    if (win.amount > 0) wins.push_back(std::move(win));
  };
  if (Info()["EvalType"].Text() == "Ways") {
    for (const auto& [symbol, pays] : Table()["linePays"].Members()) add(WinOf(symbol, window, bet));
  } else {
    for (int line = 0; line < static_cast<int>(lines.size()); ++line) add(WinOn(line, window, bet));
  }
  for (const auto& [symbol, pays] : Table()["scatterPays"].Members()) {
    Win win{Win::Scatter, 0, symbol};
    for (int reel = 0; reel < static_cast<int>(window.size()); ++reel) {
      for (int row = 0; row < static_cast<int>(window[reel].size()); ++row) {
        if (window[reel][row] == symbol) win.places.push_back({reel, row});
      }
    }
    if (win.places.size() < Fewest()) continue;
    win.amount = PayFor(pays, win.places.size()) * bet.total;
    if (win.amount == 0) win.type = Win::Trigger;
    wins.push_back(std::move(win));
  }
  return wins;
}

}  // namespace Practice
