#pragma once

#include <string>

namespace Vorq::Casino::Debug {

// Something that was logged, once or again and again.
class LogEntry {
 public:
  static constexpr char DEBUG_TYPE[] = "SERVER_DEBUG";  // an issue that the server has reported
  static constexpr char UNIT_TEST_TYPE[] = "UNIT_TEST";
  static constexpr char TIMING_LOG_TYPE[] = "TIMING_LOG";

  LogEntry(std::string type, double time, std::string message, std::string stackTrace, std::string gameID);
  void AddOccurrence(double time, std::string message, std::string stackTrace, std::string gameID);

  // As the screen shows it, which has no room for long messages, and as it is copied.
  std::string GetDisplay() const;
  std::string GetMessageDisplay() const;
  std::string ToString() const;

  // Minutes and seconds, "03:25", with the hours in front when there are any. Nothing for 0.
  static std::string GetTimeSting(double time);

  std::string Type;
  // Of the last time.
  std::string Message, StackTrace, TimeStamp, GameID;
  int Occurrences = 0;

 private:
  std::string Heading() const;
};

}  // namespace Vorq::Casino::Debug
