#pragma once

#include "SunFeatureData.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// One of the suns above the reels. It lights up with a symbol, and may show by how much the spin pays more.
class QTASunFeatureOrb : public Component {
 public:
  void Describe(Fields& fields) override;

  // These return how many seconds they take.
  float PlayScatterIntro();
  float PlayScatterSelected() { return PlayScatter("Selected"); }
  float PlayScatterUnselected() { return PlayScatter("Unselected"); }
  float PlayScatterFire() { return PlayScatter("Fire"); }
  void PlayScatterSelectedIntro() { PlayScatter("Selected_Intro"); }
  void PlayScatterUnselectedIntro() { PlayScatter("Unselected_Intro"); }
  void PlayScatterSelectedOutro() { PlayScatter("Selected_Outro"); }
  void PlayScatterUnselectedOutro() { PlayScatter("Unselected_Outro"); }
  void SlamScatterSelected() { SlamScatter("Selected"); }
  void SlamScatterUnselected() { SlamScatter("Unselected"); }

  float PlayMultiplierIntro();
  float PlayMultiplierLoop();
  float PlayMultiplierOutro();
  void SlamMultiplierLoop();
  float GetMultiplierSequenceLength() const;

  void SetUnderlyingSymbol(const Ref<Sprite>& sprite);
  void SetMultiplierValueSprite(const Ref<Sprite>& sprite);
  void ResetOrb();

  Ref<SceneObject> scatterAnimationObject, multiplierAnimationObject;
  Ref<SpriteRenderer> orbSymbolSpriteRenderer, multiplierValueSpriteRenderer;

 private:
  float PlayScatter(const std::string& what);
  void SlamScatter(const std::string& what);
  Routine WaitThenDisableMultiplierSprite(float seconds);
};

// The suns, the arrow that chooses one of them, and the arrows on the reels that become what it shows.
class QTAOrbController : public Component {
 public:
  void Describe(Fields& fields) override;

  // They go on by themselves.
  void PlayScatterSequence(int chosenOrb, const IQTAArrowFeatureParameters& featureData);
  float PlayMultiplierSequence(int chosenOrb, const std::vector<int>& multipliers);
  // The same for who is in a hurry: everything is as it will be in the end.
  void SlamOrbScatterSequence(int chosenOrb, const IQTAArrowFeatureParameters& featureData);
  void SlamOrbMultiplierSequence(int chosenOrb, const std::vector<int>& multipliers);

  // Now, if they have not changed yet.
  void TransformArrows();
  void CleanupOrbs(const IQTAArrowFeatureParameters& featureData);
  void ResetOrbsForBaseGame();
  // They say goodbye before a bonus.
  void ClearOrbsForFreeGames();
  void SetChosenOrb(int orb) { chosenOrbIndex = orb; }

  Ref<Sprite> m1Sprite, m2Sprite, m3Sprite, f4Sprite, f5Sprite, f6Sprite, f7Sprite, f8Sprite, f9Sprite;
  Ref<Sprite> faSprite, b1Sprite, wwSprite;
  std::vector<Ref<QTASunFeatureOrb>> orbs;
  Ref<IReelContainer> reelContainer;
  Ref<QTASpriteHolder> spriteHolder;
  Ref<ClipPlayer> arrowAnimation;
  Ref<AudioHolder> arrowSound, orbIntroSound, orbOutroSound;

 private:
  void SetOrbSprites(const std::vector<std::string>& names);
  Ref<Sprite> SpriteOf(const std::string& symbolName) const;
  Ref<QTASunFeatureOrb> OrbAt(int index) const;
  // What moves the arrows on the reels.
  std::vector<Ref<ClipPlayer>> ArrowsAt(const std::vector<SymbolLocation>& locations) const;
  Routine PlayOrbScatterSequence(int chosenOrb);
  Routine TransformInFreeGames();
  Routine PlayOrbMultiplierSequence(Ref<QTASunFeatureOrb> orb);

  std::vector<SymbolLocation> unchangedArrows;
  std::string replacementSymbol;
  std::vector<Ref<ClipPlayer>> activeARSymbols;  // that look like something else
  int chosenOrbIndex = -1;
};

// A step before a bonus.
class QTAClearOrbsForBonus : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(orbController)); }

  Ref<QTAOrbController> orbController;

 protected:
  void Perform() override;
};

}  // namespace Games::Shared
