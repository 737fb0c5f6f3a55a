#pragma once

#include "engine/Engine.h"
#include "engine/drawing/Material.h"

// How the pieces of a wheel of glass change their colour.
namespace Games::SharedBonuses::QVX {

// Gives an object a material of its own for a while, so that it can change alone. Others have the same one.
class VorqSharedMaterialManager : public Component {
 public:
  // The copy; empty when the object has no material.
  static Ref<Material> CreateMaterialInstance(SceneObject& object);
  // The object has the common one again.
  static void CleanMaterialInstances(SceneObject& object);

 private:
  Ref<Material> sharedMaterial;
  Owned<Material> materialInstance;
};

// Changes between several materials, by place or by name. A text takes on their colours.
class MaterialRotator : public Component {
 public:
  void Describe(Fields& fields) override;

  // Around the list: -1 is the last one.
  void SetCurrentMaterialIndex(int index);
  void NextMaterial() { SetCurrentMaterialIndex(currentMaterialIndex + 1); }
  void PreviousMaterial() { SetCurrentMaterialIndex(currentMaterialIndex - 1); }
  void DefaultMaterial() { SetCurrentMaterialIndex(0); }
  // Changes nothing when there is none of that name.
  void SetMaterial(const std::string& materialName);
  // The first one that has this in its name, or that doesn't have it. False when there is none.
  bool SetMaterialUsingPartialName(const std::string& materialPartialName, bool nameContains);

  std::vector<Ref<Material>> materialList;

 private:
  int currentMaterialIndex = 0;
};

}  // namespace Games::SharedBonuses::QVX
