#pragma once

#include "games/bonuses/overlays/Overlay.h"
#include "games/core/reels/IReelContainer.h"

namespace Games::UmbrvXlo {

using namespace Shared;

// Names of symbols and coins say in their parts what they are: "ProgMini" is a jackpot.
inline bool Contains(std::string_view name, std::string_view part) { return name.find(part) != name.npos; }

// A coin that lies on a symbol. Its name says what it is good for: "FreeGames", "VS", a jackpot, or "Null" for nothing.
// On its other side it carries a copy of the symbol, so that the player sees what wins beneath it.
class UVXOverlay : public Overlay {
 public:
  // How coins of one name play their part.
  struct UVXOverlayComponents {
    std::string overlayName;
    DelayObject onSpawnFlow, onInstantSpawnFlow, onRemovalFlow;
    DelayObject onWinFlow, onFeatureInitiatedFlow, onFeatureCompleteFlow, onResetFlow;
    void Describe(Fields& fields) {
      fields(NAMED(overlayName, onSpawnFlow, onRemovalFlow, onInstantSpawnFlow, onWinFlow, onFeatureInitiatedFlow,
                   onFeatureCompleteFlow, onResetFlow));
    }
  };

  void Describe(Fields& fields) override;

  void OnSpawn(SceneObject& symbol, const std::string& overlayName, bool instant, bool slammed) override;
  void OnRemoval(bool instant) override;

  // Nothing for a name that has no part to play.
  const UVXOverlayComponents* GetCurrentOverlayComponents() const { return overlayComponentsToUse; }

  // Puts a copy on the other side, in the place of the last one. It is seen when a flow turns the coin over.
  SceneObject& SetSymbolBeneath(const SceneObject& original, const std::string& symbolName, glm::vec3 scale);
  void ClearSymbolBeneath();
  bool HasSymbolBeneath(std::string_view partOfName) const {
    return symbolBeneath && Contains(symbolBeneath->name, partOfName);
  }
  // The symbol is in a win.
  void PlaySymbolUnderCoinWin();

  void PlayLandedParticeTrail(int row);
  void PlayFadeOutFireLoop() { FadeOutFireLoopDelay->PerformDelayAction({}); }

  bool IsSpinBy = false;       // it only rides past
  bool IsInNormalWin = false;  // its place is part of a win that is not the coins' own
  bool isGoldWild = false;     // a wild has jumped beneath it

  DelayObject FadeOutFireLoopDelay;
  std::vector<UVXOverlayComponents> overlayComponents;
  Ref<SceneObject> symbolParent, symbolBeneath;
  Ref<IReelContainer> reelContainer;
  DelayObject setToBonusCompleteDelay, setToVSCompleteDelay;
  DelayObject symbolUnderCoinWinDelay;
  DelayObject OnReelSpinStartDelay;
  Ref<ClipPlayer> trailAnimationPlayer;
  std::vector<Ref<Clip>> trailAnimationsByPosition;  // one for each row
  glm::vec3 spinByPosition{0};                       // where it lies while its reel turns

 protected:
  glm::vec3 PlaceOnSymbol() const override { return IsSpinBy ? spinByPosition : overlayLocalPosition; }

 private:
  void OnSpinStart();
  void OnSpinSlammed(int reel);
  void EndTrails();

  const UVXOverlayComponents* overlayComponentsToUse = nullptr;
};

}  // namespace Games::UmbrvXlo
