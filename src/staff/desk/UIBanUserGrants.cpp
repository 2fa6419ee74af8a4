// The ban screen's grants and linked accounts.

#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shop/admin/ModerSpecialContainer.h"
#include "staff/Forms.h"
#include "staff/ModerAddDialog.h"
#include "staff/ModerControllsRequest.h"
#include "staff/Typed.h"
#include "staff/desk/BanRequests.h"
#include "staff/desk/UIBanUser.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/effects/MaterialsCollection.h"

namespace {

// Because the name is shared, a second grant doesn't wait beside a first one, even if it is of
// another kind.
constexpr const char* kGrant = "MODER_USER";  // one filter for all, so one waits at a time
constexpr const char* kNoAmount = "Введите количество";

}  // namespace

void UIBanUser::OnGiveSilver() {
  // The amount is 0 when it or the reason is missing, and then nothing is queued. Gold and keys
  // work the same way.
  if (int amount = NumberWithReason(*giveSilverValue_input, *giveSilverReason_input, kNoAmount))
    Queue(kGrant, &BanUserRequest::SendGiveSilver, currentProfile.id, amount, giveSilverReason_input->Text());
}

void UIBanUser::OnGiveGold() {
  if (int amount = NumberWithReason(*giveGoldValue_input, *giveGoldReason_input, kNoAmount))
    Queue(kGrant, &BanUserRequest::SendGiveGold, currentProfile.id, amount, giveGoldReason_input->Text());
}

void UIBanUser::OnGiveKey() {
  if (int amount = NumberWithReason(*giveKeyValue_input, *giveKeyReason_input, kNoAmount))
    Queue(kGrant, &ModerGetSpecialRequst::SendGiveKey, currentProfile.id, amount, giveKeyReason_input->Text());
}

void UIBanUser::OnGiveLife() {
  // A life has no amount to type, so a reason is enough.
  if (HasReason(*giveLifeReason_input))
    Queue(kGrant, &BanUserRequest::SendGiveLife, currentProfile.id, giveLifeReason_input->Text());
}

void UIBanUser::OnGiveHeroExp() {
  // Despite its name this input holds the reason; the amount of experience is asked for in the
  // dialog below.
  if (!HasReason(*giveHeroExp_input)) return;
  // Player and reason are taken now, not when the dialog is confirmed. By then a refresh may have
  // put another profile on the page or emptied the input, and the grant would go to the wrong
  // player or lose its reason.
  auto give = [id = currentProfile.id, reason = giveHeroExp_input->Text()](int exp) {
    Queue(kGrant, &BanUserRequest::SendGiveHeroExp, id, exp, reason);
  };
  ModerAddDialog::Show(
      {.header = Loc::Get("Количество опыта героя:"), .inc1 = 10, .inc2 = 100, .inc3 = 1000, .onApply = give});
}

void UIBanUser::OnGiveCardExpChest() {
  if (!HasReason(*giveCardExpChestReason_input)) return;
  // Copies the player and reason for the same cause as the hero's grant: the form is answered
  // later.
  auto give = [id = currentProfile.id,
               reason = giveCardExpChestReason_input->Text()](const CustomForm::Values& values) {
    // The keys "exp" and "cardsCount" must match those of the rows below; rename them together.
    // Experience is counted per card, so 50 on 3 cards is 150 in total.
    Queue(kGrant, &BanUserRequest::SendGiveCardsExp, id, values.at("exp").GetValue<int>(),
          values.at("cardsCount").GetValue<int>(), reason);
  };
  CustomForm::Show(Loc::Get("Выдать опыт на карты"),
                   {NumberRow{.key = "exp", .term = "Количество опыта каждой карте", .least = 1, .step = 10},
                    NumberRow{.key = "cardsCount", .term = "Количество карт", .least = 1}},
                   give);
}

void UIBanUser::OnGivePremium() {
  if (!HasReason(*givePremiumReason_input)) return;
  auto give = [id = currentProfile.id, reason = givePremiumReason_input->Text()](const CustomForm::Values& values) {
    // The choice travels as one flag, true for the second option. The order in EitherRow below
    // therefore matters: swapping the two terms would grant the other kind.
    Queue(kGrant, &BanUserRequest::SendGivePremium, id, IsSecondChosen(values, "type"),
          values.at("days").GetValue<int>(), reason);
  };
  CustomForm::Show(Loc::Get("Выдать Храбрость/Героизм"),
                   {EitherRow("type", "Храбрость", "Героизм"), NumberRow{"days", "Продолжительность (дни)"}}, give);
}

void UIBanUser::OnSpecial() {
  if (!HasReason(*giveSpecialReason_input)) return;
  const std::string& reason = giveSpecialReason_input->Text();
  // Two requests under two names, so that both can wait in the queue; under a shared one the
  // second would not wait beside the first.
  Queue("GET_SPECIALOFEER_MESSAGES", &ModerSpecialRequest::SendGetSales, currentProfile.id, reason);
  Queue("GET_SPECIALPROMO_MESSAGES", &ModerSpecialRequest::SendGetSpecialPromo, currentProfile.id, reason);
}

void UIBanUser::ChangeButtonMaterial(const Ref<Button>& button, bool isLinked) {
  // Grey marks an account that isn't linked, hence the negation. The button is only recoloured
  // here; AskToUnlink is what ignores its taps.
  MaterialsCollection::SetGrayScale({button}, !isLinked);
  button->label().color = Color::Hex(isLinked ? 0xfff6e0 : 0xc9cede);
}

void UIBanUser::UpdateSocialButtons() {
  // Game Center and Sign in with Apple are separate links with a flag each, so one can be lit
  // while the other is grey.
  ChangeButtonMaterial(button_socialApple, currentProfile.appleLink);
  ChangeButtonMaterial(button_socialGoogle, currentProfile.googleLink);
  ChangeButtonMaterial(button_socialFacebook, currentProfile.facebookLink);
  ChangeButtonMaterial(button_socialSIWA, currentProfile.signInWithApple);
}

// Each handler pairs a link's flag with its own queue name and SocialLink value. The flag must be
// the one that colours the same button in UpdateSocialButtons, or a lit button would do nothing.
void UIBanUser::OnSocialGameCenter() { AskToUnlink(currentProfile.appleLink, "Clear_Apple", SocialLink::GameCenter); }
void UIBanUser::OnSocialGooglePlay() { AskToUnlink(currentProfile.googleLink, "Clear_Google", SocialLink::GooglePlay); }
void UIBanUser::OnSocialFacebook() { AskToUnlink(currentProfile.facebookLink, "Clear_Facebook", SocialLink::FaceBook); }
void UIBanUser::OnSocialAppleID() {
  AskToUnlink(currentProfile.signInWithApple, "Clear_SignInWithApple", SocialLink::AppleID);
}

void UIBanUser::AskToUnlink(bool isLinked, const char* filter, SocialLink link) {
  // Returns before the click sound, so a grey button stays silent.
  if (!isLinked) return;
  PlayClick();
  // The player's ID is copied when the question is asked, so confirming it acts on that player
  // even if the page has changed. The filter is captured as a bare pointer, so callers must pass
  // text that outlives the dialog, as string literals do.
  UICommonDialog::Confirm(Loc::Get("Удалить привязку?"), [=, id = currentProfile.id] {
    Queue(filter, &ModerControllsRequest::SendSocialClear, id, link, ProcessResponse);
  });
}

void UIBanUser::OnSocialReplace() {
  PlayClick();
  if (socialPlayerID_input->Text().empty()) return AskToFillIn(*socialPlayerID_input, "Введите ID игрока");
  int target = TypedNumber(*socialPlayerID_input).value_or(0);
  // Both IDs are fixed before the question appears: the player on the page goes first and the
  // typed one second. Editing the input afterwards doesn't change the request.
  UICommonDialog::Confirm(Loc::Get("Действительно перенести привязку?"), [target, id = currentProfile.id] {
    Queue("Social_Replace", &ModerControllsRequest::SendSocialReplace, id, target, ProcessResponse);
  });
}
