#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// Something that has come up with a thing that the player has picked: a fish on a float, a boot in a net, coins out of
// a bucket. What a game has to say of it besides stands in a record that begins with this one.
struct Catch {
  int holder = -1;          // the thing, by its pick index
  std::int64_t amount = 0;  // in coins
  std::int64_t total = 0;   // of all that its holder has brought by then
  int count = 0;            // likewise; 1 is its first
};

// All that has come up, in the order in which the player sees it. Each holder's totals follow that order.
template <std::derived_from<Catch> T = Catch>
class Catches {
 public:
  Catches() = default;
  explicit Catches(std::vector<T> inOrder) : all(std::move(inOrder)) {
    std::map<int, Catch> sums;
    for (T& each : all) {
      Catch& sum = sums[each.holder];
      each.total = sum.total += each.amount;
      each.count = ++sum.count;
    }
  }

  int Count() const { return static_cast<int>(all.size()); }
  const T& operator[](int index) const { return all.at(index); }

  // Of the first so many.
  std::int64_t Total(int shown) const {
    std::int64_t total = 0;
    for (int i = 0; i < std::min(shown, Count()); ++i) total += all[i].amount;
    return total;
  }
  // The last one of each holder among the first so many, by pick index. It knows what the holder has brought.
  std::map<int, T> Latest(int shown) const {
    std::map<int, T> latest;
    for (int i = 0; i < std::min(shown, Count()); ++i) latest[all[i].holder] = all[i];
    return latest;
  }

 private:
  std::vector<T> all;
};

}  // namespace Games::Shared
