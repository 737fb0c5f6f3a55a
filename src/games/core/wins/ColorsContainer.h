#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// Colours for wins, by their number. The last one stands for all beyond.
class ColorsContainer : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(listOfColors)); }
  // White when there is none.
  Color GetColorForIndex(int index) const;

  // Switches a line or frame on in that colour.
  static void Light(LineRenderer& line, Color color) {
    line.startColor = line.endColor = color;
    line.Owner().SetActive(true);
  }

  std::vector<Color> listOfColors = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}, {1, 1, 0}, {0.97f, 0.58f, 0.11f}};
};

}  // namespace Games::Shared
