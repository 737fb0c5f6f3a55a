/*
 * Fills the small pictures that stand for food, power-ups, experience and items of a pet. The base
 * keeps the icon and the name of the last thumbnail animation, and the others add counts, prices
 * and marks through their SetData. Resource thumbnails can take a product and then a power-up, and
 * the second call builds on what the first has stored. What animators show is played again in
 * OnEnabled.
 */
#include "PetThumbnails.h"

#include "PetMinutes.h"
#include "casino/model/ICasinoModel.h"
#include "engine/scenes/RectTransform.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

using Integration::CoinUtils;

static const Registered<PetThumbnail> registeredPetThumbnail;
static const Registered<PetResourceThumbnail> registeredPetResourceThumbnail;
static const Registered<PetExperienceThumbnail> registeredPetExperienceThumbnail;
static const Registered<PetPowerUpThumbnail> registeredPetPowerUpThumbnail;
static const Registered<PetItemThumbnail> registeredPetItemThumbnail;

void PetThumbnail::Describe(Fields& fields) {
  AnimatedButton::Describe(fields);
  fields("IconContainer", iconContainer);
  fields(NAMED(thumbnailAnimator, highlightAnimation));
}

void PetThumbnail::UpdateThumbnailIcon(const Integration::AssetData& icon) {
  if (iconContainer) BundledPicture::Show(*iconContainer, icon);
}

void PetThumbnail::UpdateThumbnailIcon(const Ref<SceneObject>& newIconPrefab) {
  if (iconContainer) BundledPicture::Show(*iconContainer, newIconPrefab);
}

// Looked up at each call, as the icon can be replaced at any time. Null when the container or its
// picture is missing.
Ref<SceneObject> PetThumbnail::CurrentThumbnailIcon() const {
  const Ref<BundledPicture> place = iconContainer ? iconContainer->Get<BundledPicture>() : nullptr;
  return place ? place->Picture() : nullptr;
}

void PetThumbnail::PlayIconAnimation(const char* animationName) {
  const Ref<SceneObject> icon = CurrentThumbnailIcon();
  const Ref<Animator> animator = icon ? icon->Get<Animator>() : nullptr;
  if (animator) animator->Play(animationName);
}

void PetThumbnail::Enable() {
  AnimatedButton::Enable();
  PlayIconAnimation("Enabled");
}

void PetThumbnail::Disable() {
  AnimatedButton::Disable();
  PlayIconAnimation("Disabled");
}

void PetThumbnail::PlayThumbnailAnimation(const std::string& animationName) {
  // Remembered even without an animator, so that OnEnabled can repeat it.
  currentThumbnailAnimationName = animationName;
  if (thumbnailAnimator) thumbnailAnimator->Play(animationName);
}

// The animators have forgotten what was played while nobody saw it.
void PetThumbnail::OnEnabled() {
  AnimatedButton::OnEnabled();
  if (!EnabledState()) PlayIconAnimation("Disabled");
  // The copy keeps the argument from being a reference to the very member that the method assigns
  // to.
  if (!currentThumbnailAnimationName.empty()) PlayThumbnailAnimation(std::string(currentThumbnailAnimationName));
}

// Heaps and packs

Ref<SceneObject> PetResourceIcon::For(const std::vector<PetResourceIcon>& icons, std::int64_t count) {
  // Thresholds that the count reaches rank before those that it doesn't. Among the first the
  // highest wins, among the others the lowest, thanks to the minus sign. With thresholds of 10, 50
  // and 200, a count of 60 gets the icon of 50, and a count of 5 gets that of 10, as nothing fits.
  // Without icons the result is null.
  const auto fit = [count](const PetResourceIcon& icon) {
    const bool fits = icon.ResourceCountThreshold <= count;
    return std::pair(fits, fits ? icon.ResourceCountThreshold : -icon.ResourceCountThreshold);
  };
  return icons.empty() ? nullptr : std::ranges::max_element(icons, {}, fit)->IconPrefab;
}

void PetResourceThumbnail::Describe(Fields& fields) {
  PetThumbnail::Describe(fields);
  fields("CountTextField, CountTextFieldContainer, PriceField, Icons, SashAnimator", countTextField,
         countTextFieldContainer, priceField, icons, sashAnimator);
}

void PetResourceThumbnail::OnEnabled() {
  PetThumbnail::OnEnabled();
  SetSash();
}

void PetResourceThumbnail::SetData(const Casino::ProductData& product) {
  productData = product;
  if (priceField) priceField->SetText(product.Price);
  for (const auto& [type, deliverable] : product.Deliverables) {
    // The first food or power-up deliverable gives the count, and the rest are passed over. With
    // neither, the count shown before stays.
    if (type != ProductDeliverableType::PetPowerUp && type != ProductDeliverableType::PetFood) continue;
    SetResourceCount(deliverable.Value);
    break;
  }
  SetSash();
}

void PetResourceThumbnail::SetResourceCount(std::int64_t count) {
  Write(countTextField, CoinUtils::ConvertNumberToCoinString(count));
  Switch(countTextFieldContainer, count > 0);
  if (!icons.empty()) UpdateThumbnailIcon(PetResourceIcon::For(icons, count));
}

// A product's own count goes before the number in store, so the product has to be set first for
// its count to be shown. 3 uses of 300,000 milliseconds each make 900,000, which reads "15 mins".
// The power-up's picture takes the place of one chosen by count.
void PetResourceThumbnail::SetData(const Casino::PetPowerUpData& powerUp) {
  petPowerUpData = powerUp;
  std::int64_t count = powerUp.AvailableCount;
  if (productData && productData->Deliverables.contains(ProductDeliverableType::PetPowerUp)) {
    count = productData->Deliverables.at(ProductDeliverableType::PetPowerUp).Value;
  }
  Write(countTextField, PetMinutes(count * powerUp.TimePerUse) + " mins");
  Switch(countTextFieldContainer, count > 0);
  UpdateThumbnailIcon(powerUp.ThumbnailAssetData);
}

void PetResourceThumbnail::SetSash() {
  // Nothing is played while the thumbnail is not running. OnEnabled calls again, and productData
  // still holds the flag.
  if (!sashAnimator || !Running()) return;
  const std::string flag = productData ? productData->ValueFlag : "";
  if (flag.empty()) {
    sashAnimator->Play("Icon_Default");
  } else if (flag == "BestValue" || flag == "MostPopular" || flag == "New") {
    sashAnimator->Play("Icon_" + flag);
  }
}

Rect PetResourceThumbnail::PriceFieldBounds() const {
  // Without a price field the bounds are those of the whole thumbnail.
  return (priceField ? priceField->Owner() : Owner()).EnsureRect().WorldRect();
}

void PetExperienceThumbnail::Describe(Fields& fields) {
  PetResourceThumbnail::Describe(fields);
  fields("ExperienceField", experienceField);
}

void PetExperienceThumbnail::SetData(const Casino::ProductData& product) {
  PetResourceThumbnail::SetData(product);
  const auto experience = product.Deliverables.find(ProductDeliverableType::PetExperience);
  // A product without experience leaves the text of the field as it is.
  if (experience == product.Deliverables.end()) return;
  Write(experienceField, CoinUtils::ConvertNumberToCoinString(experience->second.Value));
}

void PetPowerUpThumbnail::Describe(Fields& fields) {
  PetThumbnail::Describe(fields);
  fields("CountTextField, CountTextFieldContainer", countTextField, countTextFieldContainer);
}

void PetPowerUpThumbnail::SetData(const Casino::PetPowerUpData& powerUp) {
  // The member has the same name as its type and hides it within the class, so the type is written
  // with Casino:: in front.
  PetPowerUpData = powerUp;
  UpdateThumbnailIcon(powerUp.ThumbnailAssetData);
  SetPowerUpCount(powerUp.AvailableCount);
}

void PetPowerUpThumbnail::SetPowerUpCount(int count) {
  const auto pets = ICasinoModel::Instance()->PetModel();
  // The model turns uses into milliseconds here, while PetResourceThumbnail multiplies by the
  // power-up's own TimePerUse.
  Write(countTextField, PetMinutes(pets->ConvertPetPowerUpCountToTime(count)) + " mins");
  Switch(countTextFieldContainer, count > 0);
}

void PetItemThumbnail::Describe(Fields& fields) {
  PetThumbnail::Describe(fields);
  fields("Highlight, NameTextField, UnlockedIcon", highlight, nameTextField, unlockedIcon);
}

void PetItemThumbnail::SetData(const Casino::PetItemData& item) {
  PetItemData = item;
  UpdateThumbnailIcon(item.ThumbnailAssetData);
  // Highlight and unlocked icon follow separate flags, so an item can show one without the other.
  ShowHighlight(item.Enabled);
  Switch(unlockedIcon, item.Unlocked);
  Write(nameTextField, item.Name);
}

}  // namespace Vorq::Casino
