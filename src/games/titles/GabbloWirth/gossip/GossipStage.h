#pragma once

#include "GossipBonusData.h"
#include "games/core/steps/DelayObject.h"

// Who stands in the ring, and what is seen around them.
namespace Games::GabbloWirth {

// What a neighbour says on the telephone, in two lines.
struct MessageFormat {
  void Describe(Fields& fields) { fields(NAMED(firstLine, secondLine)); }

  std::string firstLine, secondLine;
};

class CharacterMessages : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(startMessage, possibleRumors, endMessage)); }

  MessageFormat startMessage;  // with which the gossip begins
  std::vector<MessageFormat> possibleRumors;
  MessageFormat endMessage;  // when it comes back
};

// One of the neighbours, with the telephone.
class GossipBonusCharacter : public Component {
 public:
  void Describe(Fields& fields) override;

  void HoldIntroFirstFrame() { holdBeginningOfIntroDelay->PerformDelayAction({}); }
  void HoldIntroLastFrame() { jumpToEndOfIntroDelay->PerformDelayAction({}); }
  // Each returns for how many seconds.
  float PlayIntro();
  float PlayAnswer();
  float PlayCall();
  void SlamCharacterPresentation();

  float AnswerDuration() const { return answerDuration; }

  float introDuration = 0, answerDuration = 0, callDuration = 0;
  DelayObject holdBeginningOfIntroDelay, introDelay, jumpToEndOfIntroDelay, answerDelay, callDelay;
  DelayObject onPlayCall;
  Ref<GabbloWirth::CharacterMessages> characterMessages;
};

// A place in the ring.
class CharacterContainer : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(characterMountPoint)); }

  const Ref<GossipBonusCharacter>& CurrentCharacter() const { return currentCharacter; }
  void SetCurrentCharacter(const Ref<GossipBonusCharacter>& character);

  Ref<SceneObject> characterMountPoint;

 private:
  Ref<GossipBonusCharacter> currentCharacter;
};

class CharacterSlotsController : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(characterSlots, characters, characterPoolTransform)); }

  int NumCharacterSlots() const { return static_cast<int>(characterSlots.size()); }
  // Empty where nobody is at home.
  Ref<GossipBonusCharacter> CharacterAt(int slot) const;

  virtual void SetupCharacters();

  std::vector<Ref<CharacterContainer>> characterSlots;
  std::vector<Ref<GossipBonusCharacter>> characters;
  Ref<SceneObject> characterPoolTransform;  // who has no place now

 protected:
  virtual void AssignNewCharacter(CharacterContainer& containerToAssign, std::vector<int>& currentCharacterIndices,
                                  bool assignRandomly);
  virtual void ClearCharacterContainer(CharacterContainer& container);
};

class CharacterAnimationsController : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(characterSlotsController)); }

  // Each returns for how many seconds, the longest counting.
  virtual float FlipCharacters();
  virtual void FlipCharactersInstantly();
  virtual float PlayCallAnimation(int slot);
  virtual float PlayAnswerAnimation(int slot);
  virtual void SlamCharacterPresentation(int slot);
  virtual float GetAnswerDuration(int slot) const;

  Ref<CharacterSlotsController> characterSlotsController;
};

// Whoever has nothing to do with the call is in the dark.
class DimController : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dimmers)); }

  virtual void DimCharacters(bool dim);
  virtual void SetDimState(int slot, bool dim);

  std::vector<Ref<SceneObject>> dimmers;
};

// Coloured frames: pick one of us, I began it, I am on the telephone.
class OutlinesController : public Component {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(promptColor, selectedColor, activeCallerColor, colorOutlines));
  }

  const Color& PromptColor() const { return promptColor; }
  const Color& SelectedColor() const { return selectedColor; }
  const Color& ActiveCallerColor() const { return activeCallerColor; }
  const Color& GuaranteedCallColor() const { return promptColor; }

  virtual void SetAllOutlinesColor(const Color& color);
  virtual void SetOutlineColor(int characterIndex, const Color& color);
  virtual void SetOutlineActive(int characterIndex, bool active);
  virtual void SetAllOutlinesActive(bool active);
  virtual void FlashOutlines(float singleFlashDisplayTime);
  virtual void StopFlash(bool activate);

  Color promptColor, selectedColor, activeCallerColor;
  std::vector<Ref<SpriteRenderer>> colorOutlines;

 protected:
  virtual Routine Flash(float singleFlashDisplayTime);
};

// A piece of the way back: a dash, or its end with an arrow.
class ArrowObjects : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(arrow, dash)); }

  void ShowDash() { ShowPiece(false); }
  void ShowArrow() { ShowPiece(true); }
  void HideArrowObjects() { Owner().SetActive(false); }

  Ref<SceneObject> arrow, dash;

 private:
  void ShowPiece(bool isEnd);
};

// The way back to whoever began, past all that nobody has called.
class ArrowDisplayController : public Component {
 public:
  static constexpr float ARROW_DISPLAY_DURATION = 0.5f;

  void Describe(Fields& fields) override;

  // Returns for how many seconds.
  virtual float DisplayArrowObjects(int finalCharacterIndex, int selectedCharacterIndex);
  virtual void HideArrowObjects();
  virtual void InterruptAndHide();

  std::vector<Ref<ArrowObjects>> arrowObjects;
  DelayObject onArrowDisplay;  // for each piece

 protected:
  virtual Routine DisplayArrows(int firstSlot, int count);
};

struct MessageBubbleTextObjects {
  void Describe(Fields& fields) { fields(NAMED(messageBubbleRoot, messageValue, firstLine, secondLine, fourthLine)); }

  Ref<SceneObject> messageBubbleRoot;
  Ref<Label> messageValue, firstLine, secondLine, fourthLine;
};

// What is said on the telephone, and what it is worth.
class MessageBubbleController : public Component {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(messageBubbleRoot, creditTextObjects, multiplierTextObjects, messageBubbleTails));
  }

  virtual void ShowMessageBubble(int slot, GossipBonusAwardType awardType, std::int64_t awardValue);
  virtual void SetMessageText(const CharacterMessages& characterMessages, bool firstCall, bool lastCall,
                              bool multiplier);
  virtual void HideMessageBubble();

  Ref<SceneObject> messageBubbleRoot;
  MessageBubbleTextObjects creditTextObjects, multiplierTextObjects;
  std::vector<Ref<SceneObject>> messageBubbleTails;

 protected:
  void OnCreated() override;
  void OnDisabled() override { lastRumorIndex = -1; }

  // Never the same twice in a row, where there are others.
  virtual int GetRumorIndex(int numberOfIndices);

 private:
  const MessageBubbleTextObjects& TextsFor(bool multiplier) const {
    return multiplier ? multiplierTextObjects : creditTextObjects;
  }

  int lastRumorIndex = -1;
};

}  // namespace Games::GabbloWirth
