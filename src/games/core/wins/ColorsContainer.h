#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// Colours for wins, by their number. The last one stands for all beyond.
class ColorsContainer : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(listOfColors)); }
  // White when there is none.
  Color GetColorForIndex(int index) const;

  std::vector<Color> listOfColors = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}, {1, 1, 0}, {0.97f, 0.58f, 0.11f}};
};

}  // namespace Games::Shared
