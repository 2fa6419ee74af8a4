#pragma once

#include <string_view>

#include "data/CardParticleData.h"
#include "data/Gems.h"
#include "data/ItemData.h"
#include "engine/widgets/Sprite.h"

class ITokens;

/// Shows the picture of something won on a sprite of its own, about 256 units across, made when it is first needed.
class ArtHolder : public Component {
public:
  Ref<Sprite> art;
  Sprite& Init();
  /// Of the picture and its frame.
  void SetDepth(int depth);

protected:
  virtual Sprite& MakeSprite() = 0;
};

/// A shard shows its card's face.
class ParticleArt : public ArtHolder {
public:
  void Set(const CardParticleData& data);

private:
  Sprite& MakeSprite() override;
};

class GemArt : public ArtHolder {
public:
  void Set(const GemData& gem);

private:
  Sprite& MakeSprite() override;
};

class ItemArt : public ArtHolder {
public:
  void Set(const ItemData::ShortData& item);

private:
  Sprite& MakeSprite() override;
};

class ResourceArt : public ArtHolder {
public:
  void Set(std::string_view type);
  void Set(const ITokens& token);

private:
  Sprite& MakeSprite() override;
  void Show(std::string_view picture, Vec2 size, Vec2 offset);
};
