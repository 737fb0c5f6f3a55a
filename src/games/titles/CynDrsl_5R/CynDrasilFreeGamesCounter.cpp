#include "CynDrasilFreeGamesCounter.h"

namespace Games::CynDrsl_5R {

static const Registered<CynDrasilFreeGamesCounter> registeredCynDrasilFreeGamesCounter;
static const Registered<CynDrasilCounterDelay> registeredCynDrasilCounterDelay;

// The list takes the place of the single sound, so it comes first.
void CynDrasilFreeGamesCounter::Describe(Fields& fields) {
  fields("incrementAudio", incrementAudios);
  FreeGamesCounter::Describe(fields);
  fields(NAMED(VOAwardedAudio));
}

static void PlayOne(const std::vector<Ref<AudioHolder>>& sounds, int number) {
  if (number < 1 || number > static_cast<int>(sounds.size())) return;
  const Ref<AudioHolder> sound = sounds[static_cast<size_t>(number) - 1];
  if (!sound) return;
  sound->Stop(true);
  sound->Play();
}

void CynDrasilFreeGamesCounter::PlayIncrementAudio(int games) { PlayOne(incrementAudios, games); }

// The last word is for games that were heard.
void CynDrasilFreeGamesCounter::PlayCompleteAudio(int games) {
  PlayOne(VOAwardedAudio, std::min(games, static_cast<int>(incrementAudios.size())));
}

}  // namespace Games::CynDrsl_5R
