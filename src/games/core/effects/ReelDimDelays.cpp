/*
 * Darkens symbols in one of three ways: with covers over the rows, with a part below each symbol,
 * or through the colours of its graphics. The base class collects the places of the last wins, and
 * ShouldDim() leaves them out. Perform() calls Dim(true), Cleanup() calls Dim(false). Covers and
 * parts switch at once, while colours may fade over several frames, so the colour class then ends
 * the step itself. It saves the colours before it changes them, and cleaning up depends on that.
 */
#include "ReelDimDelays.h"

#include "engine/scenes/FindBelow.h"
#include "games/core/reels/symbols/StackedSymbols.h"

namespace Games::Shared {

static const Registered<ReelDimDelay> registeredReelDimDelay;
static const Registered<SymbolDimDelay> registeredSymbolDimDelay;
static const Registered<ReelGraphicDimDelay> registeredReelGraphicDimDelay;
static const Registered<ReelSpriteDimDelay> registeredReelSpriteDimDelay;

// Which symbols

void ReelDimDelayBase::Describe(Fields& fields) {
  fields(NAMED(reelContainer, symbolsToIgnore, winsForwarder, winsListModifier));
}

void ReelDimDelayBase::OnStarted() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &ReelDimDelayBase::WinsForwarded);
}

void ReelDimDelayBase::WinsForwarded(const WinList& wins) {
  // Each list replaces the places of the one before, so an empty one leaves none. With a modifier,
  // only the wins that it returns keep their places bright.
  ignoredSymbolLocations.clear();
  for (const auto& win : winsListModifier ? winsListModifier->AdjustWinsList(wins) : wins) {
    const auto& places = win->SymbolLocations;
    ignoredSymbolLocations.insert(ignoredSymbolLocations.end(), places.begin(), places.end());
  }
}

// An empty place is never dimmed. An ignored name counts on every reel, a win's place only at that
// very reel and row.
bool ReelDimDelayBase::ShouldDim(const Ref<Symbol>& symbol, int reel, int row) const {
  return symbol && std::ranges::count(symbolsToIgnore, symbol->symbolName) == 0 &&
         std::ranges::count(ignoredSymbolLocations, SymbolLocation{reel, row}) == 0;
}

void ReelDimDelayBase::Perform() {
  // False means that nothing is left to wait for; after true, a routine calls Finish().
  if (!Dim(true)) Finish();
}

// With what lies over the reels

void ReelDimDelay::Describe(Fields& fields) {
  ReelDimDelayBase::Describe(fields);
  fields(NAMED(checkConditionInCleanup, dimSettings));
}

bool ReelDimDelay::Dim(bool dim) {
  const auto symbols = reelContainer->DisplayingSymbols();
  for (size_t reel = 0; reel < std::min(symbols.size(), dimSettings.size()); ++reel) {
    const auto& settings = dimSettings[reel];
    // Cleaning up asks the condition only with checkConditionInCleanup. Otherwise covers go off
    // even if the condition has stopped passing since.
    if (!settings || ((dim || checkConditionInCleanup) && !settings->dimCondition.Passes())) continue;
    for (size_t row = 0; row < std::min(symbols[reel].size(), settings->dimmers.size()); ++row) {
      if (!settings->dimmers[row]) continue;
      // The wins may have changed meanwhile: nothing stays dark.
      if (!dim || ShouldDim(symbols[reel][row], static_cast<int>(reel), static_cast<int>(row))) {
        settings->dimmers[row]->SetActive(dim);
      }
    }
  }
  return false;
}

// With a part of the symbols

void SymbolDimDelay::Describe(Fields& fields) {
  ReelDimDelayBase::Describe(fields);
  fields(NAMED(dimmerName));
}

bool SymbolDimDelay::Dim(bool dim) {
  for (int i = 0; i < reelContainer->ReelCount(); ++i) {
    const Ref<IReel> reel = reelContainer->Reel(i);
    for (int row = 0; row < reel->ReelHeight(); ++row) {
      const Ref<Symbol> symbol = reel->GetSymbol(row);
      // Cleaning up does not ask ShouldDim(), so the part also goes off where a new win has come
      // up since.
      if (!symbol || (dim && !ShouldDim(symbol, i, row))) continue;
      if (SceneObject* const dimmer = FindBelow(symbol->Owner(), dimmerName)) dimmer->SetActive(dim);
    }
  }
  return false;
}

// With colours

// The same colour, with another brightness.
static Color Brighten(Color color, float brightness) {
  // The brightest channel sets the scale: (0.8, 0.4, 0.2) with brightness 0.5 has the factor 0.625
  // and becomes (0.5, 0.25, 0.125).
  const float before = std::max({color.r, color.g, color.b});
  // Black has no channel to scale and would divide by zero, so it becomes a grey of that
  // brightness.
  if (before <= 0) return {brightness, brightness, brightness, color.a};
  const float factor = brightness / before;
  return color * Color{factor, factor, factor, 1};
}

template <class T>
void ReelColorDimDelayBase<T>::Describe(Fields& fields) {
  ReelDimDelayBase::Describe(fields);
  fields(NAMED(dimAmount, dimDuration));
}

// A tall picture of several symbols stays bright when one of them does.
template <class T>
void ReelColorDimDelayBase<T>::FindGraphics() {
  // Colours must not be read again once they are dark, or the dark ones would be saved as those to
  // restore.
  if (!dimmedGraphics.empty()) return;
  std::vector<SceneObject*> bright, dark;
  const auto symbols = reelContainer->DisplayingSymbols();
  for (size_t reel = 0; reel < symbols.size(); ++reel) {
    for (size_t row = 0; row < symbols[reel].size(); ++row) {
      const auto& symbol = symbols[reel][row];
      if (!symbol) continue;
      const bool isDark = ShouldDim(symbol, static_cast<int>(reel), static_cast<int>(row));
      (isDark ? dark : bright).push_back(&LookOf(*symbol));
    }
  }
  // Only after all places are sorted, since the bright row of a shared picture may come after its
  // dark ones.
  for (SceneObject* const look : dark) {
    if (std::ranges::count(bright, look) > 0) continue;
    // A picture over two dark rows is entered twice, both times with the same colour, as none has
    // been changed yet.
    for (T* const graphic : look->template AllBelow<T>(true)) dimmedGraphics.push_back({graphic, graphic->color});
  }
}

template <class T>
void ReelColorDimDelayBase<T>::SetColors(float share) const {
  for (const auto& [graphic, color] : dimmedGraphics) {
    // Starts from the saved colour each time, so repeated calls do not darken it further. A share
    // of 0 restores it.
    if (graphic) graphic->color = Color::Mix(color, Brighten(color, dimAmount), share);
  }
}

template <class T>
bool ReelColorDimDelayBase<T>::Dim(bool dim) {
  if (!dim) {
    // The fade stops first, or it would run on and call Finish() after the cleanup. The list is
    // cleared last, as it holds the colours to restore.
    StopRoutines();
    SetColors(0);
    dimmedGraphics.clear();
    return false;
  }
  if (!dimmedGraphics.empty()) return false;  // dark already, and stays so
  FindGraphics();
  // No frame has to pass here. No colour has been changed yet either; Rest() does that with
  // SetColors(1).
  if (dimDuration <= 0 || dimmedGraphics.empty()) return false;
  StartRoutine(Fade());
  return true;
}

template <class T>
Routine ReelColorDimDelayBase<T>::Fade() {
  // With a duration of 0.5 and frames of 0.2 the shares are 0.4, 0.8 and 1: the last step
  // overshoots and is capped, so the fade ends fully dark.
  for (float elapsed = 0; elapsed <= dimDuration;) {
    co_await NextFrame();
    elapsed += Clock::FrameTime();
    SetColors(std::min(elapsed / dimDuration, 1.0f));
  }
  Finish();
}

// However it ends, the symbols are dark.
template <class T>
void ReelColorDimDelayBase<T>::Rest() {
  StopRoutines();
  // Collects the graphics if Dim() has not done so; otherwise the list and its saved colours stay.
  FindGraphics();
  SetColors(1);
}

}  // namespace Games::Shared
