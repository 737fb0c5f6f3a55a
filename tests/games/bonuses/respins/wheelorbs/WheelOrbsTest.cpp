/*
 * Sends server replies, angles and slams to the orbs of a hold-and-respin bonus, and checks what
 * they are worth, their music, their wheel and how their cells stop. One forwarder parses a reply
 * and fills the symbol list of another, which the music reads too, so a test can send JSON or
 * write that list itself. The cells are driven as a grid: initialize, prepare, spin, give the
 * stops, then run frames until it stands.
 */
#include "FromJson.h"
#include "TestSounds.h"
#include "games/bonuses/respins/wheelorbs/SkdMusicController.h"
#include "games/bonuses/respins/wheelorbs/SkdReels.h"
#include "games/bonuses/respins/wheelorbs/SkdWheelController.h"
#include "games/core/reels/SpinningReels.h"
#include "games/core/steps/StepTest.h"

namespace Games::Shared {

// What an orb is worth stands in one place or another.
TEST(WheelOrbsTest, ReadWhatTheyHold) {
  // A credit counts times its multiplier, 50 * 3 = 150, and once if there is none. The total of a
  // progressive goes before a plain Value, 7000 and not 999. Level -1 means no jackpot, since
  // index 0 is a real one.
  const struct {
    const char* symbol;
    std::int64_t value;
    int level;
    bool hasWheel;
  } cases[] = {
      {R"({"Value": 50})", 50, -1, false},
      {R"({"Value": 0, "OrbProperties": {"Credit": {"Value": 50}, "Multiplier": {"Value": 3}}})", 150, -1, false},
      {R"({"Value": 0, "OrbProperties": {"Credit": {"Value": 50}}})", 50, -1, false},
      {R"({"Value": 999, "OrbProperties": {"Progressive": {"Index": 2, "Total": 7000}}})", 7000, 2, false},
      {R"({"Value": 0, "OrbProperties": {"Spin": {"Value": 1}}})", 0, -1, true},
      {R"({})", 0, -1, false},
  };
  for (const auto& each : cases) {
    const SkdSymbolData symbol(FromJson(each.symbol));
    EXPECT_EQ(symbol.Value, each.value) << each.symbol;
    EXPECT_EQ(symbol.ProgressiveLevel(), each.level) << each.symbol;
    EXPECT_EQ(symbol.HasWheel, each.hasWheel) << each.symbol;
  }
}

class WheelOrbDataTest : public WorldTest {
 protected:
  WheelOrbDataTest() { data.symbolDataForwarder = &symbols; }

  SkdSymbolDataForwarder& symbols = stage.Add<SkdSymbolDataForwarder>();
  SkdDataForwarder& data = stage.Add<SkdDataForwarder>();
};

// Only a full grid pays more than its cells, and the top jackpot is celebrated as that of the grid.
TEST_F(WheelOrbDataTest, TellWhatAFullGridPays) {
  const char* const reply = R"({"spinResult": {"Location": {"Game": "Base.HoldAndRespin"}, "SpinResult": {
      "Winnings": {"WheelWins": [{"WedgeStop": 5}]},
      "HoldAndRespinParameters": {"TotalHoldAndRespinWin": 1000, "Symbols": [
          {"Position": 0, "Locked": true, "Value": 300},
          {"Position": 1, "Locked": true, "OrbProperties": {"Progressive": {"Index": 0, "Total": 500}}}]}}}})";
  data.ForwardData(FromJson(reply));
  // The cells hold 300 and 500 of 1000, which leaves 200 for the full grid. The two amounts change
  // places: 500 is shown as the win of the grid and 200 stays on the orb, so the sum is still 300
  // + 200 + 500 = 1000.
  EXPECT_EQ(data.BlackoutProgressiveWin, 500);
  EXPECT_EQ(data.SymbolAt(1)->Value, 200);
  EXPECT_EQ(data.WinningWedgeIndices, std::vector{5});

  // The first true in the text is the lock of cell 0. With that cell open the same amounts pay
  // nothing for a full grid.
  std::string open = reply;
  open.replace(open.find("true"), 4, "false");
  data.ForwardData(FromJson(open));
  EXPECT_EQ(data.BlackoutProgressiveWin, 0);
}

TEST_F(WheelOrbDataTest, RememberWhichHaveLedHere) {
  data.ForwardData(FromJson(R"({"spinResult": {"Location": {"Game": "Base"}, "SpinResult": {
      "Winnings": {"OrbWins": [{}, {"Locations": [[0, 1]]}]},
      "HoldAndRespinParameters": {"Symbols": [{"Position": 0}, {"Position": 1, "Locked": true}]}}}})"));
  // Reel 0, row 1 of the second win is cell 1. The first win names no location and must not be
  // taken for cell 0.
  EXPECT_TRUE(data.SymbolAt(1)->LockedThisSpin);
  EXPECT_FALSE(data.SymbolAt(0)->LockedThisSpin) << "one without a place is nowhere";
  data.ForwardData(FromJson(R"({"spinResult": {"Location": {"Game": "Base.HoldAndRespin"}, "SpinResult": {
      "SpinningReelInfos": [{"ReelIndex": 0, "ReelStripIndex": 3}, {"ReelIndex": 70, "ReelStripIndex": 3}],
      "HoldAndRespinParameters": {"Symbols": [{"Position": 0, "Locked": true}, {"Position": 1, "Locked": true}]}}}})"));
  // Both are locked by now, but only cell 1 was part of the win in the base game, so that has to
  // outlast the second reply. Reel 70 has no cell among the two and is passed over.
  EXPECT_FALSE(data.SymbolAt(0)->IsTriggeringSymbol);
  EXPECT_TRUE(data.SymbolAt(1)->IsTriggeringSymbol);
  EXPECT_EQ(data.SymbolAt(0)->ReelStripIndex(), 3);
  EXPECT_TRUE(data.IsHoldAndRespin);
}

// As full as the grid is, one step up at a time.
TEST_F(WheelOrbDataTest, HaveMusicThatGrowsWithThem) {
  auto& music = stage.Add<SkdMusicController>();
  music.dataForwarder = &data;
  const auto resumeWith = [&](int open) {
    symbols.SymbolData.assign(15, {});
    for (int i = open; i < 15; ++i) symbols.SymbolData[static_cast<size_t>(i)].Locked = true;
    music.OnPowerHitGameLoaded("Base.HoldAndRespin", {}, {});
  };
  // Nine open cells call for level 1, seven or five for 2 and three for 3. From 1 to 3 the music
  // goes by way of 2, but it falls from 3 to 1 at once, and with no level before (-1) it starts at
  // the one the grid calls for.
  const struct {
    int open, before, next;
  } cases[] = {{9, -1, 1}, {9, 3, 1}, {7, 1, 2}, {5, 3, 2}, {3, 1, 2}, {3, 2, 3}, {3, -1, 3}};
  for (const auto& each : cases) {
    resumeWith(each.open);
    EXPECT_EQ(music.GetNextLevel(each.before), each.next) << each.open << " open cells, before " << each.before;
  }
  resumeWith(9);
  // In a win cycle the level climbs although nine open cells would call for 1.
  music.IsWinCycle = true;
  EXPECT_EQ(music.GetNextLevel(1), 2);
  EXPECT_EQ(music.GetNextLevel(2), 3);
}

// However gently or hard it is thrown.
TEST_F(WheelOrbDataTest, SpinTheirWheelAtAFairSpeed) {
  // The size of the throw is kept between 200 and 400 and its sign is dropped: 900 gives 400, 120
  // gives 200, -300 gives 300.
  for (const auto& [thrown, speed] : {std::pair{900.0f, 400.0f}, {120.0f, 200.0f}, {-300.0f, 300.0f}}) {
    EXPECT_EQ(SkdWheelController::GetSpinForeverElements(thrown)[0]->Speed(), speed);
  }
  EXPECT_EQ(SkdWheelController::GetAngleFromWedge(5), 247.5f);
}

// A sound rises before a jackpot and fades behind it, and the wedge shines. The one on which the wheel stops shines on.
TEST_F(WheelOrbDataTest, PromiseAJackpotWhileTheirWheelSlowsDown) {
  const std::string file = SoundFileOf(9);
  // The clips are 9 long, more than the frames of this test take, so a wedge that is dark at the
  // end was stopped and did not run out.
  const Bundle clips("shine", {{"Slow.clip.json", R"({ "length": 9 })"}, {"Quick.clip.json", R"({ "length": 9 })"}});
  AudioClip hum{file};
  auto& sound = stage.AddChild("Sound", false).Add<AudioHolder>();
  sound.clip = &hum;
  sound.loadOnEnable = true;
  sound.Owner().SetActive(true);
  auto& wheel = stage.AddChild("Wheel").Add<Wheel_Gen2>();
  wheel.useInvertedDirection = false;
  auto& orb = stage.AddChild("Orb", false).Add<SkdWheelController>();
  auto& suspense = stage.AddChild("Suspense", false).Add<SkdWheelAnticipationController>();
  suspense.wheel = &wheel;
  suspense.wheelController = &orb;
  suspense.anticipationA = &sound;
  suspense.rate1Clip = clips.Get<Clip>("Slow");
  suspense.rate2Clip = clips.Get<Clip>("Quick");
  auto &grand = stage.AddChild("Grand").Add<ClipPlayer>(), &major = stage.AddChild("Major").Add<ClipPlayer>();
  for (ClipPlayer* const wedge : {&grand, &major}) {
    for (const auto& clip : {suspense.rate1Clip, suspense.rate2Clip}) wedge->Add(clip);
  }
  suspense.grandWedge = &grand;
  suspense.majorWedge = &major;
  suspense.Owner().SetActive(true);
  Frames(2);

  // Angles 337.5 and 123.75 are passed twice. Right after the answer the major wedge and the sound
  // stay still, and 190 frames later both start, so the time since the spin counts and not the
  // angle alone.
  orb.WheelSpunWithResponse();
  for (const float angle : {337.5f, 258.75f, 123.75f}) wheel.AngleReached(angle);
  EXPECT_FALSE(sound.isPlaying || major.IsPlaying()) << "it is still fast";
  EXPECT_TRUE(grand.IsPlaying("Slow"));
  Frames(190);
  for (const float angle : {337.5f, 123.75f}) wheel.AngleReached(angle);
  EXPECT_TRUE(sound.isPlaying && major.IsPlaying("Quick"));
  wheel.AngleReached(11.25f);
  Frames(40);
  EXPECT_FALSE(sound.isPlaying);
  // The wheel is put on the major wedge and its end is announced by hand, as no spin runs here.
  wheel.Snap(180.0f);
  wheel.WheelSpinComplete(wheel);
  EXPECT_TRUE(major.IsPlaying("Quick"));
  EXPECT_FALSE(grand.IsPlaying());
}

// In stacks that are a mystery, a cover lies over what it holds.
TEST_F(WheelOrbDataTest, MayBeCovered) {
  auto& orb = stage.AddChild("Orb").Add<SkdMysterySymbol>();
  orb.mysteryObject = &orb.Owner().AddChild("Cover", false);
  orb.HideValue();
  EXPECT_TRUE(orb.ValueHidden() && orb.mysteryObject->Active());
  SymbolHasWheelCondition& hasWheel = stage.Add<SymbolHasWheelCondition>();
  hasWheel.SetParameter(&orb);
  EXPECT_FALSE(hasWheel.Passes());
  orb.HasWheel = true;
  EXPECT_TRUE(hasWheel.Passes());
  int told = 0;
  orb.RevealValue({&stage, [&] { ++told; }});
  Frames(2);
  EXPECT_EQ(told, 1);
  EXPECT_FALSE(orb.ValueHidden() || orb.mysteryObject->Active());
}

class WheelOrbCellsTest : public ReelArea {};

// Four of them turn. Once an orb has landed in two, the last ones keep the player in suspense.
TEST_F(WheelOrbCellsTest, HoldTheLastOnesBack) {
  auto& grid = stage.AddChild("Grid", false).Add<SkdReelContainer>();
  auto& window = stage.Add<SymbolWindowForwarder>();
  auto& suspense = stage.AddChild("Suspense", false).Add<SkdReelAnticipationController>();
  suspense.reelContainer = &grid;
  suspense.symbolWindowForwarder = &window;
  grid.symbolPool = &pool;
  for (int i = 0; i < 15; ++i) grid.reels.push_back(&AddReel(i));
  grid.Owner().SetActive(true);
  suspense.Owner().SetActive(true);
  Frames(1);
  grid.Initialize(1, SymbolNames(15, strip), {}, std::vector(15, 0));
  // Open are 0, 6, 9 and 13, which in a window of three rows are the tops of reels 0, 2 and 3 and
  // the middle of reel 4.
  for (int i = 0; i < 15; ++i) grid.reels[i]->locked = i != 0 && i != 6 && i != 9 && i != 13;
  // Spins once and counts the frames until the grid stands, or 1000 if it does not. The name given
  // lies in cells 0 and 6, so "A" leaves them without an orb and "SK" gives them one.
  const auto framesOfASpin = [&](const std::string& first, bool slams) {
    SymbolNames shown(5, std::vector<std::string>(3, "SK"));
    shown[0][0] = shown[2][0] = first;
    window.SymbolWindowChanged(shown, false);
    grid.PrepareSpin();
    grid.Spin();
    Frames(1);
    grid.SetReelStops({1, 2, 3, 4});
    int frames = 0;
    for (; frames < 1000 && grid.State() != ReelState::Stopped; ++frames) {
      if (slams && frames == 150) grid.Slam();
      Frames(1);
    }
    return frames;
  };
  const int usual = framesOfASpin("A", false), held = framesOfASpin("SK", false);
  EXPECT_GT(held, usual + 60);
  EXPECT_LT(held, 1000) << "they land all the same";
  EXPECT_LT(framesOfASpin("SK", true), held - 30) << "unless the player is in a hurry";
}

// The last ones also turn longer from the start, and only then.
TEST_F(WheelOrbCellsTest, TurnLongerWhenOneOrTwoAreOpen) {
  auto& grid = stage.AddChild("Grid", false).Add<SkdReelContainer>();
  grid.symbolPool = &pool;
  for (int i = 0; i < 6; ++i) grid.reels.push_back(&AddReel(i));
  grid.Owner().SetActive(true);
  // Three open cells get nothing extra, a single one 2.5 seconds. Of two, the last gets 2.5 if
  // they are 1 and 4, but nothing if they are 1 and 2, and the other gets 1.
  const struct {
    std::vector<int> open;
    std::vector<float> longer;  // in seconds
  } cases[] = {{{1}, {2.5f}}, {{1, 4}, {1, 2.5f}}, {{1, 2}, {1, 0}}, {{0, 1, 4}, {0, 0, 0}}};
  for (const auto& [open, longer] : cases) {
    for (int i = 0; i < 6; ++i) grid.reels[i]->locked = std::ranges::count(open, i) == 0;
    grid.PrepareSpin();
    std::vector<float> seconds;
    for (const int cell : open) seconds.push_back(grid.reels[cell]->SpinDuration() - 0.5f);
    EXPECT_EQ(seconds, longer);
  }
}

// One greeting is enough for all that a player has stopped together, before or after the reply.
TEST_F(WheelOrbCellsTest, AreGreetedOnceAfterAStop) {
  SceneObject& lent = stage.AddChild("Lent", false);
  auto& list = lent.Add<SymbolList>();
  auto& balls = lent.Add<SymbolPool>();
  balls.symbolList = &list;
  lent.AddChild("A").Add<Symbol>();
  lent.AddChild("SK").Add<SkdSymbol>();
  for (const auto& object : lent.Children()) {
    list.allSymbolReferences.push_back(object->Get<Symbol>());
    list.allSymbolReferences.back()->symbolName = object->name;
  }
  auto& window = stage.Add<SymbolWindowForwarder>();
  window.retreivalType = SymbolWindowForwarder::RetrievalType::Parsed;
  auto& greeting = stage.AddChild("!").Add<TestStep>();
  greeting.finishesAtOnce = true;
  auto& grid = stage.AddChild("Grid", false).Add<SkdReelContainer>();
  grid.symbolPool = &balls;
  grid.symbolWindowForwarder = &window;
  grid.reelShakeDelay = &greeting;
  // Lets a stop be asked for before the reply is there, as the early round does; it must then be
  // carried out when the stops arrive.
  grid.allowSlamQueue = true;
  for (int i = 0; i < 6; ++i) grid.reels.push_back(&AddReel<SkdReel>(i));
  lent.SetActive(true);
  grid.Owner().SetActive(true);
  Frames(1);
  grid.Initialize(1, SymbolNames(6, {"A", "SK"}), {}, std::vector(6, 0));
  for (const bool isEarly : {true, false}) {
    SCOPED_TRACE(isEarly);
    grid.PrepareSpin();
    grid.Spin();
    Frames(1);
    if (isEarly) grid.Slam();
    window.ForwardData(FromJson(R"({"SymbolWindow": {"0": ["A", "A", "SK"], "1": ["A", "SK", "A"]}})"));
    // The strips are "A", "SK", so stop 1 shows an orb: in cells 2 and 4, just where the window
    // has them. Two orbs land together, yet the greeting may run once.
    grid.SetReelStops({0, 0, 1, 0, 1, 0});
    if (!isEarly) grid.Slam();
    Frames(2);
    EXPECT_EQ(grid.State(), ReelState::Stopped);
    // The step writes its name into a shared diary when it runs, and the exchange empties it for
    // the second round.
    EXPECT_EQ(std::exchange(TestStep::diary, ""), "!");
  }
}

}  // namespace Games::Shared
