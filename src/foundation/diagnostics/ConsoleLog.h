#pragma once

#include "engine/Engine.h"

namespace Foundation {

// Lines for a console on the screen, as rich text.
class ConsoleLog final : public Component {
 public:
  // Makes one when there is none.
  static ConsoleLog& Instance();

  void Log(const std::string& message) { text += message + "<br />"; }
  void Clear() { text.clear(); }
  const std::string& Text() const { return text; }

 private:
  std::string text;
};

}  // namespace Foundation
