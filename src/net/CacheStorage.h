#pragma once

#include <string>

#include "engine/drawing/Picture.h"

/// Where a platform keeps downloaded pictures. `path` is a file name without folder and ending.
class ICacheStorage {
public:
  virtual ~ICacheStorage() = default;
  virtual void PutTexture(const std::string& path, const Picture& texture) = 0;
  /// None when it isn't there or can't be read.
  virtual PictureRef GetTexture(const std::string& path) const = 0;
  virtual bool ContainTexture(const std::string& path) const = 0;
};

/// Keeps each picture as a PNG file in one folder. Only the platform ever deletes them.
class MobileCacheStorage : public ICacheStorage {
public:
  void PutTexture(const std::string& path, const Picture& texture) override;
  PictureRef GetTexture(const std::string& path) const override;
  bool ContainTexture(const std::string& path) const override;
  virtual std::string CalculateFullPath(const std::string& hash, const std::string& ext) const = 0;
};

/// In the folder for temporary files.
class AndroidCacheStorage : public MobileCacheStorage {
public:
  std::string CalculateFullPath(const std::string& hash, const std::string& ext) const override;
};

/// Beside the game's data folder.
class IPhoneCacheStorage : public MobileCacheStorage {
public:
  std::string CalculateFullPath(const std::string& hash, const std::string& ext) const override;
};

/// Downloaded pictures on the device, by their address. Only Android keeps any.
namespace CacheStorage {
void PutTexture(const std::string& url, const Picture& texture);
PictureRef GetTexture(const std::string& url);
bool ContainTexture(const std::string& url);
}  // namespace CacheStorage
