#include "net/ImageStorage.h"

#include "engine/system/Files.h"
#include "platform/Device.h"
#include "text/StringTools.h"

std::string ImageStorage::FileOf(const std::string& url) {
  return Files::CacheFolder() + "/" + StringTools::CalculateMD5Hash(url) + ".png";
}

void ImageStorage::AddTexture(const std::string& url) {
  if (textures.contains(url)) return;
  TextureInfo& info = textures[url];
  // Only Android gives the game a folder of its own for this.
  if (Device::IsAndroid() && Files::Exists(FileOf(url)))
    if (auto bytes = Files::Read(FileOf(url))) info.texture = Pictures::Decode(*bytes);
  if (!info.texture) info.downloader = HttpTransfer::Get(url);
  info.isDone = info.texture != nullptr;
}

ImageStorage::TextureInfo* ImageStorage::Look(const std::string& url) {
  auto found = textures.find(url);
  if (found == textures.end()) return nullptr;
  TextureInfo& info = found->second;
  if (!info.isDone && info.downloader.isDone()) {
    info.isDone = true;
    if (info.downloader.error().empty()) info.texture = Pictures::Decode(info.downloader.text());
    info.downloader.Release();
    // What isn't a picture isn't kept: the next start tries again.
    if (info.texture && Device::IsAndroid()) Files::Write(FileOf(url), Pictures::EncodePng(*info.texture));
  }
  return &info;
}

PictureRef ImageStorage::GetTexture(const std::string& url) {
  TextureInfo* info = Look(url);
  return info ? info->texture : nullptr;
}

bool ImageStorage::IsDone(const std::string& url) {
  TextureInfo* info = Look(url);
  return info && info->isDone;
}

void ImageStorage::RemoveTexture(const std::string& url) { textures.erase(url); }
