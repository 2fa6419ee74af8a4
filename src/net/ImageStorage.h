#pragma once

#include <string>
#include <unordered_map>

#include "engine/drawing/Picture.h"
#include "engine/system/Http.h"

/// Pictures from the web: each is fetched once and kept on the device, so that a later start finds it there.
class ImageStorage {
public:
  static void AddTexture(const std::string& url);
  /// None while it is on its way, and for one that could not be had.
  static PictureRef GetTexture(const std::string& url);
  static bool IsDone(const std::string& url);
  /// Forgets it; the copy on the device stays.
  static void RemoveTexture(const std::string& url);

private:
  struct TextureInfo {
    PictureRef texture;
    HttpTransfer downloader;
    bool isDone = false;
  };
  static TextureInfo* Look(const std::string& url);

  static inline std::unordered_map<std::string, TextureInfo> textures;
};

/// What a screen holds of one such picture.
class WWWWrapped {
public:
  explicit WWWWrapped(std::string url) : url(std::move(url)) { ImageStorage::AddTexture(this->url); }
  bool isDone() const { return ImageStorage::IsDone(url); }
  PictureRef texture() const { return ImageStorage::GetTexture(url); }

private:
  std::string url;
};
