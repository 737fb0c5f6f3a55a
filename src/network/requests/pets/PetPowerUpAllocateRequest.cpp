#include "PetPowerUpAllocateRequest.h"

#include "base/commands/play/Pets.h"

namespace Integration {

static ObjectData PowerUp(const PetPowerUpAllocateRequest::Allocations& allocations) {
  std::vector<INetworkData> amounts;
  for (const auto& [type, amount] : allocations) {
    amounts.push_back(IntData(Vorq::Casino::PetPowerUpTypes::ConvertPetPowerUpEnumToString(type), amount));
  }
  return ObjectData("powerUp", std::move(amounts));
}

PetPowerUpAllocateRequest::PetPowerUpAllocateRequest(std::string petId, const Allocations& allocations)
    : ServerRequest(ServerCommands::PetAllocateSupplies,
                    {StringData("petId", std::move(petId)), PowerUp(allocations)}) {}

}  // namespace Integration
