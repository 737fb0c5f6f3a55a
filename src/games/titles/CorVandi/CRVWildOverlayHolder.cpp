/*
 * Shows, dims and hides the multiplier badge and the win frame of a wild by switching objects on
 * and off and playing clips. Methods that may be called first begin with FindWildObjects, which
 * looks up what the scene left unset. Showing or hiding a badge also stops the running routines,
 * because a hide that is still waiting would take away a badge set after it. DisableAllMultipliers
 * is where hiding ends, at once or after the scale-out clip.
 */
#include "CRVWildOverlayHolder.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::CorVandi {

using Shared::AnimationExtensions::SampleAnimationWithoutPlaying;

static const Registered<CRVWildOverlayHolder> registeredCRVWildOverlayHolder;

void CRVWildOverlayHolder::Describe(Fields& fields) {
  fields(NAMED(winBoxAnimation, winBoxWithTextObject, winBoxWithoutTextObject, multiplierAnimation, multiplierObjects,
               isExpandingWild, doNotChangePosition));
}

// Asks for the name at one level before going down, so a match near the top wins over one deeper
// in an earlier branch. The object's own name is not compared, and null means that nothing was
// found.
static SceneObject* FindBelow(const SceneObject& object, std::string_view name) {
  if (SceneObject* const child = object.Child(name)) return child;
  for (const auto& child : object.Children()) {
    if (SceneObject* const found = FindBelow(*child, name)) return found;
  }
  return nullptr;
}

// Also while it is switched off, as many of them are until they are needed.
void CRVWildOverlayHolder::FindWildObjects() {
  // This one reference marks the search as done. A scene that sets multiplierAnimation by hand has
  // to set the boxes and badges too, since nothing else is looked up then.
  if (multiplierAnimation) return;
  winBoxWithTextObject = FindBelow(Owner(), "Paybox_withText");
  winBoxWithoutTextObject = FindBelow(Owner(), "Paybox_withoutText");
  if (const SceneObject* const boxes = FindBelow(Owner(), "WildWin_Animations"))
    winBoxAnimation = boxes->Get<ClipPlayer>();
  const SceneObject* const badges = FindBelow(Owner(), "Wild_Multipliers");
  if (!badges) return;
  multiplierAnimation = badges->Get<ClipPlayer>();
  for (const auto& badge : badges->Children()) multiplierObjects.emplace_back(badge.get());
}

// The badge

Ref<SceneObject> CRVWildOverlayHolder::BadgeFor(int multiplierValue) const {
  const std::string number = std::to_string(multiplierValue);
  // Compares as text, so 5 finds "5x". The first match in list order counts, and without one the
  // result is null, which the callers test.
  const auto found = std::ranges::find_if(multiplierObjects,
                                          [&](const auto& badge) { return badge && badge->name.starts_with(number); });
  return found == multiplierObjects.end() ? nullptr : *found;
}

void CRVWildOverlayHolder::HideBadges() const {
  for (const auto& badge : multiplierObjects) {
    if (badge) badge->SetActive(false);
  }
}

void CRVWildOverlayHolder::DisplayMultiplier(int multiplierValue, bool dim, bool instant) {
  FindWildObjects();
  StopRoutines();
  const auto badge = BadgeFor(multiplierValue);
  if (!badge) return;
  HideBadges();
  badge->SetActive(true);
  if (!multiplierAnimation) return;
  const char* const clip = dim ? "Wild_MultDimIntro" : "Wild_MultScaleIn";
  if (instant) {
    // Stopped first, so that a running clip does not overwrite the sampled pose.
    multiplierAnimation->Stop();
    SampleAnimationWithoutPlaying(multiplierAnimation, clip);
  } else {
    multiplierAnimation->Play(clip);
  }
}

void CRVWildOverlayHolder::HideMultiplier(bool instant) {
  FindWildObjects();
  StopRoutines();
  // When the component is not running there is no scale-out and no wait: the badges go at once.
  if (instant || !Running()) return DisableAllMultipliers();
  if (multiplierAnimation) multiplierAnimation->Play("Wild_MultScaleOut");
  StartRoutine(HideWhenSmall());
}

Routine CRVWildOverlayHolder::HideWhenSmall() {
  // Gives the scale-out clip its time; switching the badges off straight away would cut it short.
  co_await Seconds(0.375);
  DisableAllMultipliers();
}

void CRVWildOverlayHolder::DisableAllMultipliers() {
  HideBadges();
  if (!isExpandingWild && multiplierAnimation) multiplierAnimation->Play("Wild_MultScaleReset");
}

void CRVWildOverlayHolder::RestWithMultiplier(int multiplierValue) {
  FindWildObjects();
  StopRoutines();
  // Comes before the look-up, unlike in DisplayMultiplier, so that a value without a badge leaves
  // none showing.
  HideBadges();
  if (const auto badge = BadgeFor(multiplierValue)) badge->SetActive(true);
  if (!multiplierAnimation) return;
  multiplierAnimation->Stop();
  SampleAnimationWithoutPlaying(multiplierAnimation, "Wild_MultScaleReset");
}

// Changes only the look of the badge. Routines are not stopped, so a hide that is waiting still
// goes through.
void CRVWildOverlayHolder::DimMultiplier(bool dim, bool snap) {
  FindWildObjects();
  if (!multiplierAnimation) return;
  const char* const clip = dim ? "Wild_MultDimIntro" : "Wild_MultDimOutro";
  // The cast makes both branches void, whatever Play returns.
  snap ? SampleAnimationWithoutPlaying(multiplierAnimation, clip) : void(multiplierAnimation->Play(clip));
}

// The frame

void CRVWildOverlayHolder::DisplayWildWinBox(const Color& color, bool displayWithText) {
  FindWildObjects();
  const auto& box = displayWithText ? winBoxWithTextObject : winBoxWithoutTextObject;
  if (box) {
    box->SetActive(true);
    if (auto* const picture = box->Get<SpriteRenderer>()) picture->color = color;
  }
  if (winBoxAnimation) winBoxAnimation->Play("Wild_Boxed");
}

void CRVWildOverlayHolder::HideWildWinBox() {
  // Both boxes go, so the caller need not remember which one was shown.
  for (const auto& box : {winBoxWithTextObject, winBoxWithoutTextObject}) {
    if (box) box->SetActive(false);
  }
  if (winBoxAnimation) winBoxAnimation->Play("Wild_BoxedReset");
}

void CRVWildOverlayHolder::OnDisabled() {
  if (isExpandingWild) {
    HideBadges();
  } else if (!doNotChangePosition && Owner().Active()) {
    Owner().localPosition = {0, 1000, -250};
  }
}

}  // namespace Games::CorVandi
