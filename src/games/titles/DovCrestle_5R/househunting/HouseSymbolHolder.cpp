/*
 * Switches between the house designs on one symbol and plays the sounds and the car that belong to
 * it. The current design is not stored: ShowHouse activates one owner object, and GetActiveHouse
 * and PlayActiveHouseSound find it again by asking which is active in the scene.
 */
#include "HouseSymbolHolder.h"

namespace Games::DovCrestle_5R {

static const Registered<HouseSymbolHolder> registeredHouseSymbolHolder;

void HouseSymbolHolder::Describe(Fields& fields) {
  fields(NAMED(HouseAnimations, foreGroundAssets, carPlayer, HouseSounds, OfferRejected, HouseSplit));
}

Ref<ClipPlayer> HouseSymbolHolder::GetActiveHouse() const {
  const auto shown =
      std::ranges::find_if(HouseAnimations, [](const auto& house) { return house && house->Owner().ActiveInScene(); });
  // Null when no house is active, as after Cleanup, so callers have to reckon with it.
  return shown == HouseAnimations.end() ? nullptr : *shown;
}

void HouseSymbolHolder::ShowHouse(int design) const {
  for (int i = 0; i < static_cast<int>(HouseAnimations.size()); ++i) {
    // Any design outside the list, such as -1, hides all houses.
    if (const auto& house = HouseAnimations[static_cast<size_t>(i)]) house->Owner().SetActive(i == design);
  }
}

static void PlaySound(const Ref<AudioHolder>& sound) {
  if (sound) sound->Play();
}

void HouseSymbolHolder::PlayActiveHouseSound() const {
  // Sounds pair with houses by position; a house beyond the end of the sound list stays silent.
  for (size_t i = 0; i < HouseAnimations.size() && i < HouseSounds.size(); ++i) {
    if (HouseAnimations[i] && HouseAnimations[i]->Owner().ActiveInScene()) PlaySound(HouseSounds[i]);
  }
}

void HouseSymbolHolder::PlayOfferRejected() const { PlaySound(OfferRejected); }
void HouseSymbolHolder::PlayHouseSplit() const { PlaySound(HouseSplit); }
void HouseSymbolHolder::Cleanup() { ShowHouse(-1); }

Ref<ClipPlayer> HouseSymbolHolder::Front() const {
  return foreGroundAssets ? foreGroundAssets->Get<ClipPlayer>() : nullptr;
}

Ref<SceneObject> HouseSymbolHolder::Dimmer() const {
  return foreGroundAssets ? foreGroundAssets->Child("Dimmer") : nullptr;
}

void HouseSymbolHolder::StopCar() const {
  if (carPlayer) carPlayer->Stop();
}

void HouseSymbolHolder::DriveCar() const {
  if (!carPlayer || carPlayer->spriteSequences.empty()) return;
  carPlayer->Stop();
  carPlayer->Play(carPlayer->spriteSequences.front());
}

}  // namespace Games::DovCrestle_5R
