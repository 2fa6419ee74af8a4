/*
 * Draws small SVG texts and compares the result with sketches made of characters. Sketch wraps the
 * shapes in a drawing, renders it and reads only the opacity of sixteen pixels, so colours are not
 * compared here. Further tests cover rounded corners, the packaged art and drawings shown inside
 * others. The last one compares the row functions that blend pixels when they handle a run at once
 * and pixel by pixel.
 */
#include "engine/drawing/Svg.h"

#include <gmock/gmock.h>

#include "engine/drawing/PixelRows.h"
#include "engine/system/Files.h"
#include "engine/system/Resources.h"
#include "harness/Problems.h"

namespace {

/// A drawing of 4 by 4 units, eleven pixels each, read in the middle of each unit: '#' is solid, '+' in between.
std::string Sketch(const std::string& shapes) {
  ImageRef image = DrawSvg(R"(<svg width="8" height="4" viewBox="0 0 4 4">)" + shapes + "</svg>", 44, 44);
  std::string sketch;
  // The samples lie at pixels 5, 16, 27 and 38, each the middle of its eleven, well away from the
  // softened edges between units.
  for (int y = 5; y < 44; y += 11) {
    if (y > 5) sketch += ' ';
    for (int x = 5; x < 44; x += 11) {
      std::uint32_t alpha = image->Row(y)[x] >> 24;
      sketch += alpha == 255 ? '#' : alpha == 0 ? '.' : '+';
    }
  }
  return sketch;
}

}  // namespace

TEST(Svg, DrawsEachKindOfShapeAndPaint) {
  // Solid up to 30 %, clear from 70 % and in between a blend. On the rectangle of three rows
  // below, the rows' middles lie at 17, 50 and 83 % and give '#', '+' and '.'.
  const std::string fade = R"(<stop offset="30%" stop-color="#fff"/><stop offset=".7" stop-opacity="0"/>)";
  // Each sketch lists four rows from the top. The dashes "1 2" paint 0 to 1, skip to 3 and paint
  // to 4: "#..#". In the turned group a point (x, y) lands at (4 - y, x), so the rectangle scaled
  // to 3 by 1 fills the last column for three rows. A corner radius of 9 is cut to half the side,
  // which makes a circle. The lone "L" without numbers must draw nothing and do no harm.
  const std::pair<std::string, std::string> cases[] = {
      {R"(<rect x="1" width="2" height="1"/>)", ".##. .... .... ...."},
      {R"(<rect width="4" height="4" rx="9"/>)", ".##. #### #### .##."},
      {R"(<ellipse cx="2" cy="1.5" rx="2" ry=".6" opacity=".5"/>)", ".... ++++ .... ...."},
      {R"(<polygon points="0,0 4.5,0 0,4.5"/>)", "#### ###. ##.. #..."},
      {R"(<path d="m1,1h2v1h-2zv2l-1-0 0-2"/>)", ".... ###. #... ...."},
      {R"(<path d="M0 0H4V4H0ZM1 1H3V3H1Z" fill-rule="evenodd"/>)", "#### #..# #..# ####"},
      {R"(<path d="M0 2A2 2 0 0 1 4 2"/>)", ".##. #### .... ...."},
      {R"(<path d="M0 2Q1 -1 2 2T4 2"/>)", ".... ##.. ..## ...."},
      {R"(<path d="M0 2C0 -1 2 -1 2 2S4 5 4 2"/>)", "##.. ##.. ..## ..##"},
      {R"(<path d="M0 .5H4" stroke="#000" stroke-dasharray="1 2"/>)", "#..# .... .... ...."},
      {R"(<g fill="none" stroke="#000"><path d="M1 1.5H3V3" stroke-linecap="square" stroke-width="1.4"/></g>)",
       ".... #### ..## ..##"},
      {R"x(<g transform="translate(4,0) rotate(90)"><rect width="1" height="1" transform="scale(3 1)"/></g>)x",
       "...# ...# ...# ...."},
      {R"x(<rect y="1" width="4" height="3" fill="url(#a)"/><linearGradient id="a" x2="0" y2="100%">)x" + fade +
           "</linearGradient>",
       ".... #### ++++ ...."},
      {R"x(<rect width="3" height="1" fill="url(#a)"/><radialGradient id="a">)x" + fade + "</radialGradient>",
       "+#+. .... .... ...."},
      {R"(<circle cx="2" cy="2" r="999"/><path d="M0 0L"/>)", "#### #### #### ####"},
  };
  for (const auto& [shapes, sketch] : cases) EXPECT_EQ(Sketch(shapes), sketch) << shapes;
}

TEST(Svg, RoundsTheCornersOfAPortrait) {
  ImageRef image = DrawSvg(R"(<svg class="rounded" width="1" height="1"><rect width="1" height="1"/></svg>)", 80, 80);
  auto alpha = [&](int x, int y) { return image->Row(y)[x] >> 24; };
  for (int corner : {0, 79}) EXPECT_EQ(alpha(corner, 0) + alpha(corner, 79), 0);
  // Joining the values with & gives 255 only if all four edges are fully solid there, so the
  // rounding must end within ten pixels of each corner.
  for (int side : {10, 40, 69}) EXPECT_EQ(alpha(side, 0) & alpha(side, 79) & alpha(0, side) & alpha(79, side), 255);
}

TEST(Svg, AllArtKeepsToWhatCanBeDrawn) {
  for (const std::string& path : Resources::Under("art"))
    if (path.ends_with(".svg")) EXPECT_TRUE(DrawSvg(*Resources::Bytes(path), 16, 16)) << path;
  // The complaint about the unsupported element has to be announced before the drawing that causes
  // it.
  Problems::Expect("<text>");
  Sketch("<text>Hello</text>");
}

TEST(Svg, ShowsADrawingInsideAnother) {
  Files::UseScratchFolders();
  const std::string packaged = Files::AssetsFolder(), assets = Files::DataFolder() + "/assets";
  // Half a sheet, solid on the left and clear on the right, of which much lies outside.
  Files::Write(assets + "/art/cards/half.svg", R"x(<svg width="20" height="20"><rect y="-90" width="90" height="100"
      fill="url(#a)"/><linearGradient id="a" gradientUnits="userSpaceOnUse" x1="10" x2="10.01">
      <stop stop-color="#fff"/><stop offset="1" stop-opacity="0"/></linearGradient></svg>)x");
  Files::Write(assets + "/art/cards/framed.svg",
               R"(<svg viewBox="0 0 4 4"><image href="../cards/half.svg" width="4" height="4"/></svg>)");
  Files::Write(assets + "/art/cards/mirror.svg",
               R"(<svg viewBox="0 0 4 4"><image href="../cards/mirror.svg" width="4" height="4"/></svg>)");
  Files::Write(Files::DataFolder() + "/secret.svg", R"(<svg width="1" height="1"><rect width="1" height="1"/></svg>)");
  Files::SetAssetsFolder(assets);

  // Of the sheet of 20 by 20 only the upper left quarter is solid, as the rectangle ends at y = 10
  // and its paint at x = 10. Shown 2 by 2 units large from (1, 1), that quarter fills just the
  // unit at (1, 1).
  EXPECT_EQ(Sketch(R"(<image href="../cards/half.svg" x="1" y="1" width="2" height="2"/>)"), ".... .#.. .... ....");
  // Two levels of nesting: the solid quarter covers 2 by 2 units, the turn moves it to the upper
  // right, and the group's opacity makes it '+'.
  EXPECT_EQ(Sketch(R"x(<g transform="translate(4,0) rotate(90)" opacity=".5">
                         <image href="../../cards/framed.svg" width="4" height="4"/></g>)x"),
            "..++ ..++ .... ....");
  // Both drawings have a gradient called "a". Each must use its own: a mix-up would change the
  // solid '#' above or the half-clear row below.
  EXPECT_EQ(Sketch(R"x(<image href="../cards/half.svg" width="2" height="2"/><linearGradient id="a">
                       <stop stop-opacity=".5"/></linearGradient><rect y="3" width="4" height="1" fill="url(#a)"/>)x"),
            "#... .... .... ++++");
  EXPECT_EQ(Sketch(R"(<image href="../cards/half.svg" x="-9" width="4" height="4"/>)"), ".... .... .... ....");
  // A drawing that contains itself, one that doesn't exist and one outside the assets: all must
  // leave the picture empty with a complaint, and the first must not recurse for ever.
  for (const char* path : {"cards/mirror.svg", "cards/none.svg", "../secret.svg"}) {
    Problems::Expect("can't show");
    EXPECT_EQ(Sketch("<image width='4' height='4' href='../" + std::string(path) + "'/>"), ".... .... .... ....");
  }
  Files::SetAssetsFolder(packaged);
}

TEST(PixelRows, EightAtATimeGiveWhatOneAtATimeWould) {
  Image image(21, 2);
  // The first eight pixels keep full opacity, and later ones vary: i = 8 gives 296 % 256 = 40. So
  // runs of solid pixels are tried as well as mixed ones.
  for (unsigned i = 0; i < image.pixels.size(); ++i)
    image.pixels[i] = PixelRows::Weakened(0xff000000 | i * 0x9e3779b9, i < 8 ? 255 : i * 37 % 256);
  auto both = [&](auto work) {
    // A run of 19 is two groups of eight and three left over, so the handling of the rest is tried
    // too. Both copies must start equal, since blending depends on what is already there.
    std::vector<std::uint32_t> together(image.Row(1), image.Row(1) + 19), apart = together;
    work(together.data(), 0, 19);
    for (int i = 0; i < 19; ++i) work(&apart[i], i, 1);
    EXPECT_EQ(together, apart);
  };
  both([&](std::uint32_t* to, int at, int count) { PixelRows::Blend(to, image.Row(0) + at, count, {}); });
  both([&](std::uint32_t* to, int at, int count) { PixelRows::Blend(to, image.Row(0) + at, count, {9, 50, 99, 99}); });
  both([&](std::uint32_t* to, int, int count) { PixelRows::Cover(to, count, 0x80402010); });
  // A single pixel has to begin where the run would have arrived, so its start is moved on by as
  // many steps as it has pixels before it.
  both([&](std::uint32_t* to, int at, int count) {
    PixelRows::ReadSmooth(to, count, image, {at * 70000, at * 3000, 70000, 3000});
  });
}
