/*
 * Shows the multiplying symbols in their windows: how many spins they have left, their flight from
 * the reels, idling, the summary and the change between base game and free games. The step at the
 * end gives its orders through UpdateMultipliers; what is done at once reports back immediately,
 * the rest when its routine ends. Counts come from activeMultipliersData, and the winners that fly
 * come from the last OnWinsForwarded, which has to precede WinCycle. objectsInMotion, flights and
 * winnersReceived belong together: they tell who is still flying and who waits for the landing.
 */
#include "ActiveMultipliersHelper.h"

#include "engine/scenes/Switch.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/WriteInto.h"
#include "games/core/flow/StaticObjectManager.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::ZnKra_5R {

using enum ActiveMultiplierUpdateBehavior;

static const Registered<ActiveMultipliersHelper> registeredActiveMultipliersHelper;
static const Registered<ActiveMultipliersUpdateDelay> registeredActiveMultipliersUpdateDelay;

// The count goes on past an empty slot and past the end, so a missing sound is a silence and
// doesn't shift the following ones.
static void PlayNext(const std::vector<Ref<AudioHolder>>& sounds, size_t& next) {
  if (next < sounds.size() && sounds[next]) sounds[next]->Play();
  ++next;
}

// A window

void ActiveMultiplierWindow::Describe(Fields& fields) {
  fields(NAMED(symbolName, symbolTarget, symbolToMove, symbolWindowParent, initialGamesParent, remainingGamesParent,
               baseGameMultiplierObject, freeGamesMultiplierObject, baseGameMultiplierText, freeGamesMultiplierText,
               transitionBurstParticleSystem, introBurstParticleSystem, remainingSpinsText, remainingSpinsText2,
               gamesRemainingText, spinsParent, lastSpinParent, animationComponent, introClip, summaryIntroClip));
}

// 3 shows "3" and "GAMES", 1 shows "1" and "GAME"; 0 hides spinsParent and shows lastSpinParent in
// its place.
void ActiveMultiplierWindow::UpdateGamesRemainingText(int gamesRemaining) const {
  WriteInto({remainingSpinsText, remainingSpinsText2}, std::to_string(gamesRemaining));
  if (gamesRemainingText) gamesRemainingText->text = gamesRemaining == 1 ? "GAME" : "GAMES";
  Switch(spinsParent, gamesRemaining != 0);
  Switch(lastSpinParent, gamesRemaining == 0);
}

void ActiveMultiplierWindow::Play(const Ref<Clip>& clip) const {
  if (AnimationExtensions::EnsureClip(animationComponent, clip)) animationComponent->Play(clip->name);
}

// Stops what is running first, where Play leaves that to the component.
void ActiveMultiplierWindow::PlayAnew(const Ref<Clip>& clip) const {
  if (animationComponent) animationComponent->Stop();
  Play(clip);
}

// All windows

void ActiveMultipliersHelper::Describe(Fields& fields) {
  fields(NAMED(activeMultipliersData, featureNameDataForwarder, preIdleWait, endingScale, symbolZPosition,
               timeBetweenWindowUpdatesForTransition, resetClip, loopClip, bounceClip, outroClip, windowIntroSound,
               summaryWindowSounds, windowTransitionSounds, multiplierWindows));
}

void ActiveMultipliersHelper::OnStarted() {
  for (const ActiveMultiplierWindow& window : multiplierWindows) window.Play(resetClip);
  bet->Changed.Add(this, &ActiveMultipliersHelper::BetChanged);
  if (activeMultipliersData) {
    activeMultipliersData->StateDataReceived.Add(this, &ActiveMultipliersHelper::OnMachineInfoReceived);
    activeMultipliersData->DataForwarded.Add(this, &ActiveMultipliersHelper::MultipliersReceived);
  }
  // The reels are looked up by name, and one that isn't found is skipped and not looked for again,
  // so this waits until the game is loaded.
  GameLoadUtility::RunAfterGameLoaded({this, &ActiveMultipliersHelper::ListenToReels});
}

void ActiveMultipliersHelper::MultipliersReceived() {
  for (const ActiveMultiplierWindow& window : multiplierWindows) {
    const auto say = [&](const Ref<Label>& text, const char* game) {
      // The part of the game is named, so both labels are filled wherever the player is. A
      // multiplier of 3 becomes "3x"; 0 means that none is known, and the label keeps its text.
      const int times = activeMultipliersData->GetMultiplierValue(window.symbolName, game);
      if (text && times > 0) text->text = std::to_string(times) + "x";
    };
    say(window.baseGameMultiplierText, "Base");
    say(window.freeGamesMultiplierText, "FreeGames");
  }
}

// Those of the free games stand in another scene.
void ActiveMultipliersHelper::ListenToReels() {
  baseGameReelContainer = StaticObjectManager::GetObject<IReelContainer>("ReelContainer_Base");
  freeGamesReelContainer = StaticObjectManager::GetObject<IReelContainer>("ReelContainer_FreeGames");
  for (const auto& reels : {baseGameReelContainer, freeGamesReelContainer}) {
    if (!reels) continue;
    reels->AllReelsStarted.Add(this, &ActiveMultipliersHelper::OnAllReelsStarted);
    reels->AllReelsStopped.Add(this, &ActiveMultipliersHelper::OnAllReelsStopped);
  }
  for (const char* name : {"WinsForwarder_Base", "WinsForwarder_FreeGames"}) {
    const auto wins = StaticObjectManager::GetObject<WinsForwarder>(name);
    if (wins) wins->ForwardWins.Add(this, &ActiveMultipliersHelper::OnWinsForwarded);
  }
}

// The callback has to be called once for each order. Cases that return have passed it on to
// whoever finishes later; those that break reach the call at the end. A new case must do one or
// the other, or the waiting step isn't told, or is told twice.
void ActiveMultipliersHelper::UpdateMultipliers(ActiveMultiplierUpdateBehavior behavior, const Event<>& callback) {
  switch (behavior) {
    case SwitchToBaseGame:
    case SwitchToFreeGames:
      StartRoutine(ChangeOver(behavior == SwitchToFreeGames, callback));
      return;
    case WinCycle:
      return ReceiveWinners(callback);
    case ActiveMultiplierUpdateBehavior::Summary:
      // The handle is kept so that StopSummary can cut the routine short.
      summary = StartRoutine(Summary(callback));
      return;
    case SnapUpdate:
      ShowAtOnce();
      break;
    case PreSpin:
      CountDown();
      break;
    case SlamWinCycle:
      FindThemInTheirRooms();
      break;
    case ActiveMultiplierUpdateBehavior::StartIdle:
      StartIdle();
      break;
    case ActiveMultiplierUpdateBehavior::StopIdle:
      StopIdle();
      break;
    case ActiveMultiplierUpdateBehavior::StopSummary:
      StopSummary();
      break;
    case SnapToFreeGamesMultipliers:
      ShowParty();
      break;
  }
  callback();
}

const ActiveMultipliersHelper::Data::MultiplierList* ActiveMultipliersHelper::Guests() const {
  return activeMultipliersData ? activeMultipliersData->GetActiveMultipliersDataList() : nullptr;
}

int ActiveMultipliersHelper::SpinsLeft(const ActiveMultiplierWindow& window) const {
  return Data::GetRemainingSpins(Guests(), window.symbolName);
}

// Gives -1 where no stay is known, while SpinsLeft gives 0 for an unlisted symbol. Comparing the
// two therefore doesn't take an unknown symbol for one with its full stay.
int ActiveMultipliersHelper::MaxSpins(const ActiveMultiplierWindow& window) const {
  return activeMultipliersData ? activeMultipliersData->GetMaxSpins(window.symbolName) : -1;
}

int ActiveMultipliersHelper::WindowOf(std::string_view symbolName) const {
  for (size_t i = 0; i < multiplierWindows.size(); ++i) {
    if (multiplierWindows[i].symbolName == symbolName) return static_cast<int>(i);
  }
  return -1;
}

// At once

void ActiveMultipliersHelper::ShowAtOnce() {
  if (!activeMultipliersData) return;
  const auto* const guests = Guests();
  for (const ActiveMultiplierWindow& window : multiplierWindows) {
    const int left = SpinsLeft(window);
    // No spins left is not enough to close a window: on its last spin a symbol has 0 left but is
    // still to be shown, and then the text switches to the last-spin display.
    if (left < 1 && !Data::GetDisplayZeroGamesRemaining(guests, window.symbolName)) {
      window.Play(resetClip);
      continue;
    }
    const bool hasJustCome = Data::GetTriggeredThisSpin(guests, window.symbolName);
    window.Play(loopClip);
    Switch(window.initialGamesParent, hasJustCome);
    Switch(window.remainingGamesParent, !hasJustCome);
    window.UpdateGamesRemainingText(left);
  }
}

// The windows count the spin that begins.
void ActiveMultipliersHelper::CountDown() {
  // Only the display is counted down; the list keeps its number until the server sends a new one.
  // With 3 left the window shows 2, with 1 left it shows the last spin, and with 0 left it closes.
  // Doing it twice therefore shows the same number.
  for (const ActiveMultiplierWindow& window : multiplierWindows) {
    const int left = SpinsLeft(window);
    if (left == 0 && window.IsShowing()) window.Play(outroClip);
    Switch(window.initialGamesParent, false);
    Switch(window.remainingGamesParent, true);
    if (left > 0) window.UpdateGamesRemainingText(left - 1);
  }
}

// Sets the same objects as ChangeOver to the free games, but without bursts, sounds or pauses
// between the windows.
void ActiveMultipliersHelper::ShowParty() {
  for (const ActiveMultiplierWindow& window : multiplierWindows) {
    Switch(window.baseGameMultiplierObject, false);
    Switch(window.freeGamesMultiplierObject, true);
  }
}

// After a win

void ActiveMultipliersHelper::OnWinsForwarded(const WinList& wins) {
  static constexpr std::string_view validSymbols[] = {"M1", "M2", "M3", "F4", "F5", "F6"};
  // Emptied with each forwarding, so that a spin without wins doesn't send the winners of the last
  // one flying again.
  symbolWins.clear();
  for (const auto& win : wins) {
    // The empty list is ruled out before its first place is read. That place, on the leftmost
    // reel, is also where the flight will start.
    const bool beginsLeft = !win->SymbolLocations.empty() && win->SymbolLocations[0].reel == 0;
    if (beginsLeft && std::ranges::count(validSymbols, win->WinName)) symbolWins.push_back(win->SymbolLocations[0]);
  }
}

Ref<Symbol> ActiveMultipliersHelper::SymbolAt(SymbolLocation place) const {
  // Looks for the name anywhere in the location, so "FreeGames.WheelBonus" uses the reels of the
  // free games too.
  const bool inFreeGames =
      featureNameDataForwarder && featureNameDataForwarder->CurrentLocation().find("FreeGames") != std::string::npos;
  const auto& reels = inFreeGames ? freeGamesReelContainer : baseGameReelContainer;
  const Ref<IReel> reel = reels ? reels->Reel(place.reel) : nullptr;
  return reel ? reel->GetSymbol(place.row) : nullptr;
}

void ActiveMultipliersHelper::ReceiveWinners(const Event<>& received) {
  // Added before the flights start, since the last one to land takes the callbacks from here and
  // calls them.
  winnersReceived.Add(received);
  // Drops the handles of flights that are over, so the list doesn't grow from win to win.
  std::erase_if(flights, [](const RoutineHandle& flight) { return !flight; });
  bool isFirst = true;
  for (const SymbolLocation& place : symbolWins) {
    const Ref<Symbol> symbol = SymbolAt(place);
    const int index = symbol ? WindowOf(symbol->symbolName) : -1;
    // Two wins with the same symbol share a window, so while the first is flying the second is
    // passed over.
    if (index < 0 || std::ranges::count(objectsInMotion, index)) continue;
    const ActiveMultiplierWindow& window = multiplierWindows[index];
    // A window that is playing its outro counts as closed, so the symbol flies in anew and isn't
    // merely given a new number.
    const bool isLeaving =
        window.animationComponent && outroClip && window.animationComponent->IsPlaying(outroClip->name);
    if (window.IsShowing() && !isLeaving) {  // the guest stays longer
      window.UpdateGamesRemainingText(MaxSpins(window));
      continue;
    }
    SendToWindow(*symbol, index);
    // However many symbols set off together, the sound is played once.
    if (std::exchange(isFirst, false) && windowIntroSound) windowIntroSound->Play();
  }
  // Nobody is flying, so no landing would report; it has to be done here.
  if (objectsInMotion.empty()) winnersReceived.Take()();
}

void ActiveMultipliersHelper::SendToWindow(const Symbol& symbol, int index) {
  const ActiveMultiplierWindow& window = multiplierWindows[index];
  window.UpdateGamesRemainingText(SpinsLeft(window));
  if (window.symbolToMove) {
    // Takes the size and place of the symbol on the reel before it becomes visible, so that it
    // doesn't appear where the last flight ended.
    window.symbolToMove->localScale = symbol.Owner().localScale;
    window.symbolToMove->SetWorldPosition(symbol.Owner().WorldPosition());
    window.symbolToMove->SetActive(true);
  }
  // Entered before the routine starts: without a symbol to move or a target, Flight has nothing to
  // wait for, and an index added after its end would stay in the list and hold back the report.
  objectsInMotion.push_back(index);
  flights.push_back(StartRoutine(Flight(index)));
}

Routine ActiveMultipliersHelper::Flight(int index) {
  static constexpr float duration = 1;
  // The reference is held across frames, so multiplierWindows must not change its size during a
  // flight.
  const ActiveMultiplierWindow& window = multiplierWindows[index];
  window.PlayAnew(window.introClip);
  if (window.symbolToMove && window.symbolTarget) {
    const glm::vec2 start = window.symbolToMove->WorldPosition(), end = window.symbolTarget->WorldPosition();
    for (float elapsed = 0; elapsed < duration;) {
      // Time is added before the symbol is moved and the part is capped at 1, so the last step
      // lands exactly on the target. Frames of 0.4 seconds give the parts 0.4, 0.8 and, from 1.2,
      // 1.
      elapsed += Clock::FrameTime();
      const float part = std::min(elapsed / duration, 1.0f);
      window.symbolToMove->SetWorldPosition({start + (end - start) * part, symbolZPosition});
      // Goes from scale 1 to endingScale: with an endingScale of 0.5, the part 0.4 gives 1 - 0.5 *
      // 0.4 = 0.8.
      window.symbolToMove->localScale = {glm::vec2(1) + (endingScale - glm::vec2(1)) * part, 1};
      co_await NextFrame();
    }
  }
  Switch(window.symbolToMove, false);
  if (window.introBurstParticleSystem) {
    window.introBurstParticleSystem->Stop();
    window.introBurstParticleSystem->Play();
  }
  std::erase(objectsInMotion, index);
  // Only the last one to land reports, whatever the order of arrival.
  if (objectsInMotion.empty()) winnersReceived.Take()();
}

void ActiveMultipliersHelper::FindThemInTheirRooms() {
  // The flights are stopped before anything is put in its place, so none can land afterwards. Both
  // lists are emptied by the exchange, ready for the next win.
  for (RoutineHandle& flight : std::exchange(flights, {})) flight.Stop();
  for (const int index : std::exchange(objectsInMotion, {})) {
    const ActiveMultiplierWindow& window = multiplierWindows[index];
    Switch(window.symbolToMove, false);
    // Only a symbol with its full stay, say 5 of 5 spins, goes straight to the loop.
    if (SpinsLeft(window) == MaxSpins(window)) window.PlayAnew(loopClip);
  }
  // Whoever waits for the landing is told here, because the stopped flights no longer do it.
  winnersReceived.Take()();
}

// While nobody plays

void ActiveMultipliersHelper::OnAllReelsStopped() {
  // The location must be exactly "Base"; a feature within the base game doesn't start the idling.
  if (featureNameDataForwarder && featureNameDataForwarder->CurrentLocation() == "Base") StartIdle();
}

void ActiveMultipliersHelper::StartIdle() {
  canIdle = true;
  // An idle routine that is still running goes on; a second one would make the windows bounce
  // twice.
  if (!idle) idle = StartRoutine(Idle());
}

void ActiveMultipliersHelper::StopIdle() {
  canIdle = false;
  idle.Stop();
}

Routine ActiveMultipliersHelper::Idle() {
  while (canIdle) {
    co_await Seconds(preIdleWait);
    for (size_t i = 0; i < multiplierWindows.size() && canIdle; ++i) {
      if (!multiplierWindows[i].IsShowing()) continue;
      multiplierWindows[i].Play(bounceClip);
      // Waits for the length of the bounce, so the windows move one after the other.
      if (bounceClip) co_await Seconds(bounceClip->length);
    }
    // Gives up at least a frame per round, even when no window is showing and preIdleWait is 0.
    co_await NextFrame();
  }
}

// For the wheel

Routine ActiveMultipliersHelper::Summary(Event<> shown) {
  size_t sound = 0;
  for (size_t i = 0; i < multiplierWindows.size(); ++i) {
    const ActiveMultiplierWindow& window = multiplierWindows[i];
    // A symbol that wasn't triggered counts as 0, so what remains are those that have just
    // received their full stay: 5 won of 5 is shown, 3 left of 5 is not.
    const int left = Data::GetTriggeredThisSpin(Guests(), window.symbolName) ? SpinsLeft(window) : 0;
    if (left != MaxSpins(window)) continue;
    window.UpdateGamesRemainingText(left);
    window.Play(window.summaryIntroClip);
    co_await Seconds(0.5);
    PlayNext(summaryWindowSounds, sound);
  }
  // Lets a frame pass even when no window was shown, so the callback doesn't come while the
  // routine is still being started.
  co_await NextFrame();
  shown();
}

void ActiveMultipliersHelper::StopSummary() {
  // Stopped first, or the routine could go on opening windows after they have been set.
  summary.Stop();
  for (const ActiveMultiplierWindow& window : multiplierWindows) {
    if (SpinsLeft(window) != MaxSpins(window)) continue;
    if (!AnimationExtensions::EnsureClip(window.animationComponent, window.summaryIntroClip)) continue;
    AnimationExtensions::SampleAnimationWithoutPlaying(window.animationComponent, window.summaryIntroClip);
  }
}

// Between base game and free games

Routine ActiveMultipliersHelper::ChangeOver(bool toFreeGames, Event<> changed) {
  size_t sound = 0;
  for (size_t i = 0; i < multiplierWindows.size(); ++i) {
    const ActiveMultiplierWindow& window = multiplierWindows[i];
    // Switched on hidden windows too, so that they have the right multiplier when they open later.
    // Only those showing get a burst, a sound and a pause: three of them at 0.3 seconds take 0.9
    // seconds.
    Switch(window.baseGameMultiplierObject, !toFreeGames);
    Switch(window.freeGamesMultiplierObject, toFreeGames);
    if (!window.IsShowing()) continue;
    // Runs as a routine of its own, so the length of the burst doesn't delay the next window.
    if (window.transitionBurstParticleSystem) StartRoutine(Burst(window.transitionBurstParticleSystem));
    PlayNext(windowTransitionSounds, sound);
    co_await Seconds(timeBetweenWindowUpdatesForTransition);
  }
  changed();
}

Routine ActiveMultipliersHelper::Burst(Ref<ParticleSystem> burst) {
  burst->Owner().SetActive(true);
  co_await Seconds(burst->duration);
  burst->Owner().SetActive(false);
}

// The step

void ActiveMultipliersUpdateDelay::Perform() {
  if (!activeMultipliersHelper) {
    activeMultipliersHelper = StaticObjectManager::GetObject<ActiveMultipliersHelper>("ActiveMultipliersHelper");
  }
  // Finishes at once when there is nothing to update, so that the flow isn't held up.
  if (!Owner().ActiveInScene() || !activeMultipliersHelper || updateTypes.empty()) return Finish();
  // Must be cleared before the loop, since many updates call back while it is still running.
  flowComplete = false;
  // Walks over a copy, because a callback may finish the step in the middle of the loop, and what
  // follows may change updateTypes.
  for (const ActiveMultiplierUpdateBehavior type : std::vector(updateTypes)) {
    activeMultipliersHelper->UpdateMultipliers(type,
                                               {this, &ActiveMultipliersUpdateDelay::OnActiveMultiplierUpdateComplete});
  }
}

void ActiveMultipliersUpdateDelay::OnActiveMultiplierUpdateComplete() {
  // With several updates the first to report finishes the step; the later ones find the flag set
  // and do nothing.
  if (!std::exchange(flowComplete, true)) Finish();
}

// Who doesn't want to see the guests arrive finds them in their rooms.
void ActiveMultipliersUpdateDelay::Rest() {
  // Set before the slam, which calls the callbacks still waiting, this step's among them; with the
  // flag set, that call doesn't lead to Finish.
  const bool wasComplete = std::exchange(flowComplete, true);
  // Only a step whose first update is WinCycle has flights to cut short, and only while it hasn't
  // reported.
  if (wasComplete || updateTypes.empty() || updateTypes[0] != WinCycle) return;
  activeMultipliersHelper->UpdateMultipliers(SlamWinCycle, {});
}

}  // namespace Games::ZnKra_5R
