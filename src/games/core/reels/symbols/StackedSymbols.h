#pragma once

#include "SymbolSpawnEventArgs.h"
#include "games/core/data/reels/ReelStripsDataForwarder.h"

namespace Games::Shared {

class Reel;

// How many symbols of the same name stand above and below a symbol without a gap.
struct SymbolRun {
  int above = 0;
  int below = 0;
  int Length() const { return above + 1 + below; }
};

// Looks no further than so many symbols up and down. A strip goes on at its other end; a window has to be given limits.
SymbolRun FindRun(const std::vector<std::string>& column, int index, int mostAbove, int mostBelow);

// One tall picture in the place of several equal symbols below each other.
class StackedSymbol : public Symbol {
 public:
  void Describe(Fields& fields) override;

  int stackCount = 0;  // so many of them
  Ref<SpriteRenderer> stackedWinBox;
  glm::vec3 localPositionOffset{0};  // as seen from the lowest of them
};

// The tall picture that shows this symbol. Empty for one that shows itself.
Ref<StackedSymbol> StackOver(const Symbol& symbol);
// Whatever is seen of the symbol.
SceneObject& LookOf(const Symbol& symbol);

// Draws equal symbols below each other as one tall picture, also while the reels turn: the longer the run, the longer
// the giraffe. A run that is cut off by the window is as long as what is seen of it.
class StackedSymbolController : public Component {
 public:
  void Describe(Fields& fields) override;

  Ref<ReelStripsDataForwarder> reelStripForwarder;
  std::vector<Ref<Reel>> reels;
  std::vector<Ref<StackedSymbol>> stackedSymbolList;  // one for each symbol and length; other runs stay as they are

 protected:
  void OnCreated() override;

 private:
  void SymbolSpawned(const SymbolSpawnEventArgs& args);
  void SymbolRemoved(const SymbolSpawnEventArgs& args);
  void CutOff(const Symbol& arrived);
  void Release(Symbol& lowest);
  SymbolRun RunOf(const SymbolSpawnEventArgs& args) const;
  StackedSymbol& Take(const StackedSymbol& original);

  std::vector<Ref<StackedSymbol>> stackedSymbolPool;  // that are ready for the next run
};

}  // namespace Games::Shared
