#pragma once

#include "games/bonuses/jackpotmarks/legacy/LegacyGrommundJackpotOverlayController.h"
#include "games/bonuses/nudges/NudgeReelController.h"

// Marks of jackpots that lie in the symbols themselves, and so come along when a reel slips.
namespace Games::FizzoWickle {

using namespace Shared;

class ISymbolWithOverlay {
 public:
  virtual ~ISymbolWithOverlay() = default;
  // The row is that in the window: 0 is the topmost, -1 what peeps in above.
  virtual void PlaceOverlay(SceneObject& overlay, int stopIndex) = 0;
  virtual void ReturnOverlay(SceneObject& newContainer) = 0;
};

// The place for marks in a symbol.
struct SymbolWithOverlayContainer {
  struct OverlayPosition {
    int stopIndex = 0;
    glm::vec3 position{0, 0, -1};
    void Describe(Fields& fields) { fields(NAMED(stopIndex, position)); }
  };

  void Describe(Fields& fields) { fields(NAMED(overlayContainer, defaultPosition, overlayPositions)); }

  void PlaceOverlay(SceneObject& overlay, int stopIndex) const;
  void ReturnOverlay(SceneObject& newContainer) const;

  Ref<SceneObject> overlayContainer;
  glm::vec3 defaultPosition{0, 0, -1};
  std::vector<OverlayPosition> overlayPositions;  // for rows where it lies elsewhere
};

class SymbolWithOverlay : public Symbol, public virtual ISymbolWithOverlay {
 public:
  void Describe(Fields& fields) override;

  void PlaceOverlay(SceneObject& overlay, int stopIndex) override {
    symbolWithOverlay.PlaceOverlay(overlay, stopIndex);
  }
  void ReturnOverlay(SceneObject& newContainer) override { symbolWithOverlay.ReturnOverlay(newContainer); }

  SymbolWithOverlayContainer symbolWithOverlay;
};

// It wobbles besides when its reel slips.
class NudgeSymbolWithOverlay : public SymbolWithOverlay, public virtual INudgeSymbol {
 public:
  void Describe(Fields& fields) override;

  float PlayNudgeAnimation() override { return nudgeSymbol.PlayNudgeAnimation(); }
  void SlamNudge() override { nudgeSymbol.SlamNudge(); }

  NudgeSymbolContainer nudgeSymbol;
};

// Puts the marks into symbols. Where the reel has still to slip it takes one that will be seen then.
class GrommundJackpotOverlayController_SubSymbols : public LegacyGrommundJackpotOverlayController {
 public:
  void Describe(Fields& fields) override;
  void Stop() override;

  Ref<NudgeReelController> nudgeController;
  Ref<SceneObject> symbolContainer;  // has the marks that lie nowhere

 protected:
  void ApplyOverlayPosition(OverlayPlacement placement, Ref<JackpotMark>& overlay) override;
  // The symbol that gets the mark. They say its row, too; empty when there is none.
  virtual Ref<ISymbolWithOverlay> GetSymbolMountPointAsSymbol(int reelIndex, Ref<JackpotMark>& overlay);
  virtual Ref<ISymbolWithOverlay> GetHalfStopMountPointAsSymbol(int reelIndex, Ref<JackpotMark>& overlay);

 private:
  Ref<ISymbolWithOverlay> BestSymbol(int reelIndex, const std::vector<int>& rows, JackpotMark& overlay) const;

  std::vector<Ref<ISymbolWithOverlay>> symbolsContainingOverlays;
};

// A mark whose symbol is still hidden lands as soon as that is seen.
class GrommundJackpotOverlay_SubSymbols : public LegacyGrommundJackpotOverlay {
 public:
  void Describe(Fields& fields) override;
  void PlaySmartAnimation() override;

  bool playSmartOnEnable = false;

 protected:
  void OnEnabled() override;
};

}  // namespace Games::FizzoWickle
