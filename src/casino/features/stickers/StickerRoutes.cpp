#include "casino/features/Feature.h"

namespace Vorq::Casino {

static const NamedPopup popup(ServerCommands::TriggerStickerCardPopup,
                              {.view = "casino_stickercard/Popup_StickerCard",
                               .priority = EventPriority::TriggerStickerCardPopup,
                               .mayBeWished = true});

}  // namespace Vorq::Casino
