#pragma once

#include <type_traits>

#include "INetworkData.h"

namespace Integration {

// Takes a value over when the message has it, and leaves the field alone when it has not.
//
//   TakeValue(player["coins"], coinBalance);
template <class T>
bool TakeValue(const INetworkData& value, T& field) {
  if (!value) return false;
  if constexpr (std::is_same_v<T, bool>) {
    field = value.GetBoolData();
  } else if constexpr (std::is_same_v<T, std::int32_t>) {
    field = value.GetIntData();
  } else if constexpr (std::is_same_v<T, std::int64_t>) {
    field = value.GetLongData();
  } else if constexpr (std::is_same_v<T, float>) {
    field = value.GetFloatData();
  } else if constexpr (std::is_same_v<T, double>) {
    field = value.GetDoubleData();
  } else {
    field = value.GetStringData();
  }
  return true;
}

// The value, or another one when the message has none.
template <class T>
T ValueOr(const INetworkData& value, T otherwise) {
  TakeValue(value, otherwise);
  return otherwise;
}
inline std::string TextOf(const INetworkData& value) { return ValueOr(value, std::string()); }

// The members of an object or the elements of an array; none when there is no such thing.
inline std::vector<INetworkData> ChildrenOf(const INetworkData& value) {
  return value ? value.ChildData() : std::vector<INetworkData>();
}

}  // namespace Integration
