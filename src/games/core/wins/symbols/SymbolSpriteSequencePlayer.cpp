/*
 * Plays a flip-book on a symbol and can put a fixed sprite in its place when stopped. The synced
 * variant keeps a clock of its own, started by the first symbol or by running it as a step, and
 * each symbol enters the sequence at that clock's time. Cleanup stops the clock and sets it back
 * to zero.
 */
#include "SymbolSpriteSequencePlayer.h"

#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

static const Registered<SymbolSpriteSequencePlayer> registeredSymbolSpriteSequencePlayer;
static const Registered<SyncedSymbolSpriteSequencePlayer> registeredSyncedSymbolSpriteSequencePlayer;

void SymbolSpriteSequencePlayer::Describe(Fields& fields) { fields(NAMED(spriteSequence, resetSprite)); }

Ref<SpriteSequencePlayer> SymbolSpriteSequencePlayer::FindSpriteSequencePlayer(const Symbol& symbol) const {
  const auto players = symbol.Owner().AllBelow<SpriteSequencePlayer>();
  // Searches from the back, so the last player that lists the sequence wins. If none lists it, the
  // first player below the symbol is taken.
  const auto last = std::find_if(players.rbegin(), players.rend(), [this](const SpriteSequencePlayer* each) {
    return std::count(each->spriteSequences.begin(), each->spriteSequences.end(), spriteSequence) > 0;
  });
  if (last != players.rend()) return *last;
  return players.empty() ? nullptr : players.front();
}

void SymbolSpriteSequencePlayer::Play(const Symbol& symbol, float startTime) const {
  if (const auto player = FindSpriteSequencePlayer(symbol)) player->Play(spriteSequence, {}, startTime);
}

std::optional<float> SymbolSpriteSequencePlayer::DurationOn(Symbol&) const {
  if (!spriteSequence) return 0;
  // A looping sequence has no end to wait for, so the result is empty and the callback is not
  // called.
  return spriteSequence->loop ? std::optional<float>() : spriteSequence->Duration();
}

void SymbolSpriteSequencePlayer::BasicStopAnimation(Symbol& symbol) {
  const auto player = FindSpriteSequencePlayer(symbol);
  if (!player) return;
  player->Stop();
  // Set after Stop, so that the reset sprite is the last one written here.
  if (resetSprite && player->SpriteRenderer()) player->SpriteRenderer()->sprite = resetSprite;
}

// In step

void SyncedSymbolSpriteSequencePlayer::Update() {
  if (updateSynchedTime) synchedTime += Clock::FrameTime();
}

void SyncedSymbolSpriteSequencePlayer::PerformAnimation(Symbol& symbol) {
  updateSynchedTime = true;
  // The first symbol starts at 0; one that comes 0.4 seconds later starts 0.4 seconds into the
  // sequence, level with the first.
  Play(symbol, synchedTime);
}

void SyncedSymbolSpriteSequencePlayer::PerformDelayAction(const DelayCallback& delayFinished) {
  DelayFinished.Add(delayFinished);
  updateSynchedTime = true;
  // As a step it only sets the clock going and is done at once, without playing on any symbol.
  FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, true);
}

void SyncedSymbolSpriteSequencePlayer::InterruptReset(bool callDelayFinished) {
  FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, callDelayFinished);
}

void SyncedSymbolSpriteSequencePlayer::Cleanup() {
  // Stopping a symbol leaves the clock running, so only this lets the next round begin at the
  // start of the sequence.
  updateSynchedTime = false;
  synchedTime = 0;
}

}  // namespace Games::Shared
