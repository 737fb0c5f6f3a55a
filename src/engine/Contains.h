#pragma once

#include <algorithm>

namespace Engine {

// Whether that value is in a list.
template <class List, class Value>
bool Contains(const List& list, const Value& value) {
  return std::ranges::find(list, value) != std::ranges::end(list);
}

}  // namespace Engine
