#include "CoinTicket.h"

namespace Vorq::Casino {

static std::vector<std::weak_ptr<const CoinTicket::Count>> tickets;

CoinTicket::CoinTicket(std::int64_t coins) {
  if (coins != 0) *this = CoinTicket([coins] { return coins; });
}

CoinTicket::CoinTicket(Count howMany) : count(std::make_shared<const Count>(std::move(howMany))) {
  tickets.push_back(count);
}

std::int64_t CoinTicket::TotalCoins() {
  std::int64_t coins = 0;
  std::erase_if(tickets, [&](const auto& ticket) {
    const auto count = ticket.lock();
    if (count) coins += (*count)();
    return !count;
  });
  return coins;
}

}  // namespace Vorq::Casino
