#pragma once

#include <cstdlib>
#include <map>
#include <string>

// The games that don't pass a test yet, or that nobody has looked at, by what they would have to bear. The list only
// gets shorter. With ALL_DETOURS=1 they are tested as well.
static const std::map<std::string, std::string> unfinished = {
    {"STOP", "DZB7_BW GmbRll_2_5R_1024W OmbreVashaClones "},
    {"the rules", "DZB7_BW GmbRll_2_5R_1024W OmbreVashaClones "},
    {"a bonus", ""},
    {"closed", ""},
    // a symbol lies still in them, nobody hears them, or the dash counts them beside the casino
    {"wins", "FizzoWickle TarnWisk7s "},
};

inline bool IsUnfinished(const std::string& what, const std::string& game) {
  return !std::getenv("ALL_DETOURS") && (" " + unfinished.at(what)).find(" " + game + " ") != std::string::npos;
}
