#pragma once

#include "games/bonuses/kingstacks/KingStackShow.h"

namespace Games::TarnWisk7s {

using namespace Shared;

// Finds sevens that are stacked side by side. They needn't match: different ones are a stack of "Mixed7s".
class TW7KingStackController : public KingStackController, public virtual IPreDataForwardedListener {
 public:
  void Describe(Fields& fields) override;
  void PreDataForwarded(const std::string&) override { kingStackInfo = {}; }

  bool clearDataOnSpinStart = true;                         // else the stack is known until the reply is there
  std::vector<std::string> highSymbolLetters = {"B", "M"};  // with which the names of sevens begin

 protected:
  void OnReelSpinStart(int reel) override;
  std::string Together(const std::string& a, const std::string& b) const override;

 private:
  bool IsSeven(const std::string& symbol) const;
};

// Sews the stack together, with a clip for its width and side, and shows which sevens it is made of.
class TW7KingStackAnimationController : public KingStackShow {
 public:
  TW7KingStackAnimationController() { kingStackAnimationString = "KS_5x{0}{2}"; }
  void Describe(Fields& fields) override;

  Ref<ClipPlayer> symbolAnimation;
  std::vector<Ref<Clip>> symbolStackAnimationClips;  // "KS_Mixed7s": a stack without one is not shown

 protected:
  void PlayKingStack(const KingStackInfo& kingStackInfo) override;
  void StopKingStack() override;
  float ShowSymbol(const std::string&) override { return currentSymbolStackClip->length; }

 private:
  Ref<Clip> ClipFor(const std::string& symbol) const;

  Ref<Clip> currentSymbolStackClip;
};

}  // namespace Games::TarnWisk7s
