#pragma once

#include "FromJson.h"
#include "WorldTest.h"
#include "casino/hub/CasinoModel.h"
#include "casino/lobby/LobbyTest.h"
#include "casino/overlay/AnimationOverlayController.h"
#include "casino/widgets/CasinoWidgetPanelController.h"
#include "casino/widgets/FooterController.h"
#include "engine/drawing/Picture.h"

namespace Vorq::Casino {

// The button of a feature that counts something, and that the player may not have reached yet.
class TestWidgetButton : public CasinoWidgetButton {
 public:
  void Describe(Fields& fields) override {
    CasinoWidgetButton::Describe(fields);
    fields(NAMED(badge, lock, locked, count));
  }
  void SetCount(int value) {
    badge->SetActive(value > 0);
    badge->GetBelow<Label>(true)->text = std::to_string(value);
  }
  bool AnswerClick() override {
    if (locked) ShowTooltip();
    return false;
  }

 protected:
  void OnCreated() override {
    CasinoWidgetButton::OnCreated();
    lock->SetActive(locked);
    SetCount(count);
  }

 private:
  Ref<SceneObject> badge, lock;
  bool locked = false;
  int count = 0;
};

// Views of features, made of what all of them share.
class TestWidgets {
 public:
  TestWidgets() {
    Button("Bingo", "Bingo", "BINGO", "casino_shared_sprites/coin", R"("count": 3)");
    Button("Cards", "CardCollect", "CARDS", "casino_carousel/icon_highlimit", R"("locked": true)");
    Button("Bonus", "DailyBonus", "BONUS", "casino_shared_sprites/badge", R"("count": 1)");
    Button("Quests", "DailyChallenges", "CHALLENGES", "casino_shared_sprites/spark", "");
    Button("Gifts", "Gifting", "GIFTS", "casino_carousel/icon_lobby", R"("count": 12)");
    Button("Jackpot", "SharedProgressive", "JACKPOT", "casino_carousel/icon_classic", "");
    Button("Prize", "MysteryBonus", "PRIZE", "casino_shared_sprites/glow", "");
    Button("Pet", "Pet", "PET", "casino_shared_sprites/spark", "");
    Panel("JackpotPanel", "SharedProgressive", "JACKPOT");
    Panel("BingoPanel", "Bingo", "BINGO");
    for (const auto& [name, text] : texts) files[name] = text;
    bundle.emplace("test_widgets", files);
  }

 private:
  void Button(const std::string& name, const std::string& type, const std::string& title, const std::string& icon,
              const std::string& state) {
    for (const bool isFooter : {true, false}) {
      texts[(isFooter ? "Footer_" : "Side_") + name + ".prefab.json"] =
          R"({ "rect": { "sizeDelta": )" + std::string(isFooter ? "[160, 106]" : "[160, 118]") + R"( }, "components": [
          { "Engine.Animator": { "controller": "casino_widgets/Press" } },
          { "Vorq.Casino.TestWidgetButton": { "widgetType": ")" +
          type + R"(", "AnimatorComponent": ".", "Tooltip": "Tooltip", "UnderMaintenanceIcon": "Look/Maintenance",
              "badge": "Look/Badge", "lock": "Look/Lock")" +
          (state.empty() ? "" : ", ") + state + R"( } } ],
        "children": [
          { "name": "Look", "template": "casino_widgets/WidgetLook", "children": [
            { "name": "Icon", "components": [ { "Engine.Image": { "sprite": ")" +
          icon + R"(" } } ] },
            { "name": "Title", "components": [ { "Engine.Label": { "text": ")" +
          title + R"(" } } ] } ] },
          { "name": "Tooltip", "template": "casino_widgets/WidgetTooltip")" +
          (isFooter
               ? R"(, "rect": { "anchorMin": [0.5, 1], "anchorMax": [0.5, 1], "pivot": [0.5, 0] }, "position": [0, 6])"
               : "") +
          R"(, "children": [ { "name": "Text", "components": [ { "Engine.Label": { "text": "News from )" + title +
          R"(" } } ] } ] } ] })";
    }
  }
  void Panel(const std::string& name, const std::string& type, const std::string& title) {
    texts[name + ".prefab.json"] =
        R"({ "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "sizeDelta": [0, 0] }, "components": [
          { "Engine.Animator": { "controller": "application/FromRight" } },
          { "Vorq.Casino.CasinoWidgetPanel": { "ComponentAnimator": ".", "widgetType": ")" +
        type + R"(", "HideButton": "Body/Hide", "DimmingOverlay": "Body/Dim" } } ],
        "children": [ { "name": "Body", "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "sizeDelta": [0, 0] }, "children": [
            { "name": "Ground", "template": "casino_widgets/ColumnGround" },
            { "name": "Title", "rect": { "sizeDelta": [170, 60] }, "components": [ { "Engine.Label": { "text": ")" +
        title + R"(", "fontSize": 30 } } ] },
            { "name": "Hide", "rect": { "anchorMin": [0.5, 1], "anchorMax": [0.5, 1], "sizeDelta": [60, 60] }, "position": [0, -50],
              "components": [ { "Engine.Image": { "sprite": "casino_shared_sprites/close_Enabled" } }, { "Foundation.AnalyticButton": {} } ] },
            { "name": "Dim", "active": false, "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "sizeDelta": [0, 0] },
              "components": [ { "Engine.ColorRect": { "color": "#000000AA" } } ] } ] } ] })";
  }

  std::map<std::string, std::string> texts;
  Bundle::Files files;
  std::optional<Bundle> bundle;
};

// What the server says of the widgets: "Bingo Cards Gifts!", where the last one is under maintenance. Panels follow a
// slash: "Bingo /Jackpot".
inline INetworkData WidgetUpdate(const std::string& footer, const std::string& side, bool forLobby = true) {
  static const std::map<std::string, std::string> serverNames = {
      {"Bingo", "Bingo"},   {"Cards", "CardCollect"},         {"Bonus", "DailyBonus"},   {"Quests", "DailyChallenges"},
      {"Gifts", "Gifting"}, {"Jackpot", "SharedProgressive"}, {"Prize", "MysteryBonus"}, {"Missing", "BingoSale"},
      {"Pet", "Pet"}};
  const auto list = [](const std::string& names, const std::string& prefix) {
    std::string entries;
    std::istringstream words(names);
    for (std::string name; words >> name;) {
      const bool isPanel = name.front() == '/', rests = name.back() == '!';
      if (isPanel) name.erase(0, 1);
      if (rests) name.pop_back();
      entries += (entries.empty() ? "" : ", ") + (R"({"name": ")" + serverNames.at(name)) +
                 R"(", "assetId": "test_widgets/)" + prefix + name + "\"" +
                 (isPanel ? R"(, "panelAssetId": "test_widgets/)" + name + "Panel\"" : "") +
                 (rests ? R"(, "state": "UnderMaintenance")" : "") + "}";
    }
    return entries;
  };
  return FromJson(R"({"command": "CasinoWidgetPanelUpdate", "data": {"forLobby": )" +
                  std::string(forLobby ? "true" : "false") + R"(, "lobbyFooter": [)" + list(footer, "Footer_") +
                  R"(], "sidePanel": [)" + list(side, "Side_") + "]}}");
}

}  // namespace Vorq::Casino
