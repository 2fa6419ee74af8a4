#pragma once

#include <cstdint>
#include <string>

#include "base/Json.h"
#include "text/Loc.h"

/// Somebody with their rank, as the staff's lists name them.
struct RankedPlayer {
  std::int64_t id = 0;
  std::string name;
  int avatarId = 0;
  int rights = 0;

  explicit RankedPlayer(const JSONObject& json)
      : id(json.GetLong("id")),
        name(json.GetString("name")),
        avatarId(json.GetInt("avatarId")),
        rights(json.GetInt("rights")) {}
};

/// "..." for a rank that the game doesn't know.
inline std::string GetRightsName(int rights) {
  constexpr const char* kNames[] = {"Игрок", "Модератор", "Поддержка", "Администратор"};
  return rights >= 0 && rights < std::ssize(kNames) ? Loc::Get(kNames[rights]) : "...";
}
