#include "NembraFGKingStackController.h"

#include "platform/Log.h"

namespace Games::NmbrFrGms {

static const Registered<NembraFGKingStackController> registeredNembraFGKingStackController;

void NembraFGKingStackController::Describe(Fields& fields) {
  KingStackShow::Describe(fields);
  fields(NAMED(kingStackSpineObjects));
}

float NembraFGKingStackController::ShowSymbol(const std::string& symbol) {
  const bool hasMovie = symbol.starts_with('F') || symbol == "BN";
  if (hasMovie) return KingStackShow::ShowSymbol(symbol);
  const auto* stack = EntryFor(symbol, kingStackSpineObjects);
  if (!stack) {
    Platform::Log::Write(Platform::LogLevel::Log, symbol + " does not exist in the kingStackSpineDictionary");
    return 0;
  }
  stack->symbolAnimationDelay->PerformDelayAction({});
  return Show(ObjectFor(symbol, *stack, stack->stackParentObject), stack->animationClip);
}

}  // namespace Games::NmbrFrGms
