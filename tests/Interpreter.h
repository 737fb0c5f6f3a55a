#pragma once

#include <string>

// Somebody on the line between the app and the practice servers of a test, who puts otherwise what a server says.
class Interpreter {
 public:
  virtual ~Interpreter() = default;
  virtual std::string Retell(const std::string& text) = 0;
  // For so many seconds the player waits for it, and for all that comes behind it.
  virtual double PauseBefore(const std::string&) { return 0; }
  // What the interpreter knows already he says himself. Empty: the server is asked.
  virtual std::string AnswerTo(const std::string&) { return ""; }

  static inline Interpreter* onTheLine = nullptr;
};
