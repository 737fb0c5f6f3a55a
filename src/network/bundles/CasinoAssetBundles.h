#pragma once

#include "base/INetworkData.h"
#include "engine/Engine.h"

// How the casino names its bundles and the templates in them.
namespace Vorq::Network {

class CasinoAssetBundles {
 public:
  static constexpr char Application[] = "application";  // part of the app
  static constexpr char SharedAnimation[] = "casino_shared_animation";
  static constexpr char SharedFonts[] = "casino_shared_fonts";
  static constexpr char SharedPrefabs[] = "casino_shared_prefabs";
  static constexpr char Bingo[] = "casino_bingo";
  static constexpr char Carousel[] = "casino_carousel";
  static constexpr char Dialogs[] = "casino_dialogs";
  static constexpr char GamesClassicRoom[] = "casino_games_classicroom";
  static constexpr char GamesComingSoon[] = "casino_games_comingsoon";
  static constexpr char Pet[] = "casino_pet";
  static constexpr char Toasts[] = "casino_toasts";
  static constexpr char TopHud[] = "casino_tophud";
  static constexpr char Tournaments[] = "casino_tournaments";
  static constexpr char Widgets[] = "casino_widgets";
  static constexpr char WinEvents[] = "casino_winevents";

  using Names = std::vector<std::string>;
  // What has to be there before the lobby opens, and what may come while the player is in it.
  static const Names CoreAssetBundleIds;
  static const Names BackgroundAssetBundleIds;

  static bool IsClassicRoomGame(const std::string& gameId);
  // The bundle with a game's tile in the lobby, and the one with what an unlocked game shows there.
  static std::string GetGameLobbyBundleId(const std::string& gameId);
  static std::string GetGameUnlockedBundleId(const std::string& gameId);
  static std::string GetPetBundleId(const std::string& petId, bool unlocked);
  static std::string GetStickerCardBundleId(const std::string& stickerCardId);
  static std::string GetCardCollectAlbumBundleId(const std::string& albumId);
  static std::string GetDealBundleId(const std::string& dealId);
  static std::string GetSaleBundleId(const std::string& saleId);
  static std::string GetGameSpecificPromoBundleId(const std::string& promoType, const std::string& gameId);

  // The bundles of the lobby's game tiles: those that the player sees first, and the others.
  struct GameBundles {
    Names initial = {GamesClassicRoom, GamesComingSoon};
    Names background;
  };
  static void AddGamesOf(const Integration::INetworkData& carouselData, GameBundles& bundles);
};

}  // namespace Vorq::Network
