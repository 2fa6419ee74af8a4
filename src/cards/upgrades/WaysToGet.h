#pragma once

#include <functional>
#include <string>

#include "pve/exploration/BossData.h"

struct GemData;

/// Leads a player to where the things that an upgrade lacks can be had.
namespace WaysToGet {

/// Opens the shop at its chests and points at the best one that is on sale.
void Chests(const std::string& hint);
/// Opens the shop at that gem.
void Gems(const GemData& gem);
/// Opens the map at the boss that drops the item most often.
void Item(int itemId);
/// Asks for the first boss that drops the item, and the one with the best chance. The screen waits for them.
void AskForBosses(int itemId, std::function<void(BossPtr first, BossPtr best)> then = nullptr);

}  // namespace WaysToGet
