#pragma once

#include "games/core/reels/symbols/Symbol.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// A symbol of a reel that is higher or lower with each spin. It knows how many rows it has to share the reel with.
class MassiveWaysSymbol : public Symbol {
 public:
  void Describe(Fields& fields) override;

  using Symbol::OnSpawn;
  // It arrives on a reel with so many rows.
  virtual void OnSpawn(int reelHeight);
  // It stays, and the reel has another height.
  void SetReelHeight(int reelHeight);
  int ReelHeight() const { return height; }

  std::vector<DelayObject> onSpawnDelays;  // for a reel with one row, with two, and so on

 private:
  int height = 0;
};

// Gives the parts of such a symbol the size that suits its reel: the ground fills the cell, and what stands on it keeps
// its proportions.
class MassiveWaysSymbolSize : public Step {
 public:
  struct Part {
    Ref<SceneObject> object;
    std::vector<glm::vec3> scales;  // for one row, for two, and so on; the last one stands for all beyond
    void Describe(Fields& fields) { fields(NAMED(object, scales)); }
  };

  void Describe(Fields& fields) override { fields(NAMED(symbol, parts)); }

  Ref<MassiveWaysSymbol> symbol;
  std::vector<Part> parts;

 protected:
  void Perform() override;
};

}  // namespace Games::Shared
