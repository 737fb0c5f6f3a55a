#include "AccountEvents.h"

#include "base/commands/players/Account.h"
#include "casino/model/AccountScreenType.h"

namespace Vorq::Casino {

static const ServerEvent<TriggerAccountManagementScreenEvent> accountScreen(
    ServerCommands::TriggerAccountManagementScreen, TriggerAccountManagementScreenEvent::NamesAScreen);

TriggerAccountManagementScreenEvent::TriggerAccountManagementScreenEvent()
    : ServerEventData(ServerCommands::TriggerAccountManagementScreen, EventPriority::TriggerAccountManagementPopup,
                      Repeat::IsAbsorbed) {
  SetView("casino_mobile/Popup_AccountManagement");
}

TriggerAccountManagementScreenEvent::TriggerAccountManagementScreenEvent(const std::string& defaultScreen,
                                                                         bool isCancelAllowed)
    : TriggerAccountManagementScreenEvent() {
  DefaultScreen = defaultScreen;
  IsCancelAllowed = isCancelAllowed;
}

bool TriggerAccountManagementScreenEvent::NamesAScreen(const INetworkData& data) {
  return AccountScreenTypes::ConvertStringToEnum(TextOf(data["popupType"])) != AccountScreenType::None;
}

void TriggerAccountManagementScreenEvent::ParseData(const INetworkData& data) {
  TakeValue(data["popupType"], DefaultScreen);
  for (const INetworkData& type : ChildrenOf(data["enabledLoginTypes"])) {
    EnabledLoginTypes.push_back(FromServerText(TextOf(type), LoginType::None));
  }
  TakeValue(data["isCancelAllowed"], IsCancelAllowed);
  TakeValue(data["isGuestLoginAllowed"], IsGuestLoginAllowed);
  TakeValue(data["lastFormattedNumber"], LastFormattedNumber);
  TakeValue(data["verifyNumber"], VerifyNumber);
}

// Asks for something that the player's profile lacks.
class TriggerUserProfilePopupEvent final : public ServerEventData {
 public:
  TriggerUserProfilePopupEvent() : ServerEventData(ServerCommands::TriggerUserProfilePopup, 41, Repeat::Stays) {}
  void ParseData(const INetworkData& data) override {
    static constexpr std::string_view prompts[] = {"Address", "Birthday", "Name"};
    const std::string type = TextOf(data["popupType"]);
    const bool isPrompt = std::ranges::find(prompts, type) != std::end(prompts);
    SetView((isPrompt ? "casino_mobile/Popup_Prompt" : "casino_mobile/Popup_SMS") + type);
  }
};
static const ServerEvent<TriggerUserProfilePopupEvent> profile(ServerCommands::TriggerUserProfilePopup);

}  // namespace Vorq::Casino
