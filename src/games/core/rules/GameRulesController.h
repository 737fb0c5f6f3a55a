#pragma once

#include "GameRulesDragComponent.h"
#include "foundation/buttons/SkinnableButton.h"

namespace Games::Shared {

// The rules of a game: pages with its pays and its art that cover the whole screen. The info button on the dash opens
// them. They close by their button, by the back key, and by themselves when nobody has touched them for a while.
// Meanwhile the game and the dash are hidden, and popups wait.
class GameRulesController : public Component {
 public:
  void Describe(Fields& fields) override;

  // Nothing happens when they are open, or have no pages.
  void ShowGameRules();
  virtual void HideGameRules();
  // Whether the rules of any scene are open.
  static bool AnyShowing() { return showing && showing->gameRulesShowing; }

  void LateUpdate() override;

  Event<> Opened;
  Event<> Closed;  // the game is to be seen again

  Ref<Foundation::ImageButton> backButton, nextButton, closeButton;
  Ref<SceneObject> gameRulesCanvas;
  Ref<Camera> gameRulesCamera;  // the main one when there is none
  int gameRulesCameraDepth = 75;
  float gameRulesInterruptTimer = 60;  // how long they stay open untouched, in seconds
  Ref<GameRulesDragComponent> gameRulesDragComponent;
  bool deactivateArrowButtonObjects = true;  // where no page follows; otherwise they are only disabled

 protected:
  void OnCreated() override;
  void OnDestroyed() override;

  virtual void GameRulesDragComponent_InputDown();
  virtual void GameRulesDragComponent_InputUp();

  bool gameRulesShowing = false;

 private:
  static constexpr float ULTRA_WIDE_ASPECT_RATIO = 2.0544443f;

  void BackButtonClicked(Foundation::IAnalyticButton&) { TurnPage(false); }
  void NextButtonClicked(Foundation::IAnalyticButton&) { TurnPage(true); }
  void CloseButtonClicked(Foundation::IAnalyticButton&) { HideGameRules(); }
  void TurnPage(bool nextPage);
  void PageUpdated(Foundation::TouchDragComponent&);
  void UpdateNavigationButtons();
  void UpdateArrow(const Ref<Foundation::ImageButton>& button, bool leadsSomewhere) const;
  void FitCanvas();
  void ShowCanvas(bool show);
  void RestartInactivityTimer();
  Routine CloseWhenUntouched();
  Routine Hide();

  static inline Ref<GameRulesController> showing;
  // A game has ended while its rules were open, and left the dash hidden.
  static inline bool adjustGameWindowSize = false;

  glm::vec2 lastScreenSize{};
};

}  // namespace Games::Shared
