#pragma once

#include <string_view>

#include "foundation/buttons/AnalyticButton.h"

namespace Vorq::Casino {

// For a button that asks something of the server: it rests until the answer to that command has come. So the player
// sees that his tap has counted, and a second one asks for nothing more. False when it rests already.
bool RestUntilAnswered(Foundation::AnalyticButton& button, std::string_view command);

}  // namespace Vorq::Casino
