#include "base/commands/offers/Deals.h"
#include "base/commands/offers/Store.h"
#include "base/commands/play/Carousel.h"
#include "casino/events/ClientEvents.h"
#include "casino/features/Feature.h"
#include "integration/games/IAvailableGames.h"

namespace Vorq::Casino {

// A link has brought the player into the app. The server has read it, and says where it leads.
class DeepLinkIntoLocationEvent : public EventData {
 public:
  std::string Type() const override { return ServerCommands::DeeplinkIntoLocation; }
  float Priority() const override { return priority; }
  bool ShowInGame() const override { return false; }
  bool ConsolidateEvent(const INetworkData&) override { return false; }
  void ParseData(const INetworkData& data) override {
    TakeValue(data["action"], Location);
    if (Location == "LaunchGame") {
      GameId = data["machineId"].GetStringData();
      // Its slate is loaded meanwhile. Nobody has to wait for that of a game which this app does not know.
      const bool isKnown = Integration::IAvailableGames::Instance()->IsSupported(GameId);
      if (isKnown) assetData = LaunchGameEvent(GameId).AssetData();
      const auto type = TournamentTypes::ConvertTypeStringToEnum(TextOf(data["tournamentId"]));
      if (type != TournamentType::None && type != TournamentType::QuarroRace) Tournament = type;
    } else if (StoreSection()) {
      priority = EventPriority::StartOfQueue();
    }
  }
  std::optional<CasinoStoreSection> StoreSection() const {
    if (Location == "OpenBingoStore") return CasinoStoreSection::BingoStore;
    if (Location == "OpenCoinStore") return CasinoStoreSection::CoinStore;
    if (Location == "OpenDiamondStore") return CasinoStoreSection::DiamondStore;
    if (Location == "OpenPetStore") return CasinoStoreSection::PetStore;
    return {};
  }

  std::string Location, GameId;
  ITournamentModel::Type Tournament;  // in which to play it

 private:
  float priority = EventPriority::DeepLinkIntoLocation;
};
static const ServerEvent<DeepLinkIntoLocationEvent> link(ServerCommands::DeeplinkIntoLocation);

static const EventRoute<DeepLinkIntoLocationEvent> way([](CasinoHub& hub, const DeepLinkIntoLocationEvent& event) {
  if (const auto section = event.StoreSection()) {
    const auto queue = ICasinoModel::Instance()->EventQueueModel();
    for (const char* offer : {ServerCommands::TriggerDealPopup, ServerCommands::TriggerSalePopup}) {
      queue->GetQueuedEventsByType(offer, true);  // the player has something better to do
    }
    return hub.Queue(MakeCounted<TriggerCasinoStorePopupEvent>(*section));
  }
  // As with its button: whoever comes too late is asked first, and nothing opens below its level.
  if (event.Location == "LaunchBingo") WidgetRoute::Follow(WidgetType::Bingo, hub);
  if (Integration::IAvailableGames::Instance()->IsSupported(event.GameId)) {
    return hub.LaunchGame(event.GameId, true, event.Tournament);
  }
  if (!hub.IsPopupShowing()) hub.GoOn();
});

}  // namespace Vorq::Casino
