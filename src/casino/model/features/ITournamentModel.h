#pragma once

#include "base/ServerTexts.h"
#include "casino/model/IDataUpdateModel.h"
#include "integration/AssetData.h"

namespace Vorq::Casino {

enum class CarouselRoomType;

// The tournaments of the casino. Whoever spins in the games of one competes in it.
enum class TournamentType { BrimVolt, TrellVane, ZephRinn, QuarroRace, None };

struct TournamentTypes {
  static TournamentType ConvertTypeStringToEnum(std::string_view type) {
    return Integration::FromServerText(names, type, TournamentType::None);
  }
  static std::string ConvertTournamentTypeEnumToString(TournamentType type) {
    return Integration::ToServerText(names, type, "None");
  }
  // As the players call it.
  static std::string ConvertTournamentTypeEnumToDisplayString(TournamentType type) {
    return Integration::ToServerText(displayNames, type, displayNames[0]);
  }

 private:
  static constexpr std::string_view names[] = {"Default", "TrellVane", "ZephRinn", "QuarroRace"};
  static constexpr std::string_view displayNames[] = {"Brim Volt", "Trellvane", "Zephrinn", "Quarro Race"};
};

// One follows the other: a tournament runs, the judges count, and there is a pause before the next one.
enum class TournamentState { Idle, Active, CalculatingResults, Intermission };

// Times here and below are the server's, in milliseconds.

// The rules of one type, and how the player stands to it.
struct TournamentConfiguration {
  bool CurrentlyEntered = false;         // the player takes part in one that still runs
  std::int64_t EntryExpirationTime = 0;  // until then; 0 when he does not
  int MinNumPlacings = 0;                // places that win something, in a room that is not full
  int MaxNumPlacings = 0;
  bool Paused = false;                      // he has left it, and may come back
  std::int64_t PayoutPlacings = 0;          // so many win, or so many in a hundred
  int RoomSize = 0;                         // how many compete
  int RoomThreshold = 0;                    // so many make it a full one
  std::int64_t SuppressPopupThreshold = 0;  // for so long before the end he is left in peace
  TournamentType Type = TournamentType::BrimVolt;
  bool UnderMaintenance = false;
  std::string UnderMaintenanceMessage;
  bool Unlocked = false;
  int UnlockLevel = 0;        // of the player
  bool IsPercentage = false;  // that of the places that win

  std::string WinnersText() const { return std::to_string(PayoutPlacings) + (IsPercentage ? "%" : ""); }
};

// A row of the leaderboard.
struct TournamentLeaderboardEntry {
  static constexpr char Bot[] = "Bot";
  static constexpr char Player[] = "Player";
  static constexpr char Empty[] = "Empty";  // nobody, whatever the rest of the record says

  bool CurrentPlayer = false;
  std::string DisplayName;
  std::string ImageUrl;
  bool InPayingPosition = false;
  int Rank = 0;  // -1 when he has none yet
  std::int64_t Score = 0;
  std::string Type;
  int UserLevel = 0;
  std::string UserVipLevel;
};

struct TournamentPaytableEntry {
  std::string Rank;  // "1", or "4-10"
  std::int64_t Payout = 0;

  int LastPlace() const;  // 0 where none is named
};

// How the player has done.
struct TournamentResult {
  std::int64_t CoinsAwarded = 0;
  int Position = 0;
  std::string TournamentId;
  TournamentType Type = TournamentType::None;
};

// The tournament in which the player is, and the others that he may enter.
class ITournamentModel : public virtual IDataUpdateModel {
 public:
  using AssetData = Integration::AssetData;
  using Type = std::optional<TournamentType>;

  virtual TournamentState CurrentState() const { return TournamentState::Idle; }
  virtual Type CurrentType() const { return {}; }   // empty when the player is in none
  virtual Type PreviousType() const { return {}; }  // of the game that he has just left
  // To which he wants to change, while he is asked whether he really does.
  virtual Type QueuedType() const { return {}; }
  virtual void SetQueuedType(Type type) {}

  virtual std::string Id() const { return {}; }
  virtual std::optional<std::int64_t> ExpiryTime() const { return {}; }     // of the one that runs
  virtual std::optional<std::int64_t> NextStartTime() const { return {}; }  // during the pause
  virtual int PlayerCount() const { return 0; }
  virtual std::int64_t PrizePool() const { return 0; }  // in coins
  virtual std::vector<TournamentPaytableEntry> Paytable() const { return {}; }
  virtual int PayoutThresholdRank() const { return 0; }  // the last one that is paid
  virtual std::vector<TournamentLeaderboardEntry> TopUsers() const { return {}; }
  virtual std::vector<TournamentLeaderboardEntry> NearbyUsers() const { return {}; }  // around the player
  virtual bool UserInPayingPosition() const { return false; }

  // Its column beside the reels, and its rules.
  virtual std::optional<AssetData> TournamentPanelAssetData() const { return {}; }
  virtual std::optional<AssetData> InfoPopupAssetData() const { return {}; }

  virtual std::vector<TournamentType> GetAvailableTournamentTypesForRoom(CarouselRoomType roomType) const { return {}; }
  virtual TournamentConfiguration GetTournamentConfigurationByType(TournamentType type) const { return {}; }
  virtual void SetTournamentTypeUnderMaintenance(TournamentType type, bool isUnderMaintenance,
                                                 const std::string& message) {}

  Event<> TournamentEnteredIntermissionEvent;  // the judges count now
  Event<> TournamentsExitedEvent;
  Event<bool> TournamentPositionChangedEvent;  // whether the player would be paid
  Event<const TournamentResult&> TournamentResultProcessedEvent;
  Event<TournamentType> TournamentUnlockedEvent;
  Event<> UserChangedTournamentEvent;
};

}  // namespace Vorq::Casino
