#include "NembraFGKingStackController.h"

#include "platform/Log.h"

namespace Games::NmbrFrGms {

static const Registered<NembraFGKingStackController> registeredNembraFGKingStackController;

void NembraFGKingStackController::Describe(Fields& fields) {
  NLMFGKingStackAnimationController::Describe(fields);
  fields(NAMED(kingStackSpineObjects));
}

void NembraFGKingStackController::PlayKingStack(const KingStackInfo& info) {
  const bool hasMovie = info.stackedSymbol.starts_with('F') || info.stackedSymbol == "BN";
  if (hasMovie) return NLMFGKingStackAnimationController::PlayKingStack(info);
  if (const auto* stack = EntryFor(info.stackedSymbol, kingStackSpineObjects)) {
    currentStackParent = ObjectFor(info.stackedSymbol, *stack, stack->stackParentObject);
    PlayOn(currentStackParent, stack->animationClip);
    stack->symbolAnimationDelay->PerformDelayAction({});
  } else {
    Platform::Log::Write(Platform::LogLevel::Log,
                         info.stackedSymbol + " does not exist in the kingStackSpineDictionary");
  }
  PlayStackClip(info);
}

void NembraFGKingStackController::StopKingStack() {
  NLMFGKingStackAnimationController::StopKingStack();
  if (const auto parent = std::exchange(currentStackParent, {})) parent->SetActive(false);
}

}  // namespace Games::NmbrFrGms
