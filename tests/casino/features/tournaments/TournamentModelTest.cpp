/*
 * Drives the tournament model with messages as the server sends them and checks what it makes of
 * them: which types can be entered, who is paid, what state it is in and whether the player has
 * left. The last test follows the event queue, which holds back or drops news while a tournament
 * is ending. Every test starts from the configuration that the fixture sends. Hear sets the
 * server's clock before each message, so end times are judged against a known moment.
 */
#include <fmt/format.h>

#include "FromJson.h"
#include "TestCasinoBundles.h"
#include "casino/events/EventData.h"
#include "casino/events/EventQueueModel.h"
#include "casino/hub/CasinoModel.h"
#include "casino/icons/IProfileImageManager.h"
#include "casino/lobby/CarouselItemData.h"
#include "games/core/GameTest.h"

namespace Vorq::Casino {

namespace {

constexpr std::int64_t now = 1'000'000;

class NoPictures : public Object, public virtual IProfileImageManager {
 public:
  Ref<Sprite> LoadProfileImage(const std::string&) override { return {}; }
};

// Some news without coins.
class TestNews : public EventData {
 public:
  std::string Type() const override { return "TestNews"; }
  float Priority() const override { return 0; }
  // Never merges with a later message, so each piece of news is an event of its own.
  bool ConsolidateEvent(const INetworkData&) override { return false; }
};
// Registers the type by its name, so that a message with this command becomes such an event.
const ServerEvent<TestNews> testNews("TestNews");

class TournamentModelTest : public Games::Shared::GameTest {
 protected:
  TournamentModelTest() {
    // The replacements have to be in place before the casino model is made and its tournament
    // model fetched.
    Integration::ICasinoAssetBundleManager::Use<TestCasinoBundles>();
    IProfileImageManager::Use<NoPictures>();
    ICasinoModel::Use<CasinoModel>();
    model = ICasinoModel::Instance()->TournamentModel();
    Frames(1);
    // "Default" names no level and so is open to everyone; TrellVane needs level 20. Both apply to
    // brim_volt.
    Hear("TournamentConfig", R"({"byType": {
        "Default": {"roomSize": 50, "numPlacings": 10, "percentagePlacings": 25, "popupThreshold": 60000,
                    "applicableRooms": ["brim_volt", "lobby"], "expiryTime": 1500000},
        "TrellVane": {"unlockLevel": 20, "applicableRooms": ["brim_volt"]}}})");
  }
  static void Hear(const std::string& command, const std::string& data, const std::string& type = "UPDATE") {
    static int id = 0;
    // The counter is shared by all calls, so no two messages carry the same request id.
    INetworkData message = FromJson(
        fmt::format(R"({{"command": "{}", "type": "{}", "requestId": "{}", "data": {}}})", command, type, ++id, data));
    // Sets the clock back to the fixture's time, so a moment that a test sets by itself lasts only
    // until the next call.
    ICasinoModel::Instance()->UpdateServerTime(time);
    ICasinoModel::Instance()->NetworkDataReceivedHandler(message);
  }
  // An active tournament with 300,000 left unless told otherwise. Only ranks 1 and 2 have a prize.
  static std::string Running(const std::string& nearby, std::int64_t end = now + 300'000) {
    return fmt::format(R"({{"id": "7", "type": "Default", "state": "Active", "endTime": {}, "numPlayers": 13,
                            "tournamentPanelAssetId": "casino_elements_2/Panel", "prizePool": 900, "topX": [],
                            "currentPrizePools": [{{"ranks": "1", "amount": 600}}, {{"ranks": "2", "amount": 300}}],
                            "nearby": [{}]}})",
                       end, nearby);
  }

  Ref<ITournamentModel> model;
  static inline std::int64_t time = now;
};

}  // namespace

TEST_F(TournamentModelTest, KnowsWhatCanBeEntered) {
  // The configuration sent as "Default" is found under BrimVolt.
  const TournamentConfiguration own = model->GetTournamentConfigurationByType(TournamentType::BrimVolt);
  // The message gives both 10 places and 25 percent; the percentage is what counts.
  EXPECT_EQ(own.PayoutPlacings, 25);
  EXPECT_EQ(own.WinnersText(), "25%");
  EXPECT_TRUE(own.Unlocked);
  EXPECT_TRUE(own.CurrentlyEntered);
  EXPECT_FALSE(model->GetTournamentConfigurationByType(TournamentType::TrellVane).Unlocked);
  // Both types are listed, though TrellVane is still locked: available does not mean unlocked.
  EXPECT_EQ(model->GetAvailableTournamentTypesForRoom(CarouselRoomType::Tournament).size(), 2u);
  EXPECT_EQ(model->GetAvailableTournamentTypesForRoom(CarouselRoomType::HighLimit).size(), 0u);
  // Exactly the expiry time of the configuration. The end itself is already too late, and the
  // expiry time then reads 0.
  ICasinoModel::Instance()->UpdateServerTime(1'500'000);
  EXPECT_FALSE(model->GetTournamentConfigurationByType(TournamentType::BrimVolt).CurrentlyEntered);
  EXPECT_EQ(model->GetTournamentConfigurationByType(TournamentType::BrimVolt).EntryExpirationTime, 0);

  TournamentType unlocked = TournamentType::None;
  model->TournamentUnlockedEvent.Add({&World::Instance().Root(), [&](TournamentType type) { unlocked = type; }});
  // A type that the configuration does not contain must not raise the event.
  Hear("TournamentUnlocked", R"({"tournament": "QuarroRace"})");
  EXPECT_EQ(unlocked, TournamentType::None) << "nobody has said what that is";
  Hear("TournamentUnlocked", R"({"tournament": "TrellVane"})");
  EXPECT_EQ(unlocked, TournamentType::TrellVane);
  EXPECT_TRUE(model->GetTournamentConfigurationByType(unlocked).Unlocked);
}

TEST_F(TournamentModelTest, SaysWhoIsPaid) {
  std::string events;
  SceneObject& root = World::Instance().Root();
  model->UserChangedTournamentEvent.Add({&root, [&] { events += "changed "; }});
  model->TournamentEnteredIntermissionEvent.Add({&root, [&] { events += "over "; }});
  // Bo has no rank in the message. That must not be taken for a place at the top, or he would
  // count as paid.
  Hear("TournamentUpdate", Running(R"({"name": "Ada", "score": 90, "type": "Bot", "rank": 1},
                                      {"name": "Me", "score": 50, "type": "Player", "rank": 2, "currentPlayer": true},
                                      {"name": "Bo", "score": 0, "type": "Bot"})"));
  EXPECT_EQ(model->TournamentPanelAssetData()->BundleId, "casino_tournaments");
  EXPECT_TRUE(model->UserInPayingPosition());
  EXPECT_FALSE(model->NearbyUsers()[2].InPayingPosition) << "who has no place is not paid";
  Hear("TournamentUpdate", Running(R"({"name": "Ada", "score": 90, "type": "Bot", "rank": 1})"));
  // The second row stays but is marked empty. The player's place must not be read from what stood
  // there before.
  EXPECT_EQ(model->NearbyUsers()[1].Type, TournamentLeaderboardEntry::Empty);
  EXPECT_FALSE(model->UserInPayingPosition()) << "nobody stands in that row any more";
  // Both updates are for tournament 7, so the change is told once.
  EXPECT_EQ(events, "changed ");

  // The end time equals the clock, which is enough to count as over although the state still says
  // Active.
  Hear("TournamentUpdate", Running("", now));
  EXPECT_EQ(model->CurrentState(), TournamentState::CalculatingResults) << "its time is up, whatever the server says";
  EXPECT_EQ(events, "changed over ");
  Hear("TournamentUpdate", R"({"id": "8", "state": "Intermission", "startTime": 1400000})");
  EXPECT_EQ(model->NextStartTime(), 1'400'000);
  EXPECT_TRUE(model->NearbyUsers().empty());

  // Leaving the game ends the tournament for the player, but its type is kept as the previous one.
  Integration::IGameLayer::Instance()->FinishedUnloading("TestGame");
  EXPECT_EQ(model->CurrentType(), std::nullopt);
  EXPECT_EQ(model->PreviousType(), TournamentType::BrimVolt);
  ICasinoModel::Instance()->ApplicationStateModel()->SetCurrentScene(ApplicationScene::Lobby);
  // This update still calls the tournament active. In the lobby it must not put the player back
  // into it.
  Hear("TournamentUpdate", Running(""));
  EXPECT_EQ(model->CurrentType(), std::nullopt) << "the player has left before the server said so";
}

TEST_F(TournamentModelTest, MayNotKnowYetWhenTheNextOneBegins) {
  Hear("TournamentUpdate", Running(""));
  // There is no start time here; it has to read as unknown and not as 0, which would be a moment
  // long past.
  Hear("TournamentUpdate", R"({"id": "7", "state": "Judging"})");
  EXPECT_EQ(model->CurrentState(), TournamentState::CalculatingResults);
  EXPECT_FALSE(model->NextStartTime());
  Hear("TournamentUpdate", R"({"id": "8", "state": "Intermission", "startTime": 2000000})");
  EXPECT_EQ(model->NextStartTime(), 2'000'000);
}

TEST_F(TournamentModelTest, StaysLeftWhateverWasSaidBefore) {
  const auto hearAt = [](const std::string& serverTime) {
    // Position 1 is just behind the opening brace, so the server time becomes the first key.
    Hear("TournamentUpdate", Running("").insert(1, "\"serverTime\": " + serverTime + ", "));
  };
  hearAt("1000000");
  Hear("account/exit/tournament", R"({"serverTime": 1002000})", "RESPONSE");
  // Said at 1,001,000, before the exit at 1,002,000, but heard after it, so it is out of date. The
  // one from 1,003,000 is newer than the exit and counts.
  hearAt("1001000");
  EXPECT_EQ(model->CurrentType(), std::nullopt);
  hearAt("1003000");
  EXPECT_EQ(model->CurrentType(), TournamentType::BrimVolt) << "he has come back";
}

// He is asked before he gives up a prize.
TEST_F(TournamentModelTest, APrizeMayBeForManyPlaces) {
  const auto isPaid = [&](int rank, const std::string& prizes) {
    Hear("TournamentUpdate",
         fmt::format(R"({{"id": "7", "type": "Default", "state": "Active", "endTime": {}, "topX": [],
                                              "numPlayers": 50, "prizePool": 900, "currentPrizePools": [{}], "nearby": [
                                              {{"score": 9, "type": "Player", "rank": {}, "currentPlayer": true}}]}})",
                     now + 300'000, prizes, rank));
    return model->UserInPayingPosition();
  };
  const std::string first = R"({"ranks": "1", "amount": 600})";
  // Ranges include both ends and may have spaces around the dash: "4 - 10" still pays rank 10, but
  // not 11.
  const std::string prizes = first + R"(, {"ranks": "2-3", "amount": 100}, {"ranks": "4 - 10", "amount": 10})";
  EXPECT_TRUE(isPaid(3, prizes));
  EXPECT_TRUE(isPaid(10, prizes));
  EXPECT_FALSE(isPaid(11, prizes));
  // Ranks that cannot be read pay nobody, and the rest of the message is still used.
  EXPECT_FALSE(isPaid(3, first + R"(, {"ranks": "second", "amount": 100})"));
}

// In its last minute, nothing comes between the player and the reels that does not bring him coins.
TEST_F(TournamentModelTest, LeavesThePlayerInPeaceAtTheEnd) {
  const auto queue = ICasinoModel::Instance()->EventQueueModel();
  const auto queued = [&] {
    std::string types;
    for (const auto& event : queue->EventQueue()) types += event->Type() + " ";
    return types;
  };
  ICasinoModel::Instance()->ApplicationStateModel()->SetCurrentScene(ApplicationScene::Game);
  const auto hearAll = [] {
    for (const char* type : {"TriggerRateUsPopup", "RoomUnlocked", "TestNews"}) Hear(type, "{}", "EVENT");
    // Its coins come when he collects them.
    Hear("CardCollectPendingSetReward", R"({"albumId": "Zoo", "setIndex": 0, "coinAward": 0})", "EVENT");
    // He has counted them in the bonus.
    Hear("BigWinEvent", R"({"type": "GreatWinEvent", "amountWon": 500, "isCounted": true})", "EVENT");
  };
  Hear("RoomUnlocked", "{}", "EVENT");
  // This event is already put off when the last minute begins; it must neither be lost nor slip
  // through.
  queue->PutOff(queue->GetQueuedEventsByType("RoomUnlocked", true)[0]);  // its pictures take long
  // 30,000 are left, less than the popupThreshold of 60,000 in the configuration.
  Hear("TournamentUpdate", Running("", now + 30'000));
  hearAll();
  // TestNews is dropped and RoomUnlocked held back. The two rewards stay, even with no coins to
  // add right now: what counts is the kind of event, not its amount.
  EXPECT_EQ(queued(), "CardCollectPendingSetReward BigWinEvent TriggerRateUsPopup ");
  queue->GetQueuedEventsByType("RoomUnlocked", true);  // an open popup looks for what it may show
  Hear("TournamentUpdate", R"({"id": "8", "state": "Intermission", "startTime": 1400000})");
  // RoomUnlocked is back, and only once although it was heard twice. TestNews from the last minute
  // does not return.
  EXPECT_EQ(queued(), "CardCollectPendingSetReward BigWinEvent RoomUnlocked TriggerRateUsPopup ")
      << "what opens is told afterwards";
  hearAll();
  // In the intermission nothing is held back, so the same news now gets into the queue.
  EXPECT_NE(queued().find("TestNews"), std::string::npos);
}

}  // namespace Vorq::Casino
