#pragma once

#include "games/core/data/IDataForwarder.h"
#include "games/core/media/animation/DelayedAnimationBase.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/Step.h"

// Dice with cards on them.
namespace Games::RollaVeen {

// For each column its cards, from the top: 0 to 51, suit by suit.
using DiceWindow = std::vector<std::vector<int>>;

// What has been thrown.
class RollaVeenWindowForwarder : public Component, public virtual Shared::IDataForwarder {
 public:
  void Describe(Fields& fields) override { fields(NAMED(pokerWindowDimensions)); }
  void ForwardData(const Integration::INetworkData& spinResultRoot) override;

  Event<const DiceWindow&> PokerWindowChanged;

  std::vector<int> pokerWindowDimensions;  // how many dice each column has

 private:
  DiceWindow rollaVeenWindow;
};

// All of them, on the table.
class RollaVeenController : public Component {
 public:
  struct RollaVeenDie {
    void Describe(Fields& fields) { fields(NAMED(suitFront, valueFront, dieAnimationComponent)); }

    void SetDieFrontFace(const Ref<Sprite>& suit, const Ref<Sprite>& value, bool blackValue);
    void PlayDieFallInAnimation(const std::string& fallInClipName) { Play(fallInClipName); }
    void PlayDieFallOutAnimation(const std::string& fallOutClipName) { Play(fallOutClipName); }

    Ref<SpriteRenderer> suitFront;
    Ref<SpriteRenderer> valueFront;
    Ref<ClipPlayer> dieAnimationComponent;

   private:
    void Play(const std::string& clip);
  };

  static Random& RandomDieGenerator() { return Random::Shared(); }

  void Describe(Fields& fields) override { fields(NAMED(rollaVeen, diceSuits, diceValues, rollaVeenWindowForwarder)); }

  // Shows on the dice what has been thrown.
  void SetRollaVeen();
  const std::pair<int, int>& GetPokerCardValues(int card) const { return pokerDeck.at(card); }

  Event<> RollaVeenValuesUpdated;

  std::vector<RollaVeenDie> rollaVeen;  // column by column
  std::vector<Ref<Sprite>> diceSuits;
  std::vector<Ref<Sprite>> diceValues;
  Ref<RollaVeenWindowForwarder> rollaVeenWindowForwarder;
  bool DataReceived = false;  // since the dice have been taken up

 protected:
  void OnCreated() override;

 private:
  void RollaVeenWindowForwarder_PokerWindowChanged(const DiceWindow& rollaVeenWindow);
  static std::map<int, std::pair<int, int>> DeckOfCards();
  void ShowCard(RollaVeenDie& die, int card);

  const std::map<int, std::pair<int, int>> pokerDeck = DeckOfCards();  // suit and value
  DiceWindow currentDiceWindow;
};

// Waits until it is known what has been thrown.
class RollaVeenRollController : public Shared::Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(rollaVeenController)); }

  Ref<RollaVeenController> rollaVeenController;

 protected:
  void Perform() override;

 private:
  Routine WaitForDiceData();
};

// The dice fly into the cup, or out of it, one after another. Each may turn in its own way.
class DiceFall : public Shared::Step {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(rollaVeenController, clipName, isFallOut, timeBetween, turns));
  }

  Ref<RollaVeenController> rollaVeenController;
  std::string clipName;
  bool isFallOut = false;
  float timeBetween = 0;
  std::vector<Shared::DelayObject> turns;

 protected:
  void Perform() override { StartRoutine(FallAll()); }
  void Rest() override { StopRoutines(); }

 private:
  Routine FallAll();
};

// One die turns, each time in another way.
class RollaVeenRandomDieDelayedAnimation : public Shared::DelayedAnimationBase {
 public:
  void Describe(Fields& fields) override;

  Ref<ClipPlayer> animationComponent;
  std::vector<Ref<Clip>> dieAnimationClips;

 protected:
  bool Loop() const override { return currentClip->loops; }
  float Duration() const override { return currentClip->length; }
  bool IsPlaying() const override { return animationComponent->IsPlaying(currentClip->name); }
  bool PlayBackwards() const override { return false; }
  bool PlayAnimation() override;
  void StopAnimation() override {}
  bool EnsureAnimationPresent() override;
  void PlayFirstFrame() override { animationComponent->Pose(currentClip->name, 0); }
  void PlayLastFrame() override { animationComponent->Pose(currentClip->name, -1); }

 private:
  Ref<Clip> currentClip;
};

}  // namespace Games::RollaVeen
