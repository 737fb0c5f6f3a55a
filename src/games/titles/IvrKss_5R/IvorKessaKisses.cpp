/*
 * Keeps the list of kisses in step with the replies of the server and shows them on the glass or
 * turns them into wilds. ForwardData() merges each list into the old one, and AllDataForwarded()
 * then either restores the picture or begins the last game. When the step runs, Land() or
 * BecomeWild() plays the changes one by one, and Rest() makes up at once for whatever they have
 * not reached.
 */
#include "IvorKessaKisses.h"

#include "base/TakeValue.h"
#include "base/commands/play/Machines.h"
#include "games/bonuses/wilds/ArrivingWilds.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::IvrKss_5R {

static const Registered<IvorKessaKisses> registeredIvorKessaKisses;

void IvorKessaKisses::Describe(Fields& fields) {
  fields(NAMED(reelContainer, places, rows, kiss, wild, comes, waits, goes, secondsBetweenKisses, secondsBetweenWilds,
               secondsAfterwards, smack, pops, lastGame));
}

// Those of the last free games are gone as soon as a reply no longer has them.
void IvorKessaKisses::ForwardData(const INetworkData& networkData) {
  // The new list starts without marks and with nothing wild. An entry that has not exactly two
  // numbers, reel and row, is left out.
  std::vector<Kiss> told;
  const INetworkData list = networkData["Kisses"];
  for (int i = 0; list && i < list.ChildCount(); ++i) {
    const std::vector<int> place = list[i].GetIntArrayData();
    if (place.size() == 2) told.push_back({place[0], place[1], {}, false});
  }
  for (const Kiss& old : kisses) {
    const auto same =
        std::ranges::find_if(told, [&](const Kiss& each) { return each.reel == old.reel && each.row == old.row; });
    if (same != told.end()) {
      // The mark moves over to the new entry. Without it Land() would take the kiss for a new one
      // and copy it a second time.
      same->mark = old.mark;
    } else if (old.mark) {
      old.mark->Destroy();
    }
  }
  kisses = std::move(told);
  areWild = Integration::ValueOr(networkData["KissesAreWild"], false);
}

// Whoever comes back finds the kisses where they were. Those that the cat blows at the reels are not yet the last free
// game.
void IvorKessaKisses::AllDataForwarded(const std::string& command) {
  if (command == ServerCommands::GetMachineInfo) return Rest();
  if (!areWild || kisses.empty() || !Owner().ActiveInScene()) return;
  for (Kiss& each : kisses) Mark(each, waits);
  lastGame->PerformDelayAction({});
}

void IvorKessaKisses::Mark(Kiss& each, const std::string& clip) const {
  // The places are numbered reel by reel: with 3 rows, reel 2 and row 1 give 7. A number outside
  // the list shows nothing.
  const auto place = static_cast<size_t>(each.reel * rows + each.row);
  if (!kiss || place >= places.size() || !places[place]) return;
  if (!each.mark) {
    each.mark = &kiss->Copy(*places[place]);
    each.mark->SetActive(true);
  }
  if (const auto player = each.mark->Get<ClipPlayer>()) player->Play(clip);
}

void IvorKessaKisses::TurnWild(Kiss& each) const {
  // The flag is set first, so that Rest() does not bring a wild again that BecomeWild() has
  // already brought.
  if (std::exchange(each.isWild, true) || !reelContainer) return;
  BringWild(reelContainer->Reel(each.reel), each.row, wild);
  if (each.mark) Mark(each, goes);
}

Routine IvorKessaKisses::Land() {
  bool isNew = false;
  // Counting by index instead of holding an iterator matters here, since ForwardData() replaces
  // the whole list and may do so during a wait.
  for (size_t i = 0; i < kisses.size(); ++i) {
    if (kisses[i].mark) continue;
    isNew = true;
    Mark(kisses[i], comes);
    if (smack) smack->PlayOneShot();
    co_await Seconds(secondsBetweenKisses);
  }
  if (isNew) co_await Seconds(secondsAfterwards);
}

Routine IvorKessaKisses::BecomeWild() {
  for (size_t i = 0; i < kisses.size(); ++i) {
    TurnWild(kisses[i]);
    // When there are more wilds than sounds the last one repeats: with 3 sounds the fifth wild
    // plays the third.
    if (!pops.empty()) pops[std::min(i, pops.size() - 1)]->PlayOneShot();
    co_await Seconds(secondsBetweenWilds);
  }
  if (!kisses.empty()) co_await Seconds(secondsAfterwards);
}

// However the step ends, all is there that the server has told of.
void IvorKessaKisses::Rest() {
  TimedStep::Rest();
  for (Kiss& each : kisses) {
    if (areWild) {
      TurnWild(each);
    } else if (!each.mark) {
      Mark(each, comes);
    }
  }
}

}  // namespace Games::IvrKss_5R
