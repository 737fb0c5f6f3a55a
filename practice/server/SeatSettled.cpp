#include "Seat.h"
#include "Turn.h"

namespace Practice {

// Plays at once all that the spin has brought. Its reply tells how that ends, and leads there all the same: the player
// has yet to see it.
void Seat::Settle(Engine::Random& random, Result& result) {
  Json spin = kept["lastSpin"];
  while (IsInFeature()) {
    const Result next = Spin(random);
    result.win += next.win;
    result.jackpotHits.Lay(next.jackpotHits);
  }
  spin["SpinResult"].Lay(kept["lastSpin"]["SpinResult"]);
  spin["SpinResult"]["Winnings"]["Total"] = result.win;
  kept["lastSpin"] = spin;
}

// The player has seen all of it, and no further spin has led home from there.
void Seat::ComeHome() {
  if (!kept["lastSpin"] || IsInFeature()) return;
  kept["lastSpin"]["NextLocation"] = {
      {"Game", Turn::base}, {"Scene", machine.SceneOf(Turn::base)}, {"UseSameBet", false}};
}

}  // namespace Practice
