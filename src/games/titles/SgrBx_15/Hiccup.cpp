/*
 * Has the mouth swallow one box and give it back with twice its value. ForwardData() notes the
 * cell and the doubled worth, Perform() goes on only if there is a worth, and Rest() writes it on
 * the box. isOpen keeps Rest() from doing so a second time.
 */
#include "Hiccup.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/ShortCoins.h"
#include "games/core/data/wins/PlaceAt.h"
#include "games/core/reels/symbols/Symbol.h"

namespace Games::SgrBx_15 {

using namespace DataForwarderUtility;

static const Registered<Hiccup> registeredHiccup;

void Hiccup::ForwardData(const INetworkData& swallowed) {
  // Cleared first, so that data without a usable entry leave nothing to swallow. Only the first
  // entry is read.
  worth = 0;
  if (!Is(swallowed, DataType::ObjectArray) || swallowed.ChildCount() == 0) return;
  const auto cell = PlaceAt(swallowed[0], "Loc");
  if (!cell) return;
  place = *cell;
  worth = LongAt(swallowed[0], "Value");
}

// Whoever comes back finds the box as she has given it back.
void Hiccup::AllDataForwarded(const std::string& command) {
  if (command != ServerCommands::GetMachineInfo) return;
  // If a worth has come with the machine info, this is false and Rest() puts it on the box at
  // once, without the tongue.
  isOpen = worth == 0;
  Rest();
}

Ref<HoldAndRespinOrbSymbol> Hiccup::Box() const {
  const auto symbols = reelContainer ? reelContainer->DisplayingSymbols() : std::vector<std::vector<Ref<Symbol>>>();
  // The place comes from the data, so reel and row are both checked against what is on display.
  if (place.reel < 0 || place.reel >= static_cast<int>(symbols.size())) return nullptr;
  const auto& column = symbols[static_cast<size_t>(place.reel)];
  if (place.row < 0 || place.row >= static_cast<int>(column.size())) return nullptr;
  const Ref<Symbol> symbol = column[static_cast<size_t>(place.row)];
  return symbol ? symbol->Owner().GetBelow<HoldAndRespinOrbSymbol>(true) : nullptr;
}

void Hiccup::Perform() {
  isOpen = worth == 0;
  isOpen ? Finish() : TimedStep::Perform();
}

Routine Hiccup::DelayForTime() {
  if (!mouth) co_return;
  const Ref<HoldAndRespinOrbSymbol> box = Box();
  // She eats the box with its single value: a worth of 500 is lettered as 250, and the 500 shows
  // only when it is back.
  const std::string lettering = ShortCoins(worth / 2, true);
  const IHoldAndRespinSymbolData doubled{-1, -1, worth};
  co_await mouth->Swallow(box, lettering, doubled);
  co_await Seconds(innocence);
  co_await mouth->GiveBack();
}

// However the step ends, the box is open, and shows what it pays.
void Hiccup::Rest() {
  TimedStep::Rest();
  if (mouth) mouth->Shut();
  if (std::exchange(isOpen, true)) return;
  const Ref<HoldAndRespinOrbSymbol> box = Box();
  if (!box) return;
  // The worth is used up here, so the next Perform() finishes at once unless new data have come.
  box->SetSymbolValue({-1, -1, std::exchange(worth, 0)});
  box->PlayGoldGlowAnimation();
}

}  // namespace Games::SgrBx_15
