#pragma once

#include "ISymbolAnimationPlayer.h"

namespace Games::Shared {

// For animations that take a known time.
class SymbolAnimationPlayerBase : public Component,
                                  public virtual ISymbolAnimationPlayer,
                                  public virtual IBasicSymbolAnimationPlayer {
 public:
  // While somebody waits for the symbol already, it starts anew, and all are told when the first one's time is over.
  void PerformAnimation(Symbol& symbol, const SymbolAnimationCallback& complete) override;
  void PerformAnimation(Symbol& symbol) override = 0;
  void StopAnimation(Symbol& symbol) override;

 protected:
  // How many seconds the symbol moves. Nothing when it does so until it is stopped.
  virtual std::optional<float> DurationOn(Symbol& symbol) const = 0;

 private:
  struct Wait {
    Ref<Symbol> symbol;
    SymbolAnimationCallback complete;
    RoutineHandle routine;
  };
  Routine WaitForEnd(Ref<Symbol> symbol, float seconds);

  std::vector<Wait> activeWaits;
};

}  // namespace Games::Shared
