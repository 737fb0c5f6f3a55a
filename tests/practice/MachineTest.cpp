#include <fmt/format.h>

#include <set>

#include "GameNames.h"
#include "ServerTest.h"
#include "TemporaryFolder.h"
#include "platform/Files.h"
#include "practice/server/Seat.h"
#include "practice/temper/Paytable.h"
#include "practice/temper/Temper.h"

namespace Practice {

namespace {

class MachineTest : public ServerTest {
 protected:
  using ServerTest::ServerTest;

  // An outcome is asked for by its place in the table.
  Json Spin(const std::string& machine, int outcome, const std::string& pick) {
    return Ask("machine/spin", {{"machineId", machine},
                                {"cheatCode", outcome},
                                {"BetInformation", {{"ServerBetStopIndex", 1}}},
                                {"ClientResponse", {{"pick", pick}}}})["data"]["spinResult"];
  }
  void PlayAll(const std::string& id);
  void Play(const std::string& machine, int outcome, const std::string& pick);
};

// Machines that nobody plays but the tests: each shows one thing that machines can do.
class MechanismTest : protected TemporaryFolder, public MachineTest {
 protected:
  MechanismTest() : MachineTest(AddMachines(path)) {}

  static std::filesystem::path AddMachines(const std::filesystem::path& data) {
    using enum std::filesystem::copy_options;
    std::filesystem::copy("practice/server/data", data, recursive | overwrite_existing);
    std::filesystem::copy("tests/practice/machines", data / "machines");
    return data;
  }
};

class GameMathTest : public MachineTest, public testing::WithParamInterface<std::string> {};

// A server with some more machines: the example of how to write one, one that pays for ways, one that has a reel less
// than the one that it extends, one that has a row less and keeps the lines, and one with wilds anywhere on its single
// cells.
class MachineExampleTest : protected TemporaryFolder, public MachineTest {
 protected:
  MachineExampleTest() : MachineTest(AddExamples(path)) {}

  static std::filesystem::path AddExamples(const std::filesystem::path& data) {
    using enum std::filesystem::copy_options;
    std::filesystem::copy("practice/server/data", data, recursive | overwrite_existing);
    const std::string readme = Platform::ReadFile(data / "machines/README.md");
    const size_t begin = readme.find("```jsonc") + 8, end = readme.find("```", begin);
    Write(data / "machines/Example.json", Json::Parse(readme.substr(begin, end - begin)), "Lines");
    Write(data / "machines/Ways.json",
          Json::Parse(R"({"stops": [6, 2, 6, 14, 5], "times": 3, "saves": {"Collected": "=win"}})"), "Ways");
    Platform::WriteFile(data / "machines/Narrow.json",
                        R"({"extends": "../fiveReels", "machineInfo": {"Reels": {"Strips": {"4": null}}}})");
    Platform::WriteFile(data / "machines/Stops.json",
                        R"({"extends": "Narrow", "outcomes": [{"stops": [0, 0, 0, 0, 0]}]})");
    Platform::WriteFile(data / "machines/Low.json",
                        R"({"extends": "../fiveReels", "machineInfo": {"Reels": {"Rows": 3}}})");
    Platform::WriteFile(data / "machines/Cells.json",
                        R"({"extends": "VantorLund", "wilds": {"W2": 2},
                            "outcomes": [{"stops": "losing", "puts": {"W2": 4}},
                                         {"stops": "losing", "puts": {"W2": 16}}]})");
    return data;
  }
  static void Write(const std::filesystem::path& file, const Json& outcome, const char* evaluation) {
    const Json table = {
        {"extends", "IvrKss_5R"}, {"machineInfo", {{"EvalType", evaluation}}}, {"outcomes", Json::List{outcome}}};
    Platform::WriteFile(file, table.Write());
  }
};

// All answers that the player can give somewhere in an outcome, and none.
std::set<std::string> AnswersIn(const Json& step) {
  std::set<std::string> all = {""};
  for (const auto& [answer, branch] : step["answers"].Members()) {
    all.insert(answer);
    all.merge(AnswersIn(branch));
  }
  for (const Json& next : step["then"].Items()) all.merge(AnswersIn(next));
  return all;
}

// Where wilds jump from one section of the reels into the other.
std::string FaultInJumps(const Json& result, const Machine& machine) {
  const auto sections = machine.Sections();
  const auto symbolAt = [&](const std::string& section, int location) -> const std::string& {
    const int rows = machine.Info()[section]["Reels"]["Rows"].Int();
    return result[section]["SymbolWindow"][std::to_string(location / rows)][location % rows].Text();
  };
  for (size_t i = 0; i < sections.size(); ++i) {
    const std::string &from = sections[(i + 1) % sections.size()], &to = sections[i];
    for (const Json& jump : result[to]["JumpingWilds"].Items()) {
      if (symbolAt(from, jump[0].Int()) != "WW" || symbolAt(to, jump[1].Int()) != "WW") return "a jump without a wild";
    }
  }
  return "";
}

// The reels may show what lies beneath the orbs. The cells are told of in any case.
bool HeldOrb(const Json& spin, const std::string& reel, int row, const std::string& orb) {
  const Json& result = spin["SpinResult"];
  const std::vector<int> place = {std::stoi(reel), row};
  return result["SymbolWindow"][reel][row].Text() == orb ||
         std::ranges::any_of(result["HoldAndRespin"]["WindowPositions"].Items(), [&](const Json& cell) {
           return cell["Locked"].Bool() && cell["Location"].ListOf<int>() == place;
         });
}

// Of cells that hold something each keeps it, and the stops are those of the others, in their order.
std::string FaultInHeldCells(const Json& spin, const Json& before, const Machine& machine) {
  const Json& result = spin["SpinResult"];
  const std::string& orb = machine["held"]["symbol"].Text();
  const Json& strips = machine.ReelsIn(spin["Location"]["Scene"].Text())["Strips"];
  const std::vector<int> stops = result["ReelStops"].ListOf<int>();
  if (result["Winnings"]["WheelWins"]) return stops.empty() ? "" : "stops, though only wheels have turned";
  size_t turned = 0, cell = 0;
  for (const auto& [reel, symbols] : result["SymbolWindow"].Members()) {
    for (int row = 0; row < static_cast<int>(symbols.Items().size()); ++row, ++cell) {
      const bool wasHeld = HeldOrb(before, reel, row, orb);
      if (!wasHeld && turned == stops.size()) return "too few stops";
      const Json& shown = wasHeld ? machine["held"]["symbol"] : strips[std::to_string(cell)][stops[turned++]];
      if (symbols[row] != shown) return "another symbol than the cell holds, or than is on its strip";
    }
  }
  return turned == stops.size() ? "" : "too many stops";
}

// Of reels that were announced to turn again the stops follow in that order. The others show what they did.
std::string FaultInRespin(const Json& spin, const Json& before, const Machine& machine) {
  const std::vector<int> again = before["SpinResult"]["ReelsToSpin"].ListOf<int>();
  const std::vector<int> stops = spin["SpinResult"]["ReelStops"].ListOf<int>();
  if (again.size() != stops.size()) return "stops of other reels than those that turn";
  Json expected = before["SpinResult"]["SymbolWindow"];
  const Json& reels = machine.ReelsIn(spin["Location"]["Scene"].Text());
  const int cells = reels["SingleCells"] ? reels["Rows"].Int() : 1;  // of a column, that are a reel each
  for (size_t i = 0; i < again.size(); ++i) {
    const Json::List& strip = reels["Strips"][std::to_string(again[i])].Items();
    Json::List& column = expected[std::to_string(again[i] / cells)].Items();
    for (size_t row = 0; row < column.size(); ++row) {
      const int stop = cells > 1 ? stops[i] : stops[i] + static_cast<int>(row);
      const bool turns = cells == 1 || static_cast<int>(row) == again[i] % cells;
      if (turns) column[row] = strip.at(static_cast<size_t>(stop) % strip.size());
    }
  }
  return expected == spin["SpinResult"]["SymbolWindow"] ? "" : "a reel that should stay has turned";
}

// What has burst is gone, the rest has fallen, and above it stands what is on the strip there.
std::string FaultInFalls(const Json& spin, const Machine& machine) {
  const Json& result = spin["SpinResult"];
  std::vector<int> stops = result["ReelStops"].ListOf<int>();
  Json window = result["SymbolWindow"];
  for (const auto& [fall, cascade] : result["CascadingReels"].Members()) {
    for (auto& [reel, symbols] : window.Members()) {
      const Json::List& strip = machine.ReelsIn(spin["Location"]["Scene"].Text())["Strips"][reel].Items();
      for (const Json& place : cascade["RemovedSymbols"].Items()) {
        if (place[0].Int() != std::stoi(reel)) continue;
        Json::List& column = symbols.Items();
        column.erase(column.begin() + place[1].Int());  // from the top to the bottom, so the others stay where they are
        int& stop = stops[std::stoi(reel)];
        stop = (stop + static_cast<int>(strip.size()) - 1) % static_cast<int>(strip.size());
        column.insert(column.begin(), strip[stop]);
      }
    }
    if (window != cascade["NewSymbolWindow"]) return "something else falls than what lay there";
    const bool isLast = fall == result["CascadingReels"].Members().back().first;
    if (isLast != !cascade["NewWins"]["WaysWins"]) return "falls that end too early or too late";
  }
  return "";
}

std::string FaultInWindow(const Json& spin, const Json& before, const Machine& machine) {
  const std::string& scene = spin["Location"]["Scene"].Text();
  const bool cellsStay = machine["held"] && scene != machine.SceneOf("Base") && machine.ReelsIn(scene)["SingleCells"];
  if (cellsStay) return FaultInHeldCells(spin, before, machine);
  if (!before["SpinResult"]["ReelsToSpin"].Items().empty()) return FaultInRespin(spin, before, machine);
  const Json& result = spin["SpinResult"];
  Json step = spin;
  step["heights"] = result["ReelHeights"];
  for (const Json& each : result["BlockMultiplierResult"].Items()) {
    if (each["Type"] == "Expansion") step["widens"].Add(Json::List{each["Direction"], each["NumberOfColumns"]});
  }
  const auto window = machine.WindowAt(scene, result["ReelStops"].ListOf<int>(), step);
  for (size_t reel = 0; reel < window.size(); ++reel) {
    for (size_t row = 0; row < window[reel].size(); ++row) {
      const std::string& shown = result["SymbolWindow"][std::to_string(reel)][static_cast<int>(row)].Text();
      const bool wasPut =
          machine.TimesOf(shown) > 0 || shown == machine["held"]["symbol"].Text() || shown.starts_with('J');
      if (shown != window[reel][row] && !wasPut) return "other symbols than on the strips";
    }
  }
  return FaultInFalls(spin, machine);
}

// Where a reel is full of one symbol, what else is on its strip has made room.
std::string FaultInStacks(const Json& spin, const Machine& machine) {
  for (const auto& [reel, stack] : spin["SpinEffects"]["KingStacks"].Members()) {
    if (stack.Items().empty() || stack[0]["Index"] != spin["SpinResult"]["ReelStops"][std::stoi(reel)]) continue;
    const auto shown = spin["SpinResult"]["SymbolWindow"][reel].ListOf<std::string>();
    if (std::ranges::count(shown, machine["held"]["symbol"].Text()) > 0) return "an orb in a full reel";
  }
  return "";
}

// Reels may land elsewhere before they slip to their stops. Nobody sees a win that he doesn't get.
std::string FaultInSlips(const Json& spin, const Machine& machine) {
  const Json& result = spin["SpinResult"];
  const std::vector<int> landsAt = result["PreNudgeReelStops"].ListOf<int>();
  if (landsAt.empty()) return "";
  std::int64_t seen = 0;
  const auto window = machine.WindowAt(spin["Location"]["Scene"].Text(), landsAt);
  for (const Win& win : machine.WinsIn(window, machine.BetAt(1))) seen += win.amount * win.times;
  return seen <= result["Winnings"]["Total"].Long() ? "" : "a win slips away";
}

// What is wrong with a reply, by what the client relies on and has heard before.
std::string FaultIn(const Json& spin, const Json& before, const Machine& machine) {
  if (machine["sections"]) return FaultInJumps(spin["SpinResult"], machine);
  const Json& result = spin["SpinResult"];
  Json::List winnings = {result["Winnings"]};
  for (const auto& [fall, cascade] : result["CascadingReels"].Members()) winnings.push_back(cascade["NewWins"]);
  std::int64_t listed = 0;
  for (const Json& wins : winnings) {
    for (const char* list : {"PaylineWins", "ScatterWins", "WaysWins", "OverlayWins"}) {
      for (const auto& [index, win] : wins[list].Members()) {
        if (win["Amount"].Long() != win["BasePay"].Long() * win["Mult"].Long()) return "a win with another multiplier";
        listed += win["Amount"].Long();
      }
    }
  }
  if (listed > result["Winnings"]["Total"].Long()) return "more wins than the total";
  for (const auto& fault : {FaultInSlips(spin, machine), FaultInStacks(spin, machine)}) {
    if (!fault.empty()) return fault;
  }
  return FaultInWindow(spin, before, machine);
}

}  // namespace

// Plays every outcome of a machine to its end, whatever the player answers.
void MachineTest::PlayAll(const std::string& id) {
  Me().Give({{"Coins", {{"amount", 1'000'000'000}}}});
  const Json& outcomes = server.machines.at(id)["outcomes"];
  for (int i = 0; i < static_cast<int>(outcomes.Items().size()); ++i) {
    for (const std::string& pick : AnswersIn(outcomes[i])) {
      SCOPED_TRACE(fmt::format("{}, {}, answered with \"{}\"", id, outcomes[i]["name"].Text(), pick));
      ASSERT_NO_FATAL_FAILURE(Play(id, i, pick));
    }
  }
}

void MachineTest::Play(const std::string& id, int outcome, const std::string& pick) {
  const Machine& machine = server.machines.at(id);
  const std::int64_t coins = Me().Has("Coins");
  std::int64_t won = 0;
  heard.clear();
  Json before;
  int freeGamesLeft = 0;
  const Json& steps = Me()["machines"]["seats"][id]["steps"];
  do {
    const Json spin = Spin(id, outcome, pick);
    ASSERT_TRUE(spin) << answer.Write();
    ASSERT_EQ(FaultIn(spin, before, machine), "") << spin.Write();
    // Whoever leaves during a bonus among free games comes back to the rest of them.
    const Json& freeGames = spin["SpinResult"]["FreeGamesParameters"];
    EXPECT_TRUE(freeGames || freeGamesLeft == 0) << spin.Write();
    freeGamesLeft = freeGames["FreeGamesRemaining"].Int();
    won += spin["SpinResult"]["Winnings"]["Total"].Long();
    before = spin;
  } while (!steps.Items().empty());
  // It ends at home, or in a bonus that has paid already.
  const std::string& last = before["NextLocation"]["Game"].Text();
  EXPECT_TRUE(last == "Base" || machine["outcomes"][outcome]["feature"] == Json(last)) << last;
  const std::int64_t reward = heard[client]["LevelUp"]["data"]["totalCoinRewards"].Long();
  EXPECT_EQ(Me().Has("Coins") - coins, won + reward - machine.BetAt(1).total);
  EXPECT_EQ(won == 0, machine["outcomes"][outcome]["name"].Text().starts_with("loss"));
}

// Whoever writes a table hears of its mistakes here.
TEST_P(GameMathTest, EveryOutcomeIsRightAndLeadsHome) { PlayAll(GetParam()); }
TEST_F(MechanismTest, EveryOutcomeIsRightAndLeadsHome) {
  for (const auto& table : std::filesystem::directory_iterator("tests/practice/machines")) {
    PlayAll(table.path().stem());
  }
}

// Orbs keep their place and their worth from the spin that brings them to the end. Whoever fills the last cell is paid
// then; whoever has filled all at once still asks for a turn.
TEST_F(MechanismTest, HoldsOrbsWhileTheOthersTurn) {
  const auto play = [&](int outcome) {
    std::string course;
    std::map<std::string, std::int64_t> worths;
    for (std::string next; next != "Base";) {
      const Json spin = Spin("Orbs", outcome, "");
      if (!spin) return answer.Write();
      const Json& orbs = spin["SpinResult"]["HoldAndRespin"];
      int held = 0;
      std::int64_t worth = 0;
      for (const Json& cell : orbs["WindowPositions"].Items()) {
        if (!cell["Locked"].Bool()) continue;
        ++held;
        worth += cell["CreditValue"].Long();
        const std::int64_t before = worths.emplace(cell["Location"].Write(), cell["CreditValue"].Long()).first->second;
        EXPECT_TRUE(before == cell["CreditValue"].Long() || cell["ProgIndex"].Int() >= 0);
      }
      const std::int64_t won = spin["SpinResult"]["Winnings"]["Total"].Long();
      course += fmt::format("{} held, {} left{}\n", held, orbs["GamesRemaining"].Int(),
                            won == 0       ? ""
                            : won == worth ? ", paid"
                                           : fmt::format(", paid with {}", won - worth));
      next = spin["NextLocation"]["Game"].Text();
    }
    return course;
  };
  EXPECT_EQ(play(2),
            "6 held, 3 left\n8 held, 3 left\n8 held, 2 left\n8 held, 1 left\n9 held, 3 left\n9 held, 2 left\n"
            "9 held, 1 left\n9 held, 0 left, paid\n");
  EXPECT_EQ(play(4),
            "6 held, 3 left\n6 held, 2 left\n6 held, 1 left\n14 held, 3 left\n14 held, 2 left\n14 held, 1 left\n"
            "15 held, 0 left, paid with 90000\n");
  EXPECT_EQ(play(5), "15 held, 0 left\n15 held, 0 left, paid with 50000\n");
}

// What the other reels keep pays more than the table wants of this one. The player loses no spin because of that.
TEST_F(MechanismTest, ComesAsNearToTheTableAsTheReelsCan) {
  const Machine& machine = server.machines.at("Respins");
  Json kept;
  Seat seat(machine, kept, 0);
  seat.Begin(machine.Outcome("free games that keep too much"), 1);
  for (int spin = 0; spin < 2; ++spin) EXPECT_EQ(seat.Spin(server.random).missed, 0);
  const Seat::Result last = seat.Spin(server.random);
  EXPECT_GT(last.missed, 0);
  EXPECT_EQ(last.missed, static_cast<double>(last.win) / static_cast<double>(machine.BetAt(1).total));
  EXPECT_FALSE(seat.IsInFeature());
}

// Whichever reel the player picks, it stops like the main one. A good one is among the three.
TEST_F(MechanismTest, LetsThePlayerPickAmongThreeReels) {
  for (int outcome = 0; outcome < 5; ++outcome) {
    SCOPED_TRACE(outcome);
    const Json spin = Spin("PickedReels", outcome, "");
    const Json& reel = spin["SpinEffects"]["PickAReel"]["Reels"][0];
    EXPECT_EQ(reel["Info"][0]["ReelStop"], spin["SpinResult"]["ReelStops"][reel["ReelIndex"].Int()]);
    const bool isGood = reel["Info"][0]["GoodPick"].Bool();
    EXPECT_NE(isGood, reel["Info"][1]["GoodPick"].Bool());
    EXPECT_FALSE(reel["Info"][2]["GoodPick"].Bool());
    const bool leadsToGames = spin["NextLocation"]["Game"].Text() == "FreeGames";
    EXPECT_EQ(isGood, leadsToGames || spin["SpinResult"]["Winnings"]["Total"].Long() > 0);
    if (leadsToGames) Spin("PickedReels", outcome, "");
  }
}

// A wild says how many spins are left to it, and stays with the bet that has brought it. In the end it leaves.
TEST_F(MechanismTest, KeepsWhatLastsForEachBet) {
  const Machine& machine = server.machines.at("Lasting");
  Json kept;
  Seat seat(machine, kept, 0);
  std::string course;
  for (const auto& [outcome, bet] : {std::pair("loss with a wild that stays", 1),
                                     {"loss", 1},
                                     {"loss", 2},
                                     {"loss", 1},
                                     {"loss, and the wild is wound up", 1},
                                     {"loss with a wild that stays", 1}}) {
    seat.Begin(machine.Outcome(outcome), bet);
    seat.Spin(server.random);
    const Json& wilds = seat.LastSpin()["SpinEffects"]["SavedStates"]["PersistentCdWilds"]["Base_CdWilds"];
    for (const Json& wild : wilds.Items()) {
      course += fmt::format("{} ", wild["SpinsRemaining"].Int());
      EXPECT_EQ(seat.LastSpin()["SpinResult"]["SymbolWindow"]["3"][wild["Location"]["Row"].Int()].Text(), "WD");
    }
    if (wilds.Items().empty()) course += "none ";
    EXPECT_EQ(seat.Describe()["savedStates"][std::to_string(bet)]["PersistentCdWilds"]["Base_CdWilds"], wilds);
  }
  EXPECT_EQ(course, "2 1 none 0 none 2 ");
}

// The one wild on the strip of its reel passes by before, unless it stops in view.
TEST_F(MechanismTest, LetsAWildBringSomethingWithEachSpin) {
  const Machine& machine = server.machines.at("Lasting");
  Json kept;
  Seat seat(machine, kept, 0);
  seat.Begin(machine.Outcome("loss with a wild that brings a win"), 1);
  std::string course;
  for (int spin = 0; spin < 4; ++spin) {
    seat.Spin(server.random);
    const Json& states = seat.LastSpin()["SpinEffects"]["SavedStates"];
    const Json& stops = seat.LastSpin()["SpinResult"]["ReelStops"];
    const int row = (3 - stops[3].Int() + 28) % 28;  // of that one
    const bool passes = spin == 0 && (row >= 4 || row == 1);
    EXPECT_EQ(states["Passing"].Items().size(), passes ? 1u : 0u) << row;
    const Json::List& wilds = states["PersistentCdWilds"]["Base_CdWilds"].Items();
    EXPECT_TRUE(wilds.empty() ? spin == 3 : wilds[0]["Location"]["Row"] == 1);
    const Json due = seat.Due(1);
    course += due["name"].Text() + ", ";
    seat.Begin(due ? due : machine.Outcome("win with two that are unlocked"), 1);
  }
  EXPECT_EQ(course, "win, loss, , , ");
  for (const auto& [reel, symbols] : seat.LastSpin()["SpinResult"]["SymbolWindow"].Members()) {
    for (const char* unlocked : {"F1", "M2"}) EXPECT_EQ(std::ranges::count(symbols.Items(), Json(unlocked)), 0) << reel;
  }
}

// Two wilds grow towards each other, and run together where they meet. The spin that brings their last rows is a good
// one.
TEST_F(MechanismTest, LetsWildsGrowAcrossEachOther) {
  const Machine& machine = server.machines.at("Lasting");
  Json kept;
  Seat seat(machine, kept, 0);
  std::string course;
  for (int spin = 0; spin < 5; ++spin) {
    const Json& due = seat.Due(1);
    EXPECT_FALSE(seat.Due(2)) << "which is another bet";
    seat.Begin(due ? due : machine.Outcome(spin == 0 ? "loss with two that grow" : "loss"), 1);
    seat.Spin(server.random);
    const Json& result = seat.LastSpin()["SpinResult"];
    for (const Json& symbol : result["SymbolWindow"]["3"].Items()) {
      course += symbol.Text().starts_with("W") ? symbol.Text() + " " : "- ";
    }
    course += result["Winnings"]["Total"].Long() > 0 ? "wins, " : "loses, ";
  }
  const char* const met = "WD - - WD loses, WD WD WD WD loses, WD W2 W2 WD loses, W2 W2 W2 W2 wins, ";
  EXPECT_TRUE(course.starts_with(met)) << course;
  EXPECT_EQ(seat.LastSpin()["SpinEffects"]["SavedStates"]["BaseDEWS"].Members().size(), 0u) << "they are gone";
}

// A line is paid once: for what matches on it, where that is more.
TEST_F(MechanismTest, PaysSymbolsThatDoNotMatch) {
  for (const auto& [outcome, name] : {std::pair(0, "Mixed7s"), {1, "M1"}}) {
    const Json lines = Spin("Mixes", outcome, "")["SpinResult"]["Winnings"]["PaylineWins"];
    EXPECT_EQ(lines.Members().size(), 10);
    for (const auto& [line, win] : lines.Members()) EXPECT_EQ(win["WinName"], Json(name)) << line;
  }
}

// Two arrows on the first reel, one beside a symbol of the kind on the second, and one on the third: four ways, six
// times.
TEST_F(MechanismTest, PaysForWhatASunHasMadeOfArrows) {
  const Json spin = Spin("Suns", 0, "")["SpinResult"], sun = spin["SunFeature"];
  EXPECT_EQ(spin["SymbolWindow"]["0"].ListOf<std::string>(), (std::vector<std::string>{"F1", "AR", "AR", "F2"}));
  EXPECT_EQ(spin["Transformed"]["SymbolWindow"]["0"].ListOf<std::string>(),
            (std::vector<std::string>{"F1", "M1", "M1", "F2"}));
  EXPECT_EQ(sun["Locations"].Write(), "[[0,1],[0,2],[1,0],[2,3]]");
  std::vector<int> times = sun["Multipliers"].ListOf<int>();
  std::ranges::sort(times);
  EXPECT_EQ(times, (std::vector<int>{1, 1, 2, 3}));
  EXPECT_EQ(std::ranges::count(sun["Suns"].Items(), Json("M1")), 1);
  const Json win = spin["Winnings"]["WaysWins"]["0"];
  EXPECT_EQ(win["WinName"], Json("M1"));
  EXPECT_EQ(win["Mult"].Int(), 6);
  EXPECT_EQ(spin["Winnings"]["Total"].Long(), win["BasePay"].Long() * 6);

  const Json other = Spin("Suns", 1, "")["SpinResult"];
  EXPECT_EQ(other["SunFeature"]["Locations"].Write(), "[]");
  EXPECT_EQ(other["Winnings"]["Total"].Long(), 0);
}

// What falls into the bank is counted until the free games are over, and opens two jackpots at once.
TEST_F(MechanismTest, CountsWhatIsCollected) {
  std::string course;
  std::int64_t won = 0;
  for (std::string next; next != "Base";) {
    const Json spin = Spin("Bank", 2, "");
    ASSERT_TRUE(spin) << answer.Write();
    const Json& result = spin["SpinResult"];
    course += fmt::format("{} and {} pointers, ", result["BonusPoints"]["Amount"].Int(), result["WheelPointers"].Int());
    next = spin["NextLocation"]["Game"].Text();
    won = result["Winnings"]["Total"].Long();
  }
  EXPECT_EQ(won, 9000 + 2000);
  EXPECT_EQ(course, "0 and 0 pointers, 2 and 0 pointers, 7 and 2 pointers, 7 and 2 pointers, ");
  EXPECT_EQ(heard[client]["ProgressiveJackpotHit"]["data"]["byTrigger"]["GameTriggered"].Members().size(), 2);
}

// Each symbol that has led to the free games is a pointer, but the first two, and so are two points.
TEST_F(MechanismTest, SpinsAWheelWithThePointersThatWereEarned) {
  const std::int64_t bet = server.machines.at("Hands").BetAt(1).total;
  const auto info = Ask("machine/info", {{"machineId", "Hands"}})["data"]["machineInfo"];
  EXPECT_EQ(info["wheelSegmentValues"].ListOf<std::string>(), (std::vector<std::string>{"5", "Grand", "1", "2", "3"}));
  for (const auto& [outcome, pointers, pays] : {std::tuple{1, 2, 9000 + 2 * bet}, {2, 3, 5000 + (3 + 1 + 40) * bet}}) {
    Json spin;
    do {
      spin = Spin("Hands", outcome, "");
      ASSERT_TRUE(spin) << answer.Write();
    } while (spin["NextLocation"]["Game"].Text() != "Base");
    EXPECT_EQ(spin["SpinResult"]["WheelPointers"].Int(), pointers);
    EXPECT_EQ(spin["SpinResult"]["Zorbix"].Bool(), pointers == 3);
    EXPECT_EQ(spin["SpinResult"]["Winnings"]["Total"].Long(), pays);
  }
}

// All fish of a catch are paid, a trophy is none; who names a place gets what lies there; and a yes or no is an answer,
// too.
TEST_F(MechanismTest, PaysWhatThePlayerOpens) {
  const std::int64_t bet = server.machines.at("Picks").BetAt(1).total;
  const auto answer = [&](const Json& response) {
    const Json bets = {{"ServerBetStopIndex", 1}};
    const Json request = {
        {"machineId", "Picks"}, {"cheatCode", 2}, {"BetInformation", bets}, {"ClientResponse", response}};
    return Ask("machine/spin", request)["data"]["spinResult"]["SpinResult"];
  };
  Json rounds;
  std::int64_t won = 0;
  for (int step = 0; step < 4; ++step) {
    const Json result = Spin("Picks", 0, "")["SpinResult"];
    rounds = result["PickBonusParameters"]["Rounds"];
    won += result["Winnings"]["Total"].Long();
    EXPECT_EQ(rounds[0]["AvailablePicks"].Items().size(), std::vector({0, 1, 3, 3})[step]);
  }
  EXPECT_EQ(rounds[0]["PickSum"].Long() + rounds[1]["PickSum"].Long(), won);

  const Json buoys = Spin("Picks", 1, "")["SpinResult"]["PickBonusParameters"]["AvailablePicks"];
  EXPECT_EQ(Spin("Picks", 1, "2")["SpinResult"]["Winnings"]["Total"], buoys[2]["Value"]);
  EXPECT_EQ(Spin("Picks", 1, "2")["SpinResult"]["Winnings"]["Total"], buoys[0]["Value"]) << "the next one";

  for (const bool accepts : {true, false}) {
    answer({});
    EXPECT_EQ(answer({{"Accepted", accepts}})["Winnings"]["Total"].Long(), (accepts ? 5 : 7) * bet);
  }
}

// He keeps what he has taken, or puts it back: two more times at most, and never the best of an offer.
TEST_F(MechanismTest, MakesOffers) {
  for (int round = 0; round < 20; ++round) {
    Json offer = Spin("Offers", 0, "")["SpinResult"]["Offer"];
    const auto taken = [&] { return offer["Taken"].Items().back().Long(); };
    const auto isBest = [&] {
      return std::ranges::all_of(offer["All"].Items(), [&](const Json& each) { return taken() >= each.Long(); });
    };
    EXPECT_FALSE(isBest()) << "he could not put it back";
    const bool keepsTheSecond = round % 2 == 0;
    Json reply = Spin("Offers", 0, "0");
    offer = reply["SpinResult"]["Offer"];
    if (!isBest()) reply = Spin("Offers", 0, keepsTheSecond ? "1" : "0");
    offer = reply["SpinResult"]["Offer"];
    EXPECT_EQ(reply["NextLocation"]["Game"].Text(), "Base");
    EXPECT_LE(offer["Taken"].Items().size(), keepsTheSecond ? 2u : 3u);
    EXPECT_EQ(offer["Won"].Long(), 2 * taken()) << "for each of two ways";
    EXPECT_EQ(reply["SpinResult"]["Winnings"]["Total"].Long(), 2 * taken());
  }
  Spin("Offers", 1, "");
  EXPECT_EQ(Spin("Offers", 1, "")["SpinResult"]["Offer"]["Won"].Long(), 4 * 200) << "one way, whatever was before";
}

// Wherever the player looks, the second hole has a mole. Nobody knows before what the others hide.
TEST_F(MechanismTest, LetsThePlayerLookUntilHeFindsIt) {
  const std::int64_t bet = server.machines.at("Finds").BetAt(1).total;
  Spin("Finds", 0, "");
  const Json first = Spin("Finds", 0, "3")["SpinResult"]["Holes"];
  EXPECT_EQ(first["Picks"], Json(std::vector{3}));
  EXPECT_EQ(first["All"][3]["Value"].Long(), bet);
  EXPECT_EQ(first["All"][0]["Value"].Long(), 0);
  const Json second = Spin("Finds", 0, "3")["SpinResult"]["Holes"];
  EXPECT_EQ(second["Picks"], Json(std::vector({3, 4}))) << "the next one";
  EXPECT_TRUE(second["Over"].Bool() && second["All"][4]["Ends"].Bool());
  int moles = 0;
  for (const Json& hole : second["All"].Items()) moles += hole["Ends"].Bool();
  EXPECT_EQ(moles, 2);

  const Json door = Spin("Finds", 0, "Blue")["SpinResult"];
  EXPECT_EQ(door["Doors"]["At"].Text(), "Blue");
  EXPECT_EQ(door["Doors"]["Amount"].Long(), 4 * bet) << "more than the two that were there";
  EXPECT_EQ(door["Winnings"]["Total"].Long(), 6 * bet) << "which are paid now, too";
  const Json last = Spin("Finds", 0, "Blue")["SpinResult"];
  EXPECT_EQ(last["Doors"]["At"].Text(), "Red");
  EXPECT_TRUE(last["Doors"]["Over"].Bool());
  EXPECT_EQ(last["Winnings"]["Total"].Long(), 0);
  EXPECT_EQ(last["Doors"]["Total"].Long(), 6 * bet);
}

TEST_F(MechanismTest, SellsWhatThePlayerTakes) {
  const std::int64_t bet = server.machines.at("Bargains").BetAt(1).total;
  for (int game = 0; game < 20; ++game) {
    const Json before = Spin("Bargains", 0, "")["SpinResult"]["Tags"];
    EXPECT_TRUE(before["Numbers"].Items().empty() && before["At"].Int() == -1);
    const Json tags = Spin("Bargains", 0, "1")["SpinResult"]["Tags"];
    EXPECT_EQ(tags["Numbers"], Json(std::vector({1, 2}))) << "he picks the one that says how many he may take";
    const Json first = Spin("Bargains", 0, "2")["SpinResult"]["Shop"];
    EXPECT_EQ(first["Bought"][0]["PickIndex"].Int(), 2);
    EXPECT_FALSE(first["Things"][0]["PickAmount"] || first["Things"][1]["PickAmount"]) << "nobody has seen them yet";
    const Json second = Spin("Bargains", 0, "2")["SpinResult"]["Shop"];
    EXPECT_EQ(second["Bought"][1]["PickIndex"].Int(), 0) << "the next one";
    EXPECT_EQ(second["Left"].Int(), 0);
    EXPECT_TRUE(second["Things"][1]["PickAmount"]) << "what he has missed";
    EXPECT_EQ(second["Total"].Long(), 6 * bet) << "two things for three bets, or one that is doubled";
  }
}

// What ends the game is found last; what leads on is found in all rounds but the last one.
TEST_F(MechanismTest, MarksOneThingInEachRound) {
  const std::int64_t bet = server.machines.at("Targets").BetAt(1).total;
  const auto play = [&](int outcome) {
    Spin("Targets", outcome, "");
    return Spin("Targets", outcome, "")["SpinResult"];
  };
  for (int game = 0; game < 20; ++game) {
    const Json darts = play(0);
    const Json& rounds = darts["Targets"]["Rounds"];
    std::int64_t coins = 0;
    for (const Json& round : rounds.Items()) {
      EXPECT_EQ(round["Coins"].Items().size(), 4);
      for (int pick = 0; pick < round["Picks"].Int(); ++pick) coins += round["Coins"][pick].Long();
    }
    EXPECT_EQ(darts["Winnings"]["Total"].Long(), 3 * coins);
    EXPECT_EQ(rounds[0]["Marked"], Json(std::vector{3}));
    EXPECT_EQ(rounds[1]["Marked"], Json(std::vector{1}));

    const Json holes = play(1);
    EXPECT_EQ(holes["Winnings"]["Total"].Long(), (3 * 1 + 2 * 10) * bet);
    EXPECT_LT(holes["Targets"]["Rounds"][0]["Marked"][0].Int(), 3);
    EXPECT_GE(holes["Targets"]["Rounds"][1]["Marked"][0].Int(), 2);
  }
}

// Whom nobody has answered once is silent from then on, and the game hears again where the telephones are.
TEST_F(MechanismTest, CallsUntilNobodyAnswers) {
  const std::int64_t bet = server.machines.at("Telephones").BetAt(1).total;
  const Json won = Spin("Telephones", 0, "")["SpinResult"]["Winnings"]["ScatterWins"];
  const Json said = Spin("Telephones", 0, "")["SpinResult"];
  EXPECT_EQ(said["World"]["Calls"].Items().size(), 3);
  EXPECT_EQ(said["World"]["Calls"][0], Json(std::vector<std::string>{std::to_string(bet), "N"}));
  EXPECT_EQ(said["Winnings"]["Total"].Long(), bet + bet / 2);
  EXPECT_EQ(said["Winnings"]["ScatterWins"], won);
  for (int round = 0; round < 20; ++round) {
    Spin("Telephones", 1, "");
    const Json dialled = Spin("Telephones", 1, "")["SpinResult"];
    std::int64_t coins = 0;
    Json before = std::vector<std::string>{"", ""};
    for (const Json& spin : dialled["World"]["Calls"].Items()) {
      for (int phone = 0; phone < 2; ++phone) {
        coins += std::atoi(spin[phone].Text().c_str());
        EXPECT_TRUE(before[phone].Text() != "N" || spin[phone].Text() == "N");
      }
      before = spin;
    }
    EXPECT_EQ(dialled["Winnings"]["Total"].Long(), coins);
  }
}

// The second neighbour adds a call, so the first one tells it twice.
TEST_F(MechanismTest, LetsGossipGoRound) {
  const std::int64_t bet = server.machines.at("Telephones").BetAt(1).total;
  Spin("Telephones", 2, "");
  const Json told = Spin("Telephones", 2, "2")["SpinResult"];
  EXPECT_EQ(told["Street"]["From"].Int(), 2);
  const Json ring = std::vector<std::string>{std::to_string(2 * bet) + "_1", "2X", std::to_string(bet)};
  EXPECT_EQ(told["Street"]["Told"], ring);
  EXPECT_EQ(told["Winnings"]["Total"].Long(), 2 * (1 + 2 + 1) * bet);
}

// The reels land without the lightning that their lines pay with, and three scatters count although it hits them.
TEST_F(MechanismTest, KnowsWhatLiesBeneath) {
  const Json struck = Spin("Lightning", 1, "")["SpinResult"];
  for (const Json& strike : struck["LightningFeature"].Items()) {
    const Json& place = strike["Loc"];
    EXPECT_EQ(struck["SymbolWindow"][std::to_string(place[0].Int())][place[1].Int()], strike["SymbolName"]);
    EXPECT_EQ(strike["Mult"].Int(), 3);
  }
  EXPECT_GT(struck["Winnings"]["Total"].Long(), 0);
  const Json trigger = Spin("Lightning", 2, "")["SpinResult"]["Winnings"]["ScatterWins"]["0"];
  EXPECT_EQ(trigger["WinName"].Text(), "SC");
  EXPECT_EQ(trigger["Locations"].Items().size(), 3);
}

TEST_F(MechanismTest, DrawsWhatWeighsLessThanOne) {
  int wins = 0;
  for (int spin = 0; spin < 1000; ++spin) {
    wins += server.machines.at("Rare").DrawOutcome(server.random, 1)["name"].Text() == "win";
  }
  EXPECT_NEAR(wins, 200, 50);
}

// All wedges under the pointers pay. A bonus that is settled at once comes next although it has no steps, and whoever
// is cut off finds it again.
TEST_F(MechanismTest, TurnsAWheelAndSettlesABonus) {
  const std::int64_t bet = server.machines.at("Wheel").BetAt(1).total;
  Spin("Wheel", 2, "");
  const Json wheel = Spin("Wheel", 2, "")["SpinResult"];
  EXPECT_EQ(wheel["Winnings"]["Total"].Long(), 9000 + 10 * bet + 20 * bet);
  EXPECT_EQ(wheel["BonusParameters"]["PrizeIndex"].Int(), 2);

  EXPECT_EQ(Spin("Wheel", 5, "")["NextLocation"]["Game"].Text(), "Catch");
  const Json info = Ask("machine/info", {{"machineId", "Wheel"}})["data"];
  EXPECT_FALSE(info["wasPresentationCompleteCalled"].Bool());
  EXPECT_EQ(info["lastSpin"]["NextLocation"]["Game"].Text(), "Catch");
}

// Who wins a jackpot that machines share finds it emptied at the others, too.
TEST_F(MechanismTest, SharesJackpots) {
  const auto holds = [&](const char* trigger, const char* jackpot) {
    const Json& levels =
        heard[client]["ProgressiveJackpotUpdate"]["data"]["currentState"]["SharedToo"][trigger]["levels"];
    return levels[jackpot]["amountByBetStop"][1].Int();
  };
  const Json opened = Ask("machine/info", {{"machineId", "SharedToo"}})["data"];
  EXPECT_TRUE(opened["casinoProgressiveActive"].Bool());
  EXPECT_EQ(opened["moduleList"][1].Text(), "GMJ");
  EXPECT_EQ(holds("CasinoTriggered", "Shared"), 9000);
  for (const int outcome : {1, 2}) Spin("Shared", outcome, "");
  const Json& hit = heard[client]["ProgressiveJackpotHit"]["data"]["byTrigger"];
  EXPECT_TRUE(hit["GameTriggered"]["Own"]) << hit.Write();
  Ask("machine/info", {{"machineId", "SharedToo"}});
  EXPECT_EQ(holds("CasinoTriggered", "Shared"), 5000);
  EXPECT_EQ(holds("GameTriggered", "Own"), 2000);
}

// Of a new player's first ten spins one leads to a bonus more often than not, and later hardly any.
TEST_F(MachineTest, GreetsNobodyWithReelsThatWouldHaveWon) {
  int told = 0;
  for (const auto& [id, machine] : server.machines) {
    Ask("machine/info", {{"machineId", id}});
    for (const auto& [part, state] : answer["data"]["machineStates"].Members()) {
      const auto stops = state["data"]["SpinResult"]["ReelStops"].ListOf<int>();
      if (stops.empty()) continue;
      ++told;
      const auto window = machine.WindowAt(state["data"]["Location"]["Scene"].Text(), stops);
      EXPECT_TRUE(machine.WinsIn(window, machine.BetAt(0)).empty()) << id;
    }
  }
  EXPECT_GT(told, 50);
}

TEST_F(MachineTest, WelcomesNewPlayersWithABonus) {
  const auto playTen = [&] {
    for (int spin = 0; spin < 10; ++spin) {
      Json next;
      bool isBonus = false;
      do {
        next = Ask("machine/spin", {{"machineId", "IvrKss_5R"}, {"BetInformation", {{"ServerBetStopIndex", 1}}}});
        isBonus |= next["data"]["spinResult"]["NextLocation"]["Game"].Text() != "Base";
      } while (!Me()["machines"]["seats"]["IvrKss_5R"]["steps"].Items().empty());
      if (isBonus) return 1;
    }
    return 0;
  };
  int welcomed = 0, later = 0;
  for (int i = 0; i < 24; ++i) {
    SignIn(std::to_string(i));
    welcomed += playTen();
    Me()["machines"]["firstSpins"] = 0;
    later += playTen();
  }
  EXPECT_GT(welcomed, 8);
  EXPECT_LT(welcomed, 22) << "some are out of luck";
  EXPECT_LT(later, 7);
}

// Whoever sees the same win again and again no longer believes in his luck.
TEST_P(GameMathTest, SpinsLookDifferentEachTime) {
  const Machine& machine = server.machines.at(GetParam());
  std::set<std::string> pictures;
  for (int spin = 0; spin < 200; ++spin) {
    Json kept;
    Seat seat(machine, kept, 0);
    seat.Begin(machine.DrawOutcome(server.random, 1), 1);
    seat.Spin(server.random);
    pictures.insert(seat.LastSpin()["SpinResult"].Write());
  }
  EXPECT_GT(pictures.size(), 185);
}

// Presents, scratch cards and the coins of the moon are something else each time, and pay what they show. The same luck
// repeats them.
TEST_F(MachineTest, NobodyKnowsWhatLiesHidden) {
  const auto open = [&](const char* id, const char* outcome, const char* parameters, int luck) {
    Engine::Random random(static_cast<std::uint64_t>(luck));
    const Machine& machine = server.machines.at(id);
    Json kept;
    Seat seat(machine, kept, 0);
    seat.Begin(machine.Outcome(outcome), 1);
    std::int64_t won = 0;
    do won += seat.Spin(random).win;
    while (seat.IsInFeature());
    return std::pair(seat.LastSpin()["SpinResult"][parameters], won);
  };
  const auto hidden = [](const Json& bonus) { return bonus["Rounds"]["0"]["AvailablePicks"].ListOf<int>(); };
  std::set<std::vector<int>> presents, cards;
  std::set<std::int64_t> coins;
  for (int luck = 0; luck < 20; ++luck) {
    const auto [bonus, won] = open("IvrKss_5R", "pick", "PickBonus", luck);
    const std::vector<int> present = hidden(bonus);
    EXPECT_EQ(won, present.at(0) + present.at(1) + present.at(2));
    EXPECT_EQ(hidden(open("IvrKss_5R", "pick", "PickBonus", luck).first), present);
    presents.insert(present);
    const Json prize = open("WynDrll_5R", "scratch card with pigs", "PickBonusParameters", luck).first;
    const std::vector<int> card = hidden(prize);
    EXPECT_EQ(std::ranges::count(card, card.back()), 2) << "two alike win";
    EXPECT_EQ(prize["TotalPickBonusWin"].Long(), prize["PrizeAmounts"][card.back()].Long())
        << "whatever the spin has won";
    cards.insert(card);
    coins.insert(open("NkrLuneMFG_5R", "bonus", "BonusChoiceParameters", luck).first["TotalBonusChoiceWin"].Long());
  }
  EXPECT_GT(presents.size(), 15);
  EXPECT_GT(cards.size(), 3);
  EXPECT_GT(coins.size(), 3);
}

// Otherwise whoever follows the post's advice, or knows which of the parcels is the best one, gains with every bet.
TEST_F(MachineTest, NobodyKnowsWhenToTakeAParcel) {
  const Machine& post = server.machines.at("DOV_GiftBox");
  // From how many bets on he takes the first offers. The last way is what the game advises.
  const std::vector<std::vector<int>> ways = {{}, {99}, {99, 99}, {99, 99, 99}, {15, 13, 11}};
  for (const std::vector<int>& takesFrom : ways) {
    double weights = 0, bets = 0;
    for (const Json& outcome : post["outcomes"].Items()) {
      if (!outcome["feature"]) continue;
      Json kept;
      Seat seat(post, kept, 0);
      seat.Begin(outcome, 1);
      seat.Spin(server.random);
      std::int64_t won = 0;
      for (size_t offer = 0; seat.IsInFeature(); ++offer) {
        const Json& offers = seat.LastSpin()["SpinResult"]["GiftBoxParameters"]["OfferHistory"];
        const bool takes = offer >= takesFrom.size() || offers.Items().back().Int() >= takesFrom[offer];
        won += seat.Spin(server.random, takes ? "TakeOffer" : "TryAgain").win;
      }
      weights += outcome["weight"].Double();
      bets += outcome["weight"].Double() * static_cast<double>(won) / static_cast<double>(post.BetAt(1).total);
    }
    EXPECT_LT(bets / weights, 16) << testing::PrintToString(takesFrom);
  }
}

// Whoever has backed the loser of a pillow war gets his bet back at least.
TEST_F(MachineTest, NobodyBacksASectionForNothing) {
  const Machine& beds = server.machines.at("UmbrvXlo");
  for (int war = 0; war < 10; ++war) {
    Json kept;
    Seat seat(beds, kept, 0);
    seat.Begin(beds.Outcome("versus"), 1);
    std::int64_t won = 0;
    do won = seat.Spin(server.random, war % 2 ? "1" : "0").win;
    while (seat.IsInFeature());
    EXPECT_GE(won, beds.BetAt(1).total);
    EXPECT_EQ(seat.LastSpin()["SpinResult"]["VSFeatureParameters"]["TotalBonusWin"].Long(), won);
  }
}

TEST_F(MachineExampleTest, DoesWhatItSays) {
  std::string played;
  for (std::string next; next != "Base";) {
    const Json spin = Spin("Example", 0, "TryAgain");
    const Json& games = spin["SpinResult"]["FreeGamesParameters"];
    played += fmt::format("{} {}", spin["Location"]["Game"].Text(), spin["SpinResult"]["Winnings"]["Total"].Long());
    if (games) played += fmt::format(" ({} of {})", games["FreeGamesUsed"].Int(), games["FreeGamesAwarded"].Int());
    next = spin["NextLocation"]["Game"].Text();
    played += ", ";
  }
  EXPECT_EQ(played,
            "Base 0 (0 of 3), FreeGames 2400 (1 of 3), FreeGames 0 (2 of 4), FreeGames 0 (3 of 4), "
            "FreeGames 0 (4 of 4), GiftBoxes 0, GiftBoxes 5000, ");
}

// Two wilds and their neighbours make two ways for each of two symbols.
TEST_F(MachineExampleTest, PaysForWaysAndKeepsWhatItSaves) {
  const Json result = Spin("Ways", 0, "")["SpinResult"];
  EXPECT_EQ(result["Winnings"]["WaysWins"]["0"]["Locations"].Items().size(), 5);
  EXPECT_EQ(result["Winnings"]["Total"].Long(), 3 * 40 * (2 * 15 + 2 * 5));
  const Json& saved = Ask("machine/info", {{"machineId", "Ways"}})["data"]["savedStates"]["1"];
  EXPECT_EQ(saved["Collected"], result["Winnings"]["Total"]);
}

TEST_F(MachineExampleTest, NullTakesAwayWhatTheExtendedTableHas) {
  EXPECT_EQ(Spin("Narrow", 0, "")["SpinResult"]["ReelStops"].Items().size(), 4);
  const Json rules = PaytableOf(server.machines.at("Narrow"))["components"][0]["Games.Shared.GameRulesPaytable"];
  EXPECT_EQ(rules["pays"][0], (Json{{"symbol", "M1"}, {"linePays", std::vector{20, 100}}}))
      << "and none for five alike";
}

TEST_F(MachineExampleTest, SaysWhichLineOrStopIsOfAnotherMachine) {
  EXPECT_FALSE(Spin("Low", 0, ""));
  EXPECT_EQ(TakeLog(), "machine/spin cannot be answered: line 3 of Low leaves the window on reel 0\n");
  EXPECT_FALSE(Spin("Stops", 0, ""));
  EXPECT_EQ(TakeLog(), "machine/spin cannot be answered: Stops stops reel 4, which it does not have\n");
}

TEST_F(MachineExampleTest, PutsSymbolsAnywhereOnSingleCells) {
  const Json window = Spin("Cells", 0, "")["SpinResult"]["SymbolWindow"];
  int wilds = 0;
  for (const auto& [column, cells] : window.Members()) {
    for (const Json& symbol : cells.Items()) wilds += symbol.Text() == "W2";
  }
  EXPECT_EQ(wilds, 4) << answer.Write();
  EXPECT_FALSE(Spin("Cells", 1, ""));
  EXPECT_EQ(TakeLog(), "machine/spin cannot be answered: Cells puts more than 15 symbols on its reels\n");
}

// Each would be taken for something else, which never comes.
TEST_F(MachineExampleTest, NamesSlipsAsSoonAsItIsRead) {
  const std::pair<const char*, const char*> outcomes[] = {
      {R"("then": [{"stops": {"SC": 3, "pay": [1, 2]}}])", R"(Slip, win: "pay" means nothing among the "stops")"},
      {R"("wieght": 10)", R"(Slip, win: "wieght" means nothing)"},
      {R"("answers": {"1": {"payss": 3}})", R"(Slip, win: "payss" means nothing)"},
      {R"("then": [{"feature": "PickBonsu"}])",
       "Slip, win: no feature PickBonsu; there are FreeGames, PickBonus, WheelBonus"},
      {R"("feature": "PickScreen")", ""}};
  for (const auto& [outcome, fault] : outcomes) {
    Platform::WriteFile(path / "machines/Slip.json",
                        fmt::format(R"({{"outcomes": [{{"name": "win", {}}}]}})", outcome));
    std::string told;
    try {
      Machine(path / "machines/Slip.json").Info();
    } catch (const std::exception& slip) {
      told = slip.what();
    }
    EXPECT_EQ(told, fault);
  }
}

// Its table is written on while somebody plays there.
TEST_F(MachineExampleTest, BeginsAnewWhenItHasOtherBets) {
  const Machine before(path / "machines/IvrKss_5R.json");
  Json kept, table = Json::Read(path / "machines/IvrKss_5R.json");
  Seat(before, kept, 0).Begin(before.Outcome("loss"), 5);
  table["machineInfo"]["BetStops"].Items().resize(3);
  Platform::WriteFile(path / "machines/Fewer.json", table.Write());
  EXPECT_EQ(Seat(Machine(path / "machines/Fewer.json"), kept, 0).Describe()["machineInfo"]["DefaultBetStop"].Int(), 1);
}

// Who wins in the hotel stays for eight spins and pays twice. At another bet nobody knows him.
TEST_F(MachineTest, MultipliesWinsForSomeSpins) {
  Json kept;
  const Machine& hotel = server.machines.at("ZnKra_5R");
  Seat seat(hotel, kept, 0);
  std::string course;
  for (const auto& [outcome, bet] :
       {std::pair("guests", 1), {"guests", 1}, {"loss", 1}, {"guests", 2}, {"guests", 1}}) {
    seat.Begin(hotel.Outcome(outcome), bet);
    course += fmt::format("{} ", seat.Spin(server.random).win / hotel.BetAt(bet).perLine);
    for (const Json& state : seat.LastSpin()["SpinEffects"]["SavedStates"].Items()) {
      if (state["SymbolName"].Text() != "M2") continue;
      course += state["SpinsWon"] ? "stays, " : fmt::format("{} left, ", state["SpinsRemaining"].Int());
    }
  }
  EXPECT_EQ(course, "19 stays, 38 stays, 0 7 left, 19 stays, 38 stays, ");
}

// What is in the jar belongs to the player, at whatever bet he has won it. He has it as soon as the jar is full.
TEST_F(MachineTest, BreaksAFullJar) {
  const Machine& machine = server.machines.at("IvrKss_5R");
  Json kept;
  Seat seat(machine, kept, 0);
  std::int64_t worth = 0;
  for (int jar = 0; jar < 3; ++jar) {
    for (int spin = 0;; ++spin) {
      ASSERT_LT(spin, 500);
      const int bet = spin % 3;
      const Json& due = seat.Due(bet);
      const Json& outcome = due ? due : machine.DrawOutcome(server.random, bet);
      const bool isFull = seat.LastSpin()["SpinResult"]["Jar"]["IsFull"].Bool();
      ASSERT_EQ(outcome["name"].Text() == "the jar breaks", isFull);
      seat.Begin(outcome, bet);
      std::int64_t won = 0;
      do won = seat.Spin(server.random).win;
      while (seat.IsInFeature());
      const Json& told = seat.LastSpin()["SpinResult"]["Jar"];
      if (isFull) {
        EXPECT_EQ(won, worth);
        EXPECT_EQ(told["Pays"].Long(), worth);
        EXPECT_EQ(told["Coins"].Int(), 0);
        break;
      }
      worth = told["Worth"].Long();
    }
  }
}

// Chance alone would let some spin forty times for nothing. Nobody can raise his bet for the win that ends it.
TEST_F(MachineTest, ALongWaitEndsWithAWin) {
  const Machine& machine = server.machines.at("JorvaneProg");
  Json kept;
  Seat seat(machine, kept, 0);
  for (int dull = 0; !seat.Due(1);) {
    ASSERT_LT(dull, 25);
    seat.Begin(machine.Outcome("loss"), 1);
    dull = seat.Spin(server.random).isDull ? dull + 1 : 0;  // there may be a reel to wait for
  }
  EXPECT_FALSE(seat.Due(2));
  seat.Begin(seat.Due(1), 1);
  EXPECT_GE(seat.Spin(server.random).win, machine.BetAt(1).total);
  EXPECT_FALSE(seat.Due(1));
}

// Small bets know fewer outcomes: none that has to do with a jackpot they can't win.
TEST_F(MachineTest, DrawsAtEachBet) {
  for (const auto& [id, machine] : server.machines) {
    for (int bet = 0; bet < 4; ++bet) EXPECT_NO_THROW(machine.DrawOutcome(server.random, bet)) << id << " " << bet;
  }
}

// Else whoever fills the soup pot with the smallest bets plays for the highest jackpots with a single great one.
TEST_F(MachineTest, CoinsOfSmallBetsWinSmallJackpots) {
  const Machine& machine = server.machines.at("OshiVeth");
  const auto winWith = [&](int bet, int lastBet) {
    Json kept;
    Seat seat(machine, kept, 0);
    const Json jackpots = seat.Jackpots();
    int spins = 0;
    for (; !seat.Due(bet) && spins < 9; ++spins) {
      seat.Begin(machine.Outcome("loss with two chips"), bet);
      seat.Spin(server.random);
    }
    EXPECT_EQ(spins, 3) << "it begins with twenty coins";
    seat.Begin(seat.Due(lastBet), lastBet);
    seat.Spin(server.random);
    const Json seen = seat.LastSpin()["SpinResult"]["PickThree"]["Jackpots"];
    EXPECT_EQ(seen["Mega"], jackpots["Mega"][bet]);
    const Json hit = seat.Spin(server.random).jackpotHits["GameTriggered"];
    EXPECT_EQ(hit.Members().front().second["amount"], seen[hit.Members().front().first]);
  };
  winWith(0, 5);
  winWith(5, 0);
}

// Also for those that land while five hang there already.
TEST_F(MachineTest, PaysForEachLifebuoy) {
  const Machine& machine = server.machines.at("SkelliMore");
  Json kept;
  Seat seat(machine, kept, 0);
  std::int64_t lifebuoys = 1;  // hangs there from the beginning, and the game knows
  EXPECT_EQ(seat.Describe()["machineInfo"]["Pot"], (Json{{"Coins", 1}, {"Worth", 3 * machine.BetAt(1).total / 10}}));
  while (lifebuoys < 8) {
    seat.Begin(machine.Outcome("loss"), 1);
    seat.Spin(server.random);
    for (const char* reel : {"1", "2", "3"}) {
      lifebuoys += std::ranges::count(seat.LastSpin()["SpinResult"]["SymbolWindow"][reel].Items(), Json("WD"));
    }
  }
  const Json& tally = seat.LastSpin()["SpinResult"]["Tally"];
  EXPECT_EQ(tally["Coins"].Int(), 5);
  EXPECT_EQ(10 * tally["Worth"].Long(), 3 * lifebuoys * machine.BetAt(1).total);
}

// What the cards bring that come with the spins, once a player has them all. Later they take higher bets.
static double ShareBackFromCards(const Machine& machine) {
  const Json table = Json::Read("practice/server/data/play/cards.json");
  double weights = 0, coins = 0;
  for (const Json& cardSet : table["albums"][0]["cardSets"].Items()) {
    for (const Json& card : cardSet["cards"].Items()) {
      const int rarity = card["rarity"].Int() - 1;
      weights += table["weights"][rarity].Double();
      coins += table["weights"][rarity].Double() * table["coinsForDuplicate"][rarity].Double();
    }
  }
  const double cards = table["packs"][table["packForSpins"].Members().front().first]["cards"].Double();
  const double bet = static_cast<double>(machine.BetAt(machine.HighestBetStop(1)).total);
  return cards * coins / weights / (table["betsForPack"].Double() * bet);
}

// What a bet brings back on average: from the reels, and from what players get for playing. Experience may count
// double. Players neither run out of coins at once, nor grow rich by watching, nor fall asleep.
TEST_P(GameMathTest, CoinsAreWorthSomething) {
  const Machine& machine = server.machines.at(GetParam());
  const double besides = 2 * Json::Read("practice/server/data/play/levels.json")["shareBack"].Double() +
                         Json::Read("practice/server/data/offers/spinToWin.json")["shareBack"].Double() +
                         ShareBackFromCards(machine);
  const Temper temper = Temper::Of(machine, 500);
  std::string shares = "In 100 spins, and each brings back so many whole bets:\n";
  for (const Temper::Share& share : temper.shares) {
    if (share.often > 0) shares += fmt::format("{:7.2f}{:9.2f}  {}\n", 100 * share.often, share.BetsEach(), share.name);
  }
  const double doubt = 2 * temper.error;  // so few spins tell only roughly
  EXPECT_LT(temper.paidBack - doubt + besides, 1) << "every bet is a gain: some outcomes weigh too much\n" << shares;
  EXPECT_GT(temper.paidBack + doubt, 0.8) << "nobody's coins last: let more lead to something good\n" << shares;
  EXPECT_LE(temper.dullest, 25) << "spins in a row in which nothing happens";
}

// Their files are content, and know nothing of a change of the machine.
TEST(PaytableTest, RulesSayWhatIsPaid) {
  for (const std::string& game : GameNames()) {
    const Json paytable = PaytableOf(Machine("practice/server/data/machines/" + game + ".json"));
    const bool isThere = std::filesystem::exists(PaytableFile(game));
    EXPECT_EQ(isThere ? Json::Read(PaytableFile(game)).Write() : "", paytable.Write())
        << game << ": ./play --paytables writes it";
  }
}

// However seldom. The rules and the meters beside the reels promise it.
TEST_P(GameMathTest, EveryJackpotCanBeWon) {
  const Machine& machine = server.machines.at(GetParam());
  if (machine["jackpots"].Members().empty()) GTEST_SKIP() << "it has none";
  std::string ways = machine["held"]["worth"].Write() + machine["held"]["wheel"].Write();
  for (const auto& [part, feature] : machine["features"].Members()) {
    for (const auto& [word, rule] : feature.Members()) {
      if (std::islower(static_cast<unsigned char>(word[0]))) ways += rule.Write();
    }
  }
  for (const Json& outcome : machine["outcomes"].Items()) {
    if (!outcome["isDue"] && outcome["weight"].Double() == 0) continue;
    ways += outcome.Write();
    if (!outcome["lands"]) continue;
    Json kept;  // orbs may fill the grid
    Seat seat(machine, kept, 0);
    seat.Begin(outcome, 1);
    do ways += seat.Spin(server.random).jackpotHits.Write();
    while (seat.IsInFeature());
  }
  for (const auto& [jackpot, amounts] : machine["jackpots"].Members()) {
    EXPECT_NE(ways.find('"' + jackpot + '"'), std::string::npos) << jackpot;
  }
}
INSTANTIATE_TEST_SUITE_P(Games, GameMathTest, testing::ValuesIn(GameNames()),
                         [](const auto& game) { return game.param; });

}  // namespace Practice
