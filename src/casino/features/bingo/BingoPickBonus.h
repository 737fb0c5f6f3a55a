#pragma once

#include "BingoViews.h"
#include "casino/model/features/IBingoModel.h"
#include "casino/popups/PopupCTAComponent.h"

namespace Vorq::Casino {

// One of the closed presents.
class BingoPickBonusIcon final : public Component, public virtual IPointerHandler {
 public:
  void Describe(Fields& fields) override;

  // Without animation it is open at once.
  void RevealPrizeAmount(std::int64_t amount, bool userSelected, bool animate);
  void Enable() { enabledState = true; }
  void Disable() { enabledState = false; }
  bool EnabledState() const { return enabledState; }
  void StartLoopAnimation();
  bool PrizeRevealed() const { return prizeRevealed; }

  int DisplayIndex = 0;

  Event<BingoPickBonusIcon&> IconSelectedEvent;
  Event<> IconShownEvent;
  Event<> PrizeRevealedEvent;

 protected:
  void OnStarted() override;
  void OnPointerClick(const PointerEvent&) override {
    if (enabledState) IconSelectedEvent(*this);
  }

 private:
  void AnimationShowComplete() { IconShownEvent(); }
  void AnimationRevealComplete() { PrizeRevealedEvent(); }

  Ref<Animator> iconAnimator;
  Ref<Foundation::TextFieldWrapper> coinAwardField;
  Ref<Image> picture;
  std::vector<Ref<Sprite>> looks;  // which take turns
  bool enabledState = false;
  bool prizeRevealed = false;
};

// What a full pattern brings: a few presents to open among many. The server knows already what the player will find; he
// only says where.
class BingoPickBonus final : public Foundation::AnimatedComponent {
 public:
  void Describe(Fields& fields) override;

  void SetData(const BingoBonusGameData& bonusGameData);
  using AnimatedComponent::Show;
  void Show(bool autoHide) override;
  // The next card has come.
  void AllowBonusGameExit() { nextBingoRoundReady = true; }
  Rect CollectButtonBounds() const { return outroScreen->CTAButtonBounds(); }

  Event<const std::vector<INetworkData>&> BonusPickMade;  // all picks so far, for whoever has to go on later
  Event<> BonusResultScreenShown;

 protected:
  void OnCreated() override;
  void OnDestroyed() override;

 private:
  void IntroClickedHandler();
  void IconShownHandler();
  void IconSelectedHandler(BingoPickBonusIcon& icon);
  void CollectHandler(PopupCTAComponent&);
  void GoOnPicking();
  void DisableAll();
  // Another view than the server had in mind may have fewer presents.
  bool HasPickedAll() const {
    return restoredPicks.size() >= std::min(bingoBonusGameData.AwardedValues.size(), iconList.size());
  }
  void RevealTheRest();
  Routine RevealAll();
  void ShowResult();
  Routine AwaitNextCard();

  Ref<BingoClickToAdvanceScreen> introScreen;
  Ref<AnimatedComponent> pickScreen;
  Ref<SceneObject> pickPrompt;  // says how many there are, until he has them
  Ref<PopupCTAComponent> outroScreen;
  Ref<BingoPickBonusIcon> iconTemplate;
  std::vector<Ref<SceneObject>> iconContainers;
  Foundation::Sound revealAudio;

  BingoBonusGameData bingoBonusGameData;
  std::vector<Ref<BingoPickBonusIcon>> iconList;
  std::vector<int> restoredPicks;  // the icons, in the order in which they were picked
  int iconsToShowCount = 0;
  bool nextBingoRoundReady = false;
  RoutineHandle reveal, wait;
};

}  // namespace Vorq::Casino
