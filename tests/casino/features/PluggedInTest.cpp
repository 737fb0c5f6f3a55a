#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "base/commands/offers/CrashOut.h"
#include "base/commands/play/Levels.h"
#include "casino/features/Feature.h"
#include "casino/model/FeatureModels.h"
#include "casino/popups/PopupController.h"

using namespace Vorq::Casino;

namespace {

// All that the headers of the commands list under that heading.
std::vector<std::string> PresentedEvents() {
  std::vector<std::string> events;
  for (const auto& file : std::filesystem::recursive_directory_iterator("src/base/commands")) {
    if (!file.is_regular_file()) continue;
    std::ifstream lines(file.path());
    bool arePresented = false;
    for (std::string line; std::getline(lines, line);) {
      if (line.starts_with("//")) arePresented = line.starts_with("// What is presented");
      const size_t quote = line.find('"');
      if (arePresented && quote != line.npos) events.push_back(line.substr(quote + 1, line.rfind('"') - quote - 1));
    }
  }
  return events;
}

template <class T, class Condition>
void ExpectAll(const std::vector<T>& butThese, Condition leadsSomewhere) {
  for (size_t i = 0; i < EnumNames<T>().size(); ++i) {
    const auto value = static_cast<T>(i);
    if (NameOf(value).empty() || std::ranges::find(butThese, value) != butThese.end()) continue;
    EXPECT_TRUE(leadsSomewhere(value)) << NameOf(value);
  }
}

template <class Contract>
void ExpectModel() {
  EXPECT_TRUE(makeModel<Contract>) << ContentName(typeid(Contract));
}
template <class... Contracts>
void ExpectModels() {
  (ExpectModel<Contracts>(), ...);
}

}  // namespace

// A feature that nobody has plugged in is missed by no other code: its button does nothing, and its popup never comes.
TEST(PluggedInTest, AreAllThatTheServerMayOffer) {
  const std::vector<std::string> events = PresentedEvents();
  EXPECT_GT(events.size(), 70);
  for (const std::string& event : events) {
    EXPECT_TRUE(EventQueueModel::Knows(event))
        << event << " has no ServerEvent. If only a button opens it, its header lists it under another heading";
  }

  using enum PopupLayerComponentType;  // the buttons of these buy or close, if they have any
  ExpectAll<PopupLayerComponentType>(
      {Deal, GameLoadingScreen, OnboardingLogin, PetStore, PiggyBank, PurchasePeriodicBonus, TournamentInfo,
       TournamentResult},
      [](PopupLayerComponentType type) { return PopupController::Knows(type) || PopupRoute::Exists(type); });
  using enum CarouselItemType;
  ExpectAll<CarouselItemType>({ComingSoon, ExternalLink, PromoAppleConnect, PromoFreeCoinsOffer, PromoNoAction,
                               PromoRateUs, RotatingPromoContainer, SlotCollection, ZeroPositionContainer},
                              TileRoute::Exists);
  for (const WidgetType button :
       {WidgetType::CardCollect, WidgetType::Bingo, WidgetType::BingoSale, WidgetType::DailyBonus,
        WidgetType::DailyChallenges, WidgetType::DoubleXpZandor, WidgetType::Gifting, WidgetType::MysteryBonus,
        WidgetType::PeriodicBonus, WidgetType::Pet, WidgetType::PromoBigWinnerBonus, WidgetType::PromoCardCollect,
        WidgetType::PromoGoodieBag, WidgetType::PromoSpinAndWin, WidgetType::RetentionIncentive}) {
    EXPECT_TRUE(WidgetRoute::Exists(button)) << std::string_view(button);
  }
  ExpectModels<IBingoModel, ICardCollectModel, ICasinoStoreModel, ICrashOutModel, IDailyBonusModel,
               IDailyChallengesModel, IDealModel, IDoubleXpZandorModel, IGiftingModel, IIntegratedAdsModel,
               IMysteryBonusModel, IPeriodicBonusModel, IPetModel, IPiggyBankModel, IPromoBigWinnerBonusModel,
               IPromoGameUnlockModel, IPromoGoodieBagModel, IPromoSpinAndWinModel, IRetentionIncentiveModel,
               IStickerCardModel, ITournamentModel, IVipRewardsModel>();
}

namespace {

class SecondCrashOutModel : public DataUpdateModel, public virtual ICrashOutModel {};

}  // namespace

// The linker's order must not decide between two.
TEST(PluggedInTest, AreTakenOnce) {
  const std::pair<const char*, void (*)()> wishes[] = {
      {"Bingo", [] { WidgetRoute(WidgetType::Bingo, [](CasinoHub&) {}); }},
      {"TriggerCrashoutPopup", [] { ServerEvent<LaunchPopupEvent>(ServerCommands::TriggerCrashoutPopup); }},
      {"LevelUp", [] { ServerToast<GenericToastData>(ServerCommands::LevelUp, "Toast_Second"); }},
      {"Vorq.Casino.ICrashOutModel", [] { ModelFor<ICrashOutModel, SecondCrashOutModel>(); }}};
  for (const auto& [what, ask] : wishes) {
    try {
      ask();
      ADD_FAILURE() << what << " has two features";
    } catch (const std::logic_error& refusal) {
      EXPECT_EQ(refusal.what(), std::string("two features want ") + what);
    }
  }
}
