#pragma once

#include "games/bonuses/jackpotmarks/MarkData.h"
#include "games/bonuses/progressives/JackpotAvailability.h"
#include "games/core/reels/ReelContainerBase.h"
#include "games/core/rules/GameRulesController.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// Symbols that suit a mark equally well.
struct StringList {
  std::vector<std::string> innerList;
  void Describe(Fields& fields) { fields(NAMED(innerList)); }
};

// Where on a reel a mark may lie: above the window, in each row, and below it.
struct ReelPositions {
  std::vector<Ref<SceneObject>> reelPositions;
  void Describe(Fields& fields) { fields(NAMED(reelPositions)); }
};

// What the marks have to know of a game, for games that have them in their own scene. The parts of the marks take it
// from here.
class LegacyGrommundJackpotManager : public Component {
 public:
  void Describe(Fields& fields) override;

  std::vector<std::vector<std::string>> GroupedSymbolPriorityList() const;

  std::string gameName;
  Ref<ReelContainerBase> reelContainer;
  Ref<GameRulesController> gameRulesController;
  int lastEligibleIndexOverride = -1;           // no first mark from this reel on; -1: from the last one on
  std::vector<std::string> symbolPriorityList;  // the best first; "GH" is a place without a symbol
  std::vector<StringList> groupedSymbolPriorityList;
  bool randomizeSymbolPriorityList = false;  // all of a list are as good
  std::vector<ReelPositions> reelStopPositions;
};

// Whether the jackpots can be won with the bet.
class LegacyGrommundJackpotAvailability : public JackpotAvailability {
 public:
  void Describe(Fields& fields) override;

  Ref<LegacyGrommundJackpotManager> legacyGrommundJackpotManager;

 protected:
  void OnEnabled() override;
};

// These answer for the moment of the question, and nobody is told when they change.

class LegacyGrommundJackpotEligibilityCondition : public Component, public virtual IConditional {
 public:
  void Describe(Fields& fields) override { fields(NAMED(availability)); }
  bool Passes() const override { return availability && availability->Available(); }

  Ref<LegacyGrommundJackpotAvailability> availability;
};

class LegacyGrommundJackpotWinCondition : public Component, public virtual IConditional {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dataForwarder)); }
  bool Passes() const override { return dataForwarder && dataForwarder->Win(); }

  Ref<LegacyGrommundJackpotDataForwarder> dataForwarder;
};

// The bet has become high enough, or is so no longer. Passes once.
class LegacyGrommundJackpotIdleRestartCondition : public Component, public virtual IConditional {
 public:
  void Describe(Fields& fields) override { fields(NAMED(availability)); }
  bool Passes() const override { return std::exchange(slammed, false); }

  Ref<LegacyGrommundJackpotAvailability> availability;

 protected:
  void OnCreated() override;

 private:
  void AvailabilityHandler(bool) { slammed = true; }

  mutable bool slammed = false;
};

// The casino's first popups are gone. Passes once.
class LegacyGrommundJackpotPopupClosedCondition : public Component, public virtual IConditional {
 public:
  bool Passes() const override { return std::exchange(popupsClosed, false); }

 protected:
  void OnCreated() override;

 private:
  void PopupsHandler();

  mutable bool popupsClosed = false;
};

// One step while the jackpots can be won, and another while they cannot.
class LegacyGrommundJackpotEligibleDelayController : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override { activeDelayElement->InterruptReset(callDelayFinished); }

  Ref<LegacyGrommundJackpotEligibilityCondition> condition;
  DelayObject eligibleDelay, ineligibleDelay;
  bool playOnlyIfConditionChanged = false;  // since the last time

 protected:
  void OnCreated() override { currentStateOfCondition = condition && condition->Passes(); }
  virtual void ExecuteDelayFinished(const DelayCallback& callback) { callback(*this); }

 private:
  DelayObject activeDelayElement;
  bool currentStateOfCondition = false;
};

}  // namespace Games::Shared
