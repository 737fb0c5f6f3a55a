#pragma once

#include <cstdlib>
#include <map>
#include <string>

// The games that don't pass a test yet, or that nobody has looked at, by what they would have to bear. The list only
// gets shorter. With ALL_DETOURS=1 they are tested as well.
static const std::map<std::string, std::string> unfinished = {
    {"STOP",
     "DZB7_BW GlmBrsk GmbRll_2_5R_1024W HolloMerrin MarrelOzzoWaysClones OmbreVashaClones PrlTde_5R RollaVeen "
     "WelMarrow "},
    {"the rules",
     "DZB7_BW GlmBrsk GmbRll_2_5R_1024W HolloMerrin MarrelOzzoWaysClones OmbreVashaClones PrlTde_5R RollaVeen "
     "WelMarrow "},
    {"a bonus",
     "DZB7 DovCrestle_5R GlmBrsk JorvaneProg MrSld_5R OshiVeth PttGrolle_6R QmblDrr_5R TsuraMkk_5R UmbrvXlo "
     "YorrinDl_5R ZnKra_5R "},
    {"closed", "BartoLindle MarrOzzo_5R_720W MrSld_5R PttGrolle_6R "},
    // a symbol lies still in them, nobody hears them, or the dash counts them beside the casino
    {"wins",
     "FizzoWickle GlmBrsk MarrelOzzoWaysClones SphrDvl_5R TarnWisk7s TubbleNRoo_5R Vesk7_Kaldora ZnKra_5R "},
};

inline bool IsUnfinished(const std::string& what, const std::string& game) {
  return !std::getenv("ALL_DETOURS") && (" " + unfinished.at(what)).find(" " + game + " ") != std::string::npos;
}
