#include "AppTest.h"
#include "FromJson.h"
#include "base/ErrorLogger.h"
#include "base/TakeValue.h"
#include "casino/events/ClientEvents.h"
#include "casino/model/IDialogController.h"
#include "casino/popups/PopupComponent.h"
#include "casino/services/IExternalServicesManager.h"
#include "casino/services/proxies/IIntegratedAdsProxy.h"
#include "casino/services/proxies/IPurchaseProxy.h"
#include "casino/texts/CountdownClock.h"
#include "casino/widgets/CasinoWidgetButton.h"
#include "integration/INetworkManager.h"
#include "network/WebSocketServerProxy.h"
#include "network/requests/login/EmailLoginRequest.h"
#include "platform/Files.h"
#include "platform/services/local/LocalPurchases.h"
#include "platform/services/local/LocalSocialNetwork.h"
#include "platform/storage/Settings.h"

using namespace Vorq::Casino;
using Platform::LocalPurchases;
using Platform::Purchases;

namespace {

// Who the player is, from one start to the next, and what he buys.
class AccountTest : public AppTest {
 protected:
  // Starts the app and keeps in mind how the player has signed in.
  void SignIn(const std::function<void()>& prepare = [] {}) {
    Start();
    ASSERT_TRUE(player->WaitUntil([] { return bool(IExternalServicesManager::Instance()->FacebookProxy()); }));
    prepare();
    answers.clear();
    const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
    gameServer->ServerMessageEvent.Add(&ear, &Ear::Hear);
    gameServer->ServerErrorEvent.Add(&ear, &Ear::Hear);
    EnterTheLobby();
  }

  static ProductData Coins() {
    ProductData product;
    product.ProductId = "coins_small";
    product.StoreId = "practice.coins.small";
    product.CurrencyType = ProductCurrencyType::USD;
    return product;
  }
  void Buy(const ProductData& product = Coins()) {
    ASSERT_TRUE(player->WaitUntil([] { return IExternalServicesManager::Instance()->PurchaseProxy()->Initialized(); }));
    Queue(MakeCounted<InitiatePurchaseCheckoutEvent>(product));
    const auto dialogs = IDialogController::Instance();
    ASSERT_TRUE(player->WaitUntil([&] { return dialogs->IsDialogOfTypeShown(DialogType::PurchaseProcessing); }));
    player->Watch(0.1f);  // now he pays, which takes him a second
  }
  void Connect() {
    Queue(MakeCounted<InitiateLoginEvent>(LoginType::Facebook, false));
    ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::LoggingIn; }));
    ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::None; }));
    player->Watch(1);
  }
  void ConnectAs(const std::string& name) {
    Platform::LocalSocialNetwork::InUse().account = {name, std::numeric_limits<std::int64_t>::max()};
    Connect();
  }
  // Paid purchases for which the store waits to hear that the player has his goods.
  std::string OpenPurchases() const {
    const auto file = folder.path / "open-purchases";
    return exists(file) ? Platform::ReadFile(file) : "";
  }
  void AwaitDelivery(std::int64_t coins = 150'000) {
    ASSERT_TRUE(player->WaitUntil([&] { return server.Coins() == coins && OpenPurchases().empty(); }));
    player->Watch(10);  // until the coins have been counted
    EXPECT_EQ(server.Coins(), coins);
    EXPECT_EQ(Player()->CoinBalance(), coins);
    EXPECT_EQ(TextOf("Coins"), FormatNumber(coins, "n0"));
    EXPECT_EQ(Dialog(), DialogType::None);
  }
  static DialogType Dialog() { return IDialogController::Instance()->CurrentDialog(); }

  // What is written on the lobby's buttons and in the popups behind them, by the paths of the objects.
  using Sight = std::map<std::string, std::string>;
  Sight LookAround() {
    Sight sight;
    std::vector<std::string> buttons;
    for (auto* const button : player->FindAll<CasinoWidgetButton>()) {
      const std::string& name = button->Owner().name;
      if (name.find("DailyBonus") != name.npos || name.find("PeriodicBonus") != name.npos)
        continue;  // time brings them
      Read(button->Owner(), name, sight);
      buttons.push_back(name);
    }
    const auto isOpen = [] { return Integration::ICasinoManager::Instance()->PopupActive(); };
    for (const std::string& button : buttons) {
      player->Tap(button);
      player->Watch(2);
      for (auto* const popup : player->FindAll<PopupComponent>()) Read(popup->Owner(), button, sight);
      for (int tries = 0; tries < 10 && isOpen(); ++tries) {
        player->GoBack();
        player->Watch(1);
      }
    }
    return sight;
  }
  // But for what goes on by itself: clocks, and tips that come and go.
  static void Read(const SceneObject& object, const std::string& path, Sight& sight) {
    if (!object.Active() || object.Get<CountdownClock>() || object.name == "Tooltip") return;
    const Label* const label = object.Get<Label>();
    if (label && !label->text.empty()) sight[path] += label->text;
    for (const auto& child : object.Children()) Read(*child, path + "/" + child->name, sight);
  }

  std::string answers;  // to logins: "auto refused, guest"

 private:
  struct Ear : Object {
    explicit Ear(std::string& answers) : answers(answers) {}
    void Hear(const Integration::INetworkData& message) {
      const std::string command = Integration::TextOf(message["command"]), login = "account/login/";
      if (!command.starts_with(login)) return;
      answers += (answers.empty() ? "" : ", ") + command.substr(login.size());
      if (!Integration::ValueOr(message["success"], true)) answers += " refused";
    }
    std::string& answers;
  };
  Ear ear{answers};
};

}  // namespace

TEST_F(AccountTest, KnowsThePlayerAgain) {
  SignIn();
  EXPECT_EQ(answers, "guest");
  const std::string account = Player()->AccountId();
  Quit();

  SignIn();
  EXPECT_EQ(answers, "auto");
  EXPECT_EQ(Player()->AccountId(), account);
  Quit();

  Platform::Settings::Set("PreviousSessionToken", "of a server that is no more");
  Platform::Settings::Save();
  SignIn();
  EXPECT_EQ(answers, "auto refused, guest");
  EXPECT_EQ(Player()->AccountId(), account);
  player->Watch(2);
  EXPECT_EQ(Dialog(), DialogType::None) << "nobody is asked anything";
  Look("account-guest again");
}

TEST_F(AccountTest, IsGoneForGoodWhenThePlayerWantsIt) {
  SignIn();
  const std::string account = Player()->AccountId();
  server.SetCoins(5);
  IDialogController::Instance()->ShowDialog(DialogType::ConfirmAccountDelete);
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Accept"));
  const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
  ASSERT_TRUE(player->WaitUntil([&] { return gameServer->Is(Integration::ServerProxyState::Disconnected); }));
  player->Watch(20);
  EXPECT_TRUE(gameServer->Is(Integration::ServerProxyState::Disconnected)) << "the app must not come back by itself";
  EXPECT_EQ(Dialog(), DialogType::AccountDeleted);
  Look("account-deleted");
  Quit();

  SignIn();
  EXPECT_EQ(answers, "auto refused, guest");
  EXPECT_NE(Player()->AccountId(), account);
  EXPECT_EQ(server.Coins(), 100'000);
}

// With the social network he takes his account along to other devices.
TEST_F(AccountTest, MovesToTheAccountOfTheSocialNetwork) {
  SignIn();
  const std::string guest = Player()->AccountId();
  Connect();  // he gives up
  EXPECT_EQ(Player()->AccountId(), guest);
  EXPECT_EQ(answers, "guest");

  Platform::LocalSocialNetwork::InUse().account = {"ann", std::numeric_limits<std::int64_t>::max()};
  server.RefuseNext("account/login/facebook");
  Connect();
  EXPECT_EQ(Player()->AccountId(), guest);
  Connect();
  EXPECT_EQ(answers, "guest, facebook refused, facebook");
  const std::string ann = Player()->AccountId();
  EXPECT_EQ(ann, guest) << "she takes along what she has";
  EXPECT_TRUE(player->Tap("Settings"));
  Quit();

  SignIn();
  EXPECT_EQ(answers, "auto");
  EXPECT_EQ(Player()->AccountId(), ann);
}

// He had to look for his password first, and was given up already.
TEST_F(AccountTest, ComesLateFromThePageOfTheSocialNetwork) {
  SignIn();
  auto& network = Platform::LocalSocialNetwork::InUse();
  network.isDeserted = true;
  Queue(MakeCounted<InitiateLoginEvent>(LoginType::Facebook, false));
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::LoggingIn; }));
  player->Watch(1);
  world->Step(60);
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::LoginFailure; }));
  player->Watch(1);
  network.isDeserted = false;
  network.account = {"ann", std::numeric_limits<std::int64_t>::max()};
  IExternalServicesManager::Instance()->FacebookLogin(false, false);
  ASSERT_TRUE(player->WaitUntil([&] { return answers == "guest, facebook"; })) << answers;
  player->Watch(1);
  EXPECT_EQ(Dialog(), DialogType::None) << "his friends can be reached";
}

// From then on the network lets him in. When the server no longer believes it, he still has his account.
TEST_F(AccountTest, ComesBackThroughTheSocialNetwork) {
  SignIn();
  Platform::LocalSocialNetwork::hasFriends = true;  // and knows the player from now on
  ConnectAs("ann");
  const std::string account = Player()->AccountId();
  answers.clear();
  for (const char* const refused : {"account/authenticate", "account/login/facebook"}) server.RefuseNext(refused);
  server.DropConnections();
  EXPECT_TRUE(player->WaitUntil([&] { return answers == "facebook refused, auto"; })) << answers;
  EXPECT_EQ(Player()->AccountId(), account);
  player->Watch(2);
  ConnectAs("ann");
  for (const bool isBelieved : {true, false}) {
    Quit();
    SignIn([&] {
      Platform::LocalSocialNetwork::hasFriends = true;
      Platform::LocalSocialNetwork::InUse().account = {"ann", std::numeric_limits<std::int64_t>::max()};
      if (!isBelieved) server.RefuseNext("account/login/facebook");
    });
    EXPECT_EQ(answers, isBelieved ? "facebook" : "facebook refused, auto");
    EXPECT_EQ(Player()->AccountId(), account);
    player->Watch(2);
    EXPECT_EQ(Dialog(), DialogType::None) << "nobody is asked anything";
  }
}

// On another device he may have connected it with another service.
TEST_F(AccountTest, IsConnectedWithOneServiceOnly) {
  SignIn(
      [&] { server.DistortNext("account/login/guest", "data.player.extension.apple", R"({"appleConnected": true})"); });
  Queue(MakeCounted<InitiateLoginEvent>(LoginType::Facebook, false));
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::OnlyOneAccount; }));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Accept"));
  player->Watch(1);
  EXPECT_EQ(answers, "guest");
  OpenTheGame();
}

// The server cannot look at the receipt before another plays on the same device.
TEST_F(AccountTest, PaysForNobodyElse) {
  SignIn();
  ConnectAs("ann");
  server.RefuseNext("ecommerce/validate/receipt");
  Buy();
  ASSERT_TRUE(player->WaitFor("Dialog_Failure_Purchase(Clone)"));
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::None; }));
  const std::int64_t coins = server.Coins();
  IExternalServicesManager::Instance()->FacebookLogout();
  ConnectAs("bob");
  Quit();
  SignIn();
  player->Watch(5);
  EXPECT_EQ(server.Coins(), 110'000) << "what he began with, and the thanks for connecting";
  IExternalServicesManager::Instance()->FacebookLogout();
  ConnectAs("ann");
  ASSERT_TRUE(player->WaitFor("Popup_Reward_AccountMerged(Clone)")) << "the first time he went on before it opened";
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Button"));
  AwaitDelivery(coins + 50'000);
}

// The server may have heard already that somebody else signs in, and takes what comes next for his.
TEST_F(AccountTest, PaysForNobodyWhoIsAboutToSignIn) {
  SignIn();
  std::function<void(bool)> bank;
  LocalPurchases::askPlayer = [&](const std::string&, auto answer) { bank = answer; };
  Buy();
  ASSERT_TRUE(player->WaitUntil([&] { return bool(bank); }));
  server.SetSilent(true);
  Integration::INetworkManager::Send(Integration::EmailLoginRequest("bob@example.com", "password"));
  Vorq::Network::WebSocketServerProxy::isLogged = true;
  bank(true);
  player->Watch(2);
  Vorq::Network::WebSocketServerProxy::isLogged = false;
  EXPECT_EQ(TakeLog().find("ecommerce/validate/receipt"), std::string::npos);
  EXPECT_NE(OpenPurchases(), "");
  server.DropConnections();
  server.SetSilent(false);
  AwaitDelivery();
  TakeLog();  // it tells of the lost line
}

// The line has broken while he was on the page of the social network, where another account of his is waiting.
TEST_F(AccountTest, PaysForTheGuestBeforeHeBecomesSomebodyElse) {
  SignIn();
  ConnectAs("ann");
  IExternalServicesManager::Instance()->FacebookLogout();
  Quit();
  Platform::Settings::Delete("PreviousSessionToken");
  Platform::Settings::Save();
  SignIn();
  const std::string guest = Player()->AccountId();
  std::function<void(bool)> bank;
  LocalPurchases::askPlayer = [&](const std::string&, auto answer) { bank = answer; };
  Buy();
  ASSERT_TRUE(player->WaitUntil([&] { return bool(bank); }));
  auto& network = Platform::LocalSocialNetwork::InUse();
  network.account = {"ann", std::numeric_limits<std::int64_t>::max()};
  network.LogIn({}, [](const auto&) {});
  const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
  gameServer->ServerDisconnectedEvent.Add({&world->Root(), [&] { bank(true); }});
  gameServer->ServerReadyEvent.Add(
      {&world->Root(), [] { IExternalServicesManager::Instance()->FacebookLogin(false, false); }});
  server.DropConnections();
  ASSERT_TRUE(player->WaitUntil([&] { return answers == "guest, facebook"; })) << answers;
  EXPECT_NE(Player()->AccountId(), guest);
  ASSERT_TRUE(player->WaitUntil([&] { return OpenPurchases().empty(); }))
      << "nothing waits until he is the guest again";
}

// What he has paid for as a guest comes along into the account with which his own is merged. The server names that one
// before it answers his sign-in.
TEST_F(AccountTest, TakesAlongWhatHeHasPaidFor) {
  SignIn();
  ConnectAs("ann");
  server.SetCoins(7);
  IExternalServicesManager::Instance()->FacebookLogout();
  Quit();
  Platform::Settings::Delete("PreviousSessionToken");
  Platform::Settings::Save();
  SignIn();
  server.RefuseNext("ecommerce/validate/receipt");
  Buy();
  ASSERT_TRUE(player->WaitFor("Dialog_Failure_Purchase(Clone)"));
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::None; }));
  server.DistortNext("account/login/facebook", "data.showDialog", "\"accountMerge\"");
  ConnectAs("ann");
  ASSERT_TRUE(player->WaitFor("Popup_Reward_AccountMerged(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Button"));
  AwaitDelivery(60'007);
}

// It came in a letter, and he types it when he finds the place for it.
TEST_F(AccountTest, TakesAFriendsCodeAmongTheGifts) {
  SignIn();
  ConnectAs("ann");
  const std::string ann = Player()->AccountId();
  IExternalServicesManager::Instance()->FacebookLogout();
  ConnectAs("bob");
  server.Give("PlayerLevel", 5);
  Quit();
  SignIn();
  CloseAllPopups();
  ASSERT_TRUE(player->Tap("Footer_Gifting(Clone)"));
  ASSERT_TRUE(player->WaitFor("Popup_Gifting(Clone)"));
  player->Watch(1);
  const std::string entry = "Popup_ReferralCode_Entry(Clone)";
  for (const bool hasIt : {false, true}) {
    ASSERT_TRUE(player->Tap("Buttons/Code"));
    ASSERT_TRUE(player->WaitFor(entry));
    player->Watch(1);
    if (hasIt) break;
    ASSERT_TRUE(player->Tap(entry + "/Redeem"));
    player->Watch(1);
    ASSERT_TRUE(player->Tap(entry + "/Close")) << "it waits for his code";
    player->Watch(1);
  }
  const std::int64_t coins = server.Coins();
  ASSERT_TRUE(player->Tap(entry + "/Code"));
  Input::Type("quen" + ann.substr(ann.size() - 4));
  player->Watch(0.1f);
  ASSERT_TRUE(player->Tap(entry + "/Redeem"));
  ASSERT_TRUE(player->WaitFor("Popup_ReferralCode_Reward(Clone)", 5));
  EXPECT_GT(server.Coins(), coins);
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Popup_ReferralCode_Reward(Clone)/Button"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Buttons/Store")) << "which has taken its place";
  EXPECT_TRUE(player->WaitFor("Store_Default(Clone)", 5));
  CloseAllPopups();
  ExpectTheBalanceOfTheServer();
}

// The server names the next player before it answers his sign-in.
TEST_F(AccountTest, SeesNothingOfThePrizesOfTheLastPlayer) {
  SignIn();
  ConnectAs("ann");
  const std::string ann = Player()->AccountId();
  const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
  for (const char* id : {"1", "2", "3"}) {
    gameServer->ServerMessageEvent(FromJson(fmt::format(
        R"({{"type": "NOTIFICATION", "command": "LevelUp", "requestId": "{}", "data": {{"totalCoinRewards": 70000,
             "totalVIPXPRewards": 0, "endLevel": 9}}}})",
        id)));
  }
  IExternalServicesManager::Instance()->FacebookLogout();
  ConnectAs("bob");
  EXPECT_NE(Player()->AccountId(), ann);
  EXPECT_EQ(TextOf("Coins"), "100,000");
}

// He starts the app and looks around. Then she plays on it, who has everything. After her he finds what he found
// before.
TEST_F(AccountTest, KnowsNothingOfThePlayerBefore) {
  const auto comes = [&](const std::string& name, const std::map<std::string, int>& presents) {
    ConnectAs(name);
    for (const auto& [kind, amount] : presents) server.Give(kind, amount);
    ComeHomeAgain();
    CloseAllPopups();
    return LookAround();
  };
  SignIn();
  comes("ann", {});  // where others play there are friends' codes to use
  IExternalServicesManager::Instance()->FacebookLogout();
  comes("bob", {{"PlayerLevel", 20}});
  Quit();
  SignIn();
  const Sight before = comes("bob", {});

  IExternalServicesManager::Instance()->FacebookLogout();
  comes("ann", {{"PlayerLevel", 40}, {"Diamonds", 50}, {"BingoBalls", 50}, {"CardCollectBoosterPackLarge", 3}});
  IExternalServicesManager::Instance()->FacebookLogout();
  const Sight after = comes("bob", {});
  std::string differences;
  for (const auto& [sight, other, time] : {std::tuple(&before, &after, "before"), {&after, &before, "after"}}) {
    for (const auto& [path, text] : *sight) {
      const auto found = other->find(path);
      if (found != other->end() && found->second == text) continue;
      differences += fmt::format("{}: {} \"{}\"\n", time, path, text);
    }
  }
  EXPECT_EQ(differences, "");
}

// The network knows him from another time, and he has played as a guest since. The server tells of the lobby while he
// still reads that he plays with another account.
TEST_F(AccountTest, FindsHisWayBackFromHisOtherAccount) {
  const auto signIn = [this] {
    SignIn([] {
      Platform::LocalSocialNetwork::hasFriends = true;
      Platform::LocalSocialNetwork::InUse().account = {"ann", std::numeric_limits<std::int64_t>::max()};
    });
  };
  signIn();
  const std::string other = Player()->AccountId();
  Connect();
  IExternalServicesManager::Instance()->FacebookLogout();
  Quit();
  Platform::Settings::Delete("PreviousSessionToken");
  Platform::Settings::Save();

  signIn();
  const std::string guest = Player()->AccountId();
  server.SetCoins(1234);
  const auto expectTheLobbyOf = [&](const std::string& account) {
    ASSERT_TRUE(player->WaitFor("Dialog_Message_AccountSwitchAlert(Clone)"));
    player->Watch(2);
    Look("account-switched");
    ASSERT_TRUE(player->Tap("Dialog_Message_AccountSwitchAlert(Clone)/Accept"));
    player->Watch(3);
    EXPECT_EQ(Player()->AccountId(), account);
    EXPECT_TRUE(player->Find("Footer_Gifting(Clone)"));
    EXPECT_FALSE(player->Find("MiniIcon_Panel(Clone)"));
    EXPECT_TRUE(player->Tap("Settings"));
  };
  OpenTheGame();
  Queue(MakeCounted<InitiateLoginEvent>(LoginType::Facebook, false));
  expectTheLobbyOf(other);
  Quit();

  signIn();
  EXPECT_EQ(answers, "facebook");
  EXPECT_EQ(Player()->AccountId(), other);
  EXPECT_EQ(Dialog(), DialogType::None) << "he knows it by now";
  OpenSettings();
  ASSERT_TRUE(player->Tap("Friends"));
  player->Watch(0.5f);
  ASSERT_TRUE(player->Tap("Disconnect"));
  expectTheLobbyOf(guest);
  EXPECT_EQ(server.Coins(), 1234);
}

TEST_F(AccountTest, ConnectsAgainWhenTheLineHasBroken) {
  SignIn();
  const std::string account = Player()->AccountId();
  Platform::LocalSocialNetwork::InUse().account = {"ann", std::numeric_limits<std::int64_t>::max()};
  for (const bool isInTunnel : {true, false}) {
    server.SetSilent(isInTunnel);
    Queue(MakeCounted<InitiateLoginEvent>(LoginType::Facebook, false));
    ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::LoggingIn; }));
    player->Watch(1);
    if (isInTunnel) server.DropConnections();
    server.SetSilent(false);
    ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::None; }, 15));
    EXPECT_EQ(Player()->AccountId(), account);
    if (isInTunnel) IExternalServicesManager::Instance()->FacebookLogout();
    player->Watch(1);
  }
}

TEST_F(AccountTest, WaitsForNoServiceThatDoesNotAnswer) {
  for (const char* login : {"guest", "auto"}) {
    SignIn([] { Platform::LocalSocialNetwork::InUse().isSilent = true; });
    EXPECT_EQ(answers, login);
    EXPECT_LT(Clock::RealNow(), 8);
    Quit();
  }
}

TEST_F(AccountTest, KeepsTheTokenSecret) {
  Platform::Settings::Load();
  Start();
  Integration::ErrorLogger::Instance().StartSessionLog();
  EnterTheLobby();
  const std::string token = Platform::Settings::GetText("PreviousSessionToken");
  ASSERT_FALSE(token.empty());
  Platform::Log::Warning("a message that quotes it: " +
                         Integration::ObjectData("", {Integration::StringData("appToken", token)}).ToString());
  Quit();
  EXPECT_EQ(TakeLog().find(token), std::string::npos);
  int files = 0;
  for (const auto& each : std::filesystem::recursive_directory_iterator(folder.path)) {
    if (!each.is_regular_file()) continue;
    ++files;
    EXPECT_EQ(Platform::ReadFile(each.path()).find(token), std::string::npos) << each.path();
  }
  EXPECT_GT(files, 3);
}

TEST_F(AccountTest, GetsWhatHeBuys) {
  SignIn();
  Buy();
  player->Watch(0.5f);
  Look("purchase-processing");
  ASSERT_TRUE(player->WaitFor("Dialog_Success_Purchase(Clone)"));
  player->Watch(0.7f);
  Look("purchase-success");
  AwaitDelivery();
  Look("purchase-coins");
  Quit();

  SignIn();
  Buy();
  server.DistortNext("PurchaseValidationSuccess", "data", "null");
  EXPECT_TRUE(player->WaitFor("Dialog_Success_Purchase(Clone)", 10)) << "that it was good is enough";
  TakeLog();  // the app store does not know yet which purchase it was
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::None; }));
  const std::int64_t coins = server.Coins();
  Buy();
  EXPECT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::None; }, 10)) << "now it does";
  Buy();
  AwaitDelivery(coins + 50'000);
}

// Another casino's server would take a receipt for which nobody has paid.
TEST_F(AccountTest, HearsThatTheDeviceHasNoServices) {
  Platform::standInsServe = false;
  SignIn();
  player->Watch(2);
  Queue(MakeCounted<InitiatePurchaseCheckoutEvent>(Coins()));
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::IapFailedToInit; }));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Accept"));
  player->Watch(1);
  Queue(MakeCounted<InitiateLoginEvent>(LoginType::Facebook, false));
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::LoginFailure; }));
  player->Watch(1);
  Look("no social network");
  ASSERT_TRUE(player->Tap("Accept"));
  player->Watch(5);
  EXPECT_EQ(Dialog(), DialogType::None);
  EXPECT_FALSE(IIntegratedAdsProxy::Instance()->CheckAvailability(AdType::GiftCollect));
  EXPECT_EQ(server.Coins(), 100'000);
  EXPECT_NE(TakeLog(), "");
}

// He approves the payment in the app of his bank, while the casino rests.
TEST_F(AccountTest, TakesHisTimeToPay) {
  asksForPayment = true;
  SignIn();
  Buy();
  Clock::SetTimeScale(0);
  world->Step(300);
  Clock::SetTimeScale(1);
  player->Watch(1);
  EXPECT_EQ(Dialog(), DialogType::PurchaseProcessing) << "he would buy it once more";
  ASSERT_TRUE(player->Tap("Pay"));
  AwaitDelivery();
}

// His payment fails in the moment in which the server sends him away.
TEST_F(AccountTest, ComesBackWhenHisSessionEndsOverAPurchase) {
  SignIn();
  LocalPurchases::Answer pay;
  LocalPurchases::askPlayer = [&](const std::string&, LocalPurchases::Answer answer) { pay = std::move(answer); };
  Buy();
  ASSERT_TRUE(player->WaitUntil([&] { return bool(pay); }));
  server.EndSessions();
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::ErrorConnectionTimeout; }));
  LocalPurchases::InUse().failure = Purchases::Failure::PaymentDeclined;
  pay(true);
  ASSERT_TRUE(player->WaitFor("Dialog_Message_ReconnectTimeout(Clone)", 5));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Accept"));
  EXPECT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::None; }, 15));
  TakeLog();  // it tells of the payment
}

// Another dialog takes the place of the one that he has just asked for. A gift card shows the same.
TEST_F(AccountTest, IsNotAskedLaterForAPurchaseThatWasInterrupted) {
  SignIn();
  bool isAsked = false;
  LocalPurchases::askPlayer = [&](const std::string&, const LocalPurchases::Answer&) { isAsked = true; };
  const auto dialogs = IDialogController::Instance();
  Queue(MakeCounted<InitiatePurchaseCheckoutEvent>(Coins()));
  dialogs->ShowDialog(DialogType::PurchaseFailure);
  player->Watch(1);
  dialogs->HideDialog(DialogType::PurchaseFailure);
  player->Watch(1);
  dialogs->DialogHiddenEvent(DialogType::GiftCardPrompt, true);
  ASSERT_TRUE(player->WaitUntil([&] { return dialogs->IsDialogOfTypeShown(DialogType::PurchaseProcessing); }));
  player->Watch(2);
  EXPECT_FALSE(isAsked);
}

TEST_F(AccountTest, PaysWithDiamonds) {
  SignIn();
  ProductData product = Coins();
  product.ProductId = "coins_for_diamonds";
  product.CurrencyType = ProductCurrencyType::Diamonds;
  const auto buy = [&](DialogType end = DialogType::None) {
    Queue(MakeCounted<InitiatePurchaseCheckoutEvent>(product));
    ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::PurchaseProcessingDiamonds; }));
    ASSERT_TRUE(player->WaitUntil([&] { return Dialog() == end; }));
    player->Watch(8);
  };
  buy();
  EXPECT_EQ(Player()->DiamondBalance(), 40);
  EXPECT_EQ(TextOf("Coins"), "112,000");
  TakeLog();  // the lobby shows no diamonds yet that could fly
  server.RefuseNext("ecommerce/ingame/purchase");
  buy();
  EXPECT_EQ(Player()->DiamondBalance(), 40);
  EXPECT_EQ(TextOf("Coins"), "112,000");
  server.DamageNextAnswer("ecommerce/ingame/purchase");
  buy(DialogType::AnswerLost);  // nobody waits for it for ever
  EXPECT_EQ(Player()->DiamondBalance(), 30) << "and he sees how things stand";
  ASSERT_TRUE(player->Tap("Accept"));
  server.DropConnections();
  player->Watch(8);
  EXPECT_EQ(Dialog(), DialogType::None) << "nor once more after a tunnel";
  EXPECT_EQ(Player()->DiamondBalance(), 30);
  EXPECT_NE(TakeLog(), "");
}

TEST_F(AccountTest, PaysNothingForWhatHeDoesNotGet) {
  SignIn();
  Buy();
  LocalPurchases::InUse().failure = Purchases::Failure::UserCancelled;
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::None; }));
  EXPECT_EQ(TakeLog(), "") << "whoever changes his mind does nothing wrong";

  player->Watch(1);
  Buy();
  LocalPurchases::InUse().failure = Purchases::Failure::PaymentDeclined;
  ASSERT_TRUE(player->WaitFor("Dialog_Failure_Purchase(Clone)"));
  player->Watch(0.7f);
  Look("purchase-failure");
  EXPECT_NE(TakeLog().find("PaymentDeclined"), std::string::npos);
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::None; }));
  EXPECT_EQ(server.Coins(), 100'000);

  // The server finds that the receipt is for something else.
  LocalPurchases::InUse().failure.reset();
  ProductData dearer = Coins();
  dearer.StoreId = "practice.coins.tiny";
  player->Watch(1);
  Buy(dearer);
  ASSERT_TRUE(player->WaitFor("Dialog_Failure_Purchase(Clone)"));
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::None; }));
  EXPECT_EQ(server.Coins(), 100'000);
  EXPECT_EQ(OpenPurchases(), "");
  Quit();

  // Told once more while the casino still loads, as nobody had heard it before the app was closed.
  server.DistortNext("MysteryBonusUpdate", "command", R"("PurchaseValidationFailure")");
  SignIn();
  EXPECT_TRUE(player->WaitFor("Dialog_Failure_Purchase(Clone)"));
  TakeLog();  // this one names no product
}

// The line breaks over it, and the server doesn't say what has become of it.
TEST_F(AccountTest, IsNotHeldByAPurchaseThatNobodyMentionsAgain) {
  SignIn();
  Buy();
  server.SetSilent(true);
  ASSERT_TRUE(player->WaitUntil([&] { return server.Coins() == 150'000; }));
  server.DistortNext("PurchaseValidationSuccess", "command", R"("Lost")");
  server.DropConnections();
  server.SetSilent(false);
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::PurchaseProcessing; }));
  EXPECT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::None; }, 40));
  player->Watch(1);
  OpenTheGame();
  TakeLog();  // it tells of the lost line
}

// Whatever happens between the payment and the goods, they come, and they come once.
TEST_F(AccountTest, GetsHisGoodsThroughEveryInterruption) {
  std::int64_t coins = 100'000;
  const std::function<void()> interruptions[] = {
      // The app is closed before the server has seen the receipt,
      [&] {
        ASSERT_TRUE(player->WaitUntil([&] {
          server.DropConnections();
          return !OpenPurchases().empty();
        }));
        Kill();
        SignIn();
      },
      // or before it has heard that it was good.
      [&] {
        server.SetSilent(true);
        ASSERT_TRUE(player->WaitUntil([&] { return server.Coins() == coins; }));
        Kill();
        server.SetSilent(false);
        SignIn();
      },
      // The app goes on, and hears later only that the server knows the receipt.
      [&] {
        server.SetSilent(true);
        ASSERT_TRUE(player->WaitUntil([&] { return server.Coins() == coins; }));
        server.DistortNext("PurchaseValidationSuccess", "command", R"("ClearPurchaseStoreId")");
        server.DropConnections();
        server.SetSilent(false);
        EXPECT_TRUE(player->WaitFor("Dialog_Success_Purchase(Clone)", 5)) << "he would pay again";
      },
      // The app forgets what the player has paid for.
      [&] {
        ASSERT_TRUE(player->WaitUntil([&] {
          server.DropConnections();
          return !OpenPurchases().empty();
        }));
        for (const char* memory : {"productId", "productStoreId"}) Platform::Settings::Delete(memory);
        Platform::Settings::Save();
        Kill();
        SignIn();
      },
      // The line breaks, and the app goes on.
      [&] {
        ASSERT_TRUE(player->WaitUntil([&] {
          server.DropConnections();
          return !OpenPurchases().empty();
        }));
      },
      // The server cannot look at it now.
      [&] {
        server.RefuseNext("ecommerce/validate/receipt");
        ASSERT_TRUE(player->WaitFor("Dialog_Failure_Purchase(Clone)"));
        Quit();
        server.RefuseNext("ecommerce/validate/receipt");
        SignIn();
        EXPECT_FALSE(player->WaitFor("Dialog_Failure_Purchase(Clone)", 5)) << "he has bought nothing today";
        EXPECT_NE(OpenPurchases(), "");
        Quit();
        SignIn();
      },
      // It can later, when the line has been lost in between.
      [&] {
        server.RefuseNext("ecommerce/validate/receipt");
        ASSERT_TRUE(player->WaitFor("Dialog_Failure_Purchase(Clone)"));
        ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::None; }));
        server.DropConnections();
      },
      // He doesn't wait for that, and buys it once more.
      [&] {
        server.RefuseNext("ecommerce/validate/receipt");
        ASSERT_TRUE(player->WaitFor("Dialog_Failure_Purchase(Clone)"));
        ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::None; }));
        Buy();
      }};
  for (const auto& interrupt : interruptions) {
    SCOPED_TRACE(&interrupt - interruptions);
    SignIn();
    server.Give("VIPXP", -20);  // what this pack brings: with a higher tier the next ones would hold more coins
    Buy();
    coins += 50'000;
    interrupt();
    AwaitDelivery(coins);
    Quit();
    SignIn();
    AwaitDelivery(coins);
    Quit();
    TakeLog();  // it tells of the lost lines
  }
}
