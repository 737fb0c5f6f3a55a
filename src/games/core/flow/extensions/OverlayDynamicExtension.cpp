/*
 * Connects an extension that lies over the reels with the game around it. The builder's
 * InitializeBlueprint hands over the reels and the rules through setters, which also move the
 * event handlers from the old object to the new one; the priorities, positions and forwarder are
 * plain assignments. From then on the blueprint hears of the reels and the rules through its
 * abstract handlers.
 */
#include "OverlayDynamicExtension.h"

namespace Games::Shared {

static const Registered<OverlayDynamicExtensionBuilder> registeredOverlayDynamicExtensionBuilder;

void OverlayDynamicExtensionBlueprintBase::Initialize() {
  DynamicExtensionBlueprintBase::Initialize();
  InvokeInitializationComplete();
}

void OverlayDynamicExtensionBlueprintBase::SetReelContainer(Ref<ReelContainerBase> reels) {
  // The handlers leave the old reels first. Otherwise this object would go on hearing reels that
  // it no longer holds, and setting the same reels twice would add the handlers twice.
  if (reelContainer) {
    reelContainer->AllReelsStarted.Remove(this, &OverlayDynamicExtensionBlueprintBase::OnReelsStarted);
    reelContainer->AllReelsStopped.Remove(this, &OverlayDynamicExtensionBlueprintBase::OnReelsStopped);
  }
  reelContainer = reels;
  // An empty reference has been stored by now, so passing one simply ends the listening.
  if (!reels) return;
  reels->AllReelsStarted.Add(this, &OverlayDynamicExtensionBlueprintBase::OnReelsStarted);
  reels->AllReelsStopped.Add(this, &OverlayDynamicExtensionBlueprintBase::OnReelsStopped);
}

void OverlayDynamicExtensionBlueprintBase::SetGameRulesController(Ref<Shared::GameRulesController> rules) {
  if (gameRulesController) {
    gameRulesController->Opened.Remove(this, &OverlayDynamicExtensionBlueprintBase::OnGameRulesOpened);
    gameRulesController->Closed.Remove(this, &OverlayDynamicExtensionBlueprintBase::OnGameRulesClosed);
  }
  gameRulesController = rules;
  if (!rules) return;
  rules->Opened.Add(this, &OverlayDynamicExtensionBlueprintBase::OnGameRulesOpened);
  rules->Closed.Add(this, &OverlayDynamicExtensionBlueprintBase::OnGameRulesClosed);
}

void OverlayDynamicExtensionBuilder::Describe(Fields& fields) {
  DynamicExtensionBuilder::Describe(fields);
  fields(NAMED(reelContainer, symbolWindowForwarder, lastEligibleReelIndex, symbolPriorities, overlayPositions));
}

void OverlayDynamicExtensionBuilder::InitializeBlueprint(Ref<IDynamicExtensionBlueprint> blueprint) {
  const auto overlay = blueprint.As<OverlayDynamicExtensionBlueprintBase>();
  // A blueprint of another kind gets nothing from here.
  if (!overlay) return;
  overlay->SetReelContainer(reelContainer);
  overlay->SetGameRulesController(gameRulesController);
  overlay->SymbolPriorities = symbolPriorities;
  overlay->OverlayPositions = overlayPositions;
  overlay->SymbolWindowForwarder = symbolWindowForwarder;
}

}  // namespace Games::Shared
