/*
 * Plays the clips of single coins and empties or fills the heap they form. A fade runs from the
 * newest coin down to the oldest and then calls back, and the callback is what actually clears the
 * heap. Ending a fade early drops that callback, so whoever does so has to clear the heap.
 */
#include "SidePanelCoins.h"

namespace Games::Shared {

static const Registered<Match3Coin> registeredMatch3Coin;
static const Registered<QuarroJackpotChip> registeredQuarroJackpotChip;
static const Registered<Match3CoinPotList> registeredMatch3CoinPotList;
static const Registered<PellamJackpotsCoinPotList> registeredPellamJackpotsCoinPotList;
static const Registered<Match3CoinDropLocations> registeredMatch3CoinDropLocations;

// One of them

void Match3Coin::Describe(Fields& fields) {
  BonusSmartCoin::Describe(fields);
  fields(NAMED(fadeAnimation, activeAnimation, resetAnimation));
}

void Match3Coin::Play(const Ref<Clip>& clip) {
  if (const auto clips = clip ? Owner().Get<ClipPlayer>() : nullptr) clips->Play(clip->name);
}

float Match3Coin::PlayFadeAnimation() {
  Play(fadeAnimation);
  return fadeAnimation ? fadeAnimation->length : 0;
}

void Match3Coin::Drop(glm::vec3 velocity) {
  Play(resetAnimation);
  BonusSmartCoin::Drop(true, 0);
  // Set last, so that nothing the base class does to the body in its drop replaces it.
  if (Body* const body = Get<Body>()) body->velocity = velocity;
}

void QuarroJackpotChip::Describe(Fields& fields) {
  Match3Coin::Describe(fields);
  fields(NAMED(chipColors, fadeMaterials));
}

void QuarroJackpotChip::OnCreated() {
  Match3Coin::OnCreated();
  const int chosen = Random::Shared().Range(0, static_cast<int>(chipColors.size()));
  for (int i = 0; i < static_cast<int>(chipColors.size()); ++i) {
    if (chipColors[i]) chipColors[i]->Owner().SetActive(i == chosen);
  }
}

float QuarroJackpotChip::PlayFadeAnimation() {
  const auto shown = std::ranges::find_if(chipColors, [](const auto& each) { return each && each->Owner().Active(); });
  const auto index = static_cast<size_t>(shown - chipColors.begin());
  // The two lists go by the same index; a colour without a fade picture keeps its own.
  if (shown != chipColors.end() && index < fadeMaterials.size()) (*shown)->sprite = fadeMaterials[index];
  return Match3Coin::PlayFadeAnimation();
}

// All of them

void Match3CoinPotList::Describe(Fields& fields) {
  CoinPotCoinList::Describe(fields);
  fields(NAMED(fadeOutMethod));
}

void Match3CoinPotList::FadeOutCoins(const Event<>& callback) {
  fadeOutRoutine.Stop();
  // No routine would run the callback in these cases, so it is called at once.
  if (coinsInPot.empty() || !Running()) return callback();
  faded = callback;
  fadeOutRoutine = StartRoutine(FadeOut());
}

Routine Match3CoinPotList::FadeOut() {
  // A copy, since the heap may change while the routine waits.
  const std::vector<Ref<BonusSmartCoin>> coins = coinsInPot;
  const Ref<Match3Coin> newest = coins.back().As<Match3Coin>();
  const float length = newest ? newest->PlayFadeAnimation() : 0;
  // With 20 coins this is 0.2 seconds, and the 19 older ones take 3.8 seconds in all.
  const float interval = TOTAL_FADE_TIME / static_cast<float>(coins.size());
  // Starts below the newest, which already fades: of 3 coins, index 1 and then 0. A single coin
  // skips the loop.
  for (size_t i = coins.size() - 1; i-- > 0;) {
    if (fadeOutMethod == FadeOutType::FadeIncrementally) co_await Seconds(interval);
    if (const auto coin = coins[i].As<Match3Coin>()) FadeOlder(*coin);
  }
  if (length > 0) co_await Seconds(length);
  // Taken out before the call, so that the callback can't run a second time from OnDisabled.
  faded.Take()();
}

bool Match3CoinPotList::SlamFadeOut() {
  fadeOutRoutine.Stop();
  faded = {};
  return !coinsInPot.empty();
}

void Match3CoinPotList::RemoveAll() {
  SlamFadeOut();
  CoinPotCoinList::RemoveAll();
}

void Match3CoinPotList::AddRestingCoins(int count, int most) {
  const int before = CoinCount();
  if (count <= 0 || before >= most) return;
  // With 18 coins, a count of 5 and a limit of 20, the heap ends up with 20.
  SetCoinCount(std::min(before + count, most), -1);
  EnablePhysics(false, before);
  PermanentlyDisablePhysicsOnAllCoins();
}

}  // namespace Games::Shared
