#pragma once

#include "casino/model/IDataUpdateModel.h"
#include "casino/store/ProductData.h"
#include "integration/AssetData.h"

namespace Vorq::Casino {

// The challenges of the day, or those that may follow them.
enum class DailyChallengeSetType { Original, Additional };
// Completed only while a set that has run out waits for the next one.
enum class DailyChallengesState { InProgress, Completed };
enum class DailyChallengeStatus { InProgress, CollectAvailable, Collected };
enum class DailyChallengeStreakLocation { Congratulations, DefaultChallenges, ExtraChallenges, NewChallengesAvailable };

// Where a challenge sends the player.
enum class DailyChallengeVisitLocation {
  None,
  BingoStore,
  CoinStore,
  DiamondStore,
  PetStore,
  HighLimitBingoStore,
  HighLimitCoinStore,
  HighLimitDiamondStore,
  Classic,
  HighLimit,
  Lobby,
  Tournament,
  PetRoom,
  PetRoomPowerUps
};
class DailyChallengeVisitLocations {
 public:
  static DailyChallengeVisitLocation ConvertVisitLocationStringToEnum(const std::string& text);
  static std::string ConvertVisitLocationEnumToString(DailyChallengeVisitLocation location);
};

// What the challenges' popup shows next.
enum class DailyChallengeAnimationState {
  Collect,
  CollectExtra,
  CollectExtraFinish,
  CollectExtraReset,
  CollectFinish,
  HideComplete,
  HideDefault,
  HideExtraComplete,
  HideExtraDefault,
  HideExtraFirstTime,
  HideFirstTime,
  ShowComplete,
  ShowDefault,
  ShowExtraComplete,
  ShowExtraDefault,
  ShowFirstTime,
  ShowFirstTimeExtra,
  StreakIncreasedCelebrationShow,
  StreakIncreasedCelebrationHide,
  StreakOnFireCelebrationShow,
  StreakOnFireCelebrationHide
};

struct DailyChallenge {
  std::int64_t CoinAmount = 0;
  bool Collected = false, Completed = false;
  std::string Description, Progress;
  std::string GameId;  // in which it is played, where it matters
  Integration::AssetData Icon;
  DailyChallengeVisitLocation LocationToVisit = DailyChallengeVisitLocation::None;
  float PercentCompleted = 0;              // from 0 to 1
  std::optional<ProductData> SkipProduct;  // completes it for diamonds
  std::string DailyChallengeId;
  bool AdWatch = false;  // an advert completes it
};

// Several challenges, each of which pays, and all together pay once more.
struct DailyChallengeSet {
  std::vector<DailyChallenge> DailyChallenges;
  DailyChallengeSetType SetType = DailyChallengeSetType::Original;
  std::int64_t CoinAmount = 0;
  bool Collected = false, Completed = false;
  int DailyChallengesCollected = 0, DailyChallengesCompleted = 0;
  int TotalChallengesCompleted = 0;  // today, in all sets
  int RemainingExtraChallenges = 0;
  // The days in a row on which the player has done them all.
  int StreakCount = 0;
  std::string StreakIncreasedMessage;
  bool HotStreak = false;

  bool IsAdditional() const { return SetType == DailyChallengeSetType::Additional; }
  int Size() const { return static_cast<int>(DailyChallenges.size()); }
  // The prize for the whole set is left when all others are collected.
  bool IsUnclaimed() const { return DailyChallengesCollected < DailyChallengesCompleted || (Completed && !Collected); }
  // The coins of the set are among those that its last challenge brings to the chest.
  std::optional<std::int64_t> CoinsInChest() const {
    return DailyChallengesCollected == Size() ? std::optional(CoinAmount) : std::nullopt;
  }
};

// The day's tasks, what each pays, and for how many days in a row the player has done them all.
class IDailyChallengesModel : public virtual IDataUpdateModel {
 public:
  virtual bool IsUnderMaintenance() const { return false; }
  virtual std::string UnderMaintenanceMessage() const { return {}; }

  const DailyChallengeSet& Set() const { return set; }
  virtual std::optional<std::int64_t> ExpiryTime() const { return {}; }

  // What the button of the challenges has to tell.
  virtual std::string Message() const { return {}; }
  virtual DailyChallengeStatus State() const { return DailyChallengeStatus::InProgress; }
  virtual bool MessagePending() const { return false; }
  virtual bool ShowCountdown() const { return false; }
  virtual void ClearMessage() {}

  // For the popup

  virtual std::optional<DailyChallengeAnimationState> CurrentAnimationState() const { return {}; }
  virtual void SetShowAnimationState() {}
  virtual void SetHideAnimationState() {}
  virtual DailyChallengeStreakLocation StreakLocation() const { return {}; }
  // "Message_Rotate" when the player may have other additional challenges.
  virtual std::string ExtraDailyChallengesBannerState() const { return "Default"; }
  // The templates of a challenge, and of one that can be skipped.
  virtual Integration::AssetData ChallengeAssetData(DailyChallengeSetType, bool /*hasSkip*/) const { return {}; }

  virtual bool FirstTime() const { return false; }
  virtual void ClearFirstTime() {}
  virtual bool InitialLoad() const { return false; }
  virtual void ClearInitialLoad() {}
  virtual bool ShowStreakTooltip() const { return false; }
  virtual void ClearShowStreakTooltip() {}

  // A set does not run out while the player looks at it.
  virtual void SetIsPopupOpen(bool isOpen) {}
  // The popup takes no orders, because something has to come from the server first.
  virtual bool PauseInteraction() const { return false; }
  virtual void SetPauseInteraction(bool pause) {}

  // The player collects a challenge, or the set. False when he does so already: he may do it again when the server
  // refuses, or says nothing.
  virtual bool DailyChallengeCollect(const std::string& /*taskId*/) { return false; }
  virtual bool DailyChallengesCollect() { return false; }
  // He has seen it all.
  virtual void CompletedDailyChallenges() {}

  void PlayGame(const std::string& gameId) { PlayGameEvent(gameId); }
  void VisitLocation(DailyChallengeVisitLocation location) { VisitLocationEvent(location); }

  Event<std::int64_t /*coins*/> CollectedEvent;
  Event<> PlayAnimationEvent;
  Event<> ResetChallengesExpired;
  Event<const std::string& /*gameId*/> PlayGameEvent;
  Event<DailyChallengeVisitLocation> VisitLocationEvent;

 protected:
  DailyChallengeSet set;
};

}  // namespace Vorq::Casino
