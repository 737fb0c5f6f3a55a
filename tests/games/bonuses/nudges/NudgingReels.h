/*
 * Gives the nudge tests a machine whose reels land on one set of stops and then slip to another.
 * Reply fills both forwarders and then tells the controller that the data is complete. Land spins,
 * replies and waits until the reels stand; Slip then starts the step, which writes a dot into told
 * when it is done. Seen reads the symbols in the window, reel by reel.
 */
#pragma once

#include "FromJson.h"
#include "games/bonuses/nudges/DelayedReelNudge.h"
#include "games/core/reels/ReelArea.h"

namespace Games::Shared {

// Three reels of three rows, with ten symbols each, that land and then slip.
class NudgingReels : public ReelArea {
 protected:
  NudgingReels() {
    reels.symbolPool = &pool;
    for (int i = 0; i < 3; ++i) {
      SceneObject& object = stage.AddChild("Reel");
      object.Add<ClipPlayer>();
      auto& reel = object.Add<NudgeReel>();
      for (int place = 0; place < 5; ++place) reel.symbolMountPoints.push_back(&object.AddChild("Place"));
      // Five places for three rows: the stop is at place 1, which leaves one place above the
      // window and one below.
      reel.symbolMountStopIndex = 1;
      auto& settings = reels.reels.emplace_back();
      settings.reelReference = &reel;
      settings.spinAnimation = clips.Get<Clip>("Ring");
      step.reels.push_back(&reel);
    }
    controller.reelContainer = &reels;
    controller.reelStopsForwarder = &stops;
    controller.nudgeStopsDataForwarder = &firstStops;
    step.reelController = &controller;
    reels.Owner().SetActive(true);
    Frames(1);
    reels.Initialize(3, {ten, ten, ten}, {}, {0, 0, 0});
  }

  void Reply(const std::string& landsAt, const std::string& endsAt, const std::string& command = "machine/spin") {
    const auto reply = FromJson("{\"first\":" + landsAt + ",\"last\":" + endsAt + "}");
    firstStops.ForwardData(reply["first"]);
    stops.ForwardData(reply["last"]);
    controller.AllDataForwarded(command);
  }
  void Land(const std::string& landsAt, const std::string& endsAt) {
    reels.Spin();
    Frames(10);
    Reply(landsAt, endsAt);
    Frames(240);
    // A failure here ends only this function, and the test itself goes on.
    ASSERT_EQ(reels.State(), ReelState::Stopped);
  }
  void Slip() {
    told.clear();
    step.PerformDelayAction({&writer, [this](IDelayElement&) { told += "."; }});
  }
  std::string Seen() {
    std::string seen;
    for (const auto& reel : reels.DisplayingSymbols()) {
      for (const auto& symbol : reel) seen += symbol ? symbol->symbolName : "-";
      seen += " ";
    }
    return seen;
  }

  const Bundle clips{"ring", {{"Ring.clip.json", R"({ "loops": true, "length": 0.5 })"}}};
  // The strip is a ring whose last three symbols repeat its first three: stop 9 shows C, A, B, and
  // stop 1 shows B, C, D.
  const std::vector<std::string> ten{"A", "B", "C", "D", "E", "F", "G", "A", "B", "C"};
  std::string told;
  ReelStopsDataForwarder& stops = stage.AddChild("Stops").Add<ReelStopsDataForwarder>();
  ReelStopsDataForwarder& firstStops = stage.AddChild("FirstStops").Add<ReelStopsDataForwarder>();
  SceneObject& machine = stage.AddChild("Machine", false);
  LegacyReelContainer& reels = machine.Add<LegacyReelContainer>();
  NudgeReelController& controller = machine.Add<NudgeReelController>();
  DelayedReelNudge& step = machine.Add<DelayedReelNudge>();
};

}  // namespace Games::Shared
