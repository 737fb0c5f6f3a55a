/*
 * Lets the player pick places on the reels: a press goes to the server, the reply gives the place
 * its win, and the buttons open again until a pick is the final one. A reply comes in three parts
 * that need their order: PreDataForwarded clears the last one, PickInfoReceived stores the
 * details, and AllDataForwarded acts on them. The final pick starts a chain of four delays that
 * ends in Finish. Between a press and its answer awaitsReply is set, and a failure in that time
 * gives the pick back.
 */
#include "WelMarrowController.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"
#include "integration/INetworkManager.h"

namespace Games::WelMarrow {

static const Registered<WelMarrowController> registeredWelMarrowController;

void WelMarrowController::Describe(Fields& fields) {
  fields(NAMED(reelStripCount, symbolWindowForwarder, pickToBonusDataForwarder, pickToBonusDelay,
               pickToBonusPowerHitDelay, preRevealDelay, pickRevealDelay, postRevealDelay, transitionToBonusDelay,
               symbolReferenceBank, pickToBonusPicks));
}

void WelMarrowController::OnCreated() {
  if (symbolWindowForwarder) {
    symbolWindowForwarder->SymbolWindowChanged.Add(this, &WelMarrowController::SymbolWindowChanged);
  }
  if (pickToBonusDataForwarder) {
    pickToBonusDataForwarder->PickToBonusParametersReceivedEvent.Add(this, &WelMarrowController::PickInfoReceived);
  }
}

void WelMarrowController::OnStarted() {
  for (const auto& pick : pickToBonusPicks) {
    if (pick) pick->PickPressedEvent.Add(this, &WelMarrowController::PickPressed);
  }
  const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
  gameServer->ServerErrorEvent.Add(this, &WelMarrowController::ServerErrorHandler);
  EnableButtons(false);
}

void WelMarrowController::SymbolWindowChanged(const SymbolNames& window, bool) {
  // Counts on across the reels, even past a symbol without a pick or a picture, so that the later
  // ones keep their places. With three symbols on each reel, the second symbol of the second reel
  // is place 4.
  size_t place = 0;
  for (int reel = 0; reel < std::min(reelStripCount, static_cast<int>(window.size())); ++reel) {
    for (const std::string& name : window[static_cast<size_t>(reel)]) {
      const auto pick = place < pickToBonusPicks.size() ? pickToBonusPicks[place] : nullptr;
      const auto picture = std::ranges::find(symbolReferenceBank, name, &SymbolReferenceBank::symbolName);
      ++place;
      if (pick && pick->symbolRenderer && picture != symbolReferenceBank.end()) {
        pick->symbolRenderer->sprite = picture->symbolSprite;
      }
    }
  }
}

// Picks

bool WelMarrowController::IsPicked(const PickToBonusPick& pick) const {
  return std::ranges::any_of(currentPicks, [&](const auto& each) { return each.Get() == &pick; });
}

void WelMarrowController::EnableButtons(bool enable) {
  for (const auto& pick : pickToBonusPicks) {
    // A place that was picked already gets its collider back but not its button. With enable false
    // both are off.
    if (pick) pick->SetEnabled(enable && !IsPicked(*pick), enable);
  }
}

SceneObject* WelMarrowController::WhatToTouch() const {
  if (!IsAwaited() || awaitsReply) return nullptr;
  for (const auto& pick : pickToBonusPicks) {
    if (pick && pick->button && pick->button->Running()) return &pick->button->Owner();
  }
  return nullptr;
}

void WelMarrowController::Perform() {
  // Set when the player comes back after his final pick: nothing is left to press, so the step
  // goes straight to the reveal.
  if (finalPick) return FinalReveal(*this);
  EnableButtons(true);
}

void WelMarrowController::PickPressed(PickToBonusPick& pick) {
  // The buttons close before the pick is sent, so that one pick at a time is under way. It joins
  // the list at once, at the end, where TakeBackPick finds it if the server refuses.
  EnableButtons(false);
  currentPick = &pick;
  currentPicks.push_back(&pick);
  awaitsReply = true;
  PowerHitFlows::SendPick(std::to_string(pick.pickIndex), {});
}

void WelMarrowController::ServerErrorHandler(const INetworkData& error) {
  if (awaitsReply && Integration::IsSpin(DataForwarderUtility::TextAt(error, "command"))) TakeBackPick();
}

void WelMarrowController::TakeBackPick() {
  awaitsReply = false;
  if (!currentPicks.empty()) currentPicks.pop_back();
  EnableButtons(true);
}

// Replies

void WelMarrowController::PreDataForwarded(const std::string&) {
  // With currentPick empty, PickInfoReceived takes the place that the server names last, not the
  // one that was pressed.
  latestReceivedPickInfo.reset();
  currentPick = {};
}

void WelMarrowController::PickInfoReceived(const PickInfo& info) {
  latestReceivedPickInfo = info;
  valuesByPlace = info.availablePickValues;
  if (currentPick || !info.currentPicks || info.currentPicks->empty()) return;
  const auto last = std::ranges::find_if(
      pickToBonusPicks, [&](const auto& pick) { return pick && pick->pickIndex == info.currentPicks->back(); });
  // If no place has that index, currentPick stays empty, and AllDataForwarded treats the pick as
  // failed.
  if (last != pickToBonusPicks.end()) currentPick = *last;
}

// The server may have taken another place than the one that was pressed.
void WelMarrowController::TakePicksFrom(const PickInfo& info) {
  // The picks in info must be present. The list is rebuilt in the order of the places, so its last
  // entry need not be the latest pick afterwards.
  currentPicks.clear();
  for (const auto& pick : pickToBonusPicks) {
    if (pick && std::ranges::count(*info.currentPicks, pick->pickIndex) > 0) currentPicks.push_back(pick);
  }
}

void WelMarrowController::AllDataForwarded(const std::string& command) {
  if (!Integration::IsSpin(command)) return;
  if (!latestReceivedPickInfo || !currentPick) {
    if (awaitsReply) TakeBackPick();
    return;
  }
  awaitsReply = false;
  const PickInfo info = *latestReceivedPickInfo;
  TakePicksFrom(info);
  // FinalReveal clears currentPick, so this reference keeps hold of the pick even if the callback
  // comes before PickResultsReceived has returned.
  const Ref<PickToBonusPick> pick = currentPick;
  pick->SetWin(info.pickValue);
  finalPick = info.finalPick;
  // TakePicksFrom has to run before this, since the list decides which buttons stay off. The next
  // press need not wait until this result has been shown.
  if (!finalPick) EnableButtons(true);
  pickResultFinalPlay(finalPick);
  pick->PickResultsReceived(finalPick ? DelayCallback(this, &WelMarrowController::FinalReveal) : DelayCallback());
}

// The end

void WelMarrowController::FinalReveal(IDelayElement&) {
  for (const auto& pick : pickToBonusPicks) {
    // An index of -1 becomes a huge number here, so the one comparison with the size rejects it
    // too. Places that were picked keep the win they have shown.
    const auto place = static_cast<size_t>(pick ? pick->pickIndex : -1);
    if (pick && !IsPicked(*pick) && place < valuesByPlace.size()) pick->SetWin(valuesByPlace[place]);
  }
  latestReceivedPickInfo.reset();
  currentPick = {};
  preRevealDelay->PerformDelayAction({this, &WelMarrowController::PreRevealFinished});
}

void WelMarrowController::PreRevealFinished(IDelayElement&) {
  pickRevealDelay->PerformDelayAction({this, &WelMarrowController::PickRevealFinished});
}

void WelMarrowController::PickRevealFinished(IDelayElement&) {
  postRevealDelay->PerformDelayAction({this, &WelMarrowController::PostRevealFinished});
}

void WelMarrowController::PostRevealFinished(IDelayElement&) {
  transitionToBonusDelay->PerformDelayAction({this, &WelMarrowController::TransitionFinished});
}

void WelMarrowController::TransitionFinished(IDelayElement&) {
  PowerHitFlows::Forget();
  Finish();
}

// Were finalPick left set, the next Perform would skip the picking and go to the reveal.
void WelMarrowController::Rest() {
  EnableButtons(false);
  latestReceivedPickInfo.reset();
  currentPick = {};
  currentPicks.clear();
  finalPick = awaitsReply = false;
}

// The player comes back

void WelMarrowController::OnPowerHitGameLoaded(const std::string& featureName, const INetworkData&,
                                               const INetworkData&) {
  // PickInfoReceived must have run before this call, as the picks are restored from what it
  // stored. The buttons stay closed until Perform opens them.
  if (featureName != "PickToBonus" || !latestReceivedPickInfo || !latestReceivedPickInfo->currentPicks) return;
  const PickInfo info = *latestReceivedPickInfo;
  finalPick = info.finalPick;
  TakePicksFrom(info);
  EnableButtons(false);
  pickToBonusPowerHitDelay->PerformDelayAction({});
  for (const auto& pick : std::vector(currentPicks)) {
    const auto place = static_cast<size_t>(pick->pickIndex);
    // A place past the known values takes the value of the last pick: with five values, index 4
    // has its own and index 5 gets pickValue.
    pick->SetWin(place < info.availablePickValues.size() ? info.availablePickValues[place] : info.pickValue);
    pick->ShowAsItStood();
  }
}

}  // namespace Games::WelMarrow
