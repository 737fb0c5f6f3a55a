#include "base/commands/offers/Stickers.h"
#include "base/commands/rewards/Vip.h"
#include "casino/features/Feature.h"
#include "casino/model/features/IStickerCardModel.h"
#include "network/bundles/CasinoAssetBundles.h"

namespace Vorq::Casino {

static const NamedPopup popup(ServerCommands::TriggerStickerCardPopup,
                              {.view = "casino_stickercard/Popup_StickerCard",
                               .priority = EventPriority::TriggerStickerCardPopup,
                               .mayBeWished = true});

// A full card is seen soon, as is one that a better VIP level has brought. Others wait until the rest is presented.
static const struct CardFromServer {
  CardFromServer() {
    EventQueueModel::RegisterServerEvent(
        ServerCommands::TriggerStickerCardPopup, [](const INetworkData& data) -> Counted<IEventData> {
          const bool isFull =
              data["count"] && data["total"] && data["count"].GetIntData() >= data["total"].GetIntData();
          const bool isSoon =
              isFull || ICasinoModel::Instance()->EventQueueModel()->CheckEventQueueForType(ServerCommands::VIPLevelUp);
          const auto card = MakeCounted<LaunchPopupEvent>(
              ServerCommands::TriggerStickerCardPopup, std::nullopt,
              isSoon ? float{EventPriority::TriggerStickerCardPopup} : EventPriority::EndOfQueue());
          const INetworkData theme = data["themeId"];  // a card that the player has already keeps its own
          card->AddSecondaryAssetBundle(
              theme ? Network::CasinoAssetBundles::GetStickerCardBundleId(theme.GetStringData())
                    : ICasinoModel::Instance()->StickerCardModel()->StickerCardData().AssetData.BundleId);
          return card;
        });
  }
} cardFromServer;

}  // namespace Vorq::Casino
