#pragma once

#include "games/bonuses/picks/rounds/PickControllerBase.h"
#include "games/core/dash/slams/SlamInput.h"
#include "games/core/data/IBetInfoForwarder.h"

namespace Games::PttGrolle_6R {

using namespace Games::Shared;

class CharacterReactionController;
class EnvelopeConstants;
class EyeExamConstants;
class HospitalChargesChartMeter;
class HospitalChargesMeterBase;
class PettiGrollePickController;
class TypoPickController;

// What the parts of the hospital's bill know each other by: the envelopes, what may come out of them, the two who
// comment on it, and the meters.
class HospitalChargesSceneConstants final : public Component {
 public:
  void Describe(Fields& fields) override;

  // That of the bonus that is open; empty where there is none.
  static Ref<HospitalChargesSceneConstants> Instance() { return instance; }

  const IBetInfo& BetInfo() const { return betInfo; }
  void SetCharactersIdle() const;

  // Lets a meter show something, where the scene has it.
  static void ShowWin(void (HospitalChargesMeterBase::*show)());
  static void ShowOnChart(void (HospitalChargesChartMeter::*show)());

  Ref<EyeExamConstants> eyeExamConstants;
  Ref<EnvelopeConstants> envelopes;
  Ref<PowerhitRNG> randomNumberGenerator;
  Ref<PettiGrollePickController> pickController;
  Ref<IPickController> xRayPickController;
  Ref<TypoPickController> typoPickController;
  Ref<CharacterReactionController> characterReactions;
  Ref<IBetInfoForwarder> betInfoForwarder;
  DelayObject nurseIdleResetFlow, joeIdleResetFlow;
  Ref<HospitalChargesMeterBase> winMeter;
  Ref<HospitalChargesChartMeter> chartMeter;
  SlamInput slamInput;  // a tap shows the end of whatever is being shown

 protected:
  // Whoever comes back needs it before the scene has started.
  void OnCreated() override { instance = this; }
  void OnStarted() override;

 private:
  void OnBetInfoReceived(const IBetInfo& info) { betInfo = info; }

  IBetInfo betInfo;

  static inline Ref<HospitalChargesSceneConstants> instance;
};

}  // namespace Games::PttGrolle_6R
