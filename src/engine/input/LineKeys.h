#pragma once

// The keys that move the cursor in a line of text, and the one that takes the letter behind it. They stand among the
// letters that were typed, as "\b" does.
namespace Engine::LineKeys {

constexpr char left = '\x1C', right = '\x1D', home = '\x01', end = '\x04', remove = '\x7F';

}
