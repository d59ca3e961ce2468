#pragma once
#include "engine/scene/kind.h"

class Label;
class Sprite;
struct CSPACKET_FREEBATTLE_USER_DETAIL_INFO;

// A player in the ranking of a free battle.
class UI_PvpRankListItem : public Component {
 public:
  static void Describe(Kind<UI_PvpRankListItem>& kind);
  void Show(int rank, const std::string& nickName, int kills);

 private:
  Ref<Label> rankText, nameText, pointText;
};

// Row in the list of all players in the zone.
class UI_PvpUserListItem : public Component {
 public:
  static void Describe(Kind<UI_PvpUserListItem>& kind);
  void Show(const CSPACKET_FREEBATTLE_USER_DETAIL_INFO& user);

 private:
  Ref<Sprite> face;
  Ref<Label> levelText, nameText, battleTitleText, battleValueText;
};
