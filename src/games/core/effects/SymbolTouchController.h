#pragma once

#include "games/core/conditions/ConditionObject.h"
#include "games/core/dash/Button.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/reels/ReelContainerBase.h"
#include "games/core/steps/ICleanup.h"

namespace Games::Shared {

// What happens when the player touches a symbol.
class SymbolTouchEffectBase : public Component, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(applicableSymbols)); }

  bool Validate(const Symbol& symbol) const;
  // Says how many seconds it takes.
  virtual float Perform(Symbol& symbol) = 0;

  std::vector<std::string> applicableSymbols;
};

// The symbol makes a sound.
class SymbolTouchAudio : public SymbolTouchEffectBase {
 public:
  void Describe(Fields& fields) override;
  float Perform(Symbol& symbol) override;
  void Cleanup() override { audio->StopAll(true); }

  Ref<AudioHolder> audio;
};

// Lets the player touch the symbols between two spins, while nothing else goes on. One effect plays at a time.
class SymbolTouchController : public Component, public virtual ICleanup {
 public:
  struct ReelInput {
    std::vector<Ref<Button>> symbolButtons;  // one for each row, from the top
    void Describe(Fields& fields) { fields(NAMED(symbolButtons)); }
  };

  void Describe(Fields& fields) override;

  bool CanIdle() const;
  void PerformSymbolTouchEffect(const Ref<Symbol>& symbol);
  void EnableTouchInput(bool enable) const;
  void EnterIdle();
  void ExitIdle();
  void Cleanup() override;

  float pauseBetweenInput = -1;
  Ref<ReelContainerBase> reelContainer;
  ConditionObject idleCondition;
  std::vector<ReelInput> buttons;  // one for each reel
  std::vector<Ref<SymbolTouchEffectBase>> touchEffects;

 protected:
  void OnStarted() override;

 private:
  // Looks anew whether the game is idle whenever that is raised, which may also change what stands in its way.
  template <class... Args>
  void Watch(Event<Args...>& event, bool* obstacle = nullptr, bool value = false);
  void OnButtonPressed(int reelIndex, int symbolIndex);
  void CheckIdleChange();
  Routine PlayEffect(Ref<SymbolTouchEffectBase> effect, Ref<Symbol> symbol);

  Ref<SymbolTouchEffectBase> activeEffect;
  bool reelsSpinning = false;
  bool transitioning = false;
  bool rollingUp = false;
  bool isIdle = false;
};

}  // namespace Games::Shared
