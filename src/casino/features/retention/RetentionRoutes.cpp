#include "base/commands/rewards/Retention.h"
#include "casino/features/Feature.h"
#include "casino/model/features/IRetentionIncentiveModel.h"

namespace Vorq::Casino {

// The calendar with the present of the day. It waits for its days, of which the server may tell later.
class RetentionIncentivePopupEvent final : public ServerEventData {
 public:
  RetentionIncentivePopupEvent()
      : ServerEventData(ServerCommands::TriggerRetentionIncentivePopup, EventPriority::RetentionIncentivePopup) {}
  void ParseData(const INetworkData& data) override {
    ServerEventData::ParseData(data);
    SetView("casino_onboarding_userretention/Popup_Onboarding_UserRetention");
  }
  bool ShowInLobby() const override { return bool(ICasinoModel::Instance()->RetentionIncentiveModel()); }
  bool ShowInGame() const override { return ShowInLobby(); }
};
static const ServerEvent<RetentionIncentivePopupEvent> reward(ServerCommands::TriggerRetentionIncentivePopup);

static const NamedPopup info("RetentionIncentiveInfoPopup",
                             {.view = "casino_onboarding_userretention/Popup_Onboarding_UserRetention_Info",
                              .consolidates = false});
static const WidgetRoute button(WidgetType::RetentionIncentive, [](CasinoHub& hub) {
  if (ICasinoModel::Instance()->RetentionIncentiveModel()) hub.Launch("RetentionIncentiveInfoPopup");
});

}  // namespace Vorq::Casino
