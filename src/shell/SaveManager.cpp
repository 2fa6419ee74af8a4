/*
 * Puts the player's id before a key, so that several players on one device keep separate values,
 * and saves after every write. The view choices and the tutorial flags use the bare key and are
 * the same for whoever plays.
 */
#include "shell/SaveManager.h"

#include "base/Format.h"
#include "data/CollectionView.h"
#include "data/Player.h"
#include "engine/system/SettingsStore.h"

// For player 7, `PlayerKey` makes this "7_AdminModeOnUniqueFlag_7".
std::string SaveManager::Keys::AdminModeOnUniqueFlag() { return Format("AdminModeOnUniqueFlag_{0}", Player::id); }

void SaveManager::BaseInitialization() {
  CollectionView::CardsDetailedView = SettingsStore::GetInt(Keys::CardsDetailedMod) == 1;
  CollectionView::TournamentView = SettingsStore::GetInt(Keys::CardsTournamentMod) == 1;
}

// The id is read at each call, so it must be set before a player's value is read or written;
// otherwise the value goes under another key.
std::string SaveManager::PlayerKey(std::string_view key) { return Format("{0}_{1}", Player::id, key); }

void SaveManager::SetSaveInt(std::string_view key, int value) {
  SettingsStore::SetInt(PlayerKey(key), value);
  SettingsStore::Save();
}

void SaveManager::SetSaveString(std::string_view key, std::string_view value) {
  SettingsStore::SetString(PlayerKey(key), value);
  SettingsStore::Save();
}

int SaveManager::GetSaveInt(std::string_view key, int otherwise) {
  return SettingsStore::GetInt(PlayerKey(key), otherwise);
}

std::string SaveManager::GetSaveString(std::string_view key) { return SettingsStore::GetString(PlayerKey(key)); }

bool SaveManager::IsTutorialDone(std::string_view key) { return SettingsStore::Has(key); }

void SaveManager::SetTutorialDone(std::string_view key) {
  SettingsStore::SetInt(key, 1);
  SettingsStore::Save();
}
