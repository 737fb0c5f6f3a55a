#include <fmt/format.h>

#include <regex>

#include "ServerTest.h"
#include "TemporaryFolder.h"
#include "base/commands/Session.h"
#include "base/commands/offers/Deals.h"
#include "base/commands/offers/DoubleXp.h"
#include "base/commands/offers/SpinToWin.h"
#include "base/commands/offers/Store.h"
#include "base/commands/play/Bingo.h"
#include "base/commands/play/Cards.h"
#include "base/commands/play/Carousel.h"
#include "base/commands/play/Jackpots.h"
#include "base/commands/play/Machines.h"
#include "base/commands/play/Pets.h"
#include "base/commands/play/Tournaments.h"
#include "base/commands/rewards/DailyBonus.h"
#include "base/commands/rewards/PeriodicBonus.h"
#include "base/commands/rewards/Presents.h"
#include "base/commands/rewards/Vip.h"
#include "platform/Files.h"
#include "platform/Secrets.h"
#include "platform/device/WallClock.h"
#include "platform/storage/KeptFile.h"
#include "practice/server/Feature.h"

namespace Practice {

namespace {

class ServerFeaturesTest : public ServerTest {};

// A small feature as it is written: whoever asks for it gets a diamond every day.
class DailyDiamond : public Feature {
 public:
  DailyDiamond() { On("test/daily", &DailyDiamond::Begin); }

  void TimePassed(Player& player) override {
    Json& next = player["dailyDiamond"]["next"];
    if (!next || server->Now() < next.Long()) return;
    next = server->Now() + day;
    player.Give({{"Diamonds", {{"amount", 1}}}});
    player.Notify("DiamondReceived");
  }

 private:
  static constexpr std::int64_t day = 24 * 60 * 60 * 1000;
  void Begin(Player& player, const Json& request) { player["dailyDiamond"]["next"] = server->Now() + day; }
};

const NewFeature<DailyDiamond> dailyDiamond("dailyDiamond");

}  // namespace

TEST_F(ServerFeaturesTest, SpeakFirstWhenTheirTimeHasCome) {
  Ask("test/daily");
  SignIn("another phone");
  heard.clear();
  server.PassTime(60 * 60);
  EXPECT_FALSE(heard[1].contains("DiamondReceived"));
  server.PassTime(24 * 60 * 60);
  EXPECT_EQ(heard[1]["DiamondReceived"]["data"]["player"]["extension"]["diamonds"].Int(), 51);
  EXPECT_FALSE(heard[2].contains("DiamondReceived"));
  server.Announce("IdleError");
  EXPECT_TRUE(heard[1]["IdleError"] && heard[2]["IdleError"]);
}

TEST_F(ServerFeaturesTest, WhoShutsHimselfOutStaysOutAsAnotherGuest) {
  const std::string before = Me()["id"].Text();
  Ask("account/selfExclusion", {{"duration", 24 * 60 * 60 * 1000}});
  Ask("account/delete");
  heard.clear();
  SignIn("phone");
  EXPECT_NE(Me()["id"].Text(), before);
  EXPECT_TRUE(heard[client].contains("PlayerSelfExcluded"));
}

// Testers pass on what the app and the server have said.
TEST_F(ServerFeaturesTest, NameNobodyInALog) {
  std::string log;
  server.send = [&, send = server.send](GameServer::Client to, const std::string& text) {
    log += Platform::MaskSecrets(text);
    send(to, text);
  };
  const Json number = {{"countryCode", "1"}, {"inputNumber", "5550123"}, {"sendPromotions", true}};
  const std::pair<const char*, Json> requests[] = {
      {"account/check/email", {{"email", "ann@lee.example"}}},
      {"account/add/email", {{"email", "ann@lee.example"}, {"password", "Lee-Ann"}}},
      {"account/change/password", {{"email", "ann@lee.example"}, {"password", "Lee-Ann"}, {"newPassword", "Lee-Ann2"}}},
      {"account/validate/sms", number},
      {"account/add/sms", number},
      {"account/add/sms", {{"formattedNumber", "+1 5550123"}}},
      {"account/verify/sms", {{"number", "+1 5550123"}, {"code", "5550123"}}},
      {"account/sms/promotions", {{"sendPromotions", true}}},
      {"account/profile/update",
       {{"firstName", "Ann"},
        {"lastName", "Lee"},
        {"birthday", {{"year", "1990"}}},
        {"address", {{"addressLine1", "Lee Road"}, {"state", "Leeland"}}}}}};
  for (const auto& [command, data] : requests) {
    log += Platform::MaskSecrets(data.Write());
    Ask(command, data);
  }
  SignIn("phone");
  for (const char* own : {"Ann", "ann@", "Lee", "5550123", "1990"}) {
    const size_t place = log.find(own);
    EXPECT_EQ(place, log.npos) << log.substr(std::max<size_t>(place, 60) - 60, 90);
  }
}

// An older version has not noted who he was, and the answer to a sign-in may have got lost.
TEST_F(ServerFeaturesTest, LeadWhoDisconnectsBackToTheGuestThatHeWas) {
  const Json ann = {{"uniqueDeviceId", "phone"}, {"userAccessToken", "ann"}};
  SignInWith("facebook", ann);
  SignIn("phone");
  const std::string guest = Me()["id"].Text();
  for (const char* forgotten : {"cameFrom", "ticket"}) {
    SignInWith("facebook", ann);
    EXPECT_NE(Me()["id"].Text(), guest);
    Me()[forgotten] = {};
    SignInWith("facebook", ann);
    Ask("account/logout/facebook");
    EXPECT_EQ(Me()["id"].Text(), guest) << forgotten;
  }
}

// Else the next daily wheel would be as far away as the clock was wrong. The date is set back by whole days, and the
// app may have been closed for an hour before, or since the morning.
TEST_F(ServerFeaturesTest, GoOnWhenTheClockOfTheDeviceIsSetBack) {
  constexpr std::int64_t hour = 60 * 60 * 1000, evening = 1783465200000, morning = evening - 16 * hour;
  for (const int hours : {0, 2, 11, 23, 24, 47, 48}) {
    const std::int64_t begin = hours == 11 ? morning : evening;
    const TemporaryFolder folder;
    Platform::WallClock::stoppedAt = begin;
    GameServer visit("practice/server/data", 1);
    visit.Players().try_emplace("phone", visit, Json());
    visit.PassTime(1);  // and keeps it
    Platform::WallClock::stoppedAt = begin - hours * hour;
    const GameServer next("practice/server/data", 1);
    EXPECT_NEAR(static_cast<double>(next.Now()), static_cast<double>(visit.Now()), 5000) << hours;
    EXPECT_EQ(next.Today(), visit.Today()) << hours;
    EXPECT_LT(next.EndOfToday() - next.Now(), GameServer::day) << hours;
  }
}

// Whoever plays each evening has come every day, also at midnight. Nobody gets a day twice by travelling, nor loses
// what it brings.
TEST_F(ServerFeaturesTest, CountTheDaysWhereThePlayerIs) {
  const TemporaryFolder folder;
  constexpr std::int64_t hour = 60 * 60 * 1000, evening = 1783465200000;  // the 7th of July 2026 in New York, at 19:00
  const auto daysAfter = [&](std::int64_t hours, const char* zone = "EST5EDT,M3.2.0,M11.1.0") {
    setenv("TZ", zone, 1);
    tzset();
    Platform::WallClock::stoppedAt = evening + hours * hour;
    GameServer visit("practice/server/data", 1);
    Json wheel;
    visit.send = [&](GameServer::Client, const std::string& text) {
      const Json said = Json::Parse(text);
      if (said["command"] == Json(ServerCommands::DailyBonusWheelValuesUpdate)) wheel = said["data"];
    };
    visit.Hear(1, R"({"command": "account/login/guest", "requestId": "1", "params": {"uniqueDeviceId": "phone"}})");
    EXPECT_LT(wheel["nextCollectTime"].Long(), visit.Now()) << "his free turn, after " << hours << " hours";
    visit.PassTime(1);  // and keeps it
    return visit.Today() - evening / GameServer::day;
  };
  EXPECT_EQ(daysAfter(0), 0);
  EXPECT_EQ(daysAfter(2), 0) << "21:00";
  EXPECT_EQ(daysAfter(8), 0) << "3:00";
  EXPECT_EQ(daysAfter(10), 1) << "5:00";
  EXPECT_EQ(daysAfter(11, "PST8PDT,M3.2.0,M11.1.0"), 1) << "3:00 in Los Angeles";
  EXPECT_EQ(daysAfter(26), 1);
  EXPECT_EQ(daysAfter(32), 1) << "21:00, with the clock set forward by hand";
  EXPECT_EQ(daysAfter(27), 1) << "and back again";
  EXPECT_EQ(daysAfter(52), 2) << "23:00, as ever";
}

// A flight moves the morning, also over the date line, and takes no day from who comes each day.
TEST_F(ServerFeaturesTest, GoOnCountingAfterAFlight) {
  constexpr std::int64_t hour = 60 * 60 * 1000, midnight = 1783468800000;  // of the 8th of July 2026 in UTC
  const auto dayAfter = [](int hours, int zone) {
    setenv("TZ", fmt::format("UTC{}", -zone).c_str(), 1);
    tzset();
    Platform::WallClock::stoppedAt = midnight + hours * hour;
    GameServer visit("practice/server/data", 1);
    visit.Players().try_emplace("phone", visit, Json()).first->second["comes"] = hours;
    visit.PassTime(1);  // and keeps it
    EXPECT_EQ((visit.EndOfToday() / hour + zone) % 24, 4) << "after " << hours << " hours";
    return visit.Today();
  };
  struct Visit {
    int hours, zone, day;
  };
  const std::map<std::string, std::vector<Visit>> journeys = {
      {"New York by night, Berlin", {{5, -4, 0}, {29, 2, 1}, {30, 2, 1}, {50, 2, 2}, {74, 2, 3}}},
      {"Honolulu, Auckland", {{0, -10, 0}, {24, -10, 1}, {43, 12, 2}, {44, 12, 2}, {67, 12, 3}}},
      {"Auckland, Honolulu", {{20, 12, 0}, {44, 12, 1}, {68, -10, 2}, {69, -10, 2}, {92, -10, 3}, {113, 12, 4}}},
      {"Dubai, Honolulu", {{10, 4, 0}, {34, 4, 1}, {58, -10, 2}}},
      {"Berlin, New York", {{10, 2, 0}, {34, 2, 1}, {49, -4, 1}, {73, -4, 2}}},
      {"Auckland, and days left out", {{20, 12, 0}, {116, -10, 3}}}};
  for (const auto& [journey, visits] : journeys) {
    const TemporaryFolder folder;
    const std::int64_t first = dayAfter(visits[0].hours, visits[0].zone);
    for (const auto& [hours, zone, day] : visits) {
      EXPECT_EQ(dayAfter(hours, zone) - first, day) << journey << " after " << hours << " hours";
    }
  }

  const TemporaryFolder folder;
  const std::int64_t first = dayAfter(0, 0);
  for (int hours = 8; hours < 120; hours += 8) dayAfter(hours, hours / 8 % 3 * 8);
  EXPECT_LE(dayAfter(120, 0) - first, 7) << "only the clock has flown around the world each day";
}

// Whoever changes a value has found the only place where it stands.
TEST_F(ServerFeaturesTest, HaveNothingInTwoTables) {
  const TemporaryFolder folder;
  for (const char* each : {"machines", "players", "rewards"}) create_directories(folder.path / each);
  Platform::WriteFile(folder.path / "casino.json", R"({ "updates": { "Levels": { "gifts": 999 } } })");
  const auto faultWith = [&](const char* file, const char* table) -> std::string {
    Platform::WriteFile(folder.path / file, table);
    try {
      GameServer(folder.path, 1);
      return "";
    } catch (const std::exception& fault) {
      return fault.what();
    }
  };
  EXPECT_EQ(faultWith("players/gifts.json", R"({ "casino": { "updates": { "Levels": { "gifts": 3 } } } })"), "");
  EXPECT_EQ(faultWith("rewards/vip.json", R"({ "casino": { "updates": { "Levels": { "gifts": 7 } } } })"),
            "two tables say what casino.updates.Levels.gifts is");
  EXPECT_NE(faultWith("rewards/vip.json", R"({ "a": 1, "a": 2 })").find("A name stands there twice"),
            std::string::npos);
  EXPECT_NE(faultWith("rewards/gifts.json", "{}").find("has the name of"), std::string::npos);
}

// With a thousand of them it would do nothing else.
TEST_F(ServerFeaturesTest, AreWrittenDownOnceASecond) {
  const TemporaryFolder folder;
  const Platform::KeptFile players("practice-players.json");
  SignIn("tablet");
  EXPECT_EQ(players.Read(), "");
  server.PassTime(1);
  const std::string before = players.Read();
  EXPECT_NE(before, "");
  Ask("ecommerce/validate/receipt", {{"productId", "coins_small"}, {"receipt", "practice.coins.small/1"}});
  EXPECT_NE(players.Read(), before) << "nobody brings that receipt again";
}

TEST_F(ServerFeaturesTest, AreNotKeptBusyWithEndlessRequests) {
  Json endless;
  for (int i = 0; i < 1001; ++i) endless.Members().emplace_back(std::to_string(i), 1);
  EXPECT_THROW(Ask("application/ping", {{"all", endless}}), std::runtime_error);
}

// Whatever the client asks, and however little it says with it, the server has an answer. To be read with
// ctest -R AnswerWhatTheClientAsks -V: the requests of features that are still to come.
TEST_F(ServerFeaturesTest, AnswerWhatTheClientAsks) {
  const auto readAll = [](const std::string& folder) {
    std::string all;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
      if (file.is_regular_file()) all += Platform::ReadFile(file);
    }
    return all;
  };
  const std::string requests = readAll("src/network/requests"), commands = readAll("src/base/commands");
  const std::regex command(R"re(char (\w+)\[\] = "(.+)")re");
  int answered = 0;
  for (std::sregex_iterator each(commands.begin(), commands.end(), command), end; each != end; ++each) {
    const std::string name = (*each)[1];
    if (requests.find("ServerCommands::" + name) == std::string::npos) continue;
    const std::string error = Ask((*each)[2])["data"]["error"].Text();
    EXPECT_NE(error, "Fault") << name;
    answered += error != "UnknownCommand";
  }
  EXPECT_GT(answered, 20);
  TakeLog();
}

// Closing a message by mistake costs nobody what it brings.
TEST_F(ServerFeaturesTest, OfferAPresentUntilItIsTaken) {
  const auto offered = [&] {
    heard.clear();
    for (int visit = 0; visit < 5 && !heard[client].contains("TriggerUserMessagePopup"); ++visit) {
      SignIn("phone");  // others have their news, too
      server.PassTime(10);
    }
    return heard[client]["TriggerUserMessagePopup"]["data"]["playerRewardData"]["rewards"].Items().size();
  };
  const auto take = [&](const char* kind) {
    Ask("account/login/collect", {{"actionType", "Promo"}, {"rewardType", kind}});
  };
  Me().Give({{"PlayerLevel", {{"amount", 4}}}});
  EXPECT_EQ(offered(), 2);
  EXPECT_EQ(offered(), 2);
  const std::int64_t coins = Me().Has("Coins");
  take("Coins");
  take("Coins");
  EXPECT_EQ(Me().Has("Coins"), coins + 10000);
  EXPECT_EQ(offered(), 1);
  take("Diamonds");
  EXPECT_EQ(offered(), 0);

  Me().Give({{"PlayerLevel", {{"amount", 3}}}});
  EXPECT_EQ(offered(), 1);
  const auto isOpen = [&](const char* game) {
    const Json& lobby = heard[client][ServerCommands::CarouselUpdate]["data"]["rooms"][0];
    return std::ranges::any_of(lobby["slots"].Items(), [&](const Json& tile) {
      return tile["id"].Text() == game && tile["data"]["state"].Text() == "Playable";
    });
  };
  EXPECT_FALSE(isOpen("CynDrsl_5R"));
  const bool isOpenToAll = isOpen("MrkTlss_5R");  // on some days
  take("GameUnlock");
  EXPECT_TRUE(isOpen("CynDrsl_5R"));
  EXPECT_EQ(isOpen("MrkTlss_5R"), isOpenToAll) << "one game, not all";
}

// He collects what he sees. The app hides what friends have sent from who is not connected with them.
TEST_F(ServerFeaturesTest, KeepTheGiftsOfFriendsUntilThePlayerIsAmongThem) {
  Json ids;
  const auto waiting = [&](const Json& message) {
    ids = Json::List();
    for (const Json& gift : message["data"]["gifting"]["gifts"].Items()) ids.Add(gift["id"]);
    return ids.Items().size();
  };
  const auto collect = [&] {
    const std::int64_t before = Me().Has("Coins");
    Ask("gift/collect", {{"ids", ids}});
    return Me().Has("Coins") - before;
  };
  EXPECT_EQ(waiting(answer), 1);
  for (int day = 0; day < 3; ++day) server.PassTime(24 * 60 * 60);
  EXPECT_EQ(waiting(heard[client]["GiftingUpdate"]), 1);
  EXPECT_EQ(collect(), 2000);

  EXPECT_EQ(waiting(SignInWith("facebook", {{"userAccessToken", "ann"}})), 4) << "one of each friend who sends some";
  const Json ofFriends = ids;
  Ask("account/logout/facebook");
  EXPECT_EQ(waiting(heard[client]["GiftingUpdate"]), 0);
  ids = ofFriends;
  EXPECT_EQ(collect(), 0);
  SignInWith("facebook", {{"userAccessToken", "ann"}});
  EXPECT_EQ(collect(), 500 + 500 + 1500);
  Me()["gifts"]["inbox"].Add({{"type", "HelpRequest"}, {"fromFbId", "bruno"}});  // of a day when each had another one
  for (int day = 0; day < 2; ++day) server.PassTime(24 * 60 * 60);
  EXPECT_EQ(waiting(heard[client]["GiftingUpdate"]), 8) << "who needs help asks for it once";
}

TEST_F(ServerFeaturesTest, ConfirmAnAddressWithAnyOfTheirLetters) {
  const TemporaryFolder folder;
  Ask("account/add/email", {{"email", "ann@example.com"}, {"password", "lips & roses"}});
  const std::string first = Me()["account"]["link"].Text();
  Ask("account/verify/email");
  server.OpenLink(first);
  EXPECT_TRUE(Me()["account"]["isVerified"].Bool());
}

// Such as a game that is everybody's for a day.
TEST_F(ServerFeaturesTest, KeepAGameOpenInWhichFreeGamesWait) {
  const auto isOpen = [&](int room) {
    SignIn("phone");
    for (const Json& tile : heard[client]["CarouselUpdate"]["data"]["rooms"][room]["slots"].Items()) {
      if (tile["id"].Text() == "KlVnr_5R") return tile["data"]["state"].Text() == "Playable";
    }
    return false;
  };
  constexpr int highLimit = 2;
  for (const char* const room : {"lobby", "high_roller"}) {
    EXPECT_FALSE(isOpen(highLimit));
    Ask("machine/info", {{"machineId", "KlVnr_5R"}, {"extraMachineInfoRequestParams", {{"roomId", room}}}});
    server.nextOutcomes = {"free games"};
    Ask("machine/spin", {{"machineId", "KlVnr_5R"}, {"BetInformation", {{"ServerBetStopIndex", 0}}}});
  }
  EXPECT_TRUE(isOpen(highLimit));
}

// Spins of one day bring it, and the next day it is worth twice as much.
TEST_F(ServerFeaturesTest, PayTheMysteryBonusOnTheNextDay) {
  const auto spin = [&](int times) {
    Ask("machine/info", {{"machineId", "KlVnr_5R"}});
    for (; times > 0; --times) {
      server.nextOutcomes = {"loss"};
      Ask("machine/spin", {{"machineId", "KlVnr_5R"}});
    }
    server.PassTime(1);
  };
  const auto shown = [&] {
    const Json& data = heard[client]["MysteryBonusUpdate"]["data"];
    return std::to_string(data["spinCount"].Int()) + " x" + std::to_string(data["daysMultiplier"].Int());
  };
  const auto progress = [&] {
    Ask("machine/exit");
    return shown();
  };
  const auto paid = [&] {
    const std::int64_t coins = Me().Has("Coins");
    Ask("gift/collect", {{"ids", std::vector{heard[client]["DailyBonusMysteryHit"]["data"]["id"]}}});
    return Me().Has("Coins") - coins;
  };
  constexpr int day = 24 * 60 * 60;
  server.PassTime(static_cast<double>(server.EndOfToday() - server.Now()) / 1000);  // it must not come in between
  spin(19);
  EXPECT_FALSE(heard[client].contains("DailyBonusMysteryHit"));
  EXPECT_EQ(paid(), 0);
  spin(1);
  EXPECT_TRUE(heard[client].contains("DailyBonusMysteryHit"));
  EXPECT_EQ(paid(), 0) << "it is for tomorrow";
  EXPECT_EQ(progress(), "20 x1");
  server.PassTime(day);
  EXPECT_EQ(shown(), "0 x2") << "also for who has stayed in the lobby";
  EXPECT_EQ(paid(), 2000);
  EXPECT_EQ(paid(), 0);
  spin(20);
  server.PassTime(6 * day);
  Me()["gifts"]["collected"] = 30;
  EXPECT_EQ(paid(), 4000) << "it waits for a while, and is none of those that are limited";
  server.PassTime(day);
  EXPECT_EQ(progress(), "0 x1") << "a day was left out";
}

// He has lost the line, or his battery is empty, before he could hear of it.
TEST_F(ServerFeaturesTest, KeepWhatWasEarnedForWhoIsCutOff) {
  for (int spin = 0; spin < 20; ++spin) {
    server.nextOutcomes = {"loss"};
    Ask("machine/spin", {{"machineId", "KlVnr_5R"}});
  }
  server.AdWatched("GameUnlock", "PrlTde_5R");
  Me().Give({{"PetPowerUp", {{"amount", 2}}}});
  server.Leave(client);
  server.PassTime(24 * 60 * 60);
  SignIn("phone");
  const Json::List& gifts = Me()["gifts"]["inbox"].Items();
  EXPECT_EQ(std::ranges::count(gifts, "MysteryBonus", [](const Json& gift) { return gift["type"].Text(); }), 1);
  server.PassTime(4);
  EXPECT_EQ(heard[client]["IntegratedAdReward"]["data"]["item"].Text(), "PrlTde_5R");
  for (int visit = 0; visit < 2; ++visit) {
    Ask("machine/exit");
    server.PassTime(4);
  }
  EXPECT_EQ(heard[client]["TriggerPetResourceAllocation"]["data"]["powerUp"].Long(), 2);
  const auto isAskedAgain = [&] {
    heard[client].clear();
    for (int visit = 0; visit < 12; ++visit) {
      Ask("machine/exit");
      server.PassTime(4);
    }
    return heard[client].contains("TriggerPetResourceAllocation");
  };
  EXPECT_FALSE(isAskedAgain()) << "he shares them out later";
  SignIn("phone");
  EXPECT_TRUE(isAskedAgain());
  Ask("account/collect/reward", {{"rewardId", "PrlTde_5R"}});
  SignIn("phone");
  server.PassTime(4);
  EXPECT_FALSE(heard[client].contains("IntegratedAdReward")) << "he has taken it";
}

// Who is asked to watch a film does not care which of them counts.
TEST_F(ServerFeaturesTest, CountEachFilmForTheChallengeToWatchOne) {
  Json& challenge = Me()["challenges"]["tasks"][0];
  challenge = {{"id", "film"}, {"counts", "films"}, {"goal", 1}};
  server.AdWatched("PeriodicBonus", "");
  EXPECT_EQ(challenge["count"].Long(), 1);
  heard.clear();
  server.PassTime(4);
  EXPECT_TRUE(heard[client].contains("TaskSetUpdate"));
}

// He hears of it at home, maybe some visits later, and chooses for himself.
TEST_F(ServerFeaturesTest, LeaveThePlayersPetWithHimWhenAnotherComes) {
  using namespace ServerCommands;
  AnswerWhatIsAsked();
  Ask("machine/info", {{"machineId", "KlVnr_5R"}});
  Me().Give({{"PlayerLevel", {{"amount", 10}}}});
  EXPECT_FALSE(heard[client].contains(TriggerPetUnlockedPopup));
  for (int visit = 0; visit < 12 && !heard[client].contains(TriggerPetUnlockedPopup); ++visit) {
    Ask("machine/exit");
    server.PassTime(4);
  }
  EXPECT_TRUE(heard[client].contains(TriggerPetUnlockedPopup));
  EXPECT_EQ(Me()["pets"]["active"].Text(), "Maple");
}

// His app could not say that the pet rests now.
TEST_F(ServerFeaturesTest, KeepAPetsPowerUpForWhoIsCutOff) {
  Me().Give({{"PlayerLevel", {{"amount", 5}}}});
  Ask("pet/action/powerUp/activate", {{"petId", "Maple"}, {"powerUpType", "IncreasedWins"}});
  const auto spin = [&] {
    server.nextOutcomes = {"loss"};
    Ask("machine/spin", {{"machineId", "KlVnr_5R"}});
  };
  const auto minutesLeft = [&] {
    const Json& own = Me()["pets"]["all"]["Maple"]["powerUps"]["IncreasedWins"];
    return std::lround(static_cast<double>(std::max(own["left"].Long(), own["until"].Long() - server.Now())) / 60'000);
  };
  spin();
  for (const bool isCutOff : {true, true, false}) {
    if (isCutOff) server.Leave(client);
    server.PassTime(60 * 60);
    if (isCutOff) SignIn("phone");
    EXPECT_EQ(minutesLeft(), 15) << (isCutOff ? "cut off" : "asleep, like his device");
  }
  Me()["pets"]["all"]["Maple"]["powerUps"]["IncreasedWins"]["left"] = 5000;
  spin();
  server.PassTime(6);
  Ask("pet/action/powerUp/expired", {{"petId", "Maple"}, {"powerUpType", "IncreasedWins"}});
  SignIn("phone");
  EXPECT_LE(minutesLeft(), 0) << "he has had all of it";
}

// At home he is offered another one.
TEST_F(ServerFeaturesTest, TellOnceOfAPetsDishThatIsGone) {
  Me()["pets"]["all"]["Maple"]["perks"]["FoodDish"] = {{"until", server.Now() + 1000}, {"inUse", true}};
  server.Leave(client);
  server.PassTime(60 * 60);
  for (const bool isNews : {true, false}) {
    SignIn("phone");
    EXPECT_EQ(heard[client].contains(ServerCommands::TriggerPetPerkExpiredEvent), isNews);
  }
}

// A pet with that power-up raises the score, by a tenth on its first level, and says by how much.
TEST_F(ServerFeaturesTest, LetAPetHelpInAContest) {
  Me()["pets"]["powerUps"]["IncreasedTournamentPoints"] = 1;
  Ask(ServerCommands::PetPowerUpActivate, {{"petId", "Maple"}, {"powerUpType", "IncreasedTournamentPoints"}});
  for (const auto& [contest, score] : {std::pair("Default", 11), {"", 11}}) {
    Ask("machine/info", {{"machineId", "IvrKss_5R"}, {"extraMachineInfoRequestParams", {{"tournamentId", contest}}}});
    heard.clear();
    server.nextOutcomes = {"loss"};
    Ask("machine/spin", {{"machineId", "IvrKss_5R"}, {"BetInformation", {{"ServerBetStopIndex", 0}}}});
    EXPECT_EQ(Me()["tournaments"]["rooms"]["Default"]["score"].Int(), score);
    EXPECT_EQ(heard[client].contains(ServerCommands::TriggerPetPowerUpContribute), *contest != 0)
        << "without a contest";
  }

  Ask("machine/info", {{"machineId", "IvrKss_5R"}, {"extraMachineInfoRequestParams", {{"tournamentId", "Default"}}}});
  server.nextOutcomes = {"free games"};
  std::int64_t score = 11, fromPet = 0;
  for (int spin = 0; spin < 9; ++spin) {
    Ask("machine/spin", {{"machineId", "IvrKss_5R"}, {"BetInformation", {{"ServerBetStopIndex", 0}}}});
    const Json& result = std::as_const(answer)["data"]["spinResult"];
    const std::int64_t bet = result["BetInformation"]["TotalWager"].Long();
    const std::int64_t points = (spin == 0 ? 10 : 0) + 10 * result["SpinResult"]["Winnings"]["Total"].Long() / bet;
    score += points + points / 10;
    if (spin > 0) fromPet += points / 10;
  }
  EXPECT_EQ(Me()["tournaments"]["rooms"]["Default"]["score"].Long(), score);
  EXPECT_GT(fromPet, 0) << "free games add points, too";
}

// At home he hears what his levels and spins have brought him.
TEST_F(ServerFeaturesTest, StopNobodyWhoPlays) {
  using namespace ServerCommands;
  const auto news = [&] {
    std::set<std::string> events;
    for (const auto& [command, frame] : std::exchange(heard[client], {})) {
      const bool isSeen = frame["type"].Text() == "EVENT" && !frame["data"]["suppressPopup"].Bool();
      if (isSeen) events.insert(command);
    }
    return events;
  };
  Me()["spinToWin"] = {{"day", server.Today()}};
  for (const char* const tournament : {"", "Default"}) {
    Ask("machine/info",
        {{"machineId", "IvrKss_5R"}, {"extraMachineInfoRequestParams", {{"tournamentId", tournament}}}});
    news();
    Me().Give({{"PlayerLevel", {{"amount", 8}}}, {"VIPXP", {{"amount", 2000}}}, {"PetPowerUp", {{"amount", 2}}}});
    Me()["pets"]["level"] = 1;
    Me()["pets"]["points"] = 499;  // the next lesson brings food
    for (int spin = 0; spin < 100; ++spin) {
      server.nextOutcomes = {"loss"};
      Ask("machine/spin", {{"machineId", "IvrKss_5R"}, {"BetInformation", {{"ServerBetStopIndex", 0}}}});
      server.PassTime(4);
    }
    std::set<std::string> interruptions = news();
    interruptions.erase(TriggerPetRewardedExperience);  // flies by
    interruptions.erase(TriggerDealPopup);              // with which the client itself waits
    EXPECT_EQ(interruptions, std::set<std::string>()) << tournament;

    Me()["pets"]["sharesOutLater"] = {};  // as if he had not been asked before
    std::set<std::string> atHome;
    for (int visit = 0; visit < 12; ++visit) {  // some days have more news than others
      Ask("machine/exit");
      server.PassTime(4);
      atHome.merge(news());
    }
    for (const char* const command : {TriggerPetResourceAllocationPopup, TriggerAwardSequencePresentationEvent,
                                      TriggerPromoSpinToWinRewardPopup, VIPLevelUp}) {
      EXPECT_TRUE(atHome.contains(command)) << tournament << command;
    }
  }
}

// Who wants a better wheel or the sale finds them all the same.
TEST_F(ServerFeaturesTest, SellNothingWithTheGiftsOfTheFirstDay) {
  using namespace ServerCommands;
  Me().Give({{"PlayerLevel", {{"amount", 1}}}});
  const std::vector<std::string> all = {TriggerDailyBonusPurchase, TriggerDealPopup, TriggerSalePopup};
  const auto offeredAfter = [&](double seconds) {
    heard[client].clear();
    server.PassTime(seconds);
    Ask(DailyBonusCollect);
    for (int game = 0; game < 12; ++game) {  // the lobby tells two things at a time, and sells last of all
      Ask("machine/info", {{"machineId", "IvrKss_5R"}});
      for (int spin = 0; spin < 10; ++spin) {
        Ask("machine/spin", {{"machineId", "IvrKss_5R"}, {"BetInformation", {{"ServerBetStopIndex", 0}}}});
      }
      Ask("machine/exit");
      server.PassTime(4);
      AnswerWhatIsAsked();
    }
    std::vector<std::string> popups;
    for (const std::string& offer : all) {
      const Json& news = heard[client][offer];
      if (news && !news["data"]["suppressPopup"].Bool()) popups.push_back(offer);
    }
    return popups;
  };
  EXPECT_EQ(offeredAfter(15 * 60), std::vector<std::string>()) << "though a sale has begun";
  EXPECT_EQ(offeredAfter(2 * 24 * 60 * 60), (std::vector<std::string>{TriggerDealPopup, TriggerSalePopup}))
      << "with the next sale; the better wheel waits until the calendar is full";
}

TEST_F(ServerFeaturesTest, TellOfANewTournamentAfterAllOtherNews) {
  Me().Give({{"PlayerLevel", {{"amount", 3}}}});
  const auto isTold = [&] {
    heard.clear();
    SignIn("phone");
    server.PassTime(10);
    return heard[client].contains("TournamentUnlocked");
  };
  int visits = 0;
  while (!isTold()) ASSERT_LT(++visits, 10);
  EXPECT_FALSE(isTold()) << "once is enough";
  Me()["tournaments"]["toldAtLevel"] = 5;
  SignIn("phone");  // there is no time for it yet
  Ask("machine/info", {{"machineId", "IvrKss_5R"}});
  Ask(ServerCommands::ChangeTournament, {{"tournamentId", "TrellVane"}});
  for (int visit = 0; visit < 10; ++visit) EXPECT_FALSE(isTold()) << "he has played in it";
}

// Meters in the lobby need not wait until the player has opened the machine.
TEST_F(ServerFeaturesTest, TellOfJackpotsInTheLobby) {
  EXPECT_TRUE(heard[client]["ProgressiveJackpotUpdate"]["data"]["currentState"]["IvrKss_5R"]["GameTriggered"]);
}

TEST_F(ServerFeaturesTest, LetPlayersBackInWhoHaveAskedForAnUnknownMachine) {
  EXPECT_EQ(Ask("machine/presentationComplete", {{"machineId", "NoSuchGame"}})["data"]["error"], "UnknownMachine");
  EXPECT_EQ(TakeLog(), "There is no practice/server/data/machines/NoSuchGame.json\n");
  SignIn("phone");
  EXPECT_TRUE(answer["success"].Bool());
}

// Whoever chose another bet then would see it above the small wins of free games that he has paid less for.
TEST_F(ServerFeaturesTest, AskForNoBetInTheMiddleOfFreeGames) {
  Me().Give({{"PlayerLevel", {{"amount", 10}}}});
  for (const char* outcome : {"loss", "free games"}) {
    Ask("machine/info", {{"machineId", "IvrKss_5R"}});
    server.nextOutcomes = {outcome};
    Ask("machine/spin", {{"machineId", "IvrKss_5R"}, {"BetInformation", {{"ServerBetStopIndex", 0}}}});
    server.PassTime(24 * 60 * 60);
    SignIn("phone");
    heard[client].clear();
    Ask("machine/info", {{"machineId", "IvrKss_5R"}});
    EXPECT_EQ(heard[client].contains(ServerCommands::TriggerProgressiveBetSelectorPopup),
              outcome == std::string("loss"));
  }
}

TEST_F(ServerFeaturesTest, LetPlayersWinTenTimesAsMuchAmongTheHighLimits) {
  const auto told = [&] {
    const Json& game = heard[client]["ProgressiveJackpotUpdate"]["data"]["currentState"]["IvrKss_5R"];
    return game["GameTriggered"]["levels"]["Major"]["amountByBetStop"][1].Long();
  };
  const auto major = [&](const char* room) {
    Ask("account/change/room", {{"roomId", room}});
    const std::int64_t onTile = told();
    Ask("machine/info", {{"machineId", "IvrKss_5R"}, {"extraMachineInfoRequestParams", {{"roomId", room}}}});
    EXPECT_NEAR(static_cast<double>(told()), static_cast<double>(onTile), 10) << room;
    Ask("machine/exit");
    return onTile;
  };
  const std::int64_t inLobby = major("lobby");
  EXPECT_GT(inLobby, 100'000);
  EXPECT_NEAR(static_cast<double>(major("high_roller")) / static_cast<double>(inLobby), 10, 0.01);
  Ask("machine/info", {{"machineId", "KlVnr_5R"}, {"extraMachineInfoRequestParams", {{"roomId", "high_roller"}}}});
  EXPECT_TRUE(heard[client]["ProgressiveJackpotUpdate"]["data"]["currentState"]["KlVnr_5R"]["CasinoTriggered"])
      << "it shares some with others there, too";
}

// Tables change. What lies in an account from before doesn't keep the player from spinning, nor take coins from him.
TEST_F(ServerFeaturesTest, GoOnWithWhatAnOlderVersionHasKept) {
  const auto spin = [&](const char* machine, const char* kept, const Json& what) {
    Ask("machine/info", {{"machineId", machine}});
    Me()["machines"]["seats"][machine][kept].Lay(what);
    const std::int64_t coins = Me().Has("Coins");
    server.nextOutcomes.clear();
    EXPECT_TRUE(
        Ask("machine/spin", {{"machineId", machine}, {"BetInformation", {{"ServerBetStopIndex", 0}}}})["success"]
            .Bool())
        << machine;
    EXPECT_GE(Me().Has("Coins"), coins - 100) << machine;
  };
  spin("CorVandi", "forBets", {{"0", {{"next", "an outcome of then"}}}});
  spin("IvrKss_5R", "forGood", {{"pot", {{"coins", 999}, {"worth", 10}, {"bets", 99900}}}});
}

// Deleted, his account leaves only a name in the network.
TEST_F(ServerFeaturesTest, LetWhoHasDeletedHisAccountConnectTheNextOne) {
  const Json ann = {{"userAccessToken", "ann"}};
  const auto connect = [&] {
    SignInWith("facebook", ann);
    return Me().Has("Coins");
  };
  connect();
  Ask("account/delete");
  SignIn("phone");
  Me().Give({{"Coins", {{"amount", 777'777}}}});
  const std::int64_t coins = Me().Has("Coins");
  EXPECT_EQ(connect(), coins);
  EXPECT_TRUE(Me()["account"]["isConnected"].Bool());
  SignIn("phone");
  EXPECT_LT(Me().Has("Coins"), coins) << "a guest begins anew";
  EXPECT_EQ(connect(), coins);

  Ask("account/selfExclusion", {{"duration", -1}});
  Ask("account/delete");
  SignIn("phone");
  heard.clear();
  connect();
  EXPECT_TRUE(heard[client].contains("PlayerSelfExcluded")) << "he has shut himself out";
}

// "The higher your bet, the more of them": the lowest one there is higher than the one that brings the most elsewhere.
TEST_F(ServerFeaturesTest, BringAHighRollerTheMostBingoBalls) {
  Me().Give({{"PlayerLevel", {{"amount", 2}}}, {"Coins", {{"amount", 1'000'000}}}});
  Ask("machine/info", {{"machineId", "IvrKss_5R"}, {"extraMachineInfoRequestParams", {{"roomId", "high_roller"}}}});
  EXPECT_EQ(heard[client]["BingoBetStopUpdate"]["data"]["bingoMinBetIndices"]["0"]["text"].Text(), "BEST");
  const std::int64_t before = Me()["bingo"]["balls"].Long();
  for (int spin = 0; spin < 30; ++spin) {
    server.nextOutcomes = {"loss"};
    Ask("machine/spin", {{"machineId", "IvrKss_5R"}, {"BetInformation", {{"ServerBetStopIndex", 0}}}});
  }
  EXPECT_GT(Me()["bingo"]["balls"].Long(), before);
}

TEST_F(ServerFeaturesTest, BringAHighRollerAsFarAsManySmallBets) {
  const auto play = [&](const char* device, const char* room, int spins) {
    SignIn(device);
    Ask("machine/info", {{"machineId", "IvrKss_5R"}, {"extraMachineInfoRequestParams", {{"roomId", room}}}});
    for (int spin = 0; spin < spins; ++spin) {
      server.nextOutcomes = {"loss"};
      Ask("machine/spin", {{"machineId", "IvrKss_5R"}, {"BetInformation", {{"ServerBetStopIndex", 3}}}});
    }
    return static_cast<double>(Me().Has("PlayerLevel")) + Me()["levels"]["progress"].Double();
  };
  const double small = play("one phone", "lobby", 20), high = play("another phone", "high_roller", 2);
  EXPECT_GT(small, 8);
  EXPECT_NEAR(high, small, 0.001);
}

// No more than what it takes, or the player would look at a full bar.
TEST_F(ServerFeaturesTest, MakeALevelOfSmallBets) {
  Ask("machine/info", {{"machineId", "IvrKss_5R"}});
  for (int spin = 0; spin < 12; ++spin) {
    server.nextOutcomes = {"loss"};
    Ask("machine/spin", {{"machineId", "IvrKss_5R"}, {"BetInformation", {{"ServerBetStopIndex", 1}}}});
  }
  EXPECT_EQ(Me().Has("PlayerLevel"), 6) << Me()["levels"]["progress"].Double();
}

// The client counts the bets of the high-limit room from 12 on.
TEST_F(ServerFeaturesTest, FindWhatWasSavedInTheHighLimitRoom) {
  for (const char* seats : {"seats", "highLimitSeats"}) {
    Me()["machines"][seats]["IvrKss_5R"]["savedStates"] = {{"3", {{"heat", 1}}}};
  }
  for (const auto& [room, stop] : {std::pair("lobby", "3"), {"high_roller", "15"}}) {
    const Json data = Ask("machine/info",
                          {{"machineId", "IvrKss_5R"}, {"extraMachineInfoRequestParams", {{"roomId", room}}}})["data"];
    EXPECT_EQ(data["savedStates"].Members().front().first, stop) << room;
    EXPECT_EQ(data["player"]["defaultRoom"].Text(), room);
  }
}

TEST_F(ServerFeaturesTest, OpenANewGameWithTheBetOfTheLastOne) {
  const auto betIn = [&](const char* game, const char* room = "lobby") {
    Ask("machine/info", {{"machineId", game}, {"extraMachineInfoRequestParams", {{"roomId", room}}}});
    return answer["data"]["machineInfo"]["DefaultBetStop"].Int();
  };
  const auto spin = [&](const char* game, int stop) {
    Ask("machine/spin", {{"machineId", game}, {"BetInformation", {{"ServerBetStopIndex", stop}}}});
  };
  EXPECT_EQ(betIn("IvrKss_5R"), 1);
  spin("IvrKss_5R", 3);
  EXPECT_EQ(betIn("KlVnr_5R"), 3);
  spin("KlVnr_5R", 0);
  EXPECT_EQ(betIn("IvrKss_5R"), 3) << "his own bet there";
  EXPECT_EQ(betIn("KlVnr_5R", "high_roller"), 1) << "where each bet is ten times as high";
  betIn("IvrKss_5R");
  spin("IvrKss_5R", 3);
  Me().Take("Coins", Me().Has("Coins") - 40'000);
  EXPECT_EQ(betIn("MrkTlss_5R"), 2) << "his coins would not last for fifty spins with 1,000";
}

TEST_F(ServerFeaturesTest, FreeCoinsGrowWithTheVipTier) {
  const auto most = [&] {
    return heard[client][ServerCommands::HourlyBonusUpdate]["data"]["periods"][3]["total"].Long();
  };
  EXPECT_EQ(most(), 15000);
  Me().Give({{"VIPXP", {{"amount", 2500}}}});
  server.PassTime(1);
  EXPECT_EQ(most(), 21000);
}

TEST_F(ServerFeaturesTest, TellWhoComesBackWhatHeWasGivenMeanwhile) {
  Me().Give({{"PlayerLevel", {{"amount", 30}}}});
  server.Leave(client);
  Me().Give(
      {{"BingoBalls", {{"amount", 3}}}, {"PetFood", {{"amount", 3}}}, {"DoubleXpZandorTime", {{"amount", 60000}}}});
  heard.clear();
  Ask(ServerCommands::AuthenticateUser);
  EXPECT_EQ(heard[client][ServerCommands::BingoBallsAdded]["data"]["bingoBalls"], Me()["bingo"]["balls"]);
  EXPECT_EQ(heard[client][ServerCommands::PetUpdate]["data"]["supplies"]["food"].Long(), Me().Has("PetFood"));
  for (const char* update : {ServerCommands::CardCollectUpdate, ServerCommands::DoubleXpZandorProgressUpdate}) {
    EXPECT_TRUE(heard[client].contains(update)) << update;
  }
}

// Also when there are so many that they share their tiles.
TEST_F(ServerFeaturesTest, ShowEachGameOnceInTheLobbyAndFirstThoseThatWerePlayedLast) {
  for (const char* game : {"IvrKss_5R", "KlVnr_5R", "IvrKss_5R"}) {
    Ask(ServerCommands::GetMachineInfo, {{"machineId", game}});
    Ask(ServerCommands::ReturnToLobby);
  }
  const Json& played = heard[client][ServerCommands::CarouselZeroPositionUpdate]["data"]["slot"]["data"]["entries"][0];
  ASSERT_EQ(played["data"].Items().size(), 2);
  EXPECT_EQ(played["data"][0]["id"].Text(), "IvrKss_5R");

  SignIn("phone");
  std::multiset<std::string> shown;
  for (const Json& tile : heard[client][ServerCommands::CarouselUpdate]["data"]["rooms"][0]["slots"].Items()) {
    if (tile["type"].Text() == "Slot") shown.insert(tile["id"].Text());
    if (tile["type"].Text() != "SlotCollection") continue;
    for (const Json& game : tile["data"].Items()) shown.insert(game["id"].Text());
  }
  for (const auto& [id, machine] : server.machines) EXPECT_EQ(shown.count(id), 1) << id;
}

// A client that has missed the answer asks again. Most servers don't know that request any more.
TEST_F(ServerFeaturesTest, GiveFreeCoinsOnceToWhoAsksTwice) {
  Ask(ServerCommands::HourlyBonusCollect);
  const Json coins = Me().Has("Coins");
  heard.clear();
  EXPECT_FALSE(Ask(ServerCommands::HourlyBonusCollect)["success"].Bool());
  EXPECT_EQ(Me().Has("Coins"), coins.Long());
  EXPECT_EQ(heard[client]["PlayerUpdate"]["data"]["player"]["coins"], coins) << "he hears how things stand";
}

// Whether it pays step by step, in the end, before the player has seen anything of it, or by a jackpot on the reels.
TEST_F(ServerFeaturesTest, PraiseOnceAllThatASpinHasPaid) {
  static constexpr struct {
    const char *machine, *outcome;
    int steps;
  } spins[] = {{"IvrKss_5R", "free games won again", 13},
               {"TrpOstrano7", "wheel 0", 2},
               {"MrSld_5R", "four shells", 1},
               {"_3HlvnMoor_5R", "five lanterns", 1}};
  for (const auto& [machine, outcome, steps] : spins) {
    SCOPED_TRACE(outcome);
    Ask("machine/info", {{"machineId", machine}});
    heard[client].clear();
    const std::int64_t coins = Me().Has("Coins");
    server.nextOutcomes = {outcome};
    for (int step = 0; step < steps; ++step) {
      EXPECT_FALSE(heard[client].contains(ServerCommands::BigWin));
      Ask("machine/spin", {{"machineId", machine}, {"BetInformation", {{"ServerBetStopIndex", 0}}}});
    }
    const std::int64_t bet = answer["data"]["spinResult"]["BetInformation"]["TotalWager"].Long();
    const std::int64_t won = Me().Has("Coins") + bet - coins;
    const bool isGreat = won >= 9 * bet;  // nobody knows which shells he opens
    EXPECT_EQ(heard[client][ServerCommands::BigWin]["data"]["amountWon"].Long(), isGreat ? won : 0);
  }
}

}  // namespace Practice
