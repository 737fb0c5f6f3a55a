#pragma once

#include "MRZ2SymbolAward.h"
#include "games/core/meters/RollupMeterBase.h"
#include "games/core/steps/Step.h"

namespace Games::MarrOzzo_5R_720W {

// One of the floats: it bobs until the player has picked, goes under when it is his, and then says what it has brought.
// What the others would have brought stands there dim.
class BobberPickDisplay final : public Component {
 public:
  void Describe(Fields& fields) override;

  void DisplayHighlight(bool show);
  // Both say how many seconds that takes; -1 when there is nothing to play.
  float PlaySelected();
  float PlayNotSelected();
  void SnapSelected(bool snapToFirstFrame);
  void SnapNotSelected();
  void StartPickingIdle();
  void StartRevealingIdle();
  void StopIdle();

  // The dim one comes without the other.
  void EnableWinMeter(bool enable, bool snap, bool enableDimMeter);
  // With "dontSnap" the value is shown when the meter rolls.
  void SetMeter(std::int64_t meterValue, bool dontSnap);
  void ResetDisplay(bool resetSelected);

  void DisplayMultiplier(int multiplier, bool lit = true);
  void DisplayFreeGames(int gamesAwarded, bool lit = true);
  void DisplayKingStack(const std::string& stackedSymbol, bool lit = true);
  void DisplayWild(bool lit = true);

  const Ref<RollupMeterBase>& WinMeter() const { return winMeter; }
  const Ref<ClipPlayer>& WinMeterPlayer() const { return winMeterAnimationPlayer; }

  Ref<ClipPlayer> ActiveWinMeter;  // that of the float with which this one's meter beats in time

  Ref<ClipPlayer> idleAnimationPlayer, selectionAnimationPlayer, winMeterAnimationPlayer;
  Ref<Clip> pickingIdleAnimation, revealingIdleAnimation, selectedAnimation, notSelectedAnimation;
  Ref<Clip> winMeterIntroAnimation, winMeterIdleAnimation;
  Ref<SceneObject> highlight;
  Ref<RollupMeterBase> winMeter, dimWinMeter;
  Ref<MRZ2SymbolAward> litSymbolAwards, dimSymbolAwards;

 protected:
  void OnEnabled() override;

 private:
  Routine ShowWinMeter();
  void BeatInTime();
  const Ref<MRZ2SymbolAward>& Awards(bool lit) const { return lit ? litSymbolAwards : dimSymbolAwards; }

  bool selected = false;
  RoutineHandle winMeterIntro;
};

// Lets the meter of a float come up and roll to what it has brought by now.
class BobberDisplayDelay final : public Step {
 public:
  enum class DisplayAction { Rollup };

  void Describe(Fields& fields) override { fields(NAMED(bobberPickDisplay, displayAction)); }

  Ref<BobberPickDisplay> bobberPickDisplay;
  DisplayAction displayAction = DisplayAction::Rollup;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void RolledUp(IDelayElement&);

  Ref<RollupMeterBase> currentDelay;
};

}  // namespace Games::MarrOzzo_5R_720W
