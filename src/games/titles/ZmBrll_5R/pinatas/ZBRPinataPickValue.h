#pragma once

#include "games/bonuses/picks/rounds/SinglePickController.h"

namespace Games::ZmBrll_5R {

using namespace Games::Shared;

enum class ZBRPinataPickType { Credit, CoinBonus, MasPinatas };

// What is in a piñata: coins, a game with coins to pick, or more piñatas.
struct ZBRPinataPickValue : BasicPickValue {
  ZBRPinataPickValue(std::int64_t value, ZBRPinataPickType pickType, bool pinataFell)
      : BasicPickValue(value, false), PinataFell(pinataFell), PinataPickType(pickType) {}

  const bool PinataFell;  // nobody has hit it
  const ZBRPinataPickType PinataPickType;
  int PickValueRank = 0;  // among all of its round; the most valuable has the highest
};

// What is under a coin.
struct ZBRCoinPickValue : BasicPickValue {
  ZBRCoinPickValue(std::int64_t value, bool goldCoin) : BasicPickValue(value, false), isGoldCoin(goldCoin) {}

  const bool isGoldCoin;
};

}  // namespace Games::ZmBrll_5R
