/*
 * Holds the server messages as rows of plain text, which TestManager turns into JSON when one is
 * asked for. It crosses the types of a row with its variants, makes a label of each pair, and puts
 * type, command and data into one text before it replaces the tokens. So a new message needs a new
 * row and no new code, as long as it gets by with the tokens that FillIn knows. Rows with the same
 * name form one group, in which the order of the rows decides what the bare name gives.
 */
#pragma once

// The made-up messages. %1% and %2% stand for what is chosen, of "types" and "variants"; %1 lower% and %2 lower% for
// the same in small letters. "Name=word" puts the word there. "%in 60%" is the time in 60 seconds, and the types
// "%games%" are all other games of the lobby.
namespace Vorq::Casino::Manager {

// One row stands for as many messages as it has types times variants: TestBigWin has 4 types and 3
// variants, which makes 12 labels. All fields are pointers to literals, so the table needs no
// set-up at run time and owns nothing.
struct TestMessage {
  // The first part of the label. Several rows may share it when their commands or data differ too
  // much for tokens, as the three rows of TestBOGOPromo do. TestManager::ComesWithWin compares two
  // of these names literally, TestProgressiveJackpotHit and TestVIPLevelUp; if one were renamed
  // here alone, its message would no longer wait for a win.
  const char* name;
  // Separated by spaces, so neither a name nor a word can contain one. The name goes into the
  // label and the word into the text: "Default2XSale=2X_Default" is listed as
  // TestSalesPopup.Default2XSale and asks for "casino_sale_2x_default/Popup_Sale_2X_Default". A
  // name that ends in "Xmas" also changes what %panel% becomes. Empty when there is nothing to
  // choose, and then the label has no part for it.
  const char* types;
  // The second choice, written by the same rules and combined with every type of the row. It
  // varies fastest, so the labels run BigWin.Billion, BigWin.Million, BigWin.Thousand and only
  // then ColossalWin.Billion.
  const char* variants;
  // The "type" of the outer message, such as EVENT, UPDATE or NOTIFICATION. It has nothing to do
  // with the choices in types, nor with a "type" that stands inside data.
  const char* type;
  // Tokens are replaced here too, because FillIn works on the whole message and not just on its
  // data. TestPurchaseAnimation relies on this: its command is "%1%", so the type PurchaseCoins is
  // sent as the command PurchaseCoins.
  const char* command;
  // Pasted in as it stands after "data":, so it must be a complete JSON value by itself, and "{}"
  // where there is nothing to say. Words are not escaped on their way in. A token for a string
  // needs quotes around it, as in "behaviour":"%2%", and one for a number must have none, as in
  // "amountWon":%2%. The line breaks of the raw literals end up in the text, which JSON allows
  // between members but not inside a quoted string.
  const char* data;
};

// The order counts, since Message takes the first label that fits: "TestMarketing" alone gives
// SpinToWin_ComingSoon, and the row with empty data is reached only through its own types. Two
// rows with the same name, type and variant would both appear in Labels, but the second could not
// be reached. In TestOpenToPublic the named game stands before %games%, so it can be chosen even
// when no casino model is there to list the lobby, and it is not listed twice when there is one.
static constexpr TestMessage testMessages[] = {
    {"TestBigWin", "BigWin ColossalWin GreatWin MassiveWin", "Billion=1234567890 Million=1000000 Thousand=1000",
     "EVENT", "BigWinEvent",
     R"({"type":"%1%Event","bonusGameWon":false,"amountWon":%2%,"shareUrl":"https://www.quenbury.example/share"})"},
    {"TestBOGOPromo", "Congrats", "", "EVENT", "TriggerPromoBOGOPurchasePopup",
     R"({"assetId":"casino_promo_bogo/Popup_Promo_Bogo_Congrats","coinsTomorrow":1234567890})"},
    {"TestBOGOPromo", "Info", "", "EVENT", "TriggerPromoBOGOInfoPopup",
     R"({"assetId":"casino_promo_bogo/Popup_Promo_Bogo_Info"})"},
    {"TestBOGOPromo", "Reward", "", "EVENT", "TriggerPromoBOGORewardPopup",
     R"({"assetId":"casino_promo_bogo/Popup_Promo_Bogo_Reward","coins":1234567890})"},
    {"TestCarousel",
     "Default=casino_carousel/Carousel Halloween=casino_theme_halloween/Carousel_Halloween "
     "Xmas=casino_theme_xmas/Carousel_Xmas",
     "", "EVENT", "account/login/guest",
     R"({"carouselData":{"assetId":"%1%","slots":[%tiles%],"promos":[{"type":"PromoNoAction","id":"BeSocialFreeCoins",
         "assetId":"casino_carousel/Carousel_Default_BeSocialFreeCoins","data":{}}]}})"},
    {"TestEmailVerified", "Verified AlreadyVerified AccountNotFound MalformedData VerifiedOtherAccount", "", "EVENT",
     "EmailVerified", R"({"type":"%1%","coinReward":123456789})"},
    {"TestFacebookLike", "", "", "EVENT", "TriggerOnboardingPopup", R"({"type":"FacebookLike"})"},
    {"TestOnboarding",
     "AddFacebookEmail AddFriendsPermission AddEmail AddFacebook PushNotificationsIncentive CasinoHost VIPBenefits "
     "BrimVoltTournaments PiggyBankBreak",
     "", "EVENT", "TriggerOnboardingPopup", R"({"type":"%1%"})"},
    {"TestGiftReceived", "", "", "NOTIFICATION", "GiftReceived",
     R"({"id":"5b8714ab59000026005ad119","type":"Gift","canGift":true,"fromId":"5b8714ab59000026005ad120",
         "fromFbId":10150000000001234,"fromName":"Wilma","fromAvatarUrl":"https://www.quenbury.example/wilma.png",
         "coins":2200,"level":1,"vipLevel":"Bronze"})"},
    {"TestTazzleBingoUnlocked", "", "", "EVENT", "TriggerTazzleBingoUnlocked",
     R"({"assetId":"casino_bingo/Popup_Onboarding_TazzleBingo"})"},
    {"TestLinkedProgressiveJackpotUpdate", "", "", "UPDATE", "LinkedProgressiveJackpotUpdate",
     R"({"currentState":[{"5R0L_DZB7_L4":{"machineIds":["5R20L_DZB7_L4"],"levels":{"3":{"baseAmount":100},
         "4":{"baseAmount":10000}},"sharedPool":true,"shareSpinAmount":1500,"sharedGrowthPerHour":100,"maxLevel":"4"}}],
         "updateFrequency":600000,"accountId":"5b8714ab59000026005ad121"})"},
    {"TestMarketing", "SpinToWin_ComingSoon", "", "EVENT", "TriggerMarketingPopup",
     R"({"assetId":"casino_marketing_spintowin_comingsoon/Popup_Marketing_SpinToWin_ComingSoon"})"},
    {"TestMarketing", "GameTeaser_Paddrow_3R Sale_2X_Halloween_Teaser", "", "EVENT", "TriggerMarketingPopup", "{}"},
    {"TestOpenToPublic", "AllGames", "", "EVENT", "PopupOpenToAllPromo",
     R"({"assetId":"casino_promo_opentoall_allgames/Popup_Promo_OpenToAll_AllGames"})"},
    {"TestOpenToPublic", "IvrKss_5R %games%", "", "EVENT", "PopupOpenToAllPromo",
     R"({"assetId":"casino_promo_opentoall_%1 lower%/Popup_Promo_OpenToAll_%1%","machines":["%1%"]})"},
    {"TestProgressiveJackpotHit", "", "", "EVENT", "ProgressiveJackpotHit",
     R"({"name":"MegaJackpot","type":"Standalone","player":{"coins":124825539,"level":3,"xp":40307,
         "levelProgress":0.4470806,"avatarUrl":"https://www.quenbury.example/player.png","name":"UNNAMED PLAYER",
         "alreadyMerged":false,"vipLevel":"Bronze","vipXP":20},"coins":2941,"machineId":"WrenfoldVIP",
         "winnerAvatarUrl":"https://www.quenbury.example/player.png","winnerName":"UNNAMED PLAYER",
         "winnerId":"5b8714ab59000026005ad122"})"},
    {"TestPromoVimbletonPopup", "", "", "EVENT", "TriggerPromoVimbletonInfoPopup",
     R"({"assetId":"casino_promo_vimbleton/Popup_Promo_Vimbleton_Info","expiryTime":%in 60%})"},
    {"TestPromoGoodieBagProgressUpdate", "", "", "UPDATE", "PromoGoodieBagProgressUpdate",
     R"({"expiryTime":%in 60%,"topHudModule":"casino_promo_goodiebag_xmas/Module_GoodieBag_Xmas",
         "widgetPanel":"casino_promo_goodiebag_xmas/GoodieBag_Xmas_Panel"})"},
    {"TestPromoLinkClaimed", "", "", "EVENT", "PromoLinkClaimed", R"({"assetId":"WelcomeOfferGeneric","coins":2941})"},
    {"TestPromoLinkError", "", "", "EVENT", "PromoLinkError", "{}"},
    {"TestPromoZubberLunePopup", "", "", "EVENT", "TriggerPromoZubberLuneInfoPopup",
     R"({"assetId":"casino_promo_zubberlunesale/Popup_Promo_ZubberLuneSale_Info","expiryTime":%in 60%,
         "bonusPercent":256})"},
    {"TestPromoSpinToWinPopup", "Progress", "Wombletrial Multi Mystery", "EVENT", "TriggerPromoSpinToWinProgressPopup",
     R"({"assetId":"casino_promo_spintowin/Popup_Promo_SpinToWin_%2%_Progress",
         "panelAssetId":"casino_promo_spintowin/%panel%","endedAssetId":"casino_promo_spintowin/Popup_Promo_SpinToWin_%2%_Ended",
         "spinCount":5,"spinTarget":256,"winCount":3,"behaviour":"%2%","progressBar":0.996,"expiryTime":%in 600%})"},
    {"TestPromoSpinToWinPopup", "Progress_Xmas", "Wombletrial Multi Mystery", "EVENT",
     "TriggerPromoSpinToWinProgressPopup",
     R"({"assetId":"casino_promo_spintowin_xmas/Popup_Promo_SpinToWin_Xmas_Progress",
         "panelAssetId":"casino_promo_spintowin_xmas/%panel%","endedAssetId":"casino_promo_spintowin_xmas/Popup_Promo_SpinToWin_Xmas_Ended",
         "spinCount":5,"spinTarget":256,"winCount":3,"behaviour":"%2%","progressBar":0.996,"expiryTime":%in 600%})"},
    {"TestPromoSpinToWinPopup", "Reward", "Wombletrial Multi Mystery", "EVENT", "TriggerPromoSpinToWinRewardPopup",
     R"({"assetId":"casino_promo_spintowin/Popup_Promo_SpinToWin_%2%_Reward","spinCount":5,"spinTarget":256,"winCount":3,
         "behaviour":"%2%","spinReward":123456})"},
    {"TestPromoSpinToWinPopup", "Reward_Xmas", "Wombletrial Multi Mystery", "EVENT", "TriggerPromoSpinToWinRewardPopup",
     R"({"assetId":"casino_promo_spintowin_xmas/Popup_Promo_SpinToWin_Xmas_Reward","spinCount":5,"spinTarget":256,
         "winCount":3,"behaviour":"%2%","spinReward":123456})"},
    {"TestPromoSpinToWinProgressUpdate", "Wombletrial Multi Mystery", "", "UPDATE", "PromoSpinToWinProgressUpdate",
     R"({"spinTarget":500,"spinCount":494,"winCount":0,"progressBar":0.996,"behaviour":"%1%",
         "accountId":"5b8714ab59000026005ad12"})"},
    {"TestPromoSpinToWinReward", "SpinToWin SpinToWin_Xmas", "Wombletrial Multi Mystery", "EVENT",
     "TriggerPromoSpinToWinRewardPopup",
     R"({"spinStake":120,"spinReward":1290630,"winCount":4,"assetId":"casino_promo_%1 lower%/Popup_Promo_%1%_%2%_Reward",
         "shareUrl":"https://www.quenbury.example/share","accountId":"5b8714ab59000026005ad123"})"},
    {"TestPromoStickerCard", "Default_1 Default_2 Default_3 Default_4 Default_5", "", "EVENT",
     "TriggerStickerCardPopup",
     R"({"assetId":"casino_sticker_card/Popup_StickerCard_%1%","coins":100000,"coinsAmount":3000000,"count":1,
         "expiryTime":%server in 600000%,"firstRound":true})"},
    {"TestStickerCardUpdate", "", "", "UPDATE", "StickerCardUpdate",
     R"({"assetId":"casino_sticker_card/Module_StickerCard_Default","coinsAmount":3000000,"expiryTime":1533171200311,
         "count":2})"},
    {"TestPurchaseAnimation", "PurchaseCoins PurchaseHourlyBonus PurchasePiggyBank", "", "EVENT", "%1%",
     R"({"delivered":{"coins":200000,"total":1234567890}})"},
    {"TestRewardsPopup", "AccountMergeReward", "", "EVENT", "AccountMergeReward",
     R"({"assetId":"casino_elements_3/Popup_Reward_FacebookAccountMerged","coins":1234567890})"},
    {"TestRewardsPopup", "EmailVerified", "", "EVENT", "EmailVerified",
     R"({"assetId":"casino_elements_3/Popup_Reward_FacebookAccountMerged","coinReward":1234567890,"type":"Verified"})"},
    {"TestSalesPopup",
     "Default2XSale=2X_Default Default3XSale=3X_Default Default4XSale=4X_Default Default5XSale=5X_Default "
     "DefaultUpTo4XSale=UpTo4X_Default Halloween2XSale=2X_Halloween Thanksgiving4XSale=4X_Thanksgiving "
     "BlackFridayUpTo4XSale=UpTo4X_BlackFriday",
     "", "EVENT", "TriggerSalePopup", R"({"assetId":"casino_sale_%1 lower%/Popup_Sale_%1%"})"},
    {"TestTournamentComplete", "TournamentLose TournamentPlaced TournamentWin", "", "EVENT", "TournamentComplete",
     R"({"playerResult":{"avatarUrl":"https://www.quenbury.example/player.png","rank":3,"reward":1234567890,
         "result":"%1%"}})"},
    {"TestVIPLevelUp", "", "", "EVENT", "VIPLevelUp",
     R"({"startLevel":"Silver","endLevel":"Gold","startXP":0,"endXP":0})"},
    {"TestWelcomeOffers", "Coins VipPoints VipUpgrade", "", "EVENT", "WelcomeBonusPromo",
     R"({"assetId":"casino_promo_welcomeoffer/Popup_WelcomeOffer_%1%","coins":1234567890,"vipLevel":"Gold",
         "vipXP":1234567890})"},
};

}  // namespace Vorq::Casino::Manager
