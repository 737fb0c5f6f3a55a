/*
 * Holds the parts of a room and switches its objects as rooms come and go. The guards are chosen
 * when their grid is enabled and hidden when it is disabled, the coin pile follows from the round
 * number, and the value display updates itself whenever its pick controller reports a new award.
 */
#include "TorveLissaRoundPickPrefab.h"

namespace Games::TorveLissaPAR {

static const Registered<TorveLissaDoorPickButton> registeredTorveLissaDoorPickButton;
static const Registered<TorveLissaPickValueDisplay> registeredTorveLissaPickValueDisplay;
static const Registered<TorveLissaPickGrid> registeredTorveLissaPickGrid;
static const Registered<TorveLissaRoundPickPrefab> registeredTorveLissaRoundPickPrefab;

static void Show(const std::vector<Ref<SceneObject>>& objects, bool show) {
  for (const auto& object : objects) {
    if (object) object->SetActive(show);
  }
}

void TorveLissaDoorPickButton::Describe(Fields& fields) {
  PickButtonPresentation::Describe(fields);
  fields("tvlCollider", collider);
}

void TorveLissaPickValueDisplay::SetPickController(const Ref<IPickController>& controller) {
  // The old controller is let go first, or its awards would go on updating this display. Passing
  // null only detaches.
  if (pickController) pickController->OnAwardUpdated.Remove(this, &TorveLissaPickValueDisplay::UpdateDisplays);
  pickController = controller;
  if (pickController) pickController->OnAwardUpdated.Add(this, &TorveLissaPickValueDisplay::UpdateDisplays);
}

void TorveLissaPickGrid::OnEnabled() {
  // Any value but 0 means boas; without a generator the guards are jaguars.
  const bool isBoa = powerhitRng && powerhitRng->GetRandomValue(0, 2, 1) != 0;
  Show(isBoa ? boaObjects : jaguarObjects, true);
}

void TorveLissaPickGrid::OnDisabled() {
  // Which group was shown is not remembered, so both are hidden.
  Show(jaguarObjects, false);
  Show(boaObjects, false);
}

// The room

void TorveLissaRoundPickPrefab::Describe(Fields& fields) {
  fields(NAMED(pickButtonSetups, pickButtonContainer, interiorTempleMountPoints, cameraAnimation, doorAnimations,
               summaryScreenAnimation, summaryScreenValue, pickValueDisplay, blockPickMessagesAnimation,
               blockPickCreditMessage, blockPickAdditionalKeyMessage, blockPickKeyMessage, bigDoorAnimation,
               narrowHallwayAnimation, wideHallwayAnimation, doorPickRoomAnimation, coinPileObjects, interiorCamera,
               blockPickRoomAnimation));
}

void TorveLissaRoundPickPrefab::OnEnabled() {
  if (blockPickRoomAnimation) blockPickRoomAnimation->Play("Ambient_Active");
}

void TorveLissaRoundPickPrefab::ShowCoinPile(int round) {
  // Without piles, the last index would be -1 and the range given to clamp below would be invalid.
  if (coinPileObjects.empty()) return;
  HideCoinPiles();
  const int last = static_cast<int>(coinPileObjects.size()) - 1;
  // Rounds 0 and 1 show pile 0, rounds 2 to 4 pile 1, rounds 5 to 7 pile 2. With 3 piles, round 8
  // works out as 3 and is held at 2.
  const auto& pile = coinPileObjects[static_cast<size_t>(std::clamp((round + 1) / 3, 0, last))];
  if (pile) pile->SetActive(true);
}

void TorveLissaRoundPickPrefab::HideCoinPiles() { Show(coinPileObjects, false); }

}  // namespace Games::TorveLissaPAR
