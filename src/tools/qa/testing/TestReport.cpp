/*
 * Keeps what tests have found and turns it into coloured text for the log. Messages go into a
 * TestResult, finished results into a GameTestReport, and ToString walks down the same way, from
 * report to results to messages. Fail levels are merged with std::max, which rests on the enum
 * running from Pass to AppFail: merging can make a level worse but never better.
 */
#include "TestReport.h"

#include "UnitTest.h"

namespace Games::Shared::UnitTesting {

std::string ApplyColor(const std::string& text, const std::string& hexColor) {
  return "<color=" + hexColor + ">" + text + "</color>";
}

std::string ApplyFailedColor(const std::string& text, bool failed) {
  return failed ? ApplyColor(text, "#FF0000") : text;
}

std::string ApplyMessageTypeColor(TestMessageType type) {
  const std::string name(NameOf(type));
  if (type == TestMessageType::Warning) return ApplyColor(name, "#FFEB04");
  return ApplyFailedColor(name, type == TestMessageType::Error || type == TestMessageType::Bug);
}

std::string TestMessage::ToString() const {
  return Format("{0:N2} - {1} - {2}", TimeStamp, ApplyMessageTypeColor(Type), Message);
}

// A result

TestResult::TestResult(const IUnitTest& test, float timeStamp)
    : StartTime(timeStamp), EndTime(timeStamp), testName(test.Name()) {}

void TestResult::SetTestEnd(float timeStamp, TestFailLevel failLevel) {
  // A test that has noted an error stays at TestFail even when it is ended with Pass.
  FailLevel = std::max(FailLevel, failLevel);
  EndTime = timeStamp;
}

void TestResult::AppendMessage(TestMessage message) {
  // Callers give the time on the game's clock. For a test that began at 12.0, a message of 15.5 is
  // kept as 3.5, so a message must be handed in just once and not shifted before.
  message.TimeStamp -= StartTime;
  if (message.Type == TestMessageType::Error) FailLevel = std::max(FailLevel, TestFailLevel::TestFail);
  messages.push_back(std::move(message));
}

std::string TestResult::ToString(const std::string& startingIndent) const {
  std::string text = startingIndent + testName + " [" +
                     (Passed() ? ApplyColor("PASSED", "green") : ApplyFailedColor("FAILED", true)) + "]";
  if (!Passed()) text += ApplyFailedColor(" - " + std::string(NameOf(FailLevel)), true);
  text += "\n" + startingIndent + Format("  Time: {0:N2} - {1:N2} ({2:N2}s)", StartTime, EndTime, EndTime - StartTime);
  if (!messages.empty()) text += "\n" + startingIndent + "  Messages:";
  for (const TestMessage& each : messages) text += "\n" + startingIndent + "    " + each.ToString();
  return text;
}

// A report

void GameTestReport::AddTestResult(const TestResult& result) {
  results.push_back(result);
  ++(result.Passed() ? PassedTestCount : FailedTestCount);
}

void GameTestReport::AppendToLastResult(TestMessageType type, const std::string& message) {
  // Before the first result there is nothing to hang the message on, and it is dropped. Otherwise
  // its time still counts from the start of that last test, and may lie beyond its end.
  if (!results.empty()) results.back().AppendMessage({type, static_cast<float>(Clock::Now()), message});
}

TestFailLevel GameTestReport::FailLevel() const {
  // A report without results counts as Pass.
  TestFailLevel worst = TestFailLevel::Pass;
  for (const TestResult& each : results) worst = std::max(worst, each.FailLevel);
  return worst;
}

std::string GameTestReport::ToString() const {
  std::string text = Format("<TEST RESULT>{0}: {1} PASSED | {2}{3}", GameName, PassedTestCount, FailedTestCount,
                            ApplyFailedColor(" FAILED", FailedTestCount > 0));
  const int performed = static_cast<int>(results.size());
  // With 5 tests expected and 3 results the text says "INTERRUPTED AFTER 3/5".
  if (performed < expectedTestCount) {
    text += Format("\nNOT ALL TEST PERFORMED -> INTERRUPTED AFTER {0}/{1}", performed, expectedTestCount);
  }
  for (const TestResult& each : results) text += "\n" + each.ToString("  ");
  return text;
}

}  // namespace Games::Shared::UnitTesting
