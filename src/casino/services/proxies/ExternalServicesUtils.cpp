#include "ExternalServicesUtils.h"

#include <fmt/format.h>

#include "base/NetworkUtils.h"

namespace Vorq::Casino {

using namespace Integration;

std::string ExternalServicesUtils::DictionaryToJSON(const std::map<std::string, std::string>& dictionary) {
  std::vector<INetworkData> members;
  for (const auto& [name, value] : dictionary) members.push_back(StringData(name, value));
  return NetworkUtils::TransformRequestData(ObjectData("", std::move(members)));
}

std::string ExternalServicesUtils::EscapeForLink(const std::string& text) {
  std::string escaped;
  for (const char each : text) {
    const bool isPlain = (each >= 'a' && each <= 'z') || (each >= 'A' && each <= 'Z') || (each >= '0' && each <= '9') ||
                         std::string_view("-_.~").find(each) != std::string_view::npos;
    escaped += isPlain ? std::string(1, each) : fmt::format("%{:02X}", static_cast<unsigned char>(each));
  }
  return escaped;
}

}  // namespace Vorq::Casino
