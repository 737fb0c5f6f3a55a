/*
 * Calls a subclass's hooks at the right moments of a spin. The first reel to start leads to
 * CoverReels and a due reply to ShowReply, while a routine waits for the reels to stop and calls
 * ShowAtRest if no reply was shown. AwaitReply resets replyIsShown, on which that choice rests,
 * and starts the routine.
 */
#include "LastingWilds.h"

#include "ArrivingWilds.h"
#include "base/commands/play/Machines.h"

namespace Games::Shared {

void LastingWilds::OnCreated() {
  if (reelContainer) {
    spin->Follow(*reelContainer);  // hears of each reel first
    spin->LastSpinEnds.Add(this, &LastingWilds::EndLastSpin);
    spin->ReplyIsDue.Add(this, &LastingWilds::ReplyIsDue);
    reelContainer->FirstReelStarted.Add(this, &LastingWilds::SpinBegins);
  }
  bet->Changed.Add(this, &LastingWilds::BetChanged);
}

void LastingWilds::SpinBegins() {
  AwaitReply();
  CoverReels();
}

void LastingWilds::AwaitReply() {
  replyIsShown = false;
  // AwaitReply may run before the reels turn and again in SpinBegins; stopping the earlier routine
  // leaves one at a time.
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

void LastingWilds::BetChanged(int betStop) {
  if (isOpen && canChangeBetStop) ShowBet(betStop);
}

Ref<Symbol> LastingWilds::SymbolAt(int reel, int row) const {
  const Ref<IReel> found = reelContainer->Reel(reel);
  return found && row >= 0 && row < found->ReelHeight() ? found->GetSymbol(row) : nullptr;
}

void LastingWilds::LeaveOnReel(int reel, int row, const std::string& symbolName) const {
  BringWild(reelContainer->Reel(reel), row, symbolName);
}

}  // namespace Games::Shared
