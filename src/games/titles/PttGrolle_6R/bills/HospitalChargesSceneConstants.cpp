/*
 * Registers the references that the parts of the bill share and passes calls on to the two meters
 * and the two characters. The bet information arrives through a forwarder that is subscribed to at
 * the start, and is kept for whoever asks later.
 */
#include "HospitalChargesSceneConstants.h"

#include "CharacterReactionController.h"
#include "EnvelopePresentation.h"
#include "EyeExamRounds.h"
#include "HospitalChargesMeters.h"
#include "TypoPickController.h"

namespace Games::PttGrolle_6R {

static const Registered<HospitalChargesSceneConstants> registeredHospitalChargesSceneConstants;

void HospitalChargesSceneConstants::Describe(Fields& fields) {
  fields(NAMED(eyeExamConstants, envelopes, randomNumberGenerator, pickController, xRayPickController,
               typoPickController, characterReactions, betInfoForwarder, nurseIdleResetFlow, joeIdleResetFlow, winMeter,
               chartMeter));
  // Only the detector inside the slam input is described, under the name of the whole.
  fields("slamInput", slamInput.detector);
}

void HospitalChargesSceneConstants::OnStarted() {
  if (betInfoForwarder) {
    betInfoForwarder->ForwardBetInfo.Add(this, &HospitalChargesSceneConstants::OnBetInfoReceived);
  }
}

void HospitalChargesSceneConstants::SetCharactersIdle() const {
  // Both get an empty callback: nobody waits for the characters to settle.
  nurseIdleResetFlow->PerformDelayAction({});
  joeIdleResetFlow->PerformDelayAction({});
}

void HospitalChargesSceneConstants::ShowWin(void (HospitalChargesMeterBase::*show)()) {
  // Does nothing without a scene or a meter, so callers need not check for either.
  if (instance && instance->winMeter) ((*instance->winMeter).*show)();
}

void HospitalChargesSceneConstants::ShowOnChart(void (HospitalChargesChartMeter::*show)()) {
  if (instance && instance->chartMeter) ((*instance->chartMeter).*show)();
}

}  // namespace Games::PttGrolle_6R
