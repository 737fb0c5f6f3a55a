#pragma once

#include "TorveLissaDoorPickController.h"

namespace Games::TorveLissaPAR {

// The way through the temple, room by room, as far as the keys reach. What each room says to have been won holds all
// that the rooms before have brought.
class TorveLissaMultiRoundPickController : public MultiRoundPickController {
 public:
  void Describe(Fields& fields) override;

  void HandlePowerhitData(const INetworkData& data) override;
  void Cleanup() override;

  Ref<MeterBase> winMeter;
  Ref<SetableCondition> isFinalRoundCondition;
  Ref<SetableCondition> isFirstRoundCondition;
  Ref<MeterBase> roundNumberMeter;

 protected:
  void StartRound() override;
  void OnSubPresentationComplete(IPickController& round) override;
  void PlayOutro() override;
  void UpdateAward() override;

 private:
  Ref<TorveLissaDoorPickController> Doors() const { return SingleRoundController().As<TorveLissaDoorPickController>(); }
  std::int64_t WonBefore() const;
  void TellRound();
  void ResetDoorPickRounds();
  void SetRoundText();
};

}  // namespace Games::TorveLissaPAR
