/*
 * Turns paths and encoded bytes into pictures and hands out their pixels at the size asked for. A
 * picture has one source: SVG text, decoded pixels in `photo`, or a mapped `file`; `At` chooses by
 * which is set. Bytes pass `SoundSize` before a decoder touches them, whether they come from the
 * art folder through `Get`, `Load` and `Decode`, or through `DecodeWhenSeen`, which puts them on
 * disk and leaves decoding to `At`. Art is shared through the `Loaded` map, and sized images
 * through the `Images` cache under keys that begin with the picture's number.
 */
#include "engine/drawing/Picture.h"

#include <SDL.h>
#include <SDL_image.h>
#include <fcntl.h>
#include <sys/mman.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <filesystem>
#include <tuple>
#include <unordered_map>

#include "engine/drawing/Image.h"
#include "engine/drawing/PixelRows.h"
#include "engine/drawing/Svg.h"
#include "engine/system/Files.h"
#include "engine/system/Resources.h"

namespace {

// At four bytes for each pixel, a picture of 4096 by 4096 takes 64 MiB once decoded. Raster art is
// held to this as well, since `Load` sends it through `Decode`.
constexpr int kLongestSide = 4096;  // of pictures from outside
constexpr std::size_t kLargestFile = 16 << 20;
constexpr int kSmallestArt = 8;  // what is no larger than this may be a plain colour to fill things with

struct FreeSurface {
  void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

/// By path; remembers also what isn't there.
std::unordered_map<std::string, PictureRef>& Loaded() {
  static std::unordered_map<std::string, PictureRef> loaded;
  return loaded;
}

// A null surface, be it from a failed decoder or a failed conversion, ends in the one null check
// below, so callers can pass on what a loader gave them unchecked.
ImageRef FromSurface(Surface surface) {
  // The conversion runs before `reset` frees the old surface, so reading from it in the argument
  // is sound.
  if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32)
    surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
  if (!surface) return nullptr;
  return Images::FromRgba(surface->pixels, surface->w, surface->h, surface->pitch);
}

bool IsPng(std::string_view bytes) { return bytes.starts_with("\x89PNG\r\n\x1a\n"); }
bool IsJpeg(std::string_view bytes) { return bytes.starts_with("\xff\xd8\xff"); }

// Bytes past the end count as 0, so a cut-off header gives a size of 0 instead of a read out of
// bounds. Four bytes with the top bit set come out negative; `SoundSize` refuses both.
int BigEndian(std::string_view bytes, std::size_t at, int count) {
  unsigned number = 0;
  for (int i = 0; i < count; ++i)
    number = number << 8 | (at + i < bytes.size() ? static_cast<unsigned char>(bytes[at + i]) : 0);
  return static_cast<int>(number);
}

/// The size that a file claims, read before any room is taken for its pixels; 0 when it claims none.
std::pair<int, int> ClaimedSize(std::string_view bytes) {
  // The 8 bytes of signature, then 4 of length and 4 of name, put the width of the header chunk at
  // 16 and its height at 20.
  if (IsPng(bytes)) return {BigEndian(bytes, 16, 4), BigEndian(bytes, 20, 4)};
  // Hops from marker to marker, starting behind the two bytes that open the file. The bound leaves
  // room for a frame's height and width, which end at `at + 8`.
  for (std::size_t at = 2; at + 9 < bytes.size();) {
    if (static_cast<unsigned char>(bytes[at]) != 0xff) return {0, 0};
    int kind = static_cast<unsigned char>(bytes[at + 1]);
    // Several 0xff may stand before a marker as filling; one step at a time finds the last of
    // them.
    if (kind == 0xff) {
      ++at;
      continue;
    }
    // Of 0xc0 to 0xcf, these three are no frame headers but tables and a reserved code, and hold
    // no size.
    bool isFrame = kind >= 0xc0 && kind <= 0xcf && kind != 0xc4 && kind != 0xc8 && kind != 0xcc;
    // Behind the marker come two bytes of length and one of precision, then the height before the
    // width.
    if (isFrame) return {BigEndian(bytes, at + 7, 2), BigEndian(bytes, at + 5, 2)};
    // The length counts its own two bytes but not the marker's: a length of 16 moves on by 18.
    at += 2 + std::max(2, BigEndian(bytes, at + 2, 2));
  }
  return {0, 0};
}

/// No format packs more pixels into a file. One that claims more is damaged, or means harm.
std::size_t MostPixels(std::string_view bytes) {
  if (IsJpeg(bytes)) return bytes.size() * 512;  // one bit for a block of 8 by 8
  // By colour type: grey 1, RGB 3, palette 1, grey with alpha 2, RGBA 4. Types 1 and 5 don't exist
  // and count as 1, which gives the most generous limit.
  constexpr std::array<int, 7> kChannels{1, 1, 3, 1, 2, 1, 4};
  int bits = std::max(1, BigEndian(bytes, 24, 1)) * kChannels[std::min(6, BigEndian(bytes, 25, 1))];
  // Deflate shrinks data at most about 1032 times. A file of 1000 bytes with 8 bits in each of 4
  // channels can thus hold 1000 * 8 * 1032 / 32 = 258000 pixels.
  return bytes.size() * 8 * 1032 / static_cast<std::size_t>(bits);
}

/// The library reads on behind the end of a PNG that was cut off, and may never come back.
bool IsWholePng(std::string_view bytes) {
  constexpr std::size_t kFrame = 12;  // of a chunk: length, name and check sum
  // The condition also keeps the subtraction below from going under zero.
  for (std::size_t at = 8; at + kFrame <= bytes.size();) {
    // Unsigned, so that a length with the top bit set is huge and refused, not negative.
    auto length = static_cast<std::uint32_t>(BigEndian(bytes, at, 4));
    if (length > bytes.size() - at - kFrame) return false;
    if (bytes.substr(at + 4, 4) == "IEND") return true;
    at += kFrame + length;
  }
  return false;
}

/// A JPEG may draw its picture over and over, finer each time; a sound one does so about ten times.
bool HasTooManyScans(std::string_view jpeg) {
  int scans = 0;
  // Counts each start-of-scan marker, wherever it stands. Within packed pixel data a 0xff is
  // followed by 0, so the data itself makes no false hits.
  for (std::size_t at = 0; (at = jpeg.find("\xff\xda", at)) != jpeg.npos; ++at) ++scans;
  return scans > 50;
}

/// 0 for what is no picture or can't be a sound one.
std::pair<int, int> SoundSize(std::string_view bytes) {
  // The cheap tests come first: the walks through the whole file run only when its length and the
  // claimed size are acceptable.
  if (bytes.size() > kLargestFile || (!IsPng(bytes) && !IsJpeg(bytes))) return {0, 0};
  auto [width, height] = ClaimedSize(bytes);
  if (width < 1 || height < 1 || width > kLongestSide || height > kLongestSide) return {0, 0};
  if (static_cast<std::size_t>(width) * height > MostPixels(bytes)) return {0, 0};
  bool isSound = IsPng(bytes) ? IsWholePng(bytes) : !HasTooManyScans(bytes);
  return isSound ? std::pair(width, height) : std::pair(0, 0);
}

// The casts to int hold because both callers' bytes have passed `SoundSize`. The loaders leave the
// stream open, so it is closed here whether or not they succeeded; a failure gives a null surface.
Surface ReadFile(std::string_view bytes) {
  SDL_RWops* file = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
  Surface surface(IsPng(bytes) ? IMG_LoadPNG_RW(file) : IMG_LoadJPG_RW(file));
  SDL_RWclose(file);
  return surface;
}

/// Smaller by a whole factor, a band of rows at a time, so that a large picture isn't in memory twice.
ImageRef Reduced(Surface surface, int factor) {
  // The factor is 0 when the picture is to grow and 1 when it shrinks by less than half.
  if (factor < 2) return FromSurface(std::move(surface));
  Surface band(SDL_CreateRGBSurfaceWithFormat(0, surface->w, factor, 32, SDL_PIXELFORMAT_RGBA32));
  if (!band) return nullptr;
  // Without this the blit would blend half-clear pixels over the band before it instead of
  // replacing it.
  SDL_SetSurfaceBlendMode(surface.get(), SDL_BLENDMODE_NONE);
  // Rows that don't fill a last band are left out: 1003 rows by 4 give 250, and the last 3 go
  // unread. Columns all count, as each band is resampled over its full width.
  auto small = std::make_shared<Image>(surface->w / factor, surface->h / factor);
  for (int y = 0; y < small->height; ++y) {
    SDL_Rect rows{0, y * factor, surface->w, factor};
    SDL_BlitSurface(surface.get(), &rows, band.get(), nullptr);
    ImageRef row = Images::FromRgba(band->pixels, band->w, band->h, band->pitch);
    std::ranges::copy(Images::Resampled(*row, small->width, 1)->pixels, small->Row(y));
  }
  small->FindOpaque();
  return small;
}

/// The same bytes, in a file without a name: however many large pictures there are, they take no memory.
std::shared_ptr<const std::string_view> OnDisk(std::string_view bytes) {
  std::error_code ignored;
  std::filesystem::create_directories(Files::CacheFolder(), ignored);
  std::string path = Files::CacheFolder() + "/picture-XXXXXX";
  // Writes the real name over the X's in `path`, which is why `unlink` can use the same string.
  int file = mkostemp(path.data(), O_CLOEXEC);
  if (file < 0) return nullptr;
  // With its name gone, the file lasts just as long as the descriptor or the mapping, and nothing
  // stays behind even if the game crashes.
  unlink(path.c_str());
  // A short write, as on a full disk, counts as failure.
  bool isWhole = write(file, bytes.data(), bytes.size()) == static_cast<ssize_t>(bytes.size());
  void* place = isWhole ? mmap(nullptr, bytes.size(), PROT_READ, MAP_SHARED, file, 0) : MAP_FAILED;
  // The mapping outlives the descriptor.
  close(file);
  if (place == MAP_FAILED) return nullptr;
  // The view lives on the heap and its deleter unmaps the bytes, so whoever reads them must hold
  // the shared pointer, not a copy of the view.
  return {new std::string_view(static_cast<const char*>(place), bytes.size()), [place](const std::string_view* view) {
            munmap(place, view->size());
            delete view;
          }};
}

/// In a thread that ends with it.
ImageRef DecodedAt(std::string_view bytes, int width, int height) {
  Surface surface = ReadFile(bytes);
  // SDL keeps data for each thread that calls it, and frees it by itself only for threads it
  // started.
  SDL_TLSCleanup();
  if (!surface) return nullptr;
  // The smaller ratio, so that neither side falls below its target. From 4000 by 3000 to 300 by
  // 200 the ratios are 13 and 15; 13 gives 307 by 230, and `Resampled` does the rest.
  int factor = std::min(surface->w / width, surface->h / height);
  ImageRef image = Reduced(std::move(surface), factor);
  return image ? Images::Resampled(*image, width, height) : nullptr;
}

/// The number after ` name="` in the first tag.
float SvgNumber(std::string_view svg, std::string_view name) {
  // Looks for the '>' behind "<svg", so that an XML line before it doesn't end the search early.
  std::string_view head = svg.substr(0, svg.find('>', svg.find("<svg")));
  std::size_t at = head.find(name);
  // Callers begin the name with a space, or " width" would also be found in "stroke-width". The
  // copy gives `strtof` its closing zero; a unit behind the number, as in "64px", is ignored.
  return at == std::string_view::npos ? 0
                                      : std::strtof(std::string(head.substr(at + name.size(), 12)).c_str(), nullptr);
}

// Asks for an opaque image because the colour it returns keeps no alpha. It reads the first pixel,
// so both sides must be above 0; `Load` checks that first.
std::optional<Color> OnlyColor(const Picture& picture) {
  ImageRef image = picture.At(picture.width, picture.height);
  if (!image || !image->isOpaque) return std::nullopt;
  std::uint32_t first = image->pixels.front();
  if (std::ranges::any_of(image->pixels, [first](std::uint32_t pixel) { return pixel != first; })) return std::nullopt;
  return Color::Hex(first & 0xffffff);
}

PictureRef Load(const std::string& path) {
  if (auto svg = Resources::Bytes("art/" + path + ".svg")) {
    auto picture = std::make_shared<Picture>();
    picture->width = static_cast<int>(SvgNumber(*svg, " width=\""));
    picture->height = static_cast<int>(SvgNumber(*svg, " height=\""));
    // A class that isn't there gives `npos`, which is less than nothing, so the test is false.
    picture->isSoft = svg->find(R"( class="soft")") < svg->find('>');
    picture->svg = std::move(*svg);
    if (picture->width <= 0 || picture->height <= 0) return nullptr;
    if (std::max(picture->width, picture->height) <= kSmallestArt) picture->plain = OnlyColor(*picture);
    return picture;
  }
  // Reached when there is no SVG, so an SVG wins over a PNG, and a PNG over a JPEG, of the same
  // path.
  for (const char* ending : {".png", ".jpg"})
    if (auto bytes = Resources::Bytes("art/" + path + ending)) return Pictures::Decode(*bytes);
  return nullptr;
}

/// Along one side of a framed picture: which two source pixels mix into each new one.
struct Stretch {
  std::vector<int> from;
  std::vector<unsigned> part;  // of the next one, 0..256

  // For 30 source pixels over 60 with borders of 10, the middle 10 spread over 40, a step of 0.25.
  // New pixel 30 has its centre at 10 + 20.5 * 0.25 = 15.125, less half a pixel 14.625: source
  // pixel 14 with 160 of 256 of pixel 15.
  Stretch(int source, int size, int begin, int end) {
    // Corners keep their size, unless there is too little room for them.
    float squeeze = std::min(1.0f, static_cast<float>(size) / static_cast<float>(std::max(1, begin + end)));
    float first = static_cast<float>(begin) * squeeze,
          last = static_cast<float>(size) - static_cast<float>(end) * squeeze;
    // The lower bound keeps a squeezed frame, whose middle has no room, from dividing by zero.
    float middle = static_cast<float>(source - begin - end) / std::max(1.0f, last - first);
    for (int i = 0; i < size; ++i) {
      float at = static_cast<float>(i) + 0.5f;
      if (at < first) at /= squeeze;
      else if (at < last) at = static_cast<float>(begin) + (at - first) * middle;
      else at = static_cast<float>(source) - (static_cast<float>(size) - at) / squeeze;
      // From the pixel's centre back to its index, held inside the source so that the outermost
      // pixels repeat instead of reading beyond it.
      at = std::clamp(at - 0.5f, 0.0f, static_cast<float>(source - 1));
      int whole = static_cast<int>(at);
      from.push_back(whole);
      // The last pixel has no neighbour, so its part is 0; `Framed` relies on this to stay inside
      // its rows.
      part.push_back(whole + 1 < source ? static_cast<unsigned>((at - static_cast<float>(whole)) * 256) : 0);
    }
  }
};

}  // namespace

// Counts up from 1. Cache keys tell pictures apart by their number, so two pictures must not share
// one.
int Picture::NextNumber() {
  static int count = 0;
  return ++count;
}

// Returns null for a picture with a `file` until its pixels are made, so callers have to cope with
// null and ask again.
ImageRef Picture::At(int w, int h) const {
  if (photo && w == photo->width && h == photo->height) return photo;
  ImageKey key('p');
  key << number << w << h;
  if (!file) return Images::Get(key, [&] { return photo ? Images::Resampled(*photo, w, h) : DrawSvg(svg, w, h); });
  if (const ImageRef* made = Images::Find(key)) return *made;
  // The lambda takes its own share of `file` and nothing of `this`: the picture may be gone before
  // the work is done.
  Images::MakeAside(key, [file = file, w, h] { return DecodedAt(*file, w, h); });
  return nullptr;
}

// True when each row has one colour from end to end. The answer is kept, so the pixels are
// compared once.
bool Picture::IsBanded() const {
  constexpr int kWidestBand = 120;  // of the drawing itself: a wider one, as a card, has more to show
  if (isBanded) return *isBanded;
  if (width > kWidestBand || file) return false;
  ImageRef image = At(width, height);
  isBanded = image != nullptr;
  // Compares the row with itself moved by one pixel: if each equals its left neighbour, they are
  // all the same. The first mixed row ends the loop.
  for (int y = 0; *isBanded && y < height; ++y)
    isBanded = std::equal(image->Row(y) + 1, image->Row(y) + width, image->Row(y));
  return *isBanded;
}

// Draws the picture at its own size times the scale, then stretches its middle to `w` by `h` while
// the borders, given in unscaled pixels, keep their scaled width. It works in two passes, across
// into `widened` and then down, so each pixel mixes two neighbours at a time instead of four.
ImageRef Picture::Framed(const Sprite::Border& border, float scaleX, float scaleY, int w, int h) const {
  int sourceWidth = std::max(1, static_cast<int>(std::lround(width * scaleX)));
  int sourceHeight = std::max(1, static_cast<int>(std::lround(height * scaleY)));
  if (w == sourceWidth && h == sourceHeight) return At(w, h);
  return Images::Get(ImageKey('f') << number << w << h << sourceWidth << sourceHeight << border, [&]() -> ImageRef {
    ImageRef source = At(sourceWidth, sourceHeight);
    if (!source) return nullptr;
    auto scaled = [](int side, float scale) { return static_cast<int>(std::lround(side * scale)); };
    Stretch across(sourceWidth, w, scaled(border.left, scaleX), scaled(border.right, scaleX));
    Stretch down(sourceHeight, h, scaled(border.top, scaleY), scaled(border.bottom, scaleY));
    // When `down.from` is the last row, its part is 0: the extra row is read but doesn't show.
    Image widened(w, sourceHeight + 1);  // the last row has one below it too
    for (int y = 0; y < sourceHeight; ++y) {
      const std::uint32_t* from = source->Row(y);
      std::uint32_t* to = widened.Row(y);
      for (int x = 0; x < w; ++x) {
        const std::uint32_t* left = from + across.from[x];
        // Tests the part first, since at the end of a row there is no `left[1]` to read.
        to[x] = across.part[x] && left[0] != left[1] ? MixPixels(left[0], left[1], across.part[x]) : left[0];
      }
    }
    auto image = std::make_shared<Image>(w, h);
    for (int y = 0; y < h; ++y)
      PixelRows::Mix(image->Row(y), widened.Row(down.from[y]), widened.Row(down.from[y] + 1), w, down.part[y]);
    // Mixing two pixels of full alpha gives full alpha again: 255 * 256 >> 8 is 255.
    image->isOpaque = source->isOpaque;
    return image;
  });
}

PictureRef Pictures::Get(std::string_view path) {
  if (path.empty()) return nullptr;
  // Puts a null entry in first, which stays if `Load` finds nothing. `Load` must not add to this
  // map itself, as growth would invalidate `place`.
  auto [place, isNew] = Loaded().try_emplace(std::string(path));
  if (isNew) place->second = Load(place->first);
  return place->second;
}

// Loads the picture to find out, so a `Get` that follows is a mere lookup.
bool Pictures::Has(std::string_view path) { return Get(path) != nullptr; }

PictureRef Pictures::Decode(std::string_view bytes) {
  if (SoundSize(bytes).first == 0) return nullptr;
  auto picture = std::make_shared<Picture>();
  picture->photo = FromSurface(ReadFile(bytes));
  if (!picture->photo) return nullptr;
  picture->width = picture->photo->width;
  picture->height = picture->photo->height;
  return picture;
}

// An unsound size leaves `file` empty, and so does a disk that can't take the bytes; both give
// null.
PictureRef Pictures::DecodeWhenSeen(std::string bytes) {
  auto picture = std::make_shared<Picture>();
  std::tie(picture->width, picture->height) = SoundSize(bytes);
  if (picture->width > 0) picture->file = OnDisk(bytes);
  return picture->file ? picture : nullptr;
}

// Returns an empty string on failure, and also while a picture from `DecodeWhenSeen` has no pixels
// yet at its full size.
std::string Pictures::EncodePng(const Picture& picture) {
  ImageRef image = picture.At(picture.width, picture.height);
  if (!image) return "";
  Surface surface(SDL_CreateRGBSurfaceWithFormat(0, image->width, image->height, 32, SDL_PIXELFORMAT_RGBA32));
  if (!surface) return "";
  for (int y = 0; y < image->height; ++y) {
    auto* out = static_cast<std::uint8_t*>(surface->pixels) + static_cast<std::ptrdiff_t>(y) * surface->pitch;
    for (int x = 0; x < image->width; ++x, out += 4) {
      std::uint32_t pixel = image->Row(y)[x], alpha = pixel >> 24;
      // Pixels hold colours already multiplied by alpha, and PNG wants them plain. A channel of 64
      // at alpha 128 becomes (64 * 255 + 64) / 128 = 128. At alpha 0 there is nothing to divide
      // by, and the colour is 0.
      for (int c = 0; c < 3; ++c)
        out[c] =
            alpha ? static_cast<std::uint8_t>(std::min(255u, ((pixel >> (16 - 8 * c) & 255) * 255 + alpha / 2) / alpha))
                  : 0;
      out[3] = static_cast<std::uint8_t>(alpha);
    }
  }
  // The stream can't grow, so the room is taken beforehand: 4 bytes for a pixel, with one more and
  // 64 KiB to spare for what the format adds.
  std::string png(static_cast<std::size_t>(image->width) * image->height * 5 + 65536, '\0');
  SDL_RWops* file = SDL_RWFromMem(png.data(), static_cast<int>(png.size()));
  // The last argument leaves the stream open, because `SDL_RWtell` must still give the length
  // written.
  bool isSaved = IMG_SavePNG_RW(surface.get(), file, 0) == 0;
  png.resize(isSaved ? static_cast<std::size_t>(SDL_RWtell(file)) : 0);
  SDL_RWclose(file);
  return png;
}

int Pictures::Width(const Picture& picture) { return picture.width; }
int Pictures::Height(const Picture& picture) { return picture.height; }

// Shares the SVG text or the file, so those are later drawn from the source at the new size; a
// photo is resampled at once.
PictureRef Pictures::Scaled(const Picture& picture, int width, int height) {
  if (width < 1 || height < 1) return nullptr;
  auto scaled = std::make_shared<Picture>();
  scaled->width = width;
  scaled->height = height;
  scaled->svg = picture.svg;
  scaled->file = picture.file;
  if (picture.photo) scaled->photo = Images::Resampled(*picture.photo, width, height);
  return scaled;
}

PictureRef Pictures::Plain(int width, int height, Color color) {
  auto picture = std::make_shared<Picture>();
  picture->width = width = std::max(1, width);
  picture->height = height = std::max(1, height);
  std::vector<Color> pixels(static_cast<std::size_t>(width) * height, color);
  // The colours are passed as raw bytes, so `Color` has to be four bytes in the order red, green,
  // blue, alpha.
  picture->photo = Images::FromRgba(pixels.data(), width, height, width * 4);
  return picture;
}

void Pictures::ReleaseUnused() {
  // A count of 1 means that the map alone holds the picture. Entries for missing art count 0 and
  // go too, so their paths are looked up anew next time.
  std::erase_if(Loaded(), [](const auto& entry) { return entry.second.use_count() <= 1; });
  Images::Clear();
}
