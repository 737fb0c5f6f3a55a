#pragma once

#include "games/bonuses/picks/buttons/PickButton.h"
#include "games/bonuses/picks/rounds/PickControllerWithIdleButtonsBase.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/media/animation/ProgramaticAnimation.h"
#include "games/core/meters/RollupMeterBase.h"
#include "games/core/steps/IParameterizedDelayElement.h"
#include "games/core/steps/Step.h"

// Chips lie face down, and a jackpot is on each. Whichever the player turns over, the third one that is equal wins.
namespace Games::Shared {

// One of them.
class Match3ChipPresentation : public PickButtonPresentation {
 public:
  static constexpr int unrevealed = 5;

  void Describe(Fields& fields) override;

  int ProgressiveIndex() const { return progressiveIndex; }
  // Its flows are told which jackpot it shows.
  void SetProgressiveIndex(int index);
  // What the player has missed.
  void SetMissedIndex(int index);
  void StartWinFlow();
  void OnAllPicksCompleted() { allPicksCompleteFlow->PerformDelayAction({}); }
  void StartWinMoveAnimation(glm::vec3 endPos);
  void EnterIdle() override;
  void ExitIdle() override;
  void Cleanup() override;

  Event<Match3ChipPresentation&> WinMoveAnimationComplete;
  Event<Match3ChipPresentation&> WinFlowComplete;

  std::vector<Ref<SceneObject>> faces;  // one for each jackpot
  DelayObject allPicksCompleteFlow;
  DelayObject winFlow;
  Ref<IProgramaticAnimation> winMoveAnimation;

 protected:
  void OnStarted() override;

 private:
  void MovedHandler();
  void WinShown(IDelayElement&) { WinFlowComplete(*this); }
  Routine HideSoon();

  int progressiveIndex = unrevealed;
  std::optional<glm::vec3> home;  // from where it has gone to the others
};

class Match3PickController : public PickControllerWithIdleButtonsBase<int> {
 public:
  // How one of the jackpots is celebrated.
  struct ProgressiveCelebration {
    void Describe(Fields& fields) { fields(NAMED(progressiveIndex, progressiveWonCondition, summaryTextAreas)); }
    void SetWon(int wonProgressiveIndex) const;
    void SetValueText(std::int64_t winValue) const;

    int progressiveIndex = 0;
    Ref<SetableCondition> progressiveWonCondition;
    std::vector<Ref<Label>> summaryTextAreas;
  };

  void Describe(Fields& fields) override;

  INetworkData PowerhitData() const override;
  bool HasRequiredData() const override { return !availablePicks.empty(); }
  bool FinalPickSelected() const override;
  void HandleServerData(const INetworkData& data) override;
  void HandlePowerhitData(const INetworkData& data) override;
  void Cleanup() override;

  // The way out, piece by piece. Each tells when it is over.
  void StartWinFlow();
  void PlayUnpickedReveal();
  void MoveWinningChipsToCenter();
  Event<> WinFlowComplete, OnUnpickedRevealFlowComplete, WinMoveAnimationComplete;

  Ref<RollupMeterBase> winMeter;
  std::vector<ProgressiveCelebration> summaryCelebrations;
  Ref<AudioHolder> chipChosenHolder, megaChipHolder;  // the second one for the greatest jackpot
  std::vector<Ref<SceneObject>> winPickEndPoints;     // where the three chips meet

 protected:
  void PlayOutro() override;
  void OnOutroComplete() override;
  void OnPickSelected(IPickButton& pick) override;
  void AssignPickValues() override;
  void CalculateWin() override {}  // the server has said it

 private:
  using Chip = Match3ChipPresentation;

  void ReadPicks(const std::vector<int>& picks);
  void RememberWinningChip(const Ref<IPickButton>& pick);
  std::vector<Ref<Chip>> OtherChips() const;
  void WinShown(Chip& chip);
  void Moved(Chip& chip);
  void Revealed(IPickButton& button);

  std::vector<Ref<Chip>> winningPicks;
  int pickCount = 0;              // with so many the player has three of a kind
  int progressiveWinIndex = -1;   // unknown
  Ref<IPickButton> lastRevealed;  // with which the others are gone
};

// Has it play one piece of the way out.
class Match3PickWinFlowDelay : public Step {
 public:
  enum class PickAction { StartWinFlow, PlayUnpickedReveal, MoveToCenter, Hide };

  void Describe(Fields& fields) override { fields(NAMED(pickButtons, pickController, pickAction)); }

  Ref<IPickButtonContainer> pickButtons;
  Ref<Match3PickController> pickController;
  PickAction pickAction = PickAction::StartWinFlow;

 protected:
  void OnStarted() override;
  void Perform() override;
  void Rest() override;

 private:
  void PieceOver() { Finish(); }
};

}  // namespace Games::Shared
