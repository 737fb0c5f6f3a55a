#pragma once

// Gifts, help and invitations among friends.
namespace ServerCommands {

// What the client asks. The answer has the same name.
inline constexpr char AskForHelp[] = "gift/ask";
inline constexpr char CollectGifts[] = "gift/collect";
inline constexpr char SendGifts[] = "gift/send";
inline constexpr char SendHelp[] = "gift/response";
inline constexpr char SendInvite[] = "invite/send";

// News that the player sees in passing.
inline constexpr char GiftReceived[] = "GiftReceived";
inline constexpr char HelpRequestReceived[] = "HelpRequestReceived";
inline constexpr char InviteRewardReceived[] = "InviteRewardReceived";

}  // namespace ServerCommands
