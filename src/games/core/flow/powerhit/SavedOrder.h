#pragma once

#include <array>
#include <limits>

#include "engine/Engine.h"

namespace Games::Shared {

// Draws the same numbers for the same seed on every device and in every version of the app. The server keeps seeds for
// players who have left a bonus in the middle, and so this must never change: it is Knuth's subtractive method.
class SavedOrder {
 public:
  explicit SavedOrder(int seed) {
    const int start = seed == std::numeric_limits<int>::min() ? highest : std::abs(seed);
    int last = Subtract(161803398, start), next = 1;
    numbers[55] = last;
    for (int i = 1; i < 55; ++i) {
      const int place = 21 * i % 55;
      numbers[place] = next;
      next = Lift(Subtract(last, next));
      last = numbers[place];
    }
    for (int round = 0; round < 4; ++round) {
      for (int i = 1; i <= 55; ++i) numbers[i] = Lift(Subtract(numbers[i], numbers[1 + (i + 30) % 55]));
    }
  }

  // From 0 to below 2^31 - 1.
  int Next() {
    place = place % 55 + 1;
    int number = Subtract(numbers[place], numbers[(place + 20) % 55 + 1]);
    if (number == highest) --number;
    return numbers[place] = Lift(number);
  }
  // From 0 to below the limit.
  int Next(int limit) { return static_cast<int>(Next() * (1.0 / highest) * limit); }
  // From min to below max.
  int Next(int min, int max) { return min + Next(std::max(max - min, 0)); }

  template <class T>
  void Shuffle(std::vector<T>& list) {
    for (size_t left = list.size(); left > 1; --left) {
      std::swap(list[static_cast<size_t>(Next(static_cast<int>(left)))], list[left - 1]);
    }
  }

 private:
  static constexpr int highest = std::numeric_limits<int>::max();

  // What is too great for a number begins again from below.
  static int Subtract(int a, int b) { return static_cast<int>(static_cast<unsigned>(a) - static_cast<unsigned>(b)); }
  static int Lift(int number) { return number < 0 ? number + highest : number; }

  std::array<int, 56> numbers{};  // the first one is never used
  int place = 0;
};

}  // namespace Games::Shared
