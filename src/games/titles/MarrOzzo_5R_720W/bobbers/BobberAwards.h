#pragma once

#include "engine/Engine.h"

namespace Games::Shared {}

// What bites at the floats.
namespace Games::MarrOzzo_5R_720W {

using namespace Shared;

enum class MRZ2PickValueType : std::uint8_t { Credit, Multiplier, WildSingle, KingStacks, FreeSpins, WildStack };

// One thing at one float. What it brings besides coins is for the next free game.
struct MRZ2PickValue {
  MRZ2PickValue(int bobberIndex, MRZ2PickValueType type) : Type(type), BobberIndex(bobberIndex) {}
  virtual ~MRZ2PickValue() = default;

  const MRZ2PickValueType Type;
  const int BobberIndex;
};

// How many times the wins pay, how many games are added, or which reel is wild: -1 when the server has not said.
struct MRZ2IntPickValue final : MRZ2PickValue {
  MRZ2IntPickValue(int bobberIndex, MRZ2PickValueType type, int value)
      : MRZ2PickValue(bobberIndex, type), PickValue(value) {}
  const int PickValue;
};

struct MRZ2LongPickValue final : MRZ2PickValue {
  MRZ2LongPickValue(int bobberIndex, std::int64_t value)
      : MRZ2PickValue(bobberIndex, MRZ2PickValueType::Credit), PickValue(value) {}
  const std::int64_t PickValue;  // in coins
};

struct MRZ2KingStackPickValue final : MRZ2PickValue {
  MRZ2KingStackPickValue(int bobberIndex, std::string symbol)
      : MRZ2PickValue(bobberIndex, MRZ2PickValueType::KingStacks), StackSymbol(std::move(symbol)) {}
  const std::string StackSymbol;
};

struct MRZ2SingleWildPickValue final : MRZ2PickValue {
  MRZ2SingleWildPickValue(int bobberIndex, int reel, int row)
      : MRZ2PickValue(bobberIndex, MRZ2PickValueType::WildSingle), WildLocation(reel, row) {}
  const std::pair<int, int> WildLocation;  // reel and row
};

// All that has bitten at one float.
struct MRZ2TotalBobberValue {
  using Values = std::vector<Counted<MRZ2PickValue>>;

  MRZ2TotalBobberValue(int bobberIndex, Values values);
  bool HasWilds() const { return !IndividualWildPositions.empty() || !WildStackPositions.empty(); }

  int BobberIndex;
  std::int64_t TotalCredits = 0;
  std::string KingStack;  // the last one
  int Multiplier = 1;
  int ExtraSpins = 0;
  std::vector<std::pair<int, int>> IndividualWildPositions;
  std::vector<int> WildStackPositions;  // reels
  Values IndividualValues;
};

// Coins, or nothing for all else.
std::int64_t CreditsOf(const Counted<MRZ2PickValue>& value);

}  // namespace Games::MarrOzzo_5R_720W
