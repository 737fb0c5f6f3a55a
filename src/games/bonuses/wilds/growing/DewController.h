#pragma once

#include "DewSetController.h"
#include "games/bonuses/overlays/OverlayController.h"
#include "games/bonuses/wilds/LastingWilds.h"
#include "games/core/data/IBetInfoForwarder.h"
#include "games/core/data/wins/IWinData.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

class DimInvalidDews;

// Wilds that become one row longer with each spin, in the direction of an arrow. Two may cross on their reel. Once the
// reels stand, they are symbols on them like others.
class DewController : public LastingWilds {
 public:
  // The places of a reel's cells, from the top row down.
  struct ListOfTransforms {
    std::vector<Ref<SceneObject>> list;
    void Describe(Fields& fields) { fields(NAMED(list)); }
  };

  void Describe(Fields& fields) override;
  void AllDataForwarded(const std::string& command) override;

  // Shows those of the bet, as the game opens.
  void HandlePowerhit() { ShowLeft({}); }
  // Shows them as they are between spins.
  void SetupOverlays();
  void DeleteItems();
  void SlamInProgressPresentation();
  // Something below them is to be seen.
  void FadeOverlays(const SymbolLocation& location);
  void SlamFadeOverlays(const SymbolLocation& location);

  // What the last spin has brought is still coming.
  bool PresentationInProgress() const { return presentationInProgress; }
  Event<> OnPresentationComplete;

  Ref<DewDataForwarder> dewDataForwarder;
  Ref<IBetInfoForwarder> betInfoForwarder;
  Ref<OverlayController> overlayController;  // of what lies on symbols, and stays there when they become wilds
  Ref<Dew> dewTemplate;
  std::vector<ListOfTransforms> dewParents;                             // by reel
  DelayObject preSwapBetStopChangedDealy, postSwapBetStopChangedDealy;  // around a change of the bet
  DelayObject onPresentationCompleteDelay;
  Ref<DimInvalidDews> dimInvalidDews;

 protected:
  void OnCreated() override;
  void CoverReels() override;
  void EndLastSpin() override;
  void ShowReply() override;
  void ShowAtRest() override;
  void ShowBet(int betStop) override;

  virtual void SpawnSwappedSymbol(int reel, const IDewSet::Wild& wild, Symbol& currentSymbol);

 private:
  using Sets = std::vector<Owned<DewSetController>>;

  void ShowLeft(const DelayObject& afterwards);
  void OnSpinResult(const DewSets& sets);
  void OnBetInfo(const IBetInfo& info) { spinResponseBetStop = info.CurrentBetStop; }
  void OnReelStopped(int reel);
  void OnSlammed(int reel);
  void InitilizeSetsForData(const DewSets& newData);
  void AddSet(int reel, const IDewSet& set);
  void OnSetComplete(DewSetController& set);
  void OnPostExpansion(DewSetController& set, int rowAdded);
  void FinishWhenReelsStand();
  Routine Finish();
  void SetDewObjectStatus();
  // Calls it for each set of that reel, or of all reels.
  void ForSets(const std::function<void(DewSetController&)>& what, int reel = -1) const;

  DewSets dewData;   // what is shown
  DewSets nextData;  // what the reply says
  std::map<int, Sets> activeDewSetsPerReel;
  Sets setsToRemove;  // they shine a little longer
  int setPresentationsRemaining = 0;
  bool isTold = false;        // by the reply that is being forwarded
  bool isPassedOver = false;  // the last one was about these reels, and has said nothing of them
  int spinResponseBetStop = -1;
  bool presentationInProgress = false;
  RoutineHandle finishing;
};

}  // namespace Games::Shared
