/*
 * Steps with which a game's flow attaches or detaches a meter, releases waiting resets, or sets a
 * meter to a value. The first two do their work in Perform. The snapping step only finishes there
 * and sets the meter in Rest, with what UpdateData has stored before.
 */
#include "ProgressiveMeterSteps.h"

#include "integration/games/IGameLayer.h"

namespace Games::Shared {

static const Registered<DelayedRegisterProgressiveMeter> registeredDelayedRegisterProgressiveMeter;
static const Registered<DelayedResetProgressive> registeredDelayedResetProgressive;
static const Registered<DelayedSnapProgressiveMeter> registeredDelayedSnapProgressiveMeter;

void DelayedRegisterProgressiveMeter::Describe(Fields& fields) {
  fields(NAMED(progressiveName, triggerType, betLevel, betStop, registerMeter));
  fields("progressiveMeterObject", progressiveMeter);
}

void DelayedRegisterProgressiveMeter::Perform() {
  if (!progressiveMeter) return Finish();
  const auto manager = IProgressiveManager::Instance();
  // Registering and unregistering must arrive at the same number, so a step that detaches a meter
  // needs the same name, trigger and bet settings as the one that attached it.
  const int jackpot = manager->GetProgressiveIdentifier(Integration::IGameLayer::Instance()->GameName(),
                                                        progressiveName, triggerType, betLevel, betStop);
  if (registerMeter) {
    manager->RegisterProgressiveMeter(jackpot, progressiveMeter);
  } else {
    manager->UnregisterProgressiveMeter(jackpot, progressiveMeter);
  }
  Finish();
}

void DelayedResetProgressive::Perform() {
  IProgressiveManager::Instance()->ProcessResets();
  Finish();
}

void DelayedSnapProgressiveMeter::Describe(Fields& fields) {
  fields("progressiveMeterObject", progressiveMeter);
  fields(NAMED(dataName));
}

void DelayedSnapProgressiveMeter::UpdateData(const ForwarderData& newData) {
  // A reply without this value leaves the stored one as it was.
  meterValue = newData.FetchData<std::int64_t>(dataName).value_or(meterValue);
}

void DelayedSnapProgressiveMeter::Rest() {
  if (progressiveMeter) progressiveMeter->SetMeter(meterValue);
}

}  // namespace Games::Shared
