/*
 * Turns chosen dice from the card they were thrown with to another one. ForwardData rebuilds the
 * list for each result, LookHonest puts the thrown cards on the dice, and DelayForTime then plays
 * the clips die by die. Rest brings the same dice to their end state at once.
 */
#include "CheatingDice.h"

#include "games/core/data/wins/PlaceAt.h"

namespace Games::RollaVeen {

using namespace Shared::DataForwarderUtility;

static const Registered<CheatingDice> registeredCheatingDice;
static const Registered<HonestThrow> registeredHonestThrow;

void CheatingDice::ForwardData(const INetworkData& spinResult) {
  cheats.clear();
  for (const char* list : {"Cheats", "Caught"}) {
    const INetworkData found = Find(spinResult, list, DataType::ObjectArray);
    if (!found) continue;
    for (const INetworkData& each : found.ChildData()) {
      const auto place = Shared::PlaceAt(each, "Place");
      const std::string thrown = TextAt(each, "Thrown");
      // An empty text becomes -1, which marks a die that is caught: "17" gives card 17, "" gives
      // -1. Entries without a place are dropped.
      if (place) cheats.push_back({place->reel, place->row, thrown.empty() ? -1 : std::atoi(thrown.c_str())});
    }
  }
}

void CheatingDice::LookHonest() {
  for (const Cheat& cheat : cheats) {
    if (cheat.thrown >= 0) rollaVeenController->ShowCard(cheat.column, cheat.row, cheat.thrown);
  }
}

Routine CheatingDice::DelayForTime() {
  // Goes through a copy, because ForwardData may refill the list while this routine is waiting.
  for (const Cheat& cheat : std::vector(cheats)) {
    const auto die = rollaVeenController->DieAt(cheat.column, cheat.row);
    if (!die || !die->dieAnimationComponent) continue;
    const std::string& clip = cheat.thrown < 0 ? caughtClip : cheatingClip;
    die->dieAnimationComponent->Play(clip);
    // Counts from the start of the clip. The loop below waits for the remainder of it, and only
    // then comes the pause.
    co_await Seconds(turnsAfter);
    if (cheat.thrown >= 0) rollaVeenController->ShowCard(cheat.column, cheat.row);
    while (die->dieAnimationComponent->IsPlaying(clip)) co_await NextFrame();
    co_await Seconds(pause);
  }
}

// Whoever can't wait sees at once what they have become.
void CheatingDice::Rest() {
  TimedStep::Rest();
  for (const Cheat& cheat : cheats) {
    rollaVeenController->ShowCard(cheat.column, cheat.row);
    const auto die = rollaVeenController->DieAt(cheat.column, cheat.row);
    const std::string& clip = cheat.thrown < 0 ? caughtClip : cheatingClip;
    if (die && die->dieAnimationComponent && die->dieAnimationComponent->IsPlaying(clip)) {
      die->dieAnimationComponent->Pose(clip);  // else it would keep its eyes and boots
    }
  }
}

}  // namespace Games::RollaVeen
