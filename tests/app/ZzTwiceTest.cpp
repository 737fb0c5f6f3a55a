#include <fmt/format.h>
#include "AppTest.h"
#include "PictureSheet.h"
#include "casino/lobby/ICarouselController.h"
#include "practice/server/Json.h"

#include "engine/ui/Image.h"
#include "games/core/reels/Reel.h"
#include "games/core/reels/SymbolPool.h"
class ZzTwiceTest : public AppTest, public testing::WithParamInterface<std::string> {
 protected:
  static void Dump(const SceneObject& o, const std::string& path, std::map<std::string, std::string>& out) {
    if (o.Get<Games::Shared::Reel>() || o.Get<Games::Shared::SymbolPool>() || o.Get<ParticleSystem>()) return;
    const std::string here = path + "/" + o.name;
    const auto hex = [](const auto& c) { return fmt::format("#{:02X}{:02X}{:02X}{:02X}", int(c.r * 255), int(c.g * 255), int(c.b * 255), int(c.a * 255)); };
    std::string state = o.Active() ? "on" : "OFF";
    if (o.Active()) {
      state += fmt::format(" s{:.2f} {:.0f},{:.0f}", o.localScale.x, o.localPosition.x, o.localPosition.y);
      if (const auto* l = o.Get<Label>()) state += " '" + l->text + "' " + hex(l->color);
      if (const auto* i = o.Get<Image>()) state += " " + hex(i->color) + (i->sprite ? i->sprite->name : "-");
      if (const auto* r = o.Get<SpriteRenderer>()) state += " " + hex(r->color) + (r->sprite ? r->sprite->name : "-");
      std::map<std::string, int> seen;
      for (const auto& child : o.Children()) {
        const int n = seen[child->name]++;
        Dump(*child, n ? here + "#" + std::to_string(n) : here, out);
      }
    }
    out[here] = state;
  }
};

TEST_P(ZzTwiceTest, Twice) {
  Screen::Set({640, 360});
  const std::string game = GetParam();
  Start();
  EnterTheLobby();
  Vorq::Casino::ICarouselController::Instance()->MoveTo(game, false);
  player->Watch(2);
  OpenTheGame(game);
  const auto table = Practice::Json::Read("practice/server/data/machines/" + game + ".json");
  std::set<std::string> features;
  PictureSheet sheet(6);
  for (const auto& outcome : table["outcomes"].Items()) {
    const std::string feature = outcome["feature"].Text(), name = outcome["name"].Text();
    if (feature.empty() || !features.insert(feature).second) continue;
    printf("%s: %s\n", feature.c_str(), name.c_str());
    std::map<std::string, std::string> first[3];
    const auto snap = [&](int when, int round) {
      std::map<std::string, std::string> now;
      for (const char* scene : {"BaseGame", "FreeGames", "PickBonus", "WheelBonus", "BonusChoice", "ScratchCard", "VSFeature", "GiftBoxBonus", "Transitions", "Bedroom"}) {
        if (const SceneObject* o = player->Find(scene)) Dump(*o, "", now);
      }
      if (round == 0) { first[when] = now; return; }
      for (const auto& [path, state] : now) {
        const auto before = first[when].find(path);
        if (before == first[when].end()) printf("DIFF %d + %s %s\n", when, path.c_str(), state.c_str());
        else if (before->second != state) printf("DIFF %d %s: %s => %s\n", when, path.c_str(), before->second.c_str(), state.c_str());
      }
      for (const auto& [path, state] : first[when]) if (!now.count(path)) printf("DIFF %d - %s %s\n", when, path.c_str(), state.c_str());
    };
    for (int round = 0; round < 2; ++round) {
      server.DealNext({name});
      ASSERT_TRUE(player->Tap("Spin"));
      player->WaitUntil([&] { return player->Find("Curtain"); }, 15);
      player->WaitUntil([&] { return !player->Find("Curtain"); }, 15);
      for (const float wait : {0.2f, 1.5f, 2.5f}) {
        player->Watch(wait);
        sheet.Add();
        if (wait == 0.2f) snap(0, round);
      }
      snap(1, round);
      ComeHome();
      player->Watch(4);
      snap(2, round);
    }
  }
  if (!features.empty()) sheet.Save("build/road/zz twice " + game + ".png");
}
INSTANTIATE_TEST_SUITE_P(All, ZzTwiceTest, testing::Values("CynDrsl_5R", "IvrKss_5R", "KlVnr_5R", "MrkTlss_5R", "NkrLuneMFG_5R", "NmbrFrGms", "PrlTde_5R", "SgrBx_15", "UmbrvXlo", "WynDrll_5R", "ZnKra_5R", "TrpOstrano7", "DOV_GiftBox"));
