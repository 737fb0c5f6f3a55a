#include "TestCabinet.h"
#include "TestClips.h"
#include "WorldTest.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "games/titles/JorvaneProg/MinigameScene.h"
#include "games/titles/JorvaneProg/VerticalPaytable.h"
#include "games/titles/JorvaneProg/WinSteps.h"

namespace Games::JorvaneProg {

// A list with twelve entries. The third stands in the middle, and each of the others 100 below the one before.
class JorvaneProgListTest : public WorldTest {
 protected:
  JorvaneProgListTest() {
    SceneObject& object = stage.AddChild("List", false);
    list = &object.Add<VerticalPaytableDragComponent>();
    for (int i = 0; i < 12; ++i) {
      SceneObject& entry = object.AddChild(i == 0 ? "JackProgPot" : "Entry");
      entry.localPosition.y = 155 - 100 * static_cast<float>(i);
      list->winsByName.push_back({"W" + std::to_string(i) + ".2", &entry.Add<ClipPlayer>()});
    }
    list->winsForwarder = &wins;
    list->winCycleController = &stage.AddChild("Cycle").Add<Shared::WinCycleController>();
    list->winAnimationClip = TestClips().Get<Clip>("ReelWind");
    list->progressiveAnimationClip = TestClips().Get<Clip>("ReelBounce");
    list->upArrow = &stage.AddChild("Up").Add<Foundation::AnalyticButton>();
    list->downArrow = &stage.AddChild("Down").Add<Foundation::AnalyticButton>();
    object.SetActive(true);
    Frames(1);
  }

  void Win(std::vector<std::string> names) {
    Shared::WinList all;
    for (const std::string& name : names) {
      all.push_back(MakeCounted<Shared::IWinData>());
      all.back()->WinName = name;
      all.back()->AwardValue = std::ssize(all);
      all.back()->SymbolLocations.resize(2);
    }
    wins.ForwardWins(all);
  }
  int Place() const { return static_cast<int>(std::lround(list->Owner().localPosition.y)); }
  int After(const Ref<Foundation::AnalyticButton>& arrow) {
    arrow->ClickEvent(*arrow);
    Frames(200);
    return Place();
  }
  bool Plays(int entry, const char* clip) const { return list->winsByName[entry].animation->IsPlaying(clip); }

  Shared::WinsForwarder& wins = stage.Add<Shared::WinsForwarder>();
  Ref<VerticalPaytableDragComponent> list;
  int ended = 0;
  const Shared::DelayCallback done{&stage, [this](Shared::IDelayElement&) { ++ended; }};
};

TEST_F(JorvaneProgListTest, StepsFromEndToEnd) {
  EXPECT_FALSE(list->upArrow->Owner().Active());
  EXPECT_EQ(After(list->upArrow), 0);
  for (const int place : {300, 600, 700, 700}) EXPECT_NEAR(After(list->downArrow), place, 1);
  for (const int place : {400, 100, 0, 0}) EXPECT_NEAR(After(list->upArrow), place, 1);
}

TEST_F(JorvaneProgListTest, BeginsAnewWithEachSpin) {
  for (int spin = 0; spin < 2; ++spin) {
    EXPECT_NEAR(After(list->downArrow), 300, 1);
    list->downArrow->ClickEvent(*list->downArrow);
    Frames(5);
    list->ResetScrollPosition();
    Frames(200);
    EXPECT_EQ(Place(), 0) << "it has stopped rolling";
  }
}

TEST_F(JorvaneProgListTest, FollowsTheFinger) {
  list->OnBeginDrag({0, {0, 100}, {}});
  list->OnDrag({0, {0, 350}, {}});
  EXPECT_EQ(Place(), 250);
  EXPECT_TRUE(list->upArrow->Owner().Active());
  list->OnDrag({0, {0, 2000}, {}});
  EXPECT_EQ(Place(), 825);
  EXPECT_FALSE(list->downArrow->Owner().Active());
  list->OnDrag({0, {0, 0}, {}});
  EXPECT_EQ(Place(), 0);
  Win({"W7"});
  list->PerformDelayAction(done);
  Frames(5);
  list->OnBeginDrag({0, {0, 0}, {}});
  EXPECT_EQ(ended, 1) << "it no longer rolls to the win";
}

TEST_F(JorvaneProgListTest, RollsToTheGreatestWin) {
  list->PerformDelayAction(done);
  EXPECT_EQ(ended, 1) << "nothing has won";
  Win({"W3", "W7"});
  list->PerformDelayAction(done);
  list->winCycleController->WinDisplayed("", 0);
  EXPECT_TRUE(Plays(7, "ReelWind"));
  Frames(20);
  EXPECT_EQ(ended, 1);
  Frames(200);
  EXPECT_NEAR(Place(), 500, 1);
  EXPECT_EQ(ended, 2);

  SceneObject& back = stage.AddChild("Back");
  back.Add<JorvaneProgResetPatableScrollDelay>().paytable = list;
  back.Get<JorvaneProgResetPatableScrollDelay>()->PerformDelayAction(done);
  EXPECT_EQ(Place(), 0);
  list->winCycleController->WinDisplayed("", 0);
  EXPECT_FALSE(Plays(7, "ReelWind")) << "that win is over";

  Win({"W0"});
  list->winCycleController->WinDisplayed("", 0);
  EXPECT_TRUE(Plays(0, "ReelBounce")) << "a jackpot has a clip of its own";
}

TEST_F(JorvaneProgListTest, DoesNotWaitForWhatItLacks) {
  Win({"Unknown"});
  list->PerformDelayAction(done);
  EXPECT_EQ(ended, 1);
  EXPECT_EQ(Place(), 0);
  EXPECT_NE(TakeLog().find("Win name, Unknown.2, is not configured in the VerticalPaytableDragComponent."),
            std::string::npos);
}

using JorvaneProgMinigameTest = WorldTest;

TEST_F(JorvaneProgMinigameTest, SpinsByItselfAfterHalfAMinute) {
  using Integration::CabinetInterface::ICabinetManager, Integration::CabinetInterface::TestCabinet;
  ICabinetManager::Use<TestCabinet>();
  const auto& autoPlay = dynamic_cast<TestCabinet&>(*ICabinetManager::Instance()).autoPlay;
  auto& step = stage.AddChild("Step").Add<JorvaneProgMinigameAutospinner>();
  step.PerformDelayAction({});
  Frames(29, 1);
  step.InterruptReset(true);
  Frames(9, 1);
  EXPECT_EQ(autoPlay, "") << "the player has spun";
  step.PerformDelayAction({});
  Frames(29, 1);
  EXPECT_EQ(autoPlay, "");
  Frames(2, 1);
  EXPECT_EQ(autoPlay, "spin");
}

TEST_F(JorvaneProgMinigameTest, TellsTheWayHomeFromOthers) {
  struct Dash : JorvaneBonusCompleteDashDataUpdater {
    using JorvaneBonusCompleteDashDataUpdater::TranisitionToBaseGameComplete;
  };
  auto& dash = stage.AddChild("Dash", false).Add<Dash>();
  EXPECT_FALSE(dash.TranisitionToBaseGameComplete());
  auto& place = stage.Add<Shared::FeatureNameDataForwarder>();
  dash.featureNameDataForwarder = &place;
  Frames(1);
  const std::tuple<const char*, const char*, bool> ways[] = {{"CarWash", "Base", true},
                                                             {"CarWash", "BaseGame", false},
                                                             {"CarWash", "Barber", false},
                                                             {"Base", "Base", false},
                                                             {"FlambrelProgressivesBonus", "Base", false}};
  for (const auto& [from, to, isEnd] : ways) {
    Shared::GameLocationManager::OnGameLocationChanged({from, from, to});
    EXPECT_EQ(dash.TranisitionToBaseGameComplete(), isEnd) << from << " " << to;
  }
}

}  // namespace Games::JorvaneProg
