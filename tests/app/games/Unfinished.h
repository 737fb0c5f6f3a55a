#pragma once

#include <map>
#include <string>

// The games that don't pass a test yet, or that nobody has looked at, by what they would have to bear. The list only
// gets shorter.
static const std::map<std::string, std::string> unfinished = {
    {"STOP",
     "DZB7_BW GlmBrsk GmbRll_2_5R_1024W HolloMerrin MarrelOzzoWaysClones OmbreVashaClones PrlTde_5R RollaVeen "
     "WelMarrow "},
    {"the rules",
     "DZB7_BW GlmBrsk GmbRll_2_5R_1024W HolloMerrin MarrelOzzoWaysClones OmbreVashaClones PrlTde_5R RollaVeen "
     "WelMarrow "},
    {"a bonus",
     "AmblLth_5R BZB7 BartoLindle BramboQuist BrckWndl_5R CorVandi CynDrsl_5R DOV_GiftBox DZB7 DZB7_BW "
     "DovCrestle_5R Fennoway_5R FernoWhisk_5R FizzoWickle GabbloWirth GimboRella GlmBrsk GmbRll_2_5R_1024W "
     "HathRinnClones HathRn_5R HolloMerrin IvrKss_5R JorvaneProg JorvaneSafari_5R Kavarest_5R KlVnr_5R LsWld_5R "
     "MarrOzzo_5R_720W MarrelOzzo MarrelOzzoWaysClones MazzoRin MidvoLarro MrSld_5R MrkTlss_5R NkrLuneMFG_5R "
     "NmbrFrGms OmbreVashaClones OshiVeth Pellucine PemberQuin PrlTde_5R PttGrolle_6R QmblDrr_5R QuintAral "
     "RollaVeen SgrBx_15 SkelliMore SorelLinne SphrDvl_5R TarnWisk7s TembroVasky TorveLissaPAR TrpMavrin_PM "
     "TrpOstrano7 TsuraMkk_5R TubbleNRoo_5R UmbrvXlo VandroQuessel VantorLund VelMora Vesk7_Kaldora WelMarrow "
     "WstVll_5R WynDrll_5R YorrinDl_5R YvnDorra_5R ZmBrll_5R ZnKra_5R _3HlvnMoor_5R _Cascarel_ReSpin "
     "_WrenfoldVIP_QVX _ZELLOWAY "},
    // a symbol lies still in them, nobody hears them, or the dash counts them beside the casino
    {"wins",
     "CorVandi FizzoWickle GlmBrsk MarrelOzzoWaysClones SphrDvl_5R TarnWisk7s TubbleNRoo_5R Vesk7_Kaldora ZnKra_5R "},
};

inline bool IsUnfinished(const std::string& what, const std::string& game) {
  return (" " + unfinished.at(what)).find(" " + game + " ") != std::string::npos;
}
