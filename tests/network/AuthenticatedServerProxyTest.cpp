#include <fmt/format.h>

#include <random>

#include "FromJson.h"
#include "WorldTest.h"
#include "base/NetworkUtils.h"
#include "network/AuthenticatedServerProxy.h"
#include "network/TestSocket.h"
#include "network/requests/AcknowledgeEventRequest.h"
#include "network/requests/game/ChangeRoomRequest.h"
#include "network/requests/game/ReturnToLobby.h"
#include "network/requests/game/SpinRequest.h"
#include "network/requests/purchases/InGamePurchaseRequest.h"
#include "network/requests/purchases/ValidatePurchaseReceiptRequest.h"
#include "network/requests/rewards/CollectRewardRequest.h"
#include "network/requests/rewards/PromoGoodieBagCollectRequest.h"

using namespace Integration;
using Vorq::Network::AuthenticatedServerProxy;

namespace {

std::string Answer(const INetworkData& request, bool success = true) {
  return NetworkUtils::TransformRequestData(
      ObjectData("", {StringData("type", "RESPONSE"), StringData("command", request["command"].GetStringData()),
                      StringData("requestId", request["requestId"].GetStringData()), BoolData("success", success),
                      ObjectData("data")}));
}

class AuthenticatedServerProxyTest : public WorldTest {
 protected:
  AuthenticatedServerProxyTest() {
    TestSocket::Use();
    const auto note = [this](const char* what) { return Event<>(&proxy, [this, what] { heard += what; }); };
    proxy.ServerConnectedEvent.Add(note("connected "));
    proxy.ServerReadyEvent.Add(note("ready "));
    proxy.ServerDisconnectedEvent.Add(note("disconnected "));
    const auto noteMessage = [this](const char* what) {
      return Event<const INetworkData&>(&proxy, [this, what](const INetworkData& message) {
        heard += what + message["command"].GetStringData() + " ";
      });
    };
    proxy.ServerMessageEvent.Add(noteMessage(""));
    proxy.ServerErrorEvent.Add(noteMessage("error:"));
    proxy.Connect();
  }

  static TestSocket& Line() { return *TestSocket::line; }
  std::string Heard() { return std::exchange(heard, ""); }
  // The commands that were sent since the last time.
  static std::string Sent() {
    std::string commands;
    for (const std::string& text : std::exchange(Line().sent, {})) {
      commands += FromJson(text)["command"].GetStringData() + " ";
    }
    return commands;
  }
  void LogIn() { Line().Receive(R"({"command":"account/login/guest","success":true,"data":{"appToken":"t1"}})"); }
  void Reconnect() {
    Line().Break();
    Frames(4);
    Line().Connect();
  }

  AuthenticatedServerProxy& proxy = stage.Add<AuthenticatedServerProxy>();
  std::string heard;
};

}  // namespace

TEST_F(AuthenticatedServerProxyTest, NoticesWhenTheServerNoLongerAnswers) {
  EXPECT_EQ(Line().url.substr(Line().url.find("/1.")), "/1.27.0/application/connect");
  Line().Connect();
  EXPECT_EQ(Heard(), "connected ready ");
  EXPECT_EQ(Sent(), "application/ping ");
  Frames(2, 5.01f);
  EXPECT_EQ(Sent(), "application/ping application/ping ");
  Line().Receive(R"({"command":"LevelUp"})");  // any message tells that the server is there
  Frames(3, 5.01f);
  EXPECT_EQ(Heard(), "LevelUp ");
  EXPECT_EQ(Sent(), "application/ping application/ping application/ping ");
  Frames(1, 5.01f);
  EXPECT_EQ(Heard(), "disconnected ");
  EXPECT_EQ(TestSocket::line, nullptr);

  Frames(3);
  ASSERT_EQ(TestSocket::made, 2);
  for (int attempt = 0; attempt < 3; ++attempt) {
    Line().Break();
    Frames(3);
  }
  EXPECT_EQ(TestSocket::made, 5);
  EXPECT_EQ(Heard(), "");  // the loss is known
  EXPECT_EQ(TakeLog(), "The game server cannot be reached: broken\n");
  Line().Connect();
  EXPECT_EQ(Heard(), "connected ready ");
}

// The answer to a login is long. On a slow line it takes longer than a dead line is waited for.
TEST_F(AuthenticatedServerProxyTest, WaitsForALongMessageThatTricklesIn) {
  Line().Connect();
  proxy.CallServer(FromJson(R"({"command":"account/login/guest","requestId":"1"})"));
  const auto trickle = [this](int seconds) {
    for (int second = 0; second < seconds && TestSocket::line; ++second) {
      Line().ReceivePart();
      Frames(1, 1);
    }
  };
  trickle(50);
  Line().Receive(R"({"command":"LevelUp"})");
  trickle(50);
  EXPECT_EQ(Heard(), "connected ready LevelUp ");
  trickle(40);
  EXPECT_EQ(Heard(), "disconnected ") << "the player has waited long enough";
}

// So do those to what the player does, when two such messages come before them.
TEST_F(AuthenticatedServerProxyTest, AnswersBehindLongMessagesAreOnlyLate) {
  const INetworkData requests[] = {PromoGoodieBagCollectRequest(), InGamePurchaseRequest("wheel")};
  for (const INetworkData& request : requests) {
    SCOPED_TRACE(request["command"].GetStringData());
    Line().Connect();
    LogIn();
    proxy.CallServer(request);
    Heard();
    for (int message = 0; message < 2; ++message) {
      Line().Receive(R"({"command":"application/ping","success":true})");
      for (int second = 0; second < 25 && TestSocket::line; ++second) {
        Line().ReceivePart();
        Frames(1, 1);
      }
      ASSERT_TRUE(TestSocket::line);
      Line().Receive(R"({"command":"LevelUp"})");
    }
    EXPECT_EQ(Heard(), "LevelUp LevelUp ");
    Line().Receive(Answer(request));
    Reconnect();
  }
}

// Everybody comes back at once after an outage. Asked anew and anew, the server would never get through.
TEST_F(AuthenticatedServerProxyTest, GivesABusyServerMoreTimeWithEachLine) {
  const auto secondsUntilNextLine = [&] {
    Line().Connect();
    proxy.CallServer(FromJson(R"({"command":"account/login/guest","requestId":"1"})"));
    for (int second = 1;; ++second) {
      Frames(1, 1);
      if (Heard().ends_with("disconnected ")) return second;
    }
  };
  const int first = secondsUntilNextLine();
  Frames(3);
  EXPECT_GT(secondsUntilNextLine(), first * 3 / 2);
  Frames(3);
  Line().Connect();
  proxy.CallServer(FromJson(R"({"command":"account/login/guest","requestId":"1"})"));
  Line().Receive(R"({"command":"account/login/guest","requestId":"1","success":true,"data":{"appToken":"t1"}})");
  Line().Break();
  Frames(3);
  EXPECT_EQ(secondsUntilNextLine(), first);
}

// In a tournament there is always news of the others, and it comes in parts.
TEST_F(AuthenticatedServerProxyTest, NewsDoesNotHideThatTheAnswerToALoginIsLost) {
  Line().Connect();
  proxy.CallServer(FromJson(R"({"command":"account/login/guest","requestId":"1"})"));
  for (int second = 0; second < 30 && TestSocket::line; ++second) {
    Line().ReceivePart();
    Line().Receive(R"({"command":"TournamentUpdate"})");
    Frames(1, 1);
  }
  EXPECT_TRUE(Heard().ends_with("disconnected "));
}

TEST_F(AuthenticatedServerProxyTest, PingsEverySecondWhenThePlayerComesBackUntilTheServerAnswers) {
  Line().Connect();
  World::Instance().SetFocused(false);
  Frames(20, 1);
  EXPECT_EQ(Sent(), "application/ping ");
  World::Instance().SetFocused(true);
  Frames(2, 1.01f);
  EXPECT_EQ(Sent(), "application/ping application/ping application/ping ");
  Line().Receive(R"({"command":"application/ping","success":true})");
  Frames(5, 1.01f);
  EXPECT_EQ(Sent(), "application/ping ");
  EXPECT_EQ(Heard(), "connected ready ");
}

TEST_F(AuthenticatedServerProxyTest, AsksAtOnceWhetherTheLineHasOutlivedARest) {
  Line().Connect();
  Sent();
  World::Instance().SetPaused(true);
  World::Instance().SetPaused(false);
  EXPECT_EQ(Sent(), "application/ping ");
  Frames(3, 1.01f);
  EXPECT_EQ(Heard(), "connected ready disconnected ");
}

TEST_F(AuthenticatedServerProxyTest, TellsTheServerWhoIsBackAndRepeatsWhatItHasNotAnswered) {
  Line().Connect();
  LogIn();
  const SpinRequest first("lobby", "IvrKss_5R", {}, {INetworkData()}, false);  // a game may have nothing more to say
  const AcknowledgeEventRequest second("2"), third("3");
  for (const INetworkData& request : {INetworkData(first), INetworkData(ChangeRoomRequest("vip")), INetworkData(second),
                                      INetworkData(third), INetworkData(first)}) {
    proxy.CallServer(request);
  }
  Line().Receive(Answer(second));
  EXPECT_EQ(Heard(), "connected ready account/login/guest event/acknowledge ");
  Reconnect();
  EXPECT_EQ(Heard(), "disconnected connected ready ");

  const INetworkData back = FromJson(Line().sent.at(0));
  EXPECT_EQ(back["command"].GetStringData(), "account/authenticate");
  EXPECT_EQ(back["params"]["appToken"].GetStringData(), "t1");
  EXPECT_EQ(back["params"]["machineId"].GetStringData(), "Lobby");
  const PromoGoodieBagCollectRequest meanwhile;
  proxy.CallServer(meanwhile);
  EXPECT_EQ(Sent(), "account/authenticate application/ping account/goodie/reward ");

  Line().Receive(R"({"command":"account/authenticate","success":true,"data":{}})");
  ASSERT_EQ(Line().sent.size(), 2u);
  EXPECT_EQ(FromJson(Line().sent[0])["requestId"].GetStringData(), first.RequestId());
  EXPECT_EQ(FromJson(Line().sent[1])["requestId"].GetStringData(), third.RequestId());
}

// The server would take a bet for it that nobody sees played.
TEST_F(AuthenticatedServerProxyTest, AsksForNoSpinOfAGameThatWasLeft) {
  Line().Connect();
  LogIn();
  const AcknowledgeEventRequest news("2");
  proxy.CallServer(SpinRequest("lobby", "IvrKss_5R", {}, {}, false));
  proxy.CallServer(news);
  proxy.CallServer(ReturnToLobby());
  Reconnect();
  Line().sent.clear();
  Line().Receive(R"({"command":"account/authenticate","success":true,"data":{}})");
  EXPECT_EQ(Sent(), "event/acknowledge ");
}

// To leave, he asks again when the first answer does not come, and opens the next game while that is still on its way.
TEST_F(AuthenticatedServerProxyTest, OpensAGameOnceAndLetsThePlayerOutOnce) {
  Line().Connect();
  LogIn();
  Heard();
  const INetworkData game = FromJson(R"({"type": "REQUEST", "command": "machine/info", "requestId": "1"})");
  proxy.CallServer(game);
  Line().Receive(Answer(game));
  Line().Receive(Answer(game));
  EXPECT_EQ(Heard(), "machine/info ");
  const ReturnToLobby request;
  for (int times = 0; times < 3; ++times) proxy.CallServer(request);
  Line().Receive(Answer(request, false));
  Line().Receive(Answer(request));
  Line().Receive(Answer(request));
  EXPECT_EQ(Heard(), "error:machine/exit machine/exit ");
  const ReturnToLobby next;
  proxy.CallServer(next);
  Line().Receive(Answer(next));
  EXPECT_EQ(Heard(), "machine/exit ");
}

// With a damaged one, the server would refuse everything.
TEST_F(AuthenticatedServerProxyTest, KeepsTheTokenUntilThereIsANewOne) {
  Line().Connect();
  LogIn();
  for (const char* token : {"5", "\"\"", "{}", "null"}) {
    Line().Receive(fmt::format(R"({{"command":"account/authenticate","data":{{"appToken":{}}}}})", token));
    EXPECT_EQ(ServerRequest::AppToken(), "t1") << token;
  }
  Line().Receive(R"({"command":"account/authenticate","data":{"appToken":"t2"}})");
  EXPECT_EQ(ServerRequest::AppToken(), "t2");
}

// The server has started anew meanwhile.
TEST_F(AuthenticatedServerProxyTest, RepeatsInANewSessionWhatCostsNothing) {
  Line().Connect();
  LogIn();
  const ValidatePurchaseReceiptRequest request("coins", "receipt");
  proxy.CallServer(SpinRequest("lobby", "IvrKss_5R", {}, {}, false));
  proxy.CallServer(InGamePurchaseRequest("wheel"));
  proxy.CallServer(request);
  Reconnect();
  Line().Receive(R"({"command":"account/authenticate","success":false})");
  Line().sent.clear();
  Line().Receive(R"({"command":"account/login/guest","success":true,"data":{"appToken":"t2"}})");
  ASSERT_EQ(Line().sent.size(), 1u);
  const INetworkData repeated = FromJson(Line().sent[0]);
  EXPECT_EQ(repeated["requestId"].GetStringData(), request.RequestId());
  EXPECT_EQ(repeated["params"]["receipt"].GetStringData(), "receipt");
  EXPECT_EQ(repeated["params"]["appToken"].GetStringData(), "t2");
  Line().Receive(Answer(request));
  Reconnect();
  Line().Receive(R"({"command":"account/authenticate","success":true,"data":{}})");
  EXPECT_EQ(Sent(), "account/authenticate application/ping ");
}

TEST_F(AuthenticatedServerProxyTest, KeepsWhatMustNotGetLostInATunnel) {
  Line().Connect();
  LogIn();
  proxy.CallServer(CollectRewardRequest("1"));
  Line().Break();
  proxy.CallServer(PromoGoodieBagCollectRequest());  // its time is up meanwhile
  proxy.CallServer(ChangeRoomRequest("vip"));
  Frames(4);
  Line().Connect();
  EXPECT_EQ(Sent(), "account/authenticate application/ping ");
  Line().Receive(R"({"command":"account/authenticate","success":true,"data":{}})");
  EXPECT_EQ(Sent(), "account/login/collect account/goodie/reward ");
}

TEST_F(AuthenticatedServerProxyTest, APresentIsForThePlayerWhoHasAskedForIt) {
  const auto logIn = [](const char* account) {
    Line().Receive(fmt::format(
        R"({{"command":"account/login/email","data":{{"appToken":"t","player":{{"accountId":"{}"}}}}}})", account));
  };
  Line().Connect();
  logIn("ann");
  const CollectRewardRequest request("1");
  proxy.CallServer(request);
  Reconnect();
  Sent();
  logIn("ann");
  EXPECT_EQ(Sent(), "account/login/collect ");
  Reconnect();
  Sent();
  Heard();
  logIn("bob");
  Line().Receive(Answer(request));
  Frames(2, 5.01f);
  EXPECT_EQ(Sent().find("collect"), std::string::npos);
  EXPECT_EQ(Heard(), "account/login/email ") << "what Ann's present has brought is not Bob's";
}

TEST_F(AuthenticatedServerProxyTest, ARefusalIsAnAnswer) {
  Line().Connect();
  LogIn();
  const PromoGoodieBagCollectRequest request;
  proxy.CallServer(request);
  Line().Receive(Answer(request, false));
  EXPECT_EQ(Heard(), "connected ready account/login/guest error:account/goodie/reward ");
  Reconnect();
  Line().Receive(R"({"command":"account/authenticate","success":true,"data":{}})");
  EXPECT_EQ(Sent(), "account/authenticate application/ping ");
}

// It may have taken the bet, and only be slow. On a new line it knows the spin.
TEST_F(AuthenticatedServerProxyTest, NothingLeavesTwiceOnOneLine) {
  Line().Connect();
  LogIn();
  const SpinRequest spin("lobby", "IvrKss_5R", {}, {}, false);
  proxy.CallServer(spin);
  proxy.CallServer(ValidatePurchaseReceiptRequest("coins", "receipt"));
  Sent();
  const auto ping = [&] {
    Line().Receive(R"({"command":"application/ping","success":true})");
    Frames(1, 5.01f);
  };
  const auto waitInVain = [&] {
    Heard();
    for (int pings = 0; pings < 5 && TestSocket::line; ++pings) {
      EXPECT_EQ(Sent().find("machine"), std::string::npos);
      ping();
    }
    return Heard();
  };
  ping();
  proxy.CallServer(PromoGoodieBagCollectRequest());
  EXPECT_EQ(waitInVain(), "disconnected ");
  Frames(3);
  Line().Connect();
  Line().Receive(Answer(FromJson(Line().sent.at(0))));
  EXPECT_EQ(Sent(),
            "account/authenticate application/ping machine/spin ecommerce/validate/receipt account/goodie/reward ");
  EXPECT_EQ(waitInVain(), "error:machine/spin error:account/goodie/reward ") << "he gets his buttons back";
  Line().Receive(Answer(spin));
  Line().Receive(Answer(spin));
  EXPECT_EQ(Heard(), "machine/spin ");
  // The server may name what has led to its news.
  Line().Receive(fmt::format(R"({{"command":"PiggyBankUpdate","requestId":"{}","data":{{}}}})", spin.RequestId()));
  EXPECT_EQ(Heard(), "PiggyBankUpdate ");
  TakeLog();
}

TEST_F(AuthenticatedServerProxyTest, TakesANewLineWhenAnAnswerHasBeenDamaged) {
  Line().Connect();
  LogIn();
  const PromoGoodieBagCollectRequest first, second;
  const auto receiveDamaged = [&] {
    Heard();
    Line().Receive(R"({"type":"RESPONSE","command":"account/goo)");
    for (int ping = 0; ping < 5 && TestSocket::line; ++ping) {
      Line().Receive(R"({"command":"application/ping","success":true})");
      Frames(1, 5.01f);
    }
    return Heard();
  };
  EXPECT_EQ(receiveDamaged(), "") << "nobody waits for it";
  proxy.CallServer(first);
  proxy.CallServer(second);
  Line().Receive(Answer(first));
  EXPECT_EQ(receiveDamaged(), "disconnected ");
  Frames(3);
  Line().Connect();
  Line().Receive(Answer(FromJson(Line().sent.at(0))));
  EXPECT_EQ(Sent(), "account/authenticate application/ping account/goodie/reward ");
  EXPECT_EQ(receiveDamaged(), "error:account/goodie/reward ") << "a third one would be no better";
  TakeLog();
}

// Nobody knows whether the server has sold it. Asked again, it might sell it twice.
TEST_F(AuthenticatedServerProxyTest, WhatWouldCountTwiceIsNeverRepeated) {
  const auto comeBack = [this] {
    Frames(4);
    Line().Connect();
    Line().Receive(Answer(FromJson(Line().sent.at(0))));
    Sent();
    EXPECT_EQ(Heard().find("error"), std::string::npos) << "first the server says how things stand";
    Frames(1, 2.01f);
    return Sent() + Heard();
  };
  Line().Connect();
  LogIn();
  const InGamePurchaseRequest wheel("wheel");
  proxy.CallServer(wheel);
  Line().Break();
  EXPECT_EQ(comeBack(), "application/ping error:ecommerce/ingame/purchase ");
  EXPECT_EQ(TakeLog(), "The server does not answer ecommerce/ingame/purchase\n");
  Line().Break();
  EXPECT_EQ(comeBack(), "application/ping ") << "he knows";

  Line().Break();
  proxy.CallServer(InGamePurchaseRequest("coins"));
  Frames(4);
  Line().Connect();
  Line().Receive(Answer(FromJson(Line().sent.at(0))));
  EXPECT_EQ(Sent(), "account/authenticate application/ping ecommerce/ingame/purchase ") << "it had never left";
  Heard();
  for (int ping = 0; ping < 5 && TestSocket::line; ++ping) {
    Line().Receive(R"({"command":"application/ping","success":true})");
    Frames(1, 5.01f);
  }
  EXPECT_EQ(Heard(), "disconnected ") << "with the next line comes the truth";
  EXPECT_EQ(comeBack(), "application/ping error:ecommerce/ingame/purchase ");
  TakeLog();
}

// A part of the server is down, and the rest of it talks on. Nobody is to wait for ever.
TEST_F(AuthenticatedServerProxyTest, WhatIsNeverAnsweredCountsAsRefusedAfterAWhile) {
  Line().Connect();
  LogIn();
  std::string refused;
  Object watcher;
  proxy.ServerErrorEvent.Add(
      {&watcher, [&](const INetworkData& message) { refused += message["command"].GetStringData(); }});
  const PromoGoodieBagCollectRequest request;
  proxy.CallServer(request);
  for (int ping = 0; ping < 20; ++ping) {
    if (!TestSocket::line) {  // first he tries a new one
      Frames(3);
      Line().Connect();
      Line().Receive(Answer(FromJson(Line().sent.at(0))));
    }
    Line().Receive(R"({"command":"application/ping","success":true})");
    Frames(1, 5.01f);
    EXPECT_TRUE(ping > 2 || refused.empty()) << "it may be late";
  }
  EXPECT_EQ(refused, "account/goodie/reward") << "once";
  Reconnect();
  Line().Receive(Answer(FromJson(Line().sent.at(0))));
  EXPECT_EQ(Sent(), "account/authenticate application/ping account/goodie/reward ") << "this one may bring it";
  for (int ping = 0; ping < 5; ++ping) {
    Line().Receive(R"({"command":"application/ping","success":true})");
    Frames(1, 5.01f);
  }
  EXPECT_EQ(refused, "account/goodie/reward") << "the player knows, and may look at another present";
  Heard();
  Line().Receive(Answer(request));
  EXPECT_EQ(Heard(), "account/goodie/reward ") << "it has only been late";
  TakeLog();
}

// His game has told the player that the spin is lost, and he has opened it again.
TEST_F(AuthenticatedServerProxyTest, ASpinThatIsGivenUpMovesNoReelsOfTheNextGame) {
  Line().Connect();
  LogIn();
  const SpinRequest spin("lobby", "Hotel", {}, {}, false);
  const INetworkData game = FromJson(R"({"type": "REQUEST", "command": "machine/info", "requestId": "2"})");
  proxy.CallServer(spin);
  std::string heard;
  for (int ping = 0; ping < 20 && heard.find("error:machine/spin") == heard.npos; ++ping) {
    if (!TestSocket::line) {
      Frames(3);
      Line().Connect();
      Line().Receive(Answer(FromJson(Line().sent.at(0))));
    }
    Line().Receive(R"({"command":"application/ping","success":true})");
    Frames(1, 5.01f);
    heard += Heard();
  }
  EXPECT_NE(heard.find("error:machine/spin"), heard.npos);
  proxy.CallServer(game);
  Line().Receive(Answer(spin));
  Line().Receive(Answer(game));
  EXPECT_EQ(Heard(), "machine/info ");
  TakeLog();
}

TEST_F(AuthenticatedServerProxyTest, AnAnswerThatNobodyUnderstandsIsNone) {
  for (const char* command : {"null", "{}", "\"Zork\""}) {
    SCOPED_TRACE(command);
    Line().Connect();
    LogIn();
    const PromoGoodieBagCollectRequest request;
    proxy.CallServer(request);
    Line().Receive(fmt::format(R"({{"command":{},"requestId":"{}","data":{{}}}})", command, request.RequestId()));
    Reconnect();
    Line().Receive(R"({"command":"account/authenticate","success":true,"data":{}})");
    EXPECT_EQ(Sent(), "account/authenticate application/ping account/goodie/reward ");
    Line().Receive(Answer(request));
    TakeLog();
  }
}

// A line that nobody pings any more may be dead without a word.
TEST_F(AuthenticatedServerProxyTest, PingsOnAfterAnEventThatCannotBeAcknowledged) {
  Line().Connect();
  LogIn();
  proxy.CallServer(AcknowledgeEventRequest(FromJson(R"({"odd":[1,"x"]})")));
  Sent();
  for (int ping = 0; ping < 3; ++ping) {
    Line().Receive(R"({"command":"application/ping","success":true})");
    Frames(1, 5.01f);
  }
  EXPECT_EQ(Sent(), "application/ping application/ping application/ping ");
  EXPECT_NE(TakeCaught(), "");
}

TEST_F(AuthenticatedServerProxyTest, TriesANewLineWhenItDoesNotLearnWhetherThePlayerIsBack) {
  Line().Connect();
  LogIn();
  Reconnect();
  Heard();
  for (int i = 0; i < 4; ++i) {
    EXPECT_EQ(Heard(), "");
    Line().Receive(R"({"command":"application/ping","success":true})");
    Frames(1, 5.01f);
  }
  EXPECT_EQ(Heard(), "disconnected ");
  Frames(3);
  Line().Connect();
  EXPECT_EQ(Sent(), "account/authenticate application/ping ");
}

TEST_F(AuthenticatedServerProxyTest, StaysAwayWhenTheServerHasEndedTheSession) {
  Line().Connect();
  Line().Receive(R"({"command":"IdleError"})");
  Line().Break();
  Frames(10);
  EXPECT_EQ(TestSocket::line, nullptr);
  proxy.Connect();
  Line().Connect();
  Line().Receive(R"({"command":"account/delete","success":true})");
  EXPECT_TRUE(proxy.Is(ServerProxyState::Ready));
  Frames(10);
  EXPECT_EQ(TestSocket::line, nullptr);
  EXPECT_EQ(Heard(), "connected ready IdleError disconnected connected ready account/delete disconnected ");
}

TEST_F(AuthenticatedServerProxyTest, TakesANewLineForANewSession) {
  Line().Connect();
  Line().Receive(R"({"command":"IdleError"})");  // and the old one stands as it did
  proxy.Connect();
  Frames(4);
  Line().Connect();
  EXPECT_EQ(Heard(), "connected ready IdleError disconnected connected ready ");
}

TEST_F(AuthenticatedServerProxyTest, WhoeverConnectsAnewGetsOneLine) {
  Line().Connect();
  proxy.ServerDisconnectedEvent.Add({&proxy, [this] { proxy.Connect(); }});
  Line().Break();
  Frames(10);
  EXPECT_EQ(TestSocket::made, 2);
}

namespace {

// A game server that answers one message at a time, and gives a request that it has seen the same answer again.
class TestServer {
 public:
  // One message arrives, here or there. False when none is on its way.
  bool Deliver(TestSocket& line) {
    if (!answers.empty()) {
      const std::string answer = answers.front();
      answers.pop_front();
      line.Receive(answer);
      return true;
    }
    if (line.sent.empty()) return false;
    const INetworkData request = FromJson(line.sent.front());
    line.sent.pop_front();
    if (request["command"].GetStringData() != "application/ping") answers.push_back(Answer(request));
    return true;
  }

  std::deque<std::string> answers;
};

}  // namespace

// The line breaks after every possible number of messages, and then once more.
TEST_F(AuthenticatedServerProxyTest, EveryRequestThatMustNotGetLostIsAnsweredOnceHoweverTheLineBreaks) {
  constexpr int most = 16;
  using Ids = std::vector<std::string>;
  Ids asked, answered;
  const auto only = [](Ids ids, const Ids& wanted) {
    std::erase_if(ids, [&](const auto& id) { return std::find(wanted.begin(), wanted.end(), id) == wanted.end(); });
    return ids;
  };
  proxy.ServerMessageEvent.Add({&proxy, [&](const INetworkData& message) {
                                  if (message["requestId"]) answered.push_back(message["requestId"].GetStringData());
                                }});
  Line().Connect();
  LogIn();
  for (int firstBreak = 0; firstBreak < most; ++firstBreak) {
    for (int secondBreak = firstBreak; secondBreak < firstBreak + most; ++secondBreak) {
      SCOPED_TRACE(fmt::format("broken after {} and {} messages", firstBreak, secondBreak));
      TestServer server;
      asked.clear();
      answered.clear();
      std::vector<Ids> held;  // at each break
      for (int delivered = 0, quiet = 0; quiet < 5; ++delivered) {
        if (asked.size() < 5) {
          const AcknowledgeEventRequest request("event");
          proxy.CallServer(request);
          asked.push_back(request.RequestId());
        }
        if (delivered == firstBreak || delivered == secondBreak) {
          held.push_back(asked);
          std::erase_if(held.back(), [&](const auto& id) { return !only(answered, {id}).empty(); });
          server.answers.clear();
          Line().Break();
          Frames(3);
          Line().Connect();
        }
        quiet = server.Deliver(Line()) ? 0 : quiet + 1;
      }
      for (const Ids& ids : held) EXPECT_EQ(only(answered, ids), ids);
      answered = only(answered, asked);
      EXPECT_EQ(answered.size(), asked.size());
    }
  }
}

TEST_F(AuthenticatedServerProxyTest, DamagedMessagesDoNotDisturbTheOthers) {
  Line().Connect();
  std::mt19937 random(3);
  const std::string whole =
      R"({"type":"RESPONSE","command":"machine/spin","requestId":"3f0c0000-0000-4000-8000-000000000006","success":true,)"
      R"("data":{"appToken":"t","serverTime":1767225615090,"spinResult":{"ReelStops":[1,2],"Total":5000000000}}})";
  const char* const values[] = {"null", "[]", "{}", "[[1]]", "99999999999999999999999", "-1e300", "\"\"", "false"};
  const std::string nested = std::string(10'000, '[') + std::string(10'000, ']');
  for (int i = 0; i < 20'000; ++i) {
    std::string text = whole;
    for (int changes = 1 + static_cast<int>(random() % 3); changes > 0 && !text.empty(); --changes) {
      const size_t at = random() % text.size();
      const size_t colon = std::min(text.find(':', at), text.size() - 1);
      const size_t end = std::min(text.find_first_of(",}", colon), text.size());
      switch (random() % 5) {
        case 0:
          text[at] = static_cast<char>(random());
          break;
        case 1:
          text.erase(at, random() % 40);
          break;
        case 2:  // a member is gone
          text.erase(colon, end - colon);
          break;
        case 3:  // or another value
          text.replace(colon + 1, end - colon - 1, values[random() % std::size(values)]);
          break;
        default:
          if (i % 50 == 0) text.replace(colon + 1, end - colon - 1, nested);
      }
    }
    Line().Receive(text);
  }
  TakeLog();
  Heard();
  Line().Receive(whole);
  EXPECT_EQ(Heard(), "machine/spin ");
  EXPECT_EQ(ServerRequest::AppToken(), "t");
}
