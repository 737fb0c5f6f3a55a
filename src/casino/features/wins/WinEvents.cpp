#include "WinEvents.h"

#include "base/commands/play/Jackpots.h"
#include "casino/model/ICasinoModel.h"
#include "network/bundles/CasinoAssetBundles.h"

namespace Vorq::Casino {

using Network::CasinoAssetBundles;

void WinEvent::ParseData(const INetworkData& data) {
  PowerUpEvent::ParseData(data);
  // Told once more at the sign-in or in the lobby, it is praised in the next game. The coins can't wait so long.
  if (ICasinoModel::Instance()->ApplicationStateModel()->CurrentScene() != ApplicationScene::Game) IsInBalance = true;
  const INetworkData reward = data["referralReward"];
  ShowShare = bool(reward);
  ImageUrl = TextOf(data["imageUrl"]);
  Reward = ValueOr(reward["amount"], std::int64_t{0});
  ShareButtonText = TextOf(reward["multiple"]);
}

// An offer at the end of a bonus game. Its view is that of the offer.
class TriggerBonusGamePowerUpEvent final : public PowerUpEvent {
 public:
  TriggerBonusGamePowerUpEvent()
      : PowerUpEvent(ServerCommands::TriggerBonusGamePowerUp, EventPriority::TriggerBonusGamePowerUp,
                     Repeat::RenewsAndStays) {}
  void ParseData(const INetworkData& data) override {
    PowerUpEvent::ParseData(data);
    assetData = PowerUpAssetId;
  }
};
static const ServerEvent<TriggerBonusGamePowerUpEvent> bonusGame(ServerCommands::TriggerBonusGamePowerUp);

// A spin with a great win, or a whole bonus. The player has counted the coins of that one before he comes home, and is
// praised there.
class BigWinEvent final : public WinEvent {
 public:
  BigWinEvent() : WinEvent(ServerCommands::BigWin) {}
  void ParseData(const INetworkData& data) override {
    WinEvent::ParseData(data);
    TakeValue(data["amountWon"], coinsWon);
    totalCoinsAwarded = IsInBalance ? 0 : coinsWon;
    const std::string size = TextOf(data["type"]);
    const bool isKnown =
        size == "BigWinEvent" || size == "ColossalWinEvent" || size == "GreatWinEvent" || size == "MassiveWinEvent";
    SetView("casino_winevents/WinEvent_" + (isKnown ? ReplaceAll(size, "Event", "") : ""));
  }
  bool ExitScene() const override { return IsInBalance; }
  std::int64_t CoinsWon() const override { return coinsWon; }

 private:
  std::int64_t coinsWon = 0;
};
static const ServerEvent<BigWinEvent> bigWin(ServerCommands::BigWin);

// The number in the name of a jackpot: "Level2". -1 when there is none.
static int LevelOf(const std::string& name) {
  std::string digits;
  std::copy_if(name.begin(), name.end(), std::back_inserter(digits), [](char c) { return c >= '0' && c <= '9'; });
  return digits.empty() || digits.size() > 9 ? -1 : std::stoi(digits);
}

// Every family of jackpots has a bundle of its own.
static std::string BundleOf(const std::string& view, const std::string& otherwise) {
  static constexpr std::pair<std::string_view, const char*> families[] = {
      {"GrommundJackpots", "gmj"},          {"PellamJackpots", "pellamjackpots"}, {"HighLimitJackpot", "highroller"},
      {"FlambrelProgressives", "flambrel"}, {"GrandaVeloRespins", "gvr"},         {"SuperKaldora", "superkaldora"},
      {"QuarroJackpots", "quarrojackpots"}};
  for (const auto& [family, bundle] : families) {
    if (view.find(family) != std::string::npos) return std::string("casino_progressivejackpots_") + bundle;
  }
  return otherwise;
}

// Of several that wait only the best one is shown.
class ProgressiveJackpotHitEvent final : public WinEvent {
 public:
  ProgressiveJackpotHitEvent() : WinEvent(ServerCommands::ProgressiveJackpotHit) {}
  void ParseData(const INetworkData& data) override {
    WinEvent::ParseData(data);
    ParseHit(data);
  }
  bool ConsolidateEvent(const INetworkData& data) override {
    ProgressiveJackpotHitEvent other;
    other.ParseData(data);
    const bool isBetter = other.isHighRoller || (!isHighRoller && other.totalCoinsAwarded > totalCoinsAwarded);
    if (!isBetter) return true;
    totalCoinsAwarded = other.totalCoinsAwarded;
    level = other.level;
    isHighRoller = other.isHighRoller;
    IsInBalance = other.IsInBalance;
    assetData = other.assetData;
    return true;
  }
  // Whoever closed the app before he was praised has the coins.
  std::int64_t TotalCoinsAwarded() const override { return IsInBalance ? 0 : totalCoinsAwarded; }
  std::int64_t CoinsWon() const override { return totalCoinsAwarded; }

 private:
  void ParseHit(const INetworkData& data) {
    if (assetData) {
      const std::string gameId = TextOf(data["machineId"]);
      SetBundle(BundleOf(assetData->PrefabName,
                         gameId.empty() ? assetData->BundleId : CasinoAssetBundles::GetGameUnlockedBundleId(gameId)));
    }
    level = -1;
    totalCoinsAwarded = 0;
    if (data["topAwardWin"] && data["topAward"]) {
      totalCoinsAwarded = data["topAwardWin"].GetLongData();
      level = LevelOf(TextOf(data["topAward"]));
      isHighRoller = TextOf(data["machineName"]) == "High Roller Progressive";
      return;
    }
    const std::vector<INetworkData> triggers = ChildrenOf(data["byTrigger"]);
    for (const INetworkData& hit : triggers.empty() ? triggers : ChildrenOf(triggers[0])) {
      totalCoinsAwarded += ValueOr(hit["amount"], std::int64_t{0});
      const int hitLevel = LevelOf(hit.Name());
      if (hitLevel >= 0 && (level < 0 || hitLevel < level)) level = hitLevel;
    }
  }

  int level = -1;  // of the jackpots of a game; the first is the greatest
  bool isHighRoller = false;
};
static bool HasPopup(const INetworkData& jackpotHit) { return !ValueOr(jackpotHit["suppressPopup"], false); }
static const ServerEvent<ProgressiveJackpotHitEvent> jackpot(ServerCommands::ProgressiveJackpotHit, HasPopup);

}  // namespace Vorq::Casino
