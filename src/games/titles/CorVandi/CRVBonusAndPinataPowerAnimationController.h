#pragma once

#include "CRVMovingWildOverlays.h"
#include "games/core/flow/powerhit/NumberForEachBet.h"
#include "games/core/reels/Reel.h"

namespace Games::CorVandi {

// Tells what a donkey hides when it stands on a piñata or on a coin: words lie over it, as it counts for both. Three
// coins shake, as if something wanted to get out. Conditions tell the scene when it may go on. There are no coins in
// free games.
class CRVBonusAndPinataPowerAnimationController : public Component,
                                                  public virtual IWinCyclePresentationElement,
                                                  public virtual IPreDataForwardedListener,
                                                  public virtual IAllDataForwardedListener,
                                                  public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override;

  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;
  void PreDataForwarded(const std::string& command) override;
  void AllDataForwarded(const std::string& command) override;
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  Ref<ISymbolWindowForwarder> symbolWindowForwarder;
  Ref<WinsForwarder> winsForwarder;
  Ref<ReelContainerBase> reelContainer;
  std::vector<Ref<SceneObject>> bnHybridObjects;    // for each reel
  std::vector<Ref<SceneObject>> feHybridObjects;    // for each of the middle reels
  std::vector<Ref<SceneObject>> feCoinFlipObjects;  // likewise
  std::vector<float> symbolXPositions, symbolYPositions;
  Ref<CRVMovingWildOverlays> wildOverlaysController;
  Ref<Reel> reel0ForBonus, reel1ForPinataPower, reel2ForPinataPower, reel3ForPinataPower;
  Ref<SetableCondition> bnIntrosNotPlayingCondition;
  std::vector<Ref<SetableCondition>> bnIntroNotPlayingConditions;  // for each reel
  Ref<SetableCondition> setableBNHybridReel0;                 // a piñata stands there beside one that a donkey hides
  std::vector<Ref<SetableCondition>> bnHybridMoveUpSetables;  // for each reel
  ConditionObject precogConditional;
  bool isFreeGames = false;
  Ref<NumberForEachBet> herd;  // 1 while it waits in the coins: it breaks out with this bet only

 protected:
  void OnStarted() override;

 private:
  using Cells = std::vector<SymbolLocation>;

  void SymbolWindowDataReceived(const SymbolNames& window);
  void WinsDataReceived(const WinList& wins);
  void OnSpinStart();
  void OnReelStop(int reel);
  void AllReelsStop();
  void OnReelSlam(int reel);
  void BetShown(int herdWaits);
  void BnSymbolRemoved(const SymbolSpawnEventArgs& removed);
  void FeSymbolRemoved(const SymbolSpawnEventArgs& removed);

  // The words for that cell, or nothing.
  Ref<SceneObject> BonusText(const SymbolLocation& cell) const { return At(bnHybridObjects, cell.reel); }
  Ref<SceneObject> PinataPowerText(const SymbolLocation& cell) const { return At(feHybridObjects, cell.reel - 1); }
  static Ref<SceneObject> At(const std::vector<Ref<SceneObject>>& objects, int index);
  static SceneObject* InnerText(const Ref<SceneObject>& text);
  void Place(const Ref<SceneObject>& object, const SymbolLocation& cell) const;
  void PlaceTexts(const char* bonusPose, const char* pinataPowerPose);
  void PlaceHybrid();
  void PoseBoxes(const Counted<IWinData>& win, const char* bonusPose, const char* pinataPowerPose) const;
  void PlaceCoins();
  void IntrosAreOver();

  Routine PlayBonusText(int reel, bool expanding);
  Routine PlayCoinFlip();
  Routine RemoveCoin(Ref<SceneObject> coin);

  Cells listOfFeHybridLocation, listOfBnHybridLocation, listOfCoinLocation;
  bool feTriggered = false;
  std::array<bool, 3> feMoveUpConditions{};
  std::array<bool, 5> bnMoveUpConditions{};
  int bnIntrosPlaying = 0;
  Ref<Symbol> bonusSymbolReel0;
  DelayCallback delayFinished;
};

}  // namespace Games::CorVandi
