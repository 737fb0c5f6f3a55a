#pragma once

#include "games/core/conditions/SetableCondition.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/data/reels/ISymbolWindowForwarder.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/reels/ReelContainer.h"
#include "games/core/steps/TimedStep.h"

namespace Games::Shared {

// Who draws first wins more: when the reels have landed some symbols of the wins are hit, one after another, and become
// wilds, which may multiply. Which ones says the server; at the end the reels show its symbols, also when the player
// cuts the duel short, and when the game opens again.
class QuickDrawController : public TimedStep, public virtual IAllDataForwardedListener {
 public:
  struct QuickDrawData {
    int multiplier = 1;
    int reel = 0;
    int row = 0;
  };
  // What comes in the place of a symbol: a figure that is hit, or a wild.
  struct QuickDrawSymbol {
    std::string symbolToReplaceName;
    std::string symbolAnimationName;
    Ref<SceneObject> symbolObject;
    float zIndex = 0;
    int multiplier = 1;
    Ref<AudioHolder> bulletAudio;
    void Describe(Fields& fields) {
      fields(NAMED(symbolToReplaceName, symbolAnimationName, symbolObject, zIndex, multiplier, bulletAudio));
    }
  };

  void Describe(Fields& fields) override;
  void AllDataForwarded(const std::string& command) override;

  Ref<GenericDataForwarderBase> quickDrawDataForwarder, bonusMultipliersDataForwarder;
  Ref<ISymbolWindowForwarder> symbolWindowForwarder;
  Ref<WinsForwarder> winsForwarder;
  Ref<ReelContainer> reelContainer;
  Ref<SetableCondition> qdCondtion;  // is there a duel?
  std::vector<QuickDrawSymbol> quickDrawSymbolList, quickDrawWildSymbolList;
  Ref<SceneObject> overlayObject;
  std::vector<Ref<SceneObject>> qdMountObjects;  // four for each reel
  Ref<AudioHolder> highNoonAudioA, highNoonAudioB;

 protected:
  void OnStarted() override;
  Routine DelayForTime() override { return Duel(); }
  void Rest() override;

 private:
  // One place of the duel.
  struct Place {
    QuickDrawData data;
    Ref<Symbol> symbol;  // that stands there
    Ref<SceneObject> mount;
    bool Shows(std::string_view name) const { return symbol && symbol->symbolName == name; }
  };

  void OnQuickDrawData(const ForwarderData& data) { quickDrawForwarderData = data; }
  void OnBonusMultipliers(const ForwarderData& data) { bonusMultipliersForwarderData = data; }
  void OnSymbolWindow(const SymbolNames& window, bool) { symbolWindow = window; }
  void OnWins(const WinList& wins) { winData = wins; }

  void TakeBonusMultipliers();
  void TakeQuickDraws();
  bool IsWinningSymbol(int reel, int row) const;
  std::vector<Place> WinningPlaces() const;

  Routine Duel();
  Routine HitSymbols(std::vector<Place> places);
  Routine DrawCurtains(std::vector<Place> places);
  Routine LoopCurtain(Ref<ClipPlayer> curtain, float seconds);
  Routine ShowMultiplier(Place place);
  SceneObject& Spawn(const Place& place, const Ref<SceneObject>& original, float depth);
  float PlaySymbolAnimation(const QuickDrawSymbol* record, ClipPlayer* animation);
  const QuickDrawSymbol* WildFor(std::string_view name, int multiplier) const;
  void DisplayFinalSymbols();

  std::vector<QuickDrawData> quickDrawData;
  std::vector<Ref<SceneObject>> quickDrawMountObjects;  // what has been spawned
  Ref<AudioHolder> currentBulletAudio;
  WinList winData;
  SymbolNames symbolWindow;
  ForwarderData quickDrawForwarderData;
  std::optional<ForwarderData> bonusMultipliersForwarderData;  // until it has been used
};

}  // namespace Games::Shared
