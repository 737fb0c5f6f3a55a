/*
 * Replaces landed symbols one by one with those the server names. ForwardData fills toldPlace and
 * told; Perform moves them into place and left, so that each reply is used once. DelayForTime then
 * works through left from the front, with a strike, a wait and a change for each. Rest makes the
 * changes still in left without waiting, so a slam and a reopened game end with the same symbols.
 */
#include "ChangedSymbols.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/wins/PlaceAt.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<ChangedSymbols> registeredChangedSymbols;

void ChangedSymbols::Describe(Fields& fields) {
  fields(NAMED(reelContainer, wild, landsAs, begins, ends, look, lookClip, strike, strikeClip, secondsToChange,
               secondsBetween, secondsAfterwards, arrivalClip, sounds, symbolAnimationController));
}

void ChangedSymbols::ForwardData(const INetworkData& data) {
  toldPlace = PlaceAt(data, "At");
  told.clear();
  const INetworkData changes = Find(data, "Changes", DataType::ObjectArray);
  if (!changes) return;
  for (const INetworkData& each : changes.ChildData()) {
    const auto cell = PlaceAt(each, "Loc");
    const std::string symbol = TextAt(each, "Symbol");
    if (cell) told.push_back({*cell, symbol.empty() ? wild : symbol});
  }
}

// A reply that doesn't speak of changes has none.
void ChangedSymbols::OnDataPathFailed(const std::string& command) {
  if (Integration::IsSpin(command)) ForwardData({});
}

// Whoever comes back finds the reels as they were.
void ChangedSymbols::AllDataForwarded(const std::string& command) {
  if (command != ServerCommands::GetMachineInfo) return;
  toldPlace.reset();
  // Rest looks at left alone, so the changes move there first.
  left = std::exchange(told, {});
  Rest();
}

void ChangedSymbols::OnStarted() {
  if (landsAs.empty() || !reelContainer) return;
  for (const Ref<Reel>& reel : reelContainer->reels) {
    if (reel) reel->SymbolSpawned.Add(this, &ChangedSymbols::SymbolSpawned);
  }
}

void ChangedSymbols::SymbolSpawned(const SymbolSpawnEventArgs& spawned) {
  const SymbolLocation landsAt{spawned.ReelIndex, spawned.GetSymbolRowIndex()};
  // Only cells with a change to come are disguised. Perform and AllDataForwarded empty told before
  // ChangeNext spawns anything, so the symbols that arrive don't match here and stay.
  if (std::ranges::none_of(told, [&](const Change& each) { return each.place == landsAt; })) return;
  const auto reel = reelContainer->Reel(spawned.ReelIndex).As<Reel>();
  for (const int row : reel->MountIndices()) {
    if (reel->GetSymbol(row) == spawned.SymbolReference) return reel->SpawnSymbol(row, landsAs);
  }
}

void ChangedSymbols::Perform() {
  place = std::exchange(toldPlace, {});
  left = std::exchange(told, {});
  // Changes at [0, 2] and [3, 1] without a place make him look at [0, 2].
  if (!place && !left.empty()) place = left.front().place;
  place ? TimedStep::Perform() : Finish();
}

Routine ChangedSymbols::DelayForTime() {
  begins->PerformDelayAction({});
  if (PutAt(look, *place)) {
    look->Play(lookClip);
    const auto clip = look->Find(lookClip);
    co_await Seconds(clip ? clip->length : 0);
    look->Owner().SetActive(false);
  }
  // The index only picks the sound; ChangeNext shortens left and so ends the loop. Two sounds and
  // four changes give the indices 0, 1, 1, 1.
  for (size_t i = 0; !left.empty(); ++i) {
    StrikeNext();
    if (!sounds.empty() && sounds[std::min(i, sounds.size() - 1)]) {
      sounds[std::min(i, sounds.size() - 1)]->PlayOneShot();
    }
    co_await Seconds(secondsToChange);
    ChangeNext();
    co_await Seconds(secondsBetween);
  }
  ends->PerformDelayAction({});
  co_await Seconds(secondsAfterwards);
}

void ChangedSymbols::Rest() {
  TimedStep::Rest();
  while (!left.empty()) ChangeNext();
  if (look) look->Owner().SetActive(false);
  // The list is emptied as it is read, so a second Rest finds no copies to destroy.
  for (const Ref<SceneObject>& each : std::exchange(strikes, {})) {
    if (each) each->Destroy();
  }
}

// Brings it before the symbol there. False when there is no such place, or nothing to bring.
bool ChangedSymbols::PutAt(const Ref<ClipPlayer>& thing, const SymbolLocation& where) const {
  const auto reel = reelContainer ? reelContainer->Reel(where.reel).As<Reel>() : nullptr;
  const Ref<Symbol> symbol = reel ? reel->GetSymbol(where.row) : nullptr;
  if (!thing || !symbol) return false;
  SceneObject& object = thing->Owner();
  const glm::vec3 spot = symbol->Owner().WorldPosition();
  // Only x and y come from the symbol; the object keeps its own depth.
  object.SetWorldPosition({spot.x, spot.y, object.WorldPosition().z});
  object.SetActive(true);
  return true;
}

void ChangedSymbols::StrikeNext() {
  if (!strike || !strike->Owner().Parent()) return;
  // Each strike gets its own copy, so one that still plays isn't moved when the next begins.
  SceneObject& copy = strike->Owner().Copy(*strike->Owner().Parent());
  strikes.emplace_back(&copy);
  const Ref<ClipPlayer> player = copy.Get<ClipPlayer>();
  if (PutAt(player, left.front().place)) player->Play(strikeClip);
}

void ChangedSymbols::ChangeNext() {
  // Taken by value, because the erase would invalidate a reference to the front.
  const Change next = left.front();
  left.erase(left.begin());
  const Ref<Symbol> symbol =
      BringWild(reelContainer ? reelContainer->Reel(next.place.reel) : nullptr, next.place.row, next.symbol);
  const Ref<ClipPlayer> player = symbol ? symbol->Get<ClipPlayer>() : nullptr;
  if (symbol && symbolAnimationController) {
    symbolAnimationController->SetSymbolWindow(reelContainer->DisplayingSymbols());
  }
  if (player && !arrivalClip.empty()) player->Play(arrivalClip);
}

}  // namespace Games::Shared
