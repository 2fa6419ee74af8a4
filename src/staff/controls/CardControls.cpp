// The staff's controls on cards, spells, card backs and the inventory. Only layouts name them.

#include <stdexcept>

#include "cards/collection/CollectionRequest.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/upgrades/items/UIItems.h"
#include "data/Player.h"
#include "engine/system/Console.h"
#include "fight/lobby/spellbook/UISpell.h"
#include "net/Queue.h"
#include "screens/menu/settings/SettingsRequests.h"
#include "screens/menu/settings/UIChangeCardBack.h"
#include "shell/AudioManager.h"
#include "shell/EventList.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "staff/Forms.h"
#include "staff/ModerAddDialog.h"
#include "staff/ModerControllsRequest.h"
#include "staff/RevealObject.h"
#include "staff/Typed.h"
#include "staff/controls/ModerCardContainer.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

/// On the big card, when it was opened from the collection: its level, evolution, quality, experience and gold finish.
class RevealModerCardControlls : public RevealObject {
public:
  Ref<Label> goldCardText, currentUpgradeLabel;
  Ref<TextInput> expInput;
  FIELDS(RevealModerCardControlls, goldCardText, currentUpgradeLabel, expInput, OnChangeState, OnCardLevelUp,
         OnCardLevelDown, OnCardAddExp, OnGoldCardSet)

  void Reveal() override { SetObjects(Player::CheckRights() && StateHistory::GetLastState() == GameState::Collection); }

  // Writes both labels at once, because the two events only report later changes. A new card on
  // the same panel rewrites the gold label, and a change of state decides again whether the
  // controls show, since Reveal depends on the last state in the history.
  void OnEnabled() override {
    Reveal();
    ShowKind();
    ButtonGoldTextSet();
    HearWhileShown(UIBigCardInfo::OnCardSet, [this] { ButtonGoldTextSet(); });
    HearWhileShown(EventList::ChangeState, [this](GameState) { Reveal(); });  // the card may open first
  }

  // Steps through the kinds in a circle: 0 is the level, 1 the evolution, 2 the quality, and (2 +
  // 1) % 3 leads back to 0. The up and down buttons act on the kind that is chosen here.
  void OnChangeState() {
    kind = (kind + 1) % static_cast<int>(std::size(kKinds));
    Console::Log(kKinds[kind].name);
    ShowKind();
  }
  void OnCardLevelUp() {
    AskToStep("Повысить {0} карты?", "MODER_CARD_LVL_UP", &ModerControllsRequest::SendCardLevelUp);
  }
  void OnCardLevelDown() {
    AskToStep("Понизить {0} карты?", "MODER_CARD_LVL_DOWN", &ModerControllsRequest::SendCardLevelDown);
  }
  void OnCardAddExp() {
    PlayClick();
    // An input without a number gives 0 experience; the request goes out even so.
    int exp = TypedNumber(*expInput).value_or(0);
    Console::Log(Format("Card {0}, exp {1}", Card().GetCardID(), exp));
    Queue("MODER_CARD_ADD_EXP", &ModerControllsRequest::SendAddExp, Card().GetCardID(), exp, {});
    CollectionUpdate();
  }
  void OnGoldCardSet() {
    PlayClick();
    Console::Log(Format("Card {0}", Card().GetCardID()));
    Queue("MODER_SWITCH_GOLD_CARD", &ModerControllsRequest::SendSwitchGoldCard, Card().GetCardID(), {});
    CollectionUpdate();
  }

private:
  // The name goes to the console, the letter is the term that the label shows, and the word fills
  // the {0} in the questions of AskToStep. The word therefore stands in the accusative, as in
  // "Повысить эволюцию карты?".
  struct Kind {
    const char *name, *letter, *word;
  };
  /// In the order in which the server counts them from 1.
  static constexpr Kind kKinds[] = {{"level", "staff_letter_level", "уровень"},
                                    {"evolution", "staff_letter_evolution", "эволюцию"},
                                    {"quality", "staff_letter_quality", "качество"}};

  // Looks the card up on each call instead of keeping it. The result is dereferenced at once, so
  // the layout must place this control below a UIBigCardInfo.
  UIBigCardInfo& Card() const { return *object().GetAbove<UIBigCardInfo>(); }

  std::string getStateDescription() const { return Loc::Get(kKinds[kind].word); }
  void ShowKind() { currentUpgradeLabel->SetTerm(kKinds[kind].letter); }
  // The text names what a press will do, not what the card is now: a gold card offers to become
  // plain.
  void ButtonGoldTextSet() { goldCardText->SetTerm(Card().IsGold() ? "Сделать не золотой" : "Сделать золотой"); }

  // Shared by both directions, which differ in question, filter and request. The parameter takes
  // its type from SendCardLevelUp, so a method passed here needs that same signature.
  void AskToStep(const char* question, const char* filter, decltype(&ModerControllsRequest::SendCardLevelUp) send) {
    PlayClick();
    Console::Log(Format("Card {0}", Card().GetCardID()));
    // The id and the type are copied when the question opens, so the confirmed step applies to the
    // card and kind that were asked about, even if either changes meanwhile. The type is the index
    // plus one: quality, index 2, is sent as 3.
    UICommonDialog::Confirm(Format(Loc::Get(question), getStateDescription()),
                            [filter, send, id = Card().GetCardID(), type = kind + 1] {
                              Queue(filter, send, id, type, {});
                              CollectionUpdate();
                            });
  }

  // Static, like its callback, so that neither needs this control, which may be gone when the
  // collection arrives.
  static void CollectionUpdate() { Queue("COLLECTION_UPDATE", &CollectionRequest::Send, true, UpdateCard); }

  // Looks for the big card that shows at this moment and sets it again with fresh data, keeping
  // its current action. If no big card shows, or the player doesn't have that card, nothing is
  // touched.
  static void UpdateCard() {
    Ref<UIBigCardInfo> shown = ShownPanelOf<UIBigCardInfo>();
    if (DataPool::Card card = shown ? DataPool::MyCards.GetCard(shown->GetCardID()) : nullptr)
      shown->Set(card, shown->currentSettings.action);
  }

  // Index into kKinds. OnEnabled doesn't reset it, so the choice carries over to the next card for
  // as long as this object lives.
  int kind = 0;
};

/// In the collection: opens the cards that can be given.
class RevealModerCardCollectionControlls : public RevealObject {
public:
  FIELDS(RevealModerCardCollectionControlls, OnShowCardContainer)

  void OnShowCardContainer() {
    PlayClick();
    PanelOf<ModerCardContainer>()->Set();
  }
};

/// On a spell that the player doesn't own: gives it.
class RevealModerSpellControlls : public RevealObject {
public:
  FIELDS(RevealModerSpellControlls, OnAddSpellPress)

  void Reveal() override { SetObjects(Player::CheckRights() && !Spell().IsFounded); }
  /// The book fills its spells while they show.
  void OnLateFrame() override {
    // The rights are checked first, so that without them no spell is looked up on every frame.
    if (Player::CheckRights()) Reveal();
  }

  void OnAddSpellPress() {
    // Only the id is captured. The callback doesn't reach back to the row, which may hold another
    // spell by the time the dialog is confirmed.
    auto give = [spellId = Spell().GetID()] {
      GiveSpell(spellId);
      UpdateSpellList();
    };
    UICommonDialog::ShowDialog({.text = Loc::Get("Добавить игроку заклинание?"),
                                .OnOK = give,
                                .text_ok = Loc::Get("Подтвердить"),
                                .show_close_button = true});
  }

private:
  // Throws when there is no spell above, so that a control misplaced in a layout is reported by
  // name instead of failing on a null reference.
  UISpell& Spell() const {
    Ref<UISpell> spell = object().GetAbove<UISpell>();
    if (!spell) throw std::logic_error("Expected to have UISpell near RevealModerSpellControlls.");
    return *spell;
  }
  static void GiveSpell(int spellId) { Queue("Moder_Give_Spell", &ModerControllsRequest::SendGiveSpell, spellId, {}); }
  // Queued right behind the gift. Once the spell is marked as owned, OnLateFrame hides the
  // controls without further help.
  static void UpdateSpellList() { Queue("SPELLS_REQUEST", &SpellsRequest::Send, Player::id, nullptr); }
};

/// On a card back: gives it, or takes it away.
class RevealModerCardBackControls : public RevealObject {
public:
  FIELDS(RevealModerCardBackControls, OnGiveTakeCardBack)

  void OnGiveTakeCardBack() {
    // Taken as a copy, so that the form's callback acts on the same card back that the question
    // was about.
    CardBack back = object().GetAbove<UICardBack>()->Data();
    CustomForm::Show(Loc::Get(back.found ? "Забрать рубашку?" : "Выдать рубашку?"), {},
                     [back](const CustomForm::Values&) {
                       // One button serves both ways: a card back that isn't owned sends true, to
                       // give it, and an owned one sends false, to take it. The list is asked for
                       // again only from the answer's callback.
                       Queue("Moder_AddCardBack", &ModerControllsRequest::SendAddCardBack, !back.found, back.backId,
                             [](const JSONObject&) { Queue("Card_Backs", &CardBacksRequest::Send); });
                     });
  }
};

/// In the inventory: gives or takes what the open tab lists.
class RevealModerItemsControlls : public RevealObject {
public:
  FIELDS(RevealModerItemsControlls, ShowGiveDialog)

  void ShowGiveDialog() {
    // The row number is the tab number, so the order must follow that of the tabs in UIItems. A
    // new tab needs its row here and its case in OnGiveItem.
    constexpr std::pair<const char*, const char*> kLabels[] = {{"ID предмета:", "Количество предметов:"},
                                                               {"ID карты:", "Количество частиц:"},
                                                               {"ID камня:", "Количество камней:"},
                                                               {"ID расходника:", "Количество расходников:"}};
    int tab = object().GetAbove<UIItems>()->loadedTab;
    // There are four rows, so tabs 0 to 3 pass, while -1 or 4 opens no form. std::ssize is signed,
    // which keeps the comparison with an int free of conversions.
    if (tab < 0 || tab >= std::ssize(kLabels)) return;
    // There are two callbacks because gems need one more value, whether shards are meant. The
    // plain callback fills that place with false.
    ModerAddDialog::Show(
        {.subjectLabel = Loc::Get(kLabels[tab].first),
         .amountLabel = Loc::Get(kLabels[tab].second),
         .defaultAmount = 1,
         .showGemParticleSelector = tab == UIItems::kGems,
         .onApplyWithSubject = [tab](int id, int amount) { OnGiveItem(tab, id, amount, false); },
         .onApplyGems = [tab](int id, int amount, bool areShards) { OnGiveItem(tab, id, amount, areShards); }});
  }

private:
  // The tab comes as a value captured when the form opened, so switching tabs meanwhile can't turn
  // an item's id into a gem's.
  static void OnGiveItem(int tab, int id, int amount, bool areShards) {
    using Request = ModerControllsRequest;
    // Passed as the answer's callback, so the inventory is refreshed after the server has replied.
    auto refresh = [](const JSONObject&) { UIItems::Actualize(); };
    // Each case returns, so none runs on into the next. The shard flag matters only for gems and
    // is dropped elsewhere.
    switch (tab) {
      case UIItems::kItems: return Queue("Moder_Give_Item", &Request::SendGiveItem, id, amount, refresh);
      case UIItems::kParticles: return Queue("Moder_Give_Particles", &Request::SendGiveParticles, id, amount, refresh);
      case UIItems::kGems: return Queue("Moder_Give_Gems", &Request::SendGiveGems, id, amount, areShards, refresh);
      default: return Queue("Moder_Give_Consumable", &Request::SendGiveConsumable, amount, refresh);
    }
  }
};

LAYOUT_COMPONENT(RevealModerCardControlls)
LAYOUT_COMPONENT(RevealModerCardCollectionControlls)
LAYOUT_COMPONENT(RevealModerSpellControlls)
LAYOUT_COMPONENT(RevealModerCardBackControls)
LAYOUT_COMPONENT(RevealModerItemsControlls)
