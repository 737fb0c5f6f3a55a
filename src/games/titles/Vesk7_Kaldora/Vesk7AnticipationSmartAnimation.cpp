/*
 * Answers the first hit of an anticipation on the first reel: the symbol handed in only supplies
 * the name of the move, and the column is searched for one that can play it. Other hit counts go
 * to the base class.
 */
#include "Vesk7AnticipationSmartAnimation.h"

namespace Games::Vesk7_Kaldora {

static const Registered<Vesk7AnticipationSmartAnimation> registeredVesk7AnticipationSmartAnimation{
    "Games.Vesk7_Kaldora.Shared_BG_BN.Scripts.Vesk7AnticipationSmartAnimation"};

void Vesk7AnticipationSmartAnimation::Describe(Fields& fields) {
  AnticipationSmartAnimation::Describe(fields);
  fields(NAMED(reelController));
}

bool Vesk7AnticipationSmartAnimation::PlaySymbolAnimation(const Shared::AnticipationStatus& status,
                                                          const Ref<Shared::Symbol>& symbol) {
  if (status.anticipationHitCount != 1) return AnticipationSmartAnimation::PlaySymbolAnimation(status, symbol);
  const auto* const moves = symbol ? MovesOf(symbol->symbolName) : nullptr;
  if (!moves || moves->empty() || moves->front().empty()) return false;
  const auto window = reelController->ReelContainer()->DisplayingSymbols();
  // The search ends with the first symbol whose Play succeeds, so at most one is animated. An
  // empty window, or a column where none has the move, gives false.
  return !window.empty() && std::ranges::any_of(window.front(), [&](const auto& each) {
    const ClipPlayer* const player = each ? each->template Get<ClipPlayer>() : nullptr;
    return player && player->State(moves->front()) && Play(*each, moves->front());
  });
}

}  // namespace Games::Vesk7_Kaldora
