#pragma once

#include <string>
#include <variant>

namespace Platform {

// The few things that the app remembers from one start to the next, each under a name: the volume, a purchase under
// way, the last login.
//
// They are changed in memory and written by Save(): at once when it matters, and whenever the player turns away from
// the app. Secrets among them lie in a file of their own that only this user of the device may read.
class Settings {
 public:
  using Value = std::variant<int, float, std::string>;

  static bool Has(const std::string& name);
  // What is stored under that name, or the other value when there is nothing of that kind.
  static int GetInt(const std::string& name, int otherwise = 0);
  static float GetFloat(const std::string& name, float otherwise = 0);
  static std::string GetText(const std::string& name, const std::string& otherwise = {});
  static void Set(const std::string& name, Value value);
  static void Delete(const std::string& name);

  // Reads what the last run has left. The app does this first of all.
  static void Load();
  // Writes what has changed. When there is no room for it, the files stay as they were and the next call tries again.
  static void Save();
};

}  // namespace Platform
