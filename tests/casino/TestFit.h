#pragma once

#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/input/PointerDispatcher.h"
#include "engine/ui/ClipRect.h"
#include "foundation/buttons/AnalyticButton.h"

// A list shows part of what it has.
inline bool IsCutOff(const SceneObject& object) {
  const ClipRect* const window = object.GetAbove<ClipRect>();
  const Rect place = object.Rect()->WorldRect();
  return window && !(window->Owner().Rect()->WorldRect().Contains(place.min) &&
                     window->Owner().Rect()->WorldRect().Contains(place.max));
}

// Every text stays within its place, and all of the view is on the screen.
inline void ExpectToBeLegible(const SceneObject& view) {
  const Rect screen{{-1, -1}, Screen::Size() + glm::vec2(1)};
  for (const Label* const label : view.AllBelow<Label>()) {
    const glm::vec2 text = label->TextBounds().Size(), place = label->Area().Size() + glm::vec2(1);
    EXPECT_TRUE(text.x <= place.x && text.y <= place.y)
        << view.name << " has no room for \"" << label->text << "\": " << text.x << " x " << text.y << " in " << place.x
        << " x " << place.y;
  }
  for (const Graphic* const graphic : view.AllBelow<Graphic>()) {
    if (graphic->color.a == 0 || IsCutOff(graphic->Owner())) continue;  // the clear ones only take touches
    const Rect place = graphic->Owner().Rect()->WorldRect();
    const bool isSeen = screen.Contains(glm::vec2(Camera::Main()->WorldToScreen({place.min, 0}))) &&
                        screen.Contains(glm::vec2(Camera::Main()->WorldToScreen({place.max, 0})));
    EXPECT_TRUE(isSeen) << view.name << ": " << graphic->Owner().name << " reaches beyond the screen";
  }
}

// A view that a player can use: it is legible, and nothing lies on its buttons.
inline void ExpectToFit(const SceneObject& view) {
  ExpectToBeLegible(view);
  const auto isWithin = [](const SceneObject* object, const SceneObject& above) {
    while (object && object != &above) object = object->Parent();
    return object != nullptr;
  };
  for (const Foundation::AnalyticButton* const button : view.AllBelow<Foundation::AnalyticButton>()) {
    const Rect place = button->Owner().Rect()->WorldRect();
    if (IsCutOff(button->Owner()) || place.Size().x < 1) continue;  // some come later
    for (const float part : {0.25f, 0.5f, 0.75f}) {
      const glm::vec2 point(glm::mix(place.min.x, place.max.x, part), place.Center().y);
      const auto touched = PointerDispatcher::ObjectsAt(glm::vec2(Camera::Main()->WorldToScreen({point, 0})));
      const auto first = std::ranges::find_if(touched, [&](const auto& each) { return isWithin(each.Get(), view); });
      EXPECT_TRUE(first != touched.end() && isWithin(first->Get(), button->Owner()))
          << view.name << ": something lies on " << button->Owner().name;
    }
  }
}
