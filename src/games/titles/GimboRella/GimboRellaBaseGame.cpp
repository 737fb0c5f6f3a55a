/*
 * Drives the message board, the winning symbols, the pictures under the lids and Tulisse's
 * reaction to a touch. The symbol controller gathers sequence lengths when created, plays
 * sequences on the symbols in the window and remembers the players until StopAnimations. The pick
 * award matches picks to renderers and sprites, while Tulisse goes from her ambient loop to a poke
 * and back by way of the Completed event.
 */
#include "GimboRellaBaseGame.h"

#include "platform/Log.h"

namespace Games::GimboRella {

static const Registered<GimboRellaMessageCycle> registeredGimboRellaMessageCycle;
static const Registered<GimboRellaSymbolAnimationController> registeredGimboRellaSymbolAnimationController;
static const Registered<DelayedBucketBonusPickAward> registeredDelayedBucketBonusPickAward;
static const Registered<TulisseTouchReaction> registeredTulisseTouchReaction;

// The board

// Nobody waits for it.
void GimboRellaMessageCycle::Perform() {
  if (messageCycleDirector) {
    messageCycleDirector->Play();
  } else {
    Platform::Log::Warning(
        "Games.GimboRella.GimboRellaMessageCycle.messageCycleDirector is null.  PerformDelayAction is currently doing "
        "nothing.");
  }
  // The base version is called by name because the override below would put the clip back to its
  // first moment, undoing the Play above.
  Step::InterruptReset(true);
}

void GimboRellaMessageCycle::InterruptReset(bool callDelayFinished) {
  if (messageCycleDirector && messageCycleDirector->defaultClip) {
    messageCycleDirector->Pose(messageCycleDirector->defaultClip->name, 0);
  }
  Step::InterruptReset(callDelayFinished);
}

// The symbols

static constexpr std::string_view highSymbols[] = {"M1", "M2", "M3"};

void GimboRellaSymbolAnimationController::OnCreated() {
  if (!symbolList) return;
  for (SpriteSequence* const sequence : symbolList->AllBelow<SpriteSequence>(true)) {
    // The symbol's name comes from the parent of the object that holds the sequence, so the
    // hierarchy under symbolList is part of the data.
    const std::string& symbol = sequence->Owner().Parent()->name;
    const std::string& name = sequence->sequenceName;
    const bool isHigh = std::ranges::count(highSymbols, symbol) > 0;
    if (!isHigh && symbol != "BN" && symbol != "SC" && symbol != "WW") continue;  // wins of the others play none
    // A count of -1 fits any number of symbols. M1 with "4Pay" is stored as 4, while a high
    // symbol's sequence with another name gets 0 and so matches no win of three to five.
    const int count = !isHigh ? -1 : name == "3Pay" ? 3 : name == "4Pay" ? 4 : name == "5Pay" ? 5 : 0;
    SymbolAnimationDurations.push_back({symbol, count, sequence->Duration()});
  }
}

void GimboRellaSymbolAnimationController::AnimateSymbols(const std::vector<SymbolLocation>& symbolsToAnimate,
                                                         const std::string& winName) {
  // The number of places decides the sequence: M2 on four places plays "4Pay". A win name outside
  // the known ones gives an empty string and plays nothing.
  const int count = static_cast<int>(symbolsToAnimate.size());
  const bool isHigh = std::ranges::count(highSymbols, winName) > 0;
  const std::string sequence = isHigh            ? std::to_string(count) + "Pay"
                               : winName == "BN" ? "BN_Intro"
                               : winName == "SC" ? "Scatter_Loop"
                               : winName == "WW" ? "Wild"
                                                 : "";
  if (sequence.empty()) return;
  for (const auto& [reel, row] : symbolsToAnimate) {
    // A place outside the window yields an empty symbol and is skipped, while the rest of the win
    // still plays.
    const bool isThere =
        reel >= 0 && reel < std::ssize(symbolWindow) && row >= 0 && row < std::ssize(symbolWindow[reel]);
    const Ref<Symbol> symbol = isThere ? symbolWindow[reel][row] : Ref<Symbol>();
    const auto player = symbol ? symbol->Get<SpriteSequencePlayer>() : Ref<SpriteSequencePlayer>();
    if (!player || !player->GetSequence(sequence) || !player->Play(sequence)) continue;
    if (winName == "BN") StartRoutine(PlayLoopAfterIntro(player));
    // Reached just when Play has succeeded, so StopAnimations deals with players that were really
    // started here.
    playingSymbols.push_back(player);
  }
}

// The reference is taken by value because the routine outlives the call that started it. It is
// checked again after the wait, as the player may be gone by then.
Routine GimboRellaSymbolAnimationController::PlayLoopAfterIntro(Ref<SpriteSequencePlayer> player) {
  co_await Seconds(player->Duration("BN_Intro"));
  if (player) player->Play("BN_Loop");
}

void GimboRellaSymbolAnimationController::StopAnimations(bool) {
  // Waiting intros are cancelled first; otherwise one could start BN_Loop after its player had
  // been stopped.
  StopRoutines();
  for (const Ref<SpriteSequencePlayer>& player : std::exchange(playingSymbols, {})) {
    if (player) player->Stop(true);
  }
}

float GimboRellaSymbolAnimationController::GetSymbolAnimationDuration(const std::string& symbolName, int symbolCount,
                                                                      const std::string&) const {
  // The first fitting entry wins. With M1 stored for 3, 4 and 5, a count of 4 returns the "4Pay"
  // length and a count of 2 falls through to 0.
  for (const AnimationDuration& each : SymbolAnimationDurations) {
    if (each.SymbolName == symbolName && (each.symbolCount == -1 || each.symbolCount == symbolCount)) {
      return each.Duration;
    }
  }
  return 0;
}

// Under the lids

void DelayedBucketBonusPickAward::UpdatePickValueData(const Picks& picksData) {
  for (const auto& [index, value] : picksData) {
    const auto place = std::ranges::find(bucketPickRenderers, index, &BucketPickRenderers::pickIndex);
    const auto picture = std::ranges::find(bucketPickSprites, value, &BucketPickSprites::value);
    // Both the place and the picture must be known. Otherwise the pick is passed over and its
    // renderers keep the sprite they had.
    if (place == bucketPickRenderers.end() || picture == bucketPickSprites.end()) continue;
    for (const Ref<SpriteRenderer>& each : {place->litSpriteRenderer, place->dimSpriteRenderer}) {
      if (each) each->sprite = picture->sprite;
    }
  }
}

// Tulisse

void TulisseTouchReaction::OnCreated() {
  const auto warn = [](bool isMissing, const char* what) {
    if (isMissing) Platform::Log::Warning(std::string("Games.GimboRella.TulisseTouchReaction.") + what);
  };
  warn(!playableDirector, "playableDirector is not hooked up.  Please attach a playable director.");
  warn(!ambientSequence,
       "ambientSequence is not hooked up.  Please attach a Timeline asset to play when Tulisse is idle.");
  warn(tulissePokeSequences.empty(),
       "tulissePokeSequences is empty.  Please attach one or more Timeline assets to play when the player pokes "
       "Tulisse.");
}

// Does nothing when the director or the sequence is missing; OnCreated has merely warned about it.
void TulisseTouchReaction::Dance() {
  if (playableDirector && ambientSequence) playableDirector->SetAnimation(0, ambientSequence, true);
}

void TulisseTouchReaction::OnColliderClick() {
  if (!playableDirector || tulissePokeSequences.empty()) return;
  const int chosen = Random::Shared().Range(0, static_cast<int>(tulissePokeSequences.size()));
  // AddUnique keeps quick pokes from stacking up handlers: a second one replaces the animation,
  // but Reacted stays subscribed once.
  playableDirector->Completed.AddUnique(this, &TulisseTouchReaction::Reacted);
  playableDirector->SetAnimation(0, tulissePokeSequences[chosen], false);
}

// And on she dances.
void TulisseTouchReaction::Reacted(TrackEntry&) {
  // Unsubscribing before the dance keeps completions of the ambient loop from coming back here and
  // starting it over.
  playableDirector->Completed.Remove(this, &TulisseTouchReaction::Reacted);
  Dance();
}

}  // namespace Games::GimboRella
