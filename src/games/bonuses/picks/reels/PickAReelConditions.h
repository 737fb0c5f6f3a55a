#pragma once

#include "PickAReelDataForwarder.h"
#include "games/core/conditions/IConditional.h"

// Questions about reels that the player picks. They are asked when it matters: none of them tells that it changes.
namespace Games::Shared {

// Passes when the last spin has such reels.
class PickAReelActiveConditional : public Component, public virtual IConditional {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dataForwarder)); }
  bool Passes() const override { return dataForwarder && dataForwarder->Info()->IsActive(); }

  Ref<PickAReelDataForwarder> dataForwarder;

 protected:
  bool IsAbout(std::string_view type) const { return dataForwarder && dataForwarder->Info()->TypeOfPickAReel == type; }
};

class BigWinPickAReelConditional : public PickAReelActiveConditional {
 public:
  bool Passes() const override { return IsAbout(PickAReelConstants::PICK_A_REEL_BIG_WIN); }
};

class ProgressivePickAReelConditional : public PickAReelActiveConditional {
 public:
  bool Passes() const override { return IsAbout(PickAReelConstants::PICK_A_REEL_PROGRESSIVE); }
};

class BonusPickAReelConditional : public PickAReelActiveConditional {
 public:
  bool Passes() const override { return IsAbout(PickAReelConstants::PICK_A_REEL_BONUS_INITIATION); }
};

// Passes when the player picks for that reel, or has picked for it last.
class ReelIndexPickAReelConditional : public Component, public virtual IConditional {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelIndex)); }
  bool Passes() const override;

  int reelIndex = 0;
};

// Passes when he has picked that one of the three.
class PickAReelSelectedPickConditional : public Component, public virtual IConditional {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelIndex)); }
  bool Passes() const override;

  int reelIndex = 0;
};

// Passes when that was a good one. Nobody knows before the three have stopped.
class PickAReelSuccessfulConditional : public Component, public virtual IConditional {
 public:
  bool Passes() const override { return IsGoodPick(); }
  bool IsGoodPick() const;
};

}  // namespace Games::Shared
