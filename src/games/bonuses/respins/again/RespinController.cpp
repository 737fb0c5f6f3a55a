/*
 * Turns the server's replies into the state of a respin and keeps that state for the steps, the
 * reels and the sounds that ask for it. The forwarder reads a reply and raises an event; the
 * controller notes which reels are named and whether a respin is to come. When the reels stop, it
 * collects the symbols that stand out and has the cabinet play on by itself. Only
 * CheckForRespinTriggered turns a respin that is to come into one that is played, so it has to run
 * before anything that asks IsPlaying.
 */
#include "RespinController.h"

#include "base/TakeValue.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

using Integration::ICasinoManager;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<RespinForwarder> registeredRespinForwarder{"Games._Cascarel_ReSpin.Control.RespinForwarder"};
static const Registered<RespinSymbol> registeredRespinSymbol{"Games._Cascarel_ReSpin.Control.RespinSymbol"};
static const Registered<RespinController> registeredRespinController{"Games._Cascarel_ReSpin.Control.RespinController"};
static const Registered<RespinCondition> registeredRespinCondition{
    "Assets.Games.Shared.Respin.Control.RespinCondition"};

void RespinForwarder::ForwardData(const INetworkData& networkData) {
  if (Running()) ForwardRespinData(ExtractRespinData(networkData));
}

void RespinForwarder::ForwardParsedData(const IRespinData& parsedRespinData) {
  if (Running()) ForwardRespinData(parsedRespinData);
}

// A reply without "spinResult" is read as the spin the player comes back to, under "lastSpin". If
// that holds no "SpinResult" either, the listeners get nullopt. Without "RespinReels" the list
// stays empty, which RespinReelContainer takes as a respin where every reel is locked.
std::optional<IRespinData> RespinForwarder::ExtractRespinData(const INetworkData& data) {
  const bool lastSpin = !data["spinResult"];
  const INetworkData result = data[lastSpin ? "lastSpin" : "spinResult"]["SpinResult"];
  if (!result) return std::nullopt;
  IRespinData respin;
  respin.LastSpin = lastSpin;
  if (const INetworkData reels = result["RespinReels"]) respin.EligibleReels = reels.GetIntArrayData();
  Integration::TakeValue(result["RespinTriggered"], respin.RespinTriggered);
  Integration::TakeValue(result["RespinActive"], respin.RespinActive);
  return respin;
}

void RespinSymbol::Describe(Fields& fields) {
  Symbol::Describe(fields);
  fields(NAMED(respinAnimationComponent));
}

void RespinController::Describe(Fields& fields) {
  fields(NAMED(respinForwarder, reelController, applicableReels, topFront, midFront, bottomFront, topBack, midBack,
               bottomBack));
}

void RespinController::OnStarted() {
  respinForwarder->ForwardRespinData.Add(this, &RespinController::RespinForwarder_ForwardRespinData);
  reelController->ReelContainer()->AllReelsStopped.Add(this, &RespinController::ReelController_AllReelsStopped);
}

void RespinController::RespinForwarder_ForwardRespinData(const std::optional<IRespinData>& data) {
  if (!data) return SetPasses(false);
  reelsToRespin = data->EligibleReels;
  // Triggered goes before Active: a respin that leads to another one carries both flags and counts
  // as Triggered.
  newState = data->RespinTriggered ? RespinState::Triggered
             : data->RespinActive  ? RespinState::Active
                                   : RespinState::Inactive;
  // While Active the symbols must stay, as the reply can come while their animations still run and
  // StopRespinAnimation finds them through this list.
  if (newState == RespinState::Inactive) currentRespinSymbols.clear();
  SetPasses(RespinTriggered());
  if (RespinTriggered()) ICasinoManager::Instance()->AllowPopups(false, false);
  activateAutoPlay = data->LastSpin && RespinTriggered();
}

// More than a question: it starts the respin or ends it. The reels are copied because the next
// reply overwrites reelsToRespin while these still turn. With {3, 4} copied and {4} in the new
// reply, GetRespinningReels still gives {3, 4} until the next call.
bool RespinController::CheckForRespinTriggered() {
  if (RespinTriggered()) respinningReels = reelsToRespin;
  return isPlaying = RespinTriggered();
}

void RespinController::ReelController_AllReelsStopped() {
  const auto cabinet = ICabinetManager::Instance();
  // Taken off first in either case, so that respins in a row do not add the handler twice, and it
  // is gone when none follows.
  cabinet->SlamSpinEvent.Remove(this, &RespinController::StopHandler);
  if (RespinTriggered()) {
    SetRespinSymbols();
    cabinet->SlamSpinEvent.Add(this, &RespinController::StopHandler);
    cabinet->SetGameControlledAutoPlay(true, false);
  } else {
    cabinet->SetGameControlledAutoPlay(std::nullopt, true);
    ICasinoManager::Instance()->AllowPopups(true, false);
  }
}

// The button says STOP while the game plays by itself, and the player's own auto-play would bet on after that.
void RespinController::StopHandler() { ICabinetManager::Instance()->StopAutoPlay(); }

void RespinController::SetRespinSymbols() {
  currentRespinSymbols.clear();
  // The order of applicableReels decides which symbol is first, second and third for Move.
  for (const int reel : applicableReels) {
    for (const Ref<Symbol>& symbol : reelController->ReelContainer()->Reel(reel)->DisplayingSymbols()) {
      if (const auto standsOut = symbol.As<IRespinSymbol>()) currentRespinSymbols.push_back(standsOut);
    }
  }
}

// Whoever opens the game here has not seen them land.
void RespinController::PlayRespinSymbolReposition() {
  SetRespinSymbols();
  Move({topFront, midFront, bottomFront});
}

// Pairs clips and symbols by place. Two symbols use the first two of three clips; a fourth symbol
// stays where it is.
void RespinController::Move(const std::vector<Ref<Clip>>& clips) const {
  for (size_t i = 0; i < std::min(clips.size(), currentRespinSymbols.size()); ++i) {
    const Ref<ClipPlayer> player =
        currentRespinSymbols[i] ? currentRespinSymbols[i]->DefaultAnimationComponent() : nullptr;
    if (player && clips[i]) player->Play(clips[i]->name);
  }
}

void RespinController::PlayRespinAnimation(const std::string& animationName) {
  // Loops over a copy, which is empty unless the respin is played.
  for (const auto& symbol : isPlaying ? currentRespinSymbols : decltype(currentRespinSymbols)()) {
    if (symbol && symbol->RespinAnimationComponent()) symbol->RespinAnimationComponent()->Play(animationName);
  }
}

// Does nothing once CheckForRespinTriggered has ended the respin, so loops have to be stopped
// before that. A symbol that is playing another clip by now is left alone.
void RespinController::StopRespinAnimation(const std::string& animationName) {
  for (const auto& symbol : isPlaying ? currentRespinSymbols : decltype(currentRespinSymbols)()) {
    const Ref<ClipPlayer> player = symbol ? symbol->RespinAnimationComponent() : nullptr;
    if (player && player->IsPlaying(animationName)) player->Pose(animationName);
  }
}

}  // namespace Games::Shared
