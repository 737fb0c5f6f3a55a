/*
 * Tests the picking of buckets, first on components wired by hand and then in the running casino.
 * The rounds of a reply go to the holder, a pick is saved and requested, and the list of what
 * comes out reaches the listeners on the same object. Reveals move forward through that list, win
 * and multiplier follow them, and the state is sent to the server. To resume, the holder is reset,
 * hears the same reply and gets the saved state back.
 */
#include "games/bonuses/picks/TouchedButtons.h"
#include "games/bonuses/picks/buckets/BucketSteps.h"
#include "games/bonuses/picks/buckets/DelayedBucketBonusReveal.h"
#include "games/bonuses/picks/buckets/TulisseBucketController.h"
#include "games/titles/GimboRella/DelayedBucketBonusSummaryScreen.h"
#include "games/titles/GimboRella/SubBonuses.h"
#include "games/titles/TitleInCasino.h"

namespace Games::GimboRella {
namespace {

// Reads what comes out: "4:50/70" is the second thing in bucket 4, after which it has brought 70.
struct Reader : Component, PresentingPickListener, virtual IPowerHitPresentingPickIndexListener {
  // The index is that of the next thing to present: after reveals 0 to 3 it is 4. The flag is
  // false while something begun, such as a crab not yet grabbed, is still open.
  void UpdatePowerHitPresentationIndex(int index, bool completed, std::optional<BucketSubBonus>) override {
    resumed = std::to_string(index) + (completed ? "" : ", not to its end");
  }
  std::string Order() const {
    std::string text;
    for (const PresentingPick& pick : presentingPicks) {
      text += fmt::format("{}:{}/{} ", pick.holder, pick.amount, pick.total);
    }
    return text;
  }
  std::string resumed;
};

// Six buckets, of which the player picks three in the first round.
class GimboRellaBucketsTest : public TouchedButtons {
 protected:
  GimboRellaBucketsTest() {
    Open();
    SceneObject& object = stage.AddChild("Picks", false);
    holder = &object.Add<BucketBonusPickDataHolder>();
    holder->pickValueDataHolder = holder.As<IPickValueDataHolder>();
    holder->dataSender = &object.Add<BucketBonusDataSender>();
    holder->dataSender->pickValueDataHolder = holder.As<IPickValueDataHolder>();
    holder->dataSender->allListeners = {&object};
    reader = &object.Add<Reader>();
    object.SetActive(true);
    holder->SetAvailablePickIndices({0, 1, 2, 3, 4, 5}, -1);
  }
  void Hear(const std::string& rounds) {
    holder->ForwardData(FromJson(R"({"Rounds":)" + rounds + "}"));
    holder->AllDataForwarded("machine/spin");
  }
  void Pick(std::initializer_list<int> buckets) {
    for (const int bucket : buckets) {
      holder->SavePickedIndex(bucket);
      holder->RequestPickData();
    }
  }
  // What the server has been asked to keep.
  INetworkData Saved() { return Server().requests.back()["params"]["PowerHitData"]; }

  Ref<BucketBonusPickDataHolder> holder;
  Ref<Reader> reader;
};

// The lists of AvailablePicks go out in the order of the picks, not by bucket: whoever picks 4, 0,
// 2 gets 50, 20, 5 from bucket 4, the -3 from 0 and the -1 from 2. The values of the crab are
// dealt in the same way, so the first grab brings 3 wherever it lands.
const std::string twoRounds =
    R"({"0":{"PicksPerCycle":3,"AvailablePicks":[[50,20,5],[-3],[-1],[7],[-4],[9]],"GrabACrab":{"PicksPerCycle":1,"AvailablePicks":[3,2,5]}},)"
    R"("1":{"PicksPerCycle":1,"AvailablePicks":[[100]]}})";

}  // namespace

// Coins first, in any order, then what is to be played, and another round last. Crabs multiply what both rounds bring.
TEST_F(GimboRellaBucketsTest, HoldMoreThanCoins) {
  Hear(R"({"0":{"PicksPerCycle":3}})");
  Pick({4, 0});
  EXPECT_EQ(Server().requests.size(), 1) << "the first pick asks for all, and the second can wait for it";
  Hear(twoRounds);
  Pick({2});
  // Each bucket has its own running total: 50, 70, 75 in bucket 4, and bucket 0 begins anew. Its 3
  // is no coins, so the win below is 75 and not 78.
  EXPECT_EQ(reader->Order(), "4:50/50 4:20/70 4:5/75 0:3/3 2:0/0 ");

  for (int i = 0; i < 5; ++i) holder->StartPickReveal(i);
  EXPECT_EQ(holder->CalculateTotalWin(), 75);
  EXPECT_EQ(holder->CalculateTotalMultiplier(), 1) << "he has not grabbed one yet";
  holder->SaveSubBonusPickedIndices(BucketSubBonus::GrabCrab, 2);
  EXPECT_EQ(holder->CalculateTotalMultiplier(), 3);
  EXPECT_TRUE(holder->StartNextCycle());
  Pick({5});
  // The index starts from 0 again in the second round, while the win goes on: (75 + 100) * 3 =
  // 525.
  holder->StartPickReveal(0);
  EXPECT_EQ(holder->CalculateTotalWin() * holder->CalculateTotalMultiplier(), 525);
}

TEST_F(GimboRellaBucketsTest, PayWhatTheirServerTells) {
  auto& bill = stage.Add<DelayedBucketBonusSummaryScreen>();
  bill.totalBonusWinPath = "BucketBonusParameters\\TotalBonusWin";
  bill.defaultTotalText = &stage.Add<Label>();
  // The map sorts by reply, so the one with 950 comes first. The next has no TotalBonusWin and has
  // to show its Winnings, 900, and not the 950 still on the label.
  for (const auto& [reply, paid] : std::map<std::string, std::string>{
           {R"({"Winnings":{"Total":900},"BucketBonusParameters":{"Mult":1}})", "900"},
           {R"({"Winnings":{"Total":200},"BucketBonusParameters":{"Mult":1,"TotalBonusWin":950}})", "950"}}) {
    bill.ForwardData(FromJson(reply));
    bill.PerformDelayAction({});
    EXPECT_EQ(bill.defaultTotalText->text, paid);
  }
}

TEST_F(GimboRellaBucketsTest, BringTheSameAfterABreak) {
  const std::string coins =
      R"({"0":{"PicksPerCycle":3,"AvailablePicks":[[1,2,3],[10,20,30],[100,200,300],[5],[5],[5]]}})";
  Hear(coins);
  Pick({1, 3, 5});
  for (int i = 0; i < 4; ++i) holder->StartPickReveal(i);
  const std::string order = reader->Order();
  const std::int64_t won = holder->CalculateTotalWin();
  const INetworkData saved = Saved();

  holder->ResetData();
  Hear(coins);
  holder->RequestPowerhitData(saved);
  EXPECT_EQ(reader->Order(), order);
  EXPECT_EQ(reader->resumed, "4");
  EXPECT_EQ(holder->CalculateTotalWin(), won);
}

// A crab had been promised, but not grabbed. What the first round has brought still counts in the second.
TEST_F(GimboRellaBucketsTest, KeepWhatIsPlayedInThem) {
  Hear(twoRounds);
  Pick({4, 0, 2});
  for (int i = 0; i < 4; ++i) holder->StartPickReveal(i);
  const INetworkData open = Saved();
  holder->SaveSubBonusPickedIndices(BucketSubBonus::GrabCrab, 1);
  holder->StartPickReveal(4);
  holder->StartNextCycle();
  // By now the second round has begun, so the index is 0 again, but the 75 and the 3 of the first
  // have to come back with it.
  const INetworkData later = Saved();

  for (const auto& [saved, resumed, multiplier] :
       {std::tuple(open, "4, not to its end", 1), std::tuple(later, "0", 3)}) {
    holder->ResetData();
    Hear(twoRounds);
    holder->RequestPowerhitData(saved);
    EXPECT_EQ(reader->resumed, resumed);
    EXPECT_EQ(holder->CalculateTotalWin(), 75);
    EXPECT_EQ(holder->CalculateTotalMultiplier(), multiplier);
  }
}

TEST_F(GimboRellaBucketsTest, CanBeTouchedAgainWhenCutShort) {
  Clip hop;
  hop.name = "Hop";
  hop.length = 1;
  SceneObject& object = stage.AddChild("Bucket", false);
  object.Add<ClipPlayer>();
  auto& bucket = object.Add<Bucket>();
  bucket.selectedClip = &hop;
  auto& step = object.Add<DelayedBucketPick>();
  step.bucket = &bucket;
  object.SetActive(true);
  int picked = 0;
  const DelayCallback done{&writer, [&](IDelayElement&) { ++picked; }};
  step.PerformDelayAction(done);
  EXPECT_FALSE(bucket.CanInteract());
  // Cutting the step short frees the bucket but does not report a pick, so the count at the end is
  // 1 and not 2.
  step.InterruptReset(false);
  EXPECT_TRUE(bucket.CanInteract());
  step.PerformDelayAction(done);
  Frames(4, 0.4f);
  EXPECT_EQ(picked, 1);
  EXPECT_TRUE(bucket.CanInteract());
}

// She dances first, and the player is in a hurry. Nobody waits for a toss that never comes.
TEST_F(GimboRellaBucketsTest, AreTossedAtOnceByWhoeverIsInAHurry) {
  auto& tulisse = stage.Add<TulisseBucketController>();
  auto& dance = stage.AddChild("Dance").Add<TestStep>();
  auto& swap = stage.AddChild("Swap").Add<TestStep>();
  tulisse.danceBucketDelay = &dance;
  tulisse.tossSwitchBucketDelay = &swap;
  // The buckets are 1, 2 and 1 again, so the bucket changes before the second and the third thing.
  tulisse.UpdatePickPresentationOrder({{{1, 10, 10, 1}}, {{2, 10, 10, 1}}, {{1, 10, 20, 2}}});
  auto& toss = stage.Add<DelayedTossBucketContents>();
  toss.tulisseBucketController = &tulisse;
  int tossed = 0;
  const DelayCallback done{&writer, [&](IDelayElement&) { ++tossed; }};
  tulisse.UpdatePresentingPick(0);
  toss.PerformDelayAction(done);
  EXPECT_EQ(tossed, 1) << "she has bent down and taken it in no time";
  swap.Finish();
  tulisse.UpdatePresentingPick(1);
  toss.PerformDelayAction(done);
  EXPECT_EQ(tossed, 1) << "she dances on";
  // Slam ends the dance that the second toss is waiting for, and its callback runs within this
  // call.
  tulisse.Slam();
  EXPECT_EQ(tossed, 2);
  tulisse.UpdatePresentingPick(2);
  toss.PerformDelayAction(done);
  // After the slam the steps work as before: the third toss waits for the dance once more and
  // comes when it ends.
  dance.Finish();
  EXPECT_EQ(tossed, 3);
}

// Nothing lies on the table between them, and so the next thing is due while she still tosses.
TEST_F(GimboRellaBucketsTest, AreTossedOneAfterAnother) {
  auto& tulisse = stage.Add<TulisseBucketController>();
  auto& swap = stage.AddChild("Swap").Add<TestStep>();
  auto& down = stage.AddChild("Down").Add<TestStep>();
  tulisse.tossSwitchBucketDelay = &swap;
  tulisse.tossPutBucketDownDelay = &down;
  tulisse.UpdatePickPresentationOrder({{{1, 10, 10, 1}}, {{2, 10, 10, 1}}, {{1, 10, 20, 2}}});
  int tossed = 0, put = 0;
  tulisse.TossAnimationStart.Add({&writer, [&] { ++tossed; }});
  tulisse.BucketDownLastToss.Add({&writer, [&] { ++put; }});
  for (int pick = 0; pick < 3; ++pick) {
    tulisse.UpdatePresentingPick(pick);
    tulisse.TossContents();
    // The first toss needs no change of bucket and comes at once, so 1 is right for picks 0 and 1.
    // Pick 1 then waits for swap and makes it 2; pick 2 finds 2 and makes it 3.
    EXPECT_EQ(tossed, std::max(1, pick));
    if (pick > 0) swap.Finish();
    EXPECT_EQ(tossed, pick + 1);
  }
  // Putting the bucket down follows the last toss, and it is reported once for all three.
  down.Finish();
  EXPECT_EQ(put, 1);
}

}  // namespace Games::GimboRella

class GimboRellaInCasinoTest : public TitleInCasino {
 protected:
  template <class T>
  Ref<T> The() {
    const auto found = player->FindAll<T>();
    return found.empty() ? Ref<T>() : Ref<T>(found[0]);
  }
  int Seen() {
    const auto reveal = The<Games::Shared::DelayedBucketBonusReveal>();
    return reveal ? reveal->Seen() : 0;
  }
  // Plays on for at most 600 steps. isSo is asked once more after the loop, so a condition that
  // counts or takes pictures has to bear that extra question.
  void PlayUntil(const std::function<bool()>& isSo) {
    for (int look = 0; look < 600 && !isSo(); ++look) Practice::ComeHome(*player, 0.2f);
    ASSERT_TRUE(isSo());
  }
};

// The app is closed while the buckets are tossed out. Then the player is in a hurry, but he still orders his dish.
TEST_F(GimboRellaInCasinoTest, LetsNobodyMissTheMenu) {
  Deal("GimboRella", "the menu");
  PlayUntil([&] { return bool(The<Games::Shared::BucketBonusPickDataHolder>()); });
  ASSERT_TRUE(player->WaitUntil([&] { return !OpenPicks().empty(); }));
  player->Watch(1.2f);
  Look("gimbo choosing");
  PlayUntil([&] { return Seen() >= 1; });
  Look("gimbo tossing");
  const int before = Seen();
  Kill();
  Open("GimboRella");
  ASSERT_TRUE(player->WaitFor("Buckets"));
  EXPECT_GE(Seen(), before);
  player->Watch(1);
  // These taps are the hurry. Whether they hit something is not asserted, but the menu has to
  // follow.
  player->Tap("Title");
  player->Watch(1);
  player->Tap("Title");
  ASSERT_TRUE(player->WaitFor("Shack/Things"));
  player->Watch(1.5f);
  Look("gimbo menu");
  EXPECT_FALSE(OpenPicks().empty());
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// What the buckets have shown is what the server pays.
TEST_F(GimboRellaInCasinoTest, CountsAllThatComesOut) {
  using namespace Games::GimboRella;
  Open("GimboRella");
  for (const char* outcome : {"gone fishing", "the menu", "a crab and once more"}) {
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
    // Both keep their highest value, because the holder has left the scene by the time the numbers
    // are compared.
    std::int64_t shown = 0, won = 0;
    int looks = 0;
    PlayUntil([&] {
      const auto picks = The<BucketBonusPickDataHolder>();
      const auto bill = The<DelayedBucketBonusSummaryScreen>();
      if (picks) shown = std::max(shown, picks->CalculateTotalWin() * picks->CalculateTotalMultiplier());
      if (bill) won = std::max(won, bill->LastData().FetchData<std::int64_t>("TotalBonusWin").value_or(0));
      if (picks && ++looks % 10 == 0) Look(fmt::format("gimbo {} {}", outcome, looks / 10));
      // shown > 0 keeps this from being true before the buckets appear; after that, the holder's
      // going marks the end.
      return shown > 0 && !picks;
    });
    EXPECT_GT(won, 0);
    EXPECT_EQ(shown, won) << outcome;
    ComeHome();
  }
}

TEST_F(GimboRellaInCasinoTest, CallsTheGuestsWhenThePotsBoilOver) {
  Open("GimboRella");
  // One outcome for each spin: the plain win has to pass without a bubble, so the one after the
  // second spin belongs to the pots.
  server.DealNext({"win", "three pots"});
  ASSERT_TRUE(player->Tap("Spin"));
  AwaitTheEndOfTheSpin();
  EXPECT_FALSE(player->Find("Ferrick/Bubble"));
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitFor("Ferrick/Bubble", 15));
  player->Watch(0.4f);
  Look("gimbo pots");
}
