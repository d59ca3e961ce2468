/*
 * Loads the HUD prefab, drives its UI_UserInfo_mmo through the setters and checks what the labels,
 * gauges and level memory show, with widgets found by their object names.
 */
#include "engine/widgets/sprite.h"
#include "kit/look.h"
#include "kit/window_game.h"
#include "world/panels/ui_user_info_mmo.h"

namespace {

class WorldFrame : public WindowGame {
 public:
  WorldFrame() {
    Interface(R"(<include template="Prefabs/HUD/WorldFrame" at="Frame"/>)");
    // One frame has to pass before the static instance is fetched.
    Frame();
    frame = UI_UserInfo_mmo::instance;
  }
  Sprite& SpriteAt(std::string_view name) const { return *frame->Object().FindNamed(name)->Get<Sprite>(); }

  Ref<UI_UserInfo_mmo> frame;
};

TEST_F(WorldFrame, ShowsHealthWithATrailAndAWarning) {
  frame->SetHp(20000, 20000, false);
  frame->SetHp(6000, 20000, true);
  EXPECT_EQ(TextAt("lbl_Hp"), "6,000");
  EXPECT_EQ(TextAt("lbl_HpMax"), "/ 20,000");
  EXPECT_TRUE(SpriteAt("spt_HpGageWarning").Enabled());
  // 6,000 of 20,000 is 0.3. The trailing gauge still stands at 1 after 0.4 seconds and has sunk to
  // about 0.3 after 1.4.
  Wait(0.4);
  EXPECT_EQ(SpriteAt("spt_HpGage2").Fill(), 1);
  Wait(1);
  EXPECT_NEAR(SpriteAt("spt_HpGage2").Fill(), 0.3, 0.05);

  frame->SetMaxHP(5000); // ignored, because this is no town or field
  frame->SetMaxHP();
  EXPECT_EQ(SpriteAt("spt_HpGage1").Fill(), 1);
  ExpectGoodLooks();
}

TEST_F(WorldFrame, RoundsPowerToEvenAndRemembersTheLevelBefore) {
  // Halves go to the even neighbour, so 2.5 gives 2 but 3.5 gives 4.
  for (const auto& [power, text] :
       {std::pair(2.5f, "2"), std::pair(3.5f, "4"), std::pair(1234.4f, "1,234")}) {
    frame->SetAttackPower(power);
    EXPECT_EQ(TextAt("lbl_AttackPower"), text);
  }
  frame->SetLevel(12);
  frame->SetLevel(13);
  EXPECT_EQ(frame->GetLevel_Old(), 12);
  frame->Object().SetActive(false);
  EXPECT_EQ(frame->GetLevel_Old(), 0);
  EXPECT_EQ(UI_UserInfo_mmo::GetPKModeSpriteName(4), "icon_status_03");
}

} // namespace
