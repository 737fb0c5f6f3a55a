#include "CasinoAssetBundles.h"

#include "base/ReadEach.h"
#include "engine/Contains.h"
#include "integration/AssetData.h"
#include "platform/LowerCase.h"

namespace Vorq::Network {

using namespace Integration;

const CasinoAssetBundles::Names CasinoAssetBundles::CoreAssetBundleIds = {
    "casino_shared_animation", "casino_shared_audio",   "casino_shared_fonts", "casino_shared_materials",
    "casino_shared_prefabs",   "casino_shared_sprites", "plugins_shared",      "casino_awardsequence",
    "casino_store_shared",     "casino_carousel",       "casino_dialogs",      "casino_toasts",
    "casino_tournaments",      "casino_widgets",        "casino_tophud",       "casino_store_bingo",
    "casino_store_coins",      "casino_store_diamonds", "casino_store_pet",    "casino_mobile"};

const CasinoAssetBundles::Names CasinoAssetBundles::BackgroundAssetBundleIds = {
    "casino_onboarding_privacypopup",
    "casino_dailybonus",
    "casino_periodicbonus",
    "casino_dailychallenges",
    "casino_dailymysteryprize",
    "casino_bingo",
    "casino_piggybank",
    "casino_store_coins",
    "casino_stickercard",
    "casino_gifting",
    "casino_vippopups",
    "casino_crashoutpopup",
    "casino_bingo_blackout",
    "casino_cardcollect",
    "casino_onboarding_doublexpzandor",
    "casino_onboarding_facebooklogin",
    "casino_onboarding_permissions",
    "casino_onboarding_facebooklikeus",
    "casino_onboarding_highlimitroom",
    "casino_onboarding_grommundjackpots",
    "casino_onboarding_casinohost",
    "casino_promo_welcomeoffer",
    "casino_winevents",
    "casino_progressivejackpots_shared",
    "casino_progressivejackpots_gmj",
    "casino_progressivejackpots_luxomirrespins",
    "casino_progressivejackpots_gvr",
    "casino_progressivejackpots_flambrel",
    "casino_progressivejackpots_highroller",
    "casino_onboarding_integratedrewardsads"};

// The games of the classic room share one bundle.
bool CasinoAssetBundles::IsClassicRoomGame(const std::string& gameId) {
  static const Names games = {"Zelloway_3R",
                              "Zelloway_DblGftBx_3R",
                              "MornavalChry_3R",
                              "MornavalElvamont_3R",
                              "2xVesk7_KldOra_3R",
                              "Paddrow_3R",
                              "Cascarel_3R",
                              "Cascarel_ReSpn_3R",
                              "Cascarel_KldOra_3R",
                              "Tollimere_3R",
                              "WrenfoldVIP_QVX_3R",
                              "Dunnistar_3R",
                              "BnsZB7_3R",
                              "DblOrvane_KldOra_3R",
                              "Elvamont_3x_3R",
                              "Elvamont_BnsWhl_3R",
                              "ZB7_3R",
                              "Banrith_3R",
                              "RollaVeen",
                              "TrpDbl_DblOrvane_PrtyMlt_3R",
                              "TrpMvrn_PrtyMlt_3R"};
  return Contains(games, gameId);
}

std::string CasinoAssetBundles::GetGameLobbyBundleId(const std::string& gameId) {
  return IsClassicRoomGame(gameId) ? GamesClassicRoom : "casino_games_" + Platform::LowerCase(gameId);
}

std::string CasinoAssetBundles::GetGameUnlockedBundleId(const std::string& gameId) {
  return IsClassicRoomGame(gameId) ? GamesClassicRoom : "casino_games_" + Platform::LowerCase(gameId) + "_unlocked";
}

std::string CasinoAssetBundles::GetPetBundleId(const std::string& petId, bool unlocked) {
  return "casino_pet_" + Platform::LowerCase(petId) + (unlocked ? "_unlocked" : "_locked");
}

std::string CasinoAssetBundles::GetStickerCardBundleId(const std::string& stickerCardId) {
  return "stickercard_theme_" + Platform::LowerCase(stickerCardId);
}

std::string CasinoAssetBundles::GetCardCollectAlbumBundleId(const std::string& albumId) {
  return "casino_cardcollect_album_" + Platform::LowerCase(albumId);
}

std::string CasinoAssetBundles::GetDealBundleId(const std::string& dealId) {
  return "casino_deal_" + Platform::LowerCase(dealId);
}

std::string CasinoAssetBundles::GetSaleBundleId(const std::string& saleId) {
  return "casino_sale_" + Platform::LowerCase(saleId);
}

std::string CasinoAssetBundles::GetGameSpecificPromoBundleId(const std::string& promoType, const std::string& gameId) {
  return promoType + "_" + Platform::LowerCase(gameId);
}

// The first four games of a room come first, with the collections that stand among them.
void CasinoAssetBundles::AddGamesOf(const INetworkData& carouselData, GameBundles& bundles) {
  static constexpr int seenFirst = 4;
  ReadEach(carouselData["rooms"], [&](const INetworkData& room) {
    const std::string roomType = TextOf(room["type"]);
    if (roomType == "classic" || roomType == "brim_volt") return;
    int games = 0;
    const auto add = [&](const INetworkData& tile) {
      const std::string bundle = AssetData::FromId(TextOf(tile["assetId"])).BundleId;
      if (bundle.empty() || Contains(bundles.initial, bundle)) return;
      if (games <= seenFirst) {
        bundles.initial.push_back(bundle);
      } else if (!Contains(bundles.background, bundle)) {
        bundles.background.push_back(bundle);
      }
    };
    const auto addCollection = [&](const INetworkData& tile) { ReadEach(tile["data"], add); };
    ReadEach(room["slots"], [&](const INetworkData& tile) {
      const std::string type = TextOf(tile["type"]);
      if (type == "Slot" || type == "ProgressiveSlot") {
        ++games;
        add(tile);
      } else if (type == "SlotCollection") {
        addCollection(tile);
      } else if (type == "ZeroHole") {
        ReadEach(tile["data"]["entries"], [&](const INetworkData& entry) {
          TextOf(entry["type"]) == "SlotCollection" ? addCollection(entry) : add(entry);
        });
      }
    });
  });
}

}  // namespace Vorq::Network
