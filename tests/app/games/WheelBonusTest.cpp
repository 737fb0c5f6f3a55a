/*
 * Plays a wheel bonus through the whole app: the test server deals a chosen wedge, the player sets
 * the wheel going by hand, by button or by waiting, and the tests check where it stops and what is
 * paid. WinTheWheel comes first in most tests, because it sets the wheel pointer that the touching
 * and measuring helpers use without a check. ExpectTheWedge closes a normal round, from the
 * turning wheel to the balance at home.
 */
#include "PictureSheet.h"
#include "app/AppTest.h"
#include "casino/events/ClientEvents.h"
#include "foundation/buttons/AnalyticButton.h"
#include "games/bonuses/wheels/WheelSpinButton.h"
#include "games/core/media/GameLayerAudio.h"

using Games::Shared::WheelSpinButton;

// The wheel of Triple Sevens, spun in every way there is. To be looked at: build/road/wheel *.png.
class WheelBonusTest : public AppTest {
 protected:
  void StartInTheGame() {
    Start();
    // Drag counts its time in the same step of 1/40 second per frame, so the two have to change
    // together.
    player.emplace(*world, 1 / 40.0f);
    EnterTheLobby();
    OpenTheGame("TrpOstrano7");
  }
  void WinTheWheel(int wedge) {
    StartInTheGame();
    server.DealNext({"wheel " + std::to_string(wedge)});
    ASSERT_TRUE(player->Tap("Spin"));
    // The wheel can be active while the curtain still hides it, so both are awaited before anyone
    // touches it.
    ASSERT_TRUE(player->WaitUntil([&] { return IsShown() && !player->Find("Curtain"); }, 60));
    wheel = &player->Find("Pivot")->GetAbove<WheelSpinButton>()->Owner();
    player->Watch(0.5f);
  }
  // The scene must be loaded already; only the active state of its child tells whether the wheel
  // is on show.
  static bool IsShown() { return Scenes::Instance().Find("WheelBonus")->Child("WheelBonus")->Active(); }
  // A point of the wheel on the screen, by its angle from the top and its distance from the middle.
  glm::vec2 At(float degrees, float distance = 200) const {
    const float angle = glm::radians(degrees);
    // Positive degrees run anticlockwise, like the angle of the Pivot: At(90) lies 200 to the left
    // of the middle. The point is taken in the space of the wheel, not of the Pivot that Angle
    // reads.
    const glm::vec3 place = wheel->ToWorld({-distance * std::sin(angle), distance * std::cos(angle), 0});
    return Canvas::Above(*wheel)->ViewCamera()->WorldToScreen(place);
  }
  void Touch(float degrees, float seconds) {
    Input::Press(0, At(degrees));
    player->Watch(seconds);
    Input::Release(0, At(degrees));
    player->Watch(0.05f);
  }
  // Takes hold of the wheel and turns it by hand.
  void Drag(float from, float to, float seconds) {
    Input::Press(0, At(from));
    player->Watch(0.1f);
    for (float time = 0; time < seconds; time += 1 / 40.0f) {
      // The speed follows from the arguments: 20 to 50 in 1.5 seconds is 20 degrees a second, -60
      // to 100 in 0.4 seconds is 400. The last move stops short of the end, which the release then
      // names.
      Input::Move(0, At(glm::mix(from, to, time / seconds)));
      player->Frame();
    }
    Input::Release(0, At(to));
    player->Watch(0.05f);
  }
  float Angle() const { return wheel->Child("Pivot")->LocalAngles().z; }
  bool HasSpun() const { return wheel->Get<WheelSpinButton>()->SpinButtonPressed(); }

  // The wheel turns to that wedge and the game goes home with the coins.
  void ExpectTheWedge(int wedge) {
    // A failed ASSERT leaves only this method, and the calling test runs on.
    ASSERT_TRUE(HasSpun());
    ASSERT_TRUE(player->WaitUntil([&] { return player->Find("Summary"); }, 30));
    // Wedges are 22.5 degrees apart, 16 to the turn, and wedge n stops at minus n times that. For
    // wedge 7 an angle of 202.5 plus 157.5 gives 360, which the remainder folds to 0, so full
    // turns don't matter.
    EXPECT_NEAR(std::remainder(Angle() + 22.5f * static_cast<float>(wedge), 360.0f), 0, 0.1f);
    player->Watch(1);
    Look("wheel summary " + std::to_string(wedge));
    ASSERT_TRUE(player->WaitUntil([&] { return !IsShown() && !player->Find("Curtain"); }, 60));
    AwaitTheEndOfTheSpin();
    ExpectTheBalanceOfTheServer();
  }

  SceneObject* wheel = nullptr;
};

TEST_F(WheelBonusTest, IsThrown) {
  WinTheWheel(7);
  Look("wheel waits");
  Drag(20, 50, 1.5f);  // too gently: it swings back
  player->Watch(2);
  EXPECT_FALSE(HasSpun());
  EXPECT_NEAR(Angle(), 0, 0.1f);
  const float before = Angle();
  Drag(-60, 100, 0.4f);
  // The remainder lies between -180 and 180, so the direction is tested as well: an angle of 200
  // would become -160 and fail.
  EXPECT_GT(std::remainder(Angle() - before, 360.0f), 90) << "it follows the hand";
  PictureSheet sheet(4);
  for (int i = 0; i < 16; ++i) {
    player->Watch(0.5f);
    sheet.Add();
  }
  sheet.Save("build/road/wheel turns.png");
  ExpectTheWedge(7);
}

TEST_F(WheelBonusTest, IsHeardOnlyWhenItIsThere) {
  const auto isHeard = [](const char* bundle, const char* piece) {
    const int clip = Bundle::Loaded(bundle)->Get<AudioClip>(piece)->SoundId();
    return Games::Shared::GameLayerAudio::Grouping().IsClipPlaying(clip);
  };
  // WinTheWheel would be too late here, as the calm music has to be checked before the spin that
  // brings the wheel.
  StartInTheGame();
  player->Watch(2);
  EXPECT_TRUE(isHeard("game_trpostrano7", "music_calm"));
  EXPECT_FALSE(isHeard("game_trpostrano7", "music_feature"));
  server.DealNext({"wheel 3"});
  ASSERT_TRUE(player->Tap("Spin"));
  EXPECT_TRUE(player->WaitUntil([&] { return IsShown() && isHeard("game_trpostrano7", "music_feature"); }, 60));
}

TEST_F(WheelBonusTest, IsTappedAndStoppedByATouch) {
  WinTheWheel(2);
  Touch(45, 0.1f);
  player->Watch(2);
  Touch(45, 0.1f);
  // This 45 is wedge 2 times 22.5 and has nothing to do with where the finger landed. Touch waits
  // just 0.05 seconds after the release, so the second touch must bring the wheel to its wedge
  // almost at once.
  EXPECT_NEAR(std::remainder(Angle() + 45, 360.0f), 0, 0.1f);
  ExpectTheWedge(2);
}

TEST_F(WheelBonusTest, IsSpunByTheButtonOfTheDash) {
  WinTheWheel(13);
  ASSERT_TRUE(player->Tap("Spin"));
  ExpectTheWedge(13);
}

TEST_F(WheelBonusTest, SpinsByItselfWhenThePlayerDreams) {
  WinTheWheel(15);
  Drag(20, 50, 1.5f);
  Touch(50, 0.1f);  // while it swings back
  // Neither the gentle drag nor the touch may count as a spin. The wheel has to start by itself
  // more than 25 and at most about 31 seconds after that touch.
  player->Watch(25);
  EXPECT_FALSE(HasSpun());
  player->Watch(6);
  ExpectTheWedge(15);
}

TEST_F(WheelBonusTest, TellsWhoeverLeftMeanwhileWhatItHasPaid) {
  WinTheWheel(5);
  ASSERT_TRUE(player->Tap("Spin"));
  player->Watch(3);
  Look("wheel can be stopped");
  Kill();
  // This doesn't set the wheel pointer anew; it still holds the object from before the Kill, so
  // the rest of the test keeps to texts and the balance.
  StartInTheGame();
  ASSERT_TRUE(player->WaitFor("Summary"));
  // Has to be read as soon as the summary appears, while the shown coins still lag behind those of
  // the server.
  EXPECT_LT(Integration::CoinUtils::ConvertCoinStringToNumber(TextOf("Coins")), server.Coins())
      << "it is being counted";
  player->Watch(1);
  Look("wheel summary again");
  ComeHome();
  EXPECT_EQ(TextOf("Win/Amount"), "4,000");
  ExpectTheBalanceOfTheServer();
}

// First the player sees what the wheel has brought, and once he is back he is praised for it.
TEST_F(WheelBonusTest, IsPraisedOnceAtHome) {
  WinTheWheel(0);
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitFor("Summary", 30));
  ASSERT_TRUE(player->WaitFor("WinEvent_MassiveWin(Clone)", 30));
  EXPECT_FALSE(IsShown());
  player->Watch(9);
  Look("wheel praised");
  EXPECT_EQ(TextOf("WinEvent_MassiveWin(Clone)/Amount"), "12,000");
  ASSERT_TRUE(player->Tap("CollectWin"));
  player->Watch(1);
  Look("wheel praised and over");
  AwaitTheEndOfTheSpin();
  ExpectTheBalanceOfTheServer();
  // A spin without a win shows that the praise doesn't come a second time.
  Spin("loss");
  EXPECT_FALSE(player->Find("CollectWin"));
}

// What waits for him at home comes in between.
TEST_F(WheelBonusTest, AutoPlayGoesOnAfterItUntilThePlayerEndsIt) {
  StartInTheGame();
  server.DealNext({"wheel 2", "loss", "loss", "loss", "loss"});  // too little to be praised, which would end it
  ASSERT_TRUE(player->Tap("Spin", 1.2f));
  ASSERT_TRUE(player->WaitUntil([&] { return IsShown() && !player->Find("Curtain"); }, 60));
  const auto queue = Vorq::Casino::ICasinoModel::Instance()->EventQueueModel();
  // Queued while the wheel is on show, yet the popup is awaited only after the wheel has been
  // spun.
  queue->AddClientEventToQueue(MakeCounted<Vorq::Casino::TriggerUnderMaintenanceEvent>("We are back soon."), false);
  player->Watch(0.5f);
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitFor("Popup_UnderMaintenance(Clone)", 60));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Okay"));
  // Nobody has tapped Spin since the popup closed, so an active spin proves that auto play has
  // gone on.
  ASSERT_TRUE(player->WaitUntil([] { return State()->SpinActive(); }, 5));
  const auto isHomeOpen = [&] { return player->Find("Home")->Get<Foundation::AnalyticButton>()->EnabledState(); };
  EXPECT_FALSE(isHomeOpen());
  ASSERT_TRUE(player->Tap("Spin", 0.05f));
  EXPECT_TRUE(player->WaitUntil(isHomeOpen, 10));
}

TEST_F(WheelBonusTest, EndsEvenIfTheServerNamesAWedgeThatIsNotThere) {
  WinTheWheel(3);
  // Set only after WinTheWheel, so the reply that brought the wheel stays whole and the next one
  // is distorted. No angle is checked, since 99 lies beyond the 16 wedges; the way home and the
  // balance are what count.
  server.DistortNext("machine/spin", "data.spinResult.SpinResult.WheelBonusParameters.WedgeStops", "99");
  ASSERT_TRUE(player->Tap("Spin"));
  ComeHome();
  ExpectTheBalanceOfTheServer();
}
