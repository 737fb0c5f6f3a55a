/*
 * Keeps the list of blossoms that the server sends with a spin, and performs a step repeatedly
 * according to their number. The forwarder replaces its list and fires an event;
 * DelayPerFloatingWild hears it, stores the count and works it down when performed. Both drop what
 * is left of the last spin before new data comes.
 */
#include "FloatingWildsDataForwarder.h"

#include "base/commands/play/Machines.h"

namespace Games::YorrinDl_5R {

static const Registered<FloatingWildsDataForwarder> registeredFloatingWildsDataForwarder;
static const Registered<DelayPerFloatingWild> registeredDelayPerFloatingWild;

std::vector<DataForwardingSetting> FloatingWildsDataForwarder::ForwarderSettings() const {
  std::vector<DataForwardingSetting> settings = SpinOutcomeSettings("SpinResult\\WildBlossoms");
  for (DataForwardingSetting& setting : settings) setting.ForwardingCondition = forwardingCondition;
  return settings;
}

void FloatingWildsDataForwarder::PreDataForwarded(const std::string& command) {
  if (Integration::IsSpin(command) && Owner().ActiveInScene()) floatingWildsData.clear();
}

void FloatingWildsDataForwarder::ForwardData(const INetworkData& node) {
  floatingWildsData = ReadArrivingWilds(node);
  // The list is replaced in any case, but listeners hear of it only when the node holds something.
  if (node) InvokeFloatingWildsDataReceived();
}

void DelayPerFloatingWild::OnCreated() {
  if (!floatingWildsDataForwarder) return;
  floatingWildsDataForwarder->FloatingWildsDataReceived.Add(this, &DelayPerFloatingWild::WildsReceived);
}

void DelayPerFloatingWild::PreDataForwarded(const std::string& command) {
  using namespace ServerCommands;
  if (command == GetSpinResult || command == GetCheatSpinResult) wildsLeftToPresent = 0;
}

void DelayPerFloatingWild::Perform() { PerformDelaysRecursively(false); }

// The first time doesn't count: the step is performed once more than there are wilds.
void DelayPerFloatingWild::PerformDelaysRecursively(bool hasRun) {
  delayExecuting = false;
  // With two wilds the count goes 2, 1, 0 over three runs, and the call after the third finishes.
  // With none the step finishes without a run.
  if (wildsLeftToPresent < 1) return Finish();
  if (hasRun) --wildsLeftToPresent;
  delayExecuting = true;
  perWildDelay->PerformDelayAction({this, &DelayPerFloatingWild::RunFinished});
}

void DelayPerFloatingWild::Rest() {
  // The flag keeps a step that isn't running from being interrupted. Clearing the count means a
  // later Perform finishes at once.
  if (std::exchange(delayExecuting, false)) perWildDelay->InterruptReset(false);
  wildsLeftToPresent = 0;
}

}  // namespace Games::YorrinDl_5R
