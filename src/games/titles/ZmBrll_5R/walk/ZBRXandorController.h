#pragma once

#include "ZBRCockroachAnimation.h"
#include "ZBRXandorWinsForwarder.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/dash/slams/SlamInput.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/Step.h"

namespace Games::ZmBrll_5R {

// The cockroach walks over all fifteen cells, down one reel and up the next. On each it looks around, and where it wins
// something, it stays until that is counted. A tap takes it to the next cell that pays. Whoever leaves the game finds
// it on the same cell.
class ZBRXandorController final : public Step, public virtual IPowerhitListener {
 public:
  using XandorBonusData = ZBRXandorWinsForwarder::XandorBonusData;
  using XandorWinData = ZBRXandorWinsForwarder::XandorWinData;

  struct CockroachCoordinates {
    void Describe(Fields& fields) { fields(NAMED(startingPosition, finalPosition, reelPositions, rowPositions)); }

    glm::vec3 startingPosition{0};  // only how far in front it is
    glm::vec3 finalPosition{0};     // where it is gone
    std::vector<float> reelPositions;
    std::vector<float> rowPositions;
  };
  // How a sum of so many digits is written.
  struct TextSizer {
    void Describe(Fields& fields) { fields(NAMED(digits, fontSize, scale)); }

    int digits = 0;
    int fontSize = 100;
    glm::vec3 scale{1};
  };

  void Describe(Fields& fields) override;

  int CurrentCockroachIndex() const { return currentCockroachIndex; }  // so many cells lie behind it
  int CurrentReel() const { return currentCockroachIndex / 3; }
  int CurrentRow() const;
  const XandorWinData& CurrentWinData() const;
  glm::vec3 NextCockroachPosition() const { return PositionOf(CurrentReel(), CurrentRow()); }
  bool NeedsData() const { return !currentBonusData; }

  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  Ref<ZBRXandorWinsForwarder> xandorDataForwarder;
  Ref<SetableCondition> bonusHasWinsCondition;
  SlamInput slam;
  Ref<ZBRXandorCycleWinsStep> cycleWinsStep;
  DelayObject winCycleDelay;  // for each cell that pays
  Ref<Label> totalWinTextArea;
  std::vector<TextSizer> totalWinTextSizers;
  CockroachCoordinates cockroachCoordinates;
  std::vector<Ref<SceneObject>> wildBackgrounds;  // reel by reel
  Ref<ClipPlayer> cockroachAnimation;
  Ref<ZBRCockroachAnimation> cockroachDropIn, cockroachDropOut, cockroachHopDown, cockroachHopUp, cockroachHopOver,
      cockroachLookAround, cockroachWin;

 protected:
  void OnStarted() override;
  void Perform() override;
  void Rest() override;

 private:
  using Next = void (ZBRXandorController::*)();

  void OnXandorDataReceived(const XandorBonusData& bonusData);
  int CellCount() const { return currentBonusData ? static_cast<int>(currentBonusData->xandorWins.size()) : 0; }
  bool IsPaying() const { return CurrentWinData().totalWin > 0 && !CurrentWinData().winEntries.empty(); }
  glm::vec3 PositionOf(int reel, int row) const;
  void PlaceCockroach(glm::vec3 position);

  void Make(const Ref<ZBRCockroachAnimation>& move, Next next, bool useFinalPosition = false);
  Routine WaitForAnimation(Ref<ZBRCockroachAnimation> animationToPlay, Next next, bool useFinalPosition);
  void StartLookAround() { Make(cockroachLookAround, &ZBRXandorController::CheckWin); }
  void CheckWin();
  void OnWinCycleComplete(IDelayElement&);
  void MoveNextPosition();
  void ShowBackground(bool show);

  void SetCurrentWinAmount(int index);
  void SetMeter(std::int64_t total, std::int64_t win, bool countsOn);
  void WithholdWhatIsYetToCome(std::int64_t coins) const;
  void SaveIndex(int index) const;

  void OnCockroachSlammed();
  void CheckAfterSlam();
  void EndBonus();
  void EndXandorPresentation();

  std::optional<XandorBonusData> currentBonusData;
  bool isWalking = false;
  bool isPaid = false;  // the balance had it already when the game opened
  int currentCockroachIndex = 0;
  int previousReel = 0, previousRow = 0;
  std::int64_t currentWinMeterAmount = 0;
  Ref<ZBRCockroachAnimation> currentPlayingCockroach;
};

}  // namespace Games::ZmBrll_5R
