#include "TestContent.h"
#include "WorldTest.h"
#include "casino/loading/GameLoadingScreen.h"
#include "casino/lobby/ContentBundles.h"

namespace Vorq::Casino {

// A slate with a bar, messages for three seconds and a button that skips them.
class GameLoadingScreenTest : public WorldTest {
 protected:
  GameLoadingScreenTest() {
    Integration::ICasinoAssetBundleManager::Use<ContentBundles>();
    stage.Load(R"({ "children": [
      { "name": "Slate", "components": [
          { "Engine.Animator": { "controller": "application/Still" } },
          { "Vorq.Casino.GameLoadingScreen": { "ComponentAnimator": ".", "loadBarContainer": "Bar", "skipButton": "Skip",
                                               "loadingMessages": "Messages", "loadingStatus": "Status" } } ],
        "children": [ { "name": "Bar", "rect": {} }, { "name": "Skip", "components": [ { "Foundation.AnalyticButton": {} } ] },
                      { "name": "Messages", "components": [ { "Vorq.Casino.RotatingLoadingMessages": {} } ] },
                      { "name": "Status", "components": [ { "Engine.Label": {} }, { "Vorq.Casino.CasinoTextFieldTMP": {} } ] } ] } ] })",
               &application);
    slate = stage.Child("Slate")->Get<GameLoadingScreen>();
    slate->LoadingSequenceCompleteEvent.Add({&*slate, [this] { ++completed; }});
    slate->SetFirstLoad(false);
    slate->Show();
  }
  void Wait(float seconds) { Frames(static_cast<int>(seconds * 60), 1 / 60.0f); }
  std::string Status() { return stage.Child("Slate")->Child("Status")->Get<Label>()->text; }
  bool CanSkip() { return stage.Child("Slate")->Child("Skip")->Active(); }
  void ShowAllMessages() {
    stage.Child("Slate")->Child("Messages")->Get<RotatingLoadingMessages>()->MessagesCompleteEvent();
  }

  const Bundle settings = LoadContent("settings"), application = LoadContent("application");
  Ref<GameLoadingScreen> slate;
  int completed = 0;
};

TEST_F(GameLoadingScreenTest, StaysUntilTheGameIsThereAndAllIsSaid) {
  EXPECT_EQ(Status(), "D");
  Wait(30);
  ShowAllMessages();
  EXPECT_EQ(completed, 0) << "the game is not there";
  slate->Hide();
  Wait(0.7f);
  EXPECT_EQ(completed, 1) << "the bar is full after half a second";
}

TEST_F(GameLoadingScreenTest, MayBeSkippedOnceTheGameIsThere) {
  Wait(1);
  EXPECT_FALSE(CanSkip());
  slate->Hide();
  Wait(0.7f);
  EXPECT_EQ(Status(), "G");
  EXPECT_EQ(completed, 0) << "something is still to be said";
  ASSERT_TRUE(CanSkip());
  auto& skip = *stage.Child("Slate")->Child("Skip")->Get<Foundation::AnalyticButton>();
  skip.ClickEvent(skip);
  EXPECT_EQ(completed, 1);
  ShowAllMessages();
  EXPECT_EQ(completed, 1);
}

}  // namespace Vorq::Casino
