#pragma once

#include "GossipStage.h"
#include "GossipWindows.h"
#include "games/core/media/sprites/SpriteSequencePlayer.h"

// What each neighbour is good for, and who is sure to be called.
namespace Games::GabbloWirth {

class CharacterAwardAnimations : public Component {
 public:
  void Describe(Fields& fields) override;

  Ref<Clip> creditDimAnimation, creditLitAnimation, creditFlashAnimation, callsFlashAnimation;
  Ref<Clip> callsAndMultiplierDimAnimation, callsAndMultiplierLitAnimation;
};

// The numbers below one neighbour.
class CharacterAwardValues : public Component {
 public:
  void Describe(Fields& fields) override;

  void SetCallsValue(int calls);
  void SetCreditValue(std::int64_t credits);
  void SetMultiplierValue(int multiplier);

  void FlashCreditsValue(bool start);
  void FlashCreditsAndCallsValue(bool start);
  void ShowCreditsValue(bool show, bool dim);
  void ShowCallsValue(bool show, bool dim);
  void ShowMultiplierValue(bool show, bool dim);

  Ref<SceneObject> callsValuesParent, creditValuesParent, multiplierValuesParent;
  std::vector<Ref<Label>> callsValues, creditValues, multiplierValues;
  Ref<ClipPlayer> callsAnimation, creditAnimation, multiplierAnimation;
  Ref<CharacterAwardAnimations> characterAwardAnimations;

 private:
  static void ShowValue(const Ref<SceneObject>& parent, const Ref<ClipPlayer>& animation, const Ref<Clip>& clip,
                        bool show);
  static void Flash(const Ref<ClipPlayer>& animation, const Ref<Clip>& clip, bool start);
};

class CharacterAwardController : public Component, public virtual IDataListener<IGossipBonusParameters> {
 public:
  void Describe(Fields& fields) override;

  void UpdateData(const IGossipBonusParameters& data) override;

  // The gossip has come round to somebody who multiplies. He does so once.
  bool HasMultiplied(int slot) const;
  // One at a time. Returns for how many seconds, and 0 while another one goes on.
  virtual float PresentCharacterAward(int slot);
  virtual void StopCharacterAwardPresentation(bool slam, bool lastCall);
  virtual void SlamCharacterAwardPresentation(bool lastCall);
  virtual void ShowAllCharacterAwards();
  // Of the first callers.
  virtual void ShowCharacterAwards(int numberOfCharacters);
  // Dark where nobody has called. Returns whether somebody has.
  virtual bool ShowCharacterAward(int slot);
  virtual void ShowGuaranteedCalls(int slot);
  virtual void HideAllCharacterAwards();

  std::vector<Ref<CharacterAwardValues>> characterAwardValues;
  Ref<TotalBonusTextController> totalBonusTextController;
  Ref<MultiplierWindowController> multiplierWindowController;
  Ref<CurrentCallData> currentCallData;

 protected:
  virtual void ShowCharacterAward(int slot, bool dim);
  virtual void UpdateCharacterText(int slot);
  virtual void SetupWasAwarded();

 private:
  // Nothing where there are no numbers, or nobody has told any.
  CharacterAwardValues* ValuesOf(int slot) const;
  GossipBonusAwardType TypeOf(int slot) const { return gossipBonusData.AwardTypes.at(static_cast<size_t>(slot)); }

  IGossipBonusParameters gossipBonusData;
  int presentingIndex = -1;
  std::vector<bool> wasAwarded;
};

class GuaranteedCallsTextController : public Component {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(background, guaranteedCallsRoot, moreCallsToToggle, moreCallsTextObjects));
  }

  void ShowGuaranteedCallsWindow();
  void SetExtraCalls(int currentExtraCalls);
  void HideGuaranteedCallsWindow();

  Ref<SceneObject> background, guaranteedCallsRoot, moreCallsToToggle;
  std::vector<Ref<Label>> moreCallsTextObjects;
};

// Marks those who are sure to be called, because somebody has added calls.
class GuaranteedCallController : public Component {
 public:
  void Describe(Fields& fields) override;

  // Each returns for how many seconds.
  virtual float AnimateAllCallsIn(int firstIndex, int numberOfCalls);
  virtual float AnimateCharacterOut(int slot);
  virtual void InterruptAndHide();
  virtual void ShowGuaranteedCall(int slot);
  // As they stood when the player left.
  virtual void SnapOnGuaranteedCalls(int pickedIndex, int callsPresented, int totalCalls,
                                     const std::vector<int>& extraCalls);
  virtual void HideAllGuaranteedCalls();

  // Marks so many neighbours behind one of them.
  static void SetAsGuaranteedCall(std::vector<bool>& marks, int slot, int calls);
  // Who is marked after so many calls, and has yet to be called.
  static std::vector<bool> MarksAfter(int pickedIndex, int callsPresented, const std::vector<int>& extraCalls);

  Ref<GuaranteedCallsTextController> textController;
  Ref<OutlinesController> outlineController;
  std::vector<Ref<SpriteSequencePlayer>> animators;
  Ref<SpriteSequence> animateIn, animateOut;
  DelayObject onAnimateIn, onAnimateOut;

 protected:
  virtual Routine AnimateIn(int firstIndex, int numberOfCalls);
  virtual Routine AnimateOut(int slot);

 private:
  Ref<SpriteSequencePlayer> AnimatorOf(int slot) const;
  static float DurationOf(const Ref<SpriteSequence>& sequence) { return sequence ? sequence->Duration() : 0; }
};

}  // namespace Games::GabbloWirth
