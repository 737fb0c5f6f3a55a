/*
 * Tests the lakes and their animals on a bare stage: components are wired by hand, told replies
 * written as JSON and asked what they make of them. In a lake the replies enter at the data
 * holder, the sender passes the fish on to a listening Shore, and a helper adds up the wins. What
 * is saved goes through the static MarrelOzzoPowerHitDataController::Data, from which a second
 * lake can take up where the first has stopped. Smaller tests cover the choice of a lake, the
 * bear, the wolves and the win before the lakes.
 */
#include <fmt/format.h>

#include "games/bonuses/picks/TouchedButtons.h"
#include "games/core/dash/DiaryCabinet.h"
#include "games/core/flow/PlayedGame.h"
#include "games/core/steps/StepTest.h"
#include "games/titles/MarrelOzzo/BearBonus.h"
#include "games/titles/MarrelOzzo/BobberBonusScene.h"
#include "games/titles/MarrelOzzo/BobberPresentationHelper.h"
#include "games/titles/MarrelOzzo/Bobbers.h"
#include "games/titles/MarrelOzzo/EagleBonus.h"
#include "games/titles/MarrelOzzo/LocationPick.h"
#include "games/titles/MarrelOzzo/WinShow.h"
#include "games/titles/MarrelOzzo/WolfBonus.h"

namespace Games::MarrelOzzo {
namespace {

// Whoever watches from the shore.
struct Shore : Component, PresentingPickListener, virtual IPowerhitPickListener, virtual IPickPowerHitStateListener {
  // Keeps a count, not an index: after the fish with index 1, two have been seen. It stays -1
  // until something is told.
  void UpdatePowerhitPick(int index) override { seen = index + 1; }
  void UpdatePowerHitState(bool summary) override { playsSummary = summary; }
  // Writes each fish as bobber, amount and total of the bobber, with "!" for a trophy: "3:0/150! "
  // is a trophy on bobber 3, worth nothing yet, where the other fish make 150.
  std::string Text() const {
    std::string text;
    for (const PresentingPick& pick : presentingPicks) {
      text += fmt::format("{}:{}/{}{} ", pick.holder, pick.amount, pick.total, pick.HasTrophy ? "!" : "");
    }
    return text;
  }

  int seen = -1;
  bool playsSummary = false;
};

// Wraps the content in an object and takes it out again by its name, so that the data carries the
// name by which its receiver tells it apart.
INetworkData Named(const char* name, const std::string& content) {
  return FromJson("{\"" + std::string(name) + "\":" + content + "}")[name];
}

}  // namespace

class MarrelOzzoLakesTest : public TouchedButtons {
 protected:
  struct Lake {
    Ref<BobberBonusPickDataHolder> picks;
    Ref<Shore> shore;
    Ref<BobberPresentationHelper> helper;
  };

  // Builds the lake inactive and switches it on when the references are set. Only then are the
  // four bobbers offered.
  Lake AddLake() {
    SceneObject& object = stage.AddChild("Lake", false);
    auto& picks = object.Add<BobberBonusPickDataHolder>();
    auto& sender = object.Add<BobberBonusDataSender>();
    picks.pickValueDataHolder = sender.pickValueDataHolder = &picks;
    picks.dataSender = &sender;
    sender.allListeners = {&object};
    picks.location = Name(object, "Lake Michigan");
    picks.subBonusLocation = Name(object, "BearBonus");
    const Lake lake{&picks, &object.Add<Shore>(), &object.Add<BobberPresentationHelper>()};
    object.SetActive(true);
    picks.SetAvailablePickIndices({0, 1, 2, 3}, -1);
    return lake;
  }
  // A reply takes effect in two parts: the data itself, and then the word that everything has been
  // forwarded.
  static void Hear(const Lake& lake, const char* name, const std::string& content) {
    lake.picks->ForwardData(Named(name, content));
    lake.picks->AllDataForwarded("machine/spin");
  }
  // The game saves something, and the server has it.
  INetworkData Saved() { return MarrelOzzoPowerHitDataController::Data ? Record() : INetworkData(); }

 private:
  static Ref<BobberBonusStringPrefabHelper> Name(SceneObject& object, const char* name) {
    auto& helper = object.AddChild(name).Add<BobberBonusStringPrefabHelper>();
    helper.value = name;
    return &helper;
  }
  // Nests the saved data in the way RequestPowerhitData gets it back: GameData within
  // PowerHitData.
  static INetworkData Record() {
    return Integration::ObjectData(
        "PowerHitData", {Integration::ObjectData("GameData", MarrelOzzoPowerHitDataController::Data->NetworkData())});
  }
};

// Closed in the middle of a haul, and opened again: the same next fish. The server may have moved on to the animals,
// and have forgotten what was in the lake.
TEST_F(MarrelOzzoLakesTest, GoOnWithTheSameFish) {
  Open();
  // In the lists -1 is the trophy. Bobber 3 is picked first and gets 100, the trophy and 50;
  // bobber 0 gets 7, 8 and 9.
  const std::string caught =
      R"({"NumInitiations":2,"Rounds":{"0":{"PicksPerCycle":2,"AvailablePicks":[[100,-1,50],[7,8,9]]}}})";
  Lake lake = AddLake();
  Hear(lake, "PickBonusParameters", R"({"Rounds":{"0":{"PicksPerCycle":2}}})");
  for (const int bobber : {3, 0}) {
    lake.picks->SavePickedIndex(bobber);
    lake.picks->RequestPickData();
  }
  Hear(lake, "PickBonusParameters", caught);
  const std::string order = lake.shore->Text();
  // The trophy comes last, although it is second in its list. Its amount is 0 until the animals
  // have paid, and the total is 100 + 50.
  EXPECT_TRUE(order.ends_with("3:0/150! ")) << order;
  lake.picks->StartPickReveal(1);
  const INetworkData before = Saved();

  Lake again = AddLake();
  Hear(again, "PickBonusParameters", caught);
  // The order of the fish and the place among them both come from what was saved: two have been
  // seen, so the third is next.
  again.picks->RequestPowerhitData(before);
  EXPECT_EQ(again.shore->Text(), order);
  EXPECT_EQ(again.shore->seen, 2);

  // Index 5 is the last of the six fish and so the trophy: the next stop is the animals, and the
  // summary has to wait.
  again.picks->StartPickReveal(5);
  EXPECT_EQ(MarrelOzzoPowerHitDataController::Data->NextLocation, "BearBonus");
  EXPECT_FALSE(MarrelOzzoPowerHitDataController::Data->StartSummary);
  Lake forgotten = AddLake();
  // The lists are missing here, so the fish can only come from the saved data. The animals' 1001
  // is halved for two ways and rounded down to 500, which makes 150 + 500 = 650.
  Hear(forgotten, "PickBonusParameters", R"({"NumInitiations":2,"Rounds":{"0":{"PicksPerCycle":2}}})");
  forgotten.picks->RequestPowerhitData(Saved());
  Hear(forgotten, "SubBonusParameters", R"({"TotalSubBonusWin":1001})");
  EXPECT_TRUE(forgotten.shore->Text().ends_with("3:500/650! ")) << "each of two ways: " << forgotten.shore->Text();
}

// A trophy is worth something only when the player is back.
TEST_F(MarrelOzzoLakesTest, CountWhatThePlayerHasSeen) {
  Open();
  Lake lake = AddLake();
  auto& back = stage.AddChild("Back").Add<SetableCondition>();
  lake.helper->returnedFromBonusCondition = &back;
  Hear(lake, "PickBonusParameters", R"({"Rounds":{"0":{"PicksPerCycle":1}}})");
  lake.picks->SavePickedIndex(2);
  lake.picks->RequestPickData();
  Hear(lake, "PickBonusParameters",
       R"({"NumInitiations":0,"Rounds":{"0":{"PicksPerCycle":1,"AvailablePicks":[[30,20,-1]]}}})");
  lake.picks->StartPickReveal(0);
  // Either 30 or 20 may come first, so the test asks for the amount. The total win has the fish at
  // once, while its bobber, asked with false, still says 0.
  const std::int64_t first = lake.helper->Presenting()->amount;
  EXPECT_EQ(lake.helper->TotalWin(), first);
  EXPECT_EQ(lake.helper->GetTotalWinForBobber(2, false), 0);
  // The third fish is the trophy. Until the condition passes, the total is 30 + 20 = 50, though
  // the 400 of the animals are known; afterwards it is 450.
  lake.picks->StartPickReveal(2);
  Hear(lake, "SubBonusParameters", R"({"Name":"EagleOffer","PreviousOffers":[300]})");  // and no word of the fish
  Hear(lake, "SubBonusParameters", R"({"TotalSubBonusWin":400})");
  EXPECT_EQ(lake.helper->TotalWin(), 50);
  back.SetPasses(true);
  EXPECT_EQ(lake.helper->TotalWin(), 450);
  EXPECT_EQ(lake.helper->GetFinalWinForBobber(2), 450);
  EXPECT_EQ(lake.helper->GetFinalWinForBobber(0), 0);
}

// By the flow that has taken him to the animals, if it waits for him, and else by the lake.
TEST_F(MarrelOzzoLakesTest, WelcomeThePlayerBackOnce) {
  Open();
  auto& course = stage.AddChild("Course").Add<BobberBonusPickPresentation>();
  auto& here = stage.AddChild("Here").Add<SetableCondition>();
  auto &travel = stage.AddChild("Travel ").Add<TestStep>(), &welcome = stage.AddChild("Welcome ").Add<TestStep>();
  course.subBonusTransitionCondition = &here;
  course.pickCycleCompleteFlow = &travel;
  course.postSubBonusPowerhitDelay = &welcome;
  course.RunOnPowerHit();
  course.StartPresentation();
  // The exchange empties the diary, so each check sees only what has begun since the one before.
  EXPECT_EQ(std::exchange(TestStep::diary, ""), "Travel ");
  travel.Finish();
  // The journey is over, so this second start brings the welcome, and it comes just once.
  course.StartPresentation();
  EXPECT_EQ(std::exchange(TestStep::diary, ""), "Welcome ");
}

// Also where the player hasn't looked.
TEST_F(MarrelOzzoLakesTest, HideATrophyBehindAnyBobber) {
  Open();
  Lake lake = AddLake();
  Hear(lake, "PickBonusParameters", R"({"Rounds":{"0":{"PicksPerCycle":1}}})");
  lake.picks->SavePickedIndex(2);
  lake.picks->RequestPickData();
  // The picked bobber 2 gets the first list, and the other three share the rest. Which of them
  // gets the trophy is left open, so the test searches for it.
  Hear(lake, "PickBonusParameters", R"({"Rounds":{"0":{"PicksPerCycle":1,"AvailablePicks":[[30],[7],[8,-1],[9]]}}})");
  std::vector<int> found;
  for (int bobber = 0; bobber < 4; ++bobber) {
    if (lake.helper->BobberHasTrophy(bobber, false)) found.push_back(bobber);
  }
  ASSERT_EQ(found.size(), 1u);
  EXPECT_NE(found[0], 2);
  // The trophy adds nothing of its own, as no animals have paid: only the 8 remains.
  EXPECT_EQ(lake.helper->GetFinalWinForBobber(found[0]), 8);
  EXPECT_FALSE(lake.helper->BobberHasTrophy(found[0], true)) << "the fish still come up";
}

TEST_F(MarrelOzzoLakesTest, TellTheServerWhichOneIsChosen) {
  // Makes the inherited method public, so that the test can call it.
  struct Lakes : FishingBonusLocationPickDataHolder {
    using FishingBonusLocationPickDataHolder::GeneratePowerHitData;
  };
  Open();
  auto& picks = stage.AddChild("Picks").Add<Lakes>();
  // Before a choice there is no location to save. Afterwards it comes first, followed by the next
  // location, and both name the lake with index 1.
  EXPECT_EQ(picks.GeneratePowerHitData(false)[0].Name(), "CurrentCycle");
  picks.SavePickedIndex(1);
  const auto saved = picks.GeneratePowerHitData(false);
  EXPECT_EQ(saved[0].Name() + " " + saved[0].GetStringData(), "Location Lake of the Woods");
  EXPECT_EQ(saved[1].Name() + " " + saved[1].GetStringData(), "NextLocation Lake of the Woods");
}

// The multiplier before the last basket counts.
TEST_F(MarrelOzzoLakesTest, HaveABearThatMultiplies) {
  Open();
  SceneObject& object = stage.AddChild("Bear");
  auto& display = object.Add<BearBonusTotalTextDisplay>();
  display.multiplierText = &object.AddChild("Times").Add<Label>();
  display.totalWinText = &object.AddChild("Total").Add<Label>();
  // The last value is the prize, and those before it are multipliers. They follow the number of
  // baskets opened, whichever these are.
  display.UpdatePickValueList({2, 3, 5, 400});
  display.UpdatePicksPerCycle(4);
  std::string text;
  std::vector<int> picked;
  // Here -1 stands for the moment before the first pick, when the multiplier is still 1x.
  for (const int basket : {-1, 4, 1, 7, 0}) {
    if (basket >= 0) picked.push_back(basket);
    display.UpdatedPickedIndices(picked);
    display.AllPickdataUpdated();
    text += display.multiplierText->text + "=" + display.totalWinText->text + " ";
  }
  // The fourth pick uncovers the prize itself, so the multiplier stays at 5x.
  EXPECT_EQ(text, "1x=400 2x=800 3x=1200 5x=2000 5x=2000 ");

  auto& values = object.Add<BearBonusPickValueDataHolder>();
  // Four picks belong to a cycle, so the fifth value, 9, is never won. Three picks make no win
  // yet; the fourth makes 5 times 400.
  values.ParseCycleData(0, FromJson(R"({"PicksPerCycle":4,"AvailablePicks":[2,3,5,400,9]})"));
  values.RequestDataForPicks(0, {4, 1, 7}, {});
  EXPECT_EQ(values.CalculateCycleWin(0), 0);
  values.RequestDataForPicks(0, picked, {});
  EXPECT_EQ(values.CalculateCycleWin(0), 2000);
}

// Each has its turn before one comes again, and none comes twice in a row.
TEST_F(MarrelOzzoLakesTest, HaveWolvesWhoDoNotRepeatThemselves) {
  Open();
  auto& wolves = stage.AddChild("Wolves").Add<WolfHolder>();
  std::vector<Owned<Clip>> clips;
  for (const char* name : {"Jumps", "Howls", "Rolls"}) {
    clips.push_back(Make<Clip>());
    clips.back()->name = name;
    wolves.revealClips.push_back(clips.back());
  }
  std::vector<std::string> shown;
  // Six draws from three clips are two full rounds. Each round must hold three different clips,
  // and the last of the first must differ from the first of the second.
  for (int i = 0; i < 6; ++i) shown.push_back(wolves.FindRandomRevealClip(false, true)->name);
  EXPECT_EQ(std::set(shown.begin(), shown.begin() + 3).size(), 3u);
  EXPECT_EQ(std::set(shown.begin() + 3, shown.end()).size(), 3u);
  EXPECT_NE(shown[2], shown[3]);
}

struct MarrelOzzoWinTest : PlayedGame {
  // Has to be in place before the test runs, since it casts the cabinet to this type to read the
  // diary.
  MarrelOzzoWinTest() { ICabinetManager::Use<DiaryCabinet>(); }
};

// A server may say again what the spin before the lakes has won.
TEST_F(MarrelOzzoWinTest, KeepsWhatWasWonBeforeTheLakes) {
  Open();
  SceneObject& object = stage.AddChild("Dash", false);
  auto& dash = object.Add<FishingBonusDashDataUpdater>();
  auto& data = object.Add<GenericDataForwarder>();
  // Reads "Before" from a reply, and the dash takes it as the win of the base game in place of the
  // spin's total.
  data.dataPieces = {{.name = "Before", .paths = {"Before"}, .type = DataType::Int, .use64Bit = true}};
  dash.customDataList.push_back({"BaseGameWin", &data, {"Before"}});
  object.SetActive(true);
  Frames(1);
  dash.ForwardData(FromJson(R"({"SpinResult":{"Winnings":{"Total":400}}})"));
  auto& told = dynamic_cast<DiaryCabinet&>(*ICabinetManager::Instance()).diary;
  // The replies reach the same dash one after another. An empty one keeps the 400 of the spin, 900
  // replaces it, and a 0 that is really said counts too, unlike a missing value.
  for (const auto& [reply, win] :
       {std::pair(R"({})", "400/400 "), {R"({"Before":900})", "900/900 "}, {R"({"Before":0})", "0/0 "}}) {
    data.ForwardData(FromJson(reply));
    told = "";
    dash.PerformDelayAction({});
    EXPECT_TRUE(told.starts_with(win)) << reply << told;
  }
}

}  // namespace Games::MarrelOzzo
