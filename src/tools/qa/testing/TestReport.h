#pragma once

#include "engine/Engine.h"

namespace Games::Shared::UnitTesting {

class IUnitTest;

enum class TestMessageType { Error, Bug, Warning, Log };
enum class TestFailLevel { Pass, TestFail, GameFail, AppFail };  // each worse than the one before

// A line of what a test has noted. The time is that of the game, in seconds since the test began.
struct TestMessage {
  TestMessageType Type;
  float TimeStamp;
  std::string Message;
  std::string ToString() const;
};

// How one run of a test ended.
class TestResult {
 public:
  TestResult(const IUnitTest& test, float timeStamp);

  void SetTestEnd(float timeStamp, TestFailLevel failLevel);
  // An error fails the test, however it ends.
  void AppendMessage(TestMessage message);

  bool Passed() const { return FailLevel == TestFailLevel::Pass; }
  const std::vector<TestMessage>& Messages() const { return messages; }
  std::string ToString(const std::string& startingIndent) const;

  TestFailLevel FailLevel = TestFailLevel::Pass;
  float StartTime, EndTime;

 private:
  std::string testName;
  std::vector<TestMessage> messages;
};

// What the tests of one game have found.
class GameTestReport {
 public:
  GameTestReport(std::string gameName, int testCount) : GameName(std::move(gameName)), expectedTestCount(testCount) {}

  void IncrementTestCount(int additional) { expectedTestCount += additional; }
  void AddTestResult(const TestResult& result);
  void AppendToLastResult(TestMessageType type, const std::string& message);
  TestFailLevel FailLevel() const;
  std::string ToString() const;

  std::string GameName;
  int PassedTestCount = 0, FailedTestCount = 0;

 private:
  int expectedTestCount;
  std::vector<TestResult> results;
};

// Marks what a tester looks for first.
std::string ApplyColor(const std::string& text, const std::string& hexColor);
std::string ApplyFailedColor(const std::string& text, bool failed);
std::string ApplyMessageTypeColor(TestMessageType type);

}  // namespace Games::Shared::UnitTesting
