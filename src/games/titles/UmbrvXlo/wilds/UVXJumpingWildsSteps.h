#pragma once

#include "UVXJumpingWildsController.h"
#include "games/core/conditions/IConditional.h"
#include "games/core/steps/TimedStep.h"

// Steps by which the flows of the game let wilds jump.
namespace Games::UmbrvXlo {

// Lets all wilds jump that land in one section, and waits for the last one.
class UVXJumpingWildsDelay : public TimedStep {
 public:
  void Describe(Fields& fields) override { fields(NAMED(sectionWildsJumpTo, jumpingWildsDataForwarder)); }

  UVXConstants::ReelSection sectionWildsJumpTo = UVXConstants::ReelSection::ZOZIDU;
  Ref<UVXJumpingWildsDataForwarder> jumpingWildsDataForwarder;

 protected:
  void OnCreated() override;
  Routine DelayForTime() override;

 private:
  void OnDataReceived(const IJumpingWildDataParameters& data);

  IJumpingWildDataParameters jumps;
};

// Shows all wilds where they land: the player did not want to wait, or comes back.
class UVXSnapOnJumpingWildsDelay : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(jumpingWildsDataForwarder)); }

  Ref<UVXJumpingWildsDataForwarder> jumpingWildsDataForwarder;

 protected:
  void OnStarted() override;
  void Perform() override;

 private:
  void OnDataReceived(const IJumpingWildDataParameters& data) { jumpData = data; }

  IJumpingWildDataParameters jumpData;
};

class UVXDisableJumpingWildsDelay : public Step {
 protected:
  void Perform() override;
};

// Whether wilds jump out of a section in this spin.
class UVXJumpingWildsConditional : public Component, public virtual IConditional {
 public:
  void Describe(Fields& fields) override { fields(NAMED(sectionWildsJumpFrom, dataForwarder)); }

  bool Passes() const override { return passes; }

  UVXConstants::ReelSection sectionWildsJumpFrom = UVXConstants::ReelSection::ZOZIDU;
  Ref<UVXJumpingWildsDataForwarder> dataForwarder;

 protected:
  void OnCreated() override;

 private:
  void OnDataReceived(const IJumpingWildDataParameters& data);

  bool passes = false;
};

}  // namespace Games::UmbrvXlo
