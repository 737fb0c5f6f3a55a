#pragma once

#include "DataForwarderUtility.h"

namespace Games::Shared::DataForwarderUtility {

// The whole number at the path where any kind of number counts: 2, 2.0 or "2".
inline std::int64_t AnyLongAt(const INetworkData& data, std::string_view path, std::int64_t otherwise = 0) {
  const INetworkData number = Find(data, path);
  try {
    return number ? number.GetLongData() : otherwise;
  } catch (const Integration::NetworkDataError&) {
    return otherwise;
  }
}

}  // namespace Games::Shared::DataForwarderUtility
