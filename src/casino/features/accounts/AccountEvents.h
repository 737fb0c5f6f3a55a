#pragma once

#include "casino/events/server/ServerEventData.h"
#include "casino/model/player/PlayerTypes.h"

namespace Vorq::Casino {

// Opens a certain screen of the account. The server names it; the screens know their names.
class TriggerAccountManagementScreenEvent final : public ServerEventData {
 public:
  TriggerAccountManagementScreenEvent();
  TriggerAccountManagementScreenEvent(const std::string& defaultScreen, bool isCancelAllowed);
  void ParseData(const INetworkData& data) override;
  static bool NamesAScreen(const INetworkData& data);

  std::string DefaultScreen, LastFormattedNumber;
  std::vector<LoginType> EnabledLoginTypes;
  bool IsCancelAllowed = false, IsGuestLoginAllowed = false, VerifyNumber = false;
};

}  // namespace Vorq::Casino
