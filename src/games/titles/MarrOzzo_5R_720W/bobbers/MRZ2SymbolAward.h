#pragma once

#include "engine/Engine.h"

namespace Games::Shared {}

namespace Games::MarrOzzo_5R_720W {

using namespace Shared;

// A symbol of the reels, and the object that shows it.
struct MRZ2SymbolObject {
  void Describe(Fields& fields) { fields(NAMED(symbolName, symbolObject)); }
  void CheckEnable(const std::string& symbol) const {
    if (symbolObject) symbolObject->SetActive(symbolName == symbol);
  }
  void Disable() const {
    if (symbolObject) symbolObject->SetActive(false);
  }

  std::string symbolName;
  Ref<SceneObject> symbolObject;
};

// The board on a float, for what is no coins. Each kind stands there once, in the order in which they come.
class MRZ2SymbolAward final : public Component {
 public:
  void Describe(Fields& fields) override;

  void ShowWild();
  void ShowSymbol(const std::string& symbol, bool isKingStack, bool playLoop);
  void ShowExtraSpins(int spinCount);
  void ShowMultiplier(int multiplier);
  void ResetDisplay();

  std::vector<Ref<SceneObject>> positions;  // in the order in which they are taken
  Ref<SceneObject> symbolParent, wildSymbol;
  std::vector<MRZ2SymbolObject> symbols;
  Ref<SceneObject> crownParent;  // of a stack
  Ref<ClipPlayer> crownAnimationPlayer;
  Ref<Clip> crownLoop, crownReset;
  Ref<SceneObject> extraSpinsParent;
  std::vector<Ref<SceneObject>> spinCountObjects;  // the first one is for one game
  Ref<SceneObject> multiplierParent, x5Multiplier, x3Multiplier;

 private:
  // The next free place.
  void SetObjectPosition(const Ref<SceneObject>& object);

  int shownAwardCount = 0;
};

}  // namespace Games::MarrOzzo_5R_720W
