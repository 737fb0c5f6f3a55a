#include "DataForwarderUtility.h"

namespace Games::Shared::DataForwarderUtility {

INetworkData Find(INetworkData data, std::string_view path) {
  while (data && !path.empty()) {
    if (data.DataType() != DataType::Object) return {};
    const size_t end = std::min(path.find('\\'), path.size());
    data = data[path.substr(0, end)];
    path.remove_prefix(std::min(end + 1, path.size()));
  }
  return data;
}

std::string FailedPath(const INetworkData& data, std::string_view path) {
  size_t end = path.find('\\');
  while (end != path.npos && Find(data, path.substr(0, end))) end = path.find('\\', end + 1);
  return std::string(path.substr(0, end));
}

}  // namespace Games::Shared::DataForwarderUtility
