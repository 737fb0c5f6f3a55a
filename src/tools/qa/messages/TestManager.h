#pragma once

#include "base/INetworkData.h"
#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino::Manager {

using Integration::INetworkData;

// Makes up messages of the server, so that a popup, a toast or a panel can be seen without waiting for what leads to
// it:
//
//   TestManager::Instance().Test(*casino->EventQueueModel(), "TestBigWin", "GreatWin");
class TestManager {
 public:
  static TestManager& Instance();

  // Hands the message to a model as if it had just come. Some come only with a spin that has won.
  void Test(IDataUpdateModel& component, const std::string& name, const std::string& type = "",
            const INetworkData& receivedData = {}) const;
  // The first of them when there are more. Throws when there is no such message.
  INetworkData Message(const std::string& name, const std::string& type = "") const;
  static bool ComesWithWin(const std::string& name);
  static bool CheckWinning(const INetworkData& receivedData);

  // All of them, as they stand in a menu: "TestBigWin.GreatWin"
  std::vector<std::string> Labels() const;

 private:
  TestManager() = default;
};

}  // namespace Vorq::Casino::Manager
