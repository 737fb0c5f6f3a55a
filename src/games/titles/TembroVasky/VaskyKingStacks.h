#pragma once

#include "games/bonuses/kingstacks/KingStackController.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/steps/Step.h"

namespace Games::TembroVasky {

using namespace Shared;

// Base game and free games have king stacks of their own. It takes those of the one that is played.
class VaskyKingStackController : public KingStackController {
 public:
  void Describe(Fields& fields) override;
  void AllDataForwarded(const std::string& command) override;
  // Without any, the reels have their strips as they were.
  void EvaluateWithData(const std::optional<ForwarderData>& updatedData);

  Ref<GenericDataForwarder> freeGamesKingStackForwarder;
  Ref<SetableCondition> freeGamesStartedCondition;

 protected:
  void OnCreated() override;
  void OnKingStackDataUpdated(const ForwarderData& newData) override;
  virtual void OnFreeGamesKingStackDataUpdated(const ForwarderData& newData);

 private:
  bool FreeGamesStarted() const { return freeGamesStartedCondition && freeGamesStartedCondition->Passes(); }
  void PutIntoStrips(const std::optional<ForwarderData>& data);
};

// Finds the king stacks of the base game again, for a player who comes back from the free games.
class VaskyKingStackDataStorage : public Step, public virtual IPreDataForwardedListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(baseGameKingStackForwarder, kingStackController)); }
  void PreDataForwarded(const std::string& command) override;

  Ref<GenericDataForwarder> baseGameKingStackForwarder;
  Ref<VaskyKingStackController> kingStackController;

 protected:
  void OnCreated() override;
  void Perform() override;

 private:
  void OnKingStackDataUpdated(const ForwarderData& newData) { baseGameKingStackData = newData; }

  std::optional<ForwarderData> baseGameKingStackData;  // of the last reply
};

}  // namespace Games::TembroVasky
