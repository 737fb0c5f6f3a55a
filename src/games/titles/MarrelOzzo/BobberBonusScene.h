#pragma once

#include "BobberBonusPickDataHolder.h"
#include "games/bonuses/picks/cycles/PickBonusHosts.h"
#include "games/bonuses/picks/reveals/RevealLoop.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/flow/locations/DelayedSetNextGameLocation.h"
#include "games/core/media/animation/DelayedAnimation.h"
#include "games/core/steps/Step.h"

// A visit to a lake: the player throws out his bobbers, and sees one by one what bites. A trophy takes him to the
// animals, and they send him back to the lake.
namespace Games::MarrelOzzo {

// Shows one catch after another. A tap ends it.
class BobberRevealDelay final : public Step,
                                public virtual ICleanup,
                                public PresentingPickListener,
                                public virtual IPowerhitPickListener {
 public:
  void Describe(Fields& fields) override;

  void UpdatePowerhitPick(int pickIndex) override { seen = pickIndex + 1; }
  void Cleanup() override { seen = 0; }

  Ref<BobberBonusPickDataHolder> pickDataHolder;
  DelayObject bobberDelay, postBobberDelay;

 protected:
  void OnCreated() override;
  void Perform() override;
  void Rest() override;

 private:
  void Show(int half);
  void HasSeen(int halves) { seen = halves / 2; }

  RevealLoop reveals;  // each catch has two halves: it comes up, and it goes
  int seen = 0;
  bool isShowing = false;
};

class BobberBonusPickPresentation final : public SequentialPickBonusPresentation {
 public:
  void Describe(Fields& fields) override;

  void StartPresentation() override;
  void Cleanup() override;
  void OnSubBonusPowerhitLoad() { StartDelay(subBonusPowerhitLoadedDelay); }

  ConditionObject subBonusTransitionCondition;  // fails while the player is with the animals
  DelayObject postSubBonusPowerhitDelay;        // he comes back from them, and no flow waits for him here
  DelayObject subBonusPowerhitLoadedDelay;      // the game opens there: the lake looks as he has left it

 protected:
  void InvokeAllPicksComplete() override;

 private:
  bool isOver = false;  // the flows of the visit have ended
};

class BobberBonusSceneController final : public PickBonusSceneController {
 public:
  void Describe(Fields& fields) override;
  void OnPowerHitGameLoaded(const std::string& feature, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;

  std::string subBonusFeatureName;
};

// From a lake to its animals, and back.
class BobberBonusSetNextLocationDelay final : public DelayedSetNextGameLocation {
 public:
  void Describe(Fields& fields) override;

  Ref<BobberBonusStringPrefabHelper> currentLocationHelper, nextLocationHelper;

 protected:
  void OnCreated() override;
};

// A movement that several parts of a lake share.
class BobberBonusAnimationPrefabHelper final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(animation)); }
  const Ref<Clip>& Animation() const { return animation; }

  Ref<Clip> animation;
};

class BobberBonusDelayedAnimation final : public DelayedAnimation {
 public:
  void Describe(Fields& fields) override;

  Ref<BobberBonusAnimationPrefabHelper> animationHelper;

 protected:
  void OnCreated() override;
};

// Bonuses are won by ways, but in a game with forty lines by lines.
class LinesSummaryTextController final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(LinesPlayed, TopText, BottomText)); }

  Ref<GenericDataForwarder> LinesPlayed;
  Ref<Label> TopText, BottomText;

 protected:
  void OnCreated() override;

 private:
  void DataReceived(const ForwarderData& data);
};

}  // namespace Games::MarrelOzzo
