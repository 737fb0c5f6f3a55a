#include "DailyChallengesProgressPopup.h"
#include "base/commands/play/Challenges.h"
#include "casino/features/Feature.h"
#include "casino/features/pets/PetEvents.h"
#include "casino/model/IAnimationOverlayController.h"
#include "casino/model/features/IPetModel.h"
#include "casino/model/features/ITournamentModel.h"
#include "network/bundles/CasinoAssetBundles.h"

namespace Vorq::Casino {

static const NamedPopup progress("TriggerChallengesProgressPopup",
                                 {.view = "casino_dailychallenges/Popup_Challenges_Progress",
                                  .priority = EventPriority::DailyChallengesProgress});
static const PlainServerEvent news(ServerCommands::DailyChallengesPopup,
                                   {.priority = EventPriority::DailyChallengesProgress,
                                    .view = "casino_dailychallenges/Popup_Challenges_Progress",
                                    .repeat = Repeat::Stays,
                                    .showInGame = false});

static const WidgetRoute button(WidgetType::DailyChallenges, [](CasinoHub& hub) {
  const auto challenges = ICasinoModel::Instance()->DailyChallengesModel();
  if (!challenges->IsUnderMaintenance()) return hub.Launch("TriggerChallengesProgressPopup");
  hub.Queue(MakeCounted<TriggerUnderMaintenanceEvent>(challenges->UnderMaintenanceMessage()));
});

// Where a challenge can be done. The popup makes way.
static void Visit(CasinoHub& hub, DailyChallengeVisitLocation location) {
  using enum DailyChallengeVisitLocation;
  using Section = CasinoStoreSection;
  using Page = CasinoStorePage;
  const auto toStore = [&](Section section, std::optional<Page> page = {}) {
    hub.Queue(MakeCounted<TriggerCasinoStorePopupEvent>(section, page));
  };
  const auto pets = ICasinoModel::Instance()->PetModel();
  hub.Queue(MakeCounted<ForceCloseCurrentPopupEvent>());
  switch (location) {
    case None:
      return;
    case BingoStore:
      return toStore(Section::BingoStore, Page::BingoDefault);
    case CoinStore:
      return toStore(Section::CoinStore, Page::CoinDefault);
    case DiamondStore:
      return toStore(Section::DiamondStore, Page::DiamondDefault);
    case PetStore:
      return toStore(Section::PetStore);
    case HighLimitBingoStore:
      return toStore(Section::BingoStore, Page::BingoHighRoller);
    case HighLimitCoinStore:
      return toStore(Section::CoinStore, Page::CoinHighRoller);
    case HighLimitDiamondStore:
      return toStore(Section::DiamondStore, Page::DiamondHighRoller);
    case Classic:
      return hub.GoToRoom(CarouselRoomType::Classic);
    case HighLimit:
      return hub.GoToRoom(CarouselRoomType::HighLimit);
    case Lobby:
      return hub.GoToRoom(CarouselRoomType::Lobby);
    case Tournament:
      return hub.GoToRoom(CarouselRoomType::Tournament);
    case PetRoom:
      if (pets->Unlocked()) hub.Queue(MakeCounted<TriggerPetPopupEvent>(pets->CurrentPetData().Id, false, true));
      return;
    case PetRoomPowerUps:
      if (pets->Unlocked()) hub.Queue(MakeCounted<TriggerPetProgressPopupEvent>());
      return;
  }
}

// A game of the classic room counts in the tournament that the player is in.
static void PlayGame(CasinoHub& hub, const std::string& gameId) {
  const bool isClassic = Network::CasinoAssetBundles::IsClassicRoomGame(gameId);
  const auto tournament = ICasinoModel::Instance()->TournamentModel()->CurrentType();
  hub.Queue(MakeCounted<LaunchGameEvent>(gameId, isClassic ? tournament : std::nullopt));
  hub.Queue(MakeCounted<ForceCloseCurrentPopupEvent>());
}

// The coins fly from the button that has brought them.
static void ShowCoins(CasinoHub& hub, std::int64_t coins) {
  for (const auto popup : World::Instance().Root().AllBelow<DailyChallengesProgressPopup>()) {
    IAnimationOverlayController::Instance()->BringCoins(popup->CollectButtonBounds, coins);
    return;
  }
  hub.UpdateCoinBalance(2);
}

static const Opening opening([](CasinoHub& hub) {
  const auto challenges = ICasinoModel::Instance()->DailyChallengesModel();
  challenges->CollectedEvent.Add({&hub, [&hub](std::int64_t coins) { ShowCoins(hub, coins); }});
  challenges->PlayGameEvent.Add({&hub, [&hub](const std::string& gameId) { PlayGame(hub, gameId); }});
  challenges->VisitLocationEvent.Add({&hub, [&hub](DailyChallengeVisitLocation location) { Visit(hub, location); }});
});

}  // namespace Vorq::Casino
