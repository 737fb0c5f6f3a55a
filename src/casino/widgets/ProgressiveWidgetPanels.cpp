#include "ProgressiveWidgetPanels.h"

namespace Vorq::Casino {

static const Registered<ProgressiveWidgetPanel> registeredProgressiveWidgetPanel;
static const Registered<SharedProgressiveWidgetPanel> registeredSharedProgressiveWidgetPanel;
static const Registered<GrommundJackpotWidgetPanel> registeredGrommundJackpotWidgetPanel;

void ProgressiveWidgetPanel::Describe(Fields& fields) {
  CasinoWidgetPanel::Describe(fields);
  fields("OdometerAlpha, ProgressiveOdometers", odometerAlpha, progressiveOdometers);
  fields("AvailabilityOdometerListener, DisabledOverlayBackground", availabilityOdometerListener,
         disabledOverlayBackground);
  fields("TooltipStates", tooltipStates);
  fields(NAMED(progressiveIcon, tooltipButton));
}

void ProgressiveWidgetPanel::OnCreated() {
  CasinoWidgetPanel::OnCreated();
  if (!availabilityOdometerListener) return;
  availabilityOdometerListener->SetAvailabilityEvent.Add(this, &ProgressiveWidgetPanel::SetAvailabilityHandler);
}

void ProgressiveWidgetPanel::SetAvailabilityHandler(bool available) {
  if (disabledOverlayBackground) disabledOverlayBackground->SetActive(!available);
}

void ProgressiveWidgetPanel::OnAnimated() {
  CasinoWidgetPanel::OnAnimated();
  for (const auto& odometer : progressiveOdometers) {
    if (odometer) odometer->SetAlpha(odometerAlpha);
  }
}

void ProgressiveWidgetPanel::ConfigureForGameLocation(Integration::GameLocation location) {
  if (tooltipButton && location == Integration::GameLocation::PickBonus) {
    tooltipButton->Disable();
  } else if (tooltipButton) {
    tooltipButton->Enable();
  }
  if (tooltipStates) tooltipStates->ConfigureForGameLocation(location);
}

void SharedProgressiveWidgetPanel::Describe(Fields& fields) {
  ProgressiveWidgetPanel::Describe(fields);
  fields("LockIcon", lockIcon);
}

void SharedProgressiveWidgetPanel::ModelUpdateHandler() {
  const std::string gameId = model->CurrentGameId();
  if (gameId.empty()) return;
  const MachineState game = model->CurrentGameState();
  if (lockIcon) {
    lockIcon->SetLockType(LockIcon::LockType::Level);
    lockIcon->SetLevel(std::to_string(game.CasinoProgressiveUnlockLevel));
    lockIcon->Owner().SetActive(!game.CasinoProgressiveUnlocked);
  }
  if (currentGameId != gameId && ShowJackpotsOf(gameId)) currentGameId = gameId;
}

bool SharedProgressiveWidgetPanel::ShowJackpotsOf(const std::string& gameId) {
  for (const auto& odometer : progressiveOdometers) {
    if (odometer) odometer->SetProgressiveIds(gameId);
  }
  return true;
}

void SharedProgressiveWidgetPanel::OnPointerClick(const PointerEvent&) {
  if (lockIcon && model && !model->CurrentGameState().CasinoProgressiveUnlocked) lockIcon->PlayLockedAnimation();
}

void GrommundJackpotWidgetPanel::Describe(Fields& fields) {
  SharedProgressiveWidgetPanel::Describe(fields);
  fields("grandContainer, mightyContainer, majorContainer", containers[0], containers[1], containers[2]);
  fields("minorContainer, miniContainer", containers[3], containers[4]);
  fields("tooltipTier01, tooltipTier02, tooltipTier03", tooltips[0], tooltips[1], tooltips[2]);
  fields("tooltipTier04, tooltipTier05", tooltips[3], tooltips[4]);
  fields(NAMED(spaceFller01, spaceFller02));
}

bool GrommundJackpotWidgetPanel::ShowJackpotsOf(const std::string& gameId) {
  static constexpr std::array<std::string_view, tierCount> names = {"Grand", "Mighty", "Major", "Minor", "Mini"};
  const std::vector<CasinoProgressiveIdLookup> tiers = model->CurrentGameState().CasinoProgressiveTiers;
  if (tiers.empty()) return false;
  for (const auto& container : containers) Switch(container, false);
  for (const auto& tier : tiers) {
    const size_t place = std::find(names.begin(), names.end(), tier.BrandedId) - names.begin();
    if (place >= std::min(tierCount, progressiveOdometers.size()) || !containers[place]) continue;
    if (progressiveOdometers[place]) progressiveOdometers[place]->SetProgressiveIds(gameId, tier.ProgressiveId);
    containers[place]->SetActive(true);
  }
  for (size_t i = 0; i < tierCount; ++i) Switch(tooltips[i], i + 1 == tiers.size());
  if (tiers.size() >= 3) {
    Switch(spaceFller01, tiers.size() < 5);
    Switch(spaceFller02, tiers.size() < 4);
  }
  return true;
}

}  // namespace Vorq::Casino
