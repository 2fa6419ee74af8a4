#pragma once

#include <string>
#include <vector>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "ui/text/Markup.h"
#include "ui/text/TextSetter.h"

/// Shows a text with markup on the label of its object: colours, lists, smiles, pictures, cards and links
/// (`ui/text/Markup.h` has the tags). The label's width is the room for the text; its height, and where asked for its
/// width, are then those of the text. A label whose size follows its text doesn't wrap and takes both.
class VUILabel : public Component, public PriceTag {
public:
  enum BBCodeRights { None, ImgLoad };
  /// A text this long is laid out once and kept.
  static constexpr int charsNeedToSave = 100000;

  int right = ImgLoad;          // whether it may load pictures from the server
  bool Is_only_smiles = false;  // no tags
  bool Is_only_cards = false;   // and lists; no other tags, no smiles
  bool Allow_urls = false;      // links to the web
  bool Is_need_width = false;   // the label becomes as wide as the text
  int V_spacing = 0;            // a line is as high as the font's size and this; a third of the size reads well
  float V_img_scale = 1;
  bool isResizeSmilesToText = false;
  FIELDS(VUILabel, right, Is_only_smiles, Is_only_cards, Allow_urls, Is_need_width, V_spacing, V_img_scale,
         isResizeSmilesToText)

  void GenerateLabelObjects(const std::string& Text);
  /// With the text that the label shows.
  void GenerateLabelObjectsFromText();
  /// Takes the rich text away; the label can show a plain one again.
  void SetNull();
  /// Gives the label the size of the text again.
  void SetHeight();

  /// What a player reads.
  std::string PlainText() const;
  /// On a button, a text with a picture is a price with its coin.
  std::string Price() const override { return coin.empty() ? "" : PlainText(); }
  std::string Coin() const override { return coin; }
  int LineCount() const { return lineCount; }
  /// Of the widest line.
  int TextWidth() const { return textWidth; }

  void OnFrame() override;

private:
  Label& label() { return object().GetOrAdd<Label>(); }
  bool TakesWidth() const { return Is_need_width || fit == Label::Fit::Free; }
  MarkupRules Rules();
  TextSetter::Look Look();
  bool ShowSaved(const std::string& text);
  void SaveThisTextObject(const std::vector<TextLine>& set);
  void Show();
  void ShowLines(std::vector<TextLine> set);
  /// The text hangs on the label's upper left corner.
  void Place();
  /// How many of the text's own pictures are there, or will never be.
  int PicturesCame() const;

  Ref<Object> lines;
  std::vector<TextContent> parts;  // while pictures are on their way
  int picturesShown = 0;
  std::string coin;                     // the text's first picture
  Label::Fit fit = Label::Fit::Shrink;  // of the label, for plain texts
  int room = 0;                         // for the text
  int lineCount = 0, textWidth = 0, textHeight = 0;
  std::string Text_to_save;  // as soon as its pictures are there
};
