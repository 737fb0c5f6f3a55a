#pragma once

#include "integration/cabinet/ButtonMedia.h"

// The pictures with which a game dresses a button of the dash.
namespace Games::Shared::MediaContainerUtility {

using Integration::CabinetInterface::CreateButtonMediaContainers;

}  // namespace Games::Shared::MediaContainerUtility
