#include "FromJson.h"
#include "WorldTest.h"
#include "base/AppSettings.h"
#include "base/ErrorLogger.h"
#include "foundation/diagnostics/Tracer.h"
#include "foundation/diagnostics/VorqLogTracer.h"
#include "network/TestHttp.h"
#include "platform/Files.h"
#include "platform/device/WallClock.h"
#include "platform/storage/Folders.h"
#include "platform/storage/Settings.h"

using namespace Integration;
using Platform::LogLevel;

namespace Vorq::Casino {

class LostTicket {
 public:
  void Find();
};
void LostTicket::Find() { Platform::Log::Error("The ticket is lost"); }

}  // namespace Vorq::Casino

namespace {

// Somebody to whom the tester sends a session log.
class Developer final : public Platform::ShareSheet {
 public:
  void ShareText(const std::string&, const std::string&,
                 std::function<void(const std::string&, const std::string&)>) override {}
  void ShareFile(const std::string& subject, const std::filesystem::path& file) override {
    Developer::subject = subject;
    Developer::file = file;
  }

  static inline std::string subject;
  static inline std::filesystem::path file;
};

class ErrorLoggerTest : public WorldTest {
 protected:
  static void SwitchOn() {
    AppSettings::deployment.AirbrakeUrl = "https://notices.example/projects/{0}?key={1}";
    AppSettings::deployment.AirbrakeId = "123456";
    AppSettings::deployment.AirbrakeKey = "k";
  }
  static INetworkData Sent() { return FromJson(TestHttp::sent.at(0)->post->bytes); }
  static std::string Message() { return Sent()["errors"][0]["message"].GetStringData(); }

  TestHttp http;
  ErrorLogger& logger = ErrorLogger::Instance();
};

}  // namespace

TEST_F(ErrorLoggerTest, SendsEachFaultOnceAndOneAtATime) {
  Platform::Log::Error("before there was a service");
  EXPECT_TRUE(TestHttp::sent.empty());
  SwitchOn();
  Platform::Log::Error("first");
  Platform::Log::Warning("only a warning");
  Foundation::VorqLogTracer::LogError("only a note");
  Foundation::Tracer::LogError("not even that");
  Platform::Log::Error("first");
  logger.Log("reported all the same", LogLevel::Warning);
  Platform::Log::Error(R"(third {"appToken":"secret"})");

  ASSERT_EQ(TestHttp::sent.size(), 1u);
  EXPECT_EQ(TestHttp::sent[0]->url, "https://notices.example/projects/123456?key=k");
  EXPECT_EQ(Message(), "first");
  TestHttp::sent[0]->Answer(R"({"url":"https://notices.example/1"})");
  Frames(2);
  EXPECT_EQ(Message(), "reported all the same");
  EXPECT_EQ(Sent()["session"]["previousAirbrakes"][0].GetStringData(), "https://notices.example/1");
  TestHttp::sent[0]->Fail("no connection");
  Frames(2);
  EXPECT_EQ(Message(), R"(third {"appToken":"***"})");
  TestHttp::sent[0]->Answer("");
  Frames(2);
  EXPECT_TRUE(TestHttp::sent.empty());
  TakeLog();
}

TEST_F(ErrorLoggerTest, NoticesTellWhereTheFaultIs) {
  const Fault fault{"Error", "oops",
                    "Engine.World.Step()\n"
                    "Vorq.Casino.Model.CasinoModel:NetworkDataReceivedHandler (INetworkData) (at Scripts/Model:42)\n"
                    "\n"
                    "Games.Shared.Reel:Spin(float value)\n"
                    "  at Vorq.Network.WebSocketServerProxy.Connect () [0x00012] in <module>:0\n"
                    "main"};
  ErrorContext context;
  context.version = "Android-HD-1.27.0.17018248";
  const INetworkData notice = MakeErrorNotice(fault, context);
  const struct {
    const char *file, *function;
    int line;
  } frames[] = {{"Engine.World", "Step()", -1},
                {"Vorq.Casino.Model.CasinoModel", "NetworkDataReceivedHandler (INetworkData) ", 42},
                {"Games.Shared.Reel", "Spin(float value)", -1},
                {"Vorq.Network.WebSocketServerProxy", "Connect () [0x00012]", 0},
                {"main", "", -1}};
  const auto backtrace = notice["errors"].GetObjectArrayData()[0]["backtrace"].GetObjectArrayData();
  ASSERT_EQ(backtrace.size(), std::size(frames));
  for (size_t i = 0; i < backtrace.size(); ++i) {
    EXPECT_EQ(backtrace[i]["file"].GetStringData(), frames[i].file);
    EXPECT_EQ(backtrace[i]["function"].GetStringData(), frames[i].function);
    EXPECT_EQ(backtrace[i]["line"] ? backtrace[i]["line"].GetIntData() : -1, frames[i].line);
  }
  EXPECT_EQ(notice["context"]["component"].GetStringData(), "Vorq.Casino.Model.CasinoModel");
  EXPECT_EQ(notice["session"]["layer"].GetStringData(), "casino");
  EXPECT_EQ(notice["session"]["buildVersion"].GetStringData(), "1.27.0");
  EXPECT_EQ(notice["session"]["buildNumber"].GetStringData(), "17018248");
}

TEST_F(ErrorLoggerTest, TheNoticeNamesWhoeverHasWrittenToTheLog) {
  SwitchOn();
  Vorq::Casino::LostTicket().Find();
  EXPECT_EQ(Sent()["context"]["component"].GetStringData(), "Vorq.Casino.LostTicket");
  EXPECT_EQ(Sent()["context"]["action"].GetStringData(), "Find()");
  EXPECT_EQ(Sent()["session"]["layer"].GetStringData(), "casino");
  TakeLog();
}

TEST_F(ErrorLoggerTest, WhatThereIsNoRoomForStaysOut) {
  ErrorContext context;
  context.stickies = {{"a", "one"}, {"b", std::string(70'000, 'x')}};
  context.notes = {"older", "newer"};
  const INetworkData session = MakeErrorNotice({"Error", "oops", ""}, context)["session"];
  EXPECT_EQ(session["stickies"].GetStringArrayData(), std::vector<std::string>{"one"});
  EXPECT_EQ(session["stackTrace"].GetStringArrayData(), (std::vector<std::string>{"newer", "older"}));
  EXPECT_FALSE(MakeErrorNotice({"Error", std::string(70'000, 'x'), ""}, context)["session"]["stickies"]);
}

TEST_F(ErrorLoggerTest, ASessionLogGoesOnWhenTheAppStartsAgain) {
  Platform::Folders::data = testing::TempDir() + "session-log";
  Platform::WallClock::stoppedAt = 1797580099000;
  std::string id;
  Platform::ShareSheet::Make = []() -> std::unique_ptr<Platform::ShareSheet> { return std::make_unique<Developer>(); };
  logger.SessionLogStartedEvent.Add({&logger, [&](const std::string& started) { id = started; }});
  logger.LogAnalytic("Click", "", "", "before", "", "");
  logger.StartSessionLog();
  Frames(1, 2);
  Platform::Log::Warning(R"(sent {"password":"p"})");
  logger.LogAnalytic("Click", "", "", "last", "", "");
  logger.Destroy();
  Frames(1);

  ErrorLogger& again = ErrorLogger::Instance();
  EXPECT_EQ(again.CurrentLogSessionId(), id);
  again.LogAnalytic("Click", "the shop", "lobby", "store_button", "", "");
  again.StopSessionLog();
  EXPECT_FALSE(Platform::Settings::Has("logSessionId"));
  EXPECT_EQ(Developer::subject, "SessionId: " + id);

  const INetworkData entries = FromJson("{\"log\":" + Platform::ReadFile(Developer::file) + "}")["log"];
  std::string messages;
  for (const INetworkData& entry : entries.ChildData()) {
    messages += (entry["Message"] ? entry["Message"] : entry["SessionId"]).GetStringData() + "\n";
  }
  EXPECT_EQ(messages, "Open Analytic: Log SessionId: " + id + "\n" + id + "\nsent {\"password\":\"***\"}\n" +
                          "Click Analytic: last\nClick Analytic: store_button\n" + id +
                          "\nClose Analytic: Log SessionId: " + id + "\n");
  EXPECT_EQ(entries[4]["StackTrace"].GetStringData(),
            "Description: the shop\r\nScene: lobby\r\nUniqueId: store_button\r\n");
  EXPECT_TRUE(entries[4]["When"].GetStringData().starts_with("Friday, December 18, 2026 "));
  std::filesystem::remove_all(Platform::Folders::data);
  TakeLog();
}
