#include "WidgetModel.h"

#include <set>

#include "base/commands/Session.h"
#include "base/commands/play/Carousel.h"
#include "base/commands/play/Machines.h"
#include "base/commands/rewards/DailyBonus.h"
#include "casino/model/ICasinoModel.h"
#include "integration/games/IGameLayer.h"

namespace Vorq::Casino {

static const ModelFor<IWidgetModel, WidgetModel> widgets;

WidgetType WidgetTypeOf(std::string_view serverName) {
  static const std::map<std::string_view, WidgetType> otherNames = {
      {"", WidgetType::Generic},
      {"PickThree", WidgetType::SharedProgressive},
      {"GrommundJackpot", WidgetType::SharedProgressive},
      {"FlambrelProgressives", WidgetType::SharedProgressive},
      {"GrandaVeloRespins", WidgetType::SharedProgressive},
      {"PellamJackpots", WidgetType::SharedProgressive},
      {"DailyChallenge", WidgetType::DailyChallenges},
      {"DoubleXpZandorSale", WidgetType::DoubleXpZandor},
      {"GameProgressive", WidgetType::GameTriggeredProgressive},
      {"HighLimitJackpot", WidgetType::OrrindaleJackpot},
      {"BigWinPromo", WidgetType::PromoBigWinnerBonus},
      {"GoodieBag", WidgetType::PromoGoodieBag},
      {"SpinAndWin", WidgetType::PromoSpinAndWin},
      {"Retention", WidgetType::RetentionIncentive},
  };
  if (const auto other = otherNames.find(serverName); other != otherNames.end()) return other->second;
  static std::set<std::string, std::less<>> names;  // a type only refers to its own
  return WidgetType(*names.emplace(serverName).first);
}

// The views of jackpots that games trigger stand in the bundle of the unlocked game.
static bool IsUnlockedWithGame(std::string_view name) {
  return name == "GameProgressive" || name == "GameTriggeredProgressive";
}
static std::string InUnlockedBundle(std::string assetId) {
  const size_t slash = assetId.find('/');
  return slash == assetId.npos ? assetId : assetId.insert(slash, "_unlocked");
}

static std::string PanelAssetId(const std::string& name, const std::string& assetId) {
  static const std::map<std::string_view, std::string_view> bundles = {
      {"PickThree", "quarrojackpots"},      {"QuarroJackpots", "quarrojackpots"}, {"GrommundJackpot", "gmj"},
      {"FlambrelProgressives", "flambrel"}, {"HighLimitJackpot", "highroller"},   {"GrandaVeloRespins", "gvr"},
      {"PellamJackpots", "pellamjackpots"}, {"LuxoMirRespins", "luxomirrespins"},
  };
  if (IsUnlockedWithGame(name)) return InUnlockedBundle(assetId);
  const auto found = bundles.find(name);
  if (found == bundles.end()) return assetId;
  static constexpr std::string_view shared = "casino_progressivejackpots";
  return ReplaceAll(assetId, shared, std::string(shared) + "_" + std::string(found->second));
}

static void AddWidget(std::vector<WidgetData>& widgets, const INetworkData& widget, const std::string& assetId) {
  const std::string name = TextOf(widget["name"]);
  if (std::any_of(widgets.begin(), widgets.end(), [&](const WidgetData& each) { return each.Id == name; })) return;
  const bool isUnderMaintenance = TextOf(widget["state"]) == "UnderMaintenance";
  widgets.push_back({AssetData::FromId(assetId), name, isUnderMaintenance, WidgetTypeOf(name)});
}

static bool Contains(const std::vector<WidgetData>& widgets, WidgetType type) {
  return std::any_of(widgets.begin(), widgets.end(), [&](const WidgetData& each) { return each.Type == type; });
}

void WidgetModel::UpdateData(const INetworkData& message) {
  const std::string command = TextOf(message["command"]);
  if (command == ServerCommands::WidgetUpdate) {
    Rebuild(message["data"]);
  } else if (command == ServerCommands::ReturnToLobby) {
    DispatchDataUpdateEvent();
  } else if (command == ServerCommands::TriggerDailyBonusPurchase) {
    RemoveWidgetTooltipFromQueue(WidgetType::DailyBonus);
  } else if (Integration::IsLogin(command)) {
    const bool inGame = ICasinoModel::Instance()->ApplicationStateModel()->CurrentScene() == ApplicationScene::Game;
    if (inGame) RemoveAllWidgetsOfType(WidgetType::GameTriggeredProgressive);
  }
}

bool WidgetModel::HasBingo() const {
  return Contains(footerWidgetButtons, WidgetType::Bingo) || Contains(panelWidgetButtons, WidgetType::Bingo);
}

void WidgetModel::Rebuild(const INetworkData& data) {
  const bool hadBingo = panelWidgetButtons.empty() || HasBingo();
  const bool includesFooter = ValueOr(data["forLobby"], true);
  const auto games = Integration::IGameLayer::Instance();
  const bool returning = ICasinoModel::Instance()->ApplicationStateModel()->ReturnToLobbyRequestOutbound();
  if (includesFooter && games && games->Loaded() && !returning)
    return;  // the lobby gets its own when the player is back

  availableFooterTooltips.clear();
  availablePanelTooltips.clear();
  panelWidgetButtons.clear();
  widgetPanels.clear();
  if (includesFooter) {
    footerWidgetButtons.clear();
    for (const INetworkData& widget : ChildrenOf(data["lobbyFooter"])) {
      AddWidget(footerWidgetButtons, widget, ReplaceAll(TextOf(widget["assetId"]), "casino_footer", "casino_widgets"));
    }
  }
  for (const INetworkData& widget : ChildrenOf(data["sidePanel"])) {
    const std::string name = TextOf(widget["name"]);
    if (const std::string assetId = TextOf(widget["assetId"]); !assetId.empty()) {
      AddWidget(panelWidgetButtons, widget,
                IsUnlockedWithGame(name) ? InUnlockedBundle(assetId)
                                         : ReplaceAll(assetId, "casino_interface", "casino_widgets"));
    }
    if (const std::string assetId = TextOf(widget["panelAssetId"]); !assetId.empty()) {
      AddWidget(widgetPanels, widget, PanelAssetId(name, assetId));
    }
  }
  if (!returning) DispatchDataUpdateEvent();
  if (!hadBingo && HasBingo()) AddWidgetTooltipToQueue(WidgetType::Bingo, false);
}

void WidgetModel::RemoveAllWidgetsOfType(WidgetType type) {
  size_t removed = 0;
  for (auto* widgets : {&footerWidgetButtons, &panelWidgetButtons, &widgetPanels}) {
    removed += std::erase_if(*widgets, [&](const WidgetData& widget) { return widget.Type == type; });
  }
  if (removed > 0) DispatchDataUpdateEvent();
}

static void AddOnce(std::vector<WidgetType>& types, WidgetType type) {
  if (std::find(types.begin(), types.end(), type) == types.end()) types.push_back(type);
}

void WidgetModel::AddWidgetTooltipToQueue(WidgetType type, bool addToFrontOfQueue) {
  const auto known = std::find(tooltipQueue.begin(), tooltipQueue.end(), type);
  if (known != tooltipQueue.end()) {
    if (addToFrontOfQueue) std::rotate(tooltipQueue.begin(), known, known + 1);
    return;
  }
  tooltipQueue.insert(addToFrontOfQueue ? tooltipQueue.begin() : tooltipQueue.end(), type);
  WidgetTooltipAddedToQueueEvent();
}

void WidgetModel::PauseWidgetTooltipQueue(bool pause) {
  tooltipQueuePaused = pause;
  WidgetTooltipQueuePausedStateChangedEvent(pause);
}

void WidgetModel::WidgetTooltipShown(WidgetType type) { AddOnce(tooltipsShown, type); }

void WidgetModel::WidgetTooltipHidden(WidgetType type) {
  std::erase(tooltipsShown, type);
  if (tooltipsShown.empty() && !tooltipQueue.empty()) WidgetTooltipAddedToQueueEvent();
}

bool WidgetModel::CheckWidgetTooltipLocationForWidgetType(WidgetTooltipLocation location, WidgetType type) const {
  const auto& types = location == WidgetTooltipLocation::Footer ? availableFooterTooltips : availablePanelTooltips;
  return std::find(types.begin(), types.end(), type) != types.end();
}

void WidgetModel::RegisterWidgetTooltipLocation(WidgetTooltipLocation location, WidgetType type) {
  AddOnce(location == WidgetTooltipLocation::Footer ? availableFooterTooltips : availablePanelTooltips, type);
}

}  // namespace Vorq::Casino
