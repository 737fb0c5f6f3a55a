/*
 * Plays one of three reactions, a clip with an optional sound, when a linked button is pressed
 * while the clip player is idle. Each accepted press draws a number and starts a routine with it,
 * which goes to the reset clip after a fixed wait. The start of the reels cuts all of this short.
 */
#include "CRVOnButtonPressed.h"

#include "engine/math/Random.h"

namespace Games::CorVandi {

static const Registered<CRVOnButtonPressed> registeredCRVOnButtonPressed;

void CRVOnButtonPressed::OnStarted() {
  if (currentReelContainer) currentReelContainer->AllReelsStarted.Add(this, &CRVOnButtonPressed::OnSpinStart);
  for (const auto& button : buttons) {
    if (button) button->ButtonPressed.Add(this, &CRVOnButtonPressed::Button_ButtonPressed);
  }
}

void CRVOnButtonPressed::Button_ButtonPressed(const std::string&) {
  const auto* const clips = Get<ClipPlayer>();
  if (clips && !clips->IsPlaying()) {
    randomInt = Random::Shared().Range(0, 2);
    // Steps on by one when the draw equals the last reaction: 1 after 1 gives 2.
    if (randomInt == previousRandomInt) randomInt = (randomInt + 1) % 3;
    reacting.Stop();
    reacting = StartRoutine(React(randomInt));
  }
  // An ignored press has left randomInt alone, so this then changes nothing.
  previousRandomInt = randomInt;
}

Routine CRVOnButtonPressed::React(int reaction) {
  static constexpr const char* clips[] = {"Wild_Reaction_bite", "Wild_Reaction_flinch", "Wild_Reaction_heeHaw"};
  const auto sound = static_cast<size_t>(reaction);
  if (sound < reactionAudio.size() && reactionAudio[sound]) reactionAudio[sound]->Play();
  Get<ClipPlayer>()->Play(clips[reaction]);
  co_await Seconds(1.33);
  Get<ClipPlayer>()->Play("Wild_AnimationReset");
}

void CRVOnButtonPressed::OnSpinStart() {
  // A routine still waiting would otherwise play the reset clip during the spin.
  StopRoutines();
  if (auto* const clips = Get<ClipPlayer>()) {
    clips->Stop();
    clips->Pose("Wild_AnimationReset");
  }
  for (const auto& sound : reactionAudio) {
    if (sound) sound->Stop(true);
  }
}

}  // namespace Games::CorVandi
