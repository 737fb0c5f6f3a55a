#include "FromJson.h"
#include "TestSounds.h"
#include "games/bonuses/picks/TouchedButtons.h"
#include "games/titles/CynDrsl_5R/CynDrasilFreeGamesCounter.h"
#include "games/titles/CynDrsl_5R/CynDrasilMultiplier.h"
#include "games/titles/CynDrsl_5R/CynDrasilPickScreen.h"

namespace Games::CynDrsl_5R {
namespace {

// Three washing machines. "P" turns the one that is picked, and "o" opens it.
class CynDrsl_5RPicksTest : public TouchedButtons {
 protected:
  CynDrsl_5RPicksTest() {
    Open();
    AddButtons<PickButton>(3);
    SceneObject& object = stage.AddChild("Choice", false);
    screen = &object.Add<CynDrasilPickScreen>();
    auto& picks = object.Add<GenericDataForwarder>();
    picks.dataPieces = {
        {.name = "AvailablePicks", .paths = {"AvailablePicks"}, .type = Integration::DataType::IntArray}};
    screen->pickButtons = container;
    screen->availablePicksForwarder = &picks;
    screen->pickSelectionPreDataFlow = turns = &stage.AddChild("P").Add<TestStep>();
    auto& opens = stage.AddChild("o").Add<TestStep>();
    opens.finishesAtOnce = true;
    screen->pickSelectionPostDataFlow = &opens;
    for (int i = 0; i < 3; ++i) screen->pickDisplays.push_back({{&stage.AddChild("Text").Add<Label>()}});
    screen->OnPickScreenClosed.Add({&writer, [] { TestStep::diary += "closed"; }});
    object.SetActive(true);
    Frames(1);
    Diary();
  }

  void Hear(const char* reply) {
    dynamic_cast<GenericDataForwarder&>(*screen->availablePicksForwarder).ForwardData(FromJson(reply));
  }
  std::string Shown() const {
    std::string all;
    for (const auto& display : screen->pickDisplays) all += display.awardTextAreas[0]->text + " ";
    return all;
  }

  Ref<CynDrasilPickScreen> screen;
  Ref<TestStep> turns;
};

// Sounds that last for a third of a second.
class CynDrsl_5RSoundsTest : public WorldTest {
 protected:
  std::vector<Ref<AudioHolder>> Sounds(const std::string& names) {
    std::vector<Ref<AudioHolder>> sounds;
    for (const char name : names) {
      auto& holder = stage.AddChild(std::string(1, name), false).Add<AudioHolder>();
      holder.clip = &*clip;
      holder.loadOnEnable = true;
      holder.Owner().SetActive(true);
      sounds.emplace_back(&holder);
      all.emplace_back(&holder);
    }
    Frames(2);
    return sounds;
  }
  // Those that are heard now.
  std::string Heard() const {
    std::string heard;
    for (const auto& each : all) heard += each->isPlaying ? each->Owner().name : "";
    return heard;
  }

 private:
  const std::string file = SoundFileOf(0.33f);
  const Owned<AudioClip> clip = Make<AudioClip>(file);
  std::vector<Ref<AudioHolder>> all;
};

}  // namespace

TEST_F(CynDrsl_5RPicksTest, OpensWhenBothThePlayerAndTheServerAreReady) {
  for (const bool answersEarly : {true, false}) {
    screen->Cleanup();
    screen->Show(false, true);
    Touch(1);
    EXPECT_EQ(Server().TakeRequests(), "machine/spin");
    EXPECT_FALSE(IsOpen(0));
    if (answersEarly) Hear(R"({"AvailablePicks": [10, 7, 15]})");
    turns->Finish();
    EXPECT_EQ(Diary(), answersEarly ? "Poclosed" : "P");
    if (!answersEarly) Hear(R"({"AvailablePicks": [10, 7, 15]})");
    EXPECT_EQ(Diary(), answersEarly ? "" : "oclosed");
    EXPECT_EQ(Shown(), "7 0 15 ");
    Hear(R"({"Winnings": {}})");  // of the first free game
    EXPECT_EQ(Diary(), "");
    Game().RequestManager().PendingServerResponse = false;
  }
}

TEST_F(CynDrsl_5RPicksTest, GoesOnWithWhatWasPicked) {
  Hear(R"({"AvailablePicks": [8, 5, 12]})");
  screen->OnPowerHitGameLoaded("BonusChoice", FromJson(R"({"ID": 3, "GameData": {"PickIndex": 2}})"), {});
  screen->Show(false, false);
  screen->PerformPowerhit();
  EXPECT_FALSE(IsOpen(0));
  EXPECT_EQ(container->AvailablePickButtons().size(), 2u);
  turns->Finish();
  EXPECT_EQ(Diary(), "Poclosed");
  EXPECT_EQ(Shown(), "5 12 0 ");
  EXPECT_EQ(Server().TakeRequests(), "");

  // Who had not picked yet may do so, and who was refused may try again.
  screen->OnPowerHitGameLoaded("BonusChoice", {}, {});
  screen->PerformPowerhit();
  EXPECT_TRUE(IsOpen(0));
  Touch(0);
  screen->PickRefused();
  EXPECT_TRUE(IsOpen(0));
  EXPECT_EQ(Diary(), "PP/");
}

// The counter says how many free games there are.
TEST_F(CynDrsl_5RPicksTest, GoesOnThoughNobodySaysWhatTheyHeld) {
  screen->OnPowerHitGameLoaded("BonusChoice", FromJson(R"({"ID": 3, "GameData": {"PickIndex": 2}})"), {});
  screen->PerformPowerhit();
  turns->Finish();
  EXPECT_EQ(Diary(), "Poclosed");
}

// The colours stop where they are, unless they are just changing.
TEST_F(CynDrsl_5RPicksTest, ColoursStopBetweenTheirChanges) {
  static const Bundle clips("clips", {{"Colours.clip.json", R"({ "length": 2, "loops": true,
      "tracks": { ".": { "position": [ [0, [0, 0, 0]], [2, [200, 0, 0]] ] } } })"}});
  auto& player = stage.AddChild("Times").Add<ClipPlayer>();
  auto& colours = stage.AddChild("Colours").Add<CynDrasilMultiplierColorAnimation>();
  colours.animationComponent = &player;
  colours.animationClip = clips.Get<Clip>("Colours");
  colours.waitForAnimationEnd = false;
  std::string places;
  for (const int frames : {30, 12, 60}) {  // from 0 to 0.5, to 0.7 and over the end
    colours.PerformDelayAction({});
    Frames(frames);
    colours.Cleanup();
    Frames(20);
    places += std::to_string(std::lround(player.Owner().localPosition.x / 10)) + " ";
  }
  EXPECT_EQ(places, "5 7 17 ");
}

// Another sound each time, and something builds up after the fourth, unless the player is faster.
TEST_F(CynDrsl_5RSoundsTest, TheMultiplierBuildsUp) {
  auto& multiplier = stage.Add<CynDrasilIncrementalMultiplierAudio>();
  multiplier.MultAudioHolders = Sounds("abc");
  multiplier.BuildUpAudioHolders = Sounds("!");
  std::string heard;
  for (int game = 1; game <= 8; ++game) {
    multiplier.PerformDelayAction({});
    Frames(3);
    heard += Heard();
    Frames(game == 4 ? 30 : 70);
    heard += Heard();
  }
  EXPECT_EQ(heard, "abcabcab!");

  multiplier.WaitForAudio = true;
  Object listener;
  int answers = 0;
  for (const bool tells : {false, true}) {
    multiplier.PerformDelayAction({&listener, [&](IDelayElement&) { ++answers; }});
    multiplier.InterruptReset(tells);
    EXPECT_EQ(answers, tells ? 1 : 0) << "a flow that is cut short must not go on";
  }
}

TEST_F(CynDrsl_5RSoundsTest, CountsWithASoundForEachGame) {
  auto& forwarder = stage.Add<FreeGamesParametersForwarder>();
  auto& counter = stage.Add<CynDrasilFreeGamesCounter>();
  counter.freeGamesForwarder = &forwarder;
  counter.incrementAudios = Sounds("abcd");
  counter.VOAwardedAudio = Sounds("123");
  Frames(1);
  IFreeGamesParameters games;
  games.FreeGamesAwarded = 3;
  forwarder.DataReceived(games);
  counter.RollupTotalGamesText();
  std::string heard = Heard();
  for (int i = 0; i < 3; ++i) {
    Frames(12);
    heard += " " + Heard();
  }
  EXPECT_EQ(heard, "a ab bc3 c3");
}

}  // namespace Games::CynDrsl_5R
