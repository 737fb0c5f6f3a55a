#pragma once

#include "BucketContents.h"
#include "engine/drawing/SpriteRenderer.h"
#include "games/bonuses/picks/buttons/PickButton.h"

namespace Games::Shared {

// A number on a bucket, and what it stands on.
struct TextDisplay {
  void Describe(Fields& fields) { fields(NAMED(canvas, textArea)); }
  void Enable(bool enable) const;
  void SetDisplay(const std::string& text) const;

  Ref<SceneObject> canvas;
  Ref<Label> textArea;
};

// A crab, and how many times it pays.
struct GrabCrabTextDisplay : TextDisplay {
  void Enable(bool enable, bool showMultiplier) const;
  void SetDisplay(std::int64_t multiplier) const;
};

// A bucket that the player may pick. It flashes while he chooses, has a light around it when it is his, and then shows
// how much has come out of it. What it does is up to the steps of the bonus.
class Bucket : public Component,
               public virtual IPickPresentationOrderListener,
               public virtual ICurrentPresentingPickListener,
               public virtual IPowerHitPresentingPickIndexListener,
               public virtual IPickedIndicesListener,
               public virtual IPickValueDataListener<BucketBonusPickValueData>,
               public virtual IPicksRemainingListener {
 public:
  void Describe(Fields& fields) override;

  void UpdatePickPresentationOrder(const std::vector<PresentingPick>& picks) override { presentingPickOrder = picks; }
  void UpdatePresentingPick(int index) override { currentDisplayPick = index; }
  void UpdatePowerHitPresentationIndex(int index, bool completed, std::optional<BucketSubBonus>) override {
    currentDisplayPick = completed ? index : index - 1;
  }
  void UpdatedPickedIndices(const std::vector<int>& indices) override { pickedIndices = indices; }
  void UpdatePicksRemaining(int remaining) override { picksRemaining = remaining; }
  void UpdatePickValueData(const Picks& picksData) override;

  int BucketIndex() const { return bucketIndex; }
  std::int64_t CurrentDisplayingAmount() const { return currentDisplayAmount; }
  bool CanInteract() const { return !animatingSelectOrDeselect; }

  void SetButtonPicked(bool show);
  // All buckets flash in step. With deactivate it goes dark, else it stays as it is.
  void ShowIdleFlash(bool show, bool deactivate);
  void ShowRevealFlash(bool show, bool deactivate);
  void SetButtonDim(bool dim);
  virtual void SetButtonDeselected();

  // Both tell when they are over, unless somebody interrupts them.
  void PerformPick() { Animate(selectedClip, selectedMaterial, true); }
  void PerformDeselect() { Animate(deselectedClip, defaultMaterial, false); }
  void InterruptPick();
  void InterruptDeselect();

  void ShowSubBonusDisplay() { ShowSubBonus(true); }
  void ShowSubBonusText() { ShowSubBonus(false); }
  void EnableCreditDisplay() { creditDisplay.Enable(true); }
  void SetCreditText(std::int64_t amount, bool keepZeros);
  // How full it is after what comes out now.
  virtual void ShowShrimpContents();
  void SetShrimpContentsActive(int level);
  virtual void DeactivateShrimpContents() { SetShrimpContentsActive(0); }

  // All that was in it: bright when it is the player's, else dim.
  void SetSummaryDisplay();
  // As the player has left it, with what is being shown or without.
  void SetPowerHitDisplay(bool updateCurrent);
  virtual void Cleanup(bool clearData);

  Event<> PickDelayComplete;
  Event<> DeselectDelayComplete;

  int bucketIndex = 0;
  Ref<Clip> selectedClip, deselectedClip, pickingLoopClip, awardingLoopClip, dimClip;
  Ref<SceneObject> outline;  // the light around a bucket that is picked
  Ref<SpriteRenderer> bucketRenderer;
  std::vector<Ref<SceneObject>> shrimpContents;  // by how full it is
  Ref<Material> defaultMaterial, selectedMaterial, dimDefaultMaterial;
  TextDisplay creditDisplay, dimCreditDisplay;
  GrabCrabTextDisplay grabCrabDisplay;
  Ref<SceneObject> shrimpShackDisplay, goneFishingDisplay, playAgainDisplay;
  Ref<SceneObject> dimGrabCrabDisplay, dimShrimpShackDisplay, dimGoneFishingDisplay, dimPlayAgainDisplay;

 protected:
  void OnCreated() override;
  virtual void FirePickDelayComplete() { PickDelayComplete(); }
  virtual void FireDeselectDelayComplete() { DeselectDelayComplete(); }

  std::vector<int> pickedIndices;
  std::vector<PresentingPick> presentingPickOrder;
  int currentDisplayPick = -1;
  std::optional<BucketBonusPickValueData> pickData;
  int picksRemaining = -1;

 private:
  bool IsPicked() const { return std::ranges::count(pickedIndices, bucketIndex) > 0; }
  void Look(const Ref<Material>& material);
  void Pose(const Ref<Clip>& clip, float time = -1);
  void Animate(const Ref<Clip>& clip, const Ref<Material>& material, bool isPick);
  void AnimationOver(bool isPick);
  Routine Wait(float seconds, bool isPick);
  void ShowSubBonus(bool withMultiplier);
  void ShowContents(bool picked, std::int64_t amount, int level);

  Ref<ClipPlayer> bucketAnimation;
  std::int64_t currentDisplayAmount = 0;
  bool animatingSelectOrDeselect = false;
};

class BucketButton : public PickButton {
 public:
  void Describe(Fields& fields) override;
  bool Enabled() const override { return PickButton::Enabled() && (!bucket || bucket->CanInteract()); }

  Ref<Bucket> bucket;
};

// Says how much comes out right now.
class BucketBonusCurrentPickTextDisplay : public Component, public PresentingPickListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(textAreas)); }
  void UpdatePresentingPick(int index) override;

  std::vector<Ref<Label>> textAreas;
};

// A number as it stands on buckets and boats: "250", "12.5K".
std::string BucketAmount(std::int64_t amount, bool keepZeros = false);

}  // namespace Games::Shared
