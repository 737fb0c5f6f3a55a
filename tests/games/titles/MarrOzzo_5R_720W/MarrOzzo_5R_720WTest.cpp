/*
 * Plays the free games, the pike and the wheel in the running casino, and tests the parts behind
 * them on their own. The casino tests deal a named outcome and follow it on the screen; several
 * kill and reopen the app on the way or compare the balance at the end. The lure and pike tests
 * wire a few objects on a stage and drive them by hand. Plain tests need no scene: replies written
 * as JSON go into the data classes, whose order, sums and saved values are checked.
 */
#include "PictureSheet.h"
#include "games/bonuses/picks/TouchedButtons.h"
#include "games/bonuses/wheels/profiles/WheelSpinButton_Gen2.h"
#include "games/titles/MarrOzzo_5R_720W/MarrelOzzoPickScreen.h"
#include "games/titles/MarrOzzo_5R_720W/freegames/MRZ2Stages.h"
#include "games/titles/MarrOzzo_5R_720W/wheel/MarrelOzzoWheelData.h"
#include "games/titles/TitleInCasino.h"

namespace Games::MarrOzzo_5R_720W {
namespace {

class MarrOzzo_5R_720WInCasinoTest : public TitleInCasino {
 protected:
  // Takes the free games, not the coins.
  void BeginFreeGames(const std::string& outcome) {
    Deal("MarrOzzo_5R_720W", outcome);
    // Both picks have to be open before the second is tapped, since the index counts only open
    // ones.
    ASSERT_TRUE(player->WaitUntil([&] { return OpenPicks().size() == 2; }, 30));
    player->Tap(OpenPicks().at(1)->GameObject());
  }
};

// Two bonuses to choose from, and three lures.
class MarrOzzo_5R_720WLuresTest : public TouchedButtons {
 protected:
  MarrOzzo_5R_720WLuresTest() {
    Open();
    AddButtons<PickButton>(2);
    // AddButtons leaves its newest buttons in container, so the two bonuses are kept here before
    // the three lures take their place. From then on IsOpen and Touch mean the lures, and Choose
    // is the way to a bonus.
    bonuses = container;
    AddButtons<PickButton>(3);
    // Inactive until the buttons, flows and labels are wired, so that the screen doesn't wake up
    // half filled.
    SceneObject& object = stage.AddChild("Screen", false);
    screen = &object.Add<MarrelOzzoPickScreen>();
    screen->bonusPickButtons = bonuses;
    screen->lurePickButtons = container;
    // Both bonuses lead through the same step. A test finishes it by hand and so decides when the
    // way to the lures is over.
    screen->bonusPickedFlows = {&toLures, &toLures};
    for (int i = 0; i < 3; ++i) {
      auto& lure = object.AddChild("Lure");
      lit.push_back(&lure.AddChild("Lit", false).Add<Label>());
      dim.push_back(&lure.AddChild("Dim", false).Add<Label>());
      lit.back()->text = dim.back()->text = "{0}";
      auto& display = screen->lureDisplays.emplace_back();
      display.litValues = {lit.back()};
      display.dimValue = dim.back();
    }
    object.SetActive(true);
    Frames(1);
    Begin();
  }
  // Also takes the screen back to its start for a second round, which is why Cleanup comes first.
  void Begin() {
    screen->Cleanup();
    screen->Initialize();
    screen->Play();
  }
  void Choose(int bonus) { dynamic_cast<PickButton&>(*bonuses->Item(bonus)).OnColliderClick(); }
  // "(10) 50 (20) "
  std::string Shown() const {
    // Lists the lures from left to right and skips labels that are off. A lit value stands bare
    // and a dim one in brackets, so an empty text means that no value is shown at all.
    std::string shown;
    for (size_t i = 0; i < lit.size(); ++i) {
      if (lit[i]->Owner().Active()) shown += lit[i]->text + " ";
      if (dim[i]->Owner().Active()) shown += "(" + dim[i]->text + ") ";
    }
    return shown;
  }

  // The first number belongs to the lure that the player takes, and the others fill the rest from
  // left to right: taking lure 1 gives it 50, and lures 0 and 2 get 10 and 20.
  const INetworkData reply = FromJson(R"({"LurePick":[50,10,20]})");
  TestStep& toLures = stage.AddChild("").Add<TestStep>();
  Ref<PickButtonContainer> bonuses;
  Ref<MarrelOzzoPickScreen> screen;
  std::vector<Ref<Label>> lit, dim;
};

// One pike, and a cell that it makes wild.
class MarrOzzo_5R_720WPikeTest : public PlayedGame {
 protected:
  MarrOzzo_5R_720WPikeTest() {
    Open();
    // Set before Initialize, because the fish is expected back at this place after each game.
    fish.Owner().localPosition.x = -500;
    fish.Owner().Add<ProgramaticAnimation>().duration = 0.5f;
    fish.Initialize();
  }

  SceneObject& cell = stage.AddChild("Cell", false);
  MRZ2WildFish& fish = stage.AddChild("Pike").Add<MRZ2WildFish>();
};

// "coins wild 5x "
std::string Names(const MRZ2TotalBobberValue::Values& values) {
  // Indexed by the number of the Type, so the names must keep the order of the enum. Two kinds
  // share the name "wild", and a number beyond the six makes at() throw.
  static constexpr std::array names = {"coins ", "times ", "wild ", "stack ", "games ", "wild "};
  std::string all;
  for (const auto& value : values) all += names.at(static_cast<size_t>(value->Type));
  return all;
}

}  // namespace

// To be looked at: build/road/pike free games.png
TEST_F(MarrOzzo_5R_720WInCasinoTest, LetsPikeSwimOntoTheReels) {
  BeginFreeGames("the best lure");
  auto* const scene = Scenes::Instance().Find("FreeGames")->Child("FreeGames");
  const auto* data = scene->GetBelow<MRZ2BonusData>(true);
  const auto* reels = scene->GetBelow<ReelContainer>(true);
  PictureSheet sheet(4);
  int wilds = 0;
  // Ends when the player is home, or after 80 looks if he never gets there. Every second look goes
  // into the sheet, so it holds 40 pictures at most.
  for (int i = 0; i < 80 && !Practice::ComeHome(*player, 1.5f); ++i) {
    if (i % 2 == 0) sheet.Add();
    // While the reels turn, the symbols in a row say nothing about where the wilds have landed.
    if (!scene->Active() || reels->State() != ReelState::Stopped) continue;
    for (const auto& bobber : data->Last()) {  // what has bitten in the game before
      for (const auto& [reel, row] : bobber.IndividualWildPositions) {
        EXPECT_EQ(reels->reels[reel]->GetSymbol(row)->symbolName, "WW");
        ++wilds;
      }
    }
  }
  // Without this the test would also pass if no look had ever found a wild to compare.
  EXPECT_GT(wilds, 0);
  sheet.Save("build/road/pike free games.png");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// Wherever he leaves: at the lures, among his picks, while the reels turn or something bites.
TEST_F(MarrOzzo_5R_720WInCasinoTest, GoesOnWhereThePlayerHasLeft) {
  BeginFreeGames("the best lure");
  for (int i = 0; i < 14; ++i) {
    SCOPED_TRACE(i);
    // The patience grows from 1.3 by 0.9 each time, up to 13 in the last round, so the app is
    // killed at a different point of the bonus in each. Reaching home ends the loop early.
    if (Practice::ComeHome(*player, 1.3f + 0.9f * static_cast<float>(i))) break;
    Kill();
    Open("MarrOzzo_5R_720W");
  }
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// Without any free games. Who is in a hurry sees the wild reel at once.
TEST_F(MarrOzzo_5R_720WInCasinoTest, FillsAReelWithPike) {
  Open("MarrOzzo_5R_720W");
  const auto* reels = Scenes::Instance().Find("BaseGame")->Child("BaseGame")->GetBelow<ReelContainer>();
  PictureSheet sheet(4);
  // The patient player only watches, for 16 times 0.4 seconds, and fills the sheet. The other one
  // taps Spin twice while the pike is busy. Both must end with the same reel.
  for (const bool isPatient : {true, false}) {
    server.DealNext({"a pike in the middle"});
    ASSERT_TRUE(player->Tap("Spin"));
    for (int i = 0; i < 16 && isPatient; ++i) {
      player->Watch(0.4f);
      sheet.Add();
    }
    for (int i = 0; i < 2 && !isPatient; ++i) {
      player->Watch(0.6f);
      player->Tap("Spin");
    }
    AwaitTheEndOfTheSpin();
    // Reels count from zero, and each of the five rows has to be wild.
    for (int row = 0; row < 5; ++row) EXPECT_EQ(reels->reels[2]->GetSymbol(row)->symbolName, "WW") << row;
  }
  sheet.Save("build/road/pike on a reel.png");
}

// Before the first spin of it, and also for a player who has left in front of it.
TEST_F(MarrOzzo_5R_720WInCasinoTest, TellsWhatTheWheelHolds) {
  Deal("MarrOzzo_5R_720W", "the wheel");
  // The same checks run twice: the app is killed in front of the wheel, and the second pass has to
  // find the wheel again with the same value on its first wedge.
  for (const char* when : {"at first", "when he comes back"}) {
    auto* const scene = Scenes::Instance().Find("WheelBonus")->Child("WheelBonus");
    const auto* hand = scene->GetBelow<WheelSpinButton_Gen2>(true);
    ASSERT_TRUE(player->WaitUntil([&] { return hand->Running(); }, 30)) << when;
    const auto* wheel = scene->GetBelow<Wheel_Gen2>(true);
    EXPECT_EQ(wheel->Owner().Child("Wedge0")->Child("Value")->Get<Label>()->text, "400") << when;
    Kill();
    Open("MarrOzzo_5R_720W");
  }
}

TEST_F(MarrOzzo_5R_720WLuresTest, KnowWhatTheServerHasSaidSinceOrBefore) {
  // The lures need both the end of the flow and the reply, in whichever order they come. In the
  // quick round the reply is there first and the lures open as the flow ends; in the other they
  // stay closed until the reply arrives.
  for (const bool isQuick : {true, false}) {
    const auto hear = [&] {
      screen->HandleServerData(reply);
      Answer("Base");
    };
    Choose(1);
    EXPECT_FALSE(IsOpen(0));
    if (isQuick) hear();
    toLures.Finish();
    EXPECT_EQ(IsOpen(0), isQuick);
    if (!isQuick) hear();
    ASSERT_TRUE(IsOpen(1));
    // Hiding the screen and showing it again must not lose the reply or close the lures.
    for (const bool isSeen : {false, true}) screen->Owner().SetActive(isSeen);
    Touch(1);
    EXPECT_EQ(Shown(), "(10) 50 (20) ");
    EXPECT_TRUE(screen->FinalPickSelected());
    Begin();
  }
}

TEST_F(MarrOzzo_5R_720WLuresTest, CanBeTakenWhateverTheReplySays) {
  Choose(1);
  toLures.Finish();
  EXPECT_FALSE(IsOpen(0));
  // Answers without the LurePick data that the other test hands to the screen. The lures open all
  // the same and the pick counts, but there are no values to show.
  Answer("Base");
  ASSERT_TRUE(IsOpen(0));
  Touch(0);
  EXPECT_EQ(Shown(), "");
  EXPECT_TRUE(screen->FinalPickSelected());
}

TEST_F(MarrOzzo_5R_720WLuresTest, LetThePlayerTryAgainWhenTheServerRefuses) {
  Choose(0);
  // Choosing one bonus locks the other. After the error the chosen one can be taken again, and the
  // screen doesn't count as finished.
  EXPECT_FALSE(bonuses->Item(1)->Enabled());
  Server().ServerErrorEvent(FromJson(R"({"command":"machine/spin"})"));
  EXPECT_TRUE(bonuses->Item(0)->Enabled());
  EXPECT_FALSE(screen->FinalPickSelected());
}

// It comes from the side each time.
TEST_F(MarrOzzo_5R_720WPikeTest, WaitsWhereItHasBegun) {
  for (int game = 0; game < 2; ++game) {
    fish.SetupForAward(&cell, 1, true);
    EXPECT_EQ(fish.Owner().WorldPosition().x, -500);
    fish.Perform();
    Frames(10);
    EXPECT_GT(fish.Owner().WorldPosition().x, -500);
    // The first game lets the fish swim to its end, and the second cuts it short. Either way the
    // cell is shown, the fish is hidden and it is back at -500 for its next turn.
    game == 0 ? Frames(60) : fish.Slam();
    EXPECT_TRUE(cell.Active());
    EXPECT_FALSE(fish.Owner().Active());
    EXPECT_EQ(fish.Owner().WorldPosition().x, -500);
  }
}

// The picked ones come first in the reply, whichever they are.
TEST(MarrOzzo_5R_720WFloatsTest, BelongToThePlayerInTheOrderOfHisPicks) {
  // Bobbers 3 and 0 are picked, so they get the first two entries, 10 and 20. The remaining 30, 40
  // and 50 go to the bobbers left over in rising order: 1, 2 and 4.
  const MRZ2SpinResult spin({3, 0}, 2, FromJson(R"({"Picks":[
      {"Credits":10,"ReelModifier":"5x","FreeSpins":2},{"Credits":20,"KingStacksSymbol":"F7"},{"Credits":30,"ReelModifier":"SingleWild","ReelIndex":2,"RowIndex":4},
      {"Credits":40},{"Credits":50,"ReelModifier":"WildStack"}]})")["Picks"]);
  std::string order;
  for (const auto& bobber : spin.BobberValues) order += fmt::format("{}:{} ", bobber.BobberIndex, bobber.TotalCredits);
  EXPECT_EQ(order, "3:10 0:20 1:30 2:40 4:50 ");
  EXPECT_FALSE(spin.HasWilds) << "those are at the others";
  // Only the first two entries are the player's: "5x" becomes the number 5, and the stack comes
  // from the second of them.
  EXPECT_EQ(MultiplierOf(spin.Picked(2)), 5);
  EXPECT_EQ(KingStackOf(spin.Picked(2)), "F7");
  EXPECT_EQ(spin.Picked(2)[0].ExtraSpins, 2);
  // A wild stack whose entry names no reel is kept with -1.
  EXPECT_EQ(spin.BobberValues[4].WildStackPositions, std::vector{-1});
  // An entry that is a bare number, not an object, doesn't count as triggered picks.
  EXPECT_FALSE(MRZ2SpinResult({1}, 0, FromJson(R"({"Picks":[1]})")["Picks"]).PicksTriggered());
}

// The server gets one of each: with two of a name nothing would be sent, and no further game played.
TEST(MarrOzzo_5R_720WFloatsTest, SaveWhatTheNextGameShowsWhenSeveralBringIt) {
  MRZ2BonusData data;
  data.PickIndices = {3, 0, 1};
  data.PickCount = 3;
  // The picks 3, 0 and 1 take the first three entries, so two of them bring both a multiplier and
  // a stack. The earlier pick wins: 3 and "M1" are saved, while 5 and "M2" are left out.
  data.CurrentSpin.emplace(data.PickIndices, 1, FromJson(R"({"Picks":[
      {"Credits":10,"ReelModifier":"3x","KingStacksSymbol":"M1"},{"Credits":20,"ReelModifier":"5x","KingStacksSymbol":"M2"},
      {"Credits":30},{"Credits":40}]})")["Picks"]);
  const INetworkData saved = data.PowerhitData();
  EXPECT_EQ(saved.ChildCount(), 3);
  EXPECT_EQ(saved["MultReelModifierData"].GetIntData(), 3);
  EXPECT_EQ(saved["KSReelModifierData"].GetStringData(), "M1");
}

TEST(MarrOzzo_5R_720WFloatsTest, ShowThingsInAGoodOrder) {
  // One letter stands for one value: c for coins, w for a wild, g for more games, x for a
  // multiplier.
  const auto make = [](const std::string& kinds) {
    MRZ2TotalBobberValue::Values values;
    for (const char kind : kinds) {
      if (kind == 'c') values.push_back(MakeCounted<MRZ2LongPickValue>(0, 1));
      if (kind == 'w') values.push_back(MakeCounted<MRZ2SingleWildPickValue>(0, 1, 1));
      if (kind == 'g') values.push_back(MakeCounted<MRZ2IntPickValue>(0, MRZ2PickValueType::FreeSpins, 1));
      if (kind == 'x') values.push_back(MakeCounted<MRZ2IntPickValue>(0, MRZ2PickValueType::Multiplier, 5));
    }
    return values;
  };
  // Coins go between two others, so "wwc" becomes wild, coins, wild; an order that is good
  // already, such as "wcc", stays. In the last game the multiplier moves to the end, which turns
  // "xcg" into games, coins, times.
  const struct {
    const char *before, *after;
    bool isLast = false;
  } cases[] = {{"wwc", "wild coins wild "},   {"ggc", "games coins games "},       {"wcc", "wild coins coins "},
               {"xcg", "times coins games "}, {"xcg", "games coins times ", true}, {"gcx", "games coins times ", true}};
  for (const auto& each : cases) {
    auto values = make(each.before);
    MRZ2FreeGamesRevealController::Arrange(values, each.isLast);
    EXPECT_EQ(Names(values), each.after) << each.before;
  }
}

TEST(MarrOzzo_5R_720WWheelTest, PaysAJackpotOnlyOnceInFull) {
  MarrelOzzoWheelData wheel(FromJson(
      R"({"BetMultiplier":20,"BonusInitiationValue":3,"TotalBaseGameWin":0,"TotalBonusWin":1,"GameToReturnTo":"BonusChoice","Rounds":{
      "0":{"WedgeStop":6,"WedgeType":"Prog","WedgeBaseValue":0},"1":{"WedgeStop":0,"WedgeType":"Credits","WedgeBaseValue":10},
      "2":{"WedgeStop":3,"WedgeType":"Bonus","WedgeBaseValue":0},"3":{"WedgeStop":6,"WedgeType":"Prog","WedgeBaseValue":0}}})"));
  wheel.FillJackpots(FromJson(R"({"Level1":{"Amount":9000,"Reset":5000}})"));
  EXPECT_EQ(wheel.TotalSpinCount, 4);
  EXPECT_EQ(wheel.GetPartialWin(1), 9000);
  // The first jackpot pays its amount of 9000, and the second only the 5000 it was reset to. In
  // between, 10 credits times the bet multiplier of 20 make 200, and the bonus wedge adds no
  // coins: 14200 in total.
  EXPECT_EQ(wheel.GetPartialWin(4), 9000 + 200 + 5000);
  // The argument is the number of rounds played. The bonus wedge is the third round, so two rounds
  // bring nothing yet and four bring one.
  EXPECT_EQ(wheel.GetBobberInitiations(2), 0);
  EXPECT_EQ(wheel.GetBobberInitiations(4), 1);
}

// Pikes may still swim over them, and a lure may be about to bite.
TEST_F(MarrOzzo_5R_720WInCasinoTest, ReelsLandWheneverThePlayerStopsThem) {
  for (const float patience : {0.15f, 0.8f}) {
    SCOPED_TRACE(patience);
    BeginFreeGames("four lures");
    // Taps Spin after each look until the player is home. The short patience hits the reels early
    // and often, the long one later in their course.
    for (int tries = 0; tries < 400 && !Practice::ComeHome(*player, patience); ++tries) player->Tap("Spin");
    ComeHome();
    ExpectTheBalanceOfTheServer();
    // The next pass opens the game anew, so the app has to be closed first.
    Kill();
  }
}

}  // namespace Games::MarrOzzo_5R_720W
