#include "EventQueueModel.h"
#include "base/commands/offers/BigWinner.h"
#include "base/commands/offers/BuyOneGetOne.h"
#include "base/commands/offers/Deals.h"
#include "base/commands/offers/DoubleXp.h"
#include "base/commands/offers/GoodieBag.h"
#include "base/commands/offers/OpenToAll.h"
#include "base/commands/offers/PiggyBank.h"
#include "base/commands/offers/SpinToWin.h"
#include "base/commands/offers/Store.h"
#include "base/commands/play/Bingo.h"
#include "base/commands/play/Cards.h"
#include "base/commands/play/Carousel.h"
#include "base/commands/play/Challenges.h"
#include "base/commands/play/Levels.h"
#include "base/commands/play/Machines.h"
#include "base/commands/play/Pets.h"
#include "base/commands/play/Tournaments.h"
#include "base/commands/players/Outreach.h"
#include "base/commands/players/Referrals.h"
#include "base/commands/rewards/DailyBonus.h"
#include "base/commands/rewards/PeriodicBonus.h"
#include "base/commands/rewards/Presents.h"
#include "base/commands/rewards/Vip.h"
#include "casino/model/ICasinoModel.h"
#include "platform/storage/Settings.h"
#include "server/MessageEvents.h"

// Whoever comes home from a game wants to play the next one. He is stopped twice at most, by what is most welcome, and
// hears of the rest on his next visits; before his first game and between two spins he is left in peace. What he has
// won, has to answer or has asked for is on none of these lists, and never waits. A feature that they don't name has
// news when its event is a LobbyEventData.
namespace Vorq::Casino {

using namespace ServerCommands;

static constexpr int mostAtHome = 2;

enum class Welcome { AtOnce, Present, News, Offer };

static Welcome WelcomeOf(const std::string& type) {
  static constexpr std::string_view presents[] = {TriggerDailyBonus,
                                                  TriggerUserMessagePopup,
                                                  WelcomeBonusPromo,
                                                  TriggerDiamondOnboarding,
                                                  TriggerCardCollectFeatureUnlockedPopup,
                                                  TriggerTazzleBingoUnlocked,
                                                  TriggerTazzleBingoBallsAddedPopup,
                                                  TriggerPetFeatureUnlockedPopup,
                                                  TriggerPetUnlockedPopup,
                                                  VIPLevelUp};
  static constexpr std::string_view news[] = {GameUnlocked,
                                              RoomUnlocked,
                                              TournamentUnlocked,
                                              CasinoStoreLevelUp,
                                              DailyChallengesPopup,
                                              PopupOpenToAllPromo,
                                              TriggerCardCollectUpcomingSeasonPopup,
                                              TriggerCarouselRoomsTutorial,
                                              TriggerCommunityOutreachPopup,
                                              TriggerOnboardingPopup,
                                              TriggerPromoBigWinnerBonusActivatedPopup,
                                              TriggerPromoBigWinnerBonusInfoPopup,
                                              TriggerPromoSpinToWinProgressPopup,
                                              TriggerPromoVimbletonInfoPopup,
                                              TriggerRateUsPopup,
                                              TriggerReferralCodePopup,
                                              TriggerSuperBetActive};
  static constexpr std::string_view offers[] = {CardCollectPromoInfoPopup, TriggerDailyBonusPurchase,
                                                TriggerDealPopup,          TriggerDoubleXpZandorSaleInfoPopup,
                                                TriggerMarketingPopup,     TriggerPiggyBankPopup,
                                                TriggerPromoBOGOInfoPopup, TriggerPromoGoodieBagInfoPopup,
                                                TriggerPromoSaleInfoPopup, TriggerPromoZubberLuneInfoPopup,
                                                TriggerSalePopup};
  const auto isAmong = [&](const auto& types) { return std::ranges::find(types, type) != std::end(types); };
  if (isAmong(presents)) return Welcome::Present;
  if (isAmong(news)) return Welcome::News;
  return isAmong(offers) ? Welcome::Offer : Welcome::AtOnce;
}

static Welcome WelcomeOf(const IEventData& event) {
  const auto* const message = dynamic_cast<const TriggerUserMessageEvent*>(&event);
  const bool hasCoins = event.TotalCoinsAwarded() > 0;  // which would be missing from the balance until it comes
  const bool cannotWait = !event.CameUnasked() || hasCoins || (message && message->PreventClose);
  if (cannotWait) return Welcome::AtOnce;
  const Welcome listed = WelcomeOf(event.Type());
  const bool isForHome = dynamic_cast<const LobbyEventData*>(&event);
  return listed == Welcome::AtOnce && isForHome ? Welcome::News : listed;
}

// What the player was given goes by itself.
static bool StopsThePlayer(const IEventData& event) {
  return event.CameUnasked() && event.Type() != TriggerAwardSequencePresentationEvent;
}

// What has been offered on this device today: "20814 TriggerSalePopup/Popup_BonusSale ".
static constexpr char offeredToday[] = "offeredToday";

static std::string OfferedToday() {
  const std::string today = std::to_string(ICasinoModel::Instance()->ServerTime() / (24 * 60 * 60 * 1000)) + " ";
  const std::string offered = Platform::Settings::GetText(offeredToday);
  return offered.starts_with(today) ? offered : today;
}
static std::string NameOfOffer(const IEventData& event) {
  const auto view = event.AssetData();
  return event.Type() + "/" + (view ? view->PrefabName : "") + " ";
}
static bool IsOfferedAgain(const IEventData& event) {
  return WelcomeOf(event) == Welcome::Offer && OfferedToday().find(" " + NameOfOffer(event)) != std::string::npos;
}

void EventQueueModel::BeginVisit() {
  presentedAtHome = 0;
  isFirstStart = false;
}

void EventQueueModel::CountAsPresented(const IEventData& event) {
  const bool isAtHome = ICasinoModel::Instance()->ApplicationStateModel()->CurrentScene() == ApplicationScene::Lobby;
  if (!isAtHome || !StopsThePlayer(event)) return;
  ++presentedAtHome;
  if (WelcomeOf(event) != Welcome::Offer) return;
  Platform::Settings::Set(offeredToday, OfferedToday() + NameOfOffer(event));
  Platform::Settings::Save();
}

bool EventQueueModel::HasToWait(const IEventData& event) const {
  const Welcome welcome = WelcomeOf(event);
  if (welcome == Welcome::AtOnce) return false;
  const auto casino = ICasinoModel::Instance();
  if (casino->ApplicationStateModel()->CurrentScene() == ApplicationScene::Game) return event.ShowInLobby();
  if (isFirstStart || IsOfferedAgain(event)) return true;
  int before = presentedAtHome;
  bool isEarlier = true;
  for (const auto& other : Sorted()) {
    if (&*other == &event) isEarlier = false;
    const Welcome others = WelcomeOf(*other);
    const bool goesFirst = others < welcome || (others == welcome && isEarlier);
    if (goesFirst && StopsThePlayer(*other) && IsEligible(*other) && !IsOfferedAgain(*other)) ++before;
  }
  return before >= mostAtHome;
}

}  // namespace Vorq::Casino
