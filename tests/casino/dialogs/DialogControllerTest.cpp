#include "FromJson.h"
#include "PictureSheet.h"
#include "TestContent.h"
#include "TestGameServer.h"
#include "WorldTest.h"
#include "casino/TestFit.h"
#include "casino/TestScreen.h"
#include "casino/dialogs/DialogController.h"
#include "casino/dialogs/SelfExclusionDialog.h"
#include "casino/lobby/ContentBundles.h"
#include "casino/model/ICasinoModel.h"
#include "engine/input/Input.h"

using namespace Integration;

namespace Vorq::Casino {
namespace {

// A player who may have shut himself out.
class TestPlayer : public Object, public virtual ICasinoModel, public virtual IPlayerModel {
 public:
  Ref<IPlayerModel> PlayerModel() const override { return const_cast<TestPlayer*>(this); }
  std::int64_t ServerTime() const override { return 1'000'000; }
  bool DeleteAccountEnabled() const override { return true; }
  std::optional<std::int64_t> SelfExclusionExpirationTime() const override { return excludedUntil; }
  static inline std::optional<std::int64_t> excludedUntil;
};

class DialogControllerTest : public WorldTest {
 protected:
  DialogControllerTest() {
    Screen::Set({1334, 750});
    TestPlayer::excludedUntil.reset();
    ICasinoAssetBundleManager::Use<ContentBundles>();
    ICasinoModel::Use<TestPlayer>();
    INetworkManager::Use<TestNetwork>();
    CabinetInterface::ICabinetManager::Use<TestScreen>();
    World::Instance().Root().AddChild("Camera").Add<Camera>();
    dialogs = Make<DialogController>();
    dialogs->DialogHidingEvent.Add({dialogs.get(), [this](auto type, auto answer) { Note("hiding", type, answer); }});
    dialogs->DialogHiddenEvent.Add({dialogs.get(), [this](auto type, auto answer) { Note("hidden", type, answer); }});
  }

  void Note(const char* what, DialogType type, IDialogController::Answer answer) {
    diary += std::string(what) + " " + std::string(NameOf(type)) + (!answer ? "" : *answer ? " yes" : " no") + "\n";
  }
  std::string TakeDiary() { return std::exchange(diary, ""); }
  void Show(DialogType type) {
    dialogs->ShowDialog(type, false, "");
    Frames(40);
  }
  // The dialog that is seen.
  static GenericDialog& Dialog() { return *World::Instance().Root().GetBelow<GenericDialog>(); }
  static bool IsDimmed() {
    const auto* dim = World::Instance().Root().GetBelow<ScreenDim>();
    return dim && dim->ShownOrShowing();
  }
  void Tap(const char* button, int framesAfter = 40) {
    const glm::vec2 place(
        Camera::Main()->WorldToScreen({Dialog().Owner().Child(button)->Rect()->WorldRect().Center(), 0}));
    Input::Press(0, place);
    Frames(2);
    Input::Release(0, place);
    Frames(framesAfter);
  }

  const Bundle settings = LoadContent("settings"), application = LoadContent("application"),
               sprites = LoadContent("casino_shared_sprites"), audio = LoadContent("casino_shared_audio"),
               prefabs = LoadContent("casino_shared_prefabs"), content = LoadContent("casino_dialogs");
  Owned<DialogController> dialogs;
  std::string diary;
};

}  // namespace

TEST_F(DialogControllerTest, TellsWhatThePlayerAnswers) {
  Show(DialogType::ReturnToLobbyPrompt);
  EXPECT_TRUE(dialogs->IsDialogOfTypeShown(DialogType::ReturnToLobbyPrompt));
  EXPECT_TRUE(IsDimmed());
  Tap("Accept", 2);
  Tap("Cancel");
  EXPECT_EQ(TakeDiary(), "hiding ReturnToLobbyPrompt yes\nhidden ReturnToLobbyPrompt yes\n") << "the first one counts";
  EXPECT_FALSE(dialogs->DialogShown());
  EXPECT_FALSE(IsDimmed());
  Show(DialogType::ReturnToLobbyPrompt);
  Tap("Cancel");
  EXPECT_EQ(TakeDiary(), "hiding ReturnToLobbyPrompt no\nhidden ReturnToLobbyPrompt no\n");
  Show(DialogType::Reconnecting);
  dialogs->HideDialog(DialogType::Reconnecting);
  Frames(40);
  EXPECT_EQ(TakeDiary(), "hiding Reconnecting\nhidden Reconnecting\n");
}

TEST_F(DialogControllerTest, TheNewestTakesThePlaceOfAllThatWait) {
  Show(DialogType::LoggingIn);
  dialogs->ShowDialog(DialogType::GameLoadFailed);
  EXPECT_EQ(dialogs->CurrentDialog(), DialogType::GameLoadFailed) << "the other one is going";
  dialogs->ShowDialog(DialogType::PurchaseSuccess);
  Frames(40);
  EXPECT_EQ(TakeDiary(), "hiding LoggingIn\nhidden LoggingIn\n") << "nobody has seen the second one";
  EXPECT_TRUE(dialogs->IsDialogOfTypeShown(DialogType::PurchaseSuccess));
}

// An answer given before does not count for the dialog when it is asked for again.
TEST_F(DialogControllerTest, CanBeCalledBackWhileItGoes) {
  Show(DialogType::CloseApplicationPrompt);
  const glm::vec2 place(
      Camera::Main()->WorldToScreen({Dialog().Owner().Child("Accept")->Rect()->WorldRect().Center(), 0}));
  Input::Press(0, place);
  Frames(2);
  Input::Release(0, place);
  Frames(2);
  Show(DialogType::CloseApplicationPrompt);
  EXPECT_TRUE(dialogs->IsDialogOfTypeShown(DialogType::CloseApplicationPrompt));
  TakeDiary();
  dialogs->HideDialog(DialogType::CloseApplicationPrompt);
  Frames(40);
  EXPECT_EQ(TakeDiary(), "hiding CloseApplicationPrompt\nhidden CloseApplicationPrompt\n");
}

TEST_F(DialogControllerTest, LetsThePlayerSeeTheDiamondsFly) {
  Show(DialogType::PurchaseProcessingDiamonds);
  EXPECT_FALSE(IsDimmed());
  Show(DialogType::PurchaseFailure);
  EXPECT_TRUE(IsDimmed());
}

TEST_F(DialogControllerTest, SaysWhatIsMissing) {
  Show(DialogType::RateApplication);
  EXPECT_FALSE(dialogs->DialogShown());
  EXPECT_EQ(TakeLog(), "No asset found for dialog of type: RateApplication\n");
}

TEST_F(DialogControllerTest, PlayersWhoAreShutOutMayDeleteTheirAccount) {
  auto& server = *INetworkManager::Instance()->SelectProxy(ServerProxy::RGS).As<TestGameServer>();
  TestPlayer::excludedUntil = -1;
  Show(DialogType::SelfExclusionActive);
  Tap("Delete");
  EXPECT_TRUE(dialogs->IsDialogOfTypeShown(DialogType::ConfirmAccountDelete));
  Tap("Cancel");
  EXPECT_TRUE(dialogs->IsDialogOfTypeShown(DialogType::SelfExclusionActive)) << "they are still shut out";
  EXPECT_EQ(server.TakeRequests(), "");
  const auto casino = ICasinoModel::Instance();
  for (const bool isRefused : {true, false}) {
    Tap("Delete");
    Tap("Accept");
    EXPECT_EQ(server.TakeRequests(), "account/delete");
    EXPECT_TRUE(dialogs->IsDialogOfTypeShown(DialogType::Reconnecting)) << "the server has yet to answer";
    (isRefused ? casino->NetworkDataErrorEvent
               : casino->NetworkDataReceivedEvent)(FromJson(R"({"command": "account/delete"})"));
    Frames(80);
    EXPECT_TRUE(dialogs->IsDialogOfTypeShown(isRefused ? DialogType::SelfExclusionActive : DialogType::AccountDeleted));
  }
}

TEST_F(DialogControllerTest, GoesWhenTheTimeThatThePlayerChoseIsOver) {
  TestPlayer::excludedUntil = 1'000'000 + 3'600'000;
  Show(DialogType::SelfExclusionActive);
  EXPECT_TRUE(Dialog().Owner().Child("Countdown")->Active());
  EXPECT_FALSE(Dialog().Owner().Child("Forever")->Active());
  dynamic_cast<SelfExclusionDialog&>(Dialog()).SetExclusionExpiration(1'000'000);
  Frames(40);
  EXPECT_FALSE(dialogs->DialogShown());
}

// All dialogs side by side, to be looked at: build/dialogs-1334x750.png and its sisters.
TEST_F(DialogControllerTest, FitOnEveryScreen) {
  for (const glm::ivec2 size : {glm::ivec2(1334, 750), {2048, 1536}, {2960, 1440}}) {
    Screen::Set(size / 2);
    PictureSheet sheet(4);
    for (int i = 1; i <= static_cast<int>(DialogType::LoginFailure); ++i) {
      const auto type = static_cast<DialogType>(i);
      if (type == DialogType::SelfExclusionActive) TestPlayer::excludedUntil = 1'000'000 + 86'400'000;
      Show(type);
      if (!dialogs->DialogShown()) continue;
      ExpectToFit(Dialog().Owner());
      sheet.Add();
      dialogs->HideDialog(type);
      Frames(40);
    }
    TestPlayer::excludedUntil.reset();
    sheet.Save("build/dialogs-" + std::to_string(size.x) + "x" + std::to_string(size.y) + ".png");
  }
  TakeLog();  // not all have a view
}

}  // namespace Vorq::Casino
