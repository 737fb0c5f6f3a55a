#pragma once

#include "IAnticipationPattern.h"
#include "IAnticipationPresentation.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/reels/ISymbolWindowForwarder.h"
#include "games/core/reels/ReelContainerBase.h"

namespace Games::Shared {

// Two scatters are down, and the third reel still spins. Whenever a reel lands, the patterns look how near a win is,
// and the presentations make the most of it.
class AnticipationController : public Component, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override;

  void AllDataForwarded(const std::string& command) override;

  // Says of all reels, or of these, whether they have landed. The patterns don't hear of it.
  void SetReelsStopped(bool reelStopped) { stoppedReels->assign(stoppedReels->size(), reelStopped); }
  void SetReelsStopped(const std::vector<int>& reelsToReset, bool reelStopped);
  // For games that change reels by other means than a spin. They tell the patterns themselves.
  void ManualPerformAnticipation(int reelToCheck, bool isCascade);

  Ref<ISymbolWindowForwarder> symbolWindowForwarder;
  Ref<ReelContainerBase> reelContainer;
  bool setReelStoppedOnBounce = true;  // a reel has landed when it begins to bounce; else when it rests
  std::vector<Ref<IAnticipationPattern>> allAnticipationPatterns;  // none: all below the controller
  // Asked when a reel bounces, when it rests, and on request.
  std::vector<Ref<IAnticipationPresentation>> bouncePresentationObjects;
  std::vector<Ref<IAnticipationPresentation>> stoppedPresentationObjects;
  std::vector<Ref<IAnticipationPresentation>> manualPresentationObjects;

 protected:
  void OnCreated() override;
  void FindPatterns();  // when none are listed

  virtual void ReelContainer_Slammed(int reelSlammed);
  // Lets the patterns see all reels land in order, those that have landed already being there from the start or not.
  virtual void SendStoppedData(bool useCurrentStopData);
  virtual void SymbolWindowForwarder_SymbolWindowChanged(const SymbolNames& newSymbolWindow, bool reelStripsChanged);
  virtual void ReelContainer_FirstReelStarted();
  virtual void ReelContainer_ReelBounced(int reelStartingBounce);
  virtual void ReelContainer_ReelStopped(int stoppedReel);
  // Asks these, now that the reel has landed.
  void Perform(const std::vector<Ref<IAnticipationPresentation>>& presentations, int reel, bool slammed) const;

  StoppedReels stoppedReels;
  bool allReelsSlammed = false;
  SymbolNames latestSymbolWindow;

 private:
  void ReelLanded(int reel, bool counts, const std::vector<Ref<IAnticipationPresentation>>& presentations);
};

}  // namespace Games::Shared
