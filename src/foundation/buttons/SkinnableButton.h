#pragma once

#include "AnalyticButton.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/ui/Image.h"

namespace Foundation {

// A button that shows how it stands with four pictures. A skin is such a set; subclasses may have several.
class SkinnableButton : public AnalyticButton {
 public:
  struct ButtonSkin {
    Ref<Sprite> Disabled, Down, Enabled, Over;

    void Describe(Fields& fields) { fields(NAMED(Disabled, Down, Enabled, Over)); }
    bool IsEmpty() const { return !Disabled && !Down && !Enabled && !Over; }
    friend bool operator==(const ButtonSkin&, const ButtonSkin&) = default;
  };

  void Describe(Fields& fields) override;
  void Enable() override;
  void Disable() override;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnInputExit() override;
  void OnInputDown() override;
  void OnInputUp() override;
  bool ShowsPress() const override { return currentSkin.Down && currentSkin.Down != currentSkin.Enabled; }

  void ShowSkin(const ButtonSkin& skin);
  Ref<Sprite> CurrentSprite() const;
  virtual void UpdateTexture() = 0;

  ButtonSkin defaultSkin, currentSkin;
};

// The pictures of a button by the names of its skins, for games that dress up the buttons of the dash.
class ButtonSpriteMapping : public DataAsset {
 public:
  enum class MediaName { Enabled, Disabled, Down, Over };
  struct ButtonSpriteData {
    Ref<Sprite> sprite;
    MediaName mediaName = MediaName::Enabled;
    void Describe(Fields& fields) { fields(NAMED(sprite, mediaName)); }
  };
  struct SpriteGroup {
    std::string keyName;
    std::vector<ButtonSpriteData> data;
    void Describe(Fields& fields) { fields(NAMED(keyName, data)); }
  };

  void Describe(Fields& fields) override { fields(NAMED(spriteGroups)); }
  // An empty skin for an unknown name.
  SkinnableButton::ButtonSkin GetButtonSkin(const std::string& skinName) const;

 private:
  std::vector<SpriteGroup> spriteGroups;
};

// A button on a canvas.
class ImageButton : public SkinnableButton {
 public:
  void Describe(Fields& fields) override;

  // Takes the place of the button's own skin, until it is given none again.
  void SetSkin(const std::optional<ButtonSkin>& skin) { ApplySkin(skin); }
  void SetSkinByName(const std::string& name);

 protected:
  virtual void ApplySkin(const std::optional<ButtonSkin>& skin);
  void UpdateTexture() override;

  Ref<SceneObject> dimOverlay;  // shown exactly while the button is disabled
  Ref<ButtonSpriteMapping> spriteMapping;
  std::optional<ButtonSkin> customSkin;
};

// A button in the scene of a game.
class SpriteButton : public SkinnableButton {
 protected:
  void UpdateTexture() override;
};

// A button that moves when it is pressed.
class AnimatedButton : public AnalyticButton {
 public:
  void Describe(Fields& fields) override;
  void Disable() override;

 protected:
  void OnInputExit() override;
  void OnInputDown() override;
  void OnInputUp() override;
  bool ShowsPress() const override { return bool(animatorComponent); }

 private:
  void Play(const std::string& animation);

  Ref<Animator> animatorComponent;
  std::string outAnimation = "Out", upMobileAnimation = "UpMobile", downMobileAnimation = "DownMobile";
};

}  // namespace Foundation
