#pragma once

#include <string>

namespace Platform {

// Makes a text unreadable before it is kept, for whoever gets hold of the file: from a backup, or a lost disk. It opens
// only with the key in the app's folder, and only on this device.
std::string Seal(const std::string& text);
// Empty when it was not sealed here.
std::string Unseal(const std::string& sealed);

}  // namespace Platform
