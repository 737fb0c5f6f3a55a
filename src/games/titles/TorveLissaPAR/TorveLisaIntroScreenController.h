#pragma once

#include "games/bonuses/freegames/FreeGamesScreens.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/media/sounds/AudioHolderSteps.h"

// Each line of suns opens five free games.
namespace Games::TorveLissaPAR {

using namespace Shared;

// Names the lines, and has another way to say it for each number of them.
class TorveLisaIntroScreenController : public FreeGames::IntroScreenController {
 public:
  void Describe(Fields& fields) override;

  Ref<WinsForwarder> baseGameWinsForwarder;
  Ref<GenericDataForwarder> initationsForwarder;
  std::vector<DelayObject> introDelays;  // for one line, for two …
  std::vector<Ref<Label>> lineNumberTextAreas;

 protected:
  void OnStarted() override;
  void PlayIntro() override;
  void TellGames() override;  // the steps count them

 private:
  void OnInitiationsReceived(const ForwarderData& data);
  void OnWinsReceived(const WinList& newWins) { wins = newWins; }

  std::int64_t initiations = 0;
  WinList wins;
};

// Counts the games of one more line, with a sound that is higher than the last.
class TorveLissaDelayedIncrementalAudio : public DelayedIncrementalAudio {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& callback) override;
  void Cleanup() override;

  std::vector<Ref<Label>> textAreas;

 private:
  void Count(int games);

  int currentFGCount = 0;
};

}  // namespace Games::TorveLissaPAR
