#pragma once

#include "casino/icons/BundledPicture.h"
#include "casino/model/features/IPetModel.h"
#include "casino/views/Switch.h"
#include "foundation/buttons/SkinnableButton.h"
#include "foundation/texts/PlaceholderText.h"

// The tiles in the menus around a pet.
namespace Vorq::Casino {

// A tile with a picture out of a bundle of the pets.
class PetThumbnail : public Foundation::AnimatedButton {
 public:
  void Describe(Fields& fields) override;

  void UpdateThumbnailIcon(const Integration::AssetData& icon);
  void UpdateThumbnailIcon(const Ref<SceneObject>& newIconPrefab);
  Ref<SceneObject> CurrentThumbnailIcon() const;

  void Enable() override;
  void Disable() override;

  void PlayThumbnailAnimation(const std::string& animationName);
  void PlayHighlightAnimation() { Highlight(true); }
  void StopHighlightAnimation() { Highlight(false); }

 protected:
  void OnEnabled() override;
  static void Write(const Ref<Foundation::TextFieldWrapper>& field, const std::string& text) {
    if (field) field->SetText(text);
  }

 private:
  void Highlight(bool shown) { Switch(highlightAnimation, shown); }
  void PlayIconAnimation(const char* animationName);

  Ref<SceneObject> iconContainer;
  Ref<Animator> thumbnailAnimator;
  Ref<SceneObject> highlightAnimation;
  std::string currentThumbnailAnimationName;
};

// The picture of a heap, from that many pieces on.
struct PetResourceIcon {
  int ResourceCountThreshold = 0;
  Ref<SceneObject> IconPrefab;
  void Describe(Fields& fields) { fields(NAMED(ResourceCountThreshold, IconPrefab)); }

  // The largest heap that is not too large; the smallest one for less than that.
  static Ref<SceneObject> For(const std::vector<PetResourceIcon>& icons, std::int64_t count);
};

// Food or time with a power-up: a pack that the player can buy, or what he has of it.
class PetResourceThumbnail : public PetThumbnail {
 public:
  void Describe(Fields& fields) override;

  virtual void SetData(const Casino::ProductData& product);
  virtual void SetData(const Casino::PetPowerUpData& powerUp);
  void SetResourceCount(std::int64_t count);
  void SetSash();

  Rect PriceFieldBounds() const;  // in the world
  const std::optional<Casino::ProductData>& ProductData() const { return productData; }
  const std::optional<Casino::PetPowerUpData>& PetPowerUpData() const { return petPowerUpData; }

 protected:
  void OnEnabled() override;

 private:
  Ref<Foundation::TextFieldWrapper> countTextField;
  Ref<SceneObject> countTextFieldContainer;
  Ref<PlaceholderText> priceField;
  std::vector<PetResourceIcon> icons;
  Ref<Animator> sashAnimator;
  std::optional<Casino::ProductData> productData;
  std::optional<Casino::PetPowerUpData> petPowerUpData;
};

// A pack of experience for the pet.
class PetExperienceThumbnail final : public PetResourceThumbnail {
 public:
  void Describe(Fields& fields) override;
  using PetResourceThumbnail::SetData;
  void SetData(const Casino::ProductData& product) override;

 private:
  Ref<Foundation::TextFieldWrapper> experienceField;
};

// A power-up with the minutes that the player has of it, or has just been given.
class PetPowerUpThumbnail final : public PetThumbnail {
 public:
  void Describe(Fields& fields) override;
  void SetData(const Casino::PetPowerUpData& powerUp);
  void SetPowerUpCount(int count);

  Casino::PetPowerUpData PetPowerUpData;

 private:
  Ref<Foundation::TextFieldWrapper> countTextField;
  Ref<SceneObject> countTextFieldContainer;
};

// A toy, a trick or something to wear.
class PetItemThumbnail final : public PetThumbnail {
 public:
  void Describe(Fields& fields) override;
  void SetData(const Casino::PetItemData& item);
  void SetEnabled(bool enabled) { PetItemData.Enabled = enabled; }
  void ShowHighlight(bool show) { Switch(highlight, show); }

  Casino::PetItemData PetItemData;

 private:
  Ref<SceneObject> highlight, unlockedIcon;
  Ref<Foundation::TextFieldWrapper> nameTextField;
};

}  // namespace Vorq::Casino
