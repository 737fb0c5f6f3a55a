#include "EventQueueModel.h"
#include "base/commands/offers/Adverts.h"
#include "base/commands/offers/DoubleXp.h"
#include "base/commands/offers/GoodieBag.h"
#include "base/commands/offers/Stickers.h"
#include "base/commands/offers/Store.h"
#include "base/commands/play/Bingo.h"
#include "base/commands/play/Cards.h"
#include "base/commands/play/Challenges.h"
#include "base/commands/play/Jackpots.h"
#include "base/commands/play/Levels.h"
#include "base/commands/play/Machines.h"
#include "base/commands/play/Pets.h"
#include "base/commands/play/Tournaments.h"
#include "base/commands/players/Account.h"
#include "base/commands/players/Outreach.h"
#include "base/commands/rewards/Presents.h"
#include "casino/model/ICasinoModel.h"
#include "casino/model/features/ITournamentModel.h"
#include "integration/INetworkManager.h"
#include "server/MessageEvents.h"
#include "server/PowerUpEvent.h"

// In the last minutes of a tournament the player is left in peace. What brings him coins still comes; most other news
// is dropped, and some waits for the end.
namespace Vorq::Casino {

using namespace ServerCommands;

static constexpr std::string_view always[] = {PurchaseCoins,
                                              TriggerCardCollectFeatureUnlockedPopup,
                                              TriggerDiamondCrashout,
                                              TriggerRateUsPopup,
                                              TriggerUserProfilePopup,
                                              TriggerPetUnlockedPopup,
                                              TriggerAwardSequencePresentationEvent,
                                              TriggerProgressiveBetSelectorPopup,
                                              IntegratedAdReward,
                                              TriggerTazzleBingoUnlocked,
                                              TriggerStickerCardPopup,
                                              TriggerDailyChallengesPurchaseStreakPopup,
                                              TriggerSuperBetActive,
                                              TriggerCardCollectExpirationPopup,
                                              CardCollectPendingSetReward,  // its coins come when he collects them
                                              CardCollectPendingAlbumReward,
                                              TriggerPromoGoodieBagActivatePopup,
                                              TriggerPetFeatureUnlockedPopup};
static constexpr std::string_view afterwards[] = {GameUnlocked, RoomUnlocked, TournamentUnlocked, CasinoStoreLevelUp,
                                                  TriggerDoubleXpZandorActivatedPopup};

static bool IsAmong(const auto& types, const std::string& type) {
  return std::ranges::find(types, type) != std::end(types);
}

static bool IsTournamentEnding() {
  const auto casino = ICasinoModel::Instance();
  const auto tournament = casino->TournamentModel();
  if (!tournament || tournament->CurrentState() != TournamentState::Active) return false;
  const auto type = tournament->CurrentType();
  const auto end = tournament->ExpiryTime();
  const bool isSeen = casino->ApplicationStateModel()->CurrentScene() == ApplicationScene::Game &&
                      tournament->TournamentPanelAssetData().has_value();
  return isSeen && type && end &&
         *end - tournament->GetTournamentConfigurationByType(*type).SuppressPopupThreshold < casino->ServerTime();
}

bool EventQueueModel::LeavesInPeace(const Counted<IEventData>& event) {
  if (!IsTournamentEnding()) return true;
  const std::string type = event->Type();
  const bool isWin = type == BigWin || type == ProgressiveJackpotHit;  // whose coins may be counted already
  if (isWin || event->TotalCoinsAwarded() > 0) {
    if (const auto offer = isWin ? event.As<PowerUpEvent>() : nullptr) offer->SuppressPowerUp();
    return true;
  }
  if (IsAmong(always, type)) return true;
  const auto onboarding = event.As<TriggerOnboardingPopupEvent>();
  if (onboarding && onboarding->Feature == "AddEmail") return true;
  if (!IsAmong(afterwards, type)) return false;
  if (type == TriggerDoubleXpZandorActivatedPopup) {
    // It has begun already, whenever the player hears of it.
    for (const INetworkData& request : AcknowledgementsOf(*event)) Integration::INetworkManager::Send(request);
    event->ClearServerCallbacks();
  }
  ids[event->Id()] = event;
  heldEvents.push_back(event);
  return false;
}

void EventQueueModel::EndPeace(const std::string& command, const INetworkData& data) {
  const bool hasLeft = command == ReturnToLobby || command == ForcedToLobby || command == ExitTournament;
  const bool isRunning = TextOf(data["state"]) == "Active" &&
                         ICasinoModel::Instance()->ServerTime() < ValueOr(data["endTime"], std::int64_t{0});
  const bool isOver = hasLeft || (command == TournamentUpdate && !isRunning);
  if (!isOver || heldEvents.empty()) return;
  for (const auto& event : std::exchange(heldEvents, {})) Insert(event);
  DispatchDataUpdateEvent();
}

}  // namespace Vorq::Casino
