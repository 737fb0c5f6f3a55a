#pragma once

#include <array>

#include "CRVWildOverlayHolder.h"
#include "games/core/conditions/ConditionObject.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/data/reels/ISymbolWindowForwarder.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/reels/ReelContainerBase.h"
#include "games/core/steps/IDelayElement.h"
#include "games/core/wins/ColorsContainer.h"
#include "games/core/wins/WinCyclePresentation.h"

namespace Games::CorVandi {

using namespace Shared;

// The names of the wilds, by reel and row: "WW_3" is a donkey that pays three times, "EW_3" what spreads from it over
// the rest of the reel, "WW_BN" one that is a piñata as well. Empty where there is none.
using WildNames = std::array<std::array<std::string, 8>, 5>;
// As the server sends them, reel by reel: { "1": [ [], [ "WW_3" ] ] }.
WildNames ReadWildNames(const INetworkData& reels);

// Donkeys that stand on each other over the reels. With each spin they leap to another reel and are wild there, and
// sometimes the whole reel becomes so. Three coins on the middle reels let more of them out with the next spin.
//
// They are on their way as long as "wildsCompletedMove" doesn't pass: reels and wins wait for it. A slam, or a game
// that opens, has them in place at once. As a step it does so, too.
class CRVMovingWildOverlays : public Component,
                              public virtual IAllDataForwardedListener,
                              public virtual IWinCyclePresentationElement,
                              public virtual IPreDataForwardedListener,
                              public virtual IDelayElement {
 public:
  struct WildLocationStruct {
    Ref<SceneObject> wildObject;
    int rowNum = 0;           // the reel
    int heightNum = 0;        // the row
    int multiplierValue = 0;  // 0 for none
    bool IsAt(const SymbolLocation& cell) const { return rowNum == cell.reel && heightNum == cell.row; }
  };

  void Describe(Fields& fields) override;

  void AllDataForwarded(const std::string& command) override;
  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;
  void PreDataForwarded(const std::string& command) override;
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  const std::vector<WildLocationStruct>& WildLocationList() const { return wildLocationList; }
  const std::vector<int>& ReelsWithExpandingWilds() const { return reelsWithExpandingWilds; }
  bool IsExpanding(int reel) const;
  bool GetHadExpandedPrevious() const { return hadExpandedPrevious; }
  const WildNames& GetWildArray() const { return wildDataArray; }
  bool PrecogActive() const { return precogActiveCondition && precogActiveCondition.Passes(); }
  void DimWildsPrecog(bool dim, bool snap);

  // Where something over a cell lies, as seen from here. What is further down or to the left lies behind.
  static glm::vec3 PlaceOf(const SymbolLocation& cell, const std::vector<float>& xs, const std::vector<float>& ys);
  // Stops what moves the object, and leaves it as it is at the end of that clip.
  static void PoseAtEndOf(const Ref<SceneObject>& object, std::string_view clip);

  Ref<Clip> flippingAnimation, feFlippingAnimation;  // the leap, and that of those that come out of coins
  Ref<Clip> resetAnimation;
  std::vector<Ref<Clip>> wildExpansionAnimations;  // by the row in which they begin
  float totalTimeToLerp = 0.6f;
  std::vector<float> symbolXPositions, symbolYPositions;  // by reel, and by row
  std::vector<Ref<SceneObject>> wildSymbolObjects;
  std::vector<Ref<SceneObject>> wildSymbolParentObjects;    // each has three of them
  std::vector<Ref<SceneObject>> expandingWildsReelObjects;  // a child for each row, and the cell is below that
  std::vector<Ref<SceneObject>> anticipationReels;          // before the lights of a near win
  std::vector<Ref<SceneObject>> feHybridObjects, bonusHybridObjects;
  Ref<GenericDataForwarderBase> wildDataForwarder;
  Ref<ReelContainerBase> currentReelContainer;
  Ref<WinsForwarder> winsForwarder;
  Ref<ISymbolWindowForwarder> symbolWindowForwarder;
  ConditionObject precogActiveCondition;
  Ref<SetableCondition> wildsCompletedMove;
  Ref<SetableCondition> reel2ExpandConditional, reel3ExpandConditional, reel4ExpandConditional;
  Ref<AudioHolder> coinStartAudioHolder, coinLandedAudioHolder, expandingAudioHolder;
  Ref<ColorsContainer> linesWinBoxColorsContainer, scatterWinBoxColorsContainer;
  bool isFreeGames = false;

 protected:
  void OnStarted() override;

 private:
  void OnDataReceived(const ForwarderData& data);
  void OnWinsDataReceived(const WinList& wins);
  void SymbolWindowData(const SymbolNames& window);
  void OnSpinStart();
  void PerformOnStop();
  void ReelSlammed(int reel);
  void SlammedWildLocations(int reel);

  // Works out from the names which object lies where.
  void FindWildSymbolLocations();
  void AddWild(int reel, int row, int multiplier);
  void ActivateParentObjects();
  void SnapWildLocations();
  void PlaceWilds();
  void EnableExpandWildObjects(int reel);
  void ShowExpandedReels();
  void ShowExpandingMultipliers(bool dim, bool instant);
  void BeAtRest(const WildLocationStruct& wild) const;
  void SetMoved(bool moved);

  Routine LerpWilds();
  Routine PlaceAfterScaling();
  Routine SetWildParentBack();
  void PutBack();

  std::vector<Ref<CRVWildOverlayHolder>> CellsOf(int reel) const;
  Ref<CRVWildOverlayHolder> HolderAt(const SymbolLocation& cell) const;
  glm::vec3 PlaceOf(const SymbolLocation& cell) const { return PlaceOf(cell, symbolXPositions, symbolYPositions); }
  glm::vec3 PlaceOf(const WildLocationStruct& wild) const { return PlaceOf({wild.rowNum, wild.heightNum}); }

  WildNames wildDataArray;
  std::vector<int> savedSymbolReelLocations;
  std::vector<WildLocationStruct> wildLocationList;
  std::vector<int> reelsWithExpandingWilds;
  std::vector<int> expandingStartLocations;      // by the list above
  std::vector<int> expandingWildMultiplierList;  // by reel
  bool isKnown = false;  // where they are; before the first spin they stand as the scene has them
  bool hadExpandedPrevious = false;
  bool hasBonusAnticipation = false;
  bool feTriggered = false;
  std::vector<SymbolLocation> previousFELocations, currentFELocations;
  std::vector<Ref<CRVWildOverlayHolder>> wildsWithActiveWinBoxes;
  RoutineHandle flight, settling;
  DelayCallback delayFinished;
};

// A step that dims what the donkeys wear while the player waits for something else, or lights it again.
class CRVMovingWildPrecogDimDelay : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override { fields(NAMED(wildOverlayController, dim)); }

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  Ref<CRVMovingWildOverlays> wildOverlayController;
  bool dim = false;
};

}  // namespace Games::CorVandi
