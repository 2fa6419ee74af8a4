/*
 * Fills a duel's chat card from the message's JSON and handles the taps on it. Set copies the
 * fight into `duel` first, because both Show methods and the tap handlers read that copy. The
 * status decides which part is seen: an open challenge in the player's own or the other's form, or
 * the panel of a running or finished fight. Apart from withdrawing, taps do nothing during a clan
 * war, and watching or opening a profile also waits for the player's own pending challenge.
 */
#include "social/chat/FriendlyFightItem.h"

#include "data/ArtCollection.h"
#include "data/Player.h"
#include "fight/lobby/duel/ChatDuels.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "net/Queue.h"
#include "profile/ProfileRequest.h"
#include "shell/AudioManager.h"
#include "social/Messages.h"
#include "social/chat/UIChatV2.h"
#include "text/Loc.h"
#include "ui/text/StringLoadingDots.h"

namespace {

// 1 lets the challenger begin, 2 the other player, and the text is told from the viewer's side.
// With 2 and a viewer who was challenged, both comparisons are false and so equal, which reads as
// going first. Values beyond 0 to 2 give an empty label.
std::string WhoBegins(int startType, bool isChallenger) {
  if (startType == 0) return Loc::Get("Случайный игрок ходит первым");
  if (startType != 1 && startType != 2) return "";
  return Loc::Get((startType == 1) == isChallenger ? "Вы первый" : "Вы второй");
}

}  // namespace

// Static, so UIChatV2 can run it over a whole page without a card. Any other message leaves the
// noted id as it was.
void FriendlyFightItem::NoteOwnChallenge(const JSONObject& message) {
  JSONObject fight = message.GetObject("fight");
  if (fight.GetInt("status") == Challenge && fight.GetLong("actorId") == Player::id)
    UIFriendlyFight::currentMessageId = message.GetInt("id");
}

void FriendlyFightItem::Set(const JSONObject& message) {
  messageId = message.GetInt("id");
  duel = UIFriendlyFight::DuelData(message.GetObject("fight"));
  NoteOwnChallenge(message);
  ShowChallenge(message.GetInt("avatarId"));
  ShowFight();
}

void FriendlyFightItem::ShowChallenge(int avatarId) {
  bool isMine = duel.actorId == Player::id;
  requestMyObject->SetActive(duel.status == Challenge && isMine);
  requestOtherObject->SetActive(duel.status == Challenge && !isMine);
  nameTitle->SetText(Messages::OneLine(duel.actorName));
  for (const Ref<Sprite>& avatar : {avatarMy, avatarOther}) avatar->SetArt(ArtCollection::GetPlayerAvatar(avatarId));
  for (const Ref<Label>& note : {restrictionLabelMy, restrictionLabelOther}) note->SetActive(duel.levelRestriction);
  for (const Ref<Label>& turn : {turnLabelMy, turnLabelOther}) turn->SetText(WhoBegins(duel.startType, isMine));
  // The turn line sits 15 units lower on the own card, and 20 on the other's, when the restriction
  // note is shown.
  turnLabelMy->object().position.y = duel.levelRestriction ? -116.1f : -101.1f;
  turnLabelOther->object().position.y = duel.levelRestriction ? -136.5f : -116.5f;
}

void FriendlyFightItem::ShowFight() {
  // A finished duel with winner 0 is a draw.
  bool isRunning = duel.status == Running, isOver = duel.status == Finished, isWon = isOver && duel.winner != 0;
  processObject->SetActive(isRunning || isOver);
  processRadiance->SetActive(isRunning);
  winnerRadiance->SetActive(isWon);
  // One sprite serves both sides: unmirrored for the challenger, mirrored for the opponent.
  winnerRadiance->mirror = duel.winner == duel.actorId ? Mirror::None : Mirror::Horizontal;
  drawObject->SetActive(isOver && !isWon);
  infoButton->SetActive(isOver);

  auto& dots = title->object().GetOrAdd<StringLoadingDots>();
  // A card refreshed while its fight still runs keeps its title, so the text the dots are working
  // on isn't set anew.
  if (!isRunning || !dots.IsEnabled() || title->Text().empty()) {
    dots.SetEnabled(isRunning);
    title->SetText(Loc::Get(isRunning ? "Идет бой" : "Результаты дуэли"));
  }

  // `side` indexes the three lists, which need two entries each. After a draw both names take the
  // loser's colour.
  auto showSide = [&](int side, std::int64_t id, const std::string& name, int avatarId) {
    bool hasWon = isWon && id == duel.winner;
    userNames[side]->SetText(Messages::OneLine(name));
    userNames[side]->color = !isOver ? nameProcessColor : hasWon ? nameWinnerColor : nameLooserColor;
    userAvatars[side]->SetArt(ArtCollection::GetPlayerAvatar(avatarId));
    winnerDecors[side]->SetActive(hasWon);
  };
  showSide(0, duel.actorId, duel.actorName, duel.actorAvatarId);
  showSide(1, duel.userId, duel.userName, duel.userAvatarId);
}

// Challenges are withdrawn and taken by the chat message's id, while watching and details go by
// the duel's own id.
void FriendlyFightItem::OnRemoveFight() {
  PlayClick();
  UIFriendlyFight::RemoveFightRequest(messageId);
}

void FriendlyFightItem::OnApplyFight() {
  if (!UIChatV2::CanActiveActions()) return;
  PlayClick();
  UIFriendlyFight::OnApplyFightRequest(messageId);
}

void FriendlyFightItem::OnWatchFight() {
  if (!UIChatV2::CanActiveActions()) return;
  if (UIFriendlyFight::WaitingProcess()) return UIChatV2::ShowDuelAlert();  // the own duel would begin unseen
  PlayClick();
  bool isLive = duel.status == Running;
  auto type = isLive ? FightPvPRequest::DUEL_VIEW_ONLINE : FightPvPRequest::DUEL_LOG;
  // Id and type are copied at the tap, so the request doesn't depend on what the card shows when
  // the queue runs it.
  Queue(isLive ? "DUEL_VIEWONLINE_REQUEST" : "DUEL_VIEW_REQUEST", [id = duel.id, type] {
    if (UIFriendlyFight::WaitingProcess()) return;  // the own one was still being posted
    RequestOf<FightPvPRequest>()->SendFightView("/api/fight/getDuelView", id, type);
  });
}

void FriendlyFightItem::OnInfo() {
  if (!UIChatV2::CanActiveActions()) return;
  PlayClick();
  Queue("DUEL_INFO", &DuelInfoRequest::Send, duel.id);
}

void FriendlyFightItem::OpenProfile(std::int64_t id) {
  if (UIChatV2::CanActiveActions() && !UIFriendlyFight::WaitingProcess()) ProfileRequest::OnTap(id);
}
