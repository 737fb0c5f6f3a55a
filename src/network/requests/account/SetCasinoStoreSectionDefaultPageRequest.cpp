/*
 * Turns a store section and a page into text and sends them as the new default.
 */
#include "SetCasinoStoreSectionDefaultPageRequest.h"

#include "base/commands/offers/Store.h"

namespace Integration {

using namespace Vorq::Casino;

// The two converters share a name but belong to different classes: one for sections, one for
// pages.
SetCasinoStoreSectionDefaultPageRequest::SetCasinoStoreSectionDefaultPageRequest(CasinoStoreSection section,
                                                                                 CasinoStorePage page)
    : ServerRequest(ServerCommands::SetDefaultCasinoStorePage,
                    {StringData("storeType", CasinoStoreSections::ConvertCasinoStoreSectionEnumToString(section)),
                     StringData("tabId", CasinoStorePages::ConvertCasinoStoreSectionEnumToString(page))}) {}

}  // namespace Integration
