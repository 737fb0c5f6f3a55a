#pragma once

#include <set>
#include <string>

#include "Interpreter.h"
#include "engine/Engine.h"
#include "practice/server/Json.h"

// Another server, as sound as the practice server, says the same to a game in other words. This one is heard in its
// place, while it lives: what goes without saying is left out or said, members and marked entries come in another
// order, and some answers come late, or only to those who ask. `ONLY_WORDS=less ./test -R ...` tells what a game
// stumbles over.
class OtherWords final : public Interpreter {
 public:
  // How a game that has been opened lets itself be told.
  explicit OtherWords(SceneObject& game);
  ~OtherWords() override { onTheLine = nullptr; }

  std::string Retell(const std::string& text) override;
  double PauseBefore(const std::string& text) override;
  std::string AnswerTo(const std::string& request) override;

  double pauseBeforeReport = 0;  // the answer to "machine/presentationComplete" comes so late

 private:
  void KeepUntilAsked(Practice::Json& data);

  std::set<std::string> askingFeatures;  // for what they need when they lack it
  bool knowsRespinsByName = false;       // "HoldAndRespin", wherever they have begun
  Practice::Json kept;                   // the data of the answer to who asks
};
