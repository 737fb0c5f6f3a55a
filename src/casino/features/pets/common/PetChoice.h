#pragma once

#include "casino/model/features/IPetModel.h"

namespace Vorq::Casino {

// The pet that a view is asked to show. Without a wish it stays with the one that is shown, unless the player's
// companion comes first. Nullptr when there is no such pet.
inline const PetData* ChoosePet(const std::vector<PetData>& pets, const std::string& wish, const std::string& shown) {
  const auto isMeant = [&](const PetData& pet) {
    return wish.empty() ? pet.Active || pet.Id == shown : pet.Id == wish;
  };
  const auto found = std::ranges::find_if(pets, isMeant);
  return found == pets.end() ? nullptr : &*found;
}

}  // namespace Vorq::Casino
