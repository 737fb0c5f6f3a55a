#pragma once

#include "StackSymbols.h"
#include "games/core/wins/WinBoxContainer.h"

namespace Games::Shared {

// A stack that wins has one frame around all of it.
class StackWinBoxes : public WinBoxContainer {
 public:
  void Describe(Fields& fields) override;

  void DisplayWinBox(const SymbolLocation& location, WinType winType, int winIndex) override;
  void HideWinBox(const SymbolLocation& location) override;

  Ref<IReelContainer> reelContainer;
  float rowHeight = 150;  // as the frames see it

 protected:
  void OnCreated() override;

 private:
  struct Foot {
    SymbolLocation location;
    int height = 1;
  };
  Foot FootOf(const SymbolLocation& location) const;

  std::vector<glm::vec2> shape;  // around one symbol
};

}  // namespace Games::Shared
