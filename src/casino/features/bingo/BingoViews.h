#pragma once

#include "casino/model/features/IBingoModel.h"
#include "casino/texts/CountdownClock.h"
#include "casino/views/AnimationEvents.h"
#include "foundation/buttons/SkinnableButton.h"
#include "foundation/texts/PlaceholderText.h"
#include "foundation/views/RandomAnimatedComponent.h"

// The small parts of the bingo hall.
namespace Vorq::Casino {

// Without an end the card has not begun, and the clock says how long it will last.
void ShowTimeOfCard(CountdownClock& clock, const IBingoModel& bingo);

// Comments on what was drawn, one at a time.
class BingoMessagingArea final : public Component {
 public:
  static constexpr char PoweringUpAssetId[] = "casino_bingo/Message_PoweringUp";

  void Describe(Fields& fields) override { fields("MessageContainer", messageContainer); }

  void ShowMessage(const std::string& assetId);
  // Only hits are commented on.
  void ShowMessage(const std::string& bingoBall, bool hit);
  void HideMessage() {
    if (currentMessage) currentMessage->Hide();
  }
  void PauseMessage(bool pause);

 protected:
  void OnEnabled() override { ShowMessage(); }

 private:
  void ShowMessage();
  void MessageHiddenHandler(Foundation::IVisualComponent& view);

  Ref<SceneObject> messageContainer;
  Ref<Foundation::RandomAnimatedComponent> currentMessage;
  bool isPaused = false;
};

// A screen that a tap leads on from, as soon as that is allowed.
class BingoClickToAdvanceScreen final : public Foundation::AnimatedComponent, public virtual IPointerHandler {
 public:
  void Describe(Fields& fields) override;
  void AllowClickToAdvance();

  Event<> ScreenClickedEvent;

 protected:
  void OnCreated() override;
  void OnPointerClick(const PointerEvent&) override {
    if (allowClickToAdvance) ScreenClickedEvent();
  }

 private:
  Ref<SceneObject> clickToAdvanceMessage;
  bool allowClickToAdvance = false;
};

// The card of a new level has come.
class CelebrationLevel final : public SimpleAnimatedComponent {
 public:
  void Describe(Fields& fields) override;

  Event<> ShowTooltipEvent;

 private:
  void ShowTooltip() { ShowTooltipEvent(); }
};

// The player has bought balls.
class CelebrationPurchaseBingoBalls final : public SimpleAnimatedComponent {
 public:
  void Describe(Fields& fields) override;
  void SetBallAmount(int ballAmount);

  Event<> UpdateBingoBallsCount;  // they are counted now

 private:
  void UpdateBingoBalls() { UpdateBingoBallsCount(); }

  Ref<PlaceholderText> ballAmountText;
};

class BingoProgressIcon final : public Component {
 public:
  void Describe(Fields& fields) override;
  void SetLevel(int level);

 private:
  Ref<Foundation::TextFieldWrapper> currentLevelText, upcomingLevelText;
};

// The levels up to the next blackout, and how far the player is.
class BingoProgressPanel final : public Component {
 public:
  void Describe(Fields& fields) override;
  void SetCurrentLevel(int level);
  void SetPage(int page);

 private:
  Ref<Animator> animator;
  std::vector<Ref<BingoProgressIcon>> icons;
  int levelCount = 15;
};

// The way to more balls. It flashes when there are none left.
class BingoStoreButton final : public Foundation::ImageButton {
 public:
  void Describe(Fields& fields) override;
  void ShowFlash(bool show);

 private:
  Ref<SceneObject> storeFlash;
  Ref<Animator> storeFlashAnimator;
};

}  // namespace Vorq::Casino
