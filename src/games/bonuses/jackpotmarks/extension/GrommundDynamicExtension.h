#pragma once

#include "games/core/flow/extensions/OverlayDynamicExtension.h"
#include "games/core/messages/MessageCycleManager.h"

namespace Games::Shared {

class IGrommundOverlayPlacement;
using GrommundOverlayPlacementObject = Ref<IGrommundOverlayPlacement>;

// How the marks of a game find their places.
enum class GrommundOverlayPlacementMethods {
  Standard,
  MultipleReelsPerColumn,  // each cell is a reel of its own
  HalfStops,
  ExpandingSymbols,
  GameSpecific  // the game has things on its symbols that marks leave alone
};

// The jackpots on the reels, as an extension that any game can have. What it needs of the game stands here; its parts
// take it from here when the game has loaded them.
class GrommundDynamicExtensionBlueprint : public OverlayDynamicExtensionBlueprintBase {
 public:
  void Describe(Fields& fields) override;

  // The place that the game has for marks. It learns of the game last.
  void InitializeGameSpecficOverlayPlacementMethod(SceneObject& placementObject);

  void SetSymbolScale(glm::vec3 scale) const;
  void SetMessagePosition(glm::vec3 position) const;  // in the world
  void SetMessageScale(glm::vec3 scale) const;

  std::string GameName, BuilderSceneName, SceneName;
  Ref<Shared::MessageCycleManager> MessageCycleManager;
  ConditionObject MessagesCanCycleCondition;
  std::vector<GrommundOverlayPlacementMethods> OverlayPlacementMethods;
  GrommundOverlayPlacementObject GameSpecificOverlayPlacementMethod;
  int LastEligibleIndexOverride = 0;
  std::vector<Ref<SceneObject>> ReelFxPositions;
  int OverlayOrderInLayer = 0, ReelFxOrderInLayer = 0;

  Ref<SceneObject> symbolParent, messagesParent;

 protected:
  void OnReelsStarted() override {}
  void OnReelsStopped() override {}
  void OnGameRulesOpened() override {}
  void OnGameRulesClosed() override {}
};

// Stands in the game for that extension, and says how it fits in.
class GrommundDynamicExtensionBuilder : public OverlayDynamicExtensionBuilder {
 public:
  GrommundDynamicExtensionBuilder();
  void Describe(Fields& fields) override;

  int overlayOrderInLayer = 20;   // of the marks' pictures
  int reelFxOrderInLayer = 17;    // of the lights on reels that have won
  glm::vec3 symbolScale{0};       // 0 leaves it as it is, like the next two
  glm::vec3 messagesPosition{0};  // in the world
  glm::vec3 messageScale{0};
  std::vector<Ref<SceneObject>> reelFxPositions;  // one for each reel; an empty one has no light
  Ref<MessageCycleManager> messageCycleManager;
  ConditionObject messagesCanCycleCondition;
  std::vector<GrommundOverlayPlacementMethods> overlayPlacementMethods{GrommundOverlayPlacementMethods::Standard};
  std::string gameName;  // that of the open game, when there is none
  std::string builderSceneName = "Base";
  Ref<SceneObject> gameSpecificOverlayPlacementObject;

 protected:
  void InitializeBlueprint(Ref<IDynamicExtensionBlueprint> blueprint) override;
};

// The same in two dresses.
class GrommundBillionsDynamicExtensionBuilder : public GrommundDynamicExtensionBuilder {
 public:
  GrommundBillionsDynamicExtensionBuilder();
};

class GrommundJackpotsDynamicExtensionBuilder : public GrommundDynamicExtensionBuilder {
 public:
  GrommundJackpotsDynamicExtensionBuilder();
};

}  // namespace Games::Shared
