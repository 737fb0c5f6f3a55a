#pragma once

#include "base/INetworkData.h"

// Finding one's way in a reply that may lack anything.
namespace Games::Shared::DataForwarderUtility {

using Integration::DataType;
using Integration::INetworkData;

// The value at a path like "SpinResult\\Winnings\\Total", or nothing when a key is missing on the way. An empty path
// means the given value itself.
INetworkData Find(INetworkData data, std::string_view path);

inline bool Is(const INetworkData& data, DataType type) { return data && data.DataType() == type; }

// The value at the path, or nothing when it is of another type.
inline INetworkData Find(const INetworkData& data, std::string_view path, DataType type) {
  const INetworkData found = Find(data, path);
  return Is(found, type) ? found : INetworkData();
}

// The part of a path at which it leads nowhere.
std::string FailedPath(const INetworkData& data, std::string_view path);

// The text at the path, empty when there is none.
inline std::string TextAt(const INetworkData& data, std::string_view path) {
  const INetworkData text = Find(data, path, DataType::String);
  return text ? text.GetStringData() : "";
}

// The whole number at the path.
inline std::int64_t LongAt(const INetworkData& data, std::string_view path, std::int64_t otherwise = 0) {
  const INetworkData number = Find(data, path, DataType::Int);
  return number ? number.GetLongData() : otherwise;
}

}  // namespace Games::Shared::DataForwarderUtility
