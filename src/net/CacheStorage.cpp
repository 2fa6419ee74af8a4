/*
 * Stores pictures as PNG files whose names are the MD5 hash of their address, so any address makes
 * a valid file name. The free functions hash the address and pass it to a storage made for that
 * one call; its subclass only chooses the folder. Where `Storage` gives none, putting does nothing
 * and getting finds nothing.
 */
#include "net/CacheStorage.h"

#include <memory>

#include "engine/system/Files.h"
#include "platform/Device.h"
#include "text/StringTools.h"

namespace {

constexpr const char* kEnding = ".png";

std::unique_ptr<ICacheStorage> Storage() {
  return Device::IsAndroid() ? std::make_unique<AndroidCacheStorage>() : nullptr;
}

}  // namespace

std::string AndroidCacheStorage::CalculateFullPath(const std::string& hash, const std::string& ext) const {
  return Files::CacheFolder() + "/" + hash + ext;
}

std::string IPhoneCacheStorage::CalculateFullPath(const std::string& hash, const std::string& ext) const {
  std::string data = Files::DataFolder();
  // Cuts off the last folder: "/a/b/data" gives "/a/b/" and the file name. Without a slash the
  // whole text is kept.
  return data.substr(0, data.rfind('/')) + "/" + hash + ext;
}

void MobileCacheStorage::PutTexture(const std::string& path, const Picture& texture) {
  Files::Write(CalculateFullPath(path, kEnding), Pictures::EncodePng(texture));
}

PictureRef MobileCacheStorage::GetTexture(const std::string& path) const {
  // A missing file is an ordinary miss and isn't read at all.
  auto bytes = ContainTexture(path) ? Files::Read(CalculateFullPath(path, kEnding)) : std::nullopt;
  return bytes ? Pictures::Decode(*bytes) : nullptr;
}

bool MobileCacheStorage::ContainTexture(const std::string& path) const {
  return Files::Exists(CalculateFullPath(path, kEnding));
}

void CacheStorage::PutTexture(const std::string& url, const Picture& texture) {
  if (auto storage = Storage()) storage->PutTexture(StringTools::CalculateMD5Hash(url), texture);
}

PictureRef CacheStorage::GetTexture(const std::string& url) {
  auto storage = Storage();
  return storage ? storage->GetTexture(StringTools::CalculateMD5Hash(url)) : nullptr;
}

bool CacheStorage::ContainTexture(const std::string& url) {
  auto storage = Storage();
  return storage && storage->ContainTexture(StringTools::CalculateMD5Hash(url));
}
