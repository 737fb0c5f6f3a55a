#include <sstream>

#include "FromJson.h"
#include "TemporaryFolder.h"
#include "base/commands/offers/Store.h"
#include "casino/services/ExternalServicesManager.h"
#include "games/core/GameTest.h"
#include "network/requests/AuthenticateUserRequest.h"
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
        if (random.Range(0, 3) == 0) std::filesystem::remove(path / "settings.json");
        return Start();
      default:
        return;
    }
  }

  // What the app store has taken money for: receipts, by what they are for.
  void NoteReceipts() {
    std::istringstream open(Platform::KeptFile("open-purchases").Read());
    for (std::string storeId, receipt; open >> storeId >> receipt;) paid[receipt] = storeId;
  }

  Practice::GameServer server{"practice/server/data", 1};
  std::unique_ptr<World> world;
  std::map<std::string, std::string> paid;
  Engine::Random random{7};
};

}  // namespace

TEST_F(RandomPurchasesTest, ArePaidOnceAndDeliveredOnce) {
  std::vector<std::pair<std::string, std::string>> packs;  // by their ids in the casino and in the app store
  std::map<std::string, std::int64_t> diamondsIn;
  const Practice::Json table = Practice::Json::Read("practice/server/data/offers/store.json");
  for (const auto& [name, page] : table["diamondStore"]["tabs"].Members()) {
    for (const Practice::Json& pack : page["inventory"].Items()) {
      if (!pack["priceList"]["USD"]) continue;
      packs.emplace_back(pack["id"].Text(), pack["storeId"].Text());
      diamondsIn[pack["storeId"].Text()] = pack["deliverables"]["Diamonds"]["amount"].Long();
    }
  }
  const std::int64_t before = server.LastPlayer()->Has("Diamonds");
  for (int purchase = 0; purchase < 1000; ++purchase) {
    const auto& [product, storeId] = packs[static_cast<size_t>(random.Range(0, static_cast<int>(packs.size())))];
    Services().PurchaseProduct(product, storeId);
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

}  // namespace Vorq::Casino
