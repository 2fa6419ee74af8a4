/*
 * Draws images on a window through SDL's renderer, with colours already multiplied by alpha. An
 * image's texture is made when it is first drawn and then hangs on the image, with a weak hold on
 * its renderer, so that another renderer makes its own. A frame runs from Begin, which clears,
 * through clips, images and fills to End, which presents it.
 */
#include <SDL.h>

#include <cstdlib>
#include <string_view>

#include "engine/drawing/Canvas.h"

namespace {

/// Images come with their colours weakened by alpha already.
SDL_BlendMode PremultipliedBlend() {
  // Gives source + target * (1 - source alpha). SDL's usual blending would multiply by alpha a
  // second time and darken soft edges.
  return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                    SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

using Renderer = std::shared_ptr<SDL_Renderer>;

/// An image's copy on the card. It ends with its renderer, though the image may live on and need another.
struct Texture {
  std::weak_ptr<SDL_Renderer> owner;
  SDL_Texture* pixels;

  ~Texture() {
    // Destroying a renderer frees its textures too, so once the owner has gone this pointer must
    // not be used.
    if (pixels && !owner.expired()) SDL_DestroyTexture(pixels);
  }
};

class GpuCanvas : public Canvas {
public:
  explicit GpuCanvas(Renderer renderer) : renderer(std::move(renderer)) {}

  void Begin(int, int) override {
    // The last frame's clip would otherwise still cut what is drawn before the next SetClip.
    SDL_RenderSetClipRect(renderer.get(), nullptr);
    SDL_SetRenderDrawColor(renderer.get(), 0, 0, 0, 255);
    SDL_RenderClear(renderer.get());
    SDL_SetRenderDrawBlendMode(renderer.get(), PremultipliedBlend());
  }
  void End() override { SDL_RenderPresent(renderer.get()); }

  void SetClip(const PixelArea& area) override {
    SDL_Rect clip = ToRect(area);
    SDL_RenderSetClipRect(renderer.get(), &clip);
  }

  void Put(const Image& image, int x, int y, const PixelArea& part, Tint tint) override {
    SDL_Texture* texture = TextureOf(image);
    // The tint is weakened by alpha as well, so colours and alpha fade together: a channel of 200
    // under 128 becomes about 100.
    SDL_SetTextureColorMod(texture, tint.r, tint.g, tint.b);
    SDL_SetTextureAlphaMod(texture, tint.a);
    // x and y place the whole image's corner, so a part starting at 10 with x = 100 lands at 110.
    SDL_Rect from = ToRect(part), to{x + part.left, y + part.top, part.Width(), part.Height()};
    SDL_RenderCopy(renderer.get(), texture, &from, &to);
  }

  void PutStretched(const Image& image, const Transform& place, const PixelArea& part, Tint tint) override {
    SDL_Texture* texture = TextureOf(image);
    // The corners carry the tint here, so what Put left on the texture is set back to neutral.
    SDL_SetTextureColorMod(texture, 255, 255, 255);
    SDL_SetTextureAlphaMod(texture, 255);
    SDL_Vertex corners[4];
    for (int i = 0; i < 4; ++i) {
      // Bit 0 of i picks the right side, bit 1 the bottom: corner 1 is upper right, corner 2 lower
      // left.
      Vec2 at{static_cast<float>(i & 1 ? part.right : part.left), static_cast<float>(i & 2 ? part.bottom : part.top)};
      Vec2 on = place.Apply(at);
      corners[i] = {{on.x, on.y},
                    {tint.r, tint.g, tint.b, tint.a},
                    {at.x / static_cast<float>(image.width), at.y / static_cast<float>(image.height)}};
    }
    // Both triangles share the edge between corners 1 and 2.
    constexpr int kTriangles[] = {0, 1, 2, 1, 3, 2};
    SDL_RenderGeometry(renderer.get(), texture, corners, 4, kTriangles, 6);
  }

  void Fill(const PixelArea& area, Tint color) override {
    SDL_SetRenderDrawColor(renderer.get(), color.r, color.g, color.b, color.a);
    SDL_Rect rect = ToRect(area);
    SDL_RenderFillRect(renderer.get(), &rect);
  }

private:
  static SDL_Rect ToRect(const PixelArea& area) { return {area.left, area.top, area.Width(), area.Height()}; }

  SDL_Texture* TextureOf(const Image& image) {
    auto present = std::static_pointer_cast<Texture>(image.texture);
    // An expired owner locks to null, which never equals the live renderer, so a stale texture is
    // replaced.
    if (present && present->owner.lock() == renderer) return present->pixels;
    SDL_Texture* pixels = SDL_CreateTexture(renderer.get(), SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC,
                                            image.width, image.height);
    // Copied once: later changes to the image's pixels don't reach the card.
    SDL_UpdateTexture(pixels, nullptr, image.pixels.data(), image.width * 4);
    SDL_SetTextureBlendMode(pixels, PremultipliedBlend());
    SDL_SetTextureScaleMode(pixels, SDL_ScaleModeLinear);
    image.texture = std::make_shared<Texture>(renderer, pixels);
    return pixels;
  }

  Renderer renderer;
};

}  // namespace

std::unique_ptr<Canvas> OpenGpuCanvas(SDL_Window* window) {
  // A phone has many pixels and a slow processor. On a desktop drawing in memory is quick too, and starts sooner.
  std::string_view platform = SDL_GetPlatform();
  const char* wish = std::getenv("DORNVALE_DRAW");  // "card" or "memory", for trying either
  // With a wish, anything but "card" means memory, whatever the platform.
  if (wish ? wish != std::string_view("card") : platform != "Android" && platform != "iOS") return nullptr;
  // A shared_ptr runs its deleter for a null pointer too, hence the check.
  Renderer renderer(SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED), [](SDL_Renderer* held) {
    if (held) SDL_DestroyRenderer(held);
  });
  // A renderer that can't blend this way is turned down, and the caller gets null.
  if (!renderer || SDL_SetRenderDrawBlendMode(renderer.get(), PremultipliedBlend()) != 0) return nullptr;
  return std::make_unique<GpuCanvas>(std::move(renderer));
}
