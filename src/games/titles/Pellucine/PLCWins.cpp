/*
 * Animates wild symbols according to what has won, and filters wins by how many of their symbols
 * are not bonus symbols. A new win list clears the reasons; PerformAnimation then searches the
 * wins and starts Repeat, a routine for that symbol which plays one clip per reason, reports after
 * the first round and goes on until StopAnimation. The reasons and their count are shared by all
 * symbols being animated, while running keeps the routine of each symbol.
 */
#include "PLCWins.h"

#include "games/core/effects/SymbolMoves.h"

namespace Games::Pellucine {

using namespace AnimationExtensions;

static const Registered<PLCWildSymbolAnimationPlayer> registeredPLCWildSymbolAnimationPlayer;
static const Registered<PLCWinSymbolCountFilter> registeredPLCWinSymbolCountFilter;

void PLCWildSymbolAnimationPlayer::Describe(Fields& fields) {
  fields(NAMED(symbolAnimation, resetAnimation, resetPlayType, playbackSpeed, winsForwarder, bonusAnimation,
               scatterAnimation, wildAnimation, loopAnimation, reelContainer, symbolName));
}

void PLCWildSymbolAnimationPlayer::OnStarted() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &PLCWildSymbolAnimationPlayer::WinsHandler);
}

void PLCWildSymbolAnimationPlayer::OnWinDataReceived(const WinList& wins) {
  // The reasons are cleared here alone. CheckWinsForSymbol merely adds to them, so its count
  // builds up over several calls for one win list.
  bonus = scatter = wild = false;
  animationCount = 0;
  Wins = wins;
}

void PLCWildSymbolAnimationPlayer::CheckWinsForSymbol(const std::string& name) {
  const auto window = reelContainer ? reelContainer->SymbolWindow() : SymbolNames();
  for (const auto& win : Wins) {
    // A scatter win counts once, whatever its cells hold, and one with B1 in its name sets both
    // bonus and scatter, so both clips have their turn. In other wins each cell that shows the
    // name counts: a line through two wilds adds 2.
    if (win->WinType == WinType::ScatterWin) {
      bonus |= win->WinName.find("B1") != std::string::npos;
      scatter = true;
      ++animationCount;
      continue;
    }
    for (const SymbolLocation& cell : win->SymbolLocations) {
      if (cell.reel >= static_cast<int>(window.size()) || cell.row >= static_cast<int>(window[cell.reel].size()))
        continue;
      if (window[cell.reel][cell.row] != name) continue;
      wild = true;
      ++animationCount;
    }
  }
}

void PLCWildSymbolAnimationPlayer::PerformAnimation(Symbol& symbol, const SymbolAnimationCallback& complete) {
  // With nothing to play, the caller is told at once, so that it doesn't wait in vain.
  if (!symbolAnimation || !PlayerOf<ClipPlayer>(symbol)) return complete(*this, symbol);
  const auto isThis = [&](const auto& each) { return each.first.Get() == &symbol && each.second; };
  if (symbolAnimation->loops || std::ranges::any_of(running, isThis)) return;
  CheckWinsForSymbol(symbolName);
  const RoutineHandle routine = StartRoutine(Repeat(&symbol, complete));
  std::erase_if(running, [](const auto& each) { return !each.second; });
  running.emplace_back(&symbol, routine);
}

Routine PLCWildSymbolAnimationPlayer::Repeat(Ref<Symbol> symbol, SymbolAnimationCallback complete) {
  while (symbol) {
    const double begin = Clock::Now();
    if (bonus) co_await PlayOnce(symbol, bonusAnimation);
    if (scatter) co_await PlayOnce(symbol, scatterAnimation);
    if (wild) co_await PlayOnce(symbol, wildAnimation);
    // The extra clip follows a single reason only. With a count of 2, say from a scatter win and
    // one wild cell, the next round follows directly.
    if (animationCount == 1) co_await PlayOnce(symbol, loopAnimation);  // others may have begun meanwhile
    if (symbol) complete.Take()(*this, *symbol);
    const auto isThis = [&](const auto& each) { return each.first == symbol; };
    if (animationCount == 0 || std::ranges::none_of(running, isThis)) co_return;  // who was told may have stopped it
    // If no clip had any length, nothing above has waited, and without this frame the loop would
    // spin and never give way.
    if (Clock::Now() == begin) co_await NextFrame();
  }
}

Routine PLCWildSymbolAnimationPlayer::PlayOnce(Ref<Symbol> symbol, Ref<Clip> clip) {
  if (!symbol || !clip || clip->length <= 0) co_return;
  PlayAnimation(PlayerOf<ClipPlayer>(*symbol), clip, PlayType::Normal);
  co_await Seconds(clip->length);
}

void PLCWildSymbolAnimationPlayer::StopAnimation(Symbol& symbol) {
  for (auto& [each, routine] : running) {
    if (each.Get() == &symbol) routine.Stop();
  }
  // Repeat looks for its symbol in this list after its callback, so the entry has to go as well as
  // the routine.
  std::erase_if(running, [&](const auto& each) { return each.first.Get() == &symbol; });
  const Ref<ClipPlayer> player = PlayerOf<ClipPlayer>(symbol);
  if (!player) return;
  // Stopping comes before the resting pose, since resetPlayType may be Normal: then the reset clip
  // is started here and must go on playing.
  player->Stop();
  PlayAnimation(player, resetAnimation ? resetAnimation : symbolAnimation,
                resetAnimation ? resetPlayType : PlayType::LastFrame);
}

void PLCWildSymbolAnimationPlayer::PlayAnimation(const Ref<ClipPlayer>& animation, const Ref<Clip>& clip,
                                                 PlayType playType) {
  if (!EnsureClip(animation, clip)) return;
  if (playType != PlayType::Normal) {
    return SampleAnimationWithoutPlaying(animation, clip, playType == PlayType::FirstFrame ? 0 : -1);
  }
  const Ref<ClipState> state = animation->State(clip->name);
  state->speed = playbackSpeed;
  // Played backwards, a clip has to start from its end; at 0 it would have nowhere to go.
  state->time = playbackSpeed < 0 ? clip->length : 0;
  animation->Play(clip->name);
}

void PLCWinSymbolCountFilter::Describe(Fields& fields) {
  WinSymbolCountFilter::Describe(fields);
  fields(NAMED(symbolWindowForwarder));
}

bool PLCWinSymbolCountFilter::ValidateWin(const IWinData& win) const {
  const SymbolNames window = symbolWindowForwarder ? symbolWindowForwarder->SymbolWindow() : SymbolNames();
  const auto isBonus = [&](const SymbolLocation& cell) {
    // A cell beyond the window's size counts as an ordinary symbol, and without a forwarder they
    // all do. Five cells, two of them with names that start with B, leave 3, which is enough for a
    // winSymbolCount of 3.
    const bool isSeen =
        cell.reel < static_cast<int>(window.size()) && cell.row < static_cast<int>(window[cell.reel].size());
    return isSeen && window[cell.reel][cell.row].starts_with('B');
  };
  const auto bonusSymbols = std::ranges::count_if(win.SymbolLocations, isBonus);
  return static_cast<int>(win.SymbolLocations.size() - bonusSymbols) >= winSymbolCount;
}

}  // namespace Games::Pellucine
