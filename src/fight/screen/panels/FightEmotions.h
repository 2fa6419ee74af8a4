#pragma once

#include <vector>

#include "base/Json.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Tween.h"

/// What players say to each other in a fight: six phrases and five faces.
class FightEmotions : public Component {
public:
  static constexpr int kFirstSmile = 7;  // the ids below are phrases

  float bubble_timer = 3;  // seconds
  Ref<Label> my_bubble, enemy_bubble;
  Ref<Sprite> my_smile, enemy_smile;
  std::vector<Ref<Label>> prase_labels;
  Ref<TweenPosition> my_tween_pos;
  Ref<Object> block_btn, talk_btn, block_btn_block_sprite, block_btn_talk_sprite;
  Ref<Label> info_label;
  FIELDS(FightEmotions, bubble_timer, my_bubble, enemy_bubble, my_smile, enemy_smile, prase_labels, my_tween_pos,
         block_btn, talk_btn, block_btn_block_sprite, block_btn_talk_sprite, info_label, OnOpenEmotionsPanel,
         OnClosePanel, OnBlockEnemy, OnBubble0, OnBubble1, OnBubble2, OnBubble3, OnBubble4, OnBubble5, OnEmotion1,
         OnEmotion2, OnEmotion3, OnEmotion4, OnEmotion5)

  static inline bool isEnemyEmotionsBlocked = false;

  /// A fight begins.
  void Reset();
  void OnOpenEmotionsPanel();
  void OnClosePanel() { ClosePanel(false); }
  void ClosePanel(bool fast);
  void OnBlockEnemy();
  void OnBubble0() { SetMyBubble(1); }
  void OnBubble1() { SetMyBubble(2); }
  void OnBubble2() { SetMyBubble(3); }
  void OnBubble3() { SetMyBubble(4); }
  void OnBubble4() { SetMyBubble(5); }
  void OnBubble5() { SetMyBubble(6); }
  void OnEmotion1() { SetMyBubble(7); }
  void OnEmotion2() { SetMyBubble(8); }
  void OnEmotion3() { SetMyBubble(9); }
  void OnEmotion4() { SetMyBubble(10); }
  void OnEmotion5() { SetMyBubble(11); }

  /// Says it to the opponent; it shows once the server has taken it.
  void SetMyBubble(int id);
  void ShowMyBubble(int id) { Say(0, id); }
  void SetEnemyBubble(int id);
  /// The server wants to hear no more.
  void SpeachLimit();

  void OnCreated() override;
  void OnFrame() override;

private:
  void PrepareSlide();
  /// Writes the phrases on their buttons.
  void Set();
  void ChangeEnemyButton();
  void Say(int side, int id);
  void Hush(int side, bool atOnce);
  void HushWhatIsTouched();
  Ref<Label> BubbleOf(int side) const { return side == 0 ? my_bubble : enemy_bubble; }
  Ref<Sprite> SmileOf(int side) const { return side == 0 ? my_smile : enemy_smile; }

  bool panel_is_shown = false;
  float secondsLeft[2] = {};  // of what each side is saying; 0 is the lower one
};

/// What was said in a recorded fight, at its step.
class FightEmotionsPlayback {
public:
  struct EmotionLog {
    int count = 0;  // the step
    int id = 0;
    bool is_enemy = false;
  };

  static void ClearPlayback() { list.clear(); }
  static void LoadFromJSON(const JSONArray& log, std::int64_t my_id);
  static void Add(int count, int id, bool is_enemy);
  /// The replay has come to this step.
  static void Notify(int count);

private:
  static inline std::vector<EmotionLog> list;
};
