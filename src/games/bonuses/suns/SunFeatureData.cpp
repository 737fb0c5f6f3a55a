/*
 * Turns the sun part of a server reply into arrow parameters, hands them to the listeners, and
 * finds the picture for a multiplier. One forwarder is refilled spin after spin: its lists are
 * emptied and filled in place, so whoever has kept a copy sees them change. Pictures can be looked
 * up only once the holder has started.
 */
#include "SunFeatureData.h"

#include <numeric>

#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<QTAArrowFeatureForwarder> registeredQTAArrowFeatureForwarder;
static const Registered<QTASpriteHolder> registeredQTASpriteHolder;

// The first match from the left counts: with the suns M1, WW and F4 and WW as replacement, the
// result is 1.
int IQTAArrowFeatureParameters::ChosenSun() const {
  const auto chosen = std::ranges::find(SunSymbols, ReplacementSymbol);
  return chosen == SunSymbols.end() ? -1 : static_cast<int>(chosen - SunSymbols.begin());
}

// Starts from 1, so an empty list gives 1, while 2, 3 and 3 give 18.
int ProductOf(const std::vector<int>& multipliers) {
  return std::accumulate(multipliers.begin(), multipliers.end(), 1, std::multiplies());
}

void QTAArrowFeatureForwarder::ForwardData(const INetworkData& reply) {
  if (!ExtractData(reply)) return;
  const IQTAArrowFeatureParameters told = currentData;
  InvokeForwardArrowFeatureParameters(told);
}

bool QTAArrowFeatureForwarder::ExtractData(const INetworkData& reply) {
  const INetworkData spin = Find(reply, "SpinResult", DataType::Object);
  if (!spin) return false;
  // Emptied before the suns are looked for, so that after a spin without them kept copies hold no
  // arrows of an older one.
  currentData.Locations->clear();
  currentData.Multipliers->clear();
  const INetworkData suns = Find(spin, "SunFeature", DataType::Object);
  if (!suns) return false;
  std::fill_n(currentData.SunSymbols.begin(), std::min<size_t>(3, currentData.SunSymbols.size()), "XX");

  const INetworkData freeGames = Find(spin, "FreeGamesParameters", DataType::Object);
  const INetworkData used = Find(freeGames, "FreeGamesUsed");
  // Parameters that lack the used games leave the flag as it was; no parameters at all make it
  // false.
  if (used || !freeGames) currentData.FreeGames = used && used.GetIntData() != 0;

  const INetworkData locations = Find(suns, "Locations"), multipliers = Find(suns, "Multipliers", DataType::IntArray);
  if (locations && locations.ChildCount() == 0) return false;
  if (locations && multipliers) {
    const std::vector<int> times = multipliers.GetIntArrayData();
    // An arrow of which nobody says by how much it multiplies does not.
    for (const INetworkData& location : locations.ChildData()) {
      const std::vector<int> place = location.GetIntArrayData();
      const size_t index = currentData.Locations->size();
      // The first number is the reel and the last one the row.
      currentData.Locations->push_back({place.at(0), place.back()});
      currentData.Multipliers->push_back(index < times.size() ? times[index] : 1);
    }
  }
  const INetworkData becomes = Find(suns, "ReplacementSymbol", DataType::String);
  if (becomes) currentData.ReplacementSymbol = becomes.GetStringData();
  const INetworkData symbols = Find(suns, "Suns", DataType::StringArray);
  if (symbols) currentData.SunSymbols = symbols.GetStringArrayData();
  return true;
}

void QTASpriteHolder::Describe(Fields& fields) {
  fields(NAMED(spriteX2, spriteX3, spriteX4, spriteX6, spriteX8, spriteX9, spriteX12, spriteX16, spriteX18, spriteX24,
               spriteX27, spriteX36, spriteX54, spriteX81));
}

void QTASpriteHolder::OnStarted() {
  multiplierSprites = {{2, spriteX2},   {3, spriteX3},   {4, spriteX4},   {6, spriteX6},   {8, spriteX8},
                       {9, spriteX9},   {12, spriteX12}, {16, spriteX16}, {18, spriteX18}, {24, spriteX24},
                       {27, spriteX27}, {36, spriteX36}, {54, spriteX54}, {81, spriteX81}};
}

// 1 and 5 have no entry and give null, as does any number before OnStarted.
Ref<Sprite> QTASpriteHolder::GetSpriteForMultiplier(int multiplier) const {
  const auto found = multiplierSprites.find(multiplier);
  return found == multiplierSprites.end() ? nullptr : found->second;
}

}  // namespace Games::Shared
