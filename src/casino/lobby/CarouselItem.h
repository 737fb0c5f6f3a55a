#pragma once

#include "CarouselItemData.h"
#include "engine/Engine.h"
#include "foundation/audio/Sound.h"
#include "network/analytics/ClickAnalytic.h"

namespace Vorq::Casino {

// A tile of the lobby. It reacts to the pointer over it; the strip that it stands in tells it of a tap.
class CarouselItem : public Component, public virtual IPointerHandler {
 public:
  static constexpr char HalfIconSize[] = "HalfSize";
  static constexpr char DefaultIconSize[] = "Default";
  static constexpr char DoubleIconSize[] = "DoubleSize";

  void Describe(Fields& fields) override;

  virtual void SetDataModel(const Counted<Casino::CarouselItemData>& dataModel);
  const Counted<Casino::CarouselItemData>& CarouselItemData() const { return itemData; }
  const std::string& Id() const { return itemData->Id; }
  std::string IconSize() const { return itemData->IconSize.empty() ? DefaultIconSize : itemData->IconSize; }
  // What it takes up in the strip. A picture with a glow may be wider.
  float ItemWidth() const { return width > 0 ? width : Owner().Rect() ? Owner().Rect()->Size().x : 0; }

  virtual void Activate() { isEnabled = true; }
  virtual void Deactivate() { isEnabled = false; }
  // True when the tap selects the tile.
  virtual bool OnItemClick();

  void OnPointerEnter(const PointerEvent&) override;
  void OnPointerExit(const PointerEvent&) override;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  virtual bool ReactsToPointer() const { return isEnabled; }
  void SendClick();

 private:
  Counted<Casino::CarouselItemData> itemData;
  Ref<Animator> rolloverAnimator;
  Foundation::Sound audioDown, audioOver;
  Ref<Integration::ClickAnalytic> clickAnalytic;
  float width = 0, height = 0;  // 0: as its rectangle has it
  bool isEnabled = true;
  bool isHovered = false;
};

// Stands in for a tile until its pictures have come.
class CarouselItemLoading final : public CarouselItem {
 public:
  void Describe(Fields& fields) override;
  void SetDataModel(const Counted<Casino::CarouselItemData>& dataModel) override;

 private:
  Ref<Label> gameTitleText;
};

}  // namespace Vorq::Casino
