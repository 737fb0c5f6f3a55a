#pragma once

#include "games/core/anticipation/IAnticipationPattern.h"
#include "games/core/anticipation/IAnticipationPresentation.h"
#include "games/core/reels/ReelContainerBase.h"
#include "games/core/steps/IDelayElement.h"
#include "games/core/wins/symbols/ISymbolAnimationPlayer.h"

namespace Games::Shared {

// Lets the symbols move that have just landed and bring a win nearer. A flow may wait until they have come to rest.
class SmartAnimationPresentation : public Component,
                                   public virtual IAnticipationPresentation,
                                   public virtual IDelayElement {
 public:
  // Whether symbols still move once there are enough of them for the win. The last two ask whether the player has
  // slammed the reel, or all of them: only when not, or only then.
  enum class PlaySuccessType { Never, Always, Stop, Slam };

  struct SmartInfo {
    std::string symbolName;
    Ref<ISymbolAnimationPlayer> symbolAnimationPlayer;
    bool isChildAnimation = false;  // for any symbol
    void Describe(Fields& fields) { fields(NAMED(symbolName, symbolAnimationPlayer, isChildAnimation)); }
  };

  void Describe(Fields& fields) override;

  bool Perform(int stoppedReel, bool allReelsSlammed, bool lastReel) override;
  void Cleanup() override;
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  PlaySuccessType playAfterSuccess = PlaySuccessType::Always;
  bool playOnAllStoppedReels = false;  // those that have landed before move again
  std::vector<Ref<IAnticipationPattern>> applicablePatterns;
  std::vector<Ref<IAnticipationPattern>> excludingPatterns;  // their symbols are left to others
  Ref<ReelContainerBase> reelContainer;
  std::vector<SmartInfo> smartInfo;

 protected:
  struct SymbolPlayInfo {
    Ref<Symbol> AnimatedSymbol;
    Ref<IAnticipationPattern> ApplicablePattern;
    Ref<ISymbolAnimationPlayer> SymbolAnimation;
  };

  void OnCreated() override;
  virtual bool PerformSmarts(const Ref<IAnticipationPattern>& anticipationPattern, int stoppedReel);
  virtual void SymbolAnimationComplete(ISymbolAnimationPlayer& symbolAnimationPlayer, Symbol& symbol);
  // The symbol of that place. Something else may move for it.
  virtual bool AnimateAt(int reel, int row, Symbol& symbol, const Ref<IAnticipationPattern>& pattern) {
    return Animate(symbol, pattern);
  }
  // False when it moves already, or nobody has said how.
  bool Animate(Symbol& symbol, const Ref<IAnticipationPattern>& pattern) {
    return AnimateAs(symbol.symbolName, symbol, pattern);
  }
  // As symbols of that name do.
  bool AnimateAs(const std::string& symbolName, Symbol& symbol, const Ref<IAnticipationPattern>& pattern);

  std::vector<SymbolPlayInfo> playingAnimations;
  bool delayPerformed = false;  // a flow waits until they have come to rest

 private:
  void ReelSlammed(int reel) { slammedReels.push_back(reel); }
  void FirstReelStarted() { slammedReels.clear(); }
  bool AllowsSuccess(int reel) const;
  bool IsExcluded(const std::vector<int>& rows, int reel) const;

  std::vector<int> slammedReels;  // -1 for all of them
  DelayCallback DelayFinished;
};

// Lets the symbols of one reel move only as long as they may still lead to the win.
class InterSmartAnimationPresentation : public SmartAnimationPresentation {
 public:
  void Describe(Fields& fields) override;

  int applicableReel = 0;

 protected:
  bool PerformSmarts(const Ref<IAnticipationPattern>& anticipationPattern, int stoppedReel) override;
  virtual void StopInvalidSmarts(int stoppedReel);
};

}  // namespace Games::Shared
