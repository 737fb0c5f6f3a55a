/*
 * Decides who or what animates a symbol, and when its callback is told. Two of the classes forward
 * to another player, chosen by a condition or by the symbol's multiplier; the others run a step
 * found on the symbol, wait for a time, or switch the symbol's object on or off. Where nothing can
 * be played or waited for, the callback is called at once, so a caller that counts reports is not
 * left hanging. Those that must find a running animation again keep a list by symbol or step.
 */
#include "SymbolPlayers.h"

#include "games/core/reels/symbols/DynamicMultiplierSymbol.h"

namespace Games::Shared {

static const Registered<ConditionalSymbolAnimationPlayer> registeredConditionalSymbolAnimationPlayer;
static const Registered<MultiplierSymbolAnimationPlayer> registeredMultiplierSymbolAnimationPlayer;
static const Registered<SymbolDelayPlayer> registeredSymbolDelayPlayer;
static const Registered<SymbolTimedDelay> registeredSymbolTimedDelay;
static const Registered<SymbolActivationPlayer> registeredSymbolActivationPlayer;

// On a condition

void ConditionalSymbolAnimationPlayer::Describe(Fields& fields) {
  fields(NAMED(playCondition));
  fields("symbolAnimationPlayerObject", symbolAnimationPlayer);
}

bool ConditionalSymbolAnimationPlayer::Passes(Symbol& symbol) const {
  // The condition judges the symbol set last, so it has to be set right before each question.
  playCondition.SetParameter(Ref<Symbol>(&symbol));
  return symbolAnimationPlayer && playCondition.Passes();
}

void ConditionalSymbolAnimationPlayer::PerformAnimation(Symbol& symbol, const SymbolAnimationCallback& complete) {
  if (!Passes(symbol)) return complete(*this, symbol);
  // The callback is wrapped so that the caller is told of this player and not of the one behind
  // it. A caller that stops the reporting player thus comes back through here.
  symbolAnimationPlayer->PerformAnimation(
      symbol, {this, [this, complete](ISymbolAnimationPlayer&, Symbol& animated) { complete(*this, animated); }});
}

void ConditionalSymbolAnimationPlayer::StopAnimation(Symbol& symbol) {
  if (Passes(symbol)) symbolAnimationPlayer->StopAnimation(symbol);
}

// By the multiplier

void MultiplierSymbolAnimationPlayer::Describe(Fields& fields) {
  fields(NAMED(multiplierAnimationMappings));
  fields("_defaultPlayer", defaultPlayer);
}

Ref<ISymbolAnimationPlayer> MultiplierSymbolAnimationPlayer::PlayerFor(const Symbol& symbol) const {
  const auto* const worn = dynamic_cast<const DynamicMultiplierSymbol*>(&symbol);
  for (const MultiplierAnimationMapping& each : multiplierAnimationMappings) {
    // The first mapping that fits and has a player wins. With mappings for 2 and 5, a symbol that
    // wears 3 gets the default player, as does one that is no DynamicMultiplierSymbol.
    if (worn && each.multiplier == worn->CurrentMultiplier && each.symbolAnimationPlayer) {
      return each.symbolAnimationPlayer;
    }
  }
  return defaultPlayer;
}

void MultiplierSymbolAnimationPlayer::PerformAnimation(Symbol& symbol, const SymbolAnimationCallback& complete) {
  const Ref<ISymbolAnimationPlayer> player = PlayerFor(symbol);
  // Drops the symbol's former entry, so that StopAnimation finds the latest choice, and also
  // entries whose symbol is gone.
  std::erase_if(multiplierAnimationPlayers,
                [&](const auto& each) { return !each.first || each.first.Get() == &symbol; });
  multiplierAnimationPlayers.emplace_back(&symbol, player);
  if (!player) return complete(*this, symbol);
  player->PerformAnimation(symbol, complete);
}

void MultiplierSymbolAnimationPlayer::StopAnimation(Symbol& symbol) {
  const auto chosen = std::find_if(multiplierAnimationPlayers.begin(), multiplierAnimationPlayers.end(),
                                   [&](const auto& each) { return each.first.Get() == &symbol; });
  // A symbol that was never played here has no entry and goes to the default player.
  const auto player = chosen == multiplierAnimationPlayers.end() ? defaultPlayer : chosen->second;
  if (player) player->StopAnimation(symbol);
}

// By a step of the symbol

DelayObject SymbolDelayPlayer::Find(const Symbol& symbol, const std::string& sequence) {
  const DelayAccessor* const accessor = symbol.Owner().GetBelow<DelayAccessor>();
  if (!accessor) return {};
  const auto& steps = accessor->DelayMappings();
  const auto found = steps.find(sequence);
  return found == steps.end() ? DelayObject() : found->second;
}

void SymbolDelayPlayer::PerformAnimation(Symbol& symbol, const SymbolAnimationCallback& complete) {
  const DelayObject step = Find(symbol, playSequence);
  if (!step) return complete(*this, symbol);
  StopRunning(*step);
  // Entered before the step starts, because a step that finishes at once calls PlayFinished, which
  // looks for this entry.
  callbackMappings.push_back({step, &symbol, complete});
  step->PerformDelayAction(fireCallbackOnPlayFinished ? DelayCallback(this, &SymbolDelayPlayer::PlayFinished)
                                                      : DelayCallback());
}

void SymbolDelayPlayer::PlayFinished(IDelayElement& delayElement) {
  const auto running = std::find_if(callbackMappings.begin(), callbackMappings.end(),
                                    [&](const PlayItems& each) { return each.step.Get() == &delayElement; });
  if (running == callbackMappings.end()) return;
  // Copied before the erase, which invalidates the iterator. The callback runs last, as it may
  // start the same step again and change the list.
  const PlayItems finished = *running;
  callbackMappings.erase(running);
  if (finished.symbol) finished.playCallback(*this, *finished.symbol);
}

void SymbolDelayPlayer::StopAnimation(Symbol& symbol) {
  if (const DelayObject step = Find(symbol, playSequence)) StopRunning(*step);
  Find(symbol, resetSequence)->PerformDelayAction({});
}

void SymbolDelayPlayer::StopRunning(IDelayElement& step) {
  const auto isThis = [&](const PlayItems& each) { return each.step.Get() == &step; };
  // Interrupts the step only if this player has started it and it is still listed. The entry goes
  // first and the step is told not to report, so the old callback is never called.
  if (std::erase_if(callbackMappings, isThis) > 0) step.InterruptReset(false);
}

// By the clock

void SymbolTimedDelay::PerformAnimation(Symbol& symbol, const SymbolAnimationCallback& complete) {
  // A symbol has one wait at a time: playing it again starts the full waitTime anew, and the
  // former callback is dropped.
  StopAnimation(symbol);
  if (waitTime <= 0 || !Owner().ActiveInScene()) return complete(*this, symbol);
  activeWaits.emplace_back(&symbol, StartRoutine(Wait(&symbol, complete)));
}

Routine SymbolTimedDelay::Wait(Ref<Symbol> symbol, SymbolAnimationCallback complete) {
  co_await Seconds(waitTime);
  if (symbol) complete(*this, *symbol);
}

void SymbolTimedDelay::StopAnimation(Symbol& symbol) {
  std::erase_if(activeWaits, [&](auto& each) {
    if (each.first.Get() == &symbol) each.second.Stop();
    // Also clears out waits of other symbols that have ended by themselves, so the list does not
    // grow with each play.
    return !each.second;
  });
}

}  // namespace Games::Shared
