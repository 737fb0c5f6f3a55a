#include <fmt/format.h>

#include "AppTest.h"
#include "FromJson.h"
#include "base/ServerRequest.h"
#include "casino/buttons/Checkbox.h"
#include "casino/model/IDialogController.h"
#include "casino/services/proxies/IIntegratedAdsProxy.h"
#include "engine/screen/ScreenOrientation.h"
#include "engine/text/TextInput.h"
#include "integration/INetworkManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "platform/device/Device.h"
#include "platform/net/HttpRequest.h"
#include "platform/services/local/LocalPushNotifications.h"
#include "platform/services/local/LocalRewardedAds.h"
#include "platform/services/local/LocalSocialNetwork.h"
#include "platform/storage/KeptFile.h"
#include "practice/app/PracticeApp.h"

using namespace Vorq::Casino;

namespace {

const std::string anna = "anna@quenbury.example";

// Guests who become somebody, and find their coins again.
class EmailAccountTest : public AppTest {
 protected:
  void Open() {
    Start();
    EnterTheLobby();
    player->Watch(1);
  }
  void TakeAnotherDevice() {
    Quit();
    Platform::Device::About().id = "another phone";
    Integration::ServerRequest::SetAppToken("");
    ScreenOrientation::Turn(false);
    const std::filesystem::path itsFolder = folder.path / "another phone";
    create_directories(itsFolder);
    world.emplace();
    app.emplace(App::CasinoApp::Options{.data = itsFolder, .gameServer = server.Url()});
    player.emplace(*world);
    app->Start();
    EnterTheLobby();
    player->Watch(1);
  }

  // From the settings to a page of the account, which stands upright.
  void OpenAccount(const std::string& button, const std::string& page) {
    OpenSettings();
    ASSERT_TRUE(player->Tap(button));
    Await(page);
    EXPECT_LT(Screen::AspectRatio(), 1);
  }
  void Await(const std::string& page) {
    ASSERT_TRUE(player->WaitFor(page, 10)) << page;
    player->Watch(0.5f);
    Look("account " + page);
  }
  void Fill(const std::string& field, const std::string& text) {
    ASSERT_TRUE(player->Tap(field)) << field;
    Input::Type(text);
    player->Watch(0.1f);
  }
  std::string TextIn(const std::string& field) { return player->Find(field)->Get<TextInput>()->Text(); }
  // Reads a dialog and closes it with the back key, which stands for its button.
  std::string Read() {
    if (!player->WaitFor("Dismiss", 5)) return "";
    player->Watch(0.5f);
    const std::string text = player->Find("Dialog")->Child("Text")->Get<Label>()->text;
    player->GoBack();
    player->Watch(0.5f);
    return text;
  }
  void ExpectTheLobbyAgain() {
    EXPECT_TRUE(player->WaitUntil([] { return !Integration::ICasinoManager::Instance()->PopupActive(); }, 10));
    player->Watch(1);
    EXPECT_GT(Screen::AspectRatio(), 1) << "the screen lies again";
  }

  // Something that the server says of its own accord.
  static void Receive(const std::string& command, int id, const std::string& data) {
    const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
    gameServer->ServerMessageEvent(FromJson(
        fmt::format(R"({{"command": "{}", "type": "EVENT", "requestId": "{}", "data": {}}})", command, id, data)));
  }
  // What stands behind these words in the last letter that has them.
  static std::string FromLetter(const std::string& words) {
    const std::string letters = Platform::KeptFile("practice-letters.txt").Read();
    const size_t place = letters.rfind(words);
    if (place == letters.npos) return "";
    const size_t begin = place + words.size();
    return letters.substr(begin, letters.find('\n', begin) - begin);
  }
  void FollowTheLink() {
    const auto request = Platform::HttpRequest::Make(FromLetter("confirm your address:\n"));
    request->Send();
    EXPECT_TRUE(player->WaitUntil([&] { return request->Response().isDone; }));
  }
  void FollowTheLinkAndCollect() {
    FollowTheLink();
    player->Tap("Continue");
    ASSERT_TRUE(player->WaitFor("Popup_Reward_EmailVerification(Clone)"));
    player->Watch(1);
    Look("account verified");
    player->Tap("Okay");
    ExpectTheLobbyAgain();
  }
  void AddEmail(const std::string& password, const std::string& email = anna) {
    OpenAccount("AddEmail", "SignUp");
    Fill("Entry", email);
    Fill("Again", email);
    player->Tap("Submit");
    Await("SetPassword");
    Fill("Entry", password);
    Fill("Again", password);
    player->Tap("Submit");
    Await("Verify");
  }
};

}  // namespace

TEST_F(EmailAccountTest, AGuestFindsHisCoinsOnAnotherDevice) {
  Open();
  server.SetCoins(54321);
  AddEmail("lips & roses");
  EXPECT_EQ(TextOf("Verify").find("lips"), std::string::npos);
  FollowTheLinkAndCollect();
  EXPECT_EQ(server.Coins(), 64321);

  TakeAnotherDevice();
  EXPECT_EQ(server.Coins(), 100000) << "a guest like any other";
  OpenAccount("Switch", "Switch");
  ASSERT_TRUE(player->Tap("Email"));
  Await("SignUp");
  Fill("Entry", anna);
  Fill("Again", anna);
  player->Tap("Submit");
  Await("SignInExists");
  EXPECT_NE(TextOf("SignInExists/Message").find("lose the coins"), std::string::npos) << "those of the guest";
  ASSERT_TRUE(player->Tap("Back"));
  Await("SignUp");
  player->Tap("Submit");
  Await("SignInExists");
  Fill("Password", "lips & noses");
  player->Tap("SignIn");
  EXPECT_EQ(Read(), "No account exists for that email address or password is incorrect.");
  Fill("Password", std::string(5, '\b') + "roses");
  player->Tap("SignIn");
  ExpectTheLobbyAgain();
  ExpectTheBalanceOfTheServer();
  EXPECT_EQ(server.Coins(), 64321);
  const std::string kept = Platform::KeptFile("practice-players.json").Read();
  EXPECT_EQ(kept.find("roses"), std::string::npos) << "nobody can read the password";
}

TEST_F(EmailAccountTest, TheFormsSayWhatIsWrongBeforeTheServerHasTo) {
  Open();
  OpenAccount("AddEmail", "SignUp");
  EXPECT_FALSE(player->Find("Submit")->Get<Foundation::AnalyticButton>()->EnabledState());
  Fill("Entry", anna);
  Fill("Again", "Anna@quenbury.example");
  player->Tap("Submit");
  EXPECT_EQ(Read(), "Emails do not match.");
  for (const char* wrong : {"anna", "anna@quenbury", ".anna@quenbury.example", "an..na@quenbury.example",
                            "анна@quenbury.example", "anna@-quenbury.example"}) {
    for (const char* field : {"Entry", "Again"}) Fill(field, std::string(40, '\b') + wrong);
    player->Tap("Submit");
    EXPECT_EQ(Read(), "Not a valid email address.") << wrong;
  }
  for (const char* field : {"Entry", "Again"}) Fill(field, std::string(10000, 'a') + "漢字");
  EXPECT_EQ(TextIn("Entry").size(), 254u);
  player->Tap("Submit");
  EXPECT_EQ(Read(), "Not a valid email address.");
  ASSERT_TRUE(player->Tap("Close"));
  ExpectTheLobbyAgain();
}

TEST_F(EmailAccountTest, AnAnswerThatNeverComesHoldsNobody) {
  Open();
  OpenAccount("AddEmail", "SignUp");
  Fill("Entry", anna);
  Fill("Again", anna);
  server.DamageNextAnswer("account/check/email");
  player->Tap("Submit");
  player->Watch(21);
  player->Tap("Submit");
  Await("SetPassword");
  TakeLog();  // it tells of the damage
}

// Each visit to the pages of the account is like the first, and the back key leads out of them.
TEST_F(EmailAccountTest, WhoTurnsBackMayComeAgain) {
  Open();
  for (int visit = 0; visit < 2; ++visit) {
    OpenAccount("Switch", "Switch");
    ASSERT_TRUE(player->Tap("Email"));
    Await("SignUp");
    for (const char* field : {"Entry", "Again"}) Fill(field, "nobody");
    player->Tap("Submit");
    ASSERT_TRUE(player->WaitFor("Dismiss", 5));
    player->Watch(0.5f);
    player->GoBack();
    player->Watch(1);
    EXPECT_FALSE(player->Find("Dismiss"));
    player->GoBack();
    Await("Switch");
    player->GoBack();
    ExpectTheLobbyAgain();
  }
  Receive("TriggerAccountManagementScreenEvent", 1, R"({"popupType": "EmailSignUp", "isGuestLoginAllowed": true})");
  Await("SignUp");
  EXPECT_FALSE(player->Find("SignUp/Close"));
  ASSERT_TRUE(player->Tap("SignUp/Guest"));
  ExpectTheLobbyAgain();
}

TEST_F(EmailAccountTest, AForgottenPasswordIsReplacedByLetter) {
  Open();
  AddEmail("something else");
  TakeAnotherDevice();
  OpenAccount("Switch", "Switch");
  player->Tap("Email");
  Await("SignUp");
  for (const char* field : {"Entry", "Again"}) Fill(field, anna);
  player->Tap("Submit");
  Await("SignInExists");
  player->Tap("Forgotten");
  player->Watch(1);
  EXPECT_EQ(TextIn("Email"), anna) << "what is known need not be typed again";
  player->Tap("Submit");
  EXPECT_EQ(Read(), "A reset password has been sent to the provided email address.");
  Await("UpdatePassword");
  Fill("Current", FromLetter("Your new password is "));
  for (const char* field : {"Entry", "Again"}) Fill(field, "12345");
  player->Tap("Submit");
  EXPECT_EQ(Read(), "Password not long enough. Please enter a password that contains at least 6 characters.");
  for (const char* field : {"Entry", "Again"}) Fill(field, "6");
  player->Tap("Submit");
  EXPECT_EQ(Read(), "Your password has been successfully changed.");
  ExpectTheLobbyAgain();
}

TEST_F(EmailAccountTest, APhoneIsConfirmedWithACode) {
  Open();
  const std::int64_t coins = server.Coins();
  OpenAccount("AddPhone", "SmsEntry");
  Fill("Phone", "(555) 123-٤٥٦٧");
  EXPECT_EQ(TextIn("Phone"), "5551234567");
  player->Tap("Submit");
  Await("SmsConfirm");
  EXPECT_EQ(player->Find("SmsConfirm")->Child("Form")->Child("Address")->Get<Label>()->text, "+1  (555) 123-4567");
  player->Tap("Submit");
  Await("SmsCode");
  ASSERT_TRUE(player->Tap("Close"));
  Await("SmsConfirm");
  player->Tap("Submit");
  Await("SmsCode");
  Fill("Code", "1");
  for (int wrong = 0; wrong < 4; ++wrong) {
    player->Tap("Submit");
    EXPECT_EQ(Read(), "Invalid code. Please try again.");
  }
  ASSERT_TRUE(player->WaitFor("Resend", 90));
  server.DistortNext("account/add/sms", "data.formatted", "null");  // the app has just said it
  ASSERT_TRUE(player->Tap("Resend"));
  player->Watch(1);
  const std::string code = FromLetter("Your code is ");
  Fill("Code", code == "000000" ? "\b1" : "\b000000");
  player->Tap("Submit");
  EXPECT_EQ(Read(), "Invalid code. Please try again.");
  EXPECT_FALSE(Player()->SmsAdded()) << "a wrong number could never be mended";
  Fill("Code", std::string(6, '\b') + code);
  player->Tap("Submit");
  ExpectTheLobbyAgain();
  EXPECT_EQ(server.Coins(), coins + 5000);
  ExpectTheBalanceOfTheServer();

  for (const bool wantsOffers : {true, false}) {
    OpenSettings();
    EXPECT_NE(player->Find("Offers")->Get<Checkbox>()->CheckedState(), wantsOffers);
    ASSERT_TRUE(player->Tap("Offers"));
    ASSERT_TRUE(player->Tap("Close"));
    ExpectTheLobbyAgain();
  }
  OpenSettings();
  server.RefuseNext("account/sms/promotions");
  ASSERT_TRUE(player->Tap("Offers"));
  EXPECT_EQ(Read(), "Something happened. Please try again.");
  EXPECT_FALSE(player->Find("Offers")->Get<Checkbox>()->CheckedState()) << "as the server has it";
}

// Where the casino is in the app itself, nobody else brings him its mail.
TEST_F(EmailAccountTest, WhoPlaysOnThePracticeServerReadsItsMailOnTheScreen) {
  world.emplace();
  Practice::PracticeApp own{{.data = folder.path}};
  player.emplace(*world);
  own.Start();
  EnterTheLobby();
  player->Watch(1);
  AddEmail("lips & roses");
  ASSERT_TRUE(player->Tap("Note(Clone)/Panel")) << "follows the link";
  player->Tap("Continue");
  ASSERT_TRUE(player->WaitFor("Popup_Reward_EmailVerification(Clone)"));
  player->Watch(1);
  player->Tap("Okay");
  ExpectTheLobbyAgain();

  OpenAccount("AddPhone", "SmsEntry");
  Fill("Phone", "5551234567");
  player->Tap("Submit");
  Await("SmsConfirm");
  player->Tap("Submit");
  Await("SmsCode");
  const std::string message = player->Find("Note(Clone)")->AllBelow<Label>()[1]->text;
  Fill("Code", message.substr(message.rfind(' ') + 1));
  player->Tap("Submit");
  ExpectTheLobbyAgain();
  EXPECT_TRUE(Player()->SmsAdded());
}

// Some servers leave out what the app can know.
TEST_F(EmailAccountTest, ACodeIsTakenThoughTheServerSaysLittleAboutIt) {
  Open();
  OpenAccount("AddPhone", "SmsEntry");
  Fill("Phone", "5551234567");
  player->Tap("Submit");
  Await("SmsConfirm");
  server.DistortNext("account/add/sms", "data.formatted", "null");
  player->Tap("Submit");
  Await("SmsCode");
  ASSERT_TRUE(player->WaitFor("Resend", 90));
  server.DistortNext("account/add/sms", "data", "{}");
  ASSERT_TRUE(player->Tap("Resend"));
  player->Watch(1);
  Fill("Code", FromLetter("Your code is "));
  player->Tap("Submit");
  ExpectTheLobbyAgain();
  EXPECT_TRUE(Player()->SmsAdded());
}

// His number brings coins, and what may be sent to it is another question.
TEST_F(EmailAccountTest, TheServerAsksForANumberAndThenWhetherToUseIt) {
  Open();
  const std::int64_t coins = server.Coins();
  Receive("TriggerAccountManagementScreenEvent", 1, R"({"popupType": "SecurityCheckUp", "isCancelAllowed": true})");
  Await("CheckUp");
  EXPECT_EQ(TextOf("Reward"), "+5,000 COINS");
  Fill("Phone", "5551234567");
  player->Tap("Submit");
  Await("SmsConfirm");
  player->Tap("Submit");
  Await("SmsCode");
  Fill("Code", FromLetter("Your code is "));
  player->Tap("Submit");
  ExpectTheLobbyAgain();
  EXPECT_EQ(server.Coins(), coins + 5000);

  Receive("TriggerAccountManagementScreenEvent", 2, R"({"popupType": "OptIn", "isCancelAllowed": true})");
  Await("OptIn");
  EXPECT_FALSE(player->Find("OptIn/Form/Reward"));
  player->Tap("Submit");
  ExpectTheLobbyAgain();
  EXPECT_TRUE(Player()->SmsOptIn());
}

// Some servers ask for it as they do for the rest of his profile.
TEST_F(EmailAccountTest, APhoneMayBeWhatTheProfileLacks) {
  Open();
  static constexpr const char* pages[][2] = {{"GenericIncentive", "SmsEntry"},
                                             {"OptIn", "OptIn"},
                                             {"SecurityCheckUp", "CheckUp"},
                                             {"SecurityCheckUpForced", "CheckUpNow"},
                                             {"SecurityCheckUpGuest", "CheckUpGuest"},
                                             {"DiscontinueForced", "Discontinue"},
                                             {"DiscontinueIncentive", "DiscontinueLater"}};
  int id = 0;
  for (const auto& [type, page] : pages) {
    Receive("TriggerUserProfilePopup", ++id, fmt::format(R"({{"popupType": "{}"}})", type));
    Await(page);
    ASSERT_TRUE(player->Tap("Close")) << type;
    ExpectTheLobbyAgain();
  }
}

// A second one would be refused, or make the first one worthless.
TEST_F(EmailAccountTest, NobodyAsksForTwoCodesOnASlowLine) {
  Open();
  OpenAccount("AddPhone", "SmsEntry");
  Fill("Phone", "5551234567");
  player->Tap("Submit");
  Await("SmsConfirm");
  server.SetSilent(true);
  player->Tap("Submit");
  player->Watch(1);
  EXPECT_FALSE(player->Find("SmsConfirm/Submit")->Get<Foundation::AnalyticButton>()->EnabledState());
}

TEST_F(EmailAccountTest, ACodeCountsThoughItsAnswerIsLost) {
  Open();
  const std::int64_t coins = server.Coins();
  OpenAccount("AddPhone", "SmsEntry");
  Fill("Phone", "5551234567");
  player->Tap("Submit");
  Await("SmsConfirm");
  player->Tap("Submit");
  Await("SmsCode");
  Fill("Code", FromLetter("Your code is "));
  server.SetSilent(true);
  player->Tap("Submit");
  ASSERT_TRUE(player->WaitUntil([&] { return server.Coins() == coins + 5000; }, 5));
  server.DropConnections();
  player->Watch(1);
  server.SetSilent(false);
  const auto maySubmit = [&] {
    return IDialogController::Instance()->CurrentDialog() == DialogType::None &&
           player->Find("Submit")->Get<Foundation::AnalyticButton>()->EnabledState();
  };
  ASSERT_TRUE(player->WaitUntil(maySubmit, 40));
  player->Watch(1);
  player->Tap("Submit");
  ExpectTheLobbyAgain();
  EXPECT_EQ(server.Coins(), coins + 5000);
}

TEST_F(EmailAccountTest, WhatThePlayerTellsIsKeptThoughTheLineBreaks) {
  Open();
  Profile profile = Player()->Profile();
  profile.FirstName = "Ada";
  server.DropConnections();
  Player()->UpdateProfile(profile, true);
  const auto isKept = [] {
    return Platform::KeptFile("practice-players.json").Read().find("Ada") != std::string::npos;
  };
  EXPECT_TRUE(player->WaitUntil(isKept, 40));
}

// The server asks for it at the sign-in, while the loading screen still lies over everything.
TEST_F(EmailAccountTest, TheScreenTurnsWhenTheCasinoIsSeen) {
  Start();
  ASSERT_TRUE(player->WaitUntil([] { return Player() && !Player()->AccountId().empty(); }));
  ASSERT_TRUE(player->Find("LoadingScreen"));
  const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
  gameServer->ServerMessageEvent(FromJson(
      R"({"command": "TriggerAccountManagementScreenEvent", "type": "EVENT", "requestId": "1",
          "data": {"popupType": "EmailSignUp", "isCancelAllowed": true}})"));
  ASSERT_TRUE(player->WaitUntil([&] { return !player->Find("LoadingScreen") || Screen::AspectRatio() < 1; }));
  EXPECT_FALSE(player->Find("LoadingScreen")) << "it was turned, too";
  Await("SignUp");
  EXPECT_LT(Screen::AspectRatio(), 1);
  ASSERT_TRUE(player->Tap("Close"));
  ExpectTheLobbyAgain();
}

TEST_F(EmailAccountTest, TheSettingsAskWhetherToCallThePlayer) {
  Open();
  OpenSettings();
  EXPECT_FALSE(player->Find("Notifications")) << "this device has none";
  player->GoBack();
  ExpectTheLobbyAgain();
  Platform::LocalPushNotifications::areAvailable = true;
  OpenSettings();
  ASSERT_TRUE(player->Tap("Notifications"));
  Await("Popup_PushEnable(Clone)");
  ASSERT_TRUE(player->Tap("Button"));
  ExpectTheLobbyAgain();
  OpenSettings();
  EXPECT_FALSE(player->Find("Notifications")) << "he has said yes";
}

// Each refusal says what is wrong, and leaves a way on.
TEST_F(EmailAccountTest, AnAddressIsAddedThoughMuchIsRefused) {
  Open();
  OpenAccount("AddEmail", "SignUp");
  for (const char* field : {"Entry", "Again"}) Fill(field, anna);
  server.RefuseNext("account/check/email");
  player->Tap("Submit");
  EXPECT_EQ(Read(), "Something happened. Please try again.");
  player->Tap("Submit");
  Await("SetPassword");
  for (const bool isSure : {false, true}) {
    ASSERT_TRUE(player->Tap("SetPassword/Close"));
    player->Watch(0.7f);
    EXPECT_NE(TextOf("Dialog/Text").find("your email will not be added"), std::string::npos);
    if (isSure) break;
    ASSERT_TRUE(player->Tap("Cancel"));
    player->Watch(0.7f);
    ASSERT_TRUE(player->Tap("SetPassword/Close"));
    player->Watch(0.7f);
    player->GoBack();  // as NO does
    player->Watch(0.7f);
    EXPECT_FALSE(player->Find("Buttons"));
    for (const char* field : {"Entry", "Again"}) Fill(field, "lips & roses");
    server.RefuseNext("account/add/email");
    player->Tap("Submit");
    EXPECT_EQ(Read(), "Email account already exists.");
    Await("SignIn");
    ASSERT_TRUE(player->Tap("SignIn/Close"));
    Await("SetPassword");
    EXPECT_EQ(TextIn("Entry"), "");
  }
  ASSERT_TRUE(player->Tap("Confirm"));
  ExpectTheLobbyAgain();
  EXPECT_EQ(Player()->EmailAddress(), "");
}

TEST_F(EmailAccountTest, ALetterIsSentAgain) {
  Open();
  AddEmail("lips & roses");
  ASSERT_TRUE(player->Tap("Resend"));
  EXPECT_EQ(Read(), "A new verification email has been sent.");
  server.DamageNextAnswer("account/verify/email");
  ASSERT_TRUE(player->Tap("Resend"));
  player->Watch(21);
  TakeLog();  // it tells of the damage
  ASSERT_TRUE(player->Tap("Verify/Close"));
  ExpectTheLobbyAgain();
}

TEST_F(EmailAccountTest, AnAddressStandsInForCodesThatWereAllWrong) {
  Open();
  OpenAccount("AddPhone", "SmsEntry");
  Fill("Phone", "5551234567");
  server.RefuseNext("account/validate/sms");  // he may still confirm it
  player->Tap("Submit");
  Await("SmsConfirm");
  player->Tap("Submit");
  Await("SmsCode");
  Fill("Code", "1");
  server.DistortNext("account/verify/sms", "data.errorCode", "\"CodeInvalidNoEmail\"");
  player->Tap("Submit");
  EXPECT_EQ(Read(), "Too many failed SMS attempts, please provide a valid email for verification.");
  Await("SignUp");
  ASSERT_TRUE(player->Tap("SignUp/Close"));
  ExpectTheLobbyAgain();
}

// The screen turns while he is on his way out.
TEST_F(EmailAccountTest, WhoeverLeavesBeforeItStandsFindsItAsItWas) {
  Open();
  for (const float seconds : {0.0f, 0.2f, 0.5f}) {
    SCOPED_TRACE(seconds);
    OpenSettings();
    ASSERT_TRUE(player->Tap("Switch", 0.02f));
    ASSERT_TRUE(player->WaitFor("Popup_AccountManagement(Clone)"));
    player->Watch(seconds);
    player->GoBack();
    player->Watch(2);
    player->Tap("Switch/Close");
    ExpectTheLobbyAgain();
  }
}

// There no codes are sent, and his address stands for him.
TEST_F(EmailAccountTest, ANumberFromAbroadCountsWithAConfirmedAddress) {
  Open();
  AddEmail("lips & roses");
  ASSERT_TRUE(player->Tap("Continue"));
  ExpectTheLobbyAgain();
  const auto addNumber = [&] {
    OpenAccount("AddPhone", "SmsEntry");
    Fill("Country", "\b\b44");
    Fill("Phone", "2079460000");
    player->Tap("Submit");
    Await("SmsConfirm");
    player->Tap("Submit");
  };
  addNumber();
  Await("Verify");
  ASSERT_TRUE(player->Tap("Continue"));
  ExpectTheLobbyAgain();
  FollowTheLinkAndCollect();
  const std::int64_t coins = server.Coins();
  addNumber();
  ExpectTheLobbyAgain();
  EXPECT_EQ(server.Coins(), coins + 5000);
  EXPECT_TRUE(Player()->SmsAdded());
}

// He meant it: neither the next spin of the running auto-play nor one on another device.
TEST_F(EmailAccountTest, WhoTakesABreakCannotPlay) {
  Open();
  OpenTheGame();
  server.DealAlways("loss");
  ASSERT_TRUE(player->Tap("Spin", 1.5f));
  ASSERT_TRUE(player->WaitUntil([] { return State()->SpinActive(); }));
  const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
  gameServer->ServerMessageEvent(FromJson(
      R"({"command": "PlayerSelfExcluded", "type": "UPDATE", "requestId": "1", "data": {"excludedUntil": -1}})"));
  AwaitTheEndOfTheSpin();
  const std::int64_t coins = server.Coins();
  player->Watch(3);
  EXPECT_EQ(server.Coins(), coins) << "auto-play has gone on";
  EXPECT_EQ(IDialogController::Instance()->CurrentDialog(), DialogType::SelfExclusionActive);
}

TEST_F(EmailAccountTest, ABreakIsChosenInTheSettings) {
  Open();
  OpenSettings();
  Look("settings");
  ASSERT_TRUE(player->Tap("PlayerId"));
  EXPECT_EQ(Platform::Device::requests.clipboard, Player()->AccountId());
  player->Tap("Friends");
  player->Watch(0.5f);
  Look("settings friends");
  player->Tap("Contact");
  player->Watch(0.5f);
  Look("settings help");
  player->Tap("Account");
  player->Watch(0.5f);
  player->Tap("Profile");
  player->Watch(0.5f);
  Fill("First", "Żółć 漢字 🎲");
  Look("settings profile");
  Player()->DataUpdateEvent();  // something comes for him while he writes
  player->GoBack();             // as DONE does
  EXPECT_TRUE(player->WaitUntil([] { return Player()->Profile().FirstName == "Żółć 漢字 🎲"; }));
  player->Watch(0.5f);
  ASSERT_TRUE(player->Tap("Break"));
  player->Watch(0.5f);
  player->GoBack();
  player->Watch(0.5f);
  server.RefuseNext("account/selfExclusion");
  for (const bool isRefused : {true, false}) {
    ASSERT_TRUE(player->Tap("Break"));
    player->Watch(0.5f);
    Look("break 1");
    ASSERT_TRUE(player->Tap("Proceed"));
    player->Watch(0.5f);
    Look("break 2");
    ASSERT_TRUE(player->Tap(*player->Find("Periods")->Children()[1]));
    player->Watch(0.5f);
    Look("break 3");
    ASSERT_TRUE(player->Tap("Confirm"));
    if (isRefused) {
      EXPECT_EQ(Read(), "Something happened. Please try again.");
    }
  }
  EXPECT_TRUE(player->WaitUntil(
      [] { return IDialogController::Instance()->CurrentDialog() == DialogType::SelfExclusionActive; }));
  player->Watch(1);
  Look("break");
  static constexpr std::int64_t day = 24 * 60 * 60;
  const std::int64_t end = *Player()->SelfExclusionExpirationTime();
  EXPECT_GT(end - ICasinoModel::Instance()->ServerTime(), 6 * day * 1000) << "he has chosen a week";
  server.PassTime(7 * day);
  EXPECT_TRUE(player->WaitUntil([] { return IDialogController::Instance()->CurrentDialog() == DialogType::None; }, 90));
}

// Letters to the casino say who writes, and invitations who has invited.
TEST_F(EmailAccountTest, TheSettingsLeadToHelpAndToFriends) {
  Open();
  IIntegratedAdsProxy::Instance()->SetAdvertiserTracking(true);  // who doesn't allow it has no use for ADS AND YOU
  OpenSettings();
  const std::string account = Player()->AccountId(), site = "https://www.quenbury.example/";
  const std::string& link = Platform::Device::requests.link;
  ASSERT_TRUE(player->Tap("PlayerId"));
  EXPECT_EQ(Platform::Device::requests.clipboard, account);
  const struct {
    const char *page, *button;
    std::string address, words;
  } ways[] = {{"Friends", "InviteMail", "mailto:?", "code%3DQUEN"},
              {"Friends", "InvitePhone", "sms:?", "code%3DQUEN"},
              {"Contact", "Contact", "mailto:help@quenbury.example?", account},
              {"Contact", "FanPage", "https://social.quenbury.example/slots", ""},
              {"Contact", "About", site + "about", ""},
              {"Contact", "Terms", site + "terms", ""},
              {"Contact", "Privacy", site + "privacy", ""},
              {"Contact", "Adverts", site + "adverts", ""}};
  for (const auto& way : ways) {
    SCOPED_TRACE(way.button);
    player->Tap(std::string("Tabs/") + way.page);
    player->Watch(0.5f);
    EXPECT_FALSE(player->Find("Pages/Account")) << "each page has the place for itself";
    ASSERT_TRUE(player->Tap(fmt::format("Pages/{}/{}", way.page, way.button)));
    const auto isOpen = [&] { return link.starts_with(way.address) && link.find(way.words) != link.npos; };
    EXPECT_TRUE(player->WaitUntil(isOpen, 2)) << link;
  }
}

TEST_F(EmailAccountTest, TheSettingsLeadToTheSocialNetworkAndOutOfIt) {
  Open();
  auto& network = Platform::LocalSocialNetwork::InUse();
  network.account = {"anna", std::numeric_limits<std::int64_t>::max()};
  const auto tap = [&](const std::string& button) {
    CloseAllPopups();
    OpenSettings();
    ASSERT_TRUE(player->Tap("Tabs/Friends"));
    player->Watch(0.5f);
    ASSERT_TRUE(player->Tap("Pages/Friends/" + button));
  };
  tap("Connect");
  EXPECT_TRUE(player->WaitUntil([&] { return network.IsLoggedIn(); }, 5));
  player->Watch(3);
  tap("Invite");
  EXPECT_TRUE(player->WaitFor("Popup_Gifting(Clone)", 5));
  tap("Disconnect");
  EXPECT_FALSE(network.IsLoggedIn());
}

// Whoever only looks at it changes nothing.
TEST_F(EmailAccountTest, ThePlayerFindsHisProfileAsHeHasWrittenIt) {
  const std::pair<const char*, const char*> answers[] = {
      {"First", "Ada"},        {"Last", "Quenbury"}, {"Month", "2"},  {"Day", "28"},    {"Year", "1990"},
      {"Line1", "1 Reel Row"}, {"Line2", "Flat 7"},  {"State", "NV"}, {"Zip", "89101"}, {"Country", "USA"}};
  for (const char* visit : {"first", "second", "third"}) {
    SCOPED_TRACE(visit);
    Open();
    OpenSettings();
    ASSERT_TRUE(player->Tap("Pages/Account/Profile"));
    player->Watch(0.5f);
    for (const auto& [field, text] : answers) {
      if (visit == std::string("first")) Fill(field, text);
      EXPECT_EQ(TextIn(field), text) << field;
    }
    ASSERT_TRUE(player->Tap("Done"));
    player->Watch(1);
    Quit();
  }
}

TEST_F(EmailAccountTest, WhoHasTwoAccountsGoesFromOneToTheOther) {
  Open();
  server.SetCoins(54321);
  AddEmail("something old");
  ASSERT_TRUE(player->Tap("Continue"));
  ExpectTheLobbyAgain();
  OpenAccount("Password", "UpdatePassword");
  Fill("Current", "something old");
  for (const char* field : {"Entry", "Again"}) Fill(field, "lips & roses");
  player->Tap("Submit");
  EXPECT_EQ(Read(), "Your password has been successfully changed.");
  ExpectTheLobbyAgain();

  TakeAnotherDevice();
  AddEmail("something else", "bob@quenbury.example");
  FollowTheLinkAndCollect();
  OpenAccount("Switch", "Switch");
  ASSERT_TRUE(player->Tap("Email"));
  Await("SwitchEmail");
  Fill("SwitchEmail/Email", anna);
  Fill("SwitchEmail/Password", "lips & roses");
  ASSERT_TRUE(player->Tap("SwitchEmail/SignIn"));
  ExpectTheLobbyAgain();
  EXPECT_EQ(server.Coins(), 54321);
  ExpectTheBalanceOfTheServer();
}

TEST_F(EmailAccountTest, OtherAccountsAreReachedInEachWayThatTheServerOffers) {
  server.DistortNext("GenericAccountConfig", "data.enabledLoginTypes", R"(["SMS", "Facebook"])");
  Open();
  auto& network = Platform::LocalSocialNetwork::InUse();
  network.account = {"anna", std::numeric_limits<std::int64_t>::max()};
  OpenAccount("Switch", "Switch");
  EXPECT_FALSE(player->Find("Form/Email"));
  ASSERT_TRUE(player->Tap("Form/Phone"));
  Await("SmsEntry");
  ASSERT_TRUE(player->Tap("Close"));
  Await("Switch");
  ASSERT_TRUE(player->Tap("Form/Friends"));
  EXPECT_TRUE(player->WaitUntil([&] { return network.IsLoggedIn(); }, 5));
  ExpectTheLobbyAgain();
}

TEST_F(EmailAccountTest, AnAddressMayBeConfirmedLater) {
  Open();
  AddEmail("lips & roses");
  ASSERT_TRUE(player->Tap("Close"));
  ExpectTheLobbyAgain();
  OpenAccount("VerifyEmail", "Verify");
  for (const auto& [words, page] : {std::pair("Links/Privacy", "privacy"), {"Links/Terms", "terms"}}) {
    ASSERT_TRUE(player->Tap(words));
    EXPECT_EQ(Platform::Device::requests.link, std::string("https://www.quenbury.example/") + page);
  }
  ASSERT_TRUE(player->Tap("Resend"));
  EXPECT_EQ(Read(), "A new verification email has been sent.");
  FollowTheLinkAndCollect();
  OpenSettings();
  EXPECT_FALSE(player->Find("VerifyEmail")) << "it is done";
}

// What the server asks for itself.
TEST_F(EmailAccountTest, PromptsKeepWhatThePlayerTells) {
  Open();
  Receive("TriggerUserProfilePopup", 1, R"({"popupType": "Name"})");
  ASSERT_TRUE(player->WaitFor("Popup_PromptName(Clone)"));
  player->Watch(1);
  Fill("First", "Ada");
  EXPECT_FALSE(player->Find("Submit")->Get<Foundation::AnalyticButton>()->EnabledState());
  Fill("Last", "Quenbury");
  Look("prompt name");
  server.RefuseNext("account/profile/update");
  player->Tap("Submit");
  EXPECT_EQ(Read(), "Something happened. Please try again.");
  player->Tap("Submit");
  ExpectTheLobbyAgain();
  EXPECT_EQ(Player()->Profile().LastName, "Quenbury");

  Receive("TriggerUserProfilePopup", 2, R"({"popupType": "Birthday"})");
  ASSERT_TRUE(player->WaitFor("Popup_PromptBirthday(Clone)"));
  player->Watch(1);
  Fill("Day", "31");
  Fill("Month", "2");
  Fill("Year", "1990");
  player->Tap("Submit");
  EXPECT_EQ(Read(), "Birthday is invalid");
  Fill("Day", "\b\b28");
  player->Tap("Submit");
  ExpectTheLobbyAgain();
  EXPECT_EQ(Player()->Profile().Birthday.Day, "28");

  Receive("TriggerUserProfilePopup", 5, R"({"popupType": "Address"})");
  ASSERT_TRUE(player->WaitFor("Popup_PromptAddress(Clone)"));
  player->Watch(1);
  for (const char* field : {"Line1", "Line2", "State", "Zip", "Country"}) Fill(field, field);
  player->Tap("Submit");
  ExpectTheLobbyAgain();
  EXPECT_EQ(Player()->Profile().Address, (Address{"Line1", "Line2", "Country", "State", "Zip"}));

  Receive("PrivacyPopupEvent", 3,
          R"({"id": "terms", "header": "NEW TERMS", "description": "Please read them.",
              "urlPrivacy": "https://www.quenbury.example/p", "urlTOS": "https://www.quenbury.example/t"})");
  ASSERT_TRUE(player->WaitFor("Popup_Privacy(Clone)"));
  player->Watch(1);
  Look("prompt privacy");
  for (const auto& [words, page] : {std::pair("Privacy", "p"), {"Terms", "t"}}) {
    player->Tap(words);
    EXPECT_EQ(Platform::Device::requests.link, std::string("https://www.quenbury.example/") + page);
  }
  player->Tap("Accept");
  ExpectTheLobbyAgain();
  const auto& adverts = Platform::LocalRewardedAds::InUse();
  EXPECT_TRUE(adverts.hasConsent);

  Receive("TriggerIdfaOptInPopup", 4, "{}");
  ASSERT_TRUE(player->WaitFor("Popup_Onboarding_OptInDataTracking(Clone)"));
  player->Watch(1);
  for (int page = 1; page <= 4; ++page) {
    const std::string before = TextOf("Panel/Message");
    player->Tap("Continue");
    player->Watch(0.5f);
    EXPECT_NE(TextOf("Panel/Message"), before) << page;
  }
  Look("prompt adverts");
  player->Tap("No");
  ExpectTheLobbyAgain();
  EXPECT_FALSE(adverts.hasConsent);
}

TEST_F(EmailAccountTest, ADeletedAccountIsGone) {
  Open();
  server.SetCoins(7);
  OpenSettings();
  server.RefuseNext("account/delete");
  player->Tap("Delete");
  player->Watch(0.5f);
  Look("account delete");
  player->Tap("Yes");
  EXPECT_EQ(Read(), "Something happened. Please try again.") << "it is still there";

  server.RefuseNext("account/delete");
  server.DamageNextAnswer("account/delete");
  player->Tap("Delete");
  player->Watch(0.5f);
  player->Tap("Yes");
  const auto dialog = [] { return IDialogController::Instance()->CurrentDialog(); };
  player->Watch(0.5f);
  EXPECT_EQ(dialog(), DialogType::Reconnecting);
  EXPECT_FALSE(player->Find("Deleted")) << "nobody knows yet";
  Look("account under way");
  ASSERT_TRUE(player->WaitUntil([&] { return dialog() == DialogType::AnswerLost; }, 40));
  player->Watch(1);
  Look("account unknown");
  ASSERT_TRUE(player->Tap("Accept"));
  player->Watch(0.5f);
  EXPECT_EQ(Read(), "Something happened. Please try again.");
  EXPECT_NE(TakeLog(), "");

  player->Tap("Delete");
  player->Watch(0.5f);
  player->GoBack();  // as KEEP IT does
  player->Watch(0.5f);
  ASSERT_TRUE(player->Tap("Delete"));
  player->Watch(0.5f);
  player->Tap("Yes");
  for (const float seconds : {0.1f, 3.0f, 1.0f}) {
    player->GoBack();
    player->Watch(seconds);
  }
  EXPECT_TRUE(player->Find("Deleted")) << "nothing works in the lobby behind it";
  Look("account gone");
  Quit();
  Open();
  EXPECT_EQ(server.Coins(), 100000) << "somebody new";
}

TEST_F(EmailAccountTest, ADeletedAccountIsGoneAlsoWhenTheAnswerGetsLost) {
  Open();
  OpenSettings();
  server.SetSilent(true);
  player->Tap("Delete");
  player->Watch(0.5f);
  player->Tap("Yes");
  player->Watch(1);
  EXPECT_FALSE(player->Find("Deleted"));
  server.RefuseNext("account/authenticate");  // the session has gone with the account
  server.DropConnections();
  server.SetSilent(false);
  player->Watch(10);
  EXPECT_EQ(IDialogController::Instance()->CurrentDialog(), DialogType::AccountDeleted);
  Look("account gone unheard");
}
