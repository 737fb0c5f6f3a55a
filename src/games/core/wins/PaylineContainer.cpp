#include "PaylineContainer.h"

namespace Games::Shared {

static const Registered<Payline> registeredPayline;
static const Registered<PaylineContainer> registeredPaylineContainer;
static const Registered<PaylineDisplayAction> registeredPaylineDisplayAction;

// One line

void Payline::Describe(Fields& fields) {
  fields(NAMED(paylineNumber, outline, enableOffset, enableOrderInLayerOffset));
}

Color Payline::CurrentColor() const {
  const auto line = Get<LineRenderer>();
  return line ? line->endColor : Color();
}

bool Payline::ShowPayline(Color paylineColor) {
  if (displaying) return false;
  SetPaylineColor(paylineColor);
  ChangeDisplay(true);
  return true;
}

bool Payline::HidePayline() {
  if (!displaying) return false;
  ChangeDisplay(false);
  return true;
}

void Payline::SetPaylineColor(Color paylineColor) {
  if (const auto line = Get<LineRenderer>()) line->startColor = line->endColor = paylineColor;
}

void Payline::ChangeDisplay(bool displayStatus) {
  const auto line = Get<LineRenderer>();
  // A line is switched off until it is shown for the first time, and stands at its place then.
  if (!std::exchange(isPlaced, true)) {
    initialLocation = Owner().localPosition;
    if (line) initialOrderInLayer = line->sortingOrder;
  }
  displaying = displayStatus;
  Owner().localPosition = displayStatus ? initialLocation + enableOffset : initialLocation;
  if (line) line->sortingOrder = initialOrderInLayer + (displayStatus ? enableOrderInLayerOffset : 0);
  Owner().SetActive(displayStatus);
  if (outline) outline->Owner().SetActive(displayStatus);
}

// All of them

void PaylineContainer::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  if (win->WinType == WinType::LineWin) ShowPayline(win->WinIndex);
  complete(*this, win);
}

void PaylineContainer::Stop(const Counted<IWinData>& win) {
  if (win->WinType == WinType::LineWin) HidePayline(win->WinIndex);
}

Color PaylineContainer::GetPaylineColor(int winIndex) const {
  return paylineColors ? paylineColors->GetColorForIndex(winIndex) : Color();
}

bool PaylineContainer::ShowPayline(int paylineNumber) {
  const auto line = Find(paylineNumber);
  if (!line || !line->ShowPayline(GetPaylineColor(paylineNumber))) return false;
  PaylineShown(paylineNumber);
  return true;
}

bool PaylineContainer::ShowAllPaylines() {
  return ChangeAll(AllPaylinesShown, [this](int number) { return ShowPayline(number); });
}

bool PaylineContainer::HideAllPaylines() {
  return ChangeAll(AllPaylinesHidden, [this](int number) { return HidePayline(number); });
}

// What else happens with a line

void PaylineDisplayAction::Describe(Fields& fields) {
  fields(NAMED(paylineContainer, associatedObjects));
  fields("paylineShownDelayComponent", paylineShownDelay);
  fields("paylineHidenDelayComponent", paylineHiddenDelay);
}

void PaylineDisplayAction::OnCreated() {
  if (!paylineContainer) return;
  paylineContainer->PaylineShown.Add(this, &PaylineDisplayAction::PaylineShownHandler);
  paylineContainer->PaylineHidden.Add(this, &PaylineDisplayAction::PaylineHiddenHandler);
}

void PaylineDisplayAction::SwitchObject(int paylineNumber, bool on) {
  const auto number = static_cast<size_t>(paylineNumber);
  if (number < associatedObjects.size() && associatedObjects[number]) associatedObjects[number]->SetActive(on);
}

void PaylineDisplayAction::PaylineShownHandler(int paylineNumber) {
  SwitchObject(paylineNumber, true);
  paylineShownDelay->PerformDelayAction({});
}

void PaylineDisplayAction::PaylineHiddenHandler(int paylineNumber) {
  SwitchObject(paylineNumber, false);
  paylineHiddenDelay->PerformDelayAction({});
}

}  // namespace Games::Shared
