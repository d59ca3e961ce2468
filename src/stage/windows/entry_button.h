#pragma once
#include "engine/base/math.h"
#include "engine/scene/component.h"

template <class T>
class Kind;
class Label;
class Sprite;
struct EntryPayment;

// The content of a start button. It shows how the entry will be paid.
class EntryButton : public Component {
 public:
  static void Describe(Kind<EntryButton>& kind);

  // Changes nothing if the tables don't have the ticket or the currency.
  void Show(const EntryPayment& payment) const;
  // Shows a text instead of a price.
  void ShowText(std::string_view text) const;
  // Shows a half faded text instead of a price, because nothing can be started.
  void ShowBarred(std::string_view text) const;

 private:
  void ShowPrice(const Color& color, std::string_view icon, float iconSize, std::string_view nameKey,
                 int amount) const;
  void ShowParts(bool withPrice) const;

  Ref<Sprite> startBgSprite, startIconSprite;
  Ref<Label> startLabel, startTicketLabel, startTicketCountLabel;
  Color color_ticket, color_cash;
  float icon_size_ticket = 0, icon_size_cash = 0;
  std::string startKey = "IDS_Story_Term_Start";
};
