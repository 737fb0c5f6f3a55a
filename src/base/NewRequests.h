#pragma once

#include <set>
#include <string>

namespace Integration {

// The requests that were sent since the server last told what the player has. What answers them is newer than that,
// whatever the server's clock says.
class NewRequests {
 public:
  static void Add(const std::string& id) { ids.insert(id); }
  static bool Contain(const std::string& id) { return ids.contains(id); }
  static void Clear() { ids.clear(); }

 private:
  static inline std::set<std::string> ids;
};

}  // namespace Integration
