/*
 * Passes when at least one win in the forwarder's list awards more than 0. An empty list does not
 * pass.
 */
#include "VoQWinAmountCondition.h"

namespace Games::Shared {

static const Registered<VoQWinAmountCondition> registeredVoQWinAmountCondition;

void VoQWinAmountCondition::OnCreated() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &VoQWinAmountCondition::ProcessWins);
}

void VoQWinAmountCondition::ProcessWins(const WinList& winList) {
  SetPasses(std::ranges::any_of(winList, [](const auto& win) { return win->AwardValue > 0; }));
}

}  // namespace Games::Shared
