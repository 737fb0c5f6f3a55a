#pragma once

#include <string>

namespace Platform {

// Makes a text unreadable before it is kept, for whoever gets hold of a copy of the app's folder. It opens only with
// the key in there and the number that the system has given this device. Whoever has the whole disk has both.
std::string Seal(const std::string& text);
// Empty when it was not sealed here.
std::string Unseal(const std::string& sealed);
// Always the same here, and another one wherever a text does not open that was sealed here.
std::string NameOfDevice();

}  // namespace Platform
