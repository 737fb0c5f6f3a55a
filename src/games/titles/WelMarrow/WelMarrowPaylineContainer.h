#pragma once

#include "games/core/wins/legacy/LegacyPaylineContainer.h"

namespace Games::WelMarrow {

using namespace Shared;

// Lines with a torch at either end, which burns while the line is shown.
class WelMarrowPaylineContainer : public LegacyPaylineContainer {
 public:
  void Describe(Fields& fields) override;

  bool ShowPayline(int paylineNumber, const std::vector<SymbolLocation>& winIndexes) override;
  bool HidePayline(int paylineNumber) override;
  bool HideAllPaylines(bool hideAllWinBoxes) override;

  std::vector<Ref<SceneObject>> winIndicatorsLeft, winIndicatorsRight;  // by the numbers of the lines

 private:
  // No other one burns.
  void Light(int paylineNumber);
};

}  // namespace Games::WelMarrow
