#pragma once

#include "BobberPickDisplay.h"
#include "OzzoController.h"
#include "games/core/dash/slams/ISlamInputDetector.h"
#include "games/core/flow/powerhit/PowerhitRNG.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/media/ParameterizedTextArea.h"

namespace Games::MarrOzzo_5R_720W {

// The player has picked his floats. What has bitten comes up one by one, nobody knows at which float, and Ozzo
// celebrates each of them. Then the others show what they would have brought. A tap ends all that.
class MRZ2BobberRevealController : public Component, public virtual ICleanup {
 public:
  using BobberValues = std::vector<MRZ2TotalBobberValue>;

  void Describe(Fields& fields) override;

  void Cleanup() override { Cleanup(true); }
  // With "resetBobbers" the floats wait for picks again.
  void Cleanup(bool resetBobbers);
  // The list has the picked floats first, and then the others.
  virtual void BeginBobberReveals(const BobberValues& newBobberValues, bool isLastSpin, int newPickCount);
  // Shows how it ends. Without a list, that of what is shown now.
  virtual void SnapAllReveals(const BobberValues& newBobberValues = {}, int newPickCount = -1);

  // What so many of them have brought.
  std::int64_t GetTotalWin(int currentReveals) const;

  Event<> OnBobberRevealsComplete;

  Ref<ISlamInputDetector> slamInputDetector;
  Ref<PowerhitRNG> rng;  // who comes back sees them in the same order
  Ref<OzzoController> ozzoController;
  Ref<ParameterizedTextArea> coinsWonText;
  Ref<IParameterizedDelayElement<int>> presentingBobberDelay;
  Ref<IParameterizedDelayElement<std::string>> setCoinsWonDelay;
  DelayObject bobberRevealSlamFlow;
  Ref<Label> fishValue;
  float unpickedRevealTiming = 0.25f;
  Ref<AudioHolder> dimRevealClip;
  std::vector<Ref<BobberPickDisplay>> bobberDisplays;

 protected:
  virtual void StartNextBobberReveal();
  virtual void GenerateRevealList(bool isLastSpin);
  virtual void SnapBobberDisplays(int bobberIndex, bool lit);
  virtual void OnIndividualRevealComplete();

  // Ozzo celebrates, and says when the next one may come.
  void Celebrate(MRZ2PickValueType type, std::int64_t value);
  const MRZ2TotalBobberValue* ValueOf(int bobberIndex) const;
  Ref<BobberPickDisplay> Display(int bobberIndex) const;

  BobberValues bobberValues;
  std::vector<int> pickedIndices;
  MRZ2TotalBobberValue::Values reveals;
  int revealsCompleted = 0;

 private:
  void EnableSlamInput(bool enable);
  void OnRevealsSlammed();
  void SlamFlowComplete(IDelayElement&) { FireRevealsComplete(); }
  void SetDisplayValues(const BobberValues& newBobberValues, int newPickCount);
  Routine DisplayUnpickedValues();
  void ShowFishValue(bool show, std::int64_t value = 0);
  void ShowCoinsWon(bool show);
  void FireRevealsComplete();
  bool IsPicked(int bobberIndex) const { return std::ranges::count(pickedIndices, bobberIndex) > 0; }

  int pickCount = 0;
  RoutineHandle unpickedReveal;
};

}  // namespace Games::MarrOzzo_5R_720W
