#pragma once

#include "casino/events/ClientEvents.h"
#include "network/bundles/CasinoAssetBundles.h"

namespace Vorq::Casino {

// The player wants to choose a game for a tournament. Each type has a view of its own.
class TriggerTournamentGameListPopupEvent final : public ClientEvent {
 public:
  explicit TriggerTournamentGameListPopupEvent(Casino::TournamentType type) : TournamentType(type) {
    static constexpr const char* views[] = {
        "Popup_Tournament_GameSelect_BrimVolt", "Popup_Tournament_GameSelect_TrellVane",
        "Popup_Tournament_GameSelect_Zephrinn", "Popup_Tournament_GameSelect_QuarroRace"};
    const auto place = static_cast<size_t>(type);
    assetData =
        Integration::AssetData{Network::CasinoAssetBundles::Tournaments, views[place < std::size(views) ? place : 0]};
  }
  std::string Type() const override { return "TriggerTournamentGameListPopup"; }

  const Casino::TournamentType TournamentType;
};

}  // namespace Vorq::Casino
