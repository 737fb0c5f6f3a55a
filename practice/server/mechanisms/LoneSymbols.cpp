#include "practice/server/Mechanism.h"

namespace Practice {

// Symbols of which a single one is enough: wherever it lands, it leads somewhere.
class LoneSymbols : public Mechanism {
 public:
  void Judge(const Machine& machine, const Json&, const std::vector<int>&, const Bet&, const Machine::Window& window,
             std::vector<Win>& wins) const override {
    for (const std::string& symbol : machine["leadAlone"].ListOf<std::string>()) {
      Win win{Win::Trigger, 0, symbol};
      for (int reel = 0; reel < static_cast<int>(window.size()); ++reel) {
        for (int row = 0; row < static_cast<int>(window[reel].size()); ++row) {
          if (window[reel][row] == symbol) win.places.push_back({reel, row});
        }
      }
      if (!win.places.empty()) wins.push_back(std::move(win));
    }
  }
};

static const NewMechanism<LoneSymbols> loneSymbols("loneSymbols", {"leadAlone"});

}  // namespace Practice
