/*
 * Plays tournaments through the app's own screens while the test governs the server's clock, spins
 * and news. EnterATournament leads from the lobby through the list of games to the panel with its
 * rows. From there a test lets time pass on the server, bends its next update, or silences it and
 * hands messages straight to the casino model. What comes of it is read from the panel, the
 * tournament model and the server's coins. Messages built from the model's expiry time need a
 * tournament that is already running.
 */
#include <fmt/format.h>

#include "FromJson.h"
#include "app/AppTest.h"
#include "casino/features/tournaments/TournamentPanel.h"
#include "casino/lobby/ICarouselModel.h"
#include "casino/lobby/SlotItem.h"
#include "platform/services/local/LocalRewardedAds.h"
#include "platform/services/local/LocalSocialNetwork.h"

using namespace Vorq::Casino;

// A tournament against a dozen others, from the lobby to the prize. Pictures of it are in build/road.
class TournamentTest : public AppTest {
 protected:
  // A failed ASSERT ends only this function, as is usual in GoogleTest, and the calling test goes
  // on; the first failure reported is therefore the one to read. The player counts as inside once
  // the game is loaded and the rows are found.
  void EnterATournament(const std::string& tile = "Carousel_Tournament_BrimVolt(Clone)") {
    EnterTheLobby();
    CloseAllPopups();
    // The tile may be there already, and then the lobby stays as it is; otherwise the button has
    // to bring it.
    if (!player->Find(tile)) player->Tap("Tournament");
    ASSERT_TRUE(player->WaitFor(tile));
    player->Watch(1);
    Look(shape + "tournaments");
    ASSERT_TRUE(player->Tap(tile));
    ASSERT_TRUE(player->WaitFor("Popup_Tournament_GameSelect_BrimVolt(Clone)"));
    player->Watch(1);
    Look(shape + "tournament-games");
    ASSERT_TRUE(player->Tap("Carousel_TournamentGame_IvrKss_5R(Clone)"));
    ASSERT_TRUE(player->WaitUntil([] { return Integration::IGameLayer::Instance()->Loaded(); }));
    ASSERT_TRUE(player->WaitFor("Rows"));
    player->Watch(2);
  }
  static Ref<ITournamentModel> Model() { return ICasinoModel::Instance()->TournamentModel(); }
  // Who stands where, as the player sees it.
  std::string Board() {
    // Inactive parts are left out, and each text is followed by a space. A single row that shows a
    // score of 0 but no rank gives "0 ", and a board without active parts gives an empty string.
    std::string board;
    for (const auto* const entry : player->FindAll<LeaderboardEntry>()) {
      for (const char* part : {"Rank", "Score"}) {
        const SceneObject* const text = entry->Owner().Child(part);
        if (text->Active()) board += text->Get<Label>()->text + " ";
      }
    }
    return board;
  }

  // Otherwise it says every other second how the others play on.
  void HearNothingOfTheServer() {
    server.SetSilent(true);
    player->Watch(1);
  }
  void HearWhoPlays(const std::string& top, const std::string& nearby) {
    // Static, so the count runs on from test to test within one process and no two of these
    // messages share a requestId; the first is "1".
    static int id = 0;
    // This goes to the model's handler and not through the server. The end is copied from the
    // model, so the news changes who plays but not how long. Both lists are JSON objects joined by
    // commas, and an empty string makes an empty list; doubled braces come out of fmt as single
    // ones.
    ICasinoModel::Instance()->NetworkDataReceivedHandler(FromJson(fmt::format(
        R"({{"command": "TournamentUpdate", "type": "UPDATE", "requestId": "{}", "data": {{"state": "Active",
            "endTime": {}, "numPlayers": 13, "prizePool": 9, "currentPrizePools": [], "topX": [{}], "nearby": [{}]}}}})",
        ++id, *Model()->ExpiryTime(), top, nearby)));
    player->Frame();
  }

  // Goes before the names of the pictures taken on the way in, so that a tablet's do not replace
  // those of a phone.
  std::string shape;
};

TEST_F(TournamentTest, ShowsThePlayerTheOneThatHasOpened) {
  Start();
  EnterTheLobby();
  CloseAllPopups();
  OpenTheGame();  // there he reaches new levels
  ICasinoModel::Instance()->NetworkDataReceivedHandler(FromJson(R"({
    "command": "TournamentUnlocked", "type": "EVENT", "success": true,
    "data": {"tournament": "QuarroRace", "assetId": "casino_tournaments/Popup_Onboarding_QuarroRace"}})"));
  ASSERT_TRUE(player->WaitFor("Popup_Onboarding_QuarroRace(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Popup_Onboarding_QuarroRace(Clone)/Button"));
  ASSERT_TRUE(player->WaitUntil([] { return !Integration::IGameLayer::Instance()->Loaded(); }));
  player->Watch(5);
  const SceneObject* const tile = player->Find("Carousel_Tournament_QuarroRace(Clone)");
  ASSERT_TRUE(tile);
  // A tile can exist outside the visible part of the carousel, so finding it is not enough: its
  // centre must lie within the bounds.
  const Rect screen = ICarouselController::Instance()->CarouselItemBounds();
  EXPECT_TRUE(screen.Contains(tile->Rect()->WorldRect().Center()));
}

TEST_F(TournamentTest, GoesOnInAGameThatHadToBeOpenedAgain) {
  Start();
  EnterATournament();
  // The refusal has to be arranged before the tap, as it strikes the next spin request. The dialog
  // that follows leads to the game being closed and loaded again.
  server.RefuseNext("machine/spin");
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([] { return IDialogController::Instance()->DialogShown(); }));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Accept"));
  // Both waits are needed, in this order. Without the first, the second would be content with the
  // old game, which is still loaded right after the tap.
  ASSERT_TRUE(player->WaitUntil([] { return !Integration::IGameLayer::Instance()->Loaded(); }));
  ASSERT_TRUE(player->WaitUntil([] { return Integration::IGameLayer::Instance()->Loaded(); }));
  EXPECT_TRUE(player->WaitFor("Rows", 5));
  EXPECT_EQ(Model()->CurrentType(), TournamentType::BrimVolt);
}

TEST_F(TournamentTest, LeadsFromTheLobbyToThePrize) {
  Start();
  EnterATournament();
  // The log-in comes before the play, so an account is there when the prize is shared; the link is
  // later read from the same object.
  auto& network = Platform::LocalSocialNetwork::InUse();
  network.account = {"me", std::numeric_limits<std::int64_t>::max()};
  network.LogIn({}, [](const auto&) {});
  Look("tournament-begins");
  // Equal boards fall together in a set. Eight are taken, one now and one after each of seven
  // spins, and at least four must differ.
  std::set<std::string> boards = {Board()};
  for (int spin = 0; spin < 7; ++spin) {
    Spin(spin < 2 ? "loss" : "huge win");
    player->Watch(1);
    boards.insert(Board());
  }
  EXPECT_GE(boards.size(), 4u) << "places change while the player spins";
  Look("tournament-runs");

  ASSERT_TRUE(player->Tap("Prizes"));
  player->Watch(1);
  Look("tournament-prizes");
  // The drawer has two ways to close, a tap elsewhere and the way back, so it is opened twice.
  ASSERT_TRUE(player->Tap("Pool"));  // anywhere else
  player->Watch(1);
  EXPECT_EQ(player->Find("Drawer"), nullptr);
  ASSERT_TRUE(player->Tap("Prizes"));
  player->Watch(1);
  player->GoBack();
  player->Watch(1);
  EXPECT_EQ(player->Find("Drawer"), nullptr);
  ASSERT_TRUE(player->Tap("Rules"));
  ASSERT_TRUE(player->WaitFor("Popup_Tournament_Info_BrimVolt(Clone)"));
  player->Watch(1);
  Look("tournament-rules");
  ASSERT_TRUE(player->Tap("Okay"));
  player->Watch(1);

  // The best of all, because the others have hardly begun.
  ASSERT_TRUE(player->WaitUntil([] { return Model()->UserInPayingPosition(); }));
  ASSERT_TRUE(player->WaitFor("Notice"));
  // The event is raised by hand, without a real change of places. No frame passes before the next
  // line, so the notice must vanish while the event is being handled.
  Model()->TournamentPositionChangedEvent(false);  // somebody has passed him
  EXPECT_FALSE(player->Find("Notice"));
  // Noted before the end, so that the difference afterwards is the prize alone; no spin may come
  // in between.
  const std::int64_t coins = server.Coins();
  // Both times are in milliseconds and PassTime takes seconds. With 90,000 ms left the clock moves
  // 91 seconds, one past the end, where the judging is shown.
  server.PassTime(static_cast<double>(*Model()->ExpiryTime() - ICasinoModel::Instance()->ServerTime()) / 1000 + 1);
  ASSERT_TRUE(player->WaitFor("Judging"));
  player->Watch(1);
  Look("tournament-judged");
  server.PassTime(8);
  ASSERT_TRUE(player->WaitFor("Pause"));
  ASSERT_TRUE(player->WaitFor("Result"));
  player->Watch(1);
  Look("tournament-result");
  EXPECT_TRUE(player->Find("Toast_Tournament_Win(Clone)"));
  player->Watch(1.5f);
  Look("tournament-toast");
  ASSERT_TRUE(player->Tap("Toast_Tournament_Win(Clone)/Share"));
  player->Watch(1);
  EXPECT_EQ(network.sharedLink, "https://www.quenbury.example/tournaments");
  EXPECT_FALSE(player->Find("Toast_Tournament_Win(Clone)"));
  const std::int64_t prize = server.Coins() - coins;
  EXPECT_GE(prize, 0);
  // Long enough to get past the pause and into the next tournament, whose rows come back. A second
  // payment would show in the coins by then.
  server.PassTime(30);
  ASSERT_TRUE(player->WaitFor("Rows"));
  player->Watch(2);
  Look("tournament-next");
  EXPECT_EQ(server.Coins(), coins + prize) << "the prize is paid once";
  ExpectTheBalanceOfTheServer();
}

TEST_F(TournamentTest, TwoOnThePodiumMayShareAPrize) {
  Start();
  EnterATournament();
  ASSERT_TRUE(player->Tap("Prizes"));
  // Replaces the prizes in the next update only. The range "2-3" must be read as the same amount
  // for each of the two places, so 200 stands twice; "4-9" has no place on the podium.
  server.DistortNext(
      "TournamentUpdate", "data.currentPrizePools",
      R"([{"ranks": "1", "amount": 700}, {"ranks": "2-3", "amount": 200}, {"ranks": "4-9", "amount": 5}])");
  const auto prizes = [this] { return TextOf("First/Prize") + TextOf("Second/Prize") + TextOf("Third/Prize"); };
  EXPECT_TRUE(player->WaitUntil([&] { return prizes() == "*700*200*200"; }, 30)) << prizes();
  // Now only the first place has a prize. The other two must fall to 0 and not keep the 200 from
  // before.
  server.DistortNext("TournamentUpdate", "data.currentPrizePools", R"([{"ranks": "1", "amount": 90}])");
  EXPECT_TRUE(player->WaitUntil([&] { return prizes() == "*90*0*0"; }, 30)) << prizes();
}

TEST_F(TournamentTest, StandsBesideTheReelsOfATablet) {
  // The size is set before the app starts, so the panel is built for the tablet from the
  // beginning.
  Screen::Set({2048, 1536});
  shape = "tablet-";
  Start();
  EnterATournament();
  Look("tablet-tournament");
  EXPECT_EQ(player->FindAll<LeaderboardEntry>().size(), 5u);

  // Nobody stands behind him any more.
  HearNothingOfTheServer();
  // Makes a list of neighbours with ranks from 5 upwards and marks the one at index place as the
  // player. The index counts from 0, so place must be less than people, or nobody is marked.
  const auto hear = [this](int people, int place) {
    std::string nearby;
    for (int i = 0; i < people; ++i) {
      nearby += fmt::format(R"({}{{"name": "Ada", "score": 9, "type": "Bot", "rank": {}{}}})", i ? "," : "", i + 5,
                            i == place ? R"(, "currentPlayer": true)" : "");
    }
    HearWhoPlays("", nearby);
  };
  // Ranks 5 to 13 with the player at 9, so four stand before him and four behind.
  hear(9, 4);
  // Ranks 5 to 10 with the player last at 10. The board must still fill its five rows, although
  // there is nobody behind him to show.
  hear(6, 5);
  EXPECT_EQ(player->FindAll<LeaderboardEntry>().size(), 5u);
  // The size changes while the panel is open. The same nine people are then sent again, and only
  // three rows may remain.
  Screen::Set({1334, 750});
  hear(9, 4);
  EXPECT_EQ(player->FindAll<LeaderboardEntry>().size(), 3u) << "a window may be made wider";
}

TEST_F(TournamentTest, BeginsWithoutPlacesAndWithoutTheLeadersOfTheLastOne) {
  Start();
  EnterATournament();
  HearNothingOfTheServer();
  // None of these three has a rank, as at the very beginning, when nobody has scored.
  const std::string nobody = R"({"type": "Empty", "score": 0})", ada = R"({"name": "Ada", "score": 0, "type": "Bot"})";
  const std::string me = R"({"name": "You", "score": 0, "type": "Player", "currentPlayer": true})";
  HearWhoPlays(nobody, ada + "," + me);
  EXPECT_EQ(Board(), "0 ");
  // The leader is sent with 90 points while the neighbours stay at 0, so the score tells which of
  // the two lists the board shows.
  HearWhoPlays(R"({"name": "Ada", "score": 90, "type": "Bot", "rank": 1})", ada + "," + me);
  ASSERT_TRUE(player->Tap("Leaders"));
  player->Frame();
  EXPECT_EQ(Board(), "90 ");
  player->FindAll<TournamentPanel>()[0]->SuppressLeaderboardUpdates(true);  // the reels turn
  // This arrives while updates are held back. It takes the leader away and leaves the player alone
  // in his neighbourhood, but the board may not follow yet.
  HearWhoPlays(nobody, me);
  ASSERT_TRUE(player->Tap("Nearby"));
  player->Frame();
  EXPECT_EQ(Board(), "0 ") << "around himself he sees who was there before";
  // Once updates are let through, the held news must count: the first place is empty, so the 90 of
  // the last leader may not be seen again.
  player->FindAll<TournamentPanel>()[0]->SuppressLeaderboardUpdates(false);
  ASSERT_TRUE(player->Tap("Leaders"));
  player->Frame();
  EXPECT_EQ(Board(), "");
}

// Who leaves in the middle finds his points again. The way back leads through the menu, too.
TEST_F(TournamentTest, CanBeLeftAndTakenUpAgain) {
  Start();
  EnterATournament();
  Spin("line");
  player->Watch(1);
  // Gives -1 when the player is not among his neighbours, which cannot be mistaken for a real
  // score here, since the first one is checked to be above 0.
  const auto points = [] {
    for (const auto& row : Model()->NearbyUsers()) {
      if (row.CurrentPlayer) return row.Score;
    }
    return std::int64_t{-1};
  };
  const std::int64_t score = points();
  EXPECT_GT(score, 0);
  ASSERT_TRUE(player->Tap("Choose"));
  player->Watch(1);
  Look("tournament-menu");
  EXPECT_FALSE(player->Find("Rows"));
  player->GoBack();
  player->Watch(1);
  EXPECT_TRUE(player->Find("Rows")) << "the menu lay over them";
  ASSERT_TRUE(player->Tap("Choose"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Leave"));
  // Without a current type the player is in no tournament, though the game itself stays open and
  // he can spin on.
  ASSERT_TRUE(player->WaitUntil([] { return !Model()->CurrentType(); }));
  player->Watch(1);
  Look("tournament-left");
  Spin("loss");
  ASSERT_TRUE(player->Tap("Join"));
  player->Watch(1);
  Look("tournament-may-come-back");
  ASSERT_TRUE(player->Tap("BrimVolt"));
  // The points are waited for and not read at once, because they are back only when the model has
  // the player among the neighbours again.
  ASSERT_TRUE(player->WaitUntil([&] { return points() == score; })) << points();

  GoHome();
  EXPECT_EQ(player->Find("Rows"), nullptr);
  EnterATournament();
  EXPECT_EQ(points(), score);
  // Leaving by way of the lobby is tried first; here the app itself is ended, so the score cannot
  // come from its memory.
  Kill();
  Start();
  EnterATournament();
  EXPECT_EQ(points(), score) << "also when the app was closed";
}

// No news disturb the player in its last seconds. The button that tells of them opens them all the same.
TEST_F(TournamentTest, KeepsADealThatComesAtItsEnd) {
  Start();
  EnterTheLobby();
  server.Give("PlayerLevel", 3);
  server.PassTime(24 * 60 * 60);          // a new player is offered none
  server.CountSpins("IvrKss_5R", 39, 0);  // one before the deal
  EnterATournament();
  // Stops 15 seconds before the end: with 75,000 ms left, the clock moves 60 seconds.
  server.PassTime(static_cast<double>(*Model()->ExpiryTime() - ICasinoModel::Instance()->ServerTime()) / 1000 - 15);
  player->Watch(1);
  // With the 39 counted above this is the fortieth spin, the one that brings the deal. The
  // tournament is in its last seconds, so it is opened by the button.
  Spin("loss");
  ASSERT_TRUE(player->Tap("Deal"));
  EXPECT_TRUE(player->WaitFor("Popup_Deal(Clone)"));
}

// Whatever is open when the clock leaps: the countdowns end once, and so does the tournament.
TEST_F(TournamentTest, EndsOnceWhenTheClockLeaps) {
  Start();
  EnterATournament();
  int results = 0;
  // Counts each result the model reports, over all rounds, so a result told twice shows up as a
  // count that is too high.
  Model()->TournamentResultProcessedEvent.Add({&world->Root(), [&](const TournamentResult&) { ++results; }});
  // The button that opens something, the object that proves it open, and what is tapped to close
  // it. The drawer and the choices are closed by a tap on the title, outside of them.
  const struct {
    const char *button, *popup, *close;
  } popups[] = {{"Rules", "Popup_Tournament_Info_BrimVolt(Clone)", "Okay"},
                {"Prizes", "Drawer", "Title"},
                {"Choose", "Choices", "Title"}};
  int expected = 0;
  for (const auto& [button, popup, close] : popups) {
    // Each round first plays in the tournament that is running by then, because the last one ended
    // in the round before.
    Spin("loss");
    ASSERT_TRUE(player->WaitFor("Rows")) << button;
    player->Watch(1);
    const std::int64_t coins = server.Coins();
    ASSERT_TRUE(player->Tap(button));
    player->Watch(1);
    EXPECT_TRUE(player->Find(popup)) << popup;
    // Far beyond the end, yet only one result may come of it. The count expected rises by one a
    // round: 1, 2, 3.
    server.PassTime(12 * 60 * 60);
    player->Watch(3);
    EXPECT_EQ(results, ++expected) << button;
    const std::int64_t prize = server.Coins() - coins;
    // The clock goes back ten minutes, as when it is set right. An end that was already handled
    // may neither be told nor paid again.
    server.PassTime(-600);
    player->Watch(3);
    EXPECT_EQ(results, expected) << button;
    EXPECT_EQ(server.Coins() - coins, prize) << "nothing is paid twice";
    player->Tap(close);
    player->Watch(2);
    CloseAllPopups();
  }

  // Who has left hears of it where he is.
  Spin("loss");
  GoHome();
  ASSERT_TRUE(player->Tap("Carousel_Tournament_BrimVolt(Clone)"));
  player->Watch(1);
  // This time the end comes while the list of games is open and no game is, and it must still be
  // counted once, as the fourth result.
  server.PassTime(12 * 60 * 60);
  player->Watch(3);
  EXPECT_EQ(results, expected + 1);
  ASSERT_TRUE(player->Tap("Carousel_TournamentGame_IvrKss_5R(Clone)"));
  ASSERT_TRUE(player->WaitFor("Rows"));
  player->Watch(1);
  EXPECT_FALSE(player->Find("Result")) << "another one runs, in which he has a place";
}

TEST_F(TournamentTest, TellsHisPlaceToWhoWasCutOffAtTheEnd) {
  Start();
  EnterATournament();
  Spin("loss");
  // The connection is cut before the clock moves, so the end and the judging pass without the app.
  // It has to learn the result afterwards.
  server.DropConnections();
  server.PassTime(static_cast<double>(*Model()->ExpiryTime() - ICasinoModel::Instance()->ServerTime()) / 1000 + 15);
  ASSERT_TRUE(player->WaitFor("Pause"));
  EXPECT_TRUE(player->WaitFor("Result", 3));
}

TEST_F(TournamentTest, TellsHisPlaceToWhoHasLeft) {
  Start();
  EnterATournament();
  Spin("loss");
  // He is in the lobby when the tournament ends, so the news must reach him as a toast, without
  // the panel.
  GoHome();
  server.PassTime(6 * 60);
  ASSERT_TRUE(player->WaitFor("Toast_Tournament_Place(Clone)")) << "also without a prize";
  player->Watch(1);
  Look("tournament-place");
}

// The judges go by the server's clock, which may be ahead of the player's.
TEST_F(TournamentTest, GoesOnToThePauseWhenTheJudgesWereEarly) {
  Start();
  EnterATournament();
  HearNothingOfTheServer();
  // The state serves as the requestId too, which keeps the two messages apart. The next start is
  // put 30 seconds after the end known to the model.
  const auto hear = [](const char* state, const std::string& id) {
    ICasinoModel::Instance()->NetworkDataReceivedHandler(FromJson(fmt::format(
        R"({{"command": "TournamentUpdate", "type": "UPDATE", "requestId": "{0}", "data": {{"state": "{0}", "id": "{1}",
            "startTime": {2}}}}})",
        state, id, *Model()->ExpiryTime() + 30'000)));
  };
  // The clock is not moved in this test, so for the player the tournament still runs. The judging
  // carries its id, the pause that of another, and the panel must follow both.
  hear("Judging", Model()->Id());
  player->Frame();
  EXPECT_TRUE(player->Find("Judging"));
  hear("Intermission", "the next one");
  player->Frame();
  EXPECT_TRUE(player->Find("Pause"));
}

// He has left during one pause, and comes back in the middle of another.
TEST_F(TournamentTest, CountsDownInEveryPause) {
  Start();
  EnterATournament();
  server.PassTime(static_cast<double>(*Model()->ExpiryTime() - ICasinoModel::Instance()->ServerTime()) / 1000 + 15);
  ASSERT_TRUE(player->WaitFor("Pause"));
  GoHome();
  player->Watch(60);
  ASSERT_TRUE(player->Tap("Carousel_Tournament_BrimVolt(Clone)"));
  ASSERT_TRUE(player->WaitFor("Carousel_TournamentGame_IvrKss_5R(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Carousel_TournamentGame_IvrKss_5R(Clone)"));
  // The start is fixed once, ten minutes from now, so the clock falls from just under 10:00 and
  // any time from 09:59 to 09:00 will do.
  const std::string pause = fmt::format(
      R"({{"state": "Intermission", "id": "next", "type": "Default", "startTime": {},
           "tournamentPanelAssetId": "casino_tournaments/Tournament_Panel_BrimVolt"}})",
      ICasinoModel::Instance()->ServerTime() + 600'000);
  // Each look also arms the change for the next update, so the server's own news does not replace
  // the long pause while the test waits. Without a clock it gives an empty text.
  const auto clock = [&] {
    server.DistortNext("TournamentUpdate", "data", pause);
    return player->Find("Pause/Clock") ? TextOf("Pause/Clock") : "";
  };
  EXPECT_TRUE(player->WaitUntil([&] { return clock().starts_with("09:"); })) << clock();
}

// Whoever is about to be paid is asked before he goes to another one.
TEST_F(TournamentTest, CanBeChangedForAnother) {
  Start();
  EnterTheLobby();
  server.Give("PlayerLevel", 20);
  EnterATournament();
  ASSERT_TRUE(player->WaitFor("Low0"));  // who may choose between jackpots is asked first
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Low0"));
  player->Watch(1);
  for (int spin = 0; spin < 2; ++spin) Spin("huge win");
  ASSERT_TRUE(player->WaitUntil([] { return Model()->UserInPayingPosition(); }));
  // Opens the menu and picks a tournament by its name. An ASSERT that fails in here leaves only
  // the lambda, not the test.
  const auto choose = [&](const char* type) {
    player->Watch(1);
    ASSERT_TRUE(player->Tap("Choose"));
    player->Watch(1);
    ASSERT_TRUE(player->Tap(type));
  };
  choose("BrimVolt");  // he stays after all
  EXPECT_TRUE(player->WaitFor("Rows", 3));
  choose("QuarroRace");
  ASSERT_TRUE(player->WaitFor("Dialog_Message_SwitchTournament(Clone)"));
  player->Watch(1);
  Look("tournament-change");
  ASSERT_TRUE(player->Tap("Cancel"));
  player->Watch(1);
  EXPECT_EQ(Model()->CurrentType(), TournamentType::BrimVolt);
  // After Cancel the menu is still open, so the other tournament is tapped directly, without
  // Choose.
  ASSERT_TRUE(player->Tap("QuarroRace"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Accept"));
  // Each pair holds the tournament to go to next and the one he should be in now. The first round
  // waits for QuarroRace, accepted above, and then picks ZephRinn; the last leaves TrellVane for
  // BrimVolt.
  for (const auto& [next, type] : {std::pair("ZephRinn", TournamentType::QuarroRace),
                                   {"TrellVane", TournamentType::ZephRinn},
                                   {"BrimVolt", TournamentType::TrellVane}}) {
    ASSERT_TRUE(player->WaitUntil([&, type = type] { return Model()->CurrentType() == type; }));
    player->Watch(1);
    Look("tournament-" + TournamentTypes::ConvertTournamentTypeEnumToString(type));
    // Exactly one, so the panel of the tournament he left must be gone.
    EXPECT_EQ(player->FindAll<TournamentPanel>().size(), 1u);
    choose(next);
  }
}

TEST_F(TournamentTest, BeginsInAGameWhosePictureHasNotCome) {
  Start();
  EnterTheLobby();
  CloseAllPopups();
  ASSERT_TRUE(player->Tap("Tournament"));
  player->Watch(2);
  const std::string room = ConvertCarouselRoomTypeToString(CarouselRoomType::Tournament);
  // The entry in the model is changed before the list of games is opened, so that its tile is made
  // with a bundle that is not there and a placeholder takes its place.
  for (const auto& game : ICasinoModel::Instance()->CarouselModel()->GetRoomById(room).SubItems) {
    if (game->Id == "IvrKss_5R") game->AssetData.BundleId = "casino_games_late";
  }
  ASSERT_TRUE(player->Tap("Carousel_Tournament_BrimVolt(Clone)"));
  ASSERT_TRUE(player->WaitFor("Carousel_Tournament_Placeholder(Clone)"));
  player->Watch(1);
  Look("tournament-placeholder");
  ASSERT_TRUE(player->Tap("Carousel_Tournament_Placeholder(Clone)"));
  // The placeholder must still know its game: the id is checked, not merely that some game opens.
  EXPECT_TRUE(player->WaitUntil([] { return State()->CurrentGameId() == "IvrKss_5R"; }, 20));
}

// An advert opens a game of the list, without leaving the list.
TEST_F(TournamentTest, OpensMoreGamesForAFilm) {
  Start();
  // Stands in for the word that a film was watched to its end: the server learns the placement and
  // the machine it was for. It must be set before the film begins.
  Platform::LocalRewardedAds::tellServer = [this](const std::string& placement, const auto& parameters) {
    server.AdWatched(placement, parameters.at("machineId"));
  };
  EnterTheLobby();
  CloseAllPopups();
  ASSERT_TRUE(player->Tap("Tournament"));
  player->Watch(2);
  ASSERT_TRUE(player->Tap("Carousel_Tournament_BrimVolt(Clone)"));
  ASSERT_TRUE(player->WaitFor("Carousel_TournamentGame_CynDrsl_5R(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Down"));
  player->Watch(1);
  Look("tournament-more-games");
  // The way goes from the tile to its advert icon and on to the button, because a name like "Text"
  // alone would not say which tile is meant.
  ASSERT_TRUE(player->Tap(*player->Find("Carousel_TournamentGame_CynDrsl_5R(Clone)")
                               ->GetBelow<WatchAdIcon>()
                               ->button.As<Component>()
                               ->Owner()
                               .Child("Text")));
  ASSERT_TRUE(player->WaitFor("Popup_IntegratedRewardsAds_Watch(Clone)"));
  player->Watch(1);
  Look("tournament-advert");
  ASSERT_TRUE(player->Tap(*player->Find("Popup_IntegratedRewardsAds_Watch(Clone)")->Child("Watch")));
  ASSERT_TRUE(player->WaitFor("Popup_IntegratedRewardsAds_Reward(Clone)", 60));
  player->Watch(1);
  Look("tournament-advert-reward");
  ASSERT_TRUE(player->Tap("Button"));
  player->Watch(3);
  Look("tournament-game-opened");
  // Tapped without going through the lobby again, which shows that the list stayed open and the
  // game in it can now be entered.
  ASSERT_TRUE(player->Tap("Carousel_TournamentGame_CynDrsl_5R(Clone)"));
  ASSERT_TRUE(player->WaitUntil([] { return Integration::IGameLayer::Instance()->Loaded(); }));
  ASSERT_TRUE(player->WaitFor("Rows"));
}
