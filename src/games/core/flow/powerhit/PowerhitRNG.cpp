#include "PowerhitRNG.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<PowerhitRNG> registeredPowerhitRNG;

static constexpr char seedName[] = "PowerhitRNGSeed";

void PowerhitRNG::SetSeed(const INetworkData& data) {
  const INetworkData saved = Is(data, DataType::Int) ? data : Find(data, seedName, DataType::Int);
  seed = saved ? saved.GetIntData() : Random::Shared().Range(0, std::numeric_limits<int>::max());
}

INetworkData PowerhitRNG::PowerhitData() const { return Integration::IntData(seedName, seed); }

std::vector<int> PowerhitRNG::GetRandomValues(int valueCount, int min, int max, int offset) const {
  SavedOrder generator = Generator(offset);
  std::vector<int> values(std::max(valueCount, 0));
  for (int& value : values) value = generator.Next(min, max);
  return values;
}

void PowerhitRNG::OnPowerHitGameLoaded(const std::string&, const INetworkData& powerhitData, const INetworkData&) {
  if (powerhitData) SetSeed(Find(powerhitData, "GameData"));
}

}  // namespace Games::Shared
