// Makes the game's sounds from nothing but numbers: `dornvale-sounds assets/sounds` (needs `oggenc` of vorbis-tools).
// Every instrument and effect below adds to a canvas; music canvases are rings, so that loops have no seam.

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <filesystem>
#include <functional>
#include <numbers>
#include <sstream>
#include <string>
#include <vector>

namespace {

// Samples per second. The -R option in Save's command has to name the same rate, or everything
// plays at the wrong speed and pitch.
constexpr double kRate = 44100;
constexpr double kTurn = 2 * std::numbers::pi;

// A linear congruential generator that relies on unsigned wrap-around. Dividing by 2^31 and taking
// away 1 maps the state to -1 up to just below 1. The start value is fixed and the one stream is
// shared, so each run gives the same sounds, but a new or moved noisy sound changes the noise of
// those drawn after it.
double Noise() {
  static std::uint32_t state = 1;
  state = state * 1664525u + 1013904223u;
  return state / 2147483648.0 - 1;
}

// Two equally long tracks of samples, left and right, to which sounds are added without any limit
// on loudness; Save scales the sum at the end.
struct Canvas {
  bool isRing = false;
  std::array<std::vector<double>, 2> sides;

  Canvas(double seconds, bool isRing) : isRing(isRing) {
    for (auto& side : sides) side.resize(static_cast<std::size_t>(seconds * kRate));
  }

  std::size_t Size() const { return sides[0].size(); }

  /// `pan`: -1 left, 1 right.
  void Add(std::size_t place, double value, double pan) {
    // On a ring, a note that outlasts the end goes on at the beginning. On a plain canvas the next
    // line drops what lies past the end.
    if (isRing) place %= Size();
    if (place >= Size()) return;
    // In the middle both sides get the full value; panning only weakens the far side. A pan of
    // -0.6 gives left 1 and right 0.4.
    sides[0][place] += value * (1 - std::max(0.0, pan));
    sides[1][place] += value * (1 + std::min(0.0, pan));
  }

  template <class Wave>
  void Draw(double at, double seconds, double pan, Wave wave) {
    // wave is called once per sample, with t rising from 0 and never reaching seconds, even where
    // Add drops the result. Pluck, Flute and Wind depend on this, because their lambdas carry
    // state from one sample to the next.
    auto first = static_cast<std::size_t>(at * kRate), count = static_cast<std::size_t>(seconds * kRate);
    for (std::size_t i = 0; i < count; ++i) Add(first + i, wave(static_cast<double>(i) / kRate), pan);
  }
};

// Instruments

/// A harp or lute string: a burst of noise that runs round and loses its edge.
void Pluck(Canvas& canvas, double at, double pitch, double loud, double pan = 0, double seconds = 2.5) {
  // One turn of the string is one period of the note: 44100 / 440 = 100.2, cut to 100 samples.
  std::vector<double> string(static_cast<std::size_t>(kRate / pitch));
  // Strength of the low-pass that softens the noise. It grows with the pitch, 0.25 at 220 Hz, and
  // stays at 0.45 from about 395 Hz up. middle first sums the points and then becomes their mean,
  // which is taken out when the string is read because it would not sound but shift the whole
  // wave.
  double soft = 0, middle = 0, edge = std::min(0.45, kTurn * pitch * 8 / kRate);
  for (double& point : string) middle += point = soft += edge * (Noise() - soft);
  middle /= static_cast<double>(string.size());
  // The string holds whole samples only: read it a little faster or slower to be in tune.
  double pace = (static_cast<double>(string.size()) + 0.5) * pitch / kRate, passed = 0, before = 0, now = 0;
  std::size_t place = 0;
  canvas.Draw(at, seconds, pan, [&](double t) {
    // Moves on by whole samples; the fraction left in passed then blends before and now.
    for (passed += pace; passed >= 1; --passed) {
      std::size_t next = (place + 1) % string.size();
      before = now;
      now = string[place] - middle;
      // Averaging with the next point wears off the high overtones first, and 0.997 lets the whole
      // note fade. Both work around middle, so the string settles there.
      string[place] = middle + 0.997 * (0.5 * (string[place] + string[next]) - middle);
      place = next;
    }
    // Rises within 1/700 second and falls over the last tenth, so that neither end clicks.
    return 3 * loud * (before + (now - before) * passed) * std::min({1.0, t * 700, (seconds - t) * 10});
  });
}

void Bell(Canvas& canvas, double at, double pitch, double loud, double seconds = 1.5, double pan = 0) {
  canvas.Draw(at, seconds, pan, [=](double t) {
    double value = 0;
    // Each row is a frequency ratio, a share of the loudness and a speed of decay; higher partials
    // die sooner. Decay is scaled to the length: whatever seconds is, the lowest partial ends at
    // exp(-4.5), about 1 per cent.
    constexpr double kPartials[][3] = {{1, 1, 3}, {2.0, 0.5, 5}, {2.76, 0.3, 8}, {5.4, 0.15, 14}};
    for (auto [ratio, part, decay] : kPartials)
      value += part * std::sin(kTurn * pitch * ratio * t) * std::exp(-decay * t * 1.5 / seconds);
    return 0.5 * loud * value * std::min(1.0, t * 500) * std::min(1.0, (seconds - t) * 20);
  });
}

// Loudness from 0 up to 1 over attack seconds and back to 0 over release. A note shorter than the
// two together never gets to 1: a flute note of 0.1 seconds peaks at about 0.56.
double Swell(double t, double seconds, double attack, double release) {
  return std::min({1.0, t / attack, (seconds - t) / release});
}

void Pad(Canvas& canvas, double at, double pitch, double loud, double seconds) {
  for (double pan : {-0.6, 0.6})
    canvas.Draw(at, seconds, pan, [=](double t) {
      // The two voices are detuned by 0.09 per cent either way, 439.6 and 440.4 Hz for an A4, so
      // they drift slowly against each other and sound wide.
      double turn = kTurn * pitch * (1 + 0.0015 * pan) * t;
      return 0.2 * loud * Swell(t, seconds, 0.7, 0.9) *
             (std::sin(turn) + 0.35 * std::sin(2 * turn) + 0.12 * std::sin(3 * turn));
    });
}

void Flute(Canvas& canvas, double at, double pitch, double loud, double seconds, double edge = 0.15) {
  double breath = 0;
  canvas.Draw(at, seconds, 0.15, [&](double t) {
    // Vibrato, five times a second, written as a shift of the phase. It deepens over the first
    // second to 0.6 radians, which is 3 Hz up and down at any pitch, so short notes stay nearly
    // straight.
    double turn = kTurn * pitch * t - 0.6 * std::min(1.0, t) * std::cos(kTurn * 5 * t);
    breath += 0.2 * (Noise() - breath);
    double tone = std::sin(turn) + edge * std::sin(2 * turn) + edge * 0.7 * std::sin(3 * turn);
    return 0.4 * loud * Swell(t, seconds, 0.06, 0.12) * (tone + 0.06 * breath);
  });
}

void Drum(Canvas& canvas, double at, double pitch, double loud, double seconds = 0.4, double pan = 0) {
  canvas.Draw(at, seconds, pan, [=](double t) {
    // The phase of a falling pitch: the second term makes the drum start at 2.2 times its pitch
    // and drop towards it within about a tenth of a second.
    double turn = kTurn * (pitch * t + pitch * 0.04 * (1 - std::exp(-t * 30)));
    double skin = Noise() * std::exp(-t * 120) * 0.3;
    return loud * (std::sin(turn) + skin) * std::exp(-t * 4 / seconds) * std::min(1.0, t * 1000);
  });
}

/// Moving air: noise through a band that glides from one pitch to another.
void Wind(Canvas& canvas, double at, double seconds, double from, double to, double loud, double pan = 0) {
  double low = 0, band = 0;
  canvas.Draw(at, seconds, pan, [&](double t) {
    // Glides by equal ratios, as the ear hears pitch: from 500 to 2200 Hz the halfway point is
    // about 1049, not 1350. Both ends have to be above 0.
    double pitch = from * std::pow(to / from, t / seconds);
    double step = 2 * std::sin(std::numbers::pi * pitch / kRate);
    // A state variable filter: low and band feed each other, and step sets the pitch that gets
    // through. low is updated first, from the band of the sample before; swapping the lines
    // changes the filter. The factor 0.5 is the damping, and a smaller one would make the wind
    // whistle.
    low += step * band;
    band += step * (Noise() - low - 0.5 * band);
    double shape = std::sin(std::numbers::pi * t / seconds);
    return loud * band * shape * shape;
  });
}

/// Wood, stone or a card on the table: a very short knock with a pitch.
void Knock(Canvas& canvas, double at, double pitch, double loud, double seconds = 0.06) {
  canvas.Draw(at, seconds, 0, [=](double t) {
    double value = std::sin(kTurn * pitch * t) + 0.4 * std::sin(kTurn * pitch * 2.4 * t) + 0.25 * Noise();
    return loud * value * std::exp(-t * 5 / seconds) * std::min(1.0, t * 2000);
  });
}

/// A hall around it all.
void Echo(Canvas& canvas, double wet) {
  // Delays in seconds, chosen apart from each other so that the repeats don't fall together into
  // one audible beat.
  constexpr double kCombs[] = {0.0297, 0.0371, 0.0411, 0.0437};
  constexpr double kSmears[] = {0.005, 0.0017};
  for (std::size_t side = 0; side < 2; ++side) {
    auto& dry = canvas.sides[side];
    std::vector<double> hall(dry.size());
    // The right side's delays are 3.7 per cent longer, so its echoes differ from the left's and
    // the hall sounds wide.
    double shift = side == 0 ? 1 : 1.037;
    // A loop goes round twice: the second time its end rings on in its beginning.
    std::size_t rounds = canvas.isRing ? 2 : 1;
    for (double delay : kCombs) {
      std::vector<double> ring(static_cast<std::size_t>(delay * shift * kRate));
      double dull = 0;
      // Each place is read before it is written, so a value comes back after exactly ring.size()
      // samples.
      for (std::size_t i = 0, place = 0; i < rounds * dry.size(); ++i, place = (place + 1) % ring.size()) {
        // Smooths what goes round again, so high tones die away sooner than low ones. The feedback
        // of 0.78 has to stay below 1, or the echo would grow instead of fading.
        dull += 0.6 * (ring[place] - dull);
        // The first round of a loop only fills the delay line and adds nothing; the second is the
        // one heard. 0.25 shares the loudness among the four combs.
        hall[i % dry.size()] += (i < dry.size() && canvas.isRing ? 0 : 0.25) * ring[place];
        ring[place] = dry[i % dry.size()] + 0.78 * dull;
      }
    }
    // Allpass filters: they blur the echoes in time without favouring a pitch. They read from a
    // copy, because hall is overwritten on the way and a loop needs the input again in its second
    // round, whose values replace the first's.
    for (double delay : kSmears) {
      std::vector<double> ring(static_cast<std::size_t>(delay * shift * kRate));
      auto source = hall;
      for (std::size_t i = 0, place = 0; i < rounds * dry.size(); ++i, place = (place + 1) % ring.size()) {
        double late = ring[place], now = source[i % dry.size()] + 0.5 * late;
        ring[place] = now;
        hall[i % dry.size()] = late - 0.5 * now;
      }
    }
    // Only now may dry change, since all the combs read it.
    for (std::size_t i = 0; i < dry.size(); ++i) dry[i] += wet * hall[i];
  }
}

// Notes

/// "A4", "Bb3", "F#5" in hertz.
double Pitch(const std::string& note) {
  // The index in this string is the number of semitones above C, with spaces for the black keys: C
  // 0, E 4, F 5, A 9, B 11.
  static const std::string kSteps = "C D EF G A B";
  int step = static_cast<int>(kSteps.find(note[0]));
  if (note[1] == '#') ++step;
  if (note[1] == 'b') --step;
  int octave = note.back() - '0';
  // A4 is the reference. For Bb3 step is 10, which gives 440 * 2^(1/12 - 1) = 233.1 Hz. The octave
  // is the last character, so it has a single digit.
  return 440 * std::pow(2, (step - 9) / 12.0 + octave - 4);
}

std::vector<std::string> Words(const std::string& text) {
  std::istringstream stream(text);
  std::vector<std::string> words;
  for (std::string word; stream >> word;) words.push_back(word);
  return words;
}

/// "A4:2 -:1 B4:1": each note with its beats.
void Melody(const std::string& text, double beat, const std::function<void(double, double, double)>& play) {
  double at = 0;
  for (const std::string& word : Words(text)) {
    std::size_t colon = word.find(':');
    double seconds = std::stod(word.substr(colon + 1)) * beat;
    if (word[0] != '-') play(at, Pitch(word.substr(0, colon)), seconds);
    // Rests move the time on as well. At 76 beats a minute "G4:.5" takes about 0.39 seconds.
    at += seconds;
  }
}

// Music

struct Tune {
  const char* name;
  double beatsPerMinute;
  int beatsPerBar;
  const char* chords;  // a chord of three notes for each bar, lowest first
  const char* melody;
  // Chooses the accompaniment and the instruments of the melody in Play.
  enum { Calm, Battle, Bright, Still } mood;
};

const Tune kTunes[] = {
    {"background_main_1", 76, 4, "D3 F3 A3  C3 E3 G3  F3 A3 C4  C3 E3 G3  D3 F3 A3  G3 B3 D4  A2 C3 E3  D3 F3 A3",
     "A4:1.5 G4:.5 F4:1 E4:1  E4:1 G4:1 C5:2  A4:1.5 G4:.5 F4:2  G4:1 E4:1 C4:2 "
     "D4:1 F4:1 A4:1 D5:1  B4:1.5 A4:.5 G4:2  A4:1 C5:1 B4:.5 A4:.5 E4:1  D4:3 -:1",
     Tune::Calm},
    {"background_main_2", 84, 3,
     "G3 B3 D4  F3 A3 C4  C3 E3 G3  G3 B3 D4  E3 G3 B3  F3 A3 C4  C3 E3 G3  D3 F3 A3  G3 B3 D4  F3 A3 C4  "
     "A2 C3 E3  G3 B3 D4",
     "B4:2 D5:1  C5:1 A4:2  G4:1 E4:1 G4:1  D4:3  E4:1 G4:1 B4:1  A4:2 C5:1  G4:2 E4:1  F4:1 A4:1 D5:1 "
     "B4:2 G4:1  A4:1 C5:1 A4:1  E5:1 C5:1 A4:1  G4:3",
     Tune::Calm},
    {"background_battle_1", 112, 4,
     "A2 C3 E3  A2 C3 E3  F2 A2 C3  G2 B2 D3  A2 C3 E3  A2 C3 E3  D3 F3 A3  E3 G#3 B3 "
     "A2 C3 E3  F2 A2 C3  G2 B2 D3  C3 E3 G3  D3 F3 A3  F2 A2 C3  E3 G#3 B3  A2 C3 E3",
     "A4:2 C5:1 B4:1  A4:3 E4:1  F4:2 A4:2  G4:1 B4:1 D5:2  C5:2 B4:1 A4:1  E5:3 D5:1  D5:1 F5:1 E5:1 D5:1 "
     "E5:2 G#4:2  -:16  D5:1.5 E5:.5 F5:2  E5:1 D5:1 C5:2  B4:1 C5:1 D5:1 B4:1  A4:4",
     Tune::Battle},
    {"background_battle_2", 120, 4,
     "D3 F3 A3  C3 E3 G3  Bb2 D3 F3  A2 C#3 E3  D3 F3 A3  C3 E3 G3  Bb2 D3 F3  A2 C#3 E3 "
     "G2 Bb2 D3  D3 F3 A3  G2 Bb2 D3  A2 C#3 E3  Bb2 D3 F3  C3 E3 G3  A2 C#3 E3  D3 F3 A3",
     "-:16  D5:1.5 E5:.5 F5:1 D5:1  E5:2 C5:2  D5:1.5 C5:.5 Bb4:2  A4:3 -:1  G4:1 Bb4:1 D5:2  F5:1 E5:1 D5:2 "
     "Bb4:1 D5:1 G5:2  E5:2 C#5:2  D5:2 F5:2  E5:1 G5:1 E5:2  C#5:2 E5:1 C#5:1  D5:4",
     Tune::Battle},
    {"background_reward", 100, 4,
     "D3 F#3 A3  A2 C#3 E3  G3 B3 D4  A2 C#3 E3  B2 D3 F#3  G3 B3 D4  A2 C#3 E3  D3 F#3 A3",
     "D5:1 F#5:1 A5:2  E5:1 C#5:1 E5:2  D5:1 B4:1 G5:2  F#5:1 E5:3  D5:1 F#5:1 B5:2  A5:1 G5:1 D5:2  E5:1 G5:1 C#5:2 "
     "D5:4",
     Tune::Bright},
    {"background_loader", 70, 4, "D3 A3 E4  F3 C4 G4  C3 G3 D4  G3 D4 A4  Bb2 F3 C4  A2 E3 D4",
     "A4:2 -:2  C5:2 -:2  G4:2 -:2  B4:1 D5:1 -:2  F4:2 -:2  E4:2 -:2", Tune::Still},
};

Canvas Play(const Tune& tune) {
  auto notes = Words(tune.chords);
  double beat = 60 / tune.beatsPerMinute, bar = beat * tune.beatsPerBar;
  // The chords alone set the length: 24 notes are 8 bars, at 76 beats a minute and 4 beats a bar
  // about 25.3 seconds. A melody that is longer would wrap onto the beginning.
  Canvas canvas(bar * static_cast<double>(notes.size() / 3), true);
  for (std::size_t i = 0; i + 2 < notes.size(); i += 3) {
    double at = bar * static_cast<double>(i / 3);
    double chord[] = {Pitch(notes[i]), Pitch(notes[i + 1]), Pitch(notes[i + 2])};
    // Held 0.8 seconds into the next bar, so that the fall of one chord overlaps the rise of the
    // next. The last bar's chord runs on into the first bar through the ring.
    for (double pitch : chord) Pad(canvas, at, pitch, tune.mood == Tune::Battle ? 0.35 : 0.5, bar + 0.8);
    if (tune.mood == Tune::Still) {
      for (int n = 0; n < 3; ++n) Pluck(canvas, at + beat * (1 + n), chord[n] * 2, 0.25, 0.4 * (n - 1), 3);
      continue;
    }
    if (tune.mood == Tune::Battle) {
      // Eight half beats fill a bar of four beats. The lowest chord note repeats, with the highest
      // on the fourth and seventh, and the first and fifth are louder.
      for (int half = 0; half < 8; ++half)
        Pluck(canvas, at + half * beat / 2, chord[half == 3 || half == 6 ? 2 : 0], half % 4 ? 0.35 : 0.5, -0.2, 0.8);
      for (double hit : {0.0, 1.5, 2.0, 3.5}) Drum(canvas, at + hit * beat, 62, hit == 0 ? 0.55 : 0.35, 0.45, -0.1);
      for (double hit : {1.0, 3.0}) Drum(canvas, at + hit * beat, 130, 0.2, 0.25, 0.3);
      continue;
    }
    Pluck(canvas, at, chord[0] / 2, 0.4, 0, 3);
    for (int half = 1; half < tune.beatsPerBar * 2; ++half) {
      // Up and down over the chord: 0 to 2 are its notes an octave higher, 3 and 4 the lower two
      // another octave up. Step 4 is chord[1] * 4. Half beat 0 is left to the bass note above, and
      // a bar of three beats stops after half beat 5.
      constexpr int kFigure[] = {0, 1, 2, 3, 4, 3, 2, 1};
      int step = kFigure[half % 8];
      Pluck(canvas, at + half * beat / 2, chord[step % 3] * (step > 2 ? 4 : 2), 0.22, half % 2 ? 0.35 : -0.35);
    }
  }
  Melody(tune.melody, beat, [&](double at, double pitch, double seconds) {
    if (tune.mood == Tune::Still || tune.mood == Tune::Bright) Bell(canvas, at, pitch, 0.3, 1.8);
    if (tune.mood == Tune::Calm || tune.mood == Tune::Bright) Flute(canvas, at, pitch, 0.3, seconds * 0.97);
    // An octave lower than written and with stronger overtones, closer to a horn than to a flute.
    if (tune.mood == Tune::Battle) Flute(canvas, at, pitch / 2, 0.4, seconds * 0.95, 0.5);
  });
  // Comes last, because the echo is made from all that is on the canvas by then.
  Echo(canvas, 0.35);
  return canvas;
}

// Effects

/// Bells one after another: "C5 E5 G5", `step` seconds apart.
void Chime(Canvas& canvas, double at, const std::string& notes, double step, double loud, double seconds = 1) {
  for (const std::string& note : Words(notes)) {
    Bell(canvas, at, Pitch(note), loud, seconds);
    Pluck(canvas, at, Pitch(note), loud * 0.5, 0, seconds);
    at += step;
  }
}

/// Horns over a drum, the last chord held.
void Fanfare(Canvas& canvas, const std::string& lead, const std::string& chord, double step) {
  double at = 0;
  for (const std::string& note : Words(lead)) {
    Flute(canvas, at, Pitch(note), 0.5, step * 0.9, 0.6);
    Drum(canvas, at, 70, 0.35);
    at += step;
  }
  // The chord starts one step after the last lead note: three notes at 0.2 put it at 0.6 seconds,
  // and it lasts until 1.7. The effect's seconds have to leave room for that.
  for (const std::string& note : Words(chord)) Flute(canvas, at, Pitch(note), 0.35, 1.1, 0.5);
  Drum(canvas, at, 55, 0.7, 0.7);
}

struct Effect {
  const char* name;
  // Goes into the manifest only; Save brings each sound to the same peak whatever this says.
  int volume;  // per cent
  // Length of the whole clip. Echo doesn't make the canvas longer, so the ringing has to fit in
  // here too.
  double seconds;
  // A plain function pointer, so the lambdas in the table can't capture anything.
  void (*draw)(Canvas&);
  double echo = 0.15;
};

const Effect kEffects[] = {
    {"menu_click", 70, 0.15, [](Canvas& c) { Knock(c, 0, 900, 0.5); }},
    {"action_click", 80, 0.3, [](Canvas& c) { Knock(c, 0, 520, 0.6, 0.09), Bell(c, 0.02, 1046, 0.25, 0.25); }},
    {"action_exit", 70, 0.25, [](Canvas& c) { Knock(c, 0, 620, 0.5), Knock(c, 0.07, 420, 0.45, 0.08); }},
    {"login_error", 70, 0.6, [](Canvas& c) { Flute(c, 0, 220, 0.5, 0.18, 0.4), Flute(c, 0.2, 174.6, 0.5, 0.3, 0.4); }},
    {"window_open", 60, 0.45, [](Canvas& c) { Wind(c, 0, 0.35, 500, 2200, 0.6), Knock(c, 0.02, 300, 0.25, 0.1); }},
    {"open_window", 80, 0.4, [](Canvas& c) { Wind(c, 0, 0.14, 1500, 700, 0.5), Knock(c, 0.12, 240, 0.7, 0.12); }},
    {"shop_buy", 80, 0.9,
     [](Canvas& c) {
       for (int i = 0; i < 4; ++i) Bell(c, i * 0.06, 1900 + i * 260, 0.3, 0.5);
     }},
    {"CardStat_Up", 50, 0.2, [](Canvas& c) { Bell(c, 0, 1318, 0.3, 0.18); }},
    {"Open_Chest", 90, 1.5,
     [](Canvas& c) {
       Knock(c, 0, 180, 0.7, 0.15), Wind(c, 0.1, 0.6, 250, 900, 0.5), Chime(c, 0.45, "D5 F#5 A5 D6", 0.08, 0.3);
     },
     0.3},
    {"Task_Complete", 90, 1.4, [](Canvas& c) { Chime(c, 0, "G4 C5 E5 G5", 0.1, 0.4); }, 0.3},
    {"StartArenaBattle", 90, 1.8, [](Canvas& c) { Fanfare(c, "A3 A3 E4", "A3 E4 A4", 0.2); }, 0.3},
    {"Coin", 60, 0.5, [](Canvas& c) { Bell(c, 0, 2093, 0.4, 0.12), Bell(c, 0.06, 2793, 0.4, 0.4); }},
    {"ribbon", 60, 0.5, [](Canvas& c) { Wind(c, 0, 0.45, 900, 3000, 0.6); }},
    {"reward_boss_win", 90, 2.6, [](Canvas& c) { Fanfare(c, "D4 D4 F#4", "D4 F#4 A4 D5", 0.22); }, 0.35},
    {"reward_boss_lose", 90, 2.6, [](Canvas& c) { Fanfare(c, "A3 G3 F3", "D3 F3 A3", 0.35); }, 0.35},
    {"reward_arena_win", 90, 2.6, [](Canvas& c) { Fanfare(c, "C4 E4 G4", "C4 E4 G4 C5", 0.2); }, 0.35},
    {"reward_arena_lose", 90, 2.6, [](Canvas& c) { Fanfare(c, "G3 F3 Eb3", "C3 Eb3 G3", 0.35); }, 0.35},
    {"reward_resources", 80, 0.9,
     [](Canvas& c) {
       for (int i = 0; i < 5; ++i) Bell(c, i * 0.07, 1500 + i % 3 * 500, 0.25, 0.4);
     }},
    {"reward_card_exp", 60, 0.7,
     [](Canvas& c) { Wind(c, 0, 0.5, 600, 2400, 0.3), Chime(c, 0.1, "E5 B5", 0.12, 0.2, 0.4); }},
    {"reward_card_level", 80, 1.1, [](Canvas& c) { Chime(c, 0, "D5 A5 D6", 0.09, 0.35, 0.8); }, 0.3},
    {"reware_card_new", 80, 0.7, [](Canvas& c) { Wind(c, 0, 0.25, 1800, 600, 0.6), Knock(c, 0.22, 200, 0.7, 0.15); }},
    {"reward_card_new_reveal", 90, 1.5,
     [](Canvas& c) { Wind(c, 0, 0.3, 700, 2600, 0.4), Chime(c, 0.2, "A4 E5 A5 C#6", 0.07, 0.35); }, 0.35},
    {"reward_resources_pick", 60, 0.4, [](Canvas& c) { Bell(c, 0, 1760, 0.3, 0.15), Bell(c, 0.07, 2349, 0.3, 0.3); }},
    {"reward_arena_star_inc", 80, 1.0, [](Canvas& c) { Chime(c, 0, "B5 E6", 0.1, 0.35, 0.8); }, 0.3},
    {"reward_arena_star_inc_light", 60, 0.8, [](Canvas& c) { Chime(c, 0, "E6 G#6 B6", 0.05, 0.15, 0.6); }, 0.3},
    {"reward_arena_star_dec", 80, 0.9, [](Canvas& c) { Chime(c, 0, "E5 C5 A4", 0.12, 0.3, 0.6); }, 0.3},
    {"reward_arena_rank_inc", 90, 1.8, [](Canvas& c) { Fanfare(c, "G4 B4", "G4 B4 D5 G5", 0.18); }, 0.3},
    {"reward_arena_rank_dec", 80, 1.6, [](Canvas& c) { Fanfare(c, "E4 C4", "A3 C4 E4", 0.25); }, 0.3},
    {"reward_quest", 80, 1.4, [](Canvas& c) { Chime(c, 0, "C5 G5 E5 C6", 0.1, 0.35); }, 0.3},
    {"reward_daily_task", 80, 1.2, [](Canvas& c) { Chime(c, 0, "F5 A5 C6", 0.1, 0.35); }, 0.3},
    {"new_level", 95, 2.4,
     [](Canvas& c) { Fanfare(c, "D4 A4", "D4 A4 D5 F#5", 0.2), Chime(c, 0.5, "D5 F#5 A5 D6 F#6", 0.1, 0.2); }, 0.35},
    {"fight_card_drop", 70, 0.3, [](Canvas& c) { Drum(c, 0, 95, 0.5, 0.16), Knock(c, 0, 310, 0.6, 0.08); }},
    {"fight_card_flip", 50, 0.3, [](Canvas& c) { Wind(c, 0, 0.16, 1200, 3000, 0.5), Knock(c, 0.14, 700, 0.3, 0.05); }},
    {"fight_card_lift", 50, 0.25, [](Canvas& c) { Wind(c, 0, 0.14, 700, 1700, 0.5), Bell(c, 0.03, 1174, 0.15, 0.2); }},
    {"fight_swing", 70, 0.4, [](Canvas& c) { Wind(c, 0.03, 0.3, 400, 2600, 0.8); }},
    {"fight_blow", 95, 0.6,
     [](Canvas& c) {
       Drum(c, 0, 70, 0.9, 0.3), Knock(c, 0, 240, 0.8, 0.12), Bell(c, 0.01, 2500, 0.16, 0.35),
           Wind(c, 0, 0.2, 3200, 700, 0.5);
     },
     0.2},
    {"fight_shot", 70, 0.6, [](Canvas& c) { Wind(c, 0, 0.45, 2400, 600, 0.6), Bell(c, 0, 880, 0.2, 0.4); }, 0.2},
    {"fight_hit", 90, 0.6,
     [](Canvas& c) { Drum(c, 0, 82, 0.8, 0.35), Wind(c, 0, 0.3, 900, 250, 0.7), Knock(c, 0, 420, 0.4, 0.1); }, 0.25},
    {"fight_charm", 60, 1.0, [](Canvas& c) { Chime(c, 0, "E5 B5 F#6", 0.06, 0.25, 0.8); }, 0.35},
    {"fight_shield", 80, 0.9,
     [](Canvas& c) {
       for (int i = 0; i < 5; ++i) Bell(c, i * 0.03, 2100 + i * 330, 0.25, 0.5);
     },
     0.3},
    {"fight_death", 90, 1.3,
     [](Canvas& c) { Drum(c, 0, 52, 1, 0.7), Wind(c, 0.05, 0.9, 700, 130, 0.8), Flute(c, 0.05, 110, 0.25, 0.7, 0.5); },
     0.35},
};

// Files

void Save(Canvas& canvas, double loudest, const std::string& path) {
  // Starts just above 0 so that a silent canvas doesn't divide by zero. Both sides share one peak,
  // which keeps the balance between them.
  double peak = 1e-9;
  for (const auto& side : canvas.sides)
    for (double value : side) peak = std::max(peak, std::abs(value));
  std::vector<std::int16_t> samples;
  for (std::size_t i = 0; i < canvas.Size(); ++i) {
    // Fades the last 30 milliseconds, 1323 samples, because a sound may be cut off while still
    // ringing: the last chime of Open_Chest would run to 1.69 seconds on a canvas of 1.5. A loop
    // gets no fade, as that would be heard as a gap at the seam.
    double end = canvas.isRing ? 1 : std::min(1.0, static_cast<double>(canvas.Size() - i) / (0.03 * kRate));
    // Left and right alternate, the layout that the encoder expects for two channels.
    for (const auto& side : canvas.sides)
      samples.push_back(static_cast<std::int16_t>(std::lround(side[i] / peak * loudest * end * 32767)));
  }
  // Raw input has no header, so these options describe it: 16 bits, 2 channels, 44100 samples a
  // second. They have to change together with the samples above.
  std::string command = "oggenc -Q -r -B 16 -C 2 -R 44100 -s 1 -q 1 -o '" + path + "' -";
  std::FILE* encoder = popen(command.c_str(), "w");
  if (!encoder) return;
  std::fwrite(samples.data(), 2, samples.size(), encoder);
  // pclose waits for the encoder to end and returns its status. A failure is reported and the
  // remaining sounds are still made.
  if (pclose(encoder) != 0) std::fprintf(stderr, "%s was not written\n", path.c_str());
}

}  // namespace

int main(int count, char** words) {
  std::filesystem::path folder = count > 1 ? words[1] : "assets/sounds";
  std::filesystem::path clips = folder / "SoundBoundles/Bundle", lists = folder / "SoundManifests";
  std::filesystem::create_directories(clips);
  std::filesystem::create_directories(lists);
  // The music's lines are kept by hand, unlike those of the effects. The first number matches how
  // many tunes in kTunes begin with that name, so a new tune needs a change here as well.
  std::string manifest =
      "background_loader 1 60\nbackground_main_ 2 60\nbackground_battle_ 2 60\nbackground_reward 1 60\n";
  for (const Tune& tune : kTunes) {
    Canvas canvas = Play(tune);
    Save(canvas, 0.8, clips / (std::string(tune.name) + ".ogg"));
  }
  for (const Effect& effect : kEffects) {
    Canvas canvas(effect.seconds, false);
    effect.draw(canvas);
    Echo(canvas, effect.echo);
    Save(canvas, 0.8, clips / (std::string(effect.name) + ".ogg"));
    manifest += std::string(effect.name) + " 1 " + std::to_string(effect.volume) + "\n";
  }
  std::FILE* file = std::fopen((lists / "SoundManifest.txt").c_str(), "w");
  if (!file) return 1;
  std::fwrite(manifest.data(), 1, manifest.size(), file);
  // fclose writes out what is still buffered; its result, 0 when that worked, becomes the exit
  // code.
  return std::fclose(file);
}
