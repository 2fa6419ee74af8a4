#pragma once

#include <cstdint>
#include <optional>

#include "base/Json.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"

struct ProfileData;

/// The block of the ban screen that changes a player's rank, and the language that they look after as a moderator.
class ChangePlayerRights : public Component {
public:
  Ref<Label> rightsText, languageText;
  FIELDS(ChangePlayerRights, rightsText, languageText, OnChangeLanguage, OnChangeRights, OnChangeLocale)

  void Set(const ProfileData& data);

  /// Only chooses the next one; `OnChangeLocale` sends it.
  void OnChangeLanguage();
  void OnChangeRights();
  void OnChangeLocale();

private:
  void SetLocale(const std::string& locale);
  void ShowLanguage();
  static void ProcessResponse(const JSONObject& answer);

  std::int64_t playerId = 0;
  std::optional<std::size_t> languageIndex;
};
