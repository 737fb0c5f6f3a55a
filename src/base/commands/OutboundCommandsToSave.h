#pragma once

#include <string_view>

#include "base/commands/Session.h"
#include "base/commands/offers/GoodieBag.h"
#include "base/commands/offers/Store.h"
#include "base/commands/play/Bingo.h"
#include "base/commands/play/Machines.h"
#include "base/commands/rewards/DailyBonus.h"

namespace ServerCommands {

// Requests that must not get lost: each is kept until the server has answered it.
inline constexpr std::string_view OutboundCommandsToSave[] = {
    BingoBallRedeem,    BingoBlackoutBallRedeem,    GetSpinResult,        PromoGoodieBagCollect,
    GetCheatSpinResult, CasinoPresentationComplete, PresentationComplete, ValidatePurchaseReceipt,
    AcknowledgeEvent,   DailyBonusCollect};

}  // namespace ServerCommands
