#pragma once

#include <gtest/gtest.h>

#include "engine/Engine.h"

// A view that a player can read: every text stays within its place, and all of it is on the screen.
inline void ExpectToFit(const SceneObject& view) {
  const Rect screen{{-1, -1}, Screen::Size() + glm::vec2(1)};
  for (const Label* const label : view.AllBelow<Label>()) {
    const glm::vec2 text = label->TextBounds().Size(), place = label->Area().Size() + glm::vec2(1);
    EXPECT_TRUE(text.x <= place.x && text.y <= place.y)
        << view.name << " has no room for \"" << label->text << "\": " << text.x << " x " << text.y;
  }
  for (const Graphic* const graphic : view.AllBelow<Graphic>()) {
    if (graphic->color.a == 0) continue;  // it only takes touches
    const Rect place = graphic->Owner().Rect()->WorldRect();
    const bool isSeen = screen.Contains(glm::vec2(Camera::Main()->WorldToScreen({place.min, 0}))) &&
                        screen.Contains(glm::vec2(Camera::Main()->WorldToScreen({place.max, 0})));
    EXPECT_TRUE(isSeen) << view.name << ": " << graphic->Owner().name << " reaches beyond the screen";
  }
}
