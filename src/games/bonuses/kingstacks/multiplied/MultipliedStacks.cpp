/*
 * Celebrates a king stack with objects in the scene, and shows what it multiplies on the symbols
 * themselves. Both controllers take the multiplier from a forwarder and keep it in their own
 * currentMultiplier. VMRKingStackAnimationController times its step by the symbol's clip.
 * VMRSymbolMultiplierController runs badges, stack clip and award one after another in
 * DelayForTime, and Rest clears up and settles the badges even when that was cut short.
 * VMRKingStackReel hides the badges of freshly spawned symbols, so that ShowBadge can turn on the
 * one that fits.
 */
#include "MultipliedStacks.h"

#include "games/bonuses/kingstacks/progressives/StackCelebration.h"
#include "games/core/data/generic/NumberOf.h"
#include "games/core/media/GameLayerAudio.h"

namespace Games::Shared {

static const Registered<VMRKingStackReel> registeredVMRKingStackReel{"Games.VelMora.BaseGame.Control.VMRKingStackReel"};
static const Registered<VMRKingStackAnimationController> registeredVMRKingStackAnimationController{
    "Games.VelMora.BaseGame.Control.VMRKingStackAnimationController"};
static const Registered<VMRSymbolMultiplierController> registeredVMRSymbolMultiplierController{
    "Games.VelMora.BaseGame.Control.VMRSymbolMultiplierController"};

static constexpr const char *bonusSymbol = "B1", *bonusObject = "Bonus", *lowIntro = "Low_Stacks_Intro",
                            *badgeIntro = "Multiplier_Subsymbol_Intro";

// Where a list has something for 3, 5 and 10 times; empty for any other number.
template <class T>
static Ref<T> EntryOf(std::int64_t multiplier, const std::vector<Ref<T>>& entries) {
  static constexpr std::int64_t multipliers[] = {3, 5, 10};
  // 5 is found at 1, so the second entry is taken. Any other number gives 3, one past the end, and
  // a list that is too short also gives nothing.
  const auto found = std::ranges::find(multipliers, multiplier) - std::begin(multipliers);
  return found < std::ssize(multipliers) && found < std::ssize(entries) ? entries[size_t(found)] : nullptr;
}

static std::int64_t MultiplierIn(const ForwarderData& data) {
  // A missing multiplier becomes 0, which shows nothing, just as 1 does.
  return static_cast<std::int64_t>(NumberOf(data["Multiplier"]).value_or(0));
}

static void ForAllBelow(const SceneObject& object, const std::function<void(SceneObject&)>& what) {
  for (const auto& child : object.Children()) {
    // The object comes before what lies below it, so FindBelow keeps the first match from the top
    // of each branch. The object passed in is not looked at itself.
    what(*child);
    ForAllBelow(*child, what);
  }
}

static Ref<SceneObject> FindBelow(const SceneObject& object, const std::string& name) {
  Ref<SceneObject> found;
  ForAllBelow(object, [&](SceneObject& each) {
    if (!found && each.name == name) found = &each;
  });
  return found;
}

// The reel

void VMRKingStackReel::Describe(Fields& fields) {
  KingStackReel::Describe(fields);
  fields(NAMED(kingStackController));
}

void VMRKingStackReel::SpawnSymbol(MountedSymbol& mount, const std::string& symbolName) {
  KingStackReel::SpawnSymbol(mount, symbolName);
  // Names such as "F1O", which EnableMultiplierReelSymbols makes by adding "O" to the stacked
  // symbol. They carry a badge for each multiplier, and none may be seen until one is chosen.
  if (symbolName.size() < 3 || symbolName[2] != 'O' || !mount.symbol) return;
  ForAllBelow(mount.symbol->Owner(), [](SceneObject& each) {
    if (each.name.starts_with("SubSymbol")) each.SetActive(false);
  });
}

// The stack

void VMRKingStackAnimationController::Describe(Fields& fields) {
  KingStackShow::Describe(fields);
  fields(NAMED(reelController, multiplierForwarder, symbolObjects, kingStackSoundClips, multiplierAnimations,
               freeGamesParametersForwarder));
}

void VMRKingStackAnimationController::OnCreated() {
  for (const auto& clip : kingStackSoundClips) {
    if (clip) GameLayerAudio::Grouping().LoadAudioClip(clip);
  }
  using Self = VMRKingStackAnimationController;
  if (multiplierForwarder) multiplierForwarder->onDataReceived.Add(this, &Self::MultiplierReceived);
  if (freeGamesParametersForwarder) freeGamesParametersForwarder->DataReceived.Add(this, &Self::FreeGamesReceived);
}

// The free games have begun.
void VMRKingStackAnimationController::OnDisabled() { Cleanup(); }

void VMRKingStackAnimationController::Cleanup() {
  InterruptReset(true);
  // Called by name, because the override can leave the bonus showing in its loop. Here that goes
  // away too.
  KingStackShow::StopKingStack();
}

void VMRKingStackAnimationController::MultiplierReceived(const ForwarderData& data) {
  currentMultiplier = MultiplierIn(data);
}

std::string VMRKingStackAnimationController::KindOf(const std::string& symbol) const {
  // Puts "_Low" into the name of the clip over the reels, as in "KS_4Stack_Low_Left".
  return symbol.starts_with('F') || symbol.starts_with('B') ? "Low" : "";
}

std::string VMRKingStackAnimationController::ClipOf(const std::string& symbol) const {
  if (symbol.starts_with('F')) return "Low_Stacks";
  if (!symbol.starts_with('B')) return "High_Stacks";
  // The first intro is for a bonus won outside the free games once their data is there; a bonus in
  // the free games, or without that data, gets the other clip.
  return freeGamesInfo && !InFreeGames() ? "BN_Initiated_Intro" : "BN_Reinitiated";
}

void VMRKingStackAnimationController::PlayKingStack(const KingStackInfo& info) {
  if (!Owner().ActiveInScene()) return Finish();
  // The override would also clear currentMultiplier, which ShowSymbol still needs for this stack.
  KingStackShow::StopKingStack();  // the last bonus
  CheckShape(info);
  if (kingStackAnimation) Show(&kingStackAnimation->Owner(), GetAnimationName(info));
  const float seconds = ShowSymbol(info.stackedSymbol);
  // Empty when ShowSymbol knows no object for the symbol. StopKingStack returns early in that
  // case, so the clip over the reels has to be put away here.
  if (activeSymbol) {
    StartRoutine(EndAfter(seconds));
  } else {  // the clip over the reels would stay
    KingStackShow::StopKingStack();
    Finish();
  }
}

float VMRKingStackAnimationController::ShowSymbol(const std::string& symbol) {
  // The object of this symbol has another name than the symbol; the rest are found by their own.
  const std::string name = symbol == bonusSymbol ? bonusObject : symbol;
  const auto found = std::ranges::find_if(symbolObjects, [&](const auto& each) { return each && each->name == name; });
  if (found == symbolObjects.end()) return 0;
  activeSymbol = *found;
  Show(activeSymbol, ClipOf(symbol));
  PlaySecondaryAssets(symbol);
  ClipPlayer* const player = activeSymbol->GetBelow<ClipPlayer>();
  // Without a player there is no length to wait for, and neither the badge nor the sound follows.
  if (!player) return 0;
  const auto clip = player->Find(ClipOf(symbol));
  const float seconds = clip ? clip->length : 0;  // once, also when it goes round
  if (symbol.starts_with('F')) {
    const KingStackInfo& info = kingStackController->GetKingStackInfo();
    // The F symbols on the stack's own reels move along with the large picture.
    ForLowSymbols(info.stackFirstReel, info.stackLastReel, [](ClipPlayer& each) { each.Play(lowIntro); });
  }
  // Goes through Show, so the base hides it again with the rest.
  if (const auto badge = EntryOf(currentMultiplier, multiplierAnimations)) Show(&badge->Owner(), "Multiplier_Stacks");
  PlaySound(symbol);
  return seconds;
}

void VMRKingStackAnimationController::ForLowSymbols(int firstReel, int lastReel,
                                                    const std::function<void(ClipPlayer&)>& what) const {
  const auto reels = reelController ? reelController->ReelContainer() : nullptr;
  // Stops at the last reel there is, and does nothing without a reel container.
  for (int reel = firstReel; reels && reel <= lastReel && reel < reels->ReelCount(); ++reel) {
    for (const auto& symbol : reels->Reel(reel)->DisplayingSymbols()) {
      const auto player = symbol && symbol->symbolName.starts_with('F') ? symbol->Get<ClipPlayer>() : nullptr;
      if (player && player->Find(lowIntro)) what(*player);
    }
  }
}

void VMRKingStackAnimationController::PlaySound(const std::string& symbol) {
  // The second character picks the sound: '3' gives 2. Names with F take 4 and those with B take
  // 5, whatever follows. A character outside '1' to '4', or a name of one letter, gives no sound.
  const int number = symbol.size() > 1 ? symbol[1] - '1' : -1;
  const int sound = symbol.starts_with('B') ? 5 : symbol.starts_with('F') ? 4 : number < 4 ? number : -1;
  if (sound < 0 || sound >= std::ssize(kingStackSoundClips) || !kingStackSoundClips[size_t(sound)]) return;
  activeSound = kingStackSoundClips[size_t(sound)]->SoundId();
  // The instance is kept beside the id, so that StopSound ends this playback and not another of
  // the same clip.
  activeSoundInstance = GameLayerAudio::Grouping().PlayClip(activeSound, {.volume = 0.75f});
}

void VMRKingStackAnimationController::StopSound() {
  auto& sounds = GameLayerAudio::Grouping();
  // Both are set back to -1 at once, so stopping twice does nothing the second time.
  const int sound = std::exchange(activeSound, -1), instance = std::exchange(activeSoundInstance, -1);
  if (sound >= 0 && sounds.IsClipPlaying(sound, instance)) sounds.StopPlayback(sound, instance);
}

void VMRKingStackAnimationController::StopKingStack() {
  // A multiplier is for one stack; kept on, it would put a badge on the next one if no new data
  // came.
  currentMultiplier = 0;
  StopSound();
  // Taken out here, so a second stop returns below and leaves a bonus in its loop alone.
  const auto symbol = std::exchange(activeSymbol, nullptr);
  if (!symbol) return;
  KingStackShow::StopKingStack();
  if (symbol->name == bonusObject && !InFreeGames()) {
    // The bonus stays in view after the step. Show notes it after the base has emptied its list,
    // so the next PlayKingStack or Cleanup can put it away.
    Show(symbol, "BN_Initiated_Loop");
    return;
  }
  StopSecondaryAssets(symbol->name);
  const auto reels = reelController ? reelController->ReelContainer() : nullptr;
  if (!symbol->name.starts_with('F') || !reels) return;
  // Goes over all reels, so it doesn't depend on where the stack was.
  ForLowSymbols(0, reels->ReelCount() - 1, [](ClipPlayer& each) { each.Pose(lowIntro); });
}

// What it multiplies

void VMRSymbolMultiplierController::Describe(Fields& fields) {
  fields(NAMED(multiplierForwarder, reelController, reelContainer, kingStacksAnimation, multiplierFrameAnimation,
               multiplierAnimation, kingStackController, multiplierObjects));
}

void VMRSymbolMultiplierController::OnCreated() {
  if (!multiplierForwarder) return;
  multiplierForwarder->onDataReceived.Add(this, &VMRSymbolMultiplierController::MultiplierReceived);
}

void VMRSymbolMultiplierController::MultiplierReceived(const ForwarderData& data) {
  currentMultiplier = MultiplierIn(data);
}

void VMRSymbolMultiplierController::OnPowerHitGameLoaded(const std::string&, const INetworkData&, const INetworkData&) {
  const int reel = kingStackController ? kingStackController->GetKingStackInfo().stackLastReel : -1;
  // The loaded game already has its multiplier, so the badges are posed at once instead of playing
  // their intro.
  if (reel > 0 && currentMultiplier > 1) EnableMultiplierReelSymbols(reel, true);
}

Ref<Symbol> VMRSymbolMultiplierController::SymbolAt(int reel, int row) const {
  const auto reels = reelController ? reelController->ReelContainer() : nullptr;
  return reels && reels->Reel(reel) ? reels->Reel(reel)->GetSymbol(row) : nullptr;
}

float VMRSymbolMultiplierController::EnableMultiplierReelSymbols(int multiplierReel, bool powerHit) {
  if (!kingStackController || !reelContainer) return 0;
  // A reel without a win gets no badges, and there is nothing to wait for.
  if (std::ranges::count(kingStackController->GetReelsWithWins(), multiplierReel) == 0) return 0;
  const std::string stacked = kingStackController->GetKingStackInfo().stackedSymbol;
  const auto reel = reelContainer->Reel(multiplierReel);
  float seconds = 0;
  for (int row = 0; reel && row < reel->ReelHeight(); ++row) {
    const auto symbol = SymbolAt(multiplierReel, row);
    const auto turning = reel.As<Reel>();
    // Swaps the stacked symbol for its kind with badges, "F1" for "F1O". One already swapped no
    // longer has the plain name, so a second call doesn't spawn it again.
    if (symbol && symbol->symbolName == stacked && turning) turning->SpawnSymbol(row, stacked + "O");
    // Asked again, because the swap may have put another symbol in this row. The longest intro of
    // all rows is what the caller waits for.
    if (const auto shown = SymbolAt(multiplierReel, row)) seconds = std::max(seconds, ShowBadge(*shown, powerHit));
  }
  return seconds;
}

float VMRSymbolMultiplierController::ShowBadge(const Symbol& symbol, bool atOnce) {
  // For a multiplier of 5 this is "SubSymbol_5x". A symbol without such a child has no badge and
  // adds no time.
  const auto badge = FindBelow(symbol.Owner(), "SubSymbol_" + std::to_string(currentMultiplier) + "x");
  if (!badge) return 0;
  badge->SetActive(true);
  const auto badges = FindBelow(symbol.Owner(), "Multipliers");
  const Ref<ClipPlayer> player = badges ? badges->Get<ClipPlayer>() : nullptr;
  const auto intro = player ? player->Find(badgeIntro) : nullptr;
  if (!intro) return 0;
  // Noted so that Rest can pose the intro, should it be cut short.
  symbolAnimations.push_back(player);
  if (atOnce) {
    player->Pose(badgeIntro);
  } else {
    player->Play(badgeIntro);
  }
  return intro->length;
}

// Tells how many seconds it takes.
static float ShowWith(const Ref<ClipPlayer>& player, const std::string& clip) {
  const auto found = player ? player->Find(clip) : nullptr;
  // Without the clip the object isn't shown either, and the 0 keeps the step from waiting.
  if (!found) return 0;
  player->Owner().SetActive(true);
  player->Play(clip);
  return found->length;
}

Routine VMRSymbolMultiplierController::DelayForTime() {
  // Rest takes an empty list to mean that the badges haven't been shown, so none may be left from
  // an earlier run.
  symbolAnimations.clear();
  const KingStackInfo stack = kingStackController ? kingStackController->GetKingStackInfo() : KingStackInfo();
  // A multiplier below 2 or a stack of fewer than 3 reels ends the step without showing anything.
  if (currentMultiplier < 2 || stack.Width() < 3) co_return;
  const float badges = EnableMultiplierReelSymbols(stack.stackLastReel, false);
  const std::string side = stack.Side(), width = std::to_string(stack.Width()) + "Stack";
  // The frame names the middle "_Center" where the stack has no side, while the clip further down
  // just leaves the side out. A stack of 4 at the left plays "MultiplierParticleFrame_4Stack_Left"
  // and then "KS_4Stack_Left_Low".
  ShowWith(multiplierFrameAnimation, "MultiplierParticleFrame_" + width + (side.empty() ? "_Center" : side));
  FrameShown();
  // The frame and the stack clip don't set the time. Badges of 1.2 seconds and an award of 2 make
  // 3.2 in all.
  co_await Seconds(badges);
  ShowWith(kingStacksAnimation, "KS_" + width + side + "_Low");
  StackShown();
  const float award = ShowAward();
  co_await Seconds(award);
}

float VMRSymbolMultiplierController::ShowAward() {
  if (const auto number = EntryOf(currentMultiplier, multiplierObjects)) number->SetActive(true);
  const float seconds = ShowWith(multiplierAnimation, "BN_MultiplierAwarded");
  // Not called when the award has no clip, although the number's object is on by then.
  if (seconds > 0) AwardShown(currentMultiplier);
  return seconds;
}

void VMRSymbolMultiplierController::Rest() {
  TimedStep::Rest();
  if (currentMultiplier <= 1) return;
  // Whoever stops the stack before it comes to this sees the badges all the same.
  const KingStackInfo stack = kingStackController ? kingStackController->GetKingStackInfo() : KingStackInfo();
  // Symbols are swapped only on reels at rest; on turning ones the rows are still changing.
  const bool reelsRest = reelContainer && Is(reelContainer->State(), ReelState::Stopped);
  const bool isMissing = symbolAnimations.empty() && stack.Width() >= 3 && reelsRest;
  if (isMissing) EnableMultiplierReelSymbols(stack.stackLastReel, true);
  // Includes badges just added above. The pose brings an intro that was cut short to the same look
  // as one set at once.
  for (const auto& each : std::exchange(symbolAnimations, {})) {
    if (each) each->Pose(badgeIntro);
  }
  for (const auto& each : {multiplierFrameAnimation, multiplierAnimation, kingStacksAnimation}) {
    if (!each) continue;
    each->Stop();
    each->Owner().SetActive(false);
  }
  // All of them, whichever was shown, so hiding doesn't depend on the multiplier being the same
  // still.
  for (const auto& each : multiplierObjects) {
    if (each) each->SetActive(false);
  }
}

}  // namespace Games::Shared
