/*
 * Makes a chain of readers from the places the server names and plays it turn by turn. The letters
 * of one turn fly together, and then the symbols of their readers become wild. ForwardData has to
 * build the chain before the step runs; Rest turns those who are still left. The position of a
 * reader in the chain is also that of its letter.
 */
#include "ChainLetter.h"

#include "base/commands/play/Machines.h"
#include "games/bonuses/wilds/ArrivingWilds.h"
#include "games/core/media/animation/ProgramaticAnimation.h"

namespace Games::DOV_GiftBox {

static const Registered<ChainLetter> registeredChainLetter;

void ChainLetter::Describe(Fields& fields) {
  fields(NAMED(reelContainer, places, rows, sender, letters, wild, flightTime, readingTime, bend, begins, arrives));
}

// Each has it from the first neighbour who has got one.
void ChainLetter::ForwardData(const INetworkData& spinResult) {
  chain.clear();
  const INetworkData told = spinResult["Chain"];
  for (int i = 0; told && i < told.ChildCount(); ++i) {
    const std::vector<int> place = told[i].GetIntArrayData();
    if (place.size() != 2) continue;
    Reader reader{place[0], place[1]};
    // Diagonal neighbours count too. For the places (0,1), (1,1), (1,2), (2,2) the first has no
    // writer and turn 0, the next two have it from the first in turn 1, and the last has it from
    // the second in turn 2.
    const auto writer = std::ranges::find_if(chain, [&](const Reader& each) {
      return std::abs(each.reel - reader.reel) <= 1 && std::abs(each.row - reader.row) <= 1;
    });
    if (writer != chain.end()) {
      reader.writer = static_cast<int>(writer - chain.begin());
      reader.turn = writer->turn + 1;
    }
    chain.push_back(reader);
  }
}

// Whoever comes back finds the reels as they were.
void ChainLetter::AllDataForwarded(const std::string& command) {
  if (command == ServerCommands::GetMachineInfo) Rest();
}

Routine ChainLetter::DelayForTime() {
  if (chain.empty()) co_return;
  begins->PerformDelayAction({});
  // Turns have no gaps, as each is 0 or one more than that of an earlier reader. The first turn
  // without readers is therefore the end.
  for (int turn = 0; HasTurn(turn); ++turn) {
    co_await Fly(turn);
    arrives->PerformDelayAction({});
    for (size_t i = 0; i < chain.size(); ++i) {
      if (chain[i].turn == turn) TurnWild(i);
    }
    co_await Seconds(readingTime);
  }
}

bool ChainLetter::HasTurn(int turn) const {
  return std::ranges::any_of(chain, [turn](const Reader& each) { return each.turn == turn; });
}

Ref<SceneObject> ChainLetter::PlaceOf(int reader) const {
  if (reader < 0) return sender;
  const Reader& each = chain[static_cast<size_t>(reader)];
  // With 4 rows, reel 2 and row 1 give place 9.
  const auto place = static_cast<size_t>(each.reel * rows + each.row);
  return place < places.size() ? places[place] : nullptr;
}

Routine ChainLetter::Fly(int turn) {
  for (float time = 0; time < flightTime; time += Clock::FrameTime()) {
    // Readers for whom there is no letter get no flight, but TurnWild still reaches them.
    for (size_t i = 0; i < std::min(chain.size(), letters.size()); ++i) {
      const Ref<SceneObject> from = PlaceOf(chain[i].writer), to = PlaceOf(static_cast<int>(i));
      if (chain[i].turn != turn || !letters[i] || !from || !to) continue;
      PlaceOnBow(*letters[i], *from, *to, bend, time / flightTime);
      letters[i]->SetActive(true);
    }
    co_await NextFrame();
  }
}

void ChainLetter::TurnWild(size_t index) {
  if (index < letters.size() && letters[index]) letters[index]->SetActive(false);
  Reader& reader = chain[index];
  // Marked on the first call, so that Rest passes over those who were turned during the step.
  if (!std::exchange(reader.isWild, true) && reelContainer) {
    BringWild(reelContainer->Reel(reader.reel), reader.row, wild);
  }
}

// However the step ends, all have got theirs.
void ChainLetter::Rest() {
  TimedStep::Rest();
  for (size_t i = 0; i < chain.size(); ++i) TurnWild(i);
}

}  // namespace Games::DOV_GiftBox
