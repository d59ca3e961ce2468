/*
 * Compares a hero's present figures with later ones and checks when StepPreview calls him weaker.
 */
#include "player/items/step_preview.h"

TEST(StepPreviews, AHeroIsWeakerWhoLosesPowerOrDealsLessDamageUntilHeFalls) {
  constexpr HeroFigures now{.attack = 400, .health = 4'000, .defence = 200, .power = 7'000};
  struct Case {
    HeroFigures later;
    bool isWeaker;
  };
  // Small losses pass: 1 of 7000 power is ignored and 100 is not, and 10 of 400 attack are ignored
  // but 40 are not.
  for (const auto& [later, isWeaker] : {Case{now, false},
                                        {{400, 4'000, 200, 6'900}, true},
                                        {{399, 4'000, 200, 6'999}, false}, // nobody would notice
                                        {{360, 4'010, 210, 7'100}, true}, // more power hides the lost attack
                                        {{400, 3'700, 200, 7'000}, true},
                                        {{390, 4'500, 200, 7'050}, false},
                                        {{440, 3'900, 190, 7'000}, false}})
    EXPECT_EQ(StepPreview(now, later).IsWeaker(), isWeaker) << later.attack << ' ' << later.health;
}
