#pragma once

#include <fmt/format.h>

#include <regex>

#include "casino/TestFit.h"
#include "casino/hub/HubTest.h"

// What the casino offers and gives, as the player sees it. Pictures are in build/road, on a phone and on a tablet.
class OffersTest : public HubTest {
 protected:
  static void Say(const std::string& type, const std::string& command, const std::string& data) {
    Hear(fmt::format(R"({{"type": "{}", "command": "{}", "requestId": "{}", "data": {}}})", type, command, command,
                     data));
  }
  static std::string InAnHour() {
    return std::to_string(Vorq::Casino::ICasinoModel::Instance()->ServerTime() + 3'600'000);
  }
  void LookOnScreens(const std::string& name, const std::string& view) {
    for (const glm::ivec2 size : {glm::ivec2(2048, 1536), {1334, 750}}) {
      Screen::Set(size);
      player->Watch(0.7f);
      Look(fmt::format("offer-{}-{}", name, size.x));
      ExpectToFit(*player->Find(view));
    }
  }
  // What the popup says, in the order of its texts, and a # for each clock: "THANKS|+500|Ends in #|COLLECT".
  std::string TextsIn(const std::string& view) {
    std::string texts;
    for (const Label* const label : player->Find(view)->AllBelow<Label>()) {
      if (!label->text.empty()) texts += (texts.empty() ? "" : "|") + label->text;
    }
    // No picture stands for dollars.
    texts = std::regex_replace(texts, std::regex("<sprite name=\"USD\">"), "");
    return std::regex_replace(texts, std::regex("[0-9]+(:[0-9]+)+"), "#");
  }
};
