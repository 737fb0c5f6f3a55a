#include "Leaderboard.h"

#include "foundation/formats/CasinoUtils.h"
#include "foundation/formats/CoinUtils.h"
#include "foundation/formats/NumberAbbreviationUtility.h"
#include "platform/LowerCase.h"

namespace Vorq::Casino {

static const Registered<LeaderboardEntryNameplate> registeredLeaderboardEntryNameplate;
static const Registered<LeaderboardEntry> registeredLeaderboardEntry;
static const Registered<TournamentResultInfo> registeredTournamentResultInfo;

void LeaderboardEntryNameplate::Describe(Fields& fields) {
  SelfClosingReversableAnimatedComponent::Describe(fields);
  fields(NAMED(nameText));
}

void LeaderboardEntry::Describe(Fields& fields) {
  fields(NAMED(background, scoreText, rankText, unrankedIcon, trophyIcon, profileImage, nameplate, petPowerUpAnimator));
  fields(NAMED(defaultBackground, playerBackground, positionBackground));
  fields(NAMED(opponentTop, opponentScore, playerTop, playerScore, playerScoreRanked));
  fields(NAMED(initialRankText, initialScoreText));
}

void LeaderboardEntry::UpdateEntry(const TournamentLeaderboardEntry& entryData) {
  profileImage->LoadProfileImage(entryData.ImageUrl);
  profileImage->SetPlayerLevel(entryData.UserLevel);
  profileImage->SetPlayerVIPTier(entryData.UserVipLevel);
  nameplate->SetUsername(entryData.DisplayName);

  const bool isPlayer = entryData.CurrentPlayer, isPaid = isPlayer && entryData.InPayingPosition;
  const bool hasPoints = !isPlayer || entryData.Score != 0;
  background->sprite = !isPlayer ? defaultBackground : isPaid && hasPoints ? positionBackground : playerBackground;
  rankText->SetTextColor(isPlayer ? playerTop : opponentTop);
  scoreText->SetTextColor(!isPlayer ? opponentScore : isPaid ? playerScoreRanked : playerScore);
  unrankedIcon->SetActive(!hasPoints);
  rankText->Owner().SetActive(hasPoints);
  trophyIcon->Owner().SetActive(hasPoints);
  scoreText->Owner().SetActive(hasPoints);
  if (!hasPoints) return;
  ShowRank(entryData);
  ShowScore(entryData.Score);
}

void LeaderboardEntry::ShowRank(const TournamentLeaderboardEntry& entryData) {
  const bool hasTrophy = entryData.Rank >= 1 && entryData.Rank <= 3;
  trophyIcon->Owner().SetActive(hasTrophy);
  if (hasTrophy) trophyIcon->SetRank(entryData.Rank);
  rankText->Owner().SetActive(!hasTrophy && entryData.Rank > 0);  // who has no points yet stands nowhere
  rankText->SetText(ReplaceAll(initialRankText, "%DT%", std::to_string(entryData.Rank)));
}

// "950000", and "1.5 mil".
void LeaderboardEntry::ShowScore(std::int64_t score) {
  const auto [value, unit] =
      Integration::NumberAbbreviationUtility::GetAbbreviatedNumberWithSeperation(score, 7, false, "0.###");
  const std::string text = ReplaceAll(initialScoreText, "%DT%", FormatNumber(value, "0.###"));
  scoreText->SetText(ReplaceAll(text, "%DT2%", ReplaceAll(Platform::LowerCase(unit), "lion", "")));
}

void LeaderboardEntry::PlayPetPowerUpAnimation() {
  if (petPowerUpAnimator && Owner().ActiveInScene()) petPowerUpAnimator->Play("TournamentPlayerGlow");
}

void LeaderboardEntry::OnPointerClick(const PointerEvent&) {
  if (!nameplate->ShownOrShowing()) nameplate->Show(true);
}

void TournamentResultInfo::Describe(Fields& fields) {
  fields(NAMED(firstPlace, secondPlace, thirdPlace, prizeQualified, prizeNonQualified));
  fields(NAMED(tournamentPositionQualifiedField, tournamentPositionNonQualifiedField, tournamentWinningsField));
}

void TournamentResultInfo::SetResult(const TournamentResult& result) {
  const bool hasWon = result.CoinsAwarded > 0;
  const int place = hasWon ? result.Position : 0;
  firstPlace->SetActive(place == 1);
  secondPlace->SetActive(place == 2);
  thirdPlace->SetActive(place == 3);
  prizeQualified->SetActive(place > 3);
  prizeNonQualified->SetActive(!hasWon);
  // Whoever has no points stands nowhere.
  (hasWon ? tournamentPositionQualifiedField : tournamentPositionNonQualifiedField)
      ->SetText(result.Position > 0 ? CasinoUtils::ConvertNumberToRankString(result.Position) : "");
  tournamentWinningsField->Owner().SetActive(hasWon);
  tournamentWinningsField->SetText("*" + Integration::CoinUtils::ConvertNumberToCoinString(result.CoinsAwarded));
}

}  // namespace Vorq::Casino
