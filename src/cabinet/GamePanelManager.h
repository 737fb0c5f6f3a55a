#pragma once

#include "integration/cabinet/GamePanel.h"
#include "integration/cabinet/PanelRemotes.h"

namespace Vorq::Cabinet {

using Integration::CabinetInterface::DisplayModeChangeBehavior;
using Integration::CabinetInterface::GamePanelDisplayMode;

// Content of the cabinet that looks different for each game.
class IGameVariantContent {
 public:
  virtual ~IGameVariantContent() = default;
  virtual void SetGameId(const std::string& gameId) = 0;
};

// The frame around the window of the game, and what the game wants to have out of its way.
class GamePanelManager : public Object, public virtual Integration::CabinetInterface::IGamePanelManager {
 public:
  void Init();
  void SetGamePanel(const SceneObject& gamePanelTemplate);
  // Something else that comes and goes with the frame.
  void AddToPanel(SceneObject& object) { remote->AddContent(object); }

  bool FauxBackgroundVisible() const override { return fauxBackgroundVisible; }
  void SetFauxBackgroundVisible(bool visible) override;
  std::string CurrentGame() const override { return currentGame; }
  void SetCurrentGame(const std::string& gameId) override;
  GamePanelDisplayMode DisplayMode() const override { return displayMode; }
  DisplayModeChangeBehavior DisplayModeChangedBehavior() const override { return displayModeChangedBehavior; }
  void ChangeDisplayMode(GamePanelDisplayMode mode, DisplayModeChangeBehavior behavior) override;

  bool PanelVisible() const override { return remote && remote->IsPoweredOn(); }
  bool QueuePanel() override;
  bool DequeuePanel() override;

 private:
  void PoweredOnHandler() { VisiblilityChanged(true); }

  Ref<Integration::CabinetInterface::IPanelRemote> remote;
  Ref<SceneObject> gamePanel;
  std::string currentGame;
  bool fauxBackgroundVisible = false;
  GamePanelDisplayMode displayMode = GamePanelDisplayMode::Default;
  DisplayModeChangeBehavior displayModeChangedBehavior = DisplayModeChangeBehavior::Instant;
};

// The colour of the cabinet in each game that brings no cabinet of its own.
class FauxCabinetConfiguration : public DataAsset {
 public:
  struct GameConfiguration {
    std::string gameId;
    Color cabinetColor;
    void Describe(Fields& fields) { fields(NAMED(gameId, cabinetColor)); }
  };

  void Describe(Fields& fields) override { fields(NAMED(gameConfigurations)); }
  const GameConfiguration* Find(const std::string& gameId) const;

  std::vector<GameConfiguration> gameConfigurations;
};

// A piece of that cabinet. It is only there for games that have a colour.
class FauxCabinetElement : public Component, public virtual IGameVariantContent {
 public:
  void Describe(Fields& fields) override { fields(NAMED(adjustColor, configuration)); }

  void SetGameId(const std::string& id) override { gameId = id; }
  void Show(bool show);

 private:
  bool adjustColor = false;
  Ref<FauxCabinetConfiguration> configuration;
  std::string gameId;
};

}  // namespace Vorq::Cabinet
