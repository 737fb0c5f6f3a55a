/*
 * Runs the buttons and panels around the gift list. The buttons swap skins to fit the action on
 * offer, and the panels choose a height by the number of gifts. An enabled panel listens to its
 * own button and passes the click on as its own event, so OnEnabled and OnDisabled must stay a
 * pair.
 */
#include "GiftingButtons.h"

namespace Vorq::Casino {

static const Registered<ProcessAllButton> registeredProcessAllButton;
static const Registered<SelectAllButton> registeredSelectAllButton;
static const Registered<FacebookPermissionsOverlay> registeredFacebookPermissionsOverlay;
static const Registered<FacebookConnectOverlay> registeredFacebookConnectOverlay;

void ProcessAllButton::Describe(Fields& fields) {
  ImageButton::Describe(fields);
  fields("AskAllSkin, CollectAllSkin, InviteAllSkin", askAllSkin, collectAllSkin, inviteAllSkin);
}

void ProcessAllButton::SetButtonSkin(ProcessAllButtonSkin skin) {
  switch (skin) {
    case ProcessAllButtonSkin::AskAll:
      return ShowSkin(askAllSkin);
    case ProcessAllButtonSkin::CollectAll:
      return ShowSkin(collectAllSkin);
    case ProcessAllButtonSkin::GiftAll:
      // GiftAll has no skin field of its own, which is why Describe lists only three.
      return ShowSkin(defaultSkin);
    case ProcessAllButtonSkin::InviteAll:
      return ShowSkin(inviteAllSkin);
  }
}

void ProcessAllButton::OnInputClick() {
  if (!EnabledState()) return;
  audioDown.Play();
  ClickEvent(*this);
}

void SelectAllButton::Describe(Fields& fields) {
  ImageButton::Describe(fields);
  fields("DeselctAll", deselctAll);
}

void SelectAllButton::SetButtonSkin(SelectAllButtonSkin skin) {
  ShowSkin(skin == SelectAllButtonSkin::SelectAll ? defaultSkin : deselctAll);
}

// Its size is there again when it is.
void GiftingOverlay::SetHeight(int numGifts) {
  // Kept even when nothing can play yet, since OnEnabled calls this again with the stored count.
  currentGiftCount = numGifts;
  if (!Running() || !sizeAnimator) return;
  // 0, 1 and 2 have their own animation, and the rest share the last: 7 plays GiftingItems_3, and
  // so does -1.
  sizeAnimator->Play("GiftingItems_" + std::to_string(numGifts >= 0 && numGifts < 3 ? numGifts : 3));
}

void FacebookPermissionsOverlay::Describe(Fields& fields) {
  GiftingOverlay::Describe(fields);
  fields(NAMED(permissionsButton));
}

void FacebookPermissionsOverlay::OnEnabled() {
  // The base plays the size for the stored count; without this call the height would be lost on
  // enabling.
  GiftingOverlay::OnEnabled();
  if (permissionsButton) permissionsButton->ClickEvent.Add(this, &FacebookPermissionsOverlay::ClickHandler);
}

void FacebookPermissionsOverlay::OnDisabled() {
  if (permissionsButton) permissionsButton->ClickEvent.Remove(this, &FacebookPermissionsOverlay::ClickHandler);
}

void FacebookConnectOverlay::Describe(Fields& fields) {
  GiftingOverlay::Describe(fields);
  fields(NAMED(connectButton));
}

void FacebookConnectOverlay::OnEnabled() {
  GiftingOverlay::OnEnabled();
  if (connectButton) connectButton->ClickEvent.Add(this, &FacebookConnectOverlay::ClickHandler);
}

void FacebookConnectOverlay::OnDisabled() {
  if (connectButton) connectButton->ClickEvent.Remove(this, &FacebookConnectOverlay::ClickHandler);
}

}  // namespace Vorq::Casino
