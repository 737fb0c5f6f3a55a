/*
 * Changes which material an object's renderer draws with. One component makes a private copy and
 * remembers the common material, to put it back later. The other picks from a list by place or
 * name, and all its ways of choosing end in SetCurrentMaterialIndex(). That drops a private copy
 * first, so changes made to the copy are gone after a choice from the list.
 */
#include "MaterialTools.h"

#include "engine/text/Label.h"

namespace Games::SharedBonuses::QVX {

static const Registered<VorqSharedMaterialManager> registeredVorqSharedMaterialManager;
static const Registered<MaterialRotator> registeredMaterialRotator;

Ref<Material> VorqSharedMaterialManager::CreateMaterialInstance(SceneObject& object) {
  Renderer* const renderer = object.Get<Renderer>();
  if (!renderer || !renderer->material) return {};
  auto& manager = object.Ensure<VorqSharedMaterialManager>();
  // A second call gets the same copy. Going on would store the copy as the common material, and
  // the real one would be lost.
  if (manager.materialInstance) return manager.materialInstance.get();
  manager.sharedMaterial = renderer->material;
  manager.materialInstance = Make<Material>();
  // Only the name, the colour and the shine are carried over; whatever else a copy should share
  // has to be added here.
  manager.materialInstance->name = renderer->material->name;
  manager.materialInstance->color = renderer->material->color;
  manager.materialInstance->shines = renderer->material->shines;
  renderer->material = manager.materialInstance.get();
  return renderer->material;
}

void VorqSharedMaterialManager::CleanMaterialInstances(SceneObject& object) {
  const auto manager = object.Get<VorqSharedMaterialManager>();
  if (!manager || !manager->materialInstance) return;
  // Put back before the copy is released, as the renderer still points to that.
  object.Get<Renderer>()->material = manager->sharedMaterial;
  manager->materialInstance.reset();
}

void MaterialRotator::Describe(Fields& fields) {
  fields(NAMED(materialList));
  fields("NextMaterial", &MaterialRotator::NextMaterial);
  fields("PreviousMaterial", &MaterialRotator::PreviousMaterial);
  fields("DefaultMaterial", &MaterialRotator::DefaultMaterial);
  fields("CurrentMaterialIndex", &MaterialRotator::SetCurrentMaterialIndex);
  fields("SetMaterial", &MaterialRotator::SetMaterial);
}

void MaterialRotator::SetCurrentMaterialIndex(int index) {
  const int count = static_cast<int>(materialList.size());
  if (count == 0) return;
  // Comes before the new material is set; afterwards it would put the common one over it.
  VorqSharedMaterialManager::CleanMaterialInstances(Owner());
  // In C++ the remainder of a negative number is negative. With 4 materials -1 gives (-1 + 4) % 4
  // = 3, and 5 gives 1.
  currentMaterialIndex = (index % count + count) % count;
  const Ref<Material>& material = materialList[static_cast<size_t>(currentMaterialIndex)];
  if (const auto renderer = Get<Renderer>()) {
    renderer->material = material;
  } else if (const auto label = Get<Label>()) {
    label->color = material ? material->color : Color();
  }
}

void MaterialRotator::SetMaterial(const std::string& materialName) {
  for (int i = 0; i < std::ssize(materialList); ++i) {
    const Ref<Material>& each = materialList[static_cast<size_t>(i)];
    // Of several with the same name the first one wins.
    if (each && each->name == materialName) return SetCurrentMaterialIndex(i);
  }
}

bool MaterialRotator::SetMaterialUsingPartialName(const std::string& materialPartialName, bool nameContains) {
  for (size_t i = 0; i < materialList.size(); ++i) {
    // An empty entry counts as one without the text, so it can be chosen when nameContains is
    // false.
    const bool has = materialList[i] && materialList[i]->name.find(materialPartialName) != std::string::npos;
    if (has != nameContains) continue;
    SetCurrentMaterialIndex(static_cast<int>(i));
    return true;
  }
  return false;
}

}  // namespace Games::SharedBonuses::QVX
