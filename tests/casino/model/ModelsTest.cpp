#include "FromJson.h"
#include "TestCasinoBundles.h"
#include "base/NewRequests.h"
#include "casino/hub/CasinoModel.h"
#include "casino/model/CoinTicket.h"
#include "games/core/GameTest.h"

namespace Vorq::Casino {
namespace {

class OpenGame : public Cabinet::GameLayer {
 public:
  std::string GameName() const override { return "TestGame"; }
};

// The models of player, game and widgets, as the server's messages leave them.
class ModelsTest : public Games::Shared::GameTest {
 protected:
  ModelsTest() {
    Integration::IGameLayer::Use<OpenGame>();
    Integration::ICasinoAssetBundleManager::Use<TestCasinoBundles>();
    ICasinoModel::Use<CasinoModel>();
  }
  static ICasinoModel& Models() { return *ICasinoModel::Instance(); }
  static IPlayerModel& Player() { return *Models().PlayerModel(); }
  static void Say(const std::string& command, const std::string& data, const std::string& id = "") {
    Models().NetworkDataReceivedHandler(
        FromJson(R"({"command": ")" + command + R"(", "requestId": ")" + id + R"(", "data": )" + data + "}"));
  }
};

}  // namespace

TEST_F(ModelsTest, ThePlayerHasWhatTheServerSaidLast) {
  const struct {
    const char *then, *command, *player;
    std::int64_t coins;
  } cases[] = {
      {"a win", "machine/spin", R"("updatedTime": 9000000, "coins": 200)", 200},
      {"an older message that was overtaken", "machine/spin", R"("updatedTime": 8999000, "coins": 100)", 200},
      {"an answer that comes again after a long tunnel", "gift/collect", R"("updatedTime": 8100000, "coins": 100)",
       200},
      {"one of the same moment", "machine/spin", R"("updatedTime": 9000000, "coins": 300)", 300},
      {"the clock is set back by an hour", "machine/spin", R"("updatedTime": 5400000, "coins": 400)", 400},
      {"the clock goes on from there", "machine/spin", R"("updatedTime": 5401000, "coins": 500)", 500},
      {"a new line, to a server a little behind", "account/authenticate", R"("updatedTime": 5396000, "coins": 600)",
       600},
      {"a time that makes no sense", "LevelUp", R"("updatedTime": 1e18, "coins": 700)", 700},
      {"and the next that does", "LevelUp", R"("updatedTime": 5397000, "coins": 800)", 800},
      {"no time at all", "LevelUp", R"("coins": 900)", 900},
      {"no extension", "LevelUp", R"("coins": 901, "extension": null, "nextLevel": null)", 901},
      {"half an extension", "LevelUp", R"("coins": 902, "extension": {"diamonds": 3, "apple": null})", 902},
      {"a new sign-in", "account/login/auto", R"("updatedTime": 1000, "coins": 1000)", 1000},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.then);
    Say(c.command, std::string(R"({"flags": null, "player": {)") + c.player + "}}");
    EXPECT_EQ(Player().CoinBalance(), c.coins);
  }
  Say("LevelUp", R"({"player": null})");
  EXPECT_EQ(Player().CoinBalance(), 1000);
}

// By some minutes, as when another machine goes on with the work.
TEST_F(ModelsTest, WhatWasAskedAfterTheLastBalanceIsNewerWhateverTheClockSays) {
  const auto spin = [&](const char* id, const char* player) {
    Say("machine/spin", std::string(R"({"player": {)") + player + "}}", id);
    return Player().CoinBalance();
  };
  for (const char* id : {"1", "2"}) Integration::NewRequests::Add(id);
  EXPECT_EQ(spin("2", R"("updatedTime": 9000000, "coins": 200)"), 200);
  EXPECT_EQ(spin("1", R"("updatedTime": 8999000, "coins": 100)"), 200) << "it was overtaken";
  Integration::NewRequests::Add("3");
  EXPECT_EQ(spin("3", R"("updatedTime": 8400000, "coins": 300)"), 300);
  EXPECT_EQ(spin("", R"("updatedTime": 8401000, "coins": 400)"), 400) << "the clock goes on from there";
}

// What the player is told is old, what has happened is not.
TEST_F(ModelsTest, AnOldPlayerDoesNotKeepTheNewsFromComing) {
  int authenticated = 0;
  Player().UserAuthenticatedEvent.Add({&stage, [&] { ++authenticated; }});
  Say("account/login/guest", R"({"player": {"updatedTime": 9000000, "coins": 200}})");
  Say("account/authenticate", R"({"player": {"updatedTime": 8995000, "coins": 300}})");
  EXPECT_EQ(authenticated, 1);
  Say("ReferralRewardClaimed", R"({"flags": {"isReferralAvailable": true}, "player": {"updatedTime": 8994000}})");
  EXPECT_FALSE(Player().IsReferralAvailable());
}

// Nobody reads in his profile what another player has told of himself.
TEST_F(ModelsTest, WhoeverSignsInNextHasAProfileOfHisOwn) {
  Say("account/login/email", R"({"player": {"accountId": "ann", "emailVerified": true, "extension": {
      "sms": {"smsNumber": "+1 555"}, "profile": {"firstName": "Ann", "address": {"zipCode": "123"}}}}})");
  Say("LevelUp", R"({"player": {"accountId": "ann", "extension": {"diamonds": 3}}})");
  EXPECT_EQ(Player().Profile().FirstName, "Ann");
  EXPECT_TRUE(Player().SmsAdded() && Player().EmailVerified());
  Say("account/login/guest", R"({"player": {"accountId": "bob", "extension": {"diamonds": 3}}})");
  Models().NetworkDataReceivedHandler(FromJson(
      R"({"type": "RESPONSE", "command": "gift/send", "data": {"player": {"accountId": "ann", "coins": 7}}})"));
  EXPECT_EQ(Player().AccountId(), "bob") << "what she had asked for is answered late";
  EXPECT_EQ(Player().Profile(), Profile());
  EXPECT_FALSE(Player().SmsAdded() || Player().EmailVerified());
}

// The coins are in the account already, and on the screen when the game has counted them up.
TEST_F(ModelsTest, AWinIsHeldBackOnce) {
  const std::string place = R"({"Game": "Base", "Scene": "Base"})";
  const auto win = [&](const std::string& id, std::int64_t coins) {
    Say("machine/spin",
        R"({"player": {"coins": )" + std::to_string(coins) + R"(}, "spinResult": {"Location": )" + place +
            R"(, "NextLocation": )" + place + R"(, "SpinResult": {"Winnings": {"Total": 500}}}})",
        id);
  };
  int told = 0;
  Player().DataUpdateEvent.Add({&stage, [&] {
                                  ++told;
                                  EXPECT_EQ(Models().GetVisibleCoinBalance(), 1000) << "the win is not known yet";
                                }});
  win("1", 1500);
  EXPECT_EQ(told, 0);
  Frames(1);
  EXPECT_EQ(told, 1);
  Models().ApplicationStateModel()->SetCoinsFromActiveSpin(0);
  EXPECT_EQ(Models().GetVisibleCoinBalance(), 1500);
  win("1", 1500);  // the line has repeated it
  EXPECT_EQ(Models().GetVisibleCoinBalance(), 1500);
  win("2", 2000);
  EXPECT_EQ(Models().GetVisibleCoinBalance(), 1500);
}

// The server tells of it before the spin that has won it, and a popup shows it after that.
TEST_F(ModelsTest, AJackpotIsHeldBackAlsoWhenTheSpinItselfWinsNothing) {
  Models().ApplicationStateModel()->SetCurrentScene(ApplicationScene::Game);
  Say("account/login/guest", R"({"player": {"coins": 1000}})");
  Models().NetworkDataReceivedHandler(FromJson(
      R"({"type": "EVENT", "command": "ProgressiveJackpotHit", "requestId": "hit", "data": {"machineId": "TestGame",
          "byTrigger": {"GameTriggered": {"Major": {"amount": 500}}}}})"));
  Say("machine/spin", R"({"player": {"coins": 1500}, "spinResult": {"SpinResult": {"Winnings": {"Total": 0}}}})", "1");
  EXPECT_EQ(Models().GetVisibleCoinBalance(), 1000);
}

// Nobody has to think of what was still to be shown.
TEST_F(ModelsTest, CoinsAreSeenWhenWhoeverKeepsThemIsGone) {
  Say("account/login/guest", R"({"player": {"coins": 1000}})");
  {
    CoinTicket prize = 100;
    std::int64_t queued = 20;
    const CoinTicket queue([&] { return queued; });
    EXPECT_EQ(Models().GetVisibleCoinBalance(), 880);
    prize = 3;
    queued = 40;
    EXPECT_EQ(Models().GetVisibleCoinBalance(), 957);
  }
  Models().ApplicationStateModel()->SetCoinsWitheldByGame(500);
  EXPECT_EQ(Models().GetVisibleCoinBalance(), 500);
  Models().ApplicationStateModel()->TakeBackFromGame();
  EXPECT_EQ(Models().GetVisibleCoinBalance(), 1000);
}

TEST_F(ModelsTest, OnlyASignInClearsTheJackpotsOfTheGame) {
  const auto jackpots = [] { return Models().WidgetModel()->WidgetPanelMenuButtons().size(); };
  Models().ApplicationStateModel()->SetCurrentScene(ApplicationScene::Game);
  Say("CasinoWidgetPanelUpdate",
      R"({"forLobby": false, "sidePanel": [{"name": "GameProgressive", "assetId": "a/b"}]})");
  EXPECT_EQ(jackpots(), 1u);
  Say("account/login/collect", R"({})");
  EXPECT_EQ(jackpots(), 1u) << "a reward was collected";
  Say("account/login/guest", R"({})");
  EXPECT_EQ(jackpots(), 0u);
}

// One value that makes no sense costs no more than itself.
TEST_F(ModelsTest, DamageInOneValueSparesTheOthers) {
  Say("account/login/guest", R"({"serverVersion": {}, "player": {"coins": 7}})");
  Say("application/assetMap", R"({"map": [{"fileName": []}], "player": {"coins": 8}})");
  EXPECT_EQ(Player().CoinBalance(), 8);
  EXPECT_NE(TakeCaught(), "");
}

}  // namespace Vorq::Casino
