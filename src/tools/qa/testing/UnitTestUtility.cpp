/*
 * Finds and touches things in the scenes for automatic play, and reads the machine's cheat list
 * out of server data. Nothing is kept between calls, so the searches see the scenes as they are at
 * that moment. Touches go through PointerDispatcher, and the returned bools tell the caller
 * whether there was something to touch.
 */
#include "UnitTestUtility.h"

#include "base/TakeValue.h"
#include "cabinet/dash/SpinButton.h"
#include "cabinet/panels/CabinetPanel.h"
#include "casino/lobby/CarouselControls.h"
#include "engine/input/PointerDispatcher.h"
#include "games/core/flow/IOffer.h"
#include "integration/games/IOutcomeChooser.h"
#include "integration/games/IScene.h"

namespace Games::Shared::UnitTesting {

using Integration::ChildrenOf;
using Integration::TextOf;
using Integration::ValueOr;

std::vector<SceneObject*> UnitTestUtility::GameScenes() {
  std::vector<SceneObject*> scenes;
  for (const auto& each : std::span(World::Instance().Root().Children())) {
    if (each->GetBelow<Integration::IScene>(true)) scenes.push_back(each.get());
  }
  return scenes;
}

SceneObject& UnitTestUtility::SceneOf(const Component& component) {
  // Climbs until the parent is the root. GameScenes lists direct children of the root too, so the
  // two can be compared by address.
  SceneObject* object = &component.Owner();
  while (object->Parent() && object->Parent() != &World::Instance().Root()) object = object->Parent();
  return *object;
}

void UnitTestUtility::HandleCheat(int cheatIndex) {
  if (const auto chooser = Integration::IOutcomeChooser::instance) chooser->PlayNext(cheatIndex);
}

bool UnitTestUtility::HandleSpin() {
  const auto buttons = FindObjectsInScenes<Vorq::Cabinet::SpinButton>();
  if (buttons.empty()) return false;
  PointerDispatcher::Touch(&buttons.front()->Owner());
  return true;
}

bool UnitTestUtility::TakeOffer(const std::vector<std::string>& ignored) {
  for (const IOffer* offer : IOffer::AllWaiting()) {
    SceneObject* const object = offer->WhatToTouch();
    const bool isWanted = object && std::ranges::count(ignored, object->name) == 0;
    // An offer whose touch is not taken does not end the search; the next one gets its turn.
    if (isWanted && PointerDispatcher::Touch(object)) return true;
  }
  return false;
}

bool UnitTestUtility::PutPopupAside(const std::vector<std::string>& buttons) {
  std::vector<const SceneObject*> places;
  for (const auto* panel : FindObjectsInScenes<Vorq::Cabinet::NamedCabinetPanel>()) {
    if (panel->panelName == "Popup" || panel->panelName == "ScreenSpace_Front") places.push_back(&panel->Owner());
  }
  // The lobby offers a walk through its rooms, which is no popup.
  for (const auto* lobby : FindObjectsInScenes<Vorq::Casino::CarouselControls>()) places.push_back(&lobby->Owner());
  std::vector<Foundation::AnalyticButton*> all;
  for (const SceneObject* place : places) {
    std::ranges::copy(place->AllBelow<Foundation::AnalyticButton>(), std::back_inserter(all));
  }
  bool isAnyThere = false;
  // The order of the names is the order of preference, whatever the order of the buttons in the
  // scenes.
  for (const std::string& name : buttons) {
    // With {"Button_X_Close", "Button_OpenLater"}, a close button that is running but not enabled
    // yet sets isAnyThere, and the call gives up here instead of pressing the second. The caller
    // can try again later. When no close button is running, the second may be pressed.
    if (isAnyThere && name == buttons.back()) return false;
    for (const auto* button : all) {
      const SceneObject& object = button->Owner();
      const bool isWanted = object.name == name || object.Parent()->name + "/" + object.name == name;
      if (!isWanted || !button->Running()) continue;
      if (button->EnabledState()) return PointerDispatcher::Touch(&button->Owner());
      isAnyThere = true;
    }
  }
  return false;
}

std::map<std::string, int> UnitTestUtility::ParseCheats(const INetworkData& networkData) {
  std::map<std::string, int> cheats;
  for (const INetworkData& each : ChildrenOf(networkData["data"]["machineInfo"]["CheatCodes"])) {
    // An entry without a code gets -1. When a name comes twice, emplace keeps the first.
    cheats.emplace(TextOf(each["CheatName"]), ValueOr(each["CheatCode"], -1));
  }
  return cheats;
}

UnitTestUtility::CheatList UnitTestUtility::CheatsToBonuses(const INetworkData& networkData) {
  CheatList cheats;
  for (const INetworkData& each : ChildrenOf(networkData["data"]["machineInfo"]["CheatCodes"])) {
    // Entries without a feature are left out. Unlike the map above, this list keeps the server's
    // order and any name that comes twice.
    if (each["Feature"]) cheats.emplace_back(TextOf(each["CheatName"]), TextOf(each["Feature"]));
  }
  return cheats;
}

}  // namespace Games::Shared::UnitTesting
