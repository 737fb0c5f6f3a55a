#include "MouseAmongTraps.h"

#include "engine/text/Format.h"
#include "games/core/reels/symbols/Symbol.h"

namespace Games::NkrLuneMFG_5R {

static const Registered<MouseAmongTraps> registeredMouseAmongTraps;

void MouseAmongTraps::Describe(Fields& fields) {
  fields(NAMED(reelContainer, trap, cheeseTaken, trapSnaps, home, leaves, hops, returns, hopHeight, prices,
               secondsPerPiece, setsOff, takes, snaps, hasAll));
}

void MouseAmongTraps::ForwardData(const INetworkData& spinResult) {
  const INetworkData told = spinResult["Cheese"];
  pieces = told ? told.GetLongArrayData() : std::vector<std::int64_t>();
}

std::vector<Ref<Symbol>> MouseAmongTraps::Traps() const {
  std::vector<Ref<Symbol>> found;
  if (!reelContainer) return found;
  for (const auto& reel : reelContainer->DisplayingSymbols()) {
    for (const auto& symbol : reel) {
      if (symbol && symbol->symbolName == trap) found.push_back(symbol);
    }
  }
  return found;
}

Routine MouseAmongTraps::DelayForTime() {
  if (pieces.empty()) co_return;
  traps = Traps();
  visited = 0;
  if (traps.empty()) co_return;
  ShowAtHome(false);
  setsOff->PerformDelayAction({});
  // The trap behind her last piece snaps.
  const size_t all = std::min(traps.size(), pieces.size() + 1);
  while (visited < all && traps[visited]) {
    const Ref<SceneObject> from = visited == 0 ? home : &traps[visited - 1]->Owner();
    co_await Hop(visited == 0 ? leaves : hops, from, &traps[visited]->Owner());
    (visited < pieces.size() ? takes : snaps)->PerformDelayAction({});
    Visit(visited);
    co_await Seconds(secondsPerPiece);
  }
  if (visited == pieces.size()) hasAll->PerformDelayAction({});
  if (visited > 0 && traps[visited - 1]) co_await Hop(returns, &traps[visited - 1]->Owner(), home);
}

// The moon pulls only a little: she flies high.
Routine MouseAmongTraps::Hop(Ref<ProgramaticArcAnimation> hop, Ref<SceneObject> from, Ref<SceneObject> to) {
  if (!hop || !from || !to || !hop->objectToAnimate) co_return;
  const float depth = hop->objectToAnimate->WorldPosition().z;
  const auto before = [depth](glm::vec3 place) { return glm::vec3(place.x, place.y, depth); };
  const glm::vec3 start = before(from->WorldPosition()), end = before(to->WorldPosition());
  hop->MidPoint = glm::vec3((start.x + end.x) / 2, std::max(start.y, end.y) + hopHeight, depth);
  hop->Initialize(start, end);
  hop->Play();
  co_await Until([&] { return !hop || !hop->IsAnimating(); });
}

void MouseAmongTraps::Visit(size_t index) {
  visited = index + 1;
  const Ref<Symbol> symbol = traps[index];
  if (!symbol) return;
  const bool isHers = index < pieces.size();
  if (const auto player = symbol->Get<ClipPlayer>()) player->Play(isHers ? cheeseTaken : trapSnaps);
  if (!isHers || index >= prices.size() || !prices[index]) return;
  SceneObject& price = prices[index]->Owner();
  const glm::vec3 place = symbol->Owner().WorldPosition();
  price.SetWorldPosition({place.x, place.y, price.WorldPosition().z});
  prices[index]->text = FormatNumber(pieces[index], "n0");
  price.SetActive(true);
}

void MouseAmongTraps::ShowAtHome(bool isAtHome) const {
  if (hops && hops->objectToAnimate) hops->objectToAnimate->SetActive(!isAtHome);
  if (home) home->SetActive(isAtHome);
}

// Whoever is in a hurry sees at once how far she has come.
void MouseAmongTraps::Rest() {
  TimedStep::Rest();
  const size_t all = std::min(traps.size(), pieces.size() + 1);
  while (visited < all) Visit(visited);
  for (const auto& hop : {leaves, hops, returns}) {
    if (hop && hop->IsAnimating()) hop->Stop();
  }
  ShowAtHome(true);
}

// The traps are set again.
void MouseAmongTraps::Cleanup() {
  for (const auto& symbol : traps) {
    if (const auto player = symbol ? symbol->Get<ClipPlayer>() : nullptr) {
      player->Stop();
      player->Pose(cheeseTaken, 0);
      player->Pose(trapSnaps, 0);
    }
  }
  for (const auto& price : prices) {
    if (price) price->Owner().SetActive(false);
  }
  traps.clear();
  pieces.clear();
  visited = 0;
}

}  // namespace Games::NkrLuneMFG_5R
