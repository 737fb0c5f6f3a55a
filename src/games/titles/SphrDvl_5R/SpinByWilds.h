#pragma once

#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/IDataForwarderPathSettings.h"
#include "games/core/data/IDataReceived.h"
#include "games/core/data/reels/ReelStopsDataForwarder.h"
#include "games/core/effects/SymbolAttachmentEffectController.h"

// Before a wild comes that will stay, golden ones pass by on its reel.
namespace Games::SphrDvl_5R {

using namespace Shared;

// Knows where on the strips they are, as long as the spin lasts.
class DovelSpinByWildsDataForwarder : public Component,
                                      public virtual IDataForwarder,
                                      public virtual IDataForwarderPathSettings,
                                      public virtual IPreDataForwardedListener {
 public:
  struct SpinByWildData {
    int reelIndex = 0;
    int reelStop = 0;  // its place on the strip
    int spinsRemaining = 0;
  };

  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void PreDataForwarded(const std::string&) override { Forget(); }
  void ForwardData(const INetworkData& spinEffects) override;

  bool PassesBy(int reelIndex, int reelStop) const;
  void Forget() { spingingWildDatas.clear(); }

 private:
  std::vector<SpinByWildData> spingingWildDatas;
};

// A wild on the reels, which may be one of the golden ones.
class DovelWildSymbol : public Symbol {
 public:
  void Describe(Fields& fields) override;

  void ShowCountDownAssets(bool show);

  Ref<SceneObject> defaultAssets, countDownAssets;
};

class DovelReel : public Reel {
 public:
  void Describe(Fields& fields) override;

  void PrepareSpin() override;
  // Shows again what stands on the strip there.
  void ResetSymbolOnMount(int mountIndex);

  Ref<DovelSpinByWildsDataForwarder> spinByData;

 protected:
  using Reel::SpawnSymbol;
  void SpawnSymbol(MountedSymbol& mount, const std::string& symbolName) override;
};

// Hangs a trail on the golden wilds. One that will be seen when the reel has landed says so.
class DovelSymbolAttachmentEffectController : public SymbolAttachmentEffectController {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;
  void Slam(int reelSlammed) override;

  Ref<DovelSpinByWildsDataForwarder> spinByWildsDataForwarder;
  Ref<ReelStopsDataForwarder> reelStopsDataForwarder;
  DelayObject effectAudio, cleanupEffectAudio;

 protected:
  bool EffectShouldOccur(const SymbolSpawnEventArgs& args) const override;
  Ref<SceneObject> AddEffectObject(const SymbolSpawnEventArgs& args) override;

 private:
  bool WillLand(const SymbolSpawnEventArgs& args) const;
};

}  // namespace Games::SphrDvl_5R
