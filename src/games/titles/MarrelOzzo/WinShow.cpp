/*
 * Presents wins: it adds up the bonus win for the dash, chooses win sounds, decides whether
 * symbols animate, and plays a sound when a reel stops with enough wilds. The sprite controller
 * weighs the sum of the wins against the bet. The smart sound controller follows one spin at a
 * time: a new symbol window resets its state, each bounce marks a reel as stopped, and the sound
 * plays only if that reel is in a win or could still belong to one.
 */
#include "WinShow.h"

#include "games/core/data/generic/NumberOf.h"
#include "games/core/media/animation/AnimationExtensions.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::MarrelOzzo {

static const Registered<FishingBonusWinDataHolder> registeredFishingBonusWinDataHolder;
static const Registered<FishingBonusDashDataUpdater> registeredFishingBonusDashDataUpdater;
static const Registered<GameLayerAudioPopupMuter> registeredGameLayerAudioPopupMuter;
static const Registered<MarrelOzzoBonusSmartAnimation> registeredMarrelOzzoBonusSmartAnimation;
static const Registered<FishingSymbolSoundController> registeredFishingSymbolSoundController;
static const Registered<FishingSymbolSpriteController> registeredFishingSymbolSpriteController;
static const Registered<WildWaysSmartSoundController> registeredWildWaysSmartSoundController;

void FishingBonusWinDataHolder::OnCreated() {
  if (dataForwarder) dataForwarder->onDataReceived.Add(this, &FishingBonusWinDataHolder::DataReceived);
}

void FishingBonusWinDataHolder::DataReceived(const ForwarderData& data) {
  // Both values are replaced with each delivery, and one that is missing or isn't a number becomes
  // 0 rather than keeping its old amount.
  FreeGamesWin = NumberOf(data[freeGamesWinName]).value_or(0);
  BobberBonusWin = NumberOf(data[bobberBonusWinName]).value_or(0);
}

void FishingBonusDashDataUpdater::Describe(Fields& fields) {
  BonusCompleteDashDataUpdater::Describe(fields);
  fields(NAMED(bonusDataHolder));
}

double FishingBonusDashDataUpdater::GetBonusTotalWin(const std::string&) const {
  return bonusDataHolder ? bonusDataHolder->BobberBonusWin + bonusDataHolder->FreeGamesWin : 0;
}

double FishingBonusDashDataUpdater::BaseGameWin() const {
  const GenericDataOrganizer* data = CustomData("BaseGameWin");
  // The custom total counts as soon as one of its items has a value in the last data, even if that
  // total is 0. Only when none has does the base class's figure apply.
  const bool isTold = data && data->customData && std::ranges::any_of(data->itemValueNames, [&](const auto& item) {
                        return data->customData->LastData()[item].has_value();
                      });
  return isTold ? data->GetDoubleTotal() : BonusCompleteDashDataUpdater::BaseGameWin();
}

void GameLayerAudioPopupMuter::OnStarted() {
  Integration::ICasinoManager::Instance()->PopupOpenedEvent.Add(this, &GameLayerAudioPopupMuter::PopupOpened);
}

void MarrelOzzoBonusSmartAnimation::Cleanup() {
  // Done before the base cleanup, so that the list of players is read before that call can change
  // it.
  for (const auto& player : playingAnimationComponents) {
    AnimationExtensions::SampleAnimationWithoutPlaying(player, smartAnimation.introAnimationClip);
  }
  AnticipationLoopingSmartAnimation::Cleanup();
}

// Sounds

Ref<AudioHolder> FishingSymbolSoundController::GetWinAudio(const Counted<IWinData>& win) const {
  const Ref<AudioHolder> usual = SymbolSoundController::GetWinAudio(win);
  // The test for an empty name protects the access to its first letter. Wins whose names begin
  // with M, T or V qualify.
  const bool isOfSymbols = !win->WinName.empty() && std::string_view("MTV").find(win->WinName[0]) != std::string::npos;
  // At least three wilds of the win must lie on the same reel; three spread over different reels
  // don't count. Where there is no usual sound, none is put in its place.
  if (!usual || !isOfSymbols || GetMaxWildReelCount(*win) < 3) return usual;
  // The sound for full reels is the "WX" entry whose minimum count is 0 or less. If it is absent
  // or has no audio, the usual sound plays.
  const auto full = std::ranges::find_if(
      winSounds, [](const SymbolSound& each) { return each.symbolName == "WX" && each.minSymbolCount <= 0; });
  return full != winSounds.end() && full->audio ? full->audio : usual;
}

// Counts only wilds at the win's own locations, not all in the window, and returns the highest
// count on one reel. Wilds at three rows of reel 1 and one row of reel 2 give 3. Locations outside
// the window are skipped.
int FishingSymbolSoundController::GetMaxWildReelCount(const IWinData& win) const {
  const SymbolNames window = ShownSymbolsFor(win);
  std::map<int, int> wilds;
  int most = 0;
  for (const auto& [reel, row] : win.SymbolLocations) {
    const bool exists = reel >= 0 && reel < std::ssize(window) && row >= 0 && row < std::ssize(window[reel]);
    if (exists && window[reel][row].starts_with("W")) most = std::max(most, ++wilds[reel]);
  }
  return most;
}

// Symbols

void FishingSymbolSpriteController::Describe(Fields& fields) {
  SymbolSpriteSequenceController::Describe(fields);
  fields(NAMED(betInfoForwarder, winsForwarder, animationWinThreshold));
}

void FishingSymbolSpriteController::OnStarted() {
  using Controller = FishingSymbolSpriteController;
  if (betInfoForwarder) betInfoForwarder->ForwardBetInfo.Add(this, &Controller::BetInfoForwarderOnForwardBetInfo);
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &Controller::WinsForwarderOnForwardWins);
}

void FishingSymbolSpriteController::AnimateSymbols(const std::vector<SymbolLocation>& symbolsToAnimate,
                                                   const std::string& winName) {
  const bool isBonus = winName.find("B1") != std::string::npos;
  std::int64_t total = 0;
  for (const auto& win : winData) total += win->AwardValue;
  // Wins that together stay below the bet don't animate, unless the win's name contains "B1".
  if (total < totalBet && !isBonus) return;
  // With a threshold of 2 and a bet of 100, a total of 150 animates without intros and 200
  // animates with them. Bonus wins have intros at any size.
  const bool hasIntros = isBonus || animationWinThreshold * static_cast<float>(totalBet) <= static_cast<float>(total);
  // Reset before the cells are updated, so that the duration from an earlier win doesn't carry
  // over.
  introDuration = -1;
  for (const SymbolLocation& location : symbolsToAnimate) {
    Cell* const cell = CellAt(location);
    if (!cell) continue;
    // The size passed on counts all locations, including those skipped for want of a cell.
    UpdateCurrentAnimation(*cell, static_cast<int>(symbolsToAnimate.size()), winName, hasIntros);
    AnimateSymbol(*cell);
  }
  AwaitIntros();
}

// Full reels

void WildWaysSmartSoundController::Describe(Fields& fields) {
  fields(NAMED(symbolWindowForwarder, winsForwarder, reelContainerObject, symbolList, requiredWildsPerReel,
               wildSymbolNames, symbolsToIgnore, smartSoundHolders));
}

void WildWaysSmartSoundController::OnStarted() {
  using Controller = WildWaysSmartSoundController;
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &Controller::WinsForwarderOnForwardWins);
  if (symbolWindowForwarder) {
    symbolWindowForwarder->SymbolWindowChanged.Add(this, &Controller::SymbolWindowForwarderOnSymbolWindowChanged);
  }
  if (!reelContainerObject) return;
  reelContainerObject->ReelBounced.Add(this, &Controller::ReelContainerOnReelBounced);
  // The list gets its size only here. Later resets keep that size, and bounces of reels beyond it
  // are ignored.
  stoppedReels.assign(reelContainerObject->ReelCount(), false);
}

void WildWaysSmartSoundController::SymbolWindowForwarderOnSymbolWindowChanged(const SymbolNames& window, bool) {
  symbolWindow = window;
  // A new window starts over with the first sound and takes all reels as still turning.
  currentSmartIndex = 0;
  stoppedReels.assign(stoppedReels.size(), false);
}

bool WildWaysSmartSoundController::HasRequiredWilds(int reel) const {
  if (reel < 0 || reel >= std::ssize(symbolWindow)) return false;
  return std::ranges::count_if(symbolWindow[reel], [&](const auto& name) { return IsWild(name); }) >=
         requiredWildsPerReel;
}

bool WildWaysSmartSoundController::CheckInWin(int reel) const {
  return std::ranges::any_of(winData, [&](const Counted<IWinData>& win) {
    return std::ranges::any_of(win->SymbolLocations, [&](const SymbolLocation& each) { return each.reel == reel; });
  });
}

// Follows the stopped reels to the right until the first gap: with reels 0, 1 and 3 stopped, reel
// 0 leads to 1, and reel 3 to itself. Reels to the left aren't looked at.
int WildWaysSmartSoundController::GetGreatestStoppedReel(int reel) const {
  while (reel + 1 < std::ssize(stoppedReels) && stoppedReels[reel + 1]) ++reel;
  return reel;
}

// Names that differ only in the letters M, V and T become the same, so "V1" and "T1" both count as
// "M1".
std::string WildWaysSmartSoundController::ModifySymbolName(std::string name) {
  std::ranges::replace_if(
      name, [](char letter) { return letter == 'V' || letter == 'T'; }, 'M');
  return name;
}

void WildWaysSmartSoundController::IncreaseSymbolCount(const std::string& name) {
  // An ignored name gets no entry at all, so it can't make a win seem possible.
  if (std::ranges::count(symbolsToIgnore, name) == 0) ++symbolCounts[name];
}

// A wild stands for any symbol, and so may a reel that still turns.
std::set<std::string> WildWaysSmartSoundController::NamesOn(int reel) const {
  // As a set, this holds a name once however often it shows on the reel, so the counts built from
  // it are numbers of reels, not of symbols.
  std::set<std::string> names;
  bool isAny = HasAny(reelContainerObject->Reel(reel)->State(), ReelState::Spinning);
  for (const std::string& name : symbolWindow[reel]) {
    // The first wild ends the loop, since the whole symbol list is added below anyway. A spinning
    // reel ends it at its first name, because isAny is already true.
    if (isAny |= IsWild(name)) break;
    names.insert(ModifySymbolName(name));
  }
  if (isAny && symbolList) {
    for (const auto& symbol : symbolList->AllSymbols()) names.insert(ModifySymbolName(symbol->symbolName));
  }
  return names;
}

// Looks for one symbol that every reel to the left of the greatest stopped reel shows or may still
// show. If that reel is 3, a name must count on reels 0, 1 and 2, so it needs 3. With reel 0 there
// is nothing to the left, and a win is always possible.
bool WildWaysSmartSoundController::MayStillWin(int reel) {
  const int greatest = GetGreatestStoppedReel(reel);
  // The counts are a member, so those of the previous bounce have to go first.
  symbolCounts.clear();
  for (int before = 0; before < std::min(greatest, static_cast<int>(symbolWindow.size())); ++before) {
    for (const std::string& name : NamesOn(before)) IncreaseSymbolCount(name);
  }
  return greatest == 0 || std::ranges::any_of(symbolCounts, [&](const auto& each) { return each.second >= greatest; });
}

void WildWaysSmartSoundController::ReelContainerOnReelBounced(int reel) {
  if (reel < 0 || reel >= std::ssize(stoppedReels)) return;
  // Marked before the checks, because a reel that makes no sound itself still counts as stopped
  // when others are judged.
  stoppedReels[reel] = true;
  if (!HasRequiredWilds(reel) || smartSoundHolders.empty() || !(CheckInWin(reel) || MayStillWin(reel))) return;
  // Each qualifying reel moves on to the next sound, and the last one repeats: with two sounds,
  // four such reels play 0, 1, 1 and 1.
  const int sound = std::min(currentSmartIndex++, static_cast<int>(smartSoundHolders.size()) - 1);
  if (smartSoundHolders[sound]) smartSoundHolders[sound]->Play();
}

}  // namespace Games::MarrelOzzo
