#include <regex>

#include "ServerTest.h"
#include "platform/Files.h"
#include "practice/server/Feature.h"

namespace Practice {

namespace {

class ServerFeaturesTest : public ServerTest {};

// A small feature as it is written: whoever asks for it gets a diamond every day.
class DailyDiamond : public Feature {
 public:
  DailyDiamond() { On("test/daily", &DailyDiamond::Begin); }

  void TimePassed(Player& player) override {
    Json& next = player["dailyDiamond"]["next"];
    if (!next || server->Now() < next.Long()) return;
    next = server->Now() + day;
    player.Give({{"Diamonds", {{"amount", 1}}}});
    player.Notify("DiamondReceived");
  }

 private:
  static constexpr std::int64_t day = 24 * 60 * 60 * 1000;
  void Begin(Player& player, const Json& request) { player["dailyDiamond"]["next"] = server->Now() + day; }
};

const NewFeature<DailyDiamond> dailyDiamond("dailyDiamond");

}  // namespace

TEST_F(ServerFeaturesTest, SpeakFirstWhenTheirTimeHasCome) {
  Ask("test/daily");
  SignIn("another phone");
  heard.clear();
  server.PassTime(60 * 60);
  EXPECT_TRUE(heard.empty());
  server.PassTime(24 * 60 * 60);
  EXPECT_EQ(heard[1]["DiamondReceived"]["data"]["player"]["extension"]["diamonds"].Int(), 51);
  EXPECT_FALSE(heard.contains(2));
  server.Announce("IdleError");
  EXPECT_TRUE(heard[1]["IdleError"] && heard[2]["IdleError"]);
}

// Every request that the client can make is answered, but for those of features that are still to come. Whoever builds
// one takes its line away.
TEST_F(ServerFeaturesTest, AnswerWhatTheClientAsks) {
  const std::string toCome =
      " AddEmail AddSms CheckEmail CommunityOutreachSubmitPoll DeleteAccount ForgotPassword IDFAOptIn"
      " PrivacyTermsAccepted RateApp ReferralCode ReferralCodeNone ReferralRedeem ResendVerificationEmail SelfExclude"
      " SmsPromotions UpdatePassword UpdateProfile ValidateSms VerifySms LoginApple LoginEmail LogoutApple"
      " BingoBallRedeem BingoBlackoutBallRedeem"
      " CardCollectAlbumCollect CardCollectClearNewCards CardCollectExpiredAlbumCollect CardCollectOpenBoosterPack"
      " CardCollectSetCollect CardCollectTradeDuplicates CardCollectUseWildcard"
      " ChangeTournament ExitTournament"
      " DebugCommand"
      " AskForHelp CollectGifts SendGifts SendHelp SendInvite"
      " PetActionActivate PetActionFallAsleep PetActionFeed PetActionLove PetActionPerformTrick PetActionUseCosmetic"
      " PetActionUsePerk PetActionUseToy PetActionWhistle PetAllocateSupplies PetPerkExpired PetPowerUpActivate"
      " PetPowerUpExpired PetPowerUpLevelUp PetPowerUpPause PetSaveSettings"
      " CollectReward DailyBonusCollect DailyChallengeCollect DailyChallengesCollect GameUnlockRewardCollect"
      " HourlyBonusCollect PromoGoodieBagCollect ";
  std::string requests;
  for (const auto& file : std::filesystem::recursive_directory_iterator("src/network/requests")) {
    if (file.is_regular_file()) requests += Platform::ReadFile(file);
  }
  const std::string commands = Platform::ReadFile("src/base/ServerCommands.h");
  const std::regex command(R"re(char (\w+)\[\] = "(.+)")re");
  for (std::sregex_iterator each(commands.begin(), commands.end(), command), end; each != end; ++each) {
    const std::string name = (*each)[1];
    if (requests.find("ServerCommands::" + name) == std::string::npos) continue;
    const bool isAnswered = Ask((*each)[2])["data"]["error"].Text() != "UnknownCommand";
    EXPECT_NE(isAnswered, toCome.find(" " + name + " ") != std::string::npos) << name;
  }
}

}  // namespace Practice
