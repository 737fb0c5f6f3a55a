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

}  // namespace Games::Shared::DataForwarderUtility
