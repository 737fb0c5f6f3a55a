#include "TestContent.h"
#include "WorldTest.h"
#include "engine/input/PointerDispatcher.h"
#include "platform/device/Device.h"
#include "tools/qa/debug/OnScreenLogConsole.h"

namespace Vorq::Casino::Debug {
namespace {

using Platform::LogLevel;

// The console as testers have it, with its buttons and boxes.
class OnScreenLogConsoleTest : public WorldTest {
 protected:
  OnScreenLogConsoleTest() {
    SceneObject& panel = application.Template("DebugPanel")->Copy(World::Instance().Root());
    console = panel.GetBelow<OnScreenLogConsole>(true);
    EXPECT_FALSE(IsShown());
    PointerDispatcher::Send(panel.Child("Logs"), PointerHook::Click);
    EXPECT_TRUE(IsShown());
  }

  void Press(const char* path) {
    SceneObject* object = &console->Owner();
    for (std::string_view rest = path; !rest.empty();) {
      const std::string_view name = rest.substr(0, rest.find('/'));
      object = object->Child(name);
      rest.remove_prefix(std::min(rest.size(), name.size() + 1));
    }
    PointerDispatcher::Send(object, PointerHook::Click);
  }
  void Log(const std::string& text, LogLevel level = LogLevel::Log) { console->OnLogReceived(text, "stack", level); }
  bool IsShown() const { return console->Owner().Active(); }
  std::string Place() const { return console->Owner().Child("Above")->Child("Index")->Get<Label>()->text; }
  // The kinds of all entries, and how often they came.
  std::string Kinds() const {
    std::string all;
    for (const LogEntry& each : console->Entries()) all += each.Type + std::to_string(each.Occurrences) + " ";
    return all;
  }

  const Bundle application = LoadContent("application");
  Ref<OnScreenLogConsole> console;
};

}  // namespace

TEST_F(OnScreenLogConsoleTest, FilesWhatIsLoggedUnderItsKind) {
  EXPECT_EQ(Place(), "- / -");
  Log("a note");
  Log("TIMING LOG 5");
  EXPECT_EQ(Kinds(), "") << "nobody has asked for these";
  Press("Below/Notes/Box");
  Press("Below/Times/Box");
  Press("Above/Close");
  Log("a note");
  Log("a note");
  Log("TIMING LOG 5");
  Log("TIMING LOG 5");
  EXPECT_FALSE(IsShown());
  EXPECT_EQ(Kinds(), "Log2 TIMING_LOG1 TIMING_LOG1 ");

  console->ToggleShow();
  Press("Below/ClearAll");
  const std::pair<const char*, const char*> forced[] = {
      {R"({"success": false})", "Error1 "},
      {R"(TIMING LOG {"type": "ERROR"})", "Error1 "},
      {"<TEST RESULT>all well", "UNIT_TEST1 "},
      {"{\n  \"command\": \"DevTrackIssue\",\n  \"issueId\": \"7\",\n  \"summary\": \"No coins\",\n}",
       "SERVER_DEBUG1 "}};
  std::string shown;
  for (const auto& [text, kind] : forced) {
    console->Owner().SetActive(false);
    Log(text);
    EXPECT_TRUE(IsShown()) << text;
    EXPECT_EQ(Kinds(), kind);
    EXPECT_EQ(Place(), "1 / 1");
    shown += console->Entries()[0].Message + "|";
    Press("Below/ClearAll");
  }
  EXPECT_TRUE(shown.ends_with("|all well|ID: 7\nSummary:\nNo coins\n\nDesc:\n|")) << shown;
}

TEST_F(OnScreenLogConsoleTest, FoldsWhatIsAlike) {
  Press("Below/Warnings/Box");
  for (const char* text :
       {"Sending Ping: 1", "Sending Ping: 2", "lost, Timestamp 5", "lost, Timestamp 6", "late, Timestamp 6"})
    Log(text, LogLevel::Warning);
  EXPECT_EQ(Kinds(), "Warning2 Warning2 Warning1 ");
  EXPECT_EQ(console->Entries()[0].Message, "Sending Ping: 2");
}

TEST_F(OnScreenLogConsoleTest, StaysWithItsEntryWhileOthersGo) {
  Press("Below/Warnings/Box");
  for (const char* text : {"1", "2", "3"}) Log(text, LogLevel::Warning);
  Log("fault", LogLevel::Error);
  EXPECT_EQ(Place(), "4 / 4");
  Press("Below/Warnings/Clear");
  EXPECT_EQ(Place(), "1 / 1");
  Log("next fault", LogLevel::Error);
  Press("Above/Previous");
  EXPECT_EQ(Place(), "1 / 2");
  Press("Above/Copy");
  EXPECT_EQ(Platform::Device::requests.clipboard, "Error\n\n\n\nfault\n\nstack");
  Press("Below/Errors/Clear");
  EXPECT_EQ(Place(), "- / -");
}

TEST_F(OnScreenLogConsoleTest, CutsOnlyWhatItShows) {
  const std::string text(401, 'x');
  const LogEntry entry("UNIT_TEST", 3725, text, "", "");
  EXPECT_EQ(entry.GetDisplay(), text.substr(1) + "\n.\n.\n.");
  EXPECT_EQ(entry.ToString(), text);
  EXPECT_EQ(entry.TimeStamp + LogEntry::GetTimeSting(59.9) + LogEntry::GetTimeSting(0), "01:02:0500:59");
}

}  // namespace Vorq::Casino::Debug
