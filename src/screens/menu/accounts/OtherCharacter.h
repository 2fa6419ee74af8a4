#pragma once

#include <functional>
#include <string>

/// An outside account can lead to another character than the one that plays.
namespace OtherCharacter {

/// Asks whether to load it. A tap beside the question declines.
void Offer(const std::string& text, std::function<void()> load, std::function<void()> decline);
/// An answer that tells of another character is taken for one about the player, who hasn't chosen it yet and goes by
/// its name and id until this is answered.
void BringBackOwn();
/// It takes the place of the present one, with its cards and all that it owns. Without a token nothing is lost: the
/// server is asked who plays.
void Load(const std::string& token);

/// Whose account is bound to whom: "Google Play Games", the character's name and level.
std::string AlreadyBound(const std::string& account, const std::string& name, int level);

}  // namespace OtherCharacter
