/*
 * Writes the numbers of the winning lines on the intro screen and chooses its steps by how many
 * there are. Wins and initiations come from two forwarders and are kept until PlayIntro compares
 * them. The audio class beside it adds games to its labels with each delayed action.
 */
#include "TorveLisaIntroScreenController.h"

#include "games/core/WriteInto.h"
#include "games/core/data/generic/NumberOf.h"
#include "platform/Log.h"

namespace Games::TorveLissaPAR {

static const Registered<TorveLisaIntroScreenController> registeredTorveLisaIntroScreenController;
static const Registered<TorveLissaDelayedIncrementalAudio> registeredTorveLissaDelayedIncrementalAudio;

void TorveLisaIntroScreenController::Describe(Fields& fields) {
  IntroScreenController::Describe(fields);
  fields(NAMED(baseGameWinsForwarder, initationsForwarder, introDelays, lineNumberTextAreas));
}

void TorveLisaIntroScreenController::OnStarted() {
  IntroScreenController::OnStarted();
  if (baseGameWinsForwarder) {
    baseGameWinsForwarder->ForwardWins.Add(this, &TorveLisaIntroScreenController::OnWinsReceived);
  }
  if (!initationsForwarder) return;
  // Takes what came before this screen started; later data comes through the event.
  OnInitiationsReceived(initationsForwarder->LastData());
  initationsForwarder->onDataReceived.Add(this, &TorveLisaIntroScreenController::OnInitiationsReceived);
}

void TorveLisaIntroScreenController::OnInitiationsReceived(const ForwarderData& data) {
  if (const auto number = NumberOf(data["Initiations"])) initiations = static_cast<std::int64_t>(*number);
}

void TorveLisaIntroScreenController::PlayIntro() {
  std::vector<int> lines;
  for (const auto& win : wins) {
    // WinIndex counts from 0, the labels from 1: indices 4 and 0 are shown as "1" and "5" after
    // sorting.
    if (win->WinName == "B1") lines.push_back(win->WinIndex + 1);
  }
  std::ranges::sort(lines);
  if (wins.empty()) Platform::Log::Warning("!!!NO WINS DATA FOUND!!!");
  // The labels are filled only if both sources agree; the intro plays in any case.
  if (static_cast<std::int64_t>(lines.size()) == initiations) {
    for (size_t i = 0; i < std::min(lines.size(), lineNumberTextAreas.size()); ++i) {
      if (lineNumberTextAreas[i]) lineNumberTextAreas[i]->text = std::to_string(lines[i]);
    }
  } else {
    Platform::Log::Warning("!!!INCORRECT NUMBER OF LINES VS INITIATIONS!!!");
  }
  // More lines than there are steps are told like the most.
  const auto steps = static_cast<std::int64_t>(introDelays.size());
  // With three steps, 5 initiations take index 2 and 0 take index 0. No steps at all must be
  // caught first, as clamp needs an upper bound of at least 1.
  introMono = steps == 0 ? DelayObject() : introDelays[static_cast<size_t>(std::clamp(initiations, {1}, steps) - 1)];
  IntroScreenController::PlayIntro();
}

void TorveLisaIntroScreenController::TellGames() {
  WriteInto({initiatedGamesText}, "");
  WriteInto(multipleinitiatedGamesText, "");
}

void TorveLissaDelayedIncrementalAudio::Describe(Fields& fields) {
  DelayedIncrementalAudio::Describe(fields);
  fields(NAMED(textAreas));
}

void TorveLissaDelayedIncrementalAudio::Count(int games) {
  currentFGCount = games;
  WriteInto(textAreas, std::to_string(games));
}

void TorveLissaDelayedIncrementalAudio::PerformDelayAction(const DelayCallback& callback) {
  constexpr int gamesForEachLine = 5;
  DelayedIncrementalAudio::PerformDelayAction(callback);
  // From 0 the labels go to 5, 10, 15, each time after the base class has begun its action.
  Count(currentFGCount + gamesForEachLine);
}

void TorveLissaDelayedIncrementalAudio::Cleanup() {
  DelayedIncrementalAudio::Cleanup();
  Count(0);
}

}  // namespace Games::TorveLissaPAR
