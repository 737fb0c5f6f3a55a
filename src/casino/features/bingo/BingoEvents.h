#pragma once

#include "casino/events/ClientEvents.h"
#include "casino/features/Feature.h"

namespace Vorq::Casino {

// The card's time runs out, and more of it can be had.
class TriggerBingoExtraChanceOfferPopupEvent final : public ClientEvent {
 public:
  explicit TriggerBingoExtraChanceOfferPopupEvent(bool returnToBingoPopup = true)
      : ClientEvent(EventPriority::TriggerBingoPopup), ReturnToBingoPopup(returnToBingoPopup) {
    assetData = Integration::AssetData::FromId("casino_bingo/Popup_TazzleBingo_ExtraChanceOffer");
  }
  std::string Type() const override { return "TriggerBingoExtraChanceOfferPopup"; }
  bool ConsolidateEvent(const INetworkData&) override { return false; }
  // The server may ask for it, too.
  void ParseData(const INetworkData& data) override { EventData::ParseData(data); }

  const bool ReturnToBingoPopup;
};

}  // namespace Vorq::Casino
