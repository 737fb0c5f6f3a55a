#include <arpa/inet.h>
#include <fmt/format.h>
#include <sys/socket.h>
#include <unistd.h>

#include <deque>
#include <regex>
#include <thread>

#include "FromJson.h"
#include "TemporaryFolder.h"
#include "WorldTest.h"
#include "platform/net/HttpRequest.h"
#include "platform/net/WebSocket.h"
#include "platform/storage/KeptFile.h"
#include "practice/server/PracticeServer.h"

using Integration::INetworkData;
using Integration::NetworkUtils;
using Practice::PracticeServer;

namespace {

const std::string spinParams = R"(,"machineId":"IvrKss_5R","BetInformation":{"ServerBetStopIndex":1})";

class PracticeServerTest : public WorldTest {
 protected:
  PracticeServerTest() { Connect(); }

  void Until(const std::function<bool()>& hasHappened) {
    for (int frame = 0; !hasHappened(); ++frame) {
      ASSERT_LT(frame, 3000) << "it never happened";
      Frames(1);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));  // other threads look up names
    }
  }

  void Connect() {
    socket = Platform::WebSocket::Make(server->Url() + "/1.27.0/application/connect");
    socket->onText = [this](const std::string& text) { heard.push_back(text); };
    socket->Open();
    Until([&] { return socket->IsOpen(); });
  }

  // A line without any manners.
  int Visit() const {
    const std::string port = server->Url().substr(server->Url().rfind(':') + 1);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(static_cast<uint16_t>(std::stoi(port)));
    const int visitor = ::socket(AF_INET, SOCK_STREAM, 0);
    EXPECT_EQ(connect(visitor, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
    return visitor;
  }

  // The next text of the server->
  INetworkData Hear() {
    Until([&] { return !heard.empty(); });
    const std::string text = heard.front();
    heard.pop_front();
    return FromJson(text);
  }

  std::string Request(const std::string& command, const std::string& params) {
    return fmt::format(R"({{"type":"REQUEST","command":"{}","requestId":"request-{}","params":{{"appToken":"{}"{}}}}})",
                       command, ++requests, token, params);
  }
  // Gives back the answer to a request. What the server says before that is in told.
  INetworkData Ask(const std::string& command, const std::string& params = "") {
    return Send(Request(command, params));
  }
  INetworkData Send(const std::string& request) {
    socket->Send(request);
    return HearAnswer();
  }
  INetworkData HearAnswer() {
    for (told.clear();;) {
      const INetworkData frame = Hear();
      if (!frame || frame["type"].GetStringData() == "RESPONSE") return frame;
      told += frame["command"].GetStringData() + " ";
    }
  }

  void SignIn(const std::string& device = "phone") {
    const INetworkData answer = Ask("account/login/guest", fmt::format(R"(,"uniqueDeviceId":"{}")", device));
    token = answer["data"]["appToken"].GetStringData();
  }
  INetworkData Spin(const std::string& outcome) {
    server->DealNext({outcome});
    return SpinAgain();
  }
  INetworkData SpinAgain() {
    const INetworkData answer = Ask("machine/spin", spinParams);
    EXPECT_EQ(CoinsIn(answer), server->Coins());
    return answer;
  }
  // Gives back what the server thinks of it.
  INetworkData SendReceipt(const std::string& receipt) {
    const std::string params = fmt::format(R"(,"productId":"coins_small","receipt":"{}")", receipt);
    EXPECT_TRUE(Ask("ecommerce/validate/receipt", params)["success"].GetBoolData());
    return Hear();
  }
  static int64_t CoinsIn(const INetworkData& answer) { return answer["data"]["player"]["coins"].GetLongData(); }

  std::optional<PracticeServer> server{std::in_place};
  std::unique_ptr<Platform::WebSocket> socket;
  std::deque<std::string> heard;
  std::string told;
  std::string token = "unknown";
  int requests = 0;
};

// What a player sees of an outcome: the reels from left to right, the wins, and what they are worth.
std::string Seen(const INetworkData& answer) {
  const INetworkData result = answer["data"]["spinResult"]["SpinResult"];
  std::string seen;
  for (int reel = 0; result["SymbolWindow"] && reel < 5; ++reel) {
    for (const std::string& symbol : result["SymbolWindow"][std::to_string(reel)].GetStringArrayData()) seen += symbol;
    seen += ' ';
  }
  for (const char* list : {"PaylineWins", "ScatterWins"}) {
    if (!result["Winnings"][list]) continue;
    for (const INetworkData& win : result["Winnings"][list].ChildData()) {
      seen += fmt::format("{}:{}x{}={} ", win.Name(), win["WinName"].GetStringData(), win["Locations"].ChildCount(),
                          win["Amount"].GetLongData());
    }
  }
  return seen + "-> " + answer["data"]["spinResult"]["NextLocation"]["Game"].GetStringData();
}

}  // namespace

TEST_F(PracticeServerTest, PlaysAWholeSession) {
  EXPECT_EQ(Hear()["command"].GetStringData(), "SplashScreenEvent");
  EXPECT_EQ(Hear()["command"].GetStringData(), "GameLoading");
  EXPECT_EQ(Hear()["command"].GetStringData(), "PreloadAssets");

  EXPECT_TRUE(Ask("application/ping")["success"].GetBoolData());
  EXPECT_FALSE(Ask("account/login/auto")["success"].GetBoolData());  // a token from another day
  SignIn();
  Ask("application/ping");
  for (const char* news : {"GenericAccountConfig", "CarouselUpdate", "CasinoWidgetPanelUpdate"}) {
    EXPECT_NE(told.find(news), std::string::npos) << news;
  }
  EXPECT_EQ(server->Coins(), 100000);

  INetworkData machine = Ask("machine/info", R"(,"machineId":"IvrKss_5R")")["data"];
  EXPECT_EQ(machine["machineInfo"]["Reels"]["Strips"]["4"][17].GetStringData(), "F4");
  EXPECT_FALSE(machine["lastSpin"]);

  const std::string loss = Seen(Spin("loss"));
  EXPECT_EQ(loss.find(':'), std::string::npos) << loss;
  EXPECT_EQ(server->Coins(), 99800);
  EXPECT_EQ(Seen(Spin("line")), "F1FGF4 WDF1F4 WDF3F2 F1M3F4 M1F3SC 1:F1x4=600 -> Base");
  EXPECT_EQ(server->Coins(), 100200);
  EXPECT_EQ(Seen(Spin("scatter")), "M2F1FG F1F4SC F3BNF2 M1F4SC F3SCF2 0:SCx3=400 -> Base");
  EXPECT_EQ(server->Coins(), 100400);

  EXPECT_EQ(Seen(Spin("free games")), "F1FGF4 F3WDF1 F2FGF4 FGF1M3 M3F3M2 0:FreeGamesx3=0 -> FreeGames");
  EXPECT_EQ(server->Coins(), 100200);
  EXPECT_EQ(Seen(SpinAgain()), "FGF2F1 M3WDF1 M2M1WD M1M3F2 F1F3F2 2:F1x3=160 -> FreeGames");
  EXPECT_EQ(server->Coins(), 100360);
  machine = Ask("machine/info", R"(,"machineId":"IvrKss_5R")")["data"];
  EXPECT_FALSE(machine["wasPresentationCompleteCalled"].GetBoolData());
  const INetworkData freeGames = machine["lastSpin"]["SpinResult"]["FreeGamesParameters"];
  EXPECT_EQ(freeGames["FreeGamesRemaining"].GetIntData(), 7);
  EXPECT_EQ(freeGames["TotalFreeGamesWin"].GetIntData(), 160);
  for (int game = 2; game < 8; ++game) EXPECT_TRUE(Seen(SpinAgain()).ends_with("-> FreeGames"));
  EXPECT_TRUE(Seen(SpinAgain()).ends_with("-> Base"));
  EXPECT_EQ(server->Coins(), 101480);
  EXPECT_TRUE(Ask("machine/presentationComplete", R"(,"machineId":"IvrKss_5R")")["success"].GetBoolData());

  EXPECT_EQ(Seen(Spin("pick")), "BNF1F3 F4F1BN F3BNF2 SCF2M2 JPF4M1 0:PickBonusx3=0 -> PickBonus");
  INetworkData pick;
  for (const char* next : {"-> PickBonus", "-> PickBonus", "-> Base"}) {
    pick = Ask("machine/spin", R"(,"machineId":"IvrKss_5R","ClientResponse":{"pick":"2"})");
    EXPECT_EQ(Seen(pick), next);
  }
  const INetworkData picked = pick["data"]["spinResult"]["SpinResult"]["PickBonus"];
  std::vector<int> presents = picked["Rounds"]["0"]["AvailablePicks"].GetIntArrayData();
  const int inPresents = presents.at(0) + presents.at(1) + presents.at(2);
  EXPECT_EQ(picked["TotalBonusWin"].GetIntData(), inPresents);
  EXPECT_EQ(server->Coins(), 101280 + inPresents);
  std::ranges::sort(presents);
  EXPECT_EQ(presents, (std::vector{100, 200, 200, 200, 300, 400, 800, 2000}));

  const std::int64_t before = server->Coins() - 200;
  const std::string jackpot = Seen(Spin("jackpot"));
  const std::int64_t won = server->Coins() - before;
  EXPECT_GE(won, 123456) << "it grows";
  EXPECT_EQ(jackpot, fmt::format("M2JPF4 F2M3JP F1F4JP M3WDF4 SCF2M2 0:Jackpotx3={} -> Base", won));
  EXPECT_EQ(told, "ProgressiveJackpotHit MysteryBonusUpdate PiggyBankUpdate ");
  server->SetCoins(224856);

  EXPECT_EQ(CoinsIn(Ask("machine/exit")), 224856);
  EXPECT_NE(told.find("CasinoWidgetPanelUpdate "), std::string::npos);
  EXPECT_EQ(SendReceipt("practice.coins.small/1")["command"].GetStringData(), "PurchaseValidationSuccess");
  EXPECT_EQ(Hear()["data"]["deliverables"][0]["amount"].GetIntData(), 50000);
  EXPECT_EQ(server->Coins(), 274856);
  const INetworkData trade = Ask("ecommerce/ingame/purchase", R"(,"productId":"coins_for_diamonds")");
  EXPECT_EQ(trade["data"]["player"]["extension"]["diamonds"].GetIntData(), 40);
  EXPECT_EQ(CoinsIn(trade), 286856);

  const INetworkData cheat = Ask("machine/spin/cheat", spinParams + R"(,"cheatCode":2)");
  EXPECT_EQ(cheat["data"]["spinResult"]["CheatName"].GetStringData(), "line");
  EXPECT_EQ(CoinsIn(cheat), 287256);
}

// A client that has lost its connection sends again what must not get lost.
TEST_F(PracticeServerTest, CountsARepeatedRequestOnce) {
  SignIn();
  Ask("machine/info", R"(,"machineId":"IvrKss_5R")");
  server->SetSilent(true);
  server->DealNext({"jackpot", "line"});
  const std::string spin = Request("machine/spin", spinParams);
  socket->Send(spin);
  Until([&] { return server->Coins() > 200000; });
  const std::int64_t coins = server->Coins();
  server->DropConnections();
  server->SetSilent(false);
  Until([&] { return !socket->IsOpen(); });
  Connect();
  EXPECT_EQ(CoinsIn(Ask("account/authenticate", R"(,"uniqueDeviceId":"phone","machineId":"IvrKss_5R")")), coins);
  EXPECT_EQ(CoinsIn(Send(spin)), coins);
  // It follows what everybody gets who comes back.
  const auto news = [&] { return told.substr(told.find("ProgressiveJackpotHit ")); };
  const std::string first = news();
  EXPECT_EQ(CoinsIn(Send(spin)), coins);
  EXPECT_EQ(news(), first);
  EXPECT_EQ(CoinsIn(SpinAgain()), coins + 400);
}

// Whoever was on the way out of a game gets there. For the way into one he asks again, and wants one answer.
TEST_F(PracticeServerTest, RepeatsALostAnswerAfterAReconnection) {
  SignIn();
  const std::string inLobby = R"(,"uniqueDeviceId":"phone","machineId":"Lobby")";
  const std::string inGame = R"(,"uniqueDeviceId":"phone","machineId":"IvrKss_5R")";
  Ask("machine/info", R"(,"machineId":"IvrKss_5R")");
  Ask("account/authenticate", inLobby);
  Ask("application/ping");
  EXPECT_NE(told.find("CasinoWidgetPanelUpdate "), std::string::npos) << "the lobby's, and not those of a game";
  EXPECT_EQ(Ask("machine/info", R"(,"machineId":"IvrKss_5R")")["data"]["machineId"].GetStringData(), "IvrKss_5R");
  Ask("account/authenticate", inGame);
  Ask("machine/exit");
  Ask("account/authenticate", inGame);
  EXPECT_EQ(HearAnswer()["command"].GetStringData(), "machine/exit");
  EXPECT_NE(told.find("CasinoWidgetPanelUpdate "), std::string::npos);
  Ask("account/authenticate", inLobby);
  Ask("application/ping");
  EXPECT_EQ(told.find("CasinoWidgetPanelUpdate "), std::string::npos) << told;
}

TEST_F(PracticeServerTest, WhoSwitchesAccountsHearsOnlyOfTheNewOne) {
  SignIn();
  const std::string before = token;
  const INetworkData answer = Ask("account/login/guest", R"(,"uniqueDeviceId":"tablet")");
  token = before;
  EXPECT_FALSE(Ask("account/logout/facebook")["success"].GetBoolData()) << "a late request of the old one";
  token = answer["data"]["appToken"].GetStringData();
  EXPECT_TRUE(Ask("account/logout/facebook")["success"].GetBoolData());
  Frames(10);
  heard.clear();
  server->PassTime(24 * 60 * 60);
  Ask("application/ping");
  EXPECT_EQ(told.find("CarouselUpdate"), told.rfind("CarouselUpdate")) << told;
}

// Closed in the middle of a feature, a game finds there what it has saved.
TEST_F(PracticeServerTest, KeepsTheProgressOfAFeature) {
  SignIn();
  Spin("pick");
  Ask("machine/powerHitData/set",
      R"(,"machineId":"IvrKss_5R","PowerHitData":{"ID":3,"Clear":false,"GameData":{"Picked":{"0":[2]},"Left":[]}})");
  const auto saved = [&] { return Ask("machine/info", spinParams)["data"]["machineInfo"]["PowerHitData"]; };
  ASSERT_TRUE(saved());
  EXPECT_EQ(saved()["GameData"]["Picked"]["0"][0].GetIntData(), 2);
  EXPECT_EQ(saved()["GameData"]["Left"].ChildCount(), 0);
  SpinAgain();
  Ask("machine/presentationComplete", spinParams);
  EXPECT_FALSE(saved());
}

TEST_F(PracticeServerTest, RefusesWhatIsToldOrTooDear) {
  SignIn();
  EXPECT_FALSE(Ask("no/such/command")["success"].GetBoolData());
  EXPECT_EQ(TakeLog(), "No feature of the practice server answers no/such/command\n");
  server->RefuseNext("machine/spin");
  const INetworkData refusal = Ask("machine/spin", spinParams);
  EXPECT_FALSE(refusal["success"].GetBoolData());
  const INetworkData release = Hear();  // otherwise the client would send the spin again after every reconnection
  EXPECT_TRUE(release["success"].GetBoolData());
  EXPECT_EQ(release["requestId"].GetStringData(), refusal["requestId"].GetStringData());
  EXPECT_EQ(server->Coins(), 100000);

  const char* dearSpin = R"(,"machineId":"IvrKss_5R","BetInformation":{"ServerBetStopIndex":5})";
  EXPECT_FALSE(Ask("machine/spin", dearSpin)["success"].GetBoolData());  // a bet for players of level 20
  Hear();
  server->Give("PlayerLevel", 15);
  server->SetCoins(10000);
  server->DealNext({"loss"});
  EXPECT_TRUE(Ask("machine/spin", dearSpin)["success"].GetBoolData());
  EXPECT_EQ(server->Coins(), 5000);
  // Who has nothing left may go on, at the lowest bet and for nothing.
  const char* freeSpin = R"(,"machineId":"IvrKss_5R","useFreeMinBet":true,"BetInformation":{"ServerBetStopIndex":0})";
  EXPECT_FALSE(Ask("machine/spin", freeSpin)["success"].GetBoolData());
  Hear();
  server->SetCoins(50);
  EXPECT_FALSE(Ask("machine/spin", dearSpin)["success"].GetBoolData());
  Hear();
  server->DealNext({"loss"});
  EXPECT_EQ(CoinsIn(Ask("machine/spin", freeSpin)), 50);
  // Also when he wins a contest while he thinks about it.
  server->SetCoins(3000);
  server->DealNext({"loss"});
  EXPECT_EQ(CoinsIn(Ask("machine/spin", freeSpin)), 3000);
  EXPECT_FALSE(Ask("machine/spin", freeSpin)["success"].GetBoolData()) << "once";
}

// For money and for diamonds, also what is made for one pet.
TEST_F(PracticeServerTest, SellsAllThatItShows) {
  SignIn();
  server->Give("PlayerLevel", 30);
  server->Give("Diamonds", 1'000'000);
  std::map<std::string, INetworkData> products;
  while (!heard.empty() || products.size() <= 30 || !products.contains("pet_food_8")) {
    const INetworkData news = Hear();
    if (news["command"].GetStringData() != "StoreInventoryUpdate") continue;
    for (const char* store : {"coinStore", "diamondStore", "bingoStore", "petStore"}) {
      if (!news["data"][store]) continue;
      for (const INetworkData& tab : news["data"][store]["tabs"].ChildData()) {
        for (const INetworkData& product : tab["inventory"].ChildData()) {
          products[product["id"].GetStringData()] = product;
        }
      }
    }
  }
  for (const auto& [id, product] : products) {
    std::string bought = id;
    for (const auto& [placeholder, value] : {std::pair<const char*, std::string>{"%petId%", "Maple"},
                                             {"%productId%", product["productId"].GetStringData()},
                                             {"%powerUpType%", "IncreasedWins"}}) {
      bought = ReplaceAll(bought, placeholder, value);
    }
    const bool isForDiamonds(product["priceList"]["Diamonds"]);
    const std::string store = product["storeId"].GetStringData();
    const INetworkData answer =
        isForDiamonds ? Ask("ecommerce/ingame/purchase", fmt::format(R"(,"productId":"{}")", bought))
                      : Ask("ecommerce/validate/receipt",
                            fmt::format(R"(,"productId":"{}","receipt":"{}/{}")", bought, store, products.size()));
    EXPECT_TRUE(answer["success"].GetBoolData()) << bought;
  }
}

TEST_F(PracticeServerTest, AReceiptPaysOnceAndOnlyForWhatWasSold) {
  SignIn();
  Ask("application/ping");  // past the updates
  const struct {
    const char *receipt, *answer;
    std::int64_t coins;
  } cases[] = {{"practice.coins.small/1", "PurchaseValidationSuccess", 150000},
               {"practice.coins.small/1", "ClearPurchaseStoreId", 150000},
               {"practice.coins.small/2", "PurchaseValidationSuccess", 200000},
               {"practice.coins.tiny/3", "PurchaseValidationFailure", 200000},
               {"practice.coins.small", "PurchaseValidationFailure", 200000}};
  for (const auto& each : cases) {
    const INetworkData answer = SendReceipt(each.receipt);
    EXPECT_EQ(answer["command"].GetStringData(), each.answer) << each.receipt;
    if (answer["data"]["player"]) Hear();  // the award
    EXPECT_EQ(server->Coins(), each.coins) << each.receipt;
  }
  SignIn("tablet");
  Ask("application/ping");
  EXPECT_EQ(SendReceipt("practice.coins.small/1")["command"].GetStringData(), "ClearPurchaseStoreId");
  EXPECT_EQ(server->Coins(), 100000) << "nor does it pay somebody else";
}

// The server of the app ends with it. Its players come back all the same, and go on where they were.
TEST_F(PracticeServerTest, KnowsItsPlayersAfterARestart) {
  const TemporaryFolder folder;
  const auto restart = [this] {
    socket.reset();
    heard.clear();
    server.emplace();
    Connect();
  };
  restart();
  SignIn();
  Ask("application/ping");
  EXPECT_EQ(SendReceipt("practice.coins.small/1")["command"].GetStringData(), "PurchaseValidationSuccess");
  Spin("free games");
  SpinAgain();
  EXPECT_EQ(server->Coins(), 149960);
  restart();
  EXPECT_EQ(CoinsIn(Ask("account/login/auto")), 149960);
  Ask("application/ping");
  EXPECT_EQ(SendReceipt("practice.coins.small/1")["command"].GetStringData(), "ClearPurchaseStoreId");
  const INetworkData machine = Ask("machine/info", spinParams)["data"];
  EXPECT_EQ(machine["lastSpin"]["NextLocation"]["Game"].GetStringData(), "FreeGames");
  EXPECT_FALSE(machine["wasPresentationCompleteCalled"].GetBoolData());
  EXPECT_TRUE(Seen(SpinAgain()).ends_with("-> FreeGames"));
  EXPECT_EQ(server->Coins(), 149960);

  // The disk is full. He makes room before he leaves.
  std::filesystem::create_symlink("/dev/full", folder.path / "practice-players.json.new");
  EXPECT_EQ(SendReceipt("practice.coins.small/2")["command"].GetStringData(), "PurchaseValidationSuccess");
  EXPECT_NE(TakeLog(), "");
  server->PassTime(1);
  restart();
  EXPECT_EQ(CoinsIn(Ask("account/login/auto")), 199960);

  // The game that he has played has another name by now.
  server.reset();
  const Platform::KeptFile players("practice-players.json");
  players.Write(std::regex_replace(players.Read(), std::regex("IvrKss_5R"), "IvoryKiss"));
  restart();
  EXPECT_EQ(CoinsIn(Ask("account/login/auto")), 199960);
  server.reset();  // as long as there is a folder
}

TEST_F(PracticeServerTest, SendsPlayersAway) {
  std::string reason;
  socket->onClosed = [&](int code, const std::string&) { reason = std::to_string(code); };
  SignIn();
  server->EndSessions("ConcurrencyError");
  Until([&] { return !reason.empty(); });
  EXPECT_EQ(reason, "1000");
  EXPECT_EQ(FromJson(heard.back())["command"].GetStringData(), "ConcurrencyError");
}

TEST_F(PracticeServerTest, PlaysOnAmongNoise) {
  SignIn();
  std::vector<int> visitors;
  for (int i = 0; i < 300; ++i) visitors.push_back(Visit());

  auto player = std::move(socket);
  const std::string deep(100000, '[');
  for (const char* noise : {"", "{", "[]", "{}", R"({"command":5})", R"({"command":"machine/spin"})", "\xff\xfe",
                            R"({"command":"machine/spin","requestId":"1","params":{"appToken":[]}})", deep.c_str()}) {
    Connect();
    socket->Send(noise);
    Frames(3);
  }
  EXPECT_NE(TakeLog(), "");
  socket = std::move(player);
  heard.clear();
  EXPECT_EQ(CoinsIn(Spin("line")), 100400);
  for (const int visitor : visitors) close(visitor);
}

// A page in the browser on the same device could play for him, and spend what he has.
TEST_F(PracticeServerTest, TalksToNoPageInABrowser) {
  for (const std::string origin : {"", "Origin: http://games.example\r\n"}) {
    const int visitor = Visit();
    const std::string request =
        "GET /1.27.0/application/connect HTTP/1.1\r\nHost: 127.0.0.1\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
        "Sec-WebSocket-Version: 13\r\nSec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\n" +
        origin + "\r\n";
    ASSERT_EQ(::send(visitor, request.data(), request.size(), 0), static_cast<ssize_t>(request.size()));
    std::string answer(12, ' ');
    Until([&] { return ::recv(visitor, answer.data(), answer.size(), MSG_DONTWAIT) > 0; });
    EXPECT_EQ(answer, origin.empty() ? "HTTP/1.1 101" : "HTTP/1.1 404");
    close(visitor);
  }
}

// Answers that nobody reads would pile up, and all others wait meanwhile.
TEST_F(PracticeServerTest, DropsWhoeverAsksAndNeverReads) {
  SignIn();
  const int visitor = Visit();
  std::string asks =
      "GET /1.27.0/application/connect HTTP/1.1\r\nHost: 127.0.0.1\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
      "Sec-WebSocket-Version: 13\r\nSec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\n\r\n";
  for (int i = 0; i < 1000; ++i) {
    const std::string text = fmt::format(
        R"({{"command":"account/login/guest","requestId":"deaf-{}","params":{{"uniqueDeviceId":"deaf"}}}})", i);
    ASSERT_LT(text.size(), 126);
    asks += "\x81" + std::string(1, static_cast<char>(0x80 | text.size())) + std::string(4, '\0') + text;
  }
  std::string_view left = asks;
  Until([&] {
    const ssize_t sent = ::send(visitor, left.data(), left.size(), MSG_DONTWAIT | MSG_NOSIGNAL);
    if (sent > 0) left.remove_prefix(static_cast<size_t>(sent));
    return sent < 0 && errno != EAGAIN;
  });
  close(visitor);
  EXPECT_TRUE(Ask("application/ping")["success"].GetBoolData());
}

TEST_F(PracticeServerTest, ServesBundles) {
  const INetworkData manifest = Ask("application/assetMap")["data"]["map"][0];
  const std::string location = manifest["location"].GetStringData();
  const auto get = [&](const std::string& file, const std::string& hash) {
    const auto request = Platform::HttpRequest::Make(location + file);
    request->bundle = {file, *Platform::Hash128::Parse(hash)};
    request->Send();
    Until([&] { return request->Response().isDone; });
    return request->Response();
  };
  const auto list = get(manifest["fileName"].GetStringData(), manifest["hash"].GetStringData());
  ASSERT_TRUE(list.bundle) << list.error;
  const std::string text(list.bundle->Contents().at("AssetBundleManifest.json"));
  for (const INetworkData& bundle : FromJson(text)["bundles"].ChildData()) {
    const std::string name = bundle["name"].GetStringData(), hash = bundle["hash"].GetStringData();
    if (name == "application") {
      server->FailNextDownload(name);
      EXPECT_EQ(get(name, hash).status, 500);
    }
    EXPECT_TRUE(get(name, hash).bundle) << name;
  }
  EXPECT_EQ(get("../server/data/casino.json", manifest["hash"].GetStringData()).status, 404);
}
