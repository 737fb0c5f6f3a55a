/*
 * Ties the commands of the casino's promotions to their event classes and reads each message into
 * its event. The objects in the unnamed namespace do the registering; the ParseData methods below
 * let the base class read first and then add the few fields their popup needs. Coins that are paid
 * out go into totalCoinsAwarded, while times, percentages and texts go into fields of the event
 * itself.
 */
#include "PromotionEvents.h"

#include "integration/games/IAvailableGames.h"

namespace Vorq::Casino {

using namespace ServerCommands;

namespace {

// Whether this app has the game of which it speaks.
bool IsOfKnownGame(const INetworkData& data) {
  // The first game stands for the whole list, and an empty list is let through, since it names no
  // game that the app could lack.
  const auto games = ChildrenOf(data["machines"]);
  return games.empty() || Integration::IAvailableGames::Instance()->IsSupported(TextOf(games[0]));
}

const ServerEvent<TriggerPromoBigWinnerBonusInfoPopupEvent> bigWinner(TriggerPromoBigWinnerBonusInfoPopup);
const ServerEvent<TriggerPromoBigWinnerBonusRewardPopupEvent> bigWinnerEnds(TriggerPromoBigWinnerBonusRewardPopup);
const ServerEvent<TriggerPromoVimbletonInfoPopupEvent> frequentBonus(TriggerPromoVimbletonInfoPopup);
const ServerEvent<TriggerPromoZubberLuneInfoPopupEvent> piggyBankSale(TriggerPromoZubberLuneInfoPopup);
const ServerEvent<TriggerPromoGameUnlockPopupEvent> openToAll(PopupOpenToAllPromo, IsOfKnownGame);
const ServerEvent<TriggerPromoGoodieBagActivatePopupEvent> goodieBagOpens(TriggerPromoGoodieBagActivatePopup);
const ServerEvent<TriggerPromoGoodieBagRewardPopupEvent> goodieBagEnds(TriggerPromoGoodieBagRewardPopup);
const ServerEvent<TriggerPromoSaleInfoPopupEvent> saleInfo(TriggerPromoSaleInfoPopup);
const ServerEvent<TriggerDoubleXpZandorSaleInfoPopupEvent> doubleXpSale(TriggerDoubleXpZandorSaleInfoPopup);
const ServerEvent<TriggerDoubleXpZandorActivatedPopupEvent> doubleXp(TriggerDoubleXpZandorActivatedPopup);
const ServerEvent<TriggerPromoSpinToWinProgressPopupEvent> spinToWin(TriggerPromoSpinToWinProgressPopup);
const ServerEvent<TriggerPromoSpinToWinRewardPopupEvent> spinToWinReward(TriggerPromoSpinToWinRewardPopup);
const ServerEvent<TriggerBOGOCongratsPopupEvent> bogoPurchase(TriggerPromoBOGOPurchasePopup);
const ServerEvent<TriggerBOGORewardPopupEvent> bogoReward(TriggerPromoBOGORewardPopup);
// The class and the command have the same name here, so the command is written with its namespace.
const ServerEvent<CardCollectPromoActivatedEvent> cards(ServerCommands::CardCollectPromoActivatedEvent);

}  // namespace

void TriggerPromoBigWinnerBonusInfoPopupEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  TakeValue(data["bigWinDuration"], PromotionDuration);
}

void PromoRewardEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  // Assigned in any case, so a message without "coinReward" sets the coins to 0 instead of leaving
  // an earlier value.
  totalCoinsAwarded = ValueOr(data["coinReward"], std::int64_t{0});
}

void TriggerPromoVimbletonInfoPopupEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  TakeValue(data["expiryTime"], ExpiryTime);
}

void TriggerPromoZubberLuneInfoPopupEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  TakeValue(data["expiryTime"], ExpiryTime);
  TakeValue(data["bonusPercent"], BonusPercent);
}

void TriggerPromoGameUnlockPopupEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  if (const INetworkData expiry = data["expiryTime"]) ExpiryTime = expiry.GetLongData();
  for (const INetworkData& game : ChildrenOf(data["machines"])) Machines.push_back(TextOf(game));
  TakeValue(data["newGame"], NewGame);
  // Set only when the server names a level, so that no level at all can be told from Bronze.
  if (const INetworkData level = data["vipLevel"]) VipUnlockLevel = FromServerText(TextOf(level), VipLevel::Bronze);
  const std::string sash = TextOf(data["sash"]);
  // The sash is compared as a whole. Without one, the game is not featured and the player still
  // counts as qualified, because only "EarlyAccessLocked" shuts him out.
  FeaturedGame = sash == "FeaturedGame";
  Qualified = sash != "EarlyAccessLocked";
  // Needs both the finished list of games and an asset to change, so it stands at the end. Two
  // games, or none, leave the bundle as it is.
  if (Machines.size() == 1 && assetData) assetData->BundleId += "_unlocked";
}

void TriggerPromoGoodieBagActivatePopupEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  TakeValue(data["goodieBagBonus"], CoinBonusPercent);
  TakeValue(data["goodieBagDuration"], Duration);
  // A count of 0 or 1, or none at all, is a first activation; from 2 on it is not.
  FirstActivation = ValueOr(data["numRewards"], 0) < 2;
}

void TriggerPromoSaleInfoPopupEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  // A missing "upToMax" gives 0, whereas the fields below are read with TakeValue.
  StartingDuration = ValueOr(data["upToMax"], 0);
  TakeValue(data["offerText"], OfferText);
  TakeValue(data["promoText"], SalePromoText);
  TakeValue(data["expiryTime"], SaleExpiryTime);
}

void TriggerDoubleXpZandorActivatedPopupEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  // Comes after the base class, so that this bundle replaces one the message may have brought.
  SetBundle("casino_onboarding_doublexpzandor");
  TakeValue(data["duration"], StartingDuration);
}

void TriggerPromoSpinToWinProgressPopupEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  TakeValue(data["winCount"], WinCount);
}

void TriggerPromoSpinToWinRewardPopupEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  TakeValue(data["behaviour"], Behaviour);
  TakeValue(data["repeatable"], Repeatable);
  TakeValue(data["winCount"], WinCount);
  // The reward goes into the common total and not into a field of its own, as the win count does.
  TakeValue(data["spinReward"], totalCoinsAwarded);
}

void TriggerBOGOCongratsPopupEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  // These coins are for tomorrow, so they are kept apart from totalCoinsAwarded, which the reward
  // event below fills from "coins".
  TakeValue(data["coinsTomorrow"], CoinReward);
}

void TriggerBOGORewardPopupEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  TakeValue(data["coins"], totalCoinsAwarded);
}

void CardCollectPromoActivatedEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  // The three fields are assigned even when the message lacks them: the time becomes 0, and the
  // type is converted from whatever text TextOf gives.
  ExpiryTime = ValueOr(data["expiryTime"], std::int64_t{0});
  PromoText = TextOf(data["promoText"]);
  PromoType = CardCollectPromoTypes::ConvertStringToEnum(TextOf(data["promoType"]));
}

}  // namespace Vorq::Casino
