#pragma once

#include "games/core/conditions/IConditional.h"
#include "games/core/legacyreels/LegacyReel.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/reels/Reel.h"

// Reels that turn so fast that their symbols are blurred.
namespace Games::WelMarrow {

using namespace Shared;

// A symbol with a second picture: the same thing, racing past.
class SymbolWithAlternateImage : public Symbol {
 public:
  void Describe(Fields& fields) override;
  // The pool lends it again: it may have left in motion.
  void OnSpawn() override;

  virtual void SetAsDefaultImage() { Show(defaultImage); }
  virtual void SetAsAlternateImage() { Show(alternateImage); }

  Ref<Sprite> defaultImage, alternateImage;

 protected:
  void OnCreated() override;

 private:
  void Show(const Ref<Sprite>& image);

  Ref<SpriteRenderer> spriteRenderer;
};

class IBlurringReel {
 public:
  virtual ~IBlurringReel() = default;

  // Whether symbols are blurred that come in from now on.
  virtual void SetBlurOnSpawn(bool blur) = 0;
  // Those that are there.
  virtual void SetSymbolBlur(bool blur) = 0;
};

// One that a clip turns.
class BlurringReel : public LegacyReel, public virtual IBlurringReel {
 public:
  void SetBlurOnSpawn(bool blur) override { blurOnSpawn = blur; }
  void SetSymbolBlur(bool blur) override;

 protected:
  bool UpdateSymbolInstance(int mountIndex, int finalSymbols, int location, int position) override;

 private:
  bool blurOnSpawn = false;
};

// One that scrolls its strip.
class BlurringReel_Gen2 : public Reel, public virtual IBlurringReel {
 public:
  void SetBlurOnSpawn(bool blur) override { blurOnSpawn = blur; }
  void SetSymbolBlur(bool blur) override;

 protected:
  using Reel::SpawnSymbol;
  void SpawnSymbol(MountedSymbol& mount, const std::string& symbolName) override;

 private:
  bool blurOnSpawn = false;
};

// Blurs one reel after another while they turn. Each is sharp again as it lands.
class ReelBlurController : public Component {
 public:
  void Describe(Fields& fields) override;

  Ref<IConditional> reelsStartedBlurring;
  Ref<IReelContainer> reelContainer;
  std::vector<Ref<BlurringReel>> reels;
  std::vector<Ref<IBlurringReel>> otherReels;  // count when there are none of those

 protected:
  void OnCreated() override;

 private:
  static constexpr float DELAY_BEFORE_NEXT_REEL_BLUR = 0.2f;  // seconds

  void ConditionChanged(bool passes);
  void ReelBounced(int reelIndex);
  void Slammed(int reelIndex);
  Routine BlurOneAfterAnother();
  static void Sharpen(IBlurringReel& reel);
  void SharpenAll();

  std::vector<Ref<IBlurringReel>> blurringReels;
};

}  // namespace Games::WelMarrow
