/*
 * Puts test versions of the network, the casino, the cabinet, the bundles and the list of games in
 * place of the real ones, together with the real game layer. A test derives from the fixture and
 * reaches the replacements through its accessors. They are registered in the base constructor, so
 * they are there before the members of a derived fixture are built.
 */
#pragma once

#include "TestBundles.h"
#include "TestCabinet.h"
#include "TestCasino.h"
#include "TestGameServer.h"
#include "WorldTest.h"
#include "cabinet/hosting/GameLayer.h"
#include "integration/games/IAvailableGames.h"

namespace Games::Shared {

using namespace Integration;
using namespace Integration::CabinetInterface;

// A casino with a single game.
class OneGame : public Object, public virtual IAvailableGames {
 public:
  void Init(const Event<>&) override {}
  bool IsReady() const override { return true; }
  std::vector<AvailableGame> AllGames() const override { return {game}; }
  const AvailableGame* Find(const std::string& name) const override {
    // Points into this object, so the result is valid only as long as the list itself.
    return name == game.WorkingName ? &game : nullptr;
  }

 private:
  AvailableGame game{"TestGame", "BaseGame", {}};
};

// For parts of a game that talk to the casino, the cabinet or the server.
class GameTest : public WorldTest {
 protected:
  GameTest() {
    INetworkManager::Use<TestNetwork>();
    ICasinoManager::Use<TestCasino>();
    ICabinetManager::Use<TestCabinet>();
    IAssetBundleManager::Use<TestBundles>();
    IAvailableGames::Use<OneGame>();
    IGameLayer::Use<Vorq::Cabinet::GameLayer>();
  }

  // These casts are to references: if another manager has taken the place, they throw instead of
  // giving null.
  TestGameServer& Server() { return dynamic_cast<TestNetwork&>(*INetworkManager::Instance()).gameServer; }
  TestCasino& Casino() { return dynamic_cast<TestCasino&>(*ICasinoManager::Instance()); }
  TestCabinet& Cabinet() { return dynamic_cast<TestCabinet&>(*ICabinetManager::Instance()); }
};

}  // namespace Games::Shared
