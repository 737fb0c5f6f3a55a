#include "Chiclets.h"

#include "foundation/formats/NumberAbbreviationUtility.h"
#include "games/core/WriteInto.h"

namespace Games::Shared {

using Integration::NumberAbbreviationUtility;

static const Registered<ChicletContainer> registeredChicletContainer;
static const Registered<HungBesideLines> registeredHungBesideLines;
static const Registered<ChicletTextController> registeredChicletTextController;

void ChicletContainer::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  Light(*win, true);
  complete(*this, win);
}

void ChicletContainer::Light(const IWinData& win, bool on) const {
  const auto chiclet = win.WinType == WinType::LineWin ? GetChicletForPayline(win.WinIndex) : nullptr;
  if (chiclet) chiclet->SetActive(on);
}

Ref<SceneObject> ChicletContainer::GetChicletForPayline(int paylineIndex) const {
  const auto index = static_cast<size_t>(paylineIndex);
  return index < chiclets.size() ? chiclets[index] : nullptr;
}

void HungBesideLines::OnCreated() {
  if (paylinesForwarder) paylinesForwarder->PaylinesChanged.Add(this, &HungBesideLines::Hang);
}

// Those of the same row stand above each other, the first one nearest to the middle.
void HungBesideLines::Hang(const PaylinePatterns& lines) {
  int last = 0;
  for (const auto& line : lines) {
    for (const int row : line) last = std::max(last, row);
  }
  std::map<int, std::vector<Ref<SceneObject>>> rows;
  for (size_t i = 0; i < std::min(signs.size(), lines.size()); ++i) {
    if (signs[i] && !lines[i].empty()) rows[lines[i].front()].push_back(signs[i]);
  }
  for (const auto& [row, there] : rows) {
    const float middle = (static_cast<float>(last) / 2 - static_cast<float>(row)) * rowHeight;
    float y = middle - static_cast<float>(there.size() - 1) / 2 * std::copysign(gap, middle);
    for (const auto& sign : there) {
      sign->localPosition.y = y;
      y += std::copysign(gap, middle);
    }
  }
}

void ChicletTextController::TextFormat::Describe(Fields& fields) {
  fields(NAMED(useCommas, useShortAbbreviation, abbreviatedDigits, parameterizedDisplay));
}

std::string ChicletTextController::TextFormat::Display(int betPerLine) const {
  const std::string value = ValueDisplay(betPerLine);
  return parameterizedDisplay.empty() ? value : Format(parameterizedDisplay, value);
}

std::string ChicletTextController::TextFormat::ValueDisplay(int betPerLine) const {
  if (abbreviatedDigits < 1) return FormatNumber(std::int64_t{betPerLine}, useCommas ? "n0" : "");
  if (!useCommas) {
    return NumberAbbreviationUtility::GetAbbreviatedNumber(betPerLine, abbreviatedDigits, useShortAbbreviation);
  }
  const auto [value, modifier] = NumberAbbreviationUtility::GetAbbreviatedNumberWithSeperation(
      betPerLine, abbreviatedDigits, useShortAbbreviation);
  return FormatNumber(value) + modifier;
}

void ChicletTextController::Describe(Fields& fields) {
  fields(NAMED(betInfoForwarder, betStopsForwarder, textFormat, chicletDisplays));
}

void ChicletTextController::OnStarted() {
  if (betInfoForwarder) betInfoForwarder->ForwardBetInfo.Add(this, &ChicletTextController::BetInfoReceived);
  if (betStopsForwarder) betStopsForwarder->BetStopsReceived.Add(this, &ChicletTextController::BetStopsReceived);
}

void ChicletTextController::BetInfoReceived(const IBetInfo& betInfo) {
  betStop = betInfo.CurrentBetStop;
  SetDisplay();
}

void ChicletTextController::BetStopsReceived(const std::vector<int>& betStops) {
  betMultipliers = betStops;
  SetDisplay();
}

void ChicletTextController::SetDisplay() {
  const auto index = static_cast<size_t>(betStop);
  if (index >= betMultipliers.size()) return;
  const std::string text = textFormat.Display(betMultipliers[index]);
  WriteInto(chicletDisplays, text);
}

}  // namespace Games::Shared
