/*
 * Turns a profile into one request, with the names at the top level and the birthday and address
 * as objects nested in it.
 */
#include "UpdateProfileRequest.h"

#include "base/commands/players/Account.h"

namespace Integration {

// Year, month and day go out as separate strings, not as one date.
static ObjectData Birthday(const Vorq::Casino::Birthday& birthday) {
  return ObjectData("birthday", {StringData("year", birthday.Year), StringData("month", birthday.Month),
                                 StringData("day", birthday.Day)});
}

static ObjectData Address(const Vorq::Casino::Address& address) {
  return ObjectData("address", {StringData("addressLine1", address.AddressLine1),
                                StringData("addressLine2", address.AddressLine2), StringData("state", address.State),
                                StringData("country", address.Country), StringData("zipCode", address.ZipCode)});
}

// Sends the whole profile, not just what has changed, so the caller must fill in the other fields
// too.
UpdateProfileRequest::UpdateProfileRequest(const Vorq::Casino::Profile& profile)
    : ServerRequest(ServerCommands::UpdateProfile,
                    {StringData("firstName", profile.FirstName), StringData("lastName", profile.LastName),
                     Birthday(profile.Birthday), Address(profile.Address)}) {}

}  // namespace Integration
