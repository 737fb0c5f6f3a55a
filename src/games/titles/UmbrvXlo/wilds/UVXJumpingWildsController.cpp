/*
 * Makes wilds jump from one section to the other, lands them there and takes them away again.
 * PlayJumpingWilds starts a clip on the jumper and a routine that waits for its length; then Land
 * switches on the wild at the target and tells the listeners of OnJumpingWildLanded.
 * ShowJumpingWildsInFinalPosition goes straight to Land, so it raises the same event. A landing
 * wild that is switched on marks its place as taken until Hide switches it off.
 */
#include "UVXJumpingWildsController.h"

#include <fmt/format.h>

#include "base/commands/play/Machines.h"
#include "games/core/flow/locations/GameLocationManager.h"

namespace Games::UmbrvXlo {

using enum UVXConstants::ReelSection;

static const Registered<LandingWildObject> registeredLandingWildObject;
static const Registered<UVXJumpingWildsController> registeredUVXJumpingWildsController;

static constexpr int columns = 4;  // of a section

// Both sections side by side.
static int ColumnOf(UVXConstants::ReelSection section, int location) {
  // Locations count down one reel before they move to the next, so the division gives the reel.
  // With a ReelHeight of 3, location 7 is on reel 2, which is column 2 for ZOZIDU and column 6 for
  // DUVOD.
  return location / UVXConstants::ReelHeight % columns + (section == DUVOD ? columns : 0);
}

static UVXConstants::ReelSection OtherThan(UVXConstants::ReelSection section) {
  return section == ZOZIDU ? DUVOD : ZOZIDU;
}

// Leaves a sign from an earlier call switched on, so it expects a hidden wild; Land checks for
// that before calling.
Ref<ClipPlayer> LandingWildObject::Show(const Ref<Clip>& clip, int multiplier) {
  Owner().SetActive(true);
  if (WWSymbolObjectAnimation && clip) WWSymbolObjectAnimation->Play(clip->name);
  // A multiplier of 2 picks sign 0, and 5 picks sign 3. Anything below 2 wraps to a huge number
  // here, and the next line returns an empty reference for it.
  const size_t sign = static_cast<size_t>(multiplier - 2);
  if (multiplier < 2 || sign >= multiplierAnimations.size() || !multiplierAnimations[sign]) return {};
  multiplierAnimations[sign]->Owner().SetActive(true);
  return multiplierAnimations[sign];
}

void LandingWildObject::Hide() {
  if (WWSymbolObjectAnimation) WWSymbolObjectAnimation->Stop();
  // Nothing remembers which sign was shown, so all of them are switched off.
  for (const auto& multiplier : multiplierAnimations) {
    if (multiplier) multiplier->Owner().SetActive(false);
  }
  Owner().SetActive(false);
}

void UVXJumpingWildsController::Describe(Fields& fields) {
  fields(NAMED(WWGoldGlowAnim, MultiplierInAnim, JumpingZoziduWilds, JumpingDuvodWilds, ZoziduLandingWilds,
               DuvodLandingWilds, jumpAudioClip, wildLandedOnWildAudioClip, wildLandedAudioClips, multiplierAudioClips,
               baseGameDataForwarder));
}

void UVXJumpingWildsController::OnStarted() {
  if (!baseGameDataForwarder) return;
  baseGameDataForwarder->DataReceived.Add(this, &UVXJumpingWildsController::OnBaseGameDataReceived);
}

void UVXJumpingWildsController::AllDataForwarded(const std::string& command) {
  const auto locations = GameLocationManager::Instance();
  // Without a location manager or its data, the game counts as being in the base game.
  const bool isInBaseGame = !locations || !locations->Data() || locations->Data()->CurrentLocation == "Base";
  if (command == ServerCommands::GetMachineInfo && baseGameJumpingWildsData && isInBaseGame) {
    ShowJumpingWildsInFinalPosition(*baseGameJumpingWildsData);
  }
}

float UVXJumpingWildsController::PlayJumpingWilds(ReelSection sectionToJumpFrom, int startingLocation,
                                                  int finalLocation, int multiplierValue) {
  const ReelSection landing = OtherThan(sectionToJumpFrom);
  const Ref<SceneObject> jumper =
      (sectionToJumpFrom == DUVOD ? JumpingDuvodWilds : JumpingZoziduWilds).at(static_cast<size_t>(startingLocation));
  // From reel 1 of ZOZIDU to reel 2 of DUVOD is from column 1 to column 6, so the length is 5 and
  // the clip is JumpingWilds_R5.
  const int length = std::abs(ColumnOf(landing, finalLocation) - ColumnOf(sectionToJumpFrom, startingLocation));
  const std::string clip = fmt::format("{}{}{}", jumpAnimPrefix, sectionToJumpFrom == DUVOD ? "L" : "R", length);
  jumper->SetActive(true);
  const auto player = jumper->GetBelow<ClipPlayer>();
  const auto way = player ? player->State(clip) : nullptr;
  // Without a player or a clip of that name the time is 0, and the wild still lands through the
  // routine.
  const float time = way ? way->Length() : 0;
  if (player) player->Play(clip);
  if (jumpAudioClip) jumpAudioClip->PlayOneShot();
  StartRoutine(WaitForAnimationFinished(jumper, landing, finalLocation, time, multiplierValue));
  return time;
}

// The arguments are taken by value because the routine goes on after its caller has returned.
Routine UVXJumpingWildsController::WaitForAnimationFinished(Ref<SceneObject> jumper, ReelSection landingSection,
                                                            int endingLocation, float animationTime, int multiplier) {
  co_await Seconds(animationTime);
  jumper->SetActive(false);
  if (Land(landingSection, endingLocation, multiplier)) PlayLandingSound(landingSection, endingLocation, multiplier);
}

bool UVXJumpingWildsController::Land(ReelSection section, int location, int multiplier) {
  const auto wild = (section == ZOZIDU ? ZoziduLandingWilds : DuvodLandingWilds).at(static_cast<size_t>(location));
  // The first wild on a place keeps it: a later one changes neither clip nor multiplier, raises no
  // event and gets no landing sound.
  if (wild->Owner().Active()) return false;
  const Ref<ClipPlayer> sign = wild->Show(WWGoldGlowAnim, multiplier);
  if (sign && MultiplierInAnim) sign->Play(MultiplierInAnim->name);
  OnJumpingWildLanded(location / UVXConstants::ReelHeight, location % UVXConstants::ReelHeight, section);
  return true;
}

// The more columns are reached in a spin, the higher it sounds.
void UVXJumpingWildsController::PlayLandingSound(ReelSection section, int location, int multiplier) {
  const auto play = [](const std::vector<Ref<AudioHolder>>& sounds, size_t index) {
    if (index < sounds.size() && sounds[index]) sounds[index]->PlayOneShot();
  };
  // A multiplied wild plays the sound for its number, with 2 at index 0, and leaves the column
  // flags alone. Others sound once for each column: the exchange sets the flag and returns the old
  // one, so a second wild in that column is silent and does not raise the index.
  if (multiplier > 1) {
    play(multiplierAudioClips, static_cast<size_t>(multiplier - 2));
    if (wildLandedOnWildAudioClip) wildLandedOnWildAudioClip->PlayOneShot();
  } else if (!std::exchange(hasJumpingWildlanded[static_cast<size_t>(ColumnOf(section, location))], true)) {
    play(wildLandedAudioClips, currentLandedIndex++);
  }
}

// Index and flags belong together: with old flags left set, columns reached before would stay
// silent.
void UVXJumpingWildsController::ResetCurrentLandedIndex() {
  currentLandedIndex = 0;
  hasJumpingWildlanded.fill(false);
}

void UVXJumpingWildsController::ShowJumpingWildsInFinalPosition(ReelSection sectionToLandOn, int finalLocation,
                                                                int multiplierValue) {
  Land(sectionToLandOn, finalLocation, multiplierValue);
}

void UVXJumpingWildsController::ShowJumpingWildsInFinalPosition(const IJumpingWildDataParameters& jumps) {
  for (const ReelSection section : {ZOZIDU, DUVOD}) {
    for (const auto& [start, landing] : jumps.JumpingWildLocations(section)) {
      ShowJumpingWildsInFinalPosition(section, landing, jumps.MultiplierAt(section, landing));
    }
  }
}

// Also those that are still in the air.
void UVXJumpingWildsController::HideJumpingWilds() {
  // Comes first, as a routine still waiting would otherwise land its wild after all were hidden.
  StopRoutines();
  for (const auto* jumpers : {&JumpingZoziduWilds, &JumpingDuvodWilds}) {
    for (const auto& jumper : *jumpers) jumper->SetActive(false);
  }
  for (const auto* landed : {&ZoziduLandingWilds, &DuvodLandingWilds}) {
    for (const auto& wild : *landed) wild->Hide();
  }
}

}  // namespace Games::UmbrvXlo
