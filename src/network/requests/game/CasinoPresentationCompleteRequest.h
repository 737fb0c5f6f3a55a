/*
 * Reports finished presentations by a pair of ids, the feature and the screen within it. The
 * derived types fix both, so that callers pick a type instead of writing the strings themselves.
 * Neither id is enough alone, since features share screen names and one feature can have several
 * screens.
 */
#pragma once

#include "base/ServerRequest.h"
#include "base/commands/play/Machines.h"

namespace Integration {

// The player has seen a screen of a casino feature, so that it need not be shown again.
struct CasinoPresentationCompleteRequest : ServerRequest {
  // Two strings in a row: the feature comes first, and swapping them still compiles.
  CasinoPresentationCompleteRequest(std::string featureId, std::string presentationId)
      : ServerRequest(
            ServerCommands::CasinoPresentationComplete,
            {StringData("featureId", std::move(featureId)), StringData("presentationId", std::move(presentationId))}) {}
};

struct PresentationCompleteBingoBlackoutIntroRequest : CasinoPresentationCompleteRequest {
  PresentationCompleteBingoBlackoutIntroRequest()
      : CasinoPresentationCompleteRequest("TazzleBingoBlackout", "IntroScreen") {}
};
// Same feature as the intro, told apart by the presentation id.
struct PresentationCompleteBingoBlackoutResultRequest : CasinoPresentationCompleteRequest {
  PresentationCompleteBingoBlackoutResultRequest()
      : CasinoPresentationCompleteRequest("TazzleBingoBlackout", "ResultScreen") {}
};
// Has "ResultScreen" in common with the blackout, so here the feature id makes the difference.
struct PresentationCompleteBingoBonusGameRequest : CasinoPresentationCompleteRequest {
  PresentationCompleteBingoBonusGameRequest() : CasinoPresentationCompleteRequest("TazzleBingoBonus", "ResultScreen") {}
};
struct PresentationCompleteBingoTimeExpiredRequest : CasinoPresentationCompleteRequest {
  PresentationCompleteBingoTimeExpiredRequest()
      : CasinoPresentationCompleteRequest("TazzleBingoGame", "TimerExpired") {}
};
// This id is written in small letters, unlike the others.
struct PresentationCompleteCarouselTutorialRequest : CasinoPresentationCompleteRequest {
  PresentationCompleteCarouselTutorialRequest() : CasinoPresentationCompleteRequest("Tutorial", "rooms") {}
};

}  // namespace Integration
