/*
 * Gives a lobby tile its record, its click analytics and its answers to the pointer in animation
 * and sound. SetDataModel has to come before the getters that read the record; after that, pointer
 * events and OnItemClick drive the same animator. The loading tile adds only a title.
 */
#include "CarouselItem.h"

#include "base/TakeValue.h"
#include "engine/content/EnumNames.h"

namespace Vorq::Casino {

static const Registered<CarouselItem> registeredCarouselItem;
static const Registered<CarouselItemLoading> registeredCarouselItemLoading;

void CarouselItem::Describe(Fields& fields) {
  fields("RolloverAnimator", rolloverAnimator);
  fields("AudioDown", audioDown.clip);
  fields("AudioOver", audioOver.clip);
  fields("Width, Height", width, height);
}

void CarouselItem::SetDataModel(const Counted<Casino::CarouselItemData>& dataModel) {
  itemData = dataModel;
  clickAnalytic = Get<Integration::ClickAnalytic>();
  // The component is optional: without it the tile works as usual and SendClick does nothing.
  if (!clickAnalytic) return;
  const std::string tag = Integration::TextOf(itemData->Data["analyticsTag"]);
  clickAnalytic->parameters.Value = itemData->Id;
  // A tag from the server wins; otherwise the name of the tile's type describes the click.
  clickAnalytic->parameters.Description =
      tag.empty() ? Integration::AnalyticsManager::FormatNameString(std::string(NameOf(itemData->Type))) : tag;
}

void CarouselItem::OnEnabled() {
  audioDown.Load();
  audioOver.Load();
}

void CarouselItem::OnDisabled() {
  audioDown.Unload();
  audioOver.Unload();
  // Forgotten here, so that a tile enabled again does not play "Out" without a new "Over" before
  // it.
  isHovered = false;
}

void CarouselItem::SendClick() {
  if (clickAnalytic) clickAnalytic->Send();
}

bool CarouselItem::OnItemClick() {
  if (rolloverAnimator) rolloverAnimator->Play("Down");
  audioDown.Play();
  SendClick();
  return true;
}

void CarouselItem::OnPointerEnter(const PointerEvent&) {
  if (!ReactsToPointer()) return;
  isHovered = true;
  if (rolloverAnimator) rolloverAnimator->Play("Over");
  audioOver.Play();
}

void CarouselItem::OnPointerExit(const PointerEvent&) {
  // Does not ask ReactsToPointer: a tile deactivated under the pointer must still leave its "Over"
  // state.
  if (std::exchange(isHovered, false) && rolloverAnimator) rolloverAnimator->Play("Out");
}

void CarouselItemLoading::Describe(Fields& fields) {
  // The base fields have to be described too, or this tile would lose its animator, sounds and
  // size.
  CarouselItem::Describe(fields);
  fields("GameTitleText", gameTitleText);
}

void CarouselItemLoading::SetDataModel(const Counted<Casino::CarouselItemData>& dataModel) {
  CarouselItem::SetDataModel(dataModel);
  if (gameTitleText) gameTitleText->text = dataModel->Id;
}

}  // namespace Vorq::Casino
