/*
 * Brings one extension into a running game and reports InitializationComplete whether that works
 * or not. An extension with its own scene goes from Initialize through BundleLoaded and
 * SceneLoaded to JoinGame, against a timer; one that stands in the game's scene joins at once.
 * Failures on the way end in LeaveOut, which cleans up and still reports. The flags awaitsScene,
 * holdsBundle and initialized record how far it has come, and Cleanup resets them.
 */
#include "DynamicExtensionBuilder.h"

#include "games/core/flow/extensions/assets/AssetMappingGroup.h"
#include "integration/bundles/IAssetBundleManager.h"
#include "platform/Log.h"

namespace Games::Shared {

using Integration::IAssetBundleManager;

static const Registered<DynamicExtensionBuilder> registeredDynamicExtensionBuilder;

void DynamicExtensionBuilderBase::Describe(Fields& fields) {
  fields(NAMED(gameRulesController, blueprintRootObject, longestWait));
}

void DynamicExtensionBuilder::Describe(Fields& fields) {
  DynamicExtensionBuilderBase::Describe(fields);
  fields(NAMED(blueprintName, scenePath, sceneName, assetsAssetBundleName, assetPrefabName));
}

void DynamicExtensionBuilderBase::Initialize(const INetworkData& machineInfo) {
  // A repeated call while the scene is awaited or after joining is ignored, and the first machine
  // info is kept.
  if (initialized || awaitsScene) return;
  initialMachineInfo = machineInfo;
  if (gameRulesController) {
    gameRulesController->Opened.AddUnique(this, &DynamicExtensionBuilderBase::OnGameRulesOpened);
    gameRulesController->Closed.AddUnique(this, &DynamicExtensionBuilderBase::OnGameRulesClosed);
  }
  if (blueprintRootObject) return JoinGame();
  // With neither a root object nor a scene to load there is nothing to build, yet the caller must
  // hear that this one is done.
  if (!HasOwnScene()) return InitializationComplete(*this);
  // Set before the bundle is requested, because BundleLoaded takes a false value to mean that the
  // wait is over.
  awaitsScene = true;
  StartRoutine(WaitForScene());
  IAssetBundleManager::Instance()->LoadAssetBundle(ScenePath(), {this, &DynamicExtensionBuilderBase::BundleLoaded});
}

// Until the extension's scene is there

void DynamicExtensionBuilderBase::BundleLoaded(const std::string& bundle, bool success) {
  // Noted before any return, so that Cleanup gives back a bundle that arrives too late. That case
  // reports nothing, as the timeout has already done so.
  holdsBundle = success;
  if (!awaitsScene) return Cleanup();  // too late
  if (!success) return LeaveOut("its bundle cannot be had");
  // Subscribed before Load, so that a scene that is there at once is not missed.
  Scenes::Instance().SceneLoaded.AddUnique(this, &DynamicExtensionBuilderBase::SceneLoaded);
  if (!Scenes::Instance().Load(SceneName())) LeaveOut("its bundle has no scene " + SceneName());
}

void DynamicExtensionBuilderBase::SceneLoaded(const std::string& name) {
  // The event tells of other scenes too.
  if (name != SceneName()) return;
  // Ends the timer, which would otherwise leave out an extension that has already joined.
  StopWaiting();
  const SceneObject* const scene = Scenes::Instance().Find(name);
  if (!scene || scene->Children().empty()) return LeaveOut("its scene is empty");
  blueprintRootObject = scene->Children().front().get();
  JoinGame();
}

Routine DynamicExtensionBuilderBase::WaitForScene() {
  co_await Seconds(longestWait);
  LeaveOut("it comes too late");
}

void DynamicExtensionBuilderBase::StopWaiting() {
  awaitsScene = false;
  StopRoutines();
  Scenes::Instance().SceneLoaded.Remove(this, &DynamicExtensionBuilderBase::SceneLoaded);
}

// Once it is there

void DynamicExtensionBuilderBase::JoinGame() {
  if (!Guard(*this, "InitializeAssets", [this] { InitializeAssets(); })) return LeaveOut("it is damaged");
  // Set before the report, so that whoever hears it finds Initialized() true.
  initialized = true;
  InitializationComplete(*this);
}

void DynamicExtensionBuilderBase::InitializeAssets() {
  const auto bundle = IAssetBundleManager::Instance()->FetchAssetBundle(AssetsAssetBundleName());
  const Ref<SceneObject> art = bundle ? bundle->Template(AssetPrefabName()) : Ref<SceneObject>();
  const auto own = art ? art->Get<AssetMappingGroup>() : nullptr;
  const auto its = blueprintRootObject->Get<AssetMappingGroup>();
  // The art is copied before the blueprint is initialized, and the machine info follows last, so
  // that the parts have been set up when the data reaches them.
  if (own && its) own->CopyTo(*its);
  const Ref<IDynamicExtensionBlueprint> blueprint = blueprintRootObject->Get<IDynamicExtensionBlueprint>();
  InitializeBlueprint(blueprint);
  const auto withData = blueprint.As<DynamicExtensionBlueprintBase>();
  if (withData && withData->dataForwardingManager) {
    withData->dataForwardingManager->ManuallyUpdateData(initialMachineInfo);
  }
}

void DynamicExtensionBuilderBase::InitializeBlueprint(Ref<IDynamicExtensionBlueprint> blueprint) {
  if (blueprint) blueprint->Initialize();
}

void DynamicExtensionBuilderBase::LeaveOut(const std::string& reason) {
  Platform::Log::Error("The game goes on without " + BlueprintName() + ": " + reason + ".");
  // Hidden before Cleanup, which may clear the reference. The report at the end keeps a controller
  // from waiting for this extension forever.
  if (blueprintRootObject) blueprintRootObject->SetActive(false);
  Cleanup();
  InitializationComplete(*this);
}

void DynamicExtensionBuilderBase::Cleanup() {
  StopWaiting();
  initialized = false;
  if (HasOwnScene()) {
    Scenes::Instance().Unload(SceneName());
    // Cleared only for an extension with its own scene; a root set in the game's scene is needed
    // again by a later Initialize.
    blueprintRootObject = {};
  }
  // The exchange makes sure that a second Cleanup does not unload the bundle again.
  if (std::exchange(holdsBundle, false)) IAssetBundleManager::Instance()->UnloadAssetBundle(ScenePath());
  if (!gameRulesController) return;
  gameRulesController->Opened.Remove(this, &DynamicExtensionBuilderBase::OnGameRulesOpened);
  gameRulesController->Closed.Remove(this, &DynamicExtensionBuilderBase::OnGameRulesClosed);
}

IDelayElement& DynamicExtensionBuilderBase::GetDelay(const std::string& delayName) {
  const auto steps = blueprintRootObject ? blueprintRootObject->Get<DelayMapping>() : nullptr;
  // A missing root, mapping or name gives no delay, so callers get a usable step even when the
  // extension was left out.
  return steps && !delayName.empty() ? steps->GetDelay(delayName) : NoDelay::Instance();
}

void DynamicExtensionBuilderBase::OnGameRulesOpened() {
  if (!blueprintRootObject) return;
  // Remembered so that closing the rules does not show an extension that was already hidden when
  // they opened.
  blueprintEnabledState = blueprintRootObject->Active();
  blueprintRootObject->SetAside();
}

void DynamicExtensionBuilderBase::OnGameRulesClosed() {
  if (blueprintRootObject) blueprintRootObject->SetActive(blueprintEnabledState);
}

}  // namespace Games::Shared
