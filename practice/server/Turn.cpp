#include "Turn.h"

#include <cmath>
#include <stdexcept>

#include "Mechanism.h"
#include "Reckon.h"
#include "Seat.h"

namespace Practice {

Turn::Turn(const Machine& machine, Seat& seat, const Bet& bet, Json& keptBySeat, Engine::Random& random,
           std::string answer)
    : machine(machine), bet(bet), random(random), answer(std::move(answer)), seat(seat), seatKeeps(keptBySeat) {}

// What the player answers chooses a branch; an answer that nobody has foreseen takes the first.
void Turn::Take() {
  Json::List& steps = Steps();
  playing = std::move(steps.front());
  steps.erase(steps.begin());
  part = step["part"].Text();
  if (const Json& instead = machine["features"][part]["instead"][answer]) {
    playing = instead;
    Set("part", part);
    std::erase_if(steps, [&](const Json& each) { return each["part"].Text() == part; });
  } else if (const Json answers = step["answers"]) {
    playing.Lay(answers[answer] ? answers[answer] : answers.Members().front().second);
  }
  Json::List brought;
  const Json then = std::exchange(playing["then"], {});
  for (const Json& each : then.Items()) {
    brought.insert(brought.end(), static_cast<size_t>(std::max(1, each["count"].Int())), each);
  }
  Bring(brought);
}

void Turn::Bring(Json::List steps) {
  for (Json& each : steps) each["part"] = step["feature"] ? step["feature"] : step["part"];
  for (Json::List* const all : {&Steps(), &playing["then"].Items()})
    all->insert(all->begin(), steps.begin(), steps.end());
}

void Turn::Play() {
  Take();
  for (const auto& [name, mechanism] : Mechanism::All()) mechanism->Begin(*this);
  missed = machine.Settle(machine.SceneOf(part), playing, seatKeeps["puts"], random);
  seatKeeps["puts"] = step["puts"];
  KeptIn(part)["played"] += 1;
  for (const auto& [name, mechanism] : Mechanism::All()) mechanism->Settled(*this);
  playing["times"] = seatKeeps["times"] = std::max<std::int64_t>(1, Reckon(step["times"]).Long());

  BeginReply();
  const Json& pays = step["pays"];
  win = pays.Text().empty() ? std::llround(pays.Double() * static_cast<double>(bet.total)) : CoinsIn(Reckon(pays));
  if (step["stops"]) ShowReels();
  const Json jackpots = step["jackpot"].IsList() ? step["jackpot"] : Json(Json::List{step["jackpot"]});
  for (const std::string& jackpot : jackpots.ListOf<std::string>()) {
    if (!jackpot.empty() && !std::as_const(jackpotHits)[jackpot]) Hit(jackpot);
  }
  for (const auto& [name, mechanism] : Mechanism::All()) mechanism->Pay(*this);
  Reply()["SpinResult"]["Winnings"]["Total"] = win;
  const std::string around = PartAround();
  CountWin(around);
  ShowFeatures(around);
  ShowWonSoFar();
  ShowJackpots();
}

// A feature without steps has paid already. The game shows it, and asks for nothing more.
bool Turn::IsSettled() const { return step["feature"] && step["then"].Items().empty(); }

void Turn::BeginReply() {
  const Json from = Kept()["isSettled"].Bool() ? Json() : Reply()["NextLocation"];
  Kept()["isSettled"] = IsSettled();
  const std::string next = IsSettled() ? step["feature"].Text() : Steps().empty() ? base : Steps()[0]["part"].Text();
  Reply() = {{"Location", from ? Json{{"Game", from["Game"]}, {"Scene", from["Scene"]}} : Place(part)},
             {"NextLocation", Place(next)},
             {"BetInformation",
              {{"LinesPlayed", machine.Info()["NumLines"]},
               {"CreditsPerLine", bet.perLine},
               {"TotalWager", bet.total},
               {"BetStopIndex", bet.stop}}}};
  Reply()["NextLocation"]["UseSameBet"] = next != base || !Steps().empty();
}

Json Turn::Place(const std::string& part) const { return {{"Game", part}, {"Scene", machine.SceneOf(part)}}; }

// The reels

void Turn::ShowReels() {
  const Machine::Window window = machine.WindowAt(machine.SceneOf(part), step["stops"].ListOf<int>(), step);
  for (const auto& [name, mechanism] : Mechanism::All()) {
    if (mechanism->TellReels(*this, window)) return;
  }
  Json& shown = Reply()["SpinResult"];
  shown["ReelStops"] = step["stops"];
  for (size_t reel = 0; reel < window.size(); ++reel) shown["SymbolWindow"][std::to_string(reel)] = window[reel];
  for (const Win& each : machine.WinsIn(window, bet, step, step["stops"].ListOf<int>())) PayFor(each);
}

void Turn::PayFor(const Win& each) {
  std::int64_t times = each.times * step["times"].Long();
  for (const auto& [name, mechanism] : Mechanism::All()) times *= mechanism->TimesOf(*this, each);
  Json& result = Reply()["SpinResult"];
  const std::string fall = std::to_string(each.fall - 1);
  Json& entry = AddWin(each.fall == 0 ? result["Winnings"] : result["CascadingReels"][fall]["NewWins"], each, times);
  win += each.amount * times;
  if (each.type != Win::Trigger) return;
  if (step["jackpot"]) {
    const std::string& jackpot = (step["jackpot"].IsList() ? step["jackpot"][0] : step["jackpot"]).Text();
    const std::int64_t amount = Hit(jackpot);
    entry.Lay({{"WinType", static_cast<int>(Win::Scatter)},
               {"WinName", "Jackpot"},
               {"Amount", amount},
               {"BasePay", amount},
               {"Mult", 1},
               {"ProgressiveLevelName", jackpot}});
  } else if (step["feature"]) {
    const Json& name = machine["features"][step["feature"].Text()]["win"];
    entry["WinName"] = name ? name : step["feature"];
  } else {
    throw std::runtime_error(each.name + " pays 0 in \"scatterPays\", so it triggers something, but the outcome \"" +
                             step["name"].Text() + "\" has no \"feature\"");
  }
}

Json& Turn::AddWin(Json& winnings, const Win& win, std::int64_t times) {
  const char* const list = win.type == Win::Line      ? "PaylineWins"
                           : win.type == Win::Ways    ? "WaysWins"
                           : win.type == Win::Overlay ? "OverlayWins"
                                                      : "ScatterWins";
  Json& wins = winnings[list];
  const int index = win.type == Win::Line ? win.line : static_cast<int>(wins.Members().size());
  Json& entry = wins[std::to_string(index)] = {{"WinType", static_cast<int>(win.type)},
                                               {"WinName", win.name},
                                               {"Amount", win.amount * times},
                                               {"BasePay", win.amount},
                                               {"Mult", times},
                                               {"Locations", Json()}};
  for (const auto& place : win.places) entry["Locations"].Add(place);
  return entry;
}

Json Turn::ByPlace(const Json& puts) {
  Json reels = Json::Object();
  for (const Json& put : puts.Items()) {
    Json::List& rows = reels[std::to_string(put[0].Int())].Items();
    rows.resize(std::max(rows.size(), static_cast<size_t>(put[1].Int()) + 1), Json(Json::List()));
    rows[static_cast<size_t>(put[1].Int())].Add(put[2]);
  }
  return reels;
}

// What the table says of it

int Turn::StepsLeftIn(const std::string& part) const {
  int left = 0;
  for (const Json& each : Steps()) left += each["part"].Text() == part;
  return left;
}

Json Turn::Reckon(const Json& piece) const { return Practice::Reckon(piece, Numbers(part)); }

Json Turn::Numbers(const std::string& part) const {
  const Json& run = KeptIn(part);
  const int played = run["played"].Int(), left = StepsLeftIn(part);
  Json numbers = seat.Numbers();
  numbers.Lay({{"win", seatKeeps["win"].Long()},
               {"baseWin", KeptIn(base)["won"].Long()},
               {"won", run["won"].Long()},
               {"before", seatKeeps["inAll"].Long() - run["won"].Long()},
               {"times", seatKeeps["times"].Long()},
               {"played", played},
               {"left", left},
               {"awarded", played + left},
               {"added", run["added"].Int()},
               {"answer", std::atoi(answer.c_str())}});
  for (const auto& [name, jackpot] : jackpotHits.Members()) numbers[name] = jackpot["amount"];
  for (const auto& [name, mechanism] : Mechanism::All()) mechanism->Count(*this, part, numbers);
  return numbers;
}

// Free games count what a bonus among them brings, and go on telling how they stand.
std::string Turn::PartAround() const {
  const std::string first = part.substr(0, part.find('.'));
  if (first != part && first != base) return first;
  for (const Json& next : Steps()) {
    const std::string& other = next["part"].Text();
    if (other != part && other != step["feature"].Text()) return other;
  }
  return base;
}

void Turn::CountWin(const std::string& around) {
  const std::string& feature = step["feature"].Text();
  const int brought = static_cast<int>(step["then"].Items().size());
  seatKeeps["win"] = win;
  seatKeeps["inAll"] += win;
  KeptIn(part)["added"] = feature == part ? brought : 0;
  for (auto& [name, run] : seatKeeps["parts"].Members()) {
    // What begins only now has not won it.
    const bool hasBegun = std::as_const(run)["played"].Int() > 0;
    const bool goesOn = StepsLeftIn(name) > (name == feature ? brought : 0) || (name == around && name != base);
    if (name == part || (hasBegun && goesOn)) run["won"] += win;
  }
}

// Lays over the reply what the tables say.
void Turn::ShowFeatures(const std::string& around) {
  const Json& features = machine["features"];
  const std::string& feature = step["feature"].Text();
  if (around != base) Reply().Lay(Practice::Reckon(PieceOfReply(features[around]), Numbers(around)));
  Reply().Lay(Reckon(PieceOfReply(features[part])));
  const Json numbers = Numbers(feature.empty() ? part : feature);
  Reply().Lay(Practice::Reckon(PieceOfReply(features[feature]), numbers));
  Reply().Lay(Practice::Reckon(PieceOfReply(step), numbers));
  const Json states = Practice::Reckon(features[part]["saves"], numbers);
  for (const auto& [name, state] : states.Members()) {
    SavedState()[name] = Reply()["SpinEffects"]["SavedStates"][name] = state;
  }
  if (!step["saves"]) return;
  const Json own = Practice::Reckon(step["saves"], numbers);
  SavedState().Lay(own);
  Reply()["SpinEffects"]["SavedStates"].Lay(own);
}

// For whoever closes the app now, and comes back. Most bonuses say it among their own numbers.
void Turn::ShowWonSoFar() {
  // What one bonus has won may still have to be counted when it has led to another.
  const std::string& bonus = part == base ? Reply()["NextLocation"]["Game"].Text() : part;
  const auto tells = [](const auto& each) { return each.second["TotalBaseGameWin"] && each.second["TotalBonusWin"]; };
  if (bonus == base || std::ranges::any_of(Reply()["SpinResult"].Members(), tells)) return;
  const std::int64_t won = KeptIn(bonus)["won"].Long();
  Reply()["SpinResult"]["Bonus"] = {{"TotalBaseGameWin", seatKeeps["inAll"].Long() - won}, {"TotalBonusWin", won}};
}

// The jackpots

std::int64_t Turn::Hit(const std::string& jackpot) {
  const Json hit = seat.EmptyJackpot(jackpot, seat.JackpotStop());
  const std::int64_t amount = hit["amount"].Long(), before = jackpotHits[jackpot]["amount"].Long();
  jackpotHits[jackpot] = hit;
  jackpotHits[jackpot]["amount"] = before + amount;  // who hits it twice finds less in it
  win += amount;
  return amount;
}

void Turn::ShowJackpots() {
  for (const auto& [name, jackpot] : machine["jackpots"].Members()) {
    const Json& hit = std::as_const(jackpotHits)[name];
    Reply()["Progressives"][seat.TriggerOf(name)][name] = {
        {"Amount", hit["amount"].Long()}, {"Reset", jackpot["starts"][seat.JackpotStop()]}, {"Triggered", bool(hit)}};
  }
}

}  // namespace Practice
