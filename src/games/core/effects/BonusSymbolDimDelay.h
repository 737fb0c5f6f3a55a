#pragma once

#include "games/core/data/reels/ISymbolWindowForwarder.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Before a bonus begins, lays something dark over every place of the reels that does not show what leads there, until
// it is cleaned up.
class BonusSymbolDimDelay : public Step, public virtual ICleanup {
 public:
  struct SymbolDimObjectContainer {
    std::vector<Ref<SceneObject>> dimPosition;  // by row
    void Describe(Fields& fields) { fields(NAMED(dimPosition)); }
  };

  void Describe(Fields& fields) override;
  void Cleanup() override;

  Ref<ISymbolWindowForwarder> symbolWindowForwarder;
  std::vector<SymbolDimObjectContainer> symbolDimObjectContainer;  // by reel
  std::vector<Ref<SceneObject>> reelDividerDimObjects;
  std::string symbolToHighlight;

 protected:
  void OnCreated() override;
  void Perform() override;
  virtual void ActivateDimmerObjects();
  virtual bool StaysBright(const std::string& symbolName) const { return symbolName == symbolToHighlight; }

  SymbolNames symbolWindow;

 private:
  void SymbolWindowChanged(const SymbolNames& window, bool) { symbolWindow = window; }
};

}  // namespace Games::Shared
