#pragma once

#include <string>

namespace Vorq::Casino {

struct Address {
  std::string AddressLine1, AddressLine2, Country, State, ZipCode;
  friend bool operator==(const Address&, const Address&) = default;
};

struct Birthday {
  std::string Day, Month, Year;
  friend bool operator==(const Birthday&, const Birthday&) = default;
};

// What the player has told about himself.
struct Profile {
  Casino::Address Address;
  Casino::Birthday Birthday;
  std::string FirstName, LastName;
  friend bool operator==(const Profile&, const Profile&) = default;
};

}  // namespace Vorq::Casino
