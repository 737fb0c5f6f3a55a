#include <fmt/format.h>

#include <set>

#include "FromJson.h"
#include "app/AppTest.h"
#include "casino/features/bingo/BingoPickBonus.h"
#include "casino/features/bingo/BlackoutBonusPopup.h"
#include "casino/model/DataUpdateModel.h"
#include "casino/model/IDialogController.h"
#include "casino/model/features/IBingoModel.h"
#include "casino/model/features/IIntegratedAdsModel.h"
#include "casino/model/features/IPetModel.h"
#include "casino/shelves/CasinoStoreThumbnail.h"
#include "casino/views/DragComponent.h"
#include "foundation/audio/AudioManager.h"
#include "integration/INetworkManager.h"
#include "platform/services/local/LocalSocialNetwork.h"
#include "practice/server/Json.h"

using namespace Vorq::Casino;

namespace {

// Bingo as it is played: balls from the spins, the hall, and what a full card brings.
class BingoTest : public AppTest {
 protected:
  static Ref<IBingoModel> Model() { return ICasinoModel::Instance()->BingoModel(); }
  // What the server knows of the player.
  Practice::Json Own() {
    const Practice::Json players = Practice::Json::Read(folder.path / "practice-players.json");
    return players.Members().front().second["bingo"];
  }

  void SignIn() {
    Start();
    EnterTheLobby();
    CloseAllPopups();
  }
  void EnterTheHall(const std::string& name = "Popup_Bingo(Clone)") {
    ASSERT_TRUE(player->Tap("Footer_Bingo(Clone)"));
    const bool isOpen = player->WaitFor(name, 10);
    if (!isOpen) Look("in the way of bingo");
    ASSERT_TRUE(isOpen);
    player->Watch(1.5f);
  }
  // In which the player finds what is asked for by that name.
  void Open(const std::string& outcome, const std::string& name = "Popup_Bingo(Clone)") {
    server.DealAlways(outcome);
    SignIn();
    EnterTheHall(name);
  }

  BingoDash* Dash() { return player->FindAll<BingoDash>().at(0); }
  // The player may draw the next ball.
  bool MayPlay() {
    const auto popups = player->FindAll<BingoPopup>();
    if (popups.empty() || !popups[0]->ShownOrShowing() || !Dash()->DashEnabled()) return false;
    SceneObject* const button = player->Find("Play");
    return button && button->Get<Foundation::AnalyticButton>()->EnabledState();
  }
  // Whatever comes up in between is read and put away.
  bool AwaitTheNextPlay(float seconds = 15) {
    return player->WaitUntil(
        [&] {
          if (player->Find("Beside") && player->Find("Okay")) player->Tap("Okay");
          return MayPlay();
        },
        seconds);
  }
  void Play(const std::string& outcome = "") {
    if (!outcome.empty()) server.DealNext({outcome});
    ASSERT_TRUE(AwaitTheNextPlay());
    ASSERT_TRUE(player->Tap("Play"));
  }
  void PopABalloon() {
    player->Tap("Balloons_Theme(Clone)/Intro");
    for (auto* const icon : player->FindAll<BingoPickBonusIcon>()) {
      if (icon->EnabledState()) return void(player->Tap(icon->Owner()));
    }
  }
  // Pops balloons until the next card is there.
  void OpenPresents() {
    ASSERT_TRUE(player->WaitFor("Balloons_Theme(Clone)"));
    EXPECT_TRUE(player->WaitUntil(
        [&] {
          PopABalloon();
          player->Tap("Balloons_Theme(Clone)/Collect");
          return !player->Find("Balloons_Theme(Clone)");
        },
        40));
  }
};

}  // namespace

TEST_F(BingoTest, BallsFlyFromTheReelsToTheCard) {
  server.DealAlways("bingo");
  SignIn();
  OpenTheGame();
  const int before = Model()->BingoBallCount();
  bool isFlying = false;
  for (int spin = 0; spin < 40 && !isFlying; ++spin) {
    server.DealNext({"loss"});
    ASSERT_TRUE(player->Tap("Spin"));
    isFlying = player->WaitUntil([&] { return player->Find("BingoBall_Stream(Clone)") != nullptr; }, 5);
  }
  ASSERT_TRUE(isFlying);
  player->Watch(0.7f);
  Look("bingo balls fly");
  AwaitTheEndOfTheSpin();
  player->Watch(3);
  EXPECT_GT(Model()->BingoBallCount(), before);
  EXPECT_EQ(Model()->BingoBallCount(), Own()["balls"].Int());
  ASSERT_TRUE(TapBeside("Side_Bingo(Clone)"));
  player->Watch(1);
  Look("bingo beside a game");
  const std::string count = "Panel_Bingo(Clone)/Balls/Count", shown = TextOf(count);
  EXPECT_EQ(shown, std::to_string(Model()->BingoBallCount()));
  isFlying = false;
  for (int spin = 0; spin < 40 && !isFlying; ++spin) {
    server.DealNext({"loss"});
    ASSERT_TRUE(player->Tap("Spin"));
    isFlying = player->WaitUntil([&] { return player->Find("BingoBall_Stream(Clone)") != nullptr; }, 5);
  }
  ASSERT_TRUE(isFlying);
  EXPECT_EQ(TextOf(count), shown) << "until they are there";
  AwaitTheEndOfTheSpin();
  player->Watch(3);
  EXPECT_EQ(TextOf(count), std::to_string(Own()["balls"].Int()));
}

// For a film, or from whoever helps players.
TEST_F(BingoTest, BallsThatNoSpinHasBroughtAreThereAtOnce) {
  server.DealAlways("bingo");
  SignIn();
  const auto give = [](int balls) {
    Integration::INetworkManager::Instance()
        ->SelectProxy(Integration::ServerProxy::RGS)
        ->ServerMessageEvent(FromJson(fmt::format(
            R"({{"type": "UPDATE", "command": "BingoBallsAdded",
                 "data": {{"bingoBalls": {}, "powerUpBalls": 0, "bingoBallsAdded": 3, "powerUpBallsAdded": 0}}}})",
            balls)));
  };
  give(33);
  player->Watch(0.5f);
  EXPECT_EQ(TextOf("Footer_Bingo(Clone)/Count"), "33");
  EnterTheHall();
  give(36);
  player->Watch(0.5f);
  EXPECT_EQ(TextOf("Dash/Balls/Count"), "36");
  ASSERT_TRUE(player->Tap("Popup_Bingo(Clone)/Close"));
  player->Watch(2);
  OpenTheGame();
  ASSERT_TRUE(player->Tap("DecreaseBet"));  // the smallest brings none
  server.DealNext({"loss"});
  ASSERT_TRUE(player->Tap("Spin"));
  EXPECT_FALSE(player->WaitUntil([&] { return player->Find("BingoBall_Stream(Clone)") != nullptr; }, 4));
}

TEST_F(BingoTest, EachKindOfBallIsShown) {
  Open("bingo");
  Look("bingo hall");
  ASSERT_TRUE(player->Tap("PowerUps/Ask"));
  player->Watch(0.5f);
  Look("bingo power-up balls");
  Play("hit");
  player->Watch(0.45f);
  Look("bingo ball falls");
  player->Watch(0.45f);
  Look("bingo dauber");
  ASSERT_TRUE(AwaitTheNextPlay());
  Play("beside");
  ASSERT_TRUE(player->WaitFor("Beside"));
  player->Watch(1);
  Look("bingo beside the pattern");
  player->GoBack();
  player->Watch(0.5f);
  EXPECT_FALSE(player->Find("Okay")) << "the back key closes the note";
  Play("miss");
  ASSERT_TRUE(AwaitTheNextPlay());
  EXPECT_TRUE(player->WaitUntil([&] { return Own()["drawn"].Items().size() == 3; }, 5));
  Look("bingo three balls");
  ASSERT_TRUE(player->Tap("Popup_Bingo(Clone)/Info"));
  ASSERT_TRUE(player->WaitFor("Popup_Rules_Bingo(Clone)"));
  player->Watch(1);
  Look("bingo rules");
  player->GoBack();
  ASSERT_TRUE(AwaitTheNextPlay()) << "the back key closes them";
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Popup_Bingo(Clone)/Info"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Popup_Rules_Bingo(Clone)/Next"));
  player->Watch(1);
  Look("bingo rules 2");
  player->Swipe({-240, 0});
  Look("bingo rules 3");
  EXPECT_EQ(player->FindAll<Vorq::Casino::DragComponent>().at(0)->CurrentPageIndex(), 2) << "pages can be swiped";
  ASSERT_TRUE(player->Tap("Popup_Rules_Bingo(Clone)/Close"));
  EXPECT_TRUE(AwaitTheNextPlay());
  Screen::Set({2048, 1536});
  player->Watch(1);
  Look("bingo hall on a tablet");
  player->Watch(8);
  Look("bingo nudge on a tablet");
}

TEST_F(BingoTest, OpensWithALevelAndHasAPresentADay) {
  SignIn();
  player->Tap("Footer_Bingo(Clone)");
  player->Watch(1);
  Look("bingo is closed");
  EXPECT_FALSE(player->Find("Popup_Bingo(Clone)"));
  server.Give("PlayerLevel", 2);
  ASSERT_TRUE(player->WaitFor("Popup_Onboarding_TazzleBingo(Clone)", 10));
  player->Watch(1);
  Look("bingo is open");
  ASSERT_TRUE(player->Tap("Popup_Onboarding_TazzleBingo(Clone)/Button"));
  ASSERT_TRUE(player->WaitFor("Popup_Bingo(Clone)", 10));
  ASSERT_TRUE(AwaitTheNextPlay());
  Quit();
  server.PassTime(24 * 60 * 60);
  Start();
  EnterTheLobby();
  EXPECT_TRUE(CloseUntil("Popup_BingoBallsAdded(Clone)"));
  player->Watch(1);
  Look("bingo present");
  EXPECT_EQ(Model()->BingoBallCount(), 15);
  SceneObject* const count = player->Find("Footer_Bingo(Clone)/Count");
  ASSERT_TRUE(count);
  EXPECT_EQ(count->Get<Label>()->text, "15");
  ASSERT_TRUE(player->Tap("Popup_BingoBallsAdded(Clone)/Button"));
  EXPECT_TRUE(CloseUntil("Popup_Bingo(Clone)")) << "the button leads there";
}

// The battery is empty, the line breaks, the player leaves: at any moment, between any two balls.
TEST_F(BingoTest, NoBallIsLostOrDrawnTwice) {
  Open("bingo");
  Random random(3);
  int all = Own()["balls"].Int();
  for (int ball = 0; ball < 9; ++ball) {
    const std::string trouble = fmt::format("ball {}", ball);
    const bool isAnswerLost = ball == 5;
    server.SetSilent(isAnswerLost);
    Play(ball % 3 == 1 ? "hit" : ball % 3 == 2 ? "miss" : "beside");
    player->Watch(random.Range(0.0f, 1.6f));
    if (ball % 3 == 0) {
      Kill();
    } else if (ball % 3 == 1) {
      Quit();
    } else {
      server.DropConnections();
      server.SetSilent(false);
    }
    if (isAnswerLost) {  // it tells of fewer balls than there are when it comes at last
      server.Give("BingoBalls", 3);
      all += 3;
    }
    if (!world) {
      SignIn();
      EnterTheHall();
    }
    ASSERT_TRUE(AwaitTheNextPlay(25)) << trouble;
    Practice::Json own;
    const auto areAllThere = [&] {  // it is written once a second
      own = Own();
      return own["balls"].Int() + std::ssize(own["drawn"].Items()) == all;
    };
    EXPECT_TRUE(player->WaitUntil(areAllThere, 5)) << trouble;
    const auto drawn = own["drawn"].ListOf<int>();
    EXPECT_EQ(drawn.size(), std::set<int>(drawn.begin(), drawn.end()).size()) << trouble;
    EXPECT_EQ(Model()->BingoBallCount(), own["balls"].Int()) << trouble;
    const BingoPatternData card = *Model()->CurrentCardData();
    for (const auto& column : card.BingoSquares) {
      for (const BingoSquareData& square : column) {
        EXPECT_EQ(square.Stamped, square.IsFree || std::ranges::count(drawn, square.NumberValue) > 0)
            << trouble << ", " << square.DisplayName;
      }
    }
  }
}

TEST_F(BingoTest, NobodyWaitsForABallThatCannotBeRead) {
  Open("bingo");
  for (const char* delivered :
       {"null", R"({"bingoBalls":null})", R"({"bingoBalls":9,"currentBingoBall":{"column":-7,"numberValue":3}})"}) {
    SCOPED_TRACE(delivered);
    server.SetSilent(true);
    Play();
    player->Watch(0.5f);
    const std::string reply = fmt::format(
        R"({{"type":"RESPONSE","command":"minigame/play/TazzleBingoGame","data":{{"delivered":{}}}}})", delivered);
    Integration::INetworkManager::Instance()
        ->SelectProxy(Integration::ServerProxy::RGS)
        ->ServerMessageEvent(FromJson(reply));
    EXPECT_TRUE(AwaitTheNextPlay(5));
    EXPECT_NE(TakeCaught(), "");
    server.SetSilent(false);
  }
}

TEST_F(BingoTest, AFullPatternBringsPresentsAndTheNextCard) {
  Open("bingo bonus");
  const std::int64_t coins = server.Coins();
  Play("hit");
  ASSERT_TRUE(player->WaitFor("Bingo"));
  player->Watch(1.4f);
  Look("bingo!");
  ASSERT_TRUE(player->WaitFor("Balloons_Theme(Clone)"));
  player->Watch(1);
  Look("bingo presents 1");
  // Whoever was interrupted finds open what he has opened.
  ASSERT_TRUE(player->Tap("Intro"));
  const auto icons = player->FindAll<BingoPickBonusIcon>();
  ASSERT_TRUE(player->WaitUntil([&] { return icons.at(4)->EnabledState(); }));
  ASSERT_TRUE(player->Tap(icons[4]->Owner()));
  player->Watch(1);
  Look("bingo presents 2");
  Kill();
  SignIn();
  EnterTheHall();
  ASSERT_TRUE(player->WaitFor("Balloons_Theme(Clone)"));
  player->Watch(0.5f);
  EXPECT_TRUE(player->FindAll<BingoPickBonusIcon>().at(4)->PrizeRevealed());
  OpenPresents();
  const std::int64_t won = server.Coins() - coins;
  EXPECT_GE(won, 3000);
  ASSERT_TRUE(AwaitTheNextPlay());
  player->Watch(2);
  Look("bingo level 2");
  EXPECT_EQ(Model()->CurrentCardData()->Level, 2);
  EXPECT_EQ(Player()->CoinBalance(), server.Coins());
  ASSERT_TRUE(player->Tap("Close"));
  player->Watch(3);
  ExpectTheBalanceOfTheServer();
}

// Whoever plays with friends may tell them.
TEST_F(BingoTest, PresentsCanBeShared) {
  Open("bingo bonus");
  auto& network = Platform::LocalSocialNetwork::InUse();
  network.account = {"me", std::numeric_limits<std::int64_t>::max()};
  network.LogIn({}, [](const auto&) {});
  Play("hit");
  const bool isAsked = player->WaitUntil(
      [&] {
        PopABalloon();
        return player->Find("Balloons_Theme(Clone)/Share") != nullptr;
      },
      40);
  ASSERT_TRUE(isAsked);
  player->Watch(0.5f);
  ASSERT_TRUE(player->Tap("Balloons_Theme(Clone)/Share"));
  OpenPresents();
  EXPECT_EQ(network.sharedLink, "https://www.quenbury.example/bingo");
  EXPECT_TRUE(AwaitTheNextPlay());
}

// One comes up where PLAY was.
TEST_F(BingoTest, WhoeverTapsOnPopsNoBalloon) {
  Open("bingo bonus");
  server.DealNext({"hit"});
  ASSERT_TRUE(AwaitTheNextPlay());
  const Rect button = player->Find("Play")->Rect()->WorldRect();
  const glm::vec2 place(Canvas::Above(*player->Find("Play"))->ViewCamera()->WorldToScreen({button.Center(), 0}));
  const auto mayPick = [&] {
    const auto balloons = player->FindAll<BingoPickBonusIcon>();
    return !balloons.empty() && balloons.back()->EnabledState();
  };
  for (int taps = 0, late = 0; taps < 100 && late < 10; ++taps) {
    Input::Press(0, place);
    player->Watch(0.1f);
    Input::Release(0, place);
    player->Watch(0.2f);
    late += mayPick();
  }
  ASSERT_TRUE(mayPick());
  const auto isOpen = [](const BingoPickBonusIcon* balloon) { return balloon->PrizeRevealed(); };
  EXPECT_TRUE(std::ranges::none_of(player->FindAll<BingoPickBonusIcon>(), isOpen));
}

TEST_F(BingoTest, PresentsAreAwaitedThatGotLostWithTheLine) {
  Open("bingo bonus");
  server.DistortNext("BingoCardBonus", "command", R"("Lost")");
  Play("hit");
  player->Watch(4);
  EXPECT_FALSE(MayPlay());
  server.DropConnections();
  EXPECT_TRUE(player->WaitFor("Balloons_Theme(Clone)"));
}

// There are twelve, and what he opened last time was among others.
TEST_F(BingoTest, PresentsEndWhenNoneIsLeftToOpen) {
  Open("bingo bonus");
  server.DistortNext("BingoCardBonus", "data", R"({"assetId": "casino_bingo/Balloons_Theme", "coinsAwarded": 600,
      "alreadyPicked": [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14], "availablePicks": [],
      "powerHitData": {"displayIndices": [15, 3]}})");
  Play("hit");
  OpenPresents();
  EXPECT_TRUE(AwaitTheNextPlay());
}

TEST_F(BingoTest, APatternOfAnotherSizeKeepsNobody) {
  server.DistortNext("BingoCardUpdate", "data.patternList", R"(["1111"])");
  Open("bingo");
  EXPECT_TRUE(MayPlay());
}

// The last one had less time left, and its clock was running.
TEST_F(BingoTest, ACardThatHasNotBegunShowsAllItsTime) {
  Open("bingo bonus");
  server.PassTime(5 * 60 * 60);
  Play("hit");
  server.DistortNext("BingoCardUpdate", "data.expiryTime", "null");
  OpenPresents();
  ASSERT_TRUE(AwaitTheNextPlay());
  ASSERT_FALSE(Model()->ExpiryTime());
  player->Watch(2);
  EXPECT_EQ(TextOf("Popup_Bingo(Clone)/Time/Clock"), "7 days 12 hrs");
}

TEST_F(BingoTest, PresentsThatTheServerDoesNotTakeNoteOfKeepNobody) {
  Open("bingo bonus");
  Play("hit");
  ASSERT_TRUE(player->WaitFor("Balloons_Theme(Clone)"));
  server.RefuseNext("casino/presentationComplete");
  OpenPresents();
  const auto overlay = IAnimationOverlayController::Instance();
  EXPECT_FALSE(overlay->IsAnimationPlaying({AnimationOverlayType::CoinStream})) << "nothing is paid yet";
  ASSERT_TRUE(player->WaitUntil([&] { return !player->Find("Popup_Bingo(Clone)"); }, 5));
  player->Watch(1);
  EnterTheHall();
  OpenPresents();
  ASSERT_TRUE(AwaitTheNextPlay());
  EXPECT_EQ(Model()->CurrentCardData()->Level, 2);
  ExpectTheBalanceOfTheServer();
}

// It is paid when he is back in the lobby, with no popup to bring the coins.
TEST_F(BingoTest, WhoIsSignedOutInABonusSeesWhatItPaid) {
  Open("bingo bonus");
  Play("hit");
  ASSERT_TRUE(player->WaitFor("Balloons_Theme(Clone)"));
  const std::int64_t coins = server.Coins();
  for (int present = 0; present < 3; ++present) {
    BingoPickBonusIcon* open = nullptr;
    ASSERT_TRUE(player->WaitUntil(
        [&] {
          player->Tap("Balloons_Theme(Clone)/Intro");
          for (auto* const icon : player->FindAll<BingoPickBonusIcon>()) open = icon->EnabledState() ? icon : open;
          return open != nullptr;
        },
        10));
    player->Tap(open->Owner());
    player->Watch(0.6f);
  }
  SceneObject& bonus = *player->Find("Balloons_Theme(Clone)");
  ASSERT_TRUE(player->WaitUntil([&] { return Practice::PracticePlayer::Find(bonus, "Collect") != nullptr; }, 10));
  server.EndSessions();
  ASSERT_TRUE(player->WaitFor("Dialog_Message_ReconnectTimeout(Clone)"));
  player->Watch(12);
  ASSERT_TRUE(player->Tap("Accept"));
  ASSERT_TRUE(player->WaitUntil([&] { return server.Coins() > coins; }, 20));
  ExpectTheBalanceOfTheServer();
}

// Tapped as fast as the button allows, and drawn by itself.
TEST_F(BingoTest, ACardIsFilledByTappingAndByWaiting) {
  Open("bingo");
  const auto level = [] { return Model()->CurrentCardData()->Level; };
  const auto fill = [&](int from) {
    EXPECT_TRUE(player->WaitUntil(
        [&] {
          if (player->Find("Beside") && player->Find("Okay")) player->Tap("Okay");
          if (from == 1) player->Tap("Play", 0.02f);
          return Model()->CurrentState() == BingoState::BonusGame || Model()->BingoBallCount() == 0;
        },
        150));
  };
  server.DealNext({"hit", "hit", "hit", "hit"});
  fill(1);
  OpenPresents();
  ASSERT_TRUE(AwaitTheNextPlay());
  EXPECT_EQ(level(), 2);
  server.DealNext({"hit", "miss", "hit", "hit", "hit", "hit"});
  ASSERT_TRUE(player->Tap("Play", 1.4f));
  player->Watch(2);
  Look("bingo plays by itself");
  fill(2);
  OpenPresents();
  ASSERT_TRUE(AwaitTheNextPlay());
  EXPECT_EQ(level(), 3);
}

TEST_F(BingoTest, TheLastCardIsFilledInTheDark) {
  Open("bingo jackpot", "Popup_Bingo_Blackout(Clone)");
  const std::int64_t coins = server.Coins();
  Look("blackout intro");
  ASSERT_TRUE(player->Tap("Intro"));
  ASSERT_TRUE(player->WaitFor("BingoPowerUpBall_Stream_Popup(Clone)"));
  player->Watch(0.6f);
  Look("blackout power-ups");
  for (int ball = 0; ball < 3; ++ball) {
    Play("hit");
    player->Watch(1);
    if (ball == 0) Look("blackout card");
  }
  ASSERT_TRUE(player->WaitFor("JackpotWon"));
  player->Watch(3);
  Look("blackout jackpot");
  ASSERT_TRUE(player->Tap("JackpotWon/Collect"));
  player->Watch(0.8f);
  Look("bingo balls cover the screen");
  ASSERT_TRUE(player->WaitFor("Popup_Bingo(Clone)"));
  ASSERT_TRUE(AwaitTheNextPlay());
  EXPECT_EQ(server.Coins(), coins + 500'000);
  EXPECT_EQ(Model()->BlackoutCount(), 1);
  player->Watch(2);
  Look("bingo level 16");
  ASSERT_TRUE(player->Tap("Close"));
  player->Watch(3);
  ExpectTheBalanceOfTheServer();
}

TEST_F(BingoTest, OthersWinInTheDarkMeanwhile) {
  Open("bingo jackpot", "Popup_Bingo_Blackout(Clone)");
  ASSERT_TRUE(player->Tap("Intro"));
  player->Watch(5);
  for (int minutes = 0; minutes < 2; ++minutes) {
    server.PassTime(70);
    player->Watch(1);
  }
  EXPECT_TRUE(player->WaitFor("Toast_Blackout_Winner(Clone)", 20));
  Look("blackout others");
}

// He taps before the next card has come, and the line breaks.
TEST_F(BingoTest, AJackpotLetsGoOfThePlayerOnABadLine) {
  Open("bingo jackpot", "Popup_Bingo_Blackout(Clone)");
  ASSERT_TRUE(player->Tap("Intro"));
  for (int ball = 0; ball < 3; ++ball) Play("hit");
  ASSERT_TRUE(player->WaitUntil([] { return Model()->IsCompleted(); }));
  server.SetSilent(true);
  ASSERT_TRUE(player->WaitFor("JackpotWon"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("JackpotWon/Collect"));
  server.DropConnections();
  server.SetSilent(false);
  EXPECT_TRUE(player->WaitFor("Popup_Bingo(Clone)", 40));
}

TEST_F(BingoTest, AfterTheLastPlayForTheJackpotThereIsAPrize) {
  Open("bingo blackout prize", "Popup_Bingo_Blackout(Clone)");
  const std::int64_t coins = server.Coins();
  ASSERT_TRUE(player->Tap("Intro"));
  Play("miss");
  Play("miss");
  ASSERT_TRUE(player->WaitFor("UsedUp"));
  player->Watch(1.3f);
  Look("blackout plays used up");
  // The first press only answers the message.
  for (int press = 0; press < 4 && !Model()->IsCompleted(); ++press) {
    Play("hit");
    player->Watch(1);
  }
  const bool areFlying = player->WaitFor("BingoBall_Stream_Popup(Clone)");
  EXPECT_TRUE(areFlying);
  player->Watch(1);
  Look("blackout balls become coins");
  ASSERT_TRUE(player->WaitFor("PrizeWon"));
  player->Watch(3);
  Look("blackout prize");
  ASSERT_TRUE(player->Tap("PrizeWon/Collect"));
  ASSERT_TRUE(player->WaitFor("Popup_Bingo(Clone)"));
  ASSERT_TRUE(AwaitTheNextPlay());
  EXPECT_EQ(server.Coins(), coins + 100'000 + 70 * 2000);
}

// The battery may be empty just then.
TEST_F(BingoTest, AFullCardInTheDarkIsPaidTheNextTime) {
  const std::string hall = "Popup_Bingo_Blackout(Clone)";
  Open("bingo jackpot", hall);
  const std::int64_t coins = server.Coins();
  ASSERT_TRUE(player->Tap("Intro"));
  for (int ball = 0; ball < 3; ++ball) Play("hit");
  ASSERT_TRUE(player->WaitUntil([] { return Model()->IsCompleted(); }));
  Kill();
  SignIn();
  EnterTheHall(hall);
  ASSERT_TRUE(player->WaitFor("JackpotWon"));
  player->Watch(3);
  ASSERT_TRUE(player->Tap("JackpotWon/Collect"));
  EXPECT_TRUE(player->WaitFor("Popup_Bingo(Clone)"));
  EXPECT_EQ(server.Coins(), coins + 500'000);
}

// Their pictures are nowhere to be had.
TEST_F(BingoTest, PresentsThatCannotBeShownArePaid) {
  Open("bingo bonus");
  server.DistortNext("BingoCardBonus", "data", R"({"assetId": "casino_nowhere/Theme", "coinsAwarded": 600,
      "backupAssetIds": ["casino_bingo/Nothing"], "alreadyPicked": [600], "availablePicks": [600, 700]})");
  const std::int64_t coins = server.Coins();
  Play("hit");
  ASSERT_TRUE(player->WaitFor("Dialog_Message_BingoBonusFailure(Clone)", 60));
  player->Watch(1);
  Look("bingo presents without pictures");
  player->GoBack();
  ASSERT_TRUE(AwaitTheNextPlay());
  EXPECT_GT(server.Coins(), coins);
  ASSERT_TRUE(player->Tap("Popup_Bingo(Clone)/Close"));
  player->Watch(3);
  ExpectTheBalanceOfTheServer();
}

TEST_F(BingoTest, NoBallIsDrawnWhileThePlayerLooksElsewhere) {
  Open("bingo");
  ASSERT_TRUE(player->Tap("Play", 1.4f));
  player->Watch(2);
  world->SetFocused(false);
  player->Watch(0.5f);
  world->SetFocused(true);
  ASSERT_TRUE(AwaitTheNextPlay());
  const int balls = Model()->BingoBallCount();
  player->Watch(6);
  EXPECT_EQ(Model()->BingoBallCount(), balls);
  Play();
  EXPECT_TRUE(player->WaitUntil([&] { return Model()->BingoBallCount() == balls - 1; }, 5));
}

TEST_F(BingoTest, GoesOnWhenTheThanksForAFilmAreClosed) {
  Open("bingo");
  const int balls = Model()->BingoBallCount();
  server.AdWatched("Bingo");
  ASSERT_TRUE(player->WaitFor("AdReward"));
  player->Watch(1);
  player->GoBack();
  player->Watch(2);
  ASSERT_TRUE(player->Find("Popup_Bingo(Clone)")) << "the back key closes only the thanks";
  EXPECT_FALSE(player->Find("AdReward"));
  EXPECT_GT(Model()->BingoBallCount(), balls);
  EXPECT_EQ(TextOf("Dash/Balls/Count"), std::to_string(Model()->BingoBallCount()));
  const auto& sounds = Foundation::AudioManager::GetGrouping();
  const int music = Bundle::Loaded("casino_bingo")->Get<AudioClip>("hall_music")->SoundId();
  ASSERT_TRUE(sounds.IsClipPlaying(music));
  EXPECT_EQ(sounds.GetPlaybackVolume(music, sounds.GetPlaybackInstances(music)[0]), 1);
}

// It was for a film that he has watched before he came here.
TEST_F(BingoTest, AGameCanBeTakenInTheHall) {
  Open("bingo");
  server.AdWatched("GameUnlock", "KlVnr_5R");
  ASSERT_TRUE(player->WaitFor("AdReward"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("AdReward/Button"));
  const auto ads = ICasinoModel::Instance()->IntegratedAdsModel();
  EXPECT_TRUE(player->WaitUntil([&] { return ads->ActiveGameUnlockId() == "KlVnr_5R"; }, 3));
}

// While he reads that the plays are used up, balls come for a film that he has watched before, and his time runs out.
TEST_F(BingoTest, NothingInterruptsTheNoteThatThePlaysAreUsedUp) {
  Open("bingo blackout prize", "Popup_Bingo_Blackout(Clone)");
  ASSERT_TRUE(player->Tap("Intro"));
  for (const char* more : {"/Watch", "/Buy"}) {
    EXPECT_FALSE(player->Find(std::string("Popup_Bingo_Blackout(Clone)") + more)) << "he could not play them here";
  }
  Play("miss");
  Play("miss");
  ASSERT_TRUE(player->WaitFor("UsedUp"));
  server.AdWatched("Bingo");
  ASSERT_TRUE(player->WaitFor("AdReward", 60));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("AdReward/Button"));
  player->Watch(1);
  server.PassTime(2 * 60 * 60);
  player->Watch(1);
  server.DealAlways("hit");
  player->Tap("Play");
  EXPECT_TRUE(player->WaitFor("PrizeWon", 60)) << "the rest is drawn by itself";
}

TEST_F(BingoTest, MoreTimeIsOfferedBeforeTheEnd) {
  Open("bingo last minutes");
  player->Watch(25);
  EXPECT_FALSE(player->Find("Popup_TazzleBingo_ExtraChanceOffer(Clone)")) << "nobody is interrupted";
  ASSERT_TRUE(player->Tap("Close"));
  ASSERT_TRUE(player->WaitFor("Popup_TazzleBingo_ExtraChanceOffer(Clone)", 3));
  player->Watch(1);
  Look("bingo extra chance");
  const std::int64_t diamonds = Player()->DiamondBalance();
  server.DistortNext("BingoCardUpdate", "command", R"("Later")");
  ASSERT_TRUE(player->Tap("Popup_TazzleBingo_ExtraChanceOffer(Clone)/Buy"));
  player->Watch(5);
  server.Give("BingoTime", 1);  // and the server tells of what was bought, too
  ASSERT_TRUE(player->WaitUntil([&] { return !player->Find("Popup_TazzleBingo_ExtraChanceOffer(Clone)"); }, 5));
  EXPECT_EQ(Player()->DiamondBalance(), diamonds - 15);
  ASSERT_TRUE(AwaitTheNextPlay());
  ASSERT_TRUE(player->Tap("Close"));
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("Popup_Bingo(Clone)"); }, 3));

  // Some days later its time is up.
  Quit();
  server.PassTime(8 * 24 * 60 * 60);
  Start();
  EnterTheLobby();
  ASSERT_TRUE(CloseUntil("Popup_TazzleBingo_ExtraChanceOffer(Clone)")) << "however much other news there is";
  player->Watch(1);
  EXPECT_EQ(TextOf("Popup_TazzleBingo_ExtraChanceOffer(Clone)/Clock"), "TIME'S UP!");
  ASSERT_TRUE(player->Tap("NoThanks"));
  player->Watch(1);
  player->GoBack();
  player->Watch(1);
  EXPECT_FALSE(player->Find("GiveUp")) << "he has thought better of it";
  ASSERT_TRUE(player->Tap("NoThanks"));
  player->Watch(1);
  Look("bingo give up");
  ASSERT_TRUE(player->Tap("GiveUp"));
  EXPECT_TRUE(player->WaitUntil([] { return Model()->CurrentCardData()->Level == 2; }, 5));
  EXPECT_EQ(Model()->BingoBallCount(), 0);
  player->Watch(2);
  EXPECT_FALSE(player->Find("Popup_TazzleBingo_ExtraChanceOffer(Clone)"));
}

// Also when his time has run out there, and he has asked for more himself.
TEST_F(BingoTest, WhoeverGivesUpHisCardLeavesTheHall) {
  Open("bingo last minutes");
  server.PassTime(20 * 60);
  ASSERT_TRUE(player->WaitUntil([] { return !Model()->ExpiryTime(); }, 15));
  ASSERT_TRUE(player->Tap("Popup_Bingo(Clone)/Time/More"));
  ASSERT_TRUE(player->WaitFor("Popup_TazzleBingo_ExtraChanceOffer(Clone)", 3));
  for (const char* answer : {"NoThanks", "GiveUp"}) {
    player->Watch(1);
    ASSERT_TRUE(player->Tap(answer));
  }
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("Popup_Bingo(Clone)"); }, 5));
}

// He is offered more time when he leaves after the last one.
TEST_F(BingoTest, WhoeverOpensTheHallTooLateMayDrawHisBalls) {
  server.DealAlways("bingo last minutes");
  SignIn();
  Quit();
  server.PassTime(2 * 24 * 60 * 60);
  server.SetTalkative(false);
  Start();
  EnterTheLobby();
  CloseThoseOfThisVisit();
  EnterTheHall();
  ASSERT_FALSE(Model()->ExpiryTime());
  server.DistortNext("minigame/play/TazzleBingoGame", "data.delivered.bingoBalls", "0");
  Play("miss");
  ASSERT_TRUE(player->WaitUntil([] { return Model()->BingoBallCount() == 0; }, 5));
  ASSERT_TRUE(AwaitTheNextPlay());
  ASSERT_TRUE(player->Tap("Popup_Bingo(Clone)/Close"));
  EXPECT_TRUE(player->WaitFor("Popup_TazzleBingo_ExtraChanceOffer(Clone)", 3));
}

TEST_F(BingoTest, BallsThatComeAfterTheStoreHasClosedCanBePlayed) {
  Open("bingo");
  const int balls = Model()->BingoBallCount();
  ASSERT_GT(balls, 0);
  ICasinoModel::Instance()->NetworkDataReceivedHandler(
      FromJson(fmt::format(R"({{"command": "PurchaseBingo", "data": {{"delivered": {{"balls": {}}}}}}})", balls)));
  EXPECT_EQ(Model()->BingoBallCount(), 0) << "until he has seen them";
  EXPECT_TRUE(player->WaitUntil([&] { return Model()->BingoBallCount() == balls; }, 5));
  Play("miss");
}

// It waits until he is home. Balls that he has just bought are at stake as well.
TEST_F(BingoTest, MoreTimeIsNotOfferedOverAGame) {
  const std::string offer = "Popup_TazzleBingo_ExtraChanceOffer(Clone)";
  server.DealAlways("bingo");
  SignIn();
  OpenTheGame();
  ICasinoModel::Instance()->NetworkDataReceivedHandler(
      FromJson(R"({"command": "PurchaseBingo", "data": {"delivered": {"balls": 10}}})"));
  Model()->ExtraChanceOffer();
  player->Watch(2);
  Spin("loss");
  EXPECT_FALSE(player->Find(offer));
  GoHome();
  ASSERT_TRUE(player->WaitFor(offer, 10));
  const auto stake = player->Find(offer)->Child("Keep")->Child("Text")->Get<Label>();
  EXPECT_EQ(stake->text, fmt::format("Keep your {} balls!", Own()["balls"].Int())) << "also those just bought";
}

// The hall would have offered more when he leaves. Then he got it, or filled the card.
TEST_F(BingoTest, NoTimeIsOfferedToWhoHasGotEnoughMeanwhile) {
  Open("bingo last minutes");
  player->Watch(25);
  server.Give("BingoTime", 24 * 60 * 60 * 1000);
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Close"));
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("Popup_Bingo(Clone)"); }, 3));
}

TEST_F(BingoTest, NobodyPaysForTheTimeOfACardThatHeHasNotBegun) {
  server.DealAlways("bingo");
  SignIn();
  Quit();
  server.PassTime(2 * 24 * 60 * 60 - 12 * 60);
  SignIn();
  EXPECT_FALSE(player->WaitFor("Popup_TazzleBingo_ExtraChanceOffer(Clone)", 2 * 60));
  // An app that sleeps over its end asks at once, so that stays far away.
  server.PassTime(20 * 60 * 60);
  player->Watch(1);
  EXPECT_GT(Model()->ExpiryTime().value_or(0), ICasinoModel::Instance()->ServerTime() + 40 * 60 * 60 * 1000);
}

TEST_F(BingoTest, MoreTimeCanBeHadBesideAGame) {
  server.DealAlways("bingo");
  SignIn();
  OpenTheGame();
  const char* const button = "Side_Bingo(Clone)";
  ASSERT_TRUE(TapBeside(button));
  player->Watch(2);
  for (int tries = 0; tries < 6 && player->Find(button); ++tries) {  // hints bring the menu back over the panel
    TapBeside(button);
    player->Watch(2);
  }
  for (int raises = 0; raises < 3; ++raises) {
    player->Tap("IncreaseBet");
    player->Watch(0.5f);
  }
  EXPECT_TRUE(player->Find("Panel_Bingo(Clone)/Best")) << "he cannot bet more";
  Look("bingo panel beside a game");
  const std::int64_t end = *Model()->ExpiryTime(), diamonds = Player()->DiamondBalance();
  const std::string offer = "Popup_TazzleBingo_ExtraChanceOffer(Clone)";
  ASSERT_TRUE(player->Tap("Panel_Bingo(Clone)/More"));
  ASSERT_TRUE(player->WaitFor(offer));
  player->Watch(1);
  Look("bingo more time beside a game");
  ASSERT_TRUE(player->Tap(offer + "/Close"));
  ASSERT_TRUE(player->WaitUntil([&] { return !player->Find(offer); }));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Panel_Bingo(Clone)/More"));
  ASSERT_TRUE(player->WaitFor(offer));
  player->Watch(1);
  ICasinoModel::Instance()->NetworkDataReceivedHandler(FromJson(
      R"({"command": "StoreInventoryUpdate", "data": {"bingoData": {"product": {"id": "bingo_time", "storeId": "",
          "priceList": {"Diamonds": {"amount": 12}}, "deliverables": {"BingoTime": {"amount": 3600000}}}}}})"));
  EXPECT_EQ(TextOf(offer + "/Buy/Price"), "12") << "a sale has begun";
  ASSERT_TRUE(player->Tap(offer + "/Buy"));
  ASSERT_TRUE(player->WaitFor("Popup_Bingo(Clone)", 10)) << "who has bought time wants to use it";
  EXPECT_GT(*Model()->ExpiryTime(), end);
  EXPECT_EQ(Player()->DiamondBalance(), diamonds - 15);
  ASSERT_TRUE(AwaitTheNextPlay());
}

TEST_F(BingoTest, TheButtonSaysAtWhichLevelItOpens) {
  SignIn();
  EXPECT_EQ(TextOf("Footer_Bingo(Clone)/Level"), "7");
  ICasinoModel::Instance()->NetworkDataReceivedHandler(
      FromJson(R"({"command": "GenericAccountConfig", "data": {"tazzleBingoUnlockLevel": 9}})"));
  player->Frame();
  EXPECT_EQ(TextOf("Footer_Bingo(Clone)/Level"), "9");
}

// With the lights out the time begins when the player is ready.
TEST_F(BingoTest, ThePanelBesideAGameForgetsTheTimeOfTheLastCard) {
  server.DealAlways("bingo");
  SignIn();
  OpenTheGame();
  ASSERT_TRUE(TapBeside("Side_Bingo(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Find("Panel_Bingo(Clone)"));
  ICasinoModel::Instance()->NetworkDataReceivedHandler(FromJson(
      R"({"command": "BingoCardUpdate", "data": {"duration": 3600000, "blackoutInfo": {"isBlackout": true}}})"));
  player->Watch(1.5f);
  EXPECT_EQ(TextOf("Panel_Bingo(Clone)/Clock"), "01:00:00");
}

// He goes on to the store for them, and sees on his way back what he has now.
TEST_F(BingoTest, MoreTimeWaitsForWhoHasToBuyDiamondsFirst) {
  Open("bingo last minutes");
  server.Give("Diamonds", 5 - Player()->DiamondBalance());
  player->Watch(25);
  ASSERT_TRUE(player->Tap("Close"));
  const std::string offer = "Popup_TazzleBingo_ExtraChanceOffer(Clone)";
  ASSERT_TRUE(player->WaitFor(offer, 3));
  player->Watch(1);
  ASSERT_TRUE(player->Tap(offer + "/Buy"));
  ASSERT_TRUE(player->WaitFor("Dialog_DiamondQuickPurchase(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Dialog_DiamondQuickPurchase(Clone)/More"));
  ASSERT_TRUE(player->WaitFor("StoreSection_Diamonds(Clone)"));
  player->Watch(1);
  for (auto* const pack : player->FindAll<CasinoStoreThumbnail>()) {
    if (pack->ProductData().ProductId == "diamonds_handful") player->Tap(pack->Owner());
  }
  player->Watch(12);
  ASSERT_TRUE(player->Tap(*player->Find("Store_Default(Clone)")->Child("Body")->Child("Close")));
  player->Watch(2);
  EXPECT_EQ(player->Find(offer)->Child("Diamonds")->GetBelow<Label>()->text, "45");
  ASSERT_TRUE(player->Tap(offer + "/Buy"));
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find(offer); }));
}

// Else he buys them twice, or his app does.
TEST_F(BingoTest, ThePlayerHearsThatNobodyKnowsWhetherHeHasBoughtHisBalls) {
  Open("bingo");
  const int before = Model()->BingoBallCount();
  ASSERT_TRUE(player->Tap("Popup_Bingo(Clone)/Buy"));
  ASSERT_TRUE(player->WaitFor("StoreSection_Bingo(Clone)"));
  player->Watch(1);
  server.SetSilent(true);
  for (auto* const pack : player->FindAll<CasinoStoreThumbnail>()) {
    if (pack->ProductData().ProductId == "balls_handful") player->Tap(pack->Owner());
  }
  ASSERT_TRUE(player->WaitUntil([&] { return Own()["balls"].Int() == before + 10; }, 10));
  server.DropConnections();
  server.SetSilent(false);
  const auto dialog = [] { return IDialogController::Instance()->CurrentDialog(); };
  ASSERT_TRUE(player->WaitUntil([&] { return dialog() == DialogType::Reconnecting; }, 5));
  ASSERT_TRUE(player->WaitUntil([&] { return dialog() != DialogType::Reconnecting; }, 40));
  EXPECT_EQ(dialog(), DialogType::PurchaseProcessingDiamonds);
  EXPECT_TRUE(player->WaitUntil([&] { return dialog() == DialogType::AnswerLost; }, 5));
  EXPECT_EQ(Model()->BingoBallCount(), before + 10) << "he sees them";
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Accept"));
  EXPECT_TRUE(player->WaitUntil([&] { return dialog() == DialogType::None; }, 5));
  EXPECT_EQ(Own()["balls"].Int(), before + 10);
  TakeLog();  // it tells of the answer
}

TEST_F(BingoTest, BallsCanBeBoughtWhereTheyAreNeeded) {
  Open("bingo");
  const int before = Model()->BingoBallCount();
  // A new pet, whom the player wants to see later, does not send him away.
  ICasinoModel::Instance()->PetModel().As<DataUpdateModel>()->UpdateData(
      Integration::NetworkUtils::TransformResponseData(R"({"command": "TriggerPetUnlocked", "data": {}})"));
  ASSERT_TRUE(player->Tap("Popup_Bingo(Clone)/Buy"));
  ASSERT_TRUE(player->WaitFor("StoreSection_Bingo(Clone)"));
  player->Watch(1);
  Look("bingo store");
  for (auto* const pack : player->FindAll<CasinoStoreThumbnail>()) {
    if (pack->ProductData().ProductId == "balls_handful") player->Tap(pack->Owner());
  }
  ASSERT_TRUE(player->WaitUntil([&] { return Own()["balls"].Int() == before + 10; }, 10));
  ASSERT_TRUE(player->WaitUntil([&] { return player->Find("ItemCelebration_BingoBalls(Clone)") != nullptr; }, 10));
  player->Watch(1);
  Look("bingo balls bought");
  player->Watch(4);
  ASSERT_TRUE(player->Tap(*player->Find("Store_Default(Clone)")->Child("Body")->Child("Close")));
  player->Watch(1.2f);
  Look("bingo balls roll in");
  ASSERT_TRUE(AwaitTheNextPlay());
  EXPECT_EQ(Model()->BingoBallCount(), before + 10);
}
