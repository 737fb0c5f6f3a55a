#include "practice/server/Mechanism.h"

namespace Practice {

// Games that draw equal symbols below each other as one tall picture may want one of a certain height.
class TallRuns : public Mechanism {
 public:
  double MissedBy(const Machine&, const Json& wish, const Json&, const std::vector<int>&, const Machine::Window& window,
                  const std::vector<Win>&) const override {
    return wish["tallest"] ? 5.0 * std::abs(wish["tallest"].Int() - Tallest(window)) : 0;
  }

 private:
  static int Tallest(const Machine::Window& window) {
    int tallest = 0;
    for (const auto& reel : window) {
      int run = 0;
      for (size_t row = 0; row < reel.size(); ++row) {
        run = row > 0 && reel[row] == reel[row - 1] ? run + 1 : 1;
        tallest = std::max(tallest, run);
      }
    }
    return tallest;
  }
};

static const NewMechanism<TallRuns> tallRuns("tallRuns", {"tallest"});

}  // namespace Practice
