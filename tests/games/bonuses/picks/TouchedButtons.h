/*
 * Gives tests of pick bonuses a container with any number of buttons and lets them be touched by
 * index. AddButtons has to run before Touch and IsOpen, which go through the container it leaves
 * behind.
 */
#pragma once

#include "FromJson.h"
#include "games/bonuses/picks/buttons/PickButton.h"
#include "games/core/flow/PlayedGame.h"

namespace Games::Shared {

// A game with a row of buttons to pick.
class TouchedButtons : public PlayedGame {
 protected:
  template <class Button>
  PickButtonContainer& AddButtons(int count, const std::function<void(Button&)>& prepare = {}) {
    SceneObject& buttons = stage.AddChild("Buttons", false);
    container = &buttons.Add<PickButtonContainer>();
    for (int i = 0; i < count; ++i) {
      SceneObject& object = buttons.AddChild("Button");
      object.Add<BoxCollider2D>();
      auto& button = object.template Add<Button>();
      button.pickIndex = i;
      // Runs while the row is still inactive, so a test can set up a button before it wakes up.
      if (prepare) prepare(button);
      container->pickButtons.push_back(&button);
    }
    buttons.SetActive(true);
    return *container;
  }
  // The cast to a reference throws if the item is not a PickButton, instead of silently touching
  // nothing.
  void Touch(int button) { dynamic_cast<PickButton&>(*container->Item(button)).OnColliderClick(); }
  bool IsOpen(int button) const { return container->Item(button)->Enabled(); }

  Ref<PickButtonContainer> container;
  Object writer;
};

}  // namespace Games::Shared
