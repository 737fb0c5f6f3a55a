#pragma once

#include "CRVMovingWildOverlays.h"
#include "games/bonuses/kingstacks/KingStackPresentation.h"

namespace Games::CorVandi {

// The reels are so high that each half may have a king stack of its own, four rows high. One controller watches the
// upper half, another one the lower.
class CRVKingStackController : public KingStackController, public virtual IPreDataForwardedListener {
 public:
  void Describe(Fields& fields) override;

  void PreDataForwarded(const std::string& command) override { kingStackInfo = {}; }
  void AllDataForwarded(const std::string& command) override;

  bool checkBottomHalf = false;

 protected:
  void OnReelSpinStart(int) override {}  // it stays until the next reply
  void OnSymbolWindowUpdated(const SymbolNames& window, bool reelStripsChanged) override;
  void WinsForwarder_ForwardWins(const WinList& wins) override;
  void EvaluateKingStacks() override;
  // Only a stack that has won is one. One of wilds always is.
  void CheckForValidWin();

 private:
  WinList savedWins;
};

// Celebrates the king stack of a half, and shows how many times it pays with the donkeys on its reels.
class CRVKingStackAnimationController : public KingStackAnimationController,
                                        public virtual IDataListener<ForwarderData>,
                                        public virtual IAllDataForwardedListener {
 public:
  struct MultiplierObject {
    int Multiplier = 1;  // 0 is a text, for those without an object
    Ref<SceneObject> multiplierObject;
    void Describe(Fields& fields) { fields(NAMED(Multiplier, multiplierObject)); }
  };

  void Describe(Fields& fields) override;

  void UpdateData(const ForwarderData& data) override;
  void AllDataForwarded(const std::string& command) override;
  // Takes them from what lies below the parent: "4x" is that for four.
  void SetupMultipliers();

  Ref<ClipPlayer> stackAnimation, symbolAnimation, multiplierParent;
  Ref<Clip> multiplierIntro, multiplierReset;
  std::vector<Ref<Clip>> symbolStackAnimationClips;  // called after their symbols: "M1_Stack"
  std::vector<MultiplierObject> multipliers;

 protected:
  void OnCreated() override { SetupMultipliers(); }
  void PlayKingStack(const KingStackInfo& info) override;
  void StopKingStack() override;

 private:
  int MultiplierOf(int reel) const;
  void ShowMultiplier(int multiplier) const;
  Routine EndWithSymbol();
  Routine EndIntro();

  Ref<Clip> currentSymbolStackClip;
  int currentMultiplier = 1;
  std::optional<WildNames> multiplierData;
};

}  // namespace Games::CorVandi
