/*
 * Shows the movie of the stacked symbol and plays a clip over the reels, then ends the step once
 * that clip's length has passed. PlayKingStack starts both, and the clip's name comes from the
 * first and last reel of the stack. Only the clip over the reels sets the wait, whatever the
 * movie's length. The movie is remembered in currentlyPlayingMovie until StopKingStack hides it.
 */
#include "KingStackMovies.h"

#include "platform/Log.h"

namespace Games::Shared {

static const Registered<NLMFGKingStackAnimationController> registeredNLMFGKingStackAnimationController;

void NLMFGKingStackAnimationController::Describe(Fields& fields) {
  KingStackAnimationController::Describe(fields);
  fields(NAMED(kingStackAnimation, kingStackAnimationString, kingStackMovies));
}

std::string NLMFGKingStackAnimationController::GetAnimationName(int startingIndex, int endingIndex) const {
  if (kingStackAnimationString.find("{0}") == std::string::npos) return kingStackAnimationString;
  // Reels 0 to 3 make width 4 and "_Left", so "KS_4Stack_Left" with the default pattern; reels 1
  // to 4 make "_Right". Widths other than 3 and 4 get no side.
  const int width = endingIndex - startingIndex + 1;
  const char* side = "";
  if (width == 4) side = startingIndex == 0 ? "_Left" : "_Right";
  if (width == 3) side = startingIndex == 0 ? "_Left" : startingIndex == 1 ? "_Center" : "_Right";
  // {1} goes together with its underscore, since the side brings its own.
  return Format(ReplaceAll(kingStackAnimationString, "_{1}", ""), width, "", side);
}

void NLMFGKingStackAnimationController::PlayOn(const Ref<SceneObject>& object, const Ref<Clip>& clip) {
  if (!object) return;
  object->SetActive(true);
  ClipPlayer* const player = object->GetBelow<ClipPlayer>();
  if (player && clip) player->Play(clip->name);
}

void NLMFGKingStackAnimationController::PlayStackClip(const KingStackInfo& info) {
  const std::string name = GetAnimationName(info.stackFirstReel, info.stackLastReel);
  float seconds = 0;
  if (kingStackAnimation) {
    kingStackAnimation->Owner().SetActive(true);
    kingStackAnimation->Play(name);
    // Without such a clip the wait is 0 seconds, and the step still ends.
    if (const auto clip = kingStackAnimation->Find(name)) seconds = clip->length;
  }
  StartRoutine(WaitForKSAnimation(seconds));
}

Routine NLMFGKingStackAnimationController::WaitForKSAnimation(float seconds) {
  co_await Seconds(seconds);
  Finish();
}

void NLMFGKingStackAnimationController::PlayKingStack(const KingStackInfo& info) {
  if (!Owner().ActiveInScene()) return Finish();
  if (const auto* movie = EntryFor(info.stackedSymbol, kingStackMovies)) {
    currentlyPlayingMovie = ObjectFor(info.stackedSymbol, *movie, movie->parentObject);
    PlayOn(currentlyPlayingMovie, movie->animationClip);
  } else {
    Platform::Log::Write(Platform::LogLevel::Log,
                         info.stackedSymbol + " does not exist in the kingStackMoviesDictionary");
  }
  PlayStackClip(info);
}

void NLMFGKingStackAnimationController::StopKingStack() {
  // Ends the wait first, which could otherwise still call Finish after the stack is put away.
  StopRoutines();
  if (const auto movie = std::exchange(currentlyPlayingMovie, {})) movie->SetActive(false);
  if (!kingStackAnimation) return;
  kingStackAnimation->Stop();
  kingStackAnimation->Owner().SetActive(false);
}

}  // namespace Games::Shared
