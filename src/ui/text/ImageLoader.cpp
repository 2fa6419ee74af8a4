/*
 * Shares downloaded pictures between sprites through one map from address to entry. LoadImage
 * makes an entry and starts its download, AddSpriteObj lists the sprites that want the picture,
 * and SpriteLoaded hands it to them. Every few seconds OnFrame drops the entries that
 * CheckUnloading lets go. Icons and smiles are set as art and get no entry.
 */
#include "ui/text/ImageLoader.h"

#include <algorithm>

#include "engine/drawing/Picture.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/system/Console.h"
#include "engine/system/Http.h"
#include "ui/text/VUI_BBcodes.h"

namespace {
constexpr double kKeptSeconds = 90;
}

ImageLoader& ImageLoader::inst() {
  static Ref<ImageLoader> loader;
  if (!loader) loader = Scene::Root().AddChild("ImageLoader").Add<ImageLoader>();
  return *loader;
}

void ImageLoader::OnFrame() {
  unloadTimer -= static_cast<float>(Clock::Delta());
  if (unloadTimer > 0) return;
  unloadTimer = unloadTimerMaxValue;
  for (auto loader = dictImageLoaders.begin(); loader != dictImageLoaders.end();)
    loader = loader->second.CheckUnloading() ? dictImageLoaders.erase(loader) : std::next(loader);
}

void ImageLoader::LoadImageToSprite(Ref<Sprite> sprObject, const std::string& strImageTag) {
  if (const VUI_BBcodes::Picture* icon = VUI_BBcodes::FindIcon(strImageTag)) return sprObject->SetArt(icon->art);
  // LoadImage goes first, as it downloads only for an entry that it makes itself; one made by the
  // [] below would stay loading for ever.
  LoadImage(strImageTag);
  dictImageLoaders[strImageTag].AddSpriteObj(sprObject);
}

void ImageLoader::LoadImage(const std::string& strImageTag) {
  if (!VUI_BBcodes::FindIcon(strImageTag) && dictImageLoaders.try_emplace(strImageTag).second)
    ProcessLoadImage(strImageTag);
}

bool ImageLoader::CheckSpriteLoaded(const std::string& strImageTag) {
  if (auto found = dictImageLoaders.find(strImageTag); found != dictImageLoaders.end())
    return found->second.loadedSprite != nullptr;
  LoadImage(strImageTag);
  return false;
}

void ImageLoader::LoadSmile(Sprite& sprObject, const std::string& strImageTag) {
  const VUI_BBcodes::Picture* smile = strImageTag.empty() ? nullptr : VUI_BBcodes::FindSmile(strImageTag, 0);
  // FindSmile matches what stands at a place in a text, so a longer tag that merely begins with a
  // smile is turned down here.
  sprObject.SetArt(smile && smile->name == strImageTag ? smile->art : "");
}

// The address is taken by value, as the routine runs on over frames when the caller's string may
// be gone.
Routine ImageLoader::ProcessLoadImage(std::string address) {
  Console::Log("VUI_BBcodes:  ### загружаем картинку по адресу " + address);
  HttpTransfer transfer = HttpTransfer::Get(address, {.largestBody = 8 << 20});
  while (!transfer.isDone()) co_await NextFrame();
  PictureRef picture = transfer.error().empty() ? Pictures::Decode(transfer.text()) : nullptr;
  if (picture)
    Console::Log("VUI_BBcodes:  ### картинка загружена по адресу " + address + "    " +
                 std::to_string(Pictures::Width(*picture)));
  else Console::Warning("No picture came from " + address);
  dictImageLoaders[address].SpriteLoaded(std::move(picture));
}

void ImageLoader::imageLoaderClass::AddSpriteObj(const Ref<Sprite>& sprite) {
  if (!sprite || std::ranges::find(listOfSprites, sprite) != listOfSprites.end()) return;
  listOfSprites.push_back(sprite);
  if (loadedSprite) sprite->SetPicture(loadedSprite);
  lastUse = Clock::Real();
}

void ImageLoader::imageLoaderClass::SpriteLoaded(PictureRef picture) {
  isLoading = false;
  loadedSprite = std::move(picture);
  lastUse = Clock::Real();
  for (const Ref<Sprite>& sprite : listOfSprites)
    if (sprite && loadedSprite) sprite->SetPicture(loadedSprite);
}

bool ImageLoader::imageLoaderClass::CheckUnloading() {
  // A picture still in use waits the whole time again: looked through in second 95, it is next
  // looked through after 185. An entry that is loading stays, so the routine finds it at the end.
  if (isLoading || Clock::Real() - lastUse <= kKeptSeconds) return false;
  std::erase(listOfSprites, nullptr);
  lastUse = Clock::Real();
  return listOfSprites.empty();
}
