#pragma once

// Games that are open to everybody for a while.
namespace ServerCommands {

// What is presented to the player, one after the other.
inline constexpr char PopupOpenToAllPromo[] = "PopupOpenToAllPromo";

// New values.
inline constexpr char ExpiringPromos[] = "ExpiringPromos";

}  // namespace ServerCommands
