#pragma once

#include <compare>
#include <string_view>

namespace Vorq::Casino {

// A feature that has a button in the lobby's footer or a panel beside the game, by its name. Here stand those of which
// more than one file speaks. Whoever brings another one enters it nowhere: his files say WidgetType("Clover"), and so
// does the server.
class WidgetType {
 public:
  explicit constexpr WidgetType(std::string_view name) : name(name) {}
  constexpr operator std::string_view() const { return name; }
  constexpr bool operator==(const WidgetType& other) const = default;
  constexpr auto operator<=>(const WidgetType& other) const = default;

  static const WidgetType Generic, SharedProgressive, CardCollect, Bingo, BingoSale, DailyBonus, DailyChallenges,
      DoubleXpZandor, GameTriggeredProgressive, Gifting, OrrindaleJackpot, MysteryBonus, PeriodicBonus, Pet,
      PromoBigWinnerBonus, PromoCardCollect, PromoGoodieBag, PromoSpinAndWin, RetentionIncentive;

 private:
  std::string_view name;
};

inline constexpr WidgetType WidgetType::Generic("Generic");
inline constexpr WidgetType WidgetType::SharedProgressive("SharedProgressive");
inline constexpr WidgetType WidgetType::CardCollect("CardCollect");
inline constexpr WidgetType WidgetType::Bingo("Bingo");
inline constexpr WidgetType WidgetType::BingoSale("BingoSale");
inline constexpr WidgetType WidgetType::DailyBonus("DailyBonus");
inline constexpr WidgetType WidgetType::DailyChallenges("DailyChallenges");
inline constexpr WidgetType WidgetType::DoubleXpZandor("DoubleXpZandor");
inline constexpr WidgetType WidgetType::GameTriggeredProgressive("GameTriggeredProgressive");
inline constexpr WidgetType WidgetType::Gifting("Gifting");
inline constexpr WidgetType WidgetType::OrrindaleJackpot("OrrindaleJackpot");
inline constexpr WidgetType WidgetType::MysteryBonus("MysteryBonus");
inline constexpr WidgetType WidgetType::PeriodicBonus("PeriodicBonus");
inline constexpr WidgetType WidgetType::Pet("Pet");
inline constexpr WidgetType WidgetType::PromoBigWinnerBonus("PromoBigWinnerBonus");
inline constexpr WidgetType WidgetType::PromoCardCollect("PromoCardCollect");
inline constexpr WidgetType WidgetType::PromoGoodieBag("PromoGoodieBag");
inline constexpr WidgetType WidgetType::PromoSpinAndWin("PromoSpinAndWin");
inline constexpr WidgetType WidgetType::RetentionIncentive("RetentionIncentive");

}  // namespace Vorq::Casino
