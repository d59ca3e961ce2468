// Tests that must fail, although they check nothing themselves. tests/CMakeLists.txt runs them and checks
// that they do.
#include "engine/animation/animator.h"
#include "engine/widgets/sprite.h"
#include "kit/headless_game.h"
#include "kit/look.h"
#include "tables/local_text.h"
#include "tables/table_manager.h"

using DISABLED_Faulty = HeadlessGame;

TEST_F(DISABLED_Faulty, MissingText) {
  NewObject("Tables").Add<TableManager>();
  Text("IDS_Deliberate");
}

TEST_F(DISABLED_Faulty, MissingSprite) {
  NewObject("Icon").Add<Sprite>().SetName("common/Deliberate");
}

TEST_F(DISABLED_Faulty, MissingState) {
  NewObject("Hero").Add<Animator>().Play("Deliberate");
}

TEST_F(DISABLED_Faulty, OverflowingLabel) {
  Interface(R"(<label at="Title" size="80 24" text="Deliberately far more words than this box can hold"/>)");
  ExpectGoodLooks();
}
