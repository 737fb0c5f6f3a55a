#pragma once

#include "SkdData.h"
#include "games/bonuses/kingstacks/MysteryKingStacks.h"
#include "games/bonuses/respins/extension/HoldAndRespinExtensionData.h"
#include "games/core/conditions/ParameterizedCondition.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/media/sprites/SpriteSequencePlayer.h"
#include "games/core/reels/symbols/SymbolPool.h"

namespace Games::Shared {

struct SkdSymbolSetup {
  void Describe(Fields& fields) {
    fields(NAMED(skdDataForwarder, creditAmountDataForwarder, orbSmartSound, wheelSmartSound));
  }

  Ref<SkdDataForwarder> skdDataForwarder;
  Ref<SymbolCreditAmountDataForwarder> creditAmountDataForwarder;
  Ref<AudioHolder> orbSmartSound, wheelSmartSound;
};

// An orb. It shows its coins, the name of a jackpot, or the wheel that is in it; and what that has won, once the player
// has seen it.
class SkdSymbol : public Symbol {
 public:
  struct ProgressiveLabel {
    void Describe(Fields& fields) { fields(NAMED(progLevel, labelObject, smallLabel)); }

    int progLevel = 0;
    Ref<SceneObject> labelObject;
    Ref<SceneObject> smallLabel;  // above the coins that it has paid
  };

  void Describe(Fields& fields) override;

  // Takes the place of what it has had in another scene.
  void Initialize(const SkdSymbolSetup& symbolSetup);

  // What the cell of this number holds.
  void UpdateLockedSymbol(int reel, bool hasPresented);
  // What stands at this place of a strip; something likely where the server has said nothing.
  void UpdateReelStopIndex(int reel, int symbolIndex);
  void UpdateProgressiveSymbolText(int reel);
  void UpdateTriggeringSymbolDisplay(const SkdSymbolData& data);

  void EnableWheel(bool enable, const SkdSymbolData* symbolData);
  void EnableProgressiveLabel(int level, bool hasPresented);
  void SetSymbolText(std::int64_t value);
  void SetProgressiveText(std::int64_t value);
  void EnableWheelLogo(bool enable);

  void AnimateOrbLoop();
  // All of these say how many seconds they take.
  float AnimateOrbSmart();
  float AnimateInValue(bool snap) { return PlayAnimation("Symbol_SK_Value_In", snap); }
  float AnimateProgressiveCelebration(bool snap) { return PlayAnimation("Symbol_SK_ProgWin", snap); }
  float AnimateLightningStrike(bool snap) { return PlayAnimation("Symbol_SK_LightningStrike", snap); }
  float PlayAnimation(const std::string& animName, bool snap);
  void PlayOrbSmartSound();

  Ref<SceneObject> wheelIcon, orbIcon;  // one of them is seen
  Ref<SpriteRenderer> wheelLabel;
  Ref<SkdDataForwarder> skdDataForwarder;
  Ref<SpriteSequencePlayer> wheelSequencePlayer, orbSequencePlayer;
  Ref<AudioHolder> orbSmartSound, wheelSmartSound;
  Ref<ClipPlayer> animation;
  Ref<SymbolCreditAmountDataForwarder> creditAmountDataForwarder;
  std::vector<Ref<Label>> creditText;
  std::vector<ProgressiveLabel> progressiveLabels;
  bool HasWheel = false;

 protected:
  void OnCreated() override { FindParts(); }
  void OnDisabled() override;

 private:
  void FindParts();
  void HideTexts();
  void ShowPaid(const SkdSymbolData& data);  // with the small name of its jackpot
  const ProgressiveLabel* LabelOf(int level) const;
  const Ref<SpriteSequencePlayer>& Player() const { return HasWheel ? wheelSequencePlayer : orbSequencePlayer; }
};

// One that can hide what it holds beneath a cover, in stacks that are a mystery.
class SkdMysterySymbol : public SkdSymbol, public virtual IMysteryKingStackSymbol {
 public:
  void Describe(Fields& fields) override;

  bool ValueHidden() const override { return valueHidden; }
  void HideValue() override;
  void RevealValue(const Event<>& callback) override;
  void SnapReveal() override;

  Ref<ClipPlayer> animationPlayer;
  Ref<SceneObject> mysteryObject;  // the cover
  Ref<Clip> revealClip;

 private:
  Routine Reveal();

  bool valueHidden = false;
  Event<> revealCallback;
};

// The symbols of the game that has led to the bonus, with orbs that work there.
class SkdSymbolList : public SymbolList {
 public:
  void Describe(Fields& fields) override;

  void UpdateAvailableSymbols(SymbolList& symbolList);

  SkdSymbolSetup symbolSetup;
};

class SkdSymbolPool : public SymbolPool {
 public:
  void UpdateSymbolList(SymbolList& triggeringSymbolList);
};

// Is there a wheel in this symbol?
class SymbolHasWheelCondition : public ParameterizedCondition<Ref<Symbol>> {
 protected:
  bool IsConditionPassing() const override;
};

}  // namespace Games::Shared
