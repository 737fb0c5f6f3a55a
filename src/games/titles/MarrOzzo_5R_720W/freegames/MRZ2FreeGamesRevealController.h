#pragma once

#include "../bobbers/MRZ2BobberRevealController.h"
#include "games/core/conditions/SetableCondition.h"

namespace Games::MarrOzzo_5R_720W {

// In free games not only coins bite: whatever helps in the next game comes up among them, and stays on the float's
// board.
class MRZ2FreeGamesRevealController final : public MRZ2BobberRevealController {
 public:
  void Describe(Fields& fields) override;

  void BeginBobberReveals(const BobberValues& newBobberValues, bool isLastSpin, int newPickCount) override;
  void SnapAllReveals(const BobberValues& newBobberValues = {}, int newPickCount = -1) override;

  // A good order for a show: equal things don't come up one right after another. When the games are over otherwise,
  // more of them come before what they are needed for.
  static void Arrange(MRZ2TotalBobberValue::Values& reveals, bool isLastSpin);

  Ref<Clip> troutClip, kingStackClip;  // how long Ozzo needs for them

 protected:
  void StartNextBobberReveal() override;
  void GenerateRevealList(bool isLastSpin) override;
  void SnapBobberDisplays(int bobberIndex, bool lit) override;
  void OnIndividualRevealComplete() override;

 private:
  Routine DisplayAward(float wait, Counted<MRZ2PickValue> award);
  void PutOnBoard(const Counted<MRZ2PickValue>& award);

  Ref<ClipPlayer> firstActiveBobberMeter;
  RoutineHandle awardDisplay;  // the last one
};

// Ozzo in the free games, where he pulls more than fish out of the water.
class FGOzzoController final : public OzzoController {
 public:
  void Describe(Fields& fields) override;

  DelayObject GetOzzoReveal(MRZ2PickValueType awardType, std::int64_t awardValue) override;

  Ref<IParameterizedDelayElement<int>> extraFreeGamesRevealAudio, multiplierRevealAudio, wildExtraReveal;
  DelayObject extraFreeGamesReveal, multiplierReveal, wildReveal, kingStacksReveal;
  std::vector<Ref<SceneObject>> extraGamesTextAreas;  // the first one is for one game
  Ref<SceneObject> x3MultiplierNet, x5MultilplierNet;
  Ref<SetableCondition> wildExtraRevealCondition;  // there are several
  std::vector<Ref<SceneObject>> kingStackSymbols;  // F5 to F9, then M1 to M4
};

}  // namespace Games::MarrOzzo_5R_720W
