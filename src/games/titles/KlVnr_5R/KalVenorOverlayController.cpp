/*
 * Keeps a grid of wild overlays in step with the data of each spin, and plays their wins.
 * PreDataForwarded drops the old parameters; AllDataForwarded then shows the new wilds at once for
 * machine info, or starts a routine for a spin. The routine compares both sets, lets flames burn
 * and old wilds leave, and then brings the new ones. SetPasses(false) marks the time it is busy,
 * and its end, a slam, a cleanup or being disabled sets that back. Wins find their wilds in the
 * same grid by reel and row.
 */
#include "KalVenorOverlayController.h"

#include "base/commands/play/Machines.h"

namespace Games::KlVnr_5R {

static const Registered<KalVenorOverlayController> registeredKalVenorOverlayController;

void KalVenorOverlayController::Describe(Fields& fields) {
  fields(NAMED(reelHeight, overlayDataForwarder, reelContainer, winForwarder, wildIntroClip, wildOutroClip,
               wildResetClip, bonusResetPlayer, spineAnimations, overlayIntroSound, overlayLoopSound, overlayWinSound,
               overlayPaySounds, overlayObjects, spawnParent));
  fields("HideBonusWilds", &KalVenorOverlayController::HideBonusWilds);
  fields("ResetBonusWilds", &KalVenorOverlayController::ResetBonusWilds);
  fields("StopFlameSound", &KalVenorOverlayController::StopFlameSound);
}

void KalVenorOverlayController::OnStarted() {
  // Listed overlays go before the search. Either way they have to stand in the order that WildAt
  // counts on.
  if (overlayObjects.empty()) SetupWildGrid();
  if (overlayDataForwarder) overlayDataForwarder->DataReceived.Add(this, &KalVenorOverlayController::OnOverlayData);
  if (reelContainer) reelContainer->Slammed.Add(this, &KalVenorOverlayController::OnReelSlammed);
  if (winForwarder) winForwarder->ForwardWins.Add(this, &KalVenorOverlayController::OnWins);
  if (spawnParent) {
    spawnParent->Owner().SetActive(true);
    spawnParent->HideFlameSpawns();
  }
}

void KalVenorOverlayController::SetupWildGrid() {
  const SceneObject* const grid = Owner().Child("WildGrid");
  if (!grid) return;
  const auto wilds = grid->AllBelow<KalVenorWildOverlay>(true);
  overlayObjects.assign(wilds.begin(), wilds.end());
}

Ref<KalVenorWildOverlay> KalVenorOverlayController::WildAt(int reel, int row) const {
  // Overlays lie reel after reel: at a height of 3, reel 2 and row 1 are at 7. The row is checked
  // too, as row 3 of reel 1 would otherwise land on reel 2.
  const size_t place = static_cast<size_t>(reel) * reelHeight + row;
  const bool exists = reel >= 0 && row >= 0 && row < reelHeight && place < overlayObjects.size();
  return exists ? overlayObjects[place] : nullptr;
}

size_t KalVenorOverlayController::GetSpineAnimationIndex(int mult) {
  static constexpr int multipliers[] = {2, 3, 5, 6, 8, 10};
  const auto found = std::find(std::begin(multipliers), std::end(multipliers), mult);
  // 0 is kept for multipliers that are not listed, so 2 gives 1 and 10 gives 6.
  return found == std::end(multipliers) ? 0 : size_t(found - multipliers) + 1;
}

// "WW_5" pays five times.
static int MultiplierOf(const std::string& overlayName) {
  // Tested first, as the last digit alone would give 0. A name without a digit at its end gives
  // -1.
  if (overlayName.ends_with("_10")) return 10;
  const char last = overlayName.empty() ? ' ' : overlayName.back();
  return last >= '0' && last <= '9' ? last - '0' : -1;
}

// The spin

void KalVenorOverlayController::PreDataForwarded(const std::string&) {
  // Otherwise a response without overlays would show those of the last one.
  overlayParameters = {};
  SetPasses(true);
}

void KalVenorOverlayController::AllDataForwarded(const std::string& command) {
  if (!Running()) return;
  if (command == ServerCommands::GetMachineInfo) {
    DisplayWilds(true);
  } else if (Integration::IsSpin(command)) {
    // A routine left from the last spin would go on changing the same overlays.
    StopRoutines();
    StartRoutine(HideAndDisplayWilds());
  }
}

void KalVenorOverlayController::OnWins(const WinList& wins) {
  const auto found = std::find_if(wins.begin(), wins.end(), [](const auto& win) { return win->WinName == "BN"; });
  // A list without the bonus clears it, so that an earlier one is not hidden or shown again.
  bonusWin = found == wins.end() ? nullptr : *found;
}

WildGrid KalVenorOverlayController::CompareWilds() const {
  // Rounded up: 14 overlays at a height of 3 make 5 reels.
  const size_t height = size_t(reelHeight), reels = (overlayObjects.size() + height - 1) / height;  // one may lack some
  WildGrid grid(reels, std::vector<int>(height, None));
  for (size_t i = 0; i < overlayObjects.size(); ++i) {
    // The old wilds are read from what is active now, so this has to run before any are switched
    // off.
    if (overlayObjects[i]->IsActive()) grid[i / height][i % height] = OldWild;
  }
  if (!overlayParameters) return grid;
  for (const auto& wild : overlayParameters->OverlaySymbols) {
    // A wild in both spins gets 1 | 2, which is BothWild.
    if (WildAt(wild->Column, wild->Row)) grid[wild->Column][wild->Row] |= NewWild;
  }
  return grid;
}

Routine KalVenorOverlayController::HideAndDisplayWilds() {
  activeWilds = CompareWilds();
  RoutineHandle spreading;
  if (overlayParameters && spawnParent) {
    // This routine belongs to spawnParent, which is why a slam has to stop it there as well.
    spreading = spawnParent->StartRoutine(spawnParent->HandleFlameSpawns(overlayParameters, activeWilds));
  }
  bool anyGoes = false;
  for (size_t i = 0; i < overlayObjects.size(); ++i) {
    if (activeWilds[i / size_t(reelHeight)][i % size_t(reelHeight)] != OldWild) continue;
    overlayObjects[i]->overlay->Play(wildOutroClip ? wildOutroClip->name : "");
    anyGoes = true;
  }
  if (anyGoes || spreading) SetPasses(false);
  // New wilds wait for both the outro and the flames. With neither, DisplayWilds follows without a
  // pause.
  if (anyGoes && wildOutroClip) co_await Seconds(wildOutroClip->length);
  while (spreading) co_await NextFrame();
  DisplayWilds(false);
  SetPasses(true);
}

void KalVenorOverlayController::DisplayWilds(bool snap) {
  for (int i = 0; i < int(overlayObjects.size()); ++i) {
    // A snap does not look at activeWilds, which is still empty when machine info comes before the
    // first spin.
    const bool stays = !snap && activeWilds[i / reelHeight][i % reelHeight] == BothWild;
    if (stays) {
      overlayObjects[i]->activeLastSpin = true;
    } else {
      overlayObjects[i]->DisableAll(false);
    }
  }
  if (!overlayParameters) return;
  bool anyComes = false;
  for (const auto& symbol : overlayParameters->OverlaySymbols) {
    const auto wild = WildAt(symbol->Column, symbol->Row);
    if (!wild) continue;
    const int mult = MultiplierOf(symbol->OverlayName);
    if (!snap && wild->activeLastSpin) {
      // A wild that stays has no intro again. It changes only when its multiplier does.
      if (mult != wild->currentMult) {
        wild->SwapMultiplier(mult, SpineAnimation(wild->currentMult), SpineAnimation(mult));
      }
      continue;
    }
    wild->EnableMultiplier(mult, SpineAnimation(mult), snap);
    if (wildResetClip) wild->overlay->Pose(wildResetClip->name);
    if (!wildIntroClip) continue;
    if (snap) {
      wild->overlay->Pose(wildIntroClip->name);
    } else {
      wild->overlay->Play(wildIntroClip->name);
      anyComes = true;
    }
  }
  // One sound serves all that come, and the loop follows when it ends. A snap, or a spin that only
  // keeps wilds, starts neither.
  if (anyComes && overlayIntroSound) {
    overlayIntroSound->Play({this, &KalVenorOverlayController::IntroSoundFinished});
  }
}

void KalVenorOverlayController::IntroSoundFinished(AudioHolder&) {
  if (overlayLoopSound) overlayLoopSound->Play();
}

void KalVenorOverlayController::OnReelSlammed(int reel) {
  // Only a negative number cuts the show short.
  if (reel >= 0 || !Running()) return;
  // Stopped before the snap, or the routine would wake later and display the wilds a second time.
  StopRoutines();
  DisplayWilds(true);
  if (spawnParent) {
    spawnParent->StopRoutines();
    spawnParent->HideFlameSpawns();
  }
  SetPasses(true);
}

// Wins

std::vector<Ref<KalVenorWildOverlay>> KalVenorOverlayController::ActiveWildsOf(const Counted<IWinData>& win) const {
  std::vector<Ref<KalVenorWildOverlay>> wilds;
  // No win is treated as one without places, so HideBonusWilds need not check bonusWin.
  for (const SymbolLocation& place : win ? win->SymbolLocations : std::vector<SymbolLocation>()) {
    const auto wild = WildAt(place.reel, place.row);
    if (wild && wild->IsActive()) wilds.push_back(wild);
  }
  return wilds;
}

void KalVenorOverlayController::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  const auto wilds = ActiveWildsOf(win);
  size_t highest = 0;
  for (const auto& wild : wilds) {
    wild->PlayWin(SpineAnimation(wild->currentMult));
    // The multipliers are listed in rising order, so the greatest index belongs to the greatest
    // listed one. With a 3 and an 8 the sound at 5 is taken, and 0 is for wilds whose multiplier
    // is not listed.
    highest = std::max(highest, GetSpineAnimationIndex(wild->currentMult));
  }
  if (!wilds.empty() && overlayWinSound) overlayWinSound->Play();
  if (!wilds.empty() && highest < overlayPaySounds.size() && overlayPaySounds[highest]) {
    overlayPaySounds[highest]->Load(true, {this, &KalVenorOverlayController::PaySoundLoaded});
  }
  // Called at once, and for wins without wilds too, so the cycle does not wait for these
  // animations.
  complete(*this, win);
}

void KalVenorOverlayController::Stop(const Counted<IWinData>&) {
  for (const auto& wild : overlayObjects) {
    // This stops each active wild, not just those of the win that ends.
    if (wild->IsActive()) wild->StopWin();
  }
}

void KalVenorOverlayController::HideBonusWilds() {
  for (const auto& wild : ActiveWildsOf(bonusWin)) wild->Hide(wildOutroClip ? wildOutroClip->name : "");
}

void KalVenorOverlayController::ResetBonusWilds() {
  if (!bonusWin) return;
  const auto symbols = reelContainer ? reelContainer->DisplayingSymbols() : std::vector<std::vector<Ref<Symbol>>>();
  for (const SymbolLocation& place : bonusWin->SymbolLocations) {
    const auto wild = WildAt(place.reel, place.row);
    if (!wild || !wild->IsActive()) continue;
    // Without a container there are no symbols, and the reset animation is left out. The wild is
    // shown all the same.
    if (bonusResetPlayer && place.reel < int(symbols.size()) && place.row < int(symbols[place.reel].size())) {
      bonusResetPlayer->PerformAnimation(*symbols[place.reel][place.row]);
    }
    wild->Show(wildIntroClip ? wildIntroClip->name : "");
  }
}

// The end

void KalVenorOverlayController::StopFlameSound() {
  // What stops is the loop that follows the intro sound.
  if (overlayLoopSound) overlayLoopSound->StopAll(false);
}

void KalVenorOverlayController::Cleanup() {
  // First, so that no routine brings wilds back after they are disabled.
  StopRoutines();
  for (const auto& wild : overlayObjects) wild->DisableAll(true);
  if (spawnParent) spawnParent->HideFlameSpawns();
  SetPasses(true);
}

void KalVenorOverlayController::OnDisabled() {
  StopFlameSound();
  for (const auto& sound : overlayPaySounds) {
    if (!sound) continue;
    sound->Stop(false);
    // Display loads these when a win needs them, so they are released here, after they have
    // stopped.
    sound->Unload();
  }
  // A routine cut off midway would otherwise leave this at false.
  SetPasses(true);
}

}  // namespace Games::KlVnr_5R
