#include "FromJson.h"
#include "TestCabinet.h"
#include "TestCasinoBundles.h"
#include "TestContent.h"
#include "WorldTest.h"
#include "cabinet/dash/BetUpMessages.h"
#include "cabinet/dash/DashTooltips.h"
#include "cabinet/dash/DashWinMeter.h"
#include "cabinet/dash/SpinButton.h"

namespace Vorq::Cabinet {

// What stands on the dash, each on its own.
class DashPartsTest : public WorldTest {
 protected:
  struct Witness : Object {
    void Started(float seconds) { diary += "started " + std::to_string(static_cast<int>(std::lround(seconds))) + " "; }
    void Complete(bool interrupted) { diary += interrupted ? "slammed " : "complete "; }
    std::string diary;
  };
  std::string Diary() { return std::exchange(witness.diary, ""); }

  Witness witness;
  const Bundle settings = LoadContent("settings"), application = LoadContent("application"),
               sprites = LoadContent("casino_shared_sprites"), audio = LoadContent("casino_shared_audio"),
               fonts = LoadContent("casino_shared_fonts"), cabinet = LoadContent("cabinet_configuration_default");
};

TEST_F(DashPartsTest, TheWinMeterCountsForAsLongAsTheWinIsCelebrated) {
  SceneObject& win = cabinet.Template("Dash")->Child("Body")->Child("Win")->Copy(stage);
  const auto meter = win.Get<DashWinMeter>();
  const auto shown = [&] { return win.Child("Amount")->Get<Label>()->text; };
  meter->RollupStartedEvent.Add(&witness, &Witness::Started);
  meter->RollupCompleteEvent.Add(&witness, &Witness::Complete);

  meter->PlayWinAnimation(100);
  EXPECT_EQ(Diary(), "started 0 complete ") << "nothing was won";
  EXPECT_EQ(shown(), "");

  meter->incrementScore = true;  // as in free games
  meter->currentSpin = {.TotalWinnings = 5000, .SpinWinnings = 800};
  meter->PlayWinAnimation(100);
  EXPECT_EQ(Diary(), "started 3 ") << "a win of eight times the bet";
  EXPECT_EQ(shown().substr(0, 3), "4,2");
  Frames(90);
  EXPECT_EQ(shown().substr(0, 2), "4,");
  Frames(120);
  EXPECT_EQ(shown(), "5,000");
  EXPECT_EQ(Diary(), "complete ");

  meter->incrementScore = false;
  meter->currentSpin.SpinWinnings = 1200;
  meter->PlayWinAnimation(1200);
  EXPECT_EQ(Diary(), "started 1 ") << "what the spin has cost is a small win";
  meter->SlamRollup();
  EXPECT_EQ(shown(), "1,200");
  EXPECT_EQ(Diary(), "slammed ");
  Frames(120);
  EXPECT_EQ(Diary(), "");

  meter->winMeterAnimator = nullptr;
  meter->PlayWinAnimation(1200);
  Frames(2);
  EXPECT_EQ(Diary(), "started 0 complete ") << "nothing ends before it begins, or the next spin would start within";
}

// Some servers tell only what the bonus itself has won.
TEST_F(DashPartsTest, TheWinMeterKeepsWhatABetHasWonBeforeABonus) {
  SceneObject& win = cabinet.Template("Dash")->Child("Body")->Child("Win")->Copy(stage);
  const auto meter = win.Get<DashWinMeter>();
  const auto shown = [&](double total, double spin) {
    meter->currentSpin = {.TotalWinnings = total, .SpinWinnings = spin};
    meter->PlayWinAnimation(100);
    meter->SlamRollup();
    return win.Child("Amount")->Get<Label>()->text;
  };
  meter->BeginBet();
  meter->TakeReply(500, 10'500);
  EXPECT_EQ(shown(0, 500), "500");
  meter->incrementScore = true;
  meter->TakeReply(300, 10'800);
  EXPECT_EQ(shown(100, 100), "600") << "the first of two presents";
  EXPECT_EQ(shown(100, 100), "600") << "stopped by the player";
  EXPECT_EQ(shown(300, 200), "800");
  meter->TakeReply(300, 10'800);
  EXPECT_EQ(shown(300, 300), "800") << "said once more";
  meter->TakeReply(0, 10'800);
  EXPECT_EQ(shown(0, 0), "800") << "a bonus of nothing";
  meter->TakeReply(50, 10'850);
  EXPECT_EQ(shown(0, 50), "850") << "without any total";
  meter->incrementScore = false;
  EXPECT_EQ(shown(300, 300), "850") << "at home";
  meter->BeginBet();
  EXPECT_EQ(shown(0, 300), "300") << "in another game, where a bonus was left open";
  meter->TakeReply(50, 10'750);
  EXPECT_EQ(shown(0, 50), "50");
  meter->ReopenBet(400, 400, 10'750);
  EXPECT_EQ(shown(400, 400), "400") << "a bonus that is seen once more";
  meter->TakeReply(30, 10'780);
  EXPECT_EQ(shown(0, 30), "430") << "in the next one";
}

// The player has left the game while it came to its end.
TEST_F(DashPartsTest, TheWinMeterTakesItsSoundsAlong) {
  SceneObject& win = cabinet.Template("Dash")->Child("Body")->Child("Win")->Copy(stage);
  const int end = audio.Get<AudioClip>("win_small")->SoundId();
  const auto isHeard = [&] { return Foundation::AudioManager::GetGrouping().IsClipPlaying(end); };
  Frames(3);
  win.Get<WinMeterAnimator>()->PlayWinAnimation(2);
  for (int frame = 0; frame < 300 && !isHeard(); ++frame) Frames(1);
  ASSERT_TRUE(isHeard());
  win.SetActive(false);
  Frames(2);
  EXPECT_FALSE(isHeard());
}

TEST_F(DashPartsTest, SpinBeckonsOnlyWhenItCanBePressed) {
  SceneObject& spin = cabinet.Template("Dash")->Child("Body")->Child("Spin")->Copy(stage);
  const auto button = spin.Get<SpinButton>();
  for (const bool isLit : {false, true}) {
    isLit ? button->Enable() : button->Disable();
    button->SetButtonSkin(SpinButton::SpinButtonSkin::Spin);
    EXPECT_EQ(spin.Get<Animator>()->speed, isLit ? 1.0f : 0.0f);
  }
  static_cast<IPointerHandler&>(*button).OnPointerDown({});
  EXPECT_TRUE(spin.Child("Charge")->Active());
  spin.SetActive(false);
  EXPECT_FALSE(spin.Child("Charge")->Active()) << "where the finger is then, it doesn't know";
}

TEST_F(DashPartsTest, ANotificationNamesTheLeastBetForTheJackpot) {
  SceneObject& notification = cabinet.Template("Dash_Notification")->Copy(stage);
  notification.Get<DashNotification>()->SetMinimumBet(5000);
  EXPECT_EQ(notification.Child("NotQualified")->Child("Text")->Get<Label>()->text, "Bet 5,000 for the jackpot");
}

TEST_F(DashPartsTest, MessagesAboveTheDashTakeTurns) {
  Integration::CabinetInterface::ICabinetManager::Use<Integration::CabinetInterface::TestCabinet>();
  Integration::ICasinoAssetBundleManager::Use<TestCasinoBundles>();
  for (const char* name : {"A", "B", "C", "c"}) {
    TestCasinoBundles::Templates().AddChild(name).Load(R"({ "components": [
        { "Vorq.Cabinet.BetUpMessage": { "MessageContainer": "Box", "WaitTime": 1 } } ], "children": [ { "name": "Box" } ] })");
  }
  stage.Load(R"({ "components": [ { "Vorq.Cabinet.BetUpMessageController": { "betUpMessageContainer": "Messages" } } ],
                  "children": [ { "name": "Messages" } ] })");
  const auto messages = stage.Get<BetUpMessageController>();
  const auto shown = [&] {
    std::string names;
    for (const auto& message : stage.Child("Messages")->Children()) {
      if (message->Child("Box")->Active()) names += message->name.front();
    }
    return names;
  };
  messages->SetData(FromJson(R"({"list":[
      {"threshold":3,"aboveAssetId":"messages/A"},
      {"threshold":3,"aboveAssetId":"messages/B"},
      {"threshold":5,"aboveAssetId":"messages/C","belowAssetId":"messages/c"}]})")["list"]);
  messages->SetBetIndex(4);
  EXPECT_EQ(shown(), "");
  std::string order;
  for (int i = 0; i < 4; ++i) {
    Frames(61);
    order += shown();
  }
  EXPECT_EQ(order, "BcAB") << "the bet is too low for C";
  messages->Pause();
  Frames(200);
  EXPECT_EQ(shown(), "");
  messages->Resume();
  Frames(61);
  EXPECT_EQ(shown(), "c");
}

TEST_F(DashPartsTest, TheSuperBetExplainsItselfOnce) {
  const std::string view = R"("components": [ { "Engine.Animator": { "controller": "application/Pop" } }, )";
  stage.Load(
      R"({ "components": [ { "Vorq.Cabinet.SuperBet": { "Module": "Module", "Tooltip": "Tooltip", "TooltipButton": "Button" } } ],
      "children": [ { "name": "Module", )" +
      view + R"({ "Foundation.AnimatedComponent": { "ComponentAnimator": "." } } ] },
                    { "name": "Tooltip", )" +
      view + R"({ "Foundation.SelfClosingAnimatedComponent": { "ComponentAnimator": "." } } ] },
                    { "name": "Button", "components": [ { "Foundation.AnalyticButton": {} } ] } ] })");
  const auto superBet = stage.Get<SuperBet>();
  const auto shown = [&] {
    return std::string(stage.Child("Module")->Active() ? "module " : "") +
           (stage.Child("Tooltip")->Active() ? "tooltip" : "");
  };
  const auto press = [&] {
    const auto button = stage.Child("Button")->Get<Foundation::AnalyticButton>();
    Input::Release(0, {});
    button->ClickEvent(*button);
    Frames(40);
  };
  EXPECT_EQ(shown(), "");
  superBet->Show();
  Frames(40);
  EXPECT_EQ(shown(), "module tooltip");
  superBet->Enable();
  superBet->Enable();
  press();
  EXPECT_EQ(shown(), "module ");
  superBet->Disable();
  press();
  EXPECT_EQ(shown(), "module ");
  superBet->Hide(true);
  EXPECT_EQ(shown(), "");
}

}  // namespace Vorq::Cabinet
