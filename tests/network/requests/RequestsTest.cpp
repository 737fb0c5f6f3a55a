/*
 * Pins down what the requests send to the game server. The first test builds requests with sample
 * values and compares the command and the JSON of its parameters as one line of text. The second
 * compares the names and order of the keys in logins and the asset map request, since their values
 * depend on the device, and then looks at a few values of the guest login. Both work from tables
 * of a request and its expected text, so a new request mostly needs one more row.
 */
#include <gtest/gtest.h>

#include "FromJson.h"
#include "base/NetworkUtils.h"
#include "network/requests/AcknowledgeEventRequest.h"
#include "network/requests/AssetMapRequest.h"
#include "network/requests/AuthenticateUserRequest.h"
#include "network/requests/PingRequest.h"
#include "network/requests/account/AddEmailRequest.h"
#include "network/requests/account/AddSmsRequest.h"
#include "network/requests/account/CheckEmailRequest.h"
#include "network/requests/account/CommunityOutreachSubmitPollRequest.h"
#include "network/requests/account/DeleteAccountRequest.h"
#include "network/requests/account/ForgotPasswordRequest.h"
#include "network/requests/account/IDFAOptInRequest.h"
#include "network/requests/account/PrivacyTermsAcceptedRequest.h"
#include "network/requests/account/RateAppRequest.h"
#include "network/requests/account/ReferralCodeNoneRequest.h"
#include "network/requests/account/ReferralCodeRequest.h"
#include "network/requests/account/ReferralRedeemRequest.h"
#include "network/requests/account/ResendVerificationEmailRequest.h"
#include "network/requests/account/SelfExcludeRequest.h"
#include "network/requests/account/SetCasinoStoreSectionDefaultPageRequest.h"
#include "network/requests/account/SmsPromotionsRequest.h"
#include "network/requests/account/SubmitAppLinkURL.h"
#include "network/requests/account/SubmitNotificationsAccessToken.h"
#include "network/requests/account/SubmitNotificationsState.h"
#include "network/requests/account/UpdatePasswordRequest.h"
#include "network/requests/account/UpdateProfileRequest.h"
#include "network/requests/account/UpdateSettingsRequest.h"
#include "network/requests/account/ValidateSmsRequest.h"
#include "network/requests/account/VerifySmsRequest.h"
#include "network/requests/bingo/BingoBallRedeemRequest.h"
#include "network/requests/cards/CardCollectRequests.h"
#include "network/requests/game/CasinoPowerHitRequest.h"
#include "network/requests/game/CasinoPresentationCompleteRequest.h"
#include "network/requests/game/ChangeRoomRequest.h"
#include "network/requests/game/ChangeTournamentRequest.h"
#include "network/requests/game/DebugCommandRequest.h"
#include "network/requests/game/ExitTournamentRequest.h"
#include "network/requests/game/ReturnToLobby.h"
#include "network/requests/game/SpinRequest.h"
#include "network/requests/gifts/AskForHelpRequest.h"
#include "network/requests/gifts/CollectGiftRequest.h"
#include "network/requests/gifts/SendGiftsRequest.h"
#include "network/requests/gifts/SendHelpRequest.h"
#include "network/requests/gifts/SendInvitesRequest.h"
#include "network/requests/login/AppleLoginRequest.h"
#include "network/requests/login/AutoLoginRequest.h"
#include "network/requests/login/EmailLoginRequest.h"
#include "network/requests/login/FacebookLoginRequest.h"
#include "network/requests/login/GuestLoginRequest.h"
#include "network/requests/login/LoginParameters.h"
#include "network/requests/login/LogoutRequests.h"
#include "network/requests/pets/PetActionPerformTrickRequest.h"
#include "network/requests/pets/PetActionUseCosmeticRequest.h"
#include "network/requests/pets/PetActionUsePerkRequest.h"
#include "network/requests/pets/PetActionUseToyRequest.h"
#include "network/requests/pets/PetPerkExpiredRequest.h"
#include "network/requests/pets/PetPowerUpAllocateRequest.h"
#include "network/requests/pets/PetRequest.h"
#include "network/requests/pets/PetSaveSettingsRequest.h"
#include "network/requests/purchases/CancelPendingPurchaseRequest.h"
#include "network/requests/purchases/InGamePurchaseRequest.h"
#include "network/requests/purchases/NotifyPendingPurchaseRequest.h"
#include "network/requests/purchases/ValidatePurchaseReceiptRequest.h"
#include "network/requests/rewards/CollectRewardRequest.h"
#include "network/requests/rewards/DailyBonusCollectRequest.h"
#include "network/requests/rewards/DailyChallengeCollectRequest.h"
#include "network/requests/rewards/DailyChallengesCollectRequest.h"
#include "network/requests/rewards/GameUnlockRewardCollectRequest.h"
#include "network/requests/rewards/HourlyBonusCollectRequest.h"
#include "network/requests/rewards/PromoGoodieBagCollectRequest.h"
#include "network/requests/rewards/RefreshPromoRequest.h"
#include "platform/device/Device.h"

using namespace Integration;
using namespace Vorq::Casino;

// The command, and what is sent with it.
static std::string Sent(const INetworkData& request) {
  // Parameters that are missing and parameters that are empty are told apart: SelfExcludeRequest()
  // without a duration gives the command alone, while the expired album request gives its command
  // followed by "{}".
  const INetworkData params = request["params"];
  return request["command"].GetStringData() + (params ? " " + NetworkUtils::TransformRequestData(params) : "");
}

TEST(RequestsTest, SayWhatTheServerExpects) {
  // The values differ from each other where they could be mixed up, as with the bet index 1 and
  // the server's bet index 2. The wager of 5,000,000,000 is more than 32 bits can hold, so it
  // would come out wrong if it passed through a smaller number on the way.
  const CabinetInterface::DashConfiguration bet{.AutoPlayEnabled = true,
                                                .BaseBet = 5,
                                                .BetIndex = 1,
                                                .IsMaxBet = false,
                                                .NumLines = 50,
                                                .ServerBetIndex = 2,
                                                .WagerPerLine = 5'000'000'000};
  // The bet travels under other names than it has in the game: WagerPerLine becomes
  // CreditsPerLine, NumLines becomes LinesPlayed, and both indexes become stop indexes.
  // AutoPlayEnabled is not among them; a spin sends it outside this block as autoSpin, and a cheat
  // spin leaves it out.
  const std::string betText =
      R"("BetInformation":{"BaseBet":5,"CreditsPerLine":5000000000,"LinesPlayed":50,"Denomination":1,"MaxBet":false,)"
      R"("BetStopIndex":1,"ServerBetStopIndex":2})";
  // The null is here to be dropped: the acknowledgement sends back id, n and a, but not "none".
  // The nested list comes back unchanged.
  const auto event = FromJson(R"({"passThrough":{"id":"x","n":7,"none":null,"a":{"b":[1]}}})");
  // The order here is not the order in which it is sent. The birthday is given as day, month, year
  // and goes out as year, month, day. Its parts and the zip code are text, so "0610" keeps its
  // zero in front.
  const Profile profile{{"1 Bay Rd", "", "NZ", "", "0610"}, {"4", "12", "1990"}, "Ann", "Lee"};
  PetTutorialStateData tutorial;
  // One hint is set and the others are left at their defaults, which the count of the hints
  // further down relies on.
  tutorial.LastDailySessionSwitchPetTooltipShown = 3;

  // Enum values go out under the server's names, which can differ from those in the code:
  // StickerCardComplete is "StickerCard", Promotion is "Promo", PetToys is "PetToy" and
  // ExtraVIPExperience is "ExtraVIPXP". Renaming an enum value must not change these texts. Some
  // settings are turned round as well: MutePetAudio set to true is sent as playSounds false. An
  // absent id is written as null, as in the whistle without a pet, but its powerUpType is an empty
  // text. Extra parameters of a spin follow after the bet.
  const std::pair<INetworkData, std::string> cases[] = {
      {SpinRequest("vip", "Game", bet, {}, true),
       R"(machine/spin {"roomId":"vip","machineId":"Game","autoSpin":true,"useFreeMinBet":true,)" + betText + "}"},
      {SpinRequest("vip", "Game", bet, {IntData("pick", 2), StringData("x", "y")}, false),
       R"(machine/spin {"roomId":"vip","machineId":"Game","autoSpin":true,"useFreeMinBet":false,)" + betText +
           R"(,"pick":2,"x":"y"})"},
      {CheatSpinRequest("vip", "Game", bet, {}, 12, true),
       R"(machine/spin/cheat {"roomId":"vip","machineId":"Game","cheatCode":12,"triggerMysteryJackpot":true,)" +
           betText + "}"},
      {AcknowledgeEventRequest(event["passThrough"]),
       R"(event/acknowledge {"passThrough":{"id":"x","n":7,"a":{"b":[1]}}})"},
      {AcknowledgeEventRequest("id"), R"(event/acknowledge {"passThrough":"id"})"},
      {PresentationCompleteCarouselTutorialRequest(),
       R"(casino/presentationComplete {"featureId":"Tutorial","presentationId":"rooms"})"},
      {CasinoPowerHitAccountFlagsRequest({.CoinStoreLevelTooltipShown = true}),
       R"(casino/powerHitData/set {"featureId":"ClientFlags","PowerHitData":{"coinStoreLevelTooltipShown":true}})"},

      {UpdateProfileRequest(profile),
       R"(account/profile/update {"firstName":"Ann","lastName":"Lee","birthday":{"year":"1990","month":"12","day":"4"},)"
       R"("address":{"addressLine1":"1 Bay Rd","addressLine2":"","state":"","country":"NZ","zipCode":"0610"}})"},
      {UpdateSettingsRequest("hideContributingBingoTooltip", true),
       R"(account/settings/update {"hideContributingBingoTooltip":true})"},
      {SelfExcludeRequest(), "account/selfExclusion"},
      {SelfExcludeRequest(86'400'000'000), R"(account/selfExclusion {"duration":86400000000})"},
      {IDFAOptInRequest(IDFAActionType::OptOut), R"(account/marketing/idfaOptIn {"idfaLastState":"OptOut"})"},
      {SetCasinoStoreSectionDefaultPageRequest(CasinoStoreSection::PetStore, CasinoStorePage::PetToys),
       R"(account/store/tab {"storeType":"PetStore","tabId":"PetToy"})"},

      {CollectRewardRequest("r7"), R"(account/login/collect {"rewardId":"r7"})"},
      {CollectRewardRequest(RewardedActionType::StickerCardComplete),
       R"(account/login/collect {"actionType":"StickerCard"})"},
      {CollectRewardRequest(RewardedActionType::Promotion, ProductDeliverableType::Coins, std::nullopt),
       R"(account/login/collect {"actionType":"Promo","rewardId":null,"rewardType":"Coins"})"},
      {ResetChallengesRequest(true), R"(account/promo/refresh {"promoId":"Challenges","skipAdditional":true})"},
      {SendInvitesRequest("fb", {"a", "b"}), R"(invite/send {"requestId":"fb","ids":["a","b"],"tokenIds":[]})"},

      {PetActionFeedRequest("rex"), R"(pet/action/feed {"petId":"rex","powerUpType":""})"},
      {PetActionWhistleRequest(), R"(pet/action/whistle {"petId":null,"powerUpType":""})"},
      {PetPowerUpPauseRequest("rex", PetPowerUpType::ExtraVIPExperience),
       R"(pet/action/powerUp/pause {"petId":"rex","powerUpType":"ExtraVIPXP"})"},
      {PetPowerUpAllocateRequest("rex", {{PetPowerUpType::IncreasedWins, 2}, {PetPowerUpType::ExtraBingoBalls, 1}}),
       R"(pet/action/supplies/allocate {"petId":"rex","powerUp":{"IncreasedWins":2,"ExtraBingoBalls":1}})"},
      {PetSaveSettingsRequest({.MutePetAudio = true}),
       R"(pet/action/user/settings {"hidePetDash":false,"playSounds":false,"snoozeMode":false})"},
      {CardCollectExpiredAlbumCollectRequest(), "cardcollect/collect/albumexpiryreward {}"},
      {CardCollectOpenBoosterPackRequest(ProductDeliverableType::CardCollectBoosterPackLarge),
       R"(cardcollect/open/cardpack {"inventoryId":"CardCollectBoosterPackLarge"})"},
      {BingoBallRedeemRequest(true), "minigame/play/TazzleBingoBlackout"},
  };
  // EXPECT lets the remaining rows run after one has failed, so a single run shows each request
  // that differs.
  for (const auto& [request, expected] : cases) EXPECT_EQ(Sent(request), expected);

  // This request is too long to spell out in the table, so its size and one value stand for the
  // rest.
  const INetworkData hints = CasinoPowerHitPetTutorialRequest(tutorial)["params"]["PowerHitData"];
  // Only one hint was set, so the 22 show that unset ones are sent too. A hint added to the
  // request or taken from it changes this number.
  EXPECT_EQ(hints.ChildCount(), 22);
  EXPECT_EQ(hints["lastDailySessionSwitchPetTooltipShown"].GetIntData(), 3);
}

TEST(RequestsTest, LoginsDescribeTheDevice) {
  // The requests describe the device while they are built, so the model and the texture size must
  // be set before the table below.
  Platform::Device::About().model = "XPS 13";
  Platform::Device::About().largestTexture = 8192;
  // Each key is followed by a space, also the last one. That way the pieces can be joined with a
  // plus, and they match the list that the loop below puts together in the same manner.
  const std::string device =
      "deviceModel maxTextureSize graphicsMemorySize systemMemorySize graphicsDeviceName processorType osVersion ";
  const std::string build = "clientBuildVersion clientBuildNumber clientTimeOffset ";
  const std::string push = "pushNotificationsToken pushNotificationsEnabled ";
  // The three values left out don't remove their keys: the logins that get these details still
  // list advertisingId, and the guest login writes it as null.
  const InstallDetails install{"a", std::nullopt, std::nullopt, std::nullopt, true};
  // The order of the keys differs from request to request and is part of what is checked. Install
  // details add keys: without them a Facebook or Apple login has no appsFlyerId, deeplink or push
  // keys, and a Facebook login lacks uniqueDeviceId and useLimitedLogin as well. The email login
  // describes the device by model and system version alone, and the asset map request leaves the
  // system version out. The guest login has to stay the second row, because the checks after the
  // loop take it by its index.
  const std::pair<INetworkData, std::string> cases[] = {
      {AutoLoginRequest("t", install), "appToken appsFlyerId advertisingId clientPlatform " + build + "deeplink " +
                                           push + device + "hash timestamp screenResolution "},
      {GuestLoginRequest(install), "uniqueDeviceId appsFlyerId advertisingId clientPlatform " + build + "deeplink " +
                                       push + device + "hash timestamp screenResolution "},
      {FacebookLoginRequest("t"),
       "userAccessToken clientPlatform " + build + "hash " + device + "startupToken timestamp screenResolution "},
      {FacebookLoginRequest("t", install, false),
       "userAccessToken uniqueDeviceId clientPlatform appsFlyerId advertisingId " + build + "deeplink " + push +
           "hash " + device + "startupToken timestamp useLimitedLogin screenResolution "},
      {AppleLoginRequest("t"), "identityToken uniqueDeviceId clientPlatform " + build + device + "screenResolution "},
      {AppleLoginRequest("t", "Ann", install), "identityToken displayName appsFlyerId advertisingId deeplink " + push +
                                                   "uniqueDeviceId clientPlatform " + build + device +
                                                   "screenResolution "},
      {EmailLoginRequest("a@b.c", "p"),
       "email password clientPlatform " + build + "deviceModel osVersion screenResolution "},
      {AssetMapRequest("0"),
       "clientPlatform clientBuildVersion clientBuildNumber lastAssetMapTimestamp deviceModel maxTextureSize "
       "graphicsMemorySize systemMemorySize graphicsDeviceName processorType screenResolution "}};
  for (const auto& [request, expected] : cases) {
    std::string keys;
    // Names are joined in the order in which Keys() gives them, so a key that is missing, added or
    // moved makes the texts differ.
    for (const std::string& key : request["params"].Keys()) keys += key + " ";
    EXPECT_EQ(keys, expected);
    // Even the shortest list has this key, so it can be checked for each row. It shows that the
    // value set above has reached the request.
    EXPECT_EQ(request["params"]["deviceModel"].GetStringData(), "XPS 13");
  }
  // Row 1 is the guest login. Its text is searched in parts, because the whole of it holds values
  // that this test doesn't fix, such as the timestamp.
  const std::string guest = NetworkUtils::TransformRequestData(cases[1].first["params"]);
  // Three neighbouring keys in one piece, so their order, the null and the two values are checked
  // together.
  EXPECT_NE(guest.find(R"("advertisingId":null,"clientPlatform":"Android","clientBuildVersion":"1.27.0")"),
            std::string::npos);
  // The size set above arrives as a number, without quotes.
  EXPECT_NE(guest.find(R"("maxTextureSize":8192)"), std::string::npos);
  // The first closing brace ends the resolution and the second the parameters, so this must be the
  // last key. The dpi is written with a decimal place, 160.0, while width and height are whole
  // numbers.
  EXPECT_NE(guest.find(R"("screenResolution":{"width":1334,"height":750,"dpi":160.0}})"), std::string::npos);
}
