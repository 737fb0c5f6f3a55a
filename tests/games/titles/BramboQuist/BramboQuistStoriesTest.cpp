/*
 * Feeds replies and saved picks to the stories and the horoscope, and reads the result from their
 * labels. Begin sets up a story on a stage with buttons and gives it its first reply. To come back
 * to a story, a test hands over the saved picks and then loads them, and the story works out again
 * what has been won. The horoscope is wired by hand, as it runs a flow of steps.
 */
#include "FromJson.h"
#include "games/bonuses/picks/TouchedButtons.h"
#include "games/core/dash/slams/SlamInputDetectors.h"
#include "games/titles/BramboQuist/horoscope/HoroscopePickBonusPresentation.h"
#include "games/titles/BramboQuist/topstory/BQTHollywoodHTPickController.h"
#include "games/titles/BramboQuist/topstory/BQTPaparazziPickController.h"
#include "games/titles/BramboQuist/topstory/BQTTop5Stories.h"

namespace Games::BramboQuist {

class BramboQuistStoriesTest : public TouchedButtons {
 protected:
  // The labels have to be in place before the object wakes up, and Cleanup and Initialize run
  // before the reply is read. A label that just one kind of story has is added later by its test.
  template <class Story>
  Story& Begin(const std::string& data) {
    Open();
    AddButtons<PickButtonPresentation>(6);
    SceneObject& object = stage.AddChild("Story", false);
    Story& story = object.Add<Story>();
    story.featureName = "Story";
    story.pickButtons = container;
    story.finalCreditsText = &object.Add<Label>();
    story.creditsWonText = &stage.AddChild("Won").Add<Label>();
    object.SetActive(true);
    story.Cleanup();
    story.Initialize();
    story.HandleServerData(FromJson(data));
    return story;
  }
};

// What comes later is still 0, and every award holds all lines that have led to it.
TEST_F(BramboQuistStoriesTest, PayWhatTheNewestNumberSays) {
  // The newest award is the last one that isn't 0, even if it is lower than those before it. In
  // the first case that is 1,200, and three lines make 400 each. With no lines nothing is divided,
  // and the share is 0.
  const std::vector<std::tuple<std::string, std::int64_t, std::int64_t>> cases = {
      {R"({"TopStoryAwardValues":[500,1200,0,0,0],"Initiations":3})", 1200, 400},
      {R"({"TopStoryAwardValues":[500,1200,300,900,100],"Initiations":1})", 100, 100},
      {R"({"TopStoryAwardValues":[500],"Initiations":0})", 500, 0},
      {R"({"TopStoryAwardValues":[]})", 0, 0}};
  for (const auto& [data, award, forEachLine] : cases) {
    EXPECT_EQ(CurrentStoryAward(FromJson(data)), award) << data;
    EXPECT_EQ(StoryAwardForEachLine(FromJson(data)), forEachLine) << data;
  }
}

// The third and fourth picture of the same heart-throb need a look, too, also for who comes back.
TEST_F(BramboQuistStoriesTest, RememberHeartThrobsThatWereFoundOften) {
  auto& story = Begin<BQTHollywoodHTPickController>(
      R"({"TopStoryAwardValues":[9000],"Initiations":3,"Rounds":{"0":{"PicksPerCycle":5,"AvailablePicks":[
        {"PickValue":1000,"Color":"Blue"},{"PickValue":2500,"Color":"Blue"},{"PickValue":500,"Color":"Blue"},
        {"PickValue":300,"Color":"Extra"},{"PickValue":1,"Color":"Red"},{"PickValue":2,"Color":"Red"}]}}})");
  EXPECT_EQ(story.finalCreditsText->text, "3,000");
  // The picks are buttons, but the values come in the order of picking. Three picks take the first
  // three values, 1000, 2500 and 500, which make the 4K below, whatever buttons were touched. They
  // are also three of the same colour, and still not the end, as the cycle has five picks.
  story.HandlePowerhitData(FromJson(R"({"PickedIndices":[4,0,2]})"));
  story.OnActivePowerhitLoad();
  EXPECT_EQ(story.creditsWonText->text, "4K COINS WON!");
  EXPECT_FALSE(story.FinalPickSelected());
  EXPECT_EQ(story.PowerhitData()["PickedIndices"].GetIntArrayData(), (std::vector<int>{4, 0, 2}));
}

TEST_F(BramboQuistStoriesTest, MultiplyWhatThePaparazziHaveNotFound) {
  // The first reply is empty because two labels are still missing. The real one follows when they
  // are there.
  auto& story = Begin<BQTPaparazziPickController>("{}");
  story.baseCreditsText = &stage.AddChild("Base").Add<Label>();
  story.multiplierText = &stage.AddChild("Times").Add<Label>();
  story.HandleServerData(FromJson(
      R"({"TopStoryAwardValues":[6000],"Initiations":1,"Rounds":{"0":{"AvailablePicks":[{"Multiplier":2},{"PickValue":3000}]},"1":{"AvailablePicks":[{"PickValue":3000,"EndsBonus":true}]}}})"));
  // The award of 6,000 already has the multiplier in it, so the base is 6,000 / 2 = 3,000.
  EXPECT_EQ(story.multiplierText->text + " " + story.baseCreditsText->text, "2X 3,000");
  story.HandlePowerhitData(FromJson(R"({"PickedIndices":[1]})"));
  story.OnActivePowerhitLoad();
  // The first pick multiplies, and the second one has not been made.
  EXPECT_FALSE(story.FinalPickSelected());
  EXPECT_EQ(story.creditsWonText->text, "0 COINS WON!");
}

// A tap is for one turn of the ring. The others have coins to count, too.
TEST_F(BramboQuistStoriesTest, TurnTheRingToTheEnd) {
  Open();
  AddButtons<PickButton>(1);
  SceneObject& object = stage.AddChild("Horoscope", false);
  auto& horoscope = object.Add<HoroscopePickBonusPresentation>();
  auto& taps = object.Add<CabinetSlamInputDetector>();
  horoscope.slamInputDetector = &taps;
  horoscope.pickButtonContainer = container;
  horoscope.pickDataForwarder = &object.Add<PickBonusDataForwarder>();
  horoscope.horoscopePresentationController = &object.Add<HoroscopePickAnimationController>();
  horoscope.powerhitLoopDelay = &object.Add<HoroscopePresentationLoopDelay>();
  horoscope.powerhitLoopDelay->pickAnimationController = horoscope.horoscopePresentationController;
  // The flow has a single step, which writes its name into the diary when it runs.
  horoscope.pickFlows.emplace_back().RevealFlow.flowElements = {{true, false, &stage.AddChild("ring").Add<TestStep>()}};
  object.SetActive(true);
  horoscope.Initialize();
  horoscope.StartPresentation();
  Touch(0);
  horoscope.pickDataForwarder->ForwardData(FromJson(R"({"PicksRemaining":0})"));
  // Takes out what has been written so far, so that the last check sees just what comes after the
  // reply.
  Diary();
  horoscope.AllDataForwarded("machine/spin");
  // The input comes while the ring is turning. It must not end the flow or add another entry.
  taps.InvokeInputReceived();
  EXPECT_EQ(Diary(), "ring");
}

}  // namespace Games::BramboQuist
