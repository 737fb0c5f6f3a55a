#pragma once

#include <string_view>

#include "base/commands/Session.h"
#include "base/commands/offers/Adverts.h"
#include "base/commands/offers/GoodieBag.h"
#include "base/commands/offers/Store.h"
#include "base/commands/play/Bingo.h"
#include "base/commands/play/Cards.h"
#include "base/commands/play/Carousel.h"
#include "base/commands/play/Machines.h"
#include "base/commands/play/Pets.h"
#include "base/commands/players/Account.h"
#include "base/commands/players/Gifts.h"
#include "base/commands/players/Referrals.h"
#include "base/commands/players/Settings.h"
#include "base/commands/rewards/DailyBonus.h"
#include "base/commands/rewards/PeriodicBonus.h"
#include "base/commands/rewards/Presents.h"

namespace ServerCommands {

// Requests that must not get lost: each is kept until the server has answered it, with a retry on every new line.
inline constexpr std::string_view OutboundCommandsToSave[] = {
    BingoBallRedeem, BingoBlackoutBallRedeem, GetSpinResult, PromoGoodieBagCollect, GetCheatSpinResult,
    CasinoPresentationComplete, PresentationComplete, ValidatePurchaseReceipt, AcknowledgeEvent, DailyBonusCollect,
    // Presents that the player has taken, behind popups that close with the answer
    CollectReward, HourlyBonusCollect, GameUnlockRewardCollect, CardCollectSetCollect, CardCollectAlbumCollect,
    CardCollectExpiredAlbumCollect, ReferralRedeem, ReferralCodeNone,
    // What has run out, and has a successor
    RefreshPromo, PetPerkExpired, PetPowerUpExpired,
    // What he brings from another app, while the line that has stood here meanwhile is dead. To ask friends twice costs
    // nothing, but for one whom the server doesn't know as invited he never gets his reward
    AppLinkURL, AskForHelp, SendInvite,
    // What he has told of himself, and how he wants things to be
    UpdateProfile, UpdateSettings, PetSaveSettings};

// Requests that are not idempotent: they spend, open, give or end something each time they come. No server promises to
// know them again, so they leave once. When the line breaks before the answer, the player is told, and sees how things
// stand.
inline constexpr std::string_view OutboundCommandsToSendOnce[] = {
    InGamePurchase, CardCollectOpenBoosterPack, CardCollectUseWildcard, PetAllocateSupplies, SendGifts, DeleteAccount,
    SelfExclude};

}  // namespace ServerCommands
