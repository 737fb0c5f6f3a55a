#pragma once

#include "HouseOffers.h"
#include "HouseSymbolHolder.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/TimedStep.h"

// What becomes of the house that the player has picked, and of the offer for it.
namespace Games::DovCrestle_5R {

// Adds up what was offered for one house, and writes it above the reel on which the house stands. Others may stand
// there, too: the meter shows what all of them have brought.
class HHDelayedUpdatePickedMeter : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(meter, meterList, neighbours)); }

  std::int64_t PickValue() const { return pickValue; }
  void AddPickValue(std::int64_t value);
  std::int64_t ReelTotal() const;
  void Cleanup() override;

  Ref<Label> meter;
  std::vector<Ref<Label>> meterList;  // by reel
  std::vector<Ref<HHDelayedUpdatePickedMeter>> neighbours;
  std::int64_t MeterTotalValue = 0;

 protected:
  void Perform() override;

 private:
  std::int64_t pickValue = 0;
};

struct HouseHuntingBonusTextAreaDisplay {
  void Describe(Fields& fields) { fields(NAMED(pickIndex, textAreas)); }

  int pickIndex = 0;
  std::vector<Ref<Label>> textAreas;
};

// Writes the offers on the houses.
class HouseHuntingPickValueDisplay : public Component,
                                     public virtual IPickValueDataListener<HouseHuntingBonusPickValueData> {
 public:
  void Describe(Fields& fields) override { fields(NAMED(pickMeterDelays, pickDisplays)); }
  void UpdatePickValueData(const Picks& picksData) override;

  std::vector<Ref<HHDelayedUpdatePickedMeter>> pickMeterDelays;  // by pick index
  std::vector<HouseHuntingBonusTextAreaDisplay> pickDisplays;
};

struct HouseHuntingBonusRevealDisplay {
  void Describe(Fields& fields) {
    fields(NAMED(pickIndex, parentObject, foregroundAnimation, dimmerObject, houseSymbolHolder));
  }

  int pickIndex = 0;
  Ref<SceneObject> parentObject;
  Ref<ClipPlayer> foregroundAnimation;
  Ref<SceneObject> dimmerObject;
  Ref<HouseSymbolHolder> houseSymbolHolder;
  bool offerRejected = false;
};

struct HouseHuntingAnimationHolder {
  void Describe(Fields& fields);

  Ref<Clip> selectedClip;
  Ref<Clip> dimCreditsClip, dimCreditsORClip, litCreditsClip;
  Ref<Clip> carOnClip, carOffClip;
  Ref<Clip> houseIdleClip, houseFlipClip, houseSplitClip, houseOfferRejectedClip, houseResetClip;
};

// The car drives off. The offer stands, or the house splits.
class HouseHuntingBonusDelayedRevealPick : public TimedStep,
                                           public virtual IPickValueDataListener<HouseHuntingBonusPickValueData> {
 public:
  void Describe(Fields& fields) override { fields(NAMED(pickButtonContainer, pickDisplays, pickAnimations)); }

  void OnPickSelected(IPickButton& pickButton) { currentPickIndex = pickButton.PickIndex(); }
  void ForcePickSelected(IPickButton& pickButton) { OnPickSelected(pickButton); }
  void UpdatePickValueData(const Picks& picksData) override;

  Ref<IPickButtonContainer> pickButtonContainer;
  std::vector<HouseHuntingBonusRevealDisplay> pickDisplays;  // by pick index
  HouseHuntingAnimationHolder pickAnimations;

 protected:
  void OnCreated() override;
  void Perform() override;
  void Rest() override;
  Routine DelayForTime() override { return WaitForReveals(); }

 private:
  Routine WaitForReveals();
  bool InPlay(size_t house) const;
  void DimOthers() const;

  int currentPickIndex = -1;
};

}  // namespace Games::DovCrestle_5R
