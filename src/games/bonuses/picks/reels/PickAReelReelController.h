#pragma once

#include "PickAReelDataForwarder.h"
#include "games/bonuses/overlays/OverlayController.h"
#include "games/bonuses/picks/buttons/IPickButton.h"
#include "games/bonuses/picks/flows/PickBonusDataForwarder.h"
#include "games/core/data/reels/ReelStripsDataForwarder.h"
#include "games/core/reels/Reel.h"

namespace Games::Shared {

// One of the three reels that come up. Each time it turns the strip of another reel, with the symbols of the scene that
// has it.
class PickAReelReel : public Reel {
 public:
  void Initialize(int reelStop, SymbolPool& symbolPoolToUse, const std::vector<std::string>& reelStripToUse,
                  bool allowPendingSlam) override;
};

// Lets the player pick one of three reels for one that does not stop. It stands in the scene "PickAReel", for all
// scenes of the game that have such reels. What is seen of it stands in flows, which also open the buttons and close
// them:
//
//   IntroFlow                 the three come up and spin, and the player may pick
//   PickSelectionFlow         they stop, and show what the player has picked and missed
//   OutroFlow                 makes room for the reel that the player has picked it for
//   cleanupDelayController    that reel has landed
class PickAReelReelController : public Component, public virtual IPickBonusDataForwarder {
 public:
  void Describe(Fields& fields) override;

  // Empty while no game has such a scene.
  static Ref<PickAReelReelController> Instance() { return instance; }

  void SetUpReels(bool isFreeGames, int reelIndex, const Counted<PickAReelInfo>& info);
  void StartPickAReelCleanupDelay();

  const std::vector<Ref<Reel>>& GetReels() const { return Reels; }
  bool GetPickAReelActive() const { return pickAReelActive; }
  int PickAReelReelIndex() const { return pickAReelReelIndex; }  // the reel that does not stop
  int PickedIndex() const { return pickedIndex; }                // -1 while the player has yet to pick

  // The player gets the first info, and the others lie where he could have picked.
  void AssignPicks();
  // What that one of the three reels shows. nullptr before they have stopped.
  const PickAReelIndividualPickInfo* PickAt(int pickIndex) const;

  // For steps that go by the pick. The server hears of it, but does not tell.
  const std::optional<IPickBonusData>& Data() const override { return data; }
  void ForwardData(const INetworkData&) override {}

  Event<int> PickAReelFinished;  // the reel that the player has picked for

  std::vector<Ref<Reel>> Reels;
  Ref<ReelStripsDataForwarder> baseGameReelStripsDataForwarder;
  Ref<ReelStripsDataForwarder> freeGamesReelStripsDataForwarder;
  Ref<SymbolPool> baseGameSymbolPool;
  Ref<SymbolPool> freeGamesSymbolPool;
  DelayObject IntroFlow;
  DelayObject PickSelectionFlow;
  DelayObject OutroFlow;
  DelayObject cleanupDelayController;
  Ref<IPickButtonContainer> pickButtonContainer;
  // What lies on their symbols.
  Ref<OverlayController> overlayController;
  Ref<OverlayDataForwarderBase> overlayDataForwarder;
  std::vector<std::string> symbolPriorities;  // as in the forwarder, so that it lies where it will be in the end

 protected:
  void OnCreated() override { instance = this; }
  void OnStarted() override;
  void OnDestroyed() override;

 private:
  void OnPickSelected(IPickButton& button);
  void OnPickSelectionFinished(IDelayElement&);
  void OnOutroFinished(IDelayElement&);
  void OnReelStopped(int pickIndex);
  void GiveBackDash();
  PickAReelInfo::Reel* Offer() const;

  static inline Ref<PickAReelReelController> instance;

  Counted<PickAReelInfo> pickAReelInfo;
  int pickAReelReelIndex = -1;
  int pickedIndex = -1;
  bool pickAReelActive = false;
  bool picksAreAssigned = false;
  bool holdsDash = false;
  std::optional<IPickBonusData> data;
};

}  // namespace Games::Shared
