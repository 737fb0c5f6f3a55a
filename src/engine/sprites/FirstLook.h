#pragma once

#include <functional>

namespace Engine {

// Draws a frame. A scene that opens shows a hundred pictures for the first time: their pixels are made by all
// processors together, and then the frame is drawn again, with them.
void DrawWithNewPictures(const std::function<void()>& draw);

}  // namespace Engine
