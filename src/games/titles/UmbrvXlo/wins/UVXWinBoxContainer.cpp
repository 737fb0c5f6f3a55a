/*
 * Adds frames for coins to those the base class draws. The latest coins of both sections are kept
 * as they arrive, and for an overlay win ForCoinsOf hands each further coin to the container of
 * its section, both to frame it and to remove the frame.
 */
#include "UVXWinBoxContainer.h"

namespace Games::UmbrvXlo {

static const Registered<UVXWinBoxContainer> registeredUVXWinBoxContainer;

void UVXWinBoxContainer::Describe(Fields& fields) {
  WinBoxContainer::Describe(fields);
  fields(NAMED(currentReelSectionOverlayDataForwarder, oppositeReelSectionOverlayDataForwarder,
               oppositeReelSectionWinBoxContainer));
}

void UVXWinBoxContainer::OnStarted() {
  if (const auto& coins = currentReelSectionOverlayDataForwarder) {
    coins->DataReceived.Add(this, &UVXWinBoxContainer::CurrentOverlayDataReceived);
  }
  if (const auto& coins = oppositeReelSectionOverlayDataForwarder) {
    coins->DataReceived.Add(this, &UVXWinBoxContainer::OppositeOverlayDataReceived);
  }
}

template <class Action>
void UVXWinBoxContainer::ForCoinsOf(const IWinData& win, Action&& action) {
  using Coins = std::vector<Counted<IOverlaySymbolInfo>>;
  if (win.WinType != WinType::OverlayWin) return;
  // Before any data has come, an empty list stands in. The loop runs over a copy of the coins.
  for (const auto& coin : currentOverlayData ? currentOverlayData->OverlaySymbols : Coins()) {
    // Coins named like the win are left out here, while the other section below gives all of its
    // coins.
    if (coin->OverlayName != win.WinName) action(*this, SymbolLocation{coin->Column, coin->Row});
  }
  if (!oppositeReelSectionWinBoxContainer) return;
  for (const auto& coin : oppositeOverlayData ? oppositeOverlayData->OverlaySymbols : Coins()) {
    action(*oppositeReelSectionWinBoxContainer, SymbolLocation{coin->Column, coin->Row});
  }
}

void UVXWinBoxContainer::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  ForCoinsOf(*win, [&](UVXWinBoxContainer& boxes, const SymbolLocation& place) {
    boxes.DisplayWinBox(place, win->WinType, win->WinIndex);
  });
  WinBoxContainer::Display(win, complete);
}

void UVXWinBoxContainer::Stop(const Counted<IWinData>& win) {
  // Walks the coins as they are known now, so the data must not change between Display and Stop,
  // or frames of coins that are gone would remain.
  ForCoinsOf(*win, [](UVXWinBoxContainer& boxes, const SymbolLocation& place) { boxes.HideWinBox(place); });
  WinBoxContainer::Stop(win);
}

}  // namespace Games::UmbrvXlo
