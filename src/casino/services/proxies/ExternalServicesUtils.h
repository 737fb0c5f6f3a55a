#pragma once

#include <map>
#include <string>

namespace Vorq::Casino {

class ExternalServicesUtils {
 public:
  static std::string DictionaryToJSON(const std::map<std::string, std::string>& dictionary);
  // As a text may stand in a link.
  static std::string EscapeForLink(const std::string& text);
};

}  // namespace Vorq::Casino
