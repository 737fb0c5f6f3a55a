#include "EventQueueModel.h"
#include "base/commands/rewards/Presents.h"
#include "casino/model/ICasinoModel.h"
#include "platform/storage/Settings.h"
#include "server/MessageEvents.h"

// Whoever comes home from a game wants to play the next one. He is stopped twice at most, by what is most welcome, and
// hears of the rest on his next visits; before his first game and between two spins he is left in peace. How welcome an
// event is, its feature says where it registers it.
namespace Vorq::Casino {

static constexpr int mostAtHome = 2;

static Welcome WelcomeOf(const IEventData& event) {
  const auto* const message = dynamic_cast<const TriggerUserMessageEvent*>(&event);
  const bool hasCoins = event.TotalCoinsAwarded() > 0;  // which would be missing from the balance until it comes
  const bool cannotWait = !event.CameUnasked() || hasCoins || (message && message->PreventClose);
  return cannotWait ? Welcome::AtOnce : event.HowWelcome();
}

// What the player was given goes by itself.
static bool StopsThePlayer(const IEventData& event) {
  return event.CameUnasked() && event.Type() != ServerCommands::TriggerAwardSequencePresentationEvent;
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
