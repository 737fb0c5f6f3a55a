#include "TestClips.h"
#include "WorldTest.h"
#include "base/AppSettings.h"
#include "casino/icons/LockIcon.h"
#include "casino/icons/NotificationCount.h"
#include "casino/icons/ProfileImage.h"
#include "casino/icons/ProfileImageManager.h"
#include "casino/icons/TrophyIcon.h"
#include "network/TestHttp.h"

namespace Vorq::Casino {
namespace {

class TestPictures : public Object, public virtual IProfileImageManager {
 public:
  Ref<Sprite> LoadProfileImage(const std::string& url) override {
    asked += url + " ";
    return {};
  }
  static inline std::string asked;
};

class IconsTest : public WorldTest {
 protected:
  SceneObject& Add(const char* json) {
    SceneObject& object = stage.AddChild("Icon");
    object.Load(json);
    Frames(1);
    return object;
  }

  Sprite gold, silver, bronze;
  const Bundle& clips = TestClips();
};

}  // namespace

TEST_F(IconsTest, ANumberIsSeenWhenThereIsSomethingToTell) {
  SceneObject& object = Add(R"({ "components": [ { "Engine.Label": {} }, { "Vorq.Casino.CasinoTextFieldTMP": {} },
                                                 { "Vorq.Casino.NotificationCount": { "countText": "." } } ] })");
  const struct {
    int count, threshold;
    bool isSeen;
  } cases[] = {{1, 1, false}, {2, 1, true}, {0, 0, false}, {12, 0, true}};
  for (const auto& each : cases) {
    object.Get<NotificationCount>()->SetCount(each.count, each.threshold);
    EXPECT_EQ(object.Active(), each.isSeen) << each.count;
    EXPECT_EQ(object.Get<Label>()->text, std::to_string(each.count));
  }
}

TEST_F(IconsTest, ALockShowsWhatOpensIt) {
  SceneObject& object = Add(R"({
    "components": [ { "Vorq.Casino.LockIcon": {
        "Tooltip": "Tooltip", "TooltipField": "Text", "LevelField": "Level", "LevelLock": "Level", "VipLevelLock": "Vip", "VipIcon": "Vip",
        "ShowLevelTooltip": true, "LevelTooltipText": "Opens at level %DT%", "VipLevelTooltipText": "For %DT% players" } } ],
    "children": [ { "name": "Text", "components": [ { "Engine.Label": {} } ] }, { "name": "Level", "components": [ { "Engine.Label": {} } ] },
                  { "name": "Vip", "components": [ { "Vorq.Casino.VipIconGameObject": { "Bronze": "Bronze", "Gold": "Gold" } } ],
                    "children": [ { "name": "Bronze" }, { "name": "Gold" } ] },
                  { "name": "Tooltip", "components": [ { "Engine.Animator": { "controller": "test_clips/View" } },
                                                       { "Foundation.ReversableAnimatedComponent": { "ComponentAnimator": "." } } ] } ] })");
  auto& lock = *object.Get<LockIcon>();
  const SceneObject& vip = *object.Child("Vip");
  lock.SetLockType(LockIcon::LockType::VipLevel);
  lock.SetLevel("Gold");
  lock.PlayLockedAnimation();
  EXPECT_EQ(object.Child("Text")->Get<Label>()->text, "For Gold players");
  EXPECT_TRUE(vip.Child("Gold")->ActiveInScene());
  EXPECT_FALSE(vip.Child("Bronze")->Active());
  EXPECT_FALSE(object.Child("Tooltip")->Active());
  lock.SetLevel("BlackDiamond");
  EXPECT_EQ(object.Child("Text")->Get<Label>()->text, "For Black Diamond players");

  lock.SetLockType(LockIcon::LockType::Level);
  lock.SetLevel("7");
  lock.PlayLockedAnimation();
  EXPECT_EQ(object.Child("Text")->Get<Label>()->text, "Opens at level 7");
  EXPECT_EQ(object.Child("Level")->Get<Label>()->text, "7");
  EXPECT_FALSE(vip.Active());
  EXPECT_TRUE(object.Child("Tooltip")->Active());
}

TEST_F(IconsTest, APictureArrivesLaterOrNever) {
  IProfileImageManager::Use<TestPictures>();
  SceneObject& object =
      Add(R"({ "components": [ { "Engine.Image": {} }, { "Vorq.Casino.ProfileImage": { "profileImage": "." } } ] })");
  auto& profile = *object.Get<ProfileImage>();
  int loaded = 0;
  profile.ImageLoadedEvent.Add({&profile, [&] { ++loaded; }});
  const auto manager = IProfileImageManager::Instance();
  profile.LoadProfileImage("ann.gif");
  profile.LoadProfileImage("ann.png");
  profile.LoadProfileImage("bob.png");
  EXPECT_EQ(TestPictures::asked, "ann.png bob.png ");
  manager->ImageLoadedEvent("ann.png", &gold);
  EXPECT_FALSE(object.Get<Image>()->sprite) << "that is somebody else";
  manager->ImageLoadedEvent("bob.png", &silver);
  EXPECT_EQ(object.Get<Image>()->sprite, Ref<Sprite>(&silver));
  EXPECT_EQ(loaded, 1);
}

// Whoever plays brings his own, and may name any address.
TEST_F(IconsTest, PicturesOfOthersReachNothingElseOnThisMachine) {
  const TestHttp web;
  auto& pictures = stage.Add<ProfileImageManager>();
  const auto askFor = [&](const char* url) {
    pictures.LoadProfileImage(url);
    return std::ranges::count(TestHttp::sent, url, &TestHttp::Request::url);
  };
  Integration::AppSettings::deployment.GameServer = "wss://casino.example";
  EXPECT_EQ(askFor("https://people.example/ann.png"), 1);
  EXPECT_EQ(askFor("HTTP://127.0.0.1:80/off"), 0);
  EXPECT_EQ(askFor("https://localhost/off"), 0);
  Integration::AppSettings::deployment.GameServer = "ws://127.0.0.1:9000";
  EXPECT_EQ(askFor("http://127.0.0.1:9000/people/ann.png"), 1);
}

TEST_F(IconsTest, TheFirstThreeHaveATrophy) {
  SceneObject& object = Add(R"({ "components": [ { "Engine.Image": {} }, { "Vorq.Casino.TrophyIcon": {
      "iconSprites": { "First": null, "Second": null, "Third": null } } } ] })");
  for (int rank = 0; rank < 5; ++rank) {
    object.Get<TrophyIcon>()->SetRank(rank);
    EXPECT_EQ(object.Get<Image>()->SwitchedOn(), rank >= 1 && rank <= 3) << rank;
  }
}

}  // namespace Vorq::Casino
