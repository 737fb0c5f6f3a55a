#pragma once

#include <string>

namespace Platform {

// The way the program has come to this point, a line for each call, the last one first:
// "Vorq.Casino.PopupController.Show()"
std::string CallStack();

// The same for where the last exception of this thread was thrown. Whoever catches it is far from there.
std::string CallStackOfLastThrow();

}  // namespace Platform
