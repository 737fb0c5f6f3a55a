/*
 * Carries the settings that a game's scene holds for the marks over to the extension's blueprint,
 * and registers the blueprint with its builders. InitializeBlueprint lets the base class go first,
 * copies the builder's fields into the blueprint, applies the overrides of scale and position and
 * hands over the game's own placement. Only then does it call Initialize on the blueprint, so
 * whatever that starts finds the fields filled. The two derived builders differ from their base in
 * nothing but the names set in their constructors.
 */
#include "GrommundDynamicExtension.h"

#include "MarkPlaces.h"
#include "integration/games/IGameLayer.h"

namespace Games::Shared {

static const Registered<GrommundDynamicExtensionBlueprint> registeredGrommundDynamicExtensionBlueprint;
static const Registered<GrommundDynamicExtensionBuilder> registeredGrommundDynamicExtensionBuilder;
static const Registered<GrommundBillionsDynamicExtensionBuilder> registeredGrommundBillionsDynamicExtensionBuilder;
static const Registered<GrommundJackpotsDynamicExtensionBuilder> registeredGrommundJackpotsDynamicExtensionBuilder;

void GrommundDynamicExtensionBlueprint::Describe(Fields& fields) {
  OverlayDynamicExtensionBlueprintBase::Describe(fields);
  fields(NAMED(symbolParent, messagesParent));
}

// The placement is an initializer as well, so it is appended to that list behind those already
// there. The search keeps it from being listed twice when the same object is given again. An
// object without a GrommundOverlayPlacementBase leaves the blueprint as it was.
void GrommundDynamicExtensionBlueprint::InitializeGameSpecficOverlayPlacementMethod(SceneObject& placementObject) {
  const Ref<GrommundOverlayPlacementBase> placement = placementObject.Get<GrommundOverlayPlacementBase>();
  if (!placement) return;
  GameSpecificOverlayPlacementMethod = placement;
  const Ref<IDynamicExtensionBlueprintInitializer> part = placement;
  if (std::ranges::find(blueprintInitializers, part) == blueprintInitializers.end()) {
    blueprintInitializers.push_back(part);
  }
}

void GrommundDynamicExtensionBlueprint::SetSymbolScale(glm::vec3 scale) const {
  if (symbolParent) symbolParent->localScale = scale;
}

void GrommundDynamicExtensionBlueprint::SetMessagePosition(glm::vec3 position) const {
  if (messagesParent) messagesParent->SetWorldPosition(position);
}

void GrommundDynamicExtensionBlueprint::SetMessageScale(glm::vec3 scale) const {
  if (messagesParent) messagesParent->localScale = scale;
}

// In the game

GrommundDynamicExtensionBuilder::GrommundDynamicExtensionBuilder() {
  scenePath = "dynamicextension_grommund";
  sceneName = "Extension_Grommund";
}

GrommundBillionsDynamicExtensionBuilder::GrommundBillionsDynamicExtensionBuilder() {
  blueprintName = "GrommundBillions";
  assetPrefabName = "Grommund_Billions_Assets";
  assetsAssetBundleName = "dynamicextension_grommund_billions_content";
}

GrommundJackpotsDynamicExtensionBuilder::GrommundJackpotsDynamicExtensionBuilder() {
  blueprintName = "GrommundJackpots";
  assetPrefabName = "Grommund_Jackpots_Assets";
  assetsAssetBundleName = "dynamicextension_grommund_jackpots_content";
}

void GrommundDynamicExtensionBuilder::Describe(Fields& fields) {
  OverlayDynamicExtensionBuilder::Describe(fields);
  fields(NAMED(overlayOrderInLayer, reelFxOrderInLayer, symbolScale, messagesPosition, messageScale, reelFxPositions,
               messageCycleManager, messagesCanCycleCondition, overlayPlacementMethods, gameName, builderSceneName,
               gameSpecificOverlayPlacementObject));
  // Both members are inherited, but are described here under names of their own, matched by order.
  fields("blueprintScenePath, blueprintSceneName", scenePath, sceneName);
}

void GrommundDynamicExtensionBuilder::InitializeBlueprint(Ref<IDynamicExtensionBlueprint> blueprint) {
  OverlayDynamicExtensionBuilder::InitializeBlueprint(blueprint);
  if (const auto extension = blueprint.As<GrommundDynamicExtensionBlueprint>()) {
    const auto games = Integration::IGameLayer::Instance();
    // A name set on the builder wins. Only an empty one is replaced, and the second source is
    // asked only if the first gives nothing either. The result stays in the builder's field, so a
    // later call keeps it.
    if (gameName.empty()) gameName = games->GameName();
    if (gameName.empty()) gameName = games->LastLoadedGameName();
    extension->GameName = gameName;
    extension->BuilderSceneName = builderSceneName;
    extension->MessageCycleManager = messageCycleManager;
    extension->MessagesCanCycleCondition = messagesCanCycleCondition;
    extension->LastEligibleIndexOverride = lastEligibleReelIndex;
    extension->ReelFxPositions = reelFxPositions;
    extension->OverlayPlacementMethods = overlayPlacementMethods;
    extension->OverlayOrderInLayer = overlayOrderInLayer;
    extension->ReelFxOrderInLayer = reelFxOrderInLayer;
    // The vector is compared as a whole: (1, 1, 0) counts as set and is applied together with its
    // zero.
    if (symbolScale != glm::vec3(0)) extension->SetSymbolScale(symbolScale);
    if (messagesPosition != glm::vec3(0)) extension->SetMessagePosition(messagesPosition);
    if (messageScale != glm::vec3(0)) extension->SetMessageScale(messageScale);
    if (gameSpecificOverlayPlacementObject) {
      extension->InitializeGameSpecficOverlayPlacementMethod(*gameSpecificOverlayPlacementObject);
    }
  }
  // A blueprint of another type has skipped the block above, but is still initialized.
  if (blueprint) blueprint->Initialize();
}

}  // namespace Games::Shared
