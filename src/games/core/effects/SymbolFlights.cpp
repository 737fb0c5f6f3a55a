/*
 * Sends one object from symbol to symbol's destination, again and again, and finishes the step
 * when the last arrival is done. Perform starts a routine that collects the symbols once, then for
 * each sets off, waits for the flight, and waits for the arrival to call back. Rest can break this
 * off at either wait.
 */
#include "SymbolFlights.h"

#include "games/core/reels/symbols/Symbol.h"

namespace Games::Shared {

static const Registered<SymbolFlights> registeredSymbolFlights;

void SymbolFlights::Describe(Fields& fields) {
  fields(NAMED(reelContainer, symbolName, oneOfEachReel, flight, destination, arrivalFlow));
}

void SymbolFlights::OnStarted() {
  const Ref<SceneObject> flyer = flight ? flight->ObjectToAnimate() : nullptr;
  if (!flyer) return;
  const auto sprite = flyer->Get<SpriteRenderer>();
  // An object without a renderer counts as having its own look, so SetOff doesn't try to dress it.
  hasOwnSprite = !sprite || sprite->sprite;
  depth = flyer->WorldPosition().z;
  flyer->SetActive(false);
}

std::vector<Ref<Symbol>> SymbolFlights::Symbols() const {
  std::vector<Ref<Symbol>> symbols;
  for (const auto& reel :
       reelContainer ? reelContainer->DisplayingSymbols() : std::vector<std::vector<Ref<Symbol>>>()) {
    for (const auto& symbol : reel) {
      if (!symbol || symbol->symbolName != symbolName) continue;
      // SetOff also relies on this, as it reads the symbol's renderer unchecked.
      if (!hasOwnSprite && !symbol->Get<SpriteRenderer>()) continue;  // nothing to be seen of it on its way
      symbols.push_back(symbol);
      if (oneOfEachReel) break;
    }
  }
  return symbols;
}

void SymbolFlights::Perform() { StartRoutine(FlyAll()); }

Routine SymbolFlights::FlyAll() {
  const std::vector<Ref<Symbol>> symbols = Symbols();
  for (size_t i = 0; i < symbols.size(); ++i) {
    // Without a flight or destination the arrivals still happen: three symbols give three
    // arrivals.
    if (flight && destination && symbols[i]) {
      SetOff(*symbols[i]);
      co_await Until([this] { return !flight->IsAnimating(); });
      flight->ObjectToAnimate()->SetActive(false);
    }
    // Set before the call, since the arrival may call back at once. Set afterwards, it would stay
    // true and the wait wouldn't end.
    isBusy = true;
    Arrive({this, [this](IDelayElement&) { isBusy = false; }});
    co_await Until([this] { return !isBusy; });
  }
  Finish();
}

void SymbolFlights::SetOff(const Symbol& symbol) const {
  SceneObject& flyer = *flight->ObjectToAnimate();
  if (!hasOwnSprite) {
    flyer.Get<SpriteRenderer>()->sprite = symbol.Get<SpriteRenderer>()->sprite;
    flyer.Get<SpriteRenderer>()->color = symbol.Get<SpriteRenderer>()->color;
  }
  flyer.SetActive(true);
  // With depth -1, a symbol at (2, 3, 5) is left from (2, 3, -1).
  const auto at = [this](glm::vec3 place) { return glm::vec3(place.x, place.y, depth); };
  flight->Initialize(at(symbol.Owner().WorldPosition()), at(destination->WorldPosition()));
  flight->Play();
}

void SymbolFlights::Rest() {
  StopRoutines();
  if (flight && flight->ObjectToAnimate() && flight->ObjectToAnimate()->Active()) {
    flight->Stop();
    flight->ObjectToAnimate()->SetActive(false);
  }
  // Only an arrival under way is interrupted, and the flag is cleared for the next run.
  if (std::exchange(isBusy, false)) InterruptArrival();
}

}  // namespace Games::Shared
