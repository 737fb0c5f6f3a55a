#pragma once

#include "BQTTop5PickController.h"
#include "games/core/steps/Step.h"

namespace Games::BramboQuist {

class BQTWorldRecordPickController;

// What is on the table in one round of the record: burgers, a chow-down, and the cow that ends it.
class BQTWorldRecordRoundRevealFlow final : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;

  void PlaySymbolRevealAnimations();
  void SlamSymbolRevealAnimations();
  void PlaySummaryRevealAnimations() const { RevealSummary(false); }
  void SlamSummaryRevealAnimations() const { RevealSummary(true); }
  void Cleanup() override;

  Ref<AudioHolder> cow, chowDown, burger, pressed, tile;
  int roundIndex = 0;
  std::vector<Ref<ClipPlayer>> buttonAnimators;
  Ref<BQTWorldRecordPickController> pickController;
  std::vector<std::string> PickTypes;  // what the player finds, and then the others
  int pickedIndex = -1;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  std::string PickedType() const { return PickTypes.empty() ? "" : PickTypes.front(); }
  std::string ClipAt(int position, const std::string& type) const;
  void ShowAll(bool slam);
  void RevealSummary(bool slam) const;
  Routine Wait();
  void LightTheCow();

  Ref<ClipPlayer> cowAnimation;
};

// One round: the player picks once.
class BQTWorldRecordSingleRoundController final : public SinglePickController {
 public:
  void Describe(Fields& fields) override;

  void HandleServerData(const INetworkData& node) override;
  // Shows a round that the player has finished before he left.
  void UpdateAfterPowerhit(const INetworkData& node);

  std::vector<Ref<Label>> buttonValues;
  Ref<BQTWorldRecordRoundRevealFlow> revealFlowController;
  DelayObject updatePowerhitPresentation;
  std::int64_t totalRoundWin = 0;  // of the record, after this round

 protected:
  void OnPickSelected(IPickButton& button) override;
  void AssignPickValues() override;

 private:
  void WriteValue(int pickIndex, size_t value);
};

}  // namespace Games::BramboQuist
