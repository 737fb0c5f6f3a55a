#include "ServerEventData.h"

namespace Vorq::Casino {

void ServerEventData::ParseData(const INetworkData& data) {
  ShareableEventData::ParseData(data);
  IsInBalance = ValueOr(data["isCounted"], false);
}

class PlainEvent final : public ServerEventData {
 public:
  PlainEvent(const char* command, const PlainServerEvent::Properties& properties)
      : ServerEventData(command, properties.priority, properties.repeat), view(properties.view) {
    SetShowInGame(properties.showInGame);
  }
  void ParseData(const INetworkData& data) override {
    ServerEventData::ParseData(data);
    TakeValue(data["expiryTime"], ExpiryTime);
    if (view) SetView(view);
  }

 private:
  const char* const view;
};

PlainServerEvent::PlainServerEvent(const char* command, const Properties& properties) {
  const auto make = [=](const INetworkData& data) -> Counted<IEventData> {
    if (ValueOr(data["suppressPopup"], false)) return {};
    return MakeCounted<PlainEvent>(command, properties);
  };
  EventQueueModel::RegisterServerEvent(command, make);
}

}  // namespace Vorq::Casino
