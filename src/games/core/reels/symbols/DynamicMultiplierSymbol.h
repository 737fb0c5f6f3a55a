#pragma once

#include "Symbol.h"

namespace Games::Shared {

// A symbol that can wear a multiplier, such as a wild that pays three times. Whoever places it says which one.
class DynamicMultiplierSymbol : public Symbol {
 public:
  struct MultiplierObjectsMapping {
    int multiplier = 0;
    std::vector<Ref<SceneObject>> multiplierObjects;
    void Describe(Fields& fields) { fields(NAMED(multiplier, multiplierObjects)); }
    void Activate(bool activate) const;
  };

  void Describe(Fields& fields) override;

  // Shows the objects of that multiplier. One that has none hides whatever shows.
  void SetupForMultiplier(int multiplier);
  void DeactivateMultiplier();
  void OnRemoval() override;

  std::vector<MultiplierObjectsMapping> multiplierObjectsMappings;
  std::vector<Ref<SceneObject>> commonMultiplierObjects;  // seen with every multiplier
  int CurrentMultiplier = 0;

 protected:
  virtual void ActivateCommonMultiplierObjects(bool activate);
};

}  // namespace Games::Shared
