/*
 * Keeps the wilds of the present bet or of the last spin, and tells from them which cells they
 * will grow into.
 */
#include "NextDews.h"

namespace Games::Shared {

static const Registered<DewOverlayDataForwarder> registeredDewOverlayDataForwarder{
    "Games.HathRn_5R.DewOverlayDataForwarder"};

void NextDews::Follow(const Ref<DewDataForwarder>& dews, const Ref<IBetInfoForwarder>& bets) {
  if (dews) {
    dews->StateDataReceived.Add(this, &NextDews::OnStates);
    dews->SpinResultDataReceived.Add(this, &NextDews::OnSpinResult);
  }
  if (bets) bets->ForwardBetInfo.Add(this, &NextDews::OnBetInfo);
}

void NextDews::OnStates(const std::map<int, DewSets>& states) {
  dewDataPerBetStop = states;
  TryUpdateMachineInfoDewData();
}

void NextDews::OnBetInfo(const IBetInfo& info) {
  betStop = info.CurrentBetStop;
  TryUpdateMachineInfoDewData();
}

void NextDews::TryUpdateMachineInfoDewData() {
  // States and bet may come in either order, so both handlers try. Known is raised only when both
  // are here and the states have an entry for that bet.
  if (!dewDataPerBetStop || !betStop || !dewDataPerBetStop->contains(*betStop)) return;
  dewSetsPerReel = dewDataPerBetStop->at(*betStop);
  Known();
}

void NextDews::OnSpinResult(const DewSets& sets) {
  dewSetsPerReel = sets;
  Known();
}

// dewSetsPerReel stays, so GrowInto still answers, but a change of bet alone no longer replaces
// it.
void NextDews::ForgetMachineInfo() {
  dewDataPerBetStop.reset();
  betStop.reset();
}

bool NextDews::GrowInto(int reel, int row) const {
  const auto found = dewSetsPerReel.find(reel);
  return found != dewSetsPerReel.end() &&
         std::ranges::any_of(found->second, [row](const IDewSet& set) { return set.NextRow == row; });
}

}  // namespace Games::Shared
