#include <fmt/format.h>

#include "FromJson.h"
#include "WorldTest.h"
#include "games/core/flow/locations/DelayedSetNextGameLocation.h"
#include "games/core/flow/locations/FeatureNameDataForwarder.h"
#include "games/core/flow/locations/GameLocationManager.h"

namespace Games::Shared {
namespace {

class LocationsTest : public WorldTest {
 protected:
  LocationsTest() {
    forwarder.DataReceived.Add({&writer, [&](const GameLocationData& location) {
                                  told += fmt::format("{}>{}>{} ", location.PreviousLocation, location.CurrentLocation,
                                                      location.NextLocation);
                                }});
    Frames(1);
  }
  std::string Told(const std::string& message) {
    forwarder.ForwardData(FromJson(message));
    return std::exchange(told, "");
  }

  FeatureNameDataForwarder& forwarder = stage.Add<FeatureNameDataForwarder>();
  std::string told;
  Object writer;
};

constexpr char opening[] = R"({"command":"machine/info","data":{"lastSpin":{
    "Location":{"Game":"Base","Scene":"Main"},"NextLocation":{"Game":"Free","Scene":"Main"}}}})";
constexpr char resuming[] = R"({"command":"machine/info","data":{"machineInfo":{"PowerHitData":{}},"lastSpin":{
    "Location":{"Game":"Base"},"NextLocation":{"Game":"Free"}}}})";
constexpr char spin[] = R"({"command":"machine/spin","data":{"spinResult":{
    "Location":{"Game":"Free"},"NextLocation":{"Game":"Pick"}}}})";

}  // namespace

TEST_F(LocationsTest, AreReadFromReplies) {
  EXPECT_EQ(Told(R"({"command":"machine/info"})"), "Base>Base>Base ");
  EXPECT_EQ(Told(opening), "Base>Free>Free ");
  EXPECT_EQ(Told(opening), "");
  EXPECT_EQ(Told(resuming), "Base>Base>Free ");
  EXPECT_EQ(Told(spin), "Free>Free>Pick ");
  EXPECT_EQ(Told(R"({"command":"machine/spin","data":{"spinResult":{}}})"), "Free>Free>Free ");  // stays
  forwarder.parseSceneName = true;
  EXPECT_EQ(Told(opening), "Main>Main>Main ");
}

TEST_F(LocationsTest, MoveWhenTheSpinHasBeenPresented) {
  auto& manager = stage.Add<GameLocationManager>();
  manager.MoveToNextLocation();
  EXPECT_EQ(Told(opening), "Base>Free>Free ");
  EXPECT_EQ(Told(spin), "Free>Free>Pick ");
  manager.MoveToNextLocation();
  manager.MoveToNextLocation();
  auto& other = stage.Add<FeatureNameDataForwarder>();
  other.ForwardData(FromJson(opening));  // only the first one counts
  EXPECT_EQ(std::exchange(told, ""), "Free>Pick>Pick Pick>Pick>Pick ");

  auto& step = stage.Add<DelayedSetNextGameLocation>();
  step.PerformDelayAction({});
  step.nextLocation = "Base";
  step.PerformDelayAction({});
  step.currentLocation = "Wheel";
  step.PerformDelayAction({});
  EXPECT_EQ(std::exchange(told, ""), "Pick>Pick>Base Pick>Wheel>Base ");
  step.yieldsToServer = true;
  step.nextLocation = "Pick";
  step.PerformDelayAction({});
  EXPECT_EQ(told, "") << "there is a way already";
}

}  // namespace Games::Shared
