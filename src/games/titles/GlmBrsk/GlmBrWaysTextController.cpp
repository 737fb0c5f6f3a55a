/*
 * Works out the number of ways from the reel heights and shows it on boards that take turns. The
 * heights must arrive before AllDataForwarded, which compares the new number with the old one,
 * writes it and then hands on to the next board. Loading a machine sets the poses without playing;
 * a spin plays clips, and only if the number has changed. A slam of all reels puts the three
 * players into their poses at once.
 */
#include "GlmBrWaysTextController.h"

#include "base/commands/play/Machines.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::GlmBrsk {

using AnimationExtensions::SampleAnimationWithoutPlaying;

static const Registered<GlmBrWaysTextController> registeredGlmBrWaysTextController;

void GlmBrWaysTextController::Describe(Fields& fields) {
  fields(NAMED(massiveWaysForwarder, reelContainer, indicatorsAnimation, waysTextAnimation, spinningDigitsAnimation,
               valueTextHolders, spinningDigitsAnimationClips, wayTextAnimationClip, waysTextAnimationClip));
  fields("IncrementTextHolderIndex", &GlmBrWaysTextController::IncrementTextHolderIndex);
}

void GlmBrWaysTextController::OnCreated() {
  if (massiveWaysForwarder) {
    massiveWaysForwarder->onDataReceived.Add(this, &GlmBrWaysTextController::OnMassiveWaysDataReceived);
  }
  if (reelContainer) reelContainer->Slammed.Add(this, &GlmBrWaysTextController::OnReelSlammed);
}

void GlmBrWaysTextController::OnMassiveWaysDataReceived(const ForwarderData& data) {
  // The old number is kept before the new product starts from 1. Heights 2, 3 and 4 give 24;
  // without "ReelHeights" the number stays 1.
  previousWays = std::exchange(currentWays, 1);
  for (const int height : data.FetchData<std::vector<int>>("ReelHeights").value_or(std::vector<int>())) {
    currentWays *= height;
  }
}

// Counts the digits of the number that whirls away, not of the new one: 1024 gives 3, the fourth
// clip. Beyond the end of the list DigitsClip returns null, and Play then does nothing.
int GlmBrWaysTextController::SpinningDigitsIndex() const {
  return static_cast<int>(std::to_string(previousWays).size()) - 1;
}

Ref<Clip> GlmBrWaysTextController::DigitsClip() const {
  const auto index = static_cast<size_t>(SpinningDigitsIndex());
  return index < spinningDigitsAnimationClips.size() ? spinningDigitsAnimationClips[index] : nullptr;
}

Ref<Clip> GlmBrWaysTextController::BoardClip() const {
  return valueTextHolders.empty() ? nullptr : valueTextHolders[static_cast<size_t>(textHolderIndex)].animationClip;
}

void GlmBrWaysTextController::IncrementTextHolderIndex() {
  // Two boards go 0, 1, 0. The check for an empty list also keeps the remainder from dividing by
  // zero.
  if (!valueTextHolders.empty()) textHolderIndex = (textHolderIndex + 1) % static_cast<int>(valueTextHolders.size());
}

void GlmBrWaysTextController::Write() {
  if (valueTextHolders.empty()) return;
  for (const auto& area : valueTextHolders[static_cast<size_t>(textHolderIndex)].textAreas) {
    if (area) area->text = FormatNumber(currentWays, "n0");
  }
}

static void Play(const Ref<ClipPlayer>& player, const Ref<Clip>& clip) {
  if (player && clip) player->Play(clip->name);
}

void GlmBrWaysTextController::AllDataForwarded(const std::string& command) {
  const bool opens = command == ServerCommands::GetMachineInfo;
  if (!opens && !Integration::IsSpin(command)) return;
  // A product of 1 on loading may mean that no heights came, so the reels themselves are asked.
  // This has to come before Write and LabelClip, which both read currentWays.
  if (opens && currentWays == 1 && reelContainer) {
    for (int reel = 0; reel < reelContainer->ReelCount(); ++reel)
      currentWays *= reelContainer->Reel(reel)->ReelHeight();
  }
  if (opens) {
    Write();
    SampleAnimationWithoutPlaying(waysTextAnimation, LabelClip());
    SampleAnimationWithoutPlaying(indicatorsAnimation, BoardClip());
  } else {
    // Leaving here also keeps the board index, so the next real change still comes in on the board
    // whose turn it is.
    if (currentWays == previousWays) return;
    Write();
    // The label moves only when the number crosses between one way and several: from 1 to 24 it
    // plays, from 24 to 36 it does not.
    if ((currentWays > 1) != (previousWays > 1)) Play(waysTextAnimation, LabelClip());
    Play(spinningDigitsAnimation, DigitsClip());
    Play(indicatorsAnimation, BoardClip());
  }
  // Comes last, because Write and BoardClip must both mean the same board.
  IncrementTextHolderIndex();
}

// The next board comes in from where this one stands.
void GlmBrWaysTextController::OnReelSlammed(int reelIndex) {
  // Only -1 gets through; a slam that names a single reel changes nothing here.
  if (reelIndex != -1) return;
  SampleAnimationWithoutPlaying(waysTextAnimation, LabelClip());
  SampleAnimationWithoutPlaying(spinningDigitsAnimation, DigitsClip());
  SampleAnimationWithoutPlaying(indicatorsAnimation, BoardClip(), 0);
}

}  // namespace Games::GlmBrsk
