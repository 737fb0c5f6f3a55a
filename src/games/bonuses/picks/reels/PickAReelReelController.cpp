/*
 * Runs one pick from the moment its reels start to the moment the real reel may land. SetUpReels
 * fills them from the strip of the waiting reel and plays IntroFlow; a pressed button then leads
 * through PickSelectionFlow and OutroFlow to the PickAReelFinished event. AssignPicks spreads the
 * infos over the reels once the choice is known, and OnReelStopped uses that to place overlays.
 * The info is shared with the forwarder, so the assigned places are seen by others too.
 * StartPickAReelCleanupDelay is called from outside when the real reel has stopped.
 */
#include "PickAReelReelController.h"

#include "PickAReelPowerHit.h"
#include "games/bonuses/overlays/BestRow.h"
#include "games/core/dash/InputUtility.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"
#include "games/core/reels/ReelContainer.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

using Integration::ICasinoManager;

static const Registered<PickAReelReel> registeredPickAReelReel;
static const Registered<PickAReelReelController> registeredPickAReelReelController;

// The symbols that it shows belong to the pool that they have come from.
void PickAReelReel::Initialize(int reelStop, SymbolPool& symbolPoolToUse,
                               const std::vector<std::string>& reelStripToUse, bool allowPendingSlam) {
  // Without mounts or a strip the reel is left just as it is.
  if (symbolMounts.empty() || reelStripToUse.empty()) return;
  for (MountedSymbol& mount : symbolMounts) {
    RemoveCurrentSymbol(mount, "");
    // The old index belongs to the last strip and means nothing on the new one.
    mount.symbolReelStripIndex = -1;
  }
  Reel::Initialize(reelStop, symbolPoolToUse, reelStripToUse, allowPendingSlam);
}

void PickAReelReelController::Describe(Fields& fields) {
  fields(NAMED(Reels, baseGameReelStripsDataForwarder, freeGamesReelStripsDataForwarder, baseGameSymbolPool,
               freeGamesSymbolPool, IntroFlow, PickSelectionFlow, OutroFlow, cleanupDelayController,
               pickButtonContainer, overlayController, overlayDataForwarder, symbolPriorities));
}

void PickAReelReelController::OnStarted() {
  // They are set up one by one, so nobody else tells their sounds to listen.
  const auto container = Reels.empty() || !Reels.front() ? nullptr : Reels.front()->Owner().GetAbove<ReelContainer>();
  if (container && container->reelAudioPlayer) container->reelAudioPlayer->Init(container, {});
  for (size_t i = 0; i < Reels.size(); ++i) {
    // The position in Reels serves as the pick index, which OnReelStopped uses to find the reel
    // again.
    Reels[i]->reelIndex = static_cast<int>(i);
    Reels[i]->SpinStopped.Add(this, &PickAReelReelController::OnReelStopped);
  }
}

// If the scene goes away in the middle of a pick, the spin button would otherwise stay under
// direct control.
void PickAReelReelController::OnDestroyed() { GiveBackDash(); }

PickAReelInfo::Reel* PickAReelReelController::Offer() const {
  // PlaceOf gives the size of the list for an unknown reel, so Contains has to be asked before the
  // element is taken.
  return pickAReelInfo && pickAReelInfo->Contains(pickAReelReelIndex)
             ? &pickAReelInfo->Reels[static_cast<size_t>(pickAReelInfo->PlaceOf(pickAReelReelIndex))]
             : nullptr;
}

void PickAReelReelController::SetUpReels(bool isFreeGames, int reelIndex, const Counted<PickAReelInfo>& info) {
  pickAReelInfo = info;
  pickAReelReelIndex = reelIndex;
  // Clears what the last pick has left. Until AssignPicks has run again, PickAt finds nothing, and
  // no overlay is placed by an old choice.
  pickedIndex = -1;
  pickAReelActive = true;
  picksAreAssigned = false;
  data.reset();
  const SymbolNames& strips =
      (isFreeGames ? freeGamesReelStripsDataForwarder : baseGameReelStripsDataForwarder)->ReelStrips();
  const auto strip = static_cast<size_t>(reelIndex) < strips.size() ? strips[static_cast<size_t>(reelIndex)]
                                                                    : std::vector<std::string>();
  std::set<int> starts;
  for (const auto& reel : Reels) {
    int stop = 0;
    do {
      // A start already taken is drawn again. Once the set holds as many starts as the strip has
      // symbols, a repeated one is accepted, because the loop could not end otherwise: on a strip
      // of 2, the third reel shares a start. An empty strip ends it after one draw.
      stop = Random::Shared().Range(0, std::max(1, static_cast<int>(strip.size())));
    } while (starts.contains(stop) && starts.size() < strip.size());  // or they would turn in step
    starts.insert(stop);
    reel->Initialize(stop, *(isFreeGames ? freeGamesSymbolPool : baseGameSymbolPool), strip, false);
  }
  ICasinoManager::Instance()->EnableCasinoHud(false, true);
  // There is nothing to stop until the player has picked.
  if (!std::exchange(holdsDash, true)) {
    InputUtility::SelectControl(InputUtility::DashButtonType::Spin)->RequestDirectControl();
  }
  pickButtonContainer->OnPickSelected.AddUnique(this, &PickAReelReelController::OnPickSelected);
  IntroFlow->PerformDelayAction({});
}

void PickAReelReelController::OnPickSelected(IPickButton& button) {
  // Taken off first, so that a second press does not count as another pick.
  pickButtonContainer->OnPickSelected.Remove(this, &PickAReelReelController::OnPickSelected);
  // With reels 2 and 4, a pick for 4 has place 1 and saves 2. It is saved before the flows play,
  // so a player who leaves during them is not asked for the same reel again.
  const int performed = pickAReelInfo->PlaceOf(pickAReelReelIndex) + 1;
  PowerHitFlows::Save({PickAReelPicks::Item(performed)});
  pickedIndex = button.PickIndex();
  data = IPickBonusData{{pickedIndex}, 0};
  OnPickBonusDataReceived(*data);
  PickSelectionFlow->PerformDelayAction({this, &PickAReelReelController::OnPickSelectionFinished});
}

void PickAReelReelController::OnPickSelectionFinished(IDelayElement&) {
  OutroFlow->PerformDelayAction({this, &PickAReelReelController::OnOutroFinished});
}

void PickAReelReelController::OnOutroFinished(IDelayElement&) {
  pickAReelActive = false;
  GiveBackDash();
  // Comes last, so that those who hear it find the pick no longer active and the spin button given
  // back.
  PickAReelFinished(pickAReelReelIndex);
}

void PickAReelReelController::GiveBackDash() {
  if (!std::exchange(holdsDash, false)) return;
  InputUtility::SelectControl(InputUtility::DashButtonType::Spin)->ReleaseDirectControl();
}

void PickAReelReelController::StartPickAReelCleanupDelay() {
  cleanupDelayController->PerformDelayAction({});
  const auto casino = ICasinoManager::Instance();
  casino->EnableCasinoHud(true, true);
  casino->EnableCasinoHud(false, false);  // the other reels still turn; it comes back at the end of the spin
}

// Where the picks lie

void PickAReelReelController::AssignPicks() {
  PickAReelInfo::Reel* const offer = Offer();
  // Does nothing before a button has been pressed, as the places depend on the choice.
  if (!offer || pickedIndex < 0) return;
  int next = 0;
  for (PickAReelIndividualPickInfo& info : offer->Info) {
    if (&info == &offer->Info.front()) {
      info.AssignedPickIndex = pickedIndex;
    } else {
      // The first info goes where the player picked, and the others fill the remaining places from
      // the left. If he picked 1, the three get 1, 0 and 2; if he picked 2, they get 2, 0 and 1.
      if (next == pickedIndex) ++next;
      info.AssignedPickIndex = next++;
    }
  }
  picksAreAssigned = true;
}

const PickAReelIndividualPickInfo* PickAReelReelController::PickAt(int pickIndex) const {
  const PickAReelInfo::Reel* const offer = Offer();
  // AssignedPickIndex starts at 0 for all infos, so without this check a search for 0 would find
  // the first one before anything is assigned.
  if (!offer || !picksAreAssigned) return nullptr;
  const auto found = std::ranges::find(offer->Info, pickIndex, &PickAReelIndividualPickInfo::AssignedPickIndex);
  return found == offer->Info.end() ? nullptr : &*found;
}

void PickAReelReelController::OnReelStopped(int pickIndex) {
  const PickAReelIndividualPickInfo* const pick = PickAt(pickIndex);
  if (!pick || !overlayController) return;
  // An overlay that the real reel has on this spin goes on each of the pick reels, whatever their
  // own infos say. For the progressive type only the info's Overlay counts.
  const bool liesOnAll = pickAReelInfo->TypeOfPickAReel != PickAReelConstants::PICK_A_REEL_PROGRESSIVE &&
                         overlayDataForwarder && overlayDataForwarder->ReelContainsOverlay(pickAReelReelIndex);
  if (!pick->Overlay && !liesOnAll) return;
  const auto symbols = Reels[static_cast<size_t>(pickIndex)]->DisplayingSymbols();
  // A row fits when the name of its symbol occurs in the entry of symbolPriorities; a row without
  // a symbol does not. When no row fits, no overlay is placed.
  const auto row = BestRow(symbolPriorities, symbols.size(), [&](const std::string& names, int each) {
    const auto& symbol = symbols[static_cast<size_t>(each)];
    return symbol && names.find(symbol->symbolName) != std::string::npos;
  });
  if (row) overlayController->PlaceOverlayOnReel(pickIndex, *row, "", false, false);
}

}  // namespace Games::Shared
