#pragma once

#include "engine/math/Random.h"

namespace Vorq::Casino {

// Things that take turns in an order that is drawn anew each round: what a pet does when nobody asks anything of it,
// the toys that it offers.
struct AnimationPool {
  std::vector<std::string> ids;
  int index = 0;  // of the one whose turn it is

  bool Has(const std::string& id) const { return std::find(ids.begin(), ids.end(), id) != ids.end(); }

  // Empty when the pool is. A new round does not begin with that one, unless it is all there is.
  std::string Next(const std::string& notFirst = {}) {
    if (ids.empty()) return {};
    if (++index >= static_cast<int>(ids.size())) {
      index = 0;
      Random::Shared().Shuffle(ids);
      if (!notFirst.empty() && ids.front() == notFirst) std::swap(ids.front(), ids[ids.size() / 2]);
    }
    return ids[static_cast<size_t>(index)];
  }
  // Nothing comes twice in a row.
  std::string NextOther() { return Next(ids.empty() ? std::string() : ids[static_cast<size_t>(index)]); }

  // Those that it does not have yet, nor the other pool.
  void Add(const std::vector<std::string>& newIds, const AnimationPool* other = nullptr) {
    const size_t before = ids.size();
    for (const std::string& id : newIds) {
      if (!Has(id) && !(other && other->Has(id))) ids.push_back(id);
    }
    if (ids.size() != before) Random::Shared().Shuffle(ids);
  }
};

}  // namespace Vorq::Casino
