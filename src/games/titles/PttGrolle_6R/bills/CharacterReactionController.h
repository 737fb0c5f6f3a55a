#pragma once

#include "games/bonuses/picks/rounds/SinglePickController.h"

namespace Games::PttGrolle_6R {

using namespace Games::Shared;

// What the nurse and Joe think of an amount on the bill. Great ones they always comment on, the others now and then.
class CharacterReactionController final : public Component {
 public:
  // So many times the bet on a line.
  struct RoundThreshholds {
    void Describe(Fields& fields) { fields(NAMED(medium, high)); }

    double medium = 0, high = 0;
  };

  void Describe(Fields& fields) override;

  // Calls back once, when both are done.
  void Play(std::int64_t pickAmount, const Event<>& callback);
  // Ends it at once. Nobody is called back.
  void Slam();

  Ref<MultiRoundPickController> pickController;  // its round says what is much
  std::vector<RoundThreshholds> threshholds;
  std::vector<int> oddsReactionOccurs;  // [1, 3]: once in three times
  DelayObject nurseBodyMovements, nurseJump;
  DelayObject nurseHighPickReactions, joeHighPickReactions;
  DelayObject nurseMediumLowPickReactions, joeMediumPickReactions, joeLowPickReactions;

 private:
  enum class Grade { Low, Medium, High };

  Grade GradeOf(std::int64_t pickAmount) const;
  bool PerformCharacterReactions() const;
  void GoOn();
  void StepComplete(IDelayElement&) { GoOn(); }

  std::vector<DelayObject> steps;  // that are still to come, the next one last
  DelayObject activeDelay;
  Event<> reactionCallback;
};

}  // namespace Games::PttGrolle_6R
