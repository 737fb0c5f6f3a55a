#pragma once

#include <cstdint>
#include <numeric>
#include <random>
#include <utility>
#include <vector>

namespace Engine {

// Random numbers. The program shares one generator; a generator of one's own repeats its numbers for a seed:
//
//   const int idle = Random::Shared().Range(0, 3);
//   Random(reelStopsHash).Shuffle(symbols);
class Random {
 public:
  explicit Random(std::uint64_t seed) : engine(seed) {}
  static Random& Shared() {
    static Random shared(std::random_device{}());
    return shared;
  }

  // From min to below max; min when there is nothing between them.
  int Range(int min, int max) {
    return max <= min ? min : min + static_cast<int>(Next() % (static_cast<std::uint64_t>(max) - min));
  }
  // From min to max.
  float Range(float min, float max) { return min + (max - min) * Value(); }
  // From 0 to 1.
  float Value() { return static_cast<float>(Next() >> 40) / static_cast<float>((1 << 24) - 1); }

  // An index, the likelier the greater its weight. The count of weights when all are 0.
  size_t Weighted(const std::vector<int>& weights) {
    int left = Range(0, std::accumulate(weights.begin(), weights.end(), 0));
    size_t index = 0;
    while (index < weights.size() && (left -= weights[index]) >= 0) ++index;
    return index;
  }

  template <class T>
  void Shuffle(std::vector<T>& list) {
    for (size_t i = list.size(); i > 1; --i) std::swap(list[i - 1], list[Next() % i]);
  }

 private:
  std::uint64_t Next() { return engine(); }

  std::mt19937_64 engine;
};

}  // namespace Engine
