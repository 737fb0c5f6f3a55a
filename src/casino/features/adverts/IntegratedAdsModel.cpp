/*
 * Keeps track of which game an advert has opened and until when, and of the bet cap for crash-out.
 * Server messages come in through UpdateData, which hands rewards to TakeReward and
 * TakeRunningRewards. Both feed TakeGame and the shared expiry time. The game layer's load and
 * unload events pause and resume the expiry, so that the ids are not cleared while the opened game
 * is being played.
 */
#include "base/commands/offers/Adverts.h"
#include "casino/features/Feature.h"
#include "casino/model/features/IIntegratedAdsModel.h"
#include "integration/games/IGameLayer.h"

namespace Vorq::Casino {

// The game that an advert has opened stays open for as long as the player is in it.
class IntegratedAdsModel final : public DataExpirationModel, public virtual IIntegratedAdsModel {
 public:
  void UpdateData(const INetworkData& message) override {
    const std::string command = TextOf(message["command"]);
    const INetworkData data = message["data"];
    if (command == ServerCommands::AdAvailability) {
      for (const INetworkData& button : ChildrenOf(data["buttonDetails"])) {
        // The message describes several buttons, and the cap is read from the crash-out one.
        if (IntegratedAdsUtils::TryGetAdType(button) != AdType::CrashOut) continue;
        TakeValue(button["mathConstants"]["betSizeCap"], crashoutBetCap);
      }
    } else if (command == ServerCommands::IntegratedAdReward) {
      TakeReward(data);
    } else if (command == ServerCommands::ActiveAdRewardsUpdate) {
      TakeRunningRewards(data["byType"]);
    }
    // Sent after every message, even one that matched none of the commands, so listeners must not
    // take it as proof of a change.
    DispatchDataUpdateEvent();
  }
  void ForgetAccount() override {
    activeGameUnlockId.clear();
    previousGameUnlockId.clear();
    dataExpiryTime.reset();
  }

  // While a game is loading the answer is no, even if the expiry was paused before.
  bool PauseDataExpiration() const override {
    return DataExpirationModel::PauseDataExpiration() && !Integration::IGameLayer::Instance()->Loading();
  }

  std::string ActiveGameUnlockId() const override { return activeGameUnlockId; }
  std::string PreviousGameUnlockId() const override { return previousGameUnlockId; }
  std::optional<std::int64_t> GameUnlockExpirationTime() const override { return dataExpiryTime; }
  std::int64_t CrashoutBetCap() const override { return crashoutBetCap; }

 protected:
  void OnStarted() override {
    DataExpirationModel::OnStarted();
    const auto games = Integration::IGameLayer::Instance();
    if (!games) return;
    games->FinishedLoading.Add(this, &IntegratedAdsModel::GameLoadedHandler);
    games->FinishedUnloading.Add(this, &IntegratedAdsModel::GameUnloadedHandler);
  }
  void HandleDataExpiration() override {
    DataExpirationModel::HandleDataExpiration();
    // The base class handles the expiry first. During a pause both ids survive it, so the game
    // being played still counts as opened.
    if (PauseDataExpiration()) return;
    activeGameUnlockId.clear();
    previousGameUnlockId.clear();
  }

 private:
  void GameLoadedHandler(const std::string& gameId) {
    // Loading any other game leaves the expiry running. Unloading resumes it whatever game it was.
    if (gameId == activeGameUnlockId) SetPauseDataExpiration(true);
  }
  void GameUnloadedHandler(const std::string&) { SetPauseDataExpiration(false); }

  void TakeGame(const std::string& gameId) {
    // The same game again changes nothing, so the previous id is not overwritten with the active
    // one. With A active, taking B makes A the previous game; taking B once more leaves it so.
    if (gameId != activeGameUnlockId) previousGameUnlockId = std::exchange(activeGameUnlockId, gameId);
  }
  void TakeReward(const INetworkData& data) {
    const auto end = ValueOr(data["expiryTime"], std::int64_t{0});
    // A missing expiry time reads as 0 and so counts as over. An end equal to the server's time is
    // over too.
    const bool isGranted = TextOf(data["state"]) == "Granted" && end > ICasinoModel::Instance()->ServerTime();
    if (!isGranted || IntegratedAdsUtils::TryGetAdType(data) != AdType::GameUnlock) return;
    // The time is never shortened: with 1000 kept, a reward that ends at 800 leaves 1000, and one
    // that ends at 1200 moves it there.
    dataExpiryTime = std::max(end, dataExpiryTime.value_or(end));
    TakeGame(TextOf(data["item"]));
  }
  void TakeRunningRewards(const INetworkData& byType) {
    const std::vector<INetworkData> rewards = ChildrenOf(byType);
    // An empty list means that nothing is running any more. Going through HandleDataExpiration
    // keeps the rule that a paused game is not closed.
    if (rewards.empty() && !activeGameUnlockId.empty()) HandleDataExpiration();
    for (const INetworkData& reward : rewards) {
      if (IntegratedAdsUtils::TryGetAdType(reward.Name()) != AdType::GameUnlock) continue;
      TakeGame(TextOf(reward["item"]));
      const INetworkData end = reward["expiryTime"];
      // Without an end in the message the time already kept stands, though the game has been
      // taken.
      if (end) dataExpiryTime = std::max(end.GetLongData(), dataExpiryTime.value_or(end.GetLongData()));
    }
  }

  std::string activeGameUnlockId, previousGameUnlockId;
  std::int64_t crashoutBetCap = 0;
};
static const ModelFor<IIntegratedAdsModel, IntegratedAdsModel> model;

}  // namespace Vorq::Casino
