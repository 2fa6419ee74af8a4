/*
 * Holds a table of short sound effects, each a name, some mix settings and a function that draws
 * the sound onto a Canvas. The draw functions layer instrument calls at hand-set times in seconds,
 * counted from the start of the effect. Small helpers sit between the table and the instruments:
 * some place a run of notes or a few bars of music, others build recurring noises such as a
 * landing weight or falling coins. Variety between takes comes either from random detuning or from
 * the take number choosing other notes.
 */
#pragma once

#include "Score.h"

/// One sound, with a few takes where a player hears it often. `loudness` is in LUFS; the music plays at -26.
struct Effect {
  // The key of the entry. Spellings and letter case vary between entries, so a lookup has to use
  // the exact text of the table.
  const char* name;
  // `seconds` has to leave room for the last note to ring, not just to start. In shop_buy the
  // second bell starts at 0.3 and lasts 0.6, which gives the 0.9 stored there.
  double loudness, seconds, echo;
  // Where draw picks notes by its take number, this count must not exceed the choices there.
  int takes;
  // A plain function pointer, so the lambdas in the table can't capture anything; what they need
  // comes in through the two arguments. Takes are numbered from 0, and a draw that leaves the
  // number unnamed relies on detuning or scattering for variety.
  void (*draw)(Canvas& c, int take);
};

/// Up to half a step off, so that no two takes are alike.
inline double Near(double pitch) { return pitch * std::pow(2, 0.04 * Noise()); }

/// A few bars of music.
inline void Perform(Canvas& canvas, double beatsPerMinute, const char* chords, const std::vector<Part>& parts) {
  // Seconds per beat: 120 beats per minute give 0.5, and a bar of four beats lasts 2 seconds. The
  // tempo must not be zero.
  double beat = 60 / beatsPerMinute;
  Bars bars{canvas, 0.01, beat, 4 * beat, {}};
  for (const std::string& chord : Words(chords)) bars.chords.emplace_back(chord);
  // The parts are given the same bars one after another, yet they sound together, because they
  // write at times on the canvas instead of playing live.
  for (const Part& part : parts) part(bars);
}

/// Notes that run after each other and ring on: "D5 F#5 A5".
inline void Run(Canvas& canvas, Instrument play, double at, double step, const std::string& notes, double loud,
                double seconds = 1) {
  double pan = -0.4;
  for (const std::string& note : Words(notes)) {
    play(canvas, {at, seconds, PitchOf(note), loud, pan, 0.5});
    at += step;
    // The run wanders from -0.4 to 0.6 in steps of 0.2, so the sixth note reaches the limit and
    // later ones stay there.
    pan = std::min(0.6, pan + 0.2);
  }
}

// What effects are made of

/// Something heavy lands. A phone has no bass and plays only the knock.
inline void Thud(Canvas& c, double at, double pitch, double loud) {
  // The drum carries the weight and the knock, five times higher, the attack: a pitch of 120 puts
  // the knock near 600. Each gets its own detuning, so the ratio is only roughly five.
  Drum(c, {at, 0.35, Near(pitch), loud * 0.7});
  Knock(c, {at, 0.14, Near(pitch * 5), loud});
}

// A shower of `count` short metal notes around one high pitch. `seconds` is the length of the
// whole shower; the callback gives each coin its own length of 0.22, changing only its own copy of
// the note.
inline void Coins(Canvas& c, double at, double seconds, int count, double loud) {
  Scatter(c, {at, seconds, 3100, loud}, count, [](Canvas& canvas, Note coin) {
    coin.seconds = 0.22;
    Metal(canvas, coin);
  });
}

// Built like Coins, but with knocks of 0.05 seconds and a pitch chosen by the caller, so the same
// helper serves for heavy debris at 620 and fine crackle at 4200.
inline void Splinters(Canvas& c, double at, double seconds, double pitch, int count, double loud) {
  Scatter(c, {at, seconds, pitch, loud}, count, [](Canvas& canvas, Note splinter) {
    splinter.seconds = 0.05;
    Knock(canvas, splinter);
  });
}

inline void Blast(Canvas& c, double at, double loud) {
  Drum(c, {at, 0.9, Near(48), loud});
  Wind(c, {at, 0.9, Near(1500), loud * 1.2}, 90, 0.9, 0.02);
  Wind(c, {at, 0.25, 4200, loud * 0.6}, 900, 0.9, 0.03);
}

constexpr Effect kEffects[] = {
    // Buttons and windows
    {"menu_click", -26, 0.12, 0.2, 4,
     [](Canvas& c, int) {
       // The four takes share this code and differ only through the two Near calls.
       Knock(c, {0, 0.08, Near(560), 0.5});
       Drum(c, {0, 0.06, Near(190), 0.25});
     }},
    {"action_click", -22, 0.45, 0.5, 1,
     [](Canvas& c, int) {
       Thud(c, 0, 120, 0.5);
       Run(c, Bell, 0.02, 0.035, "D5 A5", 0.16, 0.4);
     }},
    {"action_exit", -26, 0.2, 0.2, 2,
     [](Canvas& c, int) {
       Knock(c, {0, 0.07, Near(520), 0.35});
       Knock(c, {0.065, 0.1, Near(340), 0.5});
     }},
    {"login_error", -21, 0.6, 0.5, 1,
     [](Canvas& c, int) {
       // Two beats, the second lower: 415 falls to 330, about four half steps. The lute doubles
       // the knock an octave below, at 208 and then 165.
       for (double at : {0.0, 0.15}) {
         Knock(c, {at, 0.16, at > 0 ? 330.0 : 415.0, 0.6});
         Lute(c, {at, 0.07, at > 0 ? 165.0 : 208.0, 0.5});
       }
     }},
    {"window_open", -26, 0.38, 0.5, 2,
     [](Canvas& c, int) {
       for (double at : {0.0, 0.05, 0.11}) Wind(c, {at, 0.14, Near(1400), 0.4}, 2600, 0.7, 0.3);
       Drum(c, {0.02, 0.15, Near(130), 0.2});
     }},
    {"open_window", -22, 0.45, 0.5, 2,
     [](Canvas& c, int) {
       // A separate entry from window_open above, with its own name: this one ends in a thud and a
       // harp note, so a change to one doesn't reach the other.
       Wind(c, {0, 0.12, 2200, 0.3}, 800, 0.8, 0.6);
       Thud(c, 0.09, 130, 0.6);
       Harp(c, {0.1, 0.3, PitchOf("A4"), 0.14});
     }},
    {"shop_buy", -20, 0.9, 0.5, 1,
     [](Canvas& c, int) {
       Thud(c, 0, 150, 0.35);
       Coins(c, 0.02, 0.45, 7, 0.22);
       Run(c, Bell, 0.22, 0.08, "A5 D6", 0.2, 0.6);
     }},
    {"CardStat_Up", -28, 0.25, 0.5, 4,
     [](Canvas& c, int take) {
       // One note for each of the four takes. Raising the take count without adding a note would
       // read past the end of this array.
       constexpr const char* kNotes[] = {"D6", "E6", "F#6", "A6"};
       Run(c, Bell, 0, 0, kNotes[take], 0.4, 0.22);
     }},

    // Chests, tasks and rewards
    {"Open_Chest", -18, 2.4, 1.6, 1,
     [](Canvas& c, int) {
       Thud(c, 0, 170, 0.5);
       Metal(c, {0.01, 0.2, 900, 0.15});
       // Runs from 0.1 to 0.5 and so stops just as the lid lands with the second thud, where harp
       // and choir come in.
       Growl(c, {0.1, 0.4, 70, 0.05}, 160);  // the hinges
       Wind(c, {0.2, 0.8, 300, 0.35}, 2500, 0.6, 0.6);
       Thud(c, 0.5, 85, 0.7);
       Run(c, Harp, 0.5, 0.055, "D4 A4 D5 F#5 A5 D6 F#6", 0.3);
       Run(c, Bell, 0.75, 0.09, "A5 D6 F#6 A6", 0.14, 1.3);
       Choir(c, {0.5, 0.8, PitchOf("D4"), 0.1, -0.3, 0.6}), Choir(c, {0.5, 0.8, PitchOf("A4"), 0.1, 0.3, 0.6});
     }},
    {"chest_jump", -21, 0.9, 0.5, 2,
     [](Canvas& c, int) {
       Thud(c, 0, 150, 0.4);
       // Three rattles follow the first thud and two the second at 0.34, so the times here depend
       // on both landings.
       for (double at : {0.04, 0.13, 0.2, 0.36, 0.42}) Metal(c, {at, 0.12, Near(1450), 0.16});  // the lock
       Thud(c, 0.34, 105, 0.7);
     }},
    {"Task_Complete", -19, 1.8, 1.4, 1,
     [](Canvas& c, int) {
       Run(c, Harp, 0, 0.08, "D4 A4 D5 E5 F#5", 0.35);
       Run(c, Bell, 0.32, 0.12, "F#5 A5 D6", 0.22, 1.1);
       Drum(c, {0.32, 0.5, 90, 0.3});
     }},
    {"reward_resources", -20, 1.2, 1, 1,
     [](Canvas& c, int) {
       Coins(c, 0, 0.5, 9, 0.16);
       Run(c, Harp, 0.02, 0.06, "A4 D5 E5 A5", 0.3);
       Run(c, Bell, 0.2, 0.07, "D6 A6", 0.14, 0.8);
     }},
    {"reward_resources_pick", -22, 0.55, 0.5, 2,
     [](Canvas& c, int) {
       Run(c, Bell, 0, 0.05, "A5 D6 E6 A6", 0.25, 0.35);
       Wind(c, {0, 0.3, Near(900), 0.1}, 3200, 0.7, 0.6);
       Coins(c, 0.2, 0.2, 3, 0.12);
     }},
    {"reward_card_exp", -22, 0.8, 0.8, 2,
     [](Canvas& c, int take) {
       // The noise is the same idea in both takes; the harp notes below are what the take number
       // changes.
       Wind(c, {0, 0.5, Near(500), 0.25}, 2200, 0.6, 0.7);
       Run(c, Harp, 0.05, 0.07, take ? "E5 A5 B5" : "D5 A5 D6", 0.3);
     }},
    {"reward_card_level", -19, 1.3, 1.2, 1,
     [](Canvas& c, int) {
       Thud(c, 0, 110, 0.5);
       Run(c, Harp, 0.02, 0.06, "D5 F#5 A5 D6", 0.3);
       Run(c, Bell, 0.2, 0.1, "A5 D6", 0.28, 0.9);
     }},
    {"reware_card_new", -20, 0.7, 0.8, 2,
     [](Canvas& c, int) {
       Wind(c, {0, 0.24, Near(2600), 0.4}, 500, 0.7, 0.7);
       // Lands at 0.2, shortly before the wind ends at 0.24, so the movement runs into the hit
       // without a gap.
       Thud(c, 0.2, 90, 0.8);
       Run(c, Bell, 0.22, 0.03, "D6 A6", 0.06, 0.5);
     }},
    {"reward_card_new_reveal", -18, 2.2, 1.8, 1,
     [](Canvas& c, int) {
       // The wind lasts until 0.45 and overlaps the thud at 0.38, which is also where the bells
       // begin. Moving the reveal means moving all of these together.
       Wind(c, {0, 0.45, 500, 0.35}, 3800, 0.6, 0.85);
       Thud(c, 0.38, 75, 0.6);
       for (const char* tone : {"D4", "A4", "F#5"}) Choir(c, {0.36, 0.8, PitchOf(tone), 0.09});
       Run(c, Bell, 0.38, 0.07, "D5 A5 D6 F#6 A6", 0.18, 1.3);
     }},
    {"reward_quest", -18, 2, 1.5, 1,
     [](Canvas& c, int) {
       Run(c, Harp, 0, 0.07, "G4 B4 D5 G5", 0.32);
       for (const char* tone : {"A4", "D5", "F#5"}) Horn(c, {0.3, 0.6, PitchOf(tone), 0.13});
       Run(c, Bell, 0.3, 0.09, "D6 A6", 0.18, 1.2);
       Thud(c, 0.3, 80, 0.5);
     }},
    {"reward_daily_task", -19, 1.4, 1.2, 1, [](Canvas& c, int) { Run(c, Bell, 0, 0.1, "E5 A5 B5 E6", 0.3, 1); }},
    {"new_level", -15, 3.6, 1.8, 1,
     [](Canvas& c, int) {
       // The four half-beat notes of the lead fill two beats, and the parts that open with "-:2"
       // wait just as long, so everyone meets on the long D5. Keep these sums equal when changing
       // a rhythm.
       Perform(c, 126, "D D",
               {Sing(Horn, 0.3, "D4:.5 E4:.5 F#4:.5 A4:.5 D5:3"), Sing(Strings, 0.16, "D5:.5 E5:.5 F#5:.5 A5:.5 D6:3"),
                Sing(Horn, 0.16, "-:2 F#4:3", 0.3), Sing(Choir, 0.14, "-:2 A4:3", -0.3),
                Sing(Drum, 0.7, "D2:.5 D2:.5 D2:.5 D2:.5 D2:3")});
       // Times outside Perform are in seconds and don't follow the tempo. Two beats at 126 take
       // 0.95 seconds, so 0.96 falls on the long note; a new tempo needs a new number here.
       Shaker(c, {0.96, 1.8, 0, 0.1, 0.2, 0.4});
       Run(c, Bell, 1, 0.08, "D5 F#5 A5 D6 F#6 A6", 0.2, 1.2);
     }},
    {"notice", -26, 0.9, 1, 1, [](Canvas& c, int) { Run(c, Bell, 0, 0.12, "A5 D6", 0.3, 0.7); }},

    // Victory and defeat
    {"reward_boss_win", -15, 3.6, 1.9, 1,
     [](Canvas& c, int) {
       // The lead spends 2.5 beats before its long D5, which at 132 is 1.14 seconds: the strings
       // wait 2.5 beats and the shaker below starts at 1.14.
       Perform(
           c, 132, "D D",
           {Sing(Horn, 0.32, "A4:.75 A4:.25 A4:.5 B4:.5 A4:.5 D5:3"),
            Sing(Horn, 0.2, "F#4:1 F#4:.5 G4:.5 E4:.5 F#4:3", 0.3), Sing(Horn, 0.2, "D4:1.5 G3:.5 A3:.5 D4:3", -0.3),
            Sing(Strings, 0.14, "-:2.5 A5:3"), Sing(Drum, 0.7, "D2:.75 D2:.25 D2:.5 D2:.5 D2:.5 D2:2")});
       Shaker(c, {1.14, 1.8, 0, 0.1, 0.2, 0.4});
     }},
    {"reward_arena_win", -15, 3.4, 1.9, 1,
     [](Canvas& c, int) {
       // The opening lengths .34, .33 and .33 are a triplet that adds up to exactly one beat, so
       // parts resting for "-:1" enter on the D5.
       Perform(c, 138, "G D",
               {Sing(Horn, 0.3, "D4:.34 G4:.33 B4:.33 D5:1 C5:.5 B4:.5 D5:2.5"),
                Sing(Strings, 0.18, "-:1 G5:1 E5:.5 G5:.5 G5:2.5", 0.3),
                Sing(Horn, 0.2, "-:1 B3:1 E4:.5 D4:.5 B3:2.5", -0.3),
                Sing(Drum, 0.7, "G2:.34 G2:.33 G2:.33 G2:1 G2:.5 G2:.5 G2:2")});
       // Three beats at 138 take 1.3 seconds, when the lead reaches its last long note; bells and
       // shaker both start there.
       Run(c, Bell, 1.3, 0.07, "G5 B5 D6 G6", 0.14, 1.2);
       Shaker(c, {1.3, 1.6, 0, 0.1, 0.2, 0.4});
     }},
    {"reward_boss_lose", -17, 3.8, 2.2, 1,
     [](Canvas& c, int) {
       // The voices each add up to 4.5 beats, about 2.9 seconds at 92, which leaves the rest of
       // the 3.8 for the ending to fade.
       Perform(c, 92, "Dm Dm",
               {Sing(Strings, 0.26, "F5:1 E5:1 D5:2.5"), Sing(Horn, 0.2, "A4:1 G4:1 F4:2.5", 0.3),
                Sing(Horn, 0.2, "D4:1 C4:1 Bb3:.75 A3:1.75", -0.3), Sing(Drum, 0.5, "D2:1 -:1 D2:.25 D2:2")});
     }},
    {"reward_arena_lose", -17, 3.4, 2.2, 1,
     [](Canvas& c, int) {
       Perform(c, 96, "Gm Gm",
               {Sing(Strings, 0.26, "D5:.75 C5:.25 Bb4:1 G4:2"), Sing(Strings, 0.2, "G4:1 F4:1 D4:2", 0.3),
                Sing(Horn, 0.2, "-:1 D4:1 Bb3:2", -0.3), Sing(Drum, 0.5, "G2:2 G2:2")});
     }},

    // Stars and leagues
    {"reward_arena_star_inc", -19, 1.2, 1.2, 1,
     [](Canvas& c, int) {
       Thud(c, 0, 120, 0.5);
       Metal(c, {0, 0.5, 1568, 0.1});
       Run(c, Bell, 0, 0.08, "A5 E6", 0.35, 1);
     }},
    {"reward_arena_star_inc_light", -24, 0.8, 1, 3,
     [](Canvas& c, int take) {
       // Three takes, three motifs: the final branch catches any number above 1, so a fourth take
       // would repeat the third motif.
       Run(c, Bell, 0, 0.045, take == 0 ? "E6 A6 B6" : take == 1 ? "A6 E6 C#7" : "B6 A6 E7", 0.25, 0.7);
     }},
    {"reward_arena_star_dec", -20, 1.1, 0.9, 1,
     [](Canvas& c, int) {
       Run(c, Bell, 0, 0.11, "E5 C5 G#4", 0.35, 0.6);
       Splinters(c, 0.02, 0.5, 2600, 9, 0.15);
       Thud(c, 0.24, 95, 0.5);
     }},
    {"reward_arena_rank_inc", -16, 2.6, 1.8, 1,
     [](Canvas& c, int) {
       Perform(c, 126, "A",
               {Sing(Horn, 0.3, "E4:.5 A4:.5 C#5:2"), Sing(Horn, 0.2, "C#4:.5 E4:.5 A4:2", 0.3),
                Sing(Drum, 0.7, "A2:.5 A2:.5 A2:2")});
       // One beat at 126 is 0.48 seconds, so the bells begin with the long C#5 of the horn.
       Run(c, Bell, 0.5, 0.08, "A5 C#6 E6 A6", 0.18, 1.2);
     }},
    {"reward_arena_rank_dec", -18, 2.4, 1.8, 1,
     [](Canvas& c, int) {
       Perform(c, 100, "Am",
               {Sing(Horn, 0.3, "E4:1 C4:2"), Sing(Strings, 0.2, "C5:1 A4:2", 0.3), Sing(Drum, 0.5, "A2:1 A2:2")});
     }},

    // Before the fight
    {"StartArenaBattle", -16, 2.6, 2, 1,
     [](Canvas& c, int) {
       Perform(c, 120, "Am",
               {Sing(Horn, 0.3, "A3:.5 A3:.5 E4:2"), Sing(Horn, 0.2, "-:1 A4:2", 0.3),
                Sing(Choir, 0.12, "-:1 C5:2", -0.3), Sing(Drum, 0.7, "A2:.5 A2:.5 A2:2")});
       // One beat at 120 is 0.5 seconds, so this lands with the long E4 and the entry of the
       // second horn and the choir.
       Metal(c, {0.5, 1.6, 415, 0.2});  // the gate
     }},
    {"Coin", -21, 0.5, 0.5, 1,
     [](Canvas& c, int) {
       // Two fixed pitches, E7 and then A7, a fourth higher. They are not detuned, which keeps the
       // interval true.
       Metal(c, {0, 0.14, 2637, 0.3});
       Metal(c, {0.075, 0.4, 3520, 0.4});
     }},
    {"ribbon", -23, 0.6, 0.5, 1,
     [](Canvas& c, int) {
       Wind(c, {0, 0.5, 700, 0.5}, 2600, 0.6, 0.6);
       for (double at : {0.12, 0.2, 0.27}) Wind(c, {at, 0.09, 1400, 0.4}, 900, 0.8, 0.3);
     }},

    // The table
    {"fight_card_drop", -23, 0.4, 0.5, 3,
     [](Canvas& c, int) {
       Wind(c, {0, 0.05, Near(2200), 0.5}, 900, 0.9, 0.05);
       // Starts 5 milliseconds after the puff of air, so the card is heard to push the air away
       // before it touches.
       Knock(c, {0.005, 0.12, Near(300), 0.8});
       Drum(c, {0.005, 0.2, Near(125), 0.3});
     }},
    {"fight_card_flip", -25, 0.3, 0.5, 2,
     [](Canvas& c, int) {
       // The two strokes end at 0.06 and 0.13, and the knock comes at 0.14, so the three stay
       // distinct.
       for (double at : {0.0, 0.07}) Wind(c, {at, 0.06, Near(2400), 0.5}, 1300, 0.8, 0.3);
       Knock(c, {0.14, 0.07, Near(640), 0.4});
     }},
    {"fight_card_lift", -25, 0.3, 0.5, 2,
     [](Canvas& c, int) {
       Wind(c, {0, 0.12, Near(700), 0.2}, 1500, 0.8, 0.5);
       Harp(c, {0.02, 0.04, PitchOf("D5"), 0.3});
     }},
    {"fight_turn", -25, 0.6, 0.8, 1,
     [](Canvas& c, int) {
       Drum(c, {0, 0.5, 95, 0.5});
       Knock(c, {0, 0.1, 380, 0.3});
     }},
    {"fight_fuse", -30, 1, 0.2, 2,
     [](Canvas& c, int) {
       // Fills the whole second of the effect, while the crackle below is spread over the first
       // 0.9 so that its last knock isn't cut off.
       Wind(c, {0, 1, 5200, 0.4}, 4300, 0.9, 0.3);
       Splinters(c, 0, 0.9, 4200, 6, 0.1);
     }},
    {"fight_tick", -25, 0.2, 0.2, 1, [](Canvas& c, int) { Knock(c, {0, 0.08, 1250, 0.5}); }},
    {"fight_death", -17, 1.4, 1.5, 2,
     [](Canvas& c, int) {
       Thud(c, 0, 70, 0.7);
       // Slide, growl and thud share the value 70, which ties the three layers to one low pitch.
       Slide(c, {0.02, 1.1, Near(620), 0.35}, 70);
       Growl(c, {0.05, 0.9, Near(220), 0.25}, 70);
       Splinters(c, 0.05, 0.6, 900, 10, 0.3);
     }},

    // Weapons
    {"fight_swing", -23, 0.4, 0.5, 3, [](Canvas& c, int) { Wind(c, {0, 0.32, Near(450), 0.6}, 2200, 0.6, 0.65); }},
    {"fight_blow", -19, 0.5, 0.7, 3,
     [](Canvas& c, int) {
       Thud(c, 0, 80, 0.9);
       Wind(c, {0, 0.15, Near(1800), 0.8}, 400, 0.9, 0.05);
     }},
    {"fight_blade", -19, 0.6, 0.8, 3,
     [](Canvas& c, int) {
       Wind(c, {0, 0.12, Near(6000), 0.3}, 2500, 0.6, 0.2);
       // Two metal layers, slightly apart in time and panned to opposite sides. Their separate
       // detuning changes the ratio between them, so the clang has a different colour from take to
       // take.
       Metal(c, {0.015, 0.6, Near(1250), 0.5, 0.1, 0.4});
       Metal(c, {0.02, 0.45, Near(2900), 0.2, -0.1, 0.4});
       Thud(c, 0.02, 95, 0.35);
     }},
    {"fight_smash", -18.5, 0.8, 0.9, 2,
     [](Canvas& c, int) {
       Drum(c, {0, 0.6, Near(55), 0.6});
       Thud(c, 0.005, 90, 0.8);
       Splinters(c, 0.03, 0.55, 620, 16, 0.9);
     }},
    {"fight_claws", -18, 0.5, 0.5, 2,
     [](Canvas& c, int) {
       // The pan follows the time: the three scratches sit at -0.3, 0.02 and 0.34, so the claws
       // rake from left to right.
       for (double at : {0.0, 0.08, 0.16}) Wind(c, {at, 0.1, Near(4200), 0.7, at * 4 - 0.3, 0.2}, 900, 0.25, 0.15);
       Thud(c, 0.2, 110, 0.35);
     }},
    {"fight_arrow", -21, 0.5, 0.5, 2,
     [](Canvas& c, int) {
       Lute(c, {0, 0.03, Near(165), 0.6, -0.2, 0.2});
       Knock(c, {0, 0.05, Near(700), 0.25, -0.2, 0.2});
       // Takes over at 0.03, exactly when the plucked string ends.
       Wind(c, {0.03, 0.4, Near(2900), 0.35}, 2100, 0.06, 0.3);
     }},
    {"fight_gun", -18, 0.7, 1.1, 2,
     [](Canvas& c, int) {
       // The shot comes in stages: a crack of 0.06 seconds, a lower body from 0.01 to 0.17, then
       // the click at 0.16.
       Wind(c, {0, 0.06, 5000, 1.4}, 2500, 0.9, 0.02);
       Wind(c, {0.01, 0.16, Near(900), 1}, 250, 0.7, 0.02);
       Knock(c, {0.16, 0.05, Near(1900), 0.15});  // the hammer springs back
     }},
    {"fight_crit", -18, 1, 1, 1,  // under the blow itself
     [](Canvas& c, int) {
       Drum(c, {0, 0.8, 46, 0.8});
       Thud(c, 0, 62, 0.8);
       Wind(c, {0, 0.35, 1100, 0.5}, 140, 0.7, 0.04);
     }},

    // Spells
    {"fight_shot", -21, 0.6, 0.8, 2,
     [](Canvas& c, int) {
       Slide(c, {0, 0.35, Near(1500), 0.5}, 420);
       Run(c, Bell, 0, 0.03, "A5 E5", 0.12, 0.4);
     }},
    {"fight_hit", -18, 0.65, 1, 2,
     [](Canvas& c, int) {
       Slide(c, {0, 0.5, Near(900), 0.7}, 90);
       Thud(c, 0, 82, 0.4);
       Metal(c, {0, 0.5, Near(880), 0.15});
     }},
    {"fight_charm", -21, 1, 1.4, 2,
     [](Canvas& c, int take) {
       // Both takes use the same three notes and end on F#6; only the order of the first two
       // changes.
       Run(c, Bell, 0, 0.06, take ? "B5 E6 F#6" : "E5 B5 F#6", 0.25, 0.8);
       Wind(c, {0, 0.7, 1200, 0.12}, 3600, 0.4, 0.4);
     }},
    {"fight_shield", -18, 0.8, 1, 2,
     [](Canvas& c, int) {
       Thud(c, 0, 130, 0.6);
       Metal(c, {0, 0.8, Near(523), 0.35});
       Metal(c, {0.01, 0.5, Near(1870), 0.15});
     }},
    {"fight_shield_up", -22, 1, 1.2, 1,
     [](Canvas& c, int) {
       Run(c, Bell, 0, 0.05, "D5 F#5 A5 D6 F#6", 0.2, 0.8);
       Wind(c, {0, 0.5, 900, 0.15}, 3200, 0.5, 0.8);
     }},
    {"fight_shatter", -21, 0.8, 0.8, 2,
     [](Canvas& c, int) {
       Knock(c, {0, 0.06, Near(1300), 0.6});
       Metal(c, {0, 0.4, Near(1046), 0.15});
       Splinters(c, 0, 0.5, 2600, 16, 0.35);
     }},
    {"fight_swap", -21, 0.8, 0.8, 1,
     [](Canvas& c, int) {
       // The two winds mirror each other: opposite sides, and the pitches 500 and 1900 exchanged.
       // Change them as a pair, or the swap no longer sounds symmetrical.
       Wind(c, {0, 0.6, 500, 0.5, -0.6}, 1900, 0.4, 0.4);
       Wind(c, {0.08, 0.6, 1900, 0.5, 0.6}, 500, 0.4, 0.6);
       Run(c, Harp, 0.1, 0.08, "D5 A5 D5", 0.15, 0.3);
     }},
    {"fight_wobble", -21, 1, 1, 1,
     [](Canvas& c, int) {
       for (int turn = 0; turn < 6; ++turn)
         Slide(c, {0.12 * turn, 0.2, turn % 2 ? 520.0 : 390.0, 0.4}, turn % 2 ? 390 : 520);
     }},
    {"fight_heal", -20, 1.6, 1.5, 1,
     [](Canvas& c, int) {
       Run(c, Harp, 0, 0.06, "D4 A4 D5 F#5 A5", 0.3);
       for (const char* tone : {"D4", "A4", "D5"}) Choir(c, {0.05, 0.6, PitchOf(tone), 0.06});
     }},
    {"fight_dark", -18, 1.5, 1.6, 1,
     [](Canvas& c, int) {
       Growl(c, {0, 1, Near(130), 0.25}, 75);
       Wind(c, {0, 1.2, Near(500), 0.6}, 1300, 0.2, 0.5);
       Drum(c, {0, 0.7, 46, 0.5});
     }},
    {"fight_fire", -18, 1.2, 0.8, 1,
     [](Canvas& c, int) {
       Wind(c, {0, 1.1, Near(320), 0.9}, 1100, 0.9, 0.2);
       Splinters(c, 0.05, 1, 2400, 26, 0.3);
     }},
    {"fight_blast", -15, 1.3, 1.4, 2,
     [](Canvas& c, int) {
       Blast(c, 0, 0.8);
       Splinters(c, 0.08, 0.8, 900, 14, 0.2);
     }},
    {"fight_frost", -19, 0.95, 1.2, 1,
     [](Canvas& c, int) {
       Splinters(c, 0, 0.4, 3200, 14, 0.35);
       // Same pattern as Coins, with bells: the callback sets how long one crystal rings, apart
       // from the 0.6 over which they are strewn.
       Scatter(c, {0, 0.6, 2900, 0.12}, 7, [](Canvas& canvas, Note crystal) {
         crystal.seconds = 0.5;
         Bell(canvas, crystal);
       });
       Thud(c, 0, 110, 0.45);
     }},
    {"fight_thunder", -15, 1.8, 1.8, 2,
     [](Canvas& c, int) {
       // Later cracks are weaker: the loudness is 0.9, 0.74 and 0.46. The formula reaches zero at
       // 0.225, so a crack added there or later would need another one.
       for (double at : {0.0, 0.04, 0.11}) Wind(c, {at, 0.12, Near(3800), 0.9 - 4 * at}, 1200, 0.9, 0.02);
       Blast(c, 0.05, 0.6);
       Wind(c, {0.2, 1.5, Near(140), 0.9}, 60, 0.7, 0.2);
     }},
    {"fight_venom", -20, 1.1, 0.8, 1,
     [](Canvas& c, int) {
       // Drop already has the shape of a callback, so it is passed directly and keeps the note
       // length it is handed.
       Scatter(c, {0, 0.9, 320, 0.5}, 14, Drop);
       Wind(c, {0, 0.9, Near(4200), 0.2}, 2600, 0.7, 0.15);
       Growl(c, {0, 0.5, 120, 0.05}, 70);
     }},
    {"fight_light", -19, 1.8, 1.8, 1,
     [](Canvas& c, int) {
       for (const char* tone : {"D4", "F#4", "A4", "D5"}) Choir(c, {0, 0.9, PitchOf(tone), 0.09, 0, 0.6});
       Run(c, Bell, 0.05, 0.1, "D6 A6", 0.2, 1.3);
     }},
    {"fight_wind", -19, 1.5, 1, 1,
     [](Canvas& c, int) {
       Wind(c, {0, 1.3, 420, 0.7, -0.4}, 1200, 0.12, 0.5);
       Wind(c, {0.15, 1.2, 950, 0.4, 0.4}, 480, 0.1, 0.4);
     }},
    {"fight_water", -21, 1.4, 1.2, 1,
     [](Canvas& c, int) {
       Scatter(c, {0, 1, 900, 0.4}, 18, Drop);
       Wind(c, {0, 1.1, 1500, 0.12}, 2600, 0.9, 0.3);
     }},
    {"fight_glass", -19, 0.7, 0.7, 2,
     [](Canvas& c, int) {
       Knock(c, {0, 0.05, Near(1500), 0.5});
       Coins(c, 0, 0.35, 9, 0.3);
       Scatter(c, {0.08, 0.4, 700, 0.3}, 5, Drop);
     }},

    // The weather of a spell, again and again while it lasts
    {"fight_rumble", -25, 4, 1.5, 1,
     [](Canvas& c, int) {
       // This layer spans the full 4 seconds, while the second wind stops at 3.7 and the last drum
       // at 3.1, so only the low wind reaches the point where the sound repeats.
       Wind(c, {0, 4, 150, 0.9}, 90, 0.8, 0.4);
       Wind(c, {0.3, 3.4, 420, 0.5, -0.4}, 260, 0.5, 0.4);
       for (double at : {0.4, 0.75, 1.3, 2.2}) Drum(c, {at, 0.9, Near(52), 0.2});
     }},
    {"fight_storm", -24, 4, 1, 1,
     [](Canvas& c, int) {
       Wind(c, {0, 4, 600, 0.7, -0.4}, 1100, 0.12, 0.5);
       // Enters at 0.3 and ends at 3.9, inside the 4 seconds, on the opposite side from the first
       // wind.
       Wind(c, {0.3, 3.6, 1100, 0.5, 0.4}, 520, 0.1, 0.4);
     }},
};
