/*
 * Keeps one logged message with the number of times it came, and makes the texts for the screen
 * and the clipboard from it. A repeat raises the count and replaces the details. Unit test entries
 * go without a heading.
 */
#include "LogEntry.h"

#include <fmt/format.h>

namespace Vorq::Casino::Debug {

static constexpr size_t MAX_DISPLAY_CHARS = 400;

LogEntry::LogEntry(std::string type, double time, std::string message, std::string stackTrace, std::string gameID)
    : Type(std::move(type)) {
  // Counts the first occurrence too, so a new entry stands at 1.
  AddOccurrence(time, std::move(message), std::move(stackTrace), std::move(gameID));
}

void LogEntry::AddOccurrence(double time, std::string message, std::string stackTrace, std::string gameID) {
  ++Occurrences;
  TimeStamp = GetTimeSting(time);
  Message = std::move(message);
  StackTrace = std::move(stackTrace);
  GameID = std::move(gameID);
}

std::string LogEntry::GetTimeSting(double time) {
  if (time <= 0) return "";
  // Fractions are cut off: 3725.9 becomes 3725 and gives "01:02:05".
  const auto seconds = static_cast<long>(time);
  const std::string rest = fmt::format("{:02}:{:02}", seconds / 60 % 60, seconds % 60);
  return seconds < 3600 ? rest : fmt::format("{:02}:{}", seconds / 3600, rest);
}

std::string LogEntry::Heading() const {
  const std::string count = Occurrences > 1 ? fmt::format(" [{} Occurrences]", Occurrences) : "";
  return Type + count + "\n" + TimeStamp + "\n" + GameID + "\n\n";
}

// Letters are not cut in two.
std::string LogEntry::GetMessageDisplay() const {
  size_t letters = 0, end = 0;
  for (; end < Message.size(); ++end) {
    // In UTF-8 a byte of the form 10xxxxxx continues a letter. The cut falls before letter 401, so
    // a message of exactly 400 stays whole.
    const bool begins = (Message[end] & 0xC0) != 0x80;
    if (begins && letters++ == MAX_DISPLAY_CHARS) return Message.substr(0, end) + "\n.\n.\n.";
  }
  return Message;
}

std::string LogEntry::GetDisplay() const {
  return Type == UNIT_TEST_TYPE ? GetMessageDisplay() : Heading() + GetMessageDisplay();
}

std::string LogEntry::ToString() const {
  return Type == UNIT_TEST_TYPE ? Message : Heading() + Message + "\n\n" + StackTrace;
}

}  // namespace Vorq::Casino::Debug
