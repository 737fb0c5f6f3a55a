#include "WidgetButtons.h"

#include "casino/events/ClientEvents.h"
#include "casino/model/ICasinoModel.h"
#include "integration/ICasinoAssetBundleManager.h"

namespace Vorq::Casino {

static Ref<IWidgetModel> Model() { return ICasinoModel::Instance()->WidgetModel(); }

bool TellUnderMaintenance(const std::vector<WidgetData>& widgets, WidgetType type) {
  const auto widget =
      std::find_if(widgets.begin(), widgets.end(), [&](const WidgetData& each) { return each.Type == type; });
  if (widget == widgets.end() || !widget->IsUnderMaintenance) return false;
  Queue(MakeCounted<TriggerUnderMaintenanceEvent>());
  return true;
}

static auto WithAsset(std::vector<Ref<CasinoWidgetButton>>& buttons, const std::string& assetId) {
  return std::find_if(buttons.begin(), buttons.end(), [&](const auto& button) { return button->AssetId == assetId; });
}

void WidgetButtons::Show(const std::vector<WidgetData>& widgets) {
  std::vector<Ref<CasinoWidgetButton>> before = std::exchange(buttons, {});
  awaitedBundles.clear();
  for (const WidgetData& widget : widgets) {
    const std::string assetId = widget.AssetData.AssetId();
    if (WithAsset(buttons, assetId) != buttons.end()) continue;
    const auto known = WithAsset(before, assetId);
    const Ref<CasinoWidgetButton> button = known == before.end() ? Create(widget.AssetData) : *known;
    if (known != before.end()) before.erase(known);
    if (!button) continue;
    button->Owner().SetSiblingIndex(static_cast<int>(buttons.size()));
    button->ShowSeparator(!buttons.empty());
    button->ShowUnderMaintenance(widget.IsUnderMaintenance);
    if (button->HasTooltip()) Model()->RegisterWidgetTooltipLocation(location, button->WidgetType());
    buttons.push_back(button);
  }
  for (const auto& button : before) Remove(*button);
}

Ref<CasinoWidgetButton> WidgetButtons::Create(const Integration::AssetData& view) {
  using enum Integration::AssetBundleStatus;
  const auto bundles = Integration::ICasinoAssetBundleManager::Instance();
  const auto status = bundles->CheckBundleLoadedStatus(view.BundleId);
  if (status != Loaded && status != Unknown) {
    awaitedBundles.insert(view.BundleId);
    return {};
  }
  const auto original = bundles->LoadPrefabFromBundle<CasinoWidgetButton>(view);
  if (!original) return {};
  CasinoWidgetButton& button = *original->Owner().Copy(*container).Get<CasinoWidgetButton>();
  button.AssetId = view.AssetId();
  button.ClickEvent.Add(this, &WidgetButtons::ClickHandler);
  button.TooltipHiddenEvent.Add(this, &WidgetButtons::TooltipHiddenHandler);
  if (!isEnabled) button.Disable();
  button.FindModel();
  return &button;
}

void WidgetButtons::Remove(CasinoWidgetButton& button) {
  const WidgetType type = button.WidgetType();
  button.SetActive(false);
  button.Owner().Destroy();
  if (tooltipShown == type) TellHidden();
}

Ref<CasinoWidgetButton> WidgetButtons::Find(WidgetType type) const {
  const auto found =
      std::find_if(buttons.begin(), buttons.end(), [&](const auto& button) { return button->WidgetType() == type; });
  return found == buttons.end() ? Ref<CasinoWidgetButton>() : *found;
}

void WidgetButtons::Enable() {
  isEnabled = true;
  for (const auto& button : buttons) button->Enable();
}

void WidgetButtons::Disable() {
  isEnabled = false;
  for (const auto& button : buttons) button->Disable();
}

void WidgetButtons::ShowTooltip(CasinoWidgetButton& button) {
  Model()->RemoveWidgetTooltipFromQueue(button.WidgetType());
  button.ShowTooltip();
  if (!button.TooltipShowing()) return;
  tooltipShown = button.WidgetType();
  Model()->WidgetTooltipShown(*tooltipShown);
}

// One that was folded up with its menu has gone without a word.
void WidgetButtons::HideTooltips() {
  for (const auto& button : std::vector(buttons)) button->HideTooltip();
  TellHidden();
}

void WidgetButtons::TellHidden() {
  if (const auto type = std::exchange(tooltipShown, std::nullopt)) Model()->WidgetTooltipHidden(*type);
}

void WidgetButtons::FindModels() {
  for (const auto& button : buttons) button->FindModel();
}

void WidgetButtons::ClickHandler(Foundation::IAnalyticButton& button) {
  ClickEvent(dynamic_cast<CasinoWidgetButton&>(button));
}

void WidgetButtons::TooltipHiddenHandler(CasinoWidgetButton& button) {
  if (tooltipShown == button.WidgetType()) tooltipShown.reset();
  Model()->WidgetTooltipHidden(button.WidgetType());
  TooltipHiddenEvent();
}

}  // namespace Vorq::Casino
