#pragma once

#include <optional>

namespace Games::Shared {

// Which row gets what the server has put on a reel without saying where: the first one that suits the best of the
// priorities. Those may be names, or lists of names that are equally good; what suits, and which cells are taken, the
// caller says:
//
//   const auto row = BestRow(symbolPriorities, column.size(), [&](const std::string& name, int row) {
//     return column[row] == name && !IsTaken(reel, row);
//   });
template <class Priorities, class Suits>
std::optional<int> BestRow(const Priorities& priorities, size_t rows, Suits suits) {
  for (const auto& priority : priorities) {
    for (int row = 0; row < static_cast<int>(rows); ++row) {
      if (suits(priority, row)) return row;
    }
  }
  return {};
}

}  // namespace Games::Shared
