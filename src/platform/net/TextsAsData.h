#pragma once

#include <boost/asio/async_result.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/websocket/teardown.hpp>
#include <utility>

namespace Platform {

// A layer below a WebSocket that has it take texts for data. It would hang up on a text with a broken letter, as the
// protocol demands; but then one such name in the answer to a sign-in keeps a player out for good.
template <class Next>
class TextsAsData {
 public:
  using next_layer_type = Next;
  using executor_type = typename Next::executor_type;

  explicit TextsAsData(Next next) : next(std::move(next)) {}
  Next& next_layer() { return next; }
  const Next& next_layer() const { return next; }
  executor_type get_executor() { return next.get_executor(); }

  template <class Buffers, class Handler>
  auto async_write_some(const Buffers& buffers, Handler&& handler) {
    return next.async_write_some(buffers, std::forward<Handler>(handler));
  }
  template <class Buffers, class Handler>
  auto async_read_some(const Buffers& buffers, Handler&& handler) {
    const auto start = [this](auto done, const Buffers& buffers) {
      next.async_read_some(buffers, [this, buffers, done = std::move(done)](auto error, size_t size) mutable {
        for (const auto part : boost::beast::buffers_range(boost::beast::buffers_prefix(size, buffers))) {
          for (size_t i = 0; i < part.size(); ++i) Take(static_cast<unsigned char*>(part.data())[i]);
        }
        std::move(done)(error, size);
      });
    };
    return boost::asio::async_initiate<Handler, void(boost::beast::error_code, size_t)>(start, handler, buffers);
  }
  template <class Handler>
  friend void async_teardown(boost::beast::role_type role, TextsAsData& stream, Handler&& handler) {
    using boost::beast::websocket::async_teardown;
    async_teardown(role, stream.next, std::forward<Handler>(handler));
  }

 private:
  // What comes first ends with an empty line. Then there are frames: a byte that says what it is, the length in one
  // byte or in 2 or 8 more, and so many bytes.
  void Take(unsigned char& byte) {
    static constexpr unsigned char emptyLine[] = {'\r', '\n', '\r', '\n'}, kind = 0x0F, text = 1, data = 2;
    if (content > 0) {
      --content;
    } else if (ended < sizeof emptyLine) {
      ended = byte == emptyLine[ended] ? ended + 1 : byte == '\r';
    } else if (isNext) {
      if ((byte & kind) == text) byte ^= text ^ data;
      isNext = false;
    } else {
      if (lengthBytes == 0) {
        const unsigned char shortLength = byte & 0x7F;
        lengthBytes = shortLength == 127 ? 9 : shortLength == 126 ? 3 : 1;
        length = lengthBytes > 1 ? 0 : shortLength;
      } else {
        length = length << 8 | byte;
      }
      if (--lengthBytes > 0) return;
      content = std::exchange(length, 0);
      isNext = true;
    }
  }

  Next next;
  size_t ended = 0;  // how much of that line has come
  bool isNext = true;
  int lengthBytes = 0;  // still to come
  std::uint64_t length = 0, content = 0;
};

}  // namespace Platform
