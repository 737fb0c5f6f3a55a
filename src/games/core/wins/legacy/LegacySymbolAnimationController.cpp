/*
 * Moves the winning symbols of a reel window by a table and puts them to rest again.
 * SetSymbolWindow fills the cells and has to come before a win can move any of them.
 * AnimateSymbols takes the first table entry that fits a symbol and plays its intro or its win
 * animation; after the intros PlayAllLoopsAfterIntro goes over to the win animations.
 * StopAnimations ends that wait and resets the cells whose played flags are set. One subclass adds
 * particles, another leaves clips out, and the element at the end reports a win once its animation
 * has had its time.
 */
#include "LegacySymbolAnimationController.h"

namespace Games::Shared {

static const Registered<LegacySymbolAnimationController> registeredLegacySymbolAnimationController;
static const Registered<ParticleWinAnimation> registeredParticleWinAnimation;
static const Registered<SymbolSpriteSequenceController> registeredSymbolSpriteSequenceController;
static const Registered<LegacySymbolAnimationElement> registeredLegacySymbolAnimationElement;

// The table

void LegacySymbolAnimationController::SymbolAnimationEntry::Describe(Fields& fields) {
  fields(NAMED(winName, symbolName, symbolCount, winIntroAnimation, winAnimation, winIntroSpriteSequence,
               winAnimationSequence, resetSprite, useCustomSortingGroupOil, sortingGroupOil, resetSortingGroupOil));
  fields("resetAniamtion", resetAnimation);
  fields("animationConditionalComponent", animationConditional);
}

bool LegacySymbolAnimationController::SymbolAnimationEntry::Fits(const std::string& name, int count,
                                                                 const std::string& win) const {
  // An empty winName is found at position 0 of any name. Otherwise a part is enough: "Scatter"
  // fits "BonusScatter". The condition is asked last, so the same symbol and win can get another
  // entry later on.
  return (symbolName.empty() || symbolName == name) && (symbolCount == -1 || symbolCount == count) &&
         win.find(winName) != std::string::npos && animationConditional.Passes();
}

void LegacySymbolAnimationController::Describe(Fields& fields) {
  fields(NAMED(symbolAnimationOffset, symbolAnimationEntries, animationClip, resetAnimationClip, defaultSpriteSequence,
               defaultSpriteReset, resetSpriteSequencePlayerToDefaultSprite, resetSymbolAnimationToEnd));
  fields("delayElementComponent", delayElement);
}

float LegacySymbolAnimationController::GetSymbolAnimationDuration(const std::string& symbolName, int symbolCount,
                                                                  const std::string& winName) const {
  // The first entry that fits decides alone, even when it has neither sequence nor clip and gives
  // -1. Intros aren't counted: one of 1 second before a clip of 2 seconds still gives 2.
  for (const SymbolAnimationEntry& entry : symbolAnimationEntries) {
    if (!entry.Fits(symbolName, symbolCount, winName)) continue;
    if (entry.winAnimationSequence) return entry.winAnimationSequence->Duration();
    return entry.winAnimation ? entry.winAnimation->length : -1;
  }
  return -1;
}

// The window

void LegacySymbolAnimationController::SetSymbolWindow(const SymbolWindow& symbolWindow) {
  // The cells are filled by appending, so the old ones must go first, and symbols still moving
  // have to be reset while their cells exist.
  StopAnimations(true);
  for (const auto& reel : symbolWindow) {
    auto& column = cells.emplace_back();
    for (const Ref<Symbol>& symbol : reel) {
      column.emplace_back().symbol = symbol;
      // With -1 and no win name only entries that ask for neither a number nor a win can fit. A
      // null symbol keeps an empty cell, so that the rows after it keep their index.
      UpdateCurrentAnimation(column.back(), -1, "", false);
    }
  }
}

auto LegacySymbolAnimationController::CellAt(const SymbolLocation& location) -> Cell* {
  // A negative reel or row turns into a huge number here, so the comparison with the size turns it
  // away too.
  const auto reel = static_cast<size_t>(location.reel), row = static_cast<size_t>(location.row);
  const bool exists = reel < cells.size() && row < cells[reel].size() && cells[reel][row].symbol;
  return exists ? &cells[reel][row] : nullptr;
}

void LegacySymbolAnimationController::UpdateCurrentAnimation(Cell& cell, int symbolCount, const std::string& winName,
                                                             bool playIntros) {
  if (!cell.symbol) return;
  cell.clips = ClipsOf(*cell.symbol);
  cell.sprites = SpritesOf(*cell.symbol);
  cell.entry = {};
  cell.clip = animationClip;
  cell.resetClip = resetAnimationClip;
  cell.loopClip = nullptr;
  cell.sequence = defaultSpriteSequence;
  cell.resetSequence = defaultSpriteReset;
  cell.loopSequence = nullptr;
  const auto entry = std::find_if(
      symbolAnimationEntries.begin(), symbolAnimationEntries.end(),
      [&](const SymbolAnimationEntry& each) { return each.Fits(cell.symbol->symbolName, symbolCount, winName); });
  if (entry == symbolAnimationEntries.end()) return;
  cell.entry = *entry;
  // An entry without a clip keeps the default one, but its sequences are taken over even when they
  // are null. Play then lets the sprite player show its own.
  if (entry->winAnimation) cell.clip = entry->winAnimation;
  if (entry->resetAnimation) cell.resetClip = entry->resetAnimation;
  cell.sequence = entry->winAnimationSequence;
  cell.resetSequence = entry->resetSprite;
  const bool hasClip = playIntros && cell.clips && entry->winIntroAnimation;
  const bool hasSequence = playIntros && cell.sprites && entry->winIntroSpriteSequence;
  if (hasSequence) cell.loopClip = entry->winAnimation;  // both begin anew after either intro
  if (hasClip) cell.loopSequence = entry->winAnimationSequence;
  if (hasClip) {
    // The intro takes the clip's place, and the clip moves to the loop. With an intro clip of 0.8
    // seconds and an intro sequence of 1.2, introDuration becomes 1.2, and without a delayElement
    // both loops start after that time.
    cell.loopClip = std::exchange(cell.clip, entry->winIntroAnimation);
    introDuration = std::max(introDuration, cell.clip->length);
  }
  if (hasSequence) {
    cell.loopSequence = std::exchange(cell.sequence, entry->winIntroSpriteSequence);
    introDuration = std::max(introDuration, cell.sequence->Duration());
  }
}

// A win

void LegacySymbolAnimationController::AnimateSymbols(const std::vector<SymbolLocation>& symbolsToAnimate,
                                                     const std::string& winName) {
  // Starts below zero, so that even an intro of length 0 counts as one, while that of an earlier
  // win doesn't.
  introDuration = -1;
  for (const SymbolLocation& location : symbolsToAnimate) {
    Cell* const cell = CellAt(location);
    if (!cell) continue;
    UpdateCurrentAnimation(*cell, static_cast<int>(symbolsToAnimate.size()), winName, true);
    AnimateSymbol(*cell);
  }
  AwaitIntros();
}

void LegacySymbolAnimationController::AwaitIntros() {
  if (introDuration < 0) return;
  if (delayElement) {
    // The element alone decides how long to wait; introDuration has only told that there is an
    // intro.
    delayElement->PerformDelayAction({this, &LegacySymbolAnimationController::IntrosFinished});
  } else {
    StartRoutine(WaitForIntros(introDuration));
  }
}

Routine LegacySymbolAnimationController::WaitForIntros(float seconds) {
  co_await Seconds(seconds);
  PlayAllLoopsAfterIntro();
}

void LegacySymbolAnimationController::Place(const Cell& cell, float offset, int sortingOrder) {
  // An offset of 500 puts z at -500, and ResetAnimation passes 0 to undo it. The whole local
  // position is set, so x and y become 0 both times.
  if (cell.clips) cell.clips->Owner().localPosition = {0, 0, -offset};
  if (cell.sprites) cell.sprites->Owner().localPosition = {0, 0, -offset};
  if (!cell.entry.useCustomSortingGroupOil) return;
  if (const auto group = cell.symbol->Owner().GetBelow<SortingGroup>()) group->sortingOrder = sortingOrder;
}

// A clip that the symbol doesn't know yet is given to it. Without one it plays its own.
static bool Play(const Ref<ClipPlayer>& player, const Ref<Clip>& clip) {
  if (!player) return false;
  if (!clip) return player->Play();
  // Clips are told apart by name alone: when the player knows the name already, its own clip of
  // that name plays.
  if (!player->State(clip->name)) player->Add(clip);
  player->Rewind(clip->name);
  return player->Play(clip->name);
}

static bool Play(const Ref<SpriteSequencePlayer>& player, const Ref<SpriteSequence>& sequence) {
  return player && (sequence ? player->Play(sequence) : player->Play());
}

void LegacySymbolAnimationController::AnimateSymbol(Cell& cell) {
  Place(cell, OffsetOf(*cell.symbol), cell.entry.sortingGroupOil);
  PlaySymbolAnimation_Implementation(cell);
}

void LegacySymbolAnimationController::PlaySymbolAnimation_Implementation(Cell& cell) {
  // A symbol can belong to several wins started one after another, so the flags only gather until
  // StopAnimations clears them.
  cell.clipPlayed |= Play(cell.clips, cell.clip);
  cell.sequencePlayed |= Play(cell.sprites, cell.sequence);
}

// Symbols that have been put to rest meanwhile stay so.
void LegacySymbolAnimationController::PlayAllLoopsAfterIntro() {
  for (auto& reel : cells) {
    for (Cell& cell : reel) {
      if (cell.clipPlayed && cell.loopClip) {
        cell.clips->Stop();
        // The loop also becomes the cell's clip, since ResetClip poses that one when there is no
        // resetClip. Else the symbol would rest in a pose of its intro.
        Play(cell.clips, cell.clip = cell.loopClip);
      }
      if (cell.sequencePlayed && cell.loopSequence) {
        cell.sprites->Stop();
        Play(cell.sprites, cell.sequence = cell.loopSequence);
      }
    }
  }
}

// At rest

void LegacySymbolAnimationController::StopAnimations(bool clearAnimations) {
  delayElement->InterruptReset(false);
  // Ends the wait for the intros, and that of late particles in the subclass, so that nothing
  // starts again after the reset.
  StopRoutines();
  for (auto& reel : cells) {
    for (Cell& cell : reel) {
      if (cell.symbol && (cell.clipPlayed || cell.sequencePlayed)) ResetAnimation(cell);
      // Cleared only after the reset, which reads them to know what to stop.
      cell.clipPlayed = cell.sequencePlayed = false;
    }
  }
  if (clearAnimations) cells.clear();
}

void LegacySymbolAnimationController::ResetAnimation(Cell& cell) {
  StopSymbolAnimation_Implementation(cell);
  Place(cell, 0, cell.entry.resetSortingGroupOil);
}

void LegacySymbolAnimationController::StopSymbolAnimation_Implementation(Cell& cell) {
  if (cell.clipPlayed && cell.clips) ResetClip(*cell.clips, cell.clip, cell.resetClip);
  if (cell.sequencePlayed && cell.sprites) {
    cell.sprites->Stop(resetSpriteSequencePlayerToDefaultSprite);
    if (cell.resetSequence) cell.sprites->Play(cell.resetSequence);
  }
}

void LegacySymbolAnimationController::ResetClip(ClipPlayer& player, const Ref<Clip>& clip,
                                                const Ref<Clip>& resetClip) const {
  player.Stop();
  const Ref<Clip> rest = resetClip ? resetClip : clip ? clip : player.defaultClip;
  if (!rest) return;
  // A resetClip with a length is played as a movement. One of length 0 is only posed, and so is
  // any when resetSymbolAnimationToEnd is set.
  if (resetClip && resetClip->length > 0 && !resetSymbolAnimationToEnd) {
    Play(&player, resetClip);
  } else {
    if (!player.State(rest->name)) player.Add(rest);
    player.Pose(rest->name, resetSymbolAnimationToEnd ? -1.0f : 0.0f);
  }
}

// With particles

void ParticleWinAnimation::Describe(Fields& fields) {
  LegacySymbolAnimationController::Describe(fields);
  fields(NAMED(delayParticleEffectByTime));
}

void ParticleWinAnimation::AnimateSymbols(const std::vector<SymbolLocation>& symbolsToAnimate,
                                          const std::string& winName) {
  LegacySymbolAnimationController::AnimateSymbols(symbolsToAnimate, winName);
  for (const SymbolLocation& location : symbolsToAnimate) {
    const Cell* const cell = CellAt(location);
    const Ref<ParticlePlayer> particles = cell ? cell->symbol->Get<ParticlePlayer>() : nullptr;
    if (!particles) continue;
    // Noted before it plays, so that StopAnimations also reaches an effect that is still waiting.
    particlePlayersRunning.push_back(particles);
    if (delayParticleEffectByTime > 0) {
      StartRoutine(PlayLater(particles));
    } else {
      particles->Play();
    }
  }
}

Routine ParticleWinAnimation::PlayLater(Ref<ParticlePlayer> particles) {
  co_await Seconds(delayParticleEffectByTime);
  if (particles) particles->Play();
}

void ParticleWinAnimation::StopAnimations(bool clearAnimations) {
  // Has to come first, because it ends the routines of PlayLater. Otherwise an effect could start
  // after it was stopped below.
  LegacySymbolAnimationController::StopAnimations(clearAnimations);
  for (const auto& particles : std::exchange(particlePlayersRunning, {})) {
    if (particles) particles->Stop();
  }
}

// Flip-books only

void SymbolSpriteSequenceController::SpriteEntry::Describe(Fields& fields) {
  fields(NAMED(winName, symbolName, symbolCount, winAnimationSequence, resetSprite));
  fields("winIntroSequence", winIntroSpriteSequence);
  fields("playCondition", animationConditional);
}

void SymbolSpriteSequenceController::Describe(Fields& fields) {
  fields(NAMED(symbolAnimationOffset, defaultSpriteSequence, defaultSpriteReset,
               resetSpriteSequencePlayerToDefaultSprite));
  // In the base class this key belongs to its own table. Here it fills spriteEntries, and
  // OnCreated copies them into that table, which is the one the lookups use.
  fields("symbolAnimationEntries", spriteEntries);
}

// In the newer win cycle

void LegacySymbolAnimationElement::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  const bool isExcluded =
      std::find(excludedWinTypes.begin(), excludedWinTypes.end(), win->WinType) != excludedWinTypes.end();
  if (isExcluded || !animationController) return complete(*this, win);
  animationController->AnimateSymbols(win->SymbolLocations, win->WinName);
  const float duration = animationController->GetSymbolAnimationDuration(
      win->WinName, static_cast<int>(win->SymbolLocations.size()), win->WinName);
  // These wins are reported at once and get no entry in animatingSymbols, so a later Stop doesn't
  // report them again.
  if (loopAnimations || duration <= 0 || !Owner().ActiveInScene()) return complete(*this, win);
  animatingSymbols.push_back({win, complete, {}});
  animatingSymbols.back().wait = StartRoutine(Wait(win, duration));
}

Routine LegacySymbolAnimationElement::Wait(Counted<IWinData> win, float seconds) {
  co_await Seconds(seconds);
  Report(win);
}

void LegacySymbolAnimationElement::Report(const Counted<IWinData>& win) {
  const auto entry = std::find_if(animatingSymbols.begin(), animatingSymbols.end(),
                                  [&](const WinCallback& each) { return each.win == win; });
  if (entry == animatingSymbols.end()) return;
  // Taken out of the list before the callback runs, since that may call Display or Cleanup and
  // change the list. It also keeps a win from being reported twice, whether its time runs out or
  // Stop comes first.
  WinCallback finished = std::move(*entry);
  animatingSymbols.erase(entry);
  finished.wait.Stop();
  finished.callback(*this, finished.win);
}

void LegacySymbolAnimationElement::Stop(const Counted<IWinData>& win) {
  if (loopAnimations) return;
  // Resets all symbols that move, not just those of this win, but keeps the window for the next
  // one.
  if (animationController) animationController->StopAnimations(false);
  Report(win);
}

void LegacySymbolAnimationElement::Cleanup() {
  if (animationController) animationController->StopAnimations(true);
  StopRoutines();
  // The callbacks are dropped without a call, unlike in Stop.
  animatingSymbols.clear();
}

}  // namespace Games::Shared
