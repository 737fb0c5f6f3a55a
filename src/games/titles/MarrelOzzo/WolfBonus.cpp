/*
 * Draws reveal clips for wolves in an order fixed by a seed, and shows what the picks have won.
 * The seed is drawn on first use, written into the saved bonus data and read back from it, so a
 * resumed bonus draws from the same number. The delayed animation asks the holder for a clip
 * before it plays, and the holder seeds its generator at its first draw. Pick values and picked
 * indices arrive separately at the presentation helper, where the wolves and the total text look
 * them up.
 */
#include "WolfBonus.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::MarrelOzzo {

using namespace DataForwarderUtility;

static const Registered<WolfBonusPickDataHolder> registeredWolfBonusPickDataHolder;
static const Registered<WolfBonusPresentationHelper> registeredWolfBonusPresentationHelper;
static const Registered<Wolf> registeredWolf;
static const Registered<WolfHolder> registeredWolfHolder;
static const Registered<DelayedWolfRevealAnimation> registeredDelayedWolfRevealAnimation;
static const Registered<WolfProxyDelay> registeredWolfProxyDelay;

// The first call draws the seed, and later ones return it until ResetData clears it or
// ParsePowerhitData replaces it.
int WolfBonusPickDataHolder::WolfSeed() const {
  if (!wolfSeed) wolfSeed = Random::Shared().Range(0, std::numeric_limits<int>::max());
  return *wolfSeed;
}

void WolfBonusPickDataHolder::ResetData() {
  BobberSubBonusPickDataHolder::ResetData();
  wolfSeed.reset();
}

PickDataHolder::Items WolfBonusPickDataHolder::GeneratePowerHitData(bool startSummary) const {
  Items items = BobberSubBonusPickDataHolder::GeneratePowerHitData(startSummary);
  // Saving calls WolfSeed and so settles the seed, even if no clip has been drawn yet.
  items.push_back(Integration::IntData("WolfSeed", WolfSeed()));
  return items;
}

bool WolfBonusPickDataHolder::ParsePowerhitData(const INetworkData& gameData) {
  // Data without an integer "WolfSeed" leave the present seed as it is.
  if (const INetworkData seed = Find(gameData, "WolfSeed", DataType::Int)) wolfSeed = seed.GetIntData();
  return BobberSubBonusPickDataHolder::ParsePowerhitData(gameData);
}

std::int64_t WolfBonusPresentationHelper::GetWinForPick(int pickIndex) const {
  const auto found = pickData.find(pickIndex);
  return found == pickData.end() ? 0 : found->second;
}

std::int64_t WolfBonusPresentationHelper::GetCurrentTotalWin() const {
  std::int64_t total = 0;
  for (const int pick : pickedIndices) total += GetWinForPick(pick);
  return total;
}

void WolfBonusPresentationHelper::AllPickdataUpdated() {
  const std::int64_t total = GetCurrentTotalWin();
  for (const auto& area : winTextAreas) {
    if (area) area->SetText(abbreviate ? InShortCapitals(total, shortenIdentifier) : std::to_string(total));
  }
}

void Wolf::Enter(WolfState state, bool atOnce) {
  if (!winMeter) return;
  if (state == WolfState::Reset) winMeter->SetValue(0);
  // Flash leaves the meter alone, and without a helper it keeps its value.
  if ((state != WolfState::Reveal && state != WolfState::Dim) || !wolfHelper) return;
  const std::int64_t win = wolfHelper->GetWinForPick(Index(index));
  // Only a wolf that the player has woken counts up.
  atOnce || state == WolfState::Dim ? winMeter->SetValue(win) : winMeter->ChangeValue(win);
}

void WolfHolder::Describe(Fields& fields) {
  fields("pickButtonContainer, wolves", pickButtonContainer, things);
  fields(NAMED(pickDataHolder, revealClips));
}

void WolfHolder::OnDisabled() {
  playingClip = nullptr;
  recentlyPlayedClips.clear();
  // Without its generator the holder starts again from the seed at the next draw, so the clips
  // played must be forgotten with it.
  wolfRng.reset();
}

// As many as the player has picked before, from the first one on, whichever he has picked.
WolfHolder::Things WolfHolder::Get(ButtonStatus status) const {
  if (status != ButtonStatus::PreviouslyPicked) return PickedThingHolder::Get(status);
  // The newest pick is left out: three picks give the first two wolves, and no pick gives -1,
  // which is clamped to 0.
  const auto count = std::clamp<std::ptrdiff_t>(std::ssize(pickIndices) - 1, 0, std::ssize(things));
  return {things.begin(), things.begin() + count};
}

Ref<Clip> WolfHolder::FindRandomRevealClip(bool allowRepeat, bool exhaustAllClips) {
  // Each draw adds an entry, repeats included, so with three clips the list is emptied before the
  // fourth draw.
  if (recentlyPlayedClips.size() >= revealClips.size()) recentlyPlayedClips.clear();
  std::vector<Ref<Clip>> candidates = revealClips;
  const auto wasShown = [&](const Ref<Clip>& clip) { return std::ranges::count(recentlyPlayedClips, clip) > 0; };
  if (exhaustAllClips) std::erase_if(candidates, wasShown);
  if (!allowRepeat) std::erase(candidates, playingClip);
  // A single clip that may not repeat would leave no candidate; the full list then allows it
  // again.
  if (candidates.empty()) candidates = revealClips;
  if (candidates.empty()) return {};
  if (!wolfRng) wolfRng.emplace(pickDataHolder ? pickDataHolder->WolfSeed() : 0);
  playingClip = candidates[wolfRng->Next(static_cast<int>(candidates.size()))];
  recentlyPlayedClips.push_back(playingClip);
  return playingClip;
}

void DelayedWolfRevealAnimation::Describe(Fields& fields) {
  DelayedAnimation::Describe(fields);
  fields(NAMED(allowRepeat, exhaustAllClips, wolfHolder));
}

void DelayedWolfRevealAnimation::DrawClip() {
  animationClip = wolfHolder ? wolfHolder->FindRandomRevealClip(allowRepeat, exhaustAllClips) : nullptr;
  animationClipName = animationClip ? animationClip->name : "";
  SetAnimationPresent(EnsureAnimationPresent());
}

void DelayedWolfRevealAnimation::PerformDelayAction(const DelayCallback& delayFinished) {
  DrawClip();
  DelayedAnimation::PerformDelayAction(delayFinished);
}

void DelayedWolfRevealAnimation::InterruptReset(bool callDelayFinished) {
  // An interrupt may come before any clip was drawn, and the base class then gets one to work
  // with. A clip drawn earlier is kept.
  if (!animationClip) DrawClip();
  DelayedAnimation::InterruptReset(callDelayFinished);
}

}  // namespace Games::MarrelOzzo
