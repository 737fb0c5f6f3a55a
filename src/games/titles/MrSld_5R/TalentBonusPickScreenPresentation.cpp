/*
 * Plays the pick screen as a chain of flows, in which the end of one starts the next. Each finish
 * handler raises its event first and then goes on, so listeners hear of a stage before the
 * following one begins. The buttons take touches only between the end of the idle flow and the
 * first pick. DelayedPickScreenPresentation starts the chain from a step and finishes when the
 * outro reports its end.
 */
#include "TalentBonusPickScreenPresentation.h"

namespace Games::MrSld_5R {

static const Registered<TalentBonusPickScreenPresentation> registeredTalentBonusPickScreenPresentation;
static const Registered<DelayedPickScreenPresentation> registeredDelayedPickScreenPresentation;

void TalentBonusPickScreenPresentation::Describe(Fields& fields) {
  fields(NAMED(pickButtonContainer, introFlow, idleFlow, stopIdleFlow, pickFlows, pickCompletedFlow, outroFlow));
}

void TalentBonusPickScreenPresentation::PlayIntroFlow() {
  for (const auto& button : pickButtonContainer->PickButtons()) button->SetPicked(false);
  // A touch before they listen would leave a dolphin picked for nobody, and deaf.
  pickButtonContainer->EnableAll(false);
  introFlow->PerformDelayAction({this, &TalentBonusPickScreenPresentation::IntroFinished});
}

void TalentBonusPickScreenPresentation::IntroFinished(IDelayElement&) {
  introFlowComplete();
  idleFlow->PerformDelayAction({this, &TalentBonusPickScreenPresentation::IdleFinished});
}

// The handler is added before the buttons are enabled, so that the first touch finds it. AddUnique
// keeps a repeated run from adding it twice.
void TalentBonusPickScreenPresentation::IdleFinished(IDelayElement&) {
  idleFlowComplete();
  pickButtonContainer->OnPickSelected.AddUnique(this, &TalentBonusPickScreenPresentation::DolphinPicked);
  pickButtonContainer->EnableAll(true);
}

// Stops listening and disables the buttons before anything else plays, so that a second touch
// cannot start the rest of the chain again.
void TalentBonusPickScreenPresentation::DolphinPicked(IPickButton&) {
  pickButtonContainer->OnPickSelected.Remove(this, &TalentBonusPickScreenPresentation::DolphinPicked);
  pickButtonContainer->EnableAll(false);
  stopIdleFlow->PerformDelayAction({this, &TalentBonusPickScreenPresentation::StopIdleFinished});
}

void TalentBonusPickScreenPresentation::StopIdleFinished(IDelayElement&) {
  stopIdleFlowComplete();
  const auto picked = pickButtonContainer->PickedButtons();
  // With nothing picked the index is -1. An index that has no flow in pickFlows skips that stage
  // and its event, and goes straight to the completed flow.
  const int index = picked.empty() ? -1 : picked.front()->PickIndex();
  const auto flow = std::ranges::find(pickFlows, index, &PickFlow::pickIndex);
  if (flow == pickFlows.end()) return PlayPickCompletedFlow();
  flow->pickFlow->PerformDelayAction({this, &TalentBonusPickScreenPresentation::PickFlowFinished});
}

void TalentBonusPickScreenPresentation::PickFlowFinished(IDelayElement&) {
  pickFlowComplete();
  PlayPickCompletedFlow();
}

void TalentBonusPickScreenPresentation::PlayPickCompletedFlow() {
  pickCompletedFlow->PerformDelayAction({this, &TalentBonusPickScreenPresentation::PickCompletedFinished});
}

void TalentBonusPickScreenPresentation::PickCompletedFinished(IDelayElement&) {
  pickCompletedFlowComplete();
  outroFlow->PerformDelayAction({this, &TalentBonusPickScreenPresentation::OutroFinished});
}

void DelayedPickScreenPresentation::Perform() {
  if (!PickScreenPresentation) return Finish();
  // Listens before the intro starts, so the end is heard even if the flows finish at once.
  PickScreenPresentation->outroFlowComplete.AddUnique(this, &DelayedPickScreenPresentation::ScreenFinished);
  PickScreenPresentation->PlayIntroFlow();
}

void DelayedPickScreenPresentation::ScreenFinished() {
  // Lets go of the event before finishing, so that a later run of the screen started elsewhere
  // does not finish this step again.
  PickScreenPresentation->outroFlowComplete.Remove(this, &DelayedPickScreenPresentation::ScreenFinished);
  Finish();
}

}  // namespace Games::MrSld_5R
