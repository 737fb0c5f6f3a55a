/*
 * Registers the reel scene controller, whose behaviour comes from WithReelSections.
 */
#include "UVXReelSceneController.h"

namespace Games::UmbrvXlo {

static const Registered<UVXReelSceneController> registeredUVXReelSceneController;

}  // namespace Games::UmbrvXlo
