#pragma once

#include <string>
#include <vector>

#include "practice/server/Machine.h"

namespace Practice {

// What it is like to play a slot machine. Nobody can read that from its table: what stays on the reels, gathers beside
// them or grows in the jackpots decides how often something comes, and what it pays.
struct Temper {
  // What all spins with the same outcome have won.
  struct Share {
    std::string name;
    int due = 0;    // came because something else had led to it
    int plays = 0;  // in all, also those of a rare one that were tried besides
    double bets = 0, squares = 0;
    int missed = 0;       // some reels of the spin, or of what it has led to, found no stops for what the outcome wants
    double missedBy = 0;  // whole bets, at most
    double often = 0;     // of all spins
    double paidBack = 0;  // of all bets

    double BetsEach() const { return plays > 0 ? bets / plays : 0; }
  };

  // Plays so many paid spins as a player does who comes every day, and who finds again what he has left there. He goes
  // on for a while when something rare has not come.
  static Temper Of(const Machine& machine, int spins);

  int spins = 0, wins = 0, worthTheBet = 0, good = 0, nearWins = 0, bonuses = 0;
  double longest = 0;   // without any win, in a visit on average
  int dullest = 0;      // the most spins in a row in which nothing has happened
  double paidBack = 0;  // the return to player (RTP)
  double error = 0;     // what it pays back is mostly less far off, and hardly ever twice as far
  std::vector<Share> shares = {};
  std::string fault = {};
};

}  // namespace Practice
