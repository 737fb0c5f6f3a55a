/*
 * Writes the win amount into one more label when free games were initiated more than once, then
 * lets the shared summary sequence run.
 */
#include "Gimbo2SummaryScreenController.h"

namespace Games::GmbRll_2_5R_1024W {

static const Registered<Gimbo2SummaryScreenController> registeredGimbo2SummaryScreenController;

void Gimbo2SummaryScreenController::Describe(Fields& fields) {
  SummaryScreenController::Describe(fields);
  // The names in the string pair with the members by position, so "freeGamesValue" is bound to
  // unmultipliedValue; keep both lists in the same order.
  fields("freeGamesValue, initiatingWaysValue, multiTotalWinValue", unmultipliedValue, initiatingWaysValue,
         multiTotalWinValue);
}

void Gimbo2SummaryScreenController::PerformDelayAction(const DelayCallback& delayFinished) {
  if (initiations > 1 && multiTotalWinValue) multiTotalWinValue->text = Written(GetWinAmount());
  MultiInitiationSummaryScreenController::PerformDelayAction(delayFinished);
}

}  // namespace Games::GmbRll_2_5R_1024W
