/*
 * Shows a win by its payline, by frames around its symbols and by clips that the symbols play.
 * Each element starts its display and reports completion before Display returns, so none of them
 * makes the caller wait; what they started stays until Stop is called with the same win. Colours
 * are picked by the win's index from a ColorsContainer.
 */
#include "WinLines.h"

#include "games/core/reels/Symbol.h"

namespace Games::Shared {

static const Registered<ColorsContainer> registeredColorsContainer;
static const Registered<Payline> registeredPayline;
static const Registered<PaylineContainer> registeredPaylineContainer;
static const Registered<WinBoxContainer> registeredWinBoxContainer;
static const Registered<SymbolWinAnimations> registeredSymbolWinAnimations;

Color ColorsContainer::GetColorForIndex(int index) const {
  // Has to come first, because size() - 1 would wrap around for an empty list.
  if (listOfColors.empty()) return {};
  // Clamped at both ends: with five colours, index 7 gives the last one, and -1 gives the first.
  return listOfColors[std::min(static_cast<size_t>(std::max(0, index)), listOfColors.size() - 1)];
}

bool Payline::ShowPayline(Color paylineColor) {
  // A line that is shown already keeps the colour it has.
  if (displaying) return false;
  if (const auto line = Get<LineRenderer>()) line->startColor = line->endColor = paylineColor;
  ChangeDisplay(true);
  return true;
}

bool Payline::HidePayline() {
  if (!displaying) return false;
  ChangeDisplay(false);
  return true;
}

// The outline is on an object of its own and has to be switched along with the line. Because
// displaying starts as false, HidePayline changes nothing before the first ShowPayline.
void Payline::ChangeDisplay(bool display) {
  displaying = display;
  Owner().SetActive(display);
  if (outline) outline->Owner().SetActive(display);
}

void PaylineContainer::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  // For a line win the index is the number of the payline. Other wins light no line but are still
  // reported complete, or the caller would wait for them.
  if (win->WinType == WinType::LineWin) ShowPayline(win->WinIndex);
  complete(*this, win);
}

void PaylineContainer::Stop(const Counted<IWinData>& win) {
  if (win->WinType == WinType::LineWin) HidePayline(win->WinIndex);
}

// Goes by the position in the list; the number a Payline holds itself is not consulted.
Ref<Payline> PaylineContainer::Find(int paylineNumber) const {
  const bool exists = paylineNumber >= 0 && paylineNumber < static_cast<int>(paylines.size());
  return exists ? paylines[static_cast<size_t>(paylineNumber)] : nullptr;
}

bool PaylineContainer::ShowPayline(int paylineNumber) {
  const auto line = Find(paylineNumber);
  const Color color = paylineColors ? paylineColors->GetColorForIndex(paylineNumber) : Color();
  // Listeners hear only of real changes: showing a line twice raises PaylineShown once, and a
  // missing line raises nothing.
  if (!line || !line->ShowPayline(color)) return false;
  PaylineShown(paylineNumber);
  return true;
}

bool PaylineContainer::HidePayline(int paylineNumber) {
  const auto line = Find(paylineNumber);
  if (!line || !line->HidePayline()) return false;
  PaylineHidden(paylineNumber);
  return true;
}

void WinBoxContainer::Describe(Fields& fields) {
  fields(NAMED(reelHeight, winBoxes));
  fields("ListOfColorsContainer", listOfColorsContainer);
}

void WinBoxContainer::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  for (const SymbolLocation& location : win->SymbolLocations) {
    const auto box = GetWinBox(location);
    if (!box) continue;
    box->startColor = box->endColor = GetWinBoxColor(*win);
    box->Owner().SetActive(true);
  }
  complete(*this, win);
}

void WinBoxContainer::Stop(const Counted<IWinData>& win) {
  for (const SymbolLocation& location : win->SymbolLocations) {
    if (const auto box = GetWinBox(location)) box->Owner().SetActive(false);
  }
}

Ref<LineRenderer> WinBoxContainer::GetWinBox(const SymbolLocation& location) const {
  const int index = location.reel * reelHeight + location.row;
  const bool exists = location.row < reelHeight && index >= 0 && index < static_cast<int>(winBoxes.size());
  return exists ? winBoxes[static_cast<size_t>(index)] : nullptr;
}

Color WinBoxContainer::GetWinBoxColor(const IWinData& win) const {
  // The first entry that fits and has colours counts, so an entry for WinType::Unknown belongs at
  // the end. One without colours is passed over.
  for (const WinTypeColorsContainer& each : listOfColorsContainer) {
    const bool fits = each.type == WinType::Unknown || each.type == win.WinType;
    if (fits && each.colors) return each.colors->GetColorForIndex(win.WinIndex);
  }
  return {};
}

// Looks up the symbols that stand on the reels at the moment of the call. Stop therefore reaches
// the players that Display started only while those symbols are still in place. The reel
// controller must be set; a missing reel, symbol or player is skipped.
std::vector<Ref<ClipPlayer>> SymbolWinAnimations::PlayersOf(const IWinData& win) const {
  std::vector<Ref<ClipPlayer>> players;
  for (const SymbolLocation& location : win.SymbolLocations) {
    const auto reel = reelController->ReelContainer()->Reel(location.reel);
    const auto symbol = reel ? reel->GetSymbol(location.row) : nullptr;
    if (const auto player = symbol ? symbol->Get<ClipPlayer>() : nullptr) players.push_back(player);
  }
  return players;
}

void SymbolWinAnimations::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  for (const auto& player : PlayersOf(*win)) player->Play(clipName);
  complete(*this, win);
}

void SymbolWinAnimations::Stop(const Counted<IWinData>& win) {
  for (const auto& player : PlayersOf(*win)) {
    player->Stop();
    // The clip may be cut off while the symbol is enlarged. This takes 1 as the scale of every
    // symbol at rest.
    player->Owner().localScale = glm::vec3(1);
  }
}

}  // namespace Games::Shared
