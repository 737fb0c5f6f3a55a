#pragma once

#include "games/core/conditions/IConditional.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/rules/GameRulesController.h"
#include "games/core/steps/Step.h"

namespace Games::RollaVeen {

// Shows all hands that have won at once: their dice come forward, and a box beside each line says what it is and pays.
class RollaVeenWinCycleController : public Shared::Step {
 public:
  struct PokerWinItem {
    int winLineIndex = -1;  // when it is on a line
    std::string name;
    std::int64_t pay = 0;
  };
  struct PokerWinBox {
    void Describe(Fields& fields) { fields(NAMED(winBoxObject, payLabelText, payValueText)); }

    Ref<SceneObject> winBoxObject;
    Ref<Label> payLabelText;
    Ref<Label> payValueText;
  };
  struct HandLabel {
    void Describe(Fields& fields) { fields(NAMED(hand, label)); }

    std::string hand, label;
  };
  struct DiceWinArray {
    void Describe(Fields& fields) { fields(NAMED(diceWinArray)); }

    std::vector<Ref<SceneObject>> diceWinArray;
  };

  void Describe(Fields& fields) override;

  // False while it shows some already.
  bool StartWinCycle();
  void StopWinCycle();
  void ClearWins() { currentPokerWinItems.clear(); }
  void HideAllWinBoxes();
  void ShowWinningLine(int winLineIndex);
  void HideWinningLine(int winLineIndex);

  Event<const std::string&, int> WinDisplayed;
  Event<> WinCycleFinished;
  Event<> SingleIterationComplete;

  Ref<Shared::WinsForwarder> winsForwarder;
  Ref<Shared::GameRulesController> gameRulesController;
  // By line.
  std::vector<PokerWinBox> diceWinBoxes;
  std::vector<DiceWinArray> diceWinningLines;
  std::vector<HandLabel> handLabels;  // for hands whose usual label is too long for their box
  // How far away dice are: one at rest, and one that has won.
  float diceDefaultZPosition = 0;
  float diceOffsetZPosition = 0;

 protected:
  void OnCreated() override;
  void OnDisabled() override { winsCycling = false; }
  void Perform() override;

 private:
  void WinsForwarder_ForwardWins(const Shared::WinList& wins);
  bool IsLine(int index) const;
  void MoveDice(int line, float z);
  std::string LabelOf(const std::string& hand) const;
  Routine CycleWins();

  std::vector<PokerWinItem> currentPokerWinItems;  // the best first
  bool winsCycling = false;
};

// The next throw by itself waits a little when this one has won nothing: otherwise nobody could read the dice.
class DelayedAutoPlayCondition : public Component, public virtual Shared::IConditional {
 public:
  void Describe(Fields& fields) override { fields(NAMED(winsForwarder)); }
  bool Passes() const override { return delayAutoPlay; }

  Ref<Shared::WinsForwarder> winsForwarder;

 protected:
  void OnCreated() override;

 private:
  void ProcessWins(const Shared::WinList& winList);

  bool delayAutoPlay = false;
};

}  // namespace Games::RollaVeen
