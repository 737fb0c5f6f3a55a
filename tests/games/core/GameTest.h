#pragma once

#include "TestCabinet.h"
#include "TestCasino.h"
#include "TestGameLayer.h"
#include "TestGameServer.h"
#include "WorldTest.h"

namespace Games::Shared {

using namespace Integration;
using namespace Integration::CabinetInterface;

// For parts of a game that talk to the casino, the cabinet or the server.
class GameTest : public WorldTest {
 protected:
  GameTest() {
    INetworkManager::Use<TestNetwork>();
    ICasinoManager::Use<TestCasino>();
    ICabinetManager::Use<TestCabinet>();
    IGameLayer::Use<TestGameLayer>();
  }

  TestGameServer& Server() { return dynamic_cast<TestNetwork&>(*INetworkManager::Instance()).gameServer; }
  TestCasino& Casino() { return dynamic_cast<TestCasino&>(*ICasinoManager::Instance()); }
  TestCabinet& Cabinet() { return dynamic_cast<TestCabinet&>(*ICabinetManager::Instance()); }
};

}  // namespace Games::Shared
