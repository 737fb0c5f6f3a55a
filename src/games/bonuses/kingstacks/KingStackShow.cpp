/*
 * Shows the symbol's picture with its audio, a clip over the reels and a multiplier badge, and
 * waits once before the step ends. The objects go through Show, which notes them in shown, so
 * StopKingStack can put away whatever was seen without knowing what it was. Derived classes change
 * the outcome through ShowSymbol, GetAnimationName, KindOf and MultiplierOf.
 */
#include "KingStackShow.h"

#include "platform/Log.h"

namespace Games::Shared {

static const Registered<KingStackShow> registeredKingStackShow{"Games.Shared.NLMFGKingStackAnimationController"};

void KingStackShow::Describe(Fields& fields) {
  KingStackAnimationController::Describe(fields);
  fields(NAMED(kingStackAnimation, kingStackAnimationString, kingStackMovies, multipliers));
}

std::string KingStackShow::GetAnimationName(const KingStackInfo& stack) const {
  const std::string kind = KindOf(stack.stackedSymbol);
  // With the kind "Low" the default pattern gives "KS_4Stack_Low_Left", without a kind
  // "KS_4Stack_Left".
  const std::string pattern =
      kind.empty() ? ReplaceAll(kingStackAnimationString, "_{1}", "") : kingStackAnimationString;
  return Format(pattern, stack.Width(), kind, stack.Side());
}

float KingStackShow::Show(const Ref<SceneObject>& object, const std::string& clip) {
  if (!object) return 0;
  object->SetActive(true);
  // Noted before the clip is tried, as the object is seen even when nothing plays on it.
  shown.push_back(object);
  ClipPlayer* const player = object->GetBelow<ClipPlayer>();
  if (!player || clip.empty() || !player->Play(clip)) return 0;
  return player->Find(clip)->length;
}

float KingStackShow::ShowSymbol(const std::string& symbol) {
  const auto* movie = EntryFor(symbol, kingStackMovies);
  if (!movie) {
    Platform::Log::Write(Platform::LogLevel::Log, symbol + " does not exist in the kingStackMoviesDictionary");
    return 0;
  }
  currentAudio = movie->audio;
  // The callback is empty, so the step doesn't wait for the audio.
  currentAudio->PerformDelayAction({});
  return Show(ObjectFor(symbol, *movie, movie->parentObject), movie->animationClip);
}

void KingStackShow::PlayKingStack(const KingStackInfo& info) {
  if (!Owner().ActiveInScene()) return Finish();
  const float picture = ShowSymbol(info.stackedSymbol);
  const float overReels = kingStackAnimation ? Show(&kingStackAnimation->Owner(), GetAnimationName(info)) : 0;
  const auto badge = std::ranges::find(multipliers, MultiplierOf(info), &Badge::multiplier);
  if (badge != multipliers.end()) Show(badge->object, badge->animationClip);
  // The badge's length doesn't count. With 0 over the reels and 2.5 for the picture the wait is
  // 2.5 seconds.
  StartRoutine(EndAfter(overReels > 0 ? overReels : picture));
}

Routine KingStackShow::EndAfter(float seconds) {
  co_await Seconds(seconds);
  Finish();
}

void KingStackShow::StopKingStack() {
  StopRoutines();
  std::exchange(currentAudio, {})->InterruptReset(false);
  // The list is emptied as it is taken, so a second stop finds nothing to hide.
  for (const auto& object : std::exchange(shown, {})) {
    if (!object) continue;
    if (const auto player = object->GetBelow<ClipPlayer>()) player->Stop();
    object->SetActive(false);
  }
}

}  // namespace Games::Shared
