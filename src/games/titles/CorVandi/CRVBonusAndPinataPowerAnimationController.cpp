/*
 * Lays words and coins over the symbols of a spin and tells the scene, through conditions, when
 * their intros are over. The symbol window fills three lists of cells, the wins decide which words
 * move up, and the reel events then place and play the objects from those lists. Three flows meet
 * here: reel stops play intros one by one, a slam or a reply to GetMachineInfo puts the end poses
 * there at once, and PreDataForwarded clears the last spin. Where routines are stopped,
 * IntrosAreOver follows, since a stopped intro can't release its conditions itself.
 */
#include "CRVBonusAndPinataPowerAnimationController.h"

#include "base/commands/play/Machines.h"
#include "engine/Contains.h"
#include "games/core/steps/FlowUtility.h"

namespace Games::CorVandi {

static const Registered<CRVBonusAndPinataPowerAnimationController> registeredCRVBonusAndPinataPowerAnimationController;

static constexpr auto PoseAtEndOf = &CRVMovingWildOverlays::PoseAtEndOf;

// Takes a null object or one without a ClipPlayer and does nothing then, so callers may hand over
// what At or InnerText returned unchecked.
static void Play(const SceneObject* object, std::string_view clip) {
  auto* const clips = object ? object->Get<ClipPlayer>() : nullptr;
  if (!clips) return;
  clips->Stop();
  clips->Play(clip);
}

void CRVBonusAndPinataPowerAnimationController::Describe(Fields& fields) {
  fields("BnHybridObjects", bnHybridObjects);
  fields("FeHybridObjects", feHybridObjects);
  fields("FeCoinFlipObjects", feCoinFlipObjects);
  fields("SymbolXPositions", symbolXPositions);
  fields("SymbolYPositions", symbolYPositions);
  fields("Reel0ForBonus", reel0ForBonus);
  fields("Reel1ForPinataPower", reel1ForPinataPower);
  fields("Reel2ForPinataPower", reel2ForPinataPower);
  fields("Reel3ForPinataPower", reel3ForPinataPower);
  fields("BNHybridMoveUpSetables", bnHybridMoveUpSetables);
  fields("PrecogConditional", precogConditional);
  fields("IsFreeGames", isFreeGames);
  fields(NAMED(symbolWindowForwarder, winsForwarder, reelContainer, wildOverlaysController, bnIntrosNotPlayingCondition,
               bnIntroNotPlayingConditions, setableBNHybridReel0, herd));
}

void CRVBonusAndPinataPowerAnimationController::OnStarted() {
  using Me = CRVBonusAndPinataPowerAnimationController;
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &Me::WinsDataReceived);
  if (symbolWindowForwarder) symbolWindowForwarder->DataReceived.Add(this, &Me::SymbolWindowDataReceived);
  if (reel0ForBonus) reel0ForBonus->SymbolRemoved.Add(this, &Me::BnSymbolRemoved);
  for (const auto& reel : {reel1ForPinataPower, reel2ForPinataPower, reel3ForPinataPower}) {
    if (reel) reel->SymbolRemoved.Add(this, &Me::FeSymbolRemoved);
  }
  if (herd) herd->BetShown.Add(this, &Me::BetShown);
  // Has to stay behind the other subscriptions: without a reel container this returns, and
  // whatever followed would not be connected.
  if (!reelContainer) return;
  reelContainer->AllReelsStarted.Add(this, &Me::OnSpinStart);
  reelContainer->AllReelsStopped.Add(this, &Me::AllReelsStop);
  reelContainer->ReelStopped.Add(this, &Me::OnReelStop);
  reelContainer->Slammed.Add(this, &Me::OnReelSlam);
}

Ref<SceneObject> CRVBonusAndPinataPowerAnimationController::At(const std::vector<Ref<SceneObject>>& objects,
                                                               int index) {
  // Piñata words and coins are looked up with reel - 1, so reel 0 arrives as -1 and yields
  // nothing, as does a reel past the end of the list.
  return index >= 0 && index < static_cast<int>(objects.size()) ? objects[index] : nullptr;
}

// Goes down two levels, to the first child of the first child. The outer object plays the in and
// out clips while this inner one plays the move, so both can be posed separately.
SceneObject* CRVBonusAndPinataPowerAnimationController::InnerText(const Ref<SceneObject>& text) {
  if (!text || text->Children().empty()) return nullptr;
  const auto& inner = text->Children().front()->Children();
  return inner.empty() ? nullptr : inner.front().get();
}

void CRVBonusAndPinataPowerAnimationController::Place(const Ref<SceneObject>& object,
                                                      const SymbolLocation& cell) const {
  if (!object) return;
  object->SetActive(true);
  object->localPosition = CRVMovingWildOverlays::PlaceOf(cell, symbolXPositions, symbolYPositions);
}

// What the server says

void CRVBonusAndPinataPowerAnimationController::SymbolWindowDataReceived(const SymbolNames& window) {
  // The lists are built anew with each window, so cells of the last spin can't linger. A name
  // counts by its parts: "WW_FE" at reel 2, row 3 goes to the piñata power cells as {2, 3}, while
  // a plain "FE" there goes to the coins. The test for "WW" keeps a hidden coin out of the coin
  // list, so that no coin is laid over it.
  listOfFeHybridLocation.clear();
  listOfBnHybridLocation.clear();
  listOfCoinLocation.clear();
  for (int reel = 0; reel < static_cast<int>(window.size()); ++reel) {
    for (int row = 0; row < static_cast<int>(window[reel].size()); ++row) {
      const auto names = [&](std::string_view part) { return window[reel][row].find(part) != std::string::npos; };
      if (names("WW_FE")) listOfFeHybridLocation.push_back({reel, row});
      if (names("WW_BN")) listOfBnHybridLocation.push_back({reel, row});
      if (!names("WW") && names("FE")) listOfCoinLocation.push_back({reel, row});
    }
  }
}

// PresentationComplete is let through untouched, as AllDataForwarded still needs the words then;
// other commands clear what the last spin left behind.
void CRVBonusAndPinataPowerAnimationController::PreDataForwarded(const std::string& command) {
  if (!Owner().ActiveInScene() || command == ServerCommands::PresentationComplete) return;
  if (setableBNHybridReel0) setableBNHybridReel0->SetPasses(false);
  feTriggered = false;
  bnMoveUpConditions = {};
  const auto putAway = [](const Ref<SceneObject>& object, std::string_view pose) {
    PoseAtEndOf(object, pose);
    object->SetActive(false);
  };
  // In free games the piñata power words and their flags are left as they are.
  if (!isFreeGames) {
    feMoveUpConditions = {};
    for (const auto& text : feHybridObjects) putAway(text, "PPText_Out");
    for (const auto& coin : feCoinFlipObjects) putAway(coin, "FE_CoinFlip_Anticipation_Reset");
  }
  for (const auto& text : bnHybridObjects) {
    SceneObject* const inner = InnerText(text);
    PoseAtEndOf(inner, "BonusText_ICR_Move_Down");
    if (isFreeGames && inner && inner->Children().size() > 1) inner->Children()[1]->SetActive(false);
    putAway(text, "BonusText_Out");
  }
}

// Words make room where their donkey is in another win as well.
void CRVBonusAndPinataPowerAnimationController::WinsDataReceived(const WinList& wins) {
  // Works out for each reel whether its word moves up. In the base game an FE win sets feTriggered
  // and marks no cells, so a piñata power word moves up just for a different win through its cell.
  if (!Owner().ActiveInScene()) return;
  // Has to be known before the loop: a payline may come ahead of the BN win, and its cells still
  // need the answer.
  const bool isBonus = std::ranges::any_of(wins, [](const auto& win) { return win->WinName == "BN"; });
  for (const auto& win : wins) {
    if (!isFreeGames && win->WinName == "FE") {
      feTriggered = true;
      continue;
    }
    for (const SymbolLocation& cell : win->SymbolLocations) {
      // Three flags stand for reels 1 to 3, so a hit on reel 2 sets index 1. A cell on another
      // reel would make at() throw.
      if (!isFreeGames && Contains(listOfFeHybridLocation, cell)) feMoveUpConditions.at(cell.reel - 1) = true;
      if (!Contains(listOfBnHybridLocation, cell)) continue;
      bool& movesUp = bnMoveUpConditions.at(cell.reel);
      // With a BN win and a payline through a hidden bonus on reel 0, flag 0 becomes true in the
      // base game whichever comes first, as the BN win leaves it alone there. In free games the BN
      // win sets it to false, so the later of the two wins decides.
      if (win->WinName != "BN") {
        movesUp = isBonus;
      } else if (isFreeGames) {
        movesUp = false;
      }
    }
  }
  // False is passed on as well, so a reel without such a win overwrites what an earlier spin had
  // set. The shorter of the two lists sets the limit.
  for (size_t i = 0; i < std::min(bnHybridMoveUpSetables.size(), bnMoveUpConditions.size()); ++i) {
    bnHybridMoveUpSetables[i]->SetPasses(bnMoveUpConditions[i]);
  }
}

// The reels

void CRVBonusAndPinataPowerAnimationController::IntrosAreOver() {
  // Puts the counter and all intro conditions into their resting state. After StopRoutines this is
  // a must: PlayBonusText would have counted down and released them at its end, and without it
  // whoever waits on them would be stuck.
  bnIntrosPlaying = 0;
  if (bnIntrosNotPlayingCondition) bnIntrosNotPlayingCondition->SetPasses(true);
  for (const auto& each : bnIntroNotPlayingConditions) each->SetPasses(true);
}

void CRVBonusAndPinataPowerAnimationController::OnSpinStart() {
  IntrosAreOver();
  for (const auto& text : bnHybridObjects) {
    PoseAtEndOf(text, "BonusText_Reset");
    text->SetActive(false);
  }
}

// Shows the words of one reel as it lands. Reel 0 gets an extra look first, since a plain bonus
// may stand there beside a hidden one.
void CRVBonusAndPinataPowerAnimationController::OnReelStop(int reel) {
  const auto isHere = [&](const SymbolLocation& cell) { return cell.reel == reel; };
  if (reel == 0) {
    bonusSymbolReel0 = {};
    // Searches for a plain "BN" if the reel has a hidden one at all. With a hidden bonus at {0, 2}
    // and a "BN" in row 5, the symbol of row 5 is kept and the condition passes; if there were
    // several, the lowest row in the loop's order, the last one found, stays.
    for (int row = 0; reel0ForBonus && row < 8 && std::ranges::any_of(listOfBnHybridLocation, isHere); ++row) {
      const auto symbol = reel0ForBonus->GetSymbol(row);
      if (!symbol || symbol->symbolName != "BN" || Contains(listOfBnHybridLocation, SymbolLocation{0, row})) continue;
      bonusSymbolReel0 = symbol;
      if (setableBNHybridReel0) setableBNHybridReel0->SetPasses(true);
    }
  }
  // Runs at the stop of the other reels too, as the symbol is kept until reel 0 stops again.
  // BnSymbolRemoved switches the player back on when the symbol leaves.
  if (auto* const clips = bonusSymbolReel0 ? bonusSymbolReel0->Get<ClipPlayer>() : nullptr) clips->SwitchOn(false);
  // Walks over a copy, so the loop doesn't depend on the member staying unchanged while routines
  // start and conditions change.
  for (const SymbolLocation& cell : Cells(listOfBnHybridLocation)) {
    const auto text = BonusText(cell);
    if (!isHere(cell) || !text) continue;
    Place(text, cell);
    // PlayBonusText may wait before it plays, so the word is posed at 0 of its intro until then.
    if (auto* const clips = text->Get<ClipPlayer>()) {
      clips->Stop();
      clips->Pose("BonusText_In", 0);
    }
    // The word was found above, so the reel is a valid index into bnHybridObjects, which the
    // routine relies on without a check of its own.
    StartRoutine(PlayBonusText(reel, wildOverlaysController && wildOverlaysController->IsExpanding(reel)));
  }
  if (isFreeGames) return;
  for (const SymbolLocation& cell : listOfFeHybridLocation) {
    if (!isHere(cell)) continue;
    Place(PinataPowerText(cell), cell);
    Play(PinataPowerText(cell).Get(), "PPText_In");
  }
}

// Plays one word's intro and holds back the shared condition and that of its reel meanwhile. The
// waits add up: an expanding reel 0 waits 0.26 and 0.75 seconds, so its word starts after 1.01 and
// is done about 0.583 later. When precogConditional passes, both waits fall away.
Routine CRVBonusAndPinataPowerAnimationController::PlayBonusText(int reel, bool expanding) {
  const auto set = [this, reel](bool passes) {
    const auto index = static_cast<size_t>(reel);
    if (index < bnIntroNotPlayingConditions.size()) bnIntroNotPlayingConditions[index]->SetPasses(passes);
  };
  // Intros overlap, so they are counted: with reels 0 and 1 under way the count is 2, and the
  // shared condition passes when the second one brings it to 0.
  ++bnIntrosPlaying;
  if (bnIntrosNotPlayingCondition) bnIntrosNotPlayingCondition->SetPasses(false);
  set(false);
  const bool isHurried = precogConditional && precogConditional.Passes();
  if (reel == 0 && !isHurried) co_await Seconds(0.26);
  if (expanding && reel < 3 && !isHurried) co_await Seconds(0.75);
  Play(bnHybridObjects[reel].Get(), "BonusText_In");
  co_await Seconds(0.583);
  co_await NextFrame();
  if (--bnIntrosPlaying == 0 && bnIntrosNotPlayingCondition) bnIntrosNotPlayingCondition->SetPasses(true);
  set(true);
}

// There is one coin object for a reel, so two cells on the same reel would leave it at the later
// one. Cells without an object are passed over by Place.
void CRVBonusAndPinataPowerAnimationController::PlaceCoins() {
  for (const SymbolLocation& cell : listOfCoinLocation) Place(At(feCoinFlipObjects, cell.reel - 1), cell);
}

void CRVBonusAndPinataPowerAnimationController::AllReelsStop() {
  if (isFreeGames) return;
  for (size_t i = 0; i < std::min(feHybridObjects.size(), feMoveUpConditions.size()); ++i) {
    if (feMoveUpConditions[i]) Play(InnerText(feHybridObjects[i]), "PPText_Move_Up");
  }
  if (!feTriggered) return;
  PlaceCoins();
  // This cuts off bonus intros that still run, so their conditions are released by hand before the
  // coins start.
  StopRoutines();
  IntrosAreOver();
  StartRoutine(PlayCoinFlip());
}

// Shakes coins and piñata power words together, first the intro for 1.83 seconds, then the loop.
// Inactive objects are left out, so the objects have to be placed before this starts.
Routine CRVBonusAndPinataPowerAnimationController::PlayCoinFlip() {
  const auto play = [this](std::string_view text, std::string_view coin) {
    for (const auto& each : feHybridObjects) {
      if (each->Active()) Play(each.Get(), text);
    }
    for (const auto& each : feCoinFlipObjects) {
      if (each->Active()) Play(each.Get(), coin);
    }
  };
  play("FE_Hybrid_AnticipationFlip", "FE_CoinFlip_Anticipation_Intro");
  co_await Seconds(1.83);
  // PreDataForwarded clears feTriggered without stopping this routine, so a new spin is noticed
  // here and the loop doesn't begin.
  if (!feTriggered) co_return;
  play("FE_Hybrid_AnticipationLoop", "FE_CoinFlip_Anticipation_Loop");
  co_await Seconds(2);
}

// Another spin may have taken the coins away meanwhile.
void CRVBonusAndPinataPowerAnimationController::BetShown(int herdWaits) {
  // Decides anew, for the bet now shown, whether the coins shake. Two coins and one hidden coin
  // make three and are enough if herdWaits isn't 0; with two in all, or with herdWaits at 0, the
  // coins are put away.
  StopRoutines();
  IntrosAreOver();
  feTriggered = herdWaits && listOfCoinLocation.size() + listOfFeHybridLocation.size() >= 3;
  if (feTriggered) {
    PlaceCoins();
    StartRoutine(PlayCoinFlip());
    return;
  }
  for (const auto& coin : feCoinFlipObjects) {
    PoseAtEndOf(coin, "FE_CoinFlip_Anticipation_Reset");
    coin->SetActive(false);
  }
  // Words that shook along stay visible and return to the end of their intro.
  for (const auto& text : feHybridObjects) {
    if (text->Active()) PoseAtEndOf(text, "PPText_In");
  }
}

// Symbols come back on other reels, as they were in the beginning.
void CRVBonusAndPinataPowerAnimationController::BnSymbolRemoved(const SymbolSpawnEventArgs& removed) {
  // Undoes what OnReelStop did to the clip player, so the symbol doesn't come back with it
  // switched off.
  const auto& symbol = removed.SymbolReference;
  if (!symbol || (symbol->symbolName != "BN" && symbol->symbolName != "WW_BN")) return;
  if (auto* const clips = symbol->Get<ClipPlayer>()) clips->SwitchOn(true);
  PoseAtEndOf(&symbol->Owner(), "BN_Reset");
}

void CRVBonusAndPinataPowerAnimationController::FeSymbolRemoved(const SymbolSpawnEventArgs& removed) {
  const auto& symbol = removed.SymbolReference;
  if (isFreeGames || !symbol || (symbol->symbolName != "FE" && symbol->symbolName != "WW_FE")) return;
  PoseAtEndOf(&symbol->Owner(), "FE_Reset");
}

// Puts the words straight into a pose, without an intro. A null pinataPowerPose leaves the piñata
// power words in the pose they have and just places them; in free games an empty list stands in
// for their cells.
void CRVBonusAndPinataPowerAnimationController::PlaceTexts(const char* bonusPose, const char* pinataPowerPose) {
  for (const SymbolLocation& cell : listOfBnHybridLocation) {
    Place(BonusText(cell), cell);
    PoseAtEndOf(BonusText(cell), bonusPose);
  }
  for (const SymbolLocation& cell : isFreeGames ? Cells() : listOfFeHybridLocation) {
    Place(PinataPowerText(cell), cell);
    if (pinataPowerPose) PoseAtEndOf(PinataPowerText(cell), pinataPowerPose);
  }
}

void CRVBonusAndPinataPowerAnimationController::PlaceHybrid() { PlaceTexts("BonusText_Reset", nullptr); }

// Reacts to -1 alone, not to a single reel's number. Running intros end first, then the final
// poses are set, so no routine plays over them afterwards.
void CRVBonusAndPinataPowerAnimationController::OnReelSlam(int reel) {
  if (reel != -1) return;
  StopRoutines();
  IntrosAreOver();
  if (reelContainer && !reelContainer->WillLand()) return;  // nobody knows yet what comes
  PlaceTexts("BonusText_In", "PPText_In");
  if (isFreeGames || !feTriggered) return;
  PlaceCoins();
  // Takes the coins back to their start before the flip begins again.
  for (const auto& coin : feCoinFlipObjects) PoseAtEndOf(coin, "FE_CoinFlip_Anticipation_Reset");
  StartRoutine(PlayCoinFlip());
}

// A reply to GetMachineInfo brings the words back in their final pose without any intro,
// PresentationComplete resets them, and other commands take the coins away, each in a routine of
// its own.
void CRVBonusAndPinataPowerAnimationController::AllDataForwarded(const std::string& command) {
  if (!Owner().ActiveInScene()) return;
  if (command == ServerCommands::GetMachineInfo) {
    StopRoutines();
    IntrosAreOver();
    PlaceTexts("BonusText_In", "PPText_In");
  } else if (command == ServerCommands::PresentationComplete) {
    PlaceHybrid();
  } else {
    for (const auto& coin : feCoinFlipObjects) StartRoutine(RemoveCoin(coin));
  }
}

// Takes the reference by value, since the routine outlives the loop that started it and needs the
// coin after its wait.
Routine CRVBonusAndPinataPowerAnimationController::RemoveCoin(Ref<SceneObject> coin) {
  if (wildOverlaysController && wildOverlaysController->GetHadExpandedPrevious()) co_await Seconds(0.375);
  PoseAtEndOf(coin, "FE_CoinFlip_Anticipation_Reset");
  coin->SetActive(false);
}

// Wins

void CRVBonusAndPinataPowerAnimationController::PoseBoxes(const Counted<IWinData>& win, const char* bonusPose,
                                                          const char* pinataPowerPose) const {
  // Display and Stop share this, so the cells that get a box are found by the same test as those
  // that lose it.
  for (const SymbolLocation& cell : win->SymbolLocations) {
    if (!isFreeGames && Contains(listOfFeHybridLocation, cell)) PoseAtEndOf(PinataPowerText(cell), pinataPowerPose);
    if (Contains(listOfBnHybridLocation, cell)) PoseAtEndOf(BonusText(cell), bonusPose);
  }
}

void CRVBonusAndPinataPowerAnimationController::Display(const Counted<IWinData>& win,
                                                        const WinCyclePresentationCallback& complete) {
  PoseBoxes(win, "BonusText_Boxed", "PPText_Boxed");
  // Called at once: the box is a pose and there is nothing to wait for.
  complete(*this, win);
}

void CRVBonusAndPinataPowerAnimationController::Stop(const Counted<IWinData>& win) {
  PoseBoxes(win, "BonusText_BoxedReset", "PPText_BoxedReset");
}

// As a step

void CRVBonusAndPinataPowerAnimationController::PerformDelayAction(const DelayCallback& callback) {
  // The callback has to be stored first, as InterruptReset hands it on at its end.
  delayFinished = callback;
  PlaceHybrid();
  InterruptReset(true);
}

// Ends the routines and takes active words to the end of their out clips; the callback comes last,
// when the scene is already in order.
void CRVBonusAndPinataPowerAnimationController::InterruptReset(bool callDelayFinished) {
  StopRoutines();
  IntrosAreOver();
  for (const auto& text : bnHybridObjects) {
    if (text->Active()) PoseAtEndOf(text, "BonusText_Out");
  }
  for (const auto& text : feHybridObjects) {
    if (!isFreeGames && text->Active()) PoseAtEndOf(text, "PPText_Out");
  }
  FlowUtility::ProcessDelayFinishedEvent(*this, delayFinished, callDelayFinished);
}

}  // namespace Games::CorVandi
