#include <sstream>

#include "FromJson.h"
#include "TemporaryFolder.h"
#include "base/commands/Session.h"
#include "base/commands/offers/Store.h"
#include "casino/services/ExternalServicesManager.h"
#include "games/core/GameTest.h"
#include "network/requests/AuthenticateUserRequest.h"
#include "network/requests/login/FacebookLoginRequest.h"
#include "platform/services/local/LocalPurchases.h"
#include "platform/storage/KeptFile.h"
#include "platform/storage/Settings.h"
#include "practice/server/GameServer.h"

namespace Vorq::Casino {
namespace {

using Integration::INetworkManager;
using Integration::NetworkUtils;

// To the practice server and back. What is on its way when the line breaks is lost.
class Line : public Integration::TestGameServer {
 public:
  void CallServer(const INetworkData& request) override {
    if (!ready) return;
    Practice::Json frame = Practice::Json::Parse(NetworkUtils::TransformRequestData(request));
    frame["requestId"] = std::to_string(++requestCount);
    if (!token.empty()) frame["params"]["appToken"] = token;
    server->Hear(1, frame.Write());
  }
  void Deliver() {
    for (const std::string& text : std::exchange(onTheirWay, {})) {
      const INetworkData message = FromJson(text);
      if (const INetworkData given = message["data"]["appToken"]) token = given.GetStringData();
      const std::string command = message["command"].GetStringData();
      const bool isSignIn = Integration::IsLogin(command) || command == ServerCommands::AuthenticateUser;
      if (const INetworkData player = message["data"]["player"]; isSignIn && player) {
        playing = player["accountId"].GetStringData();
      }
      const INetworkData success = message["success"];
      (!success || success.GetBoolData() ? ServerMessageEvent : ServerErrorEvent)(message);
    }
  }
  void Break() {
    onTheirWay.clear();
    if (ready) SetReady(false);
  }

  static inline Practice::GameServer* server = nullptr;
  static inline std::vector<std::string> onTheirWay;
  static inline std::string playing;  // the account

 private:
  static inline int requestCount = 0;
  std::string token;
};

class Lines : public Object, public virtual INetworkManager {
 public:
  void Init() override {}
  Ref<Integration::IServerProxy> SelectProxy(Integration::ServerProxy) const override {
    return const_cast<Line*>(&line);
  }
  Line line;
};

// A device that buys diamonds from the casino. Everything may happen to it.
class RandomPurchasesTest : TemporaryFolder, public LogTest {
 protected:
  RandomPurchasesTest() {
    Platform::Workers::isInstant = true;
    Line::server = &server;
    server.send = [](Practice::GameServer::Client, const std::string& text) { Line::onTheirWay.push_back(text); };
    server.describeContent = [] { return Practice::Json(); };
    Platform::LocalPurchases::askPlayer = [this](const std::string&, Platform::LocalPurchases::Answer answer) {
      answer(true);
      NoteReceipts();
    };
    Start();
  }
  ~RandomPurchasesTest() override { Platform::LocalPurchases::askPlayer = nullptr; }

  void Start() {
    Line::onTheirWay.clear();
    Platform::Settings::Load();
    world = std::make_unique<World>();
    INetworkManager::Use<Lines>();
    Integration::ICasinoManager::Use<Integration::TestCasino>();
    Integration::IFacebookSession::Use<FacebookProxy>();
    IExternalServicesManager::Use<ExternalServicesManager>();
    Services().Init();
    server.Greet(1);
    Services().GuestLogin(false);
    Wait(4);
  }
  void Kill() { world.reset(); }

  static IExternalServicesManager& Services() { return *IExternalServicesManager::Instance(); }
  Line& TheLine() { return dynamic_cast<Lines&>(*INetworkManager::Instance()).line; }
  void Wait(int halfSeconds) {
    for (int i = 0; i < halfSeconds; ++i) {
      TheLine().Deliver();
      world->Step(0.5f);
    }
  }
  void Reconnect() {
    if (TheLine().ready) return;
    TheLine().SetReady(true);
    INetworkManager::Send(Integration::AuthenticateUserRequest("", {}));
  }
  // Something goes wrong, or well again.
  void LetSomethingHappen() {
    switch (random.Range(0, 12)) {
      case 0:
        return TheLine().Break();
      case 1:
      case 2:
        return Reconnect();
      case 3:
        server.refusedCommands.insert(ServerCommands::ValidatePurchaseReceipt);
        return;
      case 4:
        if (random.Range(0, 4) > 0) return;
        Kill();
        if (mayForget && random.Range(0, 3) == 0) std::filesystem::remove(path / "settings.json");
        return Start();
      default:
        return;
    }
  }

  // What is sold for money: the ids in the casino and in the app store, and how many diamonds are in it.
  struct Pack {
    std::string id, storeId;
    std::int64_t diamonds;
  };
  static std::vector<Pack> Packs() {
    std::vector<Pack> packs;
    const Practice::Json table = Practice::Json::Read("practice/server/data/offers/store.json");
    for (const auto& [name, page] : table["diamondStore"]["tabs"].Members()) {
      for (const Practice::Json& pack : page["inventory"].Items()) {
        if (!pack["priceList"]["USD"]) continue;
        packs.push_back({pack["id"].Text(), pack["storeId"].Text(), pack["deliverables"]["Diamonds"]["amount"].Long()});
      }
    }
    return packs;
  }
  // What the app store has taken money for: receipts, by what they are for.
  void NoteReceipts() {
    std::istringstream open(Platform::KeptFile("open-purchases").Read());
    for (std::string storeId, receipt; open >> storeId >> receipt;) paid[receipt] = storeId;
  }

  Practice::GameServer server{"practice/server/data", 1};
  std::unique_ptr<World> world;
  std::map<std::string, std::string> paid;
  bool mayForget = true;
  Engine::Random random{7};
};

}  // namespace

TEST_F(RandomPurchasesTest, ArePaidOnceAndDeliveredOnce) {
  const std::vector<Pack> packs = Packs();
  std::map<std::string, std::int64_t> diamondsIn;
  for (const Pack& pack : packs) diamondsIn[pack.storeId] = pack.diamonds;
  const std::int64_t before = server.LastPlayer()->Has("Diamonds");
  for (int purchase = 0; purchase < 1000; ++purchase) {
    const Pack& pack = packs[static_cast<size_t>(random.Range(0, static_cast<int>(packs.size())))];
    Services().PurchaseProduct(pack.id, pack.storeId);
    for (int moment = random.Range(1, 5); moment > 0; --moment) {
      LetSomethingHappen();
      Wait(1);
    }
  }
  for (int start = 0; start < 3; ++start) {
    server.refusedCommands.clear();
    Reconnect();
    Wait(8);
    Kill();
    Start();
    Wait(8);
  }
  std::int64_t diamonds = before;
  for (const auto& [receipt, storeId] : paid) diamonds += diamondsIn.at(storeId);
  EXPECT_GT(paid.size(), 300u) << "most things went well";
  EXPECT_EQ((*server.LastPlayer())["store"]["receipts"].Items().size(), paid.size());
  EXPECT_EQ(server.LastPlayer()->Has("Diamonds"), diamonds);
  EXPECT_EQ(Platform::KeptFile("open-purchases").Read(), "") << "nothing is left open";
}

// Two share a device with a guest, and each buys other packs.
TEST_F(RandomPurchasesTest, AreDeliveredToWhoeverHasPaid) {
  mayForget = false;
  const std::vector<Pack> packs = Packs();
  std::vector<std::string> accounts;
  const auto signIn = [&](int who) {
    Reconnect();
    if (who == 2) return Services().GuestLogin(false);
    INetworkManager::Send(Integration::FacebookLoginRequest(who == 0 ? "ann" : "bob"));
  };
  for (const int who : {0, 1, 2}) {
    signIn(who);
    Wait(1);
    accounts.push_back(Line::playing);
  }
  const std::int64_t before = server.LastPlayer()->Has("Diamonds");
  for (int purchase = 0; purchase < 1000; ++purchase) {
    const Pack& pack = packs[static_cast<size_t>(random.Range(0, static_cast<int>(packs.size())))];
    const auto buyer = static_cast<size_t>(&pack - packs.data()) % accounts.size();
    if (Line::playing == accounts[buyer]) Services().PurchaseProduct(pack.id, pack.storeId);
    for (int moment = random.Range(1, 5); moment > 0; --moment) {
      if (random.Range(0, 5) == 0) signIn(random.Range(0, 3));
      LetSomethingHappen();
      Wait(1);
    }
  }
  for (const int who : {0, 1, 2, 0, 1, 2}) {
    server.refusedCommands.clear();
    signIn(who);
    Wait(8);
  }
  std::map<std::string, std::int64_t> diamonds;
  for (const auto& [receipt, storeId] : paid) {
    const auto pack = std::ranges::find(packs, storeId, &Pack::storeId);
    diamonds[accounts[static_cast<size_t>(pack - packs.begin()) % accounts.size()]] += pack->diamonds;
  }
  EXPECT_EQ(diamonds.size(), accounts.size());
  for (auto& [device, player] : server.Players()) {
    EXPECT_EQ(player.Has("Diamonds"), before + diamonds[player["id"].Text()]) << device;
  }
  EXPECT_EQ(Platform::KeptFile("open-purchases").Read(), "") << "nothing is left open";
  TakeLog();  // who was asked to pay twice has paid once
}

}  // namespace Vorq::Casino
