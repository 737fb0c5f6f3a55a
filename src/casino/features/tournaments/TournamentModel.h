/*
 * Holds the latest tournament state behind the ITournamentModel interface. Messages enter through
 * UpdateData and are stored by the private Take and Parse methods, while views read through the
 * getters and learn of changes by events. Two kinds of data live side by side: fields about the
 * player's current tournament, and maps about the tournament types, which outlast it.
 */
#pragma once

#include "casino/model/DataUpdateModel.h"
#include "casino/model/features/ITournamentModel.h"

namespace Vorq::Casino {

// What the server tells of the tournaments. It runs them; here nothing happens by itself.
class TournamentModel final : public DataUpdateModel, public virtual ITournamentModel {
 public:
  void UpdateData(const INetworkData& message) override;
  void ForgetAccount() override;

  TournamentState CurrentState() const override { return currentState; }
  ITournamentModel::Type CurrentType() const override { return currentType; }
  ITournamentModel::Type PreviousType() const override { return previousType; }
  ITournamentModel::Type QueuedType() const override { return queuedType; }
  // The model only stores this value: no message and no leaving clears it, so whoever queues a
  // type must also reset it.
  void SetQueuedType(ITournamentModel::Type type) override { queuedType = type; }

  std::string Id() const override { return id; }
  // In milliseconds. Once an update has set it, it is replaced but not cleared, so a value alone
  // does not prove that a tournament is running.
  std::optional<std::int64_t> ExpiryTime() const override { return expiryTime; }
  std::optional<std::int64_t> NextStartTime() const override { return nextStartTime; }
  int PlayerCount() const override { return playerCount; }
  std::int64_t PrizePool() const override { return prizePool; }
  // Lists are returned by value, so a caller may filter or keep them without touching the model.
  std::vector<TournamentPaytableEntry> Paytable() const override { return paytable; }
  int PayoutThresholdRank() const override { return payoutThresholdRank; }
  std::vector<TournamentLeaderboardEntry> TopUsers() const override { return topUsers; }
  std::vector<TournamentLeaderboardEntry> NearbyUsers() const override { return nearbyUsers; }
  bool UserInPayingPosition() const override { return userInPayingPosition; }
  std::optional<AssetData> TournamentPanelAssetData() const override { return tournamentPanelAssetData; }
  std::optional<AssetData> InfoPopupAssetData() const override { return infoPopupAssetData; }

  std::vector<TournamentType> GetAvailableTournamentTypesForRoom(CarouselRoomType roomType) const override;
  TournamentConfiguration GetTournamentConfigurationByType(TournamentType type) const override;
  void SetTournamentTypeUnderMaintenance(TournamentType type, bool isUnderMaintenance,
                                         const std::string& message) override;

 protected:
  void OnStarted() override;

 private:
  using Rows = std::vector<TournamentLeaderboardEntry>;

  void TakeConfigurations(const INetworkData& byType);
  void ParseTournamentConfigurationData(const INetworkData& configData);
  void TakeActiveEntries(const INetworkData& data);
  void TakeUpdate(const INetworkData& data);
  void ParseTournamentUpdateData(const INetworkData& data);
  void TakeRunningTournament(const INetworkData& data);
  void TakeRows(const INetworkData& data, Rows& rows) const;
  void TakeResult(const INetworkData& data);
  void Unlock(TournamentType type);
  void UnlockByLevel();
  // The player is in no tournament any more.
  void Leave();
  void GameUnloadedHandler(const std::string& gameId);
  void ReportMissing(TournamentType type) const;

  TournamentState currentState = TournamentState::Idle;
  // The previous type is kept when the player returns to the lobby or a game unloads, and the next
  // accepted update clears it.
  ITournamentModel::Type currentType, previousType, queuedType;
  std::int64_t leftAt = 0;  // news from before are still on their way
  std::string id;
  std::optional<std::int64_t> expiryTime, nextStartTime;
  int playerCount = 0;
  std::int64_t prizePool = 0;
  std::vector<TournamentPaytableEntry> paytable;
  // The last paid rank, computed from the paytable before the rows are read.
  int payoutThresholdRank = 0;
  // May contain rows of type Empty, which readers must skip.
  Rows topUsers, nearbyUsers;
  bool userInPayingPosition = false;
  std::optional<AssetData> tournamentPanelAssetData, infoPopupAssetData;

  std::map<TournamentType, TournamentConfiguration> tournamentConfigurations;
  // Each room lists its types in the order of the configuration message, which rebuilds the lists.
  std::map<CarouselRoomType, std::vector<TournamentType>> tournamentAvailabilityLookup;
  bool tournamentConfigLoaded = false, carouselUpdateLoaded = false;  // for those who look for a fault
};

}  // namespace Vorq::Casino
