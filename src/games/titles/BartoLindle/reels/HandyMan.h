/*
 * Declares how toolboxes get their coins, their looks and their states. The forwarder collects the
 * amounts of a reply, and the text controller reads them from it once all data is forwarded. The
 * feature controller gives each button the looks of its reel, and steps then take the button from
 * state to state. A button without looks still handles its win box, but has no sprite or sequence
 * of its own to show.
 */
#pragma once

#include <map>

#include "engine/text/Label.h"
#include "games/bonuses/picks/symbols/SymbolPicks.h"
#include "games/core/media/GameLayerAudioPlayer.h"
#include "games/core/media/ParameterizedTextArea.h"
#include "games/core/media/sprites/SpriteSequencePlayer.h"
#include "games/core/steps/TimedStep.h"
#include "games/titles/BartoLindle/AvailablePicksForwarder.h"

// The handy-man has left his toolboxes on the reels. On each reel he keeps another tool in them.
namespace Games::BartoLindle {

// What the toolboxes hold, by their places.
struct HandyManBonusData {
  // A map, so a toolbox without an amount has no entry at all, rather than a 0.
  std::map<int, std::int64_t> pickValues;
};

class HandyManDataForwarder : public AvailablePicksForwarder {
 public:
  void ForwardData(const INetworkData& networkData) override;
  const HandyManBonusData& PickAmountData() const { return pickAmountData; }

  Event<const HandyManBonusData&> HandyManDataReceived;

 protected:
  // A second amount for the same toolbox replaces the first; nothing is added up.
  void SaveAmount(int pickIndex, int, std::int64_t amount) override { pickAmountData.pickValues[pickIndex] = amount; }

 private:
  HandyManBonusData pickAmountData;
};

class HandyManBonusTextController : public Component, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dataForwarder, totalAmountText, textAreas, dimTextAreas)); }
  void AllDataForwarded(const std::string& command) override;

  Ref<HandyManDataForwarder> dataForwarder;
  Ref<ParameterizedTextArea> totalAmountText;
  std::vector<Ref<Label>> textAreas, dimTextAreas;  // by the toolbox
};

// How a toolbox looks and sounds on one reel.
struct HandyManButtonPresentationComponents {
  void Describe(Fields& fields) {
    fields(NAMED(defaultSprite, idleSequence, pickedSequence, postPickSequence, selectionAudio));
  }

  Ref<Sprite> defaultSprite;
  Ref<SpriteSequence> idleSequence, pickedSequence, postPickSequence;
  Ref<AudioClip> selectionAudio;
};

// Each public call sets a whole state, so callers need not undo the one before. The win box tells
// them apart as well: off after Initialize, flashing in PlayIdle, steady when dimmed, disabled or
// picked.
class HandyManButtonPresentation : public Component {
 public:
  void Describe(Fields& fields) override;

  void Initialize();
  void SetDim();
  void SetDisabled();
  void PlayIdle();
  void PlayPostPick();
  // These return for how many seconds they go on, or -1.
  float PlayPicked();
  float PlayPickedAudio();
  void SlamPickPresentation();
  void StopAudio();

  Ref<SpriteRenderer> symbolRenderer, dimSymbolRenderer;
  Ref<SpriteSequencePlayer> sequencePlayer;
  Ref<SceneObject> winBox;
  // Seconds for each half of the flash: 0.5 gives half a second on and half a second off.
  float idleFlashTime = 0.5f;
  // Empty until SetButtonPosition fills it. Until then sprites stay as they are and the picked
  // calls return -1.
  std::optional<HandyManButtonPresentationComponents> PresentationComponents;  // those of its reel

 protected:
  // Each enabling brings back the default look, so a state set before that does not last.
  void OnEnabled() override { Initialize(); }
  void OnDisabled() override { StopAudio(); }

 private:
  void SetSprite(const Ref<SpriteRenderer>& renderer, const Ref<Sprite>& sprite);
  static void EnableRenderer(const Ref<SpriteRenderer>& renderer, bool activate, bool enable);
  void EnableWinBox(bool enable);
  float PlaySequence(const Ref<SpriteSequence>& sequence);
  Routine Flash();

  GameLayerAudioPlayer audio;
};

class DelayedHandyManPickButtonPresentation : public TimedStep {
 public:
  enum class DelayType { Reset, Dim, Idle, Pick, PostPick, Audio, Disable };

  void Describe(Fields& fields) override { fields(NAMED(button, delayType)); }

  Ref<HandyManButtonPresentation> button;
  DelayType delayType = DelayType::Reset;

 protected:
  void Perform() override;
  Routine DelayForTime() override;
  void Rest() override;

 private:
  // Perform writes it and DelayForTime reads it, so it holds only for the current run.
  float duration = 0;
};

class HandyManFeatureController : public BonusSymbolPickFeatureController {
 public:
  void Describe(Fields& fields) override;

  // Indexed by reel, while the containers below are indexed by toolbox.
  std::vector<HandyManButtonPresentationComponents> buttonPresentationByReel;
  std::vector<Ref<HandyManButtonPresentation>> buttonPresentationContainers;  // by the toolbox

 protected:
  void SetButtonPosition(int buttonIndex, SymbolLocation symbolLocation) override;
};

}  // namespace Games::BartoLindle
