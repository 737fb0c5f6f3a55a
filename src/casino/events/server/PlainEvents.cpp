/*
 * Registers simple popups from a table, so that a new one needs a row and not a class. Building
 * the table's object hands the queue model one factory for each row. When a message comes, the
 * factory makes a PlainEvent from its row, and ParseData puts the fixed view, if there is one,
 * over the one from the base class.
 */
#include "ServerEventData.h"

// Events that say no more than which view they want. Some always want the same one.
namespace Vorq::Casino {

using namespace ServerCommands;

namespace {

// Rows are filled by position, so a row that sets only "repeat" must still write nullptr for the
// view. A null view leaves the choice to the server.
struct Wish {
  const char* command;
  float priority;
  const char* view = nullptr;  // whatever the server says
  Repeat repeat = Repeat::Renews;
  bool showInGame = true;
};

class PlainEvent final : public ServerEventData {
 public:
  explicit PlainEvent(const Wish& wish) : ServerEventData(wish.command, wish.priority, wish.repeat), view(wish.view) {
    SetShowInGame(wish.showInGame);
  }
  void ParseData(const INetworkData& data) override {
    ServerEventData::ParseData(data);
    // Has to follow the base class, or the base could put the server's view over this one.
    if (view) SetView(view);
  }

 private:
  // Only the pointer is kept, so the text must outlive the event. The string literals of the table
  // do.
  const char* const view;
};

struct PlainEvents {
  PlainEvents(std::initializer_list<Wish> wishes) {
    for (const Wish& wish : wishes) {
      // The row is captured by copy: the initializer list is gone once the table is built, but the
      // factory is called later.
      EventQueueModel::RegisterServerEvent(wish.command, [wish](const INetworkData& data) -> Counted<IEventData> {
        // An empty handle means that no event is made for this message.
        if (ValueOr(data["suppressPopup"], false)) return {};
        return MakeCounted<PlainEvent>(wish);
      });
    }
  }
};

const PlainEvents events = {
    {TriggerPromoBOGOInfoPopup, EventPriority::TriggerBOGOInfoPopup},
    {TriggerPromoBigWinnerBonusActivatedPopup, EventPriority::TriggerPromoActivatedPopup,
     "casino_promo_bigwinnerbonus/Popup_Promo_BigWinnerBonus_Activated"},
    {TriggerPromoGoodieBagInfoPopup, EventPriority::TriggerPromoGoodieBagInfoPopup},
    {TriggerSuperBetActive, EventPriority::TriggerPromoSaleActivatedPopup, "casino_promo_superbet/Popup_SuperBet"},

    {TriggerPetFeatureUnlockedPopup, EventPriority::TriggerFeatureUnlockPopup},
    {TriggerPetUnlockedPopup, EventPriority::TriggerFeatureUnlockPopup, "casino_pet/Popup_Onboarding_AdditionalPet"},
    {TriggerTazzleBingoUnlocked, EventPriority::TriggerBingoPopup, nullptr, Repeat::RenewsAndStays},
    {DailyChallengesPopup, EventPriority::DailyChallengesProgress, "casino_dailychallenges/Popup_Challenges_Progress",
     Repeat::Stays, false},
    {TriggerRetentionIncentivePopup, EventPriority::RetentionIncentivePopup,
     "casino_onboarding_userretention/Popup_Onboarding_UserRetention"},

    {TriggerMarketingPopup, EventPriority::TriggerMarketingPopup, nullptr, Repeat::Stays},
    {TriggerIdfaOptInPopup, EventPriority::TriggerIdfaOptInPopup, "casino_mobile/Popup_Onboarding_OptInDataTracking"},
    {PushNotificationsEnableInstructions, EventPriority::PushNotificationsEnableInstructions, nullptr,
     Repeat::IsAbsorbed, false},
};

// A popup that the app opens by its name, too.
const ServerEvent<LaunchPopupEvent> boosterOffer(CardCollectPromoInfoPopup);

}  // namespace

}  // namespace Vorq::Casino
