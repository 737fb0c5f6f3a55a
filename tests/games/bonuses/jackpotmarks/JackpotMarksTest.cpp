/*
 * Feeds JSON replies to readers, controllers and placements of jackpot marks and compares what
 * they make of them. The readers are tested alone first; then a spin is started, the reply is
 * forwarded, the controller is told that all data is there, and the reels are stopped, in that
 * order. Places are set at coordinates that equal their reel and row, so a mark's position in the
 * world names its cell. The last tests ask the placements directly, or let a grid of single cells
 * act as whole columns.
 */
#include "FromJson.h"
#include "TestCabinet.h"
#include "base/commands/play/Machines.h"
#include "games/bonuses/jackpotmarks/extension/GrommundIndividualReelAdapter.h"
#include "games/bonuses/jackpotmarks/extension/GrommundModule.h"
#include "games/bonuses/jackpotmarks/legacy/LegacyGrommundJackpotSceneController.h"
#include "games/core/reels/SpinningReels.h"

namespace Games::Shared {
namespace {

using Integration::CabinetInterface::ICabinetManager;
using Integration::CabinetInterface::TestCabinet;

// Gives for example "110:2 won": the presence digits run together, then the level, or "-" if there
// is none, then the win. A missing presence and an empty one look the same here.
std::string Write(const JackpotMarkData& data) {
  std::string text;
  if (data.ReelPositionInfo()) {
    for (const int mark : *data.ReelPositionInfo()) text += std::to_string(mark);
  }
  return text + ":" + data.Level().value_or("-") + (data.Win() ? " won" : "");
}

// A reader that notes in a diary what it tells.
template <class Reader>
class ReaderTest : public WorldTest {
 protected:
  ReaderTest() {
    reader.GrommundDataReceivedEvent.Add({&reader, [this] { ++told; }});
  }
  std::string Read(const std::string& spin) {
    // The count starts afresh with each reply, but the reader does not, so a line of reads also
    // shows what a reply leaves standing from the one before.
    told = 0;
    reader.ForwardData(FromJson(spin));
    return Write(reader) + (told ? " told" : "");
  }

  Reader& reader = stage.Add<Reader>();
  int told = 0;
};

using ExtensionReaderTest = ReaderTest<GrommundDataForwarder>;
using LegacyReaderTest = ReaderTest<LegacyGrommundJackpotDataForwarder>;

// Four reels in whose windows an A, a B and a C stand below each other, unless they stop elsewhere.
class JackpotMarksTest : public SpinningReels {
 protected:
  JackpotMarksTest() { ICabinetManager::Use<TestCabinet>(); }

  template <class Mark>
  Mark& AddMark(int level) {
    // Seen cuts the first four letters off the name to get the level, so the name must keep this
    // form. The mark starts inactive and counts as unseen until something switches it on.
    Mark& mark = marks.AddChild("Mark" + std::to_string(level), false).template Add<Mark>();
    mark.SetLevel(level);
    mark.Owner().template Add<SpriteRenderer>();
    mark.Owner().template Add<SpriteDimEffect>();
    return mark;
  }
  std::vector<Ref<SceneObject>> PlacesOn(int reel, int first, int last) {
    std::vector<Ref<SceneObject>> places;
    // Both ends are included, and first may be -1 for a place above the window.
    for (int row = first; row <= last; ++row) {
      SceneObject& place = stage.AddChild("Place");
      place.localPosition = {reel, row, 0};
      places.emplace_back(&place);
    }
    return places;
  }
  // "0:1,2 3:3,0 dim": which mark lies where, by reel and row.
  std::string Seen() const {
    // Marks come in the order in which they were added, not by reel. The position is the one in
    // the world, and rounding takes away small errors; red below 1 counts as dim.
    std::string seen;
    for (const auto& mark : marks.Children()) {
      if (!mark->Active()) continue;
      const glm::vec3 place = mark->WorldPosition();
      seen += (seen.empty() ? "" : " ") + mark->name.substr(4) + ":" + std::to_string(std::lround(place.x)) + "," +
              std::to_string(std::lround(place.y));
      if (mark->Get<SpriteRenderer>()->color.r < 1) seen += " dim";
    }
    return seen;
  }

  SceneObject& marks = stage.AddChild("Marks");
};

class LegacyJackpotMarksTest : public JackpotMarksTest {
 protected:
  LegacyJackpotMarksTest() {
    manager.reelContainer = &reels;
    // The second group matters when a window has no B, as with D E F after stop 3, where E is
    // taken.
    manager.groupedSymbolPriorityList = {{{"B"}}, {{"E", "GH"}}};
    // Five places for rows -1 to 3, so index 0 is the row above the window and the visible rows
    // begin at index 1.
    for (int reel = 0; reel < 4; ++reel) manager.reelStopPositions.push_back({PlacesOn(reel, -1, 3)});
    controller.legacyGrommundJackpotManager = &manager;
    controller.dataForwarder = &data;
    controller.availabilityMonitor = &availability;
    // The first mark is the one that does not depend on the level. The second belongs to level 3,
    // the level that Forward sends.
    controller.overlays = {&AddMark<LegacyGrommundJackpotOverlay>(0), &AddMark<LegacyGrommundJackpotOverlay>(3)};
    Begin();
  }
  std::string SpinTo(const std::string& presence, const std::vector<int>& stops = {0, 0, 0, 0}) {
    StartSpin();
    Forward(presence, ServerCommands::GetSpinResult);
    reels.SetReelStops(stops);
    WaitForAll();
    Frames(1);
    return Seen();
  }
  void Forward(const std::string& presence, const std::string& command) {
    // The reader has to hold the reply before the controller hears that all data has been
    // forwarded, as the controller takes its marks from the reader. The presence is put in as JSON
    // text, and the three closing braces end GMJ, Modules and the reply.
    data.ForwardData(FromJson(R"({"Modules":{"GMJ":{"Level":"Level3","Presence":)" + presence + "}}}"));
    controller.AllDataForwarded(command);
  }

  LegacyGrommundJackpotManager& manager = stage.Add<LegacyGrommundJackpotManager>();
  LegacyGrommundJackpotDataForwarder& data = stage.Add<LegacyGrommundJackpotDataForwarder>();
  JackpotAvailability& availability = stage.AddChild("Availability", false).Add<JackpotAvailability>();
  LegacyGrommundJackpotOverlayController& controller = parts.Add<LegacyGrommundJackpotOverlayController>();
};

class ExtensionMarksTest : public JackpotMarksTest {
 protected:
  ExtensionMarksTest() {
    auto& game = stage.Add<GrommundDynamicExtensionBlueprint>();
    game.SetReelContainer(&reels);
    game.OverlayPlacementMethods = {GrommundOverlayPlacementMethods::Standard};
    game.LastEligibleIndexOverride = 3;
    // There is one place per reel, so marks in these tests can lie in row 0 and nowhere else.
    for (int reel = 0; reel < 4; ++reel) game.OverlayPositions.push_back({PlacesOn(reel, 0, 0)});
    // The blueprint is complete before the placement and then the controller are initialized with
    // it, and Begin follows when all are wired.
    places.Initialize(game);
    controller.dataForwarder = &data;
    controller.triggerSymbol = &AddMark<GrommundOverlay>(0);
    controller.progressiveOverlays = {&AddMark<GrommundOverlay>(1)};
    controller.overlayPlacers = {&places};
    controller.Initialize(game);
    Begin();
  }
  // Takes the whole Modules object, so that a test can also send a reply without GMJ.
  std::string SpinWith(const std::string& modules) {
    StartSpin();
    data.ForwardData(FromJson(R"({"Modules":)" + modules + "}"));
    controller.AllDataForwarded(ServerCommands::GetSpinResult);
    reels.SetReelStops({0, 0, 0, 0});
    WaitForAll();
    Frames(1);
    return Seen();
  }

  GrommundDataForwarder& data = stage.Add<GrommundDataForwarder>();
  GrommundStandardReelPlacement& places = stage.Add<GrommundStandardReelPlacement>();
  GrommundOverlayController& controller = parts.Add<GrommundOverlayController>();
};

// Two columns of three cells, each of which is a reel of its own.
class MarksOnCellsTest : public JackpotMarksTest {
 protected:
  MarksOnCellsTest() {
    SceneObject& object = stage.AddChild("Grid", false);
    grid = &object.Add<IndividualReelContainer>();
    grid->columnCount = 2;
    grid->symbolPool = &pool;
    for (int cell = 0; cell < 6; ++cell) grid->reels.push_back(&AddReel(cell));
    object.SetActive(true);
    Frames(1);
    // Cell n stops at n. Cells 0 to 2 form the first column and 3 to 5 the second, counted
    // downwards.
    grid->Initialize(1, SymbolNames(6, strip), {}, {0, 1, 2, 3, 4, 5});  // A D over B E over C F
  }

  Ref<IndividualReelContainer> grid;
};

}  // namespace

TEST_F(ExtensionReaderTest, BelievesTheServer) {
  EXPECT_EQ(Read(R"({"Modules":{"GMJ":{"Presence":[1,1,0],"Level":"Level2",
                     "Progressives":[{"Triggered":false},{"Triggered":true},{}]}}})"),
            "110:2 won told");
  EXPECT_EQ(reader.NumActiveLevels(), 3);
  // The level is a number here instead of text such as "Level2" and is not taken over, so "-"
  // stands for it. Without Progressives the earlier win stays.
  EXPECT_EQ(Read(R"({"Modules":{"GMJ":{"Presence":[0,3,0],"Level":3}}})"), "030:- won told") << "nobody said otherwise";
  EXPECT_EQ(Read(R"({"Modules":{"Other":{}}})"), "030:- won") << "it is about something else";
  // GMJ without Presence clears the presence, level and win, even though it names a level, and
  // listeners hear nothing of it.
  EXPECT_EQ(Read(R"({"Modules":{"GMJ":{"Level":"Level2","Progressives":[]}}})"), ":-");
  EXPECT_EQ(Read(R"({})"), ":-");
  // The number of levels can also come from the machine's info, without any spin: four entries
  // replace the three counted from Progressives.
  reader.ForwardData(FromJson(R"({"data":{"casinoModuleMachineInfo":{"Levels":{"a":1,"b":2,"c":3,"d":4}}}})")["data"]);
  EXPECT_EQ(reader.NumActiveLevels(), 4);
}

TEST_F(LegacyReaderTest, FindsNeighbours) {
  const auto marks = [&](const std::string& presence) {
    return Read(R"({"Modules":{"GMJ":{"Level":"7","Presence":)" + presence + "}}}");
  };
  // This reader gets no word on winning and derives it: two reels next to each other must both
  // have a 1.
  EXPECT_EQ(marks("[1,1,0]"), "110:7 won told");
  EXPECT_EQ(marks("[0,1,1]"), "011:7 won told");
  EXPECT_EQ(marks("[1,0,1]"), "101:7 told");
  EXPECT_EQ(marks("[2,1,3]"), "213:7 told") << "half stops and dim ones don't count";
  // Without Presence the last marks stay while the level is renewed, and "Level5" is cut to "5"
  // where "7" was taken as it is.
  EXPECT_EQ(Read(R"({"Modules":{"GMJ":{"Level":"Level5"}}})"), "213:5 told");
  // Here a reply without GMJ clears everything, unlike in the other reader, which keeps what it
  // had.
  EXPECT_EQ(Read(R"({"Modules":{}})"), ":-");
}

TEST_F(LegacyJackpotMarksTest, LiesOnTheBestSymbolUntilTheNextSpin) {
  EXPECT_EQ(SpinTo("[1,1,0,0]"), "0:0,1 3:1,1") << "the first one is always the same";
  // The marks are dealt from left to right: the first reel with a mark gets number 0, the next one
  // the mark of the level. B lies in row 1 of both.
  EXPECT_EQ(SpinTo("[0,3,0,1]", {0, 3, 0, 0}), "0:1,1 dim 3:3,1") << "D E F: there is no B";
  // No spin happens in between. The dim mark brightens where it lies, so the placement must
  // survive the update.
  availability.AvailabilityUpdatedEvent(true);
  EXPECT_EQ(Seen(), "0:1,1 3:3,1") << "the bet has been raised";
  EXPECT_EQ(SpinTo("[0,0,0,0]"), "");
  EXPECT_EQ(SpinTo("[0,0,1,0]", {0, 0, 4, 0}), "0:2,0") << "F and G are as good as E, where that comes first";
}

TEST_F(LegacyJackpotMarksTest, IsBackInSilenceWhenTheGameOpens) {
  // No reel has moved yet. The marks have to appear from the reply to the opening request alone,
  // without waiting for a reel to land.
  Forward("[1,1,0,0]", ServerCommands::GetMachineInfo);
  EXPECT_EQ(Seen(), "0:0,1 3:1,1");
  // A lone mark on reel 2 is number 0, as the test above shows, but on reel 3 it is the mark of
  // the level.
  EXPECT_EQ(SpinTo("[0,0,0,1]"), "3:3,1") << "on the last reel nothing can follow";
}

// A server may name other things and leave the marks out.
TEST_F(ExtensionMarksTest, LandOnlyWhenTheReplyHasThem) {
  const std::string won = R"({"GMJ":{"Level":"Level1","Presence":[1,1,0,0],"Progressives":[{"Triggered":true}]}})";
  EXPECT_EQ(SpinWith(won), "0:0,0 1:1,0");
  EXPECT_EQ(SpinWith(R"({"Other":{}})"), "");
  // The reader by itself would keep its win through a reply without GMJ, so the win has to be
  // taken back in the course of the spins. Otherwise the next spin would celebrate it again.
  EXPECT_FALSE(data.Win()) << "it has been celebrated";
  EXPECT_EQ(SpinWith(won), "0:0,0 1:1,0");
}

// Servers have one to five of them, and not all call the second one the same.
TEST_F(ExtensionMarksTest, SayTheNameThatTheServerHasForTheJackpot) {
  controller.progressiveOverlays.clear();
  // Counting up gives Mini 1, Minor 2, Major 3, Mighty 4 and Grand 5, the digits that markOf
  // returns.
  int number = 0;
  for (const auto* name : {"Mini", "Minor", "Major", "Mighty", "Grand"}) {
    controller.progressiveOverlays.emplace_back(&AddMark<GrommundOverlay>(++number))->jackpotName = name;
  }
  // The names arrive in a reply of their own before the spin and must be remembered until the
  // level is looked up.
  const auto markOf = [&](const std::string& levels, const std::string& level) {
    data.ForwardData(
        FromJson(R"({"data":{"lastSpin":{},"casinoModuleMachineInfo":{"Levels":)" + levels + "}}}")["data"]);
    const std::string seen =
        SpinWith(R"({"GMJ":{"Presence":[1,1,0,0],"Progressives":[{},{},{}],"Level":"Level)" + level + "\"}}");
    // In "0:0,0 3:1,0" the first entry is the trigger's mark, and the digit after the space is the
    // level of the second, here 3.
    return seen.substr(seen.find(' ') + 1, 1);
  };
  EXPECT_EQ(markOf(R"({"Level1":"Mini","Level2":"Major","Level3":"Grand"})", "2"), "3");
  EXPECT_EQ(markOf(R"({"Level1":"Mini","Level2":"Minor","Level3":"Grand"})", "2"), "2");
  // None of the three names is known, so the levels fall on the last three marks, 3, 4 and 5, and
  // level 2 gets 4.
  EXPECT_EQ(markOf(R"({"Level1":"Red","Level2":"Blue","Level3":"Gold"})", "2"), "4") << "the last ones of the list";
  // A single unknown name is enough to count from the end for level 2, even if its neighbours are
  // known.
  EXPECT_EQ(markOf(R"({"Level1":"Mini","Level2":"Blue","Level3":"Grand"})", "2"), "4") << "one of them is unknown";
  // A plain list counts like numbered keys: the second entry is level 2.
  EXPECT_EQ(markOf(R"(["Mini","Major","Grand"])", "2"), "3");
}

// Clips may let a mark grow, which is otherwise as large as its place.
TEST_F(ExtensionMarksTest, KeepTheirOwnSize) {
  SceneObject& place = stage.AddChild("Far");
  place.localScale = glm::vec3(2);
  controller.triggerSymbol->LieOn(&place, {0, 0});
  SceneObject& mark = controller.triggerSymbol->Owner();
  mark.SetActive(true);
  Frames(2);
  // The mark's own size of 1 times the place's 2. Two frames pass, so a factor applied anew in
  // each frame would show up as 4.
  EXPECT_EQ(mark.localScale.x, 2);
  // A clip writes the scale in this way. The new value is taken as the mark's own size, and 1.5
  // times 2 makes 3.
  mark.localScale = glm::vec3(1.5f);
  Frames(2);
  EXPECT_EQ(mark.localScale.x, 3);
}

// What the game lays on its symbols is left alone.
TEST_F(JackpotMarksTest, TakesNoTakenCell) {
  struct Place : GrommundGameSpecificOverlayPlacement {
    using GrommundGameSpecificOverlayPlacement::overlaySymbols;
  };
  auto& place = stage.AddChild("Own").Add<Place>();
  auto& window = stage.Add<SymbolWindowForwarder>();
  window.retreivalType = SymbolWindowForwarder::RetrievalType::Parsed;
  window.ForwardData(FromJson(R"({"SpinResult":{"SymbolWindow":{"0":["A","B","A"],"1":["A","B","C"]}}})"));
  auto& game = stage.Add<GrommundDynamicExtensionBlueprint>();
  game.SetReelContainer(&reels);
  game.SymbolWindowForwarder = &window;
  // Reel 0 shows A B A and reel 1 shows A B C, so C is on neither list and is a last resort.
  game.SymbolPriorities = {{{"A"}}, {{"B"}}};
  game.OverlayPositions = {{PlacesOn(0, 0, 2)}, {PlacesOn(1, 0, 2)}};
  game.OverlayPlacementMethods = {GrommundOverlayPlacementMethods::GameSpecific};
  place.Initialize(game);
  ASSERT_TRUE(place.Eligible());
  // Row -1 stands for no place at all, which no real row here can be mistaken for.
  const auto rowOn = [&](int reel) {
    const auto found = place.GetMountPointForOverlay(OverlayPlacement::Overlay, reel, {});
    return found ? std::lround(found->localPosition.y) : -1;
  };
  EXPECT_EQ(rowOn(0), 0);
  const auto take = [&](int reel, int row) {
    place.overlaySymbols.push_back(MakeCounted<IOverlaySymbolInfo>(reel, row, "Ember"));
  };
  take(0, 0);
  take(1, 0);
  // The second A, in row 2, goes before the B in row 1: rank counts more than height.
  EXPECT_EQ(rowOn(0), 2) << "there is one more A";
  EXPECT_EQ(rowOn(1), 1);
  take(1, 1);
  EXPECT_EQ(rowOn(1), 2) << "better than none";
  take(1, 2);
  // With all three cells taken there is no place, and the caller must be ready for null.
  EXPECT_EQ(rowOn(1), -1);
}

TEST_F(MarksOnCellsTest, LandAColumnWithItsLastCell) {
  SceneObject& object = stage.AddChild("Columns", false);
  auto& columns = object.Add<GrommundIndividualReelAdapter>();
  columns.reelContainerBaseImplementation = grid;
  columns.columnCount = 2;
  columns.rowCount = 3;
  object.SetActive(true);
  Frames(1);
  // The diary has to be open before the spin is prepared, or its first entries would be lost.
  KeepDiary(columns);
  columns.PrepareSpin();
  columns.Spin();
  Frames(1);
  columns.SetReelStops({1, 1, 1, 2, 2, 2});
  while (grid->State() != ReelState::Stopped) Frames(1);
  // Three cells land in each column, but a column is reported once, and the two starts are not
  // repeated per cell either.
  EXPECT_EQ(diary, "first all land0 land1 ");
  // Stop 2 puts C into all cells of the second column, where the last one showed F before the
  // spin.
  EXPECT_EQ(columns.Reel(1)->DisplayingSymbols()[2]->symbolName, "C");
}

// Which cell of a column it is follows from what the window shows, so that a mark is found again where it was.
TEST_F(MarksOnCellsTest, LieWhereTheWindowSays) {
  auto& window = stage.Add<SymbolWindowForwarder>();
  window.retreivalType = SymbolWindowForwarder::RetrievalType::Parsed;
  window.ForwardData(FromJson(R"({"SpinResult":{"SymbolWindow":{"0":["A","B","C"],"1":["D","E","F"]}}})"));
  auto& game = stage.Add<GrommundDynamicExtensionBlueprint>();
  game.SetReelContainer(grid);
  game.SymbolWindowForwarder = &window;
  game.OverlayPositions = {{PlacesOn(0, 0, 2)}, {PlacesOn(1, 0, 2)}};
  game.OverlayPlacementMethods = {GrommundOverlayPlacementMethods::MultipleReelsPerColumn};
  auto& cells = stage.AddChild("Cells").Add<GrommundIndividualReelPlacement>();
  cells.Initialize(game);
  for (const int column : {0, 1}) {
    const auto reel = cells.GetReelForColumn(column);
    ASSERT_TRUE(reel);
    // Asking again must give the same cell, since the reel and the place on it are looked up in
    // separate calls.
    EXPECT_EQ(reel, cells.GetReelForColumn(column));
    const auto place = cells.GetMountPointForOverlay(OverlayPlacement::Overlay, column, reel);
    ASSERT_TRUE(place);
    // Place and reel must name the same cell: row 2 of column 1 is cell 1 * 3 + 2 = 5.
    EXPECT_EQ(column * 3 + std::lround(place->localPosition.y), reel->ReelIndex());
    EXPECT_FALSE(cells.GetMountPointForOverlay(OverlayPlacement::HalfStop, column, reel));
  }
  EXPECT_EQ(cells.SimpleStringHash(""), 23);
  // 778 is 23 * 31 + 65, where 65 is the code of A. Fixed numbers are checked because a mark is
  // found again only if the hash stays the same from run to run, which std::hash does not promise.
  EXPECT_EQ(cells.SimpleStringHash("A"), 778);
}

}  // namespace Games::Shared
