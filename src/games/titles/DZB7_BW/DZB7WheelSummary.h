#pragma once

#include "SummaryPieces.h"
#include "WheelPointers.h"
#include "games/bonuses/wheels/WheelBonusParametersForwarder.h"
#include "games/core/data/BetInfoForwarder.h"
#include "games/core/data/progressives/ProgressiveWinDataForwarder.h"
#include "games/core/media/sounds/DelayedOneShotAudio.h"

namespace Games::DZB7_BW {

// The pointers all pay. What they have won is shown one after another, the smallest first, and the sums grow to what
// the player has in the end.
class DZB7WheelSummary : public Component {
 public:
  static constexpr int ZORBIX_PAYS = 400;  // whole bets

  void Describe(Fields& fields) override;

  // Returns how many seconds it takes.
  float StartSummary();
  void SlamSummary();
  void StopSummary();

  const std::vector<WheelWin>& Wins() const { return wins; }

  Ref<Shared::WheelBonusParametersForwarder> wheelForwarder;
  Ref<Shared::BetInfoForwarder> betInfoForwarder;
  Ref<Shared::ProgressiveWinDataForwarder> progressiveWinDataForwarder;
  Ref<GenericDataForwarderBase> dzb7WheelBonusForwarder;
  Ref<Shared::DelayedOneShotAudio> sparkleSound, finalSparkleSound, zorbixAwardedSound;
  float delayBetweenWins = 0.5f;  // in seconds
  Ref<SceneObject> summaryParent;
  SummaryTextAreas summaryTextAreas;
  SummaryTextAnimations summaryTextAnimations;
  std::vector<SummaryIntro> sumaryIntros;
  SummarySegmentContainer segmentsContainer;

 protected:
  void OnCreated() override;
  void OnDisabled() override { awardedProgressives.clear(); }  // the next wheel pays others

  virtual void ProgressiveHit(const Shared::ProgressiveLevels& data);
  virtual void GenerateWinList();

 private:
  void OnWheelDataReceived(const Shared::IWheelBonusParameters& parameters) { wheelBonusParameters = parameters; }
  void OnBetInfoReceived(const Shared::IBetInfo& bet) { totalBetAmount = bet.TotalWager; }
  void OnDZB7WheelValuesReceived(const ForwarderData& data);

  std::vector<int> FindWedges() const;
  std::string WinAtIndex(int index) const;
  WheelWin GetWinByString(int index, const std::string& win) const;
  std::int64_t UntoldAmount() const;
  void AddWin(const WheelWin& win);
  SummaryType GetSummaryType() const;
  const SummaryIntro* FindIntro(SummaryType type) const;
  const SegmentGrouping* GetSegmentGroup() const { return segmentsContainer[static_cast<int>(wins.size())]; }
  std::int64_t ZorbixAmount() const { return zorbixTriggered ? ZORBIX_PAYS * totalBetAmount : 0; }

  Routine PlaySummary(SummaryType type);
  float GetSummaryLength(SummaryType type) const;
  void UpdateDisplayValues(int winIndex, bool showZorbix) const;
  // Only the jackpots, which come in before the sums grow.
  std::vector<std::int64_t> UpdateProgressiveValues(int winIndex, bool showZorbix) const;

  std::vector<WheelWin> wins;
  std::map<std::string, std::int64_t> awardedProgressives;
  std::int64_t totalBetAmount = 0;
  int pointerCount = 1;
  bool zorbixTriggered = false;
  std::vector<std::string> wheelStopValues;
  std::optional<Shared::IWheelBonusParameters> wheelBonusParameters;
};

// Shows at once how the summary ends.
class DelayedSlamWheelSummary final : public Shared::Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(wheelSummary)); }

  Ref<DZB7WheelSummary> wheelSummary;

 protected:
  void Perform() override;
};

}  // namespace Games::DZB7_BW
