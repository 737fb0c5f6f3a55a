/*
 * Colours the anticipation effects for a jackpot, and brings winning wilds forward with their own
 * frames. The colour controller picks colour and hue by the same index. The win box container
 * remembers each wild and frame that it changed in DisplayWinBox, and Stop puts them back before
 * the base clears its own boxes.
 */
#include "DuelScene.h"

#include "games/bonuses/kingstacks/progressives/StackRules.h"
#include "games/bonuses/kingstacks/progressives/WildFrames.h"

namespace Games::TsuraMkk_5R {

static const Registered<TsuraAnticipationColorController> registeredTsuraAnticipationColorController;
static const Registered<TsuraWinBoxContainer> registeredTsuraWinBoxContainer;
static const Registered<TsuraFeatureNameDataForwarder> registeredTsuraFeatureNameDataForwarder;

// Colours

void TsuraAnticipationColorController::Describe(Fields& fields) {
  JorvaneSafariAnticipationColorController::Describe(fields);
  fields(NAMED(progressiveHueValues, saberFXRenderers));
}

void TsuraAnticipationColorController::UpdateProgressiveColors(int kingStackIndex) {
  const Color* const color = ColorOf(progressiveColors, kingStackIndex);
  if (!color) return;
  SetColors(*color);
  const auto index = static_cast<size_t>(kingStackIndex);
  // With fewer hues than colours, the sabres keep the hue they had, while the other colours have
  // already changed.
  if (index < progressiveHueValues.size()) SetSaberFXHue(progressiveHueValues[index]);
}

void TsuraAnticipationColorController::SetSaberFXHue(float hueValue) {
  // How much of a part there is, as far as its own hue is away.
  const auto part = [&](float own) {
    // The remainder measures the shorter way around the circle, at most 0.5. For a hue of 1/6, red
    // and green are each 1/6 away and get 1, while blue is 1/2 away and gets 0, which makes
    // yellow.
    const float away = std::abs(std::remainder(hueValue - own, 1.0f));
    return std::clamp(2 - 6 * away, 0.0f, 1.0f);
  };
  for (const auto& saber : saberFXRenderers) {
    if (saber) saber->color = {part(0), part(1 / 3.0f), part(2 / 3.0f), saber->color.a};
  }
}

// Frames

void TsuraWinBoxContainer::Describe(Fields& fields) {
  WinBoxContainer_Gen2::Describe(fields);
  fields(NAMED(reelContainer, wildOffset, defaultWildPosition));
}

void TsuraWinBoxContainer::DisplayWinBox(const SymbolLocation& location, WinType winType, int winIndex) {
  const Ref<IReel> reel = reelContainer ? reelContainer->Reel(location.reel) : nullptr;
  const Ref<Symbol> symbol = reel ? reel->GetSymbol(location.row) : nullptr;
  // Only a wild outside an overlay win is treated here. A missing container, reel or symbol also
  // leads to the usual box.
  if (winType == WinType::OverlayWin || !symbol || symbol->symbolName != StackSymbols::wild) {
    return WinBoxContainer_Gen2::DisplayWinBox(location, winType, winIndex);
  }
  SceneObject& wild = symbol->Owner();
  wild.localPosition = {0, 0, wildOffset};
  activeWildWinSymbolObjects.emplace_back(&wild);
  const auto frame = WildFramePaylines::FindFrame(wild);
  // The wild has already moved and been noted by now, so Stop brings it back even if it has no
  // frame.
  if (!frame) return;
  frame->color = GetWinBoxColor(winType, winIndex);
  frame->Owner().SetActive(true);
  activeWildBoxObjects.emplace_back(&frame->Owner());
}

void TsuraWinBoxContainer::Stop(const Counted<IWinData>& win) {
  // The list is emptied as it is taken, so a second Stop moves nothing. An object that is gone by
  // then is passed over.
  for (const auto& wild : std::exchange(activeWildWinSymbolObjects, {})) {
    if (wild) wild->localPosition = {0, 0, defaultWildPosition};
  }
  for (const auto& frame : std::exchange(activeWildBoxObjects, {})) {
    if (frame) frame->SetActive(false);
  }
  WinBoxContainer_Gen2::Stop(win);
}

}  // namespace Games::TsuraMkk_5R
