#pragma once

#include "casino/icons/ProfileImage.h"
#include "casino/icons/TrophyIcon.h"
#include "casino/model/features/ITournamentModel.h"
#include "foundation/views/SelfClosingAnimatedComponent.h"

// Who is where in a tournament, and how it went for the player.
namespace Vorq::Casino {

// The name beside a row of the leaderboard. It is there for a moment after a tap on the row.
class LeaderboardEntryNameplate final : public Foundation::SelfClosingReversableAnimatedComponent {
 public:
  void Describe(Fields& fields) override;
  void SetUsername(const std::string& username) { nameText->SetText(username); }

 private:
  Ref<Foundation::TextFieldWrapper> nameText;
};

// A row of the leaderboard: the picture, the place or a trophy, the points. The player's own stands out.
class LeaderboardEntry final : public Component, public virtual IPointerHandler {
 public:
  void Describe(Fields& fields) override;

  void UpdateEntry(const TournamentLeaderboardEntry& entryData);
  void ResetProfileImage() { profileImage->ResetImage(); }
  // The pet has brought the player more points.
  void PlayPetPowerUpAnimation();

 protected:
  void OnPointerClick(const PointerEvent&) override;

 private:
  void ShowRank(const TournamentLeaderboardEntry& entryData);
  void ShowScore(std::int64_t score);

  Ref<Image> background;
  Ref<Foundation::TextFieldWrapper> scoreText, rankText;
  Ref<SceneObject> unrankedIcon;
  Ref<TrophyIcon> trophyIcon;
  Ref<ProfileImage> profileImage;
  Ref<LeaderboardEntryNameplate> nameplate;
  Ref<Animator> petPowerUpAnimator;
  Ref<Sprite> defaultBackground, playerBackground, positionBackground;  // the last for a place that is paid
  Color opponentTop, opponentScore, playerTop, playerScore, playerScoreRanked;
  std::string initialRankText = "%DT%";        // "#%DT%"
  std::string initialScoreText = "%DT%%DT2%";  // the points and their unit
};

// How the player has done: his place, and what he has won.
class TournamentResultInfo final : public Component {
 public:
  void Describe(Fields& fields) override;
  void SetResult(const TournamentResult& result);

 private:
  Ref<SceneObject> firstPlace, secondPlace, thirdPlace, prizeQualified, prizeNonQualified;
  Ref<Foundation::TextFieldWrapper> tournamentPositionQualifiedField, tournamentPositionNonQualifiedField;
  Ref<Foundation::TextFieldWrapper> tournamentWinningsField;
};

}  // namespace Vorq::Casino
