#pragma once

#include "casino/model/features/IPetModel.h"

namespace Vorq::Casino {

// What a pet may have to say to its player.
enum class PetPrompt { LoveTooltip, FoodTooltip, AskForLove, AskForFood, UsePowerUp, WakePet, Purchase };

// What it has to say just now and has not said yet, the most urgent first.
std::vector<PetPrompt> DuePetPrompts(const IPetModel& pets);

bool OwnsAny(const std::vector<PetItemData>& items);

}  // namespace Vorq::Casino
