#pragma once

#include "games/bonuses/freegames/FreeGamesCounter.h"

namespace Games::CynDrsl_5R {

using namespace Shared;

// Counts free games that are added with another sound for each, and says in the end how many there were.
class CynDrasilFreeGamesCounter : public FreeGamesCounter {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<AudioHolder>> incrementAudios;  // the first for the first game that is added
  std::vector<Ref<AudioHolder>> VOAwardedAudio;   // the first for one game

 protected:
  void PlayIncrementAudio(int games) override;
  void PlayCompleteAudio(int games) override;
};

class CynDrasilCounterDelay : public DelayedFreeGamesCounterAction {};

}  // namespace Games::CynDrsl_5R
