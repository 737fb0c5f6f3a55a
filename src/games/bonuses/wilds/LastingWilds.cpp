#include "LastingWilds.h"

#include "ArrivingWilds.h"
#include "base/commands/play/Machines.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

using Integration::CabinetInterface::ICabinetManager;

void LastingWilds::OnCreated() {
  if (reelContainer) {
    spin->Follow(*reelContainer);  // hears of each reel first
    spin->LastSpinEnds.Add(this, &LastingWilds::EndLastSpin);
    spin->ReplyIsDue.Add(this, &LastingWilds::ReplyIsDue);
    reelContainer->FirstReelStarted.Add(this, &LastingWilds::SpinBegins);
  }
  ICabinetManager::Instance()->BetIndexChangedEvent.Add(this, &LastingWilds::BetIndexChanged);
}

void LastingWilds::SpinBegins() {
  AwaitReply();
  CoverReels();
}

void LastingWilds::AwaitReply() {
  replyIsShown = false;
  watching.Stop();
  watching = StartRoutine(PutBackWithoutReply());
}

void LastingWilds::ReplyIsDue() {
  replyIsShown = true;
  ShowReply();
}

// Reels that stop without a reply show what stands on their strips.
Routine LastingWilds::PutBackWithoutReply() {
  while (!Is(reelContainer->State(), ReelState::Stopped)) co_await NextFrame();
  if (!replyIsShown) ShowAtRest();
}

void LastingWilds::AllDataForwarded(const std::string& command) {
  if (command == ServerCommands::GetMachineInfo) isOpen = true;
}

void LastingWilds::BetIndexChanged(int betStop, bool) {
  const bool isNew = std::exchange(currentBetStop, betStop) != betStop;
  if (isNew && isOpen && canChangeBetStop) ShowBet(betStop);
}

// Whoever comes later than the dash has not heard of it.
int LastingWilds::BetStop() const {
  return currentBetStop >= 0 ? currentBetStop : ICabinetManager::Instance()->GetCurrentDashConfiguration().BetIndex;
}

Ref<Symbol> LastingWilds::SymbolAt(int reel, int row) const {
  const Ref<IReel> found = reelContainer->Reel(reel);
  return found && row >= 0 && row < found->ReelHeight() ? found->GetSymbol(row) : nullptr;
}

void LastingWilds::LeaveOnReel(int reel, int row, const std::string& symbolName) const {
  BringWild(reelContainer->Reel(reel), row, symbolName);
}

}  // namespace Games::Shared
