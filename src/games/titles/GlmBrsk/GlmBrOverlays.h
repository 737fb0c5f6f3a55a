#pragma once

#include "games/bonuses/cascades/CascadingWinsOverlayController.h"
#include "games/bonuses/cascades/CascadingWinsOverlayDataForwarder.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/wins/symbols/SymbolAnimationPlayer.h"

// What comes down the mountain with the symbols: cowbells, stones with a jackpot, and coins that say what they are
// worth.
namespace Games::GlmBrsk {

using namespace Games::Shared;

// The server tells the name of a thing, or how many coins it is: "Bonus", "5000".
class GlmBrOverlayDataForwarder : public CascadingWinsOverlayDataForwarder {
 public:
  struct GlmBrCoinsOverlaySymbolInfo : IOverlaySymbolInfo {
    GlmBrCoinsOverlaySymbolInfo(int column, int row, std::int64_t coins);
    std::string WinText;
  };

  void Describe(Fields& fields) override;

  static constexpr char coinsName[] = "Coins";

  std::vector<std::string> overlayNames;  // whatever is none of them is a number

 protected:
  void ReadCell(int column, int row, const INetworkData& cell) override;
};

class GlmBrOverlayController : public CascadingWinsOverlayController {
 public:
  void AllDataForwarded(const std::string& command) override;

 protected:
  void Prepare(Overlay& overlay, const std::string& overlayName, int reel, int row) override;
};

// Coins. What they are worth stands on them.
class GlmBrCreditsOverlay : public Overlay {
 public:
  void Describe(Fields& fields) override;

  void SetText(const std::string& newText);
  void OnRemoval(bool instant) override;

  std::vector<Ref<Label>> textAreas;
};

// Moves what has won a jackpot as that jackpot deserves it.
class GlmBrOverlaySymbolAnimationPlayer : public SymbolAnimationPlayer {
 public:
  void Describe(Fields& fields) override;

  using SymbolAnimationPlayer::PerformAnimation;
  void PerformAnimation(Symbol& symbol) override;
  void BasicStopAnimation(Symbol& symbol) override;

  // The first condition that passes chooses the clip in its place. Else the last choice stands.
  std::vector<Ref<Clip>> overlayAnimationClips;
  std::vector<Ref<ConditionalBase>> progressiveConditions;

 private:
  void SetAnimationClip();
};

}  // namespace Games::GlmBrsk
