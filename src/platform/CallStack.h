#pragma once

#include <string>

namespace Platform {

// The way the program has come to this point, a line for each call, the last one first:
// "Vorq.Casino.PopupController.Show()"
std::string CallStack();

}  // namespace Platform
