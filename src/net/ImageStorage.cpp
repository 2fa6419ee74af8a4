/*
 * Looks on the device first and downloads only what isn't there. Nothing signals a download's end.
 * `GetTexture` and `IsDone` go through `Look`, which decodes and stores a finished one when asked.
 */
#include "net/ImageStorage.h"

#include "net/CacheStorage.h"

void ImageStorage::AddTexture(const std::string& url) {
  // A failed address counts as known too: only after `RemoveTexture` is it fetched again.
  if (textures.contains(url)) return;
  TextureInfo& info = textures[url];
  info.texture = CacheStorage::GetTexture(url);
  if (!info.texture) info.downloader = HttpTransfer::Get(url, {.leavesServer = true});
  info.isDone = info.texture != nullptr;
}

ImageStorage::TextureInfo* ImageStorage::Look(const std::string& url) {
  auto found = textures.find(url);
  if (found == textures.end()) return nullptr;
  TextureInfo& info = found->second;
  if (!info.isDone && info.downloader.isDone()) {
    // Set whatever the outcome, so done without a texture means that it failed.
    info.isDone = true;
    if (info.downloader.error().empty()) info.texture = Pictures::Decode(info.downloader.text());
    info.downloader.Release();
    // What isn't a picture isn't kept: the next start tries again.
    if (info.texture) CacheStorage::PutTexture(url, *info.texture);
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
