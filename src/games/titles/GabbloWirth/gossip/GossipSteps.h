#pragma once

#include "GossipAwards.h"
#include "games/core/steps/TimedStep.h"

// The gossip, step by step.
namespace Games::GabbloWirth {

// Everybody is at home, and nobody has said anything.
class DelayedGossipBonusSetup : public Step {
 public:
  void Describe(Fields& fields) override;

  Ref<CharacterSlotsController> characterSlotsController;
  Ref<DimController> dimController;
  Ref<CharacterAwardController> characterAwardController;
  Ref<TotalBonusTextController> totalBonusTextController;
  Ref<OutlinesController> outlinesController;

 protected:
  void Perform() override;
};

// They come to their windows.
class DelayedFlipCharacters : public TimedStep {
 public:
  void Describe(Fields& fields) override { fields(NAMED(characterAnimationsController, flipInstantly)); }

  Ref<CharacterAnimationsController> characterAnimationsController;
  bool flipInstantly = false;

 protected:
  void Perform() override;
  Routine DelayForTime() override;
};

// Whoever comes back finds all that has been told.
class DelayedGossipBonusPowerhitSetup : public Step, public virtual IDataListener<IGossipBonusParameters> {
 public:
  void Describe(Fields& fields) override;
  void UpdateData(const IGossipBonusParameters& data) override { gossipData = data; }

  Ref<OutlinesController> outlinesController;
  Ref<GuaranteedCallController> guaranteedCallController;
  Ref<CharacterAwardController> characterAwardController;
  Ref<CurrentCallData> currentCallData;

 protected:
  void Perform() override;

 private:
  IGossipBonusParameters gossipData;
};

// One neighbour calls the next, and is worth something. The last one calls whoever began. A player in a hurry sees only
// what the others are worth.
class DelayedPresentCalls : public Step, public virtual IDataListener<IGossipBonusParameters> {
 public:
  void Describe(Fields& fields) override;
  void UpdateData(const IGossipBonusParameters& data) override { gossipBonusData = data; }

  // What goes on ends, and everybody is as before a call.
  virtual void Slam();
  virtual void PresentQuickResults();
  virtual void SlamQuickResults();

  Event<> QuickResultsPresentationComplete;

  Ref<CharacterAnimationsController> characterAnimationsController;
  Ref<OutlinesController> outlineController;
  Ref<DimController> dimController;
  Ref<MessageBubbleController> messageBubbleController;
  Ref<ArrowDisplayController> arrowDisplayController;
  Ref<GuaranteedCallController> guaranteedCallController;
  Ref<CharacterAwardController> characterAwardController;
  Ref<CharacterSlotsController> characterSlotsController;
  Ref<CurrentCallData> currentCallData;
  DelayObject onPresentQuickCall, onPresentQuickCallInvalid;

 protected:
  void Perform() override;
  virtual Routine PresentChain();
  virtual Routine PresentCall(int caller);
  virtual Routine PresentQuickResultsInTurn();

 private:
  Routine PresentTalk(int caller, int receiver, bool firstCall);

  IGossipBonusParameters gossipBonusData;
  int callsRemaining = 0;
  std::vector<bool> guaranteedCalls;
  Ref<CharacterMessages> pickedCharacterMessages;
  int currentCallerIndex = -1, currentReceiverIndex = -1;
  bool displayingQuickResults = false;
  bool lastCall = false;
};

class DelayedPresentQuickResults : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(presentCalls)); }

  Ref<DelayedPresentCalls> presentCalls;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void ResultsComplete() { Finish(); }

  bool delayActive = false;
};

// All of it is counted once more.
class DelayedPresentSummary : public Step, public virtual IDataListener<IGossipBonusParameters> {
 public:
  void Describe(Fields& fields) override;
  void UpdateData(const IGossipBonusParameters& data) override { gossipBonusData = data; }

  Ref<TotalBonusTextController> totalBonusTextController;
  Ref<CharacterAwardController> characterAwardController;
  Ref<ArrowDisplayController> arrowDisplayController;
  Ref<MultiplierWindowController> multiplierWindowController;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void SummaryComplete() { Finish(); }
  // 1 when nobody makes it worth more.
  int MultiplierAmongCallers() const;

  IGossipBonusParameters gossipBonusData;
};

class DelayedGossipBonusCleanup : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(currentCallData)); }

  Ref<CurrentCallData> currentCallData;

 protected:
  void Perform() override;
};

}  // namespace Games::GabbloWirth
