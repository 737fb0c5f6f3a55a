/*
 * Builds the requests with which the player collects, trades and opens cards. They name their
 * target from the outside in: an album by its id, a set by its index in the album, a card by its
 * index in the set. The objects only carry these values to the base class and keep no state of
 * their own.
 */
#pragma once

#include "base/ServerRequest.h"
#include "base/commands/play/Cards.h"
#include "integration/casino/ProductTypes.h"

namespace Integration {

// The card collection: an album holds sets, and a set holds cards.

struct CardCollectAlbumCollectRequest : ServerRequest {
  explicit CardCollectAlbumCollectRequest(std::string albumId)
      : ServerRequest(ServerCommands::CardCollectAlbumCollect, {StringData("albumId", std::move(albumId))}) {}
};
// For the album of a season that is over.
struct CardCollectExpiredAlbumCollectRequest : ServerRequest {
  // Takes no album id, so the command alone has to say what is meant.
  CardCollectExpiredAlbumCollectRequest()
      : ServerRequest(ServerCommands::CardCollectExpiredAlbumCollect, std::vector<INetworkData>()) {}
};
// Collects for one set, where CardCollectAlbumCollectRequest does so for the whole album.
struct CardCollectSetCollectRequest : ServerRequest {
  CardCollectSetCollectRequest(std::string albumId, int setIndex)
      : ServerRequest(ServerCommands::CardCollectSetCollect,
                      {StringData("albumId", std::move(albumId)), IntData("setIndex", setIndex)}) {}
};
// The player has seen the new cards of a set.
struct CardCollectClearNewCardsRequest : ServerRequest {
  CardCollectClearNewCardsRequest(std::string albumId, int setIndex)
      : ServerRequest(ServerCommands::CardCollectClearNewCards,
                      {StringData("albumId", std::move(albumId)), IntData("setIndex", setIndex)}) {}
};
struct CardCollectUseWildcardRequest : ServerRequest {
  // Both indexes are ints and easily swapped: 2, 5 means card 5 of set 2.
  CardCollectUseWildcardRequest(std::string albumId, int setIndex, int cardIndex)
      : ServerRequest(ServerCommands::CardCollectUseWildcard,
                      {StringData("albumId", std::move(albumId)), IntData("setIndex", setIndex),
                       IntData("cardIndex", cardIndex)}) {}
};
// Names only the album, not the cards to be traded.
struct CardCollectTradeDuplicatesRequest : ServerRequest {
  explicit CardCollectTradeDuplicatesRequest(std::string albumId)
      : ServerRequest(ServerCommands::CardCollectTradeDuplicates, {StringData("albumId", std::move(albumId))}) {}
};
struct CardCollectOpenBoosterPackRequest : ServerRequest {
  // The size of the pack serves as its id: the enum value is turned into text and sent as
  // inventoryId.
  explicit CardCollectOpenBoosterPackRequest(Vorq::Casino::ProductDeliverableType packSize)
      : ServerRequest(
            ServerCommands::CardCollectOpenBoosterPack,
            {StringData("inventoryId",
                        Vorq::Casino::ProductDeliverableTypes::ConvertProductDeliverableTypeEnumToString(packSize))}) {}
};

}  // namespace Integration
