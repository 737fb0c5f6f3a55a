#pragma once

#include "engine/Engine.h"

// Clips that move nothing: a wild pays for two seconds, all else takes half a second.
inline Ref<Clip> TitleClip(const std::string& name) {
  static constexpr char wild[] = R"({ "length": 2 })", other[] = R"({ "length": 0.5 })";
  static const Bundle clips("title_clips", {{"In.clip.json", other},
                                            {"Out.clip.json", other},
                                            {"Hit.clip.json", other},
                                            {"FeatureWild_Pay.clip.json", wild},
                                            {"2xWild_Pay.clip.json", wild},
                                            {"3xWild_Pay.clip.json", wild},
                                            {"5xWild_Pay.clip.json", wild},
                                            {"6xWild_Pay.clip.json", wild},
                                            {"8xWild_Pay.clip.json", wild},
                                            {"10xWild_Pay.clip.json", wild}});
  return clips.Get<Clip>(name);
}
