#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <iostream>
#include <sstream>

#include "base/commands/offers/CrashOut.h"
#include "base/commands/play/Levels.h"
#include "casino/features/Feature.h"
#include "casino/model/FeatureModels.h"
#include "casino/popups/PopupController.h"

using namespace Vorq::Casino;

namespace {

void Print(const std::string& what, int all, const std::vector<std::string>& open) {
  std::cout << what << ": " << open.size() << " of " << all << "\n";
  for (const std::string& name : open) std::cout << "  " << name << "\n";
}

// The values for which that does not hold yet, but for those that never will.
template <class T, class Condition>
void PrintOpen(const std::string& what, const std::vector<T>& never, Condition isThere) {
  std::vector<std::string> open;
  int all = 0;
  for (int i = 0; i < static_cast<int>(EnumNames<T>().size()); ++i) {
    const auto value = static_cast<T>(i);
    if (NameOf(value).empty() || std::ranges::find(never, value) != never.end()) continue;
    ++all;
    if (!isThere(value)) open.emplace_back(NameOf(value));
  }
  Print(what, all, open);
}

// All that the features' headers list under that heading.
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

template <class... Contracts>
void PrintOpenModels() {
  std::vector<std::string> open;
  ((makeModel<Contracts> ? void() : void(open.push_back(ContentName(typeid(Contracts))))), ...);
  Print("Models that are not there", sizeof...(Contracts), open);
}

}  // namespace

// What no feature has taken yet. To be read with: ctest -R OpenFeatures -V
TEST(OpenFeaturesTest, Lists) {
  const std::vector<std::string> events = PresentedEvents();
  std::vector<std::string> open;
  for (const std::string& event : events) {
    if (!EventQueueModel::Knows(event)) open.push_back(event);
  }
  Print("Events that are not shown", static_cast<int>(events.size()), open);

  PrintOpen<PopupLayerComponentType>(
      "Popups whose button does not lead where it should", {PopupLayerComponentType::GameLoadingScreen},
      [](PopupLayerComponentType type) { return PopupController::Knows(type) || PopupRoute::Exists(type); });
  using enum CarouselItemType;
  PrintOpen<CarouselItemType>("Tiles that lead nowhere",
                              {ComingSoon, ExternalLink, PromoAppleConnect, PromoFreeCoinsOffer, PromoNoAction,
                               PromoRateUs, RotatingPromoContainer, SlotCollection, ZeroPositionContainer},
                              TileRoute::Exists);
  std::istringstream buttons(
      "CardCollect Bingo BingoSale DailyBonus DailyChallenges DoubleXpZandor Gifting MysteryBonus PeriodicBonus Pet "
      "PromoBigWinnerBonus PromoCardCollect PromoGoodieBag PromoSpinAndWin RetentionIncentive");
  open.clear();
  for (std::string button; buttons >> button;) {
    if (!WidgetRoute::Exists(WidgetType(button))) open.push_back(button);
  }
  Print("Buttons that lead nowhere", 15, open);
  PrintOpenModels<IBingoModel, ICardCollectModel, ICasinoStoreModel, ICrashOutModel, IDailyBonusModel,
                  IDailyChallengesModel, IDealModel, IDebugInfoModel, IDoubleXpZandorModel, IGiftingModel,
                  IIntegratedAdsModel, IMysteryBonusModel, IPeriodicBonusModel, IPetModel, IPiggyBankModel,
                  IPromoBigWinnerBonusModel, IPromoGameUnlockModel, IPromoGoodieBagModel, IPromoSpinAndWinModel,
                  IRetentionIncentiveModel, IStickerCardModel, ITournamentModel, IVipRewardsModel>();
}

namespace {

class SecondCrashOutModel : public DataUpdateModel, public virtual ICrashOutModel {};

}  // namespace

// The linker's order must not decide between two.
TEST(OpenFeaturesTest, AreTakenOnce) {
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
