#pragma once

#include "engine/input/Collider2D.h"
#include "games/core/dash/Button.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/wins/IWinsListModifier.h"
#include "games/core/flow/features/FeatureController.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/reels/IReelContainer.h"

namespace Games::ZnKra_5R {

using namespace Shared;

// A guest that wins with a wild has the stage for itself: of all wins only that one is shown.
class ZenKoraBWSymbolFilter : public Component, public virtual IWinsListModifier {
 public:
  void Describe(Fields& fields) override;
  WinList AdjustWinsList(const WinList& wins) override;

  Ref<IReelContainer> reelContainer;
  Ref<SceneObject> defaultWinsListModifierObject;  // carries what else becomes of the list

 private:
  bool HasWild(const IWinData& win) const;
  Ref<IWinsListModifier> DefaultWinsListModifier();

  Ref<IWinsListModifier> defaultWinsListModifier;
};

// Between two spins the sloth can be touched, which it doesn't like.
class ZenKoraSymbolTouchAudioDelay : public Component, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override;
  void AllDataForwarded(const std::string& command) override;

  Ref<IReelContainer> reelContainer;
  Ref<AudioHolder> buttonPressedAudio;
  Ref<FeatureController> featureController;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void OnAllReelsStarted();
  void OnAllReelsStopped();
  void OnButtonPressed(const std::string& buttonAction);
  bool LoadsByItself() const { return buttonPressedAudio->loadOnEnable || buttonPressedAudio->loadOnStart; }

  std::vector<Ref<ButtonBase>> buttons;
  std::vector<Ref<BoxCollider2D>> boxColliders;
};

}  // namespace Games::ZnKra_5R
