#pragma once
#include "engine/scene/object.h"

class Label;
class Sprite;
struct TableDataRankTier;

// Shows the rise or fall to another tier, with the higher tier at the top. Closing the window claims the
// reward.
class UI_PVE_ChangeRank : public Component {
 public:
  static void Describe(Kind<UI_PVE_ChangeRank>& kind);
  void OnCreate() override;

  void InitChangeRank(int beforeTier, int curTier);
  void OnClick_Close();

 private:
  struct TierRow {
    void Show(const TableDataRankTier& tier, bool withIcon) const;

    Ref<Sprite> icon;
    Ref<Label> name, description;
  };

  Ref<SceneObject> obj_info, obj_win, obj_lose;
  Ref<Label> lb_rankUp_info, lb_rankDown_info;
  TierRow top, bottom;
};
